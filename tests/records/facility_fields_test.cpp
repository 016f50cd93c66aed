/*
 * Lists the fields of the facility records with the JSON key and the default of each, and lets
 * FieldRows::Check try them. A row without a default expects 0, false, an empty text or nothing at
 * all, depending on the type of the member. Defaults apply when a key is missing or null in an
 * object that exists; a record made from no object has zeros and empty texts instead. Fields that
 * follow other rules are left to facility_test.cpp.
 */
#include <gtest/gtest.h>

#include "records/facility.h"
#include "records/field_rows.h"
#include "records/strategy.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(FacilityFields, ReadTheirOwnKeys) {
  {
    using R = FacilityBuilding;
    // Each pair of parentheses adds a row and returns the table, and nothing is tested before
    // Check. The member's type picks the overload and with it the kind of values to try, so
    // changing a type in the record changes the test too.
    Fields<R>()
      (&R::buildingId, "building_id")(&R::current, "current")(&R::next, "next")(&R::assign, "assign")
      (&R::guard, "guard")(&R::strategyData, "strategy_data")(&R::pavilionData, "pavilion_data").Check();
  }
  {
    using R = FacilityBuilding::Current;
    // A missing max_level is 1 and a missing state is the text "0", but a record made from nothing
    // has 0 and an empty text.
    Fields<R>()
      (&R::level, "level")(&R::state, "state", "0")(&R::needTime, "need_time")(&R::restTime, "rest_time")
      (&R::skipMagic, "skip_magic")(&R::maxLevel, "max_level", 1)(&R::name, "name")
      (&R::description, "description")(&R::descriptionLvup, "description_lvup")
      (&R::abilityText, "ability_text")(&R::abilityText2, "ability_text_2")
      (&R::assignCapacity, "assign_capacity")(&R::guardCapacity, "guard_capacity")
      (&R::strategyPointIfLevelupCompleted, "strategy_point_if_levelup_completedcapacity")
      (&R::fullSpecFlg, "full_spec_flg").Check();
  }
  {
    using R = FacilityBuilding::Next;
    // The material's ids and even its name default to the text "0", while prices and quantities
    // are plain numbers that default to 0.
    Fields<R>()
      (&R::level, "level")(&R::needCompanyLevel, "need_company_level")(&R::needMoney, "need_money")
      (&R::needResource1, "need_resource_1")(&R::needResource2, "need_resource_2")
      (&R::needResource3, "need_resource_3")(&R::needResource4, "need_resource_4")
      (&R::needMaterialId, "need_material_id", "0")(&R::needMaterialName, "need_material_name", "0")
      (&R::materialQuantity, "material_quantity")(&R::materialOwned, "material_owned")
      (&R::materialIconId, "material_icon_id", "0")(&R::needTime, "need_time")
      (&R::ability, "ability").Check();
  }
  {
    using R = FacilityBuilding::Assign;
    // AlwaysEmpty promises a list even in a record made from nothing, so code may loop over
    // assignCards without a null check. The two defaults of 1 do not hold there.
    Fields<R>()
      (&R::assignCards, "assign_cards", Missing::AlwaysEmpty)(&R::ability, "ability")
      (&R::assignCapacity, "assign_capacity", 1)
      (&R::needMagicNextAssignCapacity, "need_magic_next_assign_capacity", 1).Check();
  }
  {
    using R = FacilityBuilding::Guard;
    // An empty list shows as "0" and a missing one as "nothing", so Check can tell the two apart.
    Fields<R>()
      (&R::guardCards, "guard_cards", Missing::AlwaysEmpty)(&R::ability, "ability").Check();
  }
  {
    using R = FacilityBuilding::StrategyData;
    // Many keys differ only in card and deck or in capacity and times. Check sets one key at a
    // time, so a field that reads its neighbor's key keeps its default and fails.
    Fields<R>()
      (&R::strategyPoint, "strategy_point")(&R::maxExpandableCardCapacity, "max_expandable_card_capacity")
      (&R::maxExpandableCardTimes, "max_expandable_card_times")
      (&R::nowExpandedCardCapacity, "now_expanded_card_capacity")
      (&R::nowExpandedCardTimes, "now_expanded_card_times")
      (&R::needMagicExpandCard, "need_magic_expand_card")(&R::updateCardCapacity, "update_card_capacity")
      (&R::maxExpandableDeckCapacity, "max_expandable_deck_capacity")
      (&R::maxExpandableDeckTimes, "max_expandable_deck_times")
      (&R::nowExpandedDeckCapacity, "now_expanded_deck_capacity")
      (&R::nowExpandedDeckTimes, "now_expanded_deck_times")
      (&R::needMagicExpandDeck, "need_magic_expand_deck")
      (&R::updateDeckCapacity, "update_deck_capacity").Check();
  }
  {
    using R = FacilityBuilding::PavilionData;
    // Even a single row is worth a table: Check also feeds the record values of the wrong kind and
    // expects no exception.
    Fields<R>()
      (&R::roomCompleted, "room_completed").Check();
  }
  {
    using R = FacilityInfo;
    // These buildings are null without their key. Worship and history exist even then, with an id
    // of their own, so they cannot stand in this table and are tested in facility_test.cpp.
    Fields<R>()
      (&R::strategy, "strategy")(&R::smithy, "smithy")(&R::garden, "garden")(&R::pavilion, "pavilion")
      (&R::storage, "storage").Check();
  }
  {
    using R = FacilityGarden::Seedbed;
    // A missing state is -1, which keeps it apart from a real 0, and a missing quantity is 1. The
    // emission flag is not listed because it is true without its key, and no row for a truth value
    // here expects that.
    Fields<R>()
      (&R::seedbedNumber, "seedbed_number")(&R::seedbedState, "seedbed_state", -1)
      (&R::finishItem, "finish_item")(&R::workState, "work_state")(&R::seedItemId, "seed_item_id", "0")
      (&R::finishItemId, "finish_item_id", "0")(&R::imageId, "image_id", "0")(&R::quantity, "quantity", 1)
      (&R::itemName, "item_name")(&R::iconId, "icon_id", "0")(&R::needTime, "need_time")
      (&R::restTime, "rest_time")(&R::animationStatus, "animation_status").Check();
  }
  {
    using R = FacilityGarden::Seed;
    // Unlike in a seedbed, a missing quantity means 0 here.
    Fields<R>()
      (&R::itemId, "item_id", "0")(&R::itemName, "item_name")(&R::description, "description")
      (&R::iconId, "icon_id", "0")(&R::quantity, "quantity")(&R::needTime, "need_time").Check();
  }
  {
    using R = FacilityGarden::FinishItem;
    // The description defaults to "0" here but to an empty text in Seed, so the rows cannot be
    // copied from one to the other.
    Fields<R>()
      (&R::itemId, "item_id", "0")(&R::itemName, "item_name")(&R::description, "description", "0")
      (&R::iconId, "icon_id", "0").Check();
  }
  {
    using R = FacilityPavilion::Room;
    // Only the plain fields are here. The beds and the room's status are put together from several
    // numbered keys.
    Fields<R>()
      (&R::roomNumber, "room_number")(&R::bedsCount, "beds_count")(&R::restTime, "rest_time").Check();
  }
  {
    using R = FacilityPavilion::Recovery;
    Fields<R>()
      (&R::needResource1, "need_resource_1")(&R::needResource2, "need_resource_2")
      (&R::needResource3, "need_resource_3")(&R::needResource4, "need_resource_4")
      (&R::needTime, "need_time").Check();
  }
  {
    using R = Recipe;
    // With Missing::Empty the list is empty when the key is missing, but null when there was no
    // object at all. The materials come from numbered keys and have a test of their own.
    Fields<R>()
      (&R::recipeId, "recipe_id", "0")(&R::equipmentId, "equipment_id", "0")
      (&R::equipmentName, "equipment_name")(&R::part, "part")(&R::jobId, "job_id", "0")
      (&R::description, "description")(&R::iconId, "icon_id", "0")(&R::imageId, "image_id", "0")
      (&R::commonImaged, "common_imaged")(&R::needMoney, "need_money")(&R::needResource1, "need_resource_1")
      (&R::needResource2, "need_resource_2")(&R::needResource3, "need_resource_3")
      (&R::needResource4, "need_resource_4")
      (&R::levelParameters, "level_parameters", Missing::Empty).Check();
  }
  {
    using R = Recipe::Parameter;
    // The attribute lists are left out, since they are gathered from many keys instead of one.
    Fields<R>()
      (&R::equipmentLevel, "equipment_level")(&R::hp, "hp")(&R::attack, "attack")(&R::defense, "defense")
      (&R::mattack, "mattack")(&R::mdefense, "mdefense")(&R::evasion, "evasion")(&R::critical, "critical")
      (&R::slotCount, "slot_count")(&R::initialRune, "initial_rune").Check();
  }
  {
    using R = Strategy;
    // Both numbers default to 1, so a strategy without a price in its answer costs one point, not
    // none.
    Fields<R>()
      (&R::strategyId, "strategy_id", "0")(&R::strategyName, "strategy_name")
      (&R::needPoint, "need_point", 1)(&R::strategyCategory, "strategy_category", 1)
      (&R::owned, "owned").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
