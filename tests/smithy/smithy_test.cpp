#include "contexts/equipment.h"
#include "contexts/shop.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "net/commands/inventory.h"
#include "platform/system/files.h"
#include "platform/ui/button.h"
#include "sandbox/feature.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "support/player_client.h"

namespace Korvath {

namespace {

class SmithyTest : public PlayerClient {
 protected:
  SmithyTest() {
    LoadBundles({"Lwf"});
    for (const char* other : {"HomeView", "FacilityView"}) StandIn(other);
    Open("SmithyView");
    Settle();
  }
  void Arrive(const std::string& view) {
    WaitUntil([&] { return Top() == view; });
    Settle();
    Wait(0.4);
  }
  // Within one frame, where no cover helps.
  void PressTwice(std::string_view button) {
    const Ref<ui::Button> pressed = Get<ui::Button>(button);
    pressed->pressed();
    if (pressed) pressed->pressed();
  }
  int Calls(std::string_view command) const {
    return static_cast<int>(std::ranges::count_if(
        server.calls, [&](const std::string& call) { return call.starts_with(command); }));
  }
  std::size_t Pieces(int part) {
    return Call(Commands::EquipmentBox::GetEquipmentsAtPart(part, false, true)).Collection().Count();
  }
  static const Models::UserResource& Own() { return *UserService::Instance()->resource; }
};

TEST_F(SmithyTest, MakesAPieceAndAnother) {
  TakePicture("smithy");
  Call(Commands::ItemBox::Use(31010001, 1));  // charcoal for one piece
  const auto boosters = [] { return UserService::Instance()->status->effects.Count(); };
  EXPECT_EQ(boosters(), 1u);
  const std::size_t pieces = Pieces(0);
  Tap("smithyButton");
  Arrive("SmithyDevisePopUp");
  TapAt({480, 76});  // the charcoal
  TakePicture("smithy_recipes");
  const i64 plain = std::stoll(Text("performanceField.abilityTexts[1]"));
  Tap("performanceTabs.tabs[3]");
  Wait(0.2);
  TakePicture("smithy_recipes_better");
  EXPECT_GT(std::stoll(Text("performanceField.abilityTexts[1]")), plain);
  const i64 rice = Own().resource1, need = std::stoll(Text("resourceField.resourceTexts[0]"));
  Tap("confirmButton");
  Arrive("SmithyConfirmationPopUp");
  TakePicture("smithy_confirm");
  PressTwice("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  Settle();
  Wait(0.5);
  TakePicture("smithy_forge");
  Arrive("SmithyCompletionPopUp");  // by itself
  Wait(2);
  TakePicture("smithy_made");
  EXPECT_EQ(Own().resource1, rice - need);
  EXPECT_EQ(boosters(), 0u);
  Tap("retryButton");
  Arrive("SmithyConfirmationPopUp");
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  Settle();
  Tap("closeButton");
  Arrive("SmithyCompletionPopUp");
  Tap("closeButton");
  Arrive("SmithyDevisePopUp");
  EXPECT_EQ(Calls("Facility.produce["), 2);
  EXPECT_EQ(Own().resource1, rice - 2 * need);
  EXPECT_EQ(Pieces(0), pieces + 2);
}

// The guide's pupil makes the first piece as a present, also when the lesson ends with the last question.
TEST_F(SmithyTest, TeachesForNothing) {
  server.onBegin = [](sandbox::Town& town) {
    town.state.Set("lesson", 8);
    town.Resources().Set("resource_1", 0);
  };
  LogIn();
  Open("SmithyView");
  Settle();
  server.SetAnswer("Tutorial.enter", Json::Deserialize(R"({"body": {"commands": [{"command_type": "waiting"},
      {"command_type": "click", "x": 0, "y": 0, "width": 1024, "height": 576}]}})")
                                         .Dictionary());
  const Ref<TutorialService> guide = TutorialService::Instance();
  guide->TutorialStart(12);
  Wait(0.3);
  Tap("smithyButton");
  Arrive("SmithyDevisePopUp");
  EXPECT_EQ(Text("resourceField.resourceTexts[0]"), "0");
  Tap("confirmButton");
  Arrive("SmithyConfirmationPopUp");
  guide->ResumeTutorial();
  Wait(0.2);
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  EXPECT_FALSE(guide->already());
  EXPECT_EQ(Calls("Tutorial.produce["), 1);
  EXPECT_EQ(Own().resource1, 0);
}

// The server hears first that the lesson is over.
TEST_F(SmithyTest, StillGivesThePieceToWhoSkipsInTheMomentOfHisYes) {
  server.onBegin = [](sandbox::Town& town) { town.state.Set("lesson", 8); };
  LogIn();
  Open("SmithyView");
  Settle();
  server.SetAnswer(
      "Tutorial.enter",
      Json::Deserialize(R"({"body": {"commands": [{"command_type": "waiting"}]}})").Dictionary());
  TutorialService::Instance()->TutorialStart(8);
  Wait(0.3);
  Tap("smithyButton");
  Arrive("SmithyDevisePopUp");
  Tap("confirmButton");
  Arrive("SmithyConfirmationPopUp");
  platform::All<TutorialWindow>().back()->object.Find("skipButton")->Get<ui::Button>()->pressed();
  Get<ui::Button>("confirmButton")->pressed();
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  EXPECT_EQ(Calls("Tutorial.complete["), 1);
  EXPECT_EQ(Calls("Tutorial.produce["), 1);
}

// Only the lesson lends what a piece is made of. An open question names its price.
TEST_F(SmithyTest, LendsNothingToWhoSkipsTheLesson) {
  server.onBegin = [](sandbox::Town& town) {
    town.state.Set("lesson", 8);
    for (const JsonObject& item : town.List("items")) item.Dictionary().Set("quantity", 0);
  };
  LogIn();
  server.SetAnswer(
      "Tutorial.enter",
      Json::Deserialize(R"({"body": {"commands": [{"command_type": "waiting"}]}})").Dictionary());
  for (const bool isAsked : {false, true}) {
    Open("SmithyView");
    Settle();
    TutorialService::Instance()->TutorialStart(12);
    Wait(0.3);
    Tap("smithyButton");
    Arrive("SmithyDevisePopUp");
    EXPECT_TRUE(Get<ui::Button>("confirmButton")->IsInteractable());
    if (isAsked) {
      Tap("confirmButton");
      Arrive("SmithyConfirmationPopUp");
    }
    ModalService::Instance()->CloseTutorial();
    Wait(0.3);
    EXPECT_EQ(Top(), "SmithyDevisePopUp");
    EXPECT_FALSE(Get<ui::Button>("confirmButton")->IsInteractable());
  }
}

// What is missing of the resources is made up for with beads, at the price that was told.
TEST_F(SmithyTest, PaysForWhatIsMissing) {
  const JsonCollection recipes = Call(Commands::Facility::GetAllRecipes()).Collection();
  recipes.At(0).Dictionary().Set("need_resource_4", Own().resource4 + 200);
  server.SetAnswer("Facility.get_all_recipes", JsonDictionary::Of({{"body", recipes}}));
  Tap("smithyButton");
  Arrive("SmithyDevisePopUp");
  Tap("confirmButton");
  Arrive("SmithyMagicConfirmationPopUp");
  TakePicture("smithy_short");
  EXPECT_EQ(Text("shortageTexts[0]") + " " + Text("shortageTexts[3]"), "0 200");
  const std::string price = Text("needMagicText");
  EXPECT_EQ(Text("afterMagicText"), std::to_string(Own().magic - std::stoll(price)));
  const JsonObject piece =
      Call(Commands::EquipmentBox::GetEquipmentsAtPart(0, false, true)).Collection().At(0);
  server.SetAnswer("Facility.produce_magic", JsonDictionary::Of({{"body", piece}}));
  Tap("confirmButton");
  WaitUntil([&] { return Top() == "SmithyAnimationPopUp"; });
  EXPECT_EQ(Calls("Facility.produce_magic["), 1);
  EXPECT_TRUE(server.calls.back().ends_with("," + price + "]")) << server.calls.back();
}

// Whatever is pressed while a piece is made and engraved: each is paid once, with beads where a resource is
// short, and the piece lies in the storehouse with its rune, also after a restart.
TEST_F(SmithyTest, IsPaidOnceWhateverIsPressed) {
  const auto hammer = [&](const std::string& until) {
    for (int frame = 0; frame < 900 && Top() != until; ++frame) {
      const auto button = Get<ui::Button>("confirmButton");
      for (int press = 0; press < 3; ++press) {
        if (button && button->IsInteractable()) button->pressed();
      }
      NextFrame();
    }
    Arrive(until);
  };
  for (const bool isShort : {false, true}) {
    if (isShort) {
      server.Restart(data.Path());
      const std::string file = data / ("town-" + UserService::Instance()->userId + ".json");
      const std::string kept = *platform::files::Read(file);
      const JsonDictionary town = Json::Deserialize(kept.substr(0, kept.find('\n'))).Dictionary();
      town.GetObject("resources").Dictionary().Set("resource_4", 5);
      ASSERT_TRUE(platform::files::Replace(file, Json::Serialize(JsonObject(town))));
      Pieces(0);
      ASSERT_EQ(Own().resource4, 5);
    }
    server.calls.clear();
    const Models::UserResource before = Own();
    const std::size_t pieces = Pieces(0);
    Tap("smithyButton");
    Arrive("SmithyDevisePopUp");
    hammer("SmithyCompletionPopUp");
    const std::string made = Text("equipmentNameText");
    Tap("closeButton");
    Arrive("SmithyDevisePopUp");
    Tap("closeButton");
    Arrive("SmithyView");
    EXPECT_EQ(Calls("Facility.produce"), 1);
    EXPECT_EQ(Calls("Facility.produce_magic["), isShort);
    EXPECT_EQ(Pieces(0), pieces + 1);
    EXPECT_EQ(Own().resource1, before.resource1 - 81);
    EXPECT_EQ(Own().resource4, isShort ? 0 : before.resource4 - 11);
    EXPECT_EQ(Own().magic < before.magic, isShort);

    // The piece that has just been made lies last.
    const auto newest = [&] {
      const JsonCollection all =
          Call(Commands::EquipmentBox::GetEquipmentsAtPart(0, false, false)).Collection();
      return all.At(all.Count() - 1);
    };
    EXPECT_EQ(newest()["equipment_name"].ToString(), made);
    const i64 money = Own().money, magic = Own().magic;
    Tap("buriendButton");
    Arrive("SmithyEngraveDevisePopUp");
    int place = 0;
    while (Find("listField.buttonPrefab[" + std::to_string(place + 1) + "]")) ++place;
    Tap("listField.buttonPrefab[" + std::to_string(place) + "].iconButton");
    EXPECT_EQ(Text("equipmentNameText"), made);
    Tap("runeSelectButton");
    Arrive("SmithyRuneSelectPopUp");
    hammer("SmithyEngraveCompletionPopUp");
    EXPECT_EQ(Text("equipmentNameText"), made);
    Tap("closeButton");
    Arrive("SmithyEngraveDevisePopUp");
    Tap("closeButton");
    Arrive("SmithyView");
    EXPECT_EQ(Calls("Facility.set_rune"), 1);
    EXPECT_EQ(Calls("Facility.set_rune_magic["), isShort);
    EXPECT_EQ(Own().money, money - 500);
    EXPECT_EQ(Own().magic < magic, isShort);
    server.Restart(data.Path());
    EXPECT_EQ(newest()["runes"].Collection().Count(), 1u);
  }
}

TEST_F(SmithyTest, EngravingSaysWhenItOpens) {
  server.spoil = [](JsonObject& answer) {
    if (const JsonObject now = answer["body"]["current"]; now.IsDictionary())
      now.Dictionary().Set("full_spec_flg", 0);
  };
  Open("SmithyView");
  ui::Hand mouse(ui::Hand::With::Mouse);
  mouse.MoveTo(ui::Hand::MiddleOf(*Find("buriendButton")));
  Wait(0.2);
  EXPECT_TRUE(IsShown("buriendButton.tooltipText"));
  EXPECT_EQ(Text("buriendButton.tooltipText"), "1部2章3話突破で開放");
  TakePicture("smithy_asleep");
}

TEST_F(SmithyTest, EngravesARune) {
  Tap("buriendButton");
  Arrive("SmithyEngraveDevisePopUp");
  TakePicture("smithy_engrave");
  EXPECT_FALSE(Get<ui::Button>("confirmButton")->IsInteractable());
  Tap("runeSelectButton");
  Arrive("SmithyRuneSelectPopUp");
  Tap("scrollPager.buttonPrefab[2].runeButton");
  Wait(0.2);
  TakePicture("smithy_runes");
  const std::string rune = Text("runeNameText");
  Tap("confirmButton");
  Arrive("SmithyEngraveDevisePopUp");
  TakePicture("smithy_engrave_chosen");
  const i64 money = Own().money, price = std::stoll(Text("resourceField.quantityText"));
  Tap("confirmButton");
  Arrive("SmithyEngraveConfirmationPopUp");
  TakePicture("smithy_engrave_confirm");
  PressTwice("confirmButton");
  Arrive("SmithyEngraveCompletionPopUp");
  TakePicture("smithy_engraved");
  const std::string piece = Text("equipmentNameText");
  Tap("closeButton");
  Arrive("SmithyEngraveDevisePopUp");
  EXPECT_FALSE(Get<ui::Button>("confirmButton")->IsInteractable());
  EXPECT_EQ(Own().money, money - price);
  EXPECT_EQ(Calls("Facility.set_rune["), 1);
  bool isThere = false;
  for (const JsonObject& one : Call(Commands::EquipmentBox::GetEquipmentsAtPart(0, true, false)).Collection())
    for (const JsonObject& on : one["runes"].Collection())
      isThere |= one["equipment_name"].ToString() == piece && on["rune_name"].ToString() == rune;
  EXPECT_TRUE(isThere);
}

TEST_F(SmithyTest, ARuneIsShownWhereItWillStand) {
  const JsonCollection pieces =
      Call(Commands::EquipmentBox::GetEquipmentsAtPart(0, true, false)).Collection();
  const JsonObject rune = Call(Commands::Facility::GetRunes())["runes"].Collection().At(0);
  JsonDictionary piece = pieces.At(0).Dictionary();
  piece.Set("slot_count", 3);
  piece.Set("job_id", 0);
  piece.Set("runes", JsonCollection::Of({rune}));
  server.SetAnswer("EquipmentBox.get_equipments_at_part",
                   JsonDictionary::Of({{"body", JsonCollection::Of({piece})}}));
  Tap("buriendButton");
  Arrive("SmithyEngraveDevisePopUp");
  const auto slot = [](int at) { return "runeField.runePrefab[" + std::to_string(at) + "]"; };
  const auto runes = [&] {
    std::string shown;
    for (int at = 0; at < 3; ++at) shown += IsShown(slot(at) + ".runeImage") ? "x" : "-";
    return shown;
  };
  const auto canChoose = [&] { return Get<ui::Button>("runeSelectButton")->IsInteractable(); };
  EXPECT_EQ(runes(), "x--");
  EXPECT_TRUE(canChoose());
  Tap(slot(0) + ".runeButton");
  EXPECT_FALSE(canChoose()) << "it is taken";
  Tap(slot(0) + ".runeButton");
  EXPECT_FALSE(canChoose()) << "nowhere";
  Tap(slot(2) + ".runeButton");
  EXPECT_TRUE(canChoose());
  Tap("runeSelectButton");
  Arrive("SmithyRuneSelectPopUp");
  Tap("confirmButton");
  Arrive("SmithyEngraveDevisePopUp");
  EXPECT_EQ(runes(), "xx-") << "they stand one behind the other";
  TakePicture("smithy_engrave_slots");
  Tap(slot(0) + ".runeButton");
  EXPECT_EQ(runes(), "xx-");
  EXPECT_FALSE(canChoose());
  Tap(slot(2) + ".runeButton");
  Tap("runeSelectButton");
  Arrive("SmithyRuneSelectPopUp");
  Tap("closeButton");
  Arrive("SmithyEngraveDevisePopUp");
  EXPECT_EQ(runes(), "xx-");
  Tap("listField.buttonPrefab[0].iconButton");  // which is the chosen one already
  EXPECT_EQ(runes(), "xx-");
  EXPECT_TRUE(Get<ui::Button>("confirmButton")->IsInteractable());
}

TEST_F(SmithyTest, KeepsAndSellsEquipment) {
  const auto inventory = std::make_shared<InventoryViewContext>();
  inventory->tab = InventoryTabType::Weapon;
  Open(inventory);
  WaitUntil([&] { return static_cast<bool>(ViewService::GetView<ViewBase>("InventoryEquipment")); });
  Settle();
  Wait(0.4);
  const std::size_t pieces = Pieces(0);
  const i64 money = Own().money;
  EXPECT_EQ(Text("equipmentPage.InventoryEquipment.categoryInfoField.count"), std::to_string(pieces));
  Tap("selectAllButton");
  Wait(0.2);
  TakePicture("inventory_equipment");
  const std::string chosen = Get<ui::Button>("selectAllButton")->text;
  Tap("selectAllButton");
  EXPECT_NE(Get<ui::Button>("selectAllButton")->text, chosen);
  EXPECT_FALSE(Get<ui::Button>("saleButton")->IsInteractable());
  Tap("selectAllButton");
  Tap("saleButton");
  Arrive("SaleEquipmentsView");
  const i64 price = std::stoll(Text("price")), count = std::stoll(Text("count"));
  Tap("saleButton");
  Arrive("InventoryView");
  EXPECT_EQ(Own().money, money + price);
  EXPECT_EQ(Text("equipmentPage.InventoryEquipment.categoryInfoField.count"), std::to_string(pieces - count));
  Tap("partTabs.tabs[2]");
  Wait(0.5);
  TakePicture("inventory_accessories");
  EXPECT_EQ(Text("equipmentPage.InventoryEquipment.categoryInfoField.category"), "装飾");
}

// The server takes what there is and beads for the rest, and only at the price that it has told.
TEST(SmithyServerTest, TakesBeadsForWhatIsMissing) {
  sandbox::Town town(sandbox::Town::Begin());
  town.Resources().Set("resource_4", 5);
  const auto ask = [&](const std::string& command, const JsonCollection& args) {
    sandbox::Call call{command, args, town, {}, SANDBOX_ANSWERS};
    return sandbox::Commands::Find(command)(call);
  };
  const auto held = [&](const char* what) { return town.Resources().GetObject(what).As<i64>(); };
  const JsonDictionary price =
      JsonDictionary::Of({{"resource_1", 81}, {"resource_2", 63}, {"resource_3", 45}, {"resource_4", 11}});
  const i64 beads = ask("Facility.estimate_magic", JsonCollection::Of({price}))["need_magic"].As<i64>();
  const i64 magic = held("magic"), rice = held("resource_1");
  EXPECT_THROW(ask("Facility.produce", JsonCollection::Of({"10101101", price})), sandbox::Refused);
  EXPECT_THROW(ask("Facility.produce_magic", JsonCollection::Of({"10101101", price, beads - 1})),
               sandbox::Refused);
  ask("Facility.produce_magic", JsonCollection::Of({"10101101", price, beads}));
  EXPECT_GT(beads, 0);
  EXPECT_EQ(held("magic"), magic - beads);
  EXPECT_EQ(held("resource_1"), rice - 81);
  EXPECT_EQ(held("resource_4"), 0);
}

}  // namespace

}  // namespace Korvath
