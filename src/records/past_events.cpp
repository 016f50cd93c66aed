/*
 * Builds the two numbered lists of the event, which the field initializers in the header cannot
 * read as plain arrays.
 */
#include "records/past_events.h"

namespace Korvath::Models {

namespace {

// Members are called "1", "2" and so on; some may be missing.
template <class T>
List<T> Numbered(const JsonDictionary& from, i64 most) {
  List<T> list = List<T>::Of();
  for (i64 number = 1; number <= most; ++number) {
    // Gaps are skipped but the number is kept: with "1" and "3" present, the list has two entries
    // whose index is 1 and 3.
    const JsonObject each = from.GetObject(std::to_string(number));
    if (!each.IsNothing()) list->push_back(New<T>(each.Dictionary(), number));
  }
  return list;
}

}  // namespace

Event16072701::Event16072701(const JsonDictionary& from) : Model(from) {
  constexpr i64 kMissions = 12, kPrizes = 3;
  // Without such an object `mission` stays null, which differs from a mission with an empty list.
  if (const JsonObject missions = in.Object("missions"); missions.IsDictionary()) {
    mission = New<Mission>();
    mission->missionList = Numbered<Mission::MissionChild>(missions.Dictionary(), kMissions);
  }
  if (const JsonObject prizes = in.Object("prizes"); prizes.IsDictionary()) {
    prize = New<Prize>();
    prize->prizeList = Numbered<Prize::PrizeChild>(prizes.Dictionary(), kPrizes);
  }
}

}  // namespace Korvath::Models
