/*
 * Describes one opening of the popup: the context carries the selected numbers in and brings the
 * decision back through callbacks. The opener fills the derived context of its list; the screen
 * casts back to that type to learn which catalogues to offer, and the two Show fields tell what to
 * leave out.
 */
#pragma once
#include "stage/view_base.h"
#include "widgets/sort/catalogues.h"

namespace Korvath {

// The popup in which a list's condition and filter are chosen.
struct SortFilterView {
  enum class CardShowConditionType : i32 { All, NotDeck, Lore, Gacha, Vote, LoreCollection };
  enum class CardShowFilterType : i32 { All, NotGeneration, Vote };
  enum class EquipmentShowConditionType : i32 { All };
  enum class EquipmentShowFilterType : i32 { All, NotJob, NotJobNotZero };
  enum class ItemShowConditionType : i32 { All, NotPrice };
  enum class ItemShowFilterType : i32 { All, None, Material, Supply, Ornament, Booster };
  enum class StrategyShowConditionType : i32 { All };
  enum class StrategyShowFilterType : i32 { All };

  struct ContextBase : Opens<"SortFilterView"> {
    Callback<void(i32 condition, i32 filter)> OnClose;
    Callback<void()> OnGone;  // however it ends
    i32 SelectedConditionType = 0, SelectedFilterType = 0;
  };
  // Some lists leave choices out.
  template <class ConditionType, class FilterType>
  struct Context : ContextBase {
    // Empty braces give the value zero, which is All in each of the enums above, so All has to
    // stay first.
    ConditionType ShowConditionType{};
    FilterType ShowFilterType{};
  };
  struct CardContext : Context<CardShowConditionType, CardShowFilterType> {};
  struct EquipmentContext : Context<EquipmentShowConditionType, EquipmentShowFilterType> {};
  struct ItemContext : Context<ItemShowConditionType, ItemShowFilterType> {};
  struct StrategyContext : Context<StrategyShowConditionType, StrategyShowFilterType> {};
};

}  // namespace Korvath
