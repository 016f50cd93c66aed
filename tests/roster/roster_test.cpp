#include "contexts/roster.h"

#include "battle/battle_client.h"
#include "net/commands/heroes.h"

namespace Korvath {

namespace {

class RosterTest : public Battle::BattleClient {
 protected:
  RosterTest() {
    for (const char* view : {"HomeView", "SynthesisView", "CardSaleCheckView"}) StandIn(view);
  }
  // As the hero list opens it.
  std::shared_ptr<AllUnitInfoViewContext> Detail(i64 cardSeqId) {
    const auto box = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
    for (const auto& hero : box->cards) {
      if (hero->cardSeqId == cardSeqId)
        return AllUnitInfoViewContext::InList(box, hero, AllUnitCardType::All);
    }
    return nullptr;
  }
};

TEST_F(RosterTest, ListLeadsToAHeroAndBack) {
  Open("AllUnitView");
  Wait(1);
  TakePicture("roster_list");
  Tap("cardIconPrefab[0].button");
  Tap("detailButton");
  WaitUntil([&] { return Top() == "AllUnitInfoView"; });
  Wait(1);
  TakePicture("roster_detail");
  Tap("cardInfo.rightButton");
  Wait(1);
  TakePicture("roster_detail_figure");
  Tap("cardInfo.rightButton");
  Wait(0.2);
  TakePicture("roster_detail_ability");
  Tap("closeListButton");
  WaitUntil([&] { return Top() == "AllUnitView"; });
}

}  // namespace

}  // namespace Korvath
