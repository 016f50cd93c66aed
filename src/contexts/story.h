#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct PrologueViewContext : Opens<"PrologueView"> {
  bool isDemoCollection = false;  // whether it is seen again from the story collection
};

struct ScenarioCollectionViewContext : Opens<"ScenarioCollectionView"> {};

}  // namespace Korvath
