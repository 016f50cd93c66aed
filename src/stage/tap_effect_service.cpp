/*
 * Plays an effect where the pointer went up: the newest one is reused unless it is still playing,
 * when another is made, and older ones are destroyed once they have stopped.
 */
#include "stage/tap_effect_service.h"

#include "platform/ui/pointer.h"
#include "stage/camera_service.h"

namespace Korvath {

namespace {

constexpr std::string_view kPlaying = "Base Layer.tap_particle", kStopped = "Base Layer.tap_stop";

}  // namespace

void TapEffectService::OnUpdate() {
  if (!IsEnable) return;
  const Ref<platform::Animator> newest = tapEffects.empty() ? nullptr : tapEffects.back();
  std::erase_if(tapEffects, [&](const Ref<platform::Animator>& effect) {
    const bool isOver = effect != newest && effect->State() == kStopped;
    if (isOver) effect->object.Destroy();
    return isOver;
  });
  if (!ui::Pointer::WentUp()) return;
  // Of two quick taps the second finds the first still playing and gets an effect of its own.
  if (tapEffects.empty() || tapEffects.back()->State() == kPlaying) {
    tapEffects.push_back(tapEffectPrefab.Create());
  }
  const platform::Vec2 pointer = ui::Pointer::Position();
  tapEffects.back()->object.SetPosition(CameraService::Instance()->UiCamera()->ScreenToWorld(pointer).Flat());
  tapEffects.back()->SetTrigger("Play");
}

}  // namespace Korvath
