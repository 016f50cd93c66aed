#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct MissionViewContext : ViewContext {
  // The missions of a tab; with none chosen the screen chooses.
  enum eGroupType : int {
    GroupNone,
    GroupDaily,
    GroupSpecial,
    GroupSecret,
    GroupWeekly,
    GroupAchieve,
    GroupMax,
  };

  std::string GetViewName() const override { return "MissionView"; }
  void OnMissing() override { onCloseEvent(); }
  Event<> onCloseEvent;
  eGroupType selectGroupType = GroupNone;
};

}  // namespace Korvath
