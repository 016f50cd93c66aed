/*
 * Makes the backdrop of a popup and keeps a list of all backdrops that are ready. Mask prepares
 * the image and then joins the list; OnDestroyed leaves it. Both then call ShadeOnce, so that
 * overlapping popups do not darken the screen twice.
 */
#include "stage/modal_black.h"

#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "platform/system/app.h"
#include "platform/ui/canvas.h"

namespace Korvath {

namespace {

constexpr platform::Color kShade{0, 0, 0, 200 / 255.0f};

const platform::Part<ModalBlack> part;

std::vector<Ref<ModalBlack>> all;  // the oldest first

}  // namespace

void ModalBlack::ShadeOnce() {
  for (const Ref<ModalBlack>& one : all) {
    // With three in the list the alphas become 0, 0 and 1. When the list is empty the loop does
    // not run, so back() is not reached.
    one->object.GetOrAdd<ui::CanvasGroup>()->alpha = one == all.back() ? 1 : 0;
  }
}

bool ModalBlack::IsShown() {
  return !all.empty();
}

void ModalBlack::OnDestroyed() {
  std::erase(all, this);
  // The one below becomes the last in the list and gets its shade back.
  ShadeOnce();
}

Step ModalBlack::Mask() {
  if (IsPhone()) {
    imageUI->color = kShade;
    imageUI->material = nullptr;
    all.emplace_back(this);
    ShadeOnce();
    co_return;
  }
  const platform::Color color = imageUI->color;
  // Invisible while the frame is drawn, so that the image does not end up in its own picture.
  imageUI->color = color.WithAlpha(0);
  co_await FrameEnd();
  imageUI->sprite = platform::Sprite::Whole(platform::App::Capture());
  imageUI->color = color;
  // Joins only after the capture. Sooner, ShadeOnce would hide the backdrop below, and its shade
  // would be absent from the picture.
  all.emplace_back(this);
  ShadeOnce();
}

}  // namespace Korvath
