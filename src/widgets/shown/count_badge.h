#pragma once
#include <cstdint>

#include "platform/base.h"

namespace Korvath {

// Writes a count into the first text of a badge: "99+" from 100 on, and no badge below 1.
void ShowCount(const Ref<Object>& badge, std::int64_t count);

}  // namespace Korvath
