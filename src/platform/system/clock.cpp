#include "platform/system/clock.h"

#include <chrono>
#include <cmath>
#include <ctime>

namespace platform {

namespace {

class MachineTime : public TimeSource {
 public:
  double Seconds() const override {
#ifdef CLOCK_BOOTTIME
    // Goes on while the device sleeps, as the town does.
    std::timespec now{};
    if (clock_gettime(CLOCK_BOOTTIME, &now) == 0)
      return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
#endif
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
  }
  double UnixTime() const override {
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
  }
  DateTime ToLocal(std::int64_t unixSeconds) const override {
    const std::time_t time = unixSeconds;
    std::tm parts{};
    if (!localtime_r(&time, &parts)) return DateTime() + unixSeconds;
    return {parts.tm_year + 1900, parts.tm_mon + 1, parts.tm_mday, parts.tm_hour, parts.tm_min, parts.tm_sec};
  }
};

const MachineTime machine;

struct State {
  explicit State(const TimeSource* source) : source(source), start(source->Seconds()) {}
  const TimeSource* source;
  double start;
  std::uint64_t frames = 0;
  double time = 0;
  double unscaledTime = 0;
  double frameTime = 0;
  double unscaledFrameTime = 0;
  double smoothFrameTime = 0;
  float scale = 1;
};

State& Current() {
  static State state(&machine);
  return state;
}

int targetFrameRate = 30;

}  // namespace

void Clock::BeginFrame() {
  State& now = Current();
  const double real = RealTime();
  now.unscaledFrameTime = real - now.unscaledTime;
  now.unscaledTime = real;
  now.frameTime = now.unscaledFrameTime * now.scale;
  now.time += now.frameTime;
  now.smoothFrameTime =
      now.frames == 0 ? now.frameTime : now.smoothFrameTime + (now.frameTime - now.smoothFrameTime) * 0.2;
  ++now.frames;
}

std::uint64_t Clock::FrameCount() {
  return Current().frames;
}
double Clock::Time() {
  return Current().time;
}
double Clock::UnscaledTime() {
  return Current().unscaledTime;
}
double Clock::RealTime() {
  return Current().source->Seconds() - Current().start;
}
float Clock::FrameTime() {
  return static_cast<float>(Current().frameTime);
}
float Clock::UnscaledFrameTime() {
  return static_cast<float>(Current().unscaledFrameTime);
}
float Clock::SmoothFrameTime() {
  return static_cast<float>(Current().smoothFrameTime);
}
float Clock::TimeScale() {
  return Current().scale;
}
void Clock::SetTimeScale(float scale) {
  Current().scale = scale > 0 ? scale : 0;
}
double Clock::UnixTime() {
  return Current().source->UnixTime();
}
std::int64_t Clock::UnixSeconds() {
  return static_cast<std::int64_t>(std::floor(UnixTime()));
}
DateTime Clock::Now() {
  return ToLocal(UnixSeconds());
}
DateTime Clock::ToLocal(std::int64_t unixSeconds) {
  return Current().source->ToLocal(unixSeconds);
}
int Clock::TargetFrameRate() {
  return targetFrameRate;
}
void Clock::SetTargetFrameRate(int framesPerSecond) {
  targetFrameRate = framesPerSecond;
}
void Clock::Use(const TimeSource* source) {
  Current() = State(source ? source : &machine);
}

}  // namespace platform
