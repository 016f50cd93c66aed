/*
 * Holds the sort window for heroes and the contexts with which other choice views are opened,
 * along with the orders and filters of expeditions. A context carries the labels of a catalogue,
 * the numbers out of it that are offered, and whether an order can be chosen too; closeWindow
 * takes the chosen number and the order. The derived contexts differ only in these three things
 * and in the name of the view. The sort window works with the numbers of CardSort, which are not
 * those of SortCard.
 */
#pragma once
#include <span>

#include "platform/ui/button.h"
#include "stage/view_base.h"
#include "widgets/sort/catalogues.h"

namespace Korvath {

namespace Models {
// Named only inside List here, so the declaration will do.
struct ExpeditionModel;
}  // namespace Models

// Expeditions, too, have an order and filters.
struct SortExpedition {
  enum eConditionType : i32 { TypeDifficulty = 0 };
  enum eOrderType : i32 { TypeAscending = 0, TypeDescending };
  static constexpr std::array<std::string_view, 1> NameList = {"難易度"};

  // Empty for another condition, nothing for another order.
  static List<Models::ExpeditionModel> GetSortList(const List<Models::ExpeditionModel>& list,
                                                   i32 conditionType, i32 orderType);
};

struct FilterExpedition {
  // The numbers 1 to 4 are compared directly with an expedition's difficulty, so they have to
  // match it.
  enum eFilterType : i32 { TypeNone = 0, TypeEasy, TypeNormal, TypeDifficult, TypeVery };
  static constexpr std::array<std::string_view, 5> NameList = {"絞り込みなし", "難易度：易", "難易度：普",
                                                               "難易度：難", "難易度：極"};

  // Nothing passes a filter that is none.
  static List<Models::ExpeditionModel> GetFilter(const List<Models::ExpeditionModel>& list, i32 type);
};

// Heroes by the numbers of the sort window, which has its own.
struct CardSort {
  // Has the same values as SortCard's order, 0 and 1, and is passed on to it without translation.
  enum eSortOrder : i32 { ASCENDING, DESCENDING };
  // Two fewer than SortCard has: its TypeId and TypeDeck can't be reached by these numbers.
  static constexpr i32 GET = 0, Conditions = 30;

  // Nothing for numbers that say nothing.
  static List<Models::Card> GetCardSortList(const List<Models::Card>& list, i32 condition, i32 order);
};

struct CardFilter {
  // Entry 0 is only a label: as a type it gives an empty list, not all heroes. Entries 1 to 7 are
  // turned into FilterCard's numbers by adding 2, so their order must follow that enum.
  static constexpr std::array<std::string_view, 8> FilterName = {
      "▼絞り込みなし", "▼転身可能", "▼基本職", "▼上級職", "▼施錠あり", "▼施錠なし", "▼装備あり", "▼装備なし"};

  static List<Models::Card> GetFilterCard(const List<Models::Card>& list, i32 type);
};

// A button for each condition and order; the chosen ones are red.
class SortWindow : public Component {
 public:
  Event<i32, i32> onClickDecisionEvent;  // condition, order

  void Setup(i32 condition = CardSort::GET, i32 order = CardSort::ASCENDING);

  void OnCreated() override;

 private:
  static void Choose(const std::vector<Ref<ui::Button>>& among, i32& chosen, i32 next);

  // One button for each of the 30 conditions is asked for, so the scene and CardSort::Conditions
  // must be changed together.
  std::vector<Ref<ui::Button>> conditionButtons =
      scene.List<Ref<ui::Button>>("conditionButtons", CardSort::Conditions);
  // Two, as there are two orders, ascending at 0 and descending at 1.
  std::vector<Ref<ui::Button>> orderButtons = scene.List<Ref<ui::Button>>("orderButtons", 2);
  Ref<ui::Button> decisionButton = scene["decisionButton"];
  i32 selectCondition = CardSort::GET, selectOrder = CardSort::ASCENDING;
};

// Asks for one thing: how a list is ordered, or what it shows.
struct ListChoiceContext : ViewContext {
  ListChoiceContext(std::span<const std::string_view> labels, std::vector<i32> offered, bool hasOrder)
      : labels(labels), offered(std::move(offered)), hasOrder(hasOrder) {}

  // Only a view, it owns nothing: the labels must outlive the context. The static NameList arrays
  // handed in below do.
  std::span<const std::string_view> labels;  // of a catalogue, by its numbers
  // These are places in labels, not a count from zero of what is shown, so each must be smaller
  // than the number of labels.
  std::vector<i32> offered;
  bool hasOrder;
  // Both start at 0, which is the first entry of a catalogue and the ascending order.
  i32 chosen = 0, orderType = 0;
  Callback<void(i32 chosen, i32 orderType)> closeWindow;
};
// Offers 0 to 21, that is each condition but the last, TypeBase.
struct SortEquipmentsViewContext : Opens<"SortEquipmentsView", ListChoiceContext> {
  SortEquipmentsViewContext()
      : Opens(SortEquipments::NameList,
              {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18, 19, 20, 21}, true) {}
};
struct SortExpeditionViewContext : Opens<"SortExpeditionView", ListChoiceContext> {
  SortExpeditionViewContext() : Opens(SortExpedition::NameList, {0}, true) {}
};
// Materials can also be ordered by price, 1; the others only by when they were got and by
// quantity. TypeBase is not offered in either case.
struct SortItemViewContext : Opens<"SortItemView", ListChoiceContext> {
  explicit SortItemViewContext(bool isMaterial)
      : Opens(SortItem::NameList, isMaterial ? std::vector{0, 1, 2} : std::vector{0, 2}, true) {}
};
// The numbers are SortCard's own, not those of CardSort, and the level is listed first.
struct SortCardGachaViewContext : Opens<"SortCardGachaView", ListChoiceContext> {
  SortCardGachaViewContext()
      : Opens(SortCard::NameList,
              {SortCard::TypeLevel, SortCard::TypeGet, SortCard::TypeSyllabary, SortCard::TypeJob}, true) {}
};
// Stops at 10, IsNotEquipped; the four level filters, 11 to 14, are not offered.
struct FilterEquipmentsViewContext : Opens<"FilterEquipmentsView", ListChoiceContext> {
  FilterEquipmentsViewContext()
      : Opens(FilterEquipment::NameList, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, false) {}
};
struct FilterExpeditionViewContext : Opens<"FilterExpeditionView", ListChoiceContext> {
  FilterExpeditionViewContext() : Opens(FilterExpedition::NameList, {0, 1, 2, 3, 4}, false) {}
};
struct FilterItemViewContext : Opens<"FilterItemView", ListChoiceContext> {
  enum class eWindowType : i32 { TypeMaterial, TypeSupply, TypeFurniture, TypeBooster };
  explicit FilterItemViewContext(eWindowType type) : Opens(FilterItem::NameList, OfferedIn(type), false) {}
  // Each window offers 0, no filter, and its own stretch of FilterItem's numbers. The last line
  // serves TypeBooster and any other value, and numbers 17 to 20 are offered by none.
  static std::vector<i32> OfferedIn(eWindowType type) {
    if (type == eWindowType::TypeMaterial) return {0, 1, 2, 3, 4, 5, 6, 7};
    if (type == eWindowType::TypeSupply) return {0, 8, 9, 10};
    if (type == eWindowType::TypeFurniture) return {0, 11, 12, 13, 14};
    return {0, 15, 16};
  }
};
// Offers the whole catalogue, without an order.
struct FilterStrategyViewContext : Opens<"FilterStrategyView", ListChoiceContext> {
  FilterStrategyViewContext() : Opens(FilterStrategy::NameList, {0, 1, 2, 3, 4, 5, 6}, false) {}
};

}  // namespace Korvath
