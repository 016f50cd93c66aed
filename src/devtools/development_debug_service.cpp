#include "devtools/development_debug_service.h"

#include <limits>

#include "core/config_service.h"
#include "platform/drawing/picture.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/system/device.h"
#include "platform/text.h"

namespace Korvath::Development {

namespace {

using platform::Format;

const platform::Part<DevelopmentDebugService> part;

// Above the second level it is an alarm, above the first a warning.
std::string Coloured(float value, float warning, float alarm) {
  const std::string text = Format("{0:0.0}", value);
  if (value > alarm) return "<color=red>" + text + "</color>";
  return value > warning ? "<color=yellow>" + text + "</color>" : text;
}

}  // namespace

bool DevelopmentDebugService::IsOn() const {
  return dispMemory && ConfigService::Instance().General.IsDevelopment;
}

void DevelopmentDebugService::Toggle() {
  dispMemory = !dispMemory;
  Subscribe();
}

void DevelopmentDebugService::OnStarted() {
  Subscribe();
}

void DevelopmentDebugService::Subscribe() {
  if (!IsOn() || std::exchange(isSubscribed, true)) return;
  platform::Scenes::Loaded().Add(this, [this](const std::string& name) { TellOfScene("Loaded", name); });
  platform::Scenes::Unloaded().Add(this, [this](const std::string& name) { TellOfScene("UnLoaded", name); });
  platform::log::Written().Add(this, [this](const platform::log::Entry& entry) { Hear(entry); });
  platform::Overlay::Drawing().Add(this, [this](platform::Overlay& overlay) { Draw(overlay); });
  sysMemSizeMB = static_cast<float>(platform::device::SystemMemoryMegabytes());
  gpuMemSizeMB = static_cast<float>(platform::device::GraphicsMemoryMegabytes());
  warningMemSizeMB = (sysMemSizeMB - gpuMemSizeMB) * 0.25f;
}

void DevelopmentDebugService::OnUpdate() {
  if (!IsOn()) return;
  useHeapMemSize = static_cast<float>(platform::device::UsedMemoryBytes()) / DEF_1MB;
  if (useHeapMemSize == useHeapMemSizeOld) return;
  useHeapMemSizeOld = useHeapMemSize;
  CalcTexSize(false);
}

std::size_t DevelopmentDebugService::CalcTexSize(bool logs) {
  useTexSize = 0;
  const std::vector<const platform::Picture*> pictures = platform::Picture::Every();
  for (const platform::Picture* picture : pictures) {
    const float size = static_cast<float>(picture->Bytes()) / DEF_1MB;
    useTexSize += size;
    if (logs && size > 1) {
      platform::log::Info(
          Format("Texture object({0}) {1} using: {2:0.0}MB", picture->Id(), picture->Name(), size));
    }
  }
  return pictures.size();
}

void DevelopmentDebugService::TellOfScene(const char* what, const std::string& name) {
  if (!IsOn()) return;
  platform::log::Info(Format("Start OnScene{0}({1})============", what, name));
  CalcTexSize(true);
  platform::log::Info(Format("End OnScene{0}({1})============", what, name));
}

void DevelopmentDebugService::Hear(const platform::log::Entry& entry) {
  if (entry.type != platform::LogType::Exception || !type.empty() || !IsOn()) return;
  condition = entry.text;
  stackTrace = entry.trace;
  type = "Exception";
  platform::log::Info(stackTrace);
}

bool DevelopmentDebugService::IsUsableNetwork() {
  return platform::device::IsNetworkReachable();
}

// The last line begins with the name of the wireless network, which no desktop tells.
std::string DevelopmentDebugService::Figures() const {
  const float limit = gpuMemSizeMB * 0.5f;
  const float known = limit > 0 ? limit : std::numeric_limits<float>::infinity();  // not every device tells
  return "Mem: " + Coloured(useHeapMemSize, warningMemSizeMB * 0.5f, warningMemSizeMB) +
         Format(" / {0} / {1} / {2}\n", warningMemSizeMB, sysMemSizeMB, gpuMemSizeMB) +
         "Tex : " + Coloured(useTexSize, known * 0.8f, known) + Format(" / {0}\n", limit) + "N/A  " +
         (IsUsableNetwork() ? "True" : "False");
}

void DevelopmentDebugService::Draw(platform::Overlay& overlay) const {
  if (!IsOn()) return;
  overlay.Box({MARGIN_X, MARGIN_Y, GUI_WIDTH, GUI_HEIGHT});
  overlay.Label({MARGIN_X + INNER_X, MARGIN_Y + INNER_Y, GUI_WIDTH - 2 * INNER_X, GUI_HEIGHT - 2 * INNER_Y},
                Figures(), FONT_SIZE);
  if (type.empty()) return;
  overlay.TextArea({10, 100, 350, 400},
                   "condition : " + condition + "\nstackTrace : " + stackTrace + "\ntype : " + type);
}

}  // namespace Korvath::Development
