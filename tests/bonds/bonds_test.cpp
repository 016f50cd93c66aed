#include "contexts/bonds.h"

#include "battle/battle_client.h"
#include "net/commands/heroes.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class BondsTest : public Battle::BattleClient {
 protected:
  BondsTest() {
    StandIn("AllUnitView");
    StandIn("HomeView");
  }

  Shared<Models::Card> Hero(i64 id) {
    return New<Models::Card>(Call(Commands::CardBox::GetCard(id)).Dictionary());
  }
};

TEST_F(BondsTest, ANewHeroIntroducesHimself) {
  Open("HomeView");
  const auto talk = std::make_shared<DailyTalkViewContext>();
  talk->dropCard = New<Models::DropCard>(Call(Commands::CardBox::GetCard(1005)).Dictionary());
  int closed = 0;
  talk->onClickClose = {&listener, [&] { ++closed; }};
  Add(talk);
  Wait(2.5);
  TakePicture("talk_single");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "HomeView"; });
  EXPECT_EQ(closed, 1);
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
  EXPECT_EQ(Text("loveText"), "50");
  TakePicture("talk_pair");
  Tap("nextButton");
  Tap("nextButton");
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

TEST_F(BondsTest, SeesOffSeveralHeroes) {
  Open("CardSaleBulkView");
  Wait(0.4);
  const i64 crows = UserService::Instance()->status->crowCount;
  EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable());
  Tap("chooser.menuToggles.tabs[1]");
  Wait(0.2);
  Tap("cardTemplate[0].button");
  Tap("cardTemplate[1].button");
  TakePicture("sale_bulk");
  Tap("okButton");
  WaitUntil([&] { return Top() == "CardSaleCheckBulkView"; });
  Wait(0.4);
  TakePicture("sale_check_bulk");
  Tap("saleButton");
  WaitUntil([&] { return Top() == "CardSaleBulkView"; });
  Wait(0.5);
  EXPECT_EQ(UserService::Instance()->status->crowCount, crows - 2);
  EXPECT_EQ(Text("priceText"), "--");
}

// The server keeps who is needed, whatever the screen was led to ask.
TEST_F(BondsTest, SeesOffOneHero) {
  const auto sale = std::make_shared<CardSaleCheckViewContext>();
  sale->cardBoxAll = New<Models::CardBoxAll>(Call(Commands::CardBox::GetAll()).Dictionary());
  sale->saleCard = Hero(1009);
  const i64 money = UserService::Instance()->resource->money, heroes = sale->cardBoxAll->cards.size();
  Open("HomeView");
  Add(sale);
  Wait(0.4);
  TakePicture("sale_check");
  Tap("saleButton");
  Wait(4);
  if (Top() == "LapisLazuliGetView") {
    TakePicture("sale_lapis");
    Tap("closeButton");
  }
  WaitUntil([&] { return Top() == "AllUnitView"; });
  EXPECT_GT(UserService::Instance()->resource->money, money);
  EXPECT_EQ(sale->cardBoxAll->cards.size(), heroes - 1);
}

TEST_F(BondsTest, APresentBringsAHeroCloser) {
  Open("CardGiftSelectCardView");
  Wait(0.4);
  EXPECT_FALSE(Get<ui::Button>("okButton")->IsInteractable());
  Tap("cardIconPrefab[1].button");
  Wait(0.4);
  TakePicture("gift_hero");
  Tap("okButton");
  WaitUntil([&] { return Top() == "CardGiftSelectGiftView"; });
  Wait(0.5);
  TakePicture("gift_choice");
  Tap("giftIconTemplate[0].button");
  WaitUntil([&] { return Top() == "CardGiftSelectQuantityView"; });
  EXPECT_FALSE(Get<ui::Button>("minusButton")->IsInteractable());
  Tap("maxButton");
  const std::string all = Text("quantityText");
  TakePicture("gift_quantity");
  Tap("sendButton");
  Wait(1);
  TakePicture("gift_reaction");
  WaitUntil([&] { return Top() == "CardGiftLevelUpView"; });
  Wait(0.3);
  TakePicture("gift_level");
  Tap("closeButton");
  Wait(0.5);
  EXPECT_FALSE(Get<ui::Button>("giftIconTemplate[0].button")->IsInteractable()) << all << " were given";
  Tap("backButton");
  WaitUntil([&] { return Top() == "CardGiftSelectCardView"; });
}

TEST_F(BondsTest, APairShowsItsStories) {
  Open("CardLoveView");
  Wait(0.4);
  Tap("cardIconPrefab[1].button");
  Tap("okButton");
  WaitUntil([&] { return Top() == "CardLoveDetailView"; });
  Wait(0.5);
  EXPECT_EQ(Text("korvathdo"), "64");
  EXPECT_FALSE(IsShown("cardLoveStoryTemplate[2].unreleasedFrame"));
  EXPECT_TRUE(IsShown("cardLoveStoryTemplate[0].unreleasedFrame"));
  TakePicture("love_pair");
  Tap("backButton");
  WaitUntil([&] { return Top() == "CardLoveView"; });
}

TEST_F(BondsTest, FansLeadToTheBooks) {
  Open("CollectionView");
  Wait(0.4);
  TakePicture("collection");
  Tap("cardLoveButton");
  WaitUntil([&] { return Top() == "CardLoveView"; });
  Wait(1);
  Tap("backButton");
  WaitUntil([&] { return Top() == "CollectionView"; });
  Wait(1);
  Tap("cardCollectionButton");
  WaitUntil([&] { return Top() == "CardCollectionView"; });
  Wait(1);
  TakePicture("book");
  Tap("cardTemplate[0].button");
  WaitUntil([&] { return Top() == "CardCollectionDetailView"; });
  Wait(0.5);
  const std::string first = Text("nameText");
  Tap("voiceButton");
  Tap("expressions[1]");
  Wait(0.5);
  TakePicture("book_page");
  Tap("nextButton");
  EXPECT_NE(Text("nameText"), first);
  Wait(0.5);
  Tap("closeButton");
  WaitUntil([&] { return Top() == "CardCollectionView"; });
  Wait(0.2);
  EXPECT_FALSE(IsShown("cardTemplate[0].newIcon"));
  EXPECT_TRUE(IsShown("cardTemplate[3].newIcon"));
}

}  // namespace

}  // namespace Korvath
