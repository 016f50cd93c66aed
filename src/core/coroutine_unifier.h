#pragma once
#include <deque>
#include <vector>

#include "platform/base.h"

namespace Korvath {

// A batch of steps, a few at a time, oldest first. What still runs is stopped with it.
class CoroutineUnifier : public platform::Living {
 public:
  static constexpr int DefaultMaxConnection = 2;

  // Fewer than one at a time means the default.
  explicit CoroutineUnifier(Ref<Component> executor, int maxCoroutines = 0);
  ~CoroutineUnifier() override { Dispose(); }

  void Add(Step step);  // nothing starts before Wait
  Step Wait();          // ends when nothing is left of the batch
  void Dispose();

 private:
  bool RunWaiting();
  static Step Run(Ref<CoroutineUnifier> batch, Step step);

  Ref<Component> executor;
  int maxConnection;
  std::deque<Step> waitings;
  int executings = 0;
  std::vector<StepHandle> coroutines;
};

}  // namespace Korvath
