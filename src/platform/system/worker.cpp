/*
 * Runs queued tasks in order on one thread, which the first Add starts and the destructor joins;
 * the mutex guards the queue and the end flag.
 */
#include "platform/system/worker.h"

namespace platform {

Worker::~Worker() {
  if (!thread_.joinable()) return;
  {
    const std::lock_guard lock(mutex_);
    ends_ = true;
  }
  news_.notify_one();
  thread_.join();
}

void Worker::Add(std::function<void()> task) {
  ++waiting_;
  {
    const std::lock_guard lock(mutex_);
    tasks_.push_back(std::move(task));
  }
  if (!thread_.joinable()) thread_ = std::thread([this] { Work(); });
  news_.notify_one();
}

void Worker::Work() {
  for (std::unique_lock lock(mutex_);; lock.lock()) {
    news_.wait(lock, [this] { return ends_ || !tasks_.empty(); });
    if (ends_) return;
    const std::function<void()> task = std::move(tasks_.front());
    tasks_.pop_front();
    // Unlocked while the task runs, so that Add can queue more meanwhile.
    lock.unlock();
    task();
    --waiting_;
  }
}

}  // namespace platform
