#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <functional>
#include <future>
#include <memory>
#include <mutex>
#include <thread>

namespace platform {

// Does what takes longer than a frame may on a thread of its own, one after the other.
class Worker {
 public:
  Worker() = default;
  ~Worker();
  Worker(const Worker&) = delete;
  Worker& operator=(const Worker&) = delete;

  // While nobody minds a long frame, as in tests, work is better done at once.
  static inline bool isWanted = false;
  // Measurements run faster than the clock, and give it the time that it would have had.
  static bool IsBusy() { return waiting_ > 0; }

  template <class Work>
  auto Run(Work work) {
    const auto task = std::make_shared<std::packaged_task<decltype(work())()>>(std::move(work));
    Add([task] { (*task)(); });
    return task->get_future();
  }
  template <class Result>
  static bool IsDone(const std::future<Result>& result) {
    return result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
  }

 private:
  void Add(std::function<void()> task);
  void Work();

  static inline std::atomic<int> waiting_ = 0;  // tasks
  std::mutex mutex_;
  std::condition_variable news_;
  std::deque<std::function<void()>> tasks_;
  bool ends_ = false;
  std::thread thread_;
};

}  // namespace platform
