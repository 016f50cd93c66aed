#pragma once
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"
#include "platform/system/device.h"

namespace platform {

// The players' community, shown by an app of its own.
class Community : public Replaceable<Community>, public StandIn {
 public:
  // Without the service its page in the world has to do.
  void Open(const std::string& page) {
    Record("Open", page);
    device::OpenAddress(page);
  }
};

}  // namespace platform
