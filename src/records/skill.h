/*
 * Describes the skills of heroes and the runes in equipment. A skill's row is flat: the common
 * fields and those of its active or passive part lie side by side, and the ids decide which part
 * is made. The rune records stack up by inheritance, each level reading further keys of the same
 * row.
 */
#pragma once
#include "records/elements.h"

namespace Korvath::Models {

// One skill of a hero, either active or passive.
struct Skill : Model {
  explicit Skill(const JsonDictionary& from = {});
  struct Active : Model {
    using Model::Model;
    i64 activeSkillId = in.I64("active_skill_id");
    std::string activeSkillName = in.Str("active_skill_name");
    i64 rangeType = in.I64("range_type");
    i64 activeSkillConditionType = in.I64("active_skill_condition_type");
    i64 skillType = in.I64("skill_type");
    i64 attackType = in.I64("attack_type");
    i64 distanceType = in.I64("distance_type");
    // Equal to attackType in every record, as both read the same key.
    i64 allyType = in.I64("attack_type");  // answers carry no key of its own
    std::string activeSkillDescription = in.Str("active_skill_description");
    i64 activeSkillIconId = in.I64("active_skill_icon_id");
  };

  struct Passive : Elements {
    using Elements::Elements;
    i64 passiveSkillId = in.I64("passive_skill_id");
    std::string passiveSkillName = in.Str("passive_skill_name");
    i64 passiveSkillConditionType = in.I64("passive_skill_condition_type");
    std::string passiveSkillDescription = in.Str("passive_skill_description");
    i64 passiveSkillIconId = in.I64("passive_skill_icon_id");
  };

  i64 skillSeqId = in.I64("skill_seq_id");
  i64 cardSeqId = in.I64("card_seq_id");
  i64 inheritanceType = in.I64("inheritance_type");
  i64 releaseStatus = in.I64("release_status");
  i64 equipStatus = in.I64("equip_status");
  i64 level = in.I64("level");
  i64 releaseLevel = in.I64("release_level");
  i64 releaseTrustLevel = in.I64("release_trust_level");
  i64 releaseJobType = in.I64("release_job_type");
  i64 releaseJobRank = in.I64("release_job_rank");
  i64 releaseType = in.I64("release_type");
  // An id of 0 means that the skill has no active part, and the pointer is then empty.
  Shared<Active> active = in.Self<Active>(in.I64("active_skill_id") != 0);
  // Looks at `active`, so it must stay declared after it, because members are initialised in the
  // order of declaration. A row with active id 5 and passive id 12 gives an active part alone;
  // with 0 and 12 it gives a passive one.
  Shared<Passive> passive = in.Self<Passive>(!active && in.I64("passive_skill_id") != 0);

  // Of whichever part it has.
  std::string Name() const {
    // Gives an empty string when the skill has neither part, so callers need no check of their
    // own.
    return active ? active->activeSkillName : passive ? passive->passiveSkillName : "";
  }
};

// One rune engraved in a piece of equipment.
struct Rune : Model {
  explicit Rune(const JsonDictionary& from = {});
  std::string runeId = in.Str("rune_id", "0");
  std::string runeName = in.Str("rune_name");
  std::string iconId = in.Str("icon_id", "0");
};

// What a set of runes does.
struct RuneEffects : Elements {
  explicit RuneEffects(const JsonDictionary& from = {});
  // The ids are separate members and not a list, so code that goes through a set has to name each
  // of them, up to runeId14.
  i64 runeId1 = in.I64("rune_id1");
  i64 runeId2 = in.I64("rune_id2");
  i64 runeId3 = in.I64("rune_id3");
  i64 runeId4 = in.I64("rune_id4");
  i64 runeId5 = in.I64("rune_id5");
  i64 runeId6 = in.I64("rune_id6");
  i64 runeId7 = in.I64("rune_id7");
  i64 runeId8 = in.I64("rune_id8");
  i64 runeId9 = in.I64("rune_id9");
  i64 runeId10 = in.I64("rune_id10");
  i64 runeId11 = in.I64("rune_id11");
  i64 runeId12 = in.I64("rune_id12");
  i64 runeId13 = in.I64("rune_id13");
  i64 runeId14 = in.I64("rune_id14");
  std::string handName = in.Str("hand_name");
  std::string effectName = in.Str("effect_name");
  i64 maxHp = in.I64("max_hp");
  i64 str = in.I64("str");
  i64 inte = in.I64("inte");
  i64 vit = in.I64("vit");
  i64 pie = in.I64("pie");
  i64 agi = in.I64("agi");
  i64 luk = in.I64("luk");
};

// Adds a description to the effects; the ids, names and values come from the base, which is
// complete before the members here are read.
struct RuneSpecialEffects : RuneEffects {
  explicit RuneSpecialEffects(const JsonDictionary& from = {});
  std::string description = in.Str("description");
  // Copied once during construction from the inherited field. A later change to defenseEarth does
  // not reach it, so code that alters one must set the other too.
  i64 defensEarth = defenseEarth;  // its name on the screens
};

}  // namespace Korvath::Models
