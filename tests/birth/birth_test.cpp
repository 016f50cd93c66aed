#include "contexts/birth.h"

#include "birth/gacha_button.h"
#include "platform/outside/web_view.h"
#include "platform/system/audio.h"
#include "platform/text.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

constexpr const char* kFrames = "scrollPager.scrollRect.content.charFramePrefab";

class BirthTest : public PlayerClient {
 protected:
  BirthTest() { LoadBundles({"Lwf", "Characters/chara_r_m"}); }

  std::vector<Shared<Models::Card>> Heroes() {
    std::vector<Shared<Models::Card>> heroes;
    for (const JsonObject& hero : Call({"CardBox.get_cards_all", JsonCollection::Of({})}).Collection())
      heroes.push_back(New<Models::Card>(hero.Dictionary()));
    return heroes;
  }
  i64 Magic() const { return UserService::Instance()->resource->magic; }
  static std::string Frame(int number) { return platform::Format("{0}[{1}]", kFrames, number); }
  void See(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Settle();
  }
  void ChoosePair(int first, int second) {
    Tap("sides[0].selectButton");
    Tap(Frame(first) + ".frameButton");
    Tap(Frame(second) + ".frameButton");
    Tap("okButton");
    Settle();
  }
  void OpenCheck() {
    Tap("gachaButton");
    See("GachaCheckDrawView");
  }
  static bool IsHeard(std::string_view sound) {
    return std::ranges::any_of(SoundService::Instance()->object.AllBelow<platform::AudioSource>(),
                               [&](const auto& channel) {
                                 return channel->IsPlaying() && channel->GetClip()->name.ends_with(sound);
                               });
  }
  // Both parents and the child speak.
  void Listen(const std::string& name = "") {
    WaitUntil([] { return IsHeard("SystemSE/_10500001.wav"); });
    See("GachaTalkView");
    WaitUntil([&] { return IsShown("messageFrame"); });
    if (!name.empty()) TakePicture(name + "_talk");
    Tap("nextButton");
    Wait(0.2);
    Tap("nextButton");
    Wait(0.2);
    if (!name.empty()) {
      Wait(1.7);
      TakePicture(name + "_light");
    }
    WaitUntil([&] { return IsShown("messageFrame"); });
    if (!name.empty()) TakePicture(name + "_born");
    Tap("nextButton");
  }
};

TEST_F(BirthTest, TwoParentsAreChosenAndTheirChildStays) {
  const std::size_t before = Heroes().size();
  Open("GachaView");
  Wait(0.5);
  TakePicture("birth_top");
  Tap("gates[0].generationButton");
  See("GachaSelectGeneration1View");
  Tap("sides[0].selectButton");
  Tap(Frame(0) + ".frameButton");
  EXPECT_TRUE(IsHeard("_10170002.wav"));
  Wait(0.3);
  ui::Hand mouse(ui::Hand::With::Mouse);
  mouse.MoveTo(ui::Hand::MiddleOf(*Find(Frame(1))));
  Wait(0.3);
  EXPECT_TRUE(IsShown("sides[1].frame")) << "who is pointed at stands there already";
  EXPECT_FALSE(IsShown("sides[1].frame.deleteButton"));
  TakePicture("birth_pick");
  mouse.MoveTo({1, 1});
  NextFrame();
  NextFrame();
  EXPECT_FALSE(IsShown("sides[1].frame"));
  Tap(Frame(1) + ".frameButton");
  Tap("okButton");
  Wait(0.3);
  TakePicture("birth_pair");
  Tap("sides[1].charaDetailButton");
  See("CardCollectionDetailView");
  TakePicture("birth_book");
  EXPECT_FALSE(Get<ui::Button>("historyButton")->IsInteractable());
  Tap("closeButton");
  See("GachaSelectGeneration1View");

  OpenCheck();
  TakePicture("birth_free");
  Tap("startButton");
  EXPECT_TRUE(IsHeard("_10170003.wav"));
  Listen("birth");
  See("GachaResultGeneration1View");
  Wait(2.5);
  TakePicture("birth_result");
  const auto heroes = Heroes();
  ASSERT_EQ(heroes.size(), before + 1);
  const Models::Card& child = *heroes.back();
  EXPECT_EQ(child.generation, 2);
  EXPECT_EQ(child.parentTribe1, 1);
  EXPECT_EQ(child.parentTribe2, 3);
  ASSERT_EQ(std::ssize(*child.runesList), 2);
  EXPECT_EQ(child.runesList[0]->runeId, "11") << "from one parent";
  EXPECT_EQ(child.runesList[1]->runeId, "41") << "and from the other";

  // The same pair again, at one press.
  Tap("retryButton");
  See("GachaSelectGeneration1View");
  EXPECT_NE(Text("needMagicext"), "0個");  // the next one today has its price
  Tap("checkButton");
  const i64 held = Magic();
  OpenCheck();
  TakePicture("birth_check");
  const i64 price = std::stoll(Text("needMagicText"));
  Tap("startButton");
  See("GachaResultGeneration1View");  // and nobody speaks
  EXPECT_EQ(Magic(), held - price);
  EXPECT_EQ(Heroes().size(), before + 2);
}

TEST_F(BirthTest, OnesOwnHeroesHaveChildrenWhoInherit) {
  Open("GachaSelectGeneration2View");
  Tap("sides[1].selectButton");
  Wait(0.5);
  TakePicture("birth_pick2");
  Tap(Frame(0) + ".frameButton");
  Tap(Frame(1) + ".frameButton");
  Tap("okButton");
  Settle();
  TakePicture("birth_pair2");
  Tap("sides[0].frame.skillListButton");
  See("GachaSkillListView");
  TakePicture("birth_skills");
  Tap("backButton");
  See("GachaSelectGeneration2View");
  OpenCheck();
  Tap("startButton");
  Listen();
  See("GachaResultGeneration2View");
  Wait(2.5);
  TakePicture("birth_result2");
  EXPECT_TRUE(IsShown("skills"));
  EXPECT_EQ(Heroes().back()->cardName, "シラユキ") << "all others are here";
  Tap("retryButton");
  See("GachaSelectGeneration2View");
  EXPECT_TRUE(IsShown("sides[0].frame") && IsShown("sides[1].frame"));

  ViewService::GetView<ViewBase>("GachaSelectGeneration2View")->OnUpdateByMailBox({});
  Wait(0.5);
  EXPECT_FALSE(IsShown("sides[0].frame") || IsShown("sides[1].frame")) << "the list has changed";
  EXPECT_TRUE(IsShown("selectCharPopup"));
}

TEST_F(BirthTest, AFullBoxAsksOnceMoreAndAnotherPriceIsTold) {
  Open("GachaSelectGeneration1View");
  ChoosePair(0, 1);
  Tap("checkButton");
  OpenCheck();
  Tap("startButton");
  See("GachaResultGeneration1View");
  Tap("retryButton");
  See("GachaSelectGeneration1View");
  Tap("checkButton");
  OpenCheck();
  const i64 told = std::stoll(Text("needMagicText")), held = Magic();
  time.Advance(3600);  // it gets cheaper while the player thinks
  Wait(0.1);

  UserService::Instance()->status->maxCardCount = 1;
  Tap("startButton");
  See("GachaCardLimitView");
  TakePicture("birth_full");
  Tap("closeButton");
  See("GachaCheckDrawView");
  Tap("startButton");
  See("GachaCardLimitView");
  Tap("startButton");
  See("GachaChangeNeedMagicView");
  TakePicture("birth_other_price");
  EXPECT_EQ(Text("beforeNumText"), std::to_string(told));
  const i64 paid = std::stoll(Text("afterNumText"));
  EXPECT_LT(paid, told);
  EXPECT_EQ(Magic(), held - paid);
  Tap("closeButton");
  See("GachaResultGeneration1View");
}

TEST_F(BirthTest, AnItemTakesThePlaceOfThePrice) {
  Open("GachaSelectGeneration1View");
  ChoosePair(0, 2);
  Tap("gachaButton");
  See("GachaCheckDrawView");
  Tap("startButton");
  Listen("birth_rare");  // foretold
  See("GachaResultGeneration1View");
  Tap("retryButton");
  See("GachaSelectGeneration1View");
  ASSERT_TRUE(IsShown("needMagicBase"));

  const auto pick = [this](int number, bool isLit = false) {
    Tap("itemSelectButton");
    See("InventoryView");
    Tap(platform::Format("scrollPager.scrollRect.content.iconTemplate[{0}]", number));
    Tap("actionButton");
    if (isLit) {
      See("UseBoosterView");
      TakePicture("birth_candle");
      Tap("useButton");
      See("MessageBoxView");  // what it does
      Wait(0.5);
      Tap("closeButton");
    }
    See("GachaSelectGeneration1View");
    Wait(0.3);
  };
  pick(2);
  Wait(0.3);
  TakePicture("birth_item");
  EXPECT_EQ(Text("itemNameText"), "瑞兆の霊扇");
  EXPECT_FALSE(IsShown("needMagicBase"));
  pick(0, true);
  TakePicture("birth_in_candlelight");
  EXPECT_TRUE(IsShown("needMagicBase")) << "a candle only halves the price";
  pick(2);
  const i64 held = Magic();
  const auto fans = [this] {
    for (const JsonObject& item :
         Call({"ItemBox.get_booster_items_all", JsonCollection::Of({})}).Collection()) {
      if (item["item_id"].As<i64>() == 50020001) return item["quantity"].As<i64>();
    }
    return i64{0};
  };
  const i64 before = fans();
  Tap("gachaButton");
  See("GachaCheckDrawView");
  Tap("startButton");
  See("GachaTalkView");
  EXPECT_EQ(Magic(), held);
  EXPECT_EQ(fans(), before - 1);
}

TEST_F(BirthTest, AParentStaysChosenWhenALightIsLit) {
  Open("GachaSelectGeneration2View");
  ChoosePair(0, 1);
  Tap("itemSelectButton");
  See("InventoryView");
  Tap("scrollPager.scrollRect.content.iconTemplate[0]");
  Tap("actionButton");
  See("UseBoosterView");
  Tap("useButton");
  See("MessageBoxView");
  Wait(0.5);
  Tap("closeButton");
  See("GachaSelectGeneration2View");
  Wait(0.5);
  EXPECT_TRUE(IsShown("sides[0].frame") && IsShown("sides[1].frame"));
  EXPECT_TRUE(IsShown("noSelectPopup")) << "the birth can begin";
}

TEST_F(BirthTest, WithoutAHeroThePlayerMayTryAgainAndSomeRiseOutOfTheDark) {
  const auto answer = [this](const char* body) {
    server.SetAnswer("Gacha.draw_generation_1", JsonDictionary::Of({{"body", Json::Deserialize(body)}}));
  };
  answer(R"({"need_magic": 0})");
  Open("GachaSelectGeneration1View");
  ChoosePair(0, 1);
  OpenCheck();
  Tap("startButton");
  Wait(1);
  See("GachaSelectGeneration1View");

  answer(R"({"need_magic": 0, "cards": [{"card_id": 10836002}], "messages": {
      "message_1": {"card_id": 10115001}, "message_2": {"card_id": 10215001},
      "born_message": {"card_id": 10836002, "card_name": "宵闇の射手 ヨゾラ", "message": "……呼んだか。"}}})");
  OpenCheck();
  Tap("startButton");
  Listen("birth_dark");
  See("GachaResultGeneration1View");
}

TEST_F(BirthTest, AGateOfWhichNothingIsToldWearsNoBadge) {
  server.spoil = [](JsonObject& answer) {
    if (!answer["body"]["posters"].IsNothing())
      answer["body"].Dictionary().Set("button_images",
                                      Json::Deserialize(R"([{"set_id": 2, "badge_type": 1}])"));
  };
  Open("GachaView");
  Wait(0.5);
  EXPECT_FALSE(IsShown("gates[0].badgeUp") || IsShown("gates[0].badgeNew") || IsShown("gates[1].badgeNew"));
  EXPECT_TRUE(IsShown("gates[1].badgeUp"));
}

TEST_F(BirthTest, PostersAreTurnedByTheFinger) {
  Open("GachaView");
  const auto place = [this](int poster) {
    return std::round(Find("posterManager.flick.scrollContent")->ChildAt(poster).LocalPosition().x);
  };
  EXPECT_EQ(place(0), 0);
  const platform::Vec2 middle = ui::Hand::MiddleOf(*Find("posterManager.flick"));
  hand.Drag(middle, middle - platform::Vec2{120, 0}, 2);
  Wait(0.5);
  EXPECT_FALSE(Find("posterManager.selectButtonGrid")->ChildAt(1).Get<ui::Button>()->IsInteractable());
  auto& pages = platform::WebViews::Use<platform::WebViewsStandIn>();
  Tap("posterManager.infoButton");
  Wait(0.1);
  EXPECT_EQ(pages.calls.at(1), "Load(http://sandbox/android/information)");
  Wait(3.3);
  EXPECT_TRUE(Find("posterManager.selectButtonGrid")->ChildAt(1).Get<ui::Button>()->IsInteractable());
}

// What the server tells, and how many beads are lit.
TEST_F(BirthTest, BeadsTellHowLongTheWaitIs) {
  Open("GachaSelectGeneration1View");
  Wait(0.2);
  const Ref<GachaButton> button = Get<GachaButton>("gachaButton");
  const auto lit = [&](const char* price) {
    button->Reset();
    button->SetTime(Models::GachaGetNeedMagic(Json::Deserialize(price).Dictionary()));
    NextFrame();
    NextFrame();
    return button->GetMaxBallCount();
  };
  EXPECT_EQ(lit(R"({"need_time": 86400, "rest_time": 5400})"), 22);
  EXPECT_EQ(lit(R"({"need_time": 86400, "rest_time": 27000})"), 16);
  TakePicture("birth_beads");  // and one half full
  EXPECT_EQ(lit(R"({"need_time": 86400, "rest_time": 86400})"), 0);
  EXPECT_EQ(lit(R"({"need_time": 0, "rest_time": 0})"), 24);
  EXPECT_EQ(lit(R"({"need_time": 240, "rest_time": 0, "over_time": -10, "over_limt_time": 20})"), 25);
  // A device that slept long past the end wakes to full beads, and to none half full beside them.
  const Ref<Movie> beyond = Get<UILWFPlayer>("gachaButton.buttonLwf")->CurrentMovie->Find("ball25");
  EXPECT_EQ(lit(R"({"need_time": 86400, "rest_time": 3590})"), 23);
  const int dark = beyond->CurrentFrame();
  NextFrame(5600);
  NextFrame();
  EXPECT_EQ(button->GetMaxBallCount(), 24);
  EXPECT_EQ(beyond->CurrentFrame(), dark);
  EXPECT_EQ(lit(R"({"need_time": 240, "rest_time": 0, "over_time": -10, "over_limt_time": 20})"), 25);
  Wait(20);
  EXPECT_EQ(button->GetMaxBallCount(), 26) << "no further than the server allows";
  TakePicture("birth_beads_over");
}

// The guide may be due without a stage; the price is his all the same.
TEST_F(BirthTest, ANewPlayerDoesNotPay) {
  server.onBegin = [](sandbox::Town& town) {
    town.Status().Set("tutorial_ids", Json::Deserialize(R"([{"tutorial_id": 1}])"));
  };
  LogIn();
  Open("GachaSelectGeneration1View");
  EXPECT_TRUE(std::ranges::any_of(
      server.calls, [](const std::string& call) { return call.starts_with("Tutorial.get_need_magic"); }));
}

TEST_F(BirthTest, TheListTellsWhoMayCome) {
  Open(std::make_shared<GachaGenerationListViewContext>());
  Wait(0.5);
  TakePicture("birth_list");
}

}  // namespace

}  // namespace Korvath
