#pragma once
#include "quest/quest_window.h"
#include "widgets/events/event_points_manager.h"

namespace Korvath {

// The tabs of the quest map: main quests, those of weekdays, and of festivals. Pressing the chosen tab leads
// back within it.
class MenuWindow : public Component {
 public:
  Event<Shared<Models::QuestStage>> changeMapEvent;
  Event<> onClickFormationSelectEvent;

  Step Setup(std::optional<QuestSelectMemory> memory);
  bool OnBackButtonClick() { return questWindow->OnClickReturnButton(); }
  void UseItem(const JsonObject& item);
  bool IsAtFestivals() const { return selectTabType == QuestRoad::Festival; }

  void OnCreated() override;

 private:
  void OnClickTabButton(int tab);
  void SetWindow(int tab, const std::optional<QuestSelectMemory>& memory);
  void UpdateTabs();
  Step GetEventQuests();
  void OpenQuestion(const Shared<Models::QuestPart>& part);
  Step OpenPart(Shared<Models::QuestPart> part);
  Step Loop();

  Ref<QuestWindow> questWindow = scene["questWindow"];
  Ref<EventPointsManager> eventPointsManager = scene["eventPointsManager"];  // beside the festivals
  std::array<Ref<ui::Button>, 3> tabs = scene["tabs"];
  std::array<Ref<Object>, 3> badges = scene["badges"];
  platform::SpritePtr backSign = scene["backSign"];
  Shared<Models::QuestInfo> questInfo;
  Shared<Models::WeekInfo> weekInfo;
  Shared<Models::FestivalInfo> festivalInfo;
  int selectTabType = 0;
  bool isTutorial = false;
  StepHandle timer;
};

}  // namespace Korvath
