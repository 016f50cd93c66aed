#include "growth/growth_parts.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sound_service.h"
#include "contexts/roster.h"
#include "platform/object_builder.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

const platform::Part<NeededItem> item;
const platform::Part<AbilityTable> table;

}  // namespace

void Replace(const Shared<Models::CardBoxAll>& box, const Shared<Models::Card>& card) {
  if (!box) return;
  for (Shared<Models::Card>& own : box->GetCardAll()) {
    if (own->cardSeqId == card->cardSeqId) own = card;
  }
}

void NeededItem::Setup(i64 iconId, const std::string& name, i64 needed, i64 held) {
  iconImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(iconId));
  nameText->text = name;
  needText->text = std::to_string(needed);
  haveText->text = std::to_string(held);
  if (held < needed) haveText->color = {1, 0, 0, 1};
}

void AbilityTable::Setup(const Models::Card& later, const Models::ParameterDiff& diff) {
  const auto abilities = AbilitiesOf(later, diff);
  for (std::size_t at = 0; at < abilities.size(); ++at) {
    before[at]->text = std::to_string(abilities[at].first - abilities[at].second);
    ShowAbility(after[at], gains[at], abilities[at]);
  }
}

void GrowthResult::Show(const GrownContext& context, const Models::ParameterDiff& diff) {
  SoundService::Instance()->Play(BgmKeys::MainTheme);
  const Shared<Models::Card> card = context.afterCardInfo;
  uiCharacter->ShowCharacterAsync(card->cardId, FacePattern::Joy);
  panel->Setup(*card, diff);
  panel->Skills()->Setup(card->skillList);
  closeButton->OnPress(this, [box = context.cardBoxAll, card, tab = context.cardType] {
    ViewService::Instance()->ChangeView(AllUnitInfoViewContext::InList(box, card, tab));
  });
}

}  // namespace Korvath
