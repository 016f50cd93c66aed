#pragma once
#include "contexts/quest.h"
#include "quest/stage_window.h"
#include "widgets/figures/keyed_lwf.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/pointer/hover.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// A hero who has stories of his own.
class LoreCard : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  void Setup(const Shared<Models::Card>& card);

  void OnCreated() override;
  void OnHover(bool isOver) override { selectMark->SetActive(isOver); }

 private:
  Ref<Object> selectMark = scene["selectMark"];
  Ref<ui::Button> cardButton = scene["cardButton"];
  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<CardEffect> cardEffect = scene["cardEffect"];
  Ref<StatusBadge> badge = scene["badge"];  // new, or how far they are told
  Ref<VerticalText> charaNameText = scene["charaNameText"];
  Ref<ui::Text> lvText = scene["lvText"];
  Ref<TrustGuage> trustGuage = scene["trustGuage"];
};

class LoreCardListWindow : public Component {
 public:
  Event<Shared<Models::Card>> onClickCardEvent;

  void Setup(const List<Models::Card>& cards, i64 totalCardCount);
  void ChangeListPage(i64 cardId);

  void OnCreated() override;

 private:
  void SetSortFilterCard();

  Ref<ui::Text> charaCountText = scene["charaCountText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<LoreCard> cardPrefab = scene["cardPrefab"];
  Template<Object> vacancyPrefab = scene["vacancyPrefab"];
  Ref<Object> informationText = scene["informationText"];
  List<Models::Card> cards, shown;
};

struct LoreStoryWindow : StageWindow {};

// The heroes' own stories: first who tells, then what.
class LoreMenuWindow : public Component {
 public:
  Step Setup(std::optional<QuestSelectMemory> memory);
  bool OnClickBack();  // false where there is no way back in here

 private:
  Step LoadCards();
  Step ChangeStory(Shared<Models::Card> hero);
  void ShowList();

  Ref<ui::Image> charaImage = scene["charaImage"];
  platform::SpritePtr topCharaImage = scene["topCharaImage"];
  Ref<LoreCardListWindow> listWindow = scene["listWindow"];
  Ref<LoreStoryWindow> storyWindow = scene["storyWindow"];
  List<Models::Card> cards;  // the one who is fondest of the player, of each kind
  StepHandle changing;
};

}  // namespace Korvath
