/*
 * Builds the popups in which a list's condition, filter or order is chosen, and hands the choice
 * back through a context. On loading, a screen casts the context to the type it knows, makes the
 * toggles through Offer and sizes its window. The toggles alone hold the choice until Decide reads
 * them with Chosen, removes the view and calls the context back. Hidden tells which choices a kind
 * of list leaves out. SortWindow stands apart: it keeps the chosen numbers itself and shows them
 * by the colour of its buttons.
 */
#include "widgets/sort/sort_filter_view.h"

#include <span>

#include "platform/objects/scenes.h"
#include "platform/ui/arrange.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "widgets/shown/keyed_icons.h"
#include "widgets/sort/list_choice_view.h"

namespace Korvath {

namespace {

using View = SortFilterView;
using Numbers = std::vector<i32>;

// What each kind of list leaves out. Heroes stand by their job under one of two numbers; one is offered.
Numbers Hidden(View::CardShowConditionType type) {
  using S = SortCard;
  // TypeJob is in each of the six lists. The default is reached only by a value that has no name
  // in the enum, and then nothing is left out.
  switch (type) {
    case View::CardShowConditionType::All:
      return {S::TypeSyllabary, S::TypeJob};
    case View::CardShowConditionType::NotDeck:
      return {S::TypeSyllabary, S::TypeJob, S::TypeDeck};
    case View::CardShowConditionType::Lore:
      return {S::TypeJob, S::TypeGet, S::TypeSyllabary, S::TypeDeck};
    case View::CardShowConditionType::Gacha:
      return {S::TypeJob, S::TypeSyllabary, S::TypeTrust, S::TypeDeck};
    case View::CardShowConditionType::Vote:
      return {S::TypeJob, S::TypeGet, S::TypeLevel, S::TypeTrust, S::TypeDeck};
    case View::CardShowConditionType::LoreCollection:
      return {S::TypeJob, S::TypeGet, S::TypeSyllabary, S::TypeLevel, S::TypeTrust, S::TypeDeck};
    default:
      return {};
  }
}

Numbers Hidden(View::CardShowFilterType type) {
  using F = FilterCard;
  // Vote matches neither test and gets the empty list, so it offers Acquired as well.
  if (type == View::CardShowFilterType::All) return {F::Acquired};
  if (type == View::CardShowFilterType::NotGeneration)
    return {F::Generation_02, F::Generation_03, F::Acquired};
  return {};
}

// NotJob leaves out 1 to 8, NotJobNotZero also Level_00, and All nothing.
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

// Works the other way round: it names what stays and hides the rest of NameList. A number added to
// the catalogue is thus hidden in these lists until it is named here.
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
      // All ends here, before the rest is worked out; an empty shown would hide every choice.
      return {};
  }
  Numbers hidden;
  for (i32 number = 0; number < std::ssize(F::NameList); ++number) {
    if (std::ranges::find(shown, number) == shown.end()) hidden.push_back(number);
  }
  return hidden;
}

// Taken for types without an overload above, such as those of strategies, since an exact
// non-template match wins over it. A new type compiles without an overload of its own and hides
// nothing.
template <class Everything>
Numbers Hidden(Everything) {
  return {};
}

}  // namespace

// Choices of which one is always on.
class ChoosingView : public ViewBase {
 protected:
  struct Choice {
    i32 type;
    Ref<ui::Toggle> toggle;
  };
  using Choices = std::vector<Choice>;

  // Adds one choice to the group. The handler holds a reference to the vector, so it also reaches
  // choices offered later; the vector has to stay in place as long as its toggles, as the members
  // of the screens do. If selected is not among the offered types, no toggle is on at first.
  Ref<ui::Toggle> Offer(Choices& among, const Ref<Object>& place, i32 type, std::string_view label,
                        i32 selected) {
    const Ref<ui::Toggle> toggle = choicePrefab.Create(place.Get());
    toggle->text = label;
    toggle->SetOnSilently(type == selected);
    toggle->OnChange(this, [&among, toggle](bool on) {
      // A press on the chosen toggle would leave none on, so it is switched back. Doing this
      // silently matters for the others below: their handlers would otherwise see the change and
      // switch themselves on again.
      if (!on) toggle->SetOnSilently(true);
      for (const Choice& choice : among) {
        if (choice.toggle != toggle) choice.toggle->SetOnSilently(false);
      }
    });
    among.push_back({type, toggle});
    return toggle;
  }

  // With no toggle on, the number that came in goes back unchanged. That is so for an empty group,
  // or where the selected type was not offered and nothing was pressed.
  static i32 Chosen(const Choices& choices, i32 otherwise) {
    const auto chosen =
        std::ranges::find_if(choices, [](const Choice& choice) { return choice.toggle->IsOn(); });
    return chosen == choices.end() ? otherwise : chosen->type;
  }

  Ref<ui::Button> decideButton = scene["decideButton"];

 private:
  Template<ui::Toggle> choicePrefab = scene["choicePrefab"];
};

// One half holds the conditions, the other the filters. Leaving is deciding.
class SortFilterScreen : public ChoosingView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // A context of another type becomes null. Nothing is filled then, but the button is wired all
    // the same, and Decide just removes the view.
    context = std::dynamic_pointer_cast<View::ContextBase>(event.Context());
    decideButton->OnPress(this, [this] { Decide(); });
    using S = SortCard;
    using F = FilterCard;
    using E = SortEquipments;
    // Rows are matched by number alone. Generations and tribes share one row, so whatever the
    // catalogue holds between Generation_02 and Tribe_03 lands there too; numbers outside the rows
    // go among the words.
    const Half heroes = {filterToggleGroup,
                         {MarkedRow{F::Generation_02, F::Tribe_03, originToggleGroup},
                          MarkedRow{F::Job_101, F::Job_108, jobToggleGroup}}},
               gear = {filterToggleGroup,
                       {MarkedRow{FilterEquipment::TypeKenshi, FilterEquipment::TypeShinobi,
                                  jobToggleGroup}}},
               words = {sortToggleGroup, {}}, filterWords = {filterToggleGroup, {}};
    const auto elements = [this](i32 first, i32 last) {
      return Half{sortToggleGroup, {MarkedRow{first, last, elementToggleGroup}}};
    };
    // Each Fill returns false and adds nothing unless the context is of its type, so the chain
    // stops at the first that fits.
    if (!Fill<View::CardContext>(S::NameList, elements(S::TypeAttackFire, S::TypeDefenceDark), F::NameList,
                                 heroes) &&
        !Fill<View::EquipmentContext>(E::NameList, elements(E::TypeAttackFire, E::TypeDefenceDark),
                                      FilterEquipment::NameList, gear) &&
        !Fill<View::ItemContext>(SortItem::NameList, words, FilterItem::NameList, filterWords)) {
      Fill<View::StrategyContext>(SortStrategy::NameList, words, FilterStrategy::NameList, filterWords);
    }
    // Has to follow the filling, which puts the element conditions of heroes and equipment into
    // this group.
    const bool hasMarks = elementToggleGroup->ChildCount() > 0;
    elementRows->SetActive(hasMarks);
    if (!hasMarks) MakeSmall();
    // Choices are made in the order of their numbers, so the front one is filter 0.
    if (!filters.empty()) TakeTwoPlaces(filters.front().toggle->object);
    return {};
  }

  void OnViewWillRemove() override {
    if (context) context->OnGone();
  }

 private:
  // Choices that have a mark stand in rows of their own.
  struct MarkedRow {
    // Both ends belong to the row.
    i32 first, last;
    Ref<Object> place;
  };
  struct Half {
    Ref<Object> words;
    std::vector<MarkedRow> rows;
  };

  // The cast finds out the kind of list; the types of the two Show fields then select the
  // overloads of Hidden.
  template <class Context>
  bool Fill(std::span<const std::string_view> conditions, const Half& left,
            std::span<const std::string_view> labels, const Half& right) {
    const auto own = std::dynamic_pointer_cast<Context>(context);
    if (!own) return false;
    Fill(sorts, left, conditions, Hidden(own->ShowConditionType), own->SelectedConditionType);
    Fill(filters, right, labels, Hidden(own->ShowFilterType), own->SelectedFilterType);
    return true;
  }

  // The chosen one counts also where it is left out.
  void Fill(Choices& choices, const Half& half, std::span<const std::string_view> labels,
            const Numbers& hidden, i32 selected) {
    for (i32 type = 0; type < std::ssize(labels); ++type) {
      const auto row = std::ranges::find_if(
          half.rows, [type](const MarkedRow& each) { return type >= each.first && type <= each.last; });
      const bool isMarked = row != half.rows.end();
      const Ref<ui::Toggle> toggle =
          Offer(choices, isMarked ? row->place : half.words, type, labels[type], selected);
      if (isMarked) Mark(*toggle, row->place == elementToggleGroup);
      // A choice left out still has its toggle, merely inactive. If it is the selected one it
      // stays on, and Chosen returns it until another is pressed.
      toggle->object.SetActive(std::ranges::find(hidden, type) == hidden.end());
    }
  }

  // Short lists of choices, without marks: one column beside two.
  void MakeSmall() {
    constexpr platform::Vec2 kWindow{724, 376};
    Object& window = *filterHalf->Parent();
    // Measured before the window shrinks. From a window of 1000 by 600 this would be 276 by 224:
    // the right half moves 276 to the left and loses 224 in height.
    const platform::Vec2 less = window.Size() - kWindow;
    filterHalf->SetPosition(filterHalf->Position() - platform::Vec2{less.x, 0});
    filterHalf->SetSize(filterHalf->Size() - platform::Vec2{0, less.y});
    window.SetSize(kWindow);
    const auto widen = [](const Ref<Object>& group, int columns, float width) {
      const Ref<ui::Grid> grid = group->Get<ui::Grid>();
      grid->constraintCount = columns;
      grid->cellSize.x = width;
    };
    widen(sortToggleGroup, 1, 184);
    widen(filterToggleGroup, 2, 216);
  }

  // The first of them says most.
  void TakeTwoPlaces(Object& choice) {
    // Each new place moves to the front, so the one made last ends up first and this one second.
    // The grid keeps both cells free, while the choice, now a child of the first place, is no
    // longer laid out by the grid itself.
    Object::Make("place", filterToggleGroup.Get()).MoveFirst();
    Object& place = Object::Make("place", filterToggleGroup.Get());
    place.MoveFirst();
    choice.SetParent(&place);
    // Anchors reaching to 2 span two cell widths, and the size delta adds the gap between them:
    // cells of 216 with a gap of 8 would give 440. The offset of half that gap keeps the left edge
    // on the place's own if the pivot is centred.
    choice.SetAnchors({0, 0}, {2, 1});
    choice.SetSizeDelta({filterToggleGroup->Get<ui::Grid>()->spacing.x, 0});
    choice.SetPosition(choice.SizeDelta() * 0.5f);
  }

  // An element says all by its mark.
  void Mark(ui::Toggle& toggle, bool isElement) {
    const Ref<SwitchableImage> mark = markPrefab.Create(&toggle.object);
    // The label doubles as the key of the texture, so it may be cleared only after the mark and
    // the name have taken it.
    mark->ChangeTexture(toggle.text);
    if (isElement) {
      mark->object.SetPosition({0, 0});
    } else {
      markNamePrefab.Create(&toggle.object)->text = toggle.text;
    }
    toggle.text.clear();
  }

  void Decide() {
    // The copy keeps the context alive should removing the view destroy this object. For the same
    // reason the toggles are read before RemoveSelf, and no member is used after it.
    const auto decided = context;
    if (!decided) return RemoveSelf();
    const i32 condition = Chosen(sorts, decided->SelectedConditionType),
              filter = Chosen(filters, decided->SelectedFilterType);
    RemoveSelf();
    decided->OnClose(condition, filter);
  }

  Ref<Object> sortToggleGroup = scene["sortToggleGroup"];
  Ref<Object> elementRows = scene["elementRows"];
  Ref<Object> elementToggleGroup = scene["elementToggleGroup"];
  Ref<Object> filterHalf = scene["filterHalf"];
  Ref<Object> filterToggleGroup = scene["filterToggleGroup"];
  Ref<Object> originToggleGroup = scene["originToggleGroup"];
  Ref<Object> jobToggleGroup = scene["jobToggleGroup"];
  Template<SwitchableImage> markPrefab = scene["markPrefab"];
  Template<ui::Text> markNamePrefab = scene["markNamePrefab"];

  std::shared_ptr<View::ContextBase> context;
  Choices sorts, filters;
};

// One thing, and the order where that counts.
class ListChoiceView : public ChoosingView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = std::dynamic_pointer_cast<ListChoiceContext>(event.Context());
    decideButton->OnPress(this, [this] { Decide(); });
    if (!context) return {};
    titleText->text = context->hasOrder ? "並び替え" : "絞り込み";
    // Only offered numbers get a toggle here, unlike in SortFilterScreen. If the chosen one is
    // missing, none is on and Chosen gives it back. Each number is also an index into labels.
    for (const i32 type : context->offered)
      Offer(choices, buttonGrid, type, context->labels[type], context->chosen);
    // Without an order the group stays empty, and Decide returns orderType as it came.
    for (const i32 order : {SortCard::TypeAscending, SortCard::TypeDescending}) {
      if (context->hasOrder)
        Offer(orders, orderGrid, order, SortCard::OrderNameList[order], context->orderType);
    }
    Fit(static_cast<int>(context->offered.size()));
    return {};
  }

 private:
  // The window is as high as what it offers; a few choices get more room each.
  void Fit(int count) {
    constexpr int kFew = 12, kFewColumns = 3, kMostRows = 6;
    constexpr float kRow = 48, kFewWidth = 154, kOrder = 52;
    const Ref<ui::Grid> grid = buttonGrid->Get<ui::Grid>();
    // Longer lists keep the columns and the cell width that the scene gives the grid.
    if (count <= kFew) {
      grid->constraintCount = kFewColumns;
      grid->cellSize.x = kFewWidth;
    }
    // Rounds up: 7 choices in 3 columns make (7 + 2) / 3 = 3 rows, so less is 48 * 3 = 144, or 196
    // where there is no order. Beyond six rows the first term turns negative, and the window can
    // grow.
    const int rows = (count + grid->constraintCount - 1) / grid->constraintCount;
    const float less = kRow * static_cast<float>(kMostRows - rows) + (context->hasOrder ? 0 : kOrder);
    Object& window = *buttonGrid->Parent();
    window.SetSize(window.Size() - platform::Vec2{0, less});
  }
  void Decide() {
    const auto decided = context;
    if (!decided) return RemoveSelf();
    const i32 type = Chosen(choices, decided->chosen), order = Chosen(orders, decided->orderType);
    RemoveSelf();
    decided->closeWindow(type, order);
  }

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<Object> buttonGrid = scene["buttonGrid"];
  Ref<Object> orderGrid = scene["orderGrid"];

  std::shared_ptr<ListChoiceContext> context;
  Choices choices, orders;
};

void SortWindow::OnCreated() {
  // The index is captured by value, as the loop's variable is gone when a press comes.
  for (i32 each = 0; each < std::ssize(conditionButtons); ++each)
    conditionButtons[each]->OnPress(this, [this, each] { Choose(conditionButtons, selectCondition, each); });
  for (i32 each = 0; each < std::ssize(orderButtons); ++each)
    orderButtons[each]->OnPress(this, [this, each] { Choose(orderButtons, selectOrder, each); });
  decisionButton->OnPress(this, [this] { onClickDecisionEvent(selectCondition, selectOrder); });
}

void SortWindow::Setup(i32 condition, i32 order) {
  Choose(conditionButtons, selectCondition, condition);
  Choose(orderButtons, selectOrder, order);
}

// The old button turns black before the new one turns red, so choosing the same one again leaves
// it red. Both numbers must be indexes into among; at() throws std::out_of_range otherwise.
void SortWindow::Choose(const std::vector<Ref<ui::Button>>& among, i32& chosen, i32 next) {
  among.at(chosen)->image->color = {0, 0, 0, 1};
  chosen = next;
  among.at(chosen)->image->color = {1, 0, 0, 1};
}

namespace {

// The name is the one that ContextBase opens, so the two have to change together.
const platform::Screen<SortFilterScreen> screen("SortFilterView");
// Eight names share one class; title, choices and order come with the context.
const platform::Screen<ListChoiceView> sortEquipments("SortEquipmentsView"),
    sortExpedition("SortExpeditionView"), sortItem("SortItemView"), sortCardGacha("SortCardGachaView"),
    filterEquipments("FilterEquipmentsView"), filterExpedition("FilterExpeditionView"),
    filterItem("FilterItemView"), filterStrategy("FilterStrategyView");

}  // namespace

}  // namespace Korvath
