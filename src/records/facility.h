/*
 * Turns the server's answers about the town's buildings into typed records. The Model base is
 * built from the dictionary before the members are, so their initializers can pull values out of
 * `in` by key, in the order of declaration. A building keeps its parts behind Shared pointers, and
 * several kinds of building add their own data to that base. The garden, pavilion and smithy have
 * setters for the lists they add, because no initializer reads those. FacilityInfo gathers one
 * record for each building of the town view.
 */
#pragma once
#include "records/card.h"
#include "records/recipe.h"

namespace Korvath::Models {

// One building of the town.
struct FacilityBuilding : Model {
  // Plain i32 values and not enums, so a status field keeps whatever number arrives, even one that
  // has no name here.
  struct Constants {
    // What can be finished early.
    static constexpr i32 SkipTypeLvUp = 1, SkipTypeOniwaban = 2, SkipTypeGarden = 3, SkipTypeSoul = 4,
                         SkipTypeEquipment = 5, SkipTypeJewel = 6, SkipTypeExpedition = 7;
    static constexpr i32 PurchaseTypeAssignExpand = 1, PurchaseTypeAddNursery = 2, PurchaseTypeAddBed = 3,
                         PurchaseTypeBedSilver = 4, PurchaseTypeBedGold = 5, PurchaseTypeStrage = 6,
                         PurchaseTypeRepair = 7;
    // Free is 0, which is also what a default Bed starts with. Locked is below it, so a test for
    // "not 0" catches locked beds along with busy ones.
    static constexpr i32 StatusBedLock = -1, StatusBedFree = 0, StatusBedRecovery = 1,
                         StatusBedCompletion = 2;
    // The types count from 0, so TYpeEquipmentMax is the number of types, 3, and no type itself.
    static constexpr i32 TypeEquipmentWeapon = 0, TypeEquipmentProtector = 1, TypeEquipmentAccessory = 2,
                         TYpeEquipmentMax = 3;
    // Levels begin at 1. A Bed or a maxBedLevel that was not set yet holds 0, which is none of
    // these.
    static constexpr i32 BedLevelNormal = 1, BedLevelSilver = 2, BedLevelGold = 3;
    static constexpr i32 RoomStatusFree = 0, RoomStatusRecovery = 1, RoomStatusCompletion = 2;
    static constexpr i32 StatusGardenAnimationDefault = 0, StatusGardenAnimationValentine = 1;
  };

  // The level that the building has now. `in` covers the nested object alone, so "level" here and
  // "level" in Next are separate values.
  struct Current : Model {
    using Model::Model;
    i32 level = in.I32("level");
    // Kept as text, so compare it with "1" and not with 1. An absent key gives "0", which is
    // neither of the two states.
    std::string state = in.Str("state", "0");  // 1 while the level rises, 2 while keepers are out
    std::string needTime = in.Str("need_time");
    std::string restTime = in.Str("rest_time");
    i32 skipMagic = in.I32("skip_magic");
    // The second argument is the fallback for an absent key: without "max_level" the highest level
    // is 1.
    i32 maxLevel = in.I32("max_level", 1);
    std::string name = in.Str("name");
    std::string description = in.Str("description");
    std::string descriptionLvup = in.Str("description_lvup");
    std::string abilityText = in.Str("ability_text");
    std::string abilityText2 = in.Str("ability_text_2");
    i32 assignCapacity = in.I32("assign_capacity");
    i32 guardCapacity = in.I32("guard_capacity");
    i32 strategyPointIfLevelupCompleted = in.I32("strategy_point_if_levelup_completedcapacity");
    i32 fullSpecFlg = in.I32("full_spec_flg");
    platform::DateTime completeAt = in.Time("complete_at");
  };

  // The next level and what it costs.
  struct Next : Model {
    using Model::Model;
    i32 level = in.I32("level");
    i32 needCompanyLevel = in.I32("need_company_level");
    // Money is 64 bits wide and the resources are 32, so a total over both has to be counted in
    // i64.
    i64 needMoney = in.I64("need_money");
    i32 needResource1 = in.I32("need_resource_1");
    i32 needResource2 = in.I32("need_resource_2");
    i32 needResource3 = in.I32("need_resource_3");
    i32 needResource4 = in.I32("need_resource_4");
    // No material is written as the text "0", not as an empty one.
    std::string needMaterialId = in.Str("need_material_id", "0");
    std::string needMaterialName = in.Str("need_material_name", "0");
    i32 materialQuantity = in.I32("material_quantity");
    i32 materialOwned = in.I32("material_owned");
    std::string materialFound = in.Str("material_found");  // where there is more of it
    std::string materialIconId = in.Str("material_icon_id", "0");
    std::string needTime = in.Str("need_time");
    std::string ability = in.Str("ability");
  };

  // The heroes assigned to the building, how many it takes and what one more place costs in magic.
  struct Assign : Model {
    using Model::Model;
    // AlwaysEmpty asks for an empty list when the key is missing, so a loop over the heroes needs
    // no special case.
    List<Card> assignCards = in.Recs<Card>("assign_cards", Missing::AlwaysEmpty);
    std::string ability = in.Str("ability");
    i32 assignCapacity = in.I32("assign_capacity", 1);
    i32 needMagicNextAssignCapacity = in.I32("need_magic_next_assign_capacity", 1);
  };

  // The keepers.
  struct Guard : Model {
    using Model::Model;
    List<Card> guardCards = in.Recs<Card>("guard_cards", Missing::AlwaysEmpty);
    std::string ability = in.Str("ability");
  };

  // The same six numbers twice, first for cards and then for decks: highest capacity, highest
  // number of expansions, both as they are now, the price in magic and the updated capacity.
  struct StrategyData : Model {
    using Model::Model;
    i32 strategyPoint = in.I32("strategy_point");
    i32 maxExpandableCardCapacity = in.I32("max_expandable_card_capacity");
    i32 maxExpandableCardTimes = in.I32("max_expandable_card_times");
    i32 nowExpandedCardCapacity = in.I32("now_expanded_card_capacity");
    i32 nowExpandedCardTimes = in.I32("now_expanded_card_times");
    i32 needMagicExpandCard = in.I32("need_magic_expand_card");
    i32 updateCardCapacity = in.I32("update_card_capacity");
    i32 maxExpandableDeckCapacity = in.I32("max_expandable_deck_capacity");
    i32 maxExpandableDeckTimes = in.I32("max_expandable_deck_times");
    i32 nowExpandedDeckCapacity = in.I32("now_expanded_deck_capacity");
    i32 nowExpandedDeckTimes = in.I32("now_expanded_deck_times");
    i32 needMagicExpandDeck = in.I32("need_magic_expand_deck");
    i32 updateDeckCapacity = in.I32("update_deck_capacity");
  };

  struct PavilionData : Model {
    using Model::Model;
    bool roomCompleted = in.Flag("room_completed");
  };

  // Without an argument the dictionary is empty and the fields take their fallbacks. Being
  // explicit keeps a dictionary from turning into a building unnoticed.
  explicit FacilityBuilding(const JsonDictionary& from = {});
  // Takes over the id and the shared parts of another building, all but `pavilionData`.
  void CopyData(const FacilityBuilding& building);
  void UpdateStrategy(const JsonDictionary& from);

  std::string buildingId = in.Str("building_id");
  // With When::Object a value that is no object gives no record, so check these pointers before
  // use.
  Shared<Current> current = in.Rec<Current>("current", When::Object);
  Shared<Next> next = in.Rec<Next>("next", When::Object);
  Shared<Assign> assign = in.Rec<Assign>("assign", When::Object);
  Shared<Guard> guard = in.Rec<Guard>("guard", When::Object);
  Shared<StrategyData> strategyData = in.Rec<StrategyData>("strategy_data", When::Object);
  Shared<PavilionData> pavilionData = in.Rec<PavilionData>("pavilion_data", When::Object);
};

// Seedbeds and seeds come as two collections of rows, one for each setter. Until then a garden has
// only what any building has.
struct FacilityGarden : FacilityBuilding {
  struct FinishItem : Model {
    using Model::Model;
    std::string itemId = in.Str("item_id", "0");
    std::string itemName = in.Str("item_name");
    std::string description = in.Str("description", "0");
    std::string iconId = in.Str("icon_id", "0");
  };

  struct Seedbed : Model {
    using Model::Model;
    i32 seedbedNumber = in.I32("seedbed_number");
    // A row without a state counts as locked. A fallback of 0 would offer the bed as empty.
    i32 seedbedState = in.I32("seedbed_state", -1);  // -1 locked, 0 empty, 1 growing, 2 ready for the harvest
    // The fallback is 1, so the flag is true unless the server sends a zero.
    bool emissionFlg = in.NotZero("emission_flg", 1);
    i32 workState = in.I32("work_state");
    std::string seedItemId = in.Str("seed_item_id", "0");
    std::string finishItemId = in.Str("finish_item_id", "0");
    std::string imageId = in.Str("image_id", "0");
    // An absent quantity means one piece of the harvest, unlike the quantity of a Seed, which has
    // no such fallback.
    i32 quantity = in.I32("quantity", 1);
    std::string itemName = in.Str("item_name");
    std::string iconId = in.Str("icon_id", "0");
    platform::DateTime completeAt = in.Time("complete_at");
    i64 needTime = in.I64("need_time");
    i32 restTime = in.I32("rest_time");
    Shared<FinishItem> finishItem = in.Rec<FinishItem>("finish_item", When::Object);
    i32 animationStatus = in.I32("animation_status");
  };

  struct Seed : Model {
    using Model::Model;
    std::string itemId = in.Str("item_id", "0");
    std::string itemName = in.Str("item_name");
    std::string description = in.Str("description");
    std::string iconId = in.Str("icon_id", "0");
    i32 quantity = in.I32("quantity");
    i64 needTime = in.I64("need_time");
  };

  explicit FacilityGarden(const JsonDictionary& from = {});
  // Starts from the general record of the building, which knows nothing of seedbeds or seeds.
  explicit FacilityGarden(const FacilityBuilding& building);
  void setSeedbeds(const JsonCollection& rows);
  void setSeeds(const JsonCollection& rows);

  List<Seedbed> seedbeds;
  List<Seed> seeds;
};

// Where heroes rest in pairs.
struct FacilityPavilion : FacilityBuilding {
  // Not a Model: a bed has no dictionary of its own but is picked out of its room's reader by
  // number, and it keeps no reader afterwards.
  struct Bed {
    Bed() = default;
    Bed(const Reader& room, i32 number);
    i32 bedNumber = 0;
    i32 bedStatus = 0;
    i32 bedLevel = 0;
    std::string bedName;
    std::string bedImageId;
    std::string cardSeqId;
    i32 needTime = 0;
    platform::DateTime completeAt;
    Shared<Card> card;
  };

  struct Room : Model {
    explicit Room(const JsonDictionary& from = {});
    void SetRoomData(const JsonDictionary& from);
    i32 roomNumber = in.I32("room_number");
    i32 bedsCount = in.I32("beds_count");  // `beds` holds two all the same
    i32 restTime = in.I32("rest_time");
    // From here on the members start with fixed values and not from keys: a new room is free, has
    // no completion time and holds no beds.
    i32 roomStatus = Constants::RoomStatusFree;
    platform::DateTime complete_at;
    List<Bed> beds = List<Bed>::Of();
  };

  // What a recovery of souls would cost.
  struct Recovery : Model {
    using Model::Model;
    i32 needResource1 = in.I32("need_resource_1");
    i32 needResource2 = in.I32("need_resource_2");
    i32 needResource3 = in.I32("need_resource_3");
    i32 needResource4 = in.I32("need_resource_4");
    i32 needTime = in.I32("need_time");
  };

  explicit FacilityPavilion(const JsonDictionary& from = {});
  explicit FacilityPavilion(const FacilityBuilding& building);
  void setRooms(const JsonDictionary& from);

  i32 maxBedLevel = 0;
  List<Room> rooms;
  // No initializer fills it, so check that there is a cost before showing one.
  Shared<Recovery> recovery;
};

// One collection of rows brings the recipes, which are kept in three lists that match the three
// equipment types in Constants.
struct FacilitySmithy : FacilityBuilding {
  explicit FacilitySmithy(const JsonDictionary& from = {});
  explicit FacilitySmithy(const FacilityBuilding& building);
  void setRecipes(const JsonCollection& rows);

  List<Recipe> weaponRecipes;
  List<Recipe> protectorRecipes;
  List<Recipe> accessoryRecipes;
};

// Adds only a type of its own. The inherited constructor takes a dictionary; unlike the garden, it
// cannot be made from a FacilityBuilding.
struct FacilityStorage : FacilityBuilding {
  using FacilityBuilding::FacilityBuilding;
};

// FacilityInfo creates its worship as a plain FacilityBuilding, so a cast of that one to this type
// fails.
struct FacilityWorship : FacilityBuilding {
  using FacilityBuilding::FacilityBuilding;
};

// All buildings at a glance.
struct FacilityInfo : Model {
  explicit FacilityInfo(const JsonDictionary& from = {});
  // Needs no type of its own, since the base already carries strategyData.
  Shared<FacilityBuilding> strategy = in.Rec<FacilityBuilding>("strategy");
  Shared<FacilitySmithy> smithy = in.Rec<FacilitySmithy>("smithy");
  Shared<FacilityGarden> garden = in.Rec<FacilityGarden>("garden");
  Shared<FacilityPavilion> pavilion = in.Rec<FacilityPavilion>("pavilion");
  Shared<FacilityStorage> storage = in.Rec<FacilityStorage>("storage");
  // No answer describes these two.
  Shared<FacilityBuilding> worship = New<FacilityBuilding>(JsonDictionary::Of({{"building_id", "worship"}}));
  // Only the id is given, so the other fields hold what an absent key yields. Do not take their
  // level or costs for real ones.
  Shared<FacilityBuilding> history = New<FacilityBuilding>(JsonDictionary::Of({{"building_id", "history"}}));
};

}  // namespace Korvath::Models
