#pragma once
#include <memory>

#include "platform/objects/callback.h"

namespace platform {

namespace detail {
struct RunningTimer;
}

// Names a timer, so that it can be stopped: also from its own callback, and after its end.
class Timer {
 public:
  Timer() = default;
  explicit Timer(std::shared_ptr<detail::RunningTimer> timer) : timer_(std::move(timer)) {}
  bool IsRunning() const;
  void Stop();

 private:
  std::shared_ptr<detail::RunningTimer> timer_;
};

// Called by the frame loop: after the tweens, so that a tween and a timer of the same length end in this
// order, and before the steps.
class Timers {
 public:
  static void Run();
  static std::size_t Count();

  static Timer Start(const Living* owner, float seconds, Callback<void()> callback);
  static Timer StartDelay(const Living* owner, float seconds, Callback<void()> callback);
};

// All of them end with their owner, follow the time scale and never call before the next frame.

template <class Function>
Timer After(const Living* owner, float seconds, Function function) {
  return Timers::Start(owner, seconds, {owner, std::move(function)});
}

// An object has one delay: a new one replaces the pending one, whose function is never called.
template <class Function>
Timer Delay(const Living* owner, float seconds, Function function) {
  return Timers::StartDelay(owner, seconds, {owner, std::move(function)});
}
// Without a function it only replaces.
inline Timer Delay(const Living* owner, float seconds) {
  return Timers::StartDelay(owner, seconds, {});
}

}  // namespace platform
