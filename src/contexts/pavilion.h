#pragma once
#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Love;
}  // namespace Models

struct PavilionViewContext : Opens<"PavilionView"> {};

// How much fonder two heroes have grown.
struct PavilionLoveUpPopUpContext : Opens<"PavilionLoveUpPopUp"> {
  Shared<Models::Love> love;
};

}  // namespace Korvath
