#include "sandbox/town.h"

#include <algorithm>

#include "platform/system/clock.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

// Noon in the town, when everything in the tables was written down.
const platform::DateTime kWorldNoon(2017, 6, 15, 12);

// Beyond the highest level of the tables, where awakening leads, it goes on in the same steps.
i64 Grown(const JsonDictionary& hero, std::string_view key, i64 level) {
  const i64 base = Number(hero.GetObject("base").Dictionary(), key),
            full = Number(hero.GetObject("full").Dictionary(), key), steps = Number(hero, "max_level") - 1;
  return steps > 0 ? base + ((full - base) * (level - 1) + steps / 2) / steps : base;
}

// What level and fondness have reached; some skills wait for the higher job as well.
void OpenSkills(const JsonDictionary& hero) {
  constexpr i64 kHigherJob = 2;
  for (const JsonObject& skill : hero.GetObject("skills").Collection()) {
    const JsonDictionary known = World::Instance().Skill(skill["skill_id"]);
    if (Number(known, "release_type") == kHigherJob && Number(hero, "job_rank") < kHigherJob) continue;
    if (Number(known, "release_level") <= Number(hero, "level") &&
        Number(known, "release_trust_level") <= Number(hero, "trust_level")) {
      if (Number(skill.Dictionary(), "release_status") == 0) JsonDictionary(hero).Set("has_learned", true);
      skill.Dictionary().Set("release_status", 1);
    }
  }
}

i64 DaysSinceNoon() {
  const i64 passed = platform::Clock::Now() - kWorldNoon;
  return (passed - (passed < 0 ? 86399 : 0)) / 86400;  // rounded down, also before that noon
}

// A rest of time becomes a moment.
void Anchor(const JsonObject& value) {
  for (const JsonObject& element : value.Collection()) Anchor(element);
  JsonDictionary record = value.Dictionary();
  if (record.IsNothing()) return;
  if (const i64 rest = Number(record, "rest_time"); rest > 0) Town::EndIn(record, rest);
  for (const auto& [key, member] : record) {
    if (!member.IsPrimitive()) Anchor(member);
  }
}

void Shorten(const JsonObject& value) {
  for (const JsonObject& element : value.Collection()) Shorten(element);
  JsonDictionary record = value.Dictionary();
  if (record.IsNothing()) return;
  if (const JsonObject* lasts = record.Find("lasts"); lasts && Town::Rest(record) > lasts->As<i64>())
    Town::EndIn(record, lasts->As<i64>());
  for (const auto& [key, member] : record) {
    if (!member.IsPrimitive()) Shorten(member);
  }
}

}  // namespace

JsonDictionary Town::Begin(std::string_view as) {
  JsonDictionary state = MovedBy(Copy(World::Instance().File(as).Dictionary()), DaysSinceNoon()).Dictionary();
  state.Set("day", DaysSinceNoon());
  state.Set("begun_on", Today());
  state.Set("last_id", 90000);
  Anchor(state);
  return state;
}

i64 Town::Now() {
  return platform::Clock::UnixSeconds();
}

std::string Town::TimeText(i64 unixSeconds) {
  return platform::Clock::ToLocal(unixSeconds).Format("yyyy-MM-dd HH:mm:ss");
}

// By the calendar: where the clocks change, a day has 23 or 25 hours.
std::string Town::Today(i64 daysLater) {
  return (platform::Clock::Now() + daysLater * 86400).Format("yyyy-MM-dd");
}

bool Town::WasToday(const JsonObject& day) {
  return day.ToString() == Today() || day.ToString() == Today(1);
}

i64 Town::Rest(const JsonDictionary& record) {
  return std::max<i64>(0, Number(record, "ends_at") - Now());
}

JsonDictionary Town::Timed(JsonDictionary record) {
  if (!record.ContainsKey("ends_at")) return record;
  record.Set("rest_time", Rest(record));
  record.Set("complete_at", TimeText(Number(record, "ends_at")));
  return record;
}

void Town::ShortenWaits() {
  Shorten(state);
}

JsonObject Town::Dated(const JsonObject& value) const {
  return MovedBy(value, Number(state, "day"));
}

i64 Town::NewId() {
  Add(state, "last_id", 1);
  return Number(state, "last_id");
}

JsonDictionary Town::Hero(const JsonObject& cardSeqId) const {
  for (const char* list : {"cards", "crows"}) {
    if (const JsonDictionary hero = FindIn(List(list), "card_seq_id", cardSeqId); !hero.IsNothing())
      return hero;
  }
  throw Refused("there is no hero " + cardSeqId.ToString());
}

JsonDictionary Town::Equipment(const JsonObject& equipmentSeqId) const {
  const JsonDictionary piece = FindIn(List("equipments"), "equipment_seq_id", equipmentSeqId);
  if (piece.IsNothing()) throw Refused("there is no equipment " + equipmentSeqId.ToString());
  return piece;
}

JsonDictionary Town::Deck(const JsonObject& deckIndex) const {
  const JsonDictionary deck = FindIn(List("decks"), "deck_index", deckIndex);
  if (deck.IsNothing()) throw Refused("there is no deck " + deckIndex.ToString());
  return deck;
}

i64 Town::Quantity(const JsonObject& itemId) const {
  for (const char* list : {"items", "furniture"}) {
    if (const JsonDictionary item = FindIn(List(list), "item_id", itemId); !item.IsNothing())
      return Number(item, "quantity");
  }
  return 0;
}

bool Town::HasMet(const JsonObject& cardId) const {
  return !FindIn(List("cards"), "card_id", cardId).IsNothing() ||
         !FindIn(List("born"), "card_id", cardId).IsNothing() ||
         state.GetObject("farewells")[cardId.ToString()].As<bool>();
}

bool Town::IsHere(const JsonObject& cardId) const {
  return !FindIn(List("cards"), "card_id", cardId).IsNothing() ||
         std::ranges::any_of(List("mails"), [&](const JsonObject& mail) {
           return mail["opened"].As<i64>() == 0 && Is(mail, "icon_id", cardId);
         });
}

JsonDictionary Town::AtWork(std::string_view key, i64 value) const {
  for (const JsonObject& effect : Status().GetObject("effects").Collection()) {
    const bool works =
        effect["ends_at"].IsNothing() ? effect["stack_count"].As<i64>() > 0 : Rest(effect.Dictionary()) > 0;
    if (works && Is(effect, key, value)) return effect.Dictionary();
  }
  return nullptr;
}

// --- Changes.

bool Town::UseUp(JsonDictionary atWork) {
  if (atWork.IsNothing()) return false;
  Add(atWork, "stack_count", -1);
  Status().Set("effects", Filter(Status().GetObject("effects").Collection(), [](const JsonObject& effect) {
                 return !effect["ends_at"].IsNothing() || effect["stack_count"].As<i64>() > 0;
               }));
  return true;
}

void Town::Pay(const JsonDictionary& price) {
  JsonDictionary own = Resources();
  for (const auto& [key, amount] : price) {
    if (key == "item_id") {
      if (Quantity(amount) < Number(price, "quantity", 1))
        throw Refused("too few of item " + amount.ToString());
    } else if (key != "quantity" && Number(own, key) < amount.As<i64>()) {
      throw Refused("not enough " + std::string(key));
    }
  }
  for (const auto& [key, amount] : price) {
    if (key == "item_id") {
      GainItem(amount, -Number(price, "quantity", 1));
    } else if (key != "quantity") {
      Add(own, key, -amount.As<i64>());
    }
  }
  if (const i64 magic = Number(price, "magic"); magic > 0) {  // what was given goes first
    const i64 given = std::min(magic, Number(own, "free"));
    Add(own, "free", -given);
    Add(own, "pay", given - magic);
  }
}

void Town::Gain(const JsonDictionary& reward) {
  JsonDictionary own = Resources();
  for (const auto& [key, amount] : reward) {
    const std::string most = "max_" + std::string(key);
    if (key == "magic" || key == "money" || key == "battle_coin" || key == "lapis_lazuli" ||
        key.starts_with("resource_")) {
      // What was bought beyond the limit stays.
      const i64 before = Number(own, key), now = before + amount.As<i64>();
      own.Set(key, std::max(before, std::min(now, Number(own, most, now))));
    }
    if (key == "magic") Add(own, "free", amount.As<i64>());
  }
  if (Number(reward, "item_id") > 0) GainItem(reward.GetObject("item_id"), Number(reward, "quantity", 1));
  if (Number(reward, "card_id") > 0) GainHero(reward.GetObject("card_id"));
  if (Number(reward, "equipment_id") > 0) GainEquipment(reward.GetObject("equipment_id"));
}

void Town::GainItem(const JsonObject& itemId, i64 quantity) {
  const JsonDictionary type = World::Instance().Item(itemId);
  if (type.IsNothing()) throw Refused("there is no item " + itemId.ToString());
  const std::string name = Number(type, "category") == 4 ? "furniture" : "items";
  JsonDictionary owned = FindIn(List(name), "item_id", itemId);
  if (owned.IsNothing()) {
    owned = JsonDictionary::Of({{"item_id", itemId}, {"quantity", 0}, {"get_at", TimeText(Now())}});
    // Until the player has looked at it in the storehouse, unless it was there before.
    if (!Member(state, "used_up").ContainsKey(itemId.ToString())) owned.Set("new", true);
    List(name).AddObject(owned);
  }
  const i64 before = Number(owned, "quantity"), now = before + quantity;
  if (now < 0) throw Refused("too few of item " + itemId.ToString());
  owned.Set("quantity", std::max(std::min(before, now), std::min(now, Number(type, "max_quantity", 999))));
  if (now > 0) return;
  Member(state, "used_up").Set(itemId.ToString(), true);
  state.Set(name, Filter(List(name), [&](const JsonObject& item) { return !Is(item, "item_id", itemId); }));
}

JsonDictionary Town::GainHero(const JsonObject& cardId) {
  const JsonDictionary type = World::Instance().Hero(cardId);
  if (type.IsNothing()) throw Refused("there is no hero " + cardId.ToString());
  const bool isKept = Number(type, "card_type") == kKept;
  JsonDictionary hero = Merge(
      JsonDictionary::Of(
          {{"card_seq_id", NewId()}, {"new", true}, {"level", 1}, {"max_law", 100}, {"max_chaos", 100}}),
      Pick(type,
           {"card_id", "card_type", "rarity", "max_level", "max_soul", "job_rank", "job_type", "price"}));
  List(isKept ? "crows" : "cards").AddObject(hero);
  if (isKept) return hero;
  hero.Set("soul", type.GetObject("max_soul"));
  hero.Set("base", JsonDictionary::Of({}));
  SetLevel(hero, 1);
  hero.Set("next_trust_exp", 20);
  JsonCollection skills = JsonCollection::Of({});
  for (const JsonObject& id : type.GetObject("skills").Collection()) {
    const JsonDictionary skill = World::Instance().Skill(id);
    const bool isKnown = Number(skill, "release_level") <= 1;
    skills.AddObject(JsonDictionary::Of({{"skill_seq_id", NewId()},
                                         {"skill_id", id},
                                         {"level", 1},
                                         {"release_status", isKnown ? 1 : 0},
                                         {"equip_status", isKnown ? 1 : 0}}));
  }
  hero.Set("skills", skills);
  InheritUsual(hero);
  return hero;
}

void Town::RecordBirth(const JsonDictionary& hero, const JsonObject& parent, const JsonObject& other) {
  if (List("born").IsNothing()) state.Set("born", JsonCollection::Of({}));
  List("born").AddObject(JsonDictionary::Of({{"card_id", hero.GetObject("card_id")},
                                             {"card_seq_id", hero.GetObject("card_seq_id")},
                                             {"parent_1", parent},
                                             {"parent_2", other},
                                             {"create_at", TimeText(Now()).substr(0, 10)}}));
}

constexpr i64 kPresentStays = 30 * 86400;

void Town::SendHero(const JsonObject& cardId, const std::string& subject, const std::string& text,
                    i64 level) {
  // The same once more joins those that still wait.
  for (const JsonObject& waiting : List("mails")) {
    JsonDictionary mail = waiting.Dictionary();
    if (Number(mail, "opened") == 1 || !Is(mail, "subject", subject) || !Is(mail, "icon_id", cardId) ||
        Number(mail, "level") != level)
      continue;
    const i64 count = Number(mail, "obtain_count") + 1;
    Merge(mail, JsonDictionary::Of({{"obtain_count", count},
                                    {"obtain_num", "×" + std::to_string(count)},
                                    {"mail_text", text},
                                    {"expire_date", TimeText(Now() + kPresentStays)}}));
    return;
  }
  const JsonDictionary hero = World::Instance().Hero(cardId);
  Send(JsonDictionary::Of({{"subject", subject},
                           {"mail_text", text},
                           {"obtain_type", "card"},
                           {"obtain_name", hero.GetObject("card_name")},
                           {"obtain_count", 1},
                           {"icon_id", cardId},
                           {"rarity", hero.GetObject("rarity")},
                           {"level", level},
                           {"color_type", Number(hero, "color_type")}}));
}

void Town::Send(const JsonDictionary& present) {
  List("mails").AddObject(Merge(
      Copy(present), JsonDictionary::Of({{"mail_id", NewId()},
                                         {"obtain_num", "×" + present.GetObject("obtain_count").ToString()},
                                         {"expire_date", TimeText(Now() + kPresentStays)},
                                         {"update_at", TimeText(Now())},
                                         {"opened", 0}})));
}

void Town::Inherit(JsonDictionary hero, const JsonObject& skillId) {
  hero.GetObject("skills").Collection().AddObject(JsonDictionary::Of({{"skill_seq_id", NewId()},
                                                                      {"skill_id", skillId},
                                                                      {"level", 1},
                                                                      {"release_status", 1},
                                                                      {"equip_status", 0},
                                                                      {"inheritance_type", 1}}));
}

void Town::InheritUsual(const JsonDictionary& hero) {
  const JsonCollection usual =
      World::Instance().Hero(hero.GetObject("card_id")).GetObject("inherited_skills").Collection();
  if (usual.Count() > 0 && FindIn(hero.GetObject("skills").Collection(), "inheritance_type", 1).IsNothing())
    Inherit(hero, usual.At(0));
}

JsonDictionary Town::GainEquipment(const JsonObject& equipmentId, i64 level) {
  const JsonDictionary type = World::Instance().Equipment(equipmentId);
  if (type.IsNothing()) throw Refused("there is no equipment " + equipmentId.ToString());
  JsonDictionary piece = JsonDictionary::Of({{"equipment_seq_id", NewId()},
                                             {"equipment_id", equipmentId},
                                             {"equipment_level", level},
                                             {"new", true},
                                             {"part_slot", type.GetObject("part_slot")}});
  List("equipments").AddObject(piece);
  return piece;
}

void Town::Crowd(std::size_t heroes, std::size_t equipments) {
  if (List("cards").Count() == 0) state = Begin();
  const JsonCollection cards = Copy(state).GetObject("cards").Collection(),
                       pieces = Copy(state).GetObject("equipments").Collection();
  for (std::size_t i = List("cards").Count(); i < heroes; ++i)
    GainHero(cards.At(i % cards.Count())["card_id"]);
  for (std::size_t i = List("equipments").Count(); i < equipments; ++i)
    GainEquipment(pieces.At(i % pieces.Count())["equipment_id"]);
  for (const char* limit : {"max_card_count", "max_weapon_count", "max_armor_count", "max_accessory_count"})
    Status().Set(limit, static_cast<i64>(2 * (heroes + equipments)));
}

static i64 ExpAt(i64 level) {
  return 51 * level * (level - 1);
}

void Town::SetLevel(JsonDictionary hero, i64 level) {
  const JsonDictionary type = World::Instance().Hero(hero.GetObject("card_id"));
  JsonDictionary base = hero.GetObject("base").Dictionary();
  for (const std::string_view key : kOutward) {
    const std::string_view inner = BaseKey(key);
    base.Set(inner, Grown(type, inner, level) * (100 + Number(hero, "growth")) / 100);
  }
  hero.Set("level", level);
  hero.Set("start_exp", ExpAt(level));
  hero.Set("next_exp", ExpAt(level + 1));
  hero.Set("exp", std::max(Number(hero, "exp"), ExpAt(level)));
  OpenSkills(hero);
}

void Town::GainExp(JsonDictionary hero, i64 exp) {
  const i64 most = Number(hero, "max_level");
  i64 level = Number(hero, "level");
  if (level >= most) return;
  Add(hero, "exp", exp);
  while (level < most && Number(hero, "exp") >= ExpAt(level + 1)) ++level;
  if (level > Number(hero, "level")) SetLevel(hero, level);
}

// Each of the first five levels takes longer than the one before it, and all further ones the same: at 50 and
// 100 heroes speak more warmly, and a player of some weeks is to hear it.
static i64 TrustAt(i64 level) {
  return std::min<i64>(20 * level, 100) * level;
}

void Town::GainTrust(JsonDictionary hero, i64 exp) {
  Add(hero, "trust_exp", exp);
  i64 level = Number(hero, "trust_level");
  while (Number(hero, "trust_exp") >= TrustAt(level + 1)) ++level;
  hero.Set("trust_level", level);
  hero.Set("start_trust_exp", TrustAt(level));
  hero.Set("next_trust_exp", TrustAt(level + 1));
  OpenSkills(hero);
}

void Town::GainUserExp(i64 exp) {
  JsonDictionary status = Status();
  Add(status, "exp", exp);
  while (Number(status, "exp") >= Number(status, "next_exp")) {
    Add(status, "level", 1);
    status.Set("start_exp", status.GetObject("next_exp"));
    Add(status, "next_exp", 50 * Number(status, "level"));
  }
}

void Town::TakeOff(JsonDictionary equipment) {
  if (Number(equipment, "card_seq_id") == 0) return;
  JsonDictionary hero = Hero(equipment.GetObject("card_seq_id"));
  hero.Set("equipments", Filter(hero.GetObject("equipments").Collection(), [&](const JsonObject& id) {
             return id.ToString() != equipment.GetObject("equipment_seq_id").ToString();
           }));
  equipment.Set("card_seq_id", 0);
}

JsonDictionary Town::WouldBe(const JsonDictionary& owned, const JsonDictionary& equipment,
                             i64 partSlot) const {
  const JsonObject piece = equipment.GetObject("equipment_seq_id");
  JsonDictionary hero = Copy(owned);
  JsonCollection worn = Filter(owned.GetObject("equipments").Collection(), [&](const JsonObject& id) {
    return id.ToString() != piece.ToString() && Number(Equipment(id), "part_slot") != partSlot;
  });
  worn.AddObject(piece);
  hero.Set("equipments", worn);
  hero = HeroRecord(hero);
  for (const char* key : {"equipments", "skills", "runes"}) hero.Set(key, JsonCollection::Of({}));
  return hero;
}

void Town::Equip(JsonDictionary hero, JsonDictionary equipment, i64 partSlot) {
  TakeOff(equipment);
  for (const JsonObject& id : hero.GetObject("equipments").Collection()) {
    if (const JsonDictionary worn = Equipment(id); Number(worn, "part_slot") == partSlot) {
      TakeOff(worn);
      break;
    }
  }
  equipment.Set("card_seq_id", hero.GetObject("card_seq_id"));
  equipment.Set("part_slot", partSlot);
  if (hero.GetObject("equipments").IsNothing()) hero.Set("equipments", JsonCollection::Of({}));
  hero.GetObject("equipments").Collection().AddObject(equipment.GetObject("equipment_seq_id"));
}

void Town::RemoveHeroes(const std::vector<i64>& cardSeqIds) {
  for (const i64 id : cardSeqIds) {
    const JsonDictionary hero = Hero(id);
    if (hero.GetObject("locked").As<bool>() || hero.GetObject("main_card").As<bool>() ||
        Number(hero, "location") != kAtHome) {
      throw Refused("hero " + std::to_string(id) + " is needed");
    }
  }
  for (const i64 id : cardSeqIds) {
    for (const JsonObject& worn : Hero(id).GetObject("equipments").Collection()) TakeOff(Equipment(worn));
    Member(state, "farewells").Set(Hero(id).GetObject("card_id").ToString(), true);
    for (const char* list : {"cards", "crows"}) {
      state.Set(list, Filter(List(list),
                             [&](const JsonObject& hero) { return hero["card_seq_id"].As<i64>() != id; }));
    }
  }
}

}  // namespace sandbox
