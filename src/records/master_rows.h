#pragma once
#include "core/model.h"

// The rows of the tables that the server sends once a login. Unlike answers, a row must have all its keys.
namespace Korvath::Models {

struct Job : Model {
  using Model::Model;
  i64 jobId = in.Req<i64>("job_id");
  i64 jobRank = in.Req<i64>("job_rank");
  std::string jobName = in.Req<std::string>("job_name");

  // The next rank of the same job, or nothing.
  Shared<Job> GetNextJob() const;
};

// How long one animation of a hero's job lasts.
struct JobAnimation : Model {
  using Model::Model;
  i32 cardId = GetInt(in.Req<std::string>("card_id"));
  i32 jobId = GetInt(in.Req<std::string>("job_id"));
  i32 jobRank = GetInt(in.Req<std::string>("job_rank"));
  i32 gender = GetInt(in.Req<std::string>("gender"));
  std::string animationName = in.Req<std::string>("animation_name");
  i32 frames = in.Req<i32>("frames");
  i32 loop = in.Req<i32>("loop");

  // The keys of the nested tables carry underlines: "_103" is 103. Throws for what is no number.
  static i32 GetInt(std::string_view text);
};

// Where one layer of a hero's equipment is drawn in one frame of an animation.
struct JobEquipmentLayer : Model {
  using Model::Model;
  i32 cardId = GetInt(in.Req<std::string>("card_id"));
  i32 jobId = GetInt(in.Req<std::string>("job_id"));
  i32 jobRank = GetInt(in.Req<std::string>("job_rank"));
  i32 jobType = GetInt(in.Req<std::string>("job_type"));
  i32 gender = GetInt(in.Req<std::string>("gender"));
  i32 side = GetInt(in.Req<std::string>("side"));  // 0 for both, 1 facing right, 2 facing left
  std::string animationName = in.Req<std::string>("animation_name");
  std::string layer = in.Req<std::string>("layer");
  i32 frame = GetInt(in.Req<std::string>("frame"));
  i32 order = GetInt(in.Req<std::string>("order"));

  static i32 GetInt(std::string_view text) { return JobAnimation::GetInt(text); }
};

struct SpecialSkill : Model {
  using Model::Model;
  i32 specialSkillId = in.Req<i32>("special_skill_id");
  std::string specialSkillName = in.Req<std::string>("special_skill_name");
  std::string specialSkillRuby = in.Req<std::string>("special_skill_ruby");
  i32 specialSkillPoint = in.Req<i32>("special_skill_point");
  i32 tribe = in.Req<i32>("tribe");
  i32 parent1Tribe = in.Req<i32>("parent1_tribe");
  i32 parent2Tribe = in.Req<i32>("parent2_tribe");
  std::string description = in.Req<std::string>("description");
  i32 specialSkillType = in.Req<i32>("special_skill_type");
  std::string periodType = in.Req<std::string>("period_type");
  i32 periodCount = in.Req<i32>("period_count");
  i32 effectValue1 = in.Req<i32>("effect_value_1");
  i32 effectValue2 = in.Req<i32>("effect_value_2");
  i32 effectValue3 = in.Req<i32>("effect_value_3");
};

// The names of skill values.

struct ActiveSkillsRange : Model {
  using Model::Model;
  i32 activeSkillRangeType = in.Req<i32>("active_skill_range_type");
  std::string activeSkillRangeName = in.Req<std::string>("active_skill_range_name");
};

struct ActiveSkillCondition : Model {
  using Model::Model;
  i32 activeSkillConditionType = in.Req<i32>("active_skill_condition_type");
  std::string activeSkillConditionName = in.Req<std::string>("active_skill_condition_name");
};

struct ActiveSkillAttackType : Model {
  using Model::Model;
  i32 activeSkillAttackType = in.Req<i32>("active_skill_attack_type");
  std::string activeSkillAttackName = in.Req<std::string>("active_skill_attack_name");
};

struct ActiveSkillType : Model {
  using Model::Model;
  i32 activeSkillType = in.Req<i32>("active_skill_type");
  std::string activeSkillTypeName = in.Req<std::string>("active_skill_type_name");
};

struct ActiveSkillDistance : Model {
  using Model::Model;
  i32 activeSkillDistanceType = in.Req<i32>("active_skill_distance_type");
  std::string activeSkillDistanceName = in.Req<std::string>("active_skill_distance_name");
};

struct PassiveSkillConditionsType : Model {
  using Model::Model;
  i32 passiveSkillConditionsType = in.Req<i32>("passive_skill_conditions_type");
  std::string passiveSkillConditionsName = in.Req<std::string>("passive_skill_conditions_name");
};

// The drawing frame of a battle unit.
struct Proportion : Model {
  static constexpr i64 DefaultCenterX = 0, DefaultCenterY = 0, DefaultWidth = 360, DefaultHeight = 270;

  using Model::Model;
  i64 x = in.IsNothing() ? DefaultCenterX : in.Req<i64>("x");
  i64 y = in.IsNothing() ? DefaultCenterY : in.Req<i64>("y");
  i64 width = in.IsNothing() ? DefaultWidth : in.Req<i64>("width");
  i64 height = in.IsNothing() ? DefaultHeight : in.Req<i64>("height");
};

}  // namespace Korvath::Models
