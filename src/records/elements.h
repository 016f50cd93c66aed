#pragma once
#include "core/model.h"

namespace Korvath::Models {

// What something adds to attacks with each element, and to the defense against it.
struct Elements : Model {
  using Model::Model;
  i64 attackFire = in.I64("attack_fire");
  i64 attackWater = in.I64("attack_water");
  i64 attackWind = in.I64("attack_wind");
  i64 attackThunder = in.I64("attack_thunder");
  i64 attackEarth = in.I64("attack_earth");
  i64 attackHoly = in.I64("attack_holy");
  i64 attackDark = in.I64("attack_dark");
  i64 defenseFire = in.I64("defense_fire");
  i64 defenseWater = in.I64("defense_water");
  i64 defenseWind = in.I64("defense_wind");
  i64 defenseThunder = in.I64("defense_thunder");
  i64 defenseEarth = in.I64("defense_earth");
  i64 defenseHoly = in.I64("defense_holy");
  i64 defenseDark = in.I64("defense_dark");
};

}  // namespace Korvath::Models
