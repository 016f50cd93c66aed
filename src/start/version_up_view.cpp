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

 private:
  bool isCovered = false;
};

namespace {

const platform::Screen<VersionUpView> screen("VersionUpView");

}  // namespace

void VersionUpView::OnUpdate() {
  // A press that has closed the word that nothing opened is over by now.
  const bool wasCovered = std::exchange(isCovered, ViewService::GetViews<ViewBase>().size() > 1);
  if (!ui::Pointer::WentDown() || wasCovered || isCovered) return;
  const std::string store = ConfigService::Instance().General.AppReviewUrl();
  platform::device::OpenAddress(store, std::string_view(store).substr(0, store.find(':')));
}

}  // namespace Korvath
