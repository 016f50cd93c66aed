// A compiler passes when the temporaries of an awaited expression are destroyed exactly once.
#include <coroutine>
#include <utility>

static int live = 0;
struct Guard {
  Guard() { ++live; }
  Guard(const Guard&) { ++live; }
  Guard(Guard&&) noexcept { ++live; }
  ~Guard() { --live; }
};
struct Task {
  struct promise_type {
    Task get_return_object() { return {std::coroutine_handle<promise_type>::from_promise(*this)}; }
    std::suspend_always initial_suspend() noexcept { return {}; }
    std::suspend_always final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() {}
  };
  std::coroutine_handle<promise_type> handle;
};
struct Wait {
  Guard held;
  bool await_ready() const noexcept { return false; }
  void await_suspend(std::coroutine_handle<>) const noexcept {}
  void await_resume() const noexcept {}
};
static Wait Make(Guard held) {
  return Wait{std::move(held)};
}
static Task Run(Guard held) {
  co_await Make(Guard{held});
  co_await Wait{Guard{}};
}
int main() {
  {
    Task task = Run(Guard{});
    while (!task.handle.done()) task.handle.resume();
    task.handle.destroy();
  }
  return live == 0 ? 0 : 1;
}
