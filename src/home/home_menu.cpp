#include "home/home_menu.h"

#include "core/config_service.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr int kAnimationCount = 10;
constexpr float kMoveSpeed = 50;  // units a frame
constexpr float kVerticalScale = 1.25f, kVerticalRotate = 90;

const platform::Part<HomeMenu> part;

}  // namespace

void HomeMenu::OnCreated() {
  const platform::Vec3 place = uioffRoot->LocalPosition();
  uioffRoot->SetLocalPosition({place.x + kAnimationCount * kMoveSpeed, place.y, place.z});
  BackGroundButton->OnPress(this, [this] { OnBackGroundButtonClick(); });
  // A slide ends in a state of its own, which would leave the picture turned or its controls hidden.
  rotateButton->OnPress(this, [this] {
    if (!isAnimation) Rotate(true);
  });
  fulldispButton->OnPress(this, [this] {
    if (!isAnimation) FullDisp(true);
  });
}

void HomeMenu::OnHomeButtonClick() {
  if (isAnimation) return;
  if (menuState == MenuState::Rotate) Rotate(false);
  if (menuState == MenuState::FullDisp) FullDisp(false);
  StartStep(PlayMenuAnimation());
}

void HomeMenu::OnBackGroundButtonClick() {
  if (isAnimation) return;
  if (menuState == MenuState::Rotate) {
    Rotate(false);
  } else if (menuState == MenuState::FullDisp) {
    FullDisp(false);
  } else if (menuState == MenuState::UiOff) {
    StartStep(PlayMenuAnimation());
  }
}

Step HomeMenu::PlayMenuAnimation() {
  const bool isLeaving = menuState == MenuState::Menu;
  isAnimation = true;
  onChange();
  for (int i = 0; i < kAnimationCount; ++i) {
    Move(isLeaving ? kMoveSpeed : -kMoveSpeed);
    co_await NextFrame();
  }
  menuState = isLeaving ? MenuState::UiOff : MenuState::Menu;
  isAnimation = false;
  onChange();
}

void HomeMenu::Move(float distance) const {
  constexpr platform::Vec3 kWays[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
  const bool isSP = IsPhone();
  for (const MoveContext& piece : moveList) {
    if (!(isSP ? piece.validSP : piece.validPC)) continue;
    const Ref<Object> moved = object.Find(piece.transform);
    moved->SetLocalPosition(moved->LocalPosition() + kWays[static_cast<int>(piece.dir)] * distance);
  }
}

void HomeMenu::ShowControls(bool shown) {
  rotateButton->object.SetActive(shown);
  fulldispButton->object.SetActive(shown);
}

void HomeMenu::FullDisp(bool on) {
  menuState = on ? MenuState::FullDisp : MenuState::UiOff;
  ShowControls(!on);
}

void HomeMenu::Rotate(bool on) {
  menuState = on ? MenuState::Rotate : MenuState::UiOff;
  ShowControls(!on);
  rotateBg->SetActive(on);
  const platform::Vec2 size = backGroundImage->object.Size();
  for (Object* turned : {&backGroundImage->object, &homeChara->object}) {
    turned->SetLocalPosition({on ? (size.y * kVerticalScale - size.x) / 2 : 0, 0, 0});
    turned->SetRotation({0, 0, on ? kVerticalRotate : 0});
    turned->SetScale(platform::Vec3{1, 1, 1} * (on ? kVerticalScale : 1));
  }
  if (!on) return;
  homeChara->object.SetPosition(homeChara->object.Position() + uprightShift);
  homeChara->object.SetScale(homeChara->object.Scale() * uprightScale);
}

}  // namespace Korvath
