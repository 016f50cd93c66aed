#include <gtest/gtest.h>

#include <map>
#include <ranges>

#include "platform/system/clock.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/missions.h"
#include "sandbox/stages.h"
#include "support/in_town.h"
#include "support/standing_clock.h"

namespace sandbox {
namespace {

constexpr const char* kResources[] = {"resource_1", "resource_2", "resource_3", "resource_4"};

// Somebody who has just come and simply plays on: fights what comes next, and after a defeat goes once more
// to where it went well. Each night the squad sleeps and then goes on one expedition. Who takes care wears
// the best there is, has it engraved, puts everybody where he fights best, and uses special skills; who does
// not has none of it.
class WayTest : public testing::Test, protected test::StandingClock, protected test::InTown {
 protected:
  enum class Care { Much, None };

  WayTest() : InTown("new_player") { account.Set("nickname", ""); }  // who has a name is not led

  JsonObject Ask(const std::string& command, std::vector<JsonObject> args = {}) {
    const JsonObject answer = InTown::Ask(command, std::move(args));
    CountForMissions(town, command);
    return answer;
  }
  // Leaves everything as it was where the town refuses.
  bool CanDo(const std::string& command, std::vector<JsonObject> args) {
    const JsonDictionary before = Copy(town.state);
    try {
      Ask(command, std::move(args));
      return true;
    } catch (const Refused&) {
      town.state = before;
      return false;
    }
  }
  void BeBorn(i64 parent, i64 other) {
    Ask("User.set_guest_name", {"灯火"});
    Ask("Tutorial.draw_tutorial_1", {parent, other});
    Ask("Tutorial.decide_tutorial_2");
  }
  const JsonCollection Squad() { return town.Deck(0).GetObject("cards").Collection(); }
  i64 Levels() {
    i64 levels = 0;
    for (const JsonObject& id : Squad()) levels += Number(town.Hero(id), "level");
    return levels;
  }
  bool Has(i64 first, i64 second, i64 third, i64 fourth = 0) {
    const i64 needed[] = {first, second, third, fourth};
    return std::ranges::equal(kResources, needed, [&](const char* resource, i64 need) {
      return Number(town.Resources(), resource) >= need;
    });
  }

  // --- A fight.

  // A special skill as soon as there is power for one; none heals who is well.
  void UseSkill(const JsonObject& round) {
    constexpr i64 kHeals = 2;
    const bool isAnybodyHurt = std::ranges::any_of(round["units"].Collection(), [](const JsonObject& unit) {
      return Is(unit, "side", "right") && unit["now_life"].As<i64>() * 2 < unit["max_life"].As<i64>();
    });
    for (const JsonObject& hero : round["units"].Collection()) {
      const JsonDictionary skill = World::Instance().SpecialSkill(hero["special_skill_id"]);
      if (!Is(hero, "side", "right") || hero["now_life"].As<i64>() == 0 ||
          round["special_skills"][hero["slot"].ToString()].As<i64>() == 0 ||
          Number(skill, "special_skill_point") > round["before_vitality"].As<i64>() ||
          (Number(skill, "special_skill_type") == kHeals && !isAnybodyHurt))
        continue;
      Ask("Quest.player_skill", {hero["slot"], 0});
      return;
    }
  }
  JsonObject Enter(const JsonObject& questId) {
    const JsonDictionary quest = World::Instance().Quest(questId);
    const i64 kind = Number(quest, "quest_type"), jewels = Number(quest, "need_quest_bet");
    if (kind == 0) return Ask("Quest.main_enter", {questId, 0, false, 0, 0, 0, false});
    if (kind == 2) return Ask("Quest.card_enter", {questId, 0, false});
    return Ask(kind == 1 ? "Quest.daily_enter" : "Quest.event_enter", {questId, 0, false, jewels, false});
  }
  bool Fight(const JsonObject& questId) {
    const JsonObject base = Enter(questId);
    for (bool hasNext = base["units"].Collection().Count() > 0; hasNext;) {
      Ask("Quest.battle");
      JsonObject end;
      while (end["win"].IsNothing()) {
        const JsonObject round = Ask("Quest.start_round");
        if (care == Care::Much) UseSkill(round);
        end = Ask("Quest.end_round");
      }
      if (!end["win"].As<bool>()) {
        Ask("Quest.give_up");
        return false;
      }
      hasNext = end["has_next"].As<bool>();
      if (hasNext) Ask("Quest.next");
    }
    prizes += static_cast<i64>(Ask("Quest.finish")["event_point_prizes"].Collection().Count());
    return true;
  }

  // --- Between two fights.

  // Whoever makes nothing of his finds can sell them.
  void Earn() {
    constexpr i64 kEnough = 2000, kMaterials = 1;
    for (const JsonObject& item : Copy(town.state).GetObject("items").Collection()) {
      const JsonDictionary type = World::Instance().Item(item["item_id"]);
      if (Number(town.Resources(), "money") < kEnough && Number(type, "category") == kMaterials &&
          Number(type, "can_sale_flg") > 0)
        Ask("ItemBox.sale", {JsonCollection::Of({item["item_id"]}), item["quantity"]});
    }
  }
  // Whoever is tired sleeps in a room of the pavilion for some hours, the most tired first, as far as there
  // is enough for it.
  void Rest() {
    constexpr i64 kTired = 70, kHours = 4 * 3600;
    std::vector<JsonDictionary> tired;
    for (const JsonObject& id : Squad()) {
      if (Number(town.Hero(id), "soul") < kTired) tired.push_back(town.Hero(id));
    }
    std::ranges::sort(tired, {}, [](const JsonDictionary& hero) { return Number(hero, "soul"); });
    std::vector<JsonObject> rooms;
    for (const JsonObject& room : town.List("pavilion_rooms")) {
      JsonObject guests[] = {0, 0};
      for (i64 bed = 0; bed < room["beds_count"].As<i64>() && !tired.empty(); ++bed) {
        guests[bed] = tired.front().GetObject("card_seq_id");
        tired.erase(tired.begin());
      }
      if (guests[0].As<i64>() != 0 &&
          CanDo("Facility.start_soul_recovery", {room["room_number"], guests[0], guests[1]}))
        rooms.push_back(room["room_number"]);
    }
    time.Advance(kHours);
    for (const JsonObject& room : rooms) Ask("Facility.complete_soul_recovery", {room});
  }
  // The voyage that brings most of what there is least of.
  void Travel() {
    if (!town.Status().GetObject("is_expedition_opened").As<bool>()) return;
    Earn();
    constexpr i64 kUse[] = {10, 5, 5, 1};  // so much is needed of each
    const auto least = std::ranges::min(std::views::iota(0, 4), {}, [&](int at) {
      return Number(town.Resources(), kResources[at]) / kUse[at];
    });
    JsonDictionary chosen;
    i64 most = -1;
    for (const JsonObject& voyage : World::Instance().Table("places", "expeditions")) {
      const i64 found = Number(FindIn(voyage["success_prize"].Collection(), "resource_number", least + 1),
                               "resource_quantity");
      if (found <= most || voyage["levels"].As<i64>() > std::max<i64>(Levels(), 20) ||
          voyage["need_money"].As<i64>() > Number(town.Resources(), "money"))
        continue;
      most = found;
      chosen = voyage.Dictionary();
    }
    const i64 offer = 100 + Number(chosen, "expedition_id");
    if (!CanDo("Expedition.depart", {offer, 0})) return;
    time.Advance(static_cast<double>(Number(chosen, "need_time")));
    Ask("Expedition.complete", {offer});
  }
  // Until the same hour of the next day.
  void PassNight() {
    const i64 evening = platform::Clock::UnixSeconds();
    Rest();
    Travel();
    time.Advance(static_cast<double>(evening + 86400 - platform::Clock::UnixSeconds()));
  }
  // The best new piece that leaves something for the next days.
  void Forge(const JsonDictionary& hero, i64 part) {
    const JsonObject job = World::Instance().Hero(hero.GetObject("card_id")).GetObject("job_id");
    i64 best = 0;
    for (const JsonObject& id : hero.GetObject("equipments").Collection()) {
      const JsonDictionary worn = town.EquipmentRecord(town.Equipment(id));
      if (Number(worn, "part_type") == part) best = Number(worn, "rarity");
    }
    JsonDictionary chosen;
    for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
      const JsonDictionary recipe = type["recipe"].Dictionary();
      const auto need = [&](const char* what) { return Number(recipe, what); };
      if (type["part_type"].As<i64>() != part || !Is(type, "job_id", job) ||
          type["rarity"].As<i64>() <= best ||
          !Has(300 + need("need_resource_1"), 200 + need("need_resource_2"), 200 + need("need_resource_3"),
               20 + need("need_resource_4")) ||
          town.Quantity(recipe.GetObject("material_id_1")) < need("quantity_1") ||
          town.Quantity(recipe.GetObject("material_id_2")) < need("quantity_2"))
        continue;
      best = type["rarity"].As<i64>();
      chosen = recipe;
    }
    if (chosen.IsNothing()) return;
    JsonDictionary price = JsonDictionary::Of({});
    for (const std::string resource : kResources) price.Set(resource, Number(chosen, "need_" + resource));
    Ask("Facility.produce", {chosen.GetObject("recipe_id"), price});
  }
  // Whoever is very tired takes medicine, which the shop has for money. Without it he waits for the night.
  bool IsFit(const JsonObject& id) {
    constexpr i64 kTired = 30, kHerb = 38020002, kHerbInShop = 2003;
    while (Number(town.Hero(id), "soul") < kTired) {
      if (town.Quantity(kHerb) == 0 && !CanDo("ItemShop.buy", {kHerbInShop, 1})) return false;
      Ask("ItemBox.use", {kHerb, 1});
    }
    return true;
  }
  // What helps who strikes, on weapons, and what keeps him alive, on all else.
  void Engrave(const JsonObject& id) {
    constexpr i64 kBlankSeal = 13010001;
    constexpr const char *kBlade = "21", *kSpell = "31", *kGuard = "41";
    const JsonDictionary hero = town.HeroRecord(town.Hero(id));
    for (const JsonObject& piece : hero.GetObject("equipments").Collection()) {
      if (piece["runes"].Collection().Count() > 0 || town.Quantity(kBlankSeal) == 0) continue;
      const JsonObject needed =
          Ask("Facility.get_runes_resource", {piece["equipment_seq_id"]}).Collection().At(0);
      const auto need = [&](const char* what) { return needed[what].As<i64>(); };
      if (!Has(300 + need("need_resource_1"), 200 + need("need_resource_2"), 200 + need("need_resource_3"),
               20 + need("need_resource_4")) ||
          Number(town.Resources(), "money") < need("need_money"))
        continue;
      JsonDictionary price = JsonDictionary::Of({{"money", needed["need_money"]}});
      for (const std::string resource : kResources) price.Set(resource, needed["need_" + resource]);
      const bool isWeapon = piece["part_type"].As<i64>() == 0,
                 isMage = Number(hero, "mattack") > Number(hero, "attack");
      const JsonObject slot = piece["part_slot"];
      Ask("CardBox.unequip", {id, piece["equipment_seq_id"]});
      Ask("Facility.set_rune", {piece["equipment_seq_id"],
                                !isWeapon ? kGuard
                                : isMage  ? kSpell
                                          : kBlade,
                                price});
      Ask("CardBox.equip", {id, piece["equipment_seq_id"], slot});
    }
  }
  // Who fights from afar stands behind the others.
  i64 PlaceIn(const JsonCollection& deck, const JsonObject& cardId) {
    constexpr i64 kFirstFar = 104, kLastFar = 107, kPlaces = 6, kBehind = 3;
    const i64 job = Number(World::Instance().Hero(cardId), "job_id");
    const bool isFar = job >= kFirstFar && job <= kLastFar;
    for (i64 at = 0; at < kPlaces; ++at) {
      const i64 slot = isFar && care == Care::Much ? (at + kBehind) % kPlaces : at;
      if (FindIn(deck, "slot", slot).IsNothing()) return slot;
    }
    return 0;
  }
  // False when it is enough for today.
  bool Prepare() {
    constexpr i64 kScroll = 38020004;
    constexpr std::size_t kMostHeroes = 5;
    for (const JsonObject& hero : town.List("cards")) {
      if (Squad().Count() < kMostHeroes && hero["location"].As<i64>() == 0)
        Ask("Deck.set_slot",
            {0, PlaceIn(town.DeckRecord(town.Deck(0)).GetObject("cards").Collection(), hero["card_id"]),
             hero["card_seq_id"]});
    }
    if (const i64 scrolls = town.Quantity(kScroll); scrolls > 0) Ask("ItemBox.use", {kScroll, scrolls});
    for (const JsonObject& id : Squad()) {
      if (!IsFit(id)) return false;
      if (care == Care::None) continue;
      for (const i64 part : {0, 1}) Forge(town.Hero(id), part);
      Ask("CardBox.auto_equip", {id});
      Engrave(id);
    }
    return true;
  }

  // --- What there is to do today.

  i64 Level() { return Levels() / std::max<i64>(1, static_cast<i64>(Squad().Count())); }
  bool CanLearn() {
    return std::ranges::any_of(Squad(), [&](const JsonObject& id) {
      return Number(town.Hero(id), "level") < Number(town.Hero(id), "max_level");
    });
  }
  // Of the stages on the map, the one that teaches the squad most, or else brings most for a festival. Jewels
  // are for weekdays and festivals.
  JsonDictionary BestStage() {
    const JsonObject map = Ask("Quest.all_quests");
    const i64 told = Ask("Quest.get_quest_bet_status")["quest_bet_status"].As<i64>();
    const i64 jewels = told / 10 - (told % 10 == 2 ? 0 : 1);  // one of them may still grow
    JsonDictionary best;
    i64 most = 0;
    for (const char* list : {"main_quests", "daily_quests", "event_quests"}) {
      for (const JsonObject& stage : map[list].Collection()) {
        const i64 target = stage["target_lv"].As<i64>(), over = Level() - target;
        const i64 taught = CanLearn() ? stage["card_exp"].As<i64>() * std::clamp<i64>(100 - 5 * over, 25, 100)
                                      : stage["event_point"].As<i64>();
        if (!stage["opened"].As<bool>() || stage["is_disable"].As<bool>() || over < 0 || taught <= most ||
            stage["need_quest_bet"].As<i64>() > jewels)
          continue;
        most = taught;
        best = stage.Dictionary();
      }
    }
    return best;
  }
  // A festival whose next prize is still to be reached.
  bool HasPrizeToCome() {
    return std::ranges::any_of(Ask("Quest.event_quests").Collection(), [&](const JsonObject& stage) {
      const Event event(town, "part_id", stage["part_id"]);
      const JsonObject points = FindIn(town.Status().GetObject("event_points").Collection(), "event_id",
                                       event.entry.GetObject("event_id"));
      return std::ranges::any_of(event.entry.GetObject("prizes").Collection(), [&](const JsonObject& prize) {
        return prize["total_point"].As<i64>() > points["quantity"].As<i64>();
      });
    });
  }

  // Fights through the story, and gives the defeats; no more than these.
  int Play(int mostDefeats, const JsonObject& until = {}) {
    BeBorn(kTokiwa, kShirayuki);
    int fights = 0, defeats = 0;
    const auto fight = [&](const JsonObject& questId) {
      if (++fights % kFightsADay == 0) PassNight();
      while (!Prepare()) PassNight();
      way += questId.ToString() + " at level " + std::to_string(Levels() / static_cast<i64>(Squad().Count()));
      const bool isWon = Fight(questId);
      way += isWon ? ": won\n" : ": lost\n";
      return isWon;
    };
    JsonObject last;
    for (const JsonObject& quest : World::Instance().Table("places", "main_quests")) {
      while (!fight(quest["quest_id"])) {
        if (last.IsNothing() || ++defeats > mostDefeats) return defeats;
        fight(last);
      }
      if (quest["enemies"].Collection().Count() > 0) last = quest["quest_id"];
      if (Is(quest, "quest_id", until)) break;
    }
    return defeats;
  }

  // --- An evening.

  void FetchPresents() {
    std::vector<JsonObject> missions, mails;
    for (const JsonObject& mission : Ask("Mission.update").Collection()) {
      if (mission["attained"].As<bool>() && !mission["confirmed"].As<bool>())
        missions.push_back(mission["mission_id"]);
    }
    Ask("Mission.confirm", {JsonCollection::Of(missions)});
    for (const JsonObject& mail : town.List("mails")) {
      if (mail["opened"].As<i64>() == 0) mails.push_back(mail["mail_id"]);
    }
    Ask("MailBox.open", {JsonCollection::Of(mails)});
  }
  // The story goes on where it can be won, then there are tales, and somebody who is too weak learns.
  JsonDictionary NextStage() {
    const auto isReady = [&](const JsonDictionary& stage) {
      return !town.state.GetObject("quests").Dictionary().ContainsKey(
                 stage.GetObject("quest_id").ToString()) &&
             Number(stage, "target_lv") <= Level() + 2;
    };
    const JsonDictionary story = World::Instance().Quest(town.state.GetObject("next_quest"));
    if (isReady(story)) return story;
    if (town.Status().GetObject("is_card_quest_opened").As<bool>()) {
      for (const JsonObject& tale : World::Instance().Table("places", "card_quests")) {
        if (isReady(tale.Dictionary()) && IsOpen(town, tale.Dictionary()) &&
            !FindIn(town.List("cards"), "card_id", tale["card_id"]).IsNothing())
          return tale.Dictionary();
      }
    }
    const JsonDictionary best = BestStage();
    return best.IsNothing() ? story : best;
  }
  // Up the castle, as long as everybody stands.
  void Climb() {
    if (!town.Status().GetObject("is_battle_tower_opened").As<bool>()) return;
    Ask("BattleTower.get_information");
    if (Ask("BattleTower.get_crew").Collection().Count() == 0) {
      Ask("BattleTower.set_crew", {Map(Ask("BattleTower.get_recommended").Collection(),
                                       [](const JsonObject& hero) { return hero["card_seq_id"]; })});
    }
    Ask("BattleTower.unset_all");
    for (const JsonObject& member : Ask("BattleTower.get_crew").Collection())
      Ask("BattleTower.set_slot", {PlaceIn(Ask("BattleTower.get_deck")["cards"].Collection(),
                                           town.Hero(member["card_seq_id"]).GetObject("card_id")),
                                   member["card_seq_id"]});
    if (Ask("BattleTower.get_deck")["skip_flag"].As<bool>()) Ask("BattleTower.skip");
    for (bool isNext = true; isNext;) {
      const JsonObject floor = Ask("BattleTower.get_information")["monster"]["battle_tower_id"];
      if (floor.IsNothing() || !Ask("BattleTower.enter", {floor}).IsDictionary()) return;
      JsonObject end;
      while (end["win"].IsNothing()) {
        Ask("BattleTower.start_round");
        end = Ask("BattleTower.end_round");
      }
      isNext = end["win"].As<bool>() && Ask("BattleTower.finish")["is_next"].As<i64>() == 1;
      if (!end["win"].As<bool>()) Ask("BattleTower.give_up");
    }
  }
  // Gives the victories.
  int PlayEvening() {
    int won = 0;
    for (int fights = 0; fights < kFightsADay && Prepare(); ++fights) {
      const JsonObject stage = NextStage().GetObject("quest_id");
      way += stage.ToString() + " at level " + std::to_string(Level());
      const bool isWon = Fight(stage);
      won += isWon;
      way += isWon ? ": won\n" : ": lost\n";
    }
    Climb();
    FetchPresents();
    return won;
  }
  // All that a player can have had once: each number only rises.
  std::map<std::string, i64> Had() {
    std::map<std::string, i64> had{{"prizes", prizes}};
    for (const auto& [id, targets] : town.state.GetObject("quests").Dictionary()) {
      constexpr i64 kTale = 2;
      ++had[Number(World::Instance().Quest(std::string(id)), "quest_type") == kTale ? "tales" : "stages"];
    }
    for (const JsonObject& hero : World::Instance().Table("heroes", "heroes"))
      had["heroes"] += town.HasMet(hero["card_id"]);
    had["floors"] = Number(town.state.GetObject("tower").Dictionary(), "tower_number_record");
    return had;
  }

  static constexpr int kFightsADay = 6;
  static constexpr i64 kTokiwa = 10315001, kShirayuki = 10415001;
  Care care = Care::Much;
  i64 prizes = 0;  // of festivals
  std::string way;
};

// It wants some care, and no more than that.
TEST_F(WayTest, WhoPlaysWithSenseComesToTheEnd) {
  const int defeats = Play(20);
  EXPECT_GE(defeats, 5) << way;
  EXPECT_LE(defeats, 12) << way;
}

TEST_F(WayTest, WhoCaresForNothingFeelsItSoon) {
  const JsonObject early = "101203";
  const int careful = Play(20, early);
  town = Town(Town::Begin("new_player"));
  account = JsonDictionary::Of({{"user_id", 10002}, {"nickname", ""}});
  care = Care::None;
  EXPECT_GT(Play(40, early), 2 * careful) << way;
}

// The way from a victory to the next stage does not pass the formation. Whoever has somebody born on the
// first evening, too, leaves him at home, or takes him along as the guide says.
TEST_F(WayTest, WhoOnlyPressesOnWinsTheFirstChapterWhoeverIsBorn) {
  care = Care::None;
  enum class Second { Nobody, AtHome, InTheSquad };
  const JsonCollection founders = Filter(World::Instance().Table("heroes", "heroes"),
                                         [](const JsonObject& hero) { return Is(hero, "generation", 1); });
  for (std::size_t one = 0; one < founders.Count(); ++one) {
    for (std::size_t other = 0; other < one; ++other) {
      for (const Second second : {Second::Nobody, Second::AtHome, Second::InTheSquad}) {
        town = Town(Town::Begin("new_player"));
        account.Set("nickname", "");
        const JsonObject parent = founders.At(one)["card_id"], otherParent = founders.At(other)["card_id"];
        BeBorn(parent.As<i64>(), otherParent.As<i64>());
        if (second != Second::Nobody) {
          const JsonObject born = Ask("Gacha.draw_generation_1", {parent, otherParent, 0})["cards"][0];
          if (second == Second::InTheSquad) Ask("Deck.set_slot", {0, 3, born["card_seq_id"]});
        }
        for (const char* stage : {"101101", "101102", "101103", "101104", "101105"})
          ASSERT_TRUE(Fight(stage)) << stage << " of " << one << " and " << other << ", second "
                                    << static_cast<int>(second);
        EXPECT_EQ(Squad().Count(), 5u);
      }
    }
  }
}

TEST_F(WayTest, NobodyOfTheFirstSquadIsGivenAwayByMistake) {
  BeBorn(kTokiwa, kShirayuki);
  ASSERT_TRUE(Fight("101101") && Fight("101102"));
  Ask("Deck.unset_all", {0});
  const JsonCollection heroes = town.List("cards");
  for (const JsonObject& hero : heroes)
    EXPECT_THROW(Ask("CardBox.sale", {JsonCollection::Of({hero["card_seq_id"]})}), Refused);
  const JsonCollection last = JsonCollection::Of({heroes.At(heroes.Count() - 1)["card_seq_id"]});
  Ask("CardBox.unlock", {last});
  EXPECT_NO_THROW(Ask("CardBox.sale", {last}));
}

TEST_F(WayTest, WhoIsMetLeavesASquadAsThePlayerHasArrangedIt) {
  BeBorn(kTokiwa, kShirayuki);
  Ask("Deck.unset_slot", {0, 2});
  ASSERT_TRUE(Fight("101101") && Fight("101102"));
  EXPECT_EQ(Squad().Count(), 2u);
}

// The level that a stage names is a true one.
TEST_F(WayTest, AStageForLevelFourteenIsNotWonAtSixWithoutATouch) {
  constexpr const char *kBefore = "101203", *kStage = "101204";
  Play(20, kBefore);
  ASSERT_EQ(Number(World::Instance().Quest(kStage), "target_lv"), 14);
  const auto isWonAt = [&](i64 level) {
    for (const JsonObject& id : Squad()) town.SetLevel(town.Hero(id), level);
    return Fight(kStage);
  };
  EXPECT_TRUE(isWonAt(14));
  care = Care::None;
  for (const JsonObject& id : Squad()) Ask("CardBox.unequip_all", {id});
  EXPECT_FALSE(isWonAt(6));
}

TEST_F(WayTest, EachOfFourteenEveningsHasSomethingNew) {
  constexpr int kDays = 14;
  BeBorn(kTokiwa, kShirayuki);
  for (int day = 1; day <= kDays; ++day, PassNight()) {
    const std::map<std::string, i64> before = Had();
    if (day > 1) Ask("LoginBonus.get_unread_info");
    EXPECT_TRUE(HasPrizeToCome()) << "day " << day;
    EXPECT_GE(PlayEvening(), 2) << way;  // no stage keeps anybody for a whole evening
    std::string news;
    for (const auto& [what, count] : Had()) {
      const auto known = before.find(what);
      if (const i64 more = count - (known == before.end() ? 0 : known->second); more > 0)
        news += " " + std::to_string(more) + " " + what;
    }
    way += "day " + std::to_string(day) + ": level " + std::to_string(Level()) + "," + news + "\n";
    EXPECT_NE(news, "") << way;
  }
}

}  // namespace
}  // namespace sandbox
