/*
 * Scales a picture between half and double size, by the wheel or by two fingers. Each update asks
 * the pointer for both. The fingers need the multi-touch that the start switches on, and a scroll
 * rect, where there is one, is disabled when the second finger comes and enabled again once fewer
 * than two are down.
 */
#include "widgets/shown/zoom_image.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kSmallest = 0.5f, kLargest = 2;
constexpr float kWheelStep = 0.02f, kWheelSeconds = 0.01f;  // so much in so long
constexpr float kPinchSlowness = 30000;  // units between the fingers that would double the picture in a frame

const platform::Part<ZoomImage> part;

}  // namespace

void ZoomImage::OnStarted() {
  ui::Pointer::SetMultiTouch(true);
}

void ZoomImage::OnDestroyed() {
  ui::Pointer::SetMultiTouch(false);
}

void ZoomImage::OnUpdate() {
  if (const float wheel = ui::Pointer::Wheel(); wheel != 0) {
    // A frame of 0.035 s holds three whole waits of 0.01 s and steps 0.06; a shorter one than 0.01
    // s still steps 0.02.
    const float step = kWheelStep * std::max(1.0f, std::floor(Clock::UnscaledFrameTime() / kWheelSeconds));
    const float scale = image->object.Scale().x + (wheel > 0 ? step : -step);
    const float kept = std::clamp(scale, kSmallest, kLargest);
    image->object.SetScale({kept, kept, 1});
  }
  const std::vector<ui::Touch>& touches = ui::Pointer::Touches();
  if (touches.size() >= 2) {
    Pinch(touches[0], touches[1]);
  } else if (scrollRect) {
    scrollRect->SetEnabled(true);
  }
}

void ZoomImage::Pinch(const ui::Touch& first, const ui::Touch& second) {
  const float distance = (first.position - second.position).Length();
  if (second.phase == ui::Touch::Phase::Began) {
    backDist = distance;
    if (scrollRect) scrollRect->SetEnabled(false);
  } else if (first.phase == ui::Touch::Phase::Moved && second.phase == ui::Touch::Phase::Moved) {
    // backDist stays as it was when the second finger came, so the whole widening counts again in
    // each frame that both move: 300 units add 0.01 per frame.
    touchScale = std::clamp(touchScale + (distance - backDist) / kPinchSlowness, kSmallest, kLargest);
    image->object.SetScale({touchScale, touchScale, 1});
  }
}

}  // namespace Korvath
