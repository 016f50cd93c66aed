#include "bonds/hero_picker.h"

#include "records/user_service.h"

namespace Korvath {

void HeroPicker::Begin(const List<Models::Card>& heroes, const Shared<Models::Card>& chosen,
                       std::string_view saveKey) {
  sortFilterButton->RestoreCard(saveKey, {this, [this] { ShowList(); }});
  allUnitInfoTabView->object.SetActive(false);
  uiCharacter->object.SetActive(false);
  okButton->SetInteractable(false);
  if (chosen) Select(chosen);
  ShowHeroes(heroes);
  const auto icon = std::ranges::find_if(cardIconList, [&](const Ref<CardIcon1>& tile) {
    return chosen && tile->GetCardInfo()->cardSeqId == chosen->cardSeqId;
  });
  if (icon != cardIconList.end()) scrollPager->SetIndex(static_cast<int>(icon - cardIconList.begin()));
}

void HeroPicker::ShowHeroes(const List<Models::Card>& heroes) {
  allCardList = heroes;
  const Models::UserStatus& status = *UserService::Instance()->status;
  cardCountText->text = platform::Format("{0}/{1}", status.cardCount, status.maxCardCount);
  ShowList();
}

void HeroPicker::ShowList() {
  scrollPager->AllChildDestroy();
  cardIconList.clear();
  for (const Shared<Models::Card>& hero : sortFilterButton->Arrange(allCardList)) {
    const Ref<CardIcon1> icon = cardIconPrefab.Create();
    icon->Setup(hero);
    icon->SetLockDisable();
    icon->SetGrayOut(hero->cardType == Models::Card::Constants::CardTypeSynthesis);
    icon->SetSelectFrameActive(selectCardInfo && selectCardInfo->cardSeqId == hero->cardSeqId);
    icon->SetEventClick({this, [this](const Ref<CardIconBase>& pressed) { Select(pressed->GetCardInfo()); }});
    cardIconList.push_back(icon);
    scrollPager->SetChild(icon->object);
  }
  for (int at = static_cast<int>(cardIconList.size()); at == 0 || at % kPage != 0; ++at)
    scrollPager->SetChild(*emptyCardIconPrefab.Create());
  scrollPager->SetForcePageOne();
}

void HeroPicker::Select(const Shared<Models::Card>& hero) {
  selectCardInfo = hero;
  for (const Ref<CardIcon1>& icon : cardIconList)
    icon->SetSelectFrameActive(icon->GetCardInfo()->cardSeqId == hero->cardSeqId);
  allUnitInfoTabView->object.SetActive(true);
  allUnitInfoTabView->Setup(hero);
  uiCharacter->object.SetActive(true);
  uiCharacter->ShowCard(hero->cardId, hero->rarity);
  okButton->SetInteractable(true);
}

}  // namespace Korvath
