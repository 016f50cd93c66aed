/*
 * Fills skill icons and tooltips from a skill record. The icon takes its sprite from the active or
 * the passive part. The tooltip first resets its texts, then writes name and level, the texts of
 * whichever part is there, and the unlock line for a locked skill. The kinds of a skill are
 * numbers, which NameOf looks up in the master tables, and the tooltip shows "--" for those that
 * have no name there.
 */
#include "widgets/skills/skill_icons.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "records/master_service.h"

namespace Korvath {

namespace {

constexpr const char* kUnknown = "--";
constexpr i64 kMasterLevel = 5;

const platform::Part<AllUnitSkillIcon> icon;
const platform::Part<SkillTooltip> tooltip;

// The name that the first row of a table has for a type; empty where there is none.
template <class Query, class Row>
std::string NameOf(i32 Row::*type, std::string Row::*name, i64 wanted) {
  // Walks the rows from the start at each call and returns a copy of the name, so the result does
  // not point into the table.
  const auto& rows = MasterService::Instance()->Get<Query>().rows;
  const auto found = std::ranges::find_if(rows, [&](const auto& row) { return (*row).*type == wanted; });
  return found == rows.end() ? "" : (**found).*name;
}

std::string OrUnknown(std::string name) {
  return name.empty() ? kUnknown : name;
}

}  // namespace

std::string ReleaseCondition(const Models::Skill& skill, bool namesClassUp) {
  // The two fields count differently: 2 means both sides in releaseType, but light in
  // releaseJobType.
  constexpr i64 kBothSides = 2, kLight = 2, kDark = 3;
  std::string condition = "Lv." + std::to_string(skill.releaseLevel);
  if (skill.releaseTrustLevel > 0) condition += "+親愛度" + std::to_string(skill.releaseTrustLevel);
  // Without the class-up, level 10 and no trust level give "Lv.10で解放".
  if (!namesClassUp) return condition + "で解放";
  // Both sides goes first; releaseJobType is only asked when releaseType is something else.
  if (skill.releaseType == kBothSides) {
    condition += "+陰陽転身";
  } else if (skill.releaseJobType == kDark) {
    condition += "+陰転身";
  } else if (skill.releaseJobType == kLight) {
    condition += "+陽転身";
  }
  return condition + "で解放";
}

void AllUnitSkillIcon::Setup(const Shared<Models::Skill>& skill) {
  skillInfo = skill;
  // The active part wins where a skill has both; with neither, id 0 goes to the passive path. The
  // skill must not be null here, unlike in the tooltip.
  const i32 iconId = static_cast<i32>(skill->active    ? skill->active->activeSkillIconId
                                      : skill->passive ? skill->passive->passiveSkillIconId
                                                       : 0);
  iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      skill->active ? ImageHelper::GetActiveSkillIconPath(iconId)
                    : ImageHelper::GetPassiveSkillIconPath(iconId));
}

void AllUnitSkillIcon::SetGrayScale() {
  iconImage->material = platform::Material::Named("grey");
}

void SkillTooltip::Setup(const Shared<Models::Skill>& skill) {
  // A passive skill does not write distanceAttackTypeText, so without this reset a tooltip that is
  // filled again would still show the words of the active skill before it.
  for (const auto& text : {conditionText, rangeText, distanceAttackTypeText}) text->text = kUnknown;
  for (const auto& text : {skillNameText, skillLevelText, skillDescriptionText}) text->text.clear();
  releaseText->object.SetActive(false);
  if (!skill) return;
  skillNameText->text = skill->Name();
  // Level 4 reads "Lv.4", level 5 and above carry the mark, as in "Lv.5(極)".
  skillLevelText->text =
      platform::Format("Lv.{0}{1}", skill->level, skill->level >= kMasterLevel ? "(極)" : "");
  if (skill->active) SetActive(*skill->active);
  // Comes after the active part, so for a skill with both, the passive condition, range and
  // description replace the active ones, while the distance and attack stay.
  if (skill->passive) SetPassive(*skill->passive);
  // Only status 0 goes on to show the condition; for the others the line stays hidden, as set
  // above.
  if (skill->releaseStatus != 0) return;
  releaseText->text = ReleaseCondition(*skill);
  releaseText->object.SetActive(true);
}

ActiveSkillNames::ActiveSkillNames(const Models::Skill::Active& active)
    : condition(NameOf<Queries::ActiveSkillCondition>(&Models::ActiveSkillCondition::activeSkillConditionType,
                                                      &Models::ActiveSkillCondition::activeSkillConditionName,
                                                      active.activeSkillConditionType)),
      range(NameOf<Queries::ActiveSkillsRange>(&Models::ActiveSkillsRange::activeSkillRangeType,
                                               &Models::ActiveSkillsRange::activeSkillRangeName,
                                               active.rangeType)) {
  const std::string attack = NameOf<Queries::ActiveSkillAttackType>(
                        &Models::ActiveSkillAttackType::activeSkillAttackType,
                        &Models::ActiveSkillAttackType::activeSkillAttackName, active.attackType),
                    distance = NameOf<Queries::ActiveSkillDistance>(
                        &Models::ActiveSkillDistance::activeSkillDistanceType,
                        &Models::ActiveSkillDistance::activeSkillDistanceName, active.distanceType);
  // Half a pair is not kept: if either name is unknown the whole stays empty, and the tooltip
  // shows "--".
  if (!attack.empty() && !distance.empty()) distanceAttack = distance + " " + attack;
}

void SkillTooltip::SetActive(const Models::Skill::Active& active) {
  const ActiveSkillNames names(active);
  conditionText->text = OrUnknown(names.condition);
  rangeText->text = OrUnknown(names.range);
  distanceAttackTypeText->text = OrUnknown(names.distanceAttack);
  skillDescriptionText->text = active.activeSkillDescription;
}

void SkillTooltip::SetPassive(const Models::Skill::Passive& passive) {
  conditionText->text = OrUnknown(NameOf<Queries::PassiveSkillConditionsType>(
      &Models::PassiveSkillConditionsType::passiveSkillConditionsType,
      &Models::PassiveSkillConditionsType::passiveSkillConditionsName, passive.passiveSkillConditionType));
  rangeText->text = "自分";
  skillDescriptionText->text = passive.passiveSkillDescription;
}

}  // namespace Korvath
