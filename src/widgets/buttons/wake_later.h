#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"

namespace Korvath {

// For what pays: it is asleep for the first half second, so that a double click on what has opened its window
// buys nothing.
void WakeLater(const Ref<ui::Button>& button);

}  // namespace Korvath
