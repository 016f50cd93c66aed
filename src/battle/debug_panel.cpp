/*
 * Keeps a running battle log on the screen and copies each new line to the platform log. The
 * static calls put a unit's figures and colour around a message and hand it to InnerLog, which
 * drops the oldest text once the whole grows past MaxLogLength.
 */
#include "battle/debug_panel.h"

#include "platform/log.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath::Battle {

namespace {

using platform::Format;

const platform::Part<DebugPanel> part;

std::string AddStats(const std::string& message, const BattleUnit& unit) {
  const Models::Unit& one = *unit.model;
  return Format("{0}:{1} {2} {3} HP:{4}/{5} SP:{6}/{7}", one.side, one.slot, one.cardName, message,
                one.nowLife, one.maxLife, one.nowSoul, one.maxSoul);
}

std::string AddColored(const std::string& message, const BattleUnit& unit) {
  return unit.model->isLeft() ? message : "<color=red>" + message + "</color>";
}

// In the units of the lengths that the server counts: letters beyond the usual ones count twice.
std::size_t LengthOfLetter(unsigned char first) {
  // UTF-8 lead bytes from 0xF0 on open a letter of four bytes, which takes two units in UTF-16.
  return first >= 0xF0 ? 2 : 1;
}
bool IsInside(unsigned char byte) {
  return (byte & 0xC0) == 0x80;
}

}  // namespace

void DebugPanel::Log(const std::string& message) {
  if (Valid()) Instance()->InnerLog(message);
}

void DebugPanel::LogDamage(const BattleUnit& unit, int value, bool critical,
                           const List<std::string>& states) {
  if (!Valid()) return;
  std::string line = AddStats(Format("に {0} の {1}ダメージ。", value, critical ? "会心" : ""), unit);
  // The list may be missing altogether and not just empty, so both are tested.
  if (states && !states->empty()) {
    line += " 効果:";
    for (const std::string& state : states) line += " " + state;
  }
  Log(AddColored(line, unit));
}

void DebugPanel::LogRecovery(const BattleUnit& unit, int value) {
  if (Valid()) Log(AddColored(AddStats(Format("は {0} 回復。", value), unit), unit));
}

void DebugPanel::LogAvoid(const BattleUnit& unit) {
  if (Valid()) Log(AddColored(AddStats("は 攻撃 を 回避。", unit), unit));
}

void DebugPanel::InnerLog(const std::string& message) {
  log += message + "\n";
  std::size_t length = 0;
  for (const char byte : log) length += IsInside(byte) ? 0 : LengthOfLetter(byte);
  std::size_t cut = 0;
  // Cuts whole letters from the front: a letter of three bytes lowers the length by 1 and moves
  // the cut by 3, so none is split.
  while (length > Constants::MaxLogLength) {
    length -= LengthOfLetter(log[cut++]);
    while (IsInside(log[cut])) ++cut;
  }
  log.erase(0, cut);
  debugTextUI->text = log;
  platform::log::Info(message);
}

}  // namespace Korvath::Battle
