#include "sandbox/game_server.h"

#include <gtest/gtest.h>

#include "platform/files.h"
#include "platform/form.h"
#include "support/temporary_folder.h"

namespace sandbox {
namespace {

using Korvath::Json;

JsonObject Ask(GameServer& server, const std::string& function, const platform::Form& form) {
  return Json::Deserialize(server.Handle({"http://a", "/android/guest/" + function, form.Encode()}).body);
}

platform::Form Credentials(const JsonObject& body) {
  return platform::Form()
      .Add("guest_id", body["guest_id"].ToString())
      .Add("login_token", body["login_token"].ToString());
}

TEST(GameServer, KnowsItsPlayersAfterARestart) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  GameServer server(folders);
  EXPECT_EQ(Ask(server, "login", Credentials(guest))["result"].ToString(), "OK");
  EXPECT_EQ(Ask(server, "login", platform::Form().Add("guest_id", "g10001"))["error_code"].As<int>(), -1);
}

TEST(GameServer, ADamagedListOfPlayersHasACopyAndIsNeverLost) {
  const test::TemporaryFolder state;
  const GameServer::Folders folders{.answers = SANDBOX_ANSWERS, .state = state.Path()};
  const std::string file = state / "players.json";
  const JsonObject guest = Ask(*std::make_unique<GameServer>(folders), "create", {})["body"];
  ASSERT_TRUE(platform::files::Replace(file, "[{\"gue"));
  const JsonObject login = Ask(*std::make_unique<GameServer>(folders), "login", Credentials(guest));
  EXPECT_EQ(login["body"]["user_id"].ToString(), "10001");
  EXPECT_EQ(platform::files::Read(file + ".damaged"), "[{\"gue");
}

TEST(GameServer, AnotherDeviceTakesOverAPlayerWithCodeAndPass) {
  GameServer server({SANDBOX_ANSWERS});
  const JsonObject old = Ask(server, "create", {})["body"], fresh = Ask(server, "create", {})["body"];
  const JsonObject issued =
      Ask(server, "create_code_with_pass", Credentials(old).Add("passcode", "secret12"))["body"];
  const std::string code = issued["linkage_code"].ToString();
  const auto link = [&](const std::string& pass) {
    return Ask(server, "link_with_pass", Credentials(fresh).Add("linkage_code", code).Add("passcode", pass));
  };
  EXPECT_EQ(link("wrong")["error_code"].As<int>(), 1);
  EXPECT_EQ(link("secret12")["body"]["guest_id"].ToString(), old["guest_id"].ToString());
  EXPECT_EQ(link("secret12")["error_code"].As<int>(), 1);  // a code serves once
}

TEST(GameServer, TheNeighbourWithTheFineTownIsOpenToEverybody) {
  GameServer server({SANDBOX_ANSWERS});
  std::vector<std::string> guests;
  for (int i = 0; i < 2; ++i) {
    const JsonObject link = Ask(server, "link_with_pass",
                                Credentials(Ask(server, "create", {})["body"])
                                    .Add("linkage_code", "tokoyo24")
                                    .Add("passcode", "harugakita"));  // as README.md says
    EXPECT_EQ(link["body"]["nickname"].ToString(), "灯火");
    guests.push_back(link["body"]["guest_id"].ToString());
  }
  EXPECT_EQ(guests[0], guests[1]);
}

TEST(GameServer, GivesNothingFromOutsideItsFolders) {
  const test::TemporaryFolder folder;
  std::filesystem::create_directories(folder / "bundles");
  std::filesystem::copy_file("/etc/hostname", folder / "secret");
  GameServer server(
      {.answers = SANDBOX_ANSWERS, .bundles = folder / "bundles", .content = folder / "bundles"});
  for (const char* path : {"/bundle/android/../secret", "/img/..%2F..%2Fsecret", "/bundle/android/"}) {
    EXPECT_EQ(server.Handle({"http://a", path}).status, 404) << path;
  }
}

}  // namespace
}  // namespace sandbox
