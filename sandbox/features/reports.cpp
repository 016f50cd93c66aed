#include "sandbox/reports.h"

#include <set>

#include "sandbox/birth.h"
#include "sandbox/castle_floors.h"
#include "sandbox/decks.h"
#include "sandbox/feature.h"
#include "sandbox/pairs.h"
#include "sandbox/pavilion.h"
#include "sandbox/stages.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

// Where a report leads to.
constexpr i64 kTown = 1, kPavilion = 2, kGarden = 3, kBirth = 8, kFormation = 16, kHeroes = 17, kStages = 18,
              kFestivals = 20, kExpeditions = 21, kTales = 22, kMissions = 23, kPresents = 38;
constexpr i64 kNormal = 1, kHeart = 2;  // the mark beside the reports
constexpr i64 kLearned = 3;             // of the reports that lead to the heroes
constexpr i64 kNewSkill = kHeroes * 1000 + kLearned;

// Places whose work has come to its end.
i64 Finished(const JsonCollection& places, const char* state) {
  return std::ranges::count_if(places, [=](const JsonObject& place) {
    return !Is(place, state, "0") && place["ends_at"].As<i64>() > 0 && Town::Rest(place.Dictionary()) == 0;
  });
}

// Awake, and not too tired.
bool IsFit(const Town& town, const JsonObject& deck) {
  const JsonCollection heroes = deck["cards"].Collection();
  return heroes.Count() > 0 && std::ranges::all_of(heroes, [&](const JsonObject& id) {
           const JsonDictionary hero = town.Hero(id);
           return Number(hero, "location") == kInADeck && Number(hero, "soul") > 0;
         });
}

bool CanTravel(const Town& town) {
  constexpr std::size_t kShips = 4, kLeast = 2;  // one of the squads stays, for the quests
  if (town.List("expeditions").Count() >= kShips) return false;
  const JsonCollection atHome = Filter(town.List("decks"), [&](const JsonObject& deck) {
    return deck["cards"].Collection().Count() > 0 &&
           FindIn(town.List("expeditions"), "deck_index", deck["deck_index"]).IsNothing();
  });
  return town.Status().GetObject("is_expedition_opened").As<bool>() && atHome.Count() >= kLeast &&
         std::ranges::any_of(atHome, [&](const JsonObject& deck) { return IsFit(town, deck); });
}

// The heroes' tales are open, and the player has not been through any.
bool KnowsNoTale(const Town& town) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  return town.Status().GetObject("is_card_quest_opened").As<bool>() &&
         std::ranges::none_of(World::Instance().Table("places", "card_quests"), [&](const JsonObject& tale) {
           return won.ContainsKey(tale["quest_id"].ToString());
         });
}

// A hero who has nothing to do, while the first squad has a place for everyone.
JsonDictionary WhoWaits(const Town& town) {
  if (town.List("cards").Count() > kMostInSquad) return {};
  for (const JsonObject& hero : town.List("cards")) {
    if (hero["location"].As<i64>() == kAtHome) return hero.Dictionary();
  }
  return {};
}

// Somebody who learns nothing more before he awakens.
JsonDictionary WhoSleeps(const Town& town) {
  if (!town.Status().GetObject("is_battle_tower_opened").As<bool>()) return {};  // his treasures are there
  for (const JsonObject& owned : town.List("cards")) {
    if (owned["level"].As<i64>() < owned["max_level"].As<i64>()) continue;
    const JsonDictionary hero = town.HeroRecord(owned.Dictionary());
    const i64 can = Number(hero, "can_rarity_up");
    if (can == 1 || (can == kAfterClassUp && hero.GetObject("can_promote").As<bool>())) return hero;
  }
  return {};
}

// Somebody who fights with empty hands, while a weapon for him lies in the storehouse.
JsonDictionary WhoIsUnarmed(const Town& town) {
  std::set<i64> armed;
  std::vector<JsonObject> stored;
  for (const JsonObject& piece : town.List("equipments")) {
    const i64 wearer = piece["card_seq_id"].As<i64>();
    if (Number(World::Instance().Equipment(piece["equipment_id"]), "part_type") != 0) continue;
    if (wearer != 0) {
      armed.insert(wearer);
    } else {
      stored.push_back(piece["equipment_id"]);
    }
  }
  for (const JsonObject& hero : town.List("cards")) {
    if (hero["location"].As<i64>() == kInADeck && !armed.contains(hero["card_seq_id"].As<i64>()) &&
        std::ranges::any_of(stored, [&](const JsonObject& weapon) {
          return World::Instance().CanWear(hero["card_id"], weapon);
        }))
      return hero.Dictionary();
  }
  return {};
}

// Fights open skills without a word, and nobody uses one before it is chosen.
JsonDictionary WhoHasLearned(const Town& town) {
  for (const JsonObject& hero : town.List("cards")) {
    if (hero["location"].As<i64>() == kInADeck && hero["has_learned"].As<bool>()) return hero.Dictionary();
  }
  return {};
}

// The word ends when the heroes are looked at next. Who looks at them unasked still gets it.
void HearOfSkill(Town& town) {
  town.state.Set("told_of_skill", WhoHasLearned(town).GetObject("card_seq_id"));
}

// The main hero has something for whoever comes back on another day.
bool HasGift(const Town& town) {
  return !Town::WasToday(town.state.GetObject("begun_on")) &&
         !Town::WasToday(town.state.GetObject("thanked_on"));
}

// Where the guide leads, and why.
JsonDictionary Advice(i64 destination, const std::string& message) {
  return JsonDictionary::Of({{"report_id", "0"}, {"message", message}, {"destination", destination}});
}

std::string Named(const JsonObject& quest) {
  return "「" + quest["quest_name"].ToString() + "」";
}

// Where the castle has floors that the player has not seen yet.
JsonDictionary HigherFloors(const Town& town) {
  const i64 record = Number(town.state.GetObject("tower").Dictionary(), "tower_number_record");
  if (!town.Status().GetObject("is_battle_tower_opened").As<bool>() || record >= kFloors) return {};
  return Advice(kHeroes,
                "久遠城の" + std::to_string(record + 1) + "階が待っています。\n英傑を鍛えましょう。");
}

JsonDictionary UntoldTale(const Town& town) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  for (const JsonObject& tale : World::Instance().Table("places", "card_quests")) {
    if (!won.ContainsKey(tale["quest_id"].ToString()) && IsOpen(town, tale.Dictionary()) &&
        !FindIn(town.List("cards"), "card_id", tale["card_id"]).IsNothing())
      return Advice(kTales, "英傑伝承に、" + Named(tale) + "という話があります。");
  }
  return {};
}

// Two who have something to tell as soon as they are closer.
JsonDictionary UntoldPair(const Town& town) {
  const auto isHere = [&](const JsonObject& id) {
    return !FindIn(town.List("cards"), "card_id", id).IsNothing();
  };
  const auto name = [](const JsonObject& id) {
    return World::Instance().Hero(id).GetObject("short_name").ToString();
  };
  for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
    const JsonCollection stories = pair["quests"].Collection();
    if (stories.Count() == 0 || !isHere(pair["card_id"]) || !isHere(pair["coupling_card_id"]) ||
        LoveOf(town, pair.Dictionary()) >= stories.At(stories.Count() - 1)["need_love"].As<i64>())
      continue;
    return Advice(kPavilion, name(pair["card_id"]) + "と" + name(pair["coupling_card_id"]) +
                                 "は、霊廟で\n一緒に休むほど、親しくなります。");
  }
  return {};
}

JsonDictionary MissedTarget(const Town& town) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  for (const JsonObject& quest : World::Instance().Table("places", "main_quests")) {
    const JsonCollection targets = won.GetObject(quest["quest_id"].ToString()).Collection();
    if (std::ranges::any_of(targets, [](const JsonObject& target) { return target.As<i64>() == 0; }))
      return Advice(kStages, Named(quest) + "に、果たしていない目標があります。");
  }
  return {};
}

// After the last stage the guide has something else in mind each day.
JsonDictionary NextGoal(const Town& town) {
  const JsonDictionary won = town.state.GetObject("quests").Dictionary();
  for (const JsonObject& stage : World::Instance().Table("places", "main_quests")) {
    if (!won.ContainsKey(stage["quest_id"].ToString()) && IsOpen(town, stage.Dictionary()))
      return Advice(kStages, "次の討伐は\n" + Named(stage) + "です。");
  }
  std::vector<JsonDictionary> goals;
  for (const JsonDictionary& goal :
       {HigherFloors(town), UntoldTale(town), UntoldPair(town), MissedTarget(town),
        Advice(kFestivals, "祭りの灯が、あなたを待っています。")}) {
    if (!goal.IsNothing()) goals.push_back(goal);
  }
  return goals[Number(town.state, "greetings") % std::ssize(goals)];
}

}  // namespace

JsonDictionary ReportsFor(Town& town, bool isGuided) {
  JsonCollection all = JsonCollection::Of({});
  const JsonCollection read = town.List("read_reports");
  // One that was read comes again when there is more of it.
  const auto tell = [&](i64 destination, i64 count, const std::string& message,
                        const JsonDictionary& hero = {}) {
    const std::string id = std::to_string(destination * 1000 + count);
    const JsonDictionary known = FindIn(read, "report_id", id);
    if (count == 0 || (!known.IsNothing() && Town::WasToday(known.GetObject("day")))) return;
    JsonDictionary report =
        JsonDictionary::Of({{"report_id", id}, {"message", message}, {"destination", destination}});
    all.AddObject(hero.IsNothing() ? report : Merge(report, Pick(hero, {"card_seq_id"})));
  };
  const JsonDictionary status = town.UserBlock().GetObject("status").Dictionary();
  const i64 missions = Number(status, "mission_attains_count");
  tell(kMissions, missions, "任務を" + std::to_string(missions) + "つ達成しました。報酬を受け取れます。");
  if (const JsonDictionary hero = WhoWaits(town); !hero.IsNothing())
    tell(kFormation, 1,
         World::Instance().Hero(hero.GetObject("card_id")).GetObject("short_name").ToString() +
             "が、部隊に入りたがっています。");
  if (const JsonDictionary hero = WhoSleeps(town); !hero.IsNothing())
    tell(kHeroes, 1,
         World::Instance().Hero(hero.GetObject("card_id")).GetObject("short_name").ToString() +
             (hero.GetObject("can_promote").As<bool>() ? "は最大Lvです。陰陽転身のあと、覚醒できます。"
                                                       : "は最大Lvです。久遠城の守り札で、覚醒できます。"),
         hero);
  if (const JsonDictionary hero = WhoIsUnarmed(town); !hero.IsNothing())
    tell(kHeroes, 2,
         World::Instance().Hero(hero.GetObject("card_id")).GetObject("short_name").ToString() +
             "に合う武器が、蔵にあります。",
         hero);
  if (const JsonDictionary hero = WhoHasLearned(town); !hero.IsNothing())
    tell(kHeroes, kLearned,
         World::Instance().Hero(hero.GetObject("card_id")).GetObject("short_name").ToString() +
             "が、新しい奥義を覚えました。",
         hero);
  tell(kTown, Finished(town.List("buildings"), "state"), "施設の仕事が終わって、あなたを待っています。");
  tell(kGarden, Finished(town.List("seedbeds"), "seedbed_state"), "花壇の花が咲きました。");
  tell(kPavilion,
       std::ranges::count_if(town.List("pavilion_rooms"),
                             [](const JsonObject& room) { return IsRested(room.Dictionary()); }),
       "霊廟で休んだ英傑が、目を覚ましました。");
  tell(kExpeditions, CanTravel(town), "遠征に出せる部隊があります。");
  tell(kTales, KnowsNoTale(town), "英傑伝承が開き、英傑たちの昔話を聞けます。");
  const auto presents = static_cast<i64>(std::ranges::count_if(
      town.List("mails"), [](const JsonObject& mail) { return mail["opened"].As<i64>() == 0; }));
  tell(kPresents, presents, "瓦版が" + std::to_string(presents) + "通届いています。");
  // Until then the opening leads elsewhere, and the first squad fills with those who are met.
  tell(kBirth, town.Status().GetObject("is_expedition_opened").As<bool>() && IsBirthFree(town),
       "いまなら、御統珠なしで英傑が生まれます。");

  JsonDictionary reports =
      JsonDictionary::Of({{"report_list", all}, {"change_mark_id", HasGift(town) ? kHeart : kNormal}});
  if (!isGuided) return reports;
  reports.Set("navi", all.Count() > 0 ? all.At(0) : JsonObject(NextGoal(town)));
  if (Is(reports.GetObject("navi"), "report_id", kNewSkill)) HearOfSkill(town);
  return reports;
}

namespace {

const Commands reports = {
    {"Report.get_reports",
     [](Call& call) -> JsonObject { return ReportsFor(call.town, !call.Arg(0).As<bool>()); }},
    {"Report.confirm_report",
     [](Call& call) -> JsonObject {
       if (call.Int(0) == kNewSkill) {  // the next one has a turn today, too
         HearOfSkill(call.town);
         return true;
       }
       JsonCollection read = Filter(call.town.List("read_reports"),
                                    [](const JsonObject& report) { return Town::WasToday(report["day"]); });
       read.AddObject(JsonDictionary::Of({{"report_id", call.Text(0)}, {"day", Town::Today()}}));
       call.town.state.Set("read_reports", read);
       return true;
     }},
    {"Event.confirm_popup",
     [](Call& call) -> JsonObject {
       call.town.state.Set("heard_news", true);
       return true;
     }},
};

}  // namespace

}  // namespace sandbox
