#pragma once
#include "records/facility.h"
#include "stage/view_base.h"

namespace Korvath {

using Seedbed = Models::FacilityGarden::Seedbed;

struct GardenWindowContext : Opens<"GardenWindow"> {};

struct GardenSelectSeedPopUpContext : Opens<"GardenSelectSeedPopUp"> {
  i32 seedbedNumber = 0;
  Shared<Seedbed> planted;  // the answer; nothing when the player has thought better of it
};

struct GardenHarvestCompletionPopUpContext : Opens<"GardenHarvestCompletionPopUp"> {
  Shared<Models::FacilityGarden::FinishItem> itemData;
  i32 getItemCount = 0;
  bool isRare = false;
};

}  // namespace Korvath
