/*
 * Names the collection's first screen; its context carries no data.
 */
#pragma once
#include "screens/view_base.h"

namespace Korvath {

struct ScenarioCollectionViewContext : ViewContext {
  std::string GetViewName() const override { return "ScenarioCollectionView"; }
};

}  // namespace Korvath
