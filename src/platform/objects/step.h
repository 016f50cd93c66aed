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

#include "platform/objects/living.h"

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
  std::uint64_t frame = 0;  // in which the wait began
  double began = 0;
  float seconds = 0;
  bool (*test)(void*) = nullptr;
  void* condition = nullptr;
  RunningStep* target = nullptr;

  StepPromise* root = nullptr;
  StepPromise* leaf = nullptr;  // the innermost, which waits or runs
  const Living* owner = nullptr;
  LifeTag ownerLife;
  std::size_t index = 0;

  void Wait(Wake wake, float seconds = 0);
  // Stopped, or its object is gone: then even a wait that would be over at once is its last.
  bool IsEnding() const;
};

struct StepPromise {
  StepPromise() = default;
  // The compiler hands over the object of a member function first.
  template <class... Rest>
  explicit StepPromise(const Living& owner, const Rest&...) : owner(&owner), ownerLife(owner.Life()) {}

  struct Begin {
    StepPromise* step;
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> frame) const noexcept { step->frame = frame; }
    void await_resume() const noexcept {}
  };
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

  Begin initial_suspend() noexcept { return {this}; }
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
  StepPromise** holder = nullptr;  // where the one who waits for it keeps it
  RunningStep* run = nullptr;
  StepPromise* outer = nullptr;
  const Living* owner = nullptr;
  LifeTag ownerLife;
  std::exception_ptr failure;
};

template <class T>
struct StepPromiseOf : StepPromise {
  using StepPromise::StepPromise;
  StepOf<T> get_return_object() { return StepOf<T>(this); }
  void return_value(T value) { result = std::move(value); }
  std::optional<T> result;
};

template <>
struct StepPromiseOf<void> : StepPromise {
  using StepPromise::StepPromise;
  inline StepOf<void> get_return_object();
  void return_void() {}
};

StepHandle StartStep(const Living* owner, StepPromise* step);

}  // namespace detail

// A step that gives a result to whoever waits for it. When its own object goes before it ends, the result
// is an empty T.
template <class T>
class [[nodiscard("a step does nothing until it is started or waited for")]] StepOf {
 public:
  StepOf() = default;
  explicit StepOf(detail::StepPromise * step) : step_(step) {}
  StepOf(StepOf && other) noexcept : step_(std::exchange(other.step_, nullptr)) {}
  StepOf& operator=(StepOf other) noexcept {
    std::swap(step_, other.step_);
    return *this;
  }
  ~StepOf() {
    if (step_) step_->frame.destroy();
  }

  explicit operator bool() const {
    return step_ != nullptr;
  }

 private:
  friend struct detail::StepPromise;
  template <class U>
  friend StepHandle Start(StepOf<U> step);
  template <class U>
  friend StepHandle Start(const Living* owner, StepOf<U> step);

  detail::StepPromise* step_ = nullptr;
};

// Names a started step. It can be kept, asked, stopped, and waited for by any number of steps, also after
// its end, however that came.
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
  return detail::StartStep(nullptr, std::exchange(step.step_, nullptr));
}
template <class T>
StepHandle Start(const Living* owner, StepOf<T> step) {
  if (!owner) throw MissingReference(typeid(Living));
  return detail::StartStep(owner, std::exchange(step.step_, nullptr));
}

namespace detail {

struct [[nodiscard("write co_await before it")]] Pause {
  Wake wake;
  float seconds = 0;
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
    return atOnce && !run->IsEnding() && condition() && !run->IsEnding();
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
// Game time; at least until the next frame.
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
  static void RunFrameEnd();  // after drawing
  // Frees the steps whose objects are gone, while the memory of those still stands: what the steps hold may
  // speak to them.
  static void EndOrphans();
  static void StopAll(const Living* owner);
  static void StopAll(std::span<const Living* const> owners);
  static void StopEverything();
  static std::size_t Count();
};

namespace detail {

inline StepOf<void> StepPromiseOf<void>::get_return_object() {
  return StepOf<void>(this);
}

template <class T>
auto StepPromise::await_transform(StepOf<T>&& step) {
  struct Nested {
    StepOf<T> step;
    StepPromise* outer;

    bool await_ready() const { return !step && !outer->run->IsEnding(); }
    void await_suspend(std::coroutine_handle<>) {
      outer->run->Wait(Wake::Frame);
      StepPromise* inner = step.step_;
      if (!inner) return;
      inner->run = outer->run;
      inner->outer = outer;
      inner->holder = &step.step_;
      outer->run->leaf = inner;
      outer->run->goesOn = true;
    }
    T await_resume() {
      const StepOf<T> ended = std::move(step);
      auto* inner = static_cast<StepPromiseOf<T>*>(ended.step_);
      if (inner && inner->failure) std::rethrow_exception(inner->failure);
      if constexpr (!std::is_void_v<T>) return inner && inner->result ? std::move(*inner->result) : T();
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
      return !run->IsEnding() && (!target || target->state == RunningStep::State::Over);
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

// The class of a lambda is not complete while its body is read.
template <class T>
concept Closure = std::is_lvalue_reference_v<T> && !requires {
  sizeof(T);
};

template <class T>
concept OwnObject = std::is_lvalue_reference_v<T> && std::is_base_of_v<Living, std::remove_cvref_t<T>>;

template <class... Args>
inline constexpr bool kAllLast = (kLasts<Args> && ...);
template <OwnObject First, class... Rest>
inline constexpr bool kAllLast<First, Rest...> = kAllLast<void, Rest...>;

template <class Promise, class Lambda>
struct LambdaPromise : Promise {
  using Promise::Promise;
  StepPromise::Begin initial_suspend() noexcept {
    static_assert(
        std::is_empty_v<Lambda>,
        "A lambda that captures is gone when its step goes on. Give it what it needs as parameters.");
    return Promise::initial_suspend();
  }
};

}  // namespace detail

}  // namespace platform

template <class T, class... Args>
struct std::coroutine_traits<platform::StepOf<T>, Args...> {
  static_assert(
      platform::detail::kAllLast<Args...>,
      "A step takes its parameters by value: a reference, string_view, span or pointer to an object "
      "may be gone when it goes on. Take a std::string, a std::vector, a Ref. Only the object that "
      "the step belongs to comes by reference, and first.");
  using promise_type = platform::detail::StepPromiseOf<T>;
};

template <class T, platform::detail::Closure Lambda, class... Args>
struct std::coroutine_traits<platform::StepOf<T>, Lambda, Args...> {
  using promise_type = platform::detail::LambdaPromise<
      typename std::coroutine_traits<platform::StepOf<T>, Args...>::promise_type,
      std::remove_cvref_t<Lambda>>;
};
