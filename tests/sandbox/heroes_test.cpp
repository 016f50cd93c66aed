#include <gtest/gtest.h>

#include "sandbox/events.h"
#include "sandbox/feature.h"
#include "sandbox/pairs.h"
#include "sandbox/stages.h"
#include "support/in_town.h"

// What whoever joins a town that was begun from nothing can do, and how they come.
namespace sandbox {
namespace {

constexpr i64 kShion = 10625002, kAkane = 10224001, kKogane = 10135002;

class HeroesTest : public testing::Test, protected test::InTown {
 protected:
  HeroesTest() : InTown("new_player") {}

  JsonObject Join(i64 cardId, i64 level = 1) {
    const JsonDictionary hero = town.GainHero(cardId);
    town.SetLevel(hero, level);
    return hero.GetObject("card_seq_id");
  }
};

TEST_F(HeroesTest, EverybodyBelowFiveStarsAwakensOnce) {
  const JsonObject id = Join(kAkane, 45);
  for (const i64 item : {17110001, 17110002, 17110003, 17110004}) town.GainItem(item, 9);
  EXPECT_EQ(Ask("RarityUp.excute", {id})["rarity"].As<i64>(), 5);
  EXPECT_THROW(Ask("RarityUp.excute", {id}), Refused);
  EXPECT_THROW(Ask("RarityUp.excute", {Join(kShion, 60)}), Refused) << "there are no six stars";
}

TEST_F(HeroesTest, OneAwakensOnlyAfterTheClassUp) {
  constexpr i64 kHomura = 10823001, kReady = 1, kNoClassUp = 3;
  const JsonDictionary hero = town.Hero(Join(kHomura, 45));
  const JsonObject id = hero.GetObject("card_seq_id");
  for (const i64 item : {17010001, 17010002, 17110001, 17110002, 17110003, 17110004}) town.GainItem(item, 9);
  town.Resources().Set("money", 100'000);
  EXPECT_EQ(Number(town.HeroRecord(hero), "can_rarity_up"), kAfterClassUp);
  EXPECT_EQ(Ask("RarityUp.simulate", {id})["check_status"].As<i64>(), kNoClassUp);
  EXPECT_THROW(Ask("RarityUp.excute", {id}), Refused);
  JsonDictionary(hero).Set("law", 100);
  Ask("Classup.excute", {id});
  EXPECT_EQ(Ask("RarityUp.simulate", {id})["check_status"].As<i64>(), kReady);
  EXPECT_NO_THROW(Ask("RarityUp.excute", {id}));
}

TEST_F(HeroesTest, TheGuideNamesWhatSomebodyNeedsToAwaken) {
  constexpr i64 kFull = 70;
  town.Status().Set("is_battle_tower_opened", true);
  JsonDictionary akane = town.Hero(Join(kAkane, kFull));
  const auto isTold = [&](const char* how) {
    const JsonCollection reports = Ask("Report.get_reports", {false})["report_list"].Collection();
    return !FindIn(reports, "message", std::string("アカネは最大Lvです。") + how).IsNothing();
  };
  EXPECT_TRUE(isTold("久遠城の守り札で、覚醒できます。"));
  akane.Set("can_promote", true);
  EXPECT_TRUE(isTold("陰陽転身のあと、覚醒できます。")) << "her way comes first";
}

// Also one star, whose highest level is below the usual one; until all that the job teaches is open.
TEST_F(HeroesTest, WhoeverHasAwakenedGrowsOn) {
  constexpr i64 kMomiji = 10531001;
  for (const i64 cardId : {kAkane, kMomiji}) {
    const JsonDictionary hero = town.Hero(Join(cardId));
    town.SetLevel(hero, Number(hero, "max_level"));
    for (const i64 item : {17010001, 17010002, 17110001, 17110002, 17110003, 17110004})
      town.GainItem(item, 9);
    town.Resources().Set("money", 100'000);
    JsonDictionary(hero).Set("law", 100);
    Ask("Classup.excute", {hero.GetObject("card_seq_id")});
    ASSERT_NO_THROW(Ask("RarityUp.excute", {hero.GetObject("card_seq_id")}));
    const i64 life = Number(town.HeroRecord(hero), "max_hp");
    town.SetLevel(hero, Number(hero, "max_level"));
    EXPECT_GT(Number(town.HeroRecord(hero), "max_hp"), life);
    town.GainTrust(hero, 10'000);
    for (const JsonObject& skill : hero.GetObject("skills").Collection())
      EXPECT_TRUE(skill["release_status"].As<bool>()) << skill["skill_id"].ToString();
  }
}

TEST_F(HeroesTest, TenTeachAsMuchTogetherAsOneByOne) {
  town.Resources().Set("money", 1'000'000);
  const auto taught = [&](int atOnce) {
    const JsonObject pupil = Join(kShion);
    for (int taught = 0; taught < 10; taught += atOnce) {
      JsonCollection teachers = JsonCollection::Of({});
      for (int one = 0; one < atOnce; ++one) teachers.AddObject(Join(kAkane));
      Ask("Synthesis.synthesize", {pupil, teachers});
    }
    i64 levels = 0;
    for (const JsonObject& skill : town.Hero(pupil).GetObject("skills").Collection())
      levels += skill["level"].As<i64>();
    return levels;
  };
  EXPECT_EQ(taught(10), taught(1));
}

TEST_F(HeroesTest, WhoeverGoesLeavesLapisAndMoney) {
  const i64 money = Number(town.Resources(), "money");
  const JsonObject sale = Ask("CardBox.sale", {JsonCollection::Of({Join(kKogane, 10), Join(kAkane)})});
  EXPECT_EQ(sale["money"].As<i64>(), 5 * 100 + 10 * 20 + 4 * 100 + 20);
  EXPECT_EQ(sale["lapis_lazuli"]["add_quantity"].As<i64>(), 5 + 4);
  EXPECT_EQ(sale["lapis_lazuli"]["color_code"].ToString(), "yellow");
  EXPECT_EQ(Number(town.Resources(), "money") - money, sale["money"].As<i64>());
  const JsonObject taught =
      Ask("Synthesis.synthesize", {Join(kShion), JsonCollection::Of({Join(kShion), Join(kAkane)})});
  EXPECT_EQ(taught["lapis_lazuli"]["add_quantity"].As<i64>(), 2 + 2);
  EXPECT_EQ(Number(town.Resources(), "lapis_lazuli"), 9 + 4);
}

TEST_F(HeroesTest, SomeBeginOnTheDarkWay) {
  const JsonDictionary hero = town.Hero(Join(kKogane, 20));
  town.GainItem(16010002, 99);
  Ask("CardGift.give_gift", {hero.GetObject("card_seq_id"), 16010002, 99});
  EXPECT_EQ(Number(hero, "law"), 0);
  EXPECT_TRUE(hero.GetObject("can_promote").As<bool>());
}

TEST_F(HeroesTest, VictoriesOpenSkillsToo) {
  constexpr i64 kSecond = 10202;  // at level 20 and some fondness
  const JsonDictionary hero = town.Hero(Join(kAkane, 20));
  const auto isOpen = [&] {
    return FindIn(hero.GetObject("skills").Collection(), "skill_id", kSecond)
        .GetObject("release_status")
        .As<bool>();
  };
  EXPECT_FALSE(isOpen());
  while (Number(hero, "trust_level") < 5) Grow(town, hero, 1);
  EXPECT_TRUE(isOpen());
}

TEST_F(HeroesTest, EachNewSkillIsToldOfUntilTheHeroesAreSeen) {
  constexpr const char* kReport = "17003";
  const JsonObject akane = Join(kAkane), shion = Join(kShion), kogane = Join(kKogane);
  i64 slot = 0;
  for (const JsonObject& id : {akane, shion, kogane}) {
    Ask("Deck.set_slot", {0, slot++, id});
    town.GainTrust(town.Hero(id), 999);
    town.GainExp(town.Hero(id), 99999);
  }
  const auto told = [&] {
    const JsonCollection reports = Ask("Report.get_reports", {false})["report_list"].Collection();
    return Number(FindIn(reports, "report_id", kReport), "card_seq_id");
  };
  Ask("CardBox.get_all");  // unasked
  EXPECT_EQ(told(), akane.As<i64>());
  Ask("Report.confirm_report", {kReport});
  for (int look = 0; look < 2; ++look) Ask("CardBox.get_all");
  EXPECT_EQ(told(), shion.As<i64>());
  Ask("Skill.set_skill", {shion, town.Hero(shion).GetObject("skills")[1]["skill_seq_id"]});
  EXPECT_EQ(told(), kogane.As<i64>());
  Ask("CardBox.get_all");
  EXPECT_EQ(told(), 0) << "the guide, too, has led to the heroes";
}

TEST_F(HeroesTest, AGuestStaysOnceThereIsABond) {
  const JsonDictionary guest = Newcomer(town, kAkane, 12, true);
  const JsonObject id = guest.GetObject("card_seq_id");
  EXPECT_THROW(Ask("CardBox.sale", {JsonCollection::Of({id})}), Refused);
  town.GainItem(16010002, 9);
  EXPECT_FALSE(Ask("CardGift.give_gift", {id, 16010002, 9})["event_get_card_info"].IsNothing());
  EXPECT_FALSE(town.HeroRecord(town.Hero(id)).GetObject("provisional").As<bool>());
}

// Every third success, until all who wander about have come.
TEST_F(HeroesTest, ExpeditionsBringSomebodyHome) {
  Join(kShion, 60);
  Ask("Deck.set_slot", {0, 0, Join(kShion, 60)});
  Ask("Deck.set_slot", {0, 1, Join(kAkane, 60)});
  Ask("Deck.set_slot", {0, 2, Join(kAkane, 60)});
  town.Gain(JsonDictionary::Of({{"money", 100'000}, {"magic", 10'000}}));
  std::size_t came = 0;
  for (int voyage = 0; voyage < 30; ++voyage) {
    Ask("Expedition.depart", {"101", 0});
    Ask("Expedition.skip_wait", {"101", 0});
    const JsonObject met = Ask("Expedition.complete", {"101"})["result"]["drop_card"];
    if (met.IsNothing()) continue;
    ++came;
    EXPECT_FALSE(met["drop_message"].ToString().empty());
  }
  EXPECT_EQ(came, 4u);
}

// The founders by late stages and the castle, all others by births, stories and voyages.
TEST_F(HeroesTest, TheBookOfHeroesCanBeFilled) {
  std::set<std::string> known;
  for (const JsonObject& quest : World::Instance().Table("places", "main_quests"))
    known.insert(quest["newcomer"].ToString());
  for (const JsonObject& waiting : World::Instance().Table("palaces", "waiting"))
    known.insert(waiting["card_id"].ToString());
  const JsonCollection heroes = World::Instance().Table("heroes", "heroes");
  const auto bear = [&](const char* command, i64 generation, auto parent) {
    for (const JsonObject& one : heroes) {
      for (const JsonObject& other : heroes) {
        if (!Is(one, "generation", generation) || !Is(other, "generation", generation) ||
            Is(one, "card_id", other["card_id"]))
          continue;
        town.Resources().Set("magic", 1000);
        known.insert(Ask(command, {parent(one), parent(other)})["cards"][0]["card_id"].ToString());
      }
    }
  };
  bear("Gacha.draw_generation_1", 1, [](const JsonObject& founder) { return founder["card_id"]; });
  bear("Gacha.draw_generation_2", 2, [&](const JsonObject& hero) {
    return FindIn(town.List("cards"), "card_id", hero["card_id"]).GetObject("card_seq_id");
  });
  for (const JsonObject& hero : heroes)
    EXPECT_TRUE(known.contains(hero["card_id"].ToString())) << hero["card_name"].ToString();
}

// Whoever waits for two days, too.
TEST_F(HeroesTest, NobodyIsBornTwiceAsLongAsSomebodyIsMissing) {
  constexpr i64 kFounders[] = {10115001, 10215001, 10315001, 10415001, 10515001};
  std::set<std::string> born;
  for (const i64 one : kFounders) {
    for (const i64 other : kFounders) {
      if (one >= other || born.size() == 8) continue;
      if (born.size() % 2 == 1) town.state.Set("birth", JsonDictionary::Of({{"ends_at", 1}}));
      town.Resources().Set("magic", 1000);
      const std::string child =
          Ask("Gacha.draw_generation_1", {one, other})["cards"][0]["card_name"].ToString();
      EXPECT_TRUE(born.insert(child).second) << child << " again, after " << born.size();
    }
  }
  EXPECT_EQ(born.size(), 8u);
}

// One of them was born anew, and the book tells of whom.
TEST_F(HeroesTest, AFounderComesBackAsAChild) {
  constexpr i64 kAkatsuki = 10115001, kFounders = 1;
  const auto page = [&] {
    return FindIn(Ask("CardBook.get_cards", {kFounders})["101"].Collection(), "card_id", kAkatsuki);
  };
  town.RemoveHeroes({Join(kAkatsuki).As<i64>()});
  EXPECT_EQ(Number(page(), "is_get_reborn"), 0) << "who came by himself was born of nobody";
  const JsonObject draw = Ask("Gacha.draw_generation_2", {Join(10125002), Join(kShion), 0});
  EXPECT_EQ(draw["cards"].Collection().At(0)["card_id"].As<i64>(), kAkatsuki);
  EXPECT_EQ(Number(page(), "is_get_reborn"), 1);
  EXPECT_EQ(page().GetObject("histories").Collection().Count(), 1u);
  EXPECT_EQ(page().GetObject("histories")[0]["parent_card_name_1"].ToString(), "灯火の剣士 ハヤテ");
}

TEST_F(HeroesTest, OnceAllOthersAreHereAnyTwoBringAFounder) {
  constexpr i64 kHayate = 10125002, kAkane = 10224001;
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes"))
    if (!Is(hero, "generation", 1)) Join(hero["card_id"].As<i64>());
  town.Resources().Set("magic", 9999);
  std::set<std::string> born;
  for (int birth = 0; birth < 8; ++birth) {
    const JsonObject child =
        Ask("Gacha.draw_generation_2", {Join(kHayate), Join(kAkane), 0})["cards"][0]["card_id"];
    EXPECT_TRUE(Is(World::Instance().Hero(child), "generation", 1));
    EXPECT_TRUE(born.insert(child.ToString()).second);
  }
}

// Else nobody would join there.
TEST_F(HeroesTest, WhomTheStoryBringsLaterIsNotBornBefore) {
  constexpr i64 kHomura = 10823001, kMidori = 10424001, kYozora = 10836002, kBirths = 12;
  const JsonObject one = Join(kHomura), other = Join(kMidori);
  for (const JsonObject& hero : World::Instance().Table("heroes", "heroes"))
    if (Is(hero, "generation", 1)) Join(hero["card_id"].As<i64>());
  const auto born = [&] {
    return Ask("Gacha.draw_generation_2", {one, other, 0})["cards"][0]["card_id"].As<i64>();
  };
  town.Resources().Set("magic", 99999);
  const auto isListed = [&] {
    return !FindIn(Ask("Gacha.get_discharge_list").Collection(), "card_id", kYozora).IsNothing();
  };
  constexpr i64 kRainbow = 50010005;
  town.GainItem(kRainbow, 1);
  const auto promise = [&] {
    return FindIn(Ask("ItemBox.get_booster_items_all").Collection(), "item_id", kRainbow)
        .GetObject("description")
        .ToString();
  };
  const std::string somebodyNew = promise();
  EXPECT_FALSE(isListed()) << "all others of her generation come first";
  for (i64 birth = 0; birth < kBirths; ++birth) EXPECT_NE(born(), kYozora) << birth;
  EXPECT_FALSE(isListed());
  EXPECT_NE(promise(), somebodyNew);
  town.state.GetObject("quests").Dictionary().Set("102203", JsonCollection::Of({}));
  EXPECT_TRUE(isListed());
  EXPECT_EQ(born(), kYozora);
}

TEST_F(HeroesTest, TheCastleIsWhereSomeOfThemWait) {
  const JsonObject climber = Join(kShion, 60);
  JsonDictionary tower = town.state.GetObject("tower").Dictionary();
  tower.Set("tower_number_record", 20);
  Ask("BattleTower.get_information");
  Ask("BattleTower.set_crew", {JsonCollection::Of({climber})});
  Ask("BattleTower.set_slot", {0, climber});
  const std::size_t before = town.List("mails").Count();
  for (int visit = 0; visit < 2; ++visit) Ask("BattleTower.skip", {});
  ASSERT_EQ(town.List("mails").Count(), before + 1) << "each of them writes once";
  town.state.Set("mails", JsonCollection::Of({}));  // nobody has opened it in time
  tower.Set("tower_number", 1);
  Ask("BattleTower.skip", {});
  ASSERT_EQ(town.List("mails").Count(), 1u);
  const JsonObject mail = town.List("mails").At(0);
  Ask("MailBox.open", {JsonCollection::Of({mail["mail_id"]})});
  const JsonDictionary founder = town.List("cards").At(town.List("cards").Count() - 1).Dictionary();
  EXPECT_EQ(Number(founder, "level"), 20);
  EXPECT_TRUE(Is(founder, "card_id", mail["icon_id"]));
}

// Whoever was born before the story, a festival or the castle could bring him.
TEST_F(HeroesTest, NobodyComesASecondTime) {
  constexpr i64 kFounders = 1, kChildren = 2, kBridge = 101102, kAkatsukis = 102205, kFireflies = 44,
                kRain = 45;
  const JsonCollection heroes = World::Instance().Table("heroes", "heroes");
  const auto seqId = [&](const JsonObject& id) {
    return FindIn(town.List("cards"), "card_id", id).GetObject("card_seq_id");
  };
  for (const JsonObject& hero : heroes)
    if (Is(hero, "generation", kChildren)) Join(hero["card_id"].As<i64>(), 20);
  for (const JsonObject& hero : heroes) {
    if (!Is(hero, "generation", kFounders)) continue;
    town.Resources().Set("magic", 1000);
    const JsonObject parents = hero["reborn_of"];
    const JsonObject born = Ask("Gacha.draw_generation_2", {seqId(parents[0]), seqId(parents[1]), 0});
    EXPECT_TRUE(Is(born["cards"][0], "card_id", hero["card_id"])) << hero["card_name"].ToString();
  }
  Ask("Deck.set_slot", {0, 0, seqId(kShion)});
  const auto comes = [&](i64 stage) {
    town.state.Set("next_quest", stage);
    Ask("Quest.main_enter", {stage, 0, false, 0, 0, 0, false});
    return Ask("Quest.tutorial_finish")["drop_card"];
  };
  const auto prize = [&](i64 festival) {
    const JsonCollection gained =
        GainEventPoints(town, JsonDictionary::Of({{"part_id", festival}, {"event_point", 3500}}));
    return *std::ranges::find_if(gained, [](const JsonObject& one) { return !one["card_id"].IsNothing(); });
  };
  EXPECT_FALSE(comes(kAkatsukis).IsNothing()) << "somebody is missing still";
  const JsonObject won = prize(kFireflies);
  EXPECT_FALSE(seqId(won["card_id"]).IsNothing()) << "as it was told";
  const JsonCollection told = Ask("Event17061501.get_event_prizes").Collection();
  EXPECT_TRUE(Is(FindIn(told, "prize_id", won["prize_id"]), "card_id", won["card_id"]));
  for (const JsonObject& hero : heroes)
    if (!town.IsHere(hero["card_id"])) Join(hero["card_id"].As<i64>());
  EXPECT_TRUE(comes(kBridge).IsNothing());
  EXPECT_EQ(prize(kRain)["item_name"].ToString(), "御統珠");
  town.state.GetObject("tower").Dictionary().Set("tower_number_record", 80);
  town.state.Set("mails", JsonCollection::Of({}));
  Ask("BattleTower.get_information");
  Ask("BattleTower.set_crew", {JsonCollection::Of({seqId(kShion)})});
  Ask("BattleTower.set_slot", {0, seqId(kShion)});
  Ask("BattleTower.skip", {});
  EXPECT_EQ(town.List("mails").Count(), 0u);
  EXPECT_EQ(town.List("cards").Count(), heroes.Count());
}

// Two of a pair talk about where they have been, and both are heard.
TEST_F(HeroesTest, APairTalksOfItsWork) {
  const JsonObject one = Join(10125002), other = Join(kAkane);
  const JsonObject told = GrowFonder(town, one, other, 3, "garden").GetObject("love");
  EXPECT_EQ(told["card_1"]["card_id"].As<i64>(), kAkane) << "she begins";
  EXPECT_TRUE(told["message_1"].ToString().starts_with("水やり"));
  EXPECT_GT(told["voice_name_2"].As<i64>(), 0);
  EXPECT_EQ(told["card_love"].As<i64>(), 3);
  const JsonObject elsewhere = GrowFonder(town, other, one, 3, "smithy").GetObject("love");
  EXPECT_EQ(elsewhere["card_2"]["card_id"].As<i64>(), kAkane);
}

TEST_F(HeroesTest, OneTouchTakesWhatServesMostAndNeverMakesAHeroWeaker) {
  constexpr i64 kLife = 30000401, kEvasion = 30000302, kMagic = 30000301, kLuckyBlows = 30000101,
                kDefence = 30000201, kSpeed = 30000202;
  for (const i64 piece : {kSpeed, kDefence, kLuckyBlows, kMagic, kEvasion, kLife}) town.GainEquipment(piece);
  const auto chosen = [&](const JsonObject& hero) {
    std::vector<i64> accessories;
    for (const JsonObject& piece : Ask("CardBox.auto_equip", {hero})["equipments"].Collection())
      if (piece["part_slot"].As<i64>() >= 2) accessories.push_back(piece["equipment_id"].As<i64>());
    return accessories;
  };
  const JsonObject first = Join(kShion), second = Join(kShion), third = Join(kShion);
  EXPECT_EQ(chosen(first), (std::vector{kLife, kEvasion}));
  EXPECT_EQ(chosen(second), (std::vector{kMagic, kLuckyBlows}));
  EXPECT_EQ(chosen(first), (std::vector{kLife, kEvasion})) << "what is left is weaker";
  EXPECT_EQ(chosen(third), (std::vector{kDefence, kSpeed}));
}

TEST_F(HeroesTest, SomePiecesAreForOneHeroOrCraft) {
  constexpr i64 kNinthFlame = 30000501, kNecklace = 30000402, kFirstAccessory = 2;
  const JsonObject shion = Join(kShion), akane = Join(kAkane);
  for (const i64 piece : {kNinthFlame, kNecklace}) {
    const JsonObject id = town.GainEquipment(piece).GetObject("equipment_seq_id");
    EXPECT_THROW(Ask("CardBox.equip", {akane, id, kFirstAccessory}), Refused);
    EXPECT_NO_THROW(Ask("CardBox.equip", {shion, id, kFirstAccessory}));
  }
}

TEST_F(HeroesTest, TalesAreCountedRatedAndKept) {
  const JsonObject id = Join(kShion);
  const auto badge = [&] {
    return Ask("Quest.get_card_quest_need_cards_all", {})["cards"]
        .Collection()
        .At(0)["quest_badge"]
        .As<i64>();
  };
  const auto kept = [&] {
    return Ask("ScenarioCollection.get_scenario_collections", {})["card_quests"][std::to_string(kShion)]
        .Dictionary();
  };
  EXPECT_LT(Ask("Quest.get_card_quest_need_cards_all", {})["total_card_count"].As<i64>(), 24);
  const std::size_t before = kept().Count();
  for (const bool isBest : {false, true}) {
    for (const JsonObject& quest : World::Instance().Table("places", "card_quests")) {
      if (!Is(quest, "card_id", kShion)) continue;
      town.state.GetObject("quests").Dictionary().Set(
          quest["quest_id"].ToString(), Map(quest["target"].Collection(), [=](const JsonObject& target) {
            return JsonObject(isBest || Is(target, "target_id", quest["target"][0]["target_id"]) ? 1 : 0);
          }));
    }
    EXPECT_EQ(badge(), isBest ? 3 : 2);
  }
  EXPECT_GT(kept().Count(), before);
}

// An affection of one pair opens nothing for another one with the same hero.
TEST_F(HeroesTest, AStoryOpensForItsOwnPair) {
  const JsonDictionary hayate = town.Hero(Join(10125002));
  for (int i = 0; i < 10; ++i) GrowFonder(town, hayate.GetObject("card_seq_id"), Join(kAkane), 10, "smithy");
  const JsonObject told = Ask("ScenarioCollection.get_scenario_collections", {})["coupling_quests"];
  EXPECT_EQ(told["generation_2"].Dictionary().Count(), 0u) << Json::Serialize(told);
}

TEST_F(HeroesTest, APairAsksToo) {
  Ask("CouplingQuest.main_enter", {"500502"});
  for (const i64 road : {1, 2, 3}) EXPECT_GT(Ask("CouplingQuest.next", {road, ""}).Collection().Count(), 0u);
}

TEST_F(HeroesTest, WhoWearsNothingIsFoundAmongThoseWithoutGear) {
  const JsonObject id = Join(kAkane);
  const auto gear = [&] { return Ask("CardBox.get_card", {id})["equipments"]; };
  EXPECT_TRUE(gear().IsNothing());
  const JsonDictionary piece = town.GainEquipment(10101101);
  town.Equip(town.Hero(id), piece, 0);
  EXPECT_EQ(gear().Collection().Count(), 1u);
  town.TakeOff(piece);
  EXPECT_TRUE(gear().IsNothing());
}

}  // namespace
}  // namespace sandbox
