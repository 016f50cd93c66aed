#pragma once
#include "platform/ui/image.h"
#include "records/user_status.h"

namespace Korvath {

// A picture that an event pins on a screen.
class EventPin : public Component {
 public:
  using EventBadge = Models::UserStatus::EventBadge;

  // Ends when the picture stands in its place; without one the pin goes.
  Step Setup(Shared<EventBadge> badge, platform::Vec2 place);

  // Calls for attention, again and again.
  Step Pulse();
  void SetGray() { eventImage->material = platform::Material::Named("grey"); }

  // One for each badge of the screen, one after the other.
  static Step SetupAll(Template<EventPin> prefab, Ref<Object> base, i32 viewId,
                       Callback<platform::Vec2(const EventBadge&)> placeOf);

 private:
  Ref<ui::Image> eventImage = scene["eventImage"];
};

}  // namespace Korvath
