/*
 * Draws one bed of the pavilion: Show picks the hero to display from the bed's status and sets all
 * parts to match, ShowHero fills in the hero's marks and texts, and OnUpdate moves the blanket of
 * a sleeper. The portrait may come later than the rest, so facePath remembers which one is wanted.
 */
#include "pavilion/bed.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/system/content.h"

namespace Korvath {

using Constants = Models::FacilityBuilding::Constants;

void PavilionBed::Show(const Models::FacilityPavilion::Bed& bed, const Shared<Models::Card>& guest) {
  const bool isLocked = bed.bedStatus == Constants::StatusBedLock;
  const bool isFree = bed.bedStatus == Constants::StatusBedFree;
  // A locked bed shows nobody, a free one the guest, if any. In other states the guest is ignored
  // and the card of the record counts.
  const Shared<Models::Card> hero = isLocked ? nullptr : isFree ? guest : bed.card;
  // A level outside the range gets the picture of the nearest level.
  const int level = std::clamp(bed.bedLevel, Constants::BedLevelNormal, Constants::BedLevelGold);
  isAsleep = bed.bedStatus == Constants::StatusBedRecovery;
  rolled->SetActive(isLocked);
  futon->object.SetActive(!isLocked);
  blanket->object.SetActive(!isLocked);
  futon->sprite = platform::Content::Sprite(platform::Format("halls/bed_{0}", level));
  blanket->sprite = platform::Content::Sprite(platform::Format("halls/blanket_{0}", level));
  // OnUpdate touches the scale only during sleep, so the last stretch would otherwise remain on a
  // bed that is left.
  blanket->object.SetScale({1, 1, 1});
  face->SetActive(hero != nullptr);
  strip->SetActive(hero != nullptr);
  night->SetActive(isAsleep);
  cardEffect->Setup(hero);
  if (hero) ShowHero(*hero);
}

void PavilionBed::ShowHero(const Models::Card& hero) {
  StartStep(LoadFace(ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType)));
  jobIcon->Show(hero);
  raceIcon->ChangeTexture(std::to_string(hero.tribe));
  generationIcon->object.SetActive(hero.generation == 2 || hero.generation == 3);
  generationIcon->ChangeTexture(hero.generation);
  cardLockImage->SetActive(hero.locked);
  mainCardIcon->SetActive(hero.mainCard);
  provisionalIcon->SetActive(hero.provisional);
  levelText->text = platform::Format("Lv {0}", hero.level);
  soulText->text = platform::Format("魂 {0}/{1}", hero.soul, hero.maxSoul);
}

// Others may have lain down before the picture is there.
Step PavilionBed::LoadFace(std::string path) {
  if (path == facePath) co_return;
  facePath = path;
  // Without a sprite at hand this also clears the former face while the new one loads.
  charaImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(path);
  if (charaImage->sprite) co_return;
  const platform::SpritePtr sprite =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(path, BundleCacheLevel::MAX);
  // Another Show may have changed facePath during the wait; the late picture is then dropped.
  if (path == facePath) charaImage->sprite = sprite;
}

// Sleepers breathe.
void PavilionBed::OnUpdate() {
  if (!isAsleep) return;
  // The height swings between 0.975 and 1.025 of the normal one.
  blanket->object.SetScale({1, 1 + 0.025f * static_cast<float>(std::sin(Clock::RealTime() * 1.8)), 1});
}

}  // namespace Korvath
