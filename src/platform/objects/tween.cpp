/*
 * Changes values over time. A tween enters through Tweens::Add, which drops the running one with
 * the same owner and key, and Run then advances the list once per frame. It leaves the Running
 * state once: for Complete, after its end value is written and before its completion is called, or
 * for Dropped, which discards the completion and calls Undo if the owner still lives. Entries that
 * are over stay in the list until the loop in Run has ended, so code called from a tween may
 * start, skip or kill others.
 */
#include "platform/objects/tween.h"

#include <unordered_map>
#include <vector>

#include "platform/log.h"
#include "platform/objects/component.h"
#include "platform/objects/running.h"
#include "platform/random.h"
#include "platform/system/clock.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"
#include "platform/ui/text.h"

namespace platform {

namespace {

using detail::RunningTween;
using State = RunningTween::State;

// Never destroyed: completions may hold what is gone at the exit.
std::vector<std::shared_ptr<RunningTween>>& Running() {
  static auto& tweens = *new std::vector<std::shared_ptr<RunningTween>>;
  return tweens;
}

// By owner and property: at most one of them runs.
using OwnedKey = std::pair<const Living*, const void*>;
struct OwnedKeyHash {
  std::size_t operator()(const OwnedKey& property) const {
    return std::hash<const void*>()(property.first) * 31 + std::hash<const void*>()(property.second);
  }
};
// The pointers are weak, so an entry does not keep its tween alive. It may be expired or name a
// tween that is over; Add copes with both.
auto& Latest() {
  static auto& latest = *new std::unordered_map<OwnedKey, std::weak_ptr<RunningTween>, OwnedKeyHash>;
  return latest;
}

template <class Work>
bool GuardTween(const RunningTween& tween, Work work) {
  // Looked up before the work, which may destroy the owner; typeid would then read a dead object.
  const std::type_info* owner = tween.ownerLife.IsAlive() ? &typeid(*tween.owner) : nullptr;
  try {
    work();
    return true;
  } catch (...) {
    log::CurrentException("tween", owner);
    return false;
  }
}

void Drop(RunningTween& tween) {
  if (tween.state != State::Running) return;
  // Set before anything is let go: if Undo or the end of the completion leads back to this tween,
  // the check above returns at once.
  tween.state = State::Dropped;
  tween.completion = {};
  if (tween.ownerLife.IsAlive()) GuardTween(tween, [&] { tween.Undo(); });
}

// The value comes first: the completion may ask for it, and may destroy the object.
void Complete(RunningTween& tween) {
  if (!GuardTween(tween, [&] { tween.ApplyEnd(); })) return Drop(tween);
  // Writing the end value may itself have killed this tween, as the function given to Value can.
  // Its completion is then not called.
  if (tween.state != State::Running) return;
  // From here on Drop ignores this tween, so a completion that starts another on the same property
  // does not have the end value undone.
  tween.state = State::Complete;
  const Callback<void()> completion = std::exchange(tween.completion, {});
  const std::type_info* owner = completion.OwnerClass();
  try {
    completion();
  } catch (...) {
    log::CurrentException("completion of a tween", owner);
  }
}

void Advance(RunningTween& tween, std::uint64_t frame, double now) {
  if (!tween.ownerLife.IsAlive()) return Drop(tween);
  if (!tween.begun) {
    if (tween.delay > 0 && !HavePassed(tween.delay, tween.start, now)) return;
    // Begin runs only after the delay, so a shake takes as its home the place the object has by
    // then.
    tween.begun = true;
    tween.Begin();
  }
  // With start 10, delay 1 and 2 seconds, time 12 gives gone 1 and part 0.5, and time 14
  // completes. In the frame of its creation a tween does not complete here, however short it is.
  if (tween.frame != frame && HavePassed(tween.delay + tween.seconds, tween.start, now))
    return Complete(tween);
  const double gone = now - tween.start - tween.delay;
  // The test for gone > 0 also keeps 0 / 0 out when seconds is 0. The cap comes before the easing,
  // so the curve gets no input above 1.
  const float part = gone > 0 ? static_cast<float>(gone / tween.seconds) : 0;
  tween.Apply(tween.ease(std::min(part, 1.0f)));
}

}  // namespace

namespace detail {

// The owner must not be null, since its life tag is taken here. The delay counts from this moment
// too, not from the call of Delay.
RunningTween::RunningTween(const Living* owner, const void* key, float seconds)
    : owner(owner),
      ownerLife(owner->Life()),
      key(key),
      seconds(seconds),
      start(Clock::Time()),
      frame(Clock::FrameCount()) {}

}  // namespace detail

Tween& Tween::Delay(float seconds) {
  if (tween_) tween_->delay = seconds;
  return *this;
}

Tween& Tween::Ease(platform::Ease ease) {
  if (tween_) tween_->ease = ease;
  return *this;
}

Tween& Tween::Then(Callback<void()> completion) {
  // There is one completion, so a second call replaces the first. When the tween is over or its
  // owner is gone, the function is discarded without being called.
  if (IsRunning()) tween_->completion = std::move(completion);
  return *this;
}

void Tween::Skip() {
  // Holds the tween through Complete, since the completion may assign to this handle or destroy
  // it.
  const std::shared_ptr<RunningTween> tween = tween_;
  if (IsRunning()) Complete(*tween);
}

void Tween::Kill() {
  if (tween_) Drop(*tween_);
}

bool Tween::IsRunning() const {
  // The state alone is not enough: an owner may be gone before Run has come round to drop its
  // tween.
  return tween_ && tween_->state == State::Running && tween_->ownerLife.IsAlive();
}

void Tweens::Add(std::shared_ptr<RunningTween> added) {
  std::weak_ptr<RunningTween>& latest = Latest()[{added->owner, added->key}];
  // The table names the new tween before the old one is dropped, and the old one is undone before
  // the new one begins. A second shake therefore starts from the place to which the first was put
  // back.
  const std::shared_ptr<RunningTween> before = std::exchange(latest, added).lock();
  if (before) Drop(*before);
  Running().push_back(std::move(added));
}

void Tweens::Run() {
  auto& tweens = Running();
  const std::uint64_t frame = Clock::FrameCount();
  const double now = Clock::Time();
  // What starts meanwhile stands at the end and waits for the next frame.
  for (std::size_t i = 0, count = tweens.size(); i < count; ++i) {
    RunningTween& tween = *tweens[i];
    if (tween.state != State::Running) continue;
    // An exception from Begin, the easing or Apply ends this tween alone; the rest of the list
    // still advances.
    if (!GuardTween(tween, [&] { Advance(tween, frame, now); })) Drop(tween);
  }
  detail::RemoveOver(tweens, [](const auto& tween) { return tween->state != State::Running; });
  // Expired entries are swept only once the table has outgrown the list: with 10 tweens left,
  // above 84 entries. Without this it would keep growing as new owners are animated.
  if (Latest().size() > 2 * tweens.size() + 64) {
    std::erase_if(Latest(), [](const auto& entry) { return entry.second.expired(); });
  }
}

void Tweens::KillAll(const Living& owner) {
  const auto* object = dynamic_cast<const Object*>(&owner);
  // For an object, the tweens of its components count as well. Owners are compared by address and
  // not read, since some may be gone already.
  const auto isOf = [&](const Living* living) {
    return living == &owner ||
           (object && std::count(object->Components().begin(), object->Components().end(), living) > 0);
  };
  for (std::size_t i = 0; i < Running().size(); ++i) {
    RunningTween& tween = *Running()[i];
    if (isOf(tween.owner)) Drop(tween);
  }
}

std::size_t Tweens::Count() {
  return std::count_if(Running().begin(), Running().end(), [](const auto& tween) {
    return tween->state == State::Running && tween->ownerLife.IsAlive();
  });
}

namespace tween {

namespace {

template <float Vec3::*axis>
constexpr Property<Object, float> kLocal{[](const Object& object) { return object.LocalPosition().*axis; },
                                         [](Object& object, float value) {
                                           // Reads the position anew and changes one axis, so
                                           // tweens on x and y can run together without
                                           // overwriting each other.
                                           Vec3 position = object.LocalPosition();
                                           position.*axis = value;
                                           object.SetLocalPosition(position);
                                         }};
constexpr Property<Object, Vec3> kLocalPosition{
    [](const Object& object) { return object.LocalPosition(); },
    [](Object& object, Vec3 position) { object.SetLocalPosition(position); }};
constexpr Property<Object, Vec3> kScale{[](const Object& object) { return object.Scale(); },
                                        [](Object& object, Vec3 scale) { object.SetScale(scale); }};
constexpr Property<Object, Vec2> kScaleXY{[](const Object& object) { return object.Scale().Flat(); },
                                          [](Object& object, Vec2 scale) {
                                            object.SetScale({scale, object.Scale().z});
                                          }};
constexpr Property<Object, Vec3> kRotation{[](const Object& object) { return object.Rotation(); },
                                           [](Object& object, Vec3 degrees) { object.SetRotation(degrees); }};
// Touches the alpha alone, so the other channels may change meanwhile. A tween through kColor
// writes the alpha too; if both run, the later in the list wins each frame.
constexpr Property<ui::Graphic, float> kAlpha{
    [](const ui::Graphic& graphic) { return graphic.color.a; },
    [](ui::Graphic& graphic, float alpha) { graphic.color.a = alpha; }};
constexpr Property<ui::CanvasGroup, float> kGroupAlpha{
    [](const ui::CanvasGroup& group) { return group.alpha; },
    [](ui::CanvasGroup& group, float alpha) { group.alpha = alpha; }};
constexpr Property<ui::Graphic, platform::Color> kColor{
    [](const ui::Graphic& graphic) { return graphic.color; },
    [](ui::Graphic& graphic, platform::Color color) { graphic.color = color; }};
constexpr Property<ui::TextEffect, platform::Color> kEffectColor{
    [](const ui::TextEffect& effect) { return effect.color; },
    [](ui::TextEffect& effect, platform::Color color) { effect.color = color; }};

// Only their addresses count: they tell tweens without a property apart.
constexpr char kValue = 0, kShake = 0;

struct StepTween : detail::ValueTween<float> {
  // The key is the same for each Value tween, so an owner has one at a time: a second drops the
  // first, even if its function does something else.
  StepTween(const Living* owner, float to, float seconds, std::function<void(float)> step)
      : ValueTween(owner, &kValue, to, seconds), step(std::move(step)) {}
  // There is no property to read, so the start is the one that Value has stored.
  float Read() const override { return from; }
  void Write(float value) override { step(value); }
  std::function<void(float)> step;
};

// The object may be moved meanwhile: its place moves along.
struct ShakeTween : detail::RunningTween {
  ShakeTween(Object& object, Vec3 amplitude, float seconds)
      : RunningTween(&object, &kShake, seconds), object(object), amplitude(amplitude) {}
  void Apply(float part) override {
    // The reach shrinks as part grows: an amplitude of 10 at part 0.75 gives offsets between -2.5
    // and 2.5.
    const auto away = [&](float most) { return Random::Range(-most, most) * (1 - part); };
    MoveTo({away(amplitude.x), away(amplitude.y), away(amplitude.z)});
  }
  void Begin() override { home = last = object.LocalPosition(); }
  void ApplyEnd() override {
    // Before Begin there is no home to return to, as when a shake is skipped or dropped during its
    // delay; the object is then left where it is.
    if (begun) MoveTo({});
  }
  void Undo() override { ApplyEnd(); }
  void MoveTo(Vec3 offset) {
    // A place other than the last one written means that somebody moved the object, and home takes
    // over the difference. With home 100 and last 103, finding 113 makes home 110.
    if (const Vec3 now = object.LocalPosition(); now != last) home = home + now - last;
    object.SetLocalPosition(home + offset);
    // Read back instead of reusing the sum, so that a value the object stores differently is not
    // taken for a move from outside.
    last = object.LocalPosition();
  }
  Object& object;
  Vec3 amplitude, home, last;
};

}  // namespace

TweenOf<float> LocalX(Object& object, float to, float seconds) {
  return To(object, kLocal<&Vec3::x>, to, seconds);
}
TweenOf<float> LocalY(Object& object, float to, float seconds) {
  return To(object, kLocal<&Vec3::y>, to, seconds);
}
TweenOf<float> LocalZ(Object& object, float to, float seconds) {
  return To(object, kLocal<&Vec3::z>, to, seconds);
}
TweenOf<Vec3> LocalPosition(Object& object, Vec3 to, float seconds) {
  return To(object, kLocalPosition, to, seconds);
}
TweenOf<Vec3> Scale(Object& object, Vec3 to, float seconds) {
  return To(object, kScale, to, seconds);
}
TweenOf<Vec2> ScaleXY(Object& object, Vec2 to, float seconds) {
  return To(object, kScaleXY, to, seconds);
}
TweenOf<Vec3> Rotation(Object& object, Vec3 degrees, float seconds) {
  return To(object, kRotation, degrees, seconds);
}
TweenOf<float> Alpha(ui::Graphic& graphic, float to, float seconds) {
  return To(graphic, kAlpha, to, seconds);
}
TweenOf<float> Alpha(Object& object, float to, float seconds) {
  // An object without a CanvasGroup gets one here, and it stays after the tween has ended.
  return To(*object.GetOrAdd<ui::CanvasGroup>(), kGroupAlpha, to, seconds);
}
TweenOf<platform::Color> Color(ui::Graphic& graphic, platform::Color to, float seconds) {
  return To(graphic, kColor, to, seconds);
}
TweenOf<platform::Color> Color(ui::TextEffect& outline, platform::Color to, float seconds) {
  return To(outline, kEffectColor, to, seconds);
}

Tween Value(const Living* owner, float from, float to, float seconds, std::function<void(float)> step) {
  auto tween = std::make_shared<StepTween>(owner, to, seconds, std::move(step));
  tween->from = from;
  Tweens::Add(tween);
  return Tween(std::move(tween));
}

Tween Shake(Object& object, Vec3 amplitude, float seconds) {
  auto tween = std::make_shared<ShakeTween>(object, amplitude, seconds);
  Tweens::Add(tween);
  return Tween(std::move(tween));
}

}  // namespace tween

}  // namespace platform
