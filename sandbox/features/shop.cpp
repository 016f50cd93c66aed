#include "platform/system/clock.h"
#include "sandbox/birth.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/goods.h"
#include "sandbox/prices.h"
#include "sandbox/terms.h"

// What is sold for what the player has, and the beads that are sold for money.
namespace sandbox {

namespace {

constexpr i64 kResourceShelf = 1;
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
  const i64 bought = Number(Memory(town, "bought"), good.GetObject("item_shop_id").ToString());
  return std::min(Number(good, "limit", 99999) - bought, RoomForGood(town, good));
}

JsonDictionary Offer(Town& town, const JsonDictionary& good, i64 category) {
  JsonDictionary offer = category == kResourceShelf
                             ? Merge(Copy(good), JsonDictionary::Of({{"category", category}}))
                             : ShownGood(good, category);
  TellOfBirths(town, good.GetObject("item_id"), offer);
  const i64 left = Left(town, good);
  offer.Set("can_purchase_count", std::min<i64>(left, 10));
  offer.Set("sold_out_flg", left == 0);
  offer.Set("new", good.GetObject("new").As<bool>() && !WasSeen(town, category));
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
    if (category == kResourceShelf) {
      // Also where the storehouse is full: it has been paid.
      const i64 amount = good.GetObject("quantities").Collection().At(0).As<i64>() * count;
      const std::string gives = good.GetObject("gives").ToString();
      for (const std::string resource : kResources) {
        if (gives == resource || gives == "each") Add(call.town.Resources(), resource, amount);
      }
    } else {
      HandOver(call.town, good, count);
    }
    Add(Memory(call.town, "bought"), call.Arg(0).ToString(), count);
    return JsonDictionary::Of({{"item_shop_id", call.Arg(0)}, {"quantity", count}});
  }
  throw Refused("nobody sells that");
}

// --- Beads.

// The prizes change with the week, on Monday morning by the player's clock.
i64 SinceMonday() {
  return platform::Clock::Now() - platform::DateTime(1970, 1, 5, 5);
}

i64 RestOfWeek() {
  return kWeek - SinceMonday() % kWeek;
}

// The first purchase always is one, the others have their days.
bool IsBargain(const Town& town, const JsonDictionary& beads) {
  return beads.GetObject("bargain").As<bool>() &&
         (beads.GetObject("once").As<bool>() || Event(town, "event_id", kBargains).rest > 0);
}

JsonObject Beads(Call& call) {
  const JsonDictionary bought = Memory(call.town, "bought");
  JsonCollection lineup = JsonCollection::Of({});
  for (const JsonObject& row : World::Instance().Table("shop", "beads")) {
    JsonDictionary beads = Copy(row.Dictionary());
    const bool isGone =
        beads.GetObject("once").As<bool>() && Number(bought, beads.GetObject("product_id").ToString()) > 0;
    beads.Set("available", isGone ? 0 : 1);
    beads.Set("bargain", IsBargain(call.town, beads));
    beads.Set("name", "御統珠 " + beads.GetObject("quantity").ToString() + "個");
    beads.Set("sku_id", row["magic_shop_id"]);
    beads.Set("game_image_url", "magic/" + beads.GetObject("picture").ToString() + ".png");
    lineup.AddObject(beads);
  }
  return JsonDictionary::Of(
      {{"age_type", Number(call.town.state, "age_type")},
       {"message", "この町では、実際のお金はかかりません。初回限定は、一度だけ二倍です。"},
       {"buy_prize_rest_time", RestOfWeek()},
       {"buy_next_prize_rest_time", kWeek},
       {"lineup", lineup}});
}

std::string ThisWeek() {
  return std::to_string(SinceMonday() / kWeek + 1);
}

// What the first purchase of beads in a week brings; nothing once it has.
JsonCollection WeekPrizes(Town& town) {
  if (town.state.GetObject("prized_week").ToString() == ThisWeek()) return JsonCollection::Of({});
  return World::Instance().Table("shop", "week_prizes");
}

JsonObject Tell(const JsonCollection& weekPrizes) {
  const JsonCollection prizes = Map(weekPrizes, [](const JsonObject& row) {
    const JsonDictionary item = World::Instance().Item(row["item_id"]);
    JsonDictionary prize = Copy(row.Dictionary());
    prize.Set("item_name", item.GetObject("item_name"));
    prize.Set("item_icon_id", item.GetObject("icon_id"));
    return prize;
  });
  return JsonDictionary::Of({{"buy_prize_rest_time", RestOfWeek()}, {"prizes", prizes}});
}

i64 BeadsOf(const Town& town, const JsonDictionary& product) {
  return Number(product, IsBargain(town, product) ? "new_quantity" : "quantity");
}

// Gives the prizes that came with them. A purchase that was told before brings nothing more.
JsonCollection Grant(Town& town, const std::string& purchase, const JsonDictionary& beads) {
  JsonDictionary purchases = Memory(town, "purchases");
  if (purchases.ContainsKey(purchase)) return JsonCollection::Of({});
  const JsonObject product = beads.GetObject("product_id");
  const i64 amount = BeadsOf(town, beads);
  Add(town.Resources(), "magic", amount);
  Add(town.Resources(), "pay", amount);
  if (const Event bargains(town, "event_id", kBargains); bargains.rest > 0)
    town.state.Set("bargains",
                   JsonDictionary::Of({{"round", bargains.round}, {"beads", BeadsBought(town) + amount}}));
  const JsonCollection prizes = WeekPrizes(town);
  for (const JsonObject& prize : prizes) town.Gain(prize.Dictionary());
  town.state.Set("prized_week", ThisWeek());
  Add(Memory(town, "bought"), product.ToString(), 1);
  purchases.Set(purchase, product);
  return prizes;
}

// Paid in the device's store. The two stores' reports differ in where the product stands.
template <std::size_t product>
JsonObject FinishInStore(Call& call) {
  const JsonDictionary beads =
      FindIn(World::Instance().Table("shop", "beads"), "product_id", call.Arg(product));
  if (beads.IsNothing() || call.Text(0).empty()) return JsonDictionary::Of({{"status_code", kRefused}});
  Grant(call.town, call.Text(0), beads);
  return JsonDictionary::Of({{"status_code", kGranted}});
}

// Paid to the page around the browser's game, whose numbers begin with what was bought.
JsonObject FinishInBrowser(Call& call) {
  const std::string payment = call.Text(0);
  const JsonDictionary beads =
      FindIn(World::Instance().Table("shop", "beads"), "magic_shop_id", payment.substr(0, payment.find('-')));
  if (beads.IsNothing()) throw Refused("nobody has paid that");
  return Tell(Grant(call.town, payment, beads));
}

JsonObject SetAge(Call& call) {
  if (call.Int(0) != 1 && call.Int(0) != 2) throw Refused("that is no age");
  call.town.state.Set("age_type", call.Int(0));
  return JsonDictionary::Of({});
}

// Lucky bags are sold at the turn of the year; the festivals of this town lie in summer.
JsonObject Bags(Call&) {
  return JsonDictionary::Of({{"age_type", 0}, {"lineup", JsonCollection::Of({})}});
}

const Commands shop = {
    {"ItemShop.get_all_lineup",
     [](Call& call) -> JsonObject {
       JsonDictionary all = JsonDictionary::Of({});
       JsonCollection unseen = JsonCollection::Of({});
       for (i64 category = 1; category <= std::ssize(kShelves); ++category) {
         all.Set(std::to_string(category), Shelf(call.town, category));
         if (!WasSeen(call.town, category)) unseen.AddObject(category);
       }
       all.Set("item_shop_badges", unseen);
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
    {"MagicShop.list", Beads},
    {"MagicShop.list_googleplay", Beads},
    {"MagicShop.list_ios", Beads},
    {"MagicShop.get_week_prizes", [](Call& call) -> JsonObject { return Tell(WeekPrizes(call.town)); }},
    {"MagicShop.finish", FinishInBrowser},
    {"MagicShop.cancel", [](Call&) -> JsonObject { return JsonDictionary::Of({}); }},
    {"MagicShop.finish_googleplay", FinishInStore<1>},
    {"MagicShop.finish_ios", FinishInStore<6>},
    {"Event17010101.list", Bags},
    {"Event17010101.list_googleplay", Bags},
    {"Event17010101.list_ios", Bags},
    {"Age.set", SetAge},
};

}  // namespace

i64 BeadsBought(const Town& town) {
  const JsonDictionary bought = town.state.GetObject("bargains").Dictionary();
  return Number(bought, "round", -1) == Event(town, "event_id", kBargains).round ? Number(bought, "beads")
                                                                                 : 0;
}

}  // namespace sandbox
