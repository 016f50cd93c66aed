#pragma once
#include "platform/base.h"
#include "platform/drawing/overlay.h"
#include "platform/log.h"

namespace Korvath::Development {

// Memory, pictures, network and the first failure, over everything else. Development builds only.
class DevelopmentDebugService : public Component {
 public:
  void Toggle();
  static bool IsUsableNetwork();

  void OnStarted() override;
  void OnUpdate() override;

 private:
  static constexpr float GUI_WIDTH = 400, GUI_HEIGHT = 110, FONT_SIZE = 25, MARGIN_X = 10, MARGIN_Y = 5,
                         INNER_X = 8, INNER_Y = 5, DEF_1MB = 1048576;

  bool IsOn() const;
  void Subscribe();
  std::size_t CalcTexSize(bool logs);
  void TellOfScene(const char* what, const std::string& name);
  void Hear(const platform::log::Entry& entry);
  void Draw(platform::Overlay& overlay) const;
  std::string Figures() const;

  bool dispMemory = scene("dispMemory", false);
  bool isSubscribed = false;
  float sysMemSizeMB = 0, gpuMemSizeMB = 0, warningMemSizeMB = 0;
  float useHeapMemSize = 0, useHeapMemSizeOld = 0, useTexSize = 0;
  std::string condition, stackTrace, type;  // of the first exception
};

}  // namespace Korvath::Development
