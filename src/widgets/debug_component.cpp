#include "core/config_service.h"
#include "platform/base.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

// Stands on what only developers see: outside development builds it is gone as soon as it is made.
class DebugComponent : public Component {
 public:
  void OnCreated() override {
    if (!ConfigService::Instance().General.IsDevelopment) object.Destroy();
  }
};

const platform::Part<DebugComponent> part;

}  // namespace

}  // namespace Korvath
