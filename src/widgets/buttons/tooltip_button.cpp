#include "widgets/buttons/tooltip_button.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<TooltipButton> button;

}  // namespace

void TooltipButton::OnCreated() {
  tooltipText->object.SetActive(false);
  m_eventOnPointEnter.Add(this, [this] { tooltipText->object.SetActive(!button->IsInteractable()); });
  m_eventOnPointExit.Add(this, [this] { tooltipText->object.SetActive(false); });
}

void TooltipButton::Sleep(const std::string& message) {
  button->SetInteractable(false);
  tooltipText->text = message;
}

}  // namespace Korvath
