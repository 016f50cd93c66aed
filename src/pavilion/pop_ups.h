#pragma once
#include "pavilion/bed.h"
#include "widgets/facility/waiting.h"

namespace Korvath {

// The last word before somebody lies down, with what it takes.
struct PavilionConfirmationPopUpContext : Opens<"PavilionConfirmationPopUp"> {
  Resources resourceList{};
  i64 needTime = 0;
  bool isYes = false;  // the answer
};

// There is one more bed, or a better one.
struct PavilionAddCompletionPopUpContext : Opens<"PavilionAddCompletionPopUp"> {
  std::string title, before, after;
  Shared<Models::FacilityPavilion::Bed> bed;
};

}  // namespace Korvath
