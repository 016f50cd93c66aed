#pragma once
#include "platform/objects/callback.h"

namespace Korvath {

// An action with the argument that it will be called with.
template <class T>
struct DataAction {
  T Arg{};
  platform::Callback<void(T)> ActionFunction;

  void Action() const { ActionFunction(Arg); }
};

}  // namespace Korvath
