/*
 * Shows the publisher's banners in an endless round and a button that opens its offers. For a
 * banner, the SDK's answer starts ShowBanner, which loads the picture, waits and asks again. The
 * offer button asks once at the start and can be pressed only after a successful answer. Both open
 * their mailbox on creation, before OnStarted sends the first question.
 */
#include "services/vexo_presenters.h"

#include "assets/asset_bundle_service.h"
#include "core/json.h"
#include "platform/objects/object_builder.h"
#include "platform/outside/mailbox.h"

namespace Dravik::Games::Vexo {

namespace {

using Korvath::Json;
using platform::Mailbox;

const platform::Part<VexoBannerPresenter> banner;
const platform::Part<VexoOfferWallPresenter> offerWall;

}  // namespace

void VexoBannerPresenter::OnCreated() {
  contents->SetActive(false);
  bannerButton->OnPress(this, [this] {
    // Until a first banner has been shown there is no info, and a press does nothing.
    if (currentBannerInfo) VexoService::Instance().OnClickBanner(*currentBannerInfo);
  });
  closeButton->OnPress(this, [this] { object.Destroy(); });
  Mailbox::Open(object.name, "OnCompleteGetBannerInfo", {this, [this](const std::string& json) {
                                                           // A second answer during the wait would otherwise
                                                           // leave two rounds running, each asking for more.
                                                           running.Stop();
                                                           running = StartStep(ShowBanner(json));
                                                         }});
}

void VexoBannerPresenter::GetBannerInfo() {
  VexoService::Instance().GetBannerInfo(object.name, "OnCompleteGetBannerInfo");
}

Step VexoBannerPresenter::ShowBanner(std::string json) {
  const BannerInfoModel info(Json::Deserialize(json).Dictionary());
  platform::PicturePtr picture;
  if (!info.banner_url.empty()) {
    picture = co_await Korvath::AssetBundleService::LoadExternalAsync(info.banner_url);
  }
  // Without an address or a picture the banner is hidden, and the next question follows after 10
  // seconds.
  contents->SetActive(picture != nullptr);
  int seconds = WAIT_RETRY_SECONDS;
  if (picture) {
    bannerRawImage->texture = picture;
    currentBannerInfo = info;
    // A time of 30 keeps the banner for 30 seconds; 0 or less leaves the 10.
    if (info.banner_show_time > 0) seconds = info.banner_show_time;  // an answer may leave it out
  }
  co_await platform::Seconds(static_cast<float>(seconds));
  GetBannerInfo();
}

void VexoOfferWallPresenter::OnCreated() {
  button->SetInteractable(false);
  button->OnPress(this, [this] {
    if (isDialog) {
      VexoService::Instance().OpenOfferWallDialog();
    } else {
      VexoService::Instance().OpenOfferWallScreen();
    }
  });
  Mailbox::Open(object.name, "OnCheckOfferWall",
                {this, [this](const std::string& json) {
                   const ResponseModel answer(Json::Deserialize(json).Dictionary());
                   // Set from each answer, so a later refusal disables the button again.
                   button->SetInteractable(answer.IsSuccess());
                 }});
}

void VexoOfferWallPresenter::OnStarted() {
  VexoService::Instance().CheckOfferWall(object.name);
}

}  // namespace Dravik::Games::Vexo
