#pragma once
#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/living.h"
#include "platform/objects/step.h"
#include "platform/system/clock.h"

namespace platform {

// Frames on a clock that stands still between them: 30 a second unless a test says otherwise.
class FrameTest : public testing::Test {
 protected:
  FrameTest() {
    Clock::Use(&time);
    log::Written().Add(&listener, [this](const log::Entry& entry) { logged.push_back(entry.text); });
  }
  ~FrameTest() override {
    Steps::StopEverything();
    Clock::Use(nullptr);
  }
  void RunFrame(double seconds = 1.0 / 30) {
    time.Advance(seconds);
    Frame::Run();
  }
  // Frames until it holds; -1 when it does not within 1,000.
  int FramesUntil(const std::function<bool()>& holds) {
    for (int frame = 0; frame <= 1000; ++frame, RunFrame()) {
      if (holds()) return frame;
    }
    return -1;
  }

  VirtualTime time;
  Living listener;
  std::vector<std::string> logged;
};

// Does something when it goes, as a cover or a connection slot does.
struct Guard {
  explicit Guard(std::function<void()> release) : release(std::move(release)) {}
  Guard(Guard&& other) noexcept : release(std::exchange(other.release, nullptr)) {}
  ~Guard() {
    if (release) release();
  }
  std::function<void()> release;
};

}  // namespace platform
