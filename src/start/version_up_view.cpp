#include "contexts/start.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/system/device.h"
#include "platform/ui/pointer.h"
#include "stage/view_base.h"

namespace Korvath {

// This client is too old to play. Every tap leads to where there is a new one.
class VersionUpView : public ViewBase {
 public:
  using Context = VersionUpViewContext;

  void OnUpdate() override;
};

namespace {

const platform::Screen<VersionUpView> screen("VersionUpView");

}  // namespace

void VersionUpView::OnUpdate() {
  if (!ui::Pointer::WentDown()) return;
  const std::string store = ConfigService::Instance().General.AppReviewUrl();
  platform::device::OpenAddress(store, std::string_view(store).substr(0, store.find(':')));
}

}  // namespace Korvath
