/*
 * Turns logged errors and exceptions into an error screen, and restarts the game. Restart() stops
 * the listening at once but leaves the removal of views, the optional clearing of downloads and
 * the scene change to the end of the frame. A counter lets transfers overlap while the frame rate
 * is lowered.
 */
#include "core/engine.h"

#include "assets/asset_bundle_service.h"
#include "net/error_service.h"
#include "platform/frame.h"
#include "platform/scenes.h"
#include "platform/text.h"
#include "screens/view_service.h"
#include "screens/widgets/lwf_bundle_loader.h"

namespace Korvath {

using platform::LogType;

void Engine::OnInitialize() {
  LWFBundleLoader::Install();
  logHook = platform::log::Written().Add(this, &Engine::OnError);
}

void Engine::OnError(const platform::log::Entry& entry) {
  const bool isError = entry.type == LogType::Error || entry.type == LogType::Exception;
  // An error that is logged while another is on display is dropped.
  if (!isError || ErrorService::IsShowingError()) return;
  ErrorService::ShowError(
      ErrorCode::Default,
      platform::Format("condition: {0}\nstackTrace: {1}\nlogType: {2}", entry.text, entry.trace,
                       entry.type == LogType::Error ? "Error" : "Exception"));
}

void Engine::Restart(bool cleanCache) {
  const Ref<Engine> engine = Instance();
  engine->Reset();
  // The caller may stand in a screen that goes with all the others.
  platform::Frame::Ended().Once(engine.Get(), [cleanCache] {
    ViewService::Instance()->RemoveAllView();
    if (cleanCache) AssetBundleService::Downloads().Clear();
    platform::Scenes::Restart("Game");
  });
}

void Engine::PushCountTransferFPS() {
  // Just the first push saves the rate. A nested one would save the lowered 5, and the last pop
  // would then restore that.
  if (transferCount++ > 0) return;
  keepFPS = Clock::TargetFrameRate();
  Clock::SetTargetFrameRate(TargetFrameRateForTransfer);
}

void Engine::PopCountTransferFPS() {
  if (--transferCount <= 0) Clock::SetTargetFrameRate(keepFPS);
}

}  // namespace Korvath
