/*
 * Gives the view GachaSelectGeneration1View a context that adds nothing but that name.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct GachaSelectGeneration1ViewContext : ViewContext {
  std::string GetViewName() const override { return "GachaSelectGeneration1View"; }
};

}  // namespace Korvath
