#pragma once
#include <cstdint>
#include <vector>

#include "platform/objects/component.h"

namespace platform {
struct InputEvent;
}

namespace ui {

// The mouse or a finger, as handlers see it. Positions are layout units from the picture's lower left corner.
struct PointerEvent {
  int pointer = 0;  // 0 is the mouse or the first finger
  bool touch = false;
  platform::Vec2 position;
  platform::Vec2 pressPosition;
  platform::Vec2 delta;  // its last movement
  platform::Vec2 wheel;  // notches; away from the user is positive
  // A handler that clears this ends the drag: nobody hears more of it.
  bool dragging = false;
  // Small movements are no drag yet, unless the one who would take it clears this in OnDragPossible.
  bool waitsForDistance = true;

  // The same place in the UI's world, whose origin is in the middle.
  platform::Vec2 World() const;
};

// A component hears of the pointer by deriving from these. All components of the object that is touched hear
// of it; when none of them does, the nearest object above with one that does gets the event instead.
// A switched-off component hears only the end of what it may have heard the beginning of.

// Enter and exit reach everything above as well. A touch enters on its way down and does not exit when it is
// lifted, only when it next goes somewhere else.
class PointerEnterHandler {
 public:
  virtual void OnPointerEnter(PointerEvent& event) = 0;

 protected:
  ~PointerEnterHandler() = default;
};

class PointerExitHandler {
 public:
  virtual void OnPointerExit(PointerEvent& event) = 0;

 protected:
  ~PointerExitHandler() = default;
};

class PointerDownHandler {
 public:
  virtual void OnPointerDown(PointerEvent& event) = 0;

 protected:
  ~PointerDownHandler() = default;
};

// Goes to the object that got the down, wherever the pointer is by then.
class PointerUpHandler {
 public:
  virtual void OnPointerUp(PointerEvent& event) = 0;

 protected:
  ~PointerUpHandler() = default;
};

// After the up, when the pointer is still over what was pressed and nothing else took it for a drag.
class PointerClickHandler {
 public:
  virtual void OnPointerClick(PointerEvent& event) = 0;

 protected:
  ~PointerClickHandler() = default;
};

class DragHandler {
 public:
  virtual void OnDragPossible(PointerEvent& event) {}  // at the press
  virtual void OnBeginDrag(PointerEvent& event) {}
  virtual void OnDrag(PointerEvent& event) {}
  virtual void OnEndDrag(PointerEvent& event) {}

 protected:
  ~DragHandler() = default;
};

class ScrollHandler {
 public:
  virtual void OnScroll(PointerEvent& event) = 0;

 protected:
  ~ScrollHandler() = default;
};

struct Touch {
  enum class Phase : std::uint8_t { Began, Moved, Still, Ended };
  int pointer = 0;
  platform::Vec2 position;
  Phase phase = Phase::Began;
};

// What the pointers do in this frame, whatever covers the screen.
class Pointer {
 public:
  // The primary one: the mouse or the first finger.
  static platform::Vec2 Position();
  static bool IsHeld();
  static bool WentDown();
  static bool WentUp();
  static float Wheel();

  static const std::vector<Touch>& Touches();
  // While this is off, only the first finger is heard.
  static bool IsMultiTouch();
  static void SetMultiTouch(bool on);

  // What a press there would reach first.
  static platform::Ref<platform::Object> ObjectAt(platform::Vec2 position);

  // Called while the frame takes its input.
  static void BeginFrame();
  static void Hear(const platform::InputEvent& event);
  static void EndFrame();
  static void LetGo();  // lifts everything, without a click
  // A window is about to go. Where a press in it has led to that, the second one of a double click was meant
  // for it, too.
  static void Closes(const platform::Object& window);
  static void Forget();
};

}  // namespace ui
