#pragma once
#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Card;
struct FacilityBuilding;
}  // namespace Models

struct FacilityViewContext : Opens<"FacilityView"> {
  std::string moveView;  // "history" leads on to that building
};

struct GardenViewContext : Opens<"GardenView"> {};

struct StrategyViewContext : Opens<"StrategyView"> {};

// What the next level of a building costs.
struct FacilityBuildingLvUpPopUpContext : Opens<"FacilityBuildingLvUpPopUp"> {
  Shared<Models::FacilityBuilding> data;
  bool isStarted = false;  // the answer
};

// There is room for more than before.
struct FacilityExpandCompletionPopUpContext : Opens<"FacilityExpandCompletionPopUp"> {
  std::string title;
  i64 before = 0, more = 1;
};

// Who works in a building, and which two keep it. `data` is the building as it is in the end.
struct FacilityAssignWindowContext : Opens<"FacilityAssignWindow"> {
  Shared<Models::FacilityBuilding> data;
};
struct FacilityOniwabanWindowContext : Opens<"FacilityOniwabanWindow"> {
  Shared<Models::FacilityBuilding> data;
};

// The keepers have come back: whether the same ones go again.
struct OniwabanRetryPopUpContext : Opens<"OniwabanRetryPopUp"> {
  List<Models::Card> keepers = List<Models::Card>::Of();
  i64 love = -1;  // how fond they are of each other, when that has grown
  bool isYes = false;
};

}  // namespace Korvath
