#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/user_status.h"

namespace Korvath {

// A picture that an event pins on a screen.
class EventPin : public Component {
 public:
  using EventBadge = Models::UserStatus::EventBadge;

  struct Spot {
    Spot(platform::Vec2 place = {}, std::string message = {}) : place(place), message(std::move(message)) {}
    platform::Vec2 place;
    std::string message;  // where the layout has room for words
  };

  // Ends when the picture stands in its place; without one the pin goes.
  Step Setup(Shared<EventBadge> badge, Spot spot);

  // Calls for attention, again and again.
  Step Pulse() { return Pulse(this); }
  static Step Pulse(Ref<Component> part, float secondsBefore = 1.6f);
  void SetGray() { eventImage->material = platform::Material::Named("grey"); }

  // One for each badge of the screen, one after the other.
  static Step SetupAll(Template<EventPin> prefab, Ref<Object> base, i32 viewId,
                       Callback<Spot(const EventBadge&)> spotOf);

 private:
  Ref<ui::Image> eventImage = scene["eventImage"];
  Ref<ui::Text> messageText = scene.Optional("messageText");
};

// How long something still lasts.
class HomeLimitEventBadge : public Component {
 public:
  void SetTimeText(std::string time) { text->text = std::move(time); }
  void AnimationStart() {
    object.SetActive(true);
    StartStep(EventPin::Pulse(this, 0));
  }

 private:
  Ref<ui::Text> text = scene["text"];
};

}  // namespace Korvath
