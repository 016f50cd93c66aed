/*
 * Plays through the screens about heroes and their bonds as a player would: a view is opened,
 * fields are tapped by name, and texts, buttons and the player's status are compared. Records are
 * fetched from the server with Call or built from JSON, so a popup can be shown in a state the
 * test has made up. BondsTest adds the common helpers to PlayerClient, and GiftTest adds the walk
 * through giving a present. Where a tap leads to another view, the test has to wait until Top()
 * names it, or the next tap would still meet the old one.
 */
#include "contexts/bonds.h"

#include "net/commands/account.h"
#include "net/commands/heroes.h"
#include "net/commands/home.h"
#include "net/commands/quests.h"
#include "platform/system/content.h"
#include "platform/ui/image.h"
#include "records/card_box_all.h"
#include "records/quest_finish.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class BondsTest : public PlayerClient {
 protected:
  BondsTest() {
    // The tests ask of these two views only whether they are on top, not what they show.
    StandIn("AllUnitView");
    StandIn("HomeView");
  }

  // The guide speaks, and leaves after a few touches.
  void Listen() {
    // Without this wait, a guide who has not begun yet would end the loop at once, and the last
    // check would pass with nothing heard.
    WaitUntil([] { return TutorialService::Instance()->already(); });
    // Twenty touches at most, so a guide who does not leave fails the check below instead of
    // holding the test for ever.
    for (int touch = 0; touch < 20 && TutorialService::Instance()->already(); ++touch) {
      Wait(0.5);
      // Asked again, because the guide may have left during the wait and the touch would then land
      // on the view beneath.
      if (TutorialService::Instance()->already()) TapAt({512, 288});
    }
    Wait(0.5);
    EXPECT_FALSE(TutorialService::Instance()->already());
  }

  // Builds a new record from a new answer at each call. Two heroes of the same id can therefore be
  // changed apart from each other, as the tests of rising levels do with before and after.
  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
};

TEST_F(BondsTest, ANewHeroIntroducesHimself) {
  Open("HomeView");
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->dropCard = New<Models::DropCard>(Call(Commands::CardBox::GetCard(1005)).Dictionary());
  // A count and not a flag, so that a callback that runs twice for one tap is noticed too.
  int closed = 0;
  talk->onClickClose = {&listener, [&] { ++closed; }};
  Add(talk);
  Wait(3.4);
  TakePicture("talk_single");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "HomeView"; });
  EXPECT_EQ(closed, 1);
}

TEST_F(BondsTest, KeepersOfTheGardenTalkInItsSeason) {
  constexpr i64 kAutumn = 32020002;
  UserService::Instance()->status->background2 = kAutumn;
  Open("HomeView");
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->eTalkType = DailyTalkViewContext::TalkType::Double;
  talk->eWinType = DailyTalkViewContext::WindowType::Garden;
  talk->love = New<Models::Love>(JsonDictionary::Of({{"card_1", Call(Commands::CardBox::GetCard(1001))},
                                                     {"card_2", Call(Commands::CardBox::GetCard(1002))},
                                                     {"message_1", "落ち葉も、いい匂いだね。"}}));
  // Has to stay below the two GetCard calls and above Add, so that the talk finds the autumn
  // garden when it is shown.
  UserService::Instance()->status->background2 = kAutumn;  // each answer tells it anew
  Add(talk);
  Wait(0.5);
  TakePicture("talk_garden");
  // Textures are compared and not the sprites themselves, so two sprites over one texture count as
  // equal.
  EXPECT_EQ(Get<ui::Image>("backGroundImage")->sprite->Texture(),
            platform::Content::Sprite("garden/autumn")->Texture());
}

TEST_F(BondsTest, APairTalksAndTellsWhatItHasOpened) {
  Open("HomeView");
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->eTalkType = DailyTalkViewContext::TalkType::Double;
  talk->eWinType = DailyTalkViewContext::WindowType::Smithy;
  talk->love = New<Models::Love>(JsonDictionary::Of({{"card_1", Call(Commands::CardBox::GetCard(1001))},
                                                     {"card_2", Call(Commands::CardBox::GetCard(1002))},
                                                     {"message_1", "火の番、おつかれさま。"},
                                                     {"message_2", "肩に花びらが。"},
                                                     {"card_love", 52},
                                                     {"add_value", 2},
                                                     {"quest_opened", 1}}));
  Add(talk);
  Wait(0.5);
  // card_love is the love after the gain. The talk shows it as it was before: 52 less the
  // add_value of 2 gives 50.
  EXPECT_EQ(Text("loveText"), "50");
  TakePicture("talk_pair");
  // The record has two messages, so it takes two taps to get through the talk; the single talk
  // above needs one.
  Tap("nextButton");
  Tap("nextButton");
  // The gain is told first, and the opened story only after this popup has been closed.
  WaitUntil([&] { return Top() == "PavilionLoveUpPopUp"; });
  Settle();
  TakePicture("talk_love_up");
  EXPECT_EQ(Text("loveUpText"), "+2");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "OpenLovePopUp"; });
  Wait(0.3);
  TakePicture("talk_story");
  Tap("closeButton");
  WaitUntil([&] { return Top() == "HomeView"; });
}

// Once for each of its stories, and not for one that was broken off.
TEST_F(BondsTest, APairThanksWhoeverHearsItsStory) {
  // Asks the server anew each time it is called, so it counts the presents waiting at that moment.
  const auto presents = [&] { return Call(Commands::Home::Get(true))["love_bonus"].Collection().Count(); };
  // The first round breaks the story off and the second finishes it. The check inside runs before
  // the end of each round, so the 0 in the second one shows that giving up has earned nothing.
  for (const RpcCommand& end : {Commands::CouplingQuest::GiveUp(), Commands::CouplingQuest::Finish()}) {
    Call(Commands::CouplingQuest::MainEnter("500102"));
    EXPECT_EQ(presents(), 0);
    Call(end);
  }
  EXPECT_EQ(presents(), 1);
  // Takes the waiting present away, so that the 0 at the end can only mean that finishing the same
  // story again has brought no new one.
  Call(Commands::CardLove::ReceiveLoveBonus());
  Call(Commands::CouplingQuest::MainEnter("500102"));
  Call(Commands::CouplingQuest::Finish());
  EXPECT_EQ(presents(), 0);
}

TEST_F(BondsTest, SeesOffSeveralHeroes) {
  Open("CardSaleBulkView");
  Wait(0.4);
  // Noted before the sale, so the check at the end holds for whatever number the player begins
  // with.
  const i64 crows = UserService::Instance()->status->crowCount;
  // Nobody is chosen yet, so there is nothing to confirm.
  EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable());
  Tap("chooser.menuToggles.tabs[1]");
  Wait(0.2);
  Tap("cardTemplate[0].button");
  Tap("cardTemplate[1].button");
  TakePicture("sale_bulk");
  Tap("okButton");
  WaitUntil([&] { return Top() == "CardSaleCheckBulkView"; });
  Wait(0.4);
  EXPECT_FALSE(IsShown("tooltipCardInfo"));
  Tap("saleCardTemplate[1].cardButton");  // the pointer stays there
  EXPECT_TRUE(IsShown("tooltipCardInfo"));
  TakePicture("sale_check_bulk");
  Tap("saleButton");
  WaitUntil([&] { return Top() == "CardSaleBulkView"; });
  Wait(0.5);
  // Two heroes were chosen, so the count has to fall by exactly 2.
  EXPECT_EQ(UserService::Instance()->status->crowCount, crows - 2);
  // The choice does not outlive the sale: with nobody chosen the price is a dash and not a 0.
  EXPECT_EQ(Text("priceText"), "--");
}

// The server keeps who is needed, whatever the screen was led to ask.
TEST_F(BondsTest, SeesOffOneHero) {
  const auto sale = std::make_shared<CardSaleCheckViewContext>();
  sale->cardBoxAll = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
  sale->saleCard = Hero(1009);
  // Both numbers are noted before the view is shown, because the sale changes the player's money
  // and this very list of cards.
  const i64 money = UserService::Instance()->resource->money, heroes = sale->cardBoxAll->cards.size();
  Open("HomeView");
  Add(sale);
  Wait(0.4);
  TakePicture("sale_check");
  Tap("saleButton");
  Wait(4);
  // This view may or may not come up after a sale. If it does, it has to be closed, or the wait
  // below would not reach AllUnitView.
  if (Top() == "LapisLazuliGetView") {
    TakePicture("sale_lapis");
    Tap("closeButton");
  }
  WaitUntil([&] { return Top() == "AllUnitView"; });
  // Only that money has come in is checked, not how much, so the test does not depend on the
  // price.
  EXPECT_GT(UserService::Instance()->resource->money, money);
  // The context still holds the list it was given, so the hero's leaving can be read from the
  // test's own pointer.
  EXPECT_EQ(sale->cardBoxAll->cards.size(), heroes - 1);
}

// Chooses a hero and the first present, all there are of it, and gives them.
class GiftTest : public BondsTest {
 protected:
  // Both arguments are paths of fields without the ".button", which is added here. Returns right
  // after the tap on sendButton without waiting, so the caller decides what to look at next.
  void GiveTo(const std::string& icon, const std::string& gift) {
    Open("CardGiftSelectCardView");
    Settle();
    Tap(icon + ".button");
    Settle();
    TakePicture("gift_hero");
    Tap("okButton");
    WaitUntil([&] { return Top() == "CardGiftSelectGiftView"; });
    Settle();
    TakePicture("gift_choice");
    Tap(gift + ".button");
    WaitUntil([&] { return Top() == "CardGiftSelectQuantityView"; });
    Settle();
    // The quantity begins at its lowest, so it cannot be made smaller.
    EXPECT_FALSE(Get<ui::Button>("minusButton")->IsInteractable());
    // Nothing of this present is left afterwards, which is why APresentBringsAHeroCloser later
    // finds its button shut.
    Tap("maxButton");
    TakePicture("gift_quantity");
    Tap("sendButton");
  }
};

TEST_F(GiftTest, APresentBringsAHeroCloser) {
  Call(Commands::User::SetGuestName("灯火"));  // a new player, who is led by the hand
  GiveTo("cardIconPrefab[1]", "giftIconTemplate[0]");
  Wait(1);
  TakePicture("gift_sent");
  Tap("skipButton");
  Wait(1);
  TakePicture("gift_reaction");
  // The choice of gifts lies beneath whatever follows, so anything else on top means that the next
  // view has come.
  const auto next = [&] { return Top() != "CardGiftSelectGiftView"; };
  WaitUntil(next);
  // How many letters come is left open. Each one is closed in turn until a view of another kind is
  // on top, and that one has to be the rise in level.
  while (Top().starts_with("EventMessage")) {
    Wait(4);
    TakePicture("gift_letter");
    Tap("closeButton");
    WaitUntil(next);
  }
  EXPECT_EQ(Top(), "CardGiftLevelUpView");
  Settle();
  TakePicture("gift_level");
  Tap("closeButton");
  WaitUntil([&] { return Top() != "CardGiftLevelUpView"; });  // of the festival nothing is told then
  Listen();
  // An ASSERT, since the steps below make no sense on another view.
  ASSERT_EQ(Top(), "CardGiftSelectGiftView");
  EXPECT_FALSE(Get<ui::Button>("giftIconTemplate[0].button")->IsInteractable());
  Tap("backButton");
  WaitUntil([&] { return Top() == "CardGiftSelectCardView"; });
  Settle();
  EXPECT_TRUE(Get<ui::Button>("okButton")->IsInteractable()) << "the same hero is chosen";
}

// Whoever has come as far as one can in the festival thanks once, with a letter and a present.
TEST_F(GiftTest, AHeroThanksForAllThePresents) {
  const auto pick = std::make_shared<CardGiftSelectCardViewContext>();
  pick->allCardList = List<Models::Card>::Of();
  for (const JsonObject& hero : Call(Commands::CardBox::GetNeedCardsAll()).Collection())
    pick->allCardList->push_back(New<Models::Card>(hero.Dictionary()));
  // The chosen hero is the same record as the one in the list, not a copy built from a second
  // answer.
  pick->selectCard = pick->allCardList[1];
  // Stops here if the server's second hero has not reached the highest status, because there would
  // be no thanks to take.
  ASSERT_EQ(pick->selectCard->valentineStatus, Models::Card::Constants::ValentineStatusMax);
  Open(pick);
  Settle();
  TakePicture("gift_thanks");
  Tap("eventGetButton");
  // The view of the prize begins with "EventMessage" as well, so it has to be ruled out by name.
  // Otherwise a prize without its letter would pass for the letter.
  WaitUntil([&] { return Top().starts_with("EventMessage") && Top() != "EventMessagePrizeView"; });
  Wait(4);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "EventMessagePrizeView"; });
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "CardGiftSelectCardView"; });
  EXPECT_FALSE(Get<ui::Button>("eventGetButton")->IsInteractable());
}

// The prizes one after the other, then that there is nothing above.
TEST_F(GiftTest, TheFestivalTellsWhatItBrings) {
  const auto risen = std::make_shared<CardGiftEventLevelUpViewContext>();
  risen->beforeCardInfo = Hero(1001);
  risen->afterCardInfo = Hero(1001);
  risen->beforeCardInfo->endEventTrustExp = risen->afterCardInfo->endEventTrustExp = 500;
  // Given to the later record alone; the earlier one keeps the level it came with.
  risen->afterCardInfo->eventTrustLevel = 10;
  risen->prize = New<Models::GiftGive::EventTrustLevelPrize>(
      JsonDictionary::Of({{"event_trust_level", 10},
                          {"item_name", "桜の玉かんざし"},
                          {"quantity", 2},
                          {"icon_id", 16010003},
                          {"description", "満開の一枝を写したかんざし。"}}));
  Open("HomeView");
  Add(risen);
  Settle();
  TakePicture("gift_prize");
  // Name and quantity are put together in one text: a quantity of 2 adds "×2" to the name.
  EXPECT_EQ(Text("itemNameText"), "桜の玉かんざし ×2");
  EXPECT_FALSE(IsShown("maxTrustGuage"));
  Tap("closeButton");
  WaitUntil([&] { return Top() == "HomeView"; });
  // The same context is shown a second time, so the prize of the first showing has to be taken out
  // by hand before the highest level can be told.
  risen->prize = nullptr;
  risen->maxEventTrustLevelStatus = 2;
  Add(risen);
  Settle();
  TakePicture("gift_highest");
  // With the status at 2 the text for after is shown and the one for before is hidden.
  EXPECT_TRUE(IsShown("maxAfterText"));
  EXPECT_FALSE(IsShown("maxBeforeText"));
}

// Who has just come as close as fifty is asked for a review, once.
TEST_F(GiftTest, AHappyPlayerIsAskedForAReview) {
  Open("HomeView");
  // The order of the cases matters. From 50 to 51 the hero was there already, and from 48 to 52
  // fifty is passed over, so neither asks. From 49 to 50 asks, and the same step again does not,
  // because it has been asked once. With the last two it is the place in the list, not the
  // numbers, that decides.
  for (const auto& [from, to, asks] :
       {std::tuple(50, 51, false), {48, 52, false}, {49, 50, true}, {49, 50, false}}) {
    const auto risen = std::make_shared<CardGiftLevelUpViewContext>();
    risen->beforeCardInfo = Hero(1001);
    risen->beforeCardInfo->trustLevel = from;
    risen->giftGive = New<Models::GiftGive>(JsonDictionary::Of(
        {{"card", Call(Commands::CardBox::GetCard(1001))},
         {"voices", JsonCollection::Of({JsonDictionary::Of({{"description", "雨の日の雨宿り"}})})}}));
    // The new level is read from the card inside giftGive, while the old one is in beforeCardInfo,
    // so each has to be set in its own record.
    risen->giftGive->card->trustLevel = to;
    Add(risen);
    Settle();
    TakePicture("gift_voice");
    EXPECT_FALSE(IsShown("noGetText"));
    Tap("closeButton");
    // A fixed wait, because in three of the four cases nothing more comes up. The review needs
    // time to appear before HomeView on top can count as not being asked.
    Wait(1);
    EXPECT_EQ(Top(), asks ? "AppReviewView" : "HomeView") << from << " to " << to;
    if (!asks) continue;
    Tap("closeButton");
    WaitUntil([&] { return Top() == "HomeView"; });
  }
}

// A story of the pair is told, and leads back to them.
TEST_F(BondsTest, APairTellsItsStories) {
  Open("CardLoveView");
  Settle();
  TakePicture("love_hero");
  Tap("cardIconPrefab[1].button");
  Tap("cardIconPrefab[1].button");
  EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable()) << "a second touch takes it back";
  // Chooses the hero once more, as the second touch has undone the first.
  Tap("cardIconPrefab[1].button");
  Tap("okButton");
  WaitUntil([&] { return Top() == "CardLoveDetailView"; });
  Settle();
  EXPECT_EQ(Text("korvathdo"), "64");
  // The third story is open and not yet read, while the first is still shut, so both states are
  // seen on one screen.
  EXPECT_FALSE(IsShown("cardLoveStoryTemplate[2].unreleasedFrame"));
  EXPECT_TRUE(IsShown("cardLoveStoryTemplate[0].unreleasedFrame"));
  EXPECT_TRUE(IsShown("cardLoveStoryTemplate[2].newIcon"));
  Wait(0.5);
  TakePicture("love_pair");
  Tap("cardLoveStoryTemplate[2].button");
  WaitUntil([&] { return Top() == "TalkView"; });
  Settle();
  Wait(1);
  // No further tap follows: the story runs to its end and the view of the pair comes back by
  // itself.
  Tap("optionButtonManager.fastPlayButton");
  WaitUntil([&] { return Top() == "CardLoveDetailView"; });
  Settle();
  // Reading a story leaves this number as it was.
  EXPECT_EQ(Text("korvathdo"), "64");
  EXPECT_FALSE(IsShown("cardLoveStoryTemplate[2].newIcon")) << "it has been read";
  Tap("backButton");
  WaitUntil([&] { return Top() == "CardLoveView"; });
}

TEST_F(BondsTest, TheGuideExplainsTheBookAndTheStories) {
  // Makes this a new player. Listen begins by waiting for the guide, so it needs a player to whom
  // the guide still has something to say.
  Call(Commands::User::SetGuestName("灯火"));
  Open("CardCollectionView");
  Listen();
  EXPECT_EQ(Top(), "CardCollectionView");
  const auto opened = std::make_shared<OpenLovePopUpContext>();
  opened->love = New<Models::Love>(JsonDictionary::Of({{"card_love", 50}}));
  Add(opened);
  Listen();
  EXPECT_EQ(Top(), "OpenLovePopUp");
}

TEST_F(BondsTest, MostDaysHaveNoFestival) {
  // Has to be in place before the view is opened. A null body is how a day without a campaign
  // looks.
  server.SetAnswer("CardGift.get_campaign", JsonDictionary::Of({{"body", nullptr}}));
  Open("CollectionView");
  Settle();
  EXPECT_EQ(Top(), "CollectionView");
  EXPECT_FALSE(IsShown("eventTrustBadge"));
}

TEST_F(BondsTest, WhatIsShutSaysWhy) {
  // Set before Restart, so that the town which begins anew already has the gifts shut and no
  // quests.
  server.onBegin = [](sandbox::Town& town) {
    town.Status().Set("is_card_gift_opened", false);
    town.state.Set("quests", JsonDictionary::Of({}));
  };
  server.Restart("");
  ui::Hand mouse{ui::Hand::With::Mouse};
  for (const auto& [screen, shut, reason] :
       {std::tuple("CollectionView", "cardGiftButton", "1部1章2話突破で開放"),
        {"ScenarioCollectionView", "festivalQuestButton", "読んだ物語が、ここに並びます"}}) {
    Open(screen);
    Settle();
    // The mouse only rests on the button and does not press it; that alone has to bring up the
    // reason.
    mouse.MoveTo(ui::Hand::MiddleOf(*Find(shut)));
    Wait(0.1);
    TakePicture(std::string(screen) + "_shut");
    const std::string hint = std::string(shut) + ".tooltipText";
    EXPECT_TRUE(IsShown(hint));
    EXPECT_EQ(Text(hint), reason);
  }
}

TEST_F(BondsTest, FansLeadToTheBooks) {
  Open("CollectionView");
  Settle();
  TakePicture("collection");
  Tap("cardCollectionButton");
  WaitUntil([&] { return Top() == "CardCollectionView"; });
  Settle();
  TakePicture("book");
  Tap("founders[2]");
  WaitUntil([&] { return Top() == "CardCollectionDetailView"; });
  Settle();
  Wait(0.5);
  TakePicture("book_founder");
  // A founder's page has no history to open, unlike the hero's page further down.
  EXPECT_FALSE(Get<ui::Button>("historyButton")->IsInteractable());
  Tap("closeButton");
  WaitUntil([&] { return Top() == "CardCollectionView"; });
  Tap("tabs.tabs[1]");
  Settle();
  Wait(0.5);
  TakePicture("book_list");
  // Checked here so that its absence at the end of the test means something.
  EXPECT_TRUE(IsShown("cardTemplate[0].newIcon"));
  Tap("cardTemplate[0].button");
  WaitUntil([&] { return Top() == "CardCollectionDetailView"; });
  const auto tap = [this](const char* field) {
    Wait(0.5);  // the server hears of every page that is opened
    Settle();
    Tap(field);
  };
  tap("characterImage.button");
  Wait(0.5);
  TakePicture("book_page");
  tap("voiceButton");
  Wait(0.2);
  TakePicture("book_voices");
  // Kept for comparison, so the test can tell whether a page was turned without knowing what any
  // page says.
  const std::string words = Text("message");
  tap("pagerRight");
  EXPECT_NE(Text("message"), words);
  tap("pagerLeft");
  EXPECT_EQ(Text("message"), words);
  Wait(0.5);
  Settle();
  const platform::Vec2 picture = ui::Hand::MiddleOf(*Find("characterImage"));
  hand.Drag(picture, picture + platform::Vec2{60, 0}, 60);
  Wait(1.5);
  EXPECT_EQ(Text("message"), words) << "it stays on the picture";
  // Goes 60 to the left and 40 along the other axis, and still has to count as turning the page.
  hand.Drag({700, 300}, {640, 260}, 60);  // slow and steep
  Wait(1.5);
  EXPECT_NE(Text("message"), words);
  // Turns back, so the views below are opened from the page on which the drags began.
  tap("pagerLeft");
  // The first two views are closed again to get back to the page. The messages have to come last,
  // because the loop leaves that view open for the steps after it.
  for (const auto& [button, view] : {std::pair("zoomButton", "CardCollectionDetailZoomView"),
                                     {"historyButton", "CardCollectionDetailHistoryView"},
                                     {"messageButton", "MessageCollectionView"}}) {
    tap(button);
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.5);
    TakePicture(std::string("book_") + view);
    if (Top() == "MessageCollectionView") break;
    Tap("closeButton");
    WaitUntil([&] { return Top() == "CardCollectionDetailView"; });
  }
  // There is nothing to play until a message has been chosen.
  EXPECT_FALSE(Get<ui::Button>("playButton")->IsInteractable());
  Tap("messageTemplate[0].button");
  Tap("playButton");
  WaitUntil([&] { return Top().starts_with("EventMessage"); });
  Wait(4);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "CardCollectionDetailView"; });
  Tap("closeButton");
  WaitUntil([&] { return Top() == "CardCollectionView"; });
  // The page has been opened by now, so the hero no longer counts as new.
  EXPECT_FALSE(IsShown("cardTemplate[0].newIcon"));
}

}  // namespace

}  // namespace Korvath
