/*
 * Fills panels with a deck's heroes and its quest's conditions, and on the staking panels moves
 * jewels between the player's stock and rows of places. Clicking a place fires its event, Press
 * moves one jewel between haveRubys and the row, and CheckButton then sets the buy button. The
 * widgets' own flags record what is staked, so counts are read from them. ShowJewels resets the
 * stock, so stakes are drawn from it afterwards.
 */
#include "widgets/deck/deck_panels.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/expedition.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

using Jewels = Models::QuestJewel::Constants;

const platform::Part<DeckRubyImage> mark;
const platform::Part<DeckRiseRubyButton> place;
const platform::Part<DeckBase> base;
const platform::Part<DeckWeekBase> week;
const platform::Part<DeckLoreBase> lore;
const platform::Part<DeckExpeditionBase> expedition;

}  // namespace

// --- Jewels and places.

void DeckRubyImage::Setup(const Models::QuestJewel::Jewel& jewel) {
  // A status outside the sprites leaves the picture that was there.
  if (jewel.status >= 0 && jewel.status < std::ssize(sprites)) rubyImage->sprite = sprites[jewel.status];
  rubyImage->material = nullptr;
  setRubyFlag = jewel.status == Jewels::JewelTypeFull;
}

bool DeckRubyImage::AddRuby() {
  if (setRubyFlag) return false;
  rubyImage->material = nullptr;
  return setRubyFlag = true;
}

bool DeckRubyImage::RemoveRuby() {
  if (!setRubyFlag) return false;
  rubyImage->material = platform::Material::Named("grey");
  setRubyFlag = false;
  return true;
}

void DeckRiseRubyButton::OnCreated() {
  riseButton->OnPress(this, [this] { onClickEvent(setRubyFlag); });
}

void DeckRiseRubyButton::SetRuby(bool isSet) {
  setRubyFlag = isSet;
  riseButton->image->sprite = isSet ? setImage : unsetImage;
}

// --- The panels.

void DeckPanel::ShowDeck(const Shared<Models::Deck>& deck) {
  RemoveWindow();
  StrategyText->text = deck->strategyName;
  for (const auto& hero : deck->cards) deckCard.Create(cards)->Setup(hero, {});
}

void DeckStakePanel::OnCreated() {
  buyButton->OnPress(this, [this] { onClickBuyEvent(); });
}

void DeckStakePanel::ShowJewels(const Shared<Models::QuestJewel>& jewels) {
  const i64 count = jewels ? std::ssize(jewels->jewels) : 0;
  for (i64 at = 0; at < std::ssize(haveRubys); ++at) {
    // Slots beyond the player's jewels get a filler of type none; with null jewels that is all of
    // them.
    haveRubys[at]->Setup(at < count ? *jewels->jewels[at]
                                    : Models::QuestJewel::Jewel{at, Jewels::JewelTypeNon});
  }
  // Worked out before stakes are drawn, so staking doesn't turn it off, and CheckButton then
  // leaves the buy button disabled.
  isMaxJewel = std::ranges::all_of(haveRubys, [](const auto& ruby) { return ruby->GetSetRuby(); });
  if (isMaxJewel) buyButton->SetInteractable(false);
}

bool DeckStakePanel::RemoveHaveRuby() {
  // Stops at the first success, so one call stakes one jewel, the last free one; false means none
  // was free.
  return std::ranges::any_of(haveRubys.rbegin(), haveRubys.rend(),
                             [](const auto& ruby) { return ruby->RemoveRuby(); });
}

bool DeckStakePanel::Press(const Row& row, bool isSet) {
  const auto is = [=](const auto& place) { return place->GetSetRuby() == isSet; };
  if (isSet) {
    const auto staked = std::ranges::find_if(haveRubys, [](const auto& ruby) { return ruby->AddRuby(); });
    // The last filled place empties: with places 1 and 2 filled, a press on 1 clears 2. The
    // pressed place itself matches, so the search finds something.
    if (staked != haveRubys.end()) (*std::find_if(row.rbegin(), row.rend(), is))->SetRuby(false);
  } else {
    // The jewel is taken first, so that with none free the row stays as it is and callers skip
    // their own steps.
    if (!RemoveHaveRuby()) return false;
    (*std::ranges::find_if(row, is))->SetRuby(true);
  }
  CheckButton();
  return true;
}

int DeckStakePanel::Staked(const Row& row) {
  return static_cast<int>(std::ranges::count_if(row, [](const auto& place) { return place->GetSetRuby(); }));
}

// Jewels are bought only while none is staked.
void DeckStakePanel::CheckButton() {
  if (isMaxJewel) return;
  buyButton->SetInteractable(std::ranges::all_of(rows, [](const Row& row) { return Staked(row) == 0; }));
}

void DeckStakePanel::ResetJewel() {
  for (const Row& row : rows) {
    while (Staked(row) > 0) Press(row, true);
  }
  CheckButton();
}

// --- Stakes on more.

void DeckBase::OnCreated() {
  DeckStakePanel::OnCreated();
  // GetSetJewel reads these by index, so this order is its order: money, experience, treasure.
  rows = {riseMoneyRubys, riseExpRubys, riseGetRubys};
  for (const Row& row : rows) {
    for (const auto& place : row) {
      place->onClickEvent.Add(this, [this, row](bool isSet) {
        if (Press(row, isSet)) TutorialService::Instance()->OnCheckPoint();
      });
    }
  }
}

void DeckBase::Setup(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels) {
  ShowDeck(deck);
  ShowJewels(jewels);
  // ShowJewels has to come first, since it works out isMaxJewel.
  warningText->object.SetActive(isMaxJewel);
}

std::array<int, 3> DeckBase::GetSetJewel() const {
  return {Staked(rows[0]), Staked(rows[1]), Staked(rows[2])};
}

// --- What a stage asks for.

void DeckWeekBase::OnCreated() {
  DeckStakePanel::OnCreated();
  // One empty row from the start, since later code takes front() without asking.
  rows.resize(1);
  for (const auto& place : rubyButtons) {
    place->onClickEvent.Add(this, [this](bool isSet) {
      if (Press(rows.front(), isSet)) onClickRuby();
    });
  }
}

void DeckWeekBase::UpdateDeckSelect(const Shared<Models::Deck>& deck, const Models::QuestStage& stage) {
  // Indexed by the stage's needQuestBet: 1 uses the middle place, 2 the outer two, 3 all. Row 0
  // hides them all and also serves numbers out of range, such as 4.
  constexpr std::array<std::array<bool, 3>, 4> kInUse = {{{}, {0, 1, 0}, {1, 0, 1}, {1, 1, 1}}};
  const bool isKnown = stage.needQuestBet > 0 && stage.needQuestBet < std::ssize(kInUse);
  ShowDeck(deck);
  rows.front().clear();
  for (int at = 0; at < std::ssize(rubyButtons); ++at) {
    const bool isInUse = kInUse[isKnown ? stage.needQuestBet : 0][at];
    rubyButtons[at]->object.SetActive(isInUse);
    if (isInUse) rows.front().push_back(rubyButtons[at]);
  }
  CheckButton();
}

void DeckWeekBase::Updatejewel(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels,
                               const Models::QuestStage& stage) {
  UpdateDeckSelect(deck, stage);
  ShowJewels(jewels);
  // What lies there already stays staked.
  for (const auto& place : rows.front()) {
    // ShowJewels has reset the stock, so each filled place takes a jewel anew. With two places
    // filled and one full jewel, the first stays and the second empties.
    if (place->GetSetRuby()) place->SetRuby(RemoveHaveRuby());
  }
  CheckButton();
}

void DeckWeekBase::Setup(const Shared<Models::Deck>& deck, const Shared<Models::QuestJewel>& jewels,
                         const Models::QuestStage& stage) {
  UpdateDeckSelect(deck, stage);
  ShowJewels(jewels);
  // Earlier stakes don't count here: with three places in use and two full jewels, the first two
  // fill and the third is empty.
  for (const auto& place : rows.front()) place->SetRuby(RemoveHaveRuby());
  CheckButton();
}

// --- A hero's own quest.

void DeckLoreBase::Setup(const Shared<Models::Deck>& deck, const Models::LoreStage& stage) {
  ShowDeck(deck);
  needText->text = platform::Format(
      "この英傑伝承を出撃するには\n<color=yellow>{0}</color>が\n編成されている必要があります。",
      stage.loreCardName);
  needImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(JsonObject(stage.loreCardId).As<i64>(), stage.rarity, stage.colorType));
}

// --- An expedition.

void DeckExpeditionBase::Setup(const Shared<Models::Deck>& deck, const Models::ExpeditionModel& expedition) {
  ShowDeck(deck);
  conditionText->text.clear();
  for (const std::string& condition : expedition.conditions) {
    // A break is added only once there is text, so none leads.
    conditionText->text += (conditionText->text.empty() ? "" : "\n") + condition;
  }
  isMoney = UserService::Instance()->resource->money >= expedition.needMoney;
  needMoneyText->text = std::to_string(expedition.needMoney);
  needMoneyText->color = isMoney ? platform::Color{1, 1, 1, 1} : platform::look::kAlarm;
  warningText->object.SetActive(!isMoney);
}

}  // namespace Korvath
