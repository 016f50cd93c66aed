#include <gmock/gmock.h>

#include "contexts/account.h"
#include "core/config_service.h"
#include "net/commands/account.h"
#include "platform/ui/button.h"
#include "platform/ui/text_input.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "support/client.h"
#include "support/full_disk.h"

namespace Korvath {
namespace {

using testing::ElementsAre;

class GuestLinkageTest : public Client {
 protected:
  GuestLinkageTest() {
    StandIn("TitleView");
    ConfigService::Instance().SetupUri("http://sandbox", "", "", "");
    NewAccount();
  }

  template <class T>
  T Await(StepOf<T> step) {
    std::optional<T> result;
    Start(Keep(std::move(step), &result));
    WaitUntil([&] { return result.has_value(); });
    return *result;
  }
  template <class T>
  static Step Keep(StepOf<T> step, std::optional<T>* result) {
    *result = co_await std::move(step);
  }

  // As on a device that has none.
  void NewAccount() { Await(guest.Create()); }
  void Play(const std::string& nickname) {
    const auto login = Await(guest.Login());
    UserService::Instance()->Login(login->UserId, login->SessionId);
    RpcService::Instance()->SetupUri();
    Await(RpcService::Instance()->CallWait(Commands::User::SetGuestName(nickname)));
  }

  void Press(std::string_view button) {
    Tap(button);
    Wait(1);
    Settle();
  }
  void Enter(std::string_view field, const std::string& text) {
    Tap(field);
    Get<ui::TextInput>(field)->SetText("");
    hand.Type(text);
    NextFrame();
  }
  bool CanPress(std::string_view button) const { return Get<ui::Button>(button)->IsInteractable(); }
  bool IsTinted(std::string_view field) const { return Get<ui::TextInput>(field)->image->color.g < 1; }

  GuestService& guest = *GuestService::Instance();
};

TEST_F(GuestLinkageTest, AnAccountMovesToAnotherDevice) {
  Play("ネコマタ");
  const std::string account = guest.GuestId(), restoreCode = guest.RestoreCode();
  Add(std::make_shared<GuestLinkageViewContext>());
  TakePicture("linkage_menu");

  Press("modelChangeIssueButton");
  EXPECT_FALSE(CanPress("confirmButton"));
  TakePicture("linkage_pass");
  Enter("codeField", "secret7");
  Press("confirmButton");
  EXPECT_EQ(Text("errorMessage"), "英数字8〜12文字で入力してください");
  EXPECT_TRUE(IsShown("errorMessage") && IsTinted("codeField"));
  TakePicture("linkage_pass_refused");
  Enter("codeField", "secret78");
  EXPECT_FALSE(IsTinted("codeField"));
  Press("confirmButton");
  EXPECT_EQ(Top(), "GuestLinkageIssueWithPassView");
  TakePicture("linkage_issued");
  EXPECT_EQ(Text("passText"), "secret78");
  EXPECT_THAT(Text("limitText"), testing::MatchesRegex("有効期限：[0-9/]+ [0-9:]+"));
  const std::string code = Text("codeText");
  Press("closeButton");
  EXPECT_TRUE(IsShown("modelChangeIssueButton"));

  NewAccount();
  Press("modelChangeInputButton");
  EXPECT_FALSE(CanPress("confirmButton"));
  TakePicture("linkage_code");
  Enter("codeField", code);
  Press("confirmButton");
  EXPECT_EQ(Text("errorMessage"), "連動コードかパスワードが間違っています");
  EXPECT_TRUE(IsTinted("codeField") && IsTinted("passField"));
  TakePicture("linkage_code_refused");
  Enter("passField", "secret78");
  Press("confirmButton");
  EXPECT_EQ(Top(), "GuestLinkageConfirmWithPassView");
  EXPECT_EQ(Text("nameText"), "ネコマタ");
  EXPECT_FALSE(CanPress("startButton"));
  Press("agreeToggle");
  TakePicture("linkage_confirm");
  Press("startButton");

  EXPECT_EQ(Top(), "GuestRestoreView");
  EXPECT_FALSE(IsShown("closeButton"));
  EXPECT_EQ(Text("restoreCodeText"), restoreCode);
  TakePicture("restore_after_linkage");
  Press("agreeToggle");
  Press("startButton");
  EXPECT_THAT(Screens(), ElementsAre("TitleView"));
  EXPECT_EQ(guest.GuestId(), account);
  EXPECT_FALSE(UserService::Instance()->isLoggedin());
}

TEST_F(GuestLinkageTest, ARefusedLinkIsExplainedWhereTheCodeWasEntered) {
  Play("ネコマタ");
  const std::string code = Await(guest.Issue())->LinkageCode;
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  Add(std::make_shared<GuestLinkageViewContext>());
  Press("pcLinkageButton");
  EXPECT_EQ(Top(), "GuestLinkageInputView");
  Enter("codeField", code);
  Press("confirmButton");
  EXPECT_EQ(Top(), "GuestLinkageConfirmView");
  Press("agreeToggle");
  {
    const test::FullDisk full;
    Press("startButton");
    EXPECT_EQ(Text("messageText"), GuestService::NoRoom);
  }
  Press("closeButton");
  server.isDown = true;
  Press("startButton");
  EXPECT_EQ(Top(), "GuestLinkageInputView");
  EXPECT_EQ(Text("errorMessage"), "システムエラーが発生しました");
  Press("closeButton");
  EXPECT_TRUE(IsShown("pcLinkageButton"));
  Press("closeButton");
  EXPECT_THAT(Screens(), ElementsAre());
}

TEST_F(GuestLinkageTest, TheRestoreCodeIsShownBeforeAndAfterTheStart) {
  int cancelled = 0;
  const platform::Living owner;
  const auto context = std::make_shared<GuestRestoreViewContext>();
  context->Nickname = "ネコマタ";
  context->RestoreCode = guest.RestoreCode();
  context->OnCancel = {&owner, [&] { ++cancelled; }};
  Add(context);
  TakePicture("restore");
  EXPECT_FALSE(CanPress("startButton"));
  Press("agreeToggle");
  EXPECT_TRUE(CanPress("startButton"));
  Press("agreeToggle");
  EXPECT_FALSE(CanPress("startButton"));
  Press("closeButton");
  EXPECT_EQ(cancelled, 1);

  Add(std::make_shared<GuestLinkageViewContext>());
  Press("restoreConfirmButton");
  TakePicture("restore_confirm");
  EXPECT_EQ(Text("restoreCodeText"), guest.RestoreCode());
  Press("closeButton");
  Add(std::make_shared<LinkageDescriptionPopUpContext>());
  TakePicture("linkage_description");
  Press("confirmButton");
  EXPECT_EQ(Top(), "GuestLinkageView");
}

TEST_F(GuestLinkageTest, EveryScreenLeadsToTheHelpPage) {
  for (const char* screen :
       {"GuestLinkageView", "GuestLinkageInputPassView", "GuestLinkageIssueView",
        "GuestLinkageIssueWithPassView", "GuestLinkageInputView", "GuestLinkageInputWithPassView",
        "GuestLinkageConfirmView", "GuestLinkageConfirmWithPassView"}) {
    Open(screen);
    Wait(1);
    Press("notesButton");
    EXPECT_TRUE(IsShown("webViewWindowPrefab")) << screen;
  }
}

}  // namespace
}  // namespace Korvath
