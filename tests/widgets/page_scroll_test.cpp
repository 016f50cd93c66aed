/*
 * Checks two strips that turn pages: one moves page by page and can loop, the other slides to the
 * nearest page or to a tab. The fixture opens one view holding both, and each test fills a strip
 * with numbered buttons before using it. Drags come from a simulated hand, after which the button
 * under the middle of the strip tells which page is showing. Callbacks record the moves, since a
 * strip may also report one that ends where it began.
 */
#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "platform/ui/button.h"
#include "support/client.h"
#include "widgets/lists/page_scroll_rects.h"

namespace Korvath {
namespace {

using testing::ElementsAre;

class Posters : public ViewBase {
 public:
  Ref<ScrollRectFlicker> pages = scene["pages"];
  Ref<PageScrollRect> decks = scene["decks"];
};

class PageScrollTest : public Client {
 protected:
  PageScrollTest() {
    platform::Layouts::Set("Posters", R"({
      "pages": {"at": [0, 120], "size": [400, 200]},
      "decks": {"at": [0, -120], "size": [300, 150]}
    })");
    StandIn<Posters>("PostersView");
    Open("PostersView");
    view = ViewService::GetView<Posters>();
    NextFrame();
  }
  // The browser test changes a shared setting, which must not reach the tests after it.
  ~PageScrollTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  void Fill(const ui::ScrollRect& strip, int count) {
    // Names count from 1, like PageIndex, so a page's name can be compared with its number.
    for (int i = 1; i <= count; ++i) {
      Object::Make(std::to_string(i), strip.content.Get()).Add<ui::Button>().text =
          std::to_string(i) + "枚目";
    }
    NextFrame();
  }
  void Begin(int count, bool loop) {
    Fill(*view->pages, count);
    // The strip gets its pages before Init, which arranges them, for a loop in a new order.
    view->pages->Init(view->pages->object, loop);
    view->pages->afterMoveCallback = {&*view, [this] { ++moves; }};
    NextFrame();
  }
  void Drag(std::string_view strip, platform::Vec2 way, int frames = 4) {
    const platform::Vec2 middle = ui::Hand::MiddleOf(*Find(strip));
    hand.Drag(middle, middle + way, frames);
    Wait(0.5);
  }
  // The name of the page in the middle of a strip.
  std::string Seen(std::string_view strip) {
    Ref<Object> at = ui::Pointer::ObjectAt(ui::Hand::MiddleOf(*Find(strip)));
    return at ? at->name : "nothing";
  }
  Ref<Posters> view;
  int moves = 0;
};

TEST_F(PageScrollTest, ADragTurnsOnePageOrSpringsBack) {
  Begin(4, false);
  TakePicture("page_scroll");
  EXPECT_EQ(Seen("pages"), "1");
  Drag("pages", {-80, 10});
  EXPECT_TRUE(Seen("pages") == "2" && moves == 1);
  Drag("pages", {-40, 0});
  Drag("pages", {-60, 80});
  // Springing back counts as a move too, so two failed drags raise the count from 1 to 3.
  EXPECT_TRUE(Seen("pages") == "2" && moves == 3) << "too short, and too steep";
  Drag("pages", {80, 0});
  Drag("pages", {80, 0});
  EXPECT_TRUE(Seen("pages") == "1" && moves == 5 && view->pages->PageIndex() == 1)
      << "there is no page before";

  // 9 is beyond the four pages and ends at the last one.
  view->pages->ScrollContentForcibly(9);
  view->pages->ScrollContentForcibly(2);
  Wait(0.2);
  EXPECT_TRUE(Seen("pages") == "4" && moves == 6) << "the second wish came during the move";
  // Already on page 4, so there is no move and no callback.
  view->pages->ScrollContentForcibly(4);
  Wait(0.2);
  EXPECT_EQ(moves, 6);
}

TEST_F(PageScrollTest, ALoopHasAPageOnEitherSide) {
  Begin(5, true);
  const auto order = [&] {
    std::string order;
    for (const Ref<Object>& page : Find("pages.content")->Children()) order += page->name;
    return order;
  };
  // Page 1 stands in the middle of the five, with 4 and 5 before it and 2 and 3 after it.
  EXPECT_TRUE(order() == "45123" && Seen("pages") == "1");
  Drag("pages", {80, 0});
  // Going back from page 1 reaches page 5, and the last child has moved to the front to keep two
  // pages on either side.
  EXPECT_TRUE(order() == "34512" && Seen("pages") == "5" && view->pages->PageIndex() == 5);
  view->pages->ScrollContentForcibly(2);
  Wait(0.2);
  // From 5 to 2 the strip passes several pages but reports a single move.
  EXPECT_TRUE(Seen("pages") == "2" && moves == 2);
  view->pages->ScrollContentForcibly(4);
  Wait(0.2);
  EXPECT_EQ(Seen("pages"), "4");
}

TEST_F(PageScrollTest, InTheBrowserOnlyCodeTurnsPages) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  Begin(3, false);
  Drag("pages", {-200, 0});
  EXPECT_TRUE(Seen("pages") == "1" && moves == 0);
  view->pages->ScrollContentForcibly(3);
  // A single frame is enough here, whereas the tests on phones wait 0.2 seconds.
  NextFrame();
  EXPECT_TRUE(Seen("pages") == "3" && moves == 1);
}

TEST_F(PageScrollTest, DecksGoToTheNearestPageOrToTheirTab) {
  Fill(*view->decks, 3);
  std::vector<int> ended, moved;
  view->decks->SetEndDragCallback({&*view, [&](int page) { ended.push_back(page); }});
  view->decks->SetAfterMoveCallback({&*view, [&](int page) { moved.push_back(page); }});
  Drag("decks", {-200, 0}, 10);
  // This strip counts from 0 downwards: its second page is -1 and its third -2.
  EXPECT_TRUE(Seen("decks") == "2" && view->decks->GetPageIndex() == -1);
  Drag("decks", {-40, 0});
  EXPECT_EQ(Seen("decks"), "3") << "short but fast";
  Drag("decks", {-200, 0});
  EXPECT_EQ(Seen("decks"), "3");
  view->decks->OnClickTab(0);
  Wait(0.2);
  view->decks->OnClickTab(0);
  Wait(0.2);
  EXPECT_EQ(Seen("decks"), "1");
  // The drag against the end is reported as ended, again at -2, but not as moved. The two clicks
  // on the same tab add only one 0 to each list.
  EXPECT_THAT(ended, ElementsAre(-1, -2, -2, 0));
  EXPECT_THAT(moved, ElementsAre(-1, -2, 0));

  // Taken hold of again while it still slides, it follows the finger.
  const platform::Vec2 middle = ui::Hand::MiddleOf(*Find("decks"));
  hand.Drag(middle, middle - platform::Vec2{200, 0}, 2);
  for (int frame = 0; frame < 4; ++frame) NextFrame();
  hand.Press(middle);
  for (const float way : {20.0f, 100.0f, 100.0f, 100.0f, 100.0f}) {
    hand.MoveTo(middle - platform::Vec2{way, 0});
    NextFrame();
  }
  // One page of 300 plus the 80 that the finger went on from 20 to 100.
  EXPECT_NEAR(view->decks->content->Position().x, -380, 1);  // the first 20 began the drag
  hand.Release();
  Wait(0.2);
}

}  // namespace
}  // namespace Korvath
