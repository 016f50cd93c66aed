#include "contexts/birth.h"

#include "battle/battle_client.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

class BirthTest : public Battle::BattleClient {};

TEST_F(BirthTest, TwoParentsAreChosenAndTheirChildStays) {
  const auto count = [this] {
    return Call({"CardBox.get_cards_all", JsonCollection::Of({})}).Collection().Count();
  };
  const std::size_t before = count();
  Open("GachaView");
  Wait(0.5);
  TakePicture("birth_top");
  Tap("gates[0].button");
  Settle();
  Tap("places[0].selectButton");
  Tap("scrollPager.scrollRect.content.charFramePrefab[0].frameButton");
  Wait(0.3);
  TakePicture("birth_pick");
  Tap("scrollPager.scrollRect.content.charFramePrefab[1].frameButton");
  Tap("okButton");
  Wait(0.3);
  TakePicture("birth_pair");
  Tap("gachaButton");
  WaitUntil([&] { return Top() == "GachaCheckDrawView"; });
  Settle();
  TakePicture("birth_check");
  Tap("startButton");
  WaitUntil([&] { return Top() == "GachaTalkView"; });
  WaitUntil([&] { return IsShown("messageFrame"); });
  TakePicture("birth_talk");
  Tap("nextButton");
  Wait(0.2);
  Tap("nextButton");
  Wait(0.2);
  WaitUntil([&] { return IsShown("messageFrame"); });
  TakePicture("birth_born");
  Tap("nextButton");
  WaitUntil([&] { return Top() == "GachaResultGeneration1View"; });
  Wait(2.5);
  TakePicture("birth_result");
  EXPECT_EQ(count(), before + 1);
  Tap("retryButton");
  WaitUntil([&] { return Top() == "GachaSelectGeneration1View"; });
  Settle();
  EXPECT_NE(Text("needMagicext"), "0個");  // the next one today has its price

  const i64 held = UserService::Instance()->resource->magic;
  Tap("gachaButton");
  WaitUntil([&] { return Top() == "GachaCheckDrawView"; });
  Settle();
  const i64 price = std::stoll(Text("needMagicText"));
  Tap("startButton");
  WaitUntil([&] { return Top() == "GachaTalkView"; });
  EXPECT_EQ(UserService::Instance()->resource->magic, held - price);
  EXPECT_EQ(count(), before + 2);
}

TEST_F(BirthTest, OnesOwnHeroesHaveChildrenAndTheListTellsWho) {
  Open(std::make_shared<GachaGenerationListViewContext>());
  Wait(0.5);
  TakePicture("birth_list");
  Open("GachaSelectGeneration2View");
  Wait(0.5);
  Tap("places[1].selectButton");
  Wait(0.5);
  TakePicture("birth_pick2");
  Tap("scrollPager.scrollRect.content.charFramePrefab[0].frameButton");
  Tap("scrollPager.scrollRect.content.charFramePrefab[1].frameButton");
  Tap("okButton");
  Tap("gachaButton");
  WaitUntil([&] { return Top() == "GachaCheckDrawView"; });
  Settle();
  Tap("startButton");
  WaitUntil([&] { return Top() == "GachaTalkView"; });
}

}  // namespace

}  // namespace Korvath
