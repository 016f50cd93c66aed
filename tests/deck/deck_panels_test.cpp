#include "widgets/deck/deck_panels.h"

#include "records/expedition.h"
#include "services/user_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

template <class T>
class PanelScreen : public ViewBase {
 public:
  Ref<T> panel = scene["panel"];
};

class DeckPanelsTest : public Client {
 protected:
  template <class T>
  T& Show() {
    StandIn<PanelScreen<T>>("HomeView");
    Open("HomeView");
    return *Get<T>("panel");
  }
  static Shared<Models::QuestJewel> Held(int count) {
    return New<Models::QuestJewel>(JsonDictionary::Of(
        {{"quest_bet_status", count * 10 + Models::QuestJewel::Constants::JewelTypeFull}}));
  }
  const Shared<Models::Deck> deck = New<Models::Deck>();
};

TEST_F(DeckPanelsTest, ARowFillsFromItsFirstPlaceAndEmptiesFromItsLast) {
  DeckBase& panel = Show<DeckBase>();
  panel.Setup(deck, Held(2));
  Tap("panel.riseMoneyRubys[1]");
  Tap("panel.riseExpRubys[0]");
  Tap("panel.riseGetRubys[0]");  // none is left
  EXPECT_EQ(panel.GetSetJewel(), (std::array{1, 1, 0}));
  Tap("panel.riseMoneyRubys[0]");
  Tap("panel.riseExpRubys[1]");
  EXPECT_EQ(panel.GetSetJewel(), (std::array{0, 2, 0}));
  panel.ResetJewel();
  EXPECT_EQ(panel.GetSetJewel(), (std::array{0, 0, 0}));
  panel.Setup(deck, Held(8));
  EXPECT_TRUE(panel.GetJewelMaxFlag());
  TakePicture("deck_panel");
}

TEST_F(DeckPanelsTest, AStageTakesWhatItAsksForByItself) {
  DeckWeekBase& panel = Show<DeckWeekBase>();
  const auto stage = New<Models::QuestStage>();
  for (const auto& [needed, held, staked] : {std::array{2, 3, 2}, {3, 1, 1}, {4, 8, 0}}) {
    stage->needQuestBet = needed;
    panel.Setup(deck, Held(held), *stage);
    EXPECT_EQ(panel.GetSetJewel(), staked) << needed << " of " << held;
  }
}

TEST_F(DeckPanelsTest, AnExpeditionNamesItsPrice) {
  UserService::Instance()->resource = New<Models::UserResource>();
  UserService::Instance()->resource->money = 500;
  DeckExpeditionBase& panel = Show<DeckExpeditionBase>();
  for (const i64 price : {500, 501}) {
    panel.Setup(deck, Models::ExpeditionModel(JsonDictionary::Of({{"need_money", price}})));
    EXPECT_EQ(panel.GetMoneyFlag(), price == 500);
    EXPECT_EQ(IsShown("panel.warningText"), price != 500);
  }
}

}  // namespace
}  // namespace Korvath
