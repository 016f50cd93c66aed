#pragma once
#include "platform/ui/text.h"
#include "records/user_status.h"
#include "widgets/shown/image_widgets.h"

namespace Korvath {

// How much the player has of an event's point item.
class EventPoint : public Component {
 public:
  void Setup(const Models::UserStatus::EventPoints& points);

 private:
  struct Kind : Types::KeySpritePair {
    std::string name = scene["name"];
  };

  Ref<ui::Image> icon = scene["icon"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> quantityText = scene["quantityText"];
  std::vector<Kind> pairList = scene["pairList"];  // by icon id
};

// The four ingredients of the hot-pot event.
class PotEventPoint : public Component {
 public:
  void Setup(const List<Models::UserStatus::EventPoints>& points);

 private:
  Ref<ui::Text> quantity1Text = scene["quantity1Text"];
  Ref<ui::Text> quantity2Text = scene["quantity2Text"];
  Ref<ui::Text> quantity3Text = scene["quantity3Text"];
  Ref<ui::Text> quantity4Text = scene["quantity4Text"];
};

// Shows the points that belong on a screen: all four ingredients together, and one other item.
class EventPointsManager : public Component {
 public:
  // The event matters to its own page alone. What is shown stays for as long as the screen does.
  void Setup(int dispViewId, const std::string& eventId = {});

 private:
  Ref<EventPoint> eventPoint = scene["eventPoint"];
  Ref<PotEventPoint> potEventPoint = scene["potEventPoint"];
};

}  // namespace Korvath
