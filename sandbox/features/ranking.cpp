#include "sandbox/tower.h"

// Who has climbed highest in the castle this week.
namespace sandbox {

namespace {

constexpr i64 kBetweenFloors = 4;  // so many players more on every floor below those of the list

JsonDictionary Rival(const JsonObject& rival) {
  const JsonDictionary hero = World::Instance().Hero(rival["main_card_id"]);
  return Merge(Copy(rival.Dictionary()), Pick(hero, {"rarity", "color_type"}));
}

JsonDictionary Own(const Call& call) {
  const JsonDictionary status = call.town.UserBlock().GetObject("status").Dictionary(),
                       tower = call.town.state.GetObject("tower").Dictionary();
  return JsonDictionary::Of({{"user_id", call.account.GetObject("user_id")},
                             {"nickname", call.account.GetObject("nickname")},
                             {"user_level", status.GetObject("level")},
                             {"main_card_id", status.GetObject("main_card_id")},
                             {"rarity", status.GetObject("main_card_rarity")},
                             {"color_type", status.GetObject("main_card_color_type")},
                             {"complete_tower_number", Number(tower, "tower_number") - 1},
                             {"round_count", Number(tower, "rounds")},
                             {"anonymous_flag", Number(tower, "anonymous")}});
}

}  // namespace

// The best of all, and the player wherever that is; who has climbed nothing yet has no rank.
JsonDictionary TowerRanking(const Call& call) {
  std::vector<JsonDictionary> players;
  for (const JsonObject& rival : World::Instance().Table("palaces", "climbers"))
    players.push_back(Rival(rival));
  const i64 lowest = Number(players.back(), "complete_tower_number");
  JsonDictionary own = Own(call);
  const i64 floor = Number(own, "complete_tower_number");
  if (floor > lowest) players.push_back(Copy(own));
  std::ranges::stable_sort(players, std::greater(), [](const JsonDictionary& player) {
    return std::pair(Number(player, "complete_tower_number"), -Number(player, "round_count"));
  });
  own.Set("rank", static_cast<i64>(players.size()) + 1 + (lowest - floor) * kBetweenFloors);
  JsonCollection list = JsonCollection::Of({});
  for (JsonDictionary& player : players) {
    player.Set("rank", static_cast<i64>(list.Count()) + 1);
    if (Is(player, "user_id", own.GetObject("user_id"))) own.Set("rank", player.GetObject("rank"));
    if (Number(player, "anonymous_flag")) player.Set("nickname", "匿名");
    list.AddObject(player);
  }
  JsonDictionary ranking = JsonDictionary::Of({{"data_status", 2}, {"ranking", list}});
  if (floor > 0) ranking.Set("my_rank", own);
  return ranking;
}

namespace {

// The heroes whom a rival has with him, as strong as his level lets one expect.
JsonCollection CrewOf(const JsonDictionary& rival) {
  constexpr i64 kCrew = 20;
  const JsonCollection& heroes = World::Instance().Table("heroes", "heroes");
  const i64 count = static_cast<i64>(heroes.Count()), first = Number(rival, "user_id");
  JsonCollection crew = JsonCollection::Of({});
  for (i64 at = 0; at < kCrew; ++at) {
    const JsonObject id =
        at == 0 ? rival.GetObject("main_card_id") : heroes.At((first + at * 5) % count)["card_id"];
    JsonDictionary hero = Copy(World::Instance().Hero(id));
    hero.Set("card_seq_id", first * 100 + at);
    hero.Set("level", std::max<i64>(Number(rival, "user_level") - at * 2, 1));
    crew.AddObject(hero);
  }
  return crew;
}

JsonObject Player(Call& call) {
  const JsonDictionary tower = Tower(call), ranking = TowerRanking(call),
                       own = Merge(Own(call), ranking.GetObject("my_rank").Dictionary());
  if (Is(own, "user_id", call.Arg(0))) {
    const JsonCollection crew = tower.GetObject("crew").Collection();
    return JsonDictionary::Of({{"ranking", own}, {"crew", Map(crew, [&](const JsonObject& member) {
                                                    return call.town.HeroRecord(
                                                        call.town.Hero(member["card_seq_id"]));
                                                  })}});
  }
  const JsonDictionary rival = FindIn(ranking.GetObject("ranking").Collection(), "user_id", call.Arg(0));
  if (rival.IsNothing()) throw Refused("nobody of that name has a rank");
  return JsonDictionary::Of({{"ranking", rival}, {"crew", CrewOf(rival)}});
}

const Commands ranking = {
    {"BattleTower.get_ranking",
     [](Call& call) -> JsonObject {
       Tower(call);
       return AreRanksCounted() ? TowerRanking(call) : JsonDictionary::Of({{"data_status", 1}});
     }},
    {"BattleTower.get_rankers_info", Player},
    {"BattleTower.set_anonymous",
     [](Call& call) -> JsonObject {
       Tower(call).Set("anonymous", call.Int(0) == 1 ? 1 : 0);
       return JsonDictionary::Of({{"done", true}});
     }},
};

}  // namespace

}  // namespace sandbox
