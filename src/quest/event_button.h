#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"
#include "records/user_status.h"

namespace Korvath {

// A picture in a corner that leads to a screen of an event's choice.
class EventButton : public Component {
 public:
  using Info = Models::UserStatus::EventButton;

  Step Setup(Shared<Info> info);

  // One for each that the server sends for the screen.
  static Step SetupAll(Template<EventButton> prefab, Ref<Object> base, i32 viewId);

 private:
  Ref<ui::Button> button = scene["button"];
};

}  // namespace Korvath
