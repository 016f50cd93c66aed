/*
 * Passes presses on to a callback and plays a movie while the pointer is there, with one flag
 * governing touches and hover.
 */
#include "widgets/buttons/side_move_button.h"

#include "platform/objects/object_builder.h"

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
  subButton->image->takesTouches = open;
}

void SideMoveButton::OnHover(bool isOver) {
  // movieClip is empty until Setup, so isLoad has to be asked first.
  if (isLoad && isOpen) movieClip->GotoAndPlay(isOver ? "on" : "normal");
}

}  // namespace Korvath
