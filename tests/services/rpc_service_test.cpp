#include "services/rpc_service.h"

#include <gmock/gmock.h>

#include <random>

#include "core/config_service.h"
#include "core/encrypt_helper.h"
#include "net/commands/account.h"
#include "net/commands/quests.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/crypto.h"
#include "sandbox/http_front.h"
#include "services/error_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using sandbox::Fault;
using testing::ElementsAre;

class RpcServiceTest : public Client {
 protected:
  RpcServiceTest() {
    LogIn();
    server.SetAnswer("Quest.main_quests", JsonDictionary::Of({{"body", JsonDictionary::Of({{"part", 3}})}}));
  }
  // What a screen hears that waits for the answer.
  JsonObject Ask(RpcCommand command) {
    JsonObject body;
    Start(RpcService::Instance().Get(), Store(std::move(command), &body));
    WaitUntil([&] { return !body.IsNothing() || ErrorService::IsShowingError(); });
    return body;
  }
  static Step Store(RpcCommand command, JsonObject* body) {
    *body = co_await RpcService::Instance()->CallWait(std::move(command));
  }
  Configs::General& general = ConfigService::Instance().General;
  platform::Living owner;
  JsonObject ignored;
};

TEST_F(RpcServiceTest, ACommandTravelsThereAndBackInEveryBuild) {
  for (const std::int64_t platform : {Configs::General::kAndroid, Configs::General::kBrowser}) {
    for (const bool isPlain : {false, true}) {
      general.OSPlatform = platform;
      general.NoEncryptionNetworkResponse = isPlain;
      RpcService::Instance()->SetupUri();
      EXPECT_EQ(Ask(Commands::Quest::MainQuests())["part"].As<i64>(), 3);
    }
  }
  Ask(Commands::User::SetUserSettings("{\"a\":\"1\"}"));
  EXPECT_EQ(server.calls.back(), R"(User.set_user_settings["{\"a\":\"1\"}"])");
}

TEST_F(RpcServiceTest, ThePlayersStateIsNewBeforeAnybodyHearsOfTheAnswer) {
  std::vector<std::string> heard;
  const auto money = [] { return std::to_string(UserService::Instance()->resource->money); };
  UserService::Instance()->onUpdateUserDelegate.Add(&owner, [&] { heard.push_back("state " + money()); });
  RpcCommand command = Commands::Quest::MainQuests();
  command.onSucceed.emplace_back(&owner, [&](JsonObject) { heard.push_back("command " + money()); });
  RpcService::Instance()->Call(
      command, {&owner, [&](JsonObject body) { heard.push_back("caller " + body["part"].ToString()); }});
  WaitUntil([&] { return heard.size() == 3; });
  EXPECT_THAT(heard, ElementsAre("state 128400", "command 128400", "caller 3"));
}

TEST_F(RpcServiceTest, ACoverStaysUntilTheAnswerHasBeenDealtWith) {
  const auto isCovered = [] { return ModalService::Instance()->object.Find("loadingPrefab") != nullptr; };
  server.delay = 5;
  const StepHandle waiting =
      Start(RpcService::Instance().Get(), Store(Commands::Quest::MainQuests(), &ignored));
  Wait(4);
  EXPECT_TRUE(isCovered());
  waiting.Stop();  // its screen has gone; the command goes on
  EXPECT_TRUE(isCovered());
  Wait(2);
  EXPECT_FALSE(isCovered());
  EXPECT_TRUE(UserService::Instance()->status);
}

TEST_F(RpcServiceTest, ATimeOutIsTriedAgainWhereTheCommandMay) {
  server.SetFault(Fault::Silent, 2);
  JsonObject body;
  Start(RpcService::Instance().Get(), Store(Commands::Quest::MainQuests(), &body));
  Wait(65);
  EXPECT_EQ(body["part"].As<i64>(), 3);
  EXPECT_EQ(server.calls.size(), 3u);

  server.SetFault(Fault::Silent);
  Start(RpcService::Instance().Get(), Store(Commands::Quest::GiveUp(), &body));
  Wait(35);
  EXPECT_EQ(server.calls.size(), 4u);
  EXPECT_EQ(Text("textUI"), "通信がタイムアウトしました。（A01002）\nゲームを再起動して下さい。");
}

TEST_F(RpcServiceTest, DevelopersReadAnswersWithoutTheIdsInThem) {
  general.IsDevelopment = general.OUTPUT_NETWORK_RESPONSE = true;
  server.SetAnswer(
      "Quest.main_quests",
      Json::Deserialize(R"({"body": {"list": [{"session_id": "s1", "part": 3}]}, "user": null})"));
  std::string logged;
  platform::log::Written().Add(&owner, [&](const platform::log::Entry& entry) { logged += entry.text; });
  Ask(Commands::Quest::MainQuests());
  EXPECT_EQ(
      logged,
      R"(Quest.main_quests: {"body":{"list":[{"session_id":"***","part":3}]},"user":null,"status_code":200})");
}

TEST_F(RpcServiceTest, AnyAnswerIsReadOrRefused) {
  const RpcCaller::CallContext call("1", "session", Commands::Quest::MainQuests());
  const auto seal = [&](const std::string& text) {
    return platform::ToBase64(*platform::EncryptAes(text, call.key, general.ENCRYPT_IV));
  };
  const std::string answer = R"({"status_code":200,"body":{"a":[1,2.5,"\u3042",null,true]},"user":{}})";
  std::mt19937 chance(7);
  const auto damage = [&](std::string text) {
    for (int i = chance() % 4; i >= 0; --i) {
      const std::size_t at = chance() % (text.size() + 1);
      switch (chance() % 4) {
        case 0:
          text.resize(at);
          break;
        case 1:
          text.insert(at, 1, static_cast<char>(chance()));
          break;
        case 2:
          text.insert(at, text.substr(chance() % (text.size() + 1)));
          break;
        default:
          if (at < text.size()) text[at] = static_cast<char>(chance());
      }
    }
    return text;
  };
  int read = 0, refused = 0;
  for (int i = 0; i < 6000; ++i) {
    const std::string text = i % 3 == 0   ? damage(seal(platform::Gzip(answer)))
                             : i % 3 == 1 ? seal(damage(platform::Gzip(answer)))
                                          : seal(platform::Gzip(damage(answer)));
    try {
      EXPECT_FALSE(RpcCaller::CallResponse(call, text).IsPrimitive());
      ++read;
    } catch (const std::runtime_error&) {
      ++refused;
    }
  }
  EXPECT_GT(read, 100);
  EXPECT_GT(refused, 1000);
}

TEST_F(RpcServiceTest, WhatIsNotedOfAFailureSaysWhatTheServerDid) {
  std::string heard;
  platform::log::Written().Add(&owner, [&](const platform::log::Entry& entry) { heard += entry.text; });
  server.SetFault(Fault::Refused);
  const StepHandle asking = Start([]() -> Step {
    EXPECT_FALSE(co_await RpcService::Instance()->CallQuietly(Commands::Quest::MainQuests()));
  }());
  WaitUntil([&] { return !asking.IsRunning(); });
  EXPECT_THAT(heard, testing::HasSubstr("response text is null. command: Quest.main_quests ("));
  EXPECT_THAT(heard, testing::HasSubstr("status 503)"));
}

// Every way in which a command can fail, its message, and that all is well after the tap.
class FailureTest : public RpcServiceTest {
 protected:
  void Try(sandbox::GameServer& server, const std::string& address) {
    using Server = sandbox::GameServer;
    const auto fault = [](Fault kind, int times = 1) {
      return [=](Server& server) { server.SetFault(kind, times); };
    };
    const auto status = [](JsonObject code) {
      return [=](Server& server) {
        server.SetAnswer("Quest.main_quests", JsonDictionary::Of({{"status_code", code}}));
      };
    };
    const struct {
      const char* name;
      std::function<void(Server&)> harm;
      const char* message;
      double frame = 0.3;
    } cases[] = {
        {"time-out", fault(Fault::Silent, 3), "A01002", 10},
        {"cut off", fault(Fault::CutOff), "E02001"},
        {"refused", fault(Fault::Refused), "E02001"},
        {"not JSON", fault(Fault::NotJson), "E02001"},
        {"not deciphered", fault(Fault::NotDeciphered), "E02001"},
        {"wrong kind", fault(Fault::WrongKind), "E02001"},
        {"maintenance", [](Server& server) { server.SetMaintenance("closed"); }, "メンテナンス中"},
        {"session", status(1001), "A01001"},
        {"payment", status(3000), "課金エラー"},
        {"unknown status", status(1234), "E03001"},
        {"no status", status(nullptr), "E02001"},
    };
    for (const auto& [name, harm, message, frame] : cases) {
      SCOPED_TRACE(name);
      LogIn(server, address);
      harm(server);
      RpcService::Instance()->Call(Commands::Quest::MainQuests(), {&owner, [](JsonObject) { FAIL(); }});
      WaitFor([&] { return Top() == "ErrorPopupView"; }, frame);
      WaitFor([] { return !ViewService::Instance()->IsOpening(); });
      EXPECT_THAT(Text("textUI"), testing::HasSubstr(message));

      TapAt({10, 10});
      server.SetMaintenance(nullptr);
      server.SetAnswer("Quest.main_quests", JsonDictionary::Of({{"body", "well"}}));
      LogIn(server, address);
      std::string body;
      RpcService::Instance()->Call(Commands::Quest::MainQuests(),
                                   {&owner, [&](JsonObject answer) { body = answer.ToString(); }});
      WaitFor([&] { return !body.empty(); });
      EXPECT_EQ(body, "well");
    }
  }

 private:
  // A real connection needs real time, and the game's must not run away from it meanwhile.
  void WaitFor(const std::function<bool()>& holds, double frame = 0.3) {
    for (int frames = 0; !holds(); ++frames) {
      ASSERT_LT(frames, 1000);
      platform::Transport::Instance().Pump(0.1);
      time.Advance(frame);
      platform::Frame::Run();
    }
  }
};

TEST_F(FailureTest, InProcess) {
  Try(server, "http://sandbox");
}

TEST_F(FailureTest, OverHttp) {
  sandbox::GameServer remote({SANDBOX_ANSWERS});
  const sandbox::HttpFront front(remote);
  platform::UseSocket(front.Address(), front.Socket());
  platform::Transport::UseUsual();
  Try(remote, front.Address());
}

}  // namespace
}  // namespace Korvath
