/*
 * Runs a room: it builds the pieces from the room's records, keeps in grids which piece fills
 * which cell, and turns touches into selecting, moving, putting away and carrying the mascot.
 * windowState decides which touches count and which buttons show. A piece goes from SelectFigurine
 * through BeginMove and MoveTo, with CheckSetFigurine after every change, to Set, which asks the
 * server before it changes the room's records. A filled listItemId marks the selected piece as a
 * new one that the room does not hold yet.
 */
#include "worship/grid.h"

#include "assets/sounds.h"
#include "contexts/worship.h"
#include "net/commands/facilities.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Kinds = Models::Figurine::Constants;
using State = WorshipFigurine::State;
constexpr std::string_view kSet = Sounds::kPutDown, kPutAway = Sounds::kPickUp, kMoved = Sounds::kMove;

// Walkers change cells all the time, so they are never entered in grids; several methods here
// treat them apart for that reason.
bool Walks(const Ref<WorshipFigurine>& piece) {
  return piece && piece->figurine->type == Kinds::TypeFigurineMove;
}

// Both corners are included, and cells may lie outside the room, so the visitor has to check them
// before it uses them.
template <class Visit>
void ForEachCell(const WorshipFootprint& footprint, Visit visit) {
  for (int x = footprint.front.x; x >= footprint.back.x; --x) {
    for (int y = footprint.front.y; y >= footprint.back.y; --y) visit(WorshipCell{x, y});
  }
}

}  // namespace

void WorshipGrid::OnCreated() {
  checker->onClickEvent.Add(this, [this](WorshipCell cell) { OnClickGridButton(cell); });
  checker->onDragEvent.Add(this, [this](WorshipCell cell) {
    // Dragging matters only while a piece is being moved; a drag in another state must not select
    // anything.
    if (windowState == WindowState::Move) MoveTo(cell);
  });
  pinchDecision->onPointerExitEvent.Add(this, [this] { PinchEndDecision(); });
  pinchDecision->object.SetActive(false);
  moveButton->OnPress(this, [this] { BeginMove(); });
  receiptButton->OnPress(this, [this] { Begin(&WorshipGrid::Receipt); });
  setButton->OnPress(this, [this] { Begin(&WorshipGrid::Set); });
  reversalButton->OnPress(this, [this] {
    selectFigurine->ChangeRotation();
    CheckSetFigurine();
  });
  stopButton->OnPress(this, [this] {
    // Read first, because ReleaseSelectFigurine clears listItemId. Giving up a new piece leads
    // back to the list it came from.
    const bool isNew = !listItemId.empty();
    ReleaseSelectFigurine();
    if (isNew) OnClickListButton();
  });
  informationButton->OnPress(this, [this] {
    const auto detail = std::make_shared<WorshipDetailPopUpContext>();
    detail->figurine = selectFigurine->figurine;
    ViewService::Instance()->AddModalView(detail);
  });
  ChangeWindowState(WindowState::Normal);
}

void WorshipGrid::OnUpdate() {
  // The markers take their opacity from the same clock as the highlighted piece, so they blink
  // together.
  for (Object* marker : baseMathGrid->ChildrenInPlace())
    marker->Get<ui::Image>()->color.a = WorshipFigurine::Blink();
}

// --- Building the room.

void WorshipGrid::Clear() {
  // The mascot is not among the pieces: it outlives this, and UpdateGrid destroys it separately.
  for (const Ref<WorshipFigurine>& piece : pieces) {
    if (piece) piece->object.Destroy();
  }
  pieces.clear();
  for (auto& column : grids) std::ranges::fill(column, WorshipGridData());
  selectFigurine = nullptr;
  listItemId.clear();
  ChangeWindowState(WindowState::Normal);
}

void WorshipGrid::UpdateGrid(Shared<Models::Room> newRoom, i32 newRoomType) {
  Clear();
  if (mainCharacter) mainCharacter->object.Destroy();
  room = newRoom;
  roomType = newRoomType;
  if (!room) return onChange();
  for (const auto& record : room->carpets) Settle(Make(record, true));
  // What stands on something needs that first.
  for (const bool isPut : {false, true}) {
    for (const auto& record : room->furnitures) {
      if ((record->type == Kinds::TypeFigurinePut) == isPut) Settle(Make(record, false));
    }
  }
  // The mascot looks for a cell without furniture, so the pieces must be settled by now. Sorting
  // comes last, when everybody is in the layer.
  MakeMainCharacter();
  SetSort();
  onChange();
}

Ref<WorshipFigurine> WorshipGrid::Make(const Shared<Models::Figurine>& record, bool isCarpet) {
  // The clamped cell is written back into the record, as later steps read it from there. The piece
  // is made but not yet settled: UpdateGrid does that next, while ChooseNew lifts it at once.
  const WorshipCell place = WorshipCell{record->gridX, record->gridY}.Clamped();  // whatever the server says
  record->gridX = place.x;
  record->gridY = place.y;
  Ref<WorshipFigurine> piece;
  if (record->type == Kinds::TypeFigurineMove) {
    const Ref<WorshipCharacterFuniture> walker = characterTemplate.Create(baseFurnitureGrid);
    piece = walker;
    piece->SetupFigurine(record);
    // Begin reads the record, so it must follow SetupFigurine. The walker is touched through a
    // button of its own, since a lookup by cell would not find it.
    walker->Begin(*this);
    walker->Legs()->buttonObj->onPointerDownEvent.Add(this, [this, piece] { OnClickMoveFuniture(piece); });
  } else {
    piece = figurineTemplate.Create(isCarpet ? baseCarpetGrid : baseFurnitureGrid);
    piece->SetupFigurine(record);
  }
  piece->isCarpet = isCarpet;
  pieces.push_back(piece);
  return piece;
}

// It takes the first free cell.
void WorshipGrid::MakeMainCharacter() {
  WorshipCell start;
  for (int place = 0; place < WorshipCell::MathWidthCount * WorshipCell::MathHeightCount; ++place) {
    // Counts down one column after another: with 14 cells to a column, place 15 is (1, 1). If no
    // cell is free, the last one, (11, 13), remains.
    start = {place / WorshipCell::MathHeightCount, place % WorshipCell::MathHeightCount};
    if (!HasFurniture(start)) break;
  }
  mainCharacter = mainTemplate.Create(baseFurnitureGrid);
  const Ref<WorshipCharacter> legs = mainCharacter->Legs();
  legs->Setup(*this, room->eightCrowId, start);
  legs->buttonObj->onPointerDownEvent.Add(this, [this] { PinchStartDecision(); });
  legs->buttonObj->onPointerUpEvent.Add(this, [this] { PinchEndDecision(); });
}

// Gives a piece its place in the room: on another piece, or on its cells.
void WorshipGrid::Settle(const Ref<WorshipFigurine>& piece) {
  const Models::Figurine& record = *piece->figurine;
  const WorshipCell front{record.gridX, record.gridY};
  if (record.type == Kinds::TypeFigurinePut && front.IsInside()) {
    const Ref<WorshipFigurine> below = At(front, false);
    // The piece may still be entered on its own cells when a move is given up, and must not be put
    // on itself. With nothing below, it stands on the floor like the others.
    if (below && below != piece) return below->SetPutFuniture(piece);
  }
  piece->object.SetParent(piece->isCarpet ? baseCarpetGrid.Get() : baseFurnitureGrid.Get());
  piece->SetPosition();
  if (Walks(piece)) return;
  ForEachCell(WorshipFootprint(record), [&](WorshipCell cell) {
    // The front cell is clamped, but a large piece near the back can reach below 0; those cells
    // are left out.
    if (cell.IsInside()) At(cell, piece->isCarpet) = piece;
  });
}

void WorshipGrid::Leave(const Ref<WorshipFigurine>& piece) {
  piece->RemoveOnPutFuniture();
  // Looks through the whole room and not just the footprint, so it works whatever the record says
  // by now. Carpets and furniture have separate entries in a cell, and only the piece's own layer
  // is cleared.
  for (auto& column : grids) {
    for (WorshipGridData& data : column) {
      Ref<WorshipFigurine>& there = piece->isCarpet ? data.carpet : data.furniture;
      if (there == piece) there = nullptr;
    }
  }
}

List<Models::Figurine>& WorshipGrid::RecordsOf(const WorshipFigurine& piece) const {
  return piece.isCarpet ? room->carpets : room->furnitures;
}

void WorshipGrid::SetSort() {
  struct Thing {
    Object* object;
    WorshipFootprint footprint;
    bool isPlaced = false;
  };
  std::vector<Thing> things;
  for (Object* child : baseFurnitureGrid->ChildrenInPlace()) {
    // Walking furniture is a figurine as well, so the walker is asked for first: its own cell is
    // the one that counts. Pieces on top of others are no direct children of this layer and move
    // along with what carries them.
    if (const Ref<WorshipCharacter> walker = child->Get<WorshipCharacter>()) {
      things.push_back({child, walker->cell});
    } else if (const Ref<WorshipFigurine> piece = child->Get<WorshipFigurine>()) {
      things.push_back({child, WorshipFootprint(*piece->figurine)});
    }
  }
  std::size_t next = 0;
  // Before a thing gets its index, everything behind it gets a lower one. The mark is set before
  // going deeper, so things that lie behind each other in a ring cannot send this round forever.
  const auto place = [&](auto& self, Thing& thing) -> void {
    if (std::exchange(thing.isPlaced, true)) return;
    for (Thing& other : things) {
      if (!other.isPlaced && other.footprint.IsBehind(thing.footprint)) self(self, other);
    }
    thing.object->SetSiblingIndex(next++);
  };
  for (Thing& thing : things) place(place, thing);
}

// --- Touches.

void WorshipGrid::OnClickGridButton(WorshipCell cell) {
  // Cells below 0 are let through: a tall piece at the back rises above the floor, and touching
  // its upper part gives such a cell.
  if (cell.x >= WorshipCell::MathWidthCount || cell.y >= WorshipCell::MathHeightCount) return;
  if (windowState == WindowState::Move) return MoveTo(cell);
  if (windowState != WindowState::Pinch && room) SelectFigurine(GetSelectFigurine(cell));
}

// Nothing, or the same piece again, ends the selection.
void WorshipGrid::SelectFigurine(const Ref<WorshipFigurine>& piece) {
  // Remembered here because releasing empties selectFigurine, and a second touch on the same piece
  // should only let it go.
  const Ref<WorshipFigurine> before = selectFigurine;
  ReleaseSelectFigurine();
  if (!piece || piece == before) return;
  selectFigurine = piece;
  piece->SetState(State::Select);
  ChangeWindowState(WindowState::Select);
}

// Whatever stands in front of the touched cell, and is tall enough to hide it, is meant.
Ref<WorshipFigurine> WorshipGrid::GetSelectFigurine(WorshipCell cell) const {
  const bool isOutside = cell.x < 0 || cell.y < 0;
  const int beyond = isOutside ? std::min(cell.x, cell.y) : 0;  // the column's first cell in the room
  const WorshipCell first{cell.x - beyond, cell.y - beyond};
  const int across = first.y - first.x;
  // Cells with the same y - x stand above one another on the screen, and the search runs up that
  // column from the front. A touch at (-1, 2) starts it at (10, 13) and ends it at (0, 3).
  const int front = std::min(WorshipCell::MathWidthCount - 1, WorshipCell::MathHeightCount - 1 - across);
  for (int x = front; x >= first.x; --x) {
    const Ref<WorshipFigurine>& piece = grids[x][x + across].furniture;
    // gridHeight counts the cells a piece hides behind it. For a touch at x = -1, a piece at x = 2
    // is hit with height 3, but not with height 2.
    if (!piece || x - piece->figurine->gridHeight > cell.x) continue;
    // What stands on top is taken first, so a piece that carries another cannot be selected by its
    // cells until it is empty.
    return piece->putFurniture ? piece->putFurniture : piece;
  }
  return isOutside ? nullptr : grids[cell.x][cell.y].carpet;
}

void WorshipGrid::OnClickMoveFuniture(const Ref<WorshipFigurine>& piece) {
  if (windowState == WindowState::Normal || windowState == WindowState::Select) SelectFigurine(piece);
}

void WorshipGrid::PinchStartDecision() {
  if (windowState != WindowState::Normal) return;
  pinchDecision->object.SetActive(true);
  mainCharacter->object.SetParent(baseSelectGrid.Get());
  mainCharacter->StartPinch();
  ChangeWindowState(WindowState::Pinch);
}

void WorshipGrid::PinchEndDecision() {
  // Both lifting the finger and leaving the area lead here; the second of them finds the state
  // changed and does nothing.
  if (windowState != WindowState::Pinch) return;
  ChangeWindowState(WindowState::Normal);
  // Back in the furniture layer before EndPinch sets its place there, and sorted last, when its
  // new cell is known.
  mainCharacter->object.SetParent(baseFurnitureGrid.Get());
  mainCharacter->EndPinch();
  pinchDecision->object.SetActive(false);
  SetSort();
}

// --- The selected piece.

void WorshipGrid::ChangeWindowState(WindowState newState) {
  windowState = newState;
  // In a room that is not the player's own, a selected piece offers nothing but its information.
  const bool isOwn = roomType == RoomTypeMyRoom, isMove = isOwn && windowState == WindowState::Move;
  const bool isSelect = windowState == WindowState::Select;
  informationButton->object.SetActive(isSelect || isMove);
  for (const auto& button : {moveButton, receiptButton}) button->object.SetActive(isSelect && isOwn);
  for (const auto& button : {setButton, reversalButton, stopButton}) button->object.SetActive(isMove);
  gridImage->object.SetActive(isMove);
  // Nobody who walks by stands between the finger and the floor.
  for (Object* child : baseFurnitureGrid->ChildrenInPlace()) {
    // This reaches the walkers in the furniture layer. A lifted one has left it and hides its
    // button in Lift.
    if (const Ref<WorshipCharacter> walker = child->Get<WorshipCharacter>())
      walker->buttonObj->object.SetActive(!isMove);
  }
  if (!isMove) baseMathGrid->DestroyChildren();
}

void WorshipGrid::ReleaseSelectFigurine() {
  // Set goes on with this piece when the answer comes, so it must stay selected until then.
  if (acting.IsRunning() && windowState == WindowState::Move) return;  // the server has been asked
  const Ref<WorshipFigurine> piece = std::exchange(selectFigurine, nullptr);
  if (piece && !listItemId.empty()) {
    // A new piece has no place to go back to, so it is destroyed.
    Remove(piece);
  } else if (piece) {
    piece->SetState(State::Normal);
    const Ref<WorshipFigurine> support = piece->support;
    // A selected walker needs this even if it was never lifted: selecting stopped its legs, and
    // the reset sets them going again.
    if (piece->selectFigurine || Walks(piece)) piece->ResetSelectFigurine();
    if (support) {
      // The link to the support survives lifting, so a piece that was taken from a table returns
      // to it, with its parent and place set anew.
      support->SetPutFuniture(piece);
    } else {
      Settle(piece);
    }
    SetSort();
  }
  listItemId.clear();
  if (windowState != WindowState::Pinch) ChangeWindowState(WindowState::Normal);
}

void WorshipGrid::BeginMove() {
  // Moved to the other layer before Lift, which sets the position in it. The piece's old cells
  // stay entered in grids until Set is done.
  selectFigurine->object.SetParent(baseSelectGrid.Get());
  selectFigurine->Lift();
  ChangeWindowState(WindowState::Move);
  CheckSetFigurine();
}

void WorshipGrid::MoveTo(WorshipCell cell) {
  if (!selectFigurine || !cell.IsInside() || acting.IsRunning()) return;
  selectFigurine->MoveSelectFigurine(cell);
  CheckSetFigurine();
  SoundService::Instance()->PlaySe(kMoved);
}

// All its cells must be free, or belong to one piece that has room for it.
void WorshipGrid::CheckSetFigurine() {
  const Ref<WorshipFigurine> piece = selectFigurine;
  const bool isPut = piece->selectFigurine->type == Kinds::TypeFigurinePut;
  bool isAble = true;
  int onFloor = 0;
  Ref<WorshipFigurine> support;
  std::vector<WorshipCell> shown;
  ForEachCell(WorshipFootprint(*piece->selectFigurine), [&](WorshipCell cell) {
    if (!cell.IsInside()) {
      isAble = false;
      return;
    }
    shown.push_back(cell);
    // Walkers fit on any cell of the room. For the rest only their own layer counts, so a carpet
    // may lie below furniture, and cells the piece itself still holds are free.
    const Ref<WorshipFigurine> there = Walks(piece) ? nullptr : At(cell, piece->isCarpet);
    if (!there || there == piece) {
      ++onFloor;
      return;
    }
    const bool isFree = !there->putFurniture || there->putFurniture == piece;
    const bool isSame = !support || support == there;
    // Only a TypeFigurinePut piece may stand on another, which must be of TypeFigurinePossess,
    // carry nothing else and be the same below all cells.
    if (!isPut || there->figurine->type != Kinds::TypeFigurinePossess || !isFree || !isSame) isAble = false;
    support = there;
  });
  // Half on a table and half on the floor is not allowed: a piece of 2 by 1 with one cell on each
  // has a support and onFloor 1.
  if (support && onFloor > 0) isAble = false;

  baseMathGrid->DestroyChildren();
  for (const WorshipCell cell : shown) {
    const Ref<ui::Image> marker = mathTemplate.Create(baseMathGrid);
    // The first sprite marks cells that cannot be used, the second those that can.
    marker->sprite = mathSprites[isAble];
    marker->object.SetPosition(cell.Place());
  }
  piece->SetState(isAble ? State::CanSet : State::NoCanSet);
  setButton->SetInteractable(isAble);
}

void WorshipGrid::Remove(const Ref<WorshipFigurine>& piece) {
  // Done before the object is destroyed, so that no cell and no support still points to it. The
  // room's records are left to the caller.
  Leave(piece);
  std::erase(pieces, piece);
  piece->object.Destroy();
}

void WorshipGrid::OnClickListButton() {
  ReleaseSelectFigurine();
  if (room) Begin(&WorshipGrid::ChooseNew);
}

Step WorshipGrid::ChooseNew() {
  constexpr WorshipCell kStart{6, 7};
  const auto list = std::make_shared<WorshipListViewContext>();
  for (int x = 0; x < WorshipCell::MathWidthCount; ++x) {
    for (int y = 0; y < WorshipCell::MathHeightCount; ++y) {
      const WorshipGridData& data = grids[x][y];
      // Tells the list which layers of a cell are taken, both flags together where furniture
      // stands on a carpet.
      list->grids[x][y] = (data.carpet ? list->TypeCarpet : 0) | (data.furniture ? list->TypeFurniture : 0);
    }
  }
  co_await ShowUntilClosed(list);
  if (!list->selected) co_return;
  const Models::Ornament& ornament = *list->selected;
  const auto record = New<Models::Figurine>();
  record->figurineId = ornament.figurineId;
  record->iconId = ornament.iconId;
  record->figurineName = ornament.itemName;
  record->description = ornament.description;
  record->gridWidth = ornament.gridWidth;
  record->gridDepth = ornament.gridDepth;
  record->gridHeight = ornament.gridHeight;
  record->heightPixel = ornament.heightPixel;
  record->passing = ornament.passing;
  record->animationFlg = ornament.animationFlg;
  record->type = ornament.type;
  record->gridX = kStart.x;
  record->gridY = kStart.y;
  // Must be filled before BeginMove: from here on, giving up destroys the piece and Set sends it
  // as a new one. The record enters the room's list only in Set.
  listItemId = ornament.itemId;
  selectFigurine = Make(record, ornament.objectType == Models::Ornament::Constants::ObjectTypeCarpet);
  BeginMove();
}

Step WorshipGrid::Set() {
  using Palace = Commands::Palace;
  const Ref<WorshipFigurine> piece = selectFigurine;
  // Both records are kept from here, as SettingFigurine later replaces the first by the second.
  const Shared<Models::Figurine> before = piece->figurine, now = piece->selectFigurine;
  const bool isReversed = now->reversed == Kinds::TypeReversedMirror, isNew = !listItemId.empty();
  const JsonDictionary answer =
      co_await Ask(isNew ? Palace::SetObject(room->roomNumber, listItemId, now->gridX, now->gridY, isReversed)
                         : Palace::MoveObject(now->figurineId, now->gridX, now->gridY, isReversed));
  // Moving and putting away name the piece by this id, so a new piece needs the one from the
  // answer. If none comes, the id stays as it was.
  if (const std::string id = answer.GetObject("figurine_id").ToString(); !id.empty()) now->figurineId = id;
  List<Models::Figurine>& records = RecordsOf(*piece);
  if (isNew) {
    records->push_back(now);
  } else {
    std::ranges::replace(*records, before, now);
  }
  // The order matters: Leave clears the old cells and support, SettingFigurine makes the moved
  // record the standing one, and Settle enters the piece on the cells which that record names.
  Leave(piece);
  piece->SetState(State::Normal);
  piece->SettingFigurine();
  Settle(piece);
  SetSort();
  selectFigurine = nullptr;
  listItemId.clear();
  ChangeWindowState(WindowState::Normal);
  SoundService::Instance()->PlaySe(kSet);
  onChange();
}

Step WorshipGrid::Receipt() {
  const Ref<WorshipFigurine> piece = selectFigurine;
  const auto question = std::make_shared<WorshipReceiptViewContext>();
  question->figurine = piece->figurine;
  co_await ShowUntilClosed(question);
  if (!question->isConfirmed) co_return;
  co_await Ask(Commands::Palace::UnsetObject(piece->figurine->figurineId));
  // The record is taken out while the piece still exists, since both the list and the record are
  // found through it.
  std::erase(*RecordsOf(*piece), piece->figurine);
  Remove(piece);
  selectFigurine = nullptr;
  ChangeWindowState(WindowState::Normal);
  SoundService::Instance()->PlaySe(kPutAway);
  onChange();
}

bool WorshipGrid::CheckUseAllReceiptButton() const {
  return room && !(room->carpets.empty() && room->furnitures.empty());
}

void WorshipGrid::OnClickPutAllButton() {
  // A piece that is selected or being moved is given up first, so a new one is gone before the
  // question appears.
  ReleaseSelectFigurine();
  if (room) Begin(&WorshipGrid::AllReceipt);
}

Step WorshipGrid::AllReceipt() {
  const auto question = std::make_shared<WorshipReceiptAllViewContext>();
  co_await ShowUntilClosed(question);
  if (!question->isConfirmed) co_return;
  co_await Ask(Commands::Palace::UnsetAllObject(room->roomNumber));
  // Clear drops the pieces but not the records, so both lists are emptied here. The room and its
  // mascot stay.
  room->carpets->clear();
  room->furnitures->clear();
  Clear();
  SoundService::Instance()->PlaySe(kPutAway);
  onChange();
}

}  // namespace Korvath
