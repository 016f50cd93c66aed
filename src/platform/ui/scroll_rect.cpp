/*
 * Moves content about beneath a view by drag, wheel, bars or code, and closes the gaps this leaves
 * at the edges. The pointer handlers place the content themselves; OnLateUpdate then measures the
 * speed of a drag or, when nothing drags, lets Settle run the content on and spring it back. After
 * that it updates the bars and fires changed, so movement is reported in one place whatever caused
 * it. Gap is the shared measure of how far a move goes too far.
 */
#include "platform/ui/scroll_rect.h"

#include <cmath>

#include "platform/system/clock.h"
#include "platform/ui/arrange.h"

namespace ui {

using platform::Object;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

namespace {

constexpr float kWheelStep = 48;     // for one notch
constexpr float kSlowing = 0.135f;   // of the speed is left after a second
constexpr float kSpringTime = 0.1f;  // about the time to spring back
constexpr float kStandstill = 1;     // units a second, and units
constexpr float kTouching = 0.01f;   // less is no gap
constexpr float kBarWidth = 12;
constexpr Vec2 kPlainSize{480, 280}, kLargestPlain{960, 400};

// The further it is pulled past its edge, the less it follows.
float Stretch(float past, float view) {
  if (view <= 0) return 0;
  // Stays within the size of the view: 100 past the edge of a view of 200 shows as about 43. The
  // sign is kept.
  return (1 - 1 / (std::abs(past) * 0.55f / view + 1)) * view * (past < 0 ? -1.0f : 1.0f);
}

// The gap between one axis of the view and of the content.
float AxisGap(float viewLow, float viewHigh, float low, float high, float pivot) {
  // What is smaller than the view keeps its place in it.
  if (const float spare = (viewHigh - viewLow) - (high - low); spare > 0) {
    // The spare room is counted as content, shared out by the pivot: content of 60 in a view of
    // 100 with a pivot of 1 gets all 40 below, so it is held at the top.
    low -= spare * pivot;
    high += spare * (1 - pivot);
  }
  const float gap = low > viewLow ? viewLow - low : high < viewHigh ? viewHigh - high : 0;
  return std::abs(gap) < kTouching ? 0 : gap;
}

}  // namespace

ScrollRect::ScrollRect() {
  if (!content) return;
  const bool isPlain = !platform::detail::IsLaidOut();
  if (isPlain || platform::detail::FieldValue("horizontalBar")) horizontalBar = scene["horizontalBar"];
  if (isPlain || platform::detail::FieldValue("verticalBar")) verticalBar = scene["verticalBar"];
  if (ground_) ground_->LeaveRoom();
}

void ScrollRect::OnCreated() {
  if (!content) return;
  if (!content->IsPlaced()) {
    content->SetAnchors({0, 1}, {0, 1});
    content->SetPivot({0, 1});
    content->SetPosition({0, 0});
    // A list without a layout grows with what stands in it.
    if (content->Get<Arranger>() && !content->Get<SizeFitter>()) {
      content->SetSize(object.Size());
      SizeFitter& fitter = content->Add<SizeFitter>();
      fitter.fitsWidth = static_cast<bool>(content->Get<Row>());
      fitter.fitsHeight = !fitter.fitsWidth;
    }
  }
  if (verticalBar) {
    verticalBar->SetVertical(true);
    if (!verticalBar->object.IsPlaced()) {
      verticalBar->object.SetAnchors({1, 0}, {1, 1});
      verticalBar->object.SetSizeDelta({kBarWidth, 0});
      verticalBar->object.SetPosition({-kBarWidth / 2, 0});
    }
    // The other axis gets its present value back, so it does not move. Show does not fire changed,
    // so ShowBars cannot set this off again.
    verticalBar->changed.Add(this, [this](float value) {
      SetNormalizedPosition({NormalizedPosition().x, value});
    });
  }
  if (horizontalBar) {
    if (!horizontalBar->object.IsPlaced()) {
      horizontalBar->object.SetAnchors({0, 0}, {1, 0});
      horizontalBar->object.SetSizeDelta({0, kBarWidth});
      horizontalBar->object.SetPosition({0, kBarWidth / 2});
    }
    horizontalBar->changed.Add(this, [this](float value) {
      SetNormalizedPosition({value, NormalizedPosition().y});
    });
  }
  // Without these the first late update would compare with 0, 0 and could report a move that never
  // was.
  contentBefore_ = content->Position();
  normalizedBefore_ = NormalizedPosition();
  ShowBars();
}

Rect ScrollRect::ContentRect() const {
  const platform::Affine map = content->LocalMap();
  const Rect rect = content->LocalRect();
  const Vec2 low = map.Apply({rect.x, rect.y}), high = map.Apply({rect.Right(), rect.Top()});
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Vec2 ScrollRect::Gap(Vec2 moved) const {
  const Rect view = object.LocalRect(), rect = ContentRect();
  const Vec2 pivot = content->Pivot();
  return {horizontal ? AxisGap(view.x, view.Right(), rect.x + moved.x, rect.Right() + moved.x, pivot.x) : 0,
          vertical ? AxisGap(view.y, view.Top(), rect.y + moved.y, rect.Top() + moved.y, pivot.y) : 0};
}

void ScrollRect::MoveBy(Vec2 delta) {
  if (delta != Vec2()) content->SetPosition(content->Position() + delta);
}

// Rows that have come since the last layout count at once; what is set up in one frame would jump otherwise.
void ScrollRect::ArrangeNewRows() {
  if (!content || std::exchange(rows_, content->ChildCount()) == content->ChildCount()) return;
  if (const Ref<Arranger> rows = content->Get<Arranger>()) rows->ArrangeNow();
}

Vec2 ScrollRect::NormalizedPosition() const {
  if (!content) return {0, 1};
  const Rect view = object.LocalRect(), rect = ContentRect();
  const float wide = rect.width - view.width, high = rect.height - view.height;
  // What fits is seen from its beginning.
  return {wide > 0 ? (view.x - rect.x) / wide : 0, high > 0 ? (view.y - rect.y) / high : 1};
}

void ScrollRect::SetNormalizedPosition(Vec2 position) {
  if (!content) return;
  ArrangeNewRows();
  const Rect view = object.LocalRect(), rect = ContentRect();
  const Vec2 spare{std::max(0.0f, rect.width - view.width), std::max(0.0f, rect.height - view.height)};
  StopMovement();
  // The content moves against the position: with 300 to spare, going from 1 to 0.5 lifts it by
  // 150. A position outside 0 to 1 is not cut here; Settle brings it back.
  MoveBy((NormalizedPosition() - position) * spare);
}

void ScrollRect::OnDragPossible(PointerEvent&) {
  StopMovement();  // a finger on it holds it
}

void ScrollRect::OnBeginDrag(PointerEvent& event) {
  if (!content) return;
  dragged_ = true;
  grabbed_ = object.WorldMap().Inverse().Apply(event.World());
  contentThen_ = content->Position();
}

void ScrollRect::OnDrag(PointerEvent& event) {
  if (!dragged_ || !content) return;
  Vec2 moved = object.WorldMap().Inverse().Apply(event.World()) - grabbed_;
  if (!horizontal) moved.x = 0;
  if (!vertical) moved.y = 0;
  // Measured from where the drag began, not from the last event, so the stretch does not add up
  // and the way back is the same.
  Vec2 delta = contentThen_ + moved - content->Position();
  if (!horizontal) delta.x = 0;
  if (!vertical) delta.y = 0;
  const Vec2 gap = Gap(delta), view = object.Size();
  delta = delta + gap;
  // The gap alone would put the content flush with the edge; taking off the stretch lets it past
  // by that much.
  if (isElastic) delta = delta - Vec2{Stretch(gap.x, view.x), Stretch(gap.y, view.y)};
  MoveBy(delta);
}

void ScrollRect::OnEndDrag(PointerEvent&) {
  dragged_ = false;
}

void ScrollRect::OnScroll(PointerEvent& event) {
  if (!content) return;
  Vec2 delta = event.wheel * -kWheelStep;
  // An upright wheel also moves what only runs sideways: a wheel y of 1 moves the content 48 to
  // the right, towards its beginning.
  if (!vertical) delta = {delta.x - delta.y, 0};
  if (!horizontal) delta.x = 0;
  StopMovement();
  MoveBy(delta + Gap(delta));
}

void ScrollRect::OnLateUpdate() {
  if (!content) return;
  ArrangeNewRows();
  const float seconds = platform::Clock::UnscaledFrameTime();
  if (!dragged_) {
    Settle(seconds);
  } else if (hasInertia && seconds > 0) {
    const Vec2 now = (content->Position() - contentBefore_) * (1 / seconds);
    // Smooths the speed, so one odd frame before letting go counts little: at 0.02 seconds a fifth
    // of the difference is taken, from 0.1 seconds on all of it.
    speed_ = speed_ + (now - speed_) * std::min(1.0f, seconds * 10);
  }
  contentBefore_ = content->Position();
  ShowBars();
  // The content may also have been moved by code, or have grown.
  if (const Vec2 normalized = NormalizedPosition(); normalized != normalizedBefore_) {
    normalizedBefore_ = normalized;
    changed(normalized);
  }
}

void ScrollRect::Settle(float seconds) {
  const Vec2 gap = Gap();
  const auto settle = [&](float gap, float& speed) {
    if (gap != 0) {
      // A spring that just does not swing, seen from where it comes to rest.
      const float stiffness = 2 / kSpringTime, fading = std::exp(-stiffness * seconds);
      // Solved exactly for the time passed, so a long frame does not make it unstable. With a gap
      // of -50, no speed and 0.02 seconds, drift is 1000, left about 47, and the content goes back
      // by about 3.
      const float drift = speed - stiffness * gap;
      const float left = (-gap + drift * seconds) * fading;
      speed = (speed - stiffness * drift * seconds) * fading;
      if (!isElastic || std::abs(left) < kStandstill / 2) {
        // The last half unit is skipped, since the spring would only creep towards the edge.
        speed = 0;
        return gap;
      }
      return gap + left;
    }
    // The power makes the loss independent of the frame rate: 1000 falls to about 135 in a second,
    // however many frames that has.
    speed = hasInertia ? speed * std::pow(kSlowing, seconds) : 0;
    if (std::abs(speed) < kStandstill) speed = 0;
    return speed * seconds;
  };
  Vec2 delta{settle(gap.x, speed_.x), settle(gap.y, speed_.y)};
  if (!horizontal) delta.x = speed_.x = 0;
  if (!vertical) delta.y = speed_.y = 0;
  if (!isElastic) delta = delta + Gap(delta);
  MoveBy(delta);
}

void ScrollRect::ShowBars() {
  const Vec2 position = NormalizedPosition();
  const Rect view = object.LocalRect(), rect = ContentRect();
  if (horizontalBar) {
    // A part of 1 makes a plain bar draw nothing and the bar ignore presses, which is what a
    // locked axis or empty content gets.
    horizontalBar->Show(position.x, rect.width > 0 && horizontal ? view.width / rect.width : 1);
  }
  if (verticalBar) verticalBar->Show(position.y, rect.height > 0 && vertical ? view.height / rect.height : 1);
}

void ScrollRect::OnHidden() {
  // Left set, dragged_ would keep Settle from running when this is shown again without the drag
  // having ended.
  dragged_ = false;
  StopMovement();
}

Vec2 ScrollRect::PlainSize() const {
  if (!content || content->Get<Arranger>()) return kPlainSize;
  const Vec2 size = content->Size();
  return {std::clamp(size.x, kPlainSize.x, kLargestPlain.x),
          std::clamp(size.y, kPlainSize.y / 2, kLargestPlain.y)};
}

void ScrollRect::OnCopied(const Component& from) {
  const ScrollRect& other = static_cast<const ScrollRect&>(from);
  horizontal = other.horizontal;
  vertical = other.vertical;
  hasInertia = other.hasInertia;
  isElastic = other.isElastic;
}

}  // namespace ui
