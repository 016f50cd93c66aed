#pragma once
#include "platform/ui/button.h"
#include "worship/character.h"

namespace Korvath {

// The floor of the room shown: what stands on it, and how the player arranges it. In somebody else's palace
// things can only be looked at.
class WorshipGrid : public Component {
 public:
  static constexpr i32 RoomTypeMyRoom = 0, RoomTypeFriendRoom = 1;

  Event<> onChange;  // there may be more to put away, or nothing any more

  // Nothing empties the floor. The room's own lists follow every change.
  void UpdateGrid(Shared<Models::Room> newRoom, i32 newRoomType);
  void ReleaseSelectFigurine();
  void OnClickListButton();
  void OnClickPutAllButton();
  bool CheckUseAllReceiptButton() const;
  const Ref<Object>& Operation() const { return operation; }

  bool HasFurniture(WorshipCell cell) const { return static_cast<bool>(grids[cell.x][cell.y].furniture); }
  void SetSort();  // what stands behind is drawn first

  void OnCreated() override;
  void OnUpdate() override;

 private:
  enum class WindowState { Normal, Select, Move, Pinch };
  struct WorshipGridData {
    Ref<WorshipFigurine> carpet, furniture;
  };
  // The area in which the room is touched. It takes drags too, so that a lifted piece follows the finger.
  class WorshipMathChecker : public Component, public ui::PointerDownHandler, public ui::DragHandler {
   public:
    Event<WorshipCell> onClickEvent, onDragEvent;
    void OnPointerDown(ui::PointerEvent& event) override {
      onClickEvent(last = WorshipCell::At(event.World()));
    }
    void OnDrag(ui::PointerEvent& event) override {
      const WorshipCell cell = WorshipCell::At(event.World());
      if (cell != std::exchange(last, cell)) onDragEvent(cell);
    }

   private:
    WorshipCell last;
  };
  class WorshipPinchDecision : public Component, public ui::PointerExitHandler {
   public:
    Event<> onPointerExitEvent;
    void OnPointerExit(ui::PointerEvent&) override { onPointerExitEvent(); }
  };

  // --- building
  void Clear();
  Ref<WorshipFigurine> Make(const Shared<Models::Figurine>& record, bool isCarpet);
  void MakeMainCharacter();
  void Settle(const Ref<WorshipFigurine>& piece);
  void Leave(const Ref<WorshipFigurine>& piece);
  List<Models::Figurine>& RecordsOf(const WorshipFigurine& piece) const;
  Ref<WorshipFigurine>& At(WorshipCell cell, bool isCarpet) {
    WorshipGridData& data = grids[cell.x][cell.y];
    return isCarpet ? data.carpet : data.furniture;
  }

  // --- touches
  void OnClickGridButton(WorshipCell cell);
  void SelectFigurine(const Ref<WorshipFigurine>& piece);
  Ref<WorshipFigurine> GetSelectFigurine(WorshipCell cell) const;
  void OnClickMoveFuniture(const Ref<WorshipFigurine>& piece);
  void PinchStartDecision();
  void PinchEndDecision();

  // --- the selected piece
  void ChangeWindowState(WindowState newState);
  void BeginMove();
  void MoveTo(WorshipCell cell);
  void CheckSetFigurine();
  void Remove(const Ref<WorshipFigurine>& piece);
  Step ChooseNew();
  Step Set();
  Step Receipt();
  Step AllReceipt();
  void Begin(Step (WorshipGrid::*action)()) {
    if (!acting.IsRunning()) acting = StartStep((this->*action)());
  }

  Ref<ui::Image> gridImage = scene["gridImage"];
  Ref<Object> baseMathGrid = scene["baseMathGrid"];
  Ref<Object> baseCarpetGrid = scene["baseCarpetGrid"];
  Ref<WorshipMathChecker> checker = scene["checker"];
  Ref<Object> baseFurnitureGrid = scene["baseFurnitureGrid"];
  Ref<Object> baseSelectGrid = scene["baseSelectGrid"];
  Ref<WorshipPinchDecision> pinchDecision = scene["pinchDecision"];
  Template<WorshipFigurine> figurineTemplate = scene["figurineTemplate"];
  Template<WorshipCharacterFuniture> characterTemplate = scene["characterTemplate"];
  Template<WorshipCharacterMain> mainTemplate = scene["mainTemplate"];
  Template<ui::Image> mathTemplate = scene["mathTemplate"];
  std::vector<platform::SpritePtr> mathSprites = scene["mathSprites"];  // taken, free

  Ref<Object> operation = scene["operation"];
  Ref<ui::Button> informationButton = scene["informationButton"];
  Ref<ui::Button> moveButton = scene["moveButton"];
  Ref<ui::Button> receiptButton = scene["receiptButton"];
  Ref<ui::Button> setButton = scene["setButton"];
  Ref<ui::Button> reversalButton = scene["reversalButton"];
  Ref<ui::Button> stopButton = scene["stopButton"];

  Shared<Models::Room> room;
  i32 roomType = RoomTypeMyRoom;
  WorshipGridData grids[WorshipCell::MathWidthCount][WorshipCell::MathHeightCount];
  std::vector<Ref<WorshipFigurine>> pieces;
  Ref<WorshipCharacterMain> mainCharacter;
  WindowState windowState = WindowState::Normal;
  Ref<WorshipFigurine> selectFigurine;
  std::string listItemId;  // the selected piece has just come from the furniture list
  StepHandle acting;
};

}  // namespace Korvath
