/*
 * Fills the tower's small shared parts and holds helpers for its screens. The setup methods push a
 * record's values into images and texts and keep nothing of it. AskTower sends a command and
 * reports failure to the player itself, so callers need only test for an empty answer; GoToFloor
 * and OpenHero build a context and hand it to the view service.
 */
#include "tower/tower_widgets.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/roster.h"
#include "contexts/story.h"
#include "contexts/tower.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/card_box_all.h"
#include "services/error_service.h"
#include "stage/view_service.h"
#include "widgets/pointer/long_pointer_down.h"

namespace Korvath {

namespace {

const platform::Part<BattleTowerItemIcon> item;
const platform::Part<BattleTowerGuage> gauge;
const platform::Part<BattleTowerResultNumber> number;
const platform::Part<BattleTowerCardSmallIcon> smallIcon;

}  // namespace

void BattleTowerItemIcon::Setup(const Models::Prize& prize, bool isCampaign) {
  iconImage->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetItemIconPath(prize.itemIconId));
  // A single piece shows no number; 2 and more do.
  quantityText->text = prize.quantity < 2 ? "" : std::to_string(prize.quantity);
  quantityText->color = prize.GetQuentityColor();
  campaignBadge->SetActive(isCampaign);
}

void BattleTowerGuage::SetUp(int nowTower, int maxTower) {
  constexpr float kAlmostNothing = 0.00001f;
  maxTowerText->text = platform::Format("{0}階", maxTower);
  // Whole-number division: with 25 floors the middle reads 12.
  harfTowerTowerText->text = platform::Format("{0}階", maxTower / 2);
  // The casts keep the fraction, so floor 15 of 30 gives 0.5. Zero on either side gives the tiny
  // value instead, which also avoids dividing by 0.
  slider->SetValue(nowTower > 0 && maxTower > 0 ? static_cast<float>(nowTower) / static_cast<float>(maxTower)
                                                : kAlmostNothing);
}

void BattleTowerResultNumber::Setup(int floor) {
  const std::string digits = std::to_string(floor);
  // Digits fill the images from the left: 42 sets 4 and 2 and hides the third.
  for (std::size_t at = 0; at < number.size(); ++at) {
    number[at]->object.SetActive(at < digits.size());
    if (at < digits.size()) number[at]->ChangeTexture(digits.substr(at, 1));
  }
}

void BattleTowerCardSmallIcon::OnCreated() {
  // The event is raised at the press, so listeners can be added to eventClick after creation.
  cardButton->OnPress(this, [this] { eventClick(); });
  OnLongPress(cardButton->object).Add(this, [this] { eventLongPress(); });
}

void BattleTowerCardSmallIcon::Setup(const Models::Card& hero, bool showsLevel) {
  cardImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconSPath(hero.cardId, hero.rarity, hero.colorType));
  jobIcon->Show(hero);
  levelText->text = platform::Format("Lv.{0}", hero.level);
  levelText->object.SetActive(showsLevel);
}

// Both parameters are taken by value, because the step may outlive the caller's temporaries across
// its wait.
StepOf<JsonDictionary> AskTower(RpcCommand command, std::string message) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (answer.Kind() == JsonKind::Truth) {
    AddModalView<BattleTowerTimeOverUpdateViewContext>();
  } else if (!answer.IsDictionary()) {
    ErrorService::ShowError(-1, message);
  }
  co_return answer.Dictionary();
}

void GoToFloor(const JsonDictionary& answer, i64 battleTowerId) {
  const auto shared = New<Models::QuestShared>(answer, false, 0);
  shared->battleTowerId = battleTowerId;
  ViewService::Instance()->ChangeView(std::make_shared<TalkViewContext>(shared));
}

Event<>& OnLongPress(Object& button) {
  // Reuses a trigger that is already there, so repeated calls for one button give the same event.
  const auto trigger = button.GetOrAdd<ObservableLongPointerDownTrigger>();
  trigger->IntervalSecond = ObservableLongPointerDownTrigger::LongPressSecond;
  trigger->FirstPress = trigger->RepeatPress = false;
  return trigger->OnLongPointerDownAsObservable();
}

void OpenHero(const Shared<Models::Card>& hero, const List<Models::Card>& all,
              Callback<void(List<Models::Card>, bool)> onClose) {
  const auto detail = std::make_shared<AllUnitInfoViewContext>();
  detail->selectCard = hero;
  if (all) {
    detail->cardBoxAll = New<Models::CardBoxAll>();
    detail->cardBoxAll->SetCardByCardType(all, AllUnitCardType::Card);
  }
  detail->isNoShowSoul = true;
  detail->closeWindow = std::move(onClose);
  ViewService::Instance()->AddView(detail);
}

}  // namespace Korvath
