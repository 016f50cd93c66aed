/*
 * Checks the records that accompany a quest or expedition while it runs and when it ends: the
 * shared state, the finish, the jewels, the expeditions and the scenario data. Most tests feed
 * small JSON answers to a constructor or setter and look at the fields, with stress on odd or
 * missing input. The notification tests replace the global notification service with one that
 * records its calls as text. The tab test replaces the global clock as well, and both have to be
 * put back afterwards.
 */
#include <gtest/gtest.h>

#include "platform/outside/notifications.h"
#include "platform/system/clock.h"
#include "platform/system/device.h"
#include "platform/text.h"
#include "records/expedition.h"
#include "records/quest_jewel.h"
#include "records/quest_shared.h"
#include "records/scenario_collection.h"
#include "support/client.h"
#include "support/quiet.h"

namespace Korvath::Models {
namespace {

JsonDictionary Read(const char* text) {
  return Json::Deserialize(text).Dictionary();
}

TEST(QuestShared, BeginsWithTheAnswerToASortie) {
  const Quiet quiet;
  const JsonDictionary answer = Read(R"({"commands": [1, 2], "target": {"x": 1}, "rank_prize": [5],
      "tower_number": 3, "quest_name": "not read"})");
  // The script's arguments go by position: the second is the background and the third the music,
  // while the leading 0 shows up in none of the checked fields.
  const QuestShared shared(answer, true, 4, Json::Deserialize(R"({"args": [0, "forest", "bgm_3"]})"));
  EXPECT_EQ(shared.Commands.Count(), 2u);
  // The target is an object where a list is wanted, so the result is an empty list, not a missing
  // one.
  EXPECT_EQ(shared.questTarget.Count(), 0u);
  EXPECT_FALSE(shared.questTarget.IsNothing());
  EXPECT_EQ(shared.rankPrize.Count(), 1u);
  EXPECT_EQ(shared.TowerNumber, 3);
  // A tower number alone does not make a battle tower; the test below also gives a battle_tower_id
  // and gets true.
  EXPECT_FALSE(shared.IsBattleTower());
  EXPECT_EQ(shared.SpecialEffectDescription, "なし");
  EXPECT_TRUE(shared.Skip);
  EXPECT_EQ(shared.SelectDeckIndex, 4);
  // The title adds nothing to the joined text, since this constructor passes over "quest_name".
  EXPECT_EQ(shared.BackgroundName + shared.BgmName + shared.QuestTitle, "forestbgm_3");
  EXPECT_EQ(shared.Boxes, (std::map<i32, i32>{{1, 0}, {2, 0}, {3, 0}, {4, 0}}));
  EXPECT_EQ(QuestShared(answer, false, 0).BackgroundName, "");
  EXPECT_THROW(QuestShared(Read("{}"), false, 0), std::exception) << "a quest needs its script";
}

TEST(QuestShared, ComesBackFromAnUnfinishedQuest) {
  const Quiet quiet;
  // The outer object holds the state of the battle, and "base" holds the quest's own data,
  // including its name, which is read this time. Numbers and text are both accepted: lose 1 counts
  // as true and tower number "9" becomes 9.
  const QuestShared shared(Read(R"({"is_battle": true, "lose": 1, "battle_count": 2,
      "battle_scenario": {"args": [0, "cave"]}, "base": {"quest_name": "name", "battle_tower_id": 8,
      "tower_number": "9", "skip": true, "target": [1], "special_effect_description": "effect"}})"));
  EXPECT_TRUE(shared.IsBattle && shared.IsLose && shared.Skip && shared.IsBattleTower());
  EXPECT_EQ(shared.BattleGroup, 2);
  EXPECT_EQ(shared.TowerNumber, 9);
  EXPECT_EQ(shared.QuestTitle + shared.BackgroundName + shared.SpecialEffectDescription, "namecaveeffect");
  EXPECT_EQ(shared.questTarget.Count(), 1u);
  // No commands are needed on this way in, while the constructor for a sortie throws without them.
  EXPECT_TRUE(shared.Commands.IsNothing());
  EXPECT_EQ(shared.Raw.GetValue("quest_name", ""), "name");
}

TEST(QuestShared, KeepsSpecialSkillsByPlainSlotNumbers) {
  const Quiet quiet;
  QuestShared shared;
  // Slots lose their underscores, so "_1_0" becomes "10" and meets the plain "10". The earlier
  // value 5 wins over 6, which leaves two entries.
  const JsonDictionary skills = Read(R"({"_1_0": 5, "10": 6, "_2": 0})");
  shared.SetSpecialSkills(skills);
  EXPECT_EQ(shared.SpecialSkills().Count(), 2u);
  EXPECT_EQ(shared.SpecialSkills().GetValue("10", 0), 5) << "the first one stays";
  // The caller's dictionary keeps its own keys, so the renaming must work on a copy.
  EXPECT_TRUE(skills.ContainsKey("_2"));
  // Null clears the skills instead of keeping the old ones.
  shared.SetSpecialSkills(nullptr);
  EXPECT_TRUE(shared.SpecialSkills().IsNothing());
}

TEST(QuestFinish, ReadsColoursByName) {
  const Quiet quiet;
  const QuestFinish finish(Read(R"({"money_color_code": "red", "battle_coin_color_code": "yellow",
      "card_exp_color_code": "green", "battle_flg": 0, "drop_card": {"card_id": 10325001, "drop_message": "m"},
      "next_quest": []})"));
  EXPECT_EQ(finish.moneyColorCode, (platform::Color{1, 0, 0, 1}));
  EXPECT_EQ(finish.battleCoinColorCode, (platform::Color{1, 0.92156863f, 0.015686275f, 1}));
  // The name "green" gives white here, and yellow is not the plain mix of full red and green, so
  // the values must not be rounded.
  EXPECT_EQ(finish.cardExpColorCode, (platform::Color{1, 1, 1, 1}));
  EXPECT_FALSE(finish.battleFlg);
  // Without its key the flag is true; only the 0 above turns it off.
  EXPECT_TRUE(QuestFinish(JsonDictionary::Of({})).battleFlg);
  EXPECT_EQ(finish.dropCard->card->cardId, 10325001);
  // An empty list in place of an object reads as no next quest.
  EXPECT_FALSE(finish.nextQuest);
}

TEST(QuestJewel, UnfoldsItsNumber) {
  const Quiet quiet;
  // The number without its last digit is the count of slots, and the last digit is the status of
  // the last one; the slots before it have status 2. So 31 gives three slots, 2, 2, 1, and 9 gives
  // none. The count stops at eight, which is why the largest number shows only 2s, and a negative
  // number gives no slots.
  const std::pair<const char*, std::vector<i64>> cases[] = {
      {"{}", {}},
      {R"({"quest_bet_status": 9})", {}},
      {R"({"quest_bet_status": 10})", {0}},
      {R"({"quest_bet_status": "31"})", {2, 2, 1}},
      {R"({"quest_bet_status": 80})", {2, 2, 2, 2, 2, 2, 2, 0}},
      {R"({"quest_bet_status": 2147483647})", {2, 2, 2, 2, 2, 2, 2, 2}},
      {R"({"quest_bet_status": -52})", {}},
  };
  for (const auto& [text, expected] : cases) {
    const QuestJewel jewel(Read(text));
    ASSERT_TRUE(jewel.jewels);
    std::vector<i64> statuses;
    for (const auto& slot : jewel.jewels) {
      EXPECT_EQ(slot->position, i64(statuses.size()));
      statuses.push_back(slot->status);
    }
    EXPECT_EQ(statuses, expected) << text;
  }
  QuestJewel jewel;
  // A default-built object has no list at all, whereas one read from "{}" has an empty list.
  EXPECT_FALSE(jewel.jewels);
  jewel.SetRecovery(Read(R"({"recovery_need_magic": 5})"));
  // Null keeps the recovery set before.
  jewel.SetRecovery(nullptr);
  EXPECT_EQ(jewel.recovery->recoveryNeedMagic, 5);
}

// Records notifications instead of sending them; calls refers to the recorder's own list, so it
// shows new entries at once. The service is global, so the destructor must restore the usual one
// or later tests would still meet the recorder.
class NotificationTest : public Client {
 protected:
  ~NotificationTest() override { platform::Notifications::UseUsual(); }
  const Quiet quiet;
  std::vector<std::string>& calls = platform::Notifications::Use<platform::Notifications>().calls;
};

std::string Notice(int id, const char* text, int seconds) {
  return platform::Format("SendAfter({0}, {1}, {2}, {3})", id, platform::device::kProductName, text, seconds);
}

TEST_F(NotificationTest, TellsWhenTheJewelsAreBack) {
  // Each jewel short of eight takes 1800 seconds: none gives 8 * 1800 = 14400, seven give 1800,
  // and a full set cancels the notice.
  for (const i64 jewels : {0, 7, 8}) QuestJewel::LocalNotificationJewel(jewels);
  const char* text = "紫玉が最大個数になりました";
  EXPECT_EQ(calls, (std::vector<std::string>{Notice(0, text, 14400), Notice(0, text, 1800), "Cancel(0)"}));
}

TEST_F(NotificationTest, TellsWhenADeckIsBack) {
  // Only the first and last entries lead to a notice: tab 3 has no rest time, tab 4 has no deck,
  // and tab 5 lies beyond the four tabs.
  const QuestExpedition expedition(Read(R"({"status": [
      {"tab_id": 2, "rest_time": 600, "deck": {"deck_index": 1}}, {"tab_id": 3, "deck": {}},
      {"tab_id": 4, "rest_time": 50}, {"tab_id": 5, "rest_time": 50, "deck": {}},
      {"tab_id": 1, "rest_time": 70, "deck": {"deck_index": 9}}]})"));
  QuestExpedition::LocalNotificationExpeditions(expedition.status);
  // All four ids are cancelled first, so no old notice outlives the new list. The id is 10 plus
  // the tab, and the deck in the text is its index plus one: tab 1 with index 9 gives id 11 and
  // the tenth deck.
  EXPECT_EQ(calls, (std::vector<std::string>{"Cancel(11)", "Cancel(12)", "Cancel(13)", "Cancel(14)",
                                             Notice(12, "第二部隊が遠征を完了しました", 600),
                                             Notice(11, "第十部隊が遠征を完了しました", 70)}));
}

TEST(QuestExpedition, SortsItsOffersIntoTabs) {
  const Quiet quiet;
  platform::VirtualTime time;
  // A status without "complete_at" takes the current time, so the clock is fixed to let both
  // readings agree. The clock is global and time is a local, hence the reset to null at the end.
  platform::Clock::Use(&time);
  QuestExpedition expedition(Read(R"({"expeditions": [{"tab_id": 1}, {"tab_id": 2}, {"tab_id": 5}],
      "status": [{"complete_at": "2016-04-02 10:00:00"}, {}]})"));
  // The offer for tab 5 stays in the full list but goes into none of the four tabs.
  EXPECT_EQ(expedition.expeditions.size(), 3u);
  EXPECT_EQ(expedition.tab1Expeditions.size() + expedition.tab2Expeditions.size(), 2u);
  EXPECT_TRUE(expedition.tab3Expeditions.empty() && expedition.tab4Expeditions.empty());
  EXPECT_EQ(expedition.status[0]->completeAt, platform::DateTime(2016, 4, 2, 10));
  EXPECT_EQ(expedition.status[1]->completeAt, platform::Clock::Now());
  expedition.UpdateStatusList(Json::Deserialize(R"([{"tab_id": 3}])").Collection());
  EXPECT_EQ(expedition.status[0]->tabId, 3);
  // Null empties the status list but leaves a list in place.
  expedition.UpdateStatusList(nullptr);
  EXPECT_TRUE(expedition.status && expedition.status.empty());
  platform::Clock::Use(nullptr);
}

TEST(ScenarioCollection, KeepsTheOrderOfTheAnswer) {
  const Quiet quiet;
  // Part 10 stays ahead of 9, so the order is neither by number nor by text. Part 8 is a number
  // and is dropped, as is stage "x", which is a list. Chapters given as a list count as none, but
  // their part remains.
  const ScenarioCollectionMainQuests quests(Read(R"({"10": {"part_name": "ten", "chapters": {"2": {"stages": {
      "7": {"quest_name": "story"}, "x": []}}}}, "9": {"chapters": [{}]}, "8": 5})"));
  std::string ids;
  for (const auto& [id, part] : quests.parts) ids += id + part->partName + " ";
  EXPECT_EQ(ids, "10ten 9 ");
  const auto stages = quests.parts.Find("10")->chapters.Find("2")->stages;
  EXPECT_EQ(stages.size(), 1u);
  EXPECT_EQ(stages.Find("7")->questName, "story");
  EXPECT_EQ(quests.parts.Find("9")->chapters.size(), 0u);
  EXPECT_FALSE(quests.parts.Find("8"));
}

TEST(ScenarioCommand, TakesItsArgumentsApart) {
  const Quiet quiet;
  // Arguments are taken by position and numbers become text. An object in first place fills the
  // card id and name and leaves the first argument empty, without moving "b" from second place. An
  // object that is not inside a list gives nothing.
  const std::pair<const char*, const char*> cases[] = {
      {R"(["a", 2, "c", "d", 500])", "a,2,c,d,500,,"},
      {R"([{"card_id": 7, "card_name": "n"}, "b"])", ",b,,,,7,n"},
      {R"({"card_id": 7})", ",,,,,,"},
      {"null", ",,,,,,"},
  };
  for (const auto& [text, expected] : cases) {
    const ScenarioCommand command(Json::Deserialize(text));
    EXPECT_EQ(command.arg1 + "," + command.arg2 + "," + command.arg3 + "," + command.arg4 + "," +
                  command.arg5 + "," + command.cardId + "," + command.cardName,
              expected);
  }
}

}  // namespace
}  // namespace Korvath::Models
