#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "support/client.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {
namespace {

class Meadow : public ViewBase {
 public:
  Ref<TooltipShower> following = scene["following"];
  Ref<TooltipShowerExist> beside = scene["beside"];
  Ref<TooltipShowerStill> still = scene["still"];
  Ref<TooltipShowerStill> neighbour = scene["neighbour"];
};

constexpr const char* kMeadow = R"({
  "following": {"at": [-300, 0], "size": [200, 60], "color": "gold",
                "m_tooltipWindow": {"+words": {"text": "行動力は5分に1回復します。"}}, "m_viewPosition": [150, 60],
                "with": {"Image": {}}},
  "beside": {"at": [0, 0], "size": [200, 60], "color": "gold",
             "tooptipObject": {"+words": {"text": "部隊が編成されていません。"}}, "m_viewPosition": [0, 60],
             "with": {"Image": {}}},
  "still": {"at": [300, 0], "size": [200, 60],
            "tooltipObject": {"at": [0, 70], "+words": {"text": "次のレベルまで 120"}},
            "button": {"at": [0, 0], "size": [200, 60], "text": "経験値"}},
  "neighbour": {"at": [300, -100], "size": [200, 60], "tooltipObject": {"at": [0, 70]},
                "button": {"at": [0, 0], "size": [200, 60], "text": "界貨"}}
})";

class TooltipTest : public Client {
 protected:
  TooltipTest() {
    platform::Layouts::Set("Meadow", kMeadow);
    StandIn<Meadow>("MeadowView");
    Client::Open("MeadowView");
    meadow = ViewService::GetView<Meadow>();
  }
  ~TooltipTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  void PointAt(float x, float y) {
    mouse.MoveTo(platform::Vec2{x, y} + platform::kPictureSize * 0.5f);
    NextFrame();
  }
  platform::Vec2 PlaceOf(std::string_view tooltip) {
    const platform::Vec2 place = Find(tooltip)->WorldPosition().Flat();
    return {std::round(place.x), std::round(place.y)};
  }

  ui::Hand mouse{ui::Hand::With::Mouse};
  Ref<Meadow> meadow;
};

TEST_F(TooltipTest, OneGoesAlongWithThePointerUntilThatIsTooFarAway) {
  EXPECT_FALSE(IsShown("m_tooltipWindow"));
  int entered = 0;
  meadow->following->SetPointDelegate({&*meadow, [&] { ++entered; }});
  PointAt(-340, 10);
  EXPECT_TRUE(IsShown("m_tooltipWindow"));
  EXPECT_EQ(PlaceOf("m_tooltipWindow"), (platform::Vec2{-190, 70}));
  PointAt(-330, 5);
  EXPECT_EQ(PlaceOf("m_tooltipWindow"), (platform::Vec2{-180, 65}));
  TakePicture("tooltip");
  PointAt(-340, 200);
  EXPECT_FALSE(IsShown("m_tooltipWindow"));
  EXPECT_EQ(entered, 1);
}

TEST_F(TooltipTest, OneStandsBesideThePointerAndCanBeSwitchedOff) {
  PointAt(20, 5);
  EXPECT_EQ(PlaceOf("tooptipObject"), (platform::Vec2{20, 65}));
  EXPECT_TRUE(IsShown("tooptipObject"));
  meadow->beside->SetViewTutorial(false);
  EXPECT_FALSE(IsShown("tooptipObject"));
  PointAt(0, 200);
  PointAt(0, 0);
  EXPECT_FALSE(IsShown("tooptipObject"));
  meadow->beside->SetViewTutorial(true);
  PointAt(0, 200);
  PointAt(0, 0);
  EXPECT_TRUE(IsShown("tooptipObject"));
}

TEST_F(TooltipTest, OneStaysForThreeSecondsAfterATapOrIsTappedAway) {
  Tap("still.button");
  EXPECT_TRUE(IsShown("tooltipObject"));
  Wait(2);
  Tap("still.button");
  EXPECT_FALSE(IsShown("tooltipObject"));
  Tap("still.button");
  Wait(2.5);
  EXPECT_TRUE(IsShown("tooltipObject"));
  TakePicture("tooltip_still");
  Wait(0.6);
  EXPECT_FALSE(IsShown("tooltipObject"));
}

TEST_F(TooltipTest, OneMakesWayForItsNeighbours) {
  Tap("still.button");
  Tap("neighbour.button");
  EXPECT_FALSE(IsShown("still.tooltipObject"));
  EXPECT_TRUE(IsShown("neighbour.tooltipObject"));
}

TEST_F(TooltipTest, InTheBrowserThePointerAloneShowsIt) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  Client::Open("MeadowView");
  PointAt(300, 0);
  EXPECT_TRUE(IsShown("tooltipObject"));
  PointAt(300, 200);
  EXPECT_FALSE(IsShown("tooltipObject"));
}

TEST_F(TooltipTest, OneOverSomethingStandsBelowItWhereTheHeaderWouldCoverIt) {
  const Ref<Object> area = Find("following");  // 60 high
  for (const auto& [at, place] : {std::pair(0.0f, 36.0f), std::pair(200.0f, 164.0f)}) {
    area->SetWorldPosition({0, at, 0});
    ShowTooltipOver(*Find("tooltipObject"), *area);
    EXPECT_EQ(PlaceOf("tooltipObject"), (platform::Vec2{0, place}));
  }
}

}  // namespace
}  // namespace Korvath
