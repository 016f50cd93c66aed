#pragma once
#include "sandbox/records.h"

// What keys and numbers in records and tables stand for.
namespace sandbox {

// A hero's numbers.
inline constexpr std::string_view kOutward[] = {"max_hp",  "attack",   "defense", "mattack", "mdefense",
                                                "evasion", "critical", "str",     "inte",    "vit",
                                                "pie",     "agi",      "luk"};
// Without what is worn, one of them is spelt in another way.
inline std::string_view BaseKey(std::string_view key) {
  return key == "mdefense" ? "mdefence" : key;
}

inline constexpr const char* kElements[] = {"fire", "water", "wind", "thunder", "earth", "holy", "dark"};

inline constexpr const char* kResources[] = {"resource_1", "resource_2", "resource_3", "resource_4"};

// Where a hero is, his "location".
enum Location : i64 {
  kAtHome,
  kInADeck,
  kAtWork,  // in any house but the garden
  kAtWorkInTheGarden,
  kKeepingAHouse,
  kKeepingTheGarden,
  kInThePavilion,
  kOnAVoyage,
  kInTheTower
};

// What a thing is, its "sub_category".
enum ItemKind : i64 {
  kSeeds = 1801,
  kSealPowder = 3001,
  kCharcoal = 3101,
  kTownScroll = 3202,
  kHandbook = 3301,
  kSchoolBell = 3402,
  kLedger = 3403,
  kFlute = 3410,
  kCostume = 3501,
  kFan = 5002,
  kFire = 5003
};

inline constexpr const char* kGramophone = "40010005";  // stands only once

// A stage's "quest_type".
enum QuestType : i64 { kMainQuest, kWeekdayQuest, kHeroQuest, kFestivalQuest };

inline constexpr i64 kKept = 8;  // a "card_type": spirits that wait for a hero to teach

}  // namespace sandbox
