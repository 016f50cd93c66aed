#include "sandbox/feature.h"

// What is sold for what the player has, and the beads that are sold for money.
namespace sandbox {

namespace {

constexpr const char* kShelves[] = {"resources", "items", "furniture", "backgrounds"};  // categories from 1
constexpr i64 kDay = 86400, kWeek = 7 * kDay;
constexpr i64 kGranted = 1, kRefused = 2;  // of a purchase in the store

JsonDictionary Memory(Town& town, const char* name) {
  if (town.state.GetObject(name).IsNothing()) town.state.Set(name, JsonDictionary::Of({}));
  return town.state.GetObject(name).Dictionary();
}

const char* Currency(const JsonDictionary& good) {
  switch (Number(good, "price_type", 1)) {
    case 1:
      return "magic";
    case 3:
      return "battle_coin";
    case 8:
      return "lapis_lazuli";
    default:
      return "money";
  }
}

// As many as one player may buy, and has room for.
i64 Left(Town& town, const JsonDictionary& good) {
  const JsonObject item = good.GetObject("item_id");
  const i64 bought = Number(Memory(town, "bought"), good.GetObject("item_shop_id").ToString());
  const i64 left = Number(good, "limit", 99999) - bought;
  if (item.IsNothing()) return left;
  return std::clamp<i64>(Number(World::Instance().Item(item), "max_quantity", 999) - town.Quantity(item), 0,
                         left);
}

JsonDictionary Offer(Town& town, const JsonDictionary& good, i64 category) {
  JsonDictionary offer = Copy(good);
  const i64 left = Left(town, good);
  if (const JsonDictionary item = World::Instance().Item(good.GetObject("item_id")); !item.IsNothing()) {
    offer.Set("goods_id", item.GetObject("item_id"));
    offer.Set("icon_id", item.GetObject("icon_id").ToString());
    offer.Set("name", item.GetObject("item_name"));
    offer.Set("description", item.GetObject("description"));
    offer.Set("quantities", JsonCollection::Of({1}));
  }
  offer.Set("category", category);
  offer.Set("can_purchase_count", std::min<i64>(left, 10));
  offer.Set("sold_out_flg", left == 0);
  offer.Set("new", good.GetObject("new").As<bool>() &&
                       Number(Memory(town, "seen_shelves"), std::to_string(category)) == 0);
  return offer;
}

JsonCollection Shelf(Town& town, i64 category) {
  if (category < 1 || category > std::ssize(kShelves)) throw Refused("there is no such shelf");
  return Map(World::Instance().Table("shop", kShelves[category - 1]),
             [&](const JsonObject& good) { return Offer(town, good.Dictionary(), category); });
}

JsonObject Buy(Call& call) {
  const i64 count = call.Int(1);
  if (count < 1) throw Refused("nothing is bought");
  for (i64 category = 1; category <= std::ssize(kShelves); ++category) {
    const JsonDictionary good =
        FindIn(World::Instance().Table("shop", kShelves[category - 1]), "item_shop_id", call.Arg(0));
    if (good.IsNothing()) continue;
    if (count > Left(call.town, good)) throw Refused("it is sold out");
    const i64 price = Number(good, "price_value") * count;
    for (const auto& [currency, assumed] : call.Arg(2).Dictionary()) {
      if (assumed.As<i64>() != price) throw Refused("the price is another one");
    }
    call.town.Pay(JsonDictionary::Of({{Currency(good), price}}));
    if (category == 1) {
      // Also where the storehouse is full: it has been paid.
      Add(call.town.Resources(), good.GetObject("gives").ToString(),
          good.GetObject("quantities").Collection().At(0).As<i64>() * count);
    } else {
      call.town.GainItem(good.GetObject("item_id"), count);
    }
    Add(Memory(call.town, "bought"), call.Arg(0).ToString(), count);
    return JsonDictionary::Of({{"item_shop_id", call.Arg(0)}, {"quantity", count}});
  }
  throw Refused("nobody sells that");
}

// --- Beads.

// The prizes change with the week, on Monday morning.
i64 RestOfWeek() {
  constexpr i64 kMonday = 4 * kDay;  // the first day of all was a Thursday
  return kWeek - (Town::Now() - kMonday) % kWeek;
}

JsonObject Beads(Call& call) {
  const JsonDictionary bought = Memory(call.town, "bought");
  JsonCollection lineup = JsonCollection::Of({});
  for (const JsonObject& row : World::Instance().Table("shop", "beads")) {
    JsonDictionary beads = Copy(row.Dictionary());
    const bool isGone =
        beads.GetObject("once").As<bool>() && Number(bought, beads.GetObject("product_id").ToString()) > 0;
    beads.Set("available", isGone ? 0 : 1);
    beads.Set("name", "御統珠 " + beads.GetObject("quantity").ToString() + "個");
    beads.Set("game_image_url", "magic/" + beads.GetObject("picture").ToString() + ".png");
    lineup.AddObject(beads);
  }
  return JsonDictionary::Of({{"age_type", 0},
                             {"message", "初回限定の御統珠は、一度だけ二倍でお渡しします。"},
                             {"buy_prize_rest_time", RestOfWeek()},
                             {"buy_next_prize_rest_time", kWeek},
                             {"lineup", lineup}});
}

// Those of this week, until the first purchase brings them.
JsonCollection WeekPrizes(Town& town) {
  const std::string week = std::to_string((Town::Now() + RestOfWeek()) / kWeek);
  if (town.state.GetObject("prized_week").ToString() == week) return JsonCollection::Of({});
  return World::Instance().Table("shop", "week_prizes");
}

JsonObject TellWeekPrizes(Call& call) {
  const JsonCollection prizes = Map(WeekPrizes(call.town), [](const JsonObject& row) {
    const JsonDictionary item = World::Instance().Item(row["item_id"]);
    JsonDictionary prize = Copy(row.Dictionary());
    prize.Set("item_name", item.GetObject("item_name"));
    prize.Set("item_icon_id", item.GetObject("icon_id"));
    return prize;
  });
  return JsonDictionary::Of({{"buy_prize_rest_time", RestOfWeek()}, {"prizes", prizes}});
}

// One that was told before is granted, and brings nothing more.
JsonObject Finish(Call& call) {
  const JsonDictionary beads = FindIn(World::Instance().Table("shop", "beads"), "product_id", call.Arg(1));
  if (beads.IsNothing() || call.Text(0).empty()) return JsonDictionary::Of({{"status_code", kRefused}});
  JsonDictionary purchases = Memory(call.town, "purchases");
  if (!purchases.ContainsKey(call.Text(0))) {
    const i64 amount = Number(beads, beads.GetObject("bargain").As<bool>() ? "new_quantity" : "quantity");
    Add(call.town.Resources(), "magic", amount);
    Add(call.town.Resources(), "pay", amount);
    for (const JsonObject& prize : WeekPrizes(call.town)) call.town.Gain(prize.Dictionary());
    call.town.state.Set("prized_week", std::to_string((Town::Now() + RestOfWeek()) / kWeek));
    Add(Memory(call.town, "bought"), call.Text(1), 1);
    purchases.Set(call.Text(0), call.Arg(1));
  }
  return JsonDictionary::Of({{"status_code", kGranted}});
}

const Commands shop = {
    {"ItemShop.get_all_lineup",
     [](Call& call) -> JsonObject {
       JsonDictionary all = JsonDictionary::Of({});
       for (i64 category = 1; category <= std::ssize(kShelves); ++category)
         all.Set(std::to_string(category), Shelf(call.town, category));
       const bool isSeen = Number(Memory(call.town, "seen_shelves"), "2") > 0;
       all.Set("item_shop_badges", isSeen ? JsonCollection::Of({}) : JsonCollection::Of({2}));
       return all;
     }},
    {"ItemShop.get_lineup", [](Call& call) -> JsonObject { return Shelf(call.town, call.Int(0)); }},
    {"ItemShop.buy", Buy},
    {"ItemShop.reset_news",
     [](Call& call) -> JsonObject {
       for (const JsonObject& category : call.Arg(0)["categories"].Collection())
         Memory(call.town, "seen_shelves").Set(category.ToString(), 1);
       return JsonDictionary::Of({{"done", true}});
     }},
    {"MagicShop.list_googleplay", Beads},
    {"MagicShop.get_week_prizes", TellWeekPrizes},
    {"MagicShop.finish_googleplay", Finish},
};

}  // namespace

}  // namespace sandbox
