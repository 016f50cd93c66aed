/*
 * Serves as the context that names the hero selection view.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct CardGiftSelectCardViewContext : ViewContext {
  std::string GetViewName() const override { return "CardGiftSelectCardView"; }
};

}  // namespace Korvath
