/*
 * Calls functions once after a span of game time. Start and StartDelay put an entry into one
 * shared list, and Run, once per frame, calls those that are due and then removes the ones that
 * are over. An entry is pending just as long as it has a callback, so stopping, replacing and
 * firing all work by emptying that.
 */
#include "platform/objects/timer.h"

#include <vector>

#include "platform/log.h"
#include "platform/objects/running.h"
#include "platform/system/clock.h"

namespace platform {

namespace detail {

struct RunningTimer {
  enum class Kind { Once, Delay };
  Kind kind;
  const Living* owner;
  Callback<void()> callback;
  float seconds;
  double began = Clock::Time();
  std::uint64_t frame = Clock::FrameCount();

  void Release() { callback = {}; }  // which may hold this very timer
};

}  // namespace detail

namespace {

using detail::RunningTimer;
using Kind = RunningTimer::Kind;

// Never destroyed: callbacks may hold what is gone at the exit.
std::vector<std::shared_ptr<RunningTimer>>& Running() {
  static auto& timers = *new std::vector<std::shared_ptr<RunningTimer>>;
  return timers;
}

Timer Add(RunningTimer timer) {
  if (!timer.callback) return {};
  return Timer(Running().emplace_back(std::make_shared<RunningTimer>(std::move(timer))));
}

}  // namespace

bool Timer::IsRunning() const {
  return timer_ && timer_->callback;
}

void Timer::Stop() {
  if (timer_) timer_->callback = {};
}

Timer Timers::Start(const Living* owner, float seconds, Callback<void()> callback) {
  return Add({Kind::Once, owner, std::move(callback), seconds});
}

Timer Timers::StartDelay(const Living* owner, float seconds, Callback<void()> callback) {
  // Goes by index and reads the size anew, since letting go of a callback may destroy things that
  // add timers. The pending delay goes even when the new callback is empty; Add then adds nothing.
  for (std::size_t i = 0; i < Running().size(); ++i) {
    RunningTimer& timer = *Running()[i];
    if (timer.owner == owner && timer.kind == Kind::Delay) timer.callback = {};
  }
  return Add({Kind::Delay, owner, std::move(callback), seconds});
}

void Timers::Run() {
  auto& timers = Running();
  const std::uint64_t frame = Clock::FrameCount();
  const double now = Clock::Time();
  // What starts meanwhile stands at the end and waits for the next frame.
  for (std::size_t i = 0, count = timers.size(); i < count; ++i) {
    RunningTimer& timer = *timers[i];
    if (!timer.callback || timer.frame == frame || !HavePassed(timer.seconds, timer.began, now)) continue;
    // Taken out before the call, so IsRunning is already false inside it and a Stop from there
    // finds nothing left to clear. The copy keeps the function alive while it runs.
    const Callback<void()> callback = timer.callback;
    timer.callback = {};
    const std::type_info* owner = callback.OwnerClass();
    try {
      callback();
    } catch (...) {
      timer.callback = {};
      log::CurrentException("timer", owner);
    }
  }
  detail::RemoveOver(timers, [](const auto& timer) { return !timer->callback; });
}

std::size_t Timers::Count() {
  return std::count_if(Running().begin(), Running().end(),
                       [](const auto& timer) { return static_cast<bool>(timer->callback); });
}

}  // namespace platform
