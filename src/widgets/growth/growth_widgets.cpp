#include "widgets/growth/growth_widgets.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "records/card.h"

namespace Korvath {

namespace {

constexpr platform::Color kRed{1, 0, 0, 1}, kYellow{1, 235 / 255.0f, 4 / 255.0f, 1}, kWhite{1, 1, 1, 1};
constexpr float kTired = 26;  // hundredths of the soul

const platform::Part<SynthesisExpGauge> gauge;
const platform::Part<SynthesisSmallCard> smallCard;
const platform::Part<SynthesisCardTooltip> cardTooltip;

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
  constexpr float kCrowHeight = 132;  // there is less to tell
  const bool isCrow = card.cardType == Models::Card::Constants::CardTypeSynthesis;
  object.SetSize({size.x, isCrow ? kCrowHeight : size.y});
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
  std::size_t count = 0;
  for (const Shared<Models::Rune>& rune : card.runesList) {
    const auto& icon = runes[std::min(count++, runes.size() - 1)];  // what has no place lies on the last
    icon->object.SetActive(true);
    icon->Setup(rune);
  }
  for (const Shared<Models::Equipments>& piece : card.equipmentList) {
    if (piece->partSlot < 0 || piece->partSlot >= std::ssize(equipments)) continue;
    const auto& icon = equipments[static_cast<std::size_t>(piece->partSlot)];
    icon->object.SetActive(true);
    icon->Setup(piece);
  }
  object.SetActive(true);
}

std::vector<i64> IdsOf(const std::vector<Shared<Models::Card>>& cards) {
  std::vector<i64> ids;
  for (const Shared<Models::Card>& card : cards) ids.push_back(card->cardSeqId);
  return ids;
}

}  // namespace Korvath
