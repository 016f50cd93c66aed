#include "account/switching_buttons.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<SwitchingColorButton> switchingColorButton;
const platform::Part<SwitchingSwapButton> switchingSwapButton;
const platform::Part<SwitchingSwapOnOffButton> switchingSwapOnOffButton;

}  // namespace

void SwitchingColorButton::OnCreated() {
  defaultButtonSprite = defaultButton->image->sprite;
  defaultButton->OnPress(this, [this] { OnClick(); });
}

void SwitchingColorButton::OnClick() {
  isButton = !isButton;
  ChangeButton();
  onClickEvent(isButton);
}

void SwitchingColorButton::ChangeButton() {
  defaultButton->image->sprite = isButton ? changeButtonSprite : defaultButtonSprite;
  defaultButton->isChosen = isButton;
}

void SwitchingColorButton::ChangeClickButton() {
  isButton = true;
  ChangeButton();
}

void SwitchingSwapButton::OnCreated() {
  defaultButtonOffSprite = defaultButton->image->sprite;
  defaultButtonOnSprite = defaultButton->Pictures().highlighted;
  buttonText->text = "消";
  defaultButton->OnPress(this, [this] { OnClick(); });
}

void SwitchingSwapButton::Setup(int type, int state) {
  buttonType = type;
  SetButton(state);
}

void SwitchingSwapButton::SetButton(int state) {
  buttonState = state;
  ChangeButton();
  onClickEvent(buttonState, buttonType);
}

void SwitchingSwapButton::OnClick() {
  SetButton(buttonState == 1 ? 0 : 1);
}

void SwitchingSwapButton::ChangeButton() {
  const bool isOn = buttonState != 0;
  const platform::SpritePtr& atRest = isOn ? changeButtonOffSprite : defaultButtonOffSprite;
  const platform::SpritePtr& highlighted = isOn ? changeButtonOnSprite : defaultButtonOnSprite;
  defaultButton->image->sprite = atRest;
  defaultButton->SetPictures({.highlighted = highlighted, .pressed = atRest, .disabled = atRest});
  defaultButton->isChosen = isOn;
  buttonText->text = isOn ? "入" : "消";
}

void SwitchingSwapOnOffButton::OnCreated() {
  defaultOffButton->OnPress(this, [this] { OnClick(0); });
  defaultOnButton->OnPress(this, [this] { OnClick(1); });
}

void SwitchingSwapOnOffButton::Setup(int type, int state) {
  buttonType = type;
  SetButton(state);
}

void SwitchingSwapOnOffButton::SetButton(int state) {
  buttonState = state;
  ChangeButton();
  onClickEvent(buttonState, buttonType);
}

void SwitchingSwapOnOffButton::ChangeButton() {
  const bool isOn = buttonState != 0;
  defaultOffButton->SetInteractable(isOn);
  defaultOffButton->isChosen = !isOn;
  defaultOnButton->SetInteractable(!isOn);
  defaultOnButton->isChosen = isOn;
}

}  // namespace Korvath
