#pragma once
#include "stage/view_base.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"
#include "widgets/ui_character.h"

namespace Korvath {

// All heroes, of whom one is chosen: he stands beside the list, with a short account of him.
class HeroPicker : public ViewBase {
 protected:
  void Begin(const List<Models::Card>& heroes, const Shared<Models::Card>& chosen, std::string_view saveKey);
  void ShowHeroes(const List<Models::Card>& heroes);  // others, or the same ones anew

  Shared<Models::Card> selectCardInfo;
  List<Models::Card> allCardList;
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> backButton = scene["backButton"];

 private:
  static constexpr int kPage = 8;

  void ShowList();
  void Select(const Shared<Models::Card>& hero);

  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<AllUnitInfoTabView> allUnitInfoTabView = scene["allUnitInfoTabView"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardCountText = scene["cardCountText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CardIcon1> cardIconPrefab = scene["cardIconPrefab"];
  Template<Object> emptyCardIconPrefab = scene["emptyCardIconPrefab"];
  std::vector<Ref<CardIcon1>> cardIconList;
};

}  // namespace Korvath
