/*
 * Checks the commands that the Korvath::Commands functions build: their wire name, their JSON
 * arguments and their retryable flag. The big table holds each call twice, as source text and as
 * the RpcCommand it returned, and the loop below it works out the expected name and arguments from
 * the text. WireName supplies the naming rule for that loop and has its own test against literal
 * names. Calls whose arguments differ from what is written, because some are dropped or one comes
 * from the logged-in player, can't be derived from their text and so have separate tests.
 */
#include <gtest/gtest.h>

#include <regex>

#include "net/commands/account.h"
#include "net/commands/application.h"
#include "net/commands/battle_tower.h"
#include "net/commands/birth.h"
#include "net/commands/events.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "net/commands/home.h"
#include "net/commands/inventory.h"
#include "net/commands/quests.h"
#include "net/commands/shop.h"
#include "services/user_service.h"

namespace Korvath::Commands {
namespace {

// One call, and how it is written.
struct Row {
  // The call exactly as spelled in the table, for example Quest::OpenQuest(1, 5000000002, 3). The
  // expected name and arguments are parsed out of this, so its spelling matters.
  std::string text;
  // What that same call returned when the table was built; this is the side under test.
  RpcCommand command;
  // The expected flag, set by the choice of ONCE or AGAIN and compared with command.retryable.
  bool retryable;
};

// The server's name for an operation: an underscore before every inner capital, then small letters.
std::string WireName(const std::string& group, const std::string& operation) {
  // The (?!^) keeps the first capital bare; without it MainEnter would end up as _main_enter. Each
  // remaining capital gets its own underscore, even in a run: GetXYZ becomes Get_X_Y_Z. Digits and
  // underscores already in the name are left alone, so List_ios and ListIos both come out as
  // list_ios.
  std::string name = group + "." + std::regex_replace(operation, std::regex("(?!^)([A-Z])"), "_$1");
  // Starts at the dot, index 5 in Quest.Main_Enter, so the group keeps its capitals and only the
  // operation is lowered. Adding 32 turns an ASCII capital into its small letter; the dot, digits
  // and underscores pass through unchanged.
  std::transform(name.begin() + group.size(), name.end(), name.begin() + group.size(),
                 [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; });
  return name;
}

// Wraps the argument list as one JSON value and serializes it, so a command without arguments
// gives [] and one with a number and a string gives something like [1,"b"]. Comparing text also
// catches type changes: "12" as a string and 12 as a number differ by their quotes.
std::string ArgsOf(const RpcCommand& command) {
  return Json::Serialize(JsonObject(command.args));
}

// The table test takes its expected names from WireName, so the helper itself is pinned here
// against names written out by hand. A change to the rule has to show up in these literals first.
TEST(Commands, TheNamingRuleGivesTheServersNames) {
  EXPECT_EQ(WireName("Quest", "MainEnter"), "Quest.main_enter");
  // A capital straight after a digit is still an inner capital: 1Items becomes 1_items. The
  // underscore before the 1 is already in the operation's name and isn't doubled, because a digit
  // isn't a capital.
  EXPECT_EQ(WireName("ItemBox", "GetGachaGeneration_1ItemsAll"), "ItemBox.get_gacha_generation_1_items_all");
  EXPECT_EQ(WireName("Tutorial", "DrawTutorial_1"), "Tutorial.draw_tutorial_1");
  // Three capitals in a row are split one by one, not kept together as xyz. The digits in the
  // group are untouched.
  EXPECT_EQ(WireName("Event16111701", "GetXYZ"), "Event16111701.get_x_y_z");
}

// clang-format off
#define ONCE(...) Row{#__VA_ARGS__, __VA_ARGS__, false}
// The # turns the call into text before price or anything else is evaluated, while the second use
// really runs it, so text and command can't drift apart. Choose between ONCE and AGAIN by the
// command's actual flag, not by its name: CardBox::GetProfilesAll is ONCE although it reads like a
// query, and CardBox::Equip is AGAIN.
#define AGAIN(...) Row{#__VA_ARGS__, __VA_ARGS__, true}
// clang-format on

// Every command sends what it is given, in that order, under its own name.
TEST(Commands, SendTheirArgumentsUnderTheirNames) {
  // Rows must refer to this variable by the name price, since the loop finds that word in the
  // row's text and puts {"money":7} in its place. Renaming it or changing its content means
  // changing that substitution too.
  const JsonObject price = JsonDictionary::Of({{"money", 7}});
  // Values are picked to expose mistakes. Numbers such as 5000000001 don't fit in 32 bits, so a
  // parameter narrowed to an unsigned 32-bit type would send 705032705 instead. Differing values,
  // as in OpenQuest(1, 5000000002, 3), reveal swapped arguments. Write string arguments without
  // spaces, braces or the word price, because the loop rewrites those. A command is checked here
  // only if it has a row.
  const Row rows[] = {
      // clang-format off
      AGAIN(Quest::AllQuests()),
      AGAIN(Quest::MainQuests()),
      AGAIN(Quest::DailyQuests()),
      AGAIN(Quest::EventQuests()),
      AGAIN(Quest::OpenQuest(1, 5000000002, 3)),
      AGAIN(Quest::GetCardQuestCardsAll()),
      AGAIN(Quest::GetCardQuestNeedCardsAll()),
      AGAIN(Quest::CardQuests(5000000001)),
      AGAIN(Quest::GetData(5000000001, true)),
      AGAIN(Quest::GetQuestBetStatus()),
      AGAIN(Quest::GetQuestBetNeedMagic()),
      ONCE(Quest::QuestBetRecovery(5000000001)),
      ONCE(Quest::QuestBetFullRecovery(5000000001)),
      AGAIN(Quest::SpecialChapters()),
      AGAIN(Quest::SpecialStages(1)),
      AGAIN(Quest::Labyrinths()),
      AGAIN(Quest::HasCharacters()),
      AGAIN(Quest::Characters()),
      AGAIN(Quest::CharacterStages(1)),
      ONCE(Quest::MainEnter(5000000001, 2, true, 4, 5, 6, true)),
      ONCE(Quest::DailyEnter(5000000001, 2, true, 4, true)),
      ONCE(Quest::EventEnter(5000000001, 2, true, 4, true)),
      ONCE(Quest::CardEnter(5000000001, 2, true)),
      ONCE(Quest::SpecialEnter(1, 2, 3, false)),
      ONCE(Quest::LabyrinthEnter(1, 2, true)),
      ONCE(Quest::CharacterEnter(1, 2, 3, false)),
      AGAIN(Quest::HasQuest()),
      ONCE(Quest::Battle()),
      ONCE(Quest::StartRound()),
      ONCE(Quest::EndRound()),
      AGAIN(Quest::Next()),
      AGAIN(Quest::NextScenario(1, false, "c")),
      ONCE(Quest::Finish()),
      ONCE(Quest::Retry()),
      ONCE(Quest::GiveUp()),
      ONCE(Quest::Restore()),
      ONCE(Quest::PlayerSkill(5000000001, 2)),
      ONCE(Quest::RecoverVitality(1)),
      ONCE(Quest::DebugEnter("a", 2)),
      ONCE(Quest::TutorialFinish()),
      AGAIN(Expedition::GetExpeditionList()),
      AGAIN(Expedition::EstimateProbability(5000000001, 2)),
      ONCE(Expedition::Depart(5000000001, 2, 5000000003)),
      ONCE(Expedition::SkipWait(5000000001, 5000000002)),
      ONCE(Expedition::ForceReturn(5000000001)),
      ONCE(Expedition::Complete(5000000001)),
      AGAIN(CouplingQuest::MainEnter("a")),
      AGAIN(CouplingQuest::Next(1, "b")),
      ONCE(CouplingQuest::Finish()),
      AGAIN(CouplingQuest::GiveUp()),
      AGAIN(DemoBattle::GetScenario()),
      AGAIN(DemoBattle::GetBattle(1)),
      AGAIN(DemoBattle::GetTutorialScenario()),
      AGAIN(DemoBattle::GetTutorialBattle(1)),
      ONCE(Scenario::MainEnter("a")),
      ONCE(Scenario::Next(1)),
      ONCE(Scenario::Finish()),
      AGAIN(ScenarioCollection::GetQuestRecords()),
      AGAIN(ScenarioCollection::GetMainQuestTitle("a", 2)),
      AGAIN(ScenarioCollection::MainEnter("a")),
      AGAIN(ScenarioCollection::Next(1)),
      AGAIN(ScenarioCollection::GetScenarioCollections()),
      AGAIN(ScenarioCollection::GetCardQuests()),
      AGAIN(General::AppInit()),
      AGAIN(General::Top()),
      AGAIN(General::GetMaintenanceNotification()),
      AGAIN(User::SetUserSettings("a")),
      ONCE(User::SetGuestName("a")),
      AGAIN(User::CheckAvailableNickname("a")),
      AGAIN(Tutorial::Enter(1, "b")),
      ONCE(Tutorial::Complete(1)),
      AGAIN(Tutorial::SetFirstTutorialProgress(1)),
      ONCE(Tutorial::QuestBetFullRecovery()),
      ONCE(Tutorial::DrawTutorial_1(5000000001, 5000000002)),
      AGAIN(Tutorial::DrawTutorial_2(5000000001, 5000000002)),
      ONCE(Tutorial::DecideTutorial_2()),
      AGAIN(Tutorial::GetDischargeList()),
      AGAIN(Tutorial::GetNeedMagic(5000000001)),
      AGAIN(Tutorial::EstimateTimeResource(1, 2, 3, 4)),
      ONCE(Tutorial::StartSoulRecovery(1, "b", "c", price)),
      ONCE(Tutorial::SkipWaitSoulRecovery(1, 2)),
      AGAIN(Tutorial::GetSeeds()),
      ONCE(Tutorial::StartPlant(1, "b", price)),
      ONCE(Tutorial::SkipWaitPlant(1, 2)),
      ONCE(Tutorial::Harvest(1)),
      AGAIN(Tutorial::GetAllRecipes()),
      ONCE(Tutorial::Produce("a")),
      AGAIN(CardBox::GetCardsAll()),
      AGAIN(CardBox::GetNeedCardsAll()),
      AGAIN(CardBox::GetAll()),
      AGAIN(CardBox::GetCouplingCardsList()),
      AGAIN(CardBox::GetCard(5000000001)),
      ONCE(CardBox::GetProfilesAll()),
      ONCE(CardBox::Sale({5000000001, 5000000002})),
      AGAIN(CardBox::Equip(5000000001, 5000000002, 5000000003)),
      AGAIN(CardBox::Unequip(5000000001, 5000000002)),
      AGAIN(CardBox::UnequipAll(5000000001)),
      AGAIN(CardBox::AutoEquip(5000000001)),
      AGAIN(CardBox::Lock({5000000001, 5000000002})),
      AGAIN(CardBox::Unlock({5000000001, 5000000002})),
      AGAIN(CardBox::SetMain(5000000001)),
      ONCE(CardBox::UnsetMain()),
      AGAIN(CardBook::GetCards(1)),
      AGAIN(CardBook::ResetNew(1)),
      AGAIN(CardGift::GetCampaign()),
      AGAIN(CardGift::GetGift()),
      AGAIN(CardGift::GetPrizeTrustLevel(5000000001)),
      ONCE(CardGift::GiveGift(5000000001, 5000000002, 3)),
      AGAIN(CardLove::GetLoveList(1)),
      AGAIN(CardLove::GetLove(5000000001, 5000000002)),
      AGAIN(CardLove::ReceiveLoveBonus()),
      ONCE(CardSecret::GetSecret()),
      AGAIN(Classup::Simulate(5000000001)),
      ONCE(Classup::Excute(5000000001)),
      AGAIN(RarityUp::Simulate(5000000001)),
      ONCE(RarityUp::Excute(5000000001)),
      AGAIN(Synthesis::Simulate(5000000001, {5000000001, 5000000002})),
      ONCE(Synthesis::Synthesize(5000000001, {5000000001, 5000000002})),
      AGAIN(Skill::SetSkill(5000000001, 5000000002)),
      AGAIN(Skill::UnsetSkill(5000000001, 5000000002)),
      AGAIN(Skill::UnsetSkillAll(5000000001)),
      AGAIN(Deck::Get(1)),
      AGAIN(Deck::GetAll()),
      AGAIN(Deck::GetSecretary()),
      AGAIN(Deck::SetLeader(1, 5000000002)),
      ONCE(Deck::SetSecretary(1, "b")),
      AGAIN(Deck::SetSlot(1, 2, 5000000003)),
      ONCE(Deck::UnsetSlot(1, 2)),
      AGAIN(Deck::UnsetAll(1)),
      ONCE(Deck::MoveBetweenDecks(1, 2, 3, 4)),
      AGAIN(Deck::SetStrategy(1, 2)),
      AGAIN(EquipmentBox::GetEquipmentsAtPart(1, false, true)),
      ONCE(EquipmentBox::Sale({1, 2})),
      AGAIN(EquipmentBox::GetAvailableEquipments(5000000001, false)),
      AGAIN(EquipmentBox::GetAvailableEquipmentsAtPartSlot(5000000001, 2)),
      AGAIN(EquipmentBox::GetEquipmentsCount()),
      AGAIN(Facility::EstimateMagic(price)),
      AGAIN(Facility::EstimateSkipMagic(1, 2)),
      AGAIN(Facility::GetMagicPrice("a", 2)),
      AGAIN(Facility::GetBuilding("a")),
      AGAIN(Facility::GetAllBuildings()),
      ONCE(Facility::UpgradeBuilding("a", 2)),
      ONCE(Facility::UpgradeBuildingMagic("a", 2, price, 4)),
      ONCE(Facility::CompleteUpgrade("a")),
      ONCE(Facility::Assign("a", 5000000002, 5000000003)),
      ONCE(Facility::Unassign("a", 5000000002)),
      AGAIN(Facility::UnassignAll("a")),
      ONCE(Facility::ExpandAssign("a", 2)),
      ONCE(Facility::SkipWait("a", 2)),
      ONCE(Facility::StartGuard("a", {5000000001, 5000000002})),
      ONCE(Facility::SkipWaitGuard("a", 2)),
      ONCE(Facility::StopGuard("a")),
      ONCE(Facility::CompleteGuard("a")),
      ONCE(Facility::GetProducts("a")),
      AGAIN(Facility::GetAllRecipes()),
      AGAIN(Facility::GetRunes()),
      AGAIN(Facility::GetRunesResource(5000000001)),
      ONCE(Facility::Produce("a", price)),
      ONCE(Facility::ProduceMagic("a", price, 3)),
      ONCE(Facility::SetRune("a", "b", price)),
      ONCE(Facility::SetRuneMagic("a", "b", price, 4)),
      ONCE(Facility::SetStrategy("a", "b", "c")),
      AGAIN(Facility::GetStrategies()),
      ONCE(Facility::AddStrategy("a")),
      ONCE(Facility::ExpandCardCapacity(1)),
      ONCE(Facility::ExpandDeckCapacity(1)),
      AGAIN(Facility::GetAllPavilionRooms()),
      AGAIN(Facility::EstimateTimeResource(1, 2, 3, 4)),
      ONCE(Facility::AddBed(1, 2)),
      ONCE(Facility::UpgradeBed(1, 2, 3)),
      ONCE(Facility::StartSoulRecovery(1, "b", "c", price)),
      ONCE(Facility::StartSoulRecoveryMagic(1, "b", "c", price, 5)),
      ONCE(Facility::CompleteSoulRecovery(1)),
      ONCE(Facility::SkipWaitSoulRecovery(1, 2)),
      AGAIN(Facility::GetSeedbeds()),
      AGAIN(Facility::GetSeeds()),
      ONCE(Facility::StartPlant(1, "b", price)),
      ONCE(Facility::StartPlantMagic(1, "b", price, 4)),
      ONCE(Facility::Harvest(1)),
      ONCE(Facility::AddSeedbed(1, 2)),
      ONCE(Facility::SkipWaitPlant(1, 2)),
      AGAIN(Palace::GetMapSettings()),
      AGAIN(Palace::GetObjects(true)),
      ONCE(Palace::SetObject(1, "b", 3, 4, true)),
      ONCE(Palace::MoveObject("a", 2, 3, false)),
      ONCE(Palace::UnsetObject("a")),
      AGAIN(Palace::UnsetAllObject(1)),
      ONCE(Palace::OpenRoom(1)),
      AGAIN(Palace::GetRandomInfo()),
      AGAIN(Palace::GetTargetInfo(5000000001, 2)),
      ONCE(Palace::SetPublishingStatus(1)),
      AGAIN(Palace::GetAllTargetUsers()),
      ONCE(Palace::AddFavoriteUser(5000000001, 2)),
      ONCE(Palace::DeleteFavoriteUser(5000000001)),
      ONCE(Palace::AddLike(5000000001, 2)),
      AGAIN(Home::Get(true)),
      AGAIN(History::GetAll()),
      ONCE(LoginBonus::GetUnreadInfo()),
      AGAIN(MailBox::Update()),
      AGAIN(MailBox::GetSummary()),
      AGAIN(MailBox::GetSubjects()),
      ONCE(MailBox::Open({1, 2})),
      AGAIN(Mission::GetAttainsCount()),
      AGAIN(Mission::Update()),
      ONCE(Mission::Confirm({5000000001, 5000000002})),
      ONCE(Mission::Countup(1, 2)),
      AGAIN(Report::GetReports(true)),
      AGAIN(Report::ConfirmReport("a")),
      ONCE(NewsSender::post_session_platform()),
      AGAIN(Orvane::Index("a", "b")),
      ONCE(Poster::Get()),
      ONCE(Gacha::DrawGeneration_1(5000000001, 5000000002, 5000000003, 5000000004)),
      ONCE(Gacha::DrawGeneration_2(5000000001, 5000000002, 5000000003, 5000000004)),
      AGAIN(Gacha::GetGeneration_1()),
      AGAIN(Gacha::GetNeedMagic(5000000001)),
      AGAIN(Gacha::GetPosters()),
      AGAIN(Gacha::GetSelectData()),
      AGAIN(ItemBox::GetMaterialItemsAll(true)),
      AGAIN(ItemBox::GetSupplyItemsAll(true)),
      AGAIN(ItemBox::GetFurnitureItemsAll(true)),
      AGAIN(ItemBox::GetBoosterItemsAll(true)),
      AGAIN(ItemBox::GetGachaGeneration_1ItemsAll(true)),
      AGAIN(ItemBox::GetGachaGeneration_2ItemsAll(true)),
      ONCE(ItemBox::Sale({1, 2}, 2)),
      ONCE(ItemBox::Use(1, 2)),
      ONCE(ItemBox::Use(1, "b", 3)),
      AGAIN(ItemShop::GetAllLineup()),
      AGAIN(ItemShop::GetLineup(1)),
      ONCE(ItemShop::Buy(1, 2, price)),
      ONCE(ItemShop::ResetNews(price)),
      AGAIN(MagicShop::List()),
      ONCE(MagicShop::Finish("a")),
      ONCE(MagicShop::Cancel("a")),
      AGAIN(MagicShop::List_googleplay()),
      ONCE(MagicShop::Finish_googleplay("a", "b", "c", "d", "e", "f")),
      AGAIN(MagicShop::List_ios()),
      ONCE(MagicShop::Finish_ios("a", "b", 3, 4, "e", "f", "g", "h", "i")),
      AGAIN(MagicShop::GetWeekPrizes()),
      ONCE(Age::Set(1)),
      AGAIN(BattleTower::GetInformation()),
      AGAIN(BattleTower::GetCrew()),
      AGAIN(BattleTower::GetCrewsAll()),
      ONCE(BattleTower::SetCrew({5000000001, 5000000002})),
      AGAIN(BattleTower::GetRecommended()),
      AGAIN(BattleTower::GetDeck()),
      AGAIN(BattleTower::SetStrategy(5000000001)),
      AGAIN(BattleTower::SetLeader(1)),
      AGAIN(BattleTower::SetSlot(1, 5000000002)),
      ONCE(BattleTower::UnsetSlot(1, 5000000002)),
      AGAIN(BattleTower::UnsetAll()),
      ONCE(BattleTower::Enter(5000000001)),
      ONCE(BattleTower::Skip()),
      ONCE(BattleTower::Battle()),
      ONCE(BattleTower::StartRound()),
      ONCE(BattleTower::EndRound()),
      ONCE(BattleTower::Finish()),
      ONCE(BattleTower::GiveUp()),
      AGAIN(BattleTower::HasQuest()),
      ONCE(BattleTower::Restore()),
      AGAIN(BattleTower::GetRanking()),
      AGAIN(BattleTower::SetAnonymous(1)),
      AGAIN(BattleTower::GetRankersInfo(5000000001)),
      AGAIN(BattleTower::GetAllLineup()),
      AGAIN(BattleTower::GetLineup(1)),
      ONCE(BattleTower::Buy(1, 2, price)),
      ONCE(BattleTower::ResetNews(price)),
      ONCE(Event::ConfirmPopup()),
      AGAIN(Event::GetQuestBadge()),
      ONCE(Event16072701::Get()),
      ONCE(Event16072701::GetPrize(1)),
      ONCE(Event16092901::IsQuestPeriod()),
      ONCE(Event16092901::GetLineup(1)),
      ONCE(Event16092901::Buy(1, 2, price)),
      ONCE(Event16101301::IsFirstAccess()),
      ONCE(Event16101301::IsQuestPeriod()),
      ONCE(Event16101301::GetEventProgress()),
      ONCE(Event16101301::GetLineup()),
      ONCE(Event16101301::Buy(1, 2, price)),
      ONCE(Event16111701::GetEventData()),
      ONCE(Event16121501::IsQuestPeriod()),
      ONCE(Event16121501::GetLineup(1)),
      ONCE(Event16121501::Buy(1, 2, price)),
      ONCE(Event16122101::IsCompleteMagicQuantity()),
      ONCE(Event16122801::GetEventData()),
      AGAIN(Event16122801::GetAllLineup()),
      ONCE(Event16122801::GetLineup(1)),
      ONCE(Event16122801::Buy(1, 2, price)),
      ONCE(Event16122801::ResetNews(price)),
      ONCE(Event17010101::List()),
      ONCE(Event17010101::Finish("a")),
      ONCE(Event17010101::ListIos()),
      ONCE(Event17010101::FinishIos("a", "b", 3, 4, "e", "f", "g", "h", "i")),
      ONCE(Event17010101::ListGoogleplay()),
      ONCE(Event17010101::FinishGoogleplay("a", "b", "c", "d", "e", "f")),
      ONCE(Event17011901::GetEventData()),
      ONCE(Event17011901::GetAllLineup()),
      ONCE(Event17011901::GetLineup(5000000001)),
      ONCE(Event17011901::Buy(5000000001, 2, price)),
      ONCE(Event17011901::ResetNews(price)),
      ONCE(Event17020801::GetMissions(1)),
      ONCE(Event17020801::GetMainCardMessage()),
      ONCE(Event17020801::GetTrustMaxPrize(5000000001)),
      ONCE(Event17022201::GetPageInfomation()),
      ONCE(Event17022201::Get()),
      ONCE(Event17022201::NameSetting(1)),
      ONCE(Event17022201::Vote(5000000001, 5000000002, 5000000003)),
      ONCE(Event17022201::History()),
      ONCE(Event17022201::VoteResult()),
      ONCE(Event17022802::GetEventData()),
      ONCE(Event17022802::IsQuestPeriod()),
      AGAIN(Event17022802::GetAllLineup()),
      ONCE(Event17022802::GetLineup(1)),
      ONCE(Event17022802::Buy(1, 2, price)),
      ONCE(Event17022802::ResetNews(price)),
      ONCE(Event17031602::GetEventData()),
      ONCE(Event17031602::IsQuestPeriod()),
      AGAIN(Event17032302::GetAllLineup()),
      ONCE(Event17032302::GetLineup(1)),
      ONCE(Event17032302::Buy(1, 2, price)),
      ONCE(Event17032302::ResetNews(price)),
      ONCE(Event17033102::GetEventData()),
      ONCE(Event17033102::GetEventPrizes()),
      ONCE(Event17051102::GetEventData()),
      ONCE(Event17051102::GetEventPrizes()),
      ONCE(Event17053101::GetEventData()),
      ONCE(Event17053101::GetEventPrizes()),
      ONCE(Event17061501::GetEventData()),
      ONCE(Event17061501::GetEventPrizes()),
      // clang-format on
  };
  // Group, operation and the raw argument text. The pattern must cover the whole row, so a call
  // needs exactly one :: qualifier before its operation. The greedy last part runs to the final
  // parenthesis, and it's empty for a call like Quest::Battle().
  const std::regex call(R"((\w+)::(\w+)\((.*)\))");
  for (const Row& row : rows) {
    std::smatch parts;
    // Fatal on purpose of the steps below: without a match there are no parts to build
    // expectations from. It ends the whole test, whereas the EXPECT checks let the remaining rows
    // run.
    ASSERT_TRUE(std::regex_match(row.text, parts, call)) << row.text;
    // Overloads share one name: both ItemBox::Use(1, 2) and ItemBox::Use(1, "b", 3) must give
    // ItemBox.use, and only their arguments tell them apart.
    EXPECT_EQ(row.command.command, WireName(parts[1], parts[2]));
    // Two booleans say nothing about which row failed, hence the call's text in the message.
    EXPECT_EQ(row.command.retryable, row.retryable) << row.text;
    // From here the C++ argument text is turned into JSON. Numbers, true, false and quoted strings
    // are already spelled alike in both; the spaces go because the serialized form has none. An
    // empty argument list becomes [].
    std::string args = "[" + std::regex_replace(parts[3].str(), std::regex(" "), "") + "]";
    // A braced list in C++ is an array in JSON: Synthesis::Simulate(5000000001, {5000000001,
    // 5000000002}) should give [5000000001,[5000000001,5000000002]].
    std::replace(args.begin(), args.end(), '{', '[');
    std::replace(args.begin(), args.end(), '}', ']');
    // This substitution has to follow the brace replacement, or the braces of the price object
    // would be turned into brackets as well. For ItemShop::Buy(1, 2, price) the expected text is
    // [1,2,{"money":7}].
    EXPECT_EQ(ArgsOf(row.command), std::regex_replace(args, std::regex("price"), R"({"money":7})"))
        << row.text;
  }
}

// Here the arguments sent are fewer than those written, or easy to mistake for none, so the
// expected JSON is spelled out by hand.
TEST(Commands, SomeLeaveArgumentsOut) {
  // A false flag is dropped altogether instead of being sent as false; the table covers the true
  // case, which gives [5000000001,true].
  EXPECT_EQ(ArgsOf(Quest::GetData(5, false)), "[5]");
  // Zero counts as no argument for this command, while a real id such as 5000000001 is sent, as
  // the table shows.
  EXPECT_EQ(ArgsOf(Gacha::GetNeedMagic(0)), "[]");
  EXPECT_EQ(ArgsOf(Tutorial::GetNeedMagic(0)), "[]");
  // For Assign it is -1 that means the last argument is left out.
  EXPECT_EQ(ArgsOf(Facility::Assign("1", 2, -1)), R"(["1",2])");
  // Zero is a real value here and must still be sent, unlike in GetNeedMagic.
  EXPECT_EQ(ArgsOf(Facility::Assign("1", 2, 0)), R"(["1",2,0])");
  // An empty list is still one argument, so the result is an array holding an empty array, not [].
  EXPECT_EQ(ArgsOf(MailBox::Open({})), "[[]]");
}

// Gacha::GetDischargeList takes no parameters yet sends one argument, the id of the logged-in
// player. The table would expect [] for such a call, as it does for Tutorial::GetDischargeList, so
// this command is tested alone.
TEST(Commands, DischargesAreThoseOfThePlayer) {
  Object& services = Object::Make("services");
  // The login has to come before the command is built, since the id 12 given here is what the
  // command must carry.
  services.Add<UserService>().Login("12", "session");
  const RpcCommand command = Gacha::GetDischargeList();
  // Name and arguments are joined and checked in one comparison. The id stays a quoted string
  // although it consists of digits.
  EXPECT_EQ(command.command + ArgsOf(command), R"(Gacha.get_discharge_list["12"])");
  EXPECT_TRUE(command.retryable);
  // Reached even when a check above fails, because EXPECT doesn't leave the test. An ASSERT in
  // those places would return early and skip this cleanup, leaving the logged-in service behind.
  services.Destroy();
  Object::FreeDestroyed();
}

}  // namespace
}  // namespace Korvath::Commands
