#include "sandbox/http_front.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <list>

#include "platform/form.h"
#include "platform/system/http.h"

namespace sandbox {
namespace {

class HttpFrontTest : public testing::Test {
 protected:
  HttpFrontTest() { platform::Transport::UseUsual(); }
  ~HttpFrontTest() override { HttpFront::longestRequest = usual; }

  int Ask(platform::TransferRequest request) {
    const auto transfer = platform::Transport::Instance().Start(std::move(request));
    for (int i = 0; i < 1000 && !transfer->IsDone(); ++i) platform::Transport::Instance().Pump(0.01);
    return transfer->Status();
  }

  // Somebody who speaks by himself, a byte at a time if need be.
  class Visitor {
   public:
    explicit Visitor(const HttpFront& front) {
      const std::string& address = front.Address();
      sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
      place.sin_port = htons(std::stoi(address.substr(address.rfind(':') + 1)));
      EXPECT_EQ(connect(socket_, reinterpret_cast<const sockaddr*>(&place), sizeof place), 0);
    }
    Visitor(const Visitor&) = delete;
    ~Visitor() { close(socket_); }
    void Say(const std::string& text) { send(socket_, text.data(), text.size(), MSG_NOSIGNAL); }
    // Within the time, without having been told anything.
    bool IsHungUpOn(double seconds) {
      pollfd answer{socket_, POLLIN, 0};
      char byte = 0;
      return poll(&answer, 1, static_cast<int>(seconds * 1000)) == 1 && recv(socket_, &byte, 1, 0) <= 0;
    }

   private:
    const int socket_ = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
  };

  const double usual = HttpFront::longestRequest;
  GameServer server{{.answers = SANDBOX_ANSWERS, .bundles = SANDBOX_ANSWERS}};
  const HttpFront front{server};
  const std::string origin = front.Address().substr(0, front.Address().rfind('/'));
};

TEST_F(HttpFrontTest, OnlyWhoKnowsTheAddressIsHeard) {
  server.opensTools = false;
  const std::string wrong = origin + "/" + std::string(32, '0');
  const struct {
    const char* path;
    int game, reader;
  } cases[] = {{"/maintenance/", 200, 404},
               {"/android/guest/create", 200, 404},
               {"/bundle/android/user.json", 200, 404},
               {"/android/information", 200, 200},
               {"/support/4711", 200, 200},
               {"/login/10001", 403, 404},
               {"/tools/ScenarioChecker", 403, 404}};
  for (const auto& [path, game, reader] : cases) {
    EXPECT_EQ(Ask({front.Address() + path}), game) << path;
    EXPECT_EQ(Ask({front.Pages() + path}), reader) << path;
    EXPECT_EQ(Ask({wrong + path}), 0) << path;
    EXPECT_EQ(Ask({origin + path}), 0) << path;
  }
  EXPECT_NE(HttpFront(server).Address(), front.Address());
  for (const char* shorterThanAKey : {"\r\n\r\n", "GET / \r\n\r\n"}) {
    Visitor visitor(front);
    visitor.Say(shorterThanAKey);
    EXPECT_FALSE(visitor.IsHungUpOn(0.1));
  }

  const std::string report = platform::Form().Add("report", std::string(200'000, 'x')).Encode();
  EXPECT_EQ(Ask({front.Pages() + "/android/crash-report", report}), 0);
  EXPECT_EQ(server.reports.size(), 0u);
  EXPECT_EQ(Ask({front.Address() + "/android/crash-report", report}), 200);
  EXPECT_EQ(server.reports.size(), 1u);
}

TEST_F(HttpFrontTest, WhoeverDripsHoldsUpNobody) {
  std::list<Visitor> crowd;
  for (int i = 0; i < 300; ++i) crowd.emplace_back(front).Say("GET /");
  EXPECT_EQ(Ask({front.Address() + "/maintenance/"}), 200);
  crowd.front().Say(std::string(40, 'x'));
  EXPECT_TRUE(crowd.front().IsHungUpOn(5)) << "at once";
  EXPECT_FALSE(crowd.back().IsHungUpOn(0));
}

TEST_F(HttpFrontTest, ARequestHasALimitOfTimeAsAWhole) {
  HttpFront::longestRequest = 0.3;
  const std::string key = front.Address().substr(origin.size()), page = front.Pages().substr(origin.size());
  for (const std::string& beginning :
       {std::string("G"), "GET " + page + "/terms HTTP/1.1\r\n", "GET " + key + "/maintenance/ HTTP/1.1\r\n",
        "POST " + key + "/maintenance/ HTTP/1.1\r\nContent-Length: 10000\r\n\r\n"}) {
    Visitor visitor(front);
    visitor.Say(beginning);
    int drops = 0;
    for (; drops < 500 && !visitor.IsHungUpOn(0.02); ++drops) visitor.Say(beginning.size() > 1 ? "x" : "");
    EXPECT_LT(drops, 500) << beginning;
    EXPECT_GT(drops, 0) << beginning;
  }
}

}  // namespace
}  // namespace sandbox
