#pragma once
#include "platform/ui/button.h"
#include "records/battle_tower.h"
#include "services/rpc_service.h"
#include "widgets/heroes/card_icon.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// One thing that a floor gives.
class BattleTowerItemIcon : public Component {
 public:
  void Setup(const Models::Prize& prize, bool isCampaign = false);

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  Ref<Object> campaignBadge = scene["campaignBadge"];
};

// How far up the player is.
class BattleTowerGuage : public Component {
 public:
  void SetUp(int nowTower, int maxTower);

 private:
  Ref<ui::Text> maxTowerText = scene["maxTowerText"];
  Ref<ui::Text> harfTowerTowerText = scene["harfTowerTowerText"];
  Ref<ui::Slider> slider = scene["slider"];
};

// A floor's number, as large as it deserves.
class BattleTowerResultNumber : public Component {
 public:
  void Setup(int floor);

 private:
  std::array<Ref<SwitchableImage>, 3> number = scene["number"];
};

// The small tile of a crew's hero.
class BattleTowerCardSmallIcon : public Component, public HoverHandler {
 public:
  Event<> eventClick, eventLongPress;
  Event<bool> eventMouseOver;  // false: it has left

  void Setup(const Models::Card& hero, bool showsLevel = true);

  void OnCreated() override;
  void OnHover(bool isOver) override { eventMouseOver(isOver); }

 private:
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Button> cardButton = scene["cardButton"];
};

// The tower answers with a mere truth value when its week is over. The player is told, and this gives
// nothing; whatever else is no object ends the step with the message.
StepOf<JsonDictionary> AskTower(RpcCommand command, std::string message);

// Into the story of a floor, from the answer that opened it.
void GoToFloor(const JsonDictionary& answer, i64 battleTowerId);

// Held for half a second, once.
Event<>& OnLongPress(Object& button);

// A hero's values, over the screen that asks. Without a list it asks for everybody itself.
void OpenHero(const Shared<Models::Card>& hero, const List<Models::Card>& all,
              Callback<void(List<Models::Card>, bool isDirty)> onClose);

}  // namespace Korvath
