#include "contexts/home.h"
#include "net/commands/inventory.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class MailBoxViewTest : public PlayerClient {
 protected:
  MailBoxViewTest() {
    StandIn("HomeView");
    Open("HomeView");
  }
  void OpenBox() {
    Add(std::make_shared<MailBox2ViewContext>());
    Wait(0.5);
  }
  void WaitFor(const std::string& screen) {
    WaitUntil([&] { return Top() == screen; });
    Wait(0.5);
  }
  void Answer(const JsonCollection& mails) {
    server.SetAnswer("MailBox.get_subjects", JsonDictionary::Of({{"body", mails}}));
  }
  static JsonDictionary Present(i64 id) {
    return JsonDictionary::Of(
        {{"mail_id", id}, {"subject", "贈り物"}, {"obtain_type", "money"}, {"obtain_count", 1000}});
  }
  const UserService& User() const { return *UserService::Instance(); }
};

TEST_F(MailBoxViewTest, GivesOneAndThenTheRest) {
  // Set before the restart, so that the town that begins there already holds twelve of the item.
  // They are what leaves no room for the mail further down.
  server.onBegin = [](sandbox::Town& town) { town.GainItem(34100001, 12); };
  server.Restart("");
  OpenBox();
  TakePicture("mails");
  const i64 magic = User().resource->magic, heroes = User().status->cardCount;
  Tap("mails[0].receiveButton");
  WaitFor("MailReceiving2View");
  TakePicture("mail_received");
  Tap("completeButton");
  WaitFor("MailBox2View");
  EXPECT_EQ(User().resource->magic, magic + 100);
  // Place 3 is the fourth, so at most three mails are left on the page after one has been
  // received.
  EXPECT_FALSE(IsShown("mails[3]"));
  Tap("receiveAllButton");
  WaitFor("QuestionView");
  Tap("okButton");
  WaitFor("MailUnreceivingAll2View");  // the player has all the flutes that one can have
  TakePicture("mails_kept");
  Tap("completeButton");
  WaitFor("MailReceivingAll2View");
  TakePicture("mails_received");
  Tap("completeButton");
  WaitFor("MailBox2View");
  EXPECT_EQ(User().status->cardCount, heroes + 1);
  EXPECT_FALSE(IsShown("mails[1]"));
  // Using up one of the twelve makes room, and the mail that was kept back can now be received.
  // After it the box is empty.
  Call(Commands::ItemBox::Use(34100001, 1));
  Tap("mails[0].receiveButton");
  WaitFor("MailReceiving2View");
  Tap("completeButton");
  WaitFor("MailBox2View");
  EXPECT_TRUE(IsShown("noMailText"));
  EXPECT_FALSE(Get<ui::Button>("receiveAllButton")->Reacts());
  Tap("toggles.tabs[1]");
  Wait(0.2);
  TakePicture("mails_old");
  EXPECT_TRUE(IsShown("mails[0].receivedImage"));
}

// An id may be larger than 32 bits. What finds no room stays.
TEST_F(MailBoxViewTest, KeepsWhatFindsNoRoom) {
  // An id cut to 32 bits would come out as 5000000001 - 4294967296 = 705032705. The recorded call
  // is therefore compared with the whole number.
  Answer(JsonCollection::Of({Present(5'000'000'001)}));
  server.SetAnswer(
      "MailBox.open",
      JsonDictionary::Of({{"body", JsonDictionary::Of({{"opened_count", 1}, {"received_count", 0}})}}));
  OpenBox();
  Tap("mails[0].receiveButton");
  WaitFor("MailUnreceiving2View");
  TakePicture("mail_kept");
  EXPECT_TRUE(std::ranges::count(server.calls, "MailBox.open[[5000000001]]"));
  Tap("completeButton");
  WaitFor("MailBox2View");
  EXPECT_TRUE(IsShown("mails[0].receiveButton"));
}

TEST_F(MailBoxViewTest, TurnsItsPagesRoundAndRound) {
  JsonCollection mails = JsonCollection::Of({});
  // Four mails fill a page: 124 pages take 496, and the 125th holds the last two. So places 0 and
  // 1 are filled there and place 2 is not. Turning left from the first page leads to this one, and
  // turning right leads back to the first.
  for (i64 id = 1; id <= 498; ++id) mails.AddObject(Present(id));
  Answer(mails);
  OpenBox();
  Tap("pagerLeft");
  EXPECT_EQ(Text("pageFraction"), "125/125 頁");
  EXPECT_TRUE(IsShown("mails[1]"));
  EXPECT_FALSE(IsShown("mails[2]"));
  Tap("pagerRight");
  EXPECT_EQ(Text("pageFraction"), "1/125 頁");
}

}  // namespace

}  // namespace Korvath
