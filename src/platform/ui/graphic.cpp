#include "platform/ui/graphic.h"

#include "platform/objects/tween.h"
#include "platform/system/clock.h"
#include "platform/ui/pointer.h"

namespace ui {

namespace {

template <class... Handlers>
bool IsOneOf(const platform::Component& component) {
  return (dynamic_cast<const Handlers*>(&component) || ...);
}

bool HearsTouches(const platform::Component& component) {
  return IsOneOf<PointerDownHandler, PointerClickHandler, PointerUpHandler, PointerEnterHandler,
                 PointerExitHandler, DragHandler, ScrollHandler>(component);
}

}  // namespace

bool Graphic::TakesTouches() const {
  if (takesTouches) return *takesTouches;
  for (const platform::Object* at = &object; at; at = at->Parent()) {
    const std::vector<Component*>& there = at->Components();
    if (std::none_of(there.begin(), there.end(), [](const Component* one) { return HearsTouches(*one); }))
      continue;
    return at == &object || std::none_of(there.begin(), there.end(), [](const Component* one) {
             return one->role == platform::Role::Graphic;
           });
  }
  return false;
}

Graphic::Graphic(platform::Color standard)
    : Component(platform::Role::Graphic), color(scene("color", standard)) {
  if (platform::detail::FieldValue("touch")) takesTouches = scene("touch", true);
}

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
