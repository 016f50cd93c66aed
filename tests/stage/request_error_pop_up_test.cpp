#include "stage/popups.h"
#include "support/client.h"

namespace Korvath {
namespace {

class RequestErrorPopUpTest : public Client {};

TEST_F(RequestErrorPopUpTest, AButtonClosesItAndThenActs) {
  StandIn("HomeView");
  Open("HomeView");
  const auto context = std::make_shared<RequestErrorPopUpContext>();
  context->errorMessage = "受け取りに失敗しました。\n<size=16>もう一度お試し下さい。</size>";
  context->onConfirmEvent =
      Callback<void()>::Outliving([&context] { ViewService::Instance()->AddModalView(context); });
  Add(context);
  EXPECT_EQ(Text("errorText"), context->errorMessage);
  TakePicture("request_error");
  Tap("confirmButton");
  Settle();
  EXPECT_EQ(Top(), "RequestErrorPopUp");
  Tap("closeButton");
  EXPECT_EQ(Top(), "HomeView");
}

}  // namespace
}  // namespace Korvath
