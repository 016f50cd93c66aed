#include "sandbox/calendar.h"
#include "sandbox/feature.h"
#include "sandbox/terms.h"

namespace sandbox {

namespace {

constexpr const char* kAbilities[] = {"max_hp", "str", "inte", "vit", "agi", "pie", "luk"};
constexpr const char* kTeachingDays[] = {"17061501", "17013101"};
constexpr i64 kLapisIcon = 37010001, kClassItem = 17010001, kLightMirror = 17010002, kDarkMirror = 17010003,
              kFirstTribeItem = 17110001, kBell = 17110004;

JsonDictionary Difference(const JsonDictionary& before, const JsonDictionary& after) {
  JsonDictionary diff = JsonDictionary::Of({{"card_seq_id", after.GetObject("card_seq_id")}});
  for (const char* key : kAbilities)
    diff.Set(key, after.GetObject("base")[key].As<i64>() - before.GetObject("base")[key].As<i64>());
  return diff;
}

// What the town would be after something that has not happened.
Town Imagined(const Call& call) {
  return Town(Copy(call.town.state));
}

// --- Those who go leave stones behind.

JsonObject GainLapis(Town& town, const std::vector<i64>& ids, const char* key, const char* colorKey) {
  i64 gain = 0;
  std::string color = "default";
  for (const i64 id : ids) {
    const JsonDictionary hero = town.HeroRecord(id);
    gain += Number(hero, key);
    if (hero.ContainsKey(colorKey)) color = hero.GetObject(colorKey).ToString();
  }
  if (gain == 0) return {};
  town.Gain(JsonDictionary::Of({{"lapis_lazuli", gain}}));
  return JsonDictionary::Of({{"icon_id", kLapisIcon},
                             {"now_quantity", Number(town.Resources(), "lapis_lazuli")},
                             {"add_quantity", gain},
                             {"color_code", color}});
}

void CheckMaterials(Call& call, const std::vector<i64>& ids, i64 keeper = 0) {
  if (ids.empty()) throw Refused("nobody is named");
  for (std::size_t at = 0; at < ids.size(); ++at) {
    if (ids[at] == keeper || std::count(ids.begin(), ids.end(), ids[at]) > 1)
      throw Refused("hero " + std::to_string(ids[at]) + " cannot be given twice");
    if (call.town.Hero(ids[at]).GetObject("provisional").As<bool>()) throw Refused("this hero is a guest");
  }
}

i64 ExpOf(const Town& town, i64 id) {
  const JsonDictionary hero = town.Hero(id);
  const i64 told = Number(World::Instance().Hero(hero.GetObject("card_id")), "synthesis_exp");
  return told > 0 ? told * 10 : 300 + 80 * Number(hero, "level") * Number(hero, "rarity", 1);
}

JsonDictionary Estimate(Call& call) {
  i64 exp = 0;
  const std::vector<i64> ids = call.Ints(1);
  CheckMaterials(call, ids, call.Int(0));
  for (const i64 id : ids) exp += ExpOf(call.town, id);
  const auto isOn = [&](const char* id) { return Event(call.town, "event_id", id).rest > 0; };
  if (std::ranges::any_of(kTeachingDays, isOn)) exp += exp / 5;  // as it promises on the screen
  const i64 cost = 50 * Number(call.town.Hero(call.Arg(0)), "level") * static_cast<i64>(ids.size());
  return JsonDictionary::Of({{"exp", exp}, {"cost", cost}});
}

JsonObject Synthesize(Call& call) {
  constexpr i64 kBestSkill = 20;
  Town& town = call.town;
  const JsonDictionary estimate = Estimate(call), hero = town.Hero(call.Arg(0)), before = Copy(hero);
  const std::vector<i64> ids = call.Ints(1);
  town.Pay(JsonDictionary::Of({{"money", estimate.GetObject("cost")}}));
  const JsonObject lapis = GainLapis(town, ids, "synthesis_lapis_lazuli", "synthesis_lapis_color_code");
  // Heroes teach: each of them one skill, in turns.
  std::size_t lessons =
      std::ranges::count_if(ids, [&](i64 id) { return Number(town.Hero(id), "card_type") != kKept; });
  town.RemoveHeroes(ids);
  town.GainExp(hero, Number(estimate, "exp"));
  const auto canImprove = [](const JsonObject& skill) {
    return skill["release_status"].As<bool>() && skill["level"].As<i64>() < kBestSkill;
  };
  const JsonCollection known = hero.GetObject("skills").Collection();
  while (lessons > 0 && std::ranges::any_of(known, canImprove)) {
    for (const JsonObject& skill : known) {
      if (lessons == 0 || !canImprove(skill)) continue;
      Add(skill.Dictionary(), "level", 1);
      --lessons;
    }
  }
  JsonDictionary diff = Difference(before, hero);
  diff.Set("exp", estimate.GetObject("exp"));
  diff.Set("level", Number(hero, "level") - Number(before, "level"));
  JsonCollection skills = JsonCollection::Of({});
  for (const JsonObject& skill : hero.GetObject("skills").Collection()) {
    const JsonDictionary old =
        FindIn(before.GetObject("skills").Collection(), "skill_seq_id", skill["skill_seq_id"]);
    const bool isReleased = skill["release_status"].As<bool>() && !old.GetObject("release_status").As<bool>();
    const i64 gain = skill["level"].As<i64>() - Number(old, "level");
    if (isReleased || gain > 0)
      skills.AddObject(JsonDictionary::Of({{"skill_seq_id", skill["skill_seq_id"]},
                                           {"level", gain},
                                           {"release_status", isReleased ? 1 : 0}}));
  }
  diff.Set("skills", skills);
  JsonDictionary answer = JsonDictionary::Of({{"diff", diff}, {"card", town.HeroRecord(hero)}});
  if (!lapis.IsNothing()) answer.Set("lapis_lazuli", lapis);
  return answer;
}

// --- Every job has skills of its own for those who come further in it.

enum Lesson : i64 { Basics = 51, Light = 61, Dark = 62, LaterLight = 63, LaterDark = 64, Awakened = 71 };

i64 SkillOf(const Town& town, const JsonDictionary& hero, Lesson lesson) {
  return 100 * Number(town.HeroRecord(hero), "job_id") + lesson;
}

JsonDictionary Learn(Town& town, const JsonDictionary& hero, Lesson lesson) {
  JsonDictionary skill = JsonDictionary::Of({{"skill_seq_id", town.NewId()},
                                             {"skill_id", SkillOf(town, hero, lesson)},
                                             {"level", 1},
                                             {"release_status", 0}});
  hero.GetObject("skills").Collection().AddObject(skill);
  return skill;
}

// The skills in the record that the other hero does not have.
JsonCollection Missing(const JsonDictionary& from, const JsonDictionary& record) {
  return Filter(record.GetObject("skills").Collection(), [&](const JsonObject& skill) {
    return FindIn(from.GetObject("skills").Collection(), "skill_seq_id", skill["skill_seq_id"]).IsNothing();
  });
}

// --- The higher job: into the light, or into the dark.

struct ClassPrice {
  i64 money, mirror;
};

ClassPrice PriceOf(const JsonDictionary& hero) {
  return {1000 * Number(hero, "level"), Number(hero, "law") > 0 ? kLightMirror : kDarkMirror};
}

constexpr i64 kPapers = 3, kMirrors = 2, kTreasures = 5, kBells = 3;

void Promote(Town& town, JsonDictionary hero) {
  if (Number(hero, "job_rank") != 1 || (Number(hero, "law") == 0 && Number(hero, "chaos") == 0))
    throw Refused("this hero has not found a way yet");
  hero.Set("job_rank", 2);
  hero.Set("job_type", Number(hero, "law") > 0 ? 2 : 3);
  hero.Set("can_promote", false);
  Add(hero, "growth", 8);
  // What the basic job has taught, the higher one teaches better.
  const bool isLight = Number(hero, "law") > 0;
  const JsonDictionary basics =
      FindIn(hero.GetObject("skills").Collection(), "skill_id", SkillOf(town, hero, Basics));
  JsonDictionary better = Learn(town, hero, isLight ? Light : Dark);
  if (!basics.IsNothing()) {
    better.Set("level", basics.GetObject("level"));
    better.Set("equip_status", basics.GetObject("equip_status"));
    hero.Set("skills", Filter(hero.GetObject("skills").Collection(), [&](const JsonObject& skill) {
               return !Is(skill, "skill_seq_id", basics.GetObject("skill_seq_id"));
             }));
  }
  better.Set("release_status", 1);
  Learn(town, hero, isLight ? LaterLight : LaterDark);
  town.SetLevel(hero, Number(hero, "level"));
}

JsonObject SimulateClassUp(Call& call) {
  const World& world = World::Instance();
  const JsonDictionary hero = call.town.Hero(call.Arg(0));
  const ClassPrice price = PriceOf(hero);
  Town later = Imagined(call);
  const JsonDictionary grown = later.Hero(call.Arg(0));
  if (Number(hero, "law") > 0 || Number(hero, "chaos") > 0) Promote(later, grown);
  JsonDictionary diff = Difference(hero, grown);
  diff.Set("delete_skills", Missing(grown, call.town.HeroRecord(hero)));
  const auto item = [&](JsonDictionary answer, const std::string& name, i64 id, i64 needed) {
    answer.Set(name + "_id", id);
    answer.Set(name + "_icon_id", id);
    answer.Set(name + "_name", world.Item(id).GetObject("item_name"));
    answer.Set(name + "_need_quantity", needed);
    answer.Set(name + "_quantity", call.town.Quantity(id));
  };
  const JsonDictionary answer =
      JsonDictionary::Of({{"cost", price.money}, {"diff", diff}, {"simulate_card", later.HeroRecord(grown)}});
  item(answer, "class_item", kClassItem, kPapers);
  item(answer, "chaos_law_item", price.mirror, kMirrors);
  return answer;
}

JsonObject ClassUp(Call& call) {
  const JsonDictionary hero = call.town.Hero(call.Arg(0));
  const ClassPrice price = PriceOf(hero);
  Promote(call.town, hero);
  call.town.Pay(JsonDictionary::Of({{"money", price.money}}));
  call.town.Pay(JsonDictionary::Of({{"item_id", kClassItem}, {"quantity", kPapers}}));
  call.town.Pay(JsonDictionary::Of({{"item_id", price.mirror}, {"quantity", kMirrors}}));
  JsonDictionary answer = call.town.HeroRecord(hero);
  answer.Set("promotion_message",
             World::Instance().Hero(hero.GetObject("card_id")).GetObject("lines")["level_up"]);
  return answer;
}

// --- Awakening: a star more, once.

// Whose highest level lies below that is ready when he has reached it.
i64 AwakeningLevel(const JsonDictionary& hero) {
  constexpr i64 kLevel = 45;
  return std::min(kLevel, Number(hero, "max_level"));
}

i64 TribeItem(const Town& town, const JsonDictionary& hero) {
  return kFirstTribeItem + std::clamp<i64>(Number(town.HeroRecord(hero), "tribe"), 1, 3) - 1;
}

// With it comes a skill, and room to grow until the last one of the job opens.
void Awaken(Town& town, JsonDictionary hero) {
  constexpr i64 kLastSkill = 60;
  hero.Set("rarity", Number(town.HeroRecord(hero), "rarity") + 1);
  hero.Set("rarity_upped", true);
  hero.Set("max_level", std::max(Number(hero, "max_level") + 10, kLastSkill));
  Add(hero, "growth", 10);
  Learn(town, hero, Awakened).Set("release_status", 1);
  town.SetLevel(hero, Number(hero, "level"));
}

i64 AwakeningStatus(const Town& town, const JsonDictionary& hero) {
  const i64 can = Number(town.HeroRecord(hero), "can_rarity_up");
  if (can == 0) return 0;
  if (Number(hero, "level") < AwakeningLevel(hero)) return 2;
  if (can == kAfterClassUp || hero.GetObject("can_promote").As<bool>()) return 3;  // his way comes first
  if (town.Quantity(TribeItem(town, hero)) < kTreasures || town.Quantity(kBell) < kBells) return 4;
  return 1;
}

JsonObject SimulateRarityUp(Call& call) {
  const World& world = World::Instance();
  const JsonDictionary hero = call.town.Hero(call.Arg(0));
  const i64 tribeItem = TribeItem(call.town, hero);
  Town later = Imagined(call);
  const JsonDictionary grown = later.Hero(call.Arg(0));
  Awaken(later, grown);
  return JsonDictionary::Of({{"card_id", hero.GetObject("card_id")},
                             {"before_rarity", hero.GetObject("rarity")},
                             {"after_rarity", grown.GetObject("rarity")},
                             {"need_level", AwakeningLevel(hero)},
                             {"tribe_item_id", tribeItem},
                             {"tribe_item_icon_id", tribeItem},
                             {"tribe_item_name", world.Item(tribeItem).GetObject("item_name")},
                             {"tribe_item_need_quantity", kTreasures},
                             {"tribe_item_quantity", call.town.Quantity(tribeItem)},
                             {"rarity_up_item_id", kBell},
                             {"rarity_up_item_icon_id", kBell},
                             {"rarity_up_item_name", world.Item(kBell).GetObject("item_name")},
                             {"rarity_up_item_need_quantity", kBells},
                             {"rarity_up_item_quantity", call.town.Quantity(kBell)},
                             {"check_status", AwakeningStatus(call.town, hero)},
                             {"diff", Difference(hero, grown)},
                             {"simulate_card", later.HeroRecord(grown)},
                             {"add_skills", Missing(hero, later.HeroRecord(grown))}});
}

JsonObject RarityUp(Call& call) {
  const JsonDictionary hero = call.town.Hero(call.Arg(0));
  if (AwakeningStatus(call.town, hero) != 1) throw Refused("this hero cannot awaken yet");
  call.town.Pay(JsonDictionary::Of({{"item_id", TribeItem(call.town, hero)}, {"quantity", kTreasures}}));
  call.town.Pay(JsonDictionary::Of({{"item_id", kBell}, {"quantity", kBells}}));
  Awaken(call.town, hero);
  return call.town.HeroRecord(hero);
}

// --- Farewells.

JsonObject Sale(Call& call) {
  const std::vector<i64> ids = call.Ints(0);
  CheckMaterials(call, ids);
  i64 money = 0;
  for (const i64 id : ids) money += Number(call.town.HeroRecord(id), "price");
  const JsonObject lapis = GainLapis(call.town, ids, "sale_lapis_lazuli", "sale_lapis_color_code");
  call.town.RemoveHeroes(ids);
  call.town.Gain(JsonDictionary::Of({{"money", money}}));
  JsonDictionary answer = JsonDictionary::Of({{"money", money}});
  if (!lapis.IsNothing()) answer.Set("lapis_lazuli", lapis);
  return answer;
}

const Commands growth = {
    {"Synthesis.simulate", [](Call& call) -> JsonObject { return Estimate(call); }},
    {"Synthesis.synthesize", Synthesize},
    {"Classup.simulate", SimulateClassUp},
    {"Classup.excute", ClassUp},
    {"RarityUp.simulate", SimulateRarityUp},
    {"RarityUp.excute", RarityUp},
    {"CardBox.sale", Sale},
};

}  // namespace

}  // namespace sandbox
