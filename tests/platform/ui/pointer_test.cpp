/*
 * Lays out rectangles, lets a Hand queue touches or mouse movements, runs frames and compares the
 * calls the handlers wrote down, in their order. The small components report through Note to the
 * shared list, and then to onHeard, with which a test can step in while events are still being
 * delivered. What a Hand does takes effect when Next runs a frame; Next empties the list first, so
 * it returns just what those frames caused.
 */
#include "platform/ui/pointer.h"

#include <gtest/gtest.h>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/ui/graphic.h"
#include "platform/ui/hand.h"
#include "platform/ui/input.h"

namespace ui {
namespace {

using platform::Component;
using platform::Object;
using platform::Ref;
using platform::Vec2;

std::vector<std::string> heard;
std::function<void(const std::string&)> onHeard;

// The entry is written before onHeard is called, so it stays even if the hook throws or destroys
// the component. The hook receives a reference into the list and must not add to the list or clear
// it.
void Note(const Component& component, const char* what) {
  heard.push_back(component.object.name + " " + what);
  if (onHeard) onHeard(heard.back());
}

// Draws nothing; it gives an object a surface that a pointer can hit.
class Plate : public Graphic {
 public:
  void Draw(platform::Painter&, const platform::Rect&) override {}
};

class Hover : public Component, public PointerEnterHandler, public PointerExitHandler {
 public:
  void OnPointerEnter(PointerEvent&) override { Note(*this, "enter"); }
  void OnPointerExit(PointerEvent&) override { Note(*this, "exit"); }
};

class Press : public Component, public PointerDownHandler, public PointerUpHandler {
 public:
  void OnPointerDown(PointerEvent&) override { Note(*this, "down"); }
  void OnPointerUp(PointerEvent&) override { Note(*this, "up"); }
};

class Click : public Component, public PointerClickHandler {
 public:
  void OnPointerClick(PointerEvent&) override { Note(*this, "click"); }
};

// Movements are kept out of the list, because their number depends on the steps of a drag; the
// latest delta is stored instead. A positive stopsAt makes the handler call the drag off once the
// pointer is beyond that x.
class Pull : public Component, public DragHandler {
 public:
  void OnBeginDrag(PointerEvent& event) override { Note(*this, "begin"); }
  void OnDrag(PointerEvent& event) override {
    if (stopsAt > 0 && event.position.x > stopsAt) event.dragging = false;
    last = event.delta;
  }
  void OnEndDrag(PointerEvent& event) override {
    last = event.delta;
    Note(*this, "end");
  }
  float stopsAt = 0;
  Vec2 last;
};

class Roll : public Component, public ScrollHandler {
 public:
  // These are the same words that Press uses, so "outer down" can also mean a wheel turned down.
  void OnScroll(PointerEvent& event) override { Note(*this, event.wheel.y > 0 ? "up" : "down"); }
};

using Heard = std::vector<std::string>;

class PointerTest : public testing::Test {
 protected:
  PointerTest() {
    heard.clear();
    root_ = &Object::Make("root");
    root_->SetSize(platform::kPictureSize);
  }
  ~PointerTest() override {
    // The hook holds references to locals of the test body, which are gone by now, so it is
    // cleared before destroying the tree can cause another call.
    onHeard = nullptr;
    Input::Forget();
    root_->Destroy();
    platform::Frame::Run();
  }

  template <class... Parts>
  Object& Make(const char* name, Vec2 at, Vec2 size, Object* parent = nullptr) {
    Object& object = Object::Make(name, parent ? parent : root_.Get());
    object.SetPosition(at);
    object.SetSize(size);
    object.Add<Plate>();
    (object.Add<Parts>(), ...);
    return object;
  }
  static Heard Next(int frames = 1) {
    heard.clear();
    for (int i = 0; i < frames; ++i) platform::Frame::Run();
    return heard;
  }

  Ref<Object> root_;
  Hand finger_;
};

TEST_F(PointerTest, ATapEntersGoesDownAndUpAndClicks) {
  Object& row = Make<Hover>("row", {0, 0}, {400, 100});
  Object& left = Make<Hover, Press, Click>("left", {-100, 0}, {100, 50}, &row);
  Object& right = Make<Hover, Press, Click>("right", {100, 0}, {100, 50}, &row);
  finger_.Tap(left);
  // Enter starts at the touched object and goes on to its parents, while down, up and click stay
  // with the object that handles them.
  EXPECT_EQ(Next(), (Heard{"left enter", "row enter", "left down", "left up", "left click"}));
  EXPECT_EQ(Next(), Heard{}) << "a lifted finger does not leave";
  finger_.Tap(right);
  // The row holds both buttons, so it gets no exit, yet the new touch enters it again. With the
  // mouse, below, a row that was not left is not entered a second time.
  EXPECT_EQ(Next(),
            (Heard{"left exit", "right enter", "row enter", "right down", "right up", "right click"}));
  finger_.Tap(right);
  EXPECT_EQ(Next().front(), "right enter") << "each touch arrives anew";
}

TEST_F(PointerTest, TheMouseLeavesWhatItMovesAwayFrom) {
  Object& row = Make<Hover>("row", {0, 0}, {400, 100});
  Object& left = Make<Hover, Press>("left", {-100, 0}, {100, 50}, &row);
  Hand mouse(Hand::With::Mouse);
  mouse.MoveTo(Hand::MiddleOf(left));
  EXPECT_EQ(Next(), (Heard{"left enter", "row enter"}));
  // The row's middle is x 0 and the left button ends at -50, so the mouse leaves the button but
  // not the row.
  mouse.MoveTo(Hand::MiddleOf(row));
  EXPECT_EQ(Next(), Heard{"left exit"});
  mouse.Tap(left);
  EXPECT_EQ(Next(), (Heard{"left enter", "left down", "left up"}));
  Object& cover = Make<Hover>("cover", {0, 0}, {1024, 576});
  EXPECT_EQ(Next(), (Heard{"left exit", "row exit", "cover enter"})) << "though it has not moved";
  cover.Destroy();
  EXPECT_EQ(Next(), (Heard{"left enter", "row enter"})) << "nothing comes from what was destroyed";
}

TEST_F(PointerTest, WhatNobodyThereHandlesGoesToTheNearestAbove) {
  Object& outer = Make<Press, Click, Roll>("outer", {0, 0}, {400, 300});
  Object& inner = Make<Press, Click>("inner", {0, 0}, {200, 200}, &outer);
  Object& icon = Make<Hover>("icon", {0, 0}, {50, 50}, &inner);
  finger_.Tap(icon);
  EXPECT_EQ(Next(), (Heard{"icon enter", "inner down", "inner up", "inner click"}));
  finger_.Wheel(Hand::MiddleOf(icon), -1);
  EXPECT_EQ(Next(), Heard{"outer down"});
  EXPECT_EQ(Pointer::Wheel(), -1);
  // Each kind of event looks for its own handler: with Press off, down and up go on to outer,
  // while the click still finds Click on inner.
  inner.Get<Press>()->SetEnabled(false);
  finger_.Tap(icon);
  EXPECT_EQ(Next(), (Heard{"icon enter", "outer down", "outer up", "inner click"}));
}

TEST_F(PointerTest, ADragEndsThePressOfWhatLiesInThePager) {
  Object& pager = Make<Pull>("pager", {0, 0}, {400, 300});
  Object& item = Make<Press, Click>("item", {0, 0}, {100, 100}, &pager);
  Make<Hover>("next", {100, 0}, {100, 100}, &pager);
  const Vec2 from = Hand::MiddleOf(item);
  // A drag in 3 steps takes 5 frames: one for the press, one for each step and one for the
  // release.
  finger_.Drag(from, from + Vec2{30, 0}, 3);
  EXPECT_EQ(Next(5), (Heard{"item down", "pager begin", "item up", "pager end"}));
  // 30 units in 3 steps make 10 for the last one, which the end of the drag still reports.
  EXPECT_EQ(pager.Get<Pull>()->last, (Vec2{10, 0})) << "the last movement, though the finger is up";
  // The finger ends 90 to the right, on the object that reaches from 50 to 150, and still no enter
  // is heard.
  finger_.Drag(from, from + Vec2{90, 0}, 3);
  EXPECT_EQ(Next(5), (Heard{"item down", "pager begin", "item up", "pager end"})) << "it enters nothing";
  // Two steps of 3 units stay below the distance that turns a press into a drag, so the item keeps
  // its press and gets its click.
  finger_.Drag(from, from + Vec2{6, 0}, 2);
  EXPECT_EQ(Next(4), (Heard{"item down", "item up", "item click"})) << "a shaky tap is no drag";
}

TEST_F(PointerTest, WhatIsDraggedItselfClicksBeforeTheDragEnds) {
  Object& knob = Make<Press, Click, Pull>("knob", {0, 0}, {100, 100});
  const Vec2 from = Hand::MiddleOf(knob);
  // The knob reaches 50 to each side. Released 40 from its middle the finger is still on it and
  // clicks; released at 300, as below, it is not.
  finger_.Drag(from, from + Vec2{40, 0}, 2);
  EXPECT_EQ(Next(4), (Heard{"knob down", "knob begin", "knob up", "knob click", "knob end"}));
  finger_.Drag(from, from + Vec2{300, 0}, 2);
  EXPECT_EQ(Next(4), (Heard{"knob down", "knob begin", "knob up", "knob end"}));
  knob.Get<Pull>()->stopsAt = from.x + 100;
  // The steps are 50 each, so the third one, at 150, is the first beyond 100. The press still gets
  // its up, but the drag gets no end.
  finger_.Drag(from, from + Vec2{300, 0}, 6);
  EXPECT_EQ(Next(8), (Heard{"knob down", "knob begin", "knob up"})) << "the handler called it off";
}

TEST_F(PointerTest, ACoverTakesTheTouchesFromTheCallThatOpensIt) {
  Object& button = Make<Press, Click>("button", {0, 0}, {100, 100});
  onHeard = [&](const std::string& what) {
    if (what == "button click") Make<Press, Click>("cover", {0, 0}, {1024, 576});
  };
  finger_.Tap(button);
  // Both taps wait for the same frame. The second must look for its target only after the first
  // click has opened the cover, or it would press the button again.
  finger_.Tap(button);
  EXPECT_EQ(Next(),
            (Heard{"button down", "button up", "button click", "cover down", "cover up", "cover click"}));

  Object& other = Make<Press, Click>("other", {0, 0}, {100, 100});
  // The finger goes down before the late cover exists and is lifted beneath it. A click needs both
  // halves on the same object, so neither of the two gets one.
  finger_.Press(other);
  Next();
  Make<Press, Click>("late", {0, 0}, {1024, 576});
  finger_.Release();
  EXPECT_EQ(Next(), Heard{"other up"}) << "the up goes where the down went; the click goes nowhere";
}

TEST_F(PointerTest, BothPressesOfADoubleClickMeanTheWindowThatTheFirstHasClosed) {
  platform::VirtualTime time;
  platform::Clock::Use(&time);
  Make<Press, Click>("beneath", {0, 0}, {400, 300});
  Object& window = Make<Press, Click>("window", {0, 0}, {100, 100});
  onHeard = [&](const std::string& what) {
    if (what != "window click") return;
    // Named before it is hidden, the window lets the pointer recognise a second press at the same
    // place as part of the same double click. Without that, the press would reach what lies
    // beneath.
    Pointer::Closes(window);
    window.SetActive(false);
  };
  const auto next = [&](double seconds) {
    time.Advance(seconds);
    return Next();
  };
  const Heard closes{"window down", "window up", "window click"},
      goesOn{"beneath down", "beneath up", "beneath click"};
  const Vec2 place = Hand::MiddleOf(window);
  finger_.Tap(place);
  EXPECT_EQ(next(0.1), closes);
  finger_.Tap(place);
  EXPECT_EQ(next(0.1), Heard{});
  finger_.Tap(place);
  EXPECT_EQ(next(0.1), goesOn) << "a third press means what is there";
  // Two ways for a second press to count for itself: 60 units aside, which is past the window's
  // edge at 50 but still on what lies beneath, or at the same place 0.4 seconds later instead of
  // 0.1.
  for (const bool isElsewhere : {true, false}) {
    window.SetActive(true);
    finger_.Tap(place);
    EXPECT_EQ(next(0.1), closes);
    finger_.Tap(isElsewhere ? place + Vec2{60, 0} : place);
    EXPECT_EQ(next(isElsewhere ? 0.1 : 0.4), goesOn);
  }
  // The clock is a local of this test, so it must be out of use before the test returns.
  platform::Clock::Use(nullptr);
}

TEST_F(PointerTest, HandlersMayThrowAndDestroyWhatTheyStandOn) {
  std::vector<std::string> logged;
  platform::Living listener;
  platform::log::Written().Add(&listener,
                               [&](const platform::log::Entry& entry) { logged.push_back(entry.text); });
  // Two Click components stand on one object: the first destroys it, so the second must not be
  // called. The exception from the down handler ends up in the log and does not hold back the up
  // and the click.
  Object& button = Make<Press, Click, Click>("button", {0, 0}, {100, 100});
  onHeard = [&](const std::string& what) {
    if (what == "button down") throw std::runtime_error("no");
    if (what == "button click") button.Destroy();
  };
  finger_.Tap(button);
  EXPECT_EQ(Next(), (Heard{"button down", "button up", "button click"})) << "the second one is gone by then";
  ASSERT_EQ(logged.size(), 1u);
  EXPECT_NE(logged[0].find("no"), std::string::npos);
}

TEST_F(PointerTest, TellsWhatThePointersDoWhateverCoversTheScreen) {
  Hand second(Hand::With::Finger, 1);
  finger_.Press(Vec2{10, 20});
  second.Press(Vec2{30, 40});
  Next();
  EXPECT_TRUE(Pointer::WentDown());
  EXPECT_TRUE(Pointer::IsHeld());
  // With two fingers down, the single position is that of the first.
  EXPECT_EQ(Pointer::Position(), (Vec2{10, 20}));
  ASSERT_EQ(Pointer::Touches().size(), 2u);
  EXPECT_EQ(Pointer::Touches()[1].phase, Touch::Phase::Began);
  second.MoveTo({50, 40});
  Next();
  // Going down is true for one frame only, while the touch itself stays in the list with the phase
  // of the current frame.
  EXPECT_FALSE(Pointer::WentDown());
  EXPECT_EQ(Pointer::Touches()[0].phase, Touch::Phase::Still);
  EXPECT_EQ(Pointer::Touches()[1].phase, Touch::Phase::Moved);
  finger_.Release();
  second.Release();
  Next();
  EXPECT_TRUE(Pointer::WentUp());
  EXPECT_EQ(Pointer::Touches()[0].phase, Touch::Phase::Ended);
  // An ended touch can be read for one frame and is then dropped from the list.
  Next();
  EXPECT_FALSE(Pointer::WentUp());
  EXPECT_TRUE(Pointer::Touches().empty());

  Pointer::SetMultiTouch(false);
  Object& button = Make<Press, Click>("button", {0, 0}, {100, 100});
  finger_.Press(Vec2{10, 20});
  // With the first finger held, the second is ignored altogether: its tap reaches no button and it
  // does not appear among the touches.
  second.Tap(button);
  EXPECT_EQ(Next(), Heard{});
  EXPECT_EQ(Pointer::Touches().size(), 1u);
}

}  // namespace
}  // namespace ui
