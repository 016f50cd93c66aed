#pragma once
#include <array>

#include "platform/drawing/picture.h"
#include "records/facility.h"
#include "stage/view_base.h"

namespace Korvath {

using Seedbed = Models::FacilityGarden::Seedbed;

// What grows in a bed, young (1) to ripe (3).
platform::SpritePtr PlantPicture(const Seedbed& bed, int stage);

struct GardenWindowContext : Opens<"GardenWindow"> {};

struct GardenSelectSeedPopUpContext : Opens<"GardenSelectSeedPopUp"> {
  i32 seedbedNumber = 0;
  Shared<Seedbed> planted;  // the answer; nothing when the player has thought better of it
};

// The last word before a seed goes into the earth, with what goes along.
struct GardenStartConfirmationPopUpContext : Opens<"GardenStartConfirmationPopUp"> {
  Shared<Models::FacilityGarden::Seed> seed;
  std::array<i64, 4> resourceList{};
  bool isYes = false;  // the answer
};

struct GardenHarvestCompletionPopUpContext : Opens<"GardenHarvestCompletionPopUp"> {
  Shared<Models::FacilityGarden::FinishItem> itemData;
  i32 getItemCount = 0;
  bool isRare = false;
};

}  // namespace Korvath
