#pragma once
#include "core/model.h"
#include "records/all_unit_card_type.h"
#include "widgets/buttons/buttons.h"
#include "widgets/growth/growth_widgets.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace Models {
struct Card;
struct CardBoxAll;
}  // namespace Models

// The heroes and crows of the player, of whom a few are chosen to be given away.
class CardChooser : public Component {
 public:
  static constexpr int kColumns = 4;

  Event<> onChange;  // of what is chosen

  // Without `keeper`, at most so many. What was chosen is forgotten.
  void Setup(const Shared<Models::CardBoxAll>& box, const Shared<Models::Card>& keeper,
             std::string_view saveKey, int most);
  const std::vector<Shared<Models::Card>>& Chosen() const { return chosen; }
  void Toggle(const Shared<Models::Card>& card);
  void ChangeTab(AllUnitCardType tab);
  // A place for one who is chosen: a press takes him back, and the tooltip tells of him.
  void Serve(const Ref<SynthesisSmallCard>& place, const Ref<SynthesisCardTooltip>& tooltip);

  static bool CanGo(const Models::Card& card);

  void OnCreated() override;

 private:
  int Find(const Models::Card& card) const;
  void ShowList();
  void ShowMarks();
  void ShowMark(const Ref<CardIcon2>& icon);
  void FillCard(int index);
  void EmptyCard(int index);
  void OpenCharacterDetail(const Shared<Models::Card>& card);
  void OnCloseInfoWindow(const List<Models::Card>& cards);

  Ref<TabRow> menuToggles = scene["menuToggles"];
  Ref<ui::Text> countText = scene["countText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPagerLimitMemory> scrollPager = scene["scrollPager"];
  Template<CardIcon2> cardTemplate = scene["cardTemplate"];
  Template<Object> emptyCardIconTemplate = scene["emptyCardIconTemplate"];

  Shared<Models::CardBoxAll> cardBoxAll;
  Shared<Models::Card> keeper;
  AllUnitCardType cardType = AllUnitCardType::Card;
  std::vector<Ref<CardIcon2>> icons;  // nothing for who is still far away
  std::vector<Shared<Models::Card>> chosen;
  int most = 0;
};

}  // namespace Korvath
