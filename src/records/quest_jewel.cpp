#include "records/quest_jewel.h"

namespace Korvath::Models {

QuestJewel::QuestJewel(const JsonDictionary& from) {
  UpdateJewel(from);
}

// One number holds them all: its tens are the slots, its ones the status of the last.
void QuestJewel::UpdateJewel(const JsonDictionary& from) {
  if (from.IsNothing()) return;
  const i32 status = Reader(from).I32("quest_bet_status");
  const i64 count = status / 10;
  jewels = List<Jewel>::Of();
  for (i64 position = 0; position < std::min(count, Constants::MaxJewelNum); ++position) {
    const bool isLast = position == count - 1;
    jewels->push_back(New<Jewel>(Jewel{position, isLast ? status % 10 : Constants::JewelTypeFull}));
  }
}

void QuestJewel::SetRecovery(const JsonDictionary& from) {
  if (!from.IsNothing()) recovery = New<Recovery>(from);
}

}  // namespace Korvath::Models
