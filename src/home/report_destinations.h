#pragma once
#include "core/model.h"
#include "platform/base.h"

namespace Korvath {

// Opens what a report of the home screen speaks of. The codes are those of Models::HomeReport; the others
// lead nowhere. Some screens lie over the one that asks: `onClose` runs when such a screen closes. The list
// of heroes opens at the one who is meant.
void OpenReportDestination(int code, const Callback<void()>& onClose, i64 cardSeqId = 0);

}  // namespace Korvath
