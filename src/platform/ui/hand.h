#pragma once
#include <string>

#include "platform/objects/component.h"
#include "platform/system/window.h"

namespace ui {

// Touches and types as a player would, on the same road; what it does takes effect in the next frames. For
// tests, and for a program that shows itself.
class Hand {
 public:
  enum class With { Finger, Mouse };
  explicit Hand(With with = With::Finger, int pointer = 0) : with_(with), pointer_(pointer) {}

  // Positions are layout units from the lower left corner; an object is touched in its middle.
  static platform::Vec2 MiddleOf(const platform::Object& object);

  void Press(platform::Vec2 at);
  void Press(const platform::Object& object) { Press(MiddleOf(object)); }
  void MoveTo(platform::Vec2 to);
  void Release();
  void Tap(platform::Vec2 at);
  void Tap(const platform::Object& object) { Tap(MiddleOf(object)); }
  // Down in the next frame, there after `frames` more, and up in the one after that.
  void Drag(platform::Vec2 from, platform::Vec2 to, int frames = 5);
  void Wheel(platform::Vec2 at, float notches);

  void Type(const std::string& text);
  void Hit(platform::Key key, bool shift = false);

 private:
  platform::InputEvent Event(platform::InputEvent::Kind kind) const;

  With with_;
  int pointer_;
  platform::Vec2 at_;
};

}  // namespace ui
