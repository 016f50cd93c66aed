#include <algorithm>

#include "sandbox/goods.h"
#include "sandbox/terms.h"
#include "sandbox/town.h"

// How answers tell what a player has.
namespace sandbox {

constexpr const char* kLevelNames[] = {"", "壱", "弐", "参", "肆", "伍", "陸", "漆", "捌", "玖"};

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

// What a rune does alone, told like what a set does.
static JsonDictionary EffectOf(const JsonDictionary& rune) {
  const std::string key = rune.GetObject("effect_key").ToString();
  const JsonDictionary gain = JsonDictionary::Of({{key, rune.GetObject("effect_value")}});
  JsonDictionary effect = JsonDictionary::Of({{"rune_id1", Number(rune, "rune_id")},
                                              {"hand_name", rune.GetObject("rune_name")},
                                              {"effect_name", rune.GetObject("effect_name")}});
  const bool isAbility = key == "max_hp" || key == "agi";  // of all others the client's record knows nothing
  return Merge(effect, isAbility ? gain : JsonDictionary::Of({{"gives", gain}}));
}

// The hero's numbers with all that he wears, knows and bears; what he is without it stands in "base".
static void AddUp(JsonDictionary record) {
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
  // A hero without equipment has no such list: so the client finds him among those without gear.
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
  for (const i64 id : runes)
    record.GetObject("rune_effects").Collection().AddObject(EffectOf(world.Rune(id)));
  AddUp(record);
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

// Where it stands, the main hall hears its song.
static JsonObject SongOfGramophone(const Town& town) {
  constexpr i64 kMainHall = 1;
  for (const JsonObject& room : town.List("rooms")) {
    if (!FindIn(room["furnitures"].Collection(), "item_id", kGramophone).IsNothing())
      return JsonCollection::Of({JsonDictionary::Of({{"disp_id", kMainHall}, {"bgm_file_name", "bgm_006"}})});
  }
  return {};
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
  // With the second day's greeting the player hears the talk of the town, once.
  JsonCollection news = JsonCollection::Of({});
  if (Number(state, "greetings") > 1 && !state.GetObject("heard_news").As<bool>()) {
    news.AddObject(
        JsonDictionary::Of({{"index", 0}, {"title", "いま町で評判の英傑"}, {"cards", TalkedOf(*this)}}));
  }
  status.Set("event_popup", news);
  if (const JsonObject song = SongOfGramophone(*this); !song.IsNothing())
    status.Set("bgm_player_status", song);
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

}  // namespace sandbox
