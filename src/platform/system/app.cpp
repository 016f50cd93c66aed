/*
 * Drives the program frame by frame: time is advanced if hurried, input is passed on, then the
 * frame runs and calls Draw through its drawing event. In a hurry a virtual clock replaces the
 * real one and Draw does nothing; pictures are then made on request.
 */
#include "platform/system/app.h"

#include <limits>
#include <thread>

#include "platform/drawing/painter.h"
#include "platform/drawing/picture_pixels.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/content.h"
#include "platform/system/http.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"

namespace platform {

namespace {

constexpr int kLowestFrameRate = 30;
constexpr double kDecodingTime = 0.008;  // of a frame

App* running = nullptr;

}  // namespace

App::App(const Options& options) : window_(options) {
  running = this;
  Content::UseLayouts();
  Frame::Drawing().Add(this, [this] { Draw(); });
}

App::~App() {
  // The clock must let go of the virtual time before that member is destroyed.
  if (hurried_) Clock::Use(nullptr);
  // A later App may have taken the place already.
  if (running == this) running = nullptr;
}

App* App::Instance() {
  return running;
}

void App::Run() {
  if (!hurried_) PicturePixels::SetDecodingTime(kDecodingTime);
  while (!quit_) RunFrame();
  PicturePixels::SetDecodingTime(std::numeric_limits<double>::infinity());
}

void App::Hurry() {
  // Starts at the present time, so that the clock does not jump when it is exchanged.
  hurried_.emplace(Clock::Now());
  PicturePixels::SetDecodingTime(std::numeric_limits<double>::infinity());  // nobody sees a long frame
  lastFrame_ = std::chrono::steady_clock::now();
  Clock::Use(&*hurried_);
}

void App::PassTime() {
  using std::chrono::steady_clock;
  // With no transfer waiting, each frame counts as 1/30 second however fast it was computed.
  // Otherwise the time that really passed is added, so that waits do not run out before an answer
  // can come.
  if (Transfer::CountWaiting() == 0) {
    hurried_->Advance(1.0 / kLowestFrameRate);
  } else {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    hurried_->Advance(std::chrono::duration<double>(steady_clock::now() - lastFrame_).count());
  }
  lastFrame_ = steady_clock::now();
}

void App::RunFrame() {
  if (hurried_) PassTime();
  for (InputEvent& event : window_.Poll()) {
    using Kind = InputEvent::Kind;
    // This just sets a flag; the event is still passed on and the frame still runs.
    if (event.kind == Kind::Quit) Quit();
    if (event.kind == Kind::Pause || event.kind == Kind::Resume) Frame::Pause(event.kind == Kind::Pause);
    ui::Input::Hear(std::move(event));
  }
  Frame::Run();
}

void App::Draw() {
  if (hurried_) return;
  // At a lower rate fewer pictures are drawn, but whoever waits in steps does not wait longer.
  const int rate = Clock::TargetFrameRate();
  const bool isSlow = rate > 0 && rate < kLowestFrameRate;
  window_.SetFrameRate(isSlow ? kLowestFrameRate : rate);
  if (window_.IsMinimized()) return window_.Rest();
  // At a rate of 10 the loop keeps running at 30, and a new picture is drawn once 0.1 seconds have
  // passed, about every third frame.
  if (!isSlow || Clock::RealTime() >= lastPicture_ + 1.0 / rate) {
    lastPicture_ = Clock::RealTime();
    ui::Stage::Draw(window_.Begin());
  }
  window_.End();
}

void App::DrawIfHurried() {
  if (!hurried_) return;
  // Draw skips hurried frames, so the picture has to be made now.
  ui::Stage::Draw(window_.Begin());
  window_.End();
}

PicturePtr App::Capture() {
  if (!running) return nullptr;
  running->DrawIfHurried();
  return running->window_.Capture();
}

bool App::SavePicture(const std::string& path) {
  DrawIfHurried();
  return window_.SavePng(path);
}

void App::KeepAwake(bool on) {
  if (running) running->window_.KeepAwake(on);
}

void App::SetVerticalSync(int refreshes) {
  if (running) running->window_.SetVerticalSync(refreshes);
}

}  // namespace platform
