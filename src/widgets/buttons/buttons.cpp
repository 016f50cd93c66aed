/*
 * Gives the buttons their looks and turns input into events. Tabs and move buttons keep flags for
 * being chosen or hovered and pick their picture from them. In a tab row, a pressed tab toggles
 * itself and then tells the row; the row sets all its tabs anew, so that just one is chosen, and
 * passes the number on to its own listener.
 */
#include "widgets/buttons/buttons.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<NormalButton> normalButton;
const platform::Part<MoveButton> moveButton;
const platform::Part<MouseOverArea> mouseOverArea;
const platform::Part<FunctionalButton> functionalButton;
const platform::Part<ToggleButton> toggleButton;
const platform::Part<ToggleButtonMouseOn> toggleButtonMouseOn;
const platform::Part<TabButton> tabButton;
const platform::Part<TabRow> tabRow;
const platform::Part<CheckBoxButton> checkBoxButton;

}  // namespace

void NormalButton::SetInteractable(bool interactable) {
  button->SetInteractable(interactable);
  button->image->sprite = interactable ? offSprite : disableSprite;
}

void NormalButton::OnHover(bool isOver) {
  // A disabled button keeps disableSprite whatever the pointer does.
  if (button->IsInteractable()) button->image->sprite = isOver ? onSprite : offSprite;
}

void MoveButton::OnCreated() {
  subButton->OnPress(this, [this] { OnClick(); });
}

void MoveButton::SetActive(bool active) {
  isActive = active;
  subButton->SetInteractable(active);
  animationObject->ChangeState(active ? MenuAnimatorObject::StateNormal : MenuAnimatorObject::StateDisabled);
}

void MoveButton::OnPointerEnter(ui::PointerEvent&) {
  if (!isActive || isOverButton) return;
  isOverButton = true;
  animationObject->ChangeState(MenuAnimatorObject::StateHighlighted);
}

void MoveButton::OnPointerExit(ui::PointerEvent&) {
  if (!isActive || !isOverButton) return;
  isOverButton = false;
  animationObject->ChangeState(MenuAnimatorObject::StateNormal);
}

void MoveButton::OnPointerDown(ui::PointerEvent&) {
  if (!isActive || !isOverButton) return;
  // Clearing the hover flag makes OnPointerExit pass over a pointer that leaves while pressed, so
  // the pressed state lasts until release or a new entry. OnPointerUp then shows Normal, or
  // Highlighted when the pointer has entered again meanwhile.
  isOverButton = false;
  animationObject->ChangeState(MenuAnimatorObject::StatePressed);
}

void MoveButton::OnPointerUp(ui::PointerEvent&) {
  if (!isActive) return;
  animationObject->ChangeState(isOverButton ? MenuAnimatorObject::StateHighlighted
                                            : MenuAnimatorObject::StateNormal);
}

void MouseOverArea::SetOnPointEnterDelegate(Callback<void()> callback) {
  // Setting means replacing: earlier listeners go, so just the last one given is called.
  m_eventOnPointEnter.RemoveAll();
  m_eventOnPointEnter.Add(std::move(callback));
}

void MouseOverArea::SetOnPointExitDelegate(Callback<void()> callback) {
  m_eventOnPointExit.RemoveAll();
  m_eventOnPointExit.Add(std::move(callback));
}

void FunctionalButton::ShowState(ui::WidgetState state, bool atOnce) {
  if (!object.IsShown()) return;
  const platform::Color tint =
      state == ui::WidgetState::Disabled ? childSetting.DisabledColor : platform::Color();
  for (const Ref<ui::Graphic>& graphic : object.AllBelow<ui::Graphic>()) {
    // The button's own graphic is left out, as the base call below sees to the button itself.
    if (&graphic->object != &object) graphic->CrossFade(tint, atOnce ? 0 : childSetting.FadeDuration);
  }
  ui::Button::ShowState(state, atOnce);
}

void ToggleButton::OnStarted() {
  isOn = toggle->IsOn();
  if (offGraphic) offGraphic->SetActive(!isOn);
  toggle->OnChange(this, [this](bool on) { OnValueChanged(on); });
}

void ToggleButton::OnValueChanged(bool on) {
  if (offGraphic) offGraphic->SetActive(!on);
  // The exchange stores the new state and yields the old, so this is true only on a change from
  // off to on; switching off runs no action and makes no sound.
  const bool turnedOn = !std::exchange(isOn, toggle->IsOn()) && isOn;
  if (!turnedOn) return;
  onClickAction();
  if (toggleType == ToggleType::Tab) {
    SoundService::Instance()->PlaySe(TabButton::kSound);
  } else {
    SoundService::Instance()->PlaySystemSe_forCode(SystemSoundNames::SysSeNames::BUTTON_OK);
  }
}

void ToggleButtonMouseOn::Preview(bool shown) {
  if (!isOn && toggle->check) toggle->check->object.SetActive(shown);
}

void TabButton::OnCreated() {
  // Kept from the scene, as ChangeButton replaces the picture and needs this one to go back.
  defaultButtonSprite = defaultButton->image->sprite;
  defaultButton->OnPress(this, [this] { OnClick(); });
}

void TabButton::Setup(int type, bool chosen) {
  buttonType = type;
  SetState(chosen);
}

void TabButton::SetState(bool chosen) {
  isButton = chosen;
  ChangeButton();
}

void TabButton::OnClick() {
  if (soundsLikeOk) {
    SoundService::Instance()->PlaySystemSe_forCode(SystemSoundNames::SysSeNames::BUTTON_OK);
  } else {
    SoundService::Instance()->PlaySe(kSound);
  }
  const bool wasChosen = isButton;
  SetState(!wasChosen);
  onClickEvent(wasChosen, buttonType);  // last, for a listener may choose another
}

void TabButton::ChangeButton() {
  defaultButton->isChosen = isButton;
  if (isButton) {
    // The chosen tab can't be pressed again. Its hover flag is cleared here, for OnHover ignores a
    // chosen tab and wouldn't reset it.
    defaultButton->SetInteractable(false);
    defaultButton->image->sprite = changeButtonSprite;
    isOverButton = false;
  } else if (!isOverButton) {
    // Not reached while the pointer is over an unchosen tab, which so keeps its hover picture.
    defaultButton->SetInteractable(true);
    defaultButton->image->sprite = defaultButtonSprite;
  }
}

void TabButton::OnHover(bool isOver) {
  if (isButton) return;
  defaultButton->image->sprite = isOver ? changeButtonSprite : defaultButtonSprite;
  isOverButton = isOver;
}

void TabRow::OnCreated() {
  for (const Ref<TabButton>& button : tabs) {
    button->soundsLikeOk = soundsLikeOk;
    // The tab has toggled itself already; Choose settles the whole row before the listener hears
    // of it.
    button->onClickEvent.Add(this, [this](bool, int tab) {
      Choose(tab);
      onChange(tab);
    });
  }
  // Chooses the first tab without calling onChange.
  Choose(0);
}

void TabRow::Choose(int tab) {
  chosen = tab;
  for (int at = 0; at < std::ssize(tabs); ++at) tabs[at]->Setup(at, at == tab);
}

void CheckBoxButton::OnCreated() {
  // The caption moves from the toggle to the separate text; emptying the source keeps it from
  // standing in both.
  if (!toggle->text.empty()) text->text = std::exchange(toggle->text, "");
  toggle->Follow(this, [this](bool) {
    UpdateDisp();
    OnCheckChanged();
  });
}

void CheckBoxButton::UpdateDisp() {
  const ui::StatePictures& pictures = Checked() ? checkSpriteState : defaultSpriteState;
  toggle->SetPictures(pictures);
  toggle->image->sprite = pictures.pressed;
}

}  // namespace Korvath
