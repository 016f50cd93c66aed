/*
 * Plays a movie's "on" and "normal" parts as the pointer comes and goes, but only after Setup has
 * given the clip and while the button is open.
 */
#include "widgets/side_move_button.h"

#include "platform/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<SideMoveButton> part;

}  // namespace

void SideMoveButton::OnCreated() {
  subButton->OnPress(this, [this] { onClickEvent(); });
}

void SideMoveButton::Setup(const Ref<platform::Movie>& clip) {
  isLoad = true;
  movieClip = clip;
}

void SideMoveButton::SetOpenFlag(bool open) {
  isOpen = open;
  // An exit is ignored while closed, so without this the next enter after opening would play
  // nothing.
  if (!open) isOverButton = false;
  subButton->image->takesTouches = open;
}

void SideMoveButton::OnPointerEnter(ui::PointerEvent&) {
  if (!isLoad || !isOpen || isOverButton) return;
  movieClip->GotoAndPlay("on");
  isOverButton = true;
}

void SideMoveButton::OnPointerExit(ui::PointerEvent&) {
  if (!isLoad || !isOpen || !isOverButton) return;
  movieClip->GotoAndPlay("normal");
  isOverButton = false;
}

}  // namespace Korvath
