#include "platform/system/clock.h"
#include "sandbox/birth.h"
#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/terms.h"
#include "sandbox/tower.h"

// The storehouse: what lies there, what is used of it, and what is sold.
namespace sandbox {

namespace {

constexpr i64 kMaterials = 1, kSupplies = 3, kFurniture = 4, kBoosters = 5;

JsonDictionary MainHero(const Town& town) {
  return FindIn(town.List("cards"), "main_card", true);
}

// --- Medicine, for whoever needs it most.

bool IsForSouls(const JsonDictionary& medicine) {
  return Number(medicine, "soul") > 0;
}

// Nothing when all are well. Souls tire everywhere, and whoever rests in the pavilion needs no medicine;
// wounds are for those whom the castle keeps in its crew.
JsonDictionary Weakest(const Town& town, const JsonDictionary& medicine) {
  const bool isForSouls = IsForSouls(medicine);
  const JsonObject castle = town.state.GetObject("tower");
  if (!isForSouls && !castle["fight"].IsNothing()) return nullptr;  // they are behind its gate
  JsonDictionary weakest;
  double least = 1;
  for (const JsonObject& each : isForSouls ? town.List("cards") : castle["crew"].Collection()) {
    JsonDictionary hero =
        isForSouls ? each.Dictionary() : FindIn(town.List("cards"), "card_seq_id", each["card_seq_id"]);
    if (!isForSouls && !hero.IsNothing()) hero = town.HeroRecord(hero);
    const double now = each[isForSouls ? "soul" : "hp"].As<double>(),
                 most = Number(hero, isForSouls ? "max_soul" : "max_hp");
    const bool isCaredFor = isForSouls && Number(hero, "location") == kInThePavilion;
    if (hero.IsNothing() || isCaredFor || now >= least * most) continue;
    least = now / most;
    weakest = each.Dictionary();
  }
  return weakest;
}

void Heal(Town& town, JsonDictionary patient, const JsonDictionary& medicine) {
  const JsonDictionary hero = town.HeroRecord(Number(patient, "card_seq_id"));
  if (IsForSouls(medicine)) {
    patient.Set("soul",
                std::min(Number(patient, "soul") + Number(medicine, "soul"), Number(hero, "max_soul")));
  } else {
    patient.Set("hp", hero.GetObject("max_hp"));
  }
}

bool IsMedicine(const JsonDictionary& item) {
  return Number(item, "soul") + Number(item, "heals") > 0;
}

bool CanLearn(const Town& town) {
  const JsonDictionary hero = MainHero(town);
  return !hero.IsNothing() && Number(hero, "level") < Number(hero, "max_level");
}

bool IsNeeded(const Town& town, const JsonDictionary& item) {
  if (IsMedicine(item)) return !Weakest(town, item).IsNothing();
  return Number(item, "exp") == 0 || CanLearn(town);
}

std::string WhyNotNeeded(const JsonDictionary& item) {
  return IsMedicine(item) ? "いま、いやす相手はいません。" : "お伽番は、もう最大Lvです。";
}

// As the player sees them; from then on they are not new.
JsonCollection Show(Town& town, const char* list, i64 category) {
  JsonCollection items = JsonCollection::Of({});
  for (const JsonObject& owned : town.List(list)) {
    JsonDictionary item = town.ItemRecord(owned.Dictionary());
    if (Number(item, "category") != category) continue;
    TellOfBirths(town, item.GetObject("item_id"), item);
    if (!IsNeeded(town, item)) {
      item.Set("can_use", 0);
      item.Set("description", item.GetObject("description").ToString() + "\n" + WhyNotNeeded(item));
    }
    if (!item.ContainsKey("can_sale_flg")) item.Set("can_sale_flg", 0);  // seeds
    items.AddObject(item);
    owned.Dictionary().Set("new", false);
  }
  return items;
}

// At the altar, where they are burnt.
JsonObject BoostersForBirth(Call& call) {
  return Map(Show(call.town, "items", kBoosters), [](const JsonObject& item) {
    item.Dictionary().Set("can_use", 1);
    return item;
  });
}

// It works for a while, or for some pieces of work.
void Work(Town& town, const JsonDictionary& item, i64 count) {
  JsonDictionary status = town.Status();
  if (status.GetObject("effects").IsNothing()) status.Set("effects", JsonCollection::Of({}));
  JsonCollection effects = status.GetObject("effects").Collection();
  JsonDictionary effect = FindIn(effects, "item_id", item.GetObject("item_id"));
  if (effect.IsNothing()) {
    effect = Copy(item);
    effect.Set("effect_type", item.GetObject("sub_category"));
    effect.Set("stack_count", 0);
    effects.AddObject(effect);
  }
  if (const i64 seconds = Number(item, "lasts"); seconds > 0) {
    Town::EndIn(effect, Town::Rest(effect) + seconds * count);
    // Shown as it comes, so in the way of the presents' dates.
    const platform::DateTime end = platform::Clock::ToLocal(Number(effect, "ends_at"));
    effect.Set("expire_date", end.Format("yyyy/MM/dd HH:mm").substr(2) + "まで");
  } else {
    Add(effect, "stack_count", Number(item, "stack_count", 1) * count);
  }
}

struct Used {
  i64 count = 0;      // as many as were needed
  std::string words;  // who got it, or what has begun
};

Used Cure(Town& town, const JsonDictionary& medicine, i64 count) {
  Used used;
  std::vector<std::string> cured;
  for (; used.count < count; ++used.count) {
    const JsonDictionary patient = Weakest(town, medicine);
    if (patient.IsNothing()) break;
    Heal(town, patient, medicine);
    const std::string name =
        town.HeroRecord(Number(patient, "card_seq_id")).GetObject("card_name").ToString();
    if (std::ranges::find(cured, name) == cured.end()) cured.push_back(name);
  }
  for (const std::string& name : cured) used.words += (used.words.empty() ? "" : "、") + name;
  used.words += IsForSouls(medicine) ? "の魂が回復しました。" : "の体力が回復しました。";
  return used;
}

Used Teach(Town& town, i64 exp, i64 count) {
  Used used;
  const i64 before = Number(MainHero(town), "level");
  for (; used.count < count && CanLearn(town); ++used.count) town.GainExp(MainHero(town), exp);
  const JsonDictionary hero = town.HeroRecord(MainHero(town));
  used.words =
      hero.GetObject("card_name").ToString() + "が経験を" + std::to_string(used.count * exp) + "得ました。";
  if (const i64 now = Number(hero, "level"); now > before)
    used.words += "\nLv." + std::to_string(before) + " → Lv." + std::to_string(now);
  return used;
}

// Hung up, and still there; so is what hung there before, and what hung there first.
Used HangUp(Town& town, const JsonDictionary& scroll) {
  const bool isOfTheTown = Number(scroll, "sub_category") == kTownScroll;
  const std::string wall = isOfTheTown ? "background_2" : "background_1";
  const JsonObject first = isOfTheTown ? 32020001 : 3203003;
  for (const JsonObject& taken : {town.Status().GetObject(wall), first}) {
    const bool isScroll = !World::Instance().Item(taken).IsNothing();
    if (isScroll && town.Quantity(taken) == 0) town.GainItem(taken, 1);
  }
  town.Status().Set(wall, scroll.GetObject("item_id"));
  return {0, "「" + scroll.GetObject("item_name").ToString() + "」を、" + (isOfTheTown ? "施設" : "本殿") +
                 "に広げました。"};
}

// The crow wears it in every room, or takes it off again.
Used Dress(Town& town) {
  constexpr i64 kPlain = 1, kInOilskin = 2;
  const bool isDressed = Is(town.List("rooms").At(0), "eight_crow_id", kInOilskin);
  for (const JsonObject& room : town.List("rooms"))
    room.Dictionary().Set("eight_crow_id", isDressed ? kPlain : kInOilskin);
  return {0, isDressed ? "かあくんが雨合羽を脱ぎました。" : "かあくんが雨合羽を着ました。"};
}

Used Use(Town& town, const JsonDictionary& item, i64 count) {
  if (!IsNeeded(town, item)) return {0, WhyNotNeeded(item)};  // the day has turned since it was shown
  const i64 kind = Number(item, "sub_category");
  if (kind >= 3200 && kind < 3300) return HangUp(town, item);
  if (kind == kCostume) return Dress(town);
  if (IsMedicine(item)) return Cure(town, item, count);
  if (const i64 exp = Number(item, "exp"); exp > 0) return Teach(town, exp, count);
  if (const JsonObject part = item.GetObject("opens_part"); !part.IsNothing()) {
    FestivalPart(town, part).OpenWithPasses(count);
    return {count, "討伐の祭事に、新しい行き先が開きました。"};
  }
  if (kind == kHandbook) {
    JsonDictionary building = FindIn(town.List("buildings"), "building_id", "strategy");
    Add(building.GetObject("strategy_data").Dictionary(), "strategy_point", count);
    return {count, "戦術点を" + std::to_string(count) + "得ました。"};
  }
  Work(town, item, count);
  return {count, "「" + item.GetObject("item_name").ToString() + "」の効き目が始まりました。"};
}

const Commands items = {
    {"ItemBox.get_material_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "items", kMaterials); }},
    {"ItemBox.get_supply_items_all",
     [](Call& call) -> JsonObject {
       Tower(call);  // where a new day has healed everybody
       return Show(call.town, "items", kSupplies);
     }},
    {"ItemBox.get_booster_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "items", kBoosters); }},
    {"ItemBox.get_gacha_generation_1_items_all", BoostersForBirth},
    {"ItemBox.get_gacha_generation_2_items_all", BoostersForBirth},
    {"ItemBox.get_furniture_items_all",
     [](Call& call) -> JsonObject { return Show(call.town, "furniture", kFurniture); }},
    {"ItemBox.use",
     [](Call& call) -> JsonObject {
       const JsonDictionary item = World::Instance().Item(call.Arg(0));
       const i64 count = call.args.Count() > 2 ? call.Int(2) : call.Int(1);
       if (Number(item, "can_use") == 0 || count < 1) throw Refused("that cannot be used here");
       if (call.town.Quantity(call.Arg(0)) < count) throw Refused("there are fewer of them");
       Tower(call);
       const Used used = Use(call.town, item, count);
       call.town.GainItem(call.Arg(0), -used.count);
       return JsonDictionary::Of({{"item_id", call.Arg(0)}, {"quantity", count}, {"message", used.words}});
     }},
    {"ItemBox.sale",
     [](Call& call) -> JsonObject {
       const i64 count = call.Int(1);
       if (count < 1) throw Refused("nothing is sold");
       for (const i64 id : call.Ints(0)) {
         const JsonDictionary item = World::Instance().Item(id);
         if (Number(item, "can_sale_flg") == 0) throw Refused("nobody buys that");
         call.town.GainItem(id, -count);
         call.town.Gain(
             JsonDictionary::Of({{item.GetObject("price_type").ToString(), Number(item, "price") * count}}));
       }
       return JsonDictionary::Of({{"done", true}});
     }},
};

}  // namespace

}  // namespace sandbox
