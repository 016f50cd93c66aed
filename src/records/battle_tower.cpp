#include "records/battle_tower.h"

#include "platform/text.h"

namespace Korvath::Models {

Prize::Prize(const JsonDictionary& from) : Model(from) {}
BattleTowerInfo::BattleTowerInfo(const JsonDictionary& from) : Model(from) {}
BattleTowerTop::BattleTowerTop(const JsonDictionary& from) : Model(from) {}
BattleTowerCrew::BattleTowerCrew(const JsonDictionary& from) : Model(from) {}
BattleTowerDeck::BattleTowerDeck(const JsonDictionary& from) : Model(from) {}
BattleTowerResultInfo::BattleTowerResultInfo(const JsonDictionary& from) : Model(from) {}

platform::Color Prize::GetQuentityColor() const {
  if (prizeColor == "yellow") return {1, 0.976f, 0.286f, 1};
  return {1, 1, 1, 1};
}

i64 BattleTowerDeck::LevelSum() const {
  i64 sum = 0;
  for (const Shared<Card>& card : cards) sum += static_cast<i32>(card->level);
  return sum;
}

std::string BattleTowerDeck::GetDeckLevelAvg() const {
  return cards.empty() ? "--" : platform::ToText(LevelSum() / static_cast<i64>(cards.size()));
}

std::string BattleTowerDeck::GetDeckLevelSum() const {
  return platform::ToText(i64{static_cast<i32>(LevelSum())});
}

BattleTowerRankingInfo::BattleTowerRankingInfo(const JsonDictionary& from) : Model(from) {
  if (dataStatus != Constants::DataStatusReferable) return;
  myChara = in.Rec<RankingChara>("my_rank", When::Object);
  charas = in.Recs<RankingChara>("ranking", Missing::Empty);
}

}  // namespace Korvath::Models
