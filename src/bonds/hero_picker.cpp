#include "bonds/hero_picker.h"

#include "core/config_service.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

void HeroPicker::Begin(std::string_view saveKey) {
  sortFilterButton->RestoreCard(saveKey, {this, [this] { ShowList(); }});
  ShowChosen(false);
}

void HeroPicker::ShowHeroes(const List<Models::Card>& heroes) {
  allCardList = heroes;
  const i64 count = CountHeroes(), most = UserService::Instance()->status->maxCardCount;
  cardCountText->text = platform::Format("{0}/{1}", count, most);
  cardCountText->color = count > most ? platform::Color{1, 0, 0, 1} : platform::Color{1, 1, 1, 1};
  if (selectCardInfo) {  // the record may be a newer one
    const auto chosen =
        std::ranges::find_if(heroes, [this](const Shared<Models::Card>& hero) { return IsChosen(*hero); });
    Select(chosen == heroes.end() ? nullptr : *chosen);
  }
  ShowList();
}

i64 HeroPicker::CountHeroes() const {
  return UserService::Instance()->status->cardCount;
}

void HeroPicker::ShowList() {
  constexpr std::size_t kPage = 8;
  shownCards = sortFilterButton->Arrange(allCardList);
  cardIconList.assign(shownCards.size(), nullptr);
  scrollPager->SetChildren(this, cardIconPrefab, shownCards.size(),
                           [this](const Ref<CardIcon1>& icon, int index) { SetUpCard(icon, index); });
  const std::size_t row = IsPhone() ? kPage / 2 : kPage;
  for (std::size_t at = cardIconList.size(); at < kPage || at % row != 0; ++at)
    scrollPager->SetChild(*emptyCardIconPrefab.Create());
  scrollPager->SetForcePageOne();
  if (cardIconList.empty()) {
    ShowChosen(false);
  } else if (ChosenIndex() >= 0) {
    ShowChosen(true);
  }
}

void HeroPicker::SetUpCard(const Ref<CardIcon1>& icon, int index) {
  const Shared<Models::Card>& hero = shownCards[index];
  cardIconList[index] = icon;
  icon->Setup(hero);
  icon->SetLockDisable();
  icon->SetGrayOut(hero->cardType == Models::Card::Constants::CardTypeSynthesis);
  icon->CheckShowValentineEffect();
  icon->SetSelectFrameActive(IsChosen(*hero));
  icon->Button()->OnPress(this, [this, hero] { OnPressed(hero); });
}

int HeroPicker::ChosenIndex() const {
  const auto chosen =
      std::ranges::find_if(shownCards, [this](const Shared<Models::Card>& hero) { return IsChosen(*hero); });
  return chosen == shownCards.end() ? -1 : static_cast<int>(chosen - shownCards.begin());
}

Ref<CardIcon1> HeroPicker::ChosenIcon() const {
  const int index = ChosenIndex();
  return index < 0 ? nullptr : cardIconList[index];
}

void HeroPicker::TurnToChosen() {
  if (const int index = ChosenIndex(); index >= 0) scrollPager->SetIndex(index);
}

void HeroPicker::Select(const Shared<Models::Card>& hero) {
  selectCardInfo = hero;
  for (const Ref<CardIcon1>& icon : cardIconList) {
    if (icon) icon->SetSelectFrameActive(IsChosen(*icon->GetCardInfo()));
  }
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
