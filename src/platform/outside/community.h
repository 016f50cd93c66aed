#pragma once
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The players' community, shown by an app of its own.
class Community : public Replaceable<Community> {
 public:
  virtual void Open() = 0;

  static std::unique_ptr<Community> MakeUsual();
};

class CommunityStandIn : public Community, public StandIn {
 public:
  void Open() override { Record("Open"); }
};

inline std::unique_ptr<Community> Community::MakeUsual() {
  return std::make_unique<CommunityStandIn>();
}

}  // namespace platform
