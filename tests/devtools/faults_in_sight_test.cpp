#include "devtools/faults_in_sight.h"

#include <gmock/gmock.h>

#include "net/commands/application.h"
#include "platform/objects/layout.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "start/engine.h"
#include "support/client.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {
namespace {

// Everything on it is wrong, but for one button.
class Crooked : public ViewBase {
 public:
  void OnStarted() override {
    for (int i = 0; i < 5; ++i) pager->SetChild(row.Create()->object);
  }
  void Mend() { object.DestroyChildren(); }

 private:
  Ref<ui::Button> good = scene["good"], covered = scene["covered"], shy = scene["shy"];
  Ref<ui::Text> hiddenText = scene["hiddenText"], longText = scene["longText"], cutText = scene["cutText"],
                lowerText = scene["lowerText"], upperText = scene["upperText"];
  Ref<ui::Text> paleText = scene["paleText"], beforeText = scene["beforeText"],
                afterText = scene["afterText"], levelText = scene["levelText"];
  Ref<ui::Image> beforeImage = scene["beforeImage"], afterImage = scene["afterImage"];
  Ref<ui::Image> lid = scene["lid"];
  Ref<FlickHandler> flicks = scene["flicks"];
  Ref<ScrollPager> pager = scene["pager"];
  Template<ui::Text> row = scene["row"];
};

class FaultsInSightTest : public Client {};

TEST_F(FaultsInSightTest, EachIsNamed) {
  platform::Layouts::Set("Crooked", R"({
    "good": {"box": [10, 60, 200, 40], "text": "good"},
    "covered": {"box": [10, 10, 200, 40], "text": "covered"},
    "hiddenText": {"box": [100, 15, 100, 24], "text": "hidden"},
    "longText": {"box": [300, 10, 60, 24], "wrap": false, "text": "longer than its box"},
    "shy": {"box": [520, 10, 40, 40], "picture": "home/help", "highlightedColor": "#FFFFFF00"},
    "lowerText": {"box": [600, 10, 200, 24], "text": "what was there"},
    "upperText": {"box": [600, 14, 200, 24], "text": "written over"},
    "cutText": {"box": [960, 100, 200, 24], "text": "leaves the picture"},
    "paleText": {"box": [600, 100, 200, 24], "text": "dark on dark", "color": "#202848"},
    "beforeText": {"box": [600, 200, 100, 24], "text": "100(-20)枚"},
    "afterText": {"box": [720, 200, 100, 24], "text": "100"},
    "levelText": {"box": [600, 240, 200, 24], "text": "Lv 4 → 3"},
    "beforeImage": {"box": [600, 280, 40, 40], "picture": "home/help"},
    "afterImage": {"box": [660, 280, 40, 40], "picture": "home/help"},
    "lid": {"box": [100, 10, 40, 40], "color": "#203040", "touch": true},
    "flicks": {"box": [300, 100, 100, 100]},
    "pager": {"box": [300, 200, 200, 200],
              "scrollRect": {"box": [0, 0, 200, 110], "content": {"cellSize": [200, 50], "rows": 1}}},
    "row": {"size": [200, 50], "text": "row"}
  })");
  StandIn<Crooked>("Crooked");
  Open("Crooked");
  Wait(0.1);
  EXPECT_THAT(
      Development::FaultsInSight(TakePicture("crooked")),
      testing::UnorderedElementsAre(
          "Crooked covered: lid lies over its middle", "Crooked hiddenText: lid covers it: hidden",
          "Crooked longText: is larger than its box: longer than its box",
          "Crooked paleText: can hardly be read: dark on dark",
          "Crooked afterText: does not follow from 100(-20)枚: 100",
          "Crooked levelText: does not grow: Lv 4 → 3", "Crooked afterImage: shows what was there before",
          "Crooked cutText: is cut off: leaves the picture",
          "Crooked flicks: waits for flicks, and a finger hardly reaches it",
          "Crooked flicks: waits for flicks, and nobody hears them",
          "Crooked lowerText: upperText is written over it: what was there",
          "Crooked shy: vanishes under the mouse", "Crooked pager.scrollRect: 4 of 5 items are on no page"));
  ViewService::GetView<Crooked>()->Mend();
}

// Lists of one page, small numbers and a bare header hide most faults.
class CrowdedTest : public Client {
 protected:
  CrowdedTest() {
    isRealWorld = true;
    server.onBegin = [](sandbox::Town& town) {
      town.Crowd(120, 600);
      const JsonDictionary booster = JsonDictionary::Of({{"icon_id", "1"}, {"item_name", "招福の鈴"}});
      town.Status().Set("effects", JsonCollection::Of({booster}));
    };
    Engine::IsFirst = true;
    platform::Layouts::Set("Engine", "{}");
    Engine::Restart(false);
    NextFrame();
    for (const double end = time.Seconds() + 150; Top() != "HomeView" && time.Seconds() < end; Wait(0.3)) {
      GoOnHome();
    }
    const auto open = UserService::Instance()->status->tutorialIds;
    for (const auto& tutorial : open) {
      RpcService::Instance()->Call(
          Commands::Tutorial::Complete(static_cast<std::int32_t>(tutorial->tutorialId)), {});
    }
    Wait(1);
    ModalService::Instance()->CloseTutorial();
  }

  void See(const std::string& name) {
    Wait(1);
    TakePicture("crowded_" + name);
  }

  // A finger that sweeps over the area turns its page.
  void Flick(const std::string& area) {
    const auto words = [&] {
      std::string all;
      for (const Ref<ui::Text>& text : Find(area)->AllBelow<ui::Text>(false)) all += text->text;
      return all;
    };
    const std::string before = words();
    const platform::Vec2 middle = ui::Hand::MiddleOf(*Find(area));
    hand.Drag(middle + platform::Vec2{100, 0}, middle - platform::Vec2{100, 0});
    Wait(0.5);
    EXPECT_NE(words(), before) << area << " on " << Top();
  }
};

TEST_F(CrowdedTest, NothingIsHiddenCutOffOrDeaf) {
  for (const char* screen : {"HomeView",
                             "QuestSelectView",
                             "FormationView",
                             "SmithyView",
                             "CardGiftSelectCardView",
                             "CardLoveView",
                             "PavilionView",
                             "GardenView",
                             "StrategyView",
                             "CollectionView",
                             "CardCollectionView",
                             "ScenarioCollectionView",
                             "GachaView",
                             "FacilityView",
                             "BattleTowerView",
                             "WorshipView",
                             "CardSaleBulkView",
                             "FestivalQuestView",
                             "InsigniaMainPageView",
                             "WelcomeMainPageView"}) {
    Open(screen);
    See(screen);
  }
  Open("QuestView");
  for (int tab = 0; tab < 4; ++tab) {
    Press("tabs[" + std::to_string(tab) + "]");
    See("quests_" + std::to_string(tab));
  }
  Open("AllUnitView");
  See("heroes");
  Tap("cardIconPrefab[0].button");
  Tap("detailButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  See("hero");
  Flick("cardInfo.flickHandler");
  Get<ui::Button>("cardInfo.equimentsButton")->pressed();
  WaitUntil([&] { return Top() == "AllUnitChangeView"; });
  See("equipment");
  Flick("equipmentWindow.charDetailPanel.flick");
  Open("HomeView");
  for (const char* popup :
       {"ShopView", "InventoryView", "MissionView", "MailBox2View", "HistoryView", "MessageCollectionView"}) {
    ViewService::Instance()->AddModalView(popup);
    Settle();
    See(popup);
    ViewService::Instance()->RemoveView(ViewService::GetView<ViewBase>(popup));
  }
}

}  // namespace
}  // namespace Korvath
