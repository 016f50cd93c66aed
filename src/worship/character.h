#pragma once
#include "platform/base.h"
#include "platform/objects/animator.h"
#include "platform/ui/pointer.h"
#include "worship/figurine.h"

namespace Korvath {

class WorshipGrid;

// Hears the finger on somebody who walks. It takes drags too: otherwise one above would, and the finger's
// lifting would be told at its first movement.
class WorshipCharacterPinchDecision : public Component,
                                      public ui::PointerDownHandler,
                                      public ui::PointerUpHandler,
                                      public ui::DragHandler {
 public:
  Event<> onPointerDownEvent, onPointerUpEvent;
  void OnPointerDown(ui::PointerEvent&) override { onPointerDownEvent(); }
  void OnPointerUp(ui::PointerEvent&) override { onPointerUpEvent(); }
};

// Walks about the room from cell to cell, around the furniture.
class WorshipCharacter : public Component {
 public:
  enum Cource { CourceRight, CourceDown, CourceLeft, CourceUp, CourceNone };

  WorshipCell cell;
  Cource course = CourceDown, saveCourse = CourceNone;
  Ref<ui::Image> image;  // once its animation is there
  Ref<WorshipCharacterPinchDecision> buttonObj = scene["buttonObj"];

  void Setup(WorshipGrid& room, i64 animation, WorshipCell start);
  void Go();  // anew from its cell
  void Stop() { isWalking = false; }
  void SetPose(int move);
  void SetPosition() { object.SetPosition(cell.Place()); }

  void OnUpdate() override;

 private:
  Step SetAnimation(i64 id);
  void ChangeCource();

  Ref<WorshipGrid> grid;
  Ref<platform::Animator> animater;
  bool isWalking = false;
  int count = -1, pose = 0;  // frames of this step; below 0 none has begun
};

// A piece of furniture that walks.
class WorshipCharacterFuniture : public WorshipFigurine {
 public:
  void Begin(WorshipGrid& room);
  const Ref<WorshipCharacter>& Legs() const { return legs; }

  void SetupFigurine(Shared<Models::Figurine> record) override { figurine = record; }
  void SetPosition() override { legs->SetPosition(); }
  void SetState(State newState) override;
  void Lift() override;
  void ChangeRotation() override { SetMirror(!isReversed); }
  void SettingFigurine() override;
  void ResetSelectFigurine() override;
  void OnUpdate() override;

 private:
  void SetMirror(bool mirrored);

  Ref<WorshipCharacter> legs = scene.Neighbour();
  bool isReversed = false;
};

// The room's mascot. The player can pick it up and carry it elsewhere.
class WorshipCharacterMain : public Component {
 public:
  const Ref<WorshipCharacter>& Legs() const { return legs; }
  void StartPinch();
  void EndPinch();
  void OnUpdate() override;

 private:
  bool LooksRight() const;

  Ref<WorshipCharacter> legs = scene.Neighbour();
  bool isPinched = false, isSuffer = false;
  float pinchTimeLeft = 0;
};

}  // namespace Korvath
