#include "sandbox/targets.h"

#include <gtest/gtest.h>

#include "sandbox/world.h"

namespace sandbox {
namespace {

constexpr i64 kBosses[] = {50115002, 50315003};

// Everybody goes along, nobody falls, and special skills fell the strongest.
JsonDictionary Triumph() {
  JsonCollection units = JsonCollection::Of({}), felled = JsonCollection::Of({});
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes"))
    units.AddObject(JsonDictionary::Of({{"side", "right"}, {"card_id", hero["card_id"]}}));
  for (const i64 boss : kBosses) felled.AddObject(boss);
  return JsonDictionary::Of({{"won", true},
                             {"rounds", 3},
                             {"special_count", 3},
                             {"carried_boxes", 2},
                             {"boxes", JsonCollection::Of({1, 4})},
                             {"felled_by_special", felled},
                             {"units", units}});
}

// One hero against all of them, for long; the other side has heroes, too.
JsonDictionary Disaster() {
  JsonCollection units = Copy(Triumph()).GetObject("units").Collection();
  for (const JsonObject& unit : units) unit.Dictionary().Set("side", "left");
  return JsonDictionary::Of({{"won", false},
                             {"rounds", 40},
                             {"special_count", 1},
                             {"carried_boxes", 2},
                             {"boxes", JsonCollection::Of({1})},
                             {"fell", 10125002},
                             {"units", units}});
}

TEST(Targets, EveryOneCanBeReachedAndMissed) {
  JsonDictionary withoutSkills = Triumph();
  withoutSkills.Set("special_count", 0);
  const JsonDictionary fights[] = {Triumph(), withoutSkills, Disaster()};
  int targets = 0;
  for (const char* table : {"main_quests", "daily_quests", "card_quests", "event_quests"}) {
    for (const JsonObject& quest : World::Instance().Table("places", table)) {
      for (const JsonObject& target : quest["target"].Collection()) {
        const std::string words = target["target_description"].ToString();
        const auto reached =
            std::ranges::count_if(fights, [&](const auto& fight) { return IsReached(fight, words); });
        EXPECT_GT(reached, 0) << quest["quest_name"].ToString() << ": " << words;
        EXPECT_LT(reached, std::ssize(fights)) << quest["quest_name"].ToString() << ": " << words;
        ++targets;
      }
    }
  }
  EXPECT_GT(targets, 100);
  EXPECT_THROW(IsReached(Triumph(), "月を三つ落とす"), std::invalid_argument);
}

// Two of a kind are two, and other kinds are none.
TEST(Targets, CountWhomTheyName) {
  constexpr i64 kGod = 10115001, kOtherGod = 10415001, kSpirit = 10815001;
  const auto with = [](std::initializer_list<i64> heroes) {
    JsonCollection units = JsonCollection::Of({});
    for (const i64 id : heroes) units.AddObject(JsonDictionary::Of({{"side", "right"}, {"card_id", id}}));
    return JsonDictionary::Of({{"units", units}});
  };
  EXPECT_TRUE(IsReached(with({kGod, kOtherGod}), "神の英傑を二人以上連れて勝利する"));
  EXPECT_FALSE(IsReached(with({kGod, kSpirit}), "神の英傑を二人以上連れて勝利する"));
  EXPECT_TRUE(IsReached(with({kSpirit}), "忍を一人以上連れて勝利する"));
  EXPECT_FALSE(IsReached(with({kGod}), "忍を一人以上連れて勝利する"));
}

}  // namespace
}  // namespace sandbox
