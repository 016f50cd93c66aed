#include "platform/objects/step.h"

#include <string>
#include <unordered_set>
#include <vector>

#include "platform/log.h"
#include "platform/system/clock.h"

namespace platform {

namespace detail {

namespace {

using State = RunningStep::State;

struct Schedule {
  std::vector<RunningStep*> steps;  // in the order of their start; those that are over leave a gap
  std::size_t count = 0;
  int walks = 0;
  std::uint64_t frameEnds = 0;
  std::uint64_t deaths = 0;
};

// Never destroyed: what a step still holds at the exit may need things that are gone by then.
Schedule& Current() {
  static Schedule& schedule = *new Schedule;
  return schedule;
}

// Walks the steps there are now; those that start meanwhile have run already.
template <class Work>
void ForEachStep(Work work) {
  Schedule& schedule = Current();
  if (schedule.walks == 0 && schedule.count < schedule.steps.size()) {
    std::erase(schedule.steps, nullptr);
    for (std::size_t i = 0; i < schedule.steps.size(); ++i) schedule.steps[i]->index = i;
  }
  ++schedule.walks;
  for (std::size_t i = 0, size = schedule.steps.size(); i < size; ++i) {
    if (RunningStep* run = schedule.steps[i]) work(*run);
  }
  --schedule.walks;
}

bool IsGone(const Living* owner, const LifeTag& life) {
  return owner && !life.IsAlive();
}

void Advance(RunningStep& run);

// Takes the step off the schedule before its frame goes, since that may start and stop other steps.
void End(RunningStep& run) {
  Schedule& schedule = Current();
  const StepHandle keep(&run);
  const bool completed = !run.leaf && !run.stopped && !run.root->failure;
  const std::exception_ptr failure = run.leaf ? nullptr : run.root->failure;
  run.stopped = !completed;
  run.state = State::Over;
  schedule.steps[run.index] = nullptr;
  --schedule.count;
  --run.uses;
  run.root->frame.destroy();
  run.root = run.leaf = nullptr;

  if (failure) {
    const bool owned = run.owner && run.ownerLife.IsAlive();
    log::Guard(owned ? "step of " + log::TypeName(typeid(*run.owner)) : "step",
               [&] { std::rethrow_exception(failure); });
  }
  if (run.awaited) {
    ForEachStep([&](RunningStep& other) {
      if (other.state == State::Waiting && other.wake == Wake::StepEnd && other.target == &run)
        Advance(other);
    });
  }
}

StepPromise* OutermostGone(const RunningStep& run) {
  StepPromise* gone = nullptr;
  for (StepPromise* step = run.leaf; step; step = step->outer) {
    if (IsGone(step->owner, step->ownerLife)) gone = step;
  }
  return gone;
}

// False when the step must end. A nested step whose object is gone ends alone, and the one that waits for it
// goes on.
bool MayGoOn(RunningStep& run) {
  while (run.IsEnding()) {
    StepPromise* gone = OutermostGone(run);
    if (run.stopped || IsGone(run.owner, run.ownerLife) || !gone->outer) return false;
    run.leaf = gone->outer;
    run.Wait(Wake::Frame);
    run.frame = 0;
    run.goesOn = true;
    *gone->holder = nullptr;
    gone->frame.destroy();
  }
  return true;
}

// Marked as running meanwhile, so that whoever stops it from inside only marks it.
void Advance(RunningStep& run) {
  run.state = State::Running;
  bool goesOn = MayGoOn(run) && (!run.test || run.test(run.condition));
  while (goesOn && MayGoOn(run)) {
    run.goesOn = false;
    run.leaf->frame.resume();
    if (!run.leaf) return End(run);
    goesOn = run.goesOn;
  }
  if (!MayGoOn(run)) return End(run);
  run.state = State::Waiting;
}

void Stop(RunningStep& run) {
  if (run.state == State::Over) return;
  run.stopped = true;
  if (run.state == State::Waiting) End(run);
}

}  // namespace

void RunningStep::Wait(Wake how, float span) {
  wake = how;
  frame = how == Wake::FrameEnd ? Current().frameEnds : Clock::FrameCount();
  began = how == Wake::RealTime ? Clock::UnscaledTime() : Clock::Time();
  seconds = span;
  test = nullptr;
  target = nullptr;
}

bool RunningStep::IsEnding() const {
  return stopped || IsGone(owner, ownerLife) || OutermostGone(*this);
}

StepHandle StartStep(const Living* owner, StepPromise* step) {
  if (!step) return {};
  Schedule& schedule = Current();
  RunningStep* run = new RunningStep;
  const StepHandle handle(run);
  run->root = run->leaf = step;
  run->owner = owner ? owner : step->owner;
  run->ownerLife = owner ? owner->Life() : step->ownerLife;
  run->index = schedule.steps.size();
  ++run->uses;
  step->run = run;
  schedule.steps.push_back(run);
  ++schedule.count;
  Advance(*run);
  return handle;
}

}  // namespace detail

void StepHandle::Stop() const {
  const StepHandle keep = *this;
  if (run_) detail::Stop(*run_);
}

void Steps::Run() {
  using namespace detail;
  EndOrphans();
  const std::uint64_t frame = Clock::FrameCount();
  const double time = Clock::Time(), realTime = Clock::UnscaledTime();
  ForEachStep([&](RunningStep& run) {
    if (run.state != State::Waiting || run.frame == frame) return;
    if (run.wake == Wake::Frame || (run.wake == Wake::Time && HavePassed(run.seconds, run.began, time)) ||
        (run.wake == Wake::RealTime && HavePassed(run.seconds, run.began, realTime))) {
      Advance(run);
    }
  });
}

void Steps::RunFrameEnd() {
  using namespace detail;
  const std::uint64_t frameEnd = ++Current().frameEnds;
  ForEachStep([&](RunningStep& run) {
    if (run.state == State::Waiting && run.wake == Wake::FrameEnd && run.frame != frameEnd) Advance(run);
  });
}

void Steps::EndOrphans() {
  using namespace detail;
  Schedule& schedule = Current();
  while (schedule.deaths != LifeTag::Deaths()) {
    schedule.deaths = LifeTag::Deaths();
    ForEachStep([](RunningStep& run) {
      if (run.state != State::Waiting) return;
      run.state = State::Running;
      if (!MayGoOn(run)) return End(run);
      run.state = State::Waiting;
    });
  }
}

namespace {

// All are marked first: none of them goes on because another one that it waits for has ended.
template <class IsMeant>
void StopThose(IsMeant isMeant) {
  std::vector<StepHandle> meant;
  detail::ForEachStep([&](detail::RunningStep& run) {
    if (!isMeant(run)) return;
    run.stopped = true;
    meant.emplace_back(&run);
  });
  for (const StepHandle& step : meant) step.Stop();
}

}  // namespace

void Steps::StopAll(const Living* owner) {
  StopThose([&](const detail::RunningStep& run) { return run.owner == owner; });
}

void Steps::StopAll(std::span<const Living* const> owners) {
  if (Count() == 0) return;
  const std::unordered_set<const Living*> all(owners.begin(), owners.end());
  StopThose([&](const detail::RunningStep& run) { return all.contains(run.owner); });
}

void Steps::StopEverything() {
  StopThose([](const detail::RunningStep&) { return true; });
}

std::size_t Steps::Count() {
  return detail::Current().count;
}

}  // namespace platform
