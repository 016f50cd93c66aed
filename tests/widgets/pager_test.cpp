/*
 * Checks the pagers that spread children over pages: the plain one, those that limit what is kept,
 * and those that run from right to left. The fixture opens a view with one pager, whose type comes
 * from the layout, so a derived fixture only passes another type name. Fill adds numbered cards,
 * buttons and flicks turn the pages, and the page texts and the cards in sight tell the result.
 * The last test covers the components that make a layout differ between phone and browser.
 */
#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/layout.h"
#include "support/client.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/shown/platform_switchers.h"

namespace Korvath {
namespace {

using testing::ElementsAre;

class Cards : public ViewBase {
 public:
  Ref<ScrollPager> pager = scene["pager"];
  Template<ui::Button> card = scene["card"];
};

class PagerTest : public Client {
 protected:
  // Six cards on a page, in two rows.
  explicit PagerTest(const std::string& type = "ScrollPager") {
    // Three cells of 180 and two gaps of 10 make up the width of 560, which gives three cards to a
    // row.
    platform::Layouts::Set("Cards", R"({"pager": {"type": ")" + type + R"(", "size": [560, 316],
        "scrollRect": {"content": {"cellSize": [180, 120], "spacing": [10, 10]}}}})");
    StandIn<Cards>("CardsView");
    Open("CardsView");
    view = ViewService::GetView<Cards>();
  }
  // The platform setting is shared, and a test below leaves it on the browser.
  ~PagerTest() override { ConfigService::Instance().General.OSPlatform = Configs::General::kAndroid; }
  void Fill(int count) {
    for (int i = 0; i < count; ++i) {
      const Ref<ui::Button> card = view->card.Create();
      // Numbering starts at 0 on each call, so a second Fill repeats names that are already in
      // use.
      card->object.name = "card" + std::to_string(i);
      card->text = "英傑 " + std::to_string(i + 1);
      view->pager->SetChild(card->object);
    }
    // Cards are laid out by the next frame, so positions are valid only after it.
    NextFrame();
  }
  std::string Page() { return Text("pageNumText") + "/" + Text("maxPageNumText"); }
  // What a player could tap now.
  std::string SeenCards() {
    std::string seen;
    const Rect view = Find("scrollRect")->LocalRect();
    for (const Ref<Object>& card : Find("content")->Children()) {
      // The card's world position is taken back into the scroll rect's own coordinates, where it
      // can be compared with the local rectangle.
      const platform::Vec2 place =
          Find("scrollRect")->WorldMap().Inverse().Apply(card->WorldPosition().Flat());
      // substr(4) drops "card" and leaves the number.
      if (card->IsShown() && view.Contains(place)) seen += card->name.substr(4) + " ";
    }
    return seen;
  }
  void Flick(float x, float y = 0) {
    const platform::Vec2 middle = ui::Hand::MiddleOf(*Find("scrollRect"));
    hand.Drag(middle, middle + platform::Vec2{x, y}, 3);
    Wait(0.3);
  }
  bool ButtonsAreShown() {
    // Asks what a touch would hit, so a button that is hidden or covered counts as not shown.
    return ui::Pointer::ObjectAt(ui::Hand::MiddleOf(*Find("leftButton"))) == Find("leftButton");
  }

  using Rect = platform::Rect;
  Ref<Cards> view;
};

TEST_F(PagerTest, TurnsRoundAndRound) {
  // An empty pager still has one page.
  EXPECT_TRUE(Page() == "1/1" && !ButtonsAreShown());
  Fill(6);
  EXPECT_TRUE(Page() == "1/1" && !ButtonsAreShown());
  Fill(7);
  TakePicture("pager");
  // 6 and 7 make 13 cards, so the third page holds just one.
  EXPECT_TRUE(Page() == "1/3" && ButtonsAreShown());
  EXPECT_EQ(SeenCards(), "0 1 2 3 4 5 ");
  Tap("rightButton");
  EXPECT_EQ(SeenCards(), "0 1 2 3 4 5 ") << "of the second seven";
  Tap("rightButton");
  EXPECT_TRUE(Page() == "3/3" && SeenCards() == "6 ");
  // Past the last page it goes on with the first, and the left button leads back the same way.
  Tap("rightButton");
  EXPECT_EQ(Page(), "1/3");
  Tap("leftButton");
  EXPECT_EQ(Page(), "3/3");

  int flicks = 0;
  view->pager->SetFlickEvent({&*view, [&] { ++flicks; }});
  Flick(-100);
  EXPECT_EQ(Page(), "1/3");
  Flick(100);
  EXPECT_EQ(Page(), "3/3");
  Flick(0, 100);
  // A vertical flick does not turn the page, but the event still counts it.
  EXPECT_TRUE(Page() == "3/3" && flicks == 3);
  view->pager->FlickEnable = false;
  Flick(-100);
  EXPECT_TRUE(Page() == "3/3" && flicks == 3);
}

TEST_F(PagerTest, GivesItemsBackAndDestroysTheRest) {
  Fill(13);
  // The index of a card, not of a page: 12 is the thirteenth card, which is on page 3.
  view->pager->SetIndex(12);
  EXPECT_EQ(Page(), "3/3");
  const Ref<Object> first = Find("card0"), second = Find("card1");
  view->pager->RemoveChild(*first);
  // The card goes back to the view it came from. With 12 left the number of pages drops at once,
  // while the current page is put right only by CheckOverPage.
  EXPECT_TRUE(first->GetAbove<Cards>() == view && Text("maxPageNumText") == "2");
  view->pager->CheckOverPage();
  EXPECT_EQ(Page(), "2/2");
  view->pager->DeactiveChild(*second);
  EXPECT_FALSE(second->IsActive());
  view->pager->AllChildDestroy();
  // The first card was taken out before and survives. The second was only deactivated, so it still
  // belonged to the pager and is destroyed with the rest.
  EXPECT_TRUE(first && !second && Text("maxPageNumText") == "1" && !ButtonsAreShown());

  Fill(8);
  // With a parent given, the cards move there instead of being destroyed.
  view->pager->RemoveChildAll(&view->object);
  EXPECT_TRUE(Find("card7") && Find("content")->ChildCount() == 0);
}

// As a filter does.
TEST_F(PagerTest, WhatIsTakenOutIsNotSeen) {
  Fill(1);
  const Ref<Object> card = Find("card0");
  const platform::Vec2 place = ui::Hand::MiddleOf(*card);
  EXPECT_EQ(ui::Pointer::ObjectAt(place), card);
  view->pager->RemoveChildAll();
  // The card keeps its place, so only its not being shown explains why a touch misses it.
  EXPECT_EQ(ui::Hand::MiddleOf(*card), place);
  EXPECT_NE(ui::Pointer::ObjectAt(place), card);
  view->pager->SetChild(*card);
  NextFrame();
  EXPECT_EQ(ui::Pointer::ObjectAt(place), card);
}

TEST_F(PagerTest, WorksWithoutALayout) {
  platform::Layouts::Set("Cards", "{}");
  Open("CardsView");
  // Opening again builds a new view, so the one held from the constructor has to be replaced
  // before Fill uses it.
  view = ViewService::GetView<Cards>();
  Fill(60);
  TakePicture("pager_plain");
  // Sixty cards are plenty for a second page, whatever number the default size lets fit on the
  // first.
  EXPECT_GT(view->pager->OnePageShowNum(), 4);
  Tap("rightButton");
  EXPECT_EQ(Text("pageNumText"), "2");
}

class HeroPagerTest : public PagerTest {
 protected:
  HeroPagerTest() : PagerTest("ScrollPagerLimitMemory") {}
};

TEST_F(HeroPagerTest, OnlyWhatIsNearKeepsItsPicture) {
  const Ref<ScrollPagerLimitMemory> pager = view->pager.As<ScrollPagerLimitMemory>();
  std::vector<bool> pictures(18, true);
  // The pager only reports indexes. The test keeps a flag for each card, cleared on masking and
  // set on unmasking; at() throws if an index is outside the 18.
  pager->_MaskAtomFunc = {&*view, [&](int index) { pictures.at(index) = false; }};
  pager->_UnMaskAtomFunc = {&*view, [&](int index) { pictures.at(index) = true; }};
  const auto kept = [&] {
    std::string kept;
    for (const bool has : pictures) kept += has ? 'x' : '.';
    return kept;
  };
  Fill(18);
  // Rows of four, two rows to a page, each cell 180 high, 18 cards in all.
  pager->InitializeGridXY(4, 2, 180, 180, 18);
  pager->SetHeight(400);
  pager->SetForcePageOne();
  // Forcing page one keeps the first two rows, although the height was just set to 400.
  EXPECT_EQ(kept(), "xxxxxxxx..........");
  pager->SetHeight(359);
  pager->OnValueChange();
  EXPECT_EQ(kept(), "xxxxxxxx..........");
  pager->SetHeight(360);
  pager->OnValueChange();
  // The expected rows fit a first row of height / 180 rounded down, less one: 359 gives row 0, 360
  // gives row 1 with cards 4 to 11, and 900 gives row 4, where only 16 and 17 are left.
  EXPECT_EQ(kept(), "....xxxxxxxx......");
  pager->SetHeight(900);
  // No OnValueChange here: the frame alone has to notice the new height.
  NextFrame();
  EXPECT_EQ(kept(), "................xx") << "a list that is pulled says so itself";
}

class QuestPagerTest : public PagerTest {
 protected:
  QuestPagerTest() : PagerTest("ScrollQuestPager") {}
};

TEST_F(QuestPagerTest, RunsFromRightToLeftAndShowsTheAnimationsOfItsPage) {
  Fill(13);
  std::vector<Ref<UILWFPlayer>> players;
  for (const Ref<Object>& card : view->pager->GetChildrenObject()) {
    players.push_back(&Object::Make("movie", card.Get()).Add<UILWFPlayer>());
    // No such movie exists, but the player still gets one whose visibility can be read.
    players.back()->Load("Lwf/none", "clip");
  }
  const auto seen = [&] {
    std::string seen;
    for (const Ref<UILWFPlayer>& player : players) seen += player->CurrentMovie->visible ? 'x' : '.';
    return seen;
  };
  Tap("leftButton");
  // The left button leads forward here, and only cards 6 to 11, those of page 2, have visible
  // movies.
  EXPECT_TRUE(Page() == "2/3" && seen() == "......xxxxxx.");
  Tap("rightButton");
  Tap("rightButton");
  // Back from 2 to 1, then round to 3.
  EXPECT_EQ(Page(), "3/3");
  Flick(100);
  // A flick to the right goes forward, the opposite of the plain pager, and wraps from 3 to 1.
  EXPECT_EQ(Page(), "1/3");
}

class Stories : public ViewBase {
 public:
  Ref<ScrollScenarioPager> chapters = scene["chapters"];
  Ref<ScrollPagerLimit> pages = scene["pages"];
  Template<ui::Button> entry = scene["entry"];
};

TEST_F(Client, OthersHaveRowsForPagesOrHoldOnePageAlone) {
  platform::Layouts::Set("Stories", R"({
    "chapters": {"at": [0, 130], "size": [700, 240], "horizontalContentSize": 3},
    "pages": {"at": [0, -130], "size": [700, 170]},
    "entry": {"size": [180, 120]}
  })");
  StandIn<Stories>("StoriesView");
  Open("StoriesView");
  const Ref<Stories> view = ViewService::GetView<Stories>();
  const auto make = [&] {
    // Static, so the numbers run on from the chapters into the pages.
    static int number = 0;
    const Ref<ui::Button> entry = view->entry.Create();
    entry->text = "第" + std::to_string(++number) + "章";
    return entry;
  };
  for (int i = 0; i < 7; ++i) view->chapters->SetChild(make()->object);
  for (int i = 0; i < 10; ++i) view->pages->SetChildAll(make()->object);
  NextFrame();
  TakePicture("pagers");
  // Seven entries in pages of three: 3, 3 and 1.
  EXPECT_EQ(Text("chapters.maxPageNumText"), "3");
  Tap("leftPager");
  Tap("leftPager");
  Tap("leftPager");
  Tap("rightPager");
  // Left goes forward, 1 to 2 to 3 and round to 1; right then goes back to 3.
  EXPECT_EQ(Text("chapters.pageNumText"), "3");
  view->chapters->Reset();
  NextFrame();
  EXPECT_TRUE(Text("chapters.maxPageNumText") == "1" && !IsShown("leftPager"));

  // Ten entries were added, but only those of the current page are children of the content.
  EXPECT_EQ(Find("pages.content")->ChildCount(), 3u);
  view->pages->SetPage(9);
  // Ten entries in threes make four pages, and the last holds one.
  EXPECT_TRUE(Text("pages.pageNumText") == "4" && Find("pages.content")->ChildCount() == 1u);
  Tap("pages.rightButton");
  EXPECT_EQ(Find("pages.content")->ChildCount(), 3u);
  view->pages->AllChildDestroy();
  // Entries that were not in the content at that moment must be gone as well, or pages would
  // remain.
  EXPECT_EQ(Text("pages.maxPageNumText"), "1");
}

class Switched : public ViewBase {
 public:
  Ref<Object> onlyOnPhones = scene["onlyOnPhones"];
  Ref<ScrollPager> pager = scene["pager"];
  Ref<Object> moved = scene["moved"];
};

TEST_F(PagerTest, BuildsDifferWhereALayoutSaysSo) {
  platform::Layouts::Set("Switched", R"({
    "onlyOnPhones": {"with": {"PlatformActivator": {"pcActive": false}}},
    "pager": {"with": {"PlatformScroller": {"pcPagerEnable": true, "spVertical": true, "spVerticalFit": true}}},
    "moved": {"at": [5, 5], "with": {"PlatformLayouter": {"pcPosition": [10, 20], "spPosition": [30, 40], "spSizeDelta": [7, 8]}}}
  })");
  StandIn<Switched>("SwitchedView");
  Open("SwitchedView");
  // On phones the pager becomes a vertical list, so its buttons and page number disappear.
  EXPECT_TRUE(IsShown("onlyOnPhones") && !IsShown("leftButton") && !IsShown("pageNumText"));
  EXPECT_TRUE(Get<ui::ScrollRect>("scrollRect")->vertical);
  // The position for phones replaces the [5, 5] given by "at".
  EXPECT_EQ(Find("moved")->Position(), (platform::Vec2{30, 40}));
  EXPECT_EQ(Get<PlatformLayouter>("moved")->GetParameter().SizeDelta, (platform::Vec2{7, 8}));
  // Applies the browser's setting directly, while the platform is still the phone.
  Get<PlatformActivator>("onlyOnPhones")->UpdatePcParameter();
  EXPECT_FALSE(IsShown("onlyOnPhones"));

  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  // The view is opened anew after the switch, so that its components start with the browser's
  // settings.
  Open("SwitchedView");
  EXPECT_TRUE(!IsShown("onlyOnPhones") && IsShown("leftButton") && IsShown("pageNumText"));
  EXPECT_FALSE(Get<ui::ScrollRect>("scrollRect")->vertical);
}

}  // namespace
}  // namespace Korvath
