#include "widgets/sort/sort_filter_view.h"

#include <span>

#include "platform/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/toggle.h"

namespace Korvath {

namespace {

using View = SortFilterView;
using Numbers = std::vector<i32>;

// What each kind of list leaves out.
Numbers Hidden(View::CardShowConditionType type) {
  using S = SortCard;
  switch (type) {
    case View::CardShowConditionType::All:
      return {S::TypeSyllabary};
    case View::CardShowConditionType::NotDeck:
      return {S::TypeSyllabary, S::TypeDeck};
    case View::CardShowConditionType::Lore:
      return {S::TypeGet, S::TypeSyllabary, S::TypeDeck};
    case View::CardShowConditionType::Gacha:
      return {S::TypeSyllabary, S::TypeTrust, S::TypeDeck};
    case View::CardShowConditionType::Vote:
      return {S::TypeGet, S::TypeLevel, S::TypeTrust, S::TypeDeck};
    case View::CardShowConditionType::LoreCollection:
      return {S::TypeGet, S::TypeSyllabary, S::TypeLevel, S::TypeTrust, S::TypeDeck};
    default:
      return {};
  }
}

Numbers Hidden(View::CardShowFilterType type) {
  using F = FilterCard;
  if (type == View::CardShowFilterType::All) return {F::Acquired};
  if (type == View::CardShowFilterType::NotGeneration)
    return {F::Generation_02, F::Generation_03, F::Acquired};
  return {};
}

Numbers Hidden(View::EquipmentShowFilterType type) {
  Numbers jobs = {1, 2, 3, 4, 5, 6, 7, 8};
  if (type == View::EquipmentShowFilterType::NotJob) return jobs;
  if (type != View::EquipmentShowFilterType::NotJobNotZero) return {};
  jobs.push_back(FilterEquipment::Level_00);
  return jobs;
}

Numbers Hidden(View::ItemShowConditionType type) {
  return type == View::ItemShowConditionType::NotPrice ? Numbers{SortItem::TypePrice} : Numbers{};
}

Numbers Hidden(View::ItemShowFilterType type) {
  using F = FilterItem;
  Numbers shown;
  switch (type) {
    case View::ItemShowFilterType::None:
      shown = {F::TypeNone};
      break;
    case View::ItemShowFilterType::Material:
      shown = {F::TypeNone,    F::TypeRenkin, F::TypeSeisei, F::TypeGift,
               F::TypeTenshin, F::TypeKokuin, F::MaterialEtc};
      break;
    case View::ItemShowFilterType::Supply:
      shown = {F::TypeNone, F::TypeSumi, F::TypeInko, F::TypeHaikeiEmaki, F::SupplyEtc};
      break;
    case View::ItemShowFilterType::Ornament:
      shown = {F::TypeNone, F::TypeSechi, F::TypeYuka, F::TypeUe, F::TypeMove};
      break;
    case View::ItemShowFilterType::Booster:
      shown = {F::TypeNone, F::TypeToumyou, F::TypeEtc, F::TypeFlashPoint};
      break;
    default:
      return {};
  }
  Numbers hidden;
  for (i32 number = 0; number < std::ssize(F::NameList); ++number) {
    if (std::ranges::find(shown, number) == shown.end()) hidden.push_back(number);
  }
  return hidden;
}

template <class Everything>
Numbers Hidden(Everything) {
  return {};
}

}  // namespace

// One column holds the conditions, the other the filters; each label of the catalogue becomes a button.
class SortFilterScreen : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = std::dynamic_pointer_cast<View::ContextBase>(event.Context());
    if (!Fill<View::CardContext>(SortCard::NameList, FilterCard::NameList) &&
        !Fill<View::EquipmentContext>(SortEquipments::NameList, FilterEquipment::NameList) &&
        !Fill<View::ItemContext>(SortItem::NameList, FilterItem::NameList)) {
      Fill<View::StrategyContext>(SortStrategy::NameList, FilterStrategy::NameList);
    }
    decideButton->OnPress(this, [this] { Decide(); });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    return {};
  }

  void OnViewWillRemove() override {
    if (context) context->OnGone();
  }

 private:
  struct Choice {
    i32 type;
    Ref<ui::Toggle> toggle;
  };
  using Choices = std::vector<Choice>;

  template <class Context>
  bool Fill(std::span<const std::string_view> conditions, std::span<const std::string_view> filters) {
    const auto own = std::dynamic_pointer_cast<Context>(context);
    if (!own) return false;
    sorts = Fill(sortToggleGroup, conditions, Hidden(own->ShowConditionType), own->SelectedConditionType);
    this->filters = Fill(filterToggleGroup, filters, Hidden(own->ShowFilterType), own->SelectedFilterType);
    return true;
  }

  // The chosen one counts also where it is left out.
  Choices Fill(const Ref<Object>& column, std::span<const std::string_view> labels, const Numbers& hidden,
               i32 selected) {
    Choices choices;
    for (i32 type = 0; type < std::ssize(labels); ++type) {
      const Ref<ui::Toggle> toggle = choicePrefab.Create(column.Get());
      toggle->text = labels[type];
      toggle->object.SetActive(std::ranges::find(hidden, type) == hidden.end());
      choices.push_back({type, toggle});
    }
    for (const Choice& choice : choices) {
      choice.toggle->SetOnSilently(choice.type == selected);
      choice.toggle->OnChange(
          this, [this, toggle = choice.toggle, column](bool on) { Choose(column, toggle, on); });
    }
    return choices;
  }

  // One of a column is always on.
  void Choose(const Ref<Object>& column, const Ref<ui::Toggle>& toggle, bool on) {
    if (!on) return toggle->SetOnSilently(true);
    for (const Choice& choice : column == sortToggleGroup ? sorts : filters) {
      if (choice.toggle != toggle) choice.toggle->SetOnSilently(false);
    }
  }

  static i32 Chosen(const Choices& choices, i32 otherwise) {
    const auto chosen =
        std::ranges::find_if(choices, [](const Choice& choice) { return choice.toggle->IsOn(); });
    return chosen == choices.end() ? otherwise : chosen->type;
  }

  void Decide() {
    const auto decided = context;
    const i32 condition = Chosen(sorts, decided->SelectedConditionType),
              filter = Chosen(filters, decided->SelectedFilterType);
    RemoveSelf();
    decided->OnClose(condition, filter);
  }

  Ref<ui::Button> decideButton = scene["decideButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<Object> sortToggleGroup = scene["sortToggleGroup"];
  Ref<Object> filterToggleGroup = scene["filterToggleGroup"];
  Template<ui::Toggle> choicePrefab = scene["choicePrefab"];

  std::shared_ptr<View::ContextBase> context;
  Choices sorts, filters;
};

namespace {

const platform::Screen<SortFilterScreen> screen("SortFilterView");

}  // namespace

}  // namespace Korvath
