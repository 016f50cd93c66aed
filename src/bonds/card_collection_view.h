/*
 * Gives the context that names the screen registered as CardCollectionView.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct CardCollectionViewContext : ViewContext {
  std::string GetViewName() const override { return "CardCollectionView"; }
};

}  // namespace Korvath
