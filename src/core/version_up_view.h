#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct VersionUpViewContext : ViewContext {
  std::string GetViewName() const override { return "VersionUpView"; }
};

// This client is too old to play. Every tap leads to where there is a new one.
class VersionUpView : public ViewBase {
 public:
  using Context = VersionUpViewContext;

  void OnUpdate() override;
};

}  // namespace Korvath
