#pragma once
#include "records/recipe.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Equipments;
struct ItemBox;
}  // namespace Models

struct SmithyViewContext : Opens<"SmithyView"> {};

struct SmithyDevisePopUpContext : Opens<"SmithyDevisePopUp"> {};                // making equipment
struct SmithyEngraveDevisePopUpContext : Opens<"SmithyEngraveDevisePopUp"> {};  // engraving runes into it

// What the smithy asks for its work.
struct SmithyCost {
  std::array<i32, 4> resources{};
  i32 money = 0;
  List<Models::Recipe::Material> materials;
};

// Ask once more. The two with "Magic" offer to make up for missing resources.
struct SmithyConfirmationPopUpContext : Opens<"SmithyConfirmationPopUp"> {
  SmithyCost cost;
  i32 needMagic = 0;         // an answer: the server's price for what is missing
  bool isConfirmed = false;  // the answer
};
struct SmithyMagicConfirmationPopUpContext
    : Opens<"SmithyMagicConfirmationPopUp", SmithyConfirmationPopUpContext> {};
struct SmithyEngraveConfirmationPopUpContext
    : Opens<"SmithyEngraveConfirmationPopUp", SmithyConfirmationPopUpContext> {};
struct SmithyEngraveMagicConfirmationPopUpContext
    : Opens<"SmithyEngraveMagicConfirmationPopUp", SmithyConfirmationPopUpContext> {};

// The finished piece, and how it was forged before.
struct SmithyCompletionPopUpContext : Opens<"SmithyCompletionPopUp"> {
  Shared<Models::Equipments> equipment;
  Shared<Models::Recipe> recipe;
  Event<> completeLoadEvent;  // it is on the screen
  bool isRetried = false;     // the answer: another one, please
};
struct SmithyAnimationPopUpContext : Opens<"SmithyAnimationPopUp"> {
  std::shared_ptr<SmithyCompletionPopUpContext> completion = std::make_shared<SmithyCompletionPopUpContext>();
};

struct SmithyRuneSelectPopUpContext : Opens<"SmithyRuneSelectPopUp"> {
  Shared<Models::ItemBox> rune;  // the answer; nothing when the player has changed their mind
};
struct SmithyEngraveCompletionPopUpContext : Opens<"SmithyEngraveCompletionPopUp"> {
  Shared<Models::Equipments> equipment;
};

}  // namespace Korvath
