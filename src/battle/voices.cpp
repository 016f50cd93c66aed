/*
 * Decides by chance or by life whether a fighter's voice is heard, and builds the name of a
 * special skill's line from its number.
 */
#include "battle/voices.h"

#include "battle/engine.h"

namespace Korvath::Battle {

bool BattleRules::IsHeard() {
  return Random::Value() <= 0.25f || BattleEngine::Instance()->shared->IsDemo;
}

bool BattleRules::CanPlayDyingVoice(i64 nowLife, i64 maxLife, i32 damage) {
  const float threshold = static_cast<float>(maxLife) * 0.2f;
  // With 100 life the limit is 20: a blow of 6 at 25 counts, but at 19 none does, so the voice
  // comes once on the way down.
  return static_cast<float>(nowLife) >= threshold && static_cast<float>(nowLife - damage) < threshold;
}

std::string BattleRules::GetSpecialSkillVoice(i64 skillId) {
  // By the skill's kind, and by its two tribes: 11, 12, 13, 22, 23, 33.
  constexpr int kLines[3][6] = {{1, 2, 3, 4, 5, 6}, {4, 2, 5, 1, 3, 6}, {6, 5, 3, 4, 2, 1}};
  constexpr int kTribes[] = {11, 12, 13, 22, 23, 33};
  const i64 kind = skillId / 100 - 11;
  const auto* tribes = std::ranges::find(kTribes, skillId % 100);
  if (kind < 0 || kind > 2 || tribes == std::end(kTribes)) return {};
  return "_1008000" + std::to_string(kLines[kind][tribes - kTribes]);
}

}  // namespace Korvath::Battle
