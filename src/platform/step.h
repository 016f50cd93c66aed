#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <initializer_list>
#include <optional>
#include <span>
#include <string_view>
#include <type_traits>
#include <utility>

#include "platform/living.h"

namespace platform {

template <class T>
class StepOf;

// A function that can wait: it returns `Step` and uses `co_await`.
//
//   Step TitleView::Opening() {
//     logo->Show();
//     co_await Seconds(1.5f);
//     co_await FadeOut();                          // another step
//     co_await Until([this] { return isLoaded; });
//   }
//
// `Start` runs it at once up to its first wait, from then on once a frame. A member function's step belongs
// to its object and is never resumed after that is gone; what it holds is given back then. A step that is
// stopped while it runs goes on to its next wait and no further.
using Step = StepOf<void>;

class StepHandle;

namespace detail {

struct StepPromise;

enum class Wake : std::uint8_t { Frame, Time, RealTime, FrameEnd, StepEnd };

// A started step together with all that is nested in it.
struct RunningStep {
  enum class State : std::uint8_t { Waiting, Running, Over };

  State state = State::Waiting;
  Wake wake = Wake::Frame;
  bool stopped = false;
  bool goesOn = false;   // suspended only to let another of its nested steps run
  bool awaited = false;  // somebody may wait for its end
  std::uint32_t uses = 0;
  std::uint64_t since = 0;  // the frame in which the wait began
  double due = 0;
  bool (*test)(void*) = nullptr;
  void* condition = nullptr;
  RunningStep* target = nullptr;

  StepPromise* root = nullptr;
  StepPromise* leaf = nullptr;  // the innermost, which waits or runs
  const Living* owner = nullptr;
  LifeTag ownerLife;
  std::size_t index = 0;

  void Wait(Wake wake, double seconds = 0);
};

struct StepPromise {
  StepPromise() = default;
  // The compiler hands over the object of a member function first.
  template <class... Rest>
  explicit StepPromise(const Living& owner, const Rest&...) : owner(&owner), ownerLife(owner.Life()) {}

  struct Final {
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> handle) const noexcept {
      StepPromise& ended = handle.promise();
      ended.run->leaf = ended.outer;
      ended.run->goesOn = true;
    }
    void await_resume() const noexcept {}
  };

  std::suspend_always initial_suspend() noexcept { return {}; }
  Final final_suspend() noexcept { return {}; }
  void unhandled_exception() { failure = std::current_exception(); }

  // Whatever can be waited for. Each of them asks the running step first whether it was stopped.
  template <class Wait>
  requires requires(Wait wait) { wait.run = static_cast<RunningStep*>(nullptr); }
  Wait& await_transform(Wait&& wait) {
    wait.run = run;
    return wait;
  }
  template <class T>
  auto await_transform(StepOf<T>&& step);
  auto await_transform(const StepHandle& handle);

  std::coroutine_handle<> frame;
  std::coroutine_handle<>* holder = nullptr;  // where the frame's owner keeps it
  RunningStep* run = nullptr;
  StepPromise* outer = nullptr;
  const Living* owner = nullptr;
  LifeTag ownerLife;
  std::exception_ptr failure;
};

template <class T>
struct StepPromiseOf : StepPromise {
  using StepPromise::StepPromise;
  StepOf<T> get_return_object();
  void return_value(T value) { result = std::move(value); }
  std::optional<T> result;
};

template <>
struct StepPromiseOf<void> : StepPromise {
  using StepPromise::StepPromise;
  StepOf<void> get_return_object();
  void return_void() {}
};

StepHandle StartStep(const Living* owner, StepPromise* step);

}  // namespace detail

// A step that gives a result to whoever waits for it. When its own object goes before it ends, the result
// is an empty T.
template <class T>
class [[nodiscard("a step does nothing until it is started or waited for")]] StepOf {
 public:
  using Promise = detail::StepPromiseOf<T>;

  StepOf() = default;
  explicit StepOf(Promise * promise) : promise_(promise), frame_(promise->frame) {}
  StepOf(StepOf && other) noexcept
      : promise_(std::exchange(other.promise_, nullptr)), frame_(std::exchange(other.frame_, nullptr)) {}
  StepOf& operator=(StepOf other) noexcept {
    std::swap(promise_, other.promise_);
    std::swap(frame_, other.frame_);
    return *this;
  }
  ~StepOf() {
    if (frame_) frame_.destroy();
  }

  explicit operator bool() const {
    return static_cast<bool>(frame_);
  }

 private:
  friend struct detail::StepPromise;
  template <class U>
  friend StepHandle Start(StepOf<U> step);
  template <class U>
  friend StepHandle Start(const Living* owner, StepOf<U> step);

  detail::StepPromise* Release() {
    frame_ = nullptr;
    return std::exchange(promise_, nullptr);
  }

  Promise* promise_ = nullptr;
  std::coroutine_handle<> frame_;
};

// Names a started step. It can be kept, asked, stopped, and waited for by any number of steps, also after
// its end. Whoever waits for a step that was stopped or failed waits on, until it is stopped itself or its
// object goes.
class StepHandle {
 public:
  StepHandle() = default;
  explicit StepHandle(detail::RunningStep* run) : run_(run) {
    if (run_) ++run_->uses;
  }
  StepHandle(const StepHandle& other) : StepHandle(other.run_) {}
  StepHandle(StepHandle&& other) noexcept : run_(std::exchange(other.run_, nullptr)) {}
  StepHandle& operator=(StepHandle other) noexcept {
    std::swap(run_, other.run_);
    return *this;
  }
  ~StepHandle() {
    if (run_ && --run_->uses == 0) delete run_;
  }

  bool IsRunning() const { return run_ && run_->state != detail::RunningStep::State::Over && !run_->stopped; }
  void Stop() const;

 private:
  friend struct detail::StepPromise;
  detail::RunningStep* run_ = nullptr;
};

// Runs the step at once up to its first wait. With an owner it ends with that as well.
template <class T>
StepHandle Start(StepOf<T> step) {
  return detail::StartStep(nullptr, step.Release());
}
template <class T>
StepHandle Start(const Living* owner, StepOf<T> step) {
  if (!owner) throw MissingReference(typeid(Living));
  return detail::StartStep(owner, step.Release());
}

namespace detail {

struct [[nodiscard("write co_await before it")]] Pause {
  Wake wake;
  double seconds = 0;
  RunningStep* run = nullptr;

  bool await_ready() const {
    return false;
  }
  void await_suspend(std::coroutine_handle<>) const {
    run->Wait(wake, seconds);
  }
  void await_resume() const {}
};

template <class Condition>
struct [[nodiscard("write co_await before it")]] Test {
  Condition condition;
  bool atOnce;
  RunningStep* run = nullptr;
  std::exception_ptr failure;

  bool await_ready() {
    return atOnce && !run->stopped && condition() && !run->stopped;
  }
  void await_suspend(std::coroutine_handle<>) {
    run->Wait(Wake::Frame);
    run->condition = this;
    run->test = [](void* self) { return static_cast<Test*>(self)->Passes(); };
  }
  void await_resume() {
    if (failure) std::rethrow_exception(failure);
  }
  bool Passes() {
    try {
      return condition();
    } catch (...) {
      failure = std::current_exception();  // belongs to the step, which may catch it
      return true;
    }
  }
};

}  // namespace detail

// What a step can wait for, besides another step and a handle.
inline detail::Pause NextFrame() {
  return {detail::Wake::Frame};
}
// The end of this frame, when it has been drawn.
inline detail::Pause FrameEnd() {
  return {detail::Wake::FrameEnd};
}
// Game time; at least until the next frame. The frame that comes nearest counts, not the one after it.
inline detail::Pause Seconds(float seconds) {
  return {detail::Wake::Time, seconds};
}
// The same whatever the time scale.
inline detail::Pause RealSeconds(float seconds) {
  return {detail::Wake::RealTime, seconds};
}
// Tested at once and then in each frame.
template <class Condition>
detail::Test<Condition> Until(Condition condition) {
  return {std::move(condition), true};
}
// Tested in each frame from the next one on.
template <class Condition>
detail::Test<Condition> UntilLater(Condition condition) {
  return {std::move(condition), false};
}

// For the frame loop and for whoever ends the work of others.
class Steps {
 public:
  static void Run();          // once a frame
  static void RunFrameEnd();  // after drawing, before the memory of destroyed objects goes
  static void StopAll(const Living* owner);
  static void StopAll(std::span<const Living* const> owners);
  static void StopEverything();
  static std::size_t Count();
};

namespace detail {

template <class T>
StepOf<T> StepPromiseOf<T>::get_return_object() {
  frame = std::coroutine_handle<StepPromiseOf>::from_promise(*this);
  return StepOf<T>(this);
}

inline StepOf<void> StepPromiseOf<void>::get_return_object() {
  frame = std::coroutine_handle<StepPromiseOf>::from_promise(*this);
  return StepOf<void>(this);
}

template <class T>
auto StepPromise::await_transform(StepOf<T>&& step) {
  struct Nested {
    StepOf<T> step;
    StepPromise* outer;

    bool await_ready() const { return !step && !outer->run->stopped; }
    void await_suspend(std::coroutine_handle<>) {
      outer->run->Wait(Wake::Frame);
      if (!step) return;
      step.promise_->run = outer->run;
      step.promise_->outer = outer;
      step.promise_->holder = &step.frame_;
      outer->run->leaf = step.promise_;
      outer->run->goesOn = true;
    }
    T await_resume() {
      const StepOf<T> ended = std::move(step);
      if (ended && ended.promise_->failure) std::rethrow_exception(ended.promise_->failure);
      if constexpr (!std::is_void_v<T>) {
        return ended && ended.promise_->result ? std::move(*ended.promise_->result) : T();
      }
    }
  };
  return Nested{std::move(step), this};
}

inline auto StepPromise::await_transform(const StepHandle& handle) {
  struct Join {
    StepHandle handle;
    RunningStep* run;

    bool await_ready() const {
      const RunningStep* target = handle.run_;
      return !run->stopped && (!target || (target->state == RunningStep::State::Over && !target->stopped));
    }
    void await_suspend(std::coroutine_handle<>) const {
      run->Wait(Wake::StepEnd);
      run->target = handle.run_;
      if (run->target) run->target->awaited = true;
    }
    void await_resume() const {}
  };
  return Join{handle, run};
}

// What a step is given must last as long as the step, not as long as the call.
template <class T>
inline constexpr bool kLasts = !std::is_reference_v<T> && !std::is_convertible_v<T, const volatile Living*>;
template <class Char, class Traits>
inline constexpr bool kLasts<std::basic_string_view<Char, Traits>> = false;
template <class T, std::size_t size>
inline constexpr bool kLasts<std::span<T, size>> = false;
template <class T>
inline constexpr bool kLasts<std::initializer_list<T>> = false;

template <class T>
inline constexpr bool kIsStepObject = std::is_lvalue_reference_v<T> &&
                                      (std::is_base_of_v<Living, std::remove_cvref_t<T>> ||
                                       std::is_empty_v<std::remove_cvref_t<T>>);  // a lambda without captures

template <class... Args>
inline constexpr bool kFirstLasts = true;
template <class First, class... Rest>
inline constexpr bool kFirstLasts<First, Rest...> = kIsStepObject<First> || kLasts<First>;

template <class... Args>
inline constexpr bool kRestLasts = true;
template <class First, class... Rest>
inline constexpr bool kRestLasts<First, Rest...> = (kLasts<Rest> && ...);

}  // namespace detail

}  // namespace platform

template <class T, class... Args>
struct std::coroutine_traits<platform::StepOf<T>, Args...> {
  static_assert(
      platform::detail::kFirstLasts<Args...>,
      "A step is a member function of a Living, a free function, or a lambda that captures nothing: "
      "whatever else it is called on, or takes by reference, may be gone when it goes on.");
  static_assert(
      platform::detail::kRestLasts<Args...>,
      "A step takes its parameters by value: a reference, string_view, span or pointer to an object "
      "may be gone when it goes on. Take a std::string, a std::vector, a Ref.");
  using promise_type = platform::detail::StepPromiseOf<T>;
};
