#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/quest_stage.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/quest/target_rows.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// The targets of a stage: what can be reached, how far the player has come, and what that brings.
class TargetWindow : public Component {
 public:
  void Setup(const Models::QuestStage& stage);

 private:
  std::array<Ref<TargetModel>, 6> targets = scene["targets"];
  std::array<Ref<AchievementModel>, 3> achievements = scene["achievements"];
  std::array<Ref<Object>, 3> rankObjects = scene["rankObjects"];  // plum, bamboo, pine
  std::array<Ref<ui::Image>, 6> bars = scene["bars"];  // one for each target, in the colours of the ranks
  std::array<platform::SpritePtr, 3> barSprites = scene["barSprites"];
  Ref<Object> TargetDataObject = scene["TargetDataObject"];
  Ref<ui::Text> informationText = scene["informationText"];  // there is nothing to reach
};

// One thing that may be found in a stage.
class GetItemModel : public Component {
 public:
  void Setup(const Models::QuestStage::Drop& drop);

 private:
  Ref<SwitchableImage> treasure = scene["treasure"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> treasureNameText = scene["treasureNameText"];
  Ref<Object> compImage = scene["compImage"];  // owned already
  platform::SpritePtr rareSprite = scene["rareSprite"];
  platform::SpritePtr normalSprite = scene["normalSprite"];
};

class GetItemWindow : public Component {
 public:
  void Setup(const Models::QuestStage& stage);

 private:
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<GetItemModel> getItemPrefab = scene["getItemPrefab"];
  Ref<ui::Text> informationText = scene["informationText"];
};

// Stands beside every list of stages: what waits in the chosen one, and the way there.
class InformationWindow : public Component {
 public:
  Event<Shared<Models::QuestStage>> onClickFormationSelectEvent;

  void Setup(Shared<Models::QuestStage> stage);

  void OnCreated() override;

 private:
  void Open(const Object* panel);
  void Toggle(const Object& panel);
  bool IsReadOnly() const;
  void OnClickUnitButton();
  void OpenDeckSelect();
  Step RequestEnter();

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> properLevelText = scene["properLevelText"];
  Ref<ui::Text> detailText = scene["detailText"];
  Ref<ui::Button> targetButton = scene["targetButton"];
  Ref<ui::Button> getItemButton = scene["getItemButton"];
  Ref<ui::Button> unitButton = scene["unitButton"];
  Ref<ui::Text> closedText = scene["closedText"];  // what has to be done first
  Ref<TargetWindow> targetWindow = scene["targetWindow"];
  Ref<GetItemWindow> getItemWindow = scene["getItemWindow"];
  Shared<Models::QuestStage> info;
  StepHandle entering;
};

}  // namespace Korvath
