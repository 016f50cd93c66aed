#pragma once
#include "widgets/buttons/buttons.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/skills/skill_icons.h"

namespace Korvath {

// What a skill does. It is higher where it tells what the skill still waits for.
class SynthesisSkillTooltip : public SkillTooltip {
 public:
  void Setup(const Shared<Models::Skill>& skill);

  void OnCreated() override { object.SetActive(false); }

 private:
  float normalHeight = scene("normalHeight", 124.0f);
  float releaseHeight = scene("releaseHeight", 136.0f);
  bool namesClassUp = scene("namesClassUp", true);
};

// A skill's bar. It is grey until the skill is released.
class SynthesisSkillSetIcon : public MouseOverArea {
 public:
  void Setup(const Shared<Models::Skill>& skill);
  void SetUpLevel(i64 gain);
  void ShowDeleteFrame() { deleteFrame->SetActive(true); }  // the hero will forget it
  void SetPlayAnime(bool play) { selectLwf->SetActive(play); }
  const Shared<Models::Skill>& GetSkillInfo() const { return skillInfo; }

  void OnCreated() override;

 private:
  Ref<Object> selectFrame = scene["selectFrame"];
  Ref<Object> selectLwf = scene["selectLwf"];
  Ref<Object> deleteFrame = scene["deleteFrame"];
  Ref<AllUnitSkillIcon> icon = scene["icon"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> levelLabel = scene["levelLabel"];
  Ref<ui::Text> diffLevelText = scene["diffLevelText"];
  Ref<ui::Text> releaseText = scene["releaseText"];
  Shared<Models::Skill> skillInfo;
};

// A hero's skills in pages. Whoever points at one reads what it does.
class SkillPages : public Component {
 public:
  void Setup(const List<Models::Skill>& skills, const List<Models::Skill>& lost = {});
  // Whose level has risen, and who were released, by what the server told.
  std::vector<Ref<SynthesisSkillSetIcon>> Risen(const List<Models::Skill>& gains) const;
  std::vector<Ref<SynthesisSkillSetIcon>> Released(const List<Models::Skill>& gains) const;

  static List<Models::Skill> InheritedLast(const List<Models::Skill>& skills);
  // What a class-up is about: the skills of the later levels, and of them those that one way leads to.
  static List<Models::Skill> OfHigherJob(const List<Models::Skill>& skills);
  static List<Models::Skill> OfWay(const List<Models::Skill>& skills, bool isDark);

 private:
  Ref<SynthesisSkillSetIcon> Add(const Shared<Models::Skill>& skill);
  void ShowTooltip(const SynthesisSkillSetIcon& bar);

  Ref<ScrollPager> pager = scene["pager"];
  Template<SynthesisSkillSetIcon> skillSetIconTemplate = scene["skillSetIconTemplate"];
  Ref<SynthesisSkillTooltip> tooltip = scene["tooltip"];
  platform::Vec2 tooltipPlace = scene("tooltipPlace", platform::Vec2{46.5f, 92.5f});  // from the bar
  std::vector<Ref<SynthesisSkillSetIcon>> bars;
};

}  // namespace Korvath
