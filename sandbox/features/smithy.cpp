#include "sandbox/facilities.h"
#include "sandbox/feature.h"
#include "sandbox/terms.h"
#include "sandbox/tutorials.h"

// What is made and engraved in the smithy, and the equipment that lies in the storehouse.
namespace sandbox {

namespace {

constexpr i64 kBlankSeal = 13010001, kDraft = 13010002;  // what plain and fine runes are cut from

// What a piece of work needs of a resource; each hero who helps in the smithy saves some of it.
i64 Needed(const Town& town, const JsonObject& resources) {
  constexpr i64 kSavedByOne = 5;
  return (resources.As<i64>() * (100 - kSavedByOne * HelpersIn(town, "smithy")) + 99) / 100;
}

// The player pays what was shown; what is missing of the resources costs beads, as estimated.
void Pay(Call& call, JsonDictionary price, const JsonObject& assumed, const JsonObject& magic) {
  for (const auto& [key, amount] : price) {
    if (assumed[key].As<i64>() != amount.As<i64>()) throw Refused("the price is another one");
  }
  if (!magic.IsNothing()) {
    const JsonCollection needed = JsonCollection::Of({Copy(price)});
    Call estimate{call.command, needed, call.town, call.account, call.answers};
    const JsonObject beads = Commands::Find("Facility.estimate_magic")(estimate)["need_magic"];
    if (beads.As<i64>() != magic.As<i64>()) throw Refused("the price is another one");
    for (const char* key : kResources)
      price.Set(key, std::min(Number(price, key), Number(call.town.Resources(), key)));
    price.Set("magic", beads);
  }
  call.town.Pay(price);
}

// --- Making.

JsonDictionary RecipeRecord(const Town& town, const JsonDictionary& type) {
  JsonDictionary recipe = Copy(type.GetObject("recipe").Dictionary());
  Merge(recipe, Pick(type, {"equipment_id", "equipment_name", "description", "icon_id", "image_id",
                            "common_imaged", "job_id"}));
  for (const std::string resource : kResources)
    recipe.Set("need_" + resource, Needed(town, recipe.GetObject("need_" + resource)));
  recipe.Set("part", type.GetObject("part_type"));
  for (const std::string number : {"1", "2"}) {
    if (const JsonObject material = recipe.GetObject("material_id_" + number); !material.IsNothing()) {
      recipe.Set("owned_" + number, town.Quantity(material));
      recipe.Set("found_" + number, World::Instance().Item(material).GetObject("found"));
    }
  }
  JsonCollection levels = JsonCollection::Of({});
  for (i64 level = 0; level <= Number(type, "max_level"); ++level) {
    const JsonDictionary piece = town.EquipmentRecord(
        JsonDictionary::Of({{"equipment_id", type.GetObject("equipment_id")}, {"equipment_level", level}}),
        false);
    JsonDictionary values = Pick(piece, {"equipment_level", "hp", "attack", "defense", "mattack", "mdefense",
                                         "evasion", "critical", "slot_count"});
    for (const std::string element : kElements) {
      for (const std::string side : {"attack_", "defense_"})
        values.Set(side + element, Number(piece, side + element));
    }
    levels.AddObject(values);
  }
  recipe.Set("level_parameters", levels);
  return recipe;
}

JsonObject Recipes(Call& call) {
  return Map(World::Instance().Table("equipment", "equipment"),
             [&](const JsonObject& type) { return RecipeRecord(call.town, type.Dictionary()); });
}

// How well a piece turns out goes by turns; charcoal makes it better, and a higher smithy now and then the
// best.
i64 Grade(Town& town, i64 best) {
  constexpr i64 kTurns[] = {1, 0, 2, 1, 3, 0, 1, 9};
  const i64 made = Number(town.state, "pieces_made");
  town.state.Set("pieces_made", made + 1);
  i64 grade = std::min(best, kTurns[made % std::ssize(kTurns)]);
  i64 luck = Number(town.state, "smithy_luck") + GainOf(town, "smithy");
  if (luck >= 100 && grade < best) {
    luck -= 100;
    grade = best;
  }
  town.state.Set("smithy_luck", luck);
  return grade + (grade < best && town.UseUp(town.AtWork("sub_category", kCharcoal)));
}

JsonObject Produce(Call& call, bool isPresent) {
  for (const JsonObject& type : World::Instance().Table("equipment", "equipment")) {
    const JsonDictionary recipe = type["recipe"].Dictionary();
    if (!Is(recipe, "recipe_id", call.Arg(0))) continue;
    if (!isPresent) {
      JsonDictionary price = JsonDictionary::Of({});
      for (const std::string resource : kResources)
        price.Set(resource, Needed(call.town, recipe.GetObject("need_" + resource)));
      Pay(call, price, call.Arg(1), call.Arg(2));
      for (const std::string number : {"1", "2"}) {
        if (const JsonObject material = recipe.GetObject("material_id_" + number); !material.IsNothing())
          call.town.GainItem(material, -Number(recipe, "quantity_" + number));
      }
    }
    return call.town.EquipmentRecord(
        call.town.GainEquipment(type["equipment_id"], Grade(call.town, type["max_level"].As<i64>())), false);
  }
  throw Refused("nobody knows how to make that");
}

// --- The lesson: its piece is a present, so nothing is missing for it.

JsonObject LessonRecipes(Call& call) {
  const JsonObject recipes = Recipes(call);
  for (const JsonObject& recipe : recipes.Collection()) {
    for (const std::string number : {"1", "2"}) {
      if (recipe["owned_" + number].As<i64>() < recipe["quantity_" + number].As<i64>())
        recipe.Dictionary().Set("owned_" + number, recipe["quantity_" + number]);
    }
  }
  return recipes;
}

// A player who has to begin the smithy's lesson anew finds the piece of the last time.
JsonObject ProduceInLesson(Call& call) {
  Town& town = call.town;
  if (!Is(town.state, "lesson", kSmithyLesson)) throw Refused("nobody teaches that now");
  const JsonDictionary given =
      FindIn(town.List("equipments"), "equipment_seq_id", town.state.GetObject("lesson_piece"));
  if (!given.IsNothing()) return town.EquipmentRecord(given, false);
  const JsonObject piece = Produce(call, true);
  town.state.Set("lesson_piece", piece["equipment_seq_id"]);
  return piece;
}

// --- Engraving.

bool IsFine(const JsonObject& rune) {
  return rune["rune_id"].As<i64>() % 10 == 2;
}

JsonObject Runes(Call& call) {
  JsonCollection runes = JsonCollection::Of({});
  for (const JsonObject& rune : World::Instance().Table("runes", "runes")) {
    const i64 stone = IsFine(rune) ? kDraft : kBlankSeal;
    const i64 stones = call.town.Quantity(stone);
    if (stones == 0) continue;
    JsonDictionary item = Pick(rune.Dictionary(), {"icon_id"});
    item.Set("description", rune["description"].ToString() + "\n" +
                                World::Instance().Item(stone).GetObject("item_name").ToString() +
                                "を使います（所持" + std::to_string(stones) + "）");
    item.Set("item_id", rune["rune_id"].As<i64>());
    item.Set("item_name", rune["rune_name"]);
    item.Set("quantity", stones);
    runes.AddObject(item);
  }
  return JsonDictionary::Of({{"runes", runes}});
}

// One price for each place that is still free. The first rune on a piece is the cheapest.
JsonCollection Prices(const Town& town, const JsonDictionary& owned) {
  const i64 places = Number(World::Instance().Equipment(owned.GetObject("equipment_id")), "slot_count");
  JsonCollection prices = JsonCollection::Of({});
  for (i64 place = owned.GetObject("runes").Collection().Count(); place < places; ++place) {
    const JsonDictionary rune = World::Instance().Rune(place == 0 ? 11 : 12);
    JsonDictionary price = Pick(rune, {"need_money"});
    for (const std::string resource : kResources)
      price.Set("need_" + resource, Needed(town, rune.GetObject("need_" + resource)));
    prices.AddObject(price);
  }
  return prices;
}

JsonObject Engrave(Call& call) {
  JsonDictionary piece = call.town.Equipment(call.Arg(0));
  JsonDictionary rune = World::Instance().Rune(call.Arg(1));
  const JsonCollection prices = Prices(call.town, piece);
  if (rune.IsNothing() || prices.Count() == 0) throw Refused("no rune has room there");
  if (Number(piece, "card_seq_id") != 0) throw Refused("somebody wears it");
  const JsonObject needed = prices.At(0);
  JsonDictionary price = JsonDictionary::Of({{"money", needed["need_money"]}});
  for (const char* key : kResources) price.Set(key, needed[std::string("need_") + key]);
  Pay(call, price, call.Arg(2), call.Arg(3));
  call.town.GainItem(IsFine(rune) ? kDraft : kBlankSeal, -1);
  // Powder makes a fine rune of a plain one.
  const i64 id = Number(rune, "rune_id") +
                 (!IsFine(rune) && call.town.UseUp(call.town.AtWork("sub_category", kSealPowder)));
  JsonCollection runes =
      piece.GetObject("runes").IsNothing() ? JsonCollection::Of({}) : piece.GetObject("runes").Collection();
  runes.AddObject(std::to_string(id));
  piece.Set("runes", runes);
  return call.town.EquipmentRecord(piece, false);
}

// --- The storehouse.

JsonObject Stored(Call& call) {
  const bool withWorn = call.Arg(2).As<bool>();
  JsonCollection pieces = JsonCollection::Of({});
  for (const JsonObject& owned : call.town.List("equipments")) {
    const JsonDictionary piece = call.town.EquipmentRecord(owned.Dictionary(), false);
    if (Number(piece, "part_type") != call.Int(0)) continue;
    if (!withWorn && Number(piece, "card_seq_id") != 0) continue;
    pieces.AddObject(piece);
    if (call.Arg(1).As<bool>()) owned.Dictionary().Set("new", false);
  }
  return pieces;
}

JsonObject Sell(Call& call) {
  i64 sum = 0;
  for (const i64 id : call.Ints(0)) {
    const JsonDictionary piece = call.town.Equipment(id);
    if (Number(piece, "card_seq_id") != 0) throw Refused("somebody wears it");
    sum += Number(call.town.EquipmentRecord(piece, false), "price");
    Member(call.town.state, "sold_pieces").Set(piece.GetObject("equipment_id").ToString(), true);
    call.town.state.Set("equipments", Filter(call.town.List("equipments"), [&](const JsonObject& other) {
                          return !Is(other, "equipment_seq_id", id);
                        }));
  }
  call.town.Gain(JsonDictionary::Of({{"money", sum}}));
  return JsonDictionary::Of({{"done", true}});
}

const Commands smithy = {
    {"Facility.get_all_recipes", Recipes},
    {"Tutorial.get_all_recipes", LessonRecipes},
    {"Facility.produce", [](Call& call) { return Produce(call, false); }},
    {"Facility.produce_magic", [](Call& call) { return Produce(call, false); }},
    {"Tutorial.produce", ProduceInLesson},
    {"Facility.get_runes", Runes},
    {"Facility.get_runes_resource",
     [](Call& call) -> JsonObject { return Prices(call.town, call.town.Equipment(call.Arg(0))); }},
    {"Facility.set_rune", Engrave},
    {"Facility.set_rune_magic", Engrave},
    {"EquipmentBox.get_equipments_at_part", Stored},
    {"EquipmentBox.sale", Sell},
};

}  // namespace

}  // namespace sandbox
