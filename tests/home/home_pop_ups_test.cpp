#include "home/home_client.h"
#include "records/love.h"
#include "records/poster.h"

namespace Korvath {

namespace {

class HomePopUpsTest : public HomeClient {
 protected:
  HomePopUpsTest() {
    LoadBundles({"Icons", "Characters/chara_r_s", "Characters/chara_r_m"});
    StandIn("HomeView");
    Open("HomeView");
  }
  void Show(std::shared_ptr<ViewContext> context) {
    Add(std::move(context));
    Wait(0.5);
  }
  static std::string Reports(int count) {
    std::string list;
    for (int id = 1; id <= count; ++id)
      list += platform::Format(
          "{0}{{\"report_id\": \"{1}\", \"message\": \"花廊の花が咲きました。\", \"destination\": 38}}",
          id > 1 ? "," : "", id);
    return "{\"report_list\": [" + list + "]}";
  }
};

TEST_F(HomePopUpsTest, AReportLeadsToWhatItSpeaksOf) {
  Answer("Report.get_reports", Reports(7).c_str());
  Show(std::make_shared<HomeInformationPopUpContext>());
  TakePicture("popup_reports");
  Tap("pagerButtonRight");
  EXPECT_EQ(Text("pagerText"), "2/2頁");
  EXPECT_FALSE(IsShown("informations[1]"));
  Answer("Report.get_reports", Reports(6).c_str());
  Tap("informations[0]");
  WaitUntil([&] { return Top() == "MailBox2View"; });
  EXPECT_EQ(Calls("Report.confirm_report[\"7\"]"), 1);
  Wait(0.5);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "HomeInformationPopUp"; });
  Wait(0.5);
  EXPECT_EQ(Text("pagerText"), "1/1頁");
  EXPECT_TRUE(IsShown("informations[5]"));
}

TEST_F(HomePopUpsTest, ThePlayersRecord) {
  Show(std::make_shared<HistoryViewContext>());
  Wait(0.5);
  TakePicture("popup_history");
  EXPECT_EQ(Text("questCountText"), "4,120体");
  EXPECT_EQ(Text("familyTexts[7]"), "3/3");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "HomeView"; });
}

// A refused gift stays with the pair, and can be asked for again.
TEST_F(HomePopUpsTest, GiftsOfFondPairs) {
  const auto context = std::make_shared<HomeConfirmationPopUpContext>();
  context->loveBonus =
      Reader(Json::Deserialize(
                 R"({"all": [{"icon_id": 50010005, "card_name_1": "灯火の剣士 ハヤテ", "card_id_1": 10125002,
        "job_id_1": 101, "tribe_1": 2, "rarity_1": 5, "card_name_2": "灯守りの巫女 シオン", "card_id_2": 10625002,
        "job_id_2": 106, "tribe_2": 1, "rarity_2": 5}]})")
                 .Dictionary())
          .Recs<Models::LoveBonus>("all");
  Show(context);
  TakePicture("popup_love");
  Answer("CardLove.receive_love_bonus", "false");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "RequestErrorPopUp"; });
  Wait(0.5);
  TakePicture("popup_love_refused");
  EXPECT_TRUE(std::ranges::count(Screens(), "HomeConfirmationPopUp"));
}

TEST_F(HomePopUpsTest, PostersAreTurnedByArrowAndByFinger) {
  const auto context = std::make_shared<HomePosterViewContext>();
  context->posterList = Reader(Json::Deserialize(R"({"all": [{"image_url": "banner/weekday_1.png"},
      {"image_url": "banner/weekday_2.png"}, {"image_url": "banner/weekday_3.png"}]})")
                                   .Dictionary())
                            .Recs<Models::Poster>("all");
  Show(context);
  const auto flick = [&](float way) {
    const platform::Vec2 middle = ui::Hand::MiddleOf(*Find("flickHandler"));
    ui::Hand().Drag(middle, middle + platform::Vec2{way, 0}, 2);
    Wait(0.2);
    return Text("pageText");
  };
  Tap("rightButton");
  EXPECT_EQ(Text("pageText"), "2/3頁");
  EXPECT_EQ(flick(-120), "3/3頁");
  EXPECT_FALSE(IsShown("rightButton"));
  EXPECT_EQ(flick(120), "2/3頁");
}

TEST_F(HomePopUpsTest, HeroesOfAnEventAndPlacesOutside) {
  const auto context = std::make_shared<HomeEventPopUpContext>();
  context->title = "蛍火の夕べ　活躍する英傑";
  context->cardsList = Reader(Json::Deserialize(R"({"all": [
      {"card_id": 10125002, "card_name": "灯火の剣士 ハヤテ", "rarity": 5, "tribe": 2}]})")
                                  .Dictionary())
                           .Recs<Models::UserStatus::EventPopupCard>("all");
  Show(context);
  TakePicture("popup_event");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "HomeView"; });
  EXPECT_EQ(Calls("Event.confirm_popup"), 1);
  Show(std::make_shared<HomeLinkPopUpContext>());
  Wait(1);
  TakePicture("popup_links");
}

}  // namespace

}  // namespace Korvath
