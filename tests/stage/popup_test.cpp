#include "services/sound_service.h"
#include "stage/popup_background.h"
#include "stage/popup_message.h"
#include "stage/popups.h"
#include "support/client.h"
#include "widgets/buttons/back_home.h"

namespace Korvath {
namespace {

// A screen with a way home, and one that asks.
class Garden : public ViewBase {
 public:
  Ref<BackHome> backHome = scene["backHome"];
};
class Question : public ViewBase {
 public:
  Ref<PopupMessage> popup = scene["popup"];
};
class PopupTest : public Client {
 protected:
  PopupTest() {
    StandIn<Garden>("GardenView");
    StandIn<Question>("QuestionView");
    StandIn("HomeView");
    Client::Open("GardenView");
  }
  static constexpr platform::Vec2 kBeside{40, 40};
};

TEST_F(PopupTest, AMessageBoxRunsItsCallbackAndCloses) {
  const auto context = std::make_shared<MessageBoxViewContext>();
  context->message = "英傑の育成が完了しました。\n神殿で新しい仲間を確認してください。";
  // Another one may follow at once.
  context->callback =
      Callback<void()>::Outliving([] { ViewService::Instance()->AddModalView("MessageBoxView"); });
  Add(context);
  EXPECT_EQ(Text("messageText"), context->message);
  TakePicture("message_box");
  Tap("closeButton");
  EXPECT_FALSE(SoundService::Instance()->IsFinishPlayingSoundEffect(SoundService::COMMON))
      << "a button sounds though its press closes the box";
  Settle();
  EXPECT_EQ(Top(), "MessageBoxView");
  EXPECT_EQ(Text("messageText"), "");
  Tap("closeButton");
  EXPECT_EQ(Top(), "GardenView");

  ViewService::Instance()->AddModalView("PosterBaseView");
  Settle();
  TakePicture("poster");
  Tap("closeButton");
  EXPECT_EQ(Top(), "GardenView");
}

TEST_F(PopupTest, APopupMessageOffersWhatItsCallerAllows) {
  ViewService::Instance()->AddView("QuestionView");
  Settle();
  const Ref<PopupMessage> popup = ViewService::GetView<Question>()->popup;
  int answer = -1, back = 0;
  const Callback<void(PopupMessage::Type)> onAnswer{&*popup, [&](PopupMessage::Type type) { answer = type; }};
  popup->Show("前の問い", 15, onAnswer, {&*popup, [&] { back += 10; }});
  popup->Show("この英傑を部隊から外しますか？", PopupMessage::Yes | PopupMessage::Ok, onAnswer,
              {&*popup, [&] { ++back; }});
  NextFrame();
  TakePicture("popup_message");
  EXPECT_TRUE(IsShown("Yes") && IsShown("Ok"));
  EXPECT_FALSE(IsShown("No") || IsShown("Cancel"));
  Tap("Ok");
  EXPECT_EQ(answer, PopupMessage::Ok);
  TapAt(kBeside);
  EXPECT_EQ(back, 1);
  EXPECT_EQ(Top(), "QuestionView") << "the action says what happens";

  popup->Show("", PopupMessage::Ok, onAnswer, {}, platform::Vec2{400, 200});
  EXPECT_EQ(Find("window")->Size(), (platform::Vec2{400, 200}));
  TapAt(kBeside);
  EXPECT_EQ(Top(), "GardenView");
}

TEST_F(PopupTest, ADoubleTapOnTheWayHomeStartsOneChange) {
  EXPECT_TRUE(Get<UILWFPlayer>("homeButtonLwf")->CurrentMovie) << "it looks like every way home";
  Tap("backHome");
  TapAt(ui::Hand::MiddleOf(*Find("backHome")));
  Settle();
  EXPECT_EQ(Screens(), std::vector<std::string>{"HomeView"});
  EXPECT_EQ(ViewService::Instance()->PreviousView(), "HomeView");
}

TEST_F(Client, AQuestionIsWaitedForAndAnswered) {
  for (const auto& [button, isYes] : {std::pair("okButton", true), std::pair("cancelButton", false)}) {
    const auto question = std::make_shared<QuestionViewContext>("購入しますか？", "購入");
    const platform::Living owner;
    const StepHandle waiting = Start(&owner, ShowUntilClosed(question));
    Settle();
    EXPECT_EQ(Get<ui::Button>("okButton")->text, "購入");
    EXPECT_TRUE(waiting.IsRunning());
    Tap(button);
    Wait(0.2);
    EXPECT_FALSE(waiting.IsRunning());
    EXPECT_EQ(question->isYes, isYes);
  }
}

}  // namespace
}  // namespace Korvath
