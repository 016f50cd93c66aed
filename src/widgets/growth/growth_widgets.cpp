#include "widgets/growth/growth_widgets.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "core/master_service.h"
#include "platform/object_builder.h"
#include "widgets/heroes/parameters.h"

namespace Korvath {

namespace {

constexpr platform::Color kRed{1, 0, 0, 1}, kYellow{1, 235 / 255.0f, 4 / 255.0f, 1}, kWhite{1, 1, 1, 1},
    kAsleep{0.56f, 0.59f, 0.72f, 1};
constexpr float kTired = 26;  // hundredths of the soul

const platform::Part<SynthesisExpGauge> gauge;
const platform::Part<SynthesisSmallCard> smallCard;
const platform::Part<SynthesisCardTooltip> cardTooltip;
const platform::Part<SynthesisSkillTooltip> skillTooltip;
const platform::Part<SynthesisSkillSetIcon> skillBar;
const platform::Part<SkillPages> skillPages;
const platform::Part<GrownHeroPanel> panel;

// The name of the first row of that type; "--" without one.
template <class Q>
std::string NameOf(i64 type, auto typeOf, auto nameOf) {
  for (const auto& row : MasterService::Instance()->Get<Q>().rows) {
    if ((*row).*typeOf == type) return (*row).*nameOf;
  }
  return "--";
}

bool IsInherited(const Models::Skill& skill) {
  return skill.inheritanceType == 1;
}

}  // namespace

// Where there is no next level, it is full.
void SynthesisExpGauge::SetExpInfo(const Models::Card& card, i64 gain) {
  const auto part = [&](i64 exp) {
    const i64 span = card.nextExp - card.startExp;
    return span <= 0 ? 1.0f : static_cast<float>(exp - card.startExp) / static_cast<float>(span);
  };
  slider->SetValue(part(card.exp));
  simulateSlider->SetValue(gain == 0 ? 0 : part(card.exp + gain));
}

void SynthesisSmallCard::OnCreated() {
  cardButton->OnPress(this, [this] {
    if (const Shared<Models::Card> card = cardInfo) eventClick(card);
  });
}

void SynthesisSmallCard::Setup(const Shared<Models::Card>& card) {
  cardInfo = card;
  cardImage->object.SetActive(card != nullptr);
  jobIconBase->object.SetActive(card != nullptr);
  if (!card) return;
  cardImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconSPath(card->cardId, card->rarity, card->colorType));
  jobIconBase->Show(*card);
}

void SynthesisCardTooltip::Setup(const Models::Card& card) {
  const bool isCrow = card.cardType == Models::Card::Constants::CardTypeSynthesis;
  nameText->text = card.cardName;
  levelText->text = std::to_string(card.level);
  veryIcon->SetActive(card.isLvMax);
  soulText->text = platform::Format("{0}/{1}", card.soul, card.maxSoul);
  const bool isTired = card.maxSoul == 0 || 100.0f * card.soul / card.maxSoul < kTired;
  soulText->color = card.soul == 0 ? kRed : isTired ? kYellow : kWhite;
  expGuage->SetExpInfo(card.exp - card.startExp, card.nextExp - card.startExp);
  jobIconBase->Show(card);
  for (const Ref<Object>& part : {Ref<Object>(&trustGuage->object), runeFrame, equipmentsFrame})
    part->SetActive(!isCrow);
  tribeSetIcon->object.SetActive(!isCrow && (card.generation == 2 || card.generation == 3));
  tribeSetIcon->SetTribeInfo(std::to_string(card.tribe), std::to_string(card.parentTribe1),
                             std::to_string(card.parentTribe2), std::to_string(card.generation));
  trustGuage->SetTrustInfo(card.trustLevel, card.trustExp - card.startTrustExp,
                           card.nextTrustExp - card.startTrustExp);
  for (const auto& icon : runes) icon->object.SetActive(false);
  for (const auto& icon : equipments) icon->object.SetActive(false);
  std::size_t at = 0;
  for (const Shared<Models::Rune>& rune : card.runesList) {
    if (at == runes.size()) break;
    runes[at]->object.SetActive(true);
    runes[at++]->Setup(rune);
  }
  for (const Shared<Models::Equipments>& piece : card.equipmentList) {
    if (piece->partSlot < 0 || piece->partSlot >= std::ssize(equipments)) continue;
    const auto& icon = equipments[static_cast<std::size_t>(piece->partSlot)];
    icon->object.SetActive(true);
    icon->Setup(piece);
  }
  object.SetActive(true);
}

// --- Skills.

std::string SynthesisSkillTooltip::ReleaseLine(const Models::Skill& skill) {
  std::string line = platform::Format("Lv.{0}", skill.releaseLevel);
  if (skill.releaseTrustLevel > 0) line += platform::Format("+親愛度{0}", skill.releaseTrustLevel);
  if (skill.releaseType == 2) {
    line += "+陰陽転身";
  } else if (skill.releaseJobType == 3) {
    line += "+陰転身";
  } else if (skill.releaseJobType == 2) {
    line += "+陽転身";
  }
  return line + "で解放";
}

void SynthesisSkillTooltip::Setup(const Models::Skill& skill) {
  using namespace Models;
  conditionText->text = rangeText->text = attackText->text = "--";
  skillDescriptionText->text = "";
  if (skill.active) {
    const Skill::Active& active = *skill.active;
    conditionText->text = NameOf<Queries::ActiveSkillCondition>(
        active.activeSkillConditionType, &ActiveSkillCondition::activeSkillConditionType,
        &ActiveSkillCondition::activeSkillConditionName);
    rangeText->text = NameOf<Queries::ActiveSkillsRange>(
        active.rangeType, &ActiveSkillsRange::activeSkillRangeType, &ActiveSkillsRange::activeSkillRangeName);
    const std::string distance = NameOf<Queries::ActiveSkillDistance>(
                          active.distanceType, &ActiveSkillDistance::activeSkillDistanceType,
                          &ActiveSkillDistance::activeSkillDistanceName),
                      attack = NameOf<Queries::ActiveSkillAttackType>(
                          active.attackType, &ActiveSkillAttackType::activeSkillAttackType,
                          &ActiveSkillAttackType::activeSkillAttackName);
    if (distance != "--" && attack != "--") attackText->text = distance + " " + attack;
    skillDescriptionText->text = active.activeSkillDescription;
  } else if (skill.passive) {
    conditionText->text = NameOf<Queries::PassiveSkillConditionsType>(
        skill.passive->passiveSkillConditionType, &PassiveSkillConditionsType::passiveSkillConditionsType,
        &PassiveSkillConditionsType::passiveSkillConditionsName);
    rangeText->text = "自分";
    skillDescriptionText->text = skill.passive->passiveSkillDescription;
  }
  releaseText->text = skill.releaseStatus == 0 ? ReleaseLine(skill) : "";
  object.SetActive(true);
}

void SynthesisSkillSetIcon::OnCreated() {
  for (const Ref<Object>& part : {selectFrame, shine, lost}) part->SetActive(false);
}

void SynthesisSkillSetIcon::Setup(const Shared<Models::Skill>& skill) {
  skillInfo = skill;
  const bool isAsleep = skill->releaseStatus == 0;
  nameText->text = skill->active    ? skill->active->activeSkillName
                   : skill->passive ? skill->passive->passiveSkillName
                                    : "";
  levelText->text = platform::Format("Lv {0}", skill->level);
  diffLevelText->text = "";
  releaseText->text = isAsleep ? SynthesisSkillTooltip::ReleaseLine(*skill) : "";
  if (skill->active) {
    iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetActiveSkillIconPath(static_cast<i32>(skill->active->activeSkillIconId)));
  } else if (skill->passive) {
    iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetPassiveSkillIconPath(static_cast<i32>(skill->passive->passiveSkillIconId)));
  }
  iconImage->material = isAsleep ? platform::Material::Named("grey") : nullptr;
  if (isAsleep) nameText->color = levelText->color = kAsleep;
}

void SynthesisSkillSetIcon::SetUpLevel(i64 gain) {
  diffLevelText->text = platform::Format("(↑{0})", gain);
}

void SynthesisSkillSetIcon::SetLost() {
  lost->SetActive(true);
}

void SynthesisSkillSetIcon::SetPlayAnime(bool play) {
  shine->SetActive(play);
}

void SynthesisSkillSetIcon::OnPointerEnter(ui::PointerEvent&) {
  selectFrame->SetActive(true);
  eventMouseOver(this);
}

void SynthesisSkillSetIcon::OnPointerExit(ui::PointerEvent&) {
  selectFrame->SetActive(false);
  eventMouseOut();
}

Ref<SynthesisSkillSetIcon> SkillPages::Add(const Shared<Models::Skill>& skill) {
  const Ref<SynthesisSkillSetIcon> bar = skillSetIconTemplate.Create();
  bar->Setup(skill);
  bar->eventMouseOver.Add(
      this, [this](const Ref<SynthesisSkillSetIcon>& pointed) { tooltip->Setup(*pointed->GetSkillInfo()); });
  bar->eventMouseOut.Add(this, [this] { tooltip->object.SetActive(false); });
  pager->SetChild(bar->object);
  bars.push_back(bar);
  return bar;
}

void SkillPages::Setup(const List<Models::Skill>& skills, const List<Models::Skill>& lost) {
  pager->AllChildDestroy();
  bars.clear();
  for (const bool inherited : {false, true}) {
    for (const Shared<Models::Skill>& skill : skills) {
      if (IsInherited(*skill) == inherited) Add(skill);
    }
  }
  for (const Shared<Models::Skill>& skill : lost) Add(skill)->SetLost();
  pager->SetForcePageOne();
}

std::vector<Ref<SynthesisSkillSetIcon>> SkillPages::Mark(const List<Models::Skill>& gains,
                                                         bool released) const {
  std::vector<Ref<SynthesisSkillSetIcon>> marked;
  for (const Ref<SynthesisSkillSetIcon>& bar : bars) {
    for (const Shared<Models::Skill>& gain : gains) {
      if (gain->skillSeqId != bar->GetSkillInfo()->skillSeqId) continue;
      if (released ? gain->releaseStatus == 1 : gain->level > 0) marked.push_back(bar);
      if (!released && gain->level > 0) bar->SetUpLevel(gain->level);
      break;
    }
  }
  return marked;
}

// --- The numbers.

std::array<std::pair<i64, i64>, 7> AbilitiesOf(const Models::Card& card, const Models::ParameterDiff& diff) {
  return {{{card.maxHp, diff.maxHp},
           {card.str, diff.str},
           {card.inte, diff.inte},
           {card.vit, diff.vit},
           {card.pie, diff.pie},
           {card.agi, diff.agi},
           {card.luk, diff.luk}}};
}

void ShowAbility(const Ref<ui::Text>& value, const Ref<ui::Text>& gain, std::pair<i64, i64> ability) {
  value->text = std::to_string(ability.first);
  AllUnitComponet::SetChangeParamBaseText(gain, ability.first - ability.second, ability.first);
}

void GrownHeroPanel::Setup(const Models::Card& card, const Models::ParameterDiff& diff, i64 levels) {
  jobIconBase->Show(card);
  nameText->text = card.cardName;
  levelText->text = std::to_string(card.level);
  diffLevelText->text = levels > 0 ? platform::Format("(+{0})", levels) : "";
  const auto abilities = AbilitiesOf(card, diff);
  for (std::size_t at = 0; at < abilities.size(); ++at) ShowAbility(values[at], gains[at], abilities[at]);
}

}  // namespace Korvath
