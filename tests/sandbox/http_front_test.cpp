#include "sandbox/http_front.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

#include <filesystem>

#include "platform/form.h"
#include "platform/system/files.h"
#include "platform/system/http.h"
#include "support/temporary_folder.h"

namespace sandbox {
namespace {

class HttpFrontTest : public testing::Test {
 protected:
  HttpFrontTest() { platform::Transport::UseUsual(); }
  ~HttpFrontTest() override { platform::UseSocket("", ""); }

  int Ask(platform::TransferRequest request) {
    request.address.insert(0, front->Address());
    const auto transfer = platform::Transport::Instance().Start(std::move(request));
    for (int i = 0; i < 1000 && !transfer->IsDone(); ++i) platform::Transport::Instance().Pump(0.01);
    return transfer->Status();
  }
  void ComeAsTheGame() { platform::UseSocket(front->Address(), front->Socket()); }

  GameServer server{{.answers = SANDBOX_ANSWERS, .bundles = SANDBOX_ANSWERS}};
  std::optional<HttpFront> front{std::in_place, server};
};

TEST_F(HttpFrontTest, ABrowserReadsPagesAndReachesNothingElse) {
  server.opensTools = false;
  const std::string report = platform::Form().Add("report", std::string(200'000, 'x')).Encode();
  const struct {
    platform::TransferRequest request;
    bool isPage;
    int game;
  } cases[] = {{{"/android/information"}, true, 200},
               {{"/support/4711?from=home"}, true, 200},
               {{"/..%2Fuser"}, false, 404},
               {{"/maintenance/"}, false, 200},
               {{"/android/guest/create", ""}, false, 200},
               {{"/bundle/android/user.json?v=1"}, false, 200},
               {{"/android/crash-report", report}, false, 200},
               {{"/login/10001"}, false, 403},
               {{"/tools/ScenarioChecker"}, false, 403}};
  // Who posts a lot is hung up on before all of it has arrived, and may miss that there is no such page.
  for (const auto& [request, isPage, game] : cases) EXPECT_EQ(Ask(request) == 200, isPage) << request.address;
  EXPECT_EQ(server.reports.size(), 0u);
  ComeAsTheGame();
  for (const auto& [request, isPage, game] : cases) EXPECT_EQ(Ask(request), game) << request.address;
  EXPECT_EQ(server.reports.size(), 1u);
}

TEST_F(HttpFrontTest, NobodyElseReachesTheGamesSocketAndNothingStaysOfIt) {
  const std::string folder = std::filesystem::path(front->Socket()).parent_path();
  struct stat facts {};
  ASSERT_EQ(stat(folder.c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0700u);
  EXPECT_EQ(facts.st_uid, getuid());
  front.reset();
  EXPECT_FALSE(std::filesystem::exists(folder));
}

TEST_F(HttpFrontTest, ASocketThatACrashedServerLeftInItsFolderMakesWay) {
  const test::TemporaryFolder state;
  ASSERT_TRUE(platform::files::Replace(state / "game", ""));
  front.reset();
  front.emplace(server, state.Path());
  EXPECT_EQ(front->Socket(), state / "game");
  struct stat facts {};
  ASSERT_EQ(stat(front->Socket().c_str(), &facts), 0);
  EXPECT_EQ(facts.st_mode & 0777, 0600u);
  ComeAsTheGame();
  EXPECT_EQ(Ask({"/maintenance/"}), 200);
  front.reset();
  EXPECT_TRUE(std::filesystem::is_empty(state.Path()));
}

TEST_F(HttpFrontTest, ACrowdAtThePagesDoesNotDisturbTheGame) {
  sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
  place.sin_port = htons(std::stoi(front->Address().substr(front->Address().rfind(':') + 1)));
  std::vector<int> crowd;
  for (int i = 0; i < 300; ++i) {
    crowd.push_back(socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0));
    ASSERT_EQ(connect(crowd.back(), reinterpret_cast<const sockaddr*>(&place), sizeof place), 0);
    send(crowd.back(), "GET /", 5, MSG_NOSIGNAL);
  }
  ComeAsTheGame();
  EXPECT_EQ(Ask({"/maintenance/"}), 200);
  for (const int visitor : crowd) close(visitor);
  platform::UseSocket("", "");
  EXPECT_EQ(Ask({"/terms"}), 200);
}

}  // namespace
}  // namespace sandbox
