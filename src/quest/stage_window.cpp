#include "quest/stage_window.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<StageButton> button;
const platform::Part<StageWindow> window;

}  // namespace

void StageButton::Setup(const Models::QuestStage& stage) {
  constexpr std::string_view kRanks[] = {"plum", "bamboo", "pine"};
  titleText->SetInputText(stage.questName);
  isClosed = !stage.opened;
  titleText->SetGrayScale(isClosed);
  if (!stage.opened) {
    button->image->sprite = closedSprite;
    button->SetPictures({.chosen = button->Pictures().chosen});
  }
  rank->object.SetActive(!stage.opened || stage.isNew || stage.rank >= 0);
  rank->ChangeTexture(!stage.opened ? "locked" : stage.isNew ? "new" : kRanks[std::clamp(stage.rank, 0, 2)]);
}

void StageWindow::OnCreated() {
  informationWindow->onClickFormationSelectEvent.Add(
      this, [this](const Shared<Models::QuestStage>& stage) { onClickFormationSelectEvent(stage); });
}

void StageWindow::Setup(const std::string& title, std::vector<Shared<Models::QuestStage>> stages,
                        int selected) {
  titleMainText->text = title;
  titleMainText->object.SetActive(!title.empty());
  this->stages = std::move(stages);
  scrollPager->AllChildDestroy();
  stageButtons.clear();
  for (const auto& stage : this->stages) {
    const int index = static_cast<int>(stageButtons.size());
    const Ref<StageButton>& added = stageButtons.emplace_back(stageButton.Create());
    scrollPager->SetChild(added->object);
    added->Setup(*stage);
    added->onClickEvent.Add(this, [this, index] {
      if (index == selectIndex) return;
      Select(index);
      onClickEvent(this->stages[index]);
    });
  }
  informationWindow->object.SetActive(!this->stages.empty());
  selectIndex = -1;
  if (!this->stages.empty()) Select(selected);
  scrollPager->SetIndex(selected);
  scrollPager->SetButtonFallNoShow();
}

void StageWindow::Select(int index) {
  if (selectIndex >= 0) stageButtons[selectIndex]->ChangeClickButton(false);
  selectIndex = index;
  stageButtons[index]->ChangeClickButton(true);
  informationWindow->Setup(stages[index]);
}

}  // namespace Korvath
