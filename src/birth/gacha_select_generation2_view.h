/*
 * Gives the view GachaSelectGeneration2View a context that adds nothing but that name.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct GachaSelectGeneration2ViewContext : ViewContext {
  std::string GetViewName() const override { return "GachaSelectGeneration2View"; }
};

}  // namespace Korvath
