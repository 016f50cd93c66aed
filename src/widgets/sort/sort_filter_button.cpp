/*
 * Keeps how a list is sorted, ordered and filtered, stores it as one packed number and applies it
 * to the lists handed in. Restore unpacks the number into conditionType, orderType and filterType;
 * the matching setup then wires the two buttons and draws the state. One button opens a popup
 * whose answer sets condition and filter, the other flips the order, and both redraw before they
 * call the screen back. The number is saved in Arrange, not at the change itself. Setup has to run
 * before OpensWith, since it clears the handlers of the button.
 */
#include "widgets/sort/sort_filter_button.h"

#include <span>

#include "platform/objects/object_builder.h"
#include "services/save_data_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// A setting is one number: the order, ten times the condition, a thousand times the filter.
constexpr i32 kCondition = 10, kFilter = 1000;

const platform::Part<SortFilterButton> part;

// Indexed by Kind, so the entries stand in that enum's order. The same goes for FiltersOf and
// DefaultOf: a new kind needs an entry in all three.
std::span<const std::string_view> LabelsOf(int kind) {
  constexpr std::span<const std::string_view> labels[] = {SortCard::NameList, SortEquipments::NameList,
                                                          SortItem::NameList, SortStrategy::NameList};
  return labels[kind];
}

std::span<const std::string_view> FiltersOf(int kind) {
  constexpr std::span<const std::string_view> labels[] = {FilterCard::NameList, FilterEquipment::NameList,
                                                          FilterItem::NameList, FilterStrategy::NameList};
  return labels[kind];
}

// Packed like a saved setting: 220 unpacks to order 0, condition 22 and filter 0. Restore does not
// check these again, so each must name entries that its catalogue has.
i32 DefaultOf(int kind) {
  constexpr i32 defaults[] = {300, 220, 30, 0};
  return defaults[kind];
}

}  // namespace

void SortFilterButton::RestoreCard(std::string_view key, Callback<void()> onChange,
                                   View::CardShowConditionType conditions, View::CardShowFilterType filters) {
  // Has to come first, as it fills the three numbers that the next line passes on. There onChange
  // goes in twice, so a new order and a new condition or filter reach the same callback.
  Restore(Kind::Card, key, SortCard::NameList.size(), FilterCard::NameList.size());
  SetupCard(conditionType, orderType, filterType, onChange, onChange, conditions, filters);
}

void SortFilterButton::RestoreEquipment(std::string_view key, Callback<void()> onChange,
                                        View::EquipmentShowFilterType filters) {
  Restore(Kind::Equipment, key, SortEquipments::NameList.size(), FilterEquipment::NameList.size());
  SetupEquipment(conditionType, orderType, filterType, onChange, onChange, {}, filters);
}

void SortFilterButton::RestoreItem(std::string_view key, Callback<void()> onChange,
                                   View::ItemShowConditionType conditions, View::ItemShowFilterType filters) {
  Restore(Kind::Item, key, SortItem::NameList.size(), FilterItem::NameList.size());
  SetupItem(conditionType, orderType, filterType, onChange, onChange, conditions, filters);
}

void SortFilterButton::RestoreStrategy(std::string_view key, Callback<void()> onChange) {
  Restore(Kind::Strategy, key, SortStrategy::NameList.size(), FilterStrategy::NameList.size());
  SetupStrategy(conditionType, orderType, filterType, onChange, onChange, {}, {});
}

// Falls back as a whole: one number out of range discards the other two as well. Nothing is
// written here; a default that differs from the stored number replaces it at the next Arrange.
void SortFilterButton::Restore(Kind kind, std::string_view key, std::size_t conditions, std::size_t filters) {
  saveKey = key;
  const auto read = [&](i32 value) {
    orderType = value % kCondition;
    // The second term takes the filter's share away: 2031 gives 203 - 2 * 100 = 3, beside order 1
    // and filter 2. A condition therefore has to stay below 100.
    conditionType = value / kCondition - value / kFilter * (kFilter / kCondition);
    filterType = value / kFilter;
  };
  read(SaveDataService::Instance()->GetValue(key).As<i32>());
  const auto isIn = [](i32 value, std::size_t size) {
    // The sign is tested before the cast, which would turn a negative number into a huge one. A
    // negative setting gives negative parts, since / and % keep the sign.
    return value >= 0 && static_cast<std::size_t>(value) < size;
  };
  if (!isIn(orderType, 2) || !isIn(conditionType, conditions) || !isIn(filterType, filters))
    read(DefaultOf(static_cast<int>(kind)));
}

void SortFilterButton::Save() const {
  // Without a key, as after a direct SetupCard with no Restore before it, the setting lives only
  // in this object.
  if (saveKey.empty()) return;
  const i32 value = orderType + conditionType * kCondition + filterType * kFilter;
  const Ref<SaveDataService> settings = SaveDataService::Instance();
  // An unchanged number ends here, so arranging again with the same setting costs no write.
  if (settings->GetValue(saveKey).As<i32>() == value) return;
  settings->SetValue(saveKey, value);
  settings->Save();
}

// Filters first, so that only what is left gets sorted. A screen that answers a change without
// calling Arrange leaves the new setting unsaved.
List<Models::Card> SortFilterButton::Arrange(const List<Models::Card>& list) {
  Save();
  return SortCard::GetCardSortList(FilterCard::GetFilterCard(list, filterType), conditionType, orderType);
}

List<Models::Equipments> SortFilterButton::Arrange(const List<Models::Equipments>& list) {
  Save();
  return SortEquipments::GetEquipmentSortList(FilterEquipment::GetFilterList(list, filterType), conditionType,
                                              orderType);
}

List<Models::ItemBox> SortFilterButton::Arrange(const List<Models::ItemBox>& list) {
  Save();
  return SortItem::GetItemSortList(FilterItem::GetFilterItem(list, filterType), conditionType, orderType);
}

// Ornaments have no Kind of their own. Their numbers are read against the item catalogues, so the
// button is to be set up with RestoreItem or SetupItem.
List<Models::Ornament> SortFilterButton::Arrange(const List<Models::Ornament>& list) {
  Save();
  return SortItem::PalaceGetSortList(FilterItem::PalaceGetFilterList(list, filterType), conditionType,
                                     orderType);
}

List<Models::Strategy> SortFilterButton::Arrange(const List<Models::Strategy>& list) {
  Save();
  return SortStrategy::GetStrategySortList(FilterStrategy::GetFilterItem(list, filterType), conditionType,
                                           orderType);
}

void SortFilterButton::SetupCard(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                                 Callback<void()> onOrderChanged, View::CardShowConditionType conditions,
                                 View::CardShowFilterType filters) {
  Setup(Kind::Card, condition, order, filter, std::move(onSortFilterChanged), std::move(onOrderChanged));
  OpensWith<View::CardContext>(conditions, filters);
}

void SortFilterButton::SetupEquipment(i32 condition, i32 order, i32 filter,
                                      Callback<void()> onSortFilterChanged, Callback<void()> onOrderChanged,
                                      View::EquipmentShowConditionType conditions,
                                      View::EquipmentShowFilterType filters) {
  Setup(Kind::Equipment, condition, order, filter, std::move(onSortFilterChanged), std::move(onOrderChanged));
  OpensWith<View::EquipmentContext>(conditions, filters);
}

void SortFilterButton::SetupItem(i32 condition, i32 order, i32 filter, Callback<void()> onSortFilterChanged,
                                 Callback<void()> onOrderChanged, View::ItemShowConditionType conditions,
                                 View::ItemShowFilterType filters) {
  Setup(Kind::Item, condition, order, filter, std::move(onSortFilterChanged), std::move(onOrderChanged));
  OpensWith<View::ItemContext>(conditions, filters);
}

void SortFilterButton::SetupStrategy(i32 condition, i32 order, i32 filter,
                                     Callback<void()> onSortFilterChanged, Callback<void()> onOrderChanged,
                                     View::StrategyShowConditionType conditions,
                                     View::StrategyShowFilterType filters) {
  Setup(Kind::Strategy, condition, order, filter, std::move(onSortFilterChanged), std::move(onOrderChanged));
  OpensWith<View::StrategyContext>(conditions, filters);
}

// Leaves saveKey alone, so after a Restore the numbers given here are saved under that key too.
// They are not checked against the catalogue; Show copes with a condition or filter outside it.
void SortFilterButton::Setup(Kind ofList, i32 condition, i32 order, i32 filter,
                             Callback<void()> onSortFilterChanged, Callback<void()> onOrderChanged) {
  kind = ofList;
  conditionType = condition;
  orderType = order;
  filterType = filter;
  OnSortFilterChanged = std::move(onSortFilterChanged);
  OnOrderChanged = std::move(onOrderChanged);
  button->pressed.RemoveAll();  // a list may be set up anew
  // With the old handler left in, one press would flip the order twice and end where it began.
  orderButton->pressed.RemoveAll();
  orderButton->OnPress(this, [this] { ChangeOrder(); });
  Show();
}

// The context is made at the press and not at the setup, so it carries the numbers chosen by then.
// Context has to fit the kind given to Setup, because the popup picks its catalogues by that type.
template <class Context, class Conditions, class Filters>
void SortFilterButton::OpensWith(Conditions conditions, Filters filters) {
  button->OnPress(this, [this, conditions, filters] {
    const auto context = std::make_shared<Context>();
    context->ShowConditionType = conditions;
    context->ShowFilterType = filters;
    context->SelectedConditionType = conditionType;
    context->SelectedFilterType = filterType;
    context->OnGone = {this, [this] { OnCloseSortFilter(); }};
    context->OnClose = {this, [this](i32 condition, i32 filter) {
                          // Compared before the assignments below, after which the two sides would
                          // always be equal.
                          const bool isSame = condition == conditionType && filter == filterType;
                          conditionType = condition;
                          filterType = filter;
                          Show();
                          if (!isSame) OnSortFilterChanged();
                        }};
    ViewService::Instance()->AddView(context);
    OnOpenSortFilter();
  });
}

void SortFilterButton::ChangeOrder() {
  orderType = orderType == SortCard::TypeAscending ? SortCard::TypeDescending : SortCard::TypeAscending;
  Show();
  OnOrderChanged();
}

// Draws everything anew from kind and the three numbers, so it has to follow each change of them.
// A condition outside the catalogue leaves the old label standing; a filter outside it, or filter
// 0, hides narrowText.
void SortFilterButton::Show() {
  orderText->text = SortCard::OrderNameList[orderType == SortCard::TypeAscending ? 0 : 1];
  const auto labels = LabelsOf(static_cast<int>(kind));
  if (conditionType >= 0 && conditionType < std::ssize(labels)) filterText->text = labels[conditionType];
  const auto filters = FiltersOf(static_cast<int>(kind));
  narrowText->object.SetActive(filterType > 0 && filterType < std::ssize(filters));
  if (narrowText->object.IsActive()) narrowText->text = filters[filterType];
  const bool isCard = kind == Kind::Card;
  // The pair 1 and 0 is an empty range: no number is at least 1 and at most 0, so lists without
  // such filters hide the icon.
  ShowIcon(generationIcon, isCard ? FilterCard::Generation_02 : 1, isCard ? FilterCard::Generation_03 : 0, 2);
  ShowIcon(tribeIcon, isCard ? FilterCard::Tribe_01 : 1, isCard ? FilterCard::Tribe_03 : 0, 1);
  if (kind == Kind::Equipment) {
    // Equipment has job filters under numbers of its own; counting from 101 again gives them the
    // same keys as the jobs of cards.
    ShowIcon(jobIcon, FilterEquipment::TypeKenshi, FilterEquipment::TypeShinobi, 101);
  } else {
    ShowIcon(jobIcon, isCard ? FilterCard::Job_101 : 1, isCard ? FilterCard::Job_108 : 0, 101);
  }
}

// For the filters from the first to the last; the first has the key.
void SortFilterButton::ShowIcon(const Ref<SwitchableImage>& icon, i32 first, i32 last, i32 key) {
  const bool isShown = filterType >= first && filterType <= last;
  icon->object.SetActive(isShown);
  // Counts on from the first key: the second filter of a range with key 101 gives 1 + 101 = 102.
  // The filters of a range must therefore stand in the order of the icon's keys, without gaps.
  if (isShown) icon->ChangeTexture(std::int64_t{filterType - first + key});
}

}  // namespace Korvath
