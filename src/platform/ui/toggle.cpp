/*
 * Holds an on/off value, keeps the check graphic in step with it and draws the plain look. Both
 * setters end in one private change, which flips the value, turns the other members of the group
 * off and then raises the events. Toggle and group know each other: the toggle holds its group,
 * the group lists its members, and joining decides at once whether the newcomer is on.
 */
#include "platform/ui/toggle.h"

#include "platform/log.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle_group.h"

namespace ui {

namespace look = platform::look;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

namespace {

constexpr float kBoxSize = 28, kGap = 10, kPlainHeight = 44;

}  // namespace

Toggle::Toggle() {
  if (platform::detail::FieldValue("check")) check = static_cast<Ref<Image>>(scene["check"]);
}

void Toggle::SetOn(bool on) {
  Change(on, false);
}

void Toggle::SetOnSilently(bool on) {
  Change(on, true);
}

void Toggle::Change(bool on, bool silently) {
  if (on == on_) return;
  if (group_ && !on) return;  // only another one takes its place
  on_ = on;
  Show();
  if (group_) {
    // A copy, because the listeners called below may destroy or regroup toggles and so alter the
    // group's own list during the loop.
    const std::vector<Ref<Toggle>> members = group_->Members();
    for (const Ref<Toggle>& other : members) {
      if (!other || other == this || !other->on_) continue;
      // Written directly, as Change(false) refuses a toggle that is in a group.
      other->on_ = false;
      other->Show();
      if (!silently) other->changed(false);
    }
  }
  // Comes last: when B is pressed while A is on, A tells false first, then B tells true, and by
  // then A is already off.
  if (!silently) changed(on);
}

void Toggle::Show() {
  if (check) check->object.SetActive(on_);
}

void Toggle::SetGroup(const Ref<ToggleGroup>& group) {
  if (group_) std::erase(group_->members_, Ref<Toggle>(this));
  group_ = group;
  if (group_) group_->Join(*this);
}

void Toggle::OnPointerClick(PointerEvent&) {
  if (Reacts()) SetOn(!on_);
}

void Toggle::OnCreated() {
  Selectable::OnCreated();
  // A group given by code earlier is kept; the search upwards is for a toggle without one.
  if (!group_) SetGroup(object.GetAbove<ToggleGroup>());
  Show();
}

void Toggle::OnDestroyed() {
  if (group_) std::erase_if(group_->members_, [](const Ref<Toggle>& member) { return !member; });
}

// Words 60.2 wide give 28 + 10 + 61 = 99 by 44. Without words the object's name is measured.
Vec2 Toggle::PlainSize() const {
  if (!IsPlain()) return {};
  const float width =
      platform::PreferredWidth(text.empty() ? object.name : text, {.size = look::kTextSize, .wrap = false});
  return {kBoxSize + kGap + std::ceil(width), kPlainHeight};
}

void Toggle::OnCopied(const Component& from) {
  const Toggle& other = static_cast<const Toggle&>(from);
  Selectable::OnCopied(from);
  text = other.text;
  // In a group the copy keeps the value it has there; taking over an "on" would switch the other
  // members off.
  if (!group_) SetOnSilently(other.on_);
}

void Toggle::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  float left = rect.x;
  if (isPlain) {
    const Rect box{rect.x, rect.Center().y - kBoxSize / 2, kBoxSize, kBoxSize};
    const platform::Color color{1, 1, 1, State() == WidgetState::Disabled ? 0.5f : 1.0f};
    DrawPart(painter, look::Part::ToggleBox, box, color);
    // With a check graphic of its own, a second mark would be drawn over the box.
    if (on_ && !check) DrawPart(painter, look::Part::ToggleCheck, box, color);
    left = box.Right() + kGap;
  }
  // While logging is on, a plain toggle with neither words nor children besides its check shows
  // its object's name.
  const bool isNamed =
      platform::log::IsEnabled() && isPlain && text.empty() && object.ChildCount() == (check ? 1u : 0u);
  if ((text.empty() && !isNamed) || object.Get<Text>()) return;
  const Rect beside{left, rect.y, rect.Right() - left, rect.height};
  if (isPlain) {
    const platform::Color color = State() == WidgetState::Disabled             ? look::kAsleepText
                                  : on_ || State() == WidgetState::Highlighted ? look::kText
                                                                               : look::kFaintText;
    DrawWords(painter, beside, isNamed ? object.name : text, color, platform::TextAlign::MiddleLeft);
  } else {
    DrawWords(painter, beside, text, WordsColor(), platform::TextAlign::MiddleCenter, on_);
  }
}

Ref<Toggle> ToggleGroup::Active() const {
  for (const Ref<Toggle>& member : members_) {
    if (member && member->IsOn()) return member;
  }
  return nullptr;
}

// Of three that are all off, the first to join turns on and the others then find it active. If the
// second is on by its layout, the first stays off and waits for it. No event is raised for this.
void ToggleGroup::Join(Toggle& toggle) {
  // Looked up before the newcomer is listed, or one that is on would find itself and be turned
  // off.
  const Ref<Toggle> active = Active();
  members_.push_back(&toggle);
  if (active) {
    toggle.on_ = false;
  } else if (!toggle.on_) {
    // Another one that joins next may be on by its layout.
    const std::vector<Ref<Toggle>> below = object.AllBelow<Toggle>();
    toggle.on_ = std::none_of(below.begin(), below.end(), [](const auto& other) { return other->IsOn(); });
  }
  toggle.Show();
}

}  // namespace ui
