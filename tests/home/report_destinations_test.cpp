/*
 * Checks which screen each report code opens, what its context holds, and whether the caller hears
 * of its closing. Expect puts a Destination in place of the real screen and calls Go, which resets
 * the shared results and opens the code. As it loads, the Destination hands its context to the
 * matching See, which notes the contents in a string and, for screens that lie over others, calls
 * the close callback at once. Expect then compares the string, the number of callbacks and the
 * screens that are open.
 */
#include "home/report_destinations.h"

#include "contexts/account.h"
#include "contexts/birth.h"
#include "contexts/bonds.h"
#include "contexts/deck.h"
#include "contexts/equipment.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "contexts/pavilion.h"
#include "contexts/quest.h"
#include "contexts/roster.h"
#include "contexts/shop.h"
#include "contexts/story.h"
#include "platform/text.h"
#include "records/card.h"
#include "support/client.h"

namespace Korvath {
namespace {

// Shared by the See overloads and the fixture. Go sets it to "nothing" first, so what an earlier
// code left behind cannot pass for a result.
std::string seen;  // by the screen that was opened

// What a context holds; the screens that lie over others also close here.
void See(const ViewContext&) {
  seen = "change";
}
void See(const AllUnitViewContext& context) {
  // The card is optional: code 17 alone gives "change", and with a card of id 12 it gives "hero
  // 12".
  seen = context.selectCard ? platform::Format("hero {0}", context.selectCard->cardSeqId) : "change";
}
void See(const QuestViewContext& context) {
  // A memory takes precedence over the start window. Codes 18 to 20 come with one and are told
  // apart by its tab; 21 and 22 have none and are told apart by the window.
  seen = context.memory ? platform::Format("tab {0}", context.memory->tabId)
                        : platform::Format("window {0}", static_cast<int>(context.eStartWindow));
}
void See(const MissionViewContext& context) {
  seen = platform::Format("group {0}", static_cast<int>(context.selectGroupType));
  context.onCloseEvent();
}
void See(const InventoryViewContext& context) {
  seen = platform::Format("tab {0}", static_cast<int>(context.tab));
  context.returnWindow();
}
void See(const ShopViewContext& context) {
  seen = platform::Format("tab {0}", context.tabType);
  context.onCloseEvent();
}
void See(const OptionViewContext& context) {
  seen = "over";
  context.onClickClose();
}
void See(const MailBox2ViewContext& context) {
  seen = "over";
  context.onCloseEvent();
}
void See(const MagicViewContext& context) {
  seen = "over";
  context.onCloseEvent();
}

// Every See overload must stand above this template. Lookup by argument type does not search the
// unnamed namespace, so one added below would be passed over in silence and the general one for
// ViewContext taken instead.
template <class Context>
class Destination : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    See(*event.GetContext<Context>());
    // This is a plain function and no coroutine, so See has already run when the empty step is
    // returned.
    return {};
  }
};

class ReportDestinationsTest : public Client {
 protected:
  void Go(int code) {
    seen = "nothing";
    closed = 0;
    // The callback counts rather than sets a flag, so that a second call for one closing would be
    // noticed.
    OpenReportDestination(code, {&*ViewService::Instance(), [this] { ++closed; }});
    Settle();
  }
  template <class Context>
  void Expect(int code, const std::string& what = "change", bool liesOver = false) {
    SCOPED_TRACE(code);
    // The name is asked of a default-made context, so the table of codes needs only the type.
    const std::string screen = Context().GetViewName();
    StandIn<Destination<Context>>(screen);
    Open("FirstView");
    Go(code);
    EXPECT_EQ(Top(), screen);
    EXPECT_EQ(seen, what);
    // The bool becomes 0 or 1 in the comparison: a screen that lies over others must call back
    // exactly once, any other not at all.
    EXPECT_EQ(closed, liesOver);
    EXPECT_EQ(Screens().size(), liesOver ? 2u : 1u);
  }
  int closed = 0;
};

TEST_F(ReportDestinationsTest, EachCodeOpensItsScreen) {
  // Needed before the first Expect, which opens this screen as the common starting point for each
  // code.
  StandIn("FirstView");
  Expect<FacilityViewContext>(1);
  Expect<PavilionViewContext>(2);
  Expect<GardenViewContext>(3);
  Expect<SmithyViewContext>(4);
  Expect<StrategyViewContext>(6);
  Expect<GachaViewContext>(8);
  Expect<GachaSelectGeneration1ViewContext>(9);
  Expect<GachaSelectGeneration2ViewContext>(10);
  Expect<CollectionViewContext>(11);
  Expect<CardCollectionViewContext>(12);
  Expect<CardLoveViewContext>(13);
  Expect<CardGiftSelectCardViewContext>(14);
  Expect<ScenarioCollectionViewContext>(15);
  Expect<FormationViewContext>(16);
  Expect<AllUnitViewContext>(17);
  Expect<QuestViewContext>(18, "tab 0");
  Expect<QuestViewContext>(19, "tab 1");
  Expect<QuestViewContext>(20, "tab 2");
  Expect<QuestViewContext>(21, "window 1");
  Expect<QuestViewContext>(22, "window 2");
  Expect<MissionViewContext>(23, "group 1", true);
  Expect<MissionViewContext>(24, "group 2", true);
  Expect<MissionViewContext>(25, "group 3", true);
  Expect<InventoryViewContext>(26, "tab 0", true);
  Expect<InventoryViewContext>(27, "tab 1", true);
  Expect<InventoryViewContext>(28, "tab 2", true);
  Expect<InventoryViewContext>(29, "tab 4", true);
  Expect<InventoryViewContext>(30, "tab 5", true);
  Expect<InventoryViewContext>(31, "tab 6", true);
  Expect<InventoryViewContext>(32, "tab 7", true);
  Expect<ShopViewContext>(33, "tab 1", true);
  Expect<ShopViewContext>(34, "tab 2", true);
  Expect<ShopViewContext>(35, "tab 3", true);
  Expect<ShopViewContext>(36, "tab 4", true);
  Expect<OptionViewContext>(37, "over", true);
  Expect<MailBox2ViewContext>(38, "over", true);
  Expect<MagicViewContext>(39, "over", true);
  StandIn<Destination<AllUnitViewContext>>("AllUnitView");
  OpenReportDestination(17, {}, 12);
  Settle();
  EXPECT_EQ(seen, "hero 12");
  // 5 and 7 are gaps within the range of codes, and the others lie outside 1 to 39. They must
  // leave the first screen on top.
  for (const int nowhere : {-1, 0, 5, 7, 40, 41, 42}) {
    Open("FirstView");
    Go(nowhere);
    EXPECT_EQ(Top(), "FirstView");
  }
}

}  // namespace
}  // namespace Korvath
