#pragma once
#include "records/love.h"
#include "stage/view_base.h"

namespace Korvath {

struct PavilionViewContext : Opens<"PavilionView"> {};

// How much fonder two heroes have grown.
struct PavilionLoveUpPopUpContext : Opens<"PavilionLoveUpPopUp"> {
  Shared<Models::Love> love;
};

}  // namespace Korvath
