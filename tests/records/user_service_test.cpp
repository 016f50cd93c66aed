#include "records/user_service.h"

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

TEST_F(UserServiceTest, IsLoggedInWithBothIds) {
  EXPECT_FALSE(service.isLoggedin());
  service.Login("12", "");
  EXPECT_FALSE(service.isLoggedin());
  service.Login("12", "session");
  EXPECT_TRUE(service.isLoggedin());
  Answer(R"({"status": {}, "resources": {}, "external_service_status": {}})");
  service.Logout();
  EXPECT_FALSE(service.isLoggedin());
  EXPECT_FALSE(service.status || service.resource);
  EXPECT_TRUE(service.externalServiceStatus);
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

}  // namespace
}  // namespace Korvath
