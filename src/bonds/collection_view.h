#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct CollectionViewContext : ViewContext {
  std::string GetViewName() const override { return "CollectionView"; }
};

}  // namespace Korvath
