#include "sandbox/goods.h"

#include "sandbox/terms.h"

namespace sandbox {

JsonDictionary ShownGood(const JsonDictionary& good, i64 category) {
  constexpr i64 kHeroes = 6;
  const World& world = World::Instance();
  JsonDictionary shown = Copy(good);
  shown.Set("category", category);
  shown.Set("quantities", JsonCollection::Of({1}));
  if (const JsonDictionary hero = world.Hero(good.GetObject("card_id")); !hero.IsNothing()) {
    Merge(shown, Pick(hero, {"rarity", "color_type", "description"}));
    shown.Set("category", kHeroes);
    shown.Set("name", hero.GetObject("card_name"));
    return shown;
  }
  const bool isEquipment = good.ContainsKey("equipment_id");
  const std::string kind = isEquipment ? "equipment" : "item";
  const JsonObject id = good.GetObject(kind + "_id");
  const JsonDictionary thing = isEquipment ? world.Equipment(id) : world.Item(id);
  shown.Set("goods_id", id);
  shown.Set("icon_id", thing.GetObject("icon_id").ToString());
  shown.Set("name", thing.GetObject(kind + "_name"));
  shown.Set("description", thing.GetObject("description"));
  return shown;
}

i64 RoomForGood(const Town& town, const JsonDictionary& good) {
  constexpr i64 kPlenty = 99999;
  const JsonObject item = good.GetObject("item_id");
  if (item.IsNothing()) return kPlenty;  // heroes and equipment are counted where somebody sets out
  const i64 most = Number(World::Instance().Item(item), "max_quantity", 999);
  // The pictures of the first day hang in the halls, and in no box yet.
  const bool hangs = Is(town.Status(), "background_1", item) || Is(town.Status(), "background_2", item);
  return std::max<i64>(most - std::max<i64>(town.Quantity(item), hangs), 0);
}

void HandOver(Town& town, const JsonDictionary& good, i64 count) {
  if (const JsonObject item = good.GetObject("item_id"); !item.IsNothing()) return town.GainItem(item, count);
  const JsonObject hero = good.GetObject("card_id");
  for (; count > 0; --count) {
    if (RoomFor(town, 0, hero) == Room::NoneForHeroes) {
      town.SendHero(hero, "商店からのお届け", "英傑所持枠が一杯だったので、瓦版でお待ちします。");
    } else {
      town.Gain(Pick(good, {"card_id", "equipment_id"}));
    }
  }
}

bool WasSeen(const Town& town, i64 category) {
  return Number(town.state.GetObject("seen_shelves").Dictionary(), std::to_string(category)) != 0;
}

i64 NewGoods(const Town& town, i64 category) {
  if (WasSeen(town, category)) return 0;
  const JsonCollection goods = World::Instance().Table("shop", kShelves[category - 1]);
  return std::ranges::count_if(goods, [](const JsonObject& good) { return good["new"].As<bool>(); });
}

Room RoomFor(const Town& town, const JsonObject& itemId, const JsonObject& cardId) {
  const JsonDictionary status = town.UserBlock().GetObject("status").Dictionary();
  const std::string box = Number(World::Instance().Hero(cardId), "card_type") == kKept ? "crow" : "card";
  if (cardId.As<i64>() > 0 && Number(status, box + "_count") >= Number(status, "max_" + box + "_count"))
    return Room::NoneForHeroes;
  if (itemId.As<i64>() <= 0) return Room::Enough;
  const i64 held = town.Quantity(itemId), most = Number(World::Instance().Item(itemId), "max_quantity", 999);
  const bool isFull = held == 0 && Number(status, "item_count") >= Number(status, "max_item_count");
  return isFull || held >= most ? Room::NoneForItems : Room::Enough;
}

}  // namespace sandbox
