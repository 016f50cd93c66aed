#pragma once
#include <functional>
#include <memory>

#include "platform/geometry.h"
#include "platform/objects/callback.h"
#include "platform/objects/easing.h"

namespace ui {
class Graphic;
class TextEffect;
}  // namespace ui

namespace platform {

class Object;

// Something that a tween can change. A class that lets its own values be tweened holds one for each:
//   static constexpr Property<Outline, Color> kColor{[](const Outline& o) { return o.color; },
//                                                    [](Outline& o, Color c) { o.color = c; }};
template <class Target, class Value>
struct Property {
  Value (*get)(const Target&);
  void (*set)(Target&, Value);
};

namespace detail {

struct RunningTween {
  enum class State { Running, Complete, Dropped };

  RunningTween(const Living* owner, const void* key, float seconds);
  virtual ~RunningTween() = default;
  virtual void Begin() {}
  virtual void Apply(float part) = 0;
  virtual void ApplyEnd() = 0;
  virtual void Undo() {}               // dropped on its way
  void Release() { completion = {}; }  // which may hold this very tween

  const Living* owner;
  LifeTag ownerLife;
  const void* key;  // two of one key and owner exclude each other
  State state = State::Running;
  bool begun = false;
  float delay = 0;
  float seconds;
  double start;
  std::uint64_t frame;
  Ease ease = ease::Linear;
  Callback<void()> completion;
};

}  // namespace detail

// A value on its way from one number to another. It starts when it is made; what is said about it in the same
// frame still counts:
//   tween::LocalX(panel->object, 66, 0.2f).Delay(0.5f).Ease(ease::CubicOut).Then(this, [this] { Next(); });
// It ends with the object it changes. A second tween of the same property of the same object takes the place
// of the first, whose completion never runs. Zero seconds end at the next update.
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<detail::RunningTween> tween) : tween_(std::move(tween)) {}

  // The start value is taken when the delay is over.
  Tween& Delay(float seconds);
  Tween& Ease(platform::Ease ease);
  // Runs once, when the end value is set.
  template <class Function>
  Tween& Then(const Living* owner, Function function) {
    return Then({owner, std::move(function)});
  }
  Tween& Then(Callback<void()> completion);

  // Sets the end value and runs the completion, now. Does nothing when the tween has ended.
  void Skip();
  // Leaves the value where it is; the completion never runs.
  void Kill();
  bool IsComplete() const { return tween_ && tween_->state == detail::RunningTween::State::Complete; }
  bool IsRunning() const;

 protected:
  std::shared_ptr<detail::RunningTween> tween_;
};

class Tweens {
 public:
  static void Run();  // once a frame, before the timers
  // All of one object, those of its components too. No completion runs.
  static void KillAll(const Living& owner);
  static std::size_t Count();
  static void Add(std::shared_ptr<detail::RunningTween> tween);
};

namespace detail {

inline float Mix(float from, float to, float part) {
  return from + (to - from) * part;
}
inline Vec2 Mix(Vec2 from, Vec2 to, float part) {
  return from + (to - from) * part;
}
inline Vec3 Mix(Vec3 from, Vec3 to, float part) {
  return from + (to - from) * part;
}
inline Color Mix(Color from, Color to, float part) {
  return {Mix(from.r, to.r, part), Mix(from.g, to.g, part), Mix(from.b, to.b, part), Mix(from.a, to.a, part)};
}

template <class Value>
struct ValueTween : RunningTween {
  ValueTween(const Living* owner, const void* key, Value to, float seconds)
      : RunningTween(owner, key, seconds), to(to) {}
  virtual Value Read() const = 0;
  virtual void Write(Value value) = 0;
  void Begin() override {
    if (!given) from = Read();
  }
  void Apply(float part) override { Write(Mix(from, to, part)); }
  void ApplyEnd() override { Write(to); }

  Value from{}, to;
  bool given = false;
};

template <class Target, class Value>
struct PropertyTween : ValueTween<Value> {
  PropertyTween(Target& target, const Property<Target, Value>& property, Value to, float seconds)
      : ValueTween<Value>(&target, &property, to, seconds), target(target), property(property) {}
  Value Read() const override { return property.get(target); }
  void Write(Value value) override { property.set(target, value); }

  Target& target;
  const Property<Target, Value>& property;
};

}  // namespace detail

template <class Value>
class TweenOf : public Tween {
 public:
  explicit TweenOf(std::shared_ptr<detail::ValueTween<Value>> tween) : Tween(std::move(tween)) {}
  // Starts there instead of at the present value. Comes first in the line.
  TweenOf& From(Value value) {
    auto& tween = static_cast<detail::ValueTween<Value>&>(*tween_);
    tween.from = value;
    tween.given = true;
    return *this;
  }
};

namespace tween {

template <class Target, class Value>
TweenOf<Value> To(Target& target, const Property<Target, Value>& property, std::type_identity_t<Value> to,
                  float seconds) {
  auto tween = std::make_shared<detail::PropertyTween<Target, Value>>(target, property, to, seconds);
  Tweens::Add(tween);
  return TweenOf<Value>(std::move(tween));
}
template <class Target, class Value>
TweenOf<Value> To(Target&, const Property<Target, Value>&&, std::type_identity_t<Value>, float) = delete;

TweenOf<float> LocalX(Object& object, float to, float seconds);
TweenOf<float> LocalY(Object& object, float to, float seconds);
TweenOf<float> LocalZ(Object& object, float to, float seconds);
TweenOf<Vec3> LocalPosition(Object& object, Vec3 to, float seconds);
TweenOf<Vec3> Scale(Object& object, Vec3 to, float seconds);
TweenOf<Vec2> ScaleXY(Object& object, Vec2 to, float seconds);  // leaves z alone
inline TweenOf<Vec2> ScaleXY(Object& object, float to, float seconds) {
  return ScaleXY(object, Vec2{to, to}, seconds);
}
TweenOf<Vec3> Rotation(Object& object, Vec3 degrees, float seconds);
TweenOf<float> Alpha(ui::Graphic& graphic, float to, float seconds);
TweenOf<float> Alpha(Object& object, float to, float seconds);  // with all that stands below it
TweenOf<Color> Color(ui::Graphic& graphic, platform::Color to, float seconds);
TweenOf<platform::Color> Color(ui::TextEffect& outline, platform::Color to, float seconds);

// Hands each value on the way to a function, the last one too. An object has one of these.
Tween Value(const Living* owner, float from, float to, float seconds, std::function<void(float)> step);

// Shakes an object about its place, less and less, at most that far along each axis, and leaves it there.
Tween Shake(Object& object, Vec3 amplitude, float seconds);

}  // namespace tween

}  // namespace platform
