#pragma once
#include "platform/base.h"
#include "platform/ui/text.h"

namespace Korvath {

// Tells on other screens when the next maintenance begins.
class MaintenanceIndicator : public Component {
 public:
  void OnStarted() override;

 private:
  Ref<ui::Text> maintenaceText = scene["maintenaceText"];
};

}  // namespace Korvath
