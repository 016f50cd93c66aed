#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/objects/component.h"
#include "platform/objects/frame.h"
#include "platform/outside/attribution.h"
#include "platform/outside/community.h"
#include "platform/outside/host_page.h"
#include "platform/outside/mailbox.h"
#include "platform/outside/movie_player.h"
#include "platform/outside/notifications.h"
#include "platform/outside/offer_wall.h"
#include "platform/outside/publisher_sdk.h"
#include "platform/outside/store.h"
#include "platform/outside/web_view.h"
#include "platform/system/device.h"

namespace platform {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Hears what comes from outside, as lines.
class Outside : public testing::Test, public Living {
 protected:
  template <class... Args>
  Callback<void(Args...)> Hear(std::string name) {
    return {this, [this, name](const Args&... args) {
              heard.push_back(name);
              ((heard.back() += " " + testing::PrintToString(args)), ...);
            }};
  }
  void HearMessages(const std::string& operation) {
    Mailbox::Open("Here", operation, {this, [this, operation](const std::string& text) {
                                        heard.push_back(operation + " " + text);
                                      }});
  }
  // Hands over the lines and leaves the list empty, so each expectation sees only what was heard
  // since the previous call.
  std::vector<std::string> NextFrame() {
    Frame::Run();
    return std::exchange(heard, {});
  }
  std::vector<std::string> heard;
};

TEST_F(Outside, OnlyOpenedOperationsOfLivingObjectsHearMessages) {
  HearMessages("Open");
  auto gone = std::make_unique<Living>();
  // The operation is opened properly, but its owner is gone before the message is sent, so the
  // callback must stay silent. Of the four messages only the first has both an open operation and
  // a living owner.
  Mailbox::Open("Gone", "Open", {gone.get(), [&](const std::string&) { heard.push_back("gone"); }});
  gone.reset();
  Mailbox::Send("Here", "Open", "text");
  Mailbox::Send("Here", "Closed", "text");
  Mailbox::Send("Nowhere", "Open", "text");
  Mailbox::Send("Gone", "Open", "text");
  EXPECT_THAT(heard, IsEmpty());
  EXPECT_THAT(NextFrame(), ElementsAre("Open text"));
}

TEST_F(Outside, AnAnswerToAnAnswerComesAFrameLaterAndAFailingOneStopsNoOther) {
  // This callback posts a further answer and then throws. The answer posted after it still arrives
  // in the same frame, while the one posted from inside waits for the next, so answers that keep
  // answering cannot hold up a frame.
  Mailbox::Post(Callback<void()>(this, [this] {
    Mailbox::Post(Hear<int>("second"), 2);
    throw std::runtime_error("lost");
  }));
  Mailbox::Post(Hear<int>("first"), 1);
  EXPECT_THAT(NextFrame(), ElementsAre("first 1"));
  EXPECT_THAT(NextFrame(), ElementsAre("second 2"));
}

TEST_F(Outside, TheDeviceIsAskedByPlainCalls) {
  // Use returns the very object that Instance reaches afterwards, so the calls made through
  // Instance can be read from it.
  auto& notifications = Notifications::Use<Notifications>();
  Notifications::Instance().SendAfter(11, "Korvath", "back", 60);
  Notifications::Instance().Cancel(11);
  EXPECT_THAT(notifications.calls, ElementsAre("SendAfter(11, Korvath, back, 60)", "Cancel(11)"));

  auto& attribution = Attribution::Use<Attribution>();
  Attribution::Instance().TrackRevenue("token", 120.5, "JPY");
  EXPECT_THAT(attribution.calls, ElementsAre("TrackRevenue(token, 120.5, JPY)"));
}

TEST_F(Outside, ThePublisherAndTheHostPageAnswerWithMessages) {
  for (const char* operation : {"OnId", "OnCheck", "PaymentResult"}) HearMessages(operation);
  auto& sdk = PublisherSdk::Use<PublisherSdk>();
  // Answers are looked up by the name of the operation. This one is replaced, while the
  // advertising id keeps its preset answer and is compared with the same entry.
  sdk.answers["CheckOfferWall"] = "no";
  sdk.GetAdvertisingId({"Here", "OnId"});
  sdk.CheckOfferWall("7", {"Here", "OnCheck"});
  EXPECT_THAT(NextFrame(), ElementsAre("OnId " + sdk.answers["GetAdvertisingId"], "OnCheck no"));

  auto& page = HostPage::Use<HostPage>();
  // The page sends its results to the mailbox object of this name, here to the operation
  // PaymentResult. The unknown call is recorded too but brings no message, so just one line
  // arrives.
  page.object = "Here";
  page.Call("startPayment", {"sku", 120, std::vector<HostPage::Value>{"a", 1}});
  page.Call("unknown", {});
  EXPECT_THAT(page.calls, ElementsAre("startPayment(sku, 120, [a, 1])", "unknown()"));
  EXPECT_THAT(NextFrame(), ElementsAre(HasSubstr("\"status\":\"ok\"")));

  device::RecordAddresses(true);
  page.OpenWindow("https://example.org/?a='");
  // Only the https address is recorded, with its quote unchanged; the javascript one is dropped.
  page.OpenWindow("javascript:alert(1)");
  EXPECT_THAT(device::RecordedAddresses(), ElementsAre("https://example.org/?a='"));
  // The recording is not part of the fixture, so it has to be switched off again for the tests
  // that follow.
  device::RecordAddresses(false);
}

TEST_F(Outside, AnOfferWallThatDoesNotConnectCommitsNothing) {
  auto& wall = OfferWall::Use<OfferWall>();
  wall.Connect({"key", "secret", "action"}, Hear<OfferWall::Result>("connect"),
               Hear<OfferWall::Result>("commit"));
  // Both callbacks answer here, one line each. With connected set to 1 a single line is left. Only
  // the number of lines is compared, so the test does not depend on how a Result is printed.
  EXPECT_EQ(NextFrame().size(), 2u);
  wall.connected = 1;
  wall.Connect({"key", "secret", "action"}, Hear<OfferWall::Result>("connect"),
               Hear<OfferWall::Result>("commit"));
  EXPECT_EQ(NextFrame().size(), 1u);
}

TEST_F(Outside, AWebPageLoadsFailsAndSpeaksUntilItIsClosed) {
  auto& views = WebViews::Use<WebViewsStandIn>();
  const WebView::Handlers handlers{Hear<const std::string&>("said"), Hear<const std::string&>("error"),
                                   Hear<const std::string&>("loaded")};
  auto page = views.Make("agent", handlers);
  page->Load("http://a");
  views.Say("#");
  EXPECT_THAT(NextFrame(), ElementsAre("loaded \"http://a\"", "said \"#\""));
  views.error = "no network";
  page->Load("http://b");
  EXPECT_THAT(NextFrame(), ElementsAre("error \"no network\""));
  // The error set above still applies, so this load would give a line if the page lived until the
  // frame. Destroying the page first must drop the pending answer.
  page->Load("http://c");
  page.reset();
  EXPECT_THAT(NextFrame(), IsEmpty());
}

struct PauseWatcher : Component {
  std::vector<bool> pauses;
  void OnPaused(bool paused) override { pauses.push_back(paused); }
};

TEST_F(Outside, AFilmPausesTheProgramWhileItPlays) {
  auto& player = MoviePlayer::Use<MoviePlayerStandIn>();
  Object& object = Object::Make("watcher");
  const PauseWatcher& watcher = object.Add<PauseWatcher>();
  player.Play("http://images/movie/op.mp4");
  NextFrame();
  EXPECT_THAT(watcher.pauses, ElementsAre(true));
  NextFrame();
  // The watcher keeps its list between frames, so the pause of the first frame is still in front
  // of the resumption.
  EXPECT_THAT(watcher.pauses, ElementsAre(true, false));
  object.Destroy();
  NextFrame();
}

class StoreTest : public Outside {
 protected:
  // Builds a new listener for each Initialize. The product is also copied into bought, because a
  // line holds only its id and a test may look at price and receipt later.
  Store::Listener Listen() {
    return {Hear<>("ready"),
            Hear<>("not ready"),
            {this,
             [this](const Store::Product& product) {
               heard.push_back("bought " + product.id);
               bought = product;
             }},
            {this,
             [this](const Store::Product& product, Store::Failure failure) {
               heard.push_back("refused " + product.id + " " + std::to_string(static_cast<int>(failure)));
             }},
            nullptr};
  }
  Store& store = Store::Use<Store>();
  Store::Product bought;
};

TEST_F(StoreTest, APaidProductIsDeliveredAtEveryStartUntilItIsConfirmed) {
  store.Initialize({"magic1", "bag"}, Listen());
  EXPECT_THAT(NextFrame(), ElementsAre("ready"));
  store.Purchase("magic1", "payload");
  EXPECT_THAT(heard, IsEmpty());
  EXPECT_THAT(NextFrame(), ElementsAre("bought magic1"));
  EXPECT_GT(bought.localizedPrice, 0);
  // The receipt nests JSON texts in strings, and each level escapes the quotes again: a quote
  // becomes \" inside json and \\\" inside Payload.
  EXPECT_THAT(bought.receipt, HasSubstr(R"("Payload":"{\"json\":\"{\\\"orderId\\\":\\\"order-)"));
  // Nothing has confirmed the purchase yet, so a second start delivers it again after the ready
  // line. After Confirm a start brings only the ready line.
  store.Initialize({"magic1", "bag"}, Listen());
  EXPECT_THAT(NextFrame(), ElementsAre("ready", "bought magic1"));
  store.Confirm("magic1");
  store.Initialize({"magic1", "bag"}, Listen());
  EXPECT_THAT(NextFrame(), ElementsAre("ready"));
}

TEST_F(StoreTest, RefusesWhatItDoesNotOfferAndWhatItIsToldTo) {
  store.unavailable = {"bag"};
  store.Initialize({"magic1", "bag"}, Listen());
  NextFrame();
  store.Purchase("bag", "");
  // The failure is set after the bag was refused but before the frame runs, and the bag still
  // reports 2, the refusal of an unavailable product. Only the later purchase reports
  // UserCancelled, which is 4.
  store.failure = Store::Failure::UserCancelled;
  store.Purchase("magic1", "");
  EXPECT_THAT(NextFrame(), ElementsAre("refused bag 2", "refused magic1 4"));
  store.initializes = false;
  store.Initialize({"magic1"}, Listen());
  EXPECT_THAT(NextFrame(), ElementsAre("not ready"));
}

}  // namespace
}  // namespace platform
