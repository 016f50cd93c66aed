#pragma once
#include "stage/view_base.h"

// The screens for those who make the game. They are there in development builds only.
namespace Korvath {

struct DebugLoginViewContext : Opens<"DebugLoginView"> {
  std::string NextView = "HomeView";
};
struct DebugGuestViewContext : Opens<"DebugGuestView"> {};
struct DebugMenuViewContext : Opens<"DebugMenuView"> {};
struct DebugSoundTestViewContext : Opens<"DebugSoundTestView"> {};
struct TestSelectViewContext : Opens<"TestSelectView"> {};

namespace Development {

struct ScenarioCheckerContext : Opens<"ScenarioChecker"> {};
struct SkillCheckerContext : Opens<"SkillChecker"> {};

}  // namespace Development

}  // namespace Korvath
