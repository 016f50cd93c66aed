#include "bonds/hero_picker.h"

#include "core/config_service.h"
#include "records/user_service.h"

namespace Korvath {

void HeroPicker::Begin(std::string_view saveKey) {
  sortFilterButton->RestoreCard(saveKey, {this, [this] { ShowList(); }});
  ShowChosen(false);
}

void HeroPicker::ShowHeroes(const List<Models::Card>& heroes) {
  allCardList = heroes;
  const Models::UserStatus& status = *UserService::Instance()->status;
  cardCountText->text = platform::Format("{0}/{1}", status.cardCount, status.maxCardCount);
  cardCountText->color =
      status.cardCount > status.maxCardCount ? platform::Color{1, 0, 0, 1} : platform::Color{1, 1, 1, 1};
  if (selectCardInfo) {  // the record may be a newer one
    const auto chosen =
        std::ranges::find_if(heroes, [this](const Shared<Models::Card>& hero) { return IsChosen(*hero); });
    Select(chosen == heroes.end() ? nullptr : *chosen);
  }
  ShowList();
}

void HeroPicker::ShowList() {
  constexpr std::size_t kPage = 8;
  scrollPager->AllChildDestroy();
  cardIconList.clear();
  for (const Shared<Models::Card>& hero : sortFilterButton->Arrange(allCardList)) {
    const Ref<CardIcon1> icon = cardIconPrefab.Create();
    icon->Setup(hero);
    icon->SetLockDisable();
    icon->SetGrayOut(hero->cardType == Models::Card::Constants::CardTypeSynthesis);
    icon->CheckShowValentineEffect();
    icon->SetSelectFrameActive(IsChosen(*hero));
    icon->Button()->OnPress(this, [this, hero] { OnPressed(hero); });
    cardIconList.push_back(icon);
    scrollPager->SetChild(icon->object);
  }
  const std::size_t row = ConfigService::Instance().General.IsSP() ? kPage / 2 : kPage;
  for (std::size_t at = cardIconList.size(); at < kPage || at % row != 0; ++at)
    scrollPager->SetChild(*emptyCardIconPrefab.Create());
  scrollPager->SetForcePageOne();
  if (cardIconList.empty()) {
    ShowChosen(false);
  } else if (ChosenIcon()) {
    ShowChosen(true);
  }
}

Ref<CardIcon1> HeroPicker::ChosenIcon() const {
  const auto icon = std::ranges::find_if(
      cardIconList, [this](const Ref<CardIcon1>& tile) { return IsChosen(*tile->GetCardInfo()); });
  return icon == cardIconList.end() ? nullptr : *icon;
}

void HeroPicker::TurnToChosen() {
  const auto icon = std::ranges::find(cardIconList, ChosenIcon());
  if (icon != cardIconList.end()) scrollPager->SetIndex(static_cast<int>(icon - cardIconList.begin()));
}

void HeroPicker::Select(const Shared<Models::Card>& hero) {
  selectCardInfo = hero;
  for (const Ref<CardIcon1>& icon : cardIconList) icon->SetSelectFrameActive(IsChosen(*icon->GetCardInfo()));
  ShowChosen(hero != nullptr);
  if (!hero) return;
  allUnitInfoTabView->Setup(hero);
  uiCharacter->ShowCard(hero->cardId, hero->rarity);
  OnChosen();
}

void HeroPicker::ShowChosen(bool shown) {
  allUnitInfoTabView->object.SetActive(shown);
  uiCharacter->object.SetActive(shown);
  nobodyText->SetActive(!shown);
  okButton->SetInteractable(shown);
}

}  // namespace Korvath
