/*
 * Checks how the button classes react to finger, mouse and code: which picture and text they show,
 * which events they raise and whether they make a sound. Layouts and views are registered before a
 * view opens, and the helpers then move the pointer and read the result. Plain is for buttons
 * without pictures, Dressed for those with them, and Pressed for sound and scaling. The last test
 * checks a whole row of tabs. The common sound channel is shared, so Sounds clears it each time it
 * is asked.
 */
#include "widgets/buttons/buttons.h"

#include <gmock/gmock.h>

#include "account/switching_buttons.h"
#include "core/config_service.h"
#include "platform/drawing/look.h"
#include "platform/objects/layout.h"
#include "platform/objects/scenes.h"
#include "support/client.h"
#include "widgets/buttons/press_feedback.h"
#include "widgets/buttons/side_move_button.h"

namespace Korvath {
namespace {

using platform::look::Part;
using testing::ElementsAre;
using testing::Pair;

// One of each, without a word about its look.
class Plain : public ViewBase {
 public:
  std::array<Ref<TabButton>, 3> tabs = scene["tabs"];
  Ref<SwitchingColorButton> colorButton = scene["colorButton"];
  Ref<SwitchingSwapButton> swapButton = scene["swapButton"];
  Ref<SwitchingSwapOnOffButton> onOffButton = scene["onOffButton"];
  Ref<NormalButton> normalButton = scene["normalButton"];
  Ref<MoveButton> moveButton = scene["moveButton"];
  Ref<FunctionalButton> functionalButton = scene["functionalButton"];
  Ref<ToggleButton> toggleButton = scene["toggleButton"];
  Ref<CheckBoxButton> checkBoxButton = scene["checkBoxButton"];
};

// The same classes with pictures, which say what is shown.
class Dressed : public ViewBase {
 public:
  // Each field is looked up by its key in kDressed, so a name has to be changed in both places.
  Ref<TabButton> tab = scene["tab"];
  Ref<NormalButton> normal = scene["normal"];
  Ref<SwitchingSwapButton> swap = scene["swap"];
  Ref<ToggleButtonMouseOn> toggle = scene["toggle"];
  Ref<CheckBoxButton> box = scene["box"];
  Ref<MouseOverArea> area = scene["area"];
};
constexpr const char* kDressed = R"({
  "tab": {"at": [-300, 100], "size": [100, 40], "picture": "look/normal", "changeButtonSprite": "look/row"},
  "normal": {"at": [-150, 100], "size": [100, 40], "onSprite": "look/normal_hover", "offSprite": "look/normal",
             "disableSprite": "look/normal_asleep"},
  "swap": {"at": [0, 100], "picture": "look/normal", "highlighted": "look/normal_hover",
           "changeButtonOffSprite": "look/row", "changeButtonOnSprite": "look/field"},
  "toggle": {"at": [150, 100], "size": [100, 40], "picture": "look/normal", "toggleType": "tab",
             "check": {"picture": "look/check_on"}, "offGraphic": {"picture": "look/check"}},
  "box": {"at": [-300, 0], "picture": "look/row", "pressed": "look/check", "checkPressed": "look/check_on",
          "text": "次回から表示しない"},
  "area": {"at": [0, 0], "size": [100, 40], "color": "gold", "with": {"Image": {}}}
})";

class ButtonsTest : public Client {
 protected:
  ButtonsTest() {
    platform::Layouts::Set("Dressed", kDressed);
    StandIn<Plain>("PlainView");
    StandIn<Dressed>("DressedView");
  }
  ~ButtonsTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  // Hides the Open of Client, which is why that one is called by its full name. A type other than
  // Plain opens DressedView, so a third view class would need a branch of its own.
  template <class T>
  Ref<T> Open() {
    Client::Open(std::string(std::is_same_v<T, Plain> ? "PlainView" : "DressedView"));
    return ViewService::GetView<T>();
  }
  // The frame afterwards lets the button notice the pointer before a check reads its picture.
  void PointAt(std::string_view field) {
    mouse.MoveTo(ui::Hand::MiddleOf(*Find(field)));
    NextFrame();
  }
  // Moves to a corner that none of the layouts here cover, so the button under the mouse sees it
  // leave.
  void PointAside() {
    mouse.MoveTo({5, 5});
    NextFrame();
  }
  bool Shows(std::string_view field, Part part) {
    return Get<ui::Image>(field)->sprite == platform::look::Get(part);
  }
  // Asking changes the state: the sound is stopped afterwards, so the next question tells only of
  // what was played since. A second call in a row gives false.
  bool Sounds() {
    const bool sounds = !SoundService::Instance()->IsFinishPlayingSoundEffect(SoundService::COMMON);
    SoundService::Instance()->StopSound(SoundService::COMMON);
    return sounds;
  }
  ui::Hand mouse{ui::Hand::With::Mouse};
};

TEST_F(ButtonsTest, EveryButtonSaysWhatItIsWithoutAPicture) {
  const Ref<Plain> view = Open<Plain>();
  // Only the middle tab is chosen, so the picture shows both states side by side.
  for (const Ref<TabButton>& tab : view->tabs) tab->Setup(0, tab == view->tabs[1]);
  view->colorButton->ChangeClickButton();
  view->swapButton->Setup(0, 1);
  view->onOffButton->Setup(0, 1);
  view->normalButton->SetInteractable(false);
  view->moveButton->SetActive(false);
  view->functionalButton->SetInteractable(false);
  view->checkBoxButton->Text()->text = "次回から表示しない";
  Tap("toggleButton");
  Tap("checkBoxButton");
  Wait(0.3);
  TakePicture("buttons");
  EXPECT_TRUE(view->checkBoxButton->Checked());
}

TEST_F(ButtonsTest, ATabStaysChosenUntilItsOwnerChoosesAnother) {
  const Ref<Dressed> view = Open<Dressed>();
  std::vector<std::pair<bool, int>> heard;
  view->tab->onClickEvent.Add(&*view, [&](bool chosen, int type) { heard.emplace_back(chosen, type); });
  view->tab->Setup(7, false);
  Tap("tab");
  EXPECT_TRUE(view->tab->GetIsButton() && Shows("tab", Part::Panel) && Sounds());
  // The tab is already chosen now. Setup and both taps bring a single event in all, so the second
  // tap changes nothing and reports nothing.
  Tap("tab");
  EXPECT_THAT(heard, ElementsAre(Pair(false, 7)));
  view->tab->SetState(false);
  EXPECT_TRUE(Shows("tab", Part::Button));

  // Leaves first, so that the next PointAt is a fresh entry. With the mouse on the tab,
  // SetState(false) does not bring back the plain picture; only leaving does.
  PointAside();
  PointAt("tab");
  view->tab->SetState(false);
  EXPECT_TRUE(Shows("tab", Part::Panel)) << "the pointer is still there";
  PointAside();
  EXPECT_TRUE(Shows("tab", Part::Button));
}

TEST_F(ButtonsTest, PicturesFollowTheStateOfTheirButton) {
  const Ref<Dressed> view = Open<Dressed>();
  PointAt("normal");
  EXPECT_TRUE(Shows("normal", Part::ButtonHighlighted));
  PointAside();
  EXPECT_TRUE(Shows("normal", Part::Button));
  Tap("normal");
  EXPECT_TRUE(Shows("normal", Part::Button)) << "a finger leaves nothing behind";
  view->normal->SetInteractable(false);
  // Being disabled wins over being pointed at, so the highlighted picture must not appear.
  PointAt("normal");
  EXPECT_TRUE(Shows("normal", Part::ButtonDisabled));

  std::vector<std::pair<int, int>> heard;
  view->swap->onClickEvent.Add(&*view, [&](int state, int type) { heard.emplace_back(state, type); });
  EXPECT_EQ(Text("swap"), "消");
  // The type is still -1 before Setup, which explains the first pair, (0, -1).
  Tap("swap");
  EXPECT_TRUE(Text("swap") == "消" && Shows("swap", Part::Button));
  // The arguments are type and state, but the event reports state and type: Setup(4, 1) is heard
  // as (1, 4). It also exchanges the picture shown under the pointer.
  view->swap->Setup(4, 1);
  EXPECT_TRUE(Text("swap") == "入" && Shows("swap", Part::Panel));
  EXPECT_EQ(Get<ui::Button>("swap")->Pictures().highlighted, platform::look::Get(Part::InputField));
  EXPECT_THAT(heard, ElementsAre(Pair(0, -1), Pair(1, 4)));

  int changes = 0;
  view->box->OnCheckChanged = {&*view, [&] { ++changes; }};
  EXPECT_TRUE(Text("box") == "次回から表示しない" && Shows("box", Part::ToggleBox));
  view->box->SetChecked(true);
  // Setting the same value again is not a change, so the counter stays at 1.
  view->box->SetChecked(true);
  EXPECT_TRUE(changes == 1 && Shows("box", Part::ToggleCheck));
}

TEST_F(ButtonsTest, OneHalfOfASwitchCanBePressed) {
  const Ref<Plain> view = Open<Plain>();
  std::vector<std::pair<int, int>> heard;
  view->onOffButton->onClickEvent.Add(&*view, [&](int state, int type) { heard.emplace_back(state, type); });
  view->onOffButton->Setup(3, 0);
  Tap("defaultOffButton");
  Tap("defaultOnButton");
  // This half is already on, so a further press adds no event. That leaves two pairs, one for each
  // state.
  Tap("defaultOnButton");
  EXPECT_THAT(heard, ElementsAre(Pair(0, 3), Pair(1, 3)));

  std::vector<bool> states;
  view->colorButton->onClickEvent.Add(&*view, [&](bool on) { states.push_back(on); });
  // Turns the button on from code without an event. The first tap therefore reports false and the
  // second true.
  view->colorButton->ChangeClickButton();
  Tap("colorButton");
  Tap("colorButton");
  EXPECT_THAT(states, ElementsAre(false, true));
}

TEST_F(ButtonsTest, AToggleCallsAndSoundsWhenItIsTurnedOn) {
  const Ref<Dressed> view = Open<Dressed>();
  int calls = 0;
  view->toggle->onClickAction = {&*view, [&] { ++calls; }};
  EXPECT_TRUE(IsShown("toggle.offGraphic"));
  // Pointing shows the check without turning the toggle on, so the action is not called and the
  // check goes when the pointer leaves.
  PointAt("toggle");
  EXPECT_TRUE(IsShown("toggle.check")) << "a preview";
  PointAside();
  EXPECT_FALSE(IsShown("toggle.check"));
  Tap("toggle");
  // Sounds has to be asked between the two taps. Otherwise the sound of turning on could still be
  // playing at the next check, which expects silence for turning off.
  EXPECT_TRUE(calls == 1 && Sounds() && IsShown("toggle.check") && !IsShown("toggle.offGraphic"));
  Tap("toggle");
  EXPECT_TRUE(calls == 1 && !Sounds() && !IsShown("toggle.check"));
}

TEST_F(ButtonsTest, AnAreaTellsOfThePointer) {
  const Ref<Dressed> view = Open<Dressed>();
  std::string heard;
  view->area->m_eventOnPointEnter.Add(&*view, [&] { heard += "old "; });
  // Replaces the listener added just before, so "old " must not appear in the result.
  view->area->SetOnPointEnterDelegate({&*view, [&] { heard += "in "; }});
  view->area->SetOnPointExitDelegate({&*view, [&] { heard += "out "; }});
  PointAt("area");
  PointAside();
  // A finger enters with its touch and leaves when lifted, which adds one more "in out " to that
  // of the mouse.
  Tap("area");
  EXPECT_EQ(heard, "in out in out ") << "a lifted finger has left";
}

TEST_F(ButtonsTest, WhatStandsOnADisabledButtonFades) {
  FunctionalButton& button = Object::Make("button", &ViewService::Instance()->object).Add<FunctionalButton>();
  // The label is a child of the button's object, which is how the button's state reaches it.
  // Disabled, its alpha is 0.5; enabled, it has the default colour again.
  const ui::Text& label = Object::Make("label", &button.object).Add<ui::Text>();
  button.SetInteractable(false);
  EXPECT_EQ(label.Tint(), (platform::Color{1, 1, 1, 0.5f}));
  button.SetInteractable(true);
  EXPECT_EQ(label.Tint(), platform::Color());
  // The state changes while the object is inactive. The fading must still be there once it is
  // active again.
  button.object.SetActive(false);
  button.SetInteractable(false);
  button.object.SetActive(true);
  EXPECT_EQ(label.Tint().a, 0.5f);
}

class Pressed : public ViewBase {
 public:
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Toggle> toggle = scene["toggle"];
  Ref<SideMoveButton> side = scene["side"];
  Ref<ui::Image> picture = scene["picture"];
};

class PressFeedbackTest : public ButtonsTest {
 protected:
  // Opens the view here, so each test of this fixture starts with it on screen. Client::Open is
  // named in full because the template in ButtonsTest knows only two views.
  PressFeedbackTest() {
    platform::Layouts::Set("Pressed", R"({
      "button": {"at": [-200, 0], "with": {"ButtonClickSEPlayer": {"seCode": "cancel"}, "ButtonScaleAnimation": {}}},
      "toggle": {"at": [0, 0], "with": {"ButtonScaleAnimation": {"isScaleUp": true}}},
      "side": {"at": [200, 0], "with": {"ButtonClickSEPlayer": {}}},
      "picture": {"at": [0, 200], "size": [50, 50], "color": "gold", "with": {"ButtonClickSEPlayer": {}}}
    })");
    StandIn<Pressed>("PressedView");
    Client::Open("PressedView");
    view = ViewService::GetView<Pressed>();
  }
  float ScaleOf(const Component& control) { return control.object.Scale().x; }
  Ref<Pressed> view;
};

TEST_F(PressFeedbackTest, AClickSoundsWhereThePressCounted) {
  Tap("button");
  EXPECT_TRUE(Sounds());
  // The finger goes down while the button is disabled and up after it is enabled. What counts is
  // the moment of the press, so there must be no sound.
  view->button->SetInteractable(false);
  hand.Press(*Find("button"));
  NextFrame();
  view->button->SetInteractable(true);
  hand.Release();
  NextFrame();
  EXPECT_FALSE(Sounds());
  // The picture has a sound player but no button, and the side button is not open yet, so both
  // stay silent. SetOpenFlag(true) changes that for the side button.
  Tap("picture");
  Tap("side");
  EXPECT_FALSE(Sounds());
  view->side->SetOpenFlag(true);
  Tap("side");
  EXPECT_TRUE(Sounds());
}

TEST_F(PressFeedbackTest, AControlGivesWayAndSpringsBack) {
  // Pressed, the button shrinks to 0.9; let go, it grows past its size to 1.05 and comes to rest
  // at 1. The waits are fitted to this course, so a change in the animation's timing needs new
  // ones.
  hand.Press(*Find("button"));
  Wait(0.2);
  EXPECT_FLOAT_EQ(ScaleOf(*view->button), 0.9f);
  hand.Release();
  NextFrame();
  Wait(0.1);
  EXPECT_FLOAT_EQ(ScaleOf(*view->button), 1.05f);
  Wait(0.2);
  EXPECT_FLOAT_EQ(ScaleOf(*view->button), 1);

  // Despite its name, true keeps the control from scaling: the same press now leaves it at 1.
  view->button->Get<ButtonScaleAnimation>()->SetButtonActive(true);
  hand.Press(*Find("button"));
  Wait(0.2);
  EXPECT_FLOAT_EQ(ScaleOf(*view->button), 1);
  hand.Release();

  // With isScaleUp the control grows to 1.1 instead of shrinking. Letting go turns the toggle on,
  // and a toggle that is on does not scale at the next press.
  hand.Press(*Find("toggle"));
  Wait(0.2);
  EXPECT_FLOAT_EQ(ScaleOf(*view->toggle), 1.1f);
  hand.Release();
  NextFrame();
  Wait(0.3);
  hand.Press(*Find("toggle"));
  Wait(0.2);
  EXPECT_FLOAT_EQ(ScaleOf(*view->toggle), 1) << "it is on";
}

class Tabs : public ViewBase {
 public:
  Ref<TabRow> row = scene["row"];
};
// Registers Tabs under its name when the program starts, so the test below can open it without a
// StandIn.
const platform::Screen<Tabs> tabsScreen("Tabs");

TEST_F(Client, OneTabOfARowIsChosen) {
  platform::Layouts::Set(
      "Tabs",
      R"({"row": {"tabs": {"count": 3, "items": [{"at": [0, 0]}, {"at": [200, 0]}, {"at": [400, 0]}]}}})");
  Open("Tabs");
  const Ref<TabRow> row = Get<TabRow>("row");
  std::vector<int> heard;
  row->onChange.Add(row.Get(), [&](int tab) { heard.push_back(tab); });
  Tap("row.tabs[2]");
  NextFrame();
  EXPECT_EQ(row->Chosen(), 2);
  // Reads the states anew at each call, so it can be used before and after Choose.
  const auto chosen = [&] {
    std::vector<bool> states;
    for (const Ref<TabButton>& tab : row->Tabs()) states.push_back(tab->GetIsButton());
    return states;
  };
  EXPECT_THAT(chosen(), ElementsAre(false, false, true));
  // Choosing from code moves the mark but raises no event, so only the tap on tab 2 has been
  // heard.
  row->Choose(1);
  EXPECT_THAT(chosen(), ElementsAre(false, true, false));
  EXPECT_THAT(heard, ElementsAre(2));
}

}  // namespace
}  // namespace Korvath
