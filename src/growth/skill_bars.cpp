/*
 * Shows a hero's skills as bars in pages, with one tooltip that moves to the bar under the
 * pointer. Setup builds the bars anew, and each keeps its skill, which feeds the tooltip and lets
 * the server's gains be matched to bars afterwards. Risen and Released therefore speak of the bars
 * from the last Setup. The static methods only choose or order skills and touch no page.
 */
#include "growth/skill_bars.h"

#include "platform/drawing/look.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

const platform::Part<SynthesisSkillTooltip> tooltip;
const platform::Part<SynthesisSkillSetIcon> bar;
const platform::Part<SkillPages> pages;

// The first that the server tells of a skill counts.
Shared<Models::Skill> GainOf(const Models::Skill& skill, const List<Models::Skill>& gains) {
  for (const Shared<Models::Skill>& gain : gains) {
    if (gain->skillSeqId == skill.skillSeqId) return gain;
  }
  return nullptr;
}

}  // namespace

void SynthesisSkillTooltip::Setup(const Shared<Models::Skill>& skill) {
  SkillTooltip::Setup(skill);
  // A null skill counts as awake and takes the normal height.
  const bool isAsleep = skill && skill->releaseStatus == 0;
  object.SetSize({object.Size().x, isAsleep ? releaseHeight : normalHeight});
  if (!isAsleep) return;
  const bool hasLines = skillDescriptionText->text.find('\n') != std::string::npos;
  releaseText->text = ReleaseCondition(*skill, namesClassUp);
  releaseText->style.align = hasLines ? platform::TextAlign::MiddleLeft : platform::TextAlign::UpperLeft;
}

void SynthesisSkillSetIcon::OnCreated() {
  for (const Ref<Object>& part : {selectFrame, selectLwf, deleteFrame}) part->SetActive(false);
  m_eventOnPointEnter.Add(this, [this] { selectFrame->SetActive(true); });
  m_eventOnPointExit.Add(this, [this] { selectFrame->SetActive(false); });
}

void SynthesisSkillSetIcon::Setup(const Shared<Models::Skill>& skill) {
  skillInfo = skill;
  icon->Setup(skill);
  nameText->text = skill->Name();
  levelText->text = std::to_string(skill->level);
  // Both are emptied before the return below, so a released skill shows no condition.
  diffLevelText->text = releaseText->text = "";
  if (skill->releaseStatus != 0) return;
  icon->SetGrayScale();
  for (const Ref<ui::Text>& text : {nameText, levelText, levelLabel})
    text->color = platform::look::kAsleepText;
  releaseText->text = platform::Format("Lv.{0}", skill->releaseLevel);
  // Level 40 with a trust level of 3 reads Lv.40/親愛度3, and a trust level of 0 leaves out the
  // second part.
  if (skill->releaseTrustLevel > 0)
    releaseText->text += platform::Format("/親愛度{0}", skill->releaseTrustLevel);
  nameText->style.align = platform::TextAlign::UpperLeft;  // the condition stands below
}

void SynthesisSkillSetIcon::SetUpLevel(i64 gain) {
  diffLevelText->text = platform::Format("(↑{0})", gain);
}

// --- The pages.

Ref<SynthesisSkillSetIcon> SkillPages::Add(const Shared<Models::Skill>& skill) {
  const Ref<SynthesisSkillSetIcon> bar = skillSetIconTemplate.Create();
  bar->Setup(skill);
  bar->m_eventOnPointEnter.Add(this, [this, bar] { ShowTooltip(*bar); });
  bar->m_eventOnPointExit.Add(this, [this] { tooltip->object.SetActive(false); });
  pager->SetChild(bar->object);
  bars.push_back(bar);
  return bar;
}

void SkillPages::ShowTooltip(const SynthesisSkillSetIcon& bar) {
  const platform::Vec3 place = bar.object.WorldPosition();
  tooltip->object.SetActive(true);
  tooltip->Setup(bar.GetSkillInfo());
  // With the default offset, a bar at (100, 200) puts the tooltip at (146.5, 292.5), at the bar's
  // own depth.
  tooltip->object.SetWorldPosition({place.x + tooltipPlace.x, place.y + tooltipPlace.y, place.z});
}

void SkillPages::Setup(const List<Models::Skill>& skills, const List<Models::Skill>& lost) {
  pager->AllChildDestroy();
  // The list must be emptied along with the pager, or Risen and Released would go on matching bars
  // that were destroyed.
  bars.clear();
  for (const Shared<Models::Skill>& skill : skills) Add(skill);
  // Lost skills follow the kept ones and join the same list, so gains are matched against them
  // too.
  for (const Shared<Models::Skill>& skill : lost) Add(skill)->ShowDeleteFrame();
  pager->SetForcePageOne();
}

List<Models::Skill> SkillPages::InheritedLast(const List<Models::Skill>& skills) {
  const List<Models::Skill> sorted = List<Models::Skill>::Of({skills.begin(), skills.end()});
  // The partition is stable, so the order within each group stays: inheritance types 1, 0, 1, 2
  // become 0, 2, 1, 1.
  std::stable_partition(sorted.begin(), sorted.end(),
                        [](const Shared<Models::Skill>& skill) { return skill->inheritanceType != 1; });
  return sorted;
}

List<Models::Skill> SkillPages::OfHigherJob(const List<Models::Skill>& skills) {
  constexpr i64 kFirstLevel = 50;
  return skills.Where([](const Shared<Models::Skill>& skill) { return skill->releaseLevel >= kFirstLevel; });
}

List<Models::Skill> SkillPages::OfWay(const List<Models::Skill>& skills, bool isDark) {
  constexpr i64 kAnyJob = 1, kLight = 2, kDark = 3;
  return OfHigherJob(skills).Where([isDark](const Shared<Models::Skill>& skill) {
    // Job types up to 1 pass on either way. Of the types 1, 2 and 3, the dark way keeps 1 and 3,
    // the other keeps 1 and 2.
    return skill->releaseJobType <= kAnyJob || skill->releaseJobType == (isDark ? kDark : kLight);
  });
}

std::vector<Ref<SynthesisSkillSetIcon>> SkillPages::Risen(const List<Models::Skill>& gains) const {
  std::vector<Ref<SynthesisSkillSetIcon>> risen;
  for (const Ref<SynthesisSkillSetIcon>& bar : bars) {
    const Shared<Models::Skill> gain = GainOf(*bar->GetSkillInfo(), gains);
    // The level in a gain is the amount of the rise, not the level reached: 2 is shown as (↑2),
    // and 0 does not count as risen.
    if (!gain || gain->level <= 0) continue;
    bar->SetUpLevel(gain->level);
    risen.push_back(bar);
  }
  return risen;
}

std::vector<Ref<SynthesisSkillSetIcon>> SkillPages::Released(const List<Models::Skill>& gains) const {
  std::vector<Ref<SynthesisSkillSetIcon>> released;
  for (const Ref<SynthesisSkillSetIcon>& bar : bars) {
    const Shared<Models::Skill> gain = GainOf(*bar->GetSkillInfo(), gains);
    // Risen reads the level of a gain and this reads its status, so one bar can be in both
    // results.
    if (gain && gain->releaseStatus == 1) released.push_back(bar);
  }
  return released;
}

}  // namespace Korvath
