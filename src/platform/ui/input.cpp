/*
 * Queues what is touched and typed by frame, and hands it out when the frame takes its input.
 * Pointer events go to Pointer, and typing goes to the one handler that has the focus. Each
 * frame's events are delivered in the order they were heard, between Pointer's BeginFrame and
 * EndFrame. The focus, the queue and the clipboard used without a window are shared by everything
 * here.
 */
#include "platform/ui/input.h"

#include <deque>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/app.h"
#include "platform/ui/pointer.h"

namespace ui {

using platform::InputEvent;
using platform::Ref;

namespace {

std::deque<std::vector<InputEvent>> frames;  // the next frame's events, then those of the frames after it
Ref<KeyHandler> focus;
std::string clipboard;

platform::Window* Window() {
  platform::App* app = platform::App::Instance();
  return app && app->Window().HasDisplay() ? &app->Window() : nullptr;
}

void Deliver(const InputEvent& event) {
  using Kind = InputEvent::Kind;
  switch (event.kind) {
    case Kind::PointerDown:
    case Kind::PointerMove:
    case Kind::PointerUp:
    case Kind::Wheel:
      return Pointer::Hear(event);
    case Kind::Pause:
      return Pointer::LetGo();
    default:
      break;
  }
  if (!focus) return;
  platform::log::Guard("typing", [&] {
    if (event.kind == Kind::KeyDown) focus->OnKey(event.key, event.shift);
    if (event.kind == Kind::Text) focus->OnText(event.text);
    if (event.kind == Kind::Composition) focus->OnComposition(event.text, event.cursor);
  });
}

}  // namespace

// The queue grows until the wanted frame exists: with `later` 2 and an empty queue, three frames
// are made and the last gets the event.
void Input::Hear(InputEvent event, int later) {
  while (frames.size() <= static_cast<std::size_t>(later)) frames.emplace_back();
  frames[later].push_back(std::move(event));
}

void Input::Forget() {
  frames.clear();
  focus = nullptr;
  Pointer::Forget();
}

void Input::SetFocus(const Ref<KeyHandler>& handler, const platform::Rect& field) {
  if (handler != focus) {
    // The focus changes before anyone is told, so Focus() already gives the new handler. The old
    // one may move the focus again while it hears of its loss; then the new one is not told that
    // it has it.
    const Ref<KeyHandler> before = std::exchange(focus, handler);
    if (before) platform::log::Guard("typing", [&] { before->OnFocus(false); });
    if (handler && focus == handler) platform::log::Guard("typing", [&] { handler->OnFocus(true); });
  }
  platform::Window* window = Window();
  if (!window) return;
  // Asks `focus` rather than `handler`, as the calls above may have changed it. The same handler
  // set again also comes here, with its new field.
  if (focus) {
    window->StartTextInput(field);
  } else {
    window->StopTextInput();
  }
}

Ref<KeyHandler> Input::Focus() {
  return focus;
}

std::string Input::Clipboard() {
  platform::Window* window = Window();
  return window ? window->Clipboard() : clipboard;
}

void Input::SetClipboard(const std::string& text) {
  if (platform::Window* window = Window()) {
    window->SetClipboard(text);
  } else {
    clipboard = text;
  }
}

namespace {

// Joins the frame.
struct Ear : platform::Living {
  Ear() {
    platform::Frame::Input().Add(this, [] {
      std::vector<InputEvent> now;
      if (!frames.empty()) {
        // Taken off the queue before delivery, so what a handler sends meanwhile falls to the next
        // frame.
        now = std::move(frames.front());
        frames.pop_front();
      }
      Pointer::BeginFrame();
      for (const InputEvent& event : now) Deliver(event);
      Pointer::EndFrame();
    });
  }
} ear;

}  // namespace

}  // namespace ui
