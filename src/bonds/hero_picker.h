#pragma once
#include "records/card.h"
#include "stage/view_base.h"
#include "widgets/figures/ui_character.h"
#include "widgets/heroes/info_tab.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// All heroes, of whom one is chosen: he stands beside the list, with a short account of him.
class HeroPicker : public ViewBase {
 protected:
  void Begin(std::string_view saveKey);
  void ShowHeroes(const List<Models::Card>& heroes);  // others, or the same ones anew
  void Select(const Shared<Models::Card>& hero);      // nothing: nobody
  void TurnToChosen();
  Ref<CardIcon1> ChosenIcon() const;  // nothing where a filter hides him, or while he is far away
  bool IsChosen(const Models::Card& hero) const {
    return selectCardInfo && selectCardInfo->cardSeqId == hero.cardSeqId;
  }

  virtual void OnPressed(const Shared<Models::Card>& hero) = 0;  // spirits too
  virtual void OnChosen() {}                                     // selectCardInfo is there to be shown
  virtual i64 CountHeroes() const;                               // of whom there may be so many

  Shared<Models::Card> selectCardInfo;
  List<Models::Card> allCardList;
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> backButton = scene["backButton"];

 private:
  void ShowList();
  void SetUpCard(const Ref<CardIcon1>& icon, int index);
  void ShowChosen(bool shown);
  int ChosenIndex() const;  // in what is shown; -1: nobody

  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  Ref<Object> nobodyText = scene["nobodyText"];
  Ref<AllUnitInfoTabView> allUnitInfoTabView = scene["allUnitInfoTabView"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardCountText = scene["cardCountText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CardIcon1> cardIconPrefab = scene["cardIconPrefab"];
  Template<Object> emptyCardIconPrefab = scene["emptyCardIconPrefab"];
  List<Models::Card> shownCards = List<Models::Card>::Of();
  std::vector<Ref<CardIcon1>> cardIconList;  // of these; nothing for who is still far away
};

}  // namespace Korvath
