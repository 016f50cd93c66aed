#pragma once
#include "platform/base.h"
#include "platform/objects/animator.h"
#include "platform/ui/button.h"
#include "platform/ui/toggle.h"
#include "services/sound_service.h"

template <>
inline constexpr auto platform::kWords<Korvath::SystemSoundNames::SysSeNames> =
    std::to_array<std::string_view>({"ok", "cancel", "gachaSelect", "gachaOk"});

namespace Korvath {

// Gives the control on its object the sound of a click.
class ButtonClickSEPlayer : public Component, public ui::PointerDownHandler, public ui::PointerClickHandler {
 public:
  void OnPointerDown(ui::PointerEvent&) override { interactable = CanBePressed(); }
  void OnPointerClick(ui::PointerEvent&) override;

 private:
  bool CanBePressed() const;

  SystemSoundNames::SysSeNames seCode = scene("seCode", SystemSoundNames::SysSeNames::BUTTON_OK);
  bool interactable = false;  // as the press found it: a control may go off by its own click
};

// The control on its object gives way under the finger and springs back.
class ButtonScaleAnimation : public Component,
                             public ui::PointerDownHandler,
                             public ui::PointerUpHandler,
                             public ui::PointerClickHandler,
                             public ui::PointerExitHandler {
 public:
  void SetButtonActive(bool stopped) { isDestory = stopped; }  // true switches the animation off
  bool CheckInteractable() const;
  void StartAnime();
  void StopAnime();

  void OnCreated() override;
  void OnPointerDown(ui::PointerEvent&) override;
  void OnPointerUp(ui::PointerEvent&) override { Rest(); }
  void OnPointerClick(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override;

 private:
  void Rest();

  Ref<ui::Button> button = scene.Optional("button");
  Ref<ui::Toggle> toggle = scene.Optional("toggle");
  Ref<Object> target = scene.Optional("target");
  Ref<platform::Animator> animator;  // moves the target while nobody presses
  platform::Vec2 defaultVec;
  float scaleValue = scene("scaleValue", 0.1f);
  float duration = scene("duration", 0.1f);
  bool isScaleUp = scene("isScaleUp", false);
  bool isDestory = false;
};

}  // namespace Korvath
