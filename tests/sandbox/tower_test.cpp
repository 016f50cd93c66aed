#include <gtest/gtest.h>

#include "platform/system/clock.h"
#include "sandbox/feature.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

constexpr double kDay = 24 * 3600;

// A player at the castle. Between two commands the server always begins anew.
class CastleTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  CastleTest() { time.SetLocal(test::Friday()); }

  JsonObject Ask(const std::string& command, std::vector<JsonObject> args = {}) {
    const JsonObject answer = InTown::Ask("BattleTower." + command, std::move(args));
    town = Town(Korvath::Json::Deserialize(Korvath::Json::Serialize(JsonObject(town.state))).Dictionary());
    return answer;
  }
  JsonCollection WhoMayLeave() const {
    return Filter(town.List("cards"), [](const JsonObject& hero) {
      return hero["location"].As<i64>() == 0 && !hero["locked"].As<bool>() && !hero["main_card"].As<bool>();
    });
  }
  i64 Floor() { return Ask("get_information")["monster"]["tower_number"].As<i64>(); }
  void ChooseCrew(const JsonCollection& crew) {
    Ask("set_crew", {Map(crew, [](const JsonObject& hero) { return hero["card_seq_id"]; })});
  }
  // Of those who can still fight, the strongest.
  void ChooseDeck(std::size_t heroes = 5) {
    Ask("unset_all");
    i64 slot = 0;
    for (const JsonObject& hero : Ask("get_crews_all").Collection()) {
      if (slot < static_cast<i64>(heroes) && hero["hp"].As<i64>() * 2 > hero["max_hp"].As<i64>())
        Ask("set_slot", {slot++, hero["card_seq_id"]});
    }
  }
  bool Fight() {
    Ask("enter", {1000 + Floor()});
    Ask("battle");
    JsonObject end;
    while (end["win"].IsNothing()) {
      Ask("start_round");
      end = Ask("end_round");
    }
    return end["win"].As<bool>();
  }
};

TEST_F(CastleTest, AWeekLeadsUpAndTheNextOneBeginsBelow) {
  EXPECT_EQ(Ask("get_information")["initial_access"].As<int>(), 1);
  EXPECT_EQ(Ask("get_information")["initial_access"].As<int>(), 0);
  const i64 first = Floor();
  ChooseCrew(Ask("get_recommended").Collection());
  int floors = 0;
  for (int tries = 0; floors < 10 && tries < 40; ++tries) {
    ChooseDeck();
    if (Ask("get_deck")["cards"].Collection().Count() < 3) {
      time.Advance(kDay);  // they need their rest
      continue;
    }
    if (Fight()) {
      const JsonObject result = Ask("finish");
      EXPECT_EQ(result["tower_number"].As<i64>(), first + floors++);
    } else {
      Ask("give_up");
    }
  }
  EXPECT_EQ(floors, 10);
  EXPECT_EQ(Floor(), first + 10);

  const JsonObject before = Ask("get_ranking")["my_rank"];
  const i64 amulets = Ask("get_information")["amulets_count"].As<i64>();
  time.Advance(7 * kDay);
  const JsonObject info = Ask("get_information"), last = info["last_result"];
  EXPECT_EQ(info["weekly_reset_flag"].As<int>(), 1);
  EXPECT_EQ(last["nickname"].ToString(), "灯火");
  EXPECT_EQ(last["rank"].As<i64>(), before["rank"].As<i64>());
  EXPECT_EQ(last["complete_tower_number"].As<i64>(), first + 9);
  EXPECT_EQ(info["amulets_count"].As<i64>(), amulets);
  EXPECT_EQ(info["crew_confirmed"].As<int>(), 0);
  EXPECT_EQ(Floor(), 1);
  EXPECT_EQ(Ask("get_information")["weekly_reset_flag"].As<int>(), 0) << "it is told once";

  // Up to the old height the strong need no fight.
  ChooseCrew(Ask("get_recommended").Collection());
  ChooseDeck();
  const i64 to = Ask("get_deck")["skip_tower_number"].As<i64>();
  EXPECT_GT(to, 1);
  const i64 money = Number(town.Resources(), "money");
  const JsonObject skipped = Ask("skip");
  EXPECT_EQ(skipped["tower_number"].As<i64>(), to);
  EXPECT_LE(Number(town.Resources(), "money") - money, to * 1000) << "only who fights earns more above";
  EXPECT_GT(Ask("get_information")["amulets_count"].As<i64>(), amulets);
  EXPECT_EQ(Floor(), to + 1);
}

TEST_F(CastleTest, ItsOpeningWaitsUntilTheGuideHasTold) {
  town.state.Set("lesson", 31);
  Ask("get_information");
  town.state.Set("lesson", nullptr);
  EXPECT_EQ(Ask("get_information")["initial_access"].As<int>(), 1);
  EXPECT_EQ(Ask("get_information")["initial_access"].As<int>(), 0);
}

TEST_F(CastleTest, WhoHasFallenRestsUntilTheNextDay) {
  const i64 weak = 1080, floor = Floor();
  ChooseCrew(JsonCollection::Of({town.Hero(weak)}));
  ChooseDeck();
  EXPECT_FALSE(Fight());
  EXPECT_TRUE(Ask("give_up")["is_crew_dead"].As<bool>());
  EXPECT_EQ(Floor(), floor);
  EXPECT_EQ(Ask("get_crews_all")[0]["hp"].As<i64>(), 0);
  time.Advance(kDay);
  EXPECT_EQ(Ask("get_information")["daily_reset_flag"].As<int>(), 1);
  EXPECT_GT(Ask("get_crews_all")[0]["hp"].As<i64>(), 0);
}

TEST_F(CastleTest, TheCrewsArmourIsNotForTwo) {
  ChooseCrew(Ask("get_recommended").Collection());
  for (const JsonObject& piece : town.List("equipments")) town.TakeOff(piece.Dictionary());
  for (const JsonObject& hero : Ask("get_crews_all").Collection())
    EXPECT_EQ(hero["hp"].As<i64>(), hero["max_hp"].As<i64>()) << hero["card_name"].ToString();
}

TEST_F(CastleTest, AFightEndsAlsoWhenAFighterHasLeftTheTown) {
  const JsonCollection free = WhoMayLeave();
  ChooseCrew(JsonCollection::Of({free.At(0), free.At(1)}));
  ChooseDeck();
  Ask("enter", {1000 + Floor()});
  InTown::Ask("CardBox.sale", {JsonCollection::Of({free.At(0)["card_seq_id"]})});
  EXPECT_TRUE(Ask("get_deck")["cards"][0]["leader"].As<bool>()) << "the next one leads";
  JsonObject end;
  while (end["win"].IsNothing()) end = Ask("end_round");
  EXPECT_NO_THROW(Ask(end["win"].As<bool>() ? "finish" : "give_up"));
}

TEST_F(CastleTest, WhereTheWholeCrewHasLeftTheTownOthersMayGo) {
  const JsonCollection free = WhoMayLeave();
  ChooseCrew(JsonCollection::Of({free.At(0)}));
  EXPECT_THROW(ChooseCrew(JsonCollection::Of({free.At(1)})), Refused);
  InTown::Ask("CardBox.sale", {JsonCollection::Of({free.At(0)["card_seq_id"]})});
  EXPECT_EQ(Ask("get_information")["crew_confirmed"].As<int>(), 0);
  EXPECT_NO_THROW(ChooseCrew(JsonCollection::Of({free.At(1)})));
}

// The game may be closed at any moment. Its story then leads on from there, not into the same fight once
// more.
TEST_F(CastleTest, AFightThatWasTakenUpAgainCanBeFinished) {
  ChooseCrew(Ask("get_recommended").Collection());
  ChooseDeck();
  const i64 floor = Floor();
  const auto leadsToFight = [](const JsonObject& restored) {
    return !FindIn(restored["base"]["commands"].Collection(), "command", "battle").IsNothing();
  };
  Ask("enter", {1000 + floor});
  EXPECT_TRUE(leadsToFight(Ask("restore")));
  Ask("battle");
  EXPECT_TRUE(Ask("restore")["is_battle"].As<bool>());
  EXPECT_FALSE(leadsToFight(Ask("restore")));
  for (JsonObject end; end["win"].IsNothing(); end = Ask("end_round")) Ask("start_round");
  for (const bool wasLedBack : {false, true}) {  // as earlier versions did
    if (wasLedBack) Ask("battle");
    const JsonObject restored = Ask("restore");
    EXPECT_FALSE(restored["is_battle"].As<bool>() || leadsToFight(restored));
  }
  EXPECT_EQ(Ask("finish")["tower_number"].As<i64>(), floor);
}

TEST_F(CastleTest, AFightGoesOnBeyondTheWeeksEnd) {
  ChooseCrew(Ask("get_recommended").Collection());
  ChooseDeck();
  const i64 floor = Floor();
  Ask("enter", {1000 + floor});
  time.Advance(7 * kDay);
  EXPECT_EQ(Ask("restore")["base"]["tower_number"].As<i64>(), floor);
  Ask("give_up");
  EXPECT_EQ(Ask("enter", {1000 + floor}).Kind(), Korvath::JsonKind::Truth) << "that week is over";
  EXPECT_EQ(Ask("enter", {1001}).Kind(), Korvath::JsonKind::Truth) << "nobody has been chosen yet";
}

TEST_F(CastleTest, AScreenLeftOpenOverTheWeeksEndIsNoReasonToEndTheGame) {
  ChooseCrew(Ask("get_recommended").Collection());
  const JsonObject member = Ask("get_crews_all")[0]["card_seq_id"];
  ChooseDeck();
  time.Advance(7 * kDay);
  EXPECT_EQ(Ask("set_slot", {0, member}).Kind(), Korvath::JsonKind::Truth);
  EXPECT_EQ(Ask("set_leader", {0}).Kind(), Korvath::JsonKind::Truth);
  EXPECT_EQ(Ask("get_rankers_info", {10001})["ranking"]["nickname"].ToString(), "灯火");
}

TEST_F(CastleTest, AClockSetBackLeavesTheClimbAsItWas) {
  ChooseCrew(Ask("get_recommended").Collection());
  const i64 floor = Floor();
  time.Advance(-7 * kDay);
  EXPECT_EQ(Floor(), floor);
  EXPECT_GT(Ask("get_crew").Collection().Count(), 0u);
  time.Advance(14 * kDay);
  EXPECT_EQ(Floor(), 1);
  ChooseCrew(Ask("get_recommended").Collection());
  time.SetLocal(platform::Clock::Now() - 400 * kDay);  // it was wrong before
  EXPECT_EQ(Ask("get_crew").Collection().Count(), 0u);
}

}  // namespace
}  // namespace sandbox
