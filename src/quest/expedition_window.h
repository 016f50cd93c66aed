#pragma once
#include "contexts/expedition.h"
#include "core/time_helper.h"
#include "platform/objects/animator.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/expedition.h"
#include "widgets/buttons/buttons.h"
#include "widgets/figures/keyed_lwf.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/keyed_icons.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

// An expedition on offer: a plaque like those of stages.
class ExpeditionButton : public Component {
 public:
  Event<> onClickEvent;

  void Setup(const Models::ExpeditionModel& expedition);
  // The ship of this landing stage is out, with that deck; below 0 with another expedition.
  void SetExpeditionState(int deckIndex);
  void ChangeClickButton(bool isClick) { selectImage->SetActive(isClick); }

  void OnCreated() override {
    button->OnPress(this, [this] { onClickEvent(); });
  }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> selectImage = scene["selectImage"];  // seen on grey ones, too
  Ref<SwitchableImage> difficulty = scene["difficulty"];
  Ref<VerticalText> titleText = scene["titleText"];
  Ref<VerticalText> stateText = scene["stateText"];
  Ref<StatusBadge> badge = scene["badge"];
};

// A deck that is away, or a free place.
class ExpeditionCard : public Component {
 public:
  Event<> onClickEvent;

  void Setup(const Shared<Models::QuestExpedition::Status>& status);
  bool IsEnd() const { return status && end.Rest() == 0; }
  bool IsOut() const { return static_cast<bool>(status); }
  const Shared<Models::QuestExpedition::Status>& Status() const { return status; }
  i64 Rest() const { return end.Rest(); }
  void SetSelect(bool isSelect) { button->isChosen = isSelect; }

  void OnCreated() override {
    button->OnPress(this, [this] { onClickEvent(); });
  }
  void OnUpdate() override;

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> free = scene["free"];
  Ref<Object> content = scene["content"];
  Ref<ui::Image> charaImage = scene["charaImage"];
  Ref<CardEffect> cardEffect = scene["cardEffect"];
  Ref<SquadIcon> squadIcon = scene["squadIcon"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<ui::Text> soulText = scene["soulText"];
  Ref<ui::Text> lvText = scene["lvText"];
  Ref<ui::Text> stateText = scene["stateText"];
  Ref<ui::Text> timeText = scene["timeText"];
  Ref<Object> compObject = scene["compObject"];
  Shared<Models::QuestExpedition::Status> status;
  Countdown end;
};

// One thing that an expedition may bring; its name is read under the pointer.
class ExpeditionRewardModel : public Component, public HoverHandler {
 public:
  void Setup(i64 resource, i64 iconId, i64 quantity, const std::string& name);
  // Empty places up to that many.
  static void FillUp(const Template<ExpeditionRewardModel>& prefab, const Ref<Object>& row, int count);

  void OnCreated() override { itemOnFrame->SetActive(false); }
  void OnHover(bool isOver) override { itemOnFrame->SetActive(isOver && !nameText->text.empty()); }

 private:
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> getCountText = scene["getCountText"];
  Ref<Object> itemOnFrame = scene["itemOnFrame"];
  Ref<ui::Text> nameText = scene["nameText"];
  std::array<platform::SpritePtr, 4> resources = scene["resources"];
};

// Makes what its template holds, and plays it once.
class AnimatorObject : public Component {
 public:
  Step PlayAnimation();  // ends with it

 private:
  Template<platform::Animator> animatorPrefab = scene["animatorPrefab"];
};

// Four ships: what they could do, and what they are doing.
class ExpeditionMenuWindow : public Component {
 public:
  Step Setup();
  bool OnClickBack();  // true when it was for the detail

  void OnCreated() override;
  void OnUpdate() override;
  void OnPaused(bool paused) override;

 private:
  Step Update();
  void AskAnew(bool isBack);
  Step Refresh(bool isBack);
  void WithdrawQuestion();
  bool IsCounting() const;
  void Choose(int index);
  void ShowOffers();
  void ShowCards();
  void ShowDetail(const Shared<Models::ExpeditionModel>& expedition);
  void HideDetail();
  void OnClickCard(int index);
  void OpenDeckSelect(const Shared<Models::ExpeditionModel>& expedition, int deckIndex);
  Step Collect(Shared<Models::QuestExpedition::Status> status);
  Step FinishAtOnce();
  Step CallBack();
  void Take(const JsonCollection& running);
  void Show();

  Ref<TabRow> tabRow = scene["tabRow"];
  Ref<Object> takenText = scene["takenText"];  // why all that is on offer is grey
  Ref<ScrollQuestPager> scrollPager = scene["scrollPager"];
  Template<ExpeditionButton> expeditionButton = scene["expeditionButton"];
  Ref<Object> situation = scene["situation"];
  std::array<Ref<ExpeditionCard>, 4> cards = scene["cards"];
  Ref<ui::Button> stopButton = scene["stopButton"];
  Ref<ui::Button> immediateButton = scene["immediateButton"];
  Ref<Object> detail = scene["detail"];
  Ref<SwitchableImage> difficulty = scene["difficulty"];
  Ref<ui::Text> areaText = scene["areaText"];
  Ref<ui::Text> contentText = scene["contentText"];
  Ref<ui::Text> conditionText = scene["conditionText"];
  Ref<Object> greatContent = scene["greatContent"];
  Ref<Object> successContent = scene["successContent"];
  Template<ExpeditionRewardModel> rewardPrefab = scene["rewardPrefab"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<ui::Text> needTimeText = scene["needTimeText"];
  Ref<ui::Button> deckSelectButton = scene["deckSelectButton"];
  Ref<ui::Button> detailCloseButton = scene["detailCloseButton"];          // back to those who are out
  Ref<AnimatorObject> expeditionAnimation = scene["expeditionAnimation"];  // a ship comes home

  Shared<Models::QuestExpedition> questExpedition;
  std::vector<Ref<ExpeditionButton>> buttons;
  Shared<Models::ExpeditionModel> shown;
  int selectIndex = -1;
  bool wasCounting = false;
  StepHandle asking, collecting, refreshing;
};

}  // namespace Korvath
