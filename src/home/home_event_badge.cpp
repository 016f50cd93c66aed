#include "home/home_event_badge.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

namespace tween = platform::tween;

constexpr int kQuest = 1, kCastle = 7;  // sets with rules of their own
// Beside the buttons, by set.
constexpr std::array<platform::Vec2, 8> kPlaces = {
    {{0, 0}, {402, -132}, {437, 68}, {320, 55}, {234, -34}, {234, -158}, {318, -243}, {441, -175}}};
constexpr int kUpToLevel = 2;                                           // a general id of the quest's badge
constexpr std::pair<int, float> kPictureOffsets[] = {{9, 8}, {6, 10}};  // others of them

constexpr float kShowDelay = 1.6f, kFadeSeconds = 1 / 15.0f;

}  // namespace

Step HomeEventBadge::Setup(Shared<Models::UserStatus::EventBadge> badge) {
  const Shared<Models::UserStatus> status = UserService::Instance()->status;
  float pictureOffset = 0;
  if (badge->setId == kQuest) {
    if (badge->generalId1 == kUpToLevel && status->level > badge->generalId2) {
      object.Destroy();
      co_return;
    }
    for (const auto& [id, offset] : kPictureOffsets) {
      if (badge->generalId1 == id) pictureOffset = offset;
    }
    isCountDown = status->questRestTime > 0;
    end = Countdown(status->questRestTime);
  }
  isGray = badge->setId == kCastle && !status->isBattleTowerOpened;

  eventImage->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
      ImageHelper::GetEventBadgPath(badge->eventId, badge->viewId, badge->setId));
  if (!eventImage->sprite) {
    object.Destroy();
    co_return;
  }
  eventImage->SetNativeSize();
  const bool hasPlace = badge->setId > 0 && badge->setId < static_cast<int>(kPlaces.size());
  object.SetLocalPosition(kPlaces[hasPlace ? badge->setId : 0]);
  eventImage->object.SetLocalPosition({0, pictureOffset});
  if (isGray && grayScaleMaterial) eventImage->material = grayScaleMaterial;
  SetCountDown(isCountDown);
  countText->object.SetActive(false);  // comes with the picture
  if (isCountDown) StartStep(Loop());
  Delay(this, kShowDelay, [this] { ShowImage(); });
}

void HomeEventBadge::SetCountDown(bool runs) {
  isCountDown = runs;
  eventImage->object.SetActive(!runs);
  countDownImage->object.SetActive(runs);
  countText->object.SetActive(runs);
}

void HomeEventBadge::ShowImage() {
  if (!isGray) Animetion1();
  tween::Alpha(*(isCountDown ? countDownImage : eventImage), 1, kFadeSeconds);
  countText->object.SetActive(isCountDown);
}

void HomeEventBadge::Animetion1() {
  tween::ScaleXY(object, 0.95f, 1 / 15.0f);
  Delay(this, 1 / 15.0f, [this] { Animetion2(); });
}

void HomeEventBadge::Animetion2() {
  tween::ScaleXY(object, 1.15f, 0.1f);
  Delay(this, 0.1f, [this] { Animetion3(); });
}

void HomeEventBadge::Animetion3() {
  tween::ScaleXY(object, 1, 2 / 15.0f);
  Delay(this, 49 / 30.0f, [this] { Animetion1(); });
}

Step HomeEventBadge::Loop() {
  while (const i64 seconds = end.Rest()) {
    UpdateTime(seconds);
    co_await RealSeconds(end.UntilNext());
  }
  SetCountDown(false);
  eventImage->color.a = 1;
}

void HomeEventBadge::UpdateTime(i64 seconds) {
  countText->text = platform::Format("{0:00}:{1:00}", seconds / 60, seconds % 60);
}

}  // namespace Korvath
