#pragma once
#include <array>

#include "core/model.h"
#include "records/card.h"

namespace Korvath::Models {

// One stage that a deck can be sent to. Its row also carries the keys of its part and chapter.
struct QuestStage : Model {
  enum class QuestType : i32 { Main = 0, Daily = 1, Card = 2, Event = 3 };

  struct Constants {
    static constexpr i32 TypeTreasureItem = 0, TypeTreasureRecipe = 1, TypeTreasureEquipment = 2;
    static constexpr i32 TypeRearityBronze = 1, TypeRearitySilver = 2, TypeRearityGold = 3,
                         TypeRearityBlack = 4;
    static constexpr i32 EunacquiredItem = 0, AcquiredItem = 1;
    static constexpr i32 TypePrizeMoney = 0, TypePrizeBattleCoin = 1, TypePrizeMagic = 2, TypePrizeItem = 3,
                         TypePrizeEquipment = 4, TypePrizeCard = 5, TypePrizeRecipe = 6;
    static constexpr i32 TypePartCardNormal = 0, TypePartCardManualTime = 1;
    static constexpr std::array<std::string_view, 10> KanjiNumber = {"",   "一", "二", "三", "四",
                                                                     "五", "六", "七", "八", "九"};
  };

  struct Resource : Model {
    using Model::Model;
    std::string money = in.Str("money", "0");
    i64 resource1 = in.I64("resource_1");
    i64 resource2 = in.I64("resource_2");
    i64 resource3 = in.I64("resource_3");
    i64 resource4 = in.I64("resource_4");
    i64 battleCoin = in.I64("battle_coin");
    i64 magic = in.I64("magic");
  };

  struct Prize : Model {
    using Model::Model;
    Shared<Resource> resource = in.Rec<Resource>("resource", When::Object);
    std::string prizeId = in.Str("prize_id", "0");
    std::string rarity = in.Str("rarity");
  };

  // An item or a recipe that the stage may yield.
  struct Drop : Model {
    explicit Drop(const JsonDictionary& from = {});
    std::string displayIndex = in.Str("display_index", "0");
    std::string questId = in.Str("quest_id", "0");
    std::string itemId;
    std::string itemName;
    std::string iconId = in.Str("item_icon_id", "0");
    i32 rarity = in.I32("rarity");
    i32 acquired = 0;  // of recipes
    i32 treasureType = Constants::TypeTreasureItem;
  };

  struct Target : Model {
    using Model::Model;
    bool IsAchieved() const;
    std::string targetId = in.Str("target_id");
    std::string targetDescription = in.Str("target_description");
    std::string targetClear = in.Str("target_clear", "0");
  };

  struct RankPrize : Model {
    using Model::Model;
    std::string itemId = in.Str("item_id", "0");
    i32 prizeType = in.I32("prize_type");
    std::string itemName = in.Str("item_name");
    std::string iconId = in.Str("icon_id", "0");
    std::string recipeId = in.Str("recipe_id", "0");
    std::string recipeName = in.Str("recipe_name", "0");
    i32 quantity = in.I32("quantity");
    i32 magic = in.I32("magic");
    i32 money = in.I32("money");
    i32 battleCoin = in.I32("battle_coin");
    std::string cardId = in.Str("card_id", "0");
    std::string cardName = in.Str("card_name");
    i64 rarity = in.I64("rarity");
    i32 colorType = in.I32("color_type");
    i32 rankId = in.I32("rank_id");
    i32 point = in.I32("point");  // the achieved targets that the rank needs
  };

  // Which decks a challenge stage admits.
  struct ChallengeConditions : Model {
    using Model::Model;
    i32 troopsPersons = in.I32("troops_persons");
    List<i32> tribeIds = in.Items<i32>("tribe_id", Missing::Empty);
    List<i32> jobRanks = in.Items<i32>("job_rank", Missing::Empty);
    List<i32> jobIds = in.Items<i32>("job_id", Missing::Empty);
    List<i32> cardIds = in.Items<i32>("card_id", Missing::Empty);
  };

  // What a certain hero in the deck does on this stage.
  struct SpecialEffect : Card::SpecialEffect {
    using Card::SpecialEffect::SpecialEffect;
    Shared<SpecialEffect> Clone() const { return New<SpecialEffect>(*this); }
    i64 CardId = in.I64("card_id");
  };

  explicit QuestStage(const JsonDictionary& from = {});
  // Finds the rank that the achieved targets give. A new stage has none.
  void DeriveRank();

  i64 partId = in.I64("part_id");
  std::string sectionId = in.Str("section_id", "0");
  i64 chapterId = in.I64("chapter_id");
  i64 stageId = in.I64("stage_id");
  std::string questId = in.Str("quest_id", "0");
  std::string questName = in.Str("quest_name");
  std::string description = in.Str("description");
  bool isNew = in.Flag("new", true);
  i32 difficulty = in.I32("difficulty", 1);
  std::string areaId = in.Str("area_id", "1");
  std::string locationId = in.Str("location_id", "1");
  std::string needCardId = in.Str("need_card_id", "0");
  std::string needCardName = in.Str("need_card_name");
  i32 canSkip = in.I32("can_skip");
  i32 targetLv = in.I32("target_lv");
  std::string mapImage = in.Str("map_image", "0");
  i32 posX = in.I32("pos_x");
  i32 posY = in.I32("pos_y");
  i32 needQuestBet = in.I32("need_quest_bet");
  i32 needBattleSkipBet = in.I32("need_battle_skip_bet");
  i32 needDeckLv = in.I32("need_deck_lv");
  bool battleSkipFlag = in.Flag("battle_skip_flag");
  Shared<Resource> needResource = in.Rec<Resource>("need_resource", When::Object);
  i64 prizeId = in.I64("prize_id");
  Shared<Prize> prize = in.Rec<Prize>("prize", When::Object);
  List<Drop> rareDrops = in.Recs<Drop>("rare_drops", Missing::Empty);
  // Where the three ranks stand on the gauge.
  i32 plumPosition = in.I32("plum_position", 1);
  i32 bambooPosition = in.I32("bamboo_position", 3);
  i32 pinePosition = in.I32("pine_position", 6);
  List<Target> targets = in.Recs<Target>("target", Missing::Empty);
  List<RankPrize> rankPrize = in.Recs<RankPrize>("rank_prize", Missing::Empty);  // the highest rank id first
  i32 rank = -1;  // a position in `rankPrize`, of which 0 is plum, 1 bamboo and 2 pine
  bool partOpened = in.Flag("part_opened", true);
  bool chapterOpened = in.Flag("chapter_opened", true);
  i32 clearCount = 0;  // achieved targets
  Shared<ChallengeConditions> challengeConditions =
      in.Rec<ChallengeConditions>("challenge_conditions", When::Object);
  i32 questType = in.I32("quest_type");
  // The bets of a finished quest, kept for another try.
  i32 moneyQuestBetCount = 0;
  i32 expQuestBetCount = 0;
  i32 boxQuestBetCount = 0;
  bool isBattleSkip = false;
  bool isDisable = in.Flag("is_disable");
  bool scenarioFlg = in.IsOneInt("scenario_flg");  // a story without a battle
  bool isRestTime = false;                         // its part is open for a time only
  bool battleFlg = in.IsOneInt("battle_flg", 1);
  i32 type = in.I32("open_type");
  i32 openLimitCount = in.I32("open_limit_count");
  bool opened = in.Flag("opened", true);
  List<SpecialEffect> specialEffects = in.Recs<SpecialEffect>("special_effects", Missing::AlwaysEmpty);
};

// A stage of the quest that belongs to a hero.
struct LoreStage : QuestStage {
  explicit LoreStage(const JsonDictionary& from = {});
  std::string loreCardId = in.Str("card_id", "0");
  std::string loreCardName = in.Str("card_name");
  std::string loreJobId = in.Str("job_id", "0");
  i32 loreGeneration = in.I32("generation");
  i32 loreTribe = in.I32("tribe");
  i64 rarity = in.I64("rarity");
  i32 colorType = in.I32("color_type");
};

}  // namespace Korvath::Models
