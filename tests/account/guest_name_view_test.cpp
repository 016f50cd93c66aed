#include "contexts/account.h"
#include "platform/ui/button.h"
#include "platform/ui/text_input.h"
#include "support/client.h"

namespace Korvath {
namespace {

class GuestNameTest : public Client {
 protected:
  GuestNameTest() {
    LogIn();
    StandIn("TitleView");
    Open("TitleView");
    context->OnCancel = {&owner, [this] { outcome = "cancelled"; }};
    context->OnComplete = {&owner, [this] { outcome = "named"; }};
    Add(context);
  }
  void Type(const std::string& name) {
    Tap("codeField");
    hand.Type(name);
    Wait(0.1);
  }
  void Press(std::string_view button) {
    Tap(button);
    Wait(0.3);
    Settle();
  }
  void Answer(const char* command, int code) {
    server.SetAnswer(command, JsonDictionary::Of({{"body", JsonDictionary::Of({{"result_code", code}})}}));
  }
  bool CanSubmit() const { return Get<ui::Button>("submitButton")->IsInteractable(); }

  platform::Living owner;
  std::shared_ptr<GuestNameViewContext> context = std::make_shared<GuestNameViewContext>();
  std::string outcome;
};

TEST_F(GuestNameTest, TheServerJudgesTheName) {
  EXPECT_FALSE(CanSubmit());
  EXPECT_FALSE(IsShown("errorMessage"));
  Type("☆☆");
  EXPECT_TRUE(CanSubmit());
  const std::pair<int, std::string> cases[] = {{1, "使用できない文字が含まれています"},
                                               {2, "入力可能文字数を超えています"},
                                               {9, "入力可能文字数を超えています"}};
  for (const auto& [code, message] : cases) {
    Answer("User.check_available_nickname", code);
    Press("submitButton");
    EXPECT_TRUE(IsShown("errorMessage"));
    EXPECT_EQ(Text("errorMessage"), message);
    EXPECT_LT(Get<ui::TextInput>("codeField")->image->color.g, 1);
  }
  TakePicture("name-refused");
  Type("灯");
  EXPECT_EQ(Get<ui::TextInput>("codeField")->image->color.g, 1);

  Answer("User.check_available_nickname", 0);
  Press("submitButton");
  EXPECT_EQ(Top(), "GuestRestoreView");
  Press("closeButton");
  EXPECT_EQ(Top(), "GuestNameView");
  EXPECT_EQ(outcome, "");
}

// The player sees it in the field, and presses the button at once.
TEST_F(GuestNameTest, ANameThatIsStillBeingComposedIsTaken) {
  Tap("codeField");
  platform::InputEvent composing{.kind = platform::InputEvent::Kind::Composition};
  composing.text = "そら";
  ui::Input::Hear(composing);
  NextFrame();
  EXPECT_TRUE(CanSubmit());
  Press("submitButton");
  EXPECT_EQ(Top(), "GuestRestoreView");
  EXPECT_EQ(Text("nicknameText"), "そら");
}

TEST_F(GuestNameTest, ARefusalAtTheLastMomentEndsLikeACancel) {
  for (const auto& [code, end] : {std::pair{1, "cancelled"}, std::pair{0, "named"}}) {
    Answer("User.set_guest_name", code);
    if (Top() != "GuestNameView") Add(context);
    Type("灯火");
    Press("submitButton");
    Press("agreeToggle");
    Press("startButton");
    EXPECT_EQ(outcome, end);
    EXPECT_EQ(Top(), "TitleView");
  }
}

}  // namespace
}  // namespace Korvath
