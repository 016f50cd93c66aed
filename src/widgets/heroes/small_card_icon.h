#pragma once
#include "widgets/heroes/marks.h"

namespace Korvath {

// A hero's face, and which generation it is.
class AllUnitSmallCardIcon : public Component {
 public:
  void Setup(const Models::Card& hero);

 private:
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
};

}  // namespace Korvath
