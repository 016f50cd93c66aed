#include "sandbox/feature.h"

namespace sandbox {

namespace {

JsonCollection Heroes(const Call& call, const char* list) {
  return Map(call.town.List(list),
             [&](const JsonObject& hero) { return call.town.HeroRecord(hero.Dictionary()); });
}

JsonObject Lock(Call& call, bool locked) {
  for (const i64 id : call.Ints(0)) call.town.Hero(id).Set("locked", locked);
  return JsonDictionary::Of({{"result", true}});
}

bool Fits(const JsonDictionary& hero, const JsonDictionary& piece) {
  return World::Instance().CanWear(hero.GetObject("card_id"), piece.GetObject("equipment_id"));
}

// Weapons, armour, and two places for accessories.
bool IsFor(const JsonDictionary& piece, i64 slot) {
  return Number(piece, "part_type") == std::min<i64>(slot, 2);
}

JsonDictionary WornAt(const Town& town, const JsonDictionary& hero, i64 slot) {
  for (const JsonObject& id : hero.GetObject("equipments").Collection()) {
    if (const JsonDictionary worn = town.Equipment(id); Number(worn, "part_slot") == slot) return worn;
  }
  return {};
}

// No hero wears two accessories of one kind.
bool HasItsLike(const Town& town, const JsonDictionary& hero, const JsonDictionary& piece, i64 slot) {
  constexpr i64 kAccessories = 2, kBothSlots = 5;
  const JsonDictionary other = slot < kAccessories ? JsonDictionary() : WornAt(town, hero, kBothSlots - slot);
  return !other.IsNothing() && !Is(other, "equipment_seq_id", piece.GetObject("equipment_seq_id")) &&
         Number(town.EquipmentRecord(other, false), "equipment_type") ==
             Number(town.EquipmentRecord(piece, false), "equipment_type");
}

// One active and one passive skill are set at a time.
JsonObject SetSkill(Call& call, i64 status) {
  JsonDictionary hero = call.town.Hero(call.Arg(0));
  const auto isActive = [](const JsonObject& skill) {
    return Number(World::Instance().Skill(skill["skill_id"]), "active_skill_id") != 0;
  };
  const JsonCollection skills = hero.GetObject("skills").Collection();
  JsonDictionary chosen = FindIn(skills, "skill_seq_id", call.Arg(1));
  if (chosen.IsNothing() || Number(chosen, "release_status") == 0) throw Refused("no such skill");
  for (const JsonObject& skill : skills) {
    if (isActive(skill) == isActive(chosen)) skill.Dictionary().Set("equip_status", 0);
  }
  chosen.Set("equip_status", status);
  hero.Set("has_learned", false);  // the player has found it without a word
  return call.town.HeroRecord(hero);
}

// What counts in a fight. There is much more life than anything else, and much less luck.
i64 Strength(const JsonDictionary& hero) {
  i64 sum = Number(hero, "max_hp") / 5 + 10 * (Number(hero, "evasion") + Number(hero, "critical"));
  for (const char* key : {"attack", "defense", "mattack", "mdefense", "pie", "agi"}) sum += Number(hero, key);
  return sum;
}

// For each place the piece that makes the hero strongest, of those that nobody else wears.
JsonObject AutoEquip(Call& call) {
  Town& town = call.town;
  const JsonDictionary hero = town.Hero(call.Arg(0));
  for (const i64 slot : {0, 1, 2, 3}) {
    JsonDictionary best;
    i64 most = Strength(town.HeroRecord(hero));
    for (const JsonObject& owned : town.List("equipments")) {
      const i64 wearer = owned["card_seq_id"].As<i64>();
      const JsonDictionary piece = town.EquipmentRecord(owned.Dictionary(), false);
      if (wearer != 0 || !IsFor(piece, slot) || !Fits(hero, piece) ||
          HasItsLike(town, hero, owned.Dictionary(), slot))
        continue;
      if (const i64 strength = Strength(town.WouldBe(hero, owned.Dictionary(), slot)); strength > most) {
        most = strength;
        best = owned.Dictionary();
      }
    }
    if (!best.IsNothing()) town.Equip(hero, best, slot);
  }
  return town.HeroRecord(hero);
}

const Commands heroes = {
    {"CardBox.get_all",
     [](Call& call) -> JsonObject {
       // The guide leads here without telling anybody that his word was followed.
       JsonDictionary hero =
           FindIn(call.town.List("cards"), "card_seq_id", call.town.state.GetObject("told_of_skill"));
       if (!hero.IsNothing()) hero.Set("has_learned", false);
       call.town.state.Set("told_of_skill", nullptr);
       return JsonDictionary::Of({{"cards", Heroes(call, "cards")}, {"crows", Heroes(call, "crows")}});
     }},
    {"CardBox.get_cards_all", [](Call& call) -> JsonObject { return Heroes(call, "cards"); }},
    {"CardBox.get_card", [](Call& call) -> JsonObject { return call.town.HeroRecord(call.Int(0)); }},
    {"CardBox.get_coupling_cards_list",
     [](Call&) -> JsonObject {
       JsonCollection told = JsonCollection::Of({});  // from either side: who looks finds the other
       for (const JsonObject& pair : World::Instance().Table("heroes", "pairs")) {
         told.AddObject(
             Pick(pair.Dictionary(), {"card_id", "card_name", "coupling_card_id", "coupling_card_name"}));
         told.AddObject(JsonDictionary::Of({{"card_id", pair["coupling_card_id"]},
                                            {"card_name", pair["coupling_card_name"]},
                                            {"coupling_card_id", pair["card_id"]},
                                            {"coupling_card_name", pair["card_name"]}}));
       }
       return told;
     }},
    {"CardBox.lock", [](Call& call) { return Lock(call, true); }},
    {"CardBox.unlock", [](Call& call) { return Lock(call, false); }},
    {"CardBox.set_main",
     [](Call& call) -> JsonObject {
       const JsonDictionary chosen = call.town.Hero(call.Arg(0));
       for (const JsonObject& hero : call.town.List("cards")) hero.Dictionary().Set("main_card", false);
       JsonDictionary(chosen).Set("main_card", true);
       return call.town.HeroRecord(chosen);
     }},
    {"CardBox.auto_equip", AutoEquip},
    {"CardBox.unequip_all",
     [](Call& call) -> JsonObject {
       const JsonDictionary hero = call.town.Hero(call.Arg(0));
       const JsonCollection worn = hero.GetObject("equipments").Collection();
       for (const JsonObject& id : worn) call.town.TakeOff(call.town.Equipment(id));
       return call.town.HeroRecord(hero);
     }},
    {"CardBox.equip",
     [](Call& call) -> JsonObject {
       Town& town = call.town;
       const JsonDictionary hero = town.Hero(call.Arg(0)), piece = town.Equipment(call.Arg(1));
       const i64 wearer = Number(piece, "card_seq_id"), from = Number(piece, "part_slot"), slot = call.Int(2);
       if (!Fits(hero, piece) || !IsFor(town.EquipmentRecord(piece, false), slot) ||
           HasItsLike(town, hero, piece, slot))
         throw Refused("it does not fit");
       const JsonDictionary worn = WornAt(town, hero, slot);
       town.Equip(hero, piece, slot);
       if (wearer == 0 || wearer == Number(hero, "card_seq_id") || worn.IsNothing())
         return Heroes(call, "cards");
       // They change.
       const JsonDictionary other = town.Hero(wearer);
       if (!Fits(other, worn) || HasItsLike(town, other, worn, from))
         throw Refused("it does not fit the other");
       town.Equip(other, worn, from);
       return Heroes(call, "cards");
     }},
    {"CardBox.unequip",
     [](Call& call) -> JsonObject {
       call.town.TakeOff(call.town.Equipment(call.Arg(1)));
       return Heroes(call, "cards");
     }},
    {"EquipmentBox.get_available_equipments_at_part_slot",
     [](Call& call) -> JsonObject {
       const JsonDictionary hero = call.town.Hero(call.Arg(0));
       const i64 slot = call.Int(1);
       JsonCollection fitting = JsonCollection::Of({});
       for (const JsonObject& owned : call.town.List("equipments")) {
         JsonDictionary piece = call.town.EquipmentRecord(owned.Dictionary());
         if (!IsFor(piece, slot) || !Fits(hero, piece)) continue;
         if (Is(piece, "card_seq_id", hero.GetObject("card_seq_id"))) piece.Set("card", JsonObject());
         piece.Set("simulate_card", call.town.WouldBe(hero, owned.Dictionary(), slot));
         fitting.AddObject(piece);
       }
       return fitting;
     }},
    {"Skill.set_skill", [](Call& call) { return SetSkill(call, 1); }},
    {"Skill.unset_skill", [](Call& call) { return SetSkill(call, 0); }},
};

}  // namespace

}  // namespace sandbox
