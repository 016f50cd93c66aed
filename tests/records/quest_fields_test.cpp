/*
 * Pins the JSON key, and where one is given the fallback, behind the plain fields of the battle,
 * quest, expedition and scenario records. Each block chains rows onto Fields for one record and
 * closes with Check. A third argument is either a literal fallback or a Missing value for a list.
 * Fields that are worked out from several keys, such as ranks, flags and colours, have no row
 * here; the quest map and quest run tests look at those. A key or fallback changed in a record has
 * to be changed in its row too.
 */
#include <gtest/gtest.h>

#include "records/battle_unit.h"
#include "records/expedition.h"
#include "records/field_rows.h"
#include "records/quest_finish.h"
#include "records/quest_jewel.h"
#include "records/quest_map.h"
#include "records/quest_shared.h"
#include "records/scenario_collection.h"

namespace Korvath::Models {
namespace {

// clang-format off
TEST(QuestFields, ReadTheirOwnKeys) {
  {
    using R = Unit;
    // The member badStates reads the shorter key "states". These three lists use AlwaysEmpty, the
    // kind that also gives specialEffects of a default-built QuestStage a list, while its targets,
    // marked Empty, are null there.
    Fields<R>()
      (&R::level, "level")(&R::side, "side")(&R::civilian, "civilian")
      (&R::attackAttributeKey, "attack_attribute_key")
      (&R::animations, "animations")(&R::buffs, "buffs", Missing::AlwaysEmpty)
      (&R::debuffs, "debuffs", Missing::AlwaysEmpty)(&R::badStates, "states", Missing::AlwaysEmpty).Check();
  }
  {
    using R = BattleSituationBuffDetail;
    // The fallbacks are text even where they look like numbers, "0" and "1", so a numeric literal
    // would not say the same. The description comes from "icon_description".
    Fields<R>()
      (&R::type, "type", "mdefence")(&R::value, "value", "0")(&R::periodType, "period_type", "round")
      (&R::periodCount, "period_count", "1")(&R::description, "icon_description", "--").Check();
  }
  {
    using R = MonstorCard;
    Fields<R>()
      (&R::iconId, "icon_id").Check();
  }
  {
    using R = QuestPart;
    // Two members read "quest_rest_time" on purpose: questRestTimeView is counted down as time
    // passes, as the festival test shows, so it must start from the same value. The member type
    // reads "open_type", while "quest_type" belongs to questType.
    Fields<R>()
      (&R::partId, "part_id")(&R::partName, "part_name")(&R::questRestTime, "quest_rest_time")
      (&R::questRestTimeView, "quest_rest_time")(&R::questType, "quest_type")(&R::type, "open_type")
      (&R::openLimitCount, "open_limit_count").Check();
  }
  {
    using R = QuestChapter;
    // As in a part, type is the open type. A chapter has no row for a rest time.
    Fields<R>()
      (&R::chapterId, "chapter_id")(&R::partId, "part_id")(&R::chapterName, "chapter_name")
      (&R::type, "open_type")(&R::openLimitCount, "open_limit_count").Check();
  }
  {
    using R = QuestFinish;
    // Several keys differ by one word and are easily swapped: "battle_skip" fills isBattleSkip and
    // "battle_skip_flag" fills battleSkipFlag, while "drop" is the list and "drop_card" a single
    // card. Of the lists, targets and rank prizes use Empty, special effects and event point
    // prizes use AlwaysEmpty, and growth cards have no fallback at all. A missing "is_top" counts
    // as true.
    Fields<R>()
      (&R::partId, "part_id")(&R::chapterId, "chapter_id")(&R::stageId, "stage_id")(&R::questId, "quest_id")
      (&R::cardId, "card_id")(&R::questType, "quest_type")(&R::questName, "quest_name")
      (&R::targetLv, "target_lv")(&R::challengeConditions, "challenge_conditions")
      (&R::moneyQuestBetCount, "money_quest_bet_count")(&R::expQuestBetCount, "exp_quest_bet_count")
      (&R::boxQuestBetCount, "box_quest_bet_count")
      (&R::dailyEventQuestBetCount, "daily_event_quest_bet_count")(&R::isBattleSkip, "battle_skip")
      (&R::halfHpCardId, "half_hp_card_id")(&R::deadCardId, "dead_card_id")(&R::cardExp, "card_exp")
      (&R::cardExpToolTip, "card_exp_tool_tip")(&R::userExp, "user_exp")(&R::money, "money")
      (&R::moneyToolTip, "money_tool_tip")(&R::battleCoin, "battle_coin")
      (&R::battleCoinToolTip, "battle_coin_tool_tip")(&R::growthCardList, "growth_cards")
      (&R::dropList, "drop")(&R::dropCard, "drop_card")(&R::eventGetCard, "event_get_card")
      (&R::targetList, "target", Missing::Empty)(&R::rankPrizeList, "rank_prize", Missing::Empty)
      (&R::userLevel, "user_level")(&R::firstAttained, "first_attained")(&R::nextQuest, "next_quest")
      (&R::needBattleSkipBet, "need_battle_skip_bet")(&R::needDeckLv, "need_deck_lv")
      (&R::battleSkipFlag, "battle_skip_flag")(&R::isTop, "is_top", true)
      (&R::limitTimeQuestId, "limit_time_quest_id")
      (&R::specialEffects, "special_effects", Missing::AlwaysEmpty)
      (&R::eventPointPrizes, "event_point_prizes", Missing::AlwaysEmpty)(&R::deckIndex, "deck_index")
      (&R::popupType, "popup_type").Check();
  }
  {
    using R = QuestFinish::Drop;
    // The key is "tool_tip" here but "tooltip" in the target below, so the two rows can't be
    // copied from each other. A drop without its own values has rarity 1 and the colour "white".
    Fields<R>()
      (&R::displayIndex, "display_index")(&R::rarity, "rarity", 1)(&R::itemId, "item_id")
      (&R::itemName, "item_name")(&R::itemIconId, "item_icon_id")(&R::recipeId, "recipe_id")
      (&R::recipeName, "recipe_name")(&R::acquired, "acquired")(&R::recipeIconId, "recipe_icon_id")
      (&R::quantity, "quantity")(&R::tooltip, "tool_tip")(&R::colorCode, "color_code", "white").Check();
  }
  {
    using R = QuestFinish::Target;
    Fields<R>()
      (&R::targetId, "target_id")(&R::targetDescription, "target_description")
      (&R::targetClear, "target_clear")(&R::tooltip, "tooltip").Check();
  }
  {
    using R = QuestFinish::RankPrize;
    // These ids have no fallback, unlike those in QuestStage::RankPrize, where a missing item,
    // icon, recipe or card id becomes "0". The two records share many keys but not their defaults.
    Fields<R>()
      (&R::itemId, "item_id")(&R::itemName, "item_name")(&R::iconId, "icon_id")(&R::quantity, "quantity")
      (&R::magic, "magic")(&R::money, "money")(&R::battleCoin, "battle_coin")(&R::cardId, "card_id")
      (&R::cardName, "card_name")(&R::rarity, "rarity")(&R::colorType, "color_type")
      (&R::recipeId, "recipe_id")(&R::recipeName, "recipe_name")(&R::rankId, "rank_id")(&R::point, "point")
      (&R::prizeType, "prize_type").Check();
  }
  {
    using R = QuestFinish::UserLevel;
    Fields<R>()
      (&R::diffUserLevel, "diff_user_level")(&R::isResourceLimit, "is_resource_limit").Check();
  }
  {
    using R = DropCard;
    Fields<R>()
      (&R::dropMessage, "drop_message").Check();
  }
  {
    using R = QuestJewel::Recovery;
    // The keys come in two sets of three, one for a recovery and one for a full recovery: what is
    // needed, whether it is at hand, and the "minus" value. Only the word "full" tells the sets
    // apart.
    Fields<R>()
      (&R::recoveryNeedMagic, "recovery_need_magic")
      (&R::isHaveRecoveryNeedMagic, "is_have_recovery_need_magic")
      (&R::minusRecoveryNeedMagic, "minus_recovery_need_magic")
      (&R::fullRecoveryNeedMagic, "full_recovery_need_magic")
      (&R::isHaveFullRecoveryNeedMagic, "is_have_full_recovery_need_magic")
      (&R::minusFullRecoveryNeedMagic, "minus_full_recovery_need_magic").Check();
  }
  {
    using R = QuestExpedition::Status;
    // The time of completion has no row, because without its key it falls back to the clock and
    // not to a constant; the expedition test covers it.
    Fields<R>()
      (&R::expeditionId, "expedition_id", "0")(&R::expeditionName, "expedition_name")(&R::tabId, "tab_id")
      (&R::deck, "deck")(&R::state, "state")(&R::situation, "situation")(&R::needTime, "need_time")
      (&R::restTime, "rest_time").Check();
  }
  {
    using R = ExpeditionModel;
    // The member is spelled discription, the key "description". Both prize lists read singular
    // keys, "great_success_prize" and "success_prize".
    Fields<R>()
      (&R::expeditionId, "expedition_id", "0")(&R::expeditionName, "expedition_name")(&R::badge, "badge")
      (&R::difficulty, "difficulty")(&R::tabId, "tab_id")(&R::needMoney, "need_money")
      (&R::needTime, "need_time")(&R::areaName, "area_name")(&R::mapImage, "map_image", "0")
      (&R::discription, "description")(&R::conditions, "conditions", Missing::Empty)
      (&R::greatSuccessPrizes, "great_success_prize", Missing::Empty)
      (&R::successPrizes, "success_prize", Missing::Empty).Check();
  }
  {
    using R = ExpeditionModel::SuccessPrize;
    // A missing item name becomes the text "0", just like the item and icon ids, so an empty name
    // is not the sign of a prize without an item.
    Fields<R>()
      (&R::displayOrder, "display_order")(&R::resourceNumber, "resource_number")(&R::itemId, "item_id", "0")
      (&R::iconId, "icon_id", "0")(&R::resourceQuantity, "resource_quantity")
      (&R::itemQuantity, "item_quantity")(&R::itemName, "item_name", "0").Check();
  }
  {
    using R = ExpeditionFinish;
    // The member getPrizes reads "prize_item". Growth cards fall back to an empty list here, while
    // the same key in QuestFinish has no fallback.
    Fields<R>()
      (&R::expeditionId, "expedition_id", "0")(&R::expeditionName, "expedition_name")
      (&R::deckIndex, "deck_index")(&R::resultId, "result_id")(&R::playerExp, "player_exp")
      (&R::cardExp, "card_exp")(&R::prizeResource, "prize_resource")(&R::bonusResource, "bonus_resource")
      (&R::getPrizes, "prize_item", Missing::Empty)(&R::userLevel, "user_level")(&R::dropCard, "drop_card")
      (&R::growthCardList, "growth_cards", Missing::Empty)
      (&R::eventPointPrizes, "event_point_prizes", Missing::Empty).Check();
  }
  {
    using R = ExpeditionFinish::Resource;
    Fields<R>()
      (&R::resource1, "resource_1")(&R::resource2, "resource_2")(&R::resource3, "resource_3")
      (&R::resource4, "resource_4").Check();
  }
  {
    using R = ExpeditionFinish::Prize;
    // The quantity is read from "item_quantity", where the prizes of a finished quest use plain
    // "quantity".
    Fields<R>()
      (&R::itemId, "item_id")(&R::itemName, "item_name")(&R::iconId, "icon_id")
      (&R::quantity, "item_quantity").Check();
  }
  {
    using R = ScenarioCollectionMainQuestPart;
    // The nested chapters are left to the scenario collection test, which also checks their order.
    Fields<R>()
      (&R::partName, "part_name").Check();
  }
  {
    using R = ScenarioCollectionMainQuestChapter;
    Fields<R>()
      (&R::chapterName, "chapter_name").Check();
  }
  {
    using R = ScenarioCollectionMainQuestStage;
    // A stage carries the ids and names of its part and chapter itself, so it can be read without
    // looking at the records above it.
    Fields<R>()
      (&R::questId, "quest_id")(&R::partId, "part_id")(&R::chapterId, "chapter_id")(&R::stageId, "stage_id")
      (&R::cardId, "card_id")(&R::questName, "quest_name")(&R::questType, "quest_type")
      (&R::partName, "part_name")(&R::chapterName, "chapter_name").Check();
  }
  {
    using R = QuestStage;
    // The fallbacks lean towards a stage that can be played: without their keys a stage is new,
    // and it, its part and its chapter are opened. The fallback holds for reading only, since a
    // default-built stage is not new. Plum, bamboo and pine fall back to the different positions
    // 1, 3 and 6, so they must not be evened out. The ids mix text fallbacks such as "0" and "1"
    // with none at all.
    Fields<R>()
      (&R::partId, "part_id")(&R::sectionId, "section_id", "0")(&R::chapterId, "chapter_id")
      (&R::stageId, "stage_id")(&R::questId, "quest_id", "0")(&R::questName, "quest_name")
      (&R::description, "description")(&R::isNew, "new", true)(&R::difficulty, "difficulty", 1)
      (&R::areaId, "area_id", "1")(&R::locationId, "location_id", "1")(&R::needCardId, "need_card_id", "0")
      (&R::needCardName, "need_card_name")(&R::canSkip, "can_skip")(&R::targetLv, "target_lv")
      (&R::mapImage, "map_image", "0")(&R::posX, "pos_x")(&R::posY, "pos_y")
      (&R::needQuestBet, "need_quest_bet")(&R::needBattleSkipBet, "need_battle_skip_bet")
      (&R::needDeckLv, "need_deck_lv")(&R::battleSkipFlag, "battle_skip_flag")
      (&R::needResource, "need_resource")(&R::prizeId, "prize_id")(&R::prize, "prize")
      (&R::rareDrops, "rare_drops", Missing::Empty)(&R::plumPosition, "plum_position", 1)
      (&R::bambooPosition, "bamboo_position", 3)(&R::pinePosition, "pine_position", 6)
      (&R::targets, "target", Missing::Empty)(&R::rankPrize, "rank_prize", Missing::Empty)
      (&R::partOpened, "part_opened", true)(&R::chapterOpened, "chapter_opened", true)
      (&R::challengeConditions, "challenge_conditions")(&R::questType, "quest_type")
      (&R::isDisable, "is_disable")(&R::type, "open_type")(&R::openLimitCount, "open_limit_count")
      (&R::opened, "opened", true)(&R::specialEffects, "special_effects", Missing::AlwaysEmpty).Check();
  }
  {
    using R = QuestStage::Resource;
    // Only money has a fallback, and it is the text "0"; the other resources are listed without
    // one.
    Fields<R>()
      (&R::money, "money", "0")(&R::resource1, "resource_1")(&R::resource2, "resource_2")
      (&R::resource3, "resource_3")(&R::resource4, "resource_4")(&R::battleCoin, "battle_coin")
      (&R::magic, "magic").Check();
  }
  {
    using R = QuestStage::Prize;
    Fields<R>()
      (&R::resource, "resource")(&R::prizeId, "prize_id", "0")(&R::rarity, "rarity").Check();
  }
  {
    using R = QuestStage::Drop;
    // Only the keys read as they stand are listed. The kind of a drop, its id, name and icon are
    // chosen between item and recipe keys, which the quest map test checks.
    Fields<R>()
      (&R::displayIndex, "display_index", "0")(&R::questId, "quest_id", "0")(&R::rarity, "rarity").Check();
  }
  {
    using R = QuestStage::Target;
    // The fallback is the text "0", which the count of cleared targets does not include.
    Fields<R>()
      (&R::targetId, "target_id")(&R::targetDescription, "target_description")
      (&R::targetClear, "target_clear", "0").Check();
  }
  {
    using R = QuestStage::RankPrize;
    // Missing ids and a missing recipe name become "0", but the item name and the card name have
    // no such fallback.
    Fields<R>()
      (&R::itemId, "item_id", "0")(&R::prizeType, "prize_type")(&R::itemName, "item_name")
      (&R::iconId, "icon_id", "0")(&R::recipeId, "recipe_id", "0")(&R::quantity, "quantity")
      (&R::magic, "magic")(&R::money, "money")(&R::battleCoin, "battle_coin")(&R::cardId, "card_id", "0")
      (&R::cardName, "card_name")(&R::rarity, "rarity")(&R::colorType, "color_type")(&R::rankId, "rank_id")
      (&R::point, "point")(&R::recipeName, "recipe_name", "0").Check();
  }
  {
    using R = QuestStage::ChallengeConditions;
    // The members are plural, the keys singular: "tribe_id", "job_rank", "job_id" and "card_id"
    // each hold a list. All four fall back to an empty list.
    Fields<R>()
      (&R::troopsPersons, "troops_persons")(&R::tribeIds, "tribe_id", Missing::Empty)
      (&R::jobRanks, "job_rank", Missing::Empty)(&R::jobIds, "job_id", Missing::Empty)
      (&R::cardIds, "card_id", Missing::Empty).Check();
  }
  {
    using R = QuestStage::SpecialEffect;
    // The members begin with capitals, yet their keys follow the usual lower case form.
    Fields<R>()
      (&R::CardId, "card_id")(&R::EffectType, "effect_type").Check();
  }
  {
    using R = QuestExpedition;
    // Both lists are AlwaysEmpty, so code that walks the offers or the status of a new object
    // meets a list and not null.
    Fields<R>()
      (&R::expeditions, "expeditions", Missing::AlwaysEmpty)
      (&R::status, "status", Missing::AlwaysEmpty).Check();
  }
  {
    using R = LoreStage;
    // The members with the prefix lore read keys without it, so "card_id" goes to loreCardId. The
    // part, deck level and special effects of such a stage are not taken from its row, as the
    // quest map test shows.
    Fields<R>()
      (&R::loreCardId, "card_id", "0")(&R::loreCardName, "card_name")(&R::loreJobId, "job_id", "0")
      (&R::loreGeneration, "generation")(&R::loreTribe, "tribe")(&R::rarity, "rarity")
      (&R::colorType, "color_type").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
