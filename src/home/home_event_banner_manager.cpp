#include "home/home_event_banner_manager.h"

#include "platform/log.h"
#include "platform/objects/object_builder.h"
#include "services/orvane_handler.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

const platform::Part<HomeEventBannerManager> part;

}  // namespace

HomeEventBannerManager::HomeEventBannerManager() : TurningStrip({6, 0.5f, platform::ease::CubicOut, 10}) {}

template <class Banner>
Ref<Banner> HomeEventBannerManager::Create(const Template<Banner>& prefab) {
  const Ref<Banner> banner = prefab.Create(scrollContent);
  if (banner) Place(banner->object, Count());
  return banner;
}

void HomeEventBannerManager::Add(const Ref<EventBanner>& banner) {
  const int index = Count();
  banner->SetIndex(index);
  AddPicture(banner->object);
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
  // Many of them stand closer, so that all have room.
  const float room = selectButtonGrid->Size().x / static_cast<float>(Count());
  for (const auto& button : selectButtonList) {
    const platform::Vec2 size = button->object.Size();
    button->object.SetSize({std::min(size.x, room), size.y});
  }
  Begin();
}

void HomeEventBannerManager::OnTurned() {
  for (int i = 0; i < Count(); ++i) selectButtonList[i]->SetButtonEnabled(i != GetNowIndex());
}

}  // namespace Korvath
