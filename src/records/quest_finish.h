/*
 * Holds the result of a quest: what was asked for, what was earned, and what comes next. Each
 * record reads its fields from its own JSON object while it is built, and QuestFinish gathers the
 * smaller ones as lists and shared pointers. No initializer uses another field, so each key is
 * read independently. Color names of the amounts are turned into colors on the way in by ColorOf.
 */
#pragma once
#include "core/model.h"
#include "platform/geometry.h"
#include "records/card_growth.h"
#include "records/event_point_prize.h"
#include "records/quest_stage.h"

namespace Korvath::Models {

// A hero that a quest or an expedition brought.
struct DropCard : Model {
  explicit DropCard(const JsonDictionary& from = {});
  Shared<Card> card = in.Self<Card>(true);
  std::string dropMessage = in.Str("drop_message");
};

// How a quest ended.
struct QuestFinish : Model {
  struct Constants {
    static constexpr i32 QuestTypeMain = 0, QuestTypeWeek = 1, QuestTypeLore = 2, QuestTypeFestival = 3;
    // The kinds run stage, chapter, part twice over: 1 to 3 for continuing and 4 to 6 for no
    // release. A chapter is therefore 2 or 5.
    static constexpr i32 PopupTypeNone = 0, PopupTypeContinueStage = 1, PopupTypeContinueChapter = 2,
                         PopupTypeContinuePart = 3, PopupTypeNoReleaseStage = 4,
                         PopupTypeNoReleaseChapter = 5, PopupTypeNoReleasePart = 6;
  };

  // An item or a recipe.
  struct Drop : Model {
    using Model::Model;
    i64 displayIndex = in.I64("display_index");
    // The second argument is the fallback, so a drop without a rarity counts as 1.
    i64 rarity = in.I64("rarity", 1);
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    i64 itemIconId = in.I64("item_icon_id");
    i64 recipeId = in.I64("recipe_id");
    std::string recipeName = in.Str("recipe_name");
    bool acquired = in.Flag("acquired");
    i64 recipeIconId = in.I64("recipe_icon_id");
    i64 quantity = in.I64("quantity");
    // The key is "tool_tip" here but "tooltip" in Target below; the two are not interchangeable.
    std::string tooltip = in.Str("tool_tip");
    // Stays a name, unlike the colors of QuestFinish, which are converted while reading.
    std::string colorCode = in.Str("color_code", "white");
  };

  struct Target : Model {
    using Model::Model;
    i64 targetId = in.I64("target_id");
    std::string targetDescription = in.Str("target_description");
    std::string tooltip = in.Str("tooltip");
    i64 targetClear = in.I64("target_clear");
  };

  // One record serves all kinds of prize. Every field is read whatever the kind, and `prizeType`
  // tells which kind it is.
  struct RankPrize : Model {
    struct Constants {
      // 0 is a real kind, money, so it cannot be used to mean that there is no prize.
      static constexpr i64 PrizeTypeMoney = 0, PrizeTypeBattleCoin = 1, PrizeTypeMagic = 2, PrizeTypeItem = 3,
                           PrizeTypeEquipments = 4, PrizeTypeCard = 5, PrizeTypeRecipe = 6;
    };

    using Model::Model;
    i64 itemId = in.I64("item_id");
    std::string itemName = in.Str("item_name");
    i64 iconId = in.I64("icon_id");
    i64 quantity = in.I64("quantity");
    i64 magic = in.I64("magic");
    i64 money = in.I64("money");
    i64 battleCoin = in.I64("battle_coin");
    i64 cardId = in.I64("card_id");
    std::string cardName = in.Str("card_name");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
    i64 recipeId = in.I64("recipe_id");
    std::string recipeName = in.Str("recipe_name");
    i64 rankId = in.I64("rank_id");
    i64 point = in.I64("point");
    i64 prizeType = in.I64("prize_type");
  };

  struct UserLevel : Model {
    using Model::Model;
    i64 diffUserLevel = in.I64("diff_user_level");
    bool isResourceLimit = in.Flag("is_resource_limit");
  };

  explicit QuestFinish(const JsonDictionary& from = {});

  i64 partId = in.I64("part_id");
  i64 chapterId = in.I64("chapter_id");
  i64 stageId = in.I64("stage_id");
  i64 questId = in.I64("quest_id");
  i64 cardId = in.I64("card_id");
  i32 questType = in.I32("quest_type");
  std::string questName = in.Str("quest_name");
  i64 targetLv = in.I64("target_lv");
  // The type is borrowed from QuestStage, so a change there alters this answer too.
  Shared<QuestStage::ChallengeConditions> challengeConditions =
      in.Rec<QuestStage::ChallengeConditions>("challenge_conditions", When::Object);
  i64 moneyQuestBetCount = in.I64("money_quest_bet_count");
  i64 expQuestBetCount = in.I64("exp_quest_bet_count");
  i64 boxQuestBetCount = in.I64("box_quest_bet_count");
  // An i32, while the three bet counts above are i64.
  i32 dailyEventQuestBetCount = in.I32("daily_event_quest_bet_count");
  bool isBattleSkip = in.Flag("battle_skip");
  i64 halfHpCardId = in.I64("half_hp_card_id");
  i64 deadCardId = in.I64("dead_card_id");
  i64 cardExp = in.I64("card_exp");
  // ColorOf is static, so it can run here while the object is still being built. "red" becomes {1,
  // 0, 0, 1}, for example.
  platform::Color cardExpColorCode = ColorOf(in.Str("card_exp_color_code"));
  std::string cardExpToolTip = in.Str("card_exp_tool_tip");
  // Of the four amounts here, this one has neither color nor tooltip.
  i64 userExp = in.I64("user_exp");
  i64 money = in.I64("money");
  platform::Color moneyColorCode = ColorOf(in.Str("money_color_code"));
  std::string moneyToolTip = in.Str("money_tool_tip");
  i64 battleCoin = in.I64("battle_coin");
  platform::Color battleCoinColorCode = ColorOf(in.Str("battle_coin_color_code"));
  std::string battleCoinToolTip = in.Str("battle_coin_tool_tip");
  List<GrowthCard> growthCardList = in.Recs<GrowthCard>("growth_cards");
  List<Drop> dropList = in.Recs<Drop>("drop");
  // Two separate heroes of the same type, each under its own key; one does not replace the other.
  Shared<DropCard> dropCard = in.Rec<DropCard>("drop_card", When::Object);
  Shared<DropCard> eventGetCard = in.Rec<DropCard>("event_get_card", When::Object);
  List<Target> targetList = in.Recs<Target>("target", Missing::Empty);
  List<RankPrize> rankPrizeList = in.Recs<RankPrize>("rank_prize", Missing::Empty);
  Shared<UserLevel> userLevel = in.Rec<UserLevel>("user_level", When::Object);
  bool firstAttained = in.Flag("first_attained");
  Shared<QuestStage> nextQuest = in.Rec<QuestStage>("next_quest", When::Object);
  i32 needBattleSkipBet = in.I32("need_battle_skip_bet");
  i32 needDeckLv = in.I32("need_deck_lv");
  bool battleSkipFlag = in.Flag("battle_skip_flag");
  // Goes through IsOneInt, not Flag as `battleSkipFlag` above does, and reads a different key.
  bool battleFlg = in.IsOneInt("battle_flg", 1);
  // The fallback is true here, unlike the other flags, which name none.
  bool isTop = in.Flag("is_top", true);
  i64 limitTimeQuestId = in.I64("limit_time_quest_id");
  List<QuestStage::SpecialEffect> specialEffects =
      in.Recs<QuestStage::SpecialEffect>("special_effects", Missing::AlwaysEmpty);
  List<EventPointPrize> eventPointPrizes =
      in.Recs<EventPointPrize>("event_point_prizes", Missing::AlwaysEmpty);
  i32 deckIndex = in.I32("deck_index");
  i32 popupType = in.I32("popup_type");

 private:
  // Compares exact lowercase names: "Red" is not "red" and gives white.
  static platform::Color ColorOf(std::string_view name);
};

}  // namespace Korvath::Models
