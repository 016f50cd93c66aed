/*
 * Turns the numbered and prefixed keys of a recipe's row into lists of materials and attributes.
 * Both list builders are called from member initialisers in the header, so they work on the Reader
 * they are given and not on the unfinished record.
 */
#include "records/recipe.h"

namespace Korvath::Models {

Recipe::Recipe(const JsonDictionary& from) : Model(from) {}
Recipe::Parameter::Parameter(const JsonDictionary& from) : Model(from) {}

// The second material counts only after a first one.
List<Recipe::Material> Recipe::Materials(const Reader& in) {
  const auto materials = List<Material>::Of();
  for (const std::string number : {"1", "2"}) {
    const JsonObject id = in.Object("material_id_" + number);
    if (id.IsNothing() || id.ToString() == "0") break;
    materials->push_back(
        New<Material>(Material{id.ToString(), in.I32("quantity_" + number), in.Str("material_name_" + number),
                               in.I32("owned_" + number), in.Str("found_" + number)}));
  }
  return materials;
}

List<Recipe::Attribute> Recipe::Parameter::Attributes(const Reader& in, const std::string& prefix) {
  const auto attributes = List<Attribute>::Of();
  if (in.IsNothing()) return attributes;
  i32 type = Constants::TypeAttributeFire;
  for (const char* element : {"fire", "water", "wind", "thunder", "earth", "holy", "dark"}) {
    // The type advances even when a value is -1, so a missing element does not shift those after
    // it. The names must keep the order of the constants: "wind" is third and gets 2,
    // TypeAttributeWood.
    addAttribute(attributes, type++, in.I32(prefix + element, -1));
  }
  return attributes;
}

void Recipe::Parameter::addAttribute(const List<Attribute>& attributes, i32 attributeType, i32 value) {
  if (value != -1) attributes->push_back(New<Attribute>(Attribute{attributeType, value}));
}

}  // namespace Korvath::Models
