#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/heroes/card_icon.h"

namespace Korvath {

// A hero of a deck, who may lead it. Decks add what else they tell of him.
class LeaderCard : public Component {
 public:
  Event<> eventClick;  // not for whoever leads already

  void Setup(const Models::Card& hero);
  void OnCreated() override;

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> characterIcon = scene["characterIcon"];
  Ref<JobMark> jobIcon = scene["jobIcon"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<Object> leaderIcon = scene["leaderIcon"];
  Ref<ui::Text> levelText = scene["levelText"];
};

}  // namespace Korvath
