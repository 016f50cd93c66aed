/*
 * Pins the JSON key behind the plain fields of the skill, rune, equipment, card, deck, growth and
 * event prize records. One test goes through a block per record type: the block aliases the type
 * as R, chains rows onto Fields<R>() and ends with Check(). A row pairs a member pointer with its
 * key, and some rows add a third argument, such as -1 for deck_index, where the usual default does
 * not apply. No block uses a variable of another, so their order is free. Renaming a member breaks
 * the build here, while a changed key string still compiles.
 */
#include <gtest/gtest.h>

#include "records/card_box_all.h"
#include "records/card_growth.h"
#include "records/coupling_cards.h"
#include "records/deck.h"
#include "records/event_point_prize.h"
#include "records/event_prize.h"
#include "records/field_rows.h"

namespace Korvath::Models {
namespace {

// One field a line would be five hundred.
// clang-format off
TEST(HeroFields, ReadTheirOwnKeys) {
  {
    using R = Skill;
    // R is visible only inside its own braces, which lets the next block use the name again for
    // another type. Active and Passive are types of their own and get their own blocks below, so a
    // new key must go into the block of the type that holds the member.
    Fields<R>()
      (&R::skillSeqId, "skill_seq_id")(&R::cardSeqId, "card_seq_id")(&R::inheritanceType, "inheritance_type")
      (&R::releaseStatus, "release_status")(&R::equipStatus, "equip_status")(&R::level, "level")
      (&R::releaseLevel, "release_level")(&R::releaseTrustLevel, "release_trust_level")
      (&R::releaseJobType, "release_job_type")(&R::releaseJobRank, "release_job_rank")
      (&R::releaseType, "release_type").Check();
  }
  {
    using R = Skill::Active;
    // RarityUpSkill::Active lists the same nine keys further down but has its own members, so a
    // key that changes for both has to be changed in both blocks.
    Fields<R>()
      (&R::activeSkillId, "active_skill_id")(&R::activeSkillName, "active_skill_name")
      (&R::rangeType, "range_type")(&R::activeSkillConditionType, "active_skill_condition_type")
      (&R::skillType, "skill_type")(&R::attackType, "attack_type")(&R::distanceType, "distance_type")
      (&R::activeSkillDescription, "active_skill_description")
      (&R::activeSkillIconId, "active_skill_icon_id").Check();
  }
  {
    using R = Skill::Passive;
    // The first five keys come back in RarityUpSkill::Passive; the attack and defense keys do not,
    // so the two blocks cannot be merged into one list.
    Fields<R>()
      (&R::passiveSkillId, "passive_skill_id")(&R::passiveSkillName, "passive_skill_name")
      (&R::passiveSkillConditionType, "passive_skill_condition_type")
      (&R::passiveSkillDescription, "passive_skill_description")
      (&R::passiveSkillIconId, "passive_skill_icon_id")(&R::attackFire, "attack_fire")
      (&R::attackWater, "attack_water")(&R::attackWind, "attack_wind")(&R::attackThunder, "attack_thunder")
      (&R::attackEarth, "attack_earth")(&R::attackHoly, "attack_holy")(&R::attackDark, "attack_dark")
      (&R::defenseFire, "defense_fire")(&R::defenseWater, "defense_water")(&R::defenseWind, "defense_wind")
      (&R::defenseThunder, "defense_thunder")(&R::defenseEarth, "defense_earth")
      (&R::defenseHoly, "defense_holy")(&R::defenseDark, "defense_dark").Check();
  }
  {
    using R = Rune;
    // The two ids are text and pass "0" as their third argument, so a rune without them holds "0"
    // and not an empty string. The name has no such argument.
    Fields<R>()
      (&R::runeId, "rune_id", "0")(&R::runeName, "rune_name")(&R::iconId, "icon_id", "0").Check();
  }
  {
    using R = RuneEffects;
    // The runes are fourteen numbered members and not a list, and the number follows rune_id
    // without an underscore. Each needs a row of its own, because a slip such as pairing runeId11
    // with rune_id1 would still compile.
    Fields<R>()
      (&R::runeId1, "rune_id1")(&R::runeId2, "rune_id2")(&R::runeId3, "rune_id3")(&R::runeId4, "rune_id4")
      (&R::runeId5, "rune_id5")(&R::runeId6, "rune_id6")(&R::runeId7, "rune_id7")(&R::runeId8, "rune_id8")
      (&R::runeId9, "rune_id9")(&R::runeId10, "rune_id10")(&R::runeId11, "rune_id11")
      (&R::runeId12, "rune_id12")(&R::runeId13, "rune_id13")(&R::runeId14, "rune_id14")
      (&R::handName, "hand_name")(&R::effectName, "effect_name")(&R::attackFire, "attack_fire")
      (&R::attackWater, "attack_water")(&R::attackWind, "attack_wind")(&R::attackThunder, "attack_thunder")
      (&R::attackEarth, "attack_earth")(&R::attackHoly, "attack_holy")(&R::attackDark, "attack_dark")
      (&R::defenseFire, "defense_fire")(&R::defenseWater, "defense_water")(&R::defenseWind, "defense_wind")
      (&R::defenseThunder, "defense_thunder")(&R::defenseEarth, "defense_earth")
      (&R::defenseHoly, "defense_holy")(&R::defenseDark, "defense_dark")(&R::maxHp, "max_hp")(&R::str, "str")
      (&R::inte, "inte")(&R::vit, "vit")(&R::pie, "pie")(&R::agi, "agi")(&R::luk, "luk").Check();
  }
  {
    using R = RuneSpecialEffects;
    // Has the keys of RuneEffects plus description. The member pointer has to follow the spelling
    // in the class, defensEarth, while the key stays defense_earth; the two are matched by this
    // row alone and not by any naming rule.
    Fields<R>()
      (&R::runeId1, "rune_id1")(&R::runeId2, "rune_id2")(&R::runeId3, "rune_id3")(&R::runeId4, "rune_id4")
      (&R::runeId5, "rune_id5")(&R::runeId6, "rune_id6")(&R::runeId7, "rune_id7")(&R::runeId8, "rune_id8")
      (&R::runeId9, "rune_id9")(&R::runeId10, "rune_id10")(&R::runeId11, "rune_id11")
      (&R::runeId12, "rune_id12")(&R::runeId13, "rune_id13")(&R::runeId14, "rune_id14")
      (&R::handName, "hand_name")(&R::effectName, "effect_name")(&R::description, "description")
      (&R::attackFire, "attack_fire")(&R::attackWater, "attack_water")(&R::attackWind, "attack_wind")
      (&R::attackThunder, "attack_thunder")(&R::attackEarth, "attack_earth")(&R::attackHoly, "attack_holy")
      (&R::attackDark, "attack_dark")(&R::defenseFire, "defense_fire")(&R::defenseWater, "defense_water")
      (&R::defenseWind, "defense_wind")(&R::defenseThunder, "defense_thunder")
      (&R::defensEarth, "defense_earth")(&R::defenseHoly, "defense_holy")(&R::defenseDark, "defense_dark")
      (&R::maxHp, "max_hp")(&R::str, "str")(&R::inte, "inte")(&R::vit, "vit")(&R::pie, "pie")(&R::agi, "agi")
      (&R::luk, "luk").Check();
  }
  {
    using R = Equipments;
    // max_level is given 1 as its third argument, so equipment without that key is not left at
    // level 0 of 0. Several keys differ from their members: newFlg reads new, which is a C++
    // keyword and could not name a member, favoriteNum reads favorite_number, and runeList reads
    // runes. The runes row is also the only one here marked Missing::Empty.
    Fields<R>()
      (&R::userId, "user_id")(&R::equipmentSeqId, "equipment_seq_id")(&R::equipmentId, "equipment_id")
      (&R::equipmentName, "equipment_name")(&R::equipmentLevelName, "equipment_level_name")
      (&R::equipmentLevel, "equipment_level")(&R::maxLevel, "max_level", 1)(&R::cardId, "card_id")
      (&R::rarity, "rarity")(&R::attackFire, "attack_fire")(&R::attackWater, "attack_water")
      (&R::attackWind, "attack_wind")(&R::attackThunder, "attack_thunder")(&R::attackEarth, "attack_earth")
      (&R::attackHoly, "attack_holy")(&R::attackDark, "attack_dark")(&R::defenseFire, "defense_fire")
      (&R::defenseWater, "defense_water")(&R::defenseWind, "defense_wind")
      (&R::defenseThunder, "defense_thunder")(&R::defenseEarth, "defense_earth")
      (&R::defenseHoly, "defense_holy")(&R::defenseDark, "defense_dark")(&R::attack, "attack")
      (&R::defense, "defense")(&R::mattack, "mattack")(&R::mdefense, "mdefense")(&R::evasion, "evasion")
      (&R::critical, "critical")(&R::hp, "hp")(&R::str, "str")(&R::inte, "inte")(&R::vit, "vit")
      (&R::dex, "dex")(&R::agi, "agi")(&R::luk, "luk")(&R::partType, "part_type")(&R::partSlot, "part_slot")
      (&R::slotCount, "slot_count")(&R::job_id, "job_id")(&R::cardSeqId, "card_seq_id")
      (&R::description, "description")(&R::equipmentType, "equipment_type")(&R::iconId, "icon_id")
      (&R::imageId, "image_id")(&R::commonImaged, "common_imaged")(&R::favoriteNum, "favorite_number")
      (&R::price, "price")(&R::newFlg, "new")(&R::card, "card")(&R::runeList, "runes", Missing::Empty)
      (&R::simulateCard, "simulate_card").Check();
  }
  {
    using R = Card;
    // deck_index passes -1, which keeps a card without the key apart from one whose index is 0. Of
    // the nested rows only special_effects is marked Missing::Empty; equipments, skills, runes and
    // the two rune effect keys are not, so code that walks those members should not take the same
    // result for granted. The list members read shorter keys than their names suggest, such as
    // skills for skillList and runes for runesList. hp and max_hp are separate keys, as are the
    // plain and the event trust values.
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::cardId, "card_id")(&R::cardName, "card_name")(&R::hush, "hash")
      (&R::imageDir, "img_dir")(&R::rarity, "rarity")(&R::deckIndex, "deck_index", -1)(&R::leader, "leader")
      (&R::newFlg, "new")(&R::jobRank, "job_rank")(&R::jobType, "job_type")(&R::law, "law")
      (&R::maxLaw, "max_law")(&R::chaos, "chaos")(&R::maxChaos, "max_chaos")(&R::exp, "exp")
      (&R::startExp, "start_exp")(&R::nextExp, "next_exp")(&R::level, "level")(&R::maxLevel, "max_level")
      (&R::generation, "generation")(&R::tribe, "tribe")(&R::parentTribe1, "parent_tribe1")
      (&R::parentTribe2, "parent_tribe2")(&R::soul, "soul")(&R::maxSoul, "max_soul")
      (&R::trustLevel, "trust_level")(&R::trustExp, "trust_exp")(&R::startTrustExp, "start_trust_exp")
      (&R::nextTrustExp, "next_trust_exp")(&R::specialSkillId, "special_skill_id")(&R::location, "location")
      (&R::canPromoto, "can_promote")(&R::canRarityUp, "can_rarity_up")(&R::isLvMax, "is_lv_max")
      (&R::attack, "attack")(&R::defense, "defense")(&R::mattack, "mattack")(&R::mdefense, "mdefense")
      (&R::evasion, "evasion")(&R::critical, "critical")(&R::maxHp, "max_hp")(&R::str, "str")
      (&R::inte, "inte")(&R::vit, "vit")(&R::pie, "pie")(&R::agi, "agi")(&R::luk, "luk")
      (&R::attackFire, "attack_fire")(&R::attackWater, "attack_water")(&R::attackWind, "attack_wind")
      (&R::attackThunder, "attack_thunder")(&R::attackEarth, "attack_earth")(&R::attackHoly, "attack_holy")
      (&R::attackDark, "attack_dark")(&R::defenseFire, "defense_fire")(&R::defenseWater, "defense_water")
      (&R::defenseWind, "defense_wind")(&R::defenseThunder, "defense_thunder")
      (&R::defenseEarth, "defense_earth")(&R::defenseHoly, "defense_holy")(&R::defenseDark, "defense_dark")
      (&R::consumable, "consumable")(&R::equipmentList, "equipments")(&R::skillList, "skills")
      (&R::runesList, "runes")(&R::runeEffctsList, "rune_effects")
      (&R::runeSpecialEffctsList, "rune_special_effects")(&R::baseParameter, "base")(&R::locked, "locked")
      (&R::mainCard, "main_card")(&R::slot, "slot")(&R::synthesisMessage, "synthesis_message")
      (&R::price, "price")(&R::provisional, "provisional")(&R::cardType, "card_type")
      (&R::colorType, "color_type")(&R::rarityUpped, "rarity_upped")(&R::eventTrustLevel, "event_trust_level")
      (&R::eventTrustExp, "event_trust_exp")(&R::startEventTrustExp, "start_event_trust_exp")
      (&R::endEventTrustExp, "end_event_trust_exp")(&R::valentineStatus, "valentine_status")
      (&R::acquired, "acquired")(&R::specialEffects, "special_effects", Missing::Empty)(&R::hp, "hp")
      (&R::questBadge, "quest_badge").Check();
  }
  {
    using R = Card::SpecialEffect;
    // These members begin with a capital letter while the keys are lower case with underscores, so
    // a key cannot be taken over from the member name as it stands.
    Fields<R>()
      (&R::EffectType, "effect_type")(&R::EffectRate, "effect_rate")(&R::EffectValue, "effect_value").Check();
  }
  {
    using R = Base;
    // Both the member and the key are spelled mdefence here, while Card and Equipments use
    // mdefense. Making the spelling uniform would have this row ask for a different key.
    Fields<R>()
      (&R::attack, "attack")(&R::defense, "defense")(&R::mattack, "mattack")(&R::mdefence, "mdefence")
      (&R::evasion, "evasion")(&R::critical, "critical")(&R::maxHp, "max_hp")(&R::str, "str")
      (&R::inte, "inte")(&R::vit, "vit")(&R::pie, "pie")(&R::agi, "agi")(&R::luk, "luk").Check();
  }
  {
    using R = CardSecret;
    Fields<R>()
      (&R::secretId, "secret_id")(&R::secretName, "secret_name")(&R::secretTermType, "secret_term_type")
      (&R::secretTermValue, "secret_term_value")(&R::secretDescription, "secret_description")
      (&R::secretPt, "secret_pt").Check();
  }
  {
    using R = CardBoxAll;
    // Both lists are marked Missing::AlwaysEmpty, not the Missing::Empty used for Equipments and
    // Deck. The box tests depend on lists being there from the start, since they push into a box
    // that was built without any JSON.
    Fields<R>()
      (&R::cards, "cards", Missing::AlwaysEmpty)(&R::crows, "crows", Missing::AlwaysEmpty).Check();
  }
  {
    using R = CouplingCard;
    // The two sides are not interchangeable. CouplingCards looks pairs up from card_id to
    // coupling_card_id, so swapping these keys would turn every pair round.
    Fields<R>()
      (&R::cardId, "card_id")(&R::cardName, "card_name")(&R::couplingCardId, "coupling_card_id")
      (&R::couplingCardName, "coupling_card_name").Check();
  }
  {
    using R = Deck;
    // strategy_id is text with "0" as its third argument. deck_index has no third argument, unlike
    // the key of the same name in Card, where it is -1.
    Fields<R>()
      (&R::deckIndex, "deck_index")(&R::strategyId, "strategy_id", "0")(&R::strategyName, "strategy_name")
      (&R::maxExpandableDeckCapacity, "max_expandable_deck_capacity")(&R::cards, "cards", Missing::Empty)
      (&R::eventEquipmentActivateIds, "event_equipment_activate_ids", Missing::Empty).Check();
  }
  {
    using R = Deck::EventEquipmentActivateId;
    // Has a single key, so an id comes wrapped in an object, as in {"event_id": 5}, and not as a
    // bare number.
    Fields<R>()
      (&R::eventId, "event_id").Check();
  }
  {
    using R = ClassUp;
    // Two groups of five keys run in parallel, one for the class item and one for the chaos_law
    // item. In each, need_quantity and quantity are separate values, and pairing them the wrong
    // way round would go unnoticed by the compiler.
    Fields<R>()
      (&R::cost, "cost")(&R::classItemId, "class_item_id")(&R::classItemIconId, "class_item_icon_id")
      (&R::classItemName, "class_item_name")(&R::classItemNeedQuantity, "class_item_need_quantity")
      (&R::classItemQuantity, "class_item_quantity")(&R::chaosLawItemId, "chaos_law_item_id")
      (&R::chaosLawItemIconId, "chaos_law_item_icon_id")(&R::chaosLawItemName, "chaos_law_item_name")
      (&R::chaosLawItemNeedQuantity, "chaos_law_item_need_quantity")
      (&R::chaosLawItemQuantity, "chaos_law_item_quantity")(&R::diff, "diff")
      (&R::simulateCard, "simulate_card").Check();
  }
  {
    using R = ClassUp::Diff;
    // skillList reads delete_skills here. The member of the same name reads add_skills in
    // RarityUpSimulate and skills in the Diff types of Synthesize and GrowthCard, so this row must
    // not be copied between blocks without its key.
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::maxHp, "max_hp")(&R::str, "str")(&R::inte, "inte")(&R::vit, "vit")
      (&R::agi, "agi")(&R::pie, "pie")(&R::luk, "luk")
      (&R::skillList, "delete_skills", Missing::Empty).Check();
  }
  {
    using R = RarityUpSimulate;
    // add_skills belongs to the record itself and not to its Diff, the reverse of ClassUp, where
    // the skill list sits inside Diff. The tribe item and the rarity_up item each bring the same
    // five keys under their own prefix.
    Fields<R>()
      (&R::cardId, "card_id")(&R::beforeRarity, "before_rarity")(&R::afterRarity, "after_rarity")
      (&R::needLevel, "need_level")(&R::tribeItemId, "tribe_item_id")
      (&R::tribeItemIconId, "tribe_item_icon_id")(&R::tribeItemName, "tribe_item_name")
      (&R::tribeItemNeedQuantity, "tribe_item_need_quantity")(&R::tribeItemQuantity, "tribe_item_quantity")
      (&R::rarityUpItemId, "rarity_up_item_id")(&R::rarityUpItemIconId, "rarity_up_item_icon_id")
      (&R::rarityUpItemName, "rarity_up_item_name")
      (&R::rarityUpItemNeedQuantity, "rarity_up_item_need_quantity")
      (&R::rarityUpItemQuantity, "rarity_up_item_quantity")(&R::checkStatus, "check_status")(&R::diff, "diff")
      (&R::simulateCard, "simulate_card")(&R::skillList, "add_skills", Missing::Empty).Check();
  }
  {
    using R = RarityUpSimulate::Diff;
    // Matches the rows of ClassUp::Diff except for the skill list, which this type keeps one level
    // up.
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::maxHp, "max_hp")(&R::str, "str")(&R::inte, "inte")(&R::vit, "vit")
      (&R::agi, "agi")(&R::pie, "pie")(&R::luk, "luk").Check();
  }
  {
    using R = Synthesize;
    Fields<R>()
      (&R::diff, "diff")(&R::card, "card")(&R::lapisLazuli, "lapis_lazuli").Check();
  }
  {
    using R = Synthesize::Diff;
    // Goes beyond the two Diff types above with exp and level. Its skills row has no Missing
    // marker, while delete_skills and add_skills above are marked Missing::Empty.
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::exp, "exp")(&R::level, "level")(&R::maxHp, "max_hp")(&R::str, "str")
      (&R::inte, "inte")(&R::vit, "vit")(&R::agi, "agi")(&R::pie, "pie")(&R::luk, "luk")
      (&R::skillList, "skills").Check();
  }
  {
    using R = GrowthCard;
    // The three before_ keys repeat the start_exp, exp and next_exp of Card with a prefix. Leaving
    // the prefix out would ask for a key this record does not list.
    Fields<R>()
      (&R::diff, "diff")(&R::card, "card")(&R::beforeStartExp, "before_start_exp")
      (&R::beforeExp, "before_exp")(&R::beforeNextExp, "before_next_exp").Check();
  }
  {
    using R = GrowthCard::Diff;
    // Holds the rows of Synthesize::Diff plus can_promote and soul. The member is canPromote here
    // and canPromoto in Card, though both read can_promote.
    Fields<R>()
      (&R::cardSeqId, "card_seq_id")(&R::exp, "exp")(&R::level, "level")(&R::maxHp, "max_hp")(&R::str, "str")
      (&R::inte, "inte")(&R::vit, "vit")(&R::agi, "agi")(&R::pie, "pie")(&R::luk, "luk")
      (&R::skillList, "skills")(&R::canPromote, "can_promote")(&R::soul, "soul").Check();
  }
  {
    using R = LapisLazuli;
    // color is text read from color_code, and without that key it becomes the word "default", so
    // code that uses it has to accept that word as well as a code.
    Fields<R>()
      (&R::iconId, "icon_id")(&R::nowQuantity, "now_quantity")(&R::addQuantity, "add_quantity")
      (&R::color, "color_code", "default").Check();
  }
  {
    using R = RarityUpSkill;
    // Takes four of the keys of Skill and leaves out the rest, among them skill_seq_id and
    // equip_status, so it cannot stand in for a Skill.
    Fields<R>()
      (&R::releaseStatus, "release_status")(&R::level, "level")(&R::releaseLevel, "release_level")
      (&R::releaseTrustLevel, "release_trust_level").Check();
  }
  {
    using R = RarityUpSkill::Active;
    Fields<R>()
      (&R::activeSkillId, "active_skill_id")(&R::activeSkillName, "active_skill_name")
      (&R::rangeType, "range_type")(&R::activeSkillConditionType, "active_skill_condition_type")
      (&R::skillType, "skill_type")(&R::attackType, "attack_type")(&R::distanceType, "distance_type")
      (&R::activeSkillDescription, "active_skill_description")
      (&R::activeSkillIconId, "active_skill_icon_id").Check();
  }
  {
    using R = RarityUpSkill::Passive;
    // Stops after the descriptive keys; the attack and defense values of Skill::Passive have no
    // member rows here.
    Fields<R>()
      (&R::passiveSkillId, "passive_skill_id")(&R::passiveSkillName, "passive_skill_name")
      (&R::passiveSkillConditionType, "passive_skill_condition_type")
      (&R::passiveSkillDescription, "passive_skill_description")
      (&R::passiveSkillIconId, "passive_skill_icon_id").Check();
  }
  {
    using R = EventPointPrize;
    // quantity and now_quantity are two separate values. The item, recipe, card and quest of a
    // prize are types of their own, each with its own block below.
    Fields<R>()
      (&R::eventItemId, "event_item_id")(&R::prizeId, "prize_id")(&R::totalPoint, "total_point")
      (&R::prizeType, "prize_type")(&R::quantity, "quantity")(&R::nowQuantity, "now_quantity").Check();
  }
  {
    using R = EventPointPrize::Item;
    Fields<R>()
      (&R::itemId, "item_id")(&R::itemName, "item_name")(&R::itemIconId, "item_icon_id").Check();
  }
  {
    using R = EventPointPrize::Recipe;
    Fields<R>()
      (&R::recipeId, "recipe_id")(&R::recipeName, "recipe_name")(&R::recipeIconId, "recipe_icon_id").Check();
  }
  {
    using R = EventPointPrize::Card;
    // This is the Card nested in EventPointPrize and not the large Card record above. Without the
    // qualifier R would name that other type, which also has these four members, so the mistake
    // would compile.
    Fields<R>()
      (&R::cardId, "card_id")(&R::cardName, "card_name")(&R::rarity, "rarity")
      (&R::colorType, "color_type").Check();
  }
  {
    using R = EventPointPrize::Quest;
    Fields<R>()
      (&R::questId, "quest_id")(&R::questName, "quest_name")(&R::questType, "quest_type")
      (&R::partId, "part_id")(&R::chapterId, "chapter_id")(&R::stageId, "stage_id").Check();
  }
  {
    using R = EventPrize;
    // messageInfo reads the longer key event_message_info. Its type, EventMessageInfo, stands
    // beside EventPrize in the namespace, while Prize is nested inside it.
    Fields<R>()
      (&R::prize, "prize")(&R::messageInfo, "event_message_info").Check();
  }
  {
    using R = EventPrize::Prize;
    Fields<R>()
      (&R::itemId, "item_id")(&R::iconId, "icon_id")(&R::itemName, "item_name")(&R::quantity, "quantity")
      (&R::description, "description").Check();
  }
  {
    using R = EventMessageInfo;
    Fields<R>()
      (&R::eventId, "event_id")(&R::itemId, "item_id")(&R::cardId, "card_id")(&R::cardName, "card_name")
      (&R::message, "message").Check();
  }
}

}  // namespace
}  // namespace Korvath::Models
