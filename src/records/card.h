#pragma once
#include "core/model.h"
#include "platform/geometry.h"
#include "records/equipments.h"
#include "records/skill.h"

namespace Korvath::Models {

// A hero's parameters without equipment.
struct Base : Model {
  explicit Base(const JsonDictionary& from = {});
  i64 attack = in.I64("attack");
  i64 defense = in.I64("defense");
  i64 mattack = in.I64("mattack");
  i64 mdefence = in.I64("mdefence");
  i64 evasion = in.I64("evasion");
  i64 critical = in.I64("critical");
  i64 maxHp = in.I64("max_hp");
  i64 str = in.I64("str");
  i64 inte = in.I64("inte");
  i64 vit = in.I64("vit");
  i64 pie = in.I64("pie");
  i64 agi = in.I64("agi");
  i64 luk = in.I64("luk");
};

// One hero, as any answer describes it.
struct Card : Elements {
  struct Constants {
    static constexpr i64 LocationTypeNon = 0, LocationTypeFormation = 1, LocationTypeAssignSmithy = 2,
                         LocationTypeAssignGarden = 3, LocationTypeOniwabanSmithy = 4,
                         LocationTypeOniwabanGarden = 5, LocationTypeHospital = 6, LocationTypeExpedition = 7,
                         LocationTypeBattleTower = 8;
    static constexpr i32 CardTypeNormal = 0, CardTypeEtc = 2, CardTypeEvilSpirit = 4, CardTypeEnemy = 5,
                         CardTypeBoss = 7, CardTypeSynthesis = 8, CardTypeCollaboration = 9;
    static constexpr i32 ValentineStatusBefore = 1, ValentineStatusNoMax = 2, ValentineStatusAlready = 3,
                         ValentineStatusMax = 4;
    static constexpr i32 RarityUpStatusNoRelease = 0, RarityUpStatusCanUp = 1, RarityUpStatusNoUp = 2;
    static constexpr i32 RerityNone = 0, ReritySilver = 1, RerityGold = 2, RerityMax = 3, RerityBlack = 4;
    static constexpr i32 ColorTypeNone = 0, ColorTypeBlack = 1;
  };

  struct SpecialEffect : Model {
    enum class EffectAreaType : i32 { One = 0, All = 1 };
    static constexpr i32 EffectTypeBattleCoin = 1, EffectTypeExp = 2, EffectTypeMoney = 3,
                         EffectTypeTrust = 4, EffectTypeEvent17033102 = 5, EffectTypeEvent17053101 = 6,
                         EffectTypeEvent17061501 = 7, EffectTypeCure = 8, EffectTypeAddDamage = 9;
    using Model::Model;
    i32 EffectType = in.I32("effect_type");
    i32 EffectRate = in.I32("effect_rate");
    i32 EffectValue = in.I32("effect_value");
    EffectAreaType EffectArea = in.Enum<EffectAreaType>("effect_area");
  };

  // What the hero yields when it is fed to another one or sold.
  struct LapisLazuli {
    static constexpr std::string_view ColorTypeDefault = "default", ColorTypeYellow = "yellow";
    LapisLazuli(const Reader& in, std::string_view numberKey, std::string_view colorKey);
    static platform::Color GetColorCode(std::string_view colorCode);
    i64 Num;
    std::string Color;
  };

  explicit Card(const JsonDictionary& from = {});
  // Reads again. Lists and the base parameters stay when the new dictionary has none.
  void Update(const JsonDictionary& from);

  i64 cardSeqId = in.I64("card_seq_id");
  i64 cardId = in.I64("card_id");
  std::string cardName = in.Str("card_name");
  std::string hush = in.Str("hash");
  std::string imageDir = in.Str("img_dir");
  i64 rarity = in.I64("rarity");
  i64 deckIndex = in.I64("deck_index", -1);
  bool leader = in.Flag("leader");
  bool newFlg = in.Flag("new");
  i64 jobId = in.I64("job_id");  // or else the first digits of `cardId`
  i64 jobRank = in.I64("job_rank");
  i64 jobType = in.I64("job_type");
  i64 law = in.I64("law");
  i64 maxLaw = in.I64("max_law");
  i64 chaos = in.I64("chaos");
  i64 maxChaos = in.I64("max_chaos");
  i64 exp = in.I64("exp");
  i64 startExp = in.I64("start_exp");
  i64 nextExp = in.I64("next_exp");
  i64 level = in.I64("level");
  i64 maxLevel = in.I64("max_level");
  i64 generation = in.I64("generation");
  i64 tribe = in.I64("tribe");
  i64 parentTribe1 = in.I64("parent_tribe1");
  i64 parentTribe2 = in.I64("parent_tribe2");
  i64 soul = in.I64("soul");
  i64 maxSoul = in.I64("max_soul");
  i64 trustLevel = in.I64("trust_level");
  i64 trustExp = in.I64("trust_exp");
  i64 startTrustExp = in.I64("start_trust_exp");
  i64 nextTrustExp = in.I64("next_trust_exp");
  i64 specialSkillId = in.I64("special_skill_id");
  i64 location = in.I64("location");
  bool canPromoto = in.Flag("can_promote");
  i32 canRarityUp = in.I32("can_rarity_up");
  bool isLvMax = in.Flag("is_lv_max");
  i64 attack = in.I64("attack");
  i64 defense = in.I64("defense");
  i64 mattack = in.I64("mattack");
  i64 mdefense = in.I64("mdefense");
  i64 evasion = in.I64("evasion");
  i64 critical = in.I64("critical");
  i64 maxHp = in.I64("max_hp");
  i64 str = in.I64("str");
  i64 inte = in.I64("inte");
  i64 vit = in.I64("vit");
  i64 pie = in.I64("pie");
  i64 agi = in.I64("agi");
  i64 luk = in.I64("luk");
  bool consumable = in.Flag("consumable");
  List<Equipments> equipmentList = in.Recs<Equipments>("equipments");
  List<Skill> skillList = in.Recs<Skill>("skills");
  List<Rune> runesList = in.Recs<Rune>("runes");
  List<RuneEffects> runeEffctsList = in.Recs<RuneEffects>("rune_effects");
  List<RuneSpecialEffects> runeSpecialEffctsList = in.Recs<RuneSpecialEffects>("rune_special_effects");
  Shared<Base> baseParameter = in.Rec<Base>("base");
  bool locked = in.Flag("locked");
  bool mainCard = in.Flag("main_card");
  i64 slot = in.I64("slot");
  std::string synthesisMessage = in.Str("synthesis_message");
  i64 price = in.I64("price");
  LapisLazuli synthesisLapisLazuli{in, "synthesis_lapis_lazuli", "synthesis_lapis_color_code"};
  LapisLazuli saleLapisLazuli{in, "sale_lapis_lazuli", "sale_lapis_color_code"};
  i64 gender = in.Conv<i32>("gender");
  std::string weaponImageId = in.Conv<std::string>("weapon_image_id");
  bool weaponCommonImaged = in.IsOneText("weapon_common_imaged");
  bool provisional = in.Flag("provisional");
  i32 cardType = in.I32("card_type");
  i32 colorType = in.I32("color_type");
  bool rarityUpped = in.Flag("rarity_upped");
  i64 eventTrustLevel = in.I64("event_trust_level");
  i64 eventTrustExp = in.I64("event_trust_exp");
  i64 startEventTrustExp = in.I64("start_event_trust_exp");
  i64 endEventTrustExp = in.I64("end_event_trust_exp");
  i32 valentineStatus = in.I32("valentine_status");
  i32 acquired = in.I32("acquired");
  List<SpecialEffect> specialEffects = in.Recs<SpecialEffect>("special_effects", Missing::Empty);
  i64 hp = in.I64("hp");
  i32 questBadge = in.I32("quest_badge");
};

// A hero of the castle, whose answers say nothing of a rarity-up.
struct BattleTowerCard : Card {
  explicit BattleTowerCard(const JsonDictionary& from = {});
};

struct CardSecret : Model {
  explicit CardSecret(const JsonDictionary& from = {});
  i64 secretId = in.I64("secret_id");
  std::string secretName = in.Str("secret_name");
  i64 secretTermType = in.I64("secret_term_type");
  i64 secretTermValue = in.I64("secret_term_value");
  std::string secretDescription = in.Str("secret_description");
  i64 secretPt = in.I64("secret_pt");
};

}  // namespace Korvath::Models
