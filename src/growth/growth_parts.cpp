/*
 * Fills the widgets that tell what growing costs and brings, and the stage on which a grown hero
 * stands. Both ability tables read one list that pairs each value with its change, so their rows
 * must keep its order. The result stage hands the card and its change to the hero panel.
 */
#include "growth/growth_parts.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/roster.h"
#include "platform/objects/object_builder.h"
#include "services/sound_service.h"
#include "stage/view_service.h"
#include "widgets/heroes/parameters.h"

namespace Korvath {

namespace {

const platform::Part<NeedItemSet> item;
const platform::Part<CharAbility> table;
const platform::Part<GrownHeroPanel> panel;

// In the order in which the growth screens list them, each with its change.
std::array<std::pair<i64, i64>, 7> AbilitiesOf(const Models::Card& card,
                                               const Shared<Models::ParameterDiff>& change) {
  const Models::ParameterDiff none;
  const Models::ParameterDiff& diff = change ? *change : none;
  return {{{card.maxHp, diff.maxHp},
           {card.str, diff.str},
           {card.inte, diff.inte},
           {card.vit, diff.vit},
           {card.agi, diff.agi},
           {card.pie, diff.pie},
           {card.luk, diff.luk}}};
}

void ShowAbility(const Ref<ui::Text>& value, const Ref<ui::Text>& change, std::pair<i64, i64> ability) {
  value->text = std::to_string(ability.first);
  // The value before is worked back from the change: an ability of 120 that rose by 20 gives 100
  // and 120.
  AllUnitComponet::SetChangeParamBaseText(change, ability.first - ability.second, ability.first);
}

}  // namespace

void NeedItemSet::OnCreated() {
  itemTooltip->object.SetActive(false);
  m_eventOnPointEnter.Add(this, [this] { itemTooltip->object.SetActive(true); });
  m_eventOnPointExit.Add(this, [this] { itemTooltip->object.SetActive(false); });
}

void NeedItemSet::Setup(i64 iconId, const std::string& name, i64 needed, i64 held) {
  iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(iconId));
  itemTooltip->text = name;
  needQuantityText->text = std::to_string(needed);
  quantityText->text = std::to_string(held);
  // Holding just as many as needed is enough: 10 of 10 passes, 9 of 10 turns to the alarm colour.
  if (held < needed) quantityText->color = platform::look::kAlarm;
}

void CharAbility::Setup(const Models::Card& now, const Shared<Models::Card>& later,
                        const Shared<Models::ParameterDiff>& diff) {
  // The later card counts only together with its change, since the values before are found by
  // subtracting that change. If either is missing, the present card's numbers are used.
  const auto abilities = AbilitiesOf(later && diff ? *later : now, diff);
  for (std::size_t at = 0; at < abilities.size(); ++at) {
    before[at]->text = std::to_string(abilities[at].first - abilities[at].second);
    ShowAbility(after[at], change[at], abilities[at]);
  }
}

void GrownHeroPanel::Setup(const Models::Card& card, const Shared<Models::ParameterDiff>& diff, i64 levels) {
  jobIconBase->Show(card);
  nameText->text = card.cardName;
  levelText->text = std::to_string(card.level);
  // The default of 0 levels leaves this empty, while 3 gives (+3).
  diffLevelText->text = levels > 0 ? platform::Format("(+{0})", levels) : "";
  const auto abilities = AbilitiesOf(card, diff);
  for (std::size_t at = 0; at < abilities.size(); ++at) ShowAbility(values[at], change[at], abilities[at]);
}

void GrowthResult::Show(const GrownContext& context, const Shared<Models::ParameterDiff>& diff,
                        const List<Models::Skill>& skills) {
  SoundService::Instance()->Play(BgmKeys::MainTheme);
  // The caller must have made sure of this card, as it is dereferenced below without a test.
  const Shared<Models::Card> card = context.afterCardInfo;
  uiCharacter->ShowCard(card->cardId, card->rarity, FacePattern::Joy);
  uvAnimatorTemplate.Create(uvAnimatorContainer)->player->Play(card, true, "idle", 0, 30);
  panel->Setup(*card, diff);
  panel->Skills()->Setup(skills);
  // Box, card and tab are captured by value, because context is only a reference and the touch
  // comes after this call has ended.
  closeButton->OnPress(this, [box = context.cardBoxAll, card, tab = context.cardType] {
    ViewService::Instance()->ChangeView(AllUnitInfoViewContext::InList(box, card, tab));
  });
}

}  // namespace Korvath
