#include "story/tutorial/rayguard.h"

#include "platform/objects/object_builder.h"
#include "platform/ui/hand.h"

namespace Korvath::Tutorial {

namespace {

constexpr float SCREEN_WIDTH = 1024, SCREEN_HEIGHT = 576;
constexpr platform::Vec2 kMark{90, 100};  // the frame's size at scale 1
constexpr float kAround = 11;             // its own edge is soft
constexpr platform::Color kClear{0, 0, 0, 0}, kDark{0.02f, 0.024f, 0.06f, 0.6f};

const platform::Part<Rayguard> part;

void Place(const Ref<ui::Button>& panel, float x, float y, float width, float height) {
  panel->object.SetAnchors({0, 1}, {0, 1});
  panel->object.SetPivot({0, 1});
  panel->object.SetPosition({x, -y});
  panel->object.SetSize({std::max(0.0f, width), std::max(0.0f, height)});
}

}  // namespace

void Rayguard::OnCreated() {
  for (const Ref<ui::Button>& button : buttons) {
    button->OnPress(this, [this] {
      if (isButton) OnClickButton();
    });
  }
  UnsetThroughArea();
}

void Rayguard::SetThroughAreaFilter(float x, float y, float width, float height) {
  opening = {x, y, width, height};
  Light();
}

// The opening, and before there is one, what the mark lies around. The panels touch and never overlap, so
// that the dark is even.
void Rayguard::Light() {
  const bool isOpen = opening.width > 0;
  const auto [x, y, width, height] = isOpen ? opening : Marked();
  Place(top, 0, 0, SCREEN_WIDTH, y);
  Place(left, 0, y, x, height);
  Place(right, x + width, y, SCREEN_WIDTH - (x + width), height);
  Place(bottom, 0, y + height, SCREEN_WIDTH, SCREEN_HEIGHT - (y + height));
  Place(pane, x, y, isOpen ? 0 : width, height);
}

void Rayguard::UnsetThroughArea() {
  opening = {};
  SetAreaDelete();
}

void Rayguard::SetFocusActive(bool active) {
  for (const Ref<ui::Button>& button : {left, right, top, bottom})
    button->image->color = active ? kDark : kClear;
}

void Rayguard::SetButtonActive(bool active) {
  if (std::exchange(isButtonActive, active) == active) return;
  for (const Ref<ui::Button>& button : buttons) button->object.SetActive(active);
}

void Rayguard::SetViewArea(float x, float y, float xScale, float yScale) {
  if (!areaImage) return;
  areaImage->SetActive(true);
  areaImage->SetPosition({x, y});
  areaImage->SetSize({kMark.x * xScale, kMark.y * yScale});
  Light();
}

platform::Rect Rayguard::Marked() const {
  if (!areaImage || !areaImage->IsActive()) return {};
  const platform::Vec2 middle = areaImage->Position(),
                       size = areaImage->Size() - platform::Vec2{kAround, kAround} * 2;
  return {middle.x - size.x / 2, SCREEN_HEIGHT - middle.y - size.y / 2, size.x, size.y};
}

void Rayguard::FitViewArea(const Ref<ui::Selectable>& control) {
  if (control) {
    const platform::Rect meant = control->object.LocalRect();
    if (CloseAround(ui::Hand::MiddleOf(control->object), {meant.width, meant.height})) return;
  }
  const platform::Vec2 size{opening.width, opening.height};
  CloseAround({opening.x + size.x / 2, SCREEN_HEIGHT - opening.y - size.y / 2}, size);
}

bool Rayguard::CloseAround(platform::Vec2 middle, platform::Vec2 size) {
  constexpr float kNear = 28;
  if (!areaImage || !areaImage->IsActive()) return false;
  const platform::Vec2 moved = middle - areaImage->Position(), grown = (size - areaImage->Size()) * 0.5f;
  if (std::abs(moved.x) + std::abs(grown.x) > kNear || std::abs(moved.y) + std::abs(grown.y) > kNear)
    return false;
  areaImage->SetPosition(middle);
  areaImage->SetSize(size + platform::Vec2{kAround, kAround} * 2);
  return true;
}

void Rayguard::SetAreaDelete() {
  if (areaImage) areaImage->SetActive(false);
  Light();
}

}  // namespace Korvath::Tutorial
