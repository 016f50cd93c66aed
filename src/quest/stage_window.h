#pragma once
#include "quest/information_window.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

// A plaque with a stage's name. Stages that are closed can be read about, but not chosen for a sortie.
class StageButton : public Component {
 public:
  Event<> onClickEvent;

  void Setup(const Models::QuestStage& stage);
  void ChangeClickButton(bool isClick) {
    button->isChosen = isClick;
    titleText->SetGrayScale(isClosed && !isClick);  // grey cannot be read on the colour of what is chosen
  }

  void OnCreated() override {
    button->OnPress(this, [this] { onClickEvent(); });
  }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<VerticalText> titleText = scene["titleText"];
  Ref<SwitchableImage> rank = scene["rank"];
  platform::SpritePtr closedSprite = scene["closedSprite"];
  bool isClosed = false;
};

// The stages of a chapter hang from a beam, the first on the right, and one of them is told about.
class StageWindow : public Component {
 public:
  Event<Shared<Models::QuestStage>> onClickEvent;
  Event<Shared<Models::QuestStage>> onClickFormationSelectEvent;

  void Setup(const std::string& title, std::vector<Shared<Models::QuestStage>> stages, int selected);

  void OnCreated() override;

 private:
  void Select(int index);

  Ref<ui::Text> titleMainText = scene["titleMainText"];
  Ref<ScrollQuestPager> scrollPager = scene["scrollPager"];
  Ref<InformationWindow> informationWindow = scene["informationWindow"];
  Template<StageButton> stageButton = scene["stageButton"];
  std::vector<Shared<Models::QuestStage>> stages;
  std::vector<Ref<StageButton>> stageButtons;
  int selectIndex = -1;
};

}  // namespace Korvath
