#include "services/user_service.h"

#include "core/config_service.h"
#include "platform/system/http.h"
#include "platform/ui/pointer.h"
#include "services/save_data_service.h"
#include "support/client.h"
#include "support/quiet.h"

namespace Korvath {
namespace {

class UserServiceTest : public Client {
 protected:
  static void Answer(const char* user) {
    UserService::Instance()->UpdateUser(Json::Deserialize(user).Dictionary());
  }
  UserServiceObserver& Observe(std::string name) {
    UserServiceObserver& observer = Object::Make("header").Add<UserServiceObserver>();
    observer.SetListener({&observer, [this, name] { told += name; }});
    return observer;
  }

  const Quiet quiet;
  UserService& service = *UserService::Instance();
  std::string told;
};

TEST_F(UserServiceTest, KeepsTheStateThatAnswersBring) {
  Answer(R"({"status": null, "resources": 5, "external_service_status": null})");
  EXPECT_FALSE(service.status || service.resource);
  EXPECT_FALSE(service.externalServiceStatus->isOrvaneActive);

  Answer(R"({"status": {"level": 5}, "resources": {"money": 10, "magic": 4294967297},
             "external_service_status": {"orvane_pass": true}})");
  const auto status = service.status;
  const auto resource = service.resource;
  EXPECT_EQ(resource->magic, 1);
  EXPECT_TRUE(service.externalServiceStatus->isOrvaneActive);
  Answer(R"({"status": {"level": 6}, "resources": {"magic": 3}, "external_service_status": {}})");
  EXPECT_EQ(status->level, 6) << "whoever holds the record sees it change";
  EXPECT_EQ(resource->money, 0);
  Answer(R"({"status": null, "resources": null, "external_service_status": {}})");
  EXPECT_EQ(status->level, 6);

  EXPECT_THROW(Answer(R"({"status": {"level": 7}, "external_service_status": {}})"), std::exception);
  EXPECT_EQ(status->level, 7);
}

TEST_F(UserServiceTest, ALogoutLeavesNothingOfThePlayer) {
  EXPECT_FALSE(service.isLoggedin());
  service.Login("12", "");
  EXPECT_FALSE(service.isLoggedin());
  service.Login("12", "session");
  EXPECT_TRUE(service.isLoggedin());
  Answer(R"({"status": {}, "resources": {}, "external_service_status": {}})");
  SaveDataService& settings = *SaveDataService::Instance();
  settings.Load(Json::Deserialize(R"({"SelectKeyQuestPart": "3"})"));
  service.Logout();
  EXPECT_FALSE(service.isLoggedin());
  EXPECT_FALSE(service.status || service.resource);
  EXPECT_EQ(settings.GetValue(SaveDataKeys::SelectKeyQuestPart).ToString(), "")
      << "or the next player's settings would be mixed with these";
}

TEST_F(UserServiceTest, TellsItsObserversWhileTheyLive) {
  UserServiceObserver& first = Observe("1");
  UserServiceObserver& second = Observe("2");
  const char* user = R"({"status": null, "resources": null, "external_service_status": null})";
  Answer(user);
  EXPECT_EQ(told, "12");
  second.SetListener({&second, [this] { told += "new"; }});
  first.object.Destroy();
  service.Logout();
  Answer(user);
  EXPECT_EQ(told, "12new") << "a logout keeps them, a new listener replaces the old one";
  service.object.Destroy();
  second.object.Destroy();
}

// Answers every question at once, with the same text.
class OneAnswer : public platform::Transport {
 public:
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    address = request.address;
    auto transfer = std::make_unique<platform::Transfer>();
    if (text.empty()) {
      transfer->Fail("no way through");
    } else {
      transfer->Answer(200, text);
    }
    return transfer;
  }
  void Pump(double) override {}

  std::string text, address;
};

TEST_F(UserServiceTest, LogsInForDevelopment) {
  auto& transport = platform::Transport::Use<OneAnswer>();
  Configs::General& general = ConfigService::Instance().General;
  const Configs::General before = general;
  general.AppUri = "https://game.test/";
  EXPECT_THROW(service.DebugLogin(""), std::invalid_argument);

  const struct {
    const char* text;
    i32 code;
    bool loggedIn;
  } cases[] = {{R"({"status_code": "200", "user_id": 12, "session_id": "s"})", 200, true},
               {R"({"status_code": 404})", 404, false},
               {"[]", 500, false}};
  for (const auto& c : cases) {
    transport.text = c.text;
    service.DebugLogin("a/../b");
    Wait(1);
    EXPECT_EQ(service.loginStatusCode, c.code);
    EXPECT_EQ(service.isLoggedin(), c.loggedIn) << c.text;
    EXPECT_FALSE(ui::Pointer::ObjectAt({512, 288})) << "the cover is gone";
  }
  EXPECT_EQ(transport.address, "https://game.test/login/debug_login/a%2F..%2Fb");
  EXPECT_EQ(service.platformId(), "");
  general.IsDebugLogin = true;
  EXPECT_EQ(service.platformId(), "a/../b");
  general = before;
  platform::Transport::UseUsual();
}

}  // namespace
}  // namespace Korvath
