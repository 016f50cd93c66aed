#include "core/version_up_view.h"

#include "core/config_service.h"
#include "platform/device.h"
#include "platform/scenes.h"
#include "platform/ui/pointer.h"

namespace Korvath {

namespace {

const platform::Screen<VersionUpView> screen("VersionUpView");

}  // namespace

void VersionUpView::OnUpdate() {
  if (!ui::Pointer::WentDown()) return;
  const std::string store = ConfigService::Instance().General.AppReviewUrl();
  platform::device::OpenAddress(store, std::string_view(store).substr(0, store.find(':')));
}

}  // namespace Korvath
