#include "home/home_event_select_button.h"

namespace Korvath {

void HomeEventSelectButton::OnCreated() {
  button->image = image;  // the button itself cannot be seen
  button->OnPress(this, [this] { OnClickButton(); });
}

void HomeEventSelectButton::SetButtonEnabled(bool enabled) {
  button->SetInteractable(enabled);
  image->sprite = enabled ? offSprite : onSprite;
}

}  // namespace Korvath
