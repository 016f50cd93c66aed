/*
 * Shows a text while the pointer is over a button that can't be pressed, and hides it when the
 * pointer leaves.
 */
#include "widgets/buttons/tooltip_button.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<TooltipButton> button;

}  // namespace

void TooltipButton::OnCreated() {
  tooltipText->object.SetActive(false);
}

void TooltipButton::OnPointerEnter(ui::PointerEvent&) {
  if (over && tooltipText->object.Parent() != over.Get()) {
    // Keeping the world place leaves the text where it stood, though its parent changes.
    tooltipText->object.SetParent(over.Get(), platform::Keep::World);
    tooltipText->object.MoveLast();
  }
  tooltipText->object.SetActive(!button->IsInteractable());
}

void TooltipButton::OnPointerExit(ui::PointerEvent&) {
  tooltipText->object.SetActive(false);
}

void TooltipButton::Sleep(const std::string& message) {
  button->SetInteractable(false);
  tooltipText->text = message;
}

}  // namespace Korvath
