/*
 * Describes a piece of equipment with its stats, its runes and the hero it belongs to, all read
 * from one JSON object during construction. The elemental values come from the Elements base and
 * are read from the same object, so their keys sit beside the ones here.
 */
#pragma once
#include "core/model.h"
#include "records/skill.h"

namespace Korvath::Models {

// A forward declaration is enough for the shared pointers below; code that looks inside the hero
// must include the card header itself.
struct Card;

// One piece of equipment.
struct Equipments : Elements {
  struct Constants {
    // Slots and types are separate numberings that agree only up to armor: accessories have two
    // slots, 2 and 3, but the single type 2.
    static constexpr i64 PartSlotWeapon = 0, PartSlotArmor = 1, PartSlotAccessory1 = 2,
                         PartSlotAccessory2 = 3;
    static constexpr i64 PartTypeWeapon = 0, PartTypeArmor = 1, PartTypeAccessory = 2;
  };

  explicit Equipments(const JsonDictionary& from = {});

  i64 userId = in.I64("user_id");
  i64 equipmentSeqId = in.I64("equipment_seq_id");
  i64 equipmentId = in.I64("equipment_id");
  std::string equipmentName = in.Str("equipment_name");
  std::string equipmentLevelName = in.Str("equipment_level_name");
  i32 equipmentLevel = in.I32("equipment_level");
  // Falls back to 1, unlike the other numbers here, which name no fallback.
  i32 maxLevel = in.I32("max_level", 1);
  i64 cardId = in.I64("card_id");
  i64 rarity = in.I64("rarity");
  i64 attack = in.I64("attack");
  i64 defense = in.I64("defense");
  i64 mattack = in.I64("mattack");
  i64 mdefense = in.I64("mdefense");
  i64 evasion = in.I64("evasion");
  i64 critical = in.I64("critical");
  i64 hp = in.I64("hp");
  i64 str = in.I64("str");
  i64 inte = in.I64("inte");
  i64 vit = in.I64("vit");
  i64 dex = in.I64("dex");
  i64 agi = in.I64("agi");
  i64 luk = in.I64("luk");
  i64 partType = in.I64("part_type");
  i64 partSlot = in.I64("part_slot");
  i32 slotCount = in.I32("slot_count");
  i64 job_id = in.I64("job_id");
  i64 cardSeqId = in.I64("card_seq_id");
  std::string description = in.Str("description");
  i64 equipmentType = in.I64("equipment_type");
  i64 iconId = in.I64("icon_id");
  // Text, although iconId just above is a number.
  std::string imageId = in.Str("image_id");
  i64 commonImaged = in.I64("common_imaged");
  i64 favoriteNum = in.I64("favorite_number");
  i64 price = in.I64("price");
  bool newFlg = in.Flag("new");
  Shared<Card> card = in.Rec<Card>("card");  // the hero wearing it
  List<Rune> runeList = in.Recs<Rune>("runes", Missing::Empty);
  Shared<Card> simulateCard = in.Rec<Card>("simulate_card");  // the hero as it would be with the piece
};

}  // namespace Korvath::Models
