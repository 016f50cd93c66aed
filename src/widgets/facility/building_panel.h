#pragma once
#include "contexts/facility.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/facility/waiting.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

// A place for a hero who works: taken, free, or not yet bought.
class HeroPlace : public Component {
 public:
  enum State { Locked, Empty, Taken };
  Event<> onClickEvent;

  void Show(const Shared<Models::Card>& hero);  // nothing: free
  void Lock();
  void SetSelected(bool selected) { card->SetSelectFrameActive(selected); }
  void SetDone(bool isDone) { done->SetActive(isDone && state == Taken); }
  State GetState() const { return state; }
  const Shared<Models::Card>& Hero() const { return hero; }
  const Ref<CardIcon1>& Card() const { return card; }

  void OnCreated() override;

 private:
  void SetState(State next);

  Ref<ui::Button> button = scene["button"];
  Ref<Object> plus = scene["plus"];
  Ref<Object> lock = scene["lock"];
  Ref<CardIcon1> card = scene["card"];
  Ref<Object> done = scene["done"];
  State state = Empty;
  Shared<Models::Card> hero;
};

// What the garden and the smithy have in common: their level, the two keepers, and who works there.
class BuildingPanel : public Component {
 public:
  Step Load(std::string id);  // asks the server for the building
  const Shared<Models::FacilityBuilding>& Building() const { return building; }

  void OnCreated() override;
  void OnUpdate() override;
  void OnPaused(bool paused) override;

 private:
  void Show(const Shared<Models::FacilityBuilding>& next);
  void ShowLevel();
  void ShowKeepers();
  void ShowWorkers();
  void Act(Step (BuildingPanel::*step)());

  Step RaiseLevel();
  Step ChooseKeepers();
  Step FinishKeepers();  // at once, for beads
  Step StopKeepers();
  Step CompleteKeepers();  // they have come back
  Step ChooseWorkers();
  Step RemoveWorkers();
  void AskAnew(bool isBack);
  Step Refresh(bool isBack);

  Ref<ui::Text> lvText = scene["lvText"];
  Ref<ui::Text> abilityText = scene["abilityText"];
  Ref<ui::Button> lvUpButton = scene["lvUpButton"];
  Ref<ui::Text> infomationText = scene["infomationText"];  // what keeps the level
  Ref<Object> ready = scene["ready"];                      // the keepers are back
  std::array<Ref<HeroPlace>, 2> oniwabanCharas = scene["oniwabanCharas"];
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<ui::Button> compButton = scene["compButton"];
  Ref<ui::Button> stopButton = scene["stopButton"];
  std::array<Ref<HeroPlace>, 4> assignCharas = scene["assignCharas"];
  Ref<ui::Button> removeButton = scene["removeButton"];
  Ref<ui::Button> changeButton = scene["changeButton"];

  std::string buildingId;
  Shared<Models::FacilityBuilding> building;
  bool areKeepersOut = false, isCounting = false;
  Countdown end;
  std::size_t screens = 0;  // open when this one was
  StepHandle acting, refreshing;
};

// The pair's talk, if they have grown fonder of each other; the music goes on afterwards.
Step TalkOfLove(JsonDictionary answer, std::string buildingId);
// Tells the player when the keepers are back.
void AnnounceKeepers(const Models::FacilityBuilding& building);

}  // namespace Korvath
