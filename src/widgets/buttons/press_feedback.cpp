/*
 * Plays a click sound and scales a control under the pointer, as two components driven by pointer
 * events. The sound is decided at the press and played at the click. The scaling runs from press
 * through release to click, and the target's animator is switched off before a tween and on again
 * at rest, so that the two don't compete for the target.
 */
#include "widgets/buttons/press_feedback.h"

#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "platform/ui/slider.h"
#include "widgets/buttons/side_move_button.h"

namespace Korvath {

namespace {

const platform::Part<ButtonClickSEPlayer> buttonClickSEPlayer;
const platform::Part<ButtonScaleAnimation> buttonScaleAnimation;

}  // namespace

bool ButtonClickSEPlayer::CanBePressed() const {
  if (const Ref<ui::Button> button = Get<ui::Button>()) {
    // Beside a side move button the open flag alone decides, whatever the button says of itself.
    const Ref<SideMoveButton> moveButton = Get<SideMoveButton>();
    return moveButton ? moveButton->isOpen : button->IsInteractable();
  }
  if (const Ref<ui::Toggle> toggle = Get<ui::Toggle>()) return toggle->IsInteractable();
  const Ref<ui::Slider> slider = Get<ui::Slider>();
  return slider && slider->IsInteractable();
}

void ButtonClickSEPlayer::OnPointerClick(ui::PointerEvent&) {
  if (interactable) SoundService::Instance()->PlaySystemSe_forCode(seCode);
}

void ButtonScaleAnimation::OnCreated() {
  if (!button) button = Get<ui::Button>();
  if (!toggle) toggle = Get<ui::Toggle>();
  if (!target) target = &object;
  animator = target->Get<platform::Animator>();
  defaultVec = target->Scale().Flat();
}

bool ButtonScaleAnimation::CheckInteractable() const {
  if (isDestory) return false;
  // A toggle that is already on gives no feedback, and where there is a toggle the button isn't
  // asked.
  if (toggle) return !toggle->IsOn();
  return !button || button->IsInteractable();
}

void ButtonScaleAnimation::StartAnime() {
  if (animator) animator->SetEnabled(true);
}

void ButtonScaleAnimation::StopAnime() {
  if (animator) animator->SetEnabled(false);
}

void ButtonScaleAnimation::Rest() {
  StartAnime();
  platform::tween::ScaleXY(*target, defaultVec, 0).Skip();
}

void ButtonScaleAnimation::OnPointerDown(ui::PointerEvent&) {
  if (!CheckInteractable()) return;
  StopAnime();
  // A scaleValue of 0.1 shrinks to 0.9, or grows to 1.1 with isScaleUp.
  const float depth = isScaleUp ? scaleValue : -scaleValue;
  platform::tween::ScaleXY(*target, 1 + depth, duration).Ease(platform::ease::SineIn);
}

void ButtonScaleAnimation::OnPointerClick(ui::PointerEvent&) {
  if (!CheckInteractable()) return;
  StopAnime();
  // Overshoots half as far the other way, 1.05 after a press to 0.9, before settling at
  // defaultVec.
  const float height = isScaleUp ? -scaleValue / 2 : scaleValue / 2;
  platform::tween::ScaleXY(*target, 1 + height, duration)
      .Ease(platform::ease::ExponentialInOut)
      .Then(this, [this] {
        platform::tween::ScaleXY(*target, defaultVec, duration * 1.25f)
            .Ease(platform::ease::ExponentialOut)
            .Then(this, [this] { StartAnime(); });
      });
}

void ButtonScaleAnimation::OnPointerExit(ui::PointerEvent&) {
  if (CheckInteractable()) Rest();
}

}  // namespace Korvath
