#pragma once
#include <cstdint>

#include "platform/system/date_time.h"

namespace platform {

// Where the clock reads the time: the machine, or a test that decides how late it is.
class TimeSource {
 public:
  virtual ~TimeSource() = default;
  virtual double Seconds() const = 0;  // since some fixed moment; never runs back
  virtual double UnixTime() const = 0;
  virtual DateTime ToLocal(std::int64_t unixSeconds) const = 0;
};

// Stands still until it is advanced.
class VirtualTime : public TimeSource {
 public:
  explicit VirtualTime(DateTime local = DateTime(2016, 4, 1, 12)) : local_(local) {}
  void Advance(double seconds) { seconds_ += seconds; }
  // The wall clock alone: a player may set it, also back.
  void SetLocal(DateTime local) { local_ = local - static_cast<std::int64_t>(seconds_); }

  double Seconds() const override { return seconds_; }
  double UnixTime() const override { return (local_ - DateTime(1970, 1, 1)) + seconds_; }
  DateTime ToLocal(std::int64_t unixSeconds) const override { return DateTime() + unixSeconds; }

 private:
  double seconds_ = 0;
  DateTime local_;
};

// Whether a time span is over. Frames never come out evenly, so a last millisecond is given: 0.0333 seconds
// are one frame at 30 frames a second. What is no number is over at once.
constexpr bool HavePassed(float seconds, double since, double now) {
  return !(since + seconds - 0.001 > now);
}

// All times in seconds. Scaled and unscaled time stand still during a frame.
class Clock {
 public:
  // Called by the frame loop before anything else in a frame.
  static void BeginFrame();
  static std::uint64_t FrameCount();

  static double Time();  // follows the time scale
  static double UnscaledTime();
  static double RealTime();  // since the start, read this moment
  static float FrameTime();  // what this frame adds to `Time`
  static float UnscaledFrameTime();
  static float SmoothFrameTime();
  static constexpr float FixedStep() { return 0.02f; }

  static float TimeScale();
  static void SetTimeScale(float scale);  // 0 stands still; less is taken as 0

  static double UnixTime();  // with its fraction
  static std::int64_t UnixSeconds();
  static DateTime Now();  // the device's local date and time
  static DateTime ToLocal(std::int64_t unixSeconds);

  static int TargetFrameRate();
  static void SetTargetFrameRate(int framesPerSecond);

  // Starts all clocks anew from another source, which must live as long as it is in use; nothing gives
  // back the machine's.
  static void Use(const TimeSource* source);
};

}  // namespace platform
