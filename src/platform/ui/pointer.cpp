#include "platform/ui/pointer.h"

#include <map>

#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/window.h"
#include "platform/ui/canvas.h"
#include "platform/ui/input.h"
#include "platform/ui/press.h"
#include "platform/ui/selectable.h"

namespace ui {

using platform::Component;
using platform::InputEvent;
using platform::Object;
using platform::Ref;
using platform::Vec2;

namespace {

// How far a pressed pointer moves before it drags, in layout units.
constexpr float kDragDistance = 10;
constexpr double kDoubleClick = 0.3;  // seconds from press to press

// One pointer and what it has to do with.
struct Track {
  PointerEvent event;
  Vec2 heading;  // where it has gone to, though nobody has been told yet
  bool known = false, held = false;
  bool slipped = false;  // became a drag of something else than what was pressed
  Ref<Object> touched;   // by the last press
  double pressedAt = 0;
  bool closedWindow = false;      // that press, the one in which it was
  Ref<Object> target;             // what it points at
  std::vector<Ref<Object>> over;  // what it has entered, the innermost first
  Ref<Object> pressed;            // got the down
  Ref<Object> clickable;          // gets the click when the pointer is lifted over it
  Ref<Object> draggable;
};

std::map<int, Track> tracks;
std::vector<Touch> touches;
bool wentDown = false, wentUp = false, multiTouch = true;
float wheel = 0;

template <class Handler>
Ref<Object> Taker(const Ref<Object>& target) {
  for (Object* at = target.Get(); at; at = at->Parent()) {
    for (Component* component : at->Components()) {
      if (component->IsEnabled() && dynamic_cast<Handler*>(component)) return at;
    }
  }
  return nullptr;
}

enum class To : std::uint8_t { SwitchedOn, All };

template <class Handler>
void Tell(const Ref<Object>& object, void (Handler::*hear)(PointerEvent&), PointerEvent& event,
          To to = To::SwitchedOn) {
  if (!object) return;
  std::vector<Ref<Component>> now(object->Components().begin(), object->Components().end());
  if constexpr (std::is_same_v<Handler, PointerClickHandler>) {
    // A control's action may end its object: whoever else stands there, such as its sound, hears the click
    // first.
    std::stable_partition(now.begin(), now.end(), [](const Ref<Component>& component) {
      return !dynamic_cast<const Selectable*>(component.Get());
    });
  }
  for (const Ref<Component>& component : now) {
    if (!component || (to == To::SwitchedOn && !component->IsEnabled())) continue;
    Handler* handler = dynamic_cast<Handler*>(component.Get());
    if (!handler) continue;
    try {
      (handler->*hear)(event);
    } catch (...) {
      const Component& failed = *component;
      platform::log::CurrentException(platform::detail::ClassName(typeid(failed)) + " touched");
    }
  }
}

bool Holds(const std::vector<Ref<Object>>& objects, const Ref<Object>& wanted) {
  return std::find(objects.begin(), objects.end(), wanted) != objects.end();
}

// Finds what lies under the pointer now. `arrives`: a finger touches down, and so enters again what it
// touched last.
void Look(Track& track, bool arrives = false) {
  track.target = Pointer::ObjectAt(track.event.position);
  const std::vector<Ref<Object>> before = track.over;
  // A finger that drags something enters nothing on its way, which it would never leave.
  const bool enters = !track.event.touch || !track.event.dragging;
  std::vector<Ref<Object>> now;
  for (Object* at = track.target.Get(); at; at = at->Parent()) {
    if (enters || Holds(before, at)) now.push_back(at);
  }
  if (!arrives && now == before) return;
  track.over = now;
  for (const Ref<Object>& object : before) {
    if (object && !Holds(now, object)) Tell(object, &PointerExitHandler::OnPointerExit, track.event, To::All);
  }
  for (const Ref<Object>& object : now) {
    if (arrives || !Holds(before, object)) Tell(object, &PointerEnterHandler::OnPointerEnter, track.event);
  }
}

void ReleasePressed(Track& track) {
  Tell(std::exchange(track.pressed, nullptr), &PointerUpHandler::OnPointerUp, track.event, To::All);
}

void BeginDrag(Track& track) {
  track.event.dragging = true;
  Tell(track.draggable, &DragHandler::OnBeginDrag, track.event);
  track.slipped = track.clickable != track.draggable;
  if (track.slipped) track.clickable = nullptr;
  if (track.pressed != track.draggable) ReleasePressed(track);
}

void Drag(Track& track) {
  PointerEvent& event = track.event;
  if (!track.held || !track.draggable) return;
  if (!event.dragging) {
    if (event.waitsForDistance && (event.position - event.pressPosition).Length() < kDragDistance) return;
    BeginDrag(track);
  }
  if (event.dragging) Tell(track.draggable, &DragHandler::OnDrag, event);
  if (!event.dragging) track.draggable = nullptr;
}

// Brings the pointer to where it has gone, past whatever is there now.
void Follow(Track& track, bool arrives = false) {
  PointerEvent& event = track.event;
  const Vec2 delta = track.heading - event.position;
  event.position = track.heading;
  event.delta = delta;
  if (delta != Vec2()) Drag(track);
  Look(track, arrives);
}

// The first press has closed a window, and the second comes too fast to mean what lay beneath.
bool IsSecondOfDoubleClick(Track& track) {
  const double now = platform::Clock::UnscaledTime(), before = std::exchange(track.pressedAt, now);
  return std::exchange(track.closedWindow, false) && now < before + kDoubleClick &&
         (track.heading - track.event.pressPosition).Length() < kDragDistance;
}

void Press(Track& track) {
  PointerEvent& event = track.event;
  if (IsSecondOfDoubleClick(track)) return;
  event.position = event.pressPosition = track.heading;
  event.dragging = false;
  event.waitsForDistance = true;
  Follow(track, event.touch);
  track.held = true;
  track.slipped = false;
  const Ref<Object> target = track.touched = track.target;
  track.pressed = Taker<PointerDownHandler>(target);
  track.clickable = Taker<PointerClickHandler>(target);
  track.draggable = Taker<DragHandler>(target);
  if (const Ref<KeyHandler> typing = Input::Focus(); typing && !(target && typing->KeepsFocus(*target))) {
    Input::SetFocus(nullptr);
  }
  // One that hears no down may still want to know of the end.
  Tell(track.pressed, &PointerDownHandler::OnPointerDown, event);
  if (!track.pressed) track.pressed = Taker<PointerUpHandler>(target);
  Tell(track.draggable, &DragHandler::OnDragPossible, event);
}

void Release(Track& track, bool clicks) {
  if (!track.held) return;
  // A flick is judged by the last movement, which often came in the frame before.
  track.heading != track.event.position ? Follow(track) : Look(track);
  track.held = false;
  ReleasePressed(track);
  const Ref<Object> clickable = std::exchange(track.clickable, nullptr);
  if (clicks && clickable && clickable->IsShown() && Taker<PointerClickHandler>(track.target) == clickable) {
    Tell(clickable, &PointerClickHandler::OnPointerClick, track.event);
  }
  if (track.event.dragging) Tell(track.draggable, &DragHandler::OnEndDrag, track.event, To::All);
  track.event.dragging = false;
  track.draggable = nullptr;
}

void NoteTouch(const InputEvent& event) {
  const auto touch = std::find_if(touches.begin(), touches.end(), [&](const Touch& touch) {
    return touch.pointer == event.pointer && touch.phase != Touch::Phase::Ended;
  });
  if (touch == touches.end()) {
    if (event.kind == InputEvent::Kind::PointerDown) touches.push_back({event.pointer, event.position});
    return;
  }
  touch->position = event.position;
  if (event.kind == InputEvent::Kind::PointerUp) {
    touch->phase = Touch::Phase::Ended;
  } else if (touch->phase == Touch::Phase::Still) {
    touch->phase = Touch::Phase::Moved;
  }
}

}  // namespace

Vec2 PointerEvent::World() const {
  return position - platform::kPictureSize * 0.5f;
}

Vec2 Pointer::Position() {
  return tracks[0].heading;
}
bool Pointer::IsHeld() {
  return tracks[0].held;
}
bool Pointer::WentDown() {
  return wentDown;
}
bool Pointer::WentUp() {
  return wentUp;
}
float Pointer::Wheel() {
  return wheel;
}
const std::vector<Touch>& Pointer::Touches() {
  return touches;
}
bool Pointer::IsMultiTouch() {
  return multiTouch;
}
void Pointer::SetMultiTouch(bool on) {
  multiTouch = on;
}

Ref<Object> Pointer::ObjectAt(Vec2 position) {
  const std::vector<Ref<Object>> there = Stage::At(position - platform::kPictureSize * 0.5f);
  return there.empty() ? nullptr : there.front();
}

void Pointer::BeginFrame() {
  wentDown = wentUp = false;
  wheel = 0;
  std::erase_if(touches, [](const Touch& touch) { return touch.phase == Touch::Phase::Ended; });
  for (Touch& touch : touches) touch.phase = Touch::Phase::Still;
}

void Pointer::Hear(const InputEvent& event) {
  if (event.pointer != 0 && !multiTouch && !tracks[event.pointer].held) return;
  Track& track = tracks[event.pointer];
  track.event.pointer = event.pointer;
  track.event.touch = event.touch;
  track.heading = event.position;
  track.known = true;
  if (event.touch) NoteTouch(event);
  switch (event.kind) {
    case InputEvent::Kind::PointerDown:
      if (event.pointer == 0) wentDown = true;
      Release(track, false);  // a release that got lost
      Press(track);
      break;
    case InputEvent::Kind::PointerUp:
      if (event.pointer == 0) wentUp = true;
      Release(track, true);
      break;
    case InputEvent::Kind::Wheel:
      wheel += event.wheel.y;
      Follow(track);
      track.event.wheel = event.wheel;
      Tell(Taker<ScrollHandler>(track.target), &ScrollHandler::OnScroll, track.event);
      track.event.wheel = {};
      break;
    default:  // a movement: one a frame is enough
      break;
  }
}

void Pointer::EndFrame() {
  for (auto& [pointer, track] : tracks) {
    if (track.held || (track.known && !track.event.touch)) Follow(track);
  }
}

void Pointer::Forget() {
  tracks.clear();
  touches.clear();
  multiTouch = true;
  BeginFrame();
}

void Pointer::Closes(const Object& window) {
  for (auto& [pointer, track] : tracks) {
    if (track.touched && track.touched->IsBelow(window)) track.closedWindow = true;
  }
}

bool HasPressSlipped() {
  return tracks[0].slipped;
}

void Pointer::LetGo() {
  for (auto& [pointer, track] : tracks) Release(track, false);
  for (Touch& touch : touches) touch.phase = Touch::Phase::Ended;
}

}  // namespace ui
