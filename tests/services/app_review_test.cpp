/*
 * Plays the request for a store review through its dialog, from reserving a moment to closing the
 * view, and looks at what the service still allows afterwards. The fixture logs in and has the
 * device record addresses, so a test can read which page would be opened. Ask opens the view and
 * each closing counts up `closed`, which the tests wait for before they check anything further.
 */
#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/system/device.h"
#include "services/app_review_service.h"
#include "services/save_data_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

class AppReviewTest : public Client {
 protected:
  using Type = AppReviewType;
  AppReviewTest() {
    LogIn();
    platform::device::RecordAddresses(true);
  }
  ~AppReviewTest() override {
    platform::device::RecordAddresses(false);
    service.Achivement(Type::GetCard);  // what is reserved outlives the test
  }

  void Ask(Type type, const std::string& value = {}) {
    service.OpenView(type, value, {&closes, [this] { ++closed; }});
    Settle();
  }

  AppReviewService& service = AppReviewService::Instance();
  platform::Living closes;
  int closed = 0;
};

// Two reservations of one moment count as one: a single showing uses both up.
TEST_F(AppReviewTest, EachMomentIsUsedOnceUntilThePlayerHasHadEnough) {
  service.Reserve(Type::GetCard);
  service.Reserve(Type::GetCard);
  EXPECT_TRUE(service.CheckReserved(Type::GetCard));
  Ask(Type::GetCard);
  TakePicture("app_review");
  EXPECT_FALSE(service.CheckReserved(Type::GetCard));
  EXPECT_FALSE(service.CheckReviewable(Type::GetCard));
  Tap("closeButton");
  WaitUntil([&] { return closed == 1; });
  EXPECT_EQ(Top(), "");
  EXPECT_THAT(server.calls, testing::ElementsAre(testing::HasSubstr("SpAppReviewGetCard")));

  EXPECT_TRUE(service.CheckReviewable(Type::CardLove));
  Ask(Type::CardLove, "ネコマタ");
  EXPECT_EQ(Text("mainText"), "ネコマタの親愛度５０達成ありがとうございます！");
  // The toggle has to be set before the dialog is left. It then holds for every moment, so
  // QuestClear is refused although nobody has asked about it.
  Tap("displayAgainToggle");
  TakePicture("app_review_love");
  Tap("noReviewButton");
  WaitUntil([&] { return closed == 2; });
  EXPECT_FALSE(service.CheckReviewable(Type::QuestClear));
  EXPECT_TRUE(platform::device::RecordedAddresses().empty());
}

TEST_F(AppReviewTest, TheStoreIsOpenedAndNobodyAsksAgain) {
  ConfigService::Instance().General.GooglePlayReviewUrl = "market://details?id=korvath";
  Ask(Type::CardQuestClear, "ネコマタ");
  Tap("reviewButton");
  TapAt({512, 288});  // the cover takes it
  WaitUntil([&] { return closed == 1; });
  EXPECT_THAT(platform::device::RecordedAddresses(), testing::ElementsAre("market://details?id=korvath"));
  service.Reserve(Type::GetCard);
  EXPECT_FALSE(service.Reviewable() || service.CheckReserved(Type::GetCard));

  // The reservation made above was kept but hidden. With the save data reset it shows again,
  // without a second Reserve.
  SaveDataService::Instance()->Reset();
  EXPECT_TRUE(service.CheckReserved(Type::GetCard));
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  EXPECT_FALSE(service.Reviewable());
}

}  // namespace
}  // namespace Korvath
