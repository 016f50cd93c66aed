#include "platform/ui/graphic.h"

#include "platform/clock.h"
#include "platform/tween.h"

namespace ui {

void Graphic::OnCopied(const Component& from) {
  const Graphic& other = static_cast<const Graphic&>(from);
  color = other.color;
  takesTouches = other.takesTouches;
  material = other.material ? other.material->Copy() : nullptr;
}

void Graphic::CrossFade(platform::Color tint, float seconds) {
  tintBefore_ = Tint();
  tint_ = tint;
  fadeStart_ = platform::Clock::UnscaledTime();
  fadeSeconds_ = seconds;
}

platform::Color Graphic::Tint() const {
  const double passed = platform::Clock::UnscaledTime() - fadeStart_;
  if (passed >= fadeSeconds_) return tint_;
  return platform::detail::Mix(tintBefore_, tint_, static_cast<float>(passed / fadeSeconds_));
}

}  // namespace ui
