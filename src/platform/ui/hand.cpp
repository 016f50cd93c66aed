#include "platform/ui/hand.h"

#include "platform/ui/input.h"

namespace ui {

using platform::InputEvent;
using platform::Vec2;

Vec2 Hand::MiddleOf(const platform::Object& object) {
  return object.WorldMap().Apply(object.LocalRect().Center()) + platform::kPictureSize * 0.5f;
}

InputEvent Hand::Event(InputEvent::Kind kind) const {
  InputEvent event{.kind = kind};
  event.pointer = pointer_;
  event.touch = with_ == With::Finger;
  event.position = at_;
  return event;
}

void Hand::Press(Vec2 at) {
  at_ = at;
  Input::Hear(Event(InputEvent::Kind::PointerDown));
}

void Hand::MoveTo(Vec2 to) {
  at_ = to;
  Input::Hear(Event(InputEvent::Kind::PointerMove));
}

void Hand::Release() {
  Input::Hear(Event(InputEvent::Kind::PointerUp));
}

void Hand::Tap(Vec2 at) {
  Press(at);
  Release();
}

void Hand::Drag(Vec2 from, Vec2 to, int frames) {
  Press(from);
  for (int i = 1; i <= frames; ++i) {
    at_ = from + (to - from) * (static_cast<float>(i) / static_cast<float>(frames));
    Input::Hear(Event(InputEvent::Kind::PointerMove), i);
  }
  Input::Hear(Event(InputEvent::Kind::PointerUp), frames + 1);
}

void Hand::Wheel(Vec2 at, float notches) {
  at_ = at;
  InputEvent event = Event(InputEvent::Kind::Wheel);
  event.wheel = {0, notches};
  Input::Hear(std::move(event));
}

void Hand::Type(const std::string& text) {
  InputEvent event{.kind = InputEvent::Kind::Text};
  event.text = text;
  Input::Hear(std::move(event));
}

void Hand::Hit(platform::Key key, bool shift) {
  for (const InputEvent::Kind kind : {InputEvent::Kind::KeyDown, InputEvent::Kind::KeyUp}) {
    InputEvent event{.kind = kind};
    event.key = key;
    event.shift = shift;
    Input::Hear(std::move(event));
  }
}

}  // namespace ui
