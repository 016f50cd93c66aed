#include "sandbox/castle_floors.h"

#include "sandbox/fighters.h"
#include "sandbox/world.h"

namespace sandbox {

namespace {

constexpr FloorEffect kEffects[] = {
    {"fire", "火属性の英傑の攻撃力が20%上がる"},  {"water", "水属性の英傑の攻撃力が20%上がる"},
    {"wind", "木属性の英傑の攻撃力が20%上がる"},  {"thunder", "金属性の英傑の攻撃力が20%上がる"},
    {"earth", "土属性の英傑の攻撃力が20%上がる"}, {nullptr, "この階には、味方する力がありません"}};

JsonDictionary PrizeOf(i64 item, i64 quantity, i64 type, const char* color = "white") {
  const JsonDictionary known = World::Instance().Item(item);
  return JsonDictionary::Of({{"item_id", item},
                             {"item_name", known.IsNothing() ? JsonObject("") : known.GetObject("item_name")},
                             {"item_icon_id", item},
                             {"quantity", quantity},
                             {"prize_type", type},
                             {"prize_color", color}});
}

}  // namespace

const FloorEffect& EffectOf(i64 floor) {
  return kEffects[(floor - 1) / 2 % std::size(kEffects)];
}

bool IsGenerous(const JsonDictionary& tower) {
  return Number(tower, "week") % 2 == 0;
}

JsonCollection PrizesOf(const JsonDictionary& tower, i64 floor, bool isSkipped) {
  constexpr i64 kThings[] = {11010001, 11010004, 11010007, 12010001, 31010001, 11010009, 38020004};
  JsonCollection prizes = JsonCollection::Of(
      {PrizeOf(kMoney, 500 + (isSkipped ? 0 : 100 * floor), 1), PrizeOf(kAmulet, 5 + floor / 5, 1),
       PrizeOf(kThings[floor % std::size(kThings)], 1 + floor / 25, 1)});
  if (floor % 10 == 0) {
    prizes.AddObject(PrizeOf(50010001, floor / 50 + 1, 2, "yellow"));
  } else if (floor % 5 == 0) {
    prizes.AddObject(PrizeOf(kMagic, 50, 2, "yellow"));
  }
  for (const JsonObject& prize : prizes) {
    if (IsGenerous(tower)) Add(prize.Dictionary(), "quantity", prize["quantity"].As<i64>());
  }
  return prizes;
}

JsonDictionary Floor(const JsonDictionary& tower, i64 floor) {
  const i64 now = Number(tower, "tower_number");
  return JsonDictionary::Of({{"battle_tower_id", kFirstFloorId + floor},
                             {"tower_number", floor},
                             {"deck_background_id", 1 + (floor - 1) / 25},
                             {"status", floor < now    ? 2
                                        : floor == now ? 1
                                                       : 0},
                             {"special_effect_id", (floor - 1) / 2 % std::size(kEffects)},
                             {"prize_campaign_flg", IsGenerous(tower) ? 1 : 0},
                             {"prizes", PrizesOf(tower, floor)}});
}

JsonCollection Enemies(i64 floor) {
  const JsonCollection &spirits = World::Instance().Table("spirits", "enemies"),
                       &bosses = World::Instance().Table("spirits", "bosses");
  const i64 count = std::min<i64>(2 + floor / 12, kPlaces);
  JsonCollection enemies = JsonCollection::Of({});
  for (i64 at = 0; at < count; ++at) {
    const bool isMaster = at == 0 && floor % kMasters == 0;
    const JsonCollection& kind = isMaster ? bosses : spirits;
    const JsonObject id = kind.At((floor * 5 + at * 7) % kind.Count())["card_id"];
    enemies.AddObject(JsonDictionary::Of({{"card_id", id},
                                          {"slot", (at * 2 + 1 + at / 3) % kPlaces},
                                          {"level", 4 + floor * 7 / 10 + (at == 0 ? 3 : 0)},
                                          {"leader", at == 0}}));
  }
  return enemies;
}

JsonDictionary Team(i64 floor) {
  const JsonCollection enemies = Map(Enemies(floor), [](const JsonObject& placed) {
    const JsonDictionary type = World::Instance().Hero(placed["card_id"]);
    JsonDictionary enemy = Merge(Copy(type), EnemyFighter(placed.Dictionary()));
    enemy.Set("icon_id", placed["card_id"]);
    enemy.Set("hp", enemy.GetObject("max_life"));
    enemy.Set("max_hp", enemy.GetObject("max_life"));
    return enemy;
  });
  return JsonDictionary::Of({{"battle_tower_id", kFirstFloorId + floor},
                             {"tower_number", floor},
                             {"special_effect_description", EffectOf(floor).words},
                             {"monsters", enemies}});
}

}  // namespace sandbox
