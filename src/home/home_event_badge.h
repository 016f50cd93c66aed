#pragma once
#include "core/time_helper.h"
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/user_status.h"

namespace Korvath {

// A small picture that an event pins beside a button of the home screen. The quest button's can count down to
// the event's end.
class HomeEventBadge : public Component {
 public:
  // Ends when the badge stands in its place, or has gone for want of a picture.
  Step Setup(Shared<Models::UserStatus::EventBadge> badge);

 private:
  Step Loop();
  void UpdateTime(i64 seconds);
  void SetCountDown(bool runs);
  void ShowImage();
  // The pulse.
  void Animetion1();
  void Animetion2();
  void Animetion3();

  Ref<ui::Image> eventImage = scene["eventImage"];
  Ref<ui::Image> countDownImage = scene["countDownImage"];  // in its place during the countdown
  Ref<ui::Text> countText = scene["countText"];
  platform::MaterialPtr grayScaleMaterial = scene["grayScaleMaterial"];
  bool isCountDown = false;
  Countdown end;
  bool isGray = false;
};

}  // namespace Korvath
