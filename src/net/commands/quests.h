/*
 * Describes the requests for quests, expeditions and scenarios. A quest run starts with one of the
 * Enter commands, which carry the quest and the deck; the commands for rounds, battles and
 * finishing carry no quest id, so the request itself does not say which run it means. The caller
 * therefore has to send them in the right order for the run it entered. The structs reuse names
 * such as MainEnter, Next and Finish with different arguments and retry flags, so check the struct
 * before copying a call.
 */
#pragma once
#include "net/commands/command.h"

namespace Korvath::Commands {

struct Quest {
  static constexpr Retryable<void()> AllQuests{"Quest.all_quests"};
  static constexpr Retryable<void()> MainQuests{"Quest.main_quests"};
  static constexpr Retryable<void()> DailyQuests{"Quest.daily_quests"};
  static constexpr Retryable<void()> EventQuests{"Quest.event_quests"};
  static constexpr Retryable<void(i32 questType, i64 partId, i32 count)> OpenQuest{"Quest.open_quest"};
  static constexpr Retryable<void()> GetCardQuestCardsAll{"Quest.get_card_quest_cards_all"};
  static constexpr Retryable<void()> GetCardQuestNeedCardsAll{"Quest.get_card_quest_need_cards_all"};
  static constexpr Retryable<void(i64 cardId)> CardQuests{"Quest.card_quests"};
  // With the decks, or without.
  static RpcCommand GetData(i64 questId, bool deck) {
    // Without decks the flag is left out instead of being sent as false: quest 12 packs [12], and
    // with decks [12, true]. The last true is the retry flag, not an argument.
    return {"Quest.get_data", deck ? JsonCollection::Of({questId, true}) : JsonCollection::Of({questId}),
            true};
  }
  static constexpr Retryable<void()> GetQuestBetStatus{"Quest.get_quest_bet_status"};
  static constexpr Retryable<void()> GetQuestBetNeedMagic{"Quest.get_quest_bet_need_magic"};
  // needMagic is i64 here, but i32 in the Facility commands.
  static constexpr Once<void(i64 needMagic)> QuestBetRecovery{"Quest.quest_bet_recovery"};
  static constexpr Once<void(i64 needMagic)> QuestBetFullRecovery{"Quest.quest_bet_full_recovery"};
  static constexpr Retryable<void()> SpecialChapters{"Quest.special_chapters"};
  static constexpr Retryable<void(i32 specialQuestId)> SpecialStages{"Quest.special_stages"};
  static constexpr Retryable<void()> Labyrinths{"Quest.labyrinths"};
  static constexpr Retryable<void()> HasCharacters{"Quest.has_characters"};
  static constexpr Retryable<void()> Characters{"Quest.characters"};
  static constexpr Retryable<void(i32 cardId)> CharacterStages{"Quest.character_stages"};
  // Has three separate bets between skip and battleSkip, where DailyEnter and EventEnter have one.
  // Seven values are packed by position.
  static constexpr Once<void(i64 questId, i32 deckIndex, bool skip, i32 moneyQuestBet, i32 expQuestBet,
                             i32 boxQuestBet, bool battleSkip)>
      MainEnter{"Quest.main_enter"};
  // Numbers and bools convert into each other without an error. DailyEnter(40, 1, 3, true, false),
  // with the bet and skip swapped, packs [40, 1, true, 1, false].
  static constexpr Once<void(i64 questId, i32 deckIndex, bool skip, i32 questBet, bool battleSkip)>
      DailyEnter{"Quest.daily_enter"};
  static constexpr Once<void(i64 questId, i32 deckIndex, bool skip, i32 questBet, bool battleSkip)>
      EventEnter{"Quest.event_enter"};
  static constexpr Once<void(i64 questId, i32 deckIndex, bool skip)> CardEnter{"Quest.card_enter"};
  // Names the stage by chapter and stage instead of one questId, so the deck index moves to third
  // place; in LabyrinthEnter it is second.
  static constexpr Once<void(i32 chapterId, i32 stageId, i32 deckIndex, bool skip)> SpecialEnter{
      "Quest.special_enter"};
  static constexpr Once<void(i32 labyrinthId, i32 deckIndex, bool skip)> LabyrinthEnter{
      "Quest.labyrinth_enter"};
  static constexpr Once<void(i32 cardId, i32 stageId, i32 deckIndex, bool skip)> CharacterEnter{
      "Quest.character_enter"};
  static constexpr Retryable<void()> HasQuest{"Quest.has_quest"};
  static constexpr Once<void()> Battle{"Quest.battle"};
  static constexpr Once<void()> StartRound{"Quest.start_round"};
  static constexpr Once<void()> EndRound{"Quest.end_round"};
  // May be resent, unlike the round commands around it.
  static constexpr Retryable<void()> Next{"Quest.next"};
  static constexpr Retryable<void(i32 num, bool isRed, Text selectionId)> NextScenario{"Quest.next_scenario"};
  static constexpr Once<void()> Finish{"Quest.finish"};
  static constexpr Once<void()> Retry{"Quest.retry"};
  static constexpr Once<void()> GiveUp{"Quest.give_up"};
  static constexpr Once<void()> Restore{"Quest.restore"};
  static constexpr Once<void(i64 slot, i32 index)> PlayerSkill{"Quest.player_skill"};
  static constexpr Once<void(i32 index)> RecoverVitality{"Quest.recover_vitality"};
  // Takes questId as Text, while the other Enter commands that have a questId use i64.
  static constexpr Once<void(Text questId, i32 deckIndex)> DebugEnter{"Quest.debug_enter"};
  static constexpr Once<void()> TutorialFinish{"Quest.tutorial_finish"};
};

struct Expedition {
  static constexpr Retryable<void()> GetExpeditionList{"Expedition.get_expedition_list"};
  // Takes the same expedition and deck as Depart, so the estimate holds only for that pair; Depart
  // adds needMoney.
  static constexpr Retryable<void(i64 expeditionId, i32 deckIndex)> EstimateProbability{
      "Expedition.estimate_probability"};
  static constexpr Once<void(i64 expeditionId, i32 deckIndex, i64 needMoney)> Depart{"Expedition.depart"};
  static constexpr Once<void(i64 expeditionId, i64 needMoney)> SkipWait{"Expedition.skip_wait"};
  static constexpr Once<void(i64 expeditionId)> ForceReturn{"Expedition.force_return"};
  static constexpr Once<void(i64 expeditionId)> Complete{"Expedition.complete"};
};

// MainEnter, Next and GiveUp are Retryable here, and only Finish is Once; in Quest, GiveUp is Once
// as well.
struct CouplingQuest {
  static constexpr Retryable<void(Text scenarioId)> MainEnter{"CouplingQuest.main_enter"};
  // Carries the number and the selection; Scenario::Next sends the number alone.
  static constexpr Retryable<void(i32 num, Text selectionId)> Next{"CouplingQuest.next"};
  static constexpr Once<void()> Finish{"CouplingQuest.finish"};
  static constexpr Retryable<void()> GiveUp{"CouplingQuest.give_up"};
};

struct DemoBattle {
  static constexpr Retryable<void()> GetScenario{"DemoBattle.get_scenario"};
  static constexpr Retryable<void(i32 number)> GetBattle{"DemoBattle.get_battle"};
  static constexpr Retryable<void()> GetTutorialScenario{"DemoBattle.get_tutorial_scenario"};
  static constexpr Retryable<void(i32 number)> GetTutorialBattle{"DemoBattle.get_tutorial_battle"};
};

// The whole sequence is Once, so after a missing answer none of these requests is marked as one to
// send again.
struct Scenario {
  static constexpr Once<void(Text scenarioId)> MainEnter{"Scenario.main_enter"};
  static constexpr Once<void(i32 num)> Next{"Scenario.next"};
  static constexpr Once<void()> Finish{"Scenario.finish"};
};

struct ScenarioCollection {
  static constexpr Retryable<void()> GetQuestRecords{"ScenarioCollection.get_quest_records"};
  static constexpr Retryable<void(Text partId, i32 type)> GetMainQuestTitle{
      "ScenarioCollection.get_main_quest_title"};
  // Starts from a questId, while Scenario and CouplingQuest start from a scenarioId. Both are
  // Text, so the compiler accepts the wrong one.
  static constexpr Retryable<void(Text questId)> MainEnter{"ScenarioCollection.main_enter"};
  static constexpr Retryable<void(i32 num)> Next{"ScenarioCollection.next"};
  static constexpr Retryable<void()> GetScenarioCollections{"ScenarioCollection.get_scenario_collections"};
  static constexpr Retryable<void()> GetCardQuests{"ScenarioCollection.get_card_quests"};
};

}  // namespace Korvath::Commands
