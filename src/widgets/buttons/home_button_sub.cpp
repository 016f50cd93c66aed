/*
 * Shows either a sprite or an animation as the home button, and passes its presses on to the
 * event's handlers.
 */
#include "widgets/buttons/home_button_sub.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr platform::Vec3 kPlaceOfLwf{18, -4, 0};

const platform::Part<HomeButtonSub> part;

}  // namespace

void HomeButtonSub::OnCreated() {
  homeButton->OnPress(this, [this] { OnClick(); });
}

void HomeButtonSub::Setup() {
  if (spHomeButtonPrefab) {
    homeButtonLwf->object.SetActive(false);
    spHomeButtonPrefab.Create(&object)->SetSprite(spButtonType);
    return;
  }
  homeButtonLwf->LoadOverButton({this, [this] { isLoad = true; }});
  homeButtonLwf->object.SetLocalPosition(kPlaceOfLwf);
}

void HomeButtonSub::OnHover(bool isOver) {
  // Stays false until the load callback has run, and for good where the sprite took the
  // animation's place.
  if (!isLoad) return;
  isOver ? homeButtonLwf->GotoAndPlay("on") : homeButtonLwf->GotoAndStop("normal");
}

}  // namespace Korvath
