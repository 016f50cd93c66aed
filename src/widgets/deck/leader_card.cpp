/*
 * Shows one hero of a deck and lets him be pressed to lead it. Setup marks the present leader's
 * button as chosen, and the press handler reads that mark at each press, so the leader's own card
 * stays silent.
 */
#include "widgets/deck/leader_card.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "records/card.h"

namespace Korvath {

void LeaderCard::OnCreated() {
  button->OnPress(this, [this] {
    if (!button->isChosen) eventClick();
  });
}

void LeaderCard::Setup(const Models::Card& hero) {
  characterIcon->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType));
  jobIcon->Show(hero);
  generationIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
  generationIcon->ChangeTexture(hero.generation);
  levelText->text = platform::Format("Lv.{0}", hero.level);
  leaderIcon->SetActive(hero.leader);
  button->isChosen = hero.leader;
}

}  // namespace Korvath
