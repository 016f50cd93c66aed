/*
 * Plays the pavilion through its screens against the local server: a test opens a room, taps
 * buttons by their path, waits until the expected view is on top, and compares what is shown with
 * what the server says when asked directly. The first room starts with a rest under way, the
 * second with one that is over, the third empty and with two beds. Paths count rooms and beds from
 * 0, while the commands that start and end a rest count rooms from 1. Most steps take time, so
 * each tap is followed by a wait for its result before the next.
 */
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "platform/objects/frame.h"
#include "platform/outside/notifications.h"
#include "records/coupling_cards.h"
#include "records/facility.h"
#include "sandbox/feature.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class PavilionViewTest : public PlayerClient {
 protected:
  PavilionViewTest() {
    for (const char* other : {"HomeView", "FacilityView", "DailyTalkView"}) StandIn(other);
  }
  // One button carries the state of the room in its text: 回復開始 when it is free, 時間短縮 during a
  // rest, 回復完了 when the rest is over. It is empty while there is no such button, so it can be
  // polled while views change.
  std::string Action() const {
    const auto button = Get<ui::Button>("recoveryButton");
    return button ? std::string(button->text) : "";
  }
  i64 Magic() const { return UserService::Instance()->resource->magic; }
  // Asks the server anew at each call, so it shows what was really stored and not what the view
  // believes. Inside WaitUntil it serves as a poll.
  Models::FacilityPavilion::Room RoomOf(std::size_t index) {
    return Models::FacilityPavilion::Room(
        Call(Commands::Facility::GetAllPavilionRooms())["rooms"].Collection().At(index).Dictionary());
  }
  // Waits for the room's own pop-up, so it does not suit a room that opens with a talk instead.
  void EnterRoom(int room) {
    Open("PavilionView");
    Settle();
    Tap("rooms[" + std::to_string(room) + "].roomButton");
    WaitUntil([&] { return Top() == "PavilionManagementPopUp"; });
    Settle();
    Wait(0.5);
  }
  // Goes through the first eight heroes and counts one as chosen when the watched bed shows its
  // remove button. With a count of 2 it watches bed 0 and then bed 1. A hero who does not get into
  // the bed leaves the count as it is, and the next one is tried.
  void ChooseHeroes(int count) {
    for (int hero = 0; count > 0 && hero < 8; ++hero) {
      const std::string name = "beds[" + std::to_string(2 - count) + "].removeButton";
      Tap("scrollPager.cardPrefab[" + std::to_string(hero) + "].card");
      Wait(0.5);
      if (IsShown(name)) --count;
    }
    Settle();
  }
};

// A pair lies down, is woken for beads, and is whole and free again. The device is to tell of it until then.
TEST_F(PavilionViewTest, RestsAPair) {
  // The recorder has to be in place before the view opens, and its list is referred to, not
  // copied, so later calls appear in it.
  std::vector<std::string>& notices = platform::Notifications::Use<platform::Notifications>().calls;
  const auto isTold = [&] {
    return std::ranges::any_of(notices, [](const std::string& call) {
      return call.find("第三廟室の英傑が回復しました") != std::string::npos;
    });
  };
  Open("PavilionView");
  Settle();
  Wait(1);
  TakePicture("pavilion");
  // The last minute digit and what follows are left out, since the countdown moves on while the
  // view settles.
  EXPECT_EQ(Text("rooms[0].restTimeText").substr(0, 4), "00:3");
  EXPECT_TRUE(IsShown("rooms[0].night")) << "somebody sleeps there";
  EXPECT_FALSE(IsShown("rooms[2].night")) << "nobody does";
  EnterRoom(2);
  // Without a hero there is nothing to start.
  EXPECT_FALSE(Get<ui::Button>("recoveryButton")->IsInteractable());
  TakePicture("pavilion_free");
  ChooseHeroes(2);
  TakePicture("pavilion_chosen");
  EXPECT_EQ(std::ranges::count_if(
                server.calls,
                [](const std::string& call) { return call.starts_with("Facility.estimate_time_resource"); }),
            2)
      << "each is asked for once";
  // Noted before anything is confirmed, so that the exact price can be found missing afterwards.
  const i64 food = UserService::Instance()->resource->resource1;
  const i64 price = JsonObject(Text("resourceTexts[0]")).As<i64>();
  EXPECT_GT(price, 0);
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PavilionConfirmationPopUp"; });
  Settle();
  TakePicture("pavilion_question");
  EXPECT_EQ(Text("needResourceTexts[0]"), std::to_string(price));
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "時間短縮"; });
  Settle();
  TakePicture("pavilion_resting");
  EXPECT_EQ(UserService::Instance()->resource->resource1, food - price);
  // Kept beyond the end of the rest, because the room no longer names its heroes once they have
  // left it.
  const Models::FacilityPavilion::Room resting = RoomOf(2);
  for (const auto& bed : resting.beds) EXPECT_EQ(bed->card->location, 6);

  EXPECT_TRUE(isTold());
  // From here on only new calls count: one cancellation, and no second announcement of a rest that
  // has been cut short.
  notices.clear();

  const i64 before = Magic();
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "回復完了"; });
  Settle();
  EXPECT_LT(Magic(), before);
  EXPECT_EQ(std::ranges::count(notices, "Cancel(43)"), 1);
  EXPECT_FALSE(isTold());
  // The notices belong to the recorder that is put away here, so they are not read after this
  // line.
  platform::Notifications::UseUsual();
  Tap("recoveryButton");
  // Both ends are right: the room is free again, or the two have something to say first.
  WaitUntil([&] { return Action() == "回復開始" || Top() == "DailyTalkView"; });
  for (const auto& bed : resting.beds) {
    const JsonObject hero = Call(Commands::CardBox::GetCard(bed->card->cardSeqId));
    EXPECT_EQ(hero["soul"].As<i64>(), hero["max_soul"].As<i64>());
    EXPECT_NE(hero["location"].As<i64>(), 6);
  }
}

// Whoever has rested gets up when the room is entered.
TEST_F(PavilionViewTest, WakesTheRested) {
  // Nobody taps after entering. Opening the room has to tell the server by itself that the rest is
  // over, and status 0 means that it is free.
  EnterRoom(1);
  WaitUntil([&] { return RoomOf(1).roomStatus == 0; });
}

// Two who could bond have grown fonder of each other, and talk.
TEST_F(PavilionViewTest, APairTalksAfterwards) {
  // Pairs are listed by card_id, but a rest is started with card_seq_id, so this leads from one to
  // the other. If somebody is there twice, the later entry stays.
  std::map<i64, i64> tired;  // by who they are
  for (const JsonObject& hero : Call(Commands::CardBox::GetNeedCardsAll()).Collection()) {
    // Takes those who have something to recover and whose location is at most 1, which leaves out
    // the sleepers at 6.
    if (hero["location"].As<i64>() <= 1 && hero["soul"].As<i64>() < hero["max_soul"].As<i64>())
      tired[hero["card_id"].As<i64>()] = hero["card_seq_id"].As<i64>();
  }
  i64 one = 0, other = 0;
  const JsonCollection pairs = Call(Commands::CardBox::GetCouplingCardsList()).Collection();
  Models::CouplingCards couples;
  couples.CreateCouplingCards(pairs);
  for (const JsonObject& pair : pairs) {
    EXPECT_TRUE(couples.CheckCouplingCards(pair["coupling_card_id"].As<i64>(), pair["card_id"].As<i64>()))
        << "whoever lies down first";
    const auto first = tired.find(pair["card_id"].As<i64>());
    const auto second = tired.find(pair["coupling_card_id"].As<i64>());
    // Both have to be tired; if several pairs are, the last one found is used.
    if (first != tired.end() && second != tired.end()) one = first->second, other = second->second;
  }
  // Stops the test here, since the commands below would otherwise be sent with 0 for a hero.
  ASSERT_NE(one, 0);
  // The rest is begun and ended by commands alone, so that the screen is tried just on the return.
  // Room 3 here is rooms[2] below.
  Call(Commands::Facility::StartSoulRecovery(3, std::to_string(one), std::to_string(other),
                                             JsonDictionary::Of({})));
  Call(Commands::Facility::SkipWaitSoulRecovery(3, 0));
  Open("PavilionView");
  Settle();
  Tap("rooms[2].roomButton");
  WaitUntil([&] { return Top() == "DailyTalkView"; });
}

// The countdown's end is told, and then the room waits for the player.
TEST_F(PavilionViewTest, CountsDown) {
  EnterRoom(0);
  EXPECT_EQ(Action(), "時間短縮");
  // 40 minutes, which outlasts the thirty-odd that this room shows at the start.
  time.Advance(2400);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "回復完了"; });
}

// An offer to wake somebody ends with his rest, unpaid.
TEST_F(PavilionViewTest, AnOfferEndsWithTheRest) {
  EnterRoom(0);
  const i64 before = Magic();
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  // The rest ends while the offer lies on top. Closing the message has to take the offer away as
  // well and lead back to the room.
  time.Advance(2400);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "回復完了"; });
  EXPECT_EQ(Magic(), before);
}

// Whoever comes back finds the room as it is now, and its sleepers awake.
TEST_F(PavilionViewTest, ComesBackToTheRoomAsItIs) {
  EnterRoom(0);
  // The time passes while the game is paused, so no countdown runs out before its eyes. On return
  // the room has to be asked for anew, and the rest is then completed without a tap on its button.
  platform::Frame::Pause(true);
  time.Advance(2400);
  platform::Frame::Pause(false);
  WaitUntil([&] { return Top() == "MessageBoxView"; });
  Settle();
  Tap("closeButton");
  WaitUntil([&] { return RoomOf(0).roomStatus == 0; });
}

// With both beds taken, whoever is pressed waits for a bed; a bed that is pressed waits for a hero.
TEST_F(PavilionViewTest, HeroesChangeTheirBeds) {
  EnterRoom(2);
  ChooseHeroes(2);
  // The soul texts stand for the two heroes, which works as long as those chosen show different
  // ones.
  const auto lying = [&] { return std::pair(Text("beds[0].soulText"), Text("beds[1].soulText")); };
  const auto press = [&](const std::string& what) {
    Tap(what);
    Wait(0.5);
  };
  // Call the first two A and B, the third C and the fourth D. The beds then go from A, B to A, C,
  // after the exchange to C, A, then to D, A, and after the removal and the move to A and an empty
  // one.
  const std::pair<std::string, std::string> first = lying();
  // Both beds are taken, so this hero is merely marked until a bed is pressed.
  press("scrollPager.cardPrefab[4].card");
  EXPECT_EQ(lying(), first);
  TakePicture("pavilion_waiting");
  press("beds[1].bedCardButton");
  const std::pair<std::string, std::string> second = lying();
  EXPECT_EQ(second.first, first.first);
  EXPECT_NE(second.second, first.second);
  press("beds[0].bedCardButton");
  press("beds[1].bedCardButton");
  EXPECT_EQ(lying(), std::pair(second.second, second.first));
  // The other way round: the bed is marked first and the next hero pressed takes it.
  press("beds[0].bedCardButton");
  press("scrollPager.cardPrefab[5].card");
  EXPECT_NE(lying().first, second.second);
  EXPECT_EQ(lying().second, second.first);
  press("beds[0].removeButton");
  EXPECT_FALSE(IsShown("beds[0].removeButton"));
  press("beds[1].bedCardButton");
  press("beds[0].bedCardButton");  // which is free
  TakePicture("pavilion_moved");
  EXPECT_EQ(lying().first, second.first);
  EXPECT_FALSE(IsShown("beds[1].removeButton"));
}

// The guide's pupil is asked like anybody, and pays nothing. Each answer leads the guide on.
TEST_F(PavilionViewTest, TeachesForNothing) {
  const Ref<TutorialService> guide = TutorialService::Instance();
  EnterRoom(0);
  // The script waits, asks for two clicks and waits again. ResumeTutorial leaves the first wait,
  // the two taps below answer the clicks, and the second ResumeTutorial leaves the last wait and
  // ends the guide. The clicks cover the whole layout of 1024 by 576, so they fit whichever button
  // is tapped.
  server.SetAnswer("Tutorial.enter", Json::Deserialize(R"({"body": {"commands": [{"command_type": "waiting"},
      {"command_type": "click", "x": 0, "y": 0, "width": 1024, "height": 576},
      {"command_type": "click", "x": 0, "y": 0, "width": 1024, "height": 576},
      {"command_type": "waiting"}]}})")
                                         .Dictionary());
  guide->TutorialStart(12);
  // Gives the guide time to fetch its script and reach the first wait; there is nothing to resume
  // before that.
  Wait(0.3);
  guide->ResumeTutorial();
  const i64 before = Magic();
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  Settle();
  EXPECT_EQ(Text("needText"), "0");
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "回復完了"; });
  Settle();
  EXPECT_EQ(Top(), "PavilionManagementPopUp");
  EXPECT_EQ(Magic(), before);
  guide->ResumeTutorial();
  Wait(0.2);
  EXPECT_FALSE(guide->already());
}

// Whom it has put to bed gets up, and a rest has its price again.
TEST_F(PavilionViewTest, NothingOfASkippedLessonIsLeft) {
  // The town's state, the start of the lesson and its completion must all name the same number.
  constexpr int kTown = 6;
  // Has to be set before LogIn, so that the town entered there already has the lesson.
  server.onBegin = [](sandbox::Town& town) { town.state.Set("lesson", kTown); };
  LogIn();
  server.SetAnswer(
      "Tutorial.enter",
      Json::Deserialize(R"({"body": {"commands": [{"command_type": "waiting"}]}})").Dictionary());
  const auto begin = [&] {
    TutorialService::Instance()->TutorialStart(kTown);
    Wait(0.3);
  };
  // The server hears of the end first, so that whatever the client asks for when the guide closes
  // is answered without the lesson.
  const auto skip = [&] {
    Call(Commands::Tutorial::Complete(kTown));
    ModalService::Instance()->CloseTutorial();
  };
  EnterRoom(0);
  begin();
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PayHurryView"; });
  skip();
  // Nobody touches the open offer: it has to close by itself, and the sleeper of this room is
  // gone.
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "回復開始"; });
  Settle();
  begin();
  ChooseHeroes(1);
  // In the lesson a rest costs nothing. After the skip the price returns for the hero already
  // lying there, without another tap on him.
  EXPECT_EQ(Text("resourceTexts[0]"), "0");
  skip();
  WaitUntil([&] { return Text("resourceTexts[0]") != "0"; });
}

// The price is read before the third stock is emptied, so all of it is lacking while the first
// resource still suffices.
TEST_F(PavilionViewTest, BeadsMakeUpForWhatIsShort) {
  EnterRoom(2);
  ChooseHeroes(1);
  const std::string need = Text("resourceTexts[2]");
  UserService::Instance()->resource->resource3 = 0;
  Tap("recoveryButton");
  WaitUntil([&] { return Top() == "PayLackingView"; });
  Settle();
  TakePicture("pavilion_lacking");
  EXPECT_EQ(Text("lackingTexts[0]"), "0");
  EXPECT_EQ(Text("lackingTexts[2]"), need);
  Tap("decisionButton");
  WaitUntil([&] { return Top() == "PavilionManagementPopUp" && Action() == "時間短縮"; });
  // Asked of the server, so the rest has really begun and is not just shown.
  EXPECT_EQ(RoomOf(2).roomStatus, 1);
}

// A hero who was chosen stays so while his room gets another bed, and that one a better blanket.
TEST_F(PavilionViewTest, BuysAndRaisesBeds) {
  // This room begins with one bed; the second has to be released first.
  EnterRoom(3);
  Tap("scrollPager.cardPrefab[0].card");
  Wait(0.5);
  const std::string hero = Text("beds[0].cardNameText");
  EXPECT_TRUE(IsShown("scrollPager.cardPrefab[3].loveFrame")) << "his partner";
  EXPECT_FALSE(IsShown("scrollPager.cardPrefab[2].loveFrame"));
  // Buys one thing and checks its price and result. In between the game pauses and returns while
  // the offer is open: the message that follows must lead back to the same offer, which can still
  // be paid.
  const auto pay = [&](const std::string& button, const std::string& price, const std::string& after) {
    Tap(button);
    WaitUntil([&] { return Top() == "PayMagicView"; });
    Settle();
    EXPECT_EQ(Text("needText"), price);
    platform::Frame::Pause(true);  // all rooms are told anew
    platform::Frame::Pause(false);
    WaitUntil([&] { return Top() == "MessageBoxView"; });
    Settle();
    Tap("closeButton");
    WaitUntil([&] { return Top() == "PayMagicView"; });
    Wait(0.5);
    Tap("decisionButton");
    WaitUntil([&] { return Top() == "PavilionAddCompletionPopUp"; });
    Settle();
    TakePicture("pavilion_beds_" + price);
    EXPECT_EQ(Text("afterBedCountText"), after);
    Tap("closeButton");
    WaitUntil([&] { return Top() == "PavilionManagementPopUp"; });
    Settle();
  };
  pay("beds[1].releaseButton", "100", "2(<color=#7354D2FF>+1</color>)");
  // Only a bed that has been released can be raised.
  EXPECT_TRUE(IsShown("beds[1].bedLvUpButton"));
  const std::string time = Text("restTimeText");
  pay("beds[0].bedLvUpButton", "150", "銀蒲団 Lv.2(<color=#7354D2FF>+1</color>)");
  EXPECT_EQ(Text("beds[0].bedTypeText"), "銀蒲団");
  EXPECT_EQ(Text("beds[0].cardNameText"), hero);
  // Compared as text, which agrees with the order of times while all fields keep their width. The
  // local name hides the fixture's clock.
  EXPECT_LT(Text("restTimeText"), time);
}

}  // namespace

}  // namespace Korvath
