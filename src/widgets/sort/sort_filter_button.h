#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/heroes/marks.h"
#include "widgets/sort/sort_filter_view.h"

namespace Korvath {

// Orders and narrows a list. It shows how, opens the popup that changes it, and tells its screen.
//
//   Ref<SortFilterButton> sortButton = scene["sortButton"];
//   sortButton->RestoreCard(SaveDataKeys::SelectFilterSortCardAllUnit, {this, [this] { ShowHeroes(); }});
//   for (const auto& hero : sortButton->Arrange(box.cards)) …
class SortFilterButton : public Component {
 public:
  using View = SortFilterView;

  // As the player left it. A value that the list's catalogue does not know becomes the list's default. What
  // the player changes is stored when the list is arranged anew.
  void RestoreCard(std::string_view key, Callback<void()> onChange,
                   View::CardShowConditionType conditions = {}, View::CardShowFilterType filters = {});
  void RestoreEquipment(std::string_view key, Callback<void()> onChange,
                        View::EquipmentShowFilterType filters = {});
  void RestoreItem(std::string_view key, Callback<void()> onChange, View::ItemShowConditionType conditions,
                   View::ItemShowFilterType filters);
  void RestoreStrategy(std::string_view key, Callback<void()> onChange);

  // Filtered and sorted; the setting is saved.
  List<Models::Card> Arrange(const List<Models::Card>& list);
  List<Models::Equipments> Arrange(const List<Models::Equipments>& list);
  List<Models::ItemBox> Arrange(const List<Models::ItemBox>& list);
  List<Models::Ornament> Arrange(const List<Models::Ornament>& list);
  List<Models::Strategy> Arrange(const List<Models::Strategy>& list);

  void SetupCard(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                 Callback<void()> onOrderChanged, View::CardShowConditionType conditions,
                 View::CardShowFilterType filters);
  void SetupEquipment(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                      Callback<void()> onOrderChanged, View::EquipmentShowConditionType conditions,
                      View::EquipmentShowFilterType filters);
  void SetupItem(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                 Callback<void()> onOrderChanged, View::ItemShowConditionType conditions,
                 View::ItemShowFilterType filters);
  void SetupStrategy(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                     Callback<void()> onOrderChanged, View::StrategyShowConditionType conditions,
                     View::StrategyShowFilterType filters);

  const Ref<ui::Button>& Button() const { return button; }
  const Ref<ui::Button>& OrderButton() const { return orderButton; }

  Callback<void()> OnSortFilterChanged, OnOrderChanged;
  Callback<void()> OnOpenSortFilter, OnCloseSortFilter;  // the popup has been asked for; it is gone

  void ChangeOrder();

 private:
  enum class Kind { Card, Equipment, Item, Strategy };

  void Restore(Kind kind, std::string_view key, std::size_t conditions, std::size_t filters);
  void Setup(Kind kind, i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
             Callback<void()> onOrderChanged);
  template <class Context, class Conditions, class Filters>
  void OpensWith(Conditions conditions, Filters filters);
  void Save() const;
  void Show();
  void ShowIcon(const Ref<SwitchableImage>& icon, i32 first, i32 last, i32 key);

  Ref<ui::Button> button = scene["button"];
  Ref<ui::Button> orderButton = scene["orderButton"];
  Ref<ui::Text> orderText = scene["orderText"];
  Ref<ui::Text> filterText = scene["filterText"];
  Ref<ui::Text> narrowText = scene["narrowText"];  // the filter: what it hides is easily taken for lost
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
  Ref<JobIcon> jobIcon = scene["jobIcon"];

  Kind kind = Kind::Card;
  std::string saveKey;
  i32 conditionType = 0, orderType = 0, filterType = 0;
};

}  // namespace Korvath
