/*
 * Builds cards, battle tower cards and skills from short JSON texts and checks the fields whose
 * values are derived, converted or kept by special rules. Parse turns a text into the dictionary
 * that the constructors and Card::Update take. Keys left out of a text matter as much as those in
 * it, since many expectations are about what a missing key leaves behind.
 */
#include "records/card.h"

#include <gtest/gtest.h>

#include "records/card_growth.h"

namespace Korvath::Models {
namespace {

JsonDictionary Parse(std::string_view text) {
  return Json::Deserialize(text).Dictionary();
}

// A job_id of 0 counts as missing, and the job then comes from the front of the card id: 10325001
// gives 103. Card does this only for a full-length id, so 1234567 gives 0, whereas BattleTowerCard
// takes up to three leading digits of a shorter one too, giving 123, or 12 for 12.
TEST(Card, DerivesTheJobFromTheHeroId) {
  const struct {
    const char* text;
    i64 card, towerCard;
  } cases[] = {
      {R"({"card_id":10325001})", 103, 103},
      {R"({"card_id":10325001,"job_id":0})", 103, 103},
      {R"({"card_id":10325001,"job_id":7})", 7, 7},
      {R"({"card_id":1234567})", 0, 123},
      {R"({"card_id":12})", 0, 12},
      {"{}", 0, 0},
  };
  for (const auto& each : cases) {
    EXPECT_EQ(Card(Parse(each.text)).jobId, each.card) << each.text;
    EXPECT_EQ(BattleTowerCard(Parse(each.text)).jobId, each.towerCard) << each.text;
  }
}

// A gender beyond 32 bits becomes 0; cutting 4294967297 down to its low 32 bits would have given
// 1.
TEST(Card, ReadsTheFieldsWithRulesOfTheirOwn) {
  const Card card(Parse(
      R"({"gender":4294967297,"weapon_image_id":12,"weapon_common_imaged":"1","synthesis_lapis_lazuli":3,)"
      R"("synthesis_lapis_color_code":"yellow","sale_lapis_lazuli":4,"special_effects":[{"effect_area":1},{}]})"));
  EXPECT_EQ(card.gender, 0);
  EXPECT_EQ(Card(Parse(R"({"gender":-1})")).gender, -1);
  EXPECT_EQ(card.weaponImageId, "12");
  EXPECT_TRUE(card.weaponCommonImaged);
  // The text "1" sets this flag but a JSON true does not, unlike the truth fields that
  // FieldRows::Check covers.
  EXPECT_FALSE(Card(Parse(R"({"weapon_common_imaged":true})")).weaponCommonImaged);
  EXPECT_EQ(card.synthesisLapisLazuli.Num, 3);
  EXPECT_EQ(card.synthesisLapisLazuli.Color, "yellow");
  EXPECT_EQ(card.saleLapisLazuli.Num, 4);
  EXPECT_EQ(card.saleLapisLazuli.Color, "default");
  // The color is "default" even in a card that was never given any JSON.
  EXPECT_EQ(Card().saleLapisLazuli.Color, "default");
  EXPECT_EQ(card.specialEffects[0]->EffectArea, Card::SpecialEffect::EffectAreaType::All);
  EXPECT_EQ(card.specialEffects[1]->EffectArea, Card::SpecialEffect::EffectAreaType::One);
}

// A null update changes nothing. Any other one resets plain numbers that it leaves out, so level
// falls from 5 to 0, but keeps skills and base when they are missing or null. An empty list is an
// answer and clears the runes. Special effects are the exception: leaving them out empties them.
TEST(Card, AnUpdateKeepsTheListsThatItDoesNotName) {
  Card card(Parse(R"({"level":5,"skills":[{}],"runes":[{}],"base":{"attack":3},"special_effects":[{}]})"));
  card.Update(nullptr);
  EXPECT_EQ(card.level, 5);
  card.Update(Parse(R"({"hp":9,"runes":[],"skills":null})"));
  EXPECT_EQ(card.level, 0);
  EXPECT_EQ(card.hp, 9);
  EXPECT_EQ(card.skillList.size(), 1);
  EXPECT_EQ(card.runesList.size(), 0);
  EXPECT_EQ(card.baseParameter->attack, 3);
  EXPECT_EQ(card.specialEffects.size(), 0);
}

// The keys are present with values other than zero, so the zeros show that they are ignored; level
// proves that the rest is still read.
TEST(BattleTowerCard, KnowsNothingOfARarityUp) {
  const BattleTowerCard card(Parse(R"({"can_rarity_up":1,"rarity_upped":true,"quest_badge":2,"level":3})"));
  EXPECT_EQ(card.canRarityUp, 0);
  EXPECT_FALSE(card.rarityUpped);
  EXPECT_EQ(card.questBadge, 0);
  EXPECT_EQ(card.level, 3);
}

TEST(LapisLazuli, ShowsItsAmountInOneOfTwoColors) {
  // The yellow is 235, 4 and 255 parts as well: 235 / 255 is 0.92156863 and 4 / 255 is
  // 0.015686275.
  const platform::Color yellow{1, 0.92156863f, 0.015686275f, 1},
      usual{143 / 255.f, 138 / 255.f, 232 / 255.f, 1};
  EXPECT_EQ(Card::LapisLazuli::GetColorCode("yellow"), yellow);
  for (const char* code : {"Yellow", "default", ""})
    EXPECT_EQ(Card::LapisLazuli::GetColorCode(code), usual) << code;
}

template <class T>
class SkillParts : public testing::Test {};
using Skills = testing::Types<Skill, RarityUpSkill>;
// Runs the test below once for each type, so both have to follow the same rules.
TYPED_TEST_SUITE(SkillParts, Skills);

// An id of 0 means no such part, and an active id wins over a passive one: with 5 and 7 only the
// active part is made.
TYPED_TEST(SkillParts, AreEitherActiveOrPassive) {
  const struct {
    const char* text;
    bool active, passive;
  } cases[] = {
      {R"({"active_skill_id":5,"passive_skill_id":7})", true, false},
      {R"({"active_skill_id":0,"passive_skill_id":31})", false, true},
      {R"({"active_skill_id":0,"passive_skill_id":0})", false, false},
      {"{}", false, false},
  };
  for (const auto& each : cases) {
    const TypeParam skill(Parse(each.text));
    EXPECT_EQ(static_cast<bool>(skill.active), each.active) << each.text;
    EXPECT_EQ(static_cast<bool>(skill.passive), each.passive) << each.text;
  }
  EXPECT_EQ(TypeParam(Parse(R"({"active_skill_id":5,"attack_type":2})")).active->allyType, 2);
}

}  // namespace
}  // namespace Korvath::Models
