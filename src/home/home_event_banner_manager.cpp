#include "home/home_event_banner_manager.h"

#include "platform/log.h"
#include "platform/object_builder.h"
#include "platform/tween.h"
#include "records/user_service.h"
#include "services/orvane_handler.h"

namespace Korvath {

namespace {

constexpr float kSecondsOnShow = 6, kSlideSeconds = 0.5f;
constexpr int kMoveFrames = 10;

const platform::Part<HomeEventBannerManager> part;

}  // namespace

void HomeEventBannerManager::Place(Object& banner, int position) const {
  banner.SetLocalPosition({Width() * position, 0, 0});
}

template <class Banner>
Ref<Banner> HomeEventBannerManager::Create(const Template<Banner>& prefab) {
  const Ref<Banner> banner = prefab.Create(scrollContent);
  if (banner) Place(banner->object, Count());
  return banner;
}

void HomeEventBannerManager::Add(const Ref<EventBanner>& banner) {
  const int index = Count();
  banner->SetIndex(index);
  eventBannerList.push_back(banner);
  const Ref<HomeEventSelectButton> button = selectButtonPrefab.Create(selectButtonGrid);
  button->SetIndex(index);
  button->SetEventClick({this, [this](int index) { OnClickSelectButton(index); }});
  selectButtonList.push_back(button);
}

bool HomeEventBannerManager::HasOffers() const {
  const bool isConnected = KorvathOrvaneHandler::Instance()->IsConnected();
  platform::log::Info(std::string("connect: ") + (isConnected ? "True" : "False"));
  const auto& services = UserService::Instance()->externalServiceStatus;
  return isConnected && platform::OfferWall::Instance().HasOffers() && services && services->isOrvaneActive;
}

Step HomeEventBannerManager::Setup() {
  selectButtonGrid->SetActive(false);  // until all banners have their places
  const List<Models::UserStatus::EventBanner> infos = UserService::Instance()->status->eventBanners;
  for (const auto& info : infos) {
    if (info->dispId != Models::UserStatus::EventBanner::Constants::DispIdHome) continue;
    const Ref<EventBanner> banner = Create(eventBannerPrefab);
    co_await banner->SetInfo(info);
    Add(banner);
  }
  const Ref<HomeBanner> links = Create(homeBannerPrefab);
  co_await links->SetUp();
  Add(links);
  if (HasOffers()) Add(Create(orvaneOfferPrefab));

  if (Count() > 1) {
    selectButtonGrid->SetActive(true);
    ChangeBannerContent1();
  }
  flick->SetLister({this, [this](FlickHandler::Param flick) { OnFlick(flick); }});
  SetSelectButtonEnabled();
}

void HomeEventBannerManager::SetSelectButtonEnabled() {
  for (int i = 0; i < Count(); ++i) selectButtonList[i]->SetButtonEnabled(i != m_nowIndex);
}

void HomeEventBannerManager::ChangeBannerContent1() {
  Delay(this, kSecondsOnShow, [this] { ChangeBannerContent2(); });
}

void HomeEventBannerManager::ChangeBannerContent2() {
  m_isAutoMove = true;
  for (const Ref<EventBanner>& banner : eventBannerList) {
    Object& object = banner->object;
    platform::tween::LocalX(object, object.LocalPosition().x - Width(), kSlideSeconds)
        .Ease(platform::ease::CubicOut);
  }
  Delay(this, kSlideSeconds, [this] { ChangeBannerContent3(); });
}

void HomeEventBannerManager::ChangeBannerContent3() {
  Object& gone = eventBannerList[m_nowIndex]->object;
  gone.MoveLast();
  Place(gone, Count() - 1);
  m_nowIndex = (m_nowIndex + 1) % Count();
  m_isAutoMove = false;
  SetSelectButtonEnabled();
  ChangeBannerContent1();
}

// How far to go to the left. A flick goes the way of the finger, past the ends too.
int HomeEventBannerManager::GetSteps(int index) const {
  const int steps = index - m_nowIndex;
  if (!isLeftFlicked && !isRightFlicked) return steps;
  if (Count() < 3) return isLeftFlicked ? 1 : -1;
  if (index == Count() - 1 && m_nowIndex == 0) return -1;
  return steps == 1 - Count() ? steps + Count() : steps;
}

void HomeEventBannerManager::OnClickSelectButton(int index) {
  if (m_isButtonMove || m_isAutoMove || index == m_nowIndex) return;
  const int steps = GetSteps(index);
  // Those that come in from the left wait there.
  for (int i = 1; i <= -steps; ++i) {
    Object& last = scrollContent->ChildAt(scrollContent->ChildCount() - 1);
    Place(last, -i);
    last.MoveFirst();
  }
  m_buttonMoveCount = 0;
  m_buttonMoveDistance = steps * Width();
  m_nowIndex = index;
  SetSelectButtonEnabled();
  m_isButtonMove = true;
  ChangeBannerContent1();
}

void HomeEventBannerManager::OnUpdate() {
  if (!m_isButtonMove) return;
  for (const Ref<EventBanner>& banner : eventBannerList) {
    Object& object = banner->object;
    const float x = object.LocalPosition().x - m_buttonMoveDistance / kMoveFrames;
    object.SetLocalPosition({x, 0, 0});
    if (m_buttonMoveDistance < 0 || x - 1 > -Width()) continue;
    object.MoveLast();
    Place(object, Count() - 1);
  }
  if (++m_buttonMoveCount < kMoveFrames) return;
  for (int i = 0; i < Count(); ++i) Place(scrollContent->ChildAt(i), i);
  m_isButtonMove = isLeftFlicked = isRightFlicked = false;
}

void HomeEventBannerManager::OnFlick(FlickHandler::Param flick) {
  if (FlickHandler::isLeft(flick, FlickHandler::GestureAngle)) {
    isLeftFlicked = true;
    OnClickSelectButton((m_nowIndex + 1) % Count());
  } else if (FlickHandler::isRight(flick, FlickHandler::GestureAngle)) {
    isRightFlicked = true;
    OnClickSelectButton((m_nowIndex + Count() - 1) % Count());
  }
}

}  // namespace Korvath
