#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct TestSelectViewContext : Opens<"TestSelectView"> {};

}  // namespace Korvath
