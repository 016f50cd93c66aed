/*
 * Describes a recipe with its costs, its materials and the values of the equipment at each level.
 * A record is filled while it is constructed: the base takes the row, then the member initialisers
 * read their keys through `in`. Materials and attributes are spread over several keys of the row,
 * so static helpers gather them into lists.
 */
#pragma once
#include "core/model.h"

namespace Korvath::Models {

// What the smithy can make, and from what.
struct Recipe : Model {
  struct Constants {
    // Parameter::Attributes counts through these values from 0 in step with its list of element
    // names, so renumbering one means changing the other.
    static constexpr i32 TypeAttributeFire = 0, TypeAttributeWater = 1, TypeAttributeWood = 2,
                         TypeAttributeGold = 3, TypeAttributeSoil = 4, TypeAttributeYang = 5,
                         TypeAttributeYin = 6;
  };

  // Materials() fills this by position, so the order of the fields must match the order of its
  // arguments.
  struct Material {
    std::string materialId;
    i32 quantity = 0;  // needed
    std::string materialName;
    i32 owned = 0;
    std::string found;  // where there is more of it
  };

  // Also filled by position: first the type, then the value.
  struct Attribute {
    i32 attributeType = 0;
    i32 value = 0;
  };

  // What the equipment does at one of its levels.
  struct Parameter : Model {
    explicit Parameter(const JsonDictionary& from = {});
    // A value of -1 means that the equipment lacks the attribute.
    static void addAttribute(const List<Attribute>& attributes, i32 attributeType, i32 value);

    // The prefix is joined to each element name, so "attack_" and "fire" read the key
    // "attack_fire". Only attributes that the equipment has get an entry, so look them up by
    // attributeType and not by index.
    List<Attribute> attributeAttackList = Attributes(in, "attack_");
    List<Attribute> attributeDefenseList = Attributes(in, "defense_");
    i32 equipmentLevel = in.I32("equipment_level");
    i32 hp = in.I32("hp");
    i32 attack = in.I32("attack");
    i32 defense = in.I32("defense");
    i32 mattack = in.I32("mattack");
    i32 mdefense = in.I32("mdefense");
    i32 evasion = in.I32("evasion");
    i32 critical = in.I32("critical");
    i32 slotCount = in.I32("slot_count");
    i32 initialRune = in.I32("initial_rune");

   private:
    static List<Attribute> Attributes(const Reader& in, const std::string& prefix);
  };

  explicit Recipe(const JsonDictionary& from = {});
  std::string recipeId = in.Str("recipe_id", "0");
  std::string equipmentId = in.Str("equipment_id", "0");
  std::string equipmentName = in.Str("equipment_name");
  i32 part = in.I32("part");  // as in `FacilityBuilding::Constants`
  std::string jobId = in.Str("job_id", "0");
  std::string description = in.Str("description");
  std::string iconId = in.Str("icon_id", "0");
  std::string imageId = in.Str("image_id", "0");
  i32 commonImaged = in.I32("common_imaged");
  i32 needMoney = in.I32("need_money");
  i32 needResource1 = in.I32("need_resource_1");
  i32 needResource2 = in.I32("need_resource_2");
  i32 needResource3 = in.I32("need_resource_3");
  i32 needResource4 = in.I32("need_resource_4");
  List<Parameter> levelParameters = in.Recs<Parameter>("level_parameters", Missing::Empty);
  // Holds two entries at most, and is an empty list when the first material is missing.
  List<Material> needMaterials = Materials(in);

 private:
  static List<Material> Materials(const Reader& in);
};

}  // namespace Korvath::Models
