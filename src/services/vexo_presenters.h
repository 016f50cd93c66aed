#pragma once
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "services/vexo_service.h"

namespace Dravik::Games::Vexo {

using platform::Component;
using platform::Object;
using platform::Ref;
using platform::Step;
using platform::StepHandle;

// The publisher's banners, one after the other, wherever a layout puts this.
// Waits for a layout that names it.
class VexoBannerPresenter : public Component {
 public:
  static constexpr int WAIT_RETRY_SECONDS = 10;

  void OnCreated() override;
  void OnStarted() override { GetBannerInfo(); }

 private:
  void GetBannerInfo();
  Step ShowBanner(std::string json);

  Ref<Object> contents = scene["contents"];
  Ref<ui::RawImage> bannerRawImage = scene["bannerRawImage"];
  Ref<ui::Button> bannerButton = scene["bannerButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  StepHandle running;
  std::optional<BannerInfoModel> currentBannerInfo;
};

// Opens the publisher's offers; of no use while there are none.
// Waits for a layout that names it.
class VexoOfferWallPresenter : public Component {
 public:
  void OnCreated() override;
  void OnStarted() override;

 private:
  bool isDialog = scene("isDialog", false);  // otherwise they fill the screen
  Ref<ui::Button> button = scene["button"];
};

}  // namespace Dravik::Games::Vexo
