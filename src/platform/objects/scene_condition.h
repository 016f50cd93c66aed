#pragma once
#include <string>

namespace platform {

// For a screen that is not there for everybody: while this does not hold, nothing finds its name.
struct SceneCondition {
  using Holds = bool (*)();
  static void Set(const std::string& name, Holds holds);
};

}  // namespace platform
