/*
 * Queues steps and runs them on an executor, with a limit on how many run together. Wait() polls
 * RunWaiting(), which starts queued steps while places are free, and Run() gives a place back when
 * its step ends. The batch is over when the queue is empty and the count is zero.
 */
#include "core/coroutine_unifier.h"

namespace Korvath {

CoroutineUnifier::CoroutineUnifier(Ref<Component> executor, int maxCoroutines)
    : executor(std::move(executor)),
      maxConnection(maxCoroutines < 1 ? DefaultMaxConnection : maxCoroutines) {}

void CoroutineUnifier::Add(Step step) {
  waitings.push_back(std::move(step));
}

Step CoroutineUnifier::Wait() {
  co_await Until([this] { return RunWaiting(); });
}

bool CoroutineUnifier::RunWaiting() {
  for (int free = maxConnection - executings; free > 0 && !waitings.empty(); --free) {
    Step next = std::move(waitings.front());
    waitings.pop_front();
    // Counted before the start, so that a step which ends inside StartStep lowers a count that
    // includes it.
    ++executings;
    coroutines.push_back(executor->StartStep(Run(this, std::move(next))));
  }
  return waitings.empty() && executings == 0;
}

Step CoroutineUnifier::Run(Ref<CoroutineUnifier> batch, Step step) {
  // A step that fails frees its place as well, or the batch would wait for it for ever.
  struct Place {
    Ref<CoroutineUnifier> batch;
    ~Place() {
      if (batch) --batch->executings;
    }
  } place{batch};
  co_await std::move(step);
}

void CoroutineUnifier::Dispose() {
  const std::vector<StepHandle> running = std::move(coroutines);
  coroutines.clear();
  waitings.clear();
  for (auto handle = running.rbegin(); handle != running.rend(); ++handle) handle->Stop();
  executings = 0;
}

}  // namespace Korvath
