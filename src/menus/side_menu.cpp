#include "menus/side_menu.h"

#include "assets/sounds.h"
#include "platform/objects/object_builder.h"
#include "platform/ui/canvas.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/modal_black.h"

namespace Korvath {

namespace tween = platform::tween;

namespace {

using Place = SideMenu::Constants;

constexpr std::string_view kSound = Sounds::kMenu;
constexpr float kSeconds = 0.2f;
constexpr float kShade = 0.78f;    // of the background behind the open menu
constexpr float kPull = 1.1f;      // the menu runs a little ahead of the finger
constexpr float kFarEnough = 100;  // a drag that opens or closes at once
constexpr float kFlick = 10;       // the last movement of one that does so at its end

const platform::Part<SideMenu> part;

}  // namespace

void SideMenu::OnStarted() {
  object.MoveLast();
  background->color = {0, 0, 0, 0};
  background->object.SetActive(false);
  superMenu->onUseItemClose.Add(this, [this](const JsonObject& answer) { onUseItemClose(answer); });
  sideMenuButton->Init(*this);
  if (UserService::Instance()->status) superMenu->Init();
}

// A window over the menu shades the screen by itself.
void SideMenu::OnUpdate() {
  background->object.GetOrAdd<ui::CanvasGroup>()->alpha = ModalBlack::IsShown() ? 0 : 1;
}

void SideMenu::OpenSuperMenu() {
  SoundService::Instance()->PlaySe(kSound);
  if (!isOpen) superMenu->UpdateNotification();
  background->object.SetActive(true);
  tween::Alpha(*background, kShade, kSeconds).Ease(platform::ease::CircularInOut);
  Slide(Place::OpenPositionX, true);
}

void SideMenu::CloseSuperMenu() {
  SoundService::Instance()->PlaySe(kSound);
  tween::Alpha(*background, 0, kSeconds).Ease(platform::ease::CircularInOut).Then(this, [this] {
    background->object.SetActive(false);
  });
  Slide(Place::ClosePositionX, false);
  onCloseEvent();
}

void SideMenu::Slide(float x, bool open) {
  slide = tween::LocalX(superMenu->object, x, kSeconds)
              .Ease(platform::ease::CircularInOut)
              .Then(this, [this, open] {
                isOpen = open;
                sideMenuButton->image->sprite = sideMenuButtonSprites[open];
              });
}

void SideMenuButton::Toggle(bool open) {
  isMove = false;
  open ? sideMenu->OpenSuperMenu() : sideMenu->CloseSuperMenu();
}

void SideMenuButton::OnPointerClick(ui::PointerEvent& event) {
  if (!event.dragging) Toggle(!sideMenu->isOpen);
}

void SideMenuButton::OnBeginDrag(ui::PointerEvent&) {
  isMove = true;
  sideMenu->StopSlide();
}

void SideMenuButton::OnDrag(ui::PointerEvent& event) {
  if (!isMove) return;
  Object& menu = sideMenu->superMenu->object;
  const float x = menu.LocalPosition().x + event.delta.x * kPull;
  menu.SetLocalPosition({std::clamp(x, Place::ClosePositionX, Place::OpenPositionX), menu.LocalPosition().y});
  if (!sideMenu->isOpen && x >= Place::ClosePositionX + kFarEnough) {
    Toggle(true);
  } else if (sideMenu->isOpen && x <= Place::OpenPositionX - kFarEnough) {
    Toggle(false);
  }
}

void SideMenuButton::OnEndDrag(ui::PointerEvent& event) {
  if (!isMove) return;
  if (std::abs(event.delta.x) > kFlick) return Toggle(event.delta.x > 0);
  const float x = sideMenu->superMenu->object.LocalPosition().x;
  Toggle(x >= (sideMenu->isOpen ? Place::OpenPositionX - kFarEnough : Place::ClosePositionX + kFarEnough));
}

}  // namespace Korvath
