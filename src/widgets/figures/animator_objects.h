#pragma once
#include "platform/base.h"
#include "platform/objects/animator.h"

namespace Korvath {

// How a menu's button looks while it is free, under the pointer, pressed or off.
class MenuAnimatorObject : public Component {
 public:
  enum State : int { StateNormal, StateHighlighted, StatePressed, StateDisabled };
  void ChangeState(int state);

 private:
  Ref<platform::Animator> animator = scene.Neighbour();
  int state = StateNormal;
};

// A group of buttons that comes in when its screen is there.
class MenuParentAnimatorObject : public Component {
 public:
  void PlayAnimation() { animator->SetTrigger("Play"); }

 private:
  Ref<platform::Animator> animator = scene.Neighbour();
};

// How well a stage was cleared, on a hero's card.
// Waits for a layout that names it.
class BadgeAnimatorObject : public Component {
 public:
  enum Type : int {
    TypeRankNew,
    TypeRankClear,
    TypeRankGreatClear,
    TypeRankUme,
    TypeRankTake,
    TypeRankMatu,
  };
  void Setup(int badgeType) { this->badgeType = badgeType; }
  void PlayAnimation();
  void StopAnimation();
  void DeleteAnimation();

 private:
  Ref<platform::Animator> animator = scene.Neighbour();
  bool isPlay = false;
  int badgeType = TypeRankNew;
};

}  // namespace Korvath
