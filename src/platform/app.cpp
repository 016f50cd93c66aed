#include "platform/app.h"

#include "platform/clock.h"
#include "platform/content.h"
#include "platform/frame.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"

namespace platform {

namespace {

constexpr int kLowestFrameRate = 30;

App* running = nullptr;

}  // namespace

App::App(const Options& options) : window_(options) {
  running = this;
  Content::UseLayouts();
  Frame::Drawing().Add(this, [this] { Draw(); });
}

App::~App() {
  if (running == this) running = nullptr;
}

App* App::Instance() {
  return running;
}

void App::Run() {
  while (!quit_) RunFrame();
}

void App::RunFrame() {
  for (InputEvent& event : window_.Poll()) {
    using Kind = InputEvent::Kind;
    if (event.kind == Kind::Quit) Quit();
    if (event.kind == Kind::Pause || event.kind == Kind::Resume) Frame::Pause(event.kind == Kind::Pause);
    ui::Input::Hear(std::move(event));
  }
  Frame::Run();
}

void App::Draw() {
  // At a lower rate fewer pictures are drawn, but whoever waits in steps does not wait longer.
  const int rate = Clock::TargetFrameRate();
  const bool isSlow = rate > 0 && rate < kLowestFrameRate;
  window_.SetFrameRate(isSlow ? kLowestFrameRate : rate);
  if (!isSlow || Clock::RealTime() >= lastPicture_ + 1.0 / rate) {
    lastPicture_ = Clock::RealTime();
    ui::Stage::Draw(window_.Begin());
  }
  window_.End();
}

PicturePtr App::Capture() {
  return running ? running->window_.Capture() : nullptr;
}

void App::KeepAwake(bool on) {
  if (running) running->window_.KeepAwake(on);
}

void App::SetVerticalSync(int refreshes) {
  if (running) running->window_.SetVerticalSync(refreshes);
}

}  // namespace platform
