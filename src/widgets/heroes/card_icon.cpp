#include "widgets/heroes/card_icon.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "core/config_service.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "widgets/pointer/long_pointer_down.h"

namespace Korvath {

namespace {

constexpr const char* kLockSound = Sounds::kLock;
constexpr int kCrow = Models::Card::Constants::CardTypeSynthesis;
constexpr i64 kFirstJob = 101, kRarest = 5;
constexpr platform::Color kGray{0.5f, 0.5f, 0.5f, 1}, kWhite{1, 1, 1, 1};

const platform::Part<JobMark> jobMark;
const platform::Part<CardStateIcon> stateIcon;
const platform::Part<CardEffect> effect;
const platform::Part<CardIcon1> large;
const platform::Part<CardIcon2> compact;

}  // namespace

void JobMark::Show(const Models::Card& card) {
  const bool isSenior = card.jobId >= kFirstJob && card.jobRank == 2, isLaw = card.law > 0,
             isChaos = !isLaw && card.chaos > 0;
  const bool isBasic = card.jobId >= kFirstJob && card.jobRank == 1;
  basis->object.SetActive(isBasic);
  seniorHoly->object.SetActive(isSenior && isLaw);
  seniorDark->object.SetActive(isSenior && isChaos);
  basis->ChangeTexture(std::to_string(card.jobId));
  seniorHoly->ChangeTexture(card.jobId);
  seniorDark->ChangeTexture(card.jobId);
  if (isChaos) {
    basis->SetDarkNum(card.chaos, card.maxChaos);
  } else {
    basis->SetHolyNum(isLaw ? card.law : 0, card.maxLaw);
  }
}

void JobMark::SetGrayScale(bool gray) {
  const platform::MaterialPtr material = gray ? platform::Material::Named("grey") : nullptr;
  basis->SetGrayScale(gray);
  seniorHoly->Image()->material = material;
  seniorDark->Image()->material = material;
}

void CardEffect::Setup(const Shared<Models::Card>& card) {
  const bool plays = card && card->cardId != 0 && card->rarity >= kRarest;
  image->object.SetActive(plays);
  animator->SetTrigger(plays ? "Play" : "Stop");
}

// --- What all tiles have.

void CardIconBase::OnCreated() {
  selectFrame->SetActive(false);
  mouseOverFrame->SetActive(false);
  button->OnPress(this, [this] {
    if (TakesClicks()) eventClick(this);
  });
}

void CardIconBase::SetupCard(const Shared<Models::Card>& card) {
  cardInfo = card;
  OnSetupCard();
}

void CardIconBase::SetEventLongPress(Callback<void(Ref<CardIconBase>)> callback) {
  eventLongPress = std::move(callback);
  if (!IsPhone() || !cardInfo || cardInfo->cardType == kCrow) return;
  const auto trigger = button->object.GetOrAdd<ObservableLongPointerDownTrigger>();
  trigger->IntervalSecond = ObservableLongPointerDownTrigger::LongPressSecond;
  trigger->FirstPress = trigger->RepeatPress = false;  // the detail opens once
  trigger->OnLongPointerDownAsObservable().RemoveAll();
  trigger->OnLongPointerDownAsObservable().Add(this, [this] { eventLongPress(this); });
}

void CardIconBase::Setup(const Shared<Models::Card>& card) {
  if (card) cardInfo = card;
  const Models::Card& hero = *cardInfo;
  const bool isCrow = hero.cardType == kCrow;
  cardEffect->Setup(cardInfo);
  levelText->text = std::to_string(hero.level);
  soulText->text = isCrow ? "" : platform::Format("{0}/{1}", hero.soul, hero.maxSoul);
  if (soulLabel) soulLabel->SetEnabled(!isCrow);
  ShowState(ShowsState() ? hero.location : 0);
  promotoIcon->object.SetActive(hero.canPromoto);
  veryIcon->object.SetActive(hero.isLvMax);
  mainCardIcon->object.SetActive(hero.mainCard);
  provisionalIcon->object.SetActive(hero.provisional);
  squadIcon->object.SetActive(false);
  if (hero.deckIndex >= 0) squadIcon->ChangeTexture(hero.deckIndex + 1);
  jobIconBase->Show(hero);
  raceIcon->object.SetActive(!isCrow);
  if (!isCrow) raceIcon->ChangeTexture(std::to_string(hero.tribe));
  generationIcon->object.SetActive(!isCrow && (hero.generation == 2 || hero.generation == 3));
  generationIcon->ChangeTexture(hero.generation);
  LoadCharImage(ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType));
}

void CardIconBase::ShowState(i64 state) {
  stateIcon->object.SetActive(state != 0);
  if (state != 0) stateIcon->ChangeTexture(state);
}

void CardIconBase::ShowPicture(const platform::SpritePtr& sprite) {
  ++loads;
  charImage->sprite = sprite;
  charImage->object.SetActive(sprite != nullptr);
}

void CardIconBase::LoadCharImage(const std::string& path) {
  ShowPicture(AssetBundleService::LoadAsset<platform::Sprite>(path));
  isLoaded = true;
  if (!IsUseSprite()) StartStep(LoadLater(path, loads));
}

Step CardIconBase::LoadLater(std::string path, int load) {
  const platform::SpritePtr sprite =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(path, BundleCacheLevel::MAX);
  if (load == loads) ShowPicture(sprite);
}

void CardIconBase::SetGrayOut(bool gray) {
  const platform::MaterialPtr material = gray ? platform::Material::Named("grey") : nullptr;
  for (const Ref<ui::Image>& image : {charImage, promotoIcon, veryIcon, mainCardIcon, provisionalIcon,
                                      squadIcon->Image(), generationIcon->Image(), raceIcon->Image()}) {
    image->material = material;
  }
  jobIconBase->SetGrayScale(gray);
  for (const Ref<ui::Text>& text : {levelText, soulText, levelLabel, soulLabel}) {
    if (text) text->color = gray ? kGray : kWhite;
  }
}

// --- The large tile.

void CardIcon1::OnCreated() {
  CardIconBase::OnCreated();
  lockedButton->OnPress(this, [this] { ChangeLock(false); });
  noLockedButton->OnPress(this, [this] { ChangeLock(true); });
}

bool CardIcon1::ShowsState() const {
  return cardInfo->location != Models::Card::Constants::LocationTypeNon &&
         cardInfo->location != Models::Card::Constants::LocationTypeBattleTower;
}

void CardIcon1::Setup(const Shared<Models::Card>& card) {
  CardIconBase::Setup(card);
  ShowLock();
}

void CardIcon1::SetGrayOut(bool gray) {
  isGrayOut = gray;
  CardIconBase::SetGrayOut(gray);
}

void CardIcon1::SetLockButtonEnable() {
  canLock = true;
  if (cardInfo) ShowLock();
}

void CardIcon1::SetLockDisable() {
  lockedButton->object.SetActive(false);
  noLockedButton->object.SetActive(false);
}

// Where it cannot be changed it is a mark alone, and the hero is pressed there, too.
void CardIcon1::ShowLock() {
  lockedButton->object.SetActive(cardInfo->locked);
  lockedButton->SetTakesPresses(canLock);
  noLockedButton->object.SetActive(!cardInfo->locked);
  noLockedButton->SetTakesPresses(canLock);
}

void CardIcon1::ChangeLock(bool lock) {
  SoundService::Instance()->PlaySe(kLockSound);
  const std::vector<i64> hero = {cardInfo->cardSeqId};
  const OnRpcResultDelegate done(this, [this, lock, card = cardInfo](const JsonObject&) {
    card->locked = lock;
    if (card == cardInfo) ShowLock();
  });
  RpcService::Instance()->Call(lock ? Commands::CardBox::Lock(hero) : Commands::CardBox::Unlock(hero), done);
}

void CardIcon1::CheckShowValentineEffect() {
  if (valentineEffect)
    valentineEffect->SetActive(cardInfo->valentineStatus == Models::Card::Constants::ValentineStatusMax);
}

// --- The compact tile.

void CardIcon2::Setup(const Shared<Models::Card>& card) {
  CardIconBase::Setup(card);
  lockedIcon->SetActive(cardInfo->locked);
  noLockedIcon->SetActive(!cardInfo->locked);
}

bool CardIcon2::ShowsState() const {
  return cardInfo->location > 0;
}

void CardIcon2::OnSetupCard() {
  isNoSelectFlg = cardInfo->location != 0 || cardInfo->locked || cardInfo->mainCard || cardInfo->provisional;
  SetGrayOut(false);
}

}  // namespace Korvath
