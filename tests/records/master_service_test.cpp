/*
 * Feeds one answer holding all the master tables to MasterService and reads the rows back through
 * its query types. SetAppInit has to run before any lookup, and Clear empties the tables again.
 * The tests cover row order, numbers sent as text, keys with a leading underscore, and the
 * exceptions raised for tables that are absent or of the wrong kind.
 */
#include "records/master_service.h"

#include <gtest/gtest.h>

#include "platform/objects/frame.h"

namespace Korvath {
namespace {

// Numbers are mixed with numeric text on purpose of the checks below, as in job_id 103 and "103".
// The animation and layer tables are nested objects whose levels are ids behind an underscore, and
// each innermost entry becomes one row.
constexpr const char* kTables = R"({
  "jobs": [{"job_id": 103, "job_rank": 2, "job_name": "first"}, {"job_id": "103", "job_rank": "3", "job_name": "next"},
           {"job_id": 103, "job_rank": 2, "job_name": "second"}],
  "job_animations": {"_10300101": {"_103": {"_1": {"_2": {"idle": {"frames": 30}, "at_tack": {"frames": 12, "loop": 1}}}}}},
  "job_equipment_layers": {"_10300101": {"_103": {"_1": {"_4": {"_2": {"_1": {"idle": {"weapon": {"_1": 7, "_2": "-2"}}}}}}}}},
  "special_skills": [{"special_skill_id": 1, "special_skill_name": "2", "special_skill_ruby": "3",
    "special_skill_point": 4, "tribe": 5, "parent1_tribe": 6, "parent2_tribe": 7, "description": "8",
    "special_skill_type": 9, "period_type": "10", "period_count": 11, "effect_value_1": 12, "effect_value_2": 13,
    "effect_value_3": 14}],
  "active_skills_range": [{"active_skill_range_type": 1, "active_skill_range_name": "a"}],
  "active_skill_condition": [{"active_skill_condition_type": 2, "active_skill_condition_name": "b"}],
  "active_skill_attack_type": [{"active_skill_attack_type": 3, "active_skill_attack_name": "c"}],
  "active_skill_type": [{"active_skill_type": 4, "active_skill_type_name": "d"}],
  "active_skill_distance_type": [{"active_skill_distance_type": 5, "active_skill_distance_name": "e"}],
  "passive_skill_conditions_type": [{"passive_skill_conditions_type": 6, "passive_skill_conditions_name": "f"}]
})";

class MasterServiceTest : public testing::Test {
 protected:
  // Runs even when an ASSERT ends a test early. A frame is run after Destroy, so work that
  // destruction leaves to the frame is finished before the next test builds its service.
  ~MasterServiceTest() override {
    object.Destroy();
    platform::Frame::Run();
  }
  // Must stay above master, since members are initialised in the order they are declared and
  // master is added to this object.
  Object& object = Object::Make("services");
  MasterService& master = object.Add<MasterService>();
};

TEST_F(MasterServiceTest, FillsItsTablesInTheOrderOfTheAnswer) {
  const JsonDictionary body = Json::Deserialize(kTables).Dictionary();
  master.SetAppInit(body);
  // Two jobs share id 103 and rank 2, and the lookup returns the earlier one. The next job is the
  // entry of rank 3, found although its id and rank are text; after it there is none, so the
  // result is null.
  const Shared<Models::Job> job = master.Get<Queries::Jobs>().Get(103, 2);
  EXPECT_EQ(job->jobName, "first");
  EXPECT_EQ(job->GetNextJob()->jobName, "next");
  EXPECT_FALSE(job->GetNextJob()->GetNextJob());

  // "_10300101" becomes card 10300101. The idle row comes first, as in the text, and its absent
  // loop reads as 0. Only the leading underscore of an id is dropped; the one inside "at_tack"
  // stays.
  const auto& animations = master.Get<Queries::JobAnimations>().rows;
  ASSERT_EQ(animations.size(), 2u);
  EXPECT_EQ(animations[0]->cardId, 10300101);
  EXPECT_EQ(animations[0]->loop, 0);
  EXPECT_EQ(animations[1]->animationName, "at_tack");
  EXPECT_EQ(animations[1]->frames, 12);
  // The size is asserted before indexing, so a short table ends the test and does not read past
  // the end. The fourth level, "_4", gives the job type, and the last pair, "_2": "-2", gives
  // frame 2 with order -2.
  const auto& layers = master.Get<Queries::JobEquipmentLayers>().rows;
  ASSERT_EQ(layers.size(), 2u);
  EXPECT_EQ(layers[0]->jobType, 4);
  EXPECT_EQ(layers[0]->side, 1);
  EXPECT_EQ(layers[0]->layer, "weapon");
  EXPECT_EQ(layers[1]->frame, 2);
  EXPECT_EQ(layers[1]->order, -2);

  const Models::SpecialSkill& skill = *master.Get<Queries::SpecialSkills>().rows[0];
  EXPECT_EQ((std::vector<std::string>{skill.specialSkillName, skill.specialSkillRuby, skill.description,
                                      skill.periodType}),
            (std::vector<std::string>{"2", "3", "8", "10"}));
  // No two numbers are equal, so a member filled from the wrong key changes the vector.
  EXPECT_EQ((std::vector<i32>{skill.specialSkillId, skill.specialSkillPoint, skill.tribe, skill.parent1Tribe,
                              skill.parent2Tribe, skill.specialSkillType, skill.periodCount,
                              skill.effectValue1, skill.effectValue2, skill.effectValue3}),
            (std::vector<i32>{1, 4, 5, 6, 7, 9, 11, 12, 13, 14}));
  const Models::ActiveSkillsRange& range = *master.Get<Queries::ActiveSkillsRange>().rows[0];
  const Models::ActiveSkillCondition& condition = *master.Get<Queries::ActiveSkillCondition>().rows[0];
  const Models::ActiveSkillAttackType& attack = *master.Get<Queries::ActiveSkillAttackType>().rows[0];
  const Models::ActiveSkillType& type = *master.Get<Queries::ActiveSkillType>().rows[0];
  const Models::ActiveSkillDistance& distance = *master.Get<Queries::ActiveSkillDistance>().rows[0];
  const Models::PassiveSkillConditionsType& passive =
      *master.Get<Queries::PassiveSkillConditionsType>().rows[0];
  // Each of the six small tables supplies one letter and one number, so a single comparison shows
  // a name that landed in the wrong table.
  EXPECT_EQ(range.activeSkillRangeName + condition.activeSkillConditionName + attack.activeSkillAttackName +
                type.activeSkillTypeName + distance.activeSkillDistanceName +
                passive.passiveSkillConditionsName,
            "abcdef");
  EXPECT_EQ((std::vector<i32>{range.activeSkillRangeType, condition.activeSkillConditionType,
                              attack.activeSkillAttackType, type.activeSkillType,
                              distance.activeSkillDistanceType, passive.passiveSkillConditionsType}),
            (std::vector<i32>{1, 2, 3, 4, 5, 6}));

  master.Clear();
  EXPECT_TRUE(master.Get<Queries::Jobs>().rows.empty());
}

TEST_F(MasterServiceTest, RefusesTablesThatAreMissingOrMalformed) {
  // The tables are parsed afresh in each round, so only the named one is broken. The check accepts
  // anything derived from std::exception and does not fix the exact type.
  for (const char* table : {"jobs", "job_animations", "job_equipment_layers", "special_skills"}) {
    JsonDictionary body = Json::Deserialize(kTables).Dictionary();
    body.Set(table, "no table");
    EXPECT_THROW(master.SetAppInit(body), std::exception) << table;
    EXPECT_THROW(master.SetAppInit(JsonDictionary::Of({})), std::exception);
  }
  // Nothing follows the underscore, so there is no number to parse, and the helper throws rather
  // than giving 0.
  EXPECT_THROW(Models::JobAnimation::GetInt("_"), std::invalid_argument);
}

}  // namespace
}  // namespace Korvath
