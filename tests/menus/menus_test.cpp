#include <gmock/gmock.h>

#include "contexts/account.h"
#include "contexts/home.h"
#include "contexts/shop.h"
#include "core/config_service.h"
#include "menus/header.h"
#include "menus/side_menu.h"
#include "menus/sub_resource.h"
#include "platform/objects/layout.h"
#include "support/client.h"
#include "support/quiet.h"

namespace Korvath {
namespace {

using testing::ElementsAre;

constexpr const char* kUser = R"({
  "status": {"nickname": "サクヤ", "level": 12, "exp": 1450, "start_exp": 1200, "next_exp": 1800,
             "mission_attains_count": 2, "new_item_count": 100, "mail_box": {"count": 7, "received_count": 2},
             "is_expedition_opened": true, "garden": {"state": "1"}, "smithy": {"state": "0"},
             "effects": [{"icon_id": "1", "item_name": "招福の鈴", "description": "獲得する界貨が増えます。",
                          "expire_date": "6月30日 12:00まで"}, {"icon_id": "4", "stack_count": 2}]},
  "resources": {"magic": 1250, "money": 10000000000, "battle_coin": 30500, "resource_1": 500, "max_resource_1": 1000,
                "resource_2": 0, "max_resource_2": 1000, "resource_3": 1500, "max_resource_3": 1000,
                "resource_4": 987654, "max_resource_4": 1000000},
  "external_service_status": {}
})";

// A screen as most of them are.
class Place : public ViewBase {
 public:
  Ref<Header> header = scene["header"];
  Ref<SideMenu> sideMenu = scene["sideMenu"];
};

// Stands for a window of another feature, and closes as that would.
template <class Context>
class Window : public ViewBase {
 public:
  std::shared_ptr<Context> context;
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    return {};
  }
  void Close() { RemoveSelf(); }
};

class MenusTest : public Client {
 protected:
  MenusTest() {
    LogIn();
    LoadBundles({});
    SetUser(kUser);
    StandIn<Place>("PlaceView");
    StandIn<Window<MissionViewContext>>("MissionView");
    StandIn<Window<OptionViewContext>>("OptionView");
    StandIn<Window<InventoryViewContext>>("InventoryView");
  }
  ~MenusTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  static void SetUser(std::string_view user) {
    const Quiet quiet;
    UserService::Instance()->UpdateUser(Json::Deserialize(user).Dictionary());
  }
  void OpenPlace() {
    Open("PlaceView");
    place = ViewService::GetView<Place>();
  }
  template <class Context>
  Ref<Window<Context>> Opened() {
    Settle();
    return ViewService::GetView<Window<Context>>();
  }
  float Free(std::string_view bar) { return Find(bar)->Scale().x; }
  Ref<Place> place;
};

TEST_F(MenusTest, TheHeaderShowsWhatThePlayerHolds) {
  OpenPlace();
  Wait(0.5);
  TakePicture("header");
  EXPECT_EQ(Text("_headerSp.nameText"), "サクヤ");
  EXPECT_EQ(Text("_headerSp.lvText"), "12");
  EXPECT_FLOAT_EQ(Free("_headerSp.lvBarImage"), 1 - 250 / 600.0f);
  EXPECT_EQ(Text("_headerSp.moneyText"), "9999999999+");
  EXPECT_EQ(Text("_headerSp.magicText"), "1250");
  const auto free = [&] {
    std::vector<float> free;
    for (int i = 0; i < 4; ++i)
      free.push_back(Free("_headerSp.indicators[" + std::to_string(i) + "].resourceBar"));
    return free;
  };
  EXPECT_THAT(free(), ElementsAre(0.5f, 1, 0, testing::FloatNear(0.0123f, 0.0001f)));
  EXPECT_EQ(Text("_headerSp.noticeButton.m_information"), "5");
  EXPECT_EQ(Text("_headerSp.missionButton.m_information"), "2");
  EXPECT_EQ(Text("_headerSp.shopsButton.m_information"), "99+");
  EXPECT_EQ(Find("_headerSp.useItemContent")->ChildCount(), 2u);
  Tap("_headerSp.indicators[3]");
  TakePicture("header_resource");
  EXPECT_EQ(Text("_headerSp.indicators[3].haveExpText"), "987654");
  EXPECT_TRUE(IsShown("_headerSp.indicators[3].tooltip"));
  Tap("_headerSp.playerLevelUI");
  EXPECT_TRUE(IsShown("_headerSp.tooltipPyalerExp"));
  Wait(4);
  hand.Press(*Find("_headerSp.useItemContent")->Children()[0]);
  NextFrame();
  TakePicture("header_item");
  EXPECT_TRUE(IsShown("_headerSp.useTooltip"));
  hand.Release();
  // It stands over its item, however often the row is made anew.
  const auto explainedAt = [&] {
    hand.Press(*Find("_headerSp.useItemContent")->Children()[1]);
    NextFrame();
    const float x = Find("_headerSp.useTooltip")->WorldPosition().x;
    hand.Release();
    return x;
  };
  const float before = explainedAt();
  Get<SmithyUseItemField>("_headerSp.useItemField")->Setup();
  EXPECT_FLOAT_EQ(explainedAt(), before);

  UserService::Instance()->UpdateUser(
      Json::Deserialize(
          R"({"status": {"mail_box": {"count": 3, "received_count": 3}}, "resources": {"money": 5},
                             "external_service_status": {}})")
          .Dictionary());
  EXPECT_EQ(Text("_headerSp.moneyText"), "5");
  EXPECT_FALSE(IsShown("_headerSp.noticeButton.m_information"));
  UserService::Instance()->UpdateUser(
      Json::Deserialize(
          R"({"status": {"mail_box": {"count": 2147483647, "received_count": -2147483648},
                         "exp": 5, "start_exp": -9223372036854775808}, "resources": {},
                             "external_service_status": {}})")
          .Dictionary());
  EXPECT_EQ(Text("_headerSp.noticeButton.m_information"), "99+");
  EXPECT_FLOAT_EQ(Free("_headerSp.lvBarImage"), 0);
}

TEST_F(MenusTest, TheHeaderOpensWindowsAndTellsWhenTheyClose) {
  OpenPlace();
  std::string closed;
  place->header->closeWindowEvent.Add(&*place, [&] { closed += "window "; });
  place->header->closeOptionEvent.Add(&*place, [&] { closed += "options "; });
  place->header->onUseItemClose.Add(&*place,
                                    [&](const JsonObject& answer) { closed += answer.ToString() + " "; });

  place->header->SetButtonEnabled(false);
  Tap("_headerSp.missionButton");
  Settle();
  EXPECT_EQ(Top(), "PlaceView");
  place->header->SetButtonEnabled(true);

  Tap("_headerSp.missionButton");
  const auto missions = Opened<MissionViewContext>();
  missions->Close();
  missions->context->onCloseEvent();
  Tap("_headerSp.settingButton");
  const auto options = Opened<OptionViewContext>();
  options->Close();
  options->context->onClickClose();
  Tap("_headerSp.toolButton");
  const auto inventory = Opened<InventoryViewContext>();
  inventory->context->closeWindow("used");
  inventory->Close();
  inventory->context->returnWindow();
  EXPECT_EQ(closed, "window options used window ");
}

TEST_F(MenusTest, EveryBuildHasItsHeader) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  OpenPlace();
  TakePicture("header_browser");
  EXPECT_TRUE(IsShown("_headerPc") && !IsShown("_headerSp"));
  place->header->ShowSimpleHeader("部隊編成");
  EXPECT_EQ(Text("headerTitle"), "部隊編成");
}

TEST_F(MenusTest, TheSideMenuFollowsATapOrAFinger) {
  OpenPlace();
  int closed = 0;
  place->sideMenu->onCloseEvent.Add(&*place, [&] { ++closed; });
  const auto x = [&] { return Find("superMenu")->LocalPosition().x; };
  const auto drag = [&](float way, int frames) {
    const platform::Vec2 tab = ui::Hand::MiddleOf(*Find("sideMenuButton"));
    hand.Drag(tab, tab + platform::Vec2{way, 0}, frames);
    Wait(1);
  };
  Tap("sideMenuButton");
  EXPECT_FALSE(place->sideMenu->isOpen);
  Wait(0.3);
  TakePicture("side_menu");
  EXPECT_TRUE(place->sideMenu->isOpen && x() == 512);
  TapAt(ui::Hand::MiddleOf(*Find("_headerSp.headerMenuButton")));
  Settle();
  EXPECT_EQ(Top(), "PlaceView") << "what is shaded takes no touch";
  Tap("sideMenuButton");
  EXPECT_EQ(closed, 1);
  Wait(0.3);
  EXPECT_TRUE(!place->sideMenu->isOpen && x() == -448 && !IsShown("background"));

  drag(60, 30);
  EXPECT_FALSE(place->sideMenu->isOpen) << "pulled slowly, and not far";
  drag(60, 3);
  EXPECT_TRUE(place->sideMenu->isOpen) << "fast";
  drag(-300, 30);
  EXPECT_FALSE(place->sideMenu->isOpen);
  drag(300, 30);
  EXPECT_TRUE(place->sideMenu->isOpen);
}

TEST_F(MenusTest, TheMenuLeadsToWhatIsOpen) {
  OpenPlace();
  Tap("sideMenuButton");
  Wait(0.3);
  const auto isOpen = [&](std::string_view button) { return Get<ui::Button>(button)->IsInteractable(); };
  EXPECT_TRUE(isOpen("smithyButton") && isOpen("pavilionButton") && isOpen("expeditionButton"));
  EXPECT_FALSE(isOpen("gardenButton") || isOpen("strategyButton") || isOpen("cardQuestButton"));
  EXPECT_FALSE(isOpen("battleTowerButton"));
  EXPECT_EQ(Text("superMenu.mainBoxBadgeObject"), "5");
  Tap("strategyButton");
  EXPECT_EQ(Text("superMenu.tooltipText"), "改装が終わると入れます");
  hand.Press(*Find("battleTowerButton"));
  NextFrame();
  EXPECT_TRUE(IsShown("battleTowerTooltip"));
  TakePicture("side_menu_tower");
  hand.Release();
  NextFrame();
  EXPECT_FALSE(IsShown("battleTowerTooltip"));

  Tap("superMenu.missionButton");
  const auto missions = Opened<MissionViewContext>();
  EXPECT_FALSE(place->sideMenu->superMenu->object.IsShown());
  missions->Close();
  missions->context->onCloseEvent();
  EXPECT_TRUE(place->sideMenu->superMenu->object.IsShown());

  UserService::Instance()->status->garden->state = "0";
  Tap("sideMenuButton");
  Wait(0.3);
  Tap("sideMenuButton");
  Wait(0.3);
  EXPECT_TRUE(isOpen("gardenButton")) << "it has been rebuilt meanwhile";
  EXPECT_FALSE(isOpen("strategyButton"));

  StandIn("GardenView");
  Tap("gardenButton");
  Settle();
  EXPECT_EQ(Screens(), std::vector<std::string>{"GardenView"});
}

TEST_F(MenusTest, TheMenuScreenAsksTheServerWhatIsOpenAndNew) {
  server.SetAnswer("Facility.get_all_buildings", Json::Deserialize(R"({"body": {
    "garden": {"current": {"state": "2"}}, "pavilion": {"current": {"state": "1"}}, "smithy": {}}})"));
  OpenPlace();
  Tap("headerMenuButton");
  Settle();
  EXPECT_FALSE(IsShown("missionBadgeObject")) << "the server has not said yet how many";
  Wait(1);
  TakePicture("menu");
  EXPECT_EQ(Top(), "SuperMenuView");
  EXPECT_FALSE(Get<ui::Button>("pavilionButton")->IsInteractable()) << "it is being rebuilt";
  EXPECT_TRUE(Get<ui::Button>("gardenButton")->IsInteractable());
  EXPECT_EQ(Text("mainBoxBadgeObject"), "4");
  EXPECT_EQ(Text("missionBadgeObject"), "3");
  Tap("closeButton");
  EXPECT_EQ(Top(), "PlaceView");
}

class Counters : public ViewBase {
 public:
  Ref<SubResource> counters = scene["counters"];
  Ref<SimpleHeader> simple = scene["simple"];
};

TEST_F(MenusTest, ShopsHaveCountersOfTheirOwn) {
  platform::Layouts::Set("Counters", R"({"counters": {"at": [-200, 200]}})");
  StandIn<Counters>("CountersView");
  Open("CountersView");
  TakePicture("counters");
  EXPECT_EQ(Text("_headerSp.goldCoinText"), "9999999999+");
  EXPECT_FLOAT_EQ(Free("_headerSp.resource1.barObject"), 0.5f);
  EXPECT_EQ(Text("magicQuantity"), "1250");
  SetUser(R"({"status": {}, "resources": {"magic": 1300}, "external_service_status": {}})");
  EXPECT_EQ(Text("magicQuantity"), "1300");
}

}  // namespace
}  // namespace Korvath
