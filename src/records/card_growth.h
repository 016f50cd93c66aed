#pragma once
#include "core/model.h"
#include "records/card.h"

namespace Korvath::Models {

// The lapis lazuli gained by a sale or a synthesis.
struct LapisLazuli : Model {
  explicit LapisLazuli(const JsonDictionary& from = {});
  i64 iconId = in.I64("icon_id");
  i64 nowQuantity = in.I64("now_quantity");
  i64 addQuantity = in.I64("add_quantity");
  std::string color = in.Str("color_code", "default");
};

// What several heroes yield together. Of several colours the last one is seen.
struct LapisLazuliTotal {
  LapisLazuliTotal(const std::vector<Shared<Card>>& cards, Card::LapisLazuli Card::*yield);
  i64 number = 0;
  platform::Color color;
};

// How much a hero's parameters grow.
struct ParameterDiff : Model {
  using Model::Model;
  i64 cardSeqId = in.I64("card_seq_id");
  i64 maxHp = in.I64("max_hp");
  i64 str = in.I64("str");
  i64 inte = in.I64("inte");
  i64 vit = in.I64("vit");
  i64 agi = in.I64("agi");
  i64 pie = in.I64("pie");
  i64 luk = in.I64("luk");
};

// What a class-up would cost and change.
struct ClassUp : Model {
  explicit ClassUp(const JsonDictionary& from = {});
  struct Diff : ParameterDiff {
    using ParameterDiff::ParameterDiff;
    List<Skill> skillList = in.Recs<Skill>("delete_skills", Missing::Empty);
  };

  i64 cost = in.I64("cost");
  i64 classItemId = in.I64("class_item_id");
  i64 classItemIconId = in.I64("class_item_icon_id");
  std::string classItemName = in.Str("class_item_name");
  i64 classItemNeedQuantity = in.I64("class_item_need_quantity");
  i64 classItemQuantity = in.I64("class_item_quantity");
  i64 chaosLawItemId = in.I64("chaos_law_item_id");
  i64 chaosLawItemIconId = in.I64("chaos_law_item_icon_id");
  std::string chaosLawItemName = in.Str("chaos_law_item_name");
  i64 chaosLawItemNeedQuantity = in.I64("chaos_law_item_need_quantity");
  i64 chaosLawItemQuantity = in.I64("chaos_law_item_quantity");
  Shared<Diff> diff = in.Rec<Diff>("diff");
  Shared<Card> simulateCard = in.Rec<Card>("simulate_card");
};

// What a rarity-up would cost and change.
struct RarityUpSimulate : Model {
  static constexpr i32 CheckStatusCanUp = 1;
  static constexpr i32 CheckStatusNoLevel = 2;    // the hero must first reach `needLevel`
  static constexpr i32 CheckStatusNoClassUp = 3;  // a class-up must come first
  static constexpr i32 CheckStatusNoItem = 4;

  explicit RarityUpSimulate(const JsonDictionary& from = {});
  using Diff = ParameterDiff;

  i64 cardId = in.I64("card_id");
  i32 beforeRarity = in.I32("before_rarity");
  i32 afterRarity = in.I32("after_rarity");
  i64 needLevel = in.I64("need_level");
  i64 tribeItemId = in.I64("tribe_item_id");
  i64 tribeItemIconId = in.I64("tribe_item_icon_id");
  std::string tribeItemName = in.Str("tribe_item_name");
  i64 tribeItemNeedQuantity = in.I64("tribe_item_need_quantity");
  i64 tribeItemQuantity = in.I64("tribe_item_quantity");
  i64 rarityUpItemId = in.I64("rarity_up_item_id");
  i64 rarityUpItemIconId = in.I64("rarity_up_item_icon_id");
  std::string rarityUpItemName = in.Str("rarity_up_item_name");
  i64 rarityUpItemNeedQuantity = in.I64("rarity_up_item_need_quantity");
  i64 rarityUpItemQuantity = in.I64("rarity_up_item_quantity");
  i32 checkStatus = in.I32("check_status");
  Shared<Diff> diff = in.Rec<Diff>("diff");
  Shared<Card> simulateCard = in.Rec<Card>("simulate_card");
  List<Skill> skillList = in.Recs<Skill>("add_skills", Missing::Empty);
};

// A hero after others were fed to it.
struct Synthesize : Model {
  explicit Synthesize(const JsonDictionary& from = {});
  struct Diff : ParameterDiff {
    using ParameterDiff::ParameterDiff;
    i64 exp = in.I64("exp");
    i64 level = in.I64("level");
    List<Skill> skillList = in.Recs<Skill>("skills");
  };

  Shared<Diff> diff = in.Rec<Diff>("diff");
  Shared<Card> card = in.Rec<Card>("card");
  Shared<LapisLazuli> lapisLazuli = in.Rec<LapisLazuli>("lapis_lazuli");
};

// A hero that gained experience on a quest or an expedition.
struct GrowthCard : Model {
  struct Diff : Synthesize::Diff {
    using Synthesize::Diff::Diff;
    bool canPromote = in.Flag("can_promote");
    i64 soul = in.I64("soul");
  };

  explicit GrowthCard(const JsonDictionary& from = {});
  Shared<Diff> diff = in.Rec<Diff>("diff");
  Shared<Card> card = in.Rec<Card>("card");
  i64 beforeStartExp = in.I64("before_start_exp");
  i64 beforeExp = in.I64("before_exp");
  i64 beforeNextExp = in.I64("before_next_exp");
};

struct RarityUpSkill : Model {
  using Active = Skill::Active;
  struct Passive : Model {
    using Model::Model;
    i64 passiveSkillId = in.I64("passive_skill_id");
    std::string passiveSkillName = in.Str("passive_skill_name");
    i64 passiveSkillConditionType = in.I64("passive_skill_condition_type");
    std::string passiveSkillDescription = in.Str("passive_skill_description");
    i64 passiveSkillIconId = in.I64("passive_skill_icon_id");
  };

  explicit RarityUpSkill(const JsonDictionary& from = {});
  i64 releaseStatus = in.I64("release_status");
  i64 level = in.I64("level");
  i64 releaseLevel = in.I64("release_level");
  i64 releaseTrustLevel = in.I64("release_trust_level");
  Shared<Active> active = in.Self<Active>(in.I64("active_skill_id") != 0);
  Shared<Passive> passive = in.Self<Passive>(!active && in.I64("passive_skill_id") != 0);
};

}  // namespace Korvath::Models
