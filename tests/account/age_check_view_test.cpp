#include <gmock/gmock.h>

#include "contexts/account.h"
#include "net/commands/account.h"
#include "platform/ui/text_input.h"
#include "services/rpc_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

TEST_F(Client, TheAgeIsAskedOnceAndReachesTheServer) {
  LogIn();
  const platform::Living owner;
  for (const auto& [button, band] : {std::pair("belowButton", 1), std::pair("aboveButton", 2)}) {
    const auto context = std::make_shared<AgeCheckViewContext>();
    context->onCloseWindow = {
        &owner, [](int ageType) { Start(RpcService::Instance()->CallWait(Commands::Age::Set(ageType))); }};
    Add(context);
    TakePicture("age_check");
    TapAt({40, 40});
    EXPECT_EQ(Top(), "AgeCheckView") << "only an answer closes it";
    Tap(button);
    EXPECT_EQ(Top(), "");
    Wait(1);
    EXPECT_EQ(server.calls.back(), "Age.set[" + std::to_string(band) + "]");
  }
}

}  // namespace
}  // namespace Korvath
