/*
 * Works buttons, toggles, sliders, text fields, drop-downs and scroll rectangles the way a user
 * would. A Hand queues input, Pass moves the virtual clock and runs frames, and listeners write to
 * heard_, which Take hands over and empties. Widgets either get by without a layout or read one
 * that was set before they were added. The fixture's destructor also checks that no object is left
 * and nothing was logged, so each test fails on those as well.
 */
#include <gtest/gtest.h>

#include <limits>

#include "platform/drawing/look.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/layout.h"
#include "platform/system/clock.h"
#include "platform/ui/arrange.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/drop_down.h"
#include "platform/ui/hand.h"
#include "platform/ui/scroll_rect.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "platform/ui/toggle_group.h"

namespace ui {
namespace {

using platform::Component;
using platform::Key;
using platform::Layouts;
using platform::Object;
using platform::Ref;
using platform::Vec2;

using Heard = std::vector<std::string>;

class WidgetTest : public testing::Test {
 protected:
  // Layouts are kept outside the fixture, so any that an earlier test set are dropped before a
  // widget can read them.
  WidgetTest() {
    platform::Clock::Use(&time_);
    Layouts::Forget();
    platform::log::Written().Add(&owner_,
                                 [this](const platform::log::Entry& entry) { log_.push_back(entry.text); });
    root_ = &Object::Make("root");
    root_->SetSize(platform::kPictureSize);
  }
  // The order counts: the tree is destroyed, one frame lets the objects go, and only then are they
  // counted. The clock is given up last because Pass still needs it.
  ~WidgetTest() override {
    Input::Forget();
    root_->Destroy();
    Pass(1);
    EXPECT_EQ(Object::Count(), 0u);
    EXPECT_EQ(log_, Heard{});
    Layouts::Forget();
    platform::Clock::Use(nullptr);
  }

  template <class T>
  T& Make(const char* name, Vec2 at, Vec2 size, Object* parent = nullptr) {
    // Size and place are set before the component is added, so it starts out with them.
    Object& object = Object::Make(name, parent ? parent : root_.Get());
    object.SetSize(size);
    object.SetPosition(at);
    return object.Add<T>();
  }
  void Pass(int frames = 1) {
    for (int i = 0; i < frames; ++i) {
      time_.Advance(1 / 30.0);
      platform::Frame::Run();
    }
  }
  // Press and release are both queued before the frame, so a single frame handles the whole tap.
  void Tap(const Component& widget) {
    finger_.Tap(widget.object);
    Pass();
  }
  Heard Take() { return std::exchange(heard_, {}); }
  // Makes a listener for a value of whatever type the widget reports: a toggle gives "changed
  // true", a slider "changed 0.5". The name is copied because the listener outlives this call.
  auto Hear(std::string name) {
    return [this, name](auto value) {
      std::ostringstream text;
      text << name << " " << std::boolalpha << value;
      heard_.push_back(text.str());
    };
  }

  platform::VirtualTime time_;
  Ref<Object> root_;
  Hand finger_;
  platform::Living owner_;
  Heard heard_, log_;
};

// --- buttons

TEST_F(WidgetTest, AButtonCallsItsListenersInOrder) {
  Button& button = Make<Button>("button", {0, 0}, {100, 50});
  const auto hear = [this](const char* name) { return [this, name] { heard_.push_back(name); }; };
  const platform::Token first = button.OnPress(&owner_, hear("first"));
  button.OnPress(&owner_, hear("second"));
  Tap(button);
  EXPECT_EQ(Take(), (Heard{"first", "second"}));
  button.pressed.Remove(first);
  Tap(button);
  EXPECT_EQ(Take(), Heard{"second"});
  button.pressed.RemoveAll();
  // Destroying the button from its own listener must not cut the round short, so the listener
  // added after it is still called.
  button.OnPress(&owner_, [&] { button.object.Destroy(); });
  button.OnPress(&owner_, hear("after"));
  Tap(button);
  EXPECT_EQ(Take(), Heard{"after"}) << "what its own handler destroyed can finish";
}

TEST_F(WidgetTest, OneSwitchSwallowsPressesAndTheOtherLetsThemPass) {
  Button& row = Make<Button>("row", {0, 0}, {300, 100});
  Button& button = Make<Button>("button", {0, 0}, {100, 50}, &row.object);
  CanvasGroup& group = row.object.Add<CanvasGroup>();
  row.OnPress(&owner_, [this] { heard_.push_back("row"); });
  button.OnPress(&owner_, [this] { heard_.push_back("button"); });

  // Not interactable means the button still takes the press and drops it, so the row behind it
  // hears nothing. Without taking presses, as further down, it lets the row have them and looks
  // normal.
  button.SetInteractable(false);
  Tap(button);
  EXPECT_EQ(Take(), Heard{});
  EXPECT_EQ(button.State(), WidgetState::Disabled);
  button.SetInteractable(true);

  button.SetTakesPresses(false);
  Tap(button);
  EXPECT_EQ(Take(), Heard{"row"});
  EXPECT_EQ(button.State(), WidgetState::Normal);
  button.SetTakesPresses(true);

  // The group stands on the row and governs the button inside it too, so neither hears the tap.
  // The frame that follows lets the widgets notice the change.
  group.interactable = false;
  Pass();
  EXPECT_EQ(button.State(), WidgetState::Disabled);
  Tap(button);
  EXPECT_EQ(Take(), Heard{});
  EXPECT_TRUE(button.IsInteractable()) << "its own flag is left alone";
}

TEST_F(WidgetTest, PicturesOrColorsShowTheState) {
  Button& button = Make<Button>("button", {0, 0}, {100, 50});
  const platform::SpritePtr own = platform::look::Get(platform::look::Part::Panel),
                            on = platform::look::Get(platform::look::Part::Button);
  button.image->sprite = own;
  // Only the highlighted state gets a picture of its own. It shows that picture with the normal
  // tint, while the pressed state has none and is shown by colour.
  button.SetPictures({.highlighted = on});
  Hand mouse(Hand::With::Mouse);
  mouse.MoveTo(Hand::MiddleOf(button.object));
  Pass();
  EXPECT_EQ(button.image->stateSprite, on);
  EXPECT_EQ(button.image->sprite, own) << "its own picture can be read all the while";
  EXPECT_EQ(button.image->Tint(), button.Colors().normal);
  mouse.Press(button.object);
  // Ten frames are a third of a second, time enough for the colour to arrive at its final value.
  Pass(10);
  EXPECT_EQ(button.image->stateSprite, nullptr);
  EXPECT_EQ(button.image->Tint(), button.Colors().pressed);
  // The mouse is still down on the button at this point; being switched off and on forgets the
  // press.
  button.object.SetActive(false);
  button.object.SetActive(true);
  EXPECT_EQ(button.image->Tint(), button.Colors().normal) << "it comes back at rest";
}

// Writes down each state before passing it on, so the button still looks as it should while a test
// reads the sequence.
class Recorder : public Button {
 public:
  std::vector<WidgetState> shown;

 protected:
  void ShowState(WidgetState state, bool atOnce) override {
    shown.push_back(state);
    Button::ShowState(state, atOnce);
  }
};

TEST_F(WidgetTest, ADerivedWidgetHearsOfEachChangeOfState) {
  Recorder& button = Make<Recorder>("button", {0, 0}, {100, 50});
  EXPECT_EQ(std::exchange(button.shown, {}), std::vector{WidgetState::Normal});
  Tap(button);
  // Both states come within the one frame of the tap.
  EXPECT_EQ(std::exchange(button.shown, {}), (std::vector{WidgetState::Pressed, WidgetState::Normal}))
      << "a lifted finger leaves no highlight behind";
  button.SetInteractable(false);
  // The second call changes nothing and must not be shown again.
  button.SetInteractable(false);
  EXPECT_EQ(button.shown, std::vector{WidgetState::Disabled});
}

// --- toggles

TEST_F(WidgetTest, AToggleTellsOfRealChangesOnly) {
  Layouts::Set("Toggle", R"({"check": {"color": "red"}})");
  Toggle& toggle = Make<Toggle>("toggle", {0, 0}, {100, 50});
  toggle.OnChange(&owner_, Hear("changed"));
  // Follow reports the present value at once and then each change, while OnChange waits for the
  // first change. That is why one line is heard before the tap and two after it.
  toggle.Follow(&owner_, Hear("value"));
  EXPECT_EQ(Take(), Heard{"value false"});
  EXPECT_FALSE(toggle.check->object.IsActive());
  Tap(toggle);
  EXPECT_EQ(Take(), (Heard{"changed true", "value true"}));
  EXPECT_TRUE(toggle.check->object.IsActive());
  // The toggle is already on, so setting it again tells nobody; the silent call does change it but
  // tells nobody either.
  toggle.SetOn(true);
  toggle.SetOnSilently(false);
  EXPECT_EQ(Take(), Heard{});
  EXPECT_FALSE(toggle.IsOn());
  toggle.SetInteractable(false);
  Tap(toggle);
  EXPECT_FALSE(toggle.IsOn());
}

class Tabs : public Component {
 public:
  Ref<ToggleGroup> group = scene.Neighbour();
  std::vector<Ref<Toggle>> tabs = scene.List<Ref<Toggle>>("tabs", 3);
};

TEST_F(WidgetTest, OfAGroupExactlyOneIsOn) {
  const auto isOn = [](const Tabs& tabs) {
    std::string on;
    for (const Ref<Toggle>& tab : tabs.tabs) on += tab->IsOn() ? "x" : "-";
    return on;
  };
  Tabs& plain = Make<Tabs>("plain", {0, 100}, {600, 100});
  // Nothing says which tab is on, so the group picks the first.
  EXPECT_EQ(isOn(plain), "x--");
  // The list names two items although three are asked for; the third is made all the same, and the
  // second is on instead of the first.
  Layouts::Set("Tabs", R"({"tabs": {"items": [{}, {"on": true}]}})");
  Tabs& tabs = Make<Tabs>("tabs", {0, -100}, {600, 100});
  EXPECT_EQ(isOn(tabs), "-x-");
  for (int i = 0; i < 3; ++i) tabs.tabs[i]->OnChange(&owner_, Hear(std::to_string(i)));

  Tap(*tabs.tabs[1]);
  EXPECT_EQ(isOn(tabs), "-x-") << "the one that is on stays on";
  tabs.tabs[2]->SetOn(true);
  // The old tab goes off before the new one goes on. The tap on the active tab before that added
  // nothing to the list.
  EXPECT_EQ(Take(), (Heard{"1 false", "2 true"}));
  tabs.tabs[2]->object.SetActive(false);
  // Hiding a tab does not take its turn away: the group still counts it as the active one until
  // another is chosen.
  EXPECT_EQ(tabs.group->Active(), tabs.tabs[2]);
  Tap(*tabs.tabs[0]);
  EXPECT_EQ(isOn(tabs), "x--") << "a hidden one goes off as well";
}

// --- sliders

TEST_F(WidgetTest, ASliderKeepsToItsRange) {
  Slider& slider = Make<Slider>("slider", {0, 0}, {232, 40});
  slider.SetRange(0, 10);
  slider.OnChange(&owner_, Hear("changed"));
  constexpr float kInfinite = std::numeric_limits<float>::infinity();
  const struct {
    float given, value;
  } cases[] = {{4, 4}, {4, 4}, {12, 10}, {-1, 0}, {kInfinite, 10}, {std::nanf(""), 0}, {-kInfinite, 0}};
  for (const auto& [given, value] : cases) {
    slider.SetValue(given);
    EXPECT_EQ(slider.Value(), value) << given;
  }
  EXPECT_EQ(Take(), (Heard{"changed 4", "changed 10", "changed 0", "changed 10", "changed 0"}));
  // A range without width would divide zero by zero when the part is worked out; it has to give 0.
  slider.SetRange(0, 0);
  slider.SetValue(std::nanf(""));
  EXPECT_EQ(slider.Part(), 0);
}

TEST_F(WidgetTest, AFingerPullsTheKnob) {
  Slider& slider = Make<Slider>("slider", {0, 0}, {232, 40});  // the knob's middle goes along 200 units
  const Vec2 middle = Hand::MiddleOf(slider.object);
  // The travel runs from -100 to 100 about the middle, so a press at -50 stands at 50 of 200,
  // which is 0.25.
  finger_.Press(middle - Vec2{50, 0});
  Pass();
  EXPECT_FLOAT_EQ(slider.Value(), 0.25f);
  // Two to the right of the middle is 102 of 200. The 90 units upward take the finger off the
  // slider but do not count.
  finger_.MoveTo(middle + Vec2{2, 90});
  Pass();
  EXPECT_FLOAT_EQ(slider.Value(), 0.51f);
  finger_.MoveTo(middle + Vec2{500, 0});
  finger_.Release();
  Pass();
  EXPECT_FLOAT_EQ(slider.Value(), 1);
  // The knob's middle is at 100 and the finger takes it at 95. It keeps that distance of 5, so
  // ending at -5 puts the knob at 0 and the value at 0.5; a knob that jumped to the finger would
  // give 0.475.
  finger_.Drag(middle + Vec2{95, 0}, middle - Vec2{5, 0}, 2);
  Pass(4);
  EXPECT_FLOAT_EQ(slider.Value(), 0.5f) << "the knob was taken beside its middle";
  slider.SetInteractable(false);
  finger_.Drag(middle, middle - Vec2{50, 0}, 2);
  Pass(4);
  EXPECT_FLOAT_EQ(slider.Value(), 0.5f);
}

// --- text fields

TEST_F(WidgetTest, AFieldTakesWhatIsAllowed) {
  // A limit of 0 means none. Limits count characters, not bytes: the three kept in the second case
  // take nine bytes. What is not allowed is dropped before counting, so "a-1日B2c" fills its four
  // places with a, 1, B and 2.
  const struct {
    Typing typing;
    int limit;
    const char *typed, *text;
  } cases[] = {{Typing::Anything, 0, "ab\nc 日本", "abc 日本"},
               {Typing::Anything, 3, "日本語です", "日本語"},
               {Typing::Digits, 0, "a1-2.3", "123"},
               {Typing::LettersAndDigits, 4, "a-1日B2c", "a1B2"},
               {Typing::Password, 0, "pass 1", "pass 1"}};
  for (const auto& [typing, limit, typed, text] : cases) {
    TextInput& field = Make<TextInput>("field", {0, 0}, {200, 40});
    field.typing = typing;
    field.characterLimit = limit;
    // Text goes to the field being edited, so it has to be tapped before anything is typed.
    Tap(field);
    finger_.Type(typed);
    Pass();
    EXPECT_EQ(field.Text(), text);
    field.object.Destroy();
  }
}

TEST_F(WidgetTest, AFieldIsEditedWithTheKeyboard) {
  TextInput& field = Make<TextInput>("field", {0, 0}, {200, 40});
  field.SetText("あいうえお");
  Tap(field);
  // Keys are queued first, each with or without shift, then the text, and one frame handles them
  // in that order.
  const auto after = [&](std::initializer_list<std::pair<Key, bool>> keys, const char* typed = "") {
    for (const auto& [key, shift] : keys) finger_.Hit(key, shift);
    finger_.Type(typed);
    Pass();
    return field.Text();
  };
  EXPECT_EQ(after({{Key::Home, false}, {Key::Right, false}, {Key::Delete, false}}), "あうえお");
  // The cursor goes to the end and one back, before the last character. Backspace takes the one to
  // its left, and the x goes into the gap.
  EXPECT_EQ(after({{Key::End, false}, {Key::Left, false}, {Key::Backspace, false}}, "x"), "あうxお");
  // Two steps with shift select the last two characters before the cursor, which cutting removes
  // and keeps for the two pastes below.
  EXPECT_EQ(after({{Key::Left, true}, {Key::Left, true}, {Key::Cut, false}}), "あお");
  EXPECT_EQ(after({{Key::End, false}, {Key::Paste, false}, {Key::Paste, false}}), "あおうxうx");
  EXPECT_EQ(after({{Key::SelectAll, false}}, "neu"), "neu");

  platform::InputEvent composing{.kind = platform::InputEvent::Kind::Composition};
  composing.text = "に";
  Input::Hear(composing);
  // If the field took these keys, Backspace would remove the u and Enter would end the editing.
  EXPECT_EQ(after({{Key::Backspace, false}, {Key::Enter, false}}), "neu")
      << "these keys are the input method's";
  EXPECT_TRUE(field.IsEdited());
  EXPECT_EQ(after({}, "日"), "neu日");
  // Escape goes back to the text from before the tap, past all the edits in between, and ends the
  // editing.
  EXPECT_EQ(after({{Key::Escape, false}}), "あいうえお") << "gives back what was there";
  EXPECT_FALSE(field.IsEdited());
}

TEST_F(WidgetTest, AFieldTellsOfChangesSubmissionAndEnd) {
  TextInput& field = Make<TextInput>("field", {0, 100}, {200, 40});
  Button& button = Make<Button>("button", {0, 0}, {100, 50});
  field.OnChange(&owner_, Hear("changed"));
  field.OnSubmit(&owner_, Hear("submitted"));
  field.OnEndEdit(&owner_, Hear("ended"));
  button.OnPress(&owner_, [this] { heard_.push_back("pressed"); });
  field.SetText("a");
  // The same text again is no change, so the list below has "changed a" only once.
  field.SetText("a");
  Tap(field);
  finger_.Type("b");
  finger_.Hit(Key::Enter);
  Pass();
  EXPECT_EQ(Take(), (Heard{"changed a", "changed ab", "submitted ab", "ended ab"}));
  // Enter has ended the editing, so this text has no field to go to. It stays lost although the
  // field is tapped within the same frame, since the tap comes after it.
  finger_.Type("unheard");
  Tap(field);
  Tap(button);
  EXPECT_EQ(Take(), (Heard{"ended ab", "pressed"})) << "the field is done before the button acts";
  Tap(field);
  platform::InputEvent composing{.kind = platform::InputEvent::Kind::Composition};
  composing.text = "そら";
  Input::Hear(composing);
  Pass();
  EXPECT_EQ(Take(), Heard{"changed abそら"});
  // Leaving the field settles the composed text, so the same change is told a second time before
  // the end is.
  Tap(button);
  EXPECT_EQ(Take(), (Heard{"changed abそら", "ended abそら", "pressed"})) << "what is composed counts";
  field.SetInteractable(false);
  Tap(field);
  EXPECT_FALSE(field.IsEdited());
}

// --- drop-downs

TEST_F(WidgetTest, ADropDownOffersItsOptionsInAList) {
  DropDown& count = Make<DropDown>("count", {0, 200}, {200, 40});
  count.OnChange(&owner_, Hear("changed"));
  Tap(count);
  EXPECT_FALSE(count.IsOpen()) << "there is nothing to choose";
  count.SetOptions({"1 個", "2 個", "3 個"});
  Tap(count);
  ASSERT_TRUE(count.IsOpen());
  // From the middle of the closed field: 20 down to its edge, a gap of 4, then two and a half rows
  // of 40. That is the middle of the third row, whose index is 2.
  const Vec2 below = Hand::MiddleOf(count.object) - Vec2{0, 20 + 4 + 2.5f * 40};
  finger_.Tap(below);
  Pass();
  EXPECT_EQ(Take(), Heard{"changed 2"});
  EXPECT_EQ(count.Text(), "3 個");
  EXPECT_FALSE(count.IsOpen());
  Tap(count);
  finger_.Tap(Vec2{5, 5});
  Pass();
  EXPECT_FALSE(count.IsOpen()) << "a press beside it closes the list";

  // 2 is the present value and 7 lies past the last of three options; neither is told.
  count.SetValue(2);
  count.SetValue(7);
  EXPECT_EQ(Take(), Heard{});
  count.SetValue(0);
  EXPECT_EQ(Take(), Heard{"changed 0"});
  count.Clear();
  // With the options cleared there is nothing to pick, so the value stays without text and without
  // a report.
  count.SetValue(1);
  EXPECT_EQ(count.Text(), "");
  EXPECT_EQ(Take(), Heard{});
}

// --- scroll rectangles

class ScrollTest : public WidgetTest {
 protected:
  // A list of ten rows of 40 in a window of 200.
  ScrollTest() {
    list_ = &Make<ScrollRect>("list", {0, 0}, {300, 200});
    // The content is twice as high as the window, which leaves 200 units to scroll. Rows are
    // counted from the content's middle: row 0 sits at 180 and reaches the upper edge at 200, row
    // 9 sits at -180.
    list_->content->SetSize({300, 400});
    for (int i = 0; i < 10; ++i) {
      Button& row = Make<Button>("row", {0, 180 - 40.0f * i}, {300, 40}, list_->content.Get());
      row.OnPress(&owner_, [this, i] { heard_.push_back("row " + std::to_string(i)); });
    }
    middle_ = Hand::MiddleOf(list_->object);
    Pass();
  }
  float Top() const { return list_->content->Position().y; }  // how far it is scrolled

  Ref<ScrollRect> list_;
  Vec2 middle_;
};

TEST_F(ScrollTest, AFingerPullsTheContentAndLetsItRun) {
  // Unscrolled, the window's middle is 100 below the upper edge of the content, inside row 2,
  // which covers 80 to 120.
  finger_.Tap(middle_);
  Pass();
  EXPECT_EQ(Take(), Heard{"row 2"});
  finger_.Drag(middle_, middle_ + Vec2{0, 60}, 6);
  // The press and six steps of 10 make seven frames. The first step only turns the press into a
  // drag, so the content follows by 50 rather than 60. The release comes with the next frame, and
  // from there the content runs on by itself.
  Pass(7);
  EXPECT_FLOAT_EQ(Top(), 50) << "from where the drag began";
  Pass();
  const float released = Top();
  EXPECT_GT(released, 50);
  Pass(90);
  EXPECT_GT(Top(), released + 10);
  EXPECT_LE(Top(), 200);
  const float rest = Top();
  Pass(10);
  EXPECT_EQ(Top(), rest) << "it has come to a stop";
  EXPECT_EQ(Take(), Heard{}) << "a drag presses nothing";

  finger_.Drag(middle_, middle_ + Vec2{0, -20}, 2);
  Pass(4);
  // The drag has just been released and would run on; stopping must end that at once.
  list_->StopMovement();
  const float stopped = Top();
  Pass(5);
  EXPECT_EQ(Top(), stopped);
}

TEST_F(ScrollTest, PastItsEdgeItResistsAndSpringsBack) {
  finger_.Press(middle_);
  Pass();
  // Ten units start the drag without moving the content. The next 100 pull it past its upper edge,
  // where it follows by about half.
  finger_.MoveTo(middle_ - Vec2{0, 10});
  Pass();
  finger_.MoveTo(middle_ - Vec2{0, 110});
  Pass();
  EXPECT_LT(Top(), -20);
  EXPECT_GT(Top(), -60) << "half of the way at most";
  finger_.Release();
  Pass(30);
  EXPECT_NEAR(Top(), 0, 0.01f);
  list_->isElastic = false;
  finger_.Drag(middle_, middle_ - Vec2{0, 100}, 4);
  // Checked after every frame, because without elasticity it may not pass the edge even for a
  // moment, which a check at the end would miss.
  for (int i = 0; i < 6; ++i) {
    Pass();
    EXPECT_NEAR(Top(), 0, 0.01f);
  }
}

TEST_F(ScrollTest, ItsPositionIsReadAndSetFromZeroToOne) {
  list_->OnChange(&owner_, [this](Vec2 position) { Hear("changed")(position.y); });
  EXPECT_EQ(list_->NormalizedPosition(), (Vec2{0, 1}));
  // 1 is the upper end and 0 the lower, so 0.5 stands for half of the 200 units. The change is
  // told when frames run, not by this call.
  list_->SetNormalizedPosition({0, 0.5f});
  EXPECT_FLOAT_EQ(Top(), 100);
  Pass(2);
  EXPECT_EQ(Take(), Heard{"changed 0.5"});
  list_->content->SetPosition({0, 200});
  Pass(2);
  EXPECT_EQ(Take(), Heard{"changed 0"}) << "whoever moved it";
  // One notch moves it by 48, from 200 to 152. Nine more would be 432, so it stops at the edge.
  finger_.Wheel(middle_, 1);
  Pass();
  EXPECT_FLOAT_EQ(Top(), 152);
  finger_.Wheel(middle_, 9);
  Pass();
  EXPECT_FLOAT_EQ(Top(), 0);

  const Ref<ScrollBar> bar = list_->verticalBar;
  ASSERT_TRUE(bar);
  EXPECT_FLOAT_EQ(bar->PartShown(), 0.5f);
  // Half of the content is shown, so the knob is half as long as the bar and, unscrolled, has its
  // middle 50 above the bar's. Pulling it down by 50 is half of its way, and thus half of the
  // scrolling.
  const Vec2 knob = Hand::MiddleOf(bar->object) + Vec2{0, 50};
  finger_.Drag(knob, knob - Vec2{0, 50}, 2);
  Pass(4);
  EXPECT_FLOAT_EQ(Top(), 100);
}

TEST_F(ScrollTest, ItsSwitchesHoldItStill) {
  list_->vertical = false;
  finger_.Drag(middle_, middle_ + Vec2{0, 100}, 4);
  Pass(6);
  EXPECT_EQ(Top(), 0);
  list_->vertical = true;
  list_->SetEnabled(false);
  // With the rectangle off, no drag takes the press away from the row. The 30 units do: the row
  // reaches 20 from the middle, so the finger is lifted on another one.
  finger_.Drag(middle_, middle_ + Vec2{0, 30}, 4);
  Pass(6);
  EXPECT_EQ(Top(), 0);
  EXPECT_EQ(Take(), Heard{}) << "the finger left its row";
}

// --- without and with a layout

class Plain : public Component {
 public:
  Ref<Button> button = scene["button"];
  Ref<Toggle> toggle = scene["toggle"];
  Ref<Slider> slider = scene["slider"];
  Ref<TextInput> field = scene["field"];
  Ref<DropDown> choice = scene["choice"];
  Ref<ScrollRect> list = scene["list"];
  platform::Template<Button> rowPrefab = scene["rowPrefab"];
};

class CheckBox : public Component {
 public:
  Ref<Toggle> toggle = scene.Neighbour();
  Ref<Text> text = scene["text"];
};

TEST_F(WidgetTest, AScreenWithoutALayoutCanBeTapped) {
  Plain& screen = root_->Add<Plain>();
  const Ref<Button> row = screen.rowPrefab.Create(screen.list->content);
  Pass(2);
  // The topmost object at the middle of each widget must be the widget itself, so none of its own
  // parts or neighbours may take the touch.
  for (const Ref<Component>& widget : std::initializer_list<Ref<Component>>{
           screen.button, screen.toggle, screen.slider, screen.field, screen.choice, row}) {
    EXPECT_EQ(Pointer::ObjectAt(Hand::MiddleOf(widget->object)), &widget->object) << widget->object.name;
    EXPECT_GE(widget->object.Size().y, 40) << widget->object.name << " is large enough for a finger";
  }
}

TEST_F(WidgetTest, LayoutsNameTheWidgetsAndWhatTheyAre) {
  // The values are chosen to show how they are applied: 9 is cut to the maximum of 5, which fills
  // the slider, and the drop-down starts at its first option. The entry with a plus is not asked
  // for by the component; it adds an object that is found by name.
  Layouts::Set("Plain", R"({
    "button": {"at": [0, 0], "size": [90, 40], "text": "閉じる", "interactable": false, "pressedColor": "red"},
    "toggle": {"on": true},
    "slider": {"min": 1, "max": 5, "value": 9, "fill": {"color": "red"}},
    "field": {"text": "abc", "typing": "digits", "characterLimit": 4},
    "choice": {"options": ["a", "b"]},
    "list": {"horizontal": false, "verticalBar": {"at": [0, 0]}, "content": {"with": {"Grid": {}}}},
    "+more": {"type": "Button", "with": {"Slider": {}, "ToggleGroup": {}, "ScrollRect": {}}}
  })");
  const Plain& screen = root_->Add<Plain>();
  EXPECT_EQ(screen.button->text, "閉じる");
  EXPECT_FALSE(screen.button->IsInteractable());
  EXPECT_TRUE(screen.toggle->IsOn());
  EXPECT_EQ(screen.slider->Value(), 5);
  EXPECT_EQ(screen.slider->fill->fillAmount, 1);
  EXPECT_EQ(screen.field->typing, Typing::Digits);
  EXPECT_EQ(screen.choice->Text(), "a");
  EXPECT_TRUE(screen.list->verticalBar);
  EXPECT_FALSE(screen.list->horizontalBar);
  EXPECT_TRUE(screen.list->content->Get<Grid>());
  EXPECT_TRUE(root_->Find("more")->Get<Slider>());

  // The check box has a text of its own beside the toggle. The label goes there alone, and the
  // toggle's text stays empty so that it is not shown twice.
  Layouts::Set("CheckBox", R"({"text": {"text": "a label of its own"}, "on": true})");
  const CheckBox& box = Make<CheckBox>("box", {0, 0}, {100, 40});
  EXPECT_EQ(box.text->text, "a label of its own");
  EXPECT_EQ(box.toggle->text, "");
}

}  // namespace
}  // namespace ui
