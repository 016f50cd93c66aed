/*
 * Shows a banner picture with an optional badge and turns a press into a game view, an outside
 * page or a web page. SetInfo keeps the record that the badge, the press and OpenView read later,
 * so until it has run a press on a plain banner does nothing. Hovering only changes the additive
 * colour of the banner's material. HomeBanner uses the same picture and button without any record,
 * and answers the press with its own popup.
 */
#include "widgets/events/event_banner.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/home.h"
#include "contexts/quest.h"
#include "core/config_service.h"
#include "core/path_helper.h"
#include "platform/objects/object_builder.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"

namespace Korvath {

namespace {

using Info = Models::UserStatus::EventBanner;

constexpr const char* kLinkPicture = "banner/game/links.png";
constexpr platform::Color kHighlight{0.1f, 0.1f, 0.1f, 1}, kNoHighlight{0, 0, 0, 0};
constexpr int kBadgeInTheMiddle = 3;  // of the banner's general ids
// The pictures of this event are larger than the others.
constexpr std::string_view kLargeEvent = "17032302";

const platform::Part<EventBanner> banner;

}  // namespace

void EventBanner::OnCreated() {
  // Each banner writes its highlight into a material of its own, so a shared one is not lit up for
  // others. Without a material, a new one gives the hover code something to write to.
  image->material = image->material ? image->material->Copy() : std::make_shared<platform::Material>();
  button->OnPress(this, [this] { OnClickEventButton(); });
  // A finger that is lifted does not leave.
  button->object.GetOrAdd<MouseOverArea>()->m_eventOnPointExit.Add(
      this, [this] { image->material->additive = kNoHighlight; });
}

Step EventBanner::SetInfo(Shared<Info> info) {
  bannerInfo = info;
  button->SetInteractable(info->clickable);  // or a tap would sound as if it did something
  if (info->imgHash.empty() || !co_await ShowOutsidePicture(image, info->imgHash)) co_return;
  // Started but not awaited: SetInfo can end before the badge has loaded.
  if (info->generalId1 != 0) StartStep(ShowBadge());
  if (info->eventId != kLargeEvent) co_return;
  const bool isWorship = info->dispId == Info::Constants::DispIdWorship;
  image->object.SetLocalPosition(isWorship ? platform::Vec3{376, -155} : platform::Vec3{0, 20});
}

Step EventBanner::ShowBadge() {
  badgeImage->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(
      ImageHelper::GetEventBadgBnnerPath(bannerInfo->eventId));
  if (!badgeImage->sprite) co_return;
  badgeImage->color = {};
  badgeImage->SetNativeSize();
  // With id 3 the badge goes to (0, -36); any other id, such as 1, puts it at (65, 36).
  const bool isInTheMiddle = bannerInfo->generalId1 == kBadgeInTheMiddle;
  badgeImage->object.SetLocalPosition(isInTheMiddle ? platform::Vec3{0, -36} : platform::Vec3{65, 36});
}

void EventBanner::OnHover(bool isOver) {
  image->material->additive = isOver ? kHighlight : kNoHighlight;
}

void EventBanner::OnClickEventButton() {
  if (!bannerInfo || !bannerInfo->clickable) return;
  // A destination type outside these three does nothing.
  switch (bannerInfo->destinationType) {
    case Info::Constants::DestinationTypeIn:
      return OpenView();
    case Info::Constants::DestinationTypeOut:
      return OpenOutside(bannerInfo->action);
    case Info::Constants::DestinationTypeWebView: {
      const Configs::General& general = ConfigService::Instance().General;
      // Only a web view's action is a path to be joined to the app's address; for an outside page
      // it is used as it stands.
      const std::string address =
          PathHelper::Combine(general.AppUri, general.OSPlatformPath(), bannerInfo->action);
      if (general.IsSP()) {
        OpenPage(webViewWindowPrefab, object, address);
      } else {
        OpenOutside(address);
      }
    }
  }
}

void EventBanner::OpenView() {
  const Ref<ViewService> views = ViewService::Instance();
  if (bannerInfo->viewName == "QuestView") {
    // The quest screen takes its tab and part from the context's memory; without args the memory
    // keeps its initial values.
    const auto context = std::make_shared<QuestViewContext>();
    QuestSelectMemory& memory = context->memory.emplace();
    if (const auto& args = bannerInfo->args) {
      memory.tabId = args->tabId;
      memory.selectIdType = args->selectIdType;
      memory.partId = args->partId;
    }
    views->ChangeView(context);
  } else if (bannerInfo->popup) {
    views->AddModalView(bannerInfo->viewName);
  } else {
    views->ChangeView(bannerInfo->viewName);
  }
  // Raised for game views only, after the change was asked for; pages outside do not raise it.
  OnClickEvent();
}

Step EventFixBanner::Setup(Shared<Info> info) {
  if (info) {
    co_await eventBanner->SetInfo(info);
  } else {
    co_await NextFrame();
  }
}

Step HomeBanner::SetUp() {
  co_await ShowOutsidePicture(image, kLinkPicture);
}

void HomeBanner::OnClickEventButton() {
  ViewService::Instance()->AddModalView(std::make_shared<HomeLinkPopUpContext>());
}

}  // namespace Korvath
