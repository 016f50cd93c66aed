/*
 * Lists the hero's skills beside a detail panel and lets the player set or unset one. Initialized
 * keeps the shared context, and Setup rebuilds the panel and the list from its selectCard. A press
 * on an unset skill selects it and previews its passive values, and the change button then sends
 * the set command; a press on a set skill sends the unset command at once. Both commands run
 * through Change, which puts the card from the reply into the context and calls Setup again.
 */
#include "roster/skill_window.h"

#include "core/config_service.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "widgets/pointer/tooltip_shower.h"

namespace Korvath {

namespace {

constexpr const char* kNone = "--";

const platform::Part<AllUnitSkillSetIcon> slot;
const platform::Part<AllUnitSkillCharDetailPanel> panel;
const platform::Part<AllUnitSkillWindow> window;

using Values = std::array<i64, 7>;

// SetPassiveSkill picks one of these values by attribute type minus one, so the order here has to
// follow that enum.
Values Attacks(const Models::Elements& from) {
  return {from.attackFire,  from.attackWater, from.attackWind, from.attackThunder,
          from.attackEarth, from.attackHoly,  from.attackDark};
}

// The position decides the text that shows a value, so this order has to match defenceTexts and
// changeDefenceTexts.
Values Defences(const Models::Elements& from) {
  return {from.defenseFire,  from.defenseWater, from.defenseWind, from.defenseThunder,
          from.defenseEarth, from.defenseHoly,  from.defenseDark};
}

// What a passive skill adds; nothing for no skill.
template <class Read>
Values Of(const Shared<Models::Skill>& skill, Read read) {
  return skill && skill->passive ? read(*skill->passive) : Values{};
}

}  // namespace

// --- A skill.

void AllUnitSkillSetIcon::OnCreated() {
  selectFrame->SetActive(false);
  button->OnPress(this, [this] { eventClick(); });
  mouseArea->SetOnPointEnterDelegate({this, [this] { eventMouse(true); }});
  mouseArea->SetOnPointExitDelegate({this, [this] { eventMouse(false); }});
}

// Needs a skill, since its fields are read without a check.
void AllUnitSkillSetIcon::Setup(const Shared<Models::Skill>& skill) {
  const bool isLocked = skill->releaseStatus == 0;
  skillInfo = skill;
  icon->Setup(skill);
  if (isLocked) icon->SetGrayScale();
  nameText->text = skill->Name();
  levelText->text = std::to_string(skill->level);
  inheritIcon->SetActive(skill->inheritanceType != 0);
  equipmentsFrame->SetActive(skill->equipStatus == 1);
  inactiveFrame->SetActive(isLocked);
}

void AllUnitSkillSetIcon::SetSelect(bool selected) {
  selectFrame->SetActive(selected);
}

// --- The hero.

void AllUnitSkillCharDetailPanel::OnCreated() {
  tooltip->object.SetActive(false);
  for (std::size_t kind = 0; kind < skills.size(); ++kind) {
    const Ref<MouseOverArea> area = skills[kind].area;
    area->SetOnPointEnterDelegate({this, [this, kind, area] {
                                     // Looks the skill up when the pointer enters, not when the
                                     // handler is made, so it shows what the latest Setup put
                                     // there.
                                     tooltip->Setup(set[kind]);
                                     ShowTooltipOver(tooltip->object, area->object);
                                   }});
    area->SetOnPointExitDelegate({this, [this] { tooltip->object.SetActive(false); }});
  }
}

void AllUnitSkillCharDetailPanel::Setup(const Shared<Models::Card>& card) {
  cardInfo = card;
  cardIcon->Setup(*card);
  levelText->text = std::to_string(card->level);
  // Emptied first, so that a skill which is no longer set does not linger from the previous card.
  set = {};
  for (const auto& skill : card->skillList) {
    // Place 0 takes the active skill and place 1 the passive one. A skill with both parts goes to
    // place 0, and a later set skill replaces an earlier one of its kind.
    if (skill->equipStatus == 1 && (skill->active || skill->passive)) set[skill->active ? 0 : 1] = skill;
  }
  for (std::size_t kind = 0; kind < skills.size(); ++kind) {
    const Shared<Models::Skill>& skill = set[kind];
    skills[kind].icon->object.SetActive(static_cast<bool>(skill));
    if (skill) skills[kind].icon->Setup(skill);
    skills[kind].nameText->text = skill ? skill->Name() : kNone;
    skills[kind].levelText->text = skill ? std::to_string(skill->level) : kNone;
  }
  SetPassiveDefault();
}

// Also wipes a preview, by clearing the change texts. It reads cardInfo, so Setup stores the card
// before calling it.
void AllUnitSkillCharDetailPanel::SetPassiveDefault() {
  const auto attack = AllUnitComponet::GetCardAttackAttribute(*cardInfo);
  const bool attacks = AllUnitComponet::CheckEquipmentsWeapon(*cardInfo) &&
                       attack.type != AllUnitComponet::eAttributeType::TypeNone;
  // This flag is more than looks: SetPassiveSkill reads it back to decide whether an attack value
  // can be previewed.
  attackIcon->object.SetActive(attacks);
  attackIcon->ChangeTexture(AllUnitComponet::GetAttributeIconName(attack.type));
  attributeAttackText->text = attacks ? std::to_string(attack.num) : kNone;
  changeAttributeAttackText->text.clear();
  const Values defences = AllUnitComponet::CheckEquipmentsOther(*cardInfo) ? Defences(*cardInfo) : Values{};
  for (std::size_t at = 0; at < defences.size(); ++at) {
    defenceTexts[at]->text = std::to_string(defences[at]);
    changeDefenceTexts[at]->text.clear();
  }
}

// Shows the card's values as if the passive skill `before` gave way to `after`; a null skill
// counts as zeros. The card's numbers are taken to include `before` already: with 120 on the card,
// 20 from `before` and 35 from `after`, the preview goes from 120 to 135.
void AllUnitSkillCharDetailPanel::SetPassiveSkill(const Shared<Models::Skill>& before,
                                                  const Shared<Models::Skill>& after) {
  SetPassiveDefault();
  const auto show = [](const Ref<ui::Text>& text, const Ref<ui::Text>& change, i64 now, i64 gain) {
    AllUnitComponet::SetParamText(text, now, now + gain);
    AllUnitComponet::SetChangeParamBaseText(change, now, now + gain);
  };
  const auto attack = AllUnitComponet::GetCardAttackAttribute(*cardInfo);
  if (attackIcon->object.IsActive()) {
    // The icon is active only for a type other than TypeNone, so there is an attribute to look up.
    // Type 1 reads index 0, which is fire.
    const auto type = static_cast<std::size_t>(attack.type) - 1;
    show(attributeAttackText, changeAttributeAttackText, attack.num,
         Of(after, Attacks)[type] - Of(before, Attacks)[type]);
  }
  const Values now = Defences(*cardInfo), gained = Of(after, Defences), lost = Of(before, Defences);
  for (std::size_t at = 0; at < now.size(); ++at)
    show(defenceTexts[at], changeDefenceTexts[at], now[at], gained[at] - lost[at]);
}

// --- The list.

void AllUnitSkillWindow::OnCreated() {
  changeButton->OnPress(this, [this] {
    // A press during a running change is dropped, so two commands never overlap.
    if (!selected || changing.IsRunning()) return;
    changing = StartStep(Change(
        Commands::Skill::SetSkill(context->selectCard->cardSeqId, selected->GetSkillInfo()->skillSeqId)));
  });
  // Scrolling moves the icons away from the tooltip that was placed over one of them.
  skillList->changed.Add(this, [this](platform::Vec2) { tooltip->object.SetActive(false); });
}

void AllUnitSkillWindow::Initialized(std::shared_ptr<AllUnitChangeViewContext> changed) {
  context = std::move(changed);
  Setup();
}

void AllUnitSkillWindow::Setup() {
  selected = nullptr;
  // SetSkillIcon only ever assigns this, so without the reset a passive skill just unset would
  // still be subtracted in previews. The resets have to come before CreateIcon, which fills it in
  // again.
  equipmentPassive = nullptr;
  charDetailPanel->Setup(context->selectCard);
  changeButton->SetInteractable(false);
  tooltip->object.SetActive(false);
  CreateIcon();
}

void AllUnitSkillWindow::CreateIcon() {
  constexpr i64 kInherited = 1;
  skillList->content->DestroyChildren();
  setIconList.clear();
  // Two passes put the skills of inheritance type 1 last and keep the card's order within each
  // group: types 1, 0, 2, 1 are listed as 0, 2, 1, 1.
  for (const bool inherited : {false, true}) {
    for (const auto& skill : context->selectCard->skillList) {
      if ((skill->inheritanceType == kInherited) == inherited) SetSkillIcon(skill);
    }
  }
  noSkills->SetActive(setIconList.empty());
}

void AllUnitSkillWindow::SetSkillIcon(const Shared<Models::Skill>& skill) {
  const Ref<AllUnitSkillSetIcon> icon = skillPrefab.Create(skillList->content);
  icon->Setup(skill);
  if (skill->equipStatus == 1 && skill->passive) equipmentPassive = skill;
  icon->eventClick.Add(this, [this, icon] { OnClickCard(icon); });
  // On a phone OnClickCard alone shows and hides the tooltip.
  if (!IsPhone()) {
    icon->eventMouse.Add(this, [this, icon](bool isOver) {
      if (isOver) {
        ShowTooltip(*icon);
      } else {
        tooltip->object.SetActive(false);
      }
    });
  }
  setIconList.push_back(icon);
}

void AllUnitSkillWindow::OnClickCard(const Ref<AllUnitSkillSetIcon>& icon) {
  const Shared<Models::Skill> skill = icon->GetSkillInfo();
  // A set skill is never selected; its press goes straight to the server.
  if (skill->equipStatus == 1) {
    if (changing.IsRunning()) return;
    changing =
        StartStep(Change(Commands::Skill::UnsetSkill(context->selectCard->cardSeqId, skill->skillSeqId)));
    return;
  }
  // A locked skill can still be selected and previewed, but the button stays off, so it cannot be
  // sent.
  changeButton->SetInteractable(skill->releaseStatus != 0);
  // Removes the preview of the previous pick, because an active skill brings none to overwrite it.
  charDetailPanel->SetPassiveDefault();
  if (selected == icon) {
    icon->SetSelect(!icon->IsSelect());
  } else {
    if (selected) selected->SetSelect(false);
    selected = icon;
    selected->SetSelect(true);
    if (skill->passive) charDetailPanel->SetPassiveSkill(equipmentPassive, skill);
  }
  ShowTooltip(*icon);
  // Where nothing hovers, the second press takes the explanation away.
  if (IsPhone()) tooltip->object.SetActive(icon->IsSelect());
}

void AllUnitSkillWindow::ShowTooltip(const AllUnitSkillSetIcon& icon) {
  tooltip->Setup(icon.GetSkillInfo());
  ShowTooltipOver(tooltip->object, icon.object);
}

Step AllUnitSkillWindow::Change(RpcCommand command) {
  context->selectCard = New<Models::Card>(co_await Ask(std::move(command), "奥義の変更に失敗しました"));
  // The list of all cards must share the new object, or it would go on showing the old skills.
  // Setup comes last, as it reads selectCard.
  for (Shared<Models::Card>& hero : context->cardAll) {
    if (hero->cardSeqId == context->selectCard->cardSeqId) hero = context->selectCard;
  }
  Setup();
}

}  // namespace Korvath
