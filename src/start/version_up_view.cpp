#include "contexts/start.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/system/device.h"
#include "platform/ui/pointer.h"
#include "stage/view_service.h"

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
  const bool isCovered = ViewService::GetViews<ViewBase>().size() > 1;  // by the word that nothing opened
  if (!ui::Pointer::WentDown() || isCovered) return;
  const std::string store = ConfigService::Instance().General.AppReviewUrl();
  platform::device::OpenAddress(store, std::string_view(store).substr(0, store.find(':')));
}

}  // namespace Korvath
