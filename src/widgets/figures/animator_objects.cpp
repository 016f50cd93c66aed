/*
 * Turns states and badge types, which are plain numbers, into the named triggers of an animator. A
 * number that has no trigger is ignored and is not used as an index.
 */
#include "widgets/figures/animator_objects.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

// In the order of `State`, whose values are the indices.
constexpr std::array<std::string_view, 4> kStateTriggers = {"Normal", "Highlighted", "Pressed", "Disabled"};
// In the order of `Type`: `TypeRankUme` is 3 and sends "PlayPlum".
constexpr std::array<std::string_view, 6> kPlayTriggers = {"PlayNew",  "PlaySuccess", "PlayKan",
                                                           "PlayPlum", "PlayBamboo",  "PlayMatsu"};

const platform::Part<MenuAnimatorObject> menuAnimatorObject;
const platform::Part<MenuParentAnimatorObject> menuParentAnimatorObject;
const platform::Part<BadgeAnimatorObject> badgeAnimatorObject;

template <std::size_t N>
bool IsAmong(int number, const std::array<std::string_view, N>&) {
  return number >= 0 && number < static_cast<int>(N);
}

}  // namespace

void MenuAnimatorObject::ChangeState(int state) {
  // A state that is already shown sends no second trigger.
  if (state == this->state || !IsAmong(state, kStateTriggers)) return;
  this->state = state;
  animator->SetTrigger(kStateTriggers[state]);
}

void BadgeAnimatorObject::PlayAnimation() {
  // A running animation is stopped before the type is checked, so an unknown type leaves the badge
  // still.
  if (isPlay) StopAnimation();
  if (!IsAmong(badgeType, kPlayTriggers)) return;
  animator->SetTrigger(kPlayTriggers[badgeType]);
  isPlay = true;
}

void BadgeAnimatorObject::StopAnimation() {
  animator->SetTrigger("Stop");
  isPlay = false;
}

void BadgeAnimatorObject::DeleteAnimation() {
  StopAnimation();
  animator->object.Destroy();
}

}  // namespace Korvath
