#include "contexts/worship.h"
#include "net/commands/account.h"
#include "net/commands/facilities.h"
#include "platform/ui/button.h"
#include "services/error_service.h"
#include "services/user_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class WorshipViewTest : public PlayerClient {
 protected:
  void OpenPalace() {
    StandIn("FacilityView");
    LoadBundles({"Characters/chara_r_s"});
    Open(std::make_shared<WorshipViewContext>());
    Settle();
    Wait(0.5);
  }
  void Arrive(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.5);
  }
  // The middle of a cell, from the lower left corner of the screen.
  static platform::Vec2 Cell(int x, int y) {
    return {static_cast<float>(548 + 36 * (x - y)), static_cast<float>(476 - 19 * (x + y))};
  }
  // "piece x,y" for all that stands in a room, as the server has kept it.
  std::string Room(std::size_t room) {
    const JsonObject all = Call(Commands::Palace::GetMapSettings());
    std::string text;
    for (const char* layer : {"carpets", "furnitures"}) {
      for (const JsonObject& piece : all["room_data"][room][layer].Collection())
        text += piece["icon_id"].ToString() + " " + piece["grid_x"].ToString() + "," +
                piece["grid_y"].ToString() + (piece["reversed"].As<i64>() == 1 ? "r" : "") + "\n";
    }
    return text;
  }
  bool CanPress(std::string_view button) const { return Get<ui::Button>(button)->IsInteractable(); }
  void ChooseFurniture(const std::string& name) {
    Tap("worshipTransition.setFigurineButton");
    Arrive("WorshipListView");
    for (int place = 0; place < 20 && Text("nameText") != name; ++place)
      Tap("scrollPager.itemTemplate[" + std::to_string(place) + "]");
    EXPECT_EQ(Text("nameText"), name);
  }
};

TEST_F(WorshipViewTest, FurnitureIsMovedTurnedAndFoundAgain) {
  OpenPalace();
  TakePicture("worship_room");
  TapAt(Cell(3, 11));  // the drum
  Wait(0.2);
  TakePicture("worship_selected");
  Tap("moveButton");
  EXPECT_TRUE(CanPress("setButton"));
  TapAt(Cell(5, 1));  // the chest stands there
  EXPECT_FALSE(CanPress("setButton"));
  Wait(0.2);
  TakePicture("worship_taken");
  TapAt(Cell(5, 12));
  Tap("reversalButton");
  Wait(0.2);
  TakePicture("worship_moved");
  Tap("setButton");
  Wait(1);
  EXPECT_FALSE(IsShown("setButton"));
  EXPECT_NE(Room(0).find("40010002 5,12r"), std::string::npos) << Room(0);

  Open(std::make_shared<WorshipViewContext>());
  Wait(1);
  TapAt(Cell(5, 12));
  Tap("informationButton");
  Arrive("WorshipDetailPopUp");
  TakePicture("worship_detail");
  EXPECT_EQ(Text("itemNameText"), "祭りの大太鼓");
}

TEST_F(WorshipViewTest, APlaceOutsideTheRoomIsBroughtIn) {
  server.spoil = [](JsonObject& answer) {
    const JsonCollection rooms = answer["body"]["room_data"].Collection();
    if (!rooms.IsNothing())
      rooms.At(0)["furnitures"].Collection().At(0).Dictionary().Set("grid_y",
                                                                    std::numeric_limits<i32>::min());
  };
  OpenPalace();
  EXPECT_EQ(Top(), "WorshipView");
  EXPECT_FALSE(ErrorService::IsShowingError());
}

TEST_F(WorshipViewTest, StockGoesIntoTheRoomAndBack) {
  OpenPalace();
  const std::string before = Room(0);
  ChooseFurniture("赤備えの飾り鎧");
  TakePicture("worship_list");
  Tap("setButton");
  Arrive("WorshipView");
  TapAt(Cell(11, 6));
  Tap("setButton");
  Wait(1);
  EXPECT_EQ(Room(0), before + "40010003 11,6\n");
  TapAt(Cell(11, 6));
  Tap("operation.receiptButton");
  Arrive("WorshipReceiptView");
  TakePicture("worship_receipt");
  Tap("okButton");
  Arrive("WorshipView");
  EXPECT_EQ(Room(0), before);

  Tap("worshipTransition.allReceiptButton");
  Arrive("WorshipReceiptAllView");
  TakePicture("worship_receipt_all");
  Tap("okButton");
  Arrive("WorshipView");
  EXPECT_EQ(Room(0), "");
  EXPECT_FALSE(CanPress("worshipTransition.allReceiptButton"));
  TakePicture("worship_empty");
}

// What stands on another piece is what a touch there means.
TEST_F(WorshipViewTest, CupsLeaveTheirTable) {
  OpenPalace();
  TapAt(Cell(7, 6));
  Tap("moveButton");
  TapAt(Cell(11, 6));
  Tap("setButton");
  Wait(1);
  TapAt(Cell(7, 6));
  Tap("informationButton");
  Arrive("WorshipDetailPopUp");
  EXPECT_EQ(Text("itemNameText"), "紅漆の卓と茶器");
  EXPECT_NE(Room(0).find("40030003 11,6"), std::string::npos);
}

TEST_F(WorshipViewTest, CountsAsManyLikesAsItCanShow) {
  server.spoil = [](JsonObject& answer) {
    const JsonDictionary status = answer["body"]["publishing_status"].Dictionary();
    if (!status.IsNothing()) JsonDictionary(status).Set("be_liked_total", 100'000'000);
  };
  OpenPalace();
  EXPECT_EQ(Text("favoriteCountText"), "99999999+");
  TakePicture("worship_loved");
}

TEST_F(WorshipViewTest, TheMascotWalksAndIsCarried) {
  OpenPalace();
  const auto mascot = [this] { return Find("worshipGrid.mainTemplate[0]"); };
  const auto place = [&] { return mascot()->WorldPosition().Flat() + platform::kPictureSize * 0.5f; };
  const platform::Vec2 before = place();
  Wait(1);
  EXPECT_NE(place(), before);
  hand.Press(place() + platform::Vec2{0, 20});
  NextFrame();
  hand.MoveTo(Cell(9, 6) + platform::Vec2{30, 0});
  NextFrame();
  hand.MoveTo(Cell(9, 7));
  Wait(3);
  TakePicture("worship_carried");
  EXPECT_LT((place() - Cell(9, 7)).Length(), 2);
  hand.Release();
  NextFrame();
  NextFrame();
  EXPECT_LT((place() - Cell(9, 7)).Length(), 4);
}

TEST_F(WorshipViewTest, TheMascotWearsItsOilskin) {
  OpenPalace();
  const auto coat = [this] { return Find("worshipGrid.mainTemplate[0]"); };
  const auto figure = [&] { return coat()->GetBelow<ui::Image>()->sprite; };
  const auto plain = figure();
  Tap("header._headerSp.toolButton");
  Arrive("InventoryView");
  Tap("tabRow.tabs[2]");
  WaitUntil([&] { return IsShown("scrollPager.iconTemplate[0]"); });
  for (int place = 0; place < 16 && Text("itemName") != "かあくんの雨合羽"; ++place)
    Tap("scrollPager.iconTemplate[" + std::to_string(place) + "]");
  Tap("actionButton");
  Arrive("UseSupplyView");
  Tap("useButton");
  Arrive("MessageBoxView");
  Tap("closeButton");
  Arrive("InventoryView");
  Tap("closeButton");
  Arrive("WorshipView");
  TakePicture("worship_oilskin");
  EXPECT_TRUE(figure());
  EXPECT_NE(figure(), plain);
}

// A lifted piece follows the finger; one that walks goes on from where it was put.
TEST_F(WorshipViewTest, AWalkerIsDraggedElsewhere) {
  OpenPalace();
  const Ref<Object> walker = Find("worshipGrid.characterTemplate[0]");
  TapAt(walker->WorldPosition().Flat() + platform::kPictureSize * 0.5f + platform::Vec2{0, 20});
  Tap("moveButton");
  hand.Drag(Cell(9, 9), Cell(4, 8));
  Wait(0.5);
  TakePicture("worship_dragged");
  Tap("setButton");
  Wait(0.2);
  EXPECT_NE(Room(0).find(" 4,8\n"), std::string::npos) << Room(0);
  const platform::Vec2 there = walker->WorldPosition().Flat();
  EXPECT_LT((there + platform::kPictureSize * 0.5f - Cell(4, 8)).Length(), 30);
  Wait(1);
  EXPECT_NE(walker->WorldPosition().Flat(), there);

  TapAt(Cell(5, 1));  // the chest: given up, it stands where it stood
  Tap("moveButton");
  TapAt(Cell(9, 8));
  Tap("stopButton");
  EXPECT_FALSE(IsShown("informationButton"));
  EXPECT_NE(Room(0).find("40010013 5,1"), std::string::npos);
}

// New players are told about it, once.
TEST_F(WorshipViewTest, WelcomesNewPlayers) {
  Call(Commands::User::SetGuestName("灯火"));
  OpenPalace();
  EXPECT_EQ(Top(), "WorshipTutorialView");
  TakePicture("worship_tutorial");
  Tap("closeButton");
  Wait(1);
  EXPECT_TRUE(IsShown("eventBanner"));
  OpenPalace();
  EXPECT_EQ(Top(), "WorshipView");
}

TEST_F(WorshipViewTest, RoomsAreOpenedForBeads) {
  OpenPalace();
  const i64 beads = UserService::Instance()->resource->magic;
  Tap("worshipButtonList.roomButtons[1]");
  Wait(0.5);
  TakePicture("worship_second");
  Tap("worshipButtonList.roomButtons[2]");
  Arrive("WorshipExtensionPopUp");
  TakePicture("worship_extension");
  Tap("decisionButton");
  Arrive("WorshipExpandCompletionPopUp");
  TakePicture("worship_expanded");
  Tap("closeButton");
  Arrive("WorshipView");
  EXPECT_EQ(UserService::Instance()->resource->magic, beads - 100);
  Tap("worshipButtonList.roomButtons[2]");
  EXPECT_TRUE(Get<ui::Button>("worshipButtonList.roomButtons[2]")->isChosen);
}

TEST_F(WorshipViewTest, GuestsLookAndPraiseButChangeNothing) {
  OpenPalace();
  Tap("worshipButtonList.roomButtons[1]");
  const auto sky = [&] { return Get<ui::Image>("backGroundImage")->sprite; };
  const auto ownSky = sky();
  Tap("worshipTransition.visitButton");
  Arrive("WorshipRandomVisitPopUp");
  TakePicture("worship_random_visit");
  Tap("confirmButton");
  Arrive("WorshipView");
  TakePicture("worship_visit");
  EXPECT_EQ(Text("charaNameText"), "雪見障子の小豆");
  EXPECT_NE(sky(), ownSky);
  const i64 coins = UserService::Instance()->resource->battleCoin;
  Tap("goodButton");
  Arrive("WorshipGetItemPopUp");
  TakePicture("worship_thanks");
  Tap("closeButton");
  Arrive("WorshipView");
  EXPECT_EQ(UserService::Instance()->resource->battleCoin, coins + 15);
  EXPECT_FALSE(CanPress("goodButton"));
  EXPECT_EQ(Text("favoriteCountText"), "25806");
  TapAt(Cell(9, 11));
  EXPECT_TRUE(IsShown("informationButton"));
  EXPECT_FALSE(IsShown("moveButton"));
  Tap("returnButton");
  Wait(1);
  EXPECT_TRUE(IsShown("releaseButton"));
  EXPECT_TRUE(Get<ui::Button>("worshipButtonList.roomButtons[1]")->isChosen);
}

TEST_F(WorshipViewTest, RecordsKnowFavouritesAndTheirLimit) {
  OpenPalace();
  Tap("worshipTransition.saveButton");
  Arrive("WorshipRecordPopUp");
  TakePicture("worship_records");
  EXPECT_EQ(Text("favoriteText"), "3/5");
  Tap("scrollPager.frameTemplate[2].visitButton");  // a closed door
  Arrive("WorshipCheckPopUp");
  TakePicture("worship_closed");
  Tap("closeButton");
  Arrive("WorshipRecordPopUp");
  Tap("tabRow.tabs[2]");
  Wait(0.3);
  TakePicture("worship_records_liked");
  Tap("scrollPager.frameTemplate[1].favoriteButton");
  Wait(1);
  Tap("scrollPager.frameTemplate[3].favoriteButton");
  Wait(1);
  EXPECT_EQ(Text("favoriteText"), "5/5");
  Tap("tabRow.tabs[1]");
  Wait(0.3);
  Tap("scrollPager.frameTemplate[1].favoriteButton");
  Arrive("WorshipCheckPopUp");
  EXPECT_EQ(Text("confirmText").find("お気に入り登録をしている独神数が"), 0);
  Tap("closeButton");
  Arrive("WorshipRecordPopUp");
  Tap("scrollPager.frameTemplate[0].visitButton");
  Arrive("WorshipView");
  EXPECT_EQ(Text("charaNameText"), "月見団子");
}

TEST_F(WorshipViewTest, AHiddenPalaceNeitherReceivesNorVisits) {
  OpenPalace();
  Tap("releaseButton");
  Arrive("WorshipCheckPopUp");
  TakePicture("worship_hide");
  Tap("confirmButton");
  Arrive("WorshipView");
  EXPECT_EQ(Get<ui::Button>("releaseButton")->text, "非公開");
  EXPECT_FALSE(CanPress("worshipTransition.visitButton"));
  Tap("worshipTransition.saveButton");
  Arrive("WorshipRecordPopUp");
  const std::string visit = "scrollPager.frameTemplate[0].visitButton";
  EXPECT_EQ(Get<ui::Button>(visit)->text, "非公開");
  ui::Hand mouse(ui::Hand::With::Mouse);
  mouse.MoveTo(ui::Hand::MiddleOf(*Find(visit)));
  Wait(0.2);
  EXPECT_TRUE(IsShown(visit + ".tooltipText"));
  TakePicture("worship_records_hidden");
  Tap("closeButton");
  Arrive("WorshipView");
  Tap("releaseButton");
  Wait(1);
  EXPECT_EQ(Get<ui::Button>("releaseButton")->text, "公開");
  Tap("worshipTransition.viewButton");
  Wait(2);
  TakePicture("worship_preview");
  TapAt({500, 200});
  Wait(2);
  EXPECT_TRUE(CanPress("worshipTransition.visitButton"));
  Tap("returnButton");
  WaitUntil([&] { return Top() == "FacilityView"; });
}

}  // namespace

}  // namespace Korvath
