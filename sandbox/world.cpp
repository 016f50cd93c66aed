#include "sandbox/world.h"

#include <algorithm>
#include <filesystem>
#include <regex>

#include "platform/system/clock.h"
#include "platform/system/files.h"
#include "sandbox/goods.h"

namespace sandbox {

namespace {

// Noon in the town, when everything in the tables was written down.
const platform::DateTime kWorldNoon(2017, 6, 15, 12);

constexpr std::string_view kOutward[] = {"max_hp",  "attack",   "defense", "mattack", "mdefense",
                                         "evasion", "critical", "str",     "inte",    "vit",
                                         "pie",     "agi",      "luk"};
constexpr std::string_view kElements[] = {"fire", "water", "wind", "thunder", "earth", "holy", "dark"};
constexpr i64 kKept = 8;
constexpr const char* kLevelNames[] = {"", "壱", "弐", "参", "肆", "伍", "陸", "漆", "捌", "玖"};

// Without what is worn, one of them is spelt in another way.
std::string_view BaseKey(std::string_view key) {
  return key == "mdefense" ? "mdefence" : key;
}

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
        Number(known, "release_trust_level") <= Number(hero, "trust_level"))
      skill.Dictionary().Set("release_status", 1);
  }
}

template <class Visit>
JsonObject Rewritten(const JsonObject& value, const Visit& text) {
  if (value.IsDictionary()) {
    JsonDictionary copy = JsonDictionary::Of({});
    for (const auto& [key, member] : value.Dictionary()) copy.Set(key, Rewritten(member, text));
    return copy;
  }
  if (value.IsCollection()) {
    return Map(value.Collection(), [&](const JsonObject& element) { return Rewritten(element, text); });
  }
  return value.Kind() == Korvath::JsonKind::Text ? text(value.ToString()) : value;
}

JsonObject MovedBy(const JsonObject& value, i64 days) {
  return Rewritten(value, [days](const std::string& text) -> JsonObject {
    static const std::regex date(R"((20\d\d)([-/])(\d\d)[-/](\d\d)(.*))");
    std::smatch match;
    if (!std::regex_match(text, match, date)) return text;
    const platform::DateTime moved =
        platform::DateTime(std::stoi(match[1]), std::stoi(match[3]), std::stoi(match[4])) + days * 86400;
    return moved.Format(match[2] == "/" ? "yyyy/MM/dd" : "yyyy-MM-dd") + match[5].str();
  });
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
  const JsonDictionary record = value.Dictionary();
  if (record.IsNothing()) return;
  if (const JsonObject* lasts = record.Find("lasts"); lasts && Town::Rest(record) > lasts->As<i64>())
    Town::EndIn(record, lasts->As<i64>());
  for (const auto& [key, member] : record) {
    if (!member.IsPrimitive()) Shorten(member);
  }
}

}  // namespace

// --- Records.

JsonDictionary Copy(const JsonDictionary& record) {
  return Rewritten(JsonObject(record), [](const std::string& text) { return JsonObject(text); }).Dictionary();
}

JsonDictionary Merge(JsonDictionary onto, const JsonDictionary& news) {
  for (const auto& [key, value] : news) onto.Set(key, value);
  return onto;
}

i64 Number(const JsonDictionary& record, std::string_view key, i64 otherwise) {
  const JsonObject* member = record.Find(key);
  return member ? member->As<i64>() : otherwise;
}

void Add(JsonDictionary record, std::string_view key, i64 amount) {
  record.Set(key, Number(record, key) + amount);
}

JsonDictionary Member(JsonDictionary record, const std::string& key) {
  if (!record.ContainsKey(key)) record.Set(key, JsonDictionary::Of({}));
  return record.GetObject(key).Dictionary();
}

JsonDictionary Pick(const JsonDictionary& record, std::initializer_list<std::string_view> keys) {
  JsonDictionary picked = JsonDictionary::Of({});
  for (const std::string_view key : keys) {
    if (const JsonObject* member = record.Find(key)) picked.Set(key, *member);
  }
  return picked;
}

bool Is(const JsonObject& record, std::string_view key, const JsonObject& value) {
  return record[key].ToString() == value.ToString();
}

JsonDictionary FindIn(const JsonCollection& records, std::string_view key, const JsonObject& value) {
  const std::string wanted = value.ToString();
  for (const JsonObject& record : records) {
    if (record[key].ToString() == wanted) return record.Dictionary();
  }
  return nullptr;
}

// --- What there is.

const World& World::Instance() {
  static const World world;
  return world;
}

World::World() {
  for (const char* name : {"heroes", "spirits", "equipment", "runes", "items", "seeds", "gifts", "furniture",
                           "strategies", "places", "palaces", "shop", "player", "new_player", "welcome"}) {
    const auto text = platform::files::Read(std::string(SANDBOX_WORLD) + "/" + name + ".json");
    const JsonObject file = Json::Deserialize(text.value_or(""));
    if (!file.IsDictionary()) throw std::runtime_error(std::string("world/") + name + ".json is damaged");
    files_[name] = file;
    for (const auto& [table, rows] : file.Dictionary()) {
      if (rows.IsCollection()) tables_[std::string(name) + "/" + std::string(table)] = rows.Collection();
    }
  }
  Index("card", "heroes", "heroes", "card_id");
  for (const char* table : {"enemies", "bosses", "kept"}) Index("card", "spirits", table, "card_id");
  Index("skill", "heroes", "skills", "active_skill_id");
  Index("skill", "heroes", "skills", "passive_skill_id");
  Index("special", "heroes", "special_skills", "special_skill_id");
  Index("equipment", "equipment", "equipment", "equipment_id");
  Index("rune", "runes", "runes", "rune_id");
  for (const char* file : {"items", "seeds", "gifts", "furniture"}) Index("item", file, file, "item_id");
  Index("strategy", "strategies", "strategies", "strategy_id");
  for (const char* table : {"main_quests", "daily_quests", "card_quests", "event_quests"})
    Index("quest", "places", table, "quest_id");
  Index("expedition", "places", "expeditions", "expedition_id");
  Index("building", "places", "buildings", "building_id");
}

void World::Index(std::string_view kind, std::string_view file, std::string_view table,
                  std::string_view key) {
  auto& index = index_[std::string(kind)];
  for (const JsonObject& row : Table(file, table)) {
    if (const std::string id = row[key].ToString(); !id.empty()) index.emplace(id, row.Dictionary());
  }
}

JsonDictionary World::Find(std::string_view kind, const JsonObject& id) const {
  const auto& index = index_.find(kind)->second;
  const auto found = index.find(id.ToString());
  return found == index.end() ? JsonDictionary() : found->second;
}

bool World::CanWear(const JsonObject& cardId, const JsonObject& equipmentId) const {
  const JsonDictionary hero = Hero(cardId), piece = Equipment(equipmentId);
  return std::ranges::all_of(std::initializer_list<const char*>{"job_id", "card_id"}, [&](const char* key) {
    return Number(piece, key) == 0 || Number(piece, key) == Number(hero, key);
  });
}

const JsonCollection& World::Table(std::string_view file, std::string_view name) const {
  const auto table = tables_.find(std::string(file) + "/" + std::string(name));
  if (table == tables_.end()) throw std::logic_error("there is no table " + std::string(name));
  return table->second;
}

JsonObject World::File(std::string_view file) const {
  return files_.find(file)->second;
}

JsonObject World::Story(std::string_view name) const {
  const auto text =
      platform::files::Read(std::string(SANDBOX_WORLD) + "/stories/" + std::string(name) + ".json");
  const JsonObject story = Json::Deserialize(text.value_or(""));
  std::string scenery;
  for (const JsonObject& line : story.Collection()) {
    const JsonCollection args = line["args"].Collection();
    if (Is(line, "command", "show_background")) scenery = args.At(0).ToString();
    if (!Is(line, "command", "battle")) continue;
    const std::string own = args.At(1).ToString();
    line.Dictionary().Set("args",
                          JsonCollection::Of({args.At(0), Field(own.empty() ? scenery : own), args.At(2)}));
  }
  return story;
}

std::string World::Field(std::string scenery) {
  constexpr std::string_view kScenery = "bg_";
  if (scenery.starts_with(kScenery)) scenery.replace(0, kScenery.size(), "field_");
  return scenery;
}

bool World::HasStory(std::string_view name) const {
  return name.find('/') == name.npos &&  // a client may ask for anything
         std::filesystem::exists(std::string(SANDBOX_WORLD) + "/stories/" + std::string(name) + ".json");
}

// --- What a player has.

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

void Town::EndIn(JsonDictionary record, i64 seconds) {
  record.Set("ends_at", Now() + seconds);
  record.Set("lasts", seconds);
  Timed(record);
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

// --- Answers.

JsonCollection RunesOf(const JsonDictionary& owned) {
  const JsonObject* inherited = owned.Find("runes");
  return (inherited ? *inherited : World::Instance().Hero(owned.GetObject("card_id")).GetObject("runes"))
      .Collection();
}

// Whether all runes of a set are there, each as often as the set names it; a finer one serves as well.
static bool HasRunes(std::vector<i64> runes, const JsonObject& set) {
  constexpr int kMost = 14;
  for (int at = 1; at <= kMost; ++at) {
    const i64 id = set["rune_id" + std::to_string(at)].As<i64>();
    if (id == 0) continue;
    const auto found = std::ranges::find_if(runes, [&](i64 own) { return own / 10 == id / 10 && own >= id; });
    if (found == runes.end()) return false;
    runes.erase(found);
  }
  return true;
}

// The hero's numbers with all that he wears, knows and bears; what he is without it stands in "base".
static void AddUp(JsonDictionary record, const std::vector<i64>& runes) {
  const World& world = World::Instance();
  const JsonDictionary type = world.Hero(record.GetObject("card_id")),
                       base = record.GetObject("base").Dictionary();
  if (base.IsNothing()) return;
  std::vector<JsonDictionary> gifts;
  for (const char* list : {"equipments", "rune_effects", "rune_special_effects"}) {
    for (const JsonObject& gift : record.GetObject(list).Collection()) {
      gifts.push_back(gift.Dictionary());
      gifts.push_back(gift["gives"].Dictionary());  // what the client's own record of a set has no room for
    }
  }
  const auto sum = [&](i64 own, std::string_view key) {
    for (const JsonDictionary& gift : gifts) own += Number(gift, key);
    return own;
  };
  for (const std::string_view key : kOutward) record.Set(key, sum(Number(base, BaseKey(key)), key));
  Add(record, "max_hp", sum(0, "hp"));
  for (const i64 id : runes) {
    const JsonDictionary rune = world.Rune(id);
    const std::string key = rune.GetObject("effect_key").ToString();
    if (std::ranges::find(kOutward, key) != std::end(kOutward))
      Add(record, key, Number(rune, "effect_value"));
  }
  record.Set("hp", record.GetObject("max_hp"));

  for (const JsonObject& skill : record.GetObject("skills").Collection()) {
    if (skill["equip_status"].As<i64>() == 1) gifts.push_back(skill.Dictionary());
  }
  for (const std::string_view element : kElements) {
    for (const char* side : {"attack_", "defense_"}) {
      const std::string key = side + std::string(element);
      if (const i64 value = sum(Number(type, key), key); value != 0 || record.ContainsKey(key))
        record.Set(key, value);
    }
  }
}

JsonDictionary Town::HeroRecord(const JsonDictionary& owned) const {
  const World& world = World::Instance();
  const JsonDictionary type = world.Hero(owned.GetObject("card_id"));
  JsonDictionary record =
      Merge(Pick(type, {"card_name", "card_type", "rarity", "job_id", "job_rank", "job_type", "generation",
                        "tribe", "gender", "color_type", "special_skill_id", "special_effects",
                        "synthesis_message", "description", "can_rarity_up", "chaos", "sale_lapis_color_code",
                        "synthesis_lapis_color_code"}),
            Copy(owned));
  if (Number(record, "can_rarity_up") == kAfterClassUp && Number(record, "job_rank") > 1)
    record.Set("can_rarity_up", 1);
  if (owned.GetObject("rarity_upped").As<bool>()) record.Set("can_rarity_up", 0);  // once is all
  if (Number(record, "card_type") != kKept) {  // what they leave behind, when they go or teach
    const i64 stars = Number(record, "rarity");
    record.Set("price", 100 * stars + 20 * Number(owned, "level"));
    record.Set("sale_lapis_lazuli", stars);
    record.Set("synthesis_lapis_lazuli", stars / 2);
  }
  const JsonCollection parents = type.GetObject("parents").Collection();
  for (std::size_t at = 0; at < parents.Count() && at < 2; ++at) {
    const std::string key = "parent_tribe" + std::to_string(at + 1);
    if (!owned.ContainsKey(key)) record.Set(key, world.Hero(parents.At(at)).GetObject("tribe"));
  }
  record.Set("is_lv_max", Number(owned, "level") >= Number(owned, "max_level"));
  // Whoever wears nothing has no such list: so he is found among those without gear.
  const JsonCollection worn = owned.GetObject("equipments").Collection();
  record.Set("equipments", worn.Count() == 0 ? JsonObject() : Map(worn, [&](const JsonObject& seqId) {
               return EquipmentRecord(Equipment(seqId), false);
             }));
  for (const JsonObject& piece : record.GetObject("equipments").Collection()) {
    if (piece["part_slot"].As<i64>() != 0) continue;
    record.Set("weapon_image_id", piece["image_id"]);
    record.Set("weapon_common_imaged", piece["common_imaged"]);
  }
  record.Set("skills", Map(owned.GetObject("skills").Collection(), [&](const JsonObject& skill) {
               JsonDictionary known = Copy(world.Skill(skill["skill_id"]));
               known.Set("card_seq_id", owned.GetObject("card_seq_id"));
               return Merge(known, skill.Dictionary());
             }));
  const JsonCollection own = RunesOf(owned);
  record.Set("runes", Map(own, [&](const JsonObject& id) {
               return Pick(world.Rune(id), {"rune_id", "rune_name", "icon_id"});
             }));
  std::vector<i64> runes;
  for (const JsonObject& id : own) runes.push_back(id.As<i64>());
  for (const JsonObject& piece : record.GetObject("equipments").Collection()) {
    for (const JsonObject& rune : piece["runes"].Collection()) runes.push_back(rune["rune_id"].As<i64>());
  }
  for (const char* kind : {"rune_effects", "rune_special_effects"})
    record.Set(kind, Filter(world.Table("runes", kind),
                            [&](const JsonObject& set) { return HasRunes(runes, set); }));
  AddUp(record, runes);
  return record;
}

JsonDictionary Town::EquipmentRecord(const JsonDictionary& owned, bool withWearer) const {
  const World& world = World::Instance();
  const JsonDictionary type = world.Equipment(owned.GetObject("equipment_id"));
  JsonDictionary record = JsonDictionary::Of({});
  const i64 level = Number(owned, "equipment_level");
  for (const auto& [key, value] : type) {
    if (key == "recipe") continue;  // most of the row, and nobody asks a piece for it
    const bool grows = std::ranges::find(kOutward, key) != std::end(kOutward) || key == "hp" ||
                       key.starts_with("attack_") || key.starts_with("defense_");
    record.Set(key, grows ? JsonObject((value.As<i64>() * (100 + 12 * level) + 50) / 100) : value);
  }
  Merge(record, owned);
  record.Set("equipment_level_name", kLevelNames[std::clamp<i64>(level, 0, 9)]);
  record.Set("runes", Map(owned.GetObject("runes").Collection(), [&](const JsonObject& id) {
               return Pick(world.Rune(id), {"rune_id", "rune_name", "icon_id", "description"});
             }));
  if (withWearer && Number(owned, "card_seq_id") > 0) {
    JsonDictionary wearer = HeroRecord(Number(owned, "card_seq_id"));
    wearer.Set("equipments", JsonCollection::Of({}));
    record.Set("card", wearer);
  }
  return record;
}

JsonDictionary Town::DeckRecord(const JsonDictionary& owned) const {
  JsonDictionary record = Copy(owned);
  record.Set("cards", Map(owned.GetObject("cards").Collection(),
                          [&](const JsonObject& id) { return HeroRecord(Hero(id)); }));
  JsonCollection works = JsonCollection::Of({});  // at which events something of what they wear does
  for (const JsonObject& hero : record.GetObject("cards").Collection()) {
    for (const JsonObject& piece : hero["equipments"].Collection()) {
      if (const JsonObject event = piece["festival"];
          !event.IsNothing() && FindIn(works, "event_id", event).IsNothing())
        works.AddObject(JsonDictionary::Of({{"event_id", event}}));
    }
  }
  record.Set("event_equipment_activate_ids", works);
  record.Set("strategy_name",
             World::Instance().Strategy(owned.GetObject("strategy_id")).GetObject("strategy_name"));
  return record;
}

JsonDictionary Town::ItemRecord(const JsonDictionary& owned) const {
  return Merge(Copy(World::Instance().Item(owned.GetObject("item_id"))), owned);
}

// How full each box is, as the storehouse shows it: heroes and equipment by the piece, all else by its kind.
static void TellBoxes(const Town& town, JsonDictionary status) {
  constexpr const char* kPieces[] = {"weapon", "armor", "accessory"};
  constexpr std::pair<i64, const char*> kKinds[] = {
      {1, "material"}, {3, "supply"}, {4, "furniture"}, {5, "booster"}};
  const World& world = World::Instance();
  std::map<std::string, i64> boxes;
  for (const std::string box : {"card", "crow"}) boxes[box] = static_cast<i64>(town.List(box + "s").Count());
  for (const char* box : kPieces) boxes[box] = 0;
  for (const JsonObject& owned : town.List("equipments")) {
    const i64 part = Number(world.Equipment(owned["equipment_id"]), "part_type");
    if (part >= 0 && part < std::ssize(kPieces)) ++boxes[kPieces[part]];
  }
  for (const auto& [category, box] : kKinds) boxes[box] = 0;
  for (const char* list : {"items", "furniture"}) {
    for (const JsonObject& owned : town.List(list)) {
      const i64 kind = Number(world.Item(owned["item_id"]), "category");
      for (const auto& [category, box] : kKinds) boxes[box] += kind == category;
    }
  }
  for (const auto& [box, count] : boxes) {
    status.Set(box + "_count", count);
    status.Set("is_over_" + box + "_box", count >= Number(status, "max_" + box + "_count"));
  }
  status.Set("item_count", boxes["material"] + boxes["supply"] + boxes["booster"]);
  i64 news = 0;  // the number on the shop's button
  for (i64 category = 1; category <= std::ssize(kShelves); ++category) news += NewGoods(town, category);
  status.Set("new_item_count", news);
}

// The player's first hero, and those of the neighbours who have climbed the castle highest.
static JsonCollection TalkedOf(const Town& town) {
  constexpr std::size_t kMost = 8;
  JsonCollection heroes = JsonCollection::Of({});
  const auto add = [&](const JsonObject& cardId) {
    if (heroes.Count() < kMost && FindIn(heroes, "card_id", cardId).IsNothing())
      heroes.AddObject(
          Pick(World::Instance().Hero(cardId), {"card_id", "card_name", "tribe", "rarity", "color_type"}));
  };
  add(town.List("cards").At(0)["card_id"]);
  for (const JsonObject& climber : World::Instance().Table("palaces", "climbers"))
    add(climber["main_card_id"]);
  return heroes;
}

// Who has just come to the town is greeted on the next visit.
bool Town::IsToBeGreeted() const {
  return Number(state, "visits") > 1 && !WasToday(state.GetObject("greeted_on"));
}

JsonDictionary Town::UserBlock() const {
  JsonDictionary status = Copy(Status());
  status.Set("request_at", TimeText(Now()));
  status.Set("effects", Filter(status.GetObject("effects").Collection(), [](const JsonObject& effect) {
               return effect["ends_at"].IsNothing() || Rest(effect.Dictionary()) > 0;
             }));
  TellBoxes(*this, status);
  i64 received = 0, attained = 0;
  for (const JsonObject& mail : List("mails")) received += mail["opened"].As<i64>();
  for (const JsonObject& mission : List("missions"))
    attained += mission["attained"].As<bool>() && !mission["confirmed"].As<bool>();
  status.Set("mail_box", JsonDictionary::Of({{"count", static_cast<i64>(List("mails").Count())},
                                             {"received_count", received}}));
  status.Set("mission_attains_count", attained);
  status.Set("unread_login_bonus", IsToBeGreeted());
  // Whoever is greeted for the second time hears the talk of the town, once.
  JsonCollection news = JsonCollection::Of({});
  if (Number(state, "greetings") > 1 && !state.GetObject("heard_news").As<bool>()) {
    news.AddObject(
        JsonDictionary::Of({{"index", 0}, {"title", "いま町で評判の英傑"}, {"cards", TalkedOf(*this)}}));
  }
  status.Set("event_popup", news);
  for (const JsonObject& building : List("buildings")) {
    const std::string id = building["building_id"].ToString();
    if (id == "strategy" || id == "smithy" || id == "garden")
      status.Set(id, JsonDictionary::Of({{"state", building["state"].ToString()}}));
  }
  for (const JsonObject& hero : List("cards")) {
    if (!hero["main_card"].As<bool>()) continue;
    status.Set("main_card_id", hero["card_id"]);
    status.Set("main_card_rarity", hero["rarity"]);
    status.Set("main_card_trust_level", hero["trust_level"]);
    status.Set("main_card_color_type", Number(World::Instance().Hero(hero["card_id"]), "color_type"));
  }
  return JsonDictionary::Of({{"status", status},
                             {"resources", Copy(Resources())},
                             {"external_service_status", JsonDictionary::Of({{"orvane_pass", true}})}});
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

bool Town::UseUp(const JsonDictionary& atWork) {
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
  if (const JsonCollection reborn = type.GetObject("reborn_of").Collection(); reborn.Count() == 2)
    RecordBirth(hero, reborn.At(0), reborn.At(1));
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

void Town::SetLevel(JsonDictionary hero, i64 level) {
  const JsonDictionary type = World::Instance().Hero(hero.GetObject("card_id"));
  JsonDictionary base = hero.GetObject("base").Dictionary();
  for (const std::string_view key : kOutward) {
    const std::string_view inner = BaseKey(key);
    base.Set(inner, Grown(type, inner, level) * (100 + Number(hero, "growth")) / 100);
  }
  hero.Set("level", level);
  const auto needed = [](i64 at) { return 51 * at * (at - 1); };
  hero.Set("start_exp", needed(level));
  hero.Set("next_exp", needed(level + 1));
  hero.Set("exp", std::max(Number(hero, "exp"), needed(level)));
  OpenSkills(hero);
}

void Town::GainExp(JsonDictionary hero, i64 exp) {
  const i64 most = Number(hero, "max_level");
  i64 level = Number(hero, "level");
  if (level >= most) return;
  Add(hero, "exp", exp);
  while (level < most && Number(hero, "exp") >= 51 * (level + 1) * level) ++level;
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
        Number(hero, "location") != 0) {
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
