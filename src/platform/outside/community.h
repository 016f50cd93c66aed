#pragma once
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The players' community, shown by an app of its own.
class Community : public Replaceable<Community>, public StandIn {
 public:
  void Open() { Record("Open"); }
};

}  // namespace platform
