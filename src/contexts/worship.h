#pragma once
#include <array>

#include "core/model.h"
#include "stage/view_base.h"

namespace Korvath {

namespace Models {
struct Figurine;
struct FreindData;
struct OpenNeedData;
struct Ornament;
struct PublishingStatus;
struct Room;
}  // namespace Models

struct WorshipViewContext : Opens<"WorshipView"> {};

// --- What the palace opens over itself.

// The player's furniture, to choose a piece for the room.
struct WorshipListViewContext : Opens<"WorshipListView"> {
  static constexpr i32 TypeCarpet = 1, TypeFurniture = 2;
  std::array<std::array<i32, 14>, 12> grids{};  // which of the two lie on each cell
  Shared<Models::Ornament> selected;            // the answer
};

struct WorshipReceiptViewContext : Opens<"WorshipReceiptView"> {
  Shared<Models::Figurine> figurine;
  bool isConfirmed = false;  // the answer
};
struct WorshipReceiptAllViewContext : Opens<"WorshipReceiptAllView"> {
  bool isConfirmed = false;  // the answer
};
struct WorshipDetailPopUpContext : Opens<"WorshipDetailPopUp"> {
  Shared<Models::Figurine> figurine;
};

struct WorshipGetItemPopUpContext : Opens<"WorshipGetItemPopUp"> {
  i64 battleCoin = 0;  // 0: nothing was earned
};
struct WorshipConfirmationPopUpContext : Opens<"WorshipConfirmationPopUp"> {};
struct WorshipTutorialViewContext : Opens<"WorshipTutorialView"> {};

// Two questions and two notices. A yes is sent to the server.
struct WorshipCheckPopUpContext : Opens<"WorshipCheckPopUp"> {
  enum Type { TypeWindowPrivate, TypeWindowFavorite, TypeWindowVisit, TypeWindowLimit };
  explicit WorshipCheckPopUpContext(Type windowType = TypeWindowPrivate, i64 targetUserId = 0)
      : windowType(windowType), targetUserId(targetUserId) {}
  Type windowType;
  i64 targetUserId;   // no favourite any more
  JsonObject answer;  // nothing without a yes
};

struct WorshipRandomVisitPopUpContext : Opens<"WorshipRandomVisitPopUp"> {
  Shared<Models::FreindData> visit;  // the answer
};
struct WorshipRecordPopUpContext : Opens<"WorshipRecordPopUp"> {
  Shared<Models::PublishingStatus> publishingStatus;
  Shared<Models::FreindData> visit;  // the answer
};

struct WorshipExtensionPopUpContext : Opens<"WorshipExtensionPopUp"> {
  Shared<Models::OpenNeedData> data;
  Shared<Models::Room> room;  // the answer; `data` is then the new one
};
struct WorshipExpandCompletionPopUpContext : Opens<"WorshipExpandCompletionPopUp"> {
  Shared<Models::OpenNeedData> info;
};

}  // namespace Korvath
