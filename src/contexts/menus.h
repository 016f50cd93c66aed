#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct SuperMenuViewContext : Opens<"SuperMenuView"> {
  Callback<void()> onCloseEvent;  // by its button
};

}  // namespace Korvath
