#include "services/purchase_service.h"

#include "core/config_service.h"
#include "net/commands/shop.h"
#include "platform/objects/scenes.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "support/client.h"
#include "support/full_disk.h"
#include "support/unreadable.h"

namespace Korvath {
namespace {

constexpr const char* kSixty = "jp.co.halvex.games.sunderwick.magic_60";
constexpr const char* kMore = "jp.co.halvex.games.sunderwick.magic_260";

class PurchaseServiceTest : public Client {
 protected:
  PurchaseServiceTest() { Begin(); }
  ~PurchaseServiceTest() override { platform::Store::UseUsual(); }

  // The program starts, as the same player, and reaches the home screen.
  void Begin() {
    platform::Store::UseUsual();
    ConfigService::Instance().SetupUri("http://sandbox", "", "", "");
    UserService::Instance()->Login(session.userId, session.sessionId);
    RpcService::Instance()->SetupUri();
    const List<Models::Magic> magics = List<Models::Magic>::Of();
    for (const char* id : {kSixty, kMore}) {
      magics->push_back(New<Models::Magic>(JsonDictionary::Of({{"product_id", id}})));
    }
    PurchaseService::Instance()->Begin(magics, List<Models::Event17010101List::Lineup>::Of());
  }
  // Whatever it was doing.
  void Kill() {
    platform::Steps::StopEverything();
    platform::Scenes::Restart("Game");
    NextFrame();
  }
  StepHandle Buy(const char* product) {
    return Start([](std::string product, bool* granted) -> Step {
      *granted = co_await PurchaseService::Instance()->Purchase(product);
    }(product, &granted));
  }
  i64 Beads() {
    bool isAnswered = false;
    RpcService::Instance()->Call(Commands::MagicShop::List_googleplay(),
                                 {&listener, [&](const JsonObject&) { isAnswered = true; }});
    WaitUntil([&] { return isAnswered; });
    return UserService::Instance()->resource->magic;
  }
  int Told() const {
    return static_cast<int>(std::ranges::count_if(
        server.calls, [](const std::string& call) { return call.starts_with("MagicShop.finish"); }));
  }

  sandbox::GameServer::Session session = server.LogIn();
  platform::Living listener;
  bool granted = false;
};

// The two stores' receipts differ, and so does what the server is told.
TEST_F(PurchaseServiceTest, BringsWhatIsPaid) {
  Wait(0.2);
  for (const auto& [device, command] : {std::pair(Configs::General::kAndroid, "MagicShop.finish_googleplay"),
                                        std::pair(Configs::General::kIPhone, "MagicShop.finish_ios")}) {
    SCOPED_TRACE(command);
    ConfigService::Instance().General.OSPlatform = device;
    const i64 before = Beads();
    const StepHandle buying = Buy(kSixty);
    WaitUntil([&] { return !buying.IsRunning(); });
    EXPECT_TRUE(granted);
    EXPECT_TRUE(server.calls.back().starts_with(command)) << server.calls.back();
    EXPECT_EQ(Beads(), before + 60);
    EXPECT_FALSE(PurchaseService::Instance()->IsBusy());
  }
}

// The program ends at each moment between the payment and its confirmation.
TEST_F(PurchaseServiceTest, NeitherLosesAPurchaseNorPaysItTwice) {
  struct Moment {
    const char* name;
    std::function<void()> pass;
  };
  const Moment moments[] = {
      {"paid", [] {}},
      {"delivered by the store", [&] { NextFrame(); }},
      {"told to the server", [&] { WaitUntil([&, told = Told()] { return Told() > told; }); }},
      {"granted, and the answer is lost",
       [&] {
         server.delay = 5;
         Wait(3);
         server.delay = 0;
       }},
      {"the server is away for an hour",
       [&] {
         server.isDown = true;
         Wait(3600);
         server.isDown = false;
       }},
      {"confirmed", [&] { Wait(1); }},
  };
  for (const Moment& moment : moments) {
    SCOPED_TRACE(moment.name);
    Wait(0.5);
    const i64 before = Beads();
    Buy(kSixty);
    moment.pass();
    Kill();
    Begin();
    Wait(1);
    EXPECT_EQ(Beads(), before + 60);
    const int told = Told();
    Kill();
    Begin();
    Wait(1);
    EXPECT_EQ(Told(), told) << "it was never confirmed";
  }
}

// One device, two towns.
TEST_F(PurchaseServiceTest, WhatOneHasPaidWaitsWhileAnotherPlays) {
  Wait(0.2);
  const i64 before = Beads();
  Buy(kSixty);
  Kill();
  const sandbox::GameServer::Session own = std::exchange(session, server.LogIn());
  Begin();
  Wait(1);
  EXPECT_EQ(Beads(), before) << "it arrived in another town";
  const StepHandle buying = Buy(kSixty);
  WaitUntil([&] { return !buying.IsRunning(); });
  EXPECT_EQ(Beads(), before + 60) << "he buys the same by himself";
  Kill();
  session = own;
  Begin();
  Wait(1);
  EXPECT_EQ(Beads(), before + 60);
}

TEST_F(PurchaseServiceTest, TellsOfEachOfTwoThatWereDeliveredAtOnce) {
  Wait(0.2);
  const i64 before = Beads();
  platform::Store::Instance().Purchase(kSixty, "");
  platform::Store::Instance().Purchase(kMore, "");
  Kill();
  Begin();
  Wait(1);
  EXPECT_EQ(Beads(), before + 60 + 260);
  const StepHandle again = Buy(kMore);
  WaitUntil([&] { return !again.IsRunning(); });
  EXPECT_TRUE(granted);
}

// Nobody could play until that one command works again.
TEST_F(PurchaseServiceTest, AnOldPurchaseThatTheServerCannotConfirmStopsNobody) {
  Wait(0.2);
  const i64 before = Beads();
  Buy(kSixty);
  Kill();
  const auto answerWith = [&](const JsonObject& wrong) {
    return [this, wrong](JsonObject& answer) {
      if (server.calls.back().starts_with("MagicShop.finish")) answer = wrong;
    };
  };
  for (const JsonObject& wrong : {JsonObject(JsonDictionary::Of({{"status_code", 500}})), JsonObject("?")}) {
    server.spoil = answerWith(wrong);
    const int told = Told();
    Begin();
    Wait(1);
    EXPECT_GT(Told(), told);
    EXPECT_FALSE(ErrorService::IsShowingError());
    Kill();
  }
  server.spoil = {};
  Begin();
  Wait(1);
  EXPECT_EQ(Beads(), before + 60);
}

TEST_F(PurchaseServiceTest, WhatIsPaidOutlivesAStartThatCannotReadIt) {
  Wait(0.2);
  const i64 before = Beads();
  Buy(kSixty);
  Kill();
  {
    const test::Unreadable file(data / "store"), copy(data / "store.copy");
    Begin();
    Wait(1);
    EXPECT_TRUE(PurchaseService::Instance()->IsInitializeFailed());
    Kill();
  }
  Begin();
  Wait(1);
  EXPECT_EQ(Beads(), before + 60);
}

TEST_F(PurchaseServiceTest, NothingIsPaidThatCannotBeWrittenDown) {
  Wait(0.2);
  {
    const test::FullDisk full;
    Buy(kSixty);
    WaitUntil([] { return ErrorService::IsShowingError(); });
  }
  Kill();
  Begin();
  Wait(1);
  EXPECT_EQ(Told(), 0);
}

// What was refused is told again in place of being paid again.
TEST_F(PurchaseServiceTest, DoesNotPayForWhatWaits) {
  Wait(0.2);
  server.SetAnswer("MagicShop.finish_googleplay",
                   JsonDictionary::Of({{"body", JsonDictionary::Of({{"status_code", 3}})}}));
  for (int time = 0; time < 2; ++time) {
    const StepHandle buying = Buy(kSixty);
    WaitUntil([&] { return !buying.IsRunning(); });
    EXPECT_FALSE(granted);
  }
  const auto& asked = dynamic_cast<platform::Store&>(platform::Store::Instance()).calls;
  EXPECT_EQ(
      std::ranges::count_if(asked, [](const std::string& call) { return call.starts_with("Purchase"); }), 1);
  EXPECT_EQ(Told(), 2);
}

}  // namespace
}  // namespace Korvath
