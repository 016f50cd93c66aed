/*
 * Runs the request queue against a transport whose transfers wait for the test to answer, fail or
 * move them, so that order, waiting and time limits can be seen one by one. A test asks for
 * addresses, lets frames or seconds pass so that the queue can start them, and then compares what
 * is running now with what was ever started. ConnectionService is the second half of the picture:
 * a request needs one of its two connections before it can start.
 */
#include "net/http_requester.h"

#include <gmock/gmock.h>

#include "platform/objects/frame.h"
#include "platform/system/http.h"
#include "support/client.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using Priority = HttpRequester::Priority;

// Leaves every answer to the test.
class Web : public platform::Transport {
 public:
  // The caller owns the transfer. Kept here is a Ref, which turns empty once the caller destroys
  // it, and Running counts that as an end too. The entry is written before onStart runs, so the
  // hook may already look it up.
  std::unique_ptr<platform::Transfer> Start(platform::TransferRequest request) override {
    auto transfer = std::make_unique<platform::Transfer>();
    running.emplace_back(request.address, transfer.get());
    asked.push_back(request.address);
    if (onStart) onStart();
    return transfer;
  }
  void Pump(double) override {}

  std::vector<std::string> Running() {
    std::erase_if(running, [](const auto& entry) { return !entry.second || entry.second->IsDone(); });
    std::vector<std::string> addresses;
    for (const auto& [address, transfer] : running) addresses.push_back(address);
    return addresses;
  }
  // Throws when nothing living has this address, so a test that answers too early or too late
  // fails loudly.
  platform::Transfer& At(const std::string& address) {
    for (auto& [known, transfer] : running) {
      if (known == address && transfer) return *transfer;
    }
    throw std::out_of_range(address);
  }

  std::vector<std::pair<std::string, Ref<platform::Transfer>>> running;
  std::vector<std::string> asked;
  std::function<void()> onStart;
};

class HttpRequesterTest : public Client {
 protected:
  std::shared_ptr<HttpRequest> Ask(const std::string& address, Priority priority = Priority::High) {
    const auto request = HttpRequest::Get(address);
    HttpRequester::Instance()->Add(request, priority);
    return request;
  }
  Web& web = platform::Transport::Use<Web>();
  ConnectionService& connections = *ConnectionService::Instance();
};

TEST_F(HttpRequesterTest, TwoGoAtOnceAndTheUrgentFirst) {
  const auto first = Ask("low", Priority::Low);
  Ask("high 1");
  Ask("high 2");
  Ask("low 2", Priority::Low);
  NextFrame();
  EXPECT_THAT(web.Running(), ElementsAre("high 1", "high 2"));

  web.At("high 1").Answer(200, "");
  // A 500 gives its connection back just as a 200 does, or one of the low ones would still be
  // waiting below.
  web.At("high 2").Answer(500, "");
  NextFrame();
  NextFrame();
  EXPECT_THAT(web.Running(), ElementsAre("low", "low 2"));
  web.At("low").Answer(200, "text");
  NextFrame();
  EXPECT_TRUE(first->isDone);
  EXPECT_EQ(first->response.text, "text");
}

TEST_F(HttpRequesterTest, ConnectionsAreSharedAndAlwaysComeBack) {
  bool ran = false;
  {
    // These two take all the connections there are, so both the callback and the request have to
    // wait until the block ends.
    const ConnectionService::Connection one = connections.Retain();
    const ConnectionService::Connection two = connections.Retain();
    connections.SafeConnection(Callback<void()>::Outliving([&] { ran = true; }));
    Ask("waits");
    Wait(1);
    EXPECT_FALSE(ran);
    EXPECT_THAT(web.Running(), IsEmpty());
  }
  Wait(0.1);
  EXPECT_TRUE(ran);
  EXPECT_THAT(web.Running(), ElementsAre("waits"));
  // The callback has already returned its connection; the one missing is held by the running
  // request.
  EXPECT_EQ(connections.GetAvailableConnections(), 1);

  platform::Steps::StopEverything();  // as an error does
  EXPECT_THAT(web.Running(), IsEmpty());
  EXPECT_EQ(connections.GetAvailableConnections(), 2);
  Ask("later");
  Wait(0.1);
  EXPECT_THAT(web.Running(), ElementsAre("later"));
}

TEST_F(HttpRequesterTest, AnErrorAtTheStartOfOneKeepsTheOthersBack) {
  // The hook runs inside Start, so everything is withdrawn while the queue is still busy starting
  // the first request. The second must not start afterwards, though a connection is free for it.
  web.onStart = [] { HttpRequester::Instance()->WithdrawAll(); };
  Ask("first");
  const auto second = Ask("second");
  Wait(1);
  EXPECT_THAT(web.asked, ElementsAre("first"));
  EXPECT_TRUE(second->isDone);
}

TEST_F(HttpRequesterTest, OnlyATransferThatStandsStillTimesOut) {
  const auto request = Ask("slow");
  // Progress comes at 29, 58 and 87 seconds. At 99 the transfer has stood still for 12, and 20
  // more make 32, so the limit lies above 29 and not above 32.
  for (int second = 1; second < 100; ++second) {
    Wait(1);
    if (second % 29 == 0) web.At("slow").SetProgress(second / 100.0);
  }
  EXPECT_FALSE(request->isDone);
  Wait(20);
  EXPECT_TRUE(request->isDone);
  EXPECT_TRUE(request->isTimeout);
  EXPECT_EQ(request->response.error, "timeout");
  EXPECT_THAT(web.asked, ElementsAre("slow"));
}

TEST_F(HttpRequesterTest, AnAnswerThatTricklesForEverTimesOutToo) {
  const auto request = Ask("trickle");
  request->longest = 50;
  for (int second = 1; second < 60; ++second) {
    Wait(1);
    // A request that has timed out has no running transfer left, and At would throw.
    if (!request->isDone) web.At("trickle").SetProgress(second / 100.0);
  }
  EXPECT_TRUE(request->isTimeout);
}

TEST_F(HttpRequesterTest, OnlyTimeOutsAreTriedAgainAndNotForEver) {
  const auto silent = Ask("silent"), broken = Ask("broken");
  silent->retryable = broken->retryable = true;
  Wait(0.1);
  web.At("broken").Fail("no route");
  // Each try lasts about 30 seconds. After 89.1 the third is still running, after 91.1 it has
  // timed out, and no fourth is started.
  Wait(89);
  EXPECT_FALSE(silent->isDone);
  Wait(2);
  EXPECT_TRUE(silent->isTimeout);
  EXPECT_THAT(web.asked, ElementsAre("silent", "broken", "silent", "silent"));
  EXPECT_EQ(broken->response.error, "no route");
}

TEST_F(HttpRequesterTest, AQueryStandsBehindItsAddress) {
  EXPECT_EQ(HttpRequest::Get("http://a/b")->url, "http://a/b");
  EXPECT_EQ(HttpRequest::Get("http://a/b", platform::Form().Add("x", "1 2"))->url, "http://a/b?x=1+2");
}

}  // namespace
}  // namespace Korvath
