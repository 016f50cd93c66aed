#include "platform/app.h"

#include "platform/clock.h"
#include "platform/content.h"
#include "platform/frame.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"

namespace platform {

namespace {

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
    switch (event.kind) {
      case InputEvent::Kind::Quit:
        Quit();
        break;
      case InputEvent::Kind::Pause:
      case InputEvent::Kind::Resume:
        Frame::Pause(event.kind == InputEvent::Kind::Pause);
        break;
      default:
        break;
    }
    ui::Input::Hear(std::move(event));
  }
  Frame::Run();
}

void App::Draw() {
  if (window_.FrameRate() != Clock::TargetFrameRate()) window_.SetFrameRate(Clock::TargetFrameRate());
  ui::Stage::Draw(window_.Begin());
  window_.End();
}

PicturePtr App::Capture() {
  return running ? running->window_.Capture() : nullptr;
}

}  // namespace platform
