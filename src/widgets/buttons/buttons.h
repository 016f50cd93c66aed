#pragma once
#include "assets/sounds.h"
#include "platform/base.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "services/sound_service.h"
#include "widgets/figures/animator_objects.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// A button with a picture for each of its looks.
// Waits for a layout that names it.
class NormalButton : public Component, public HoverHandler {
 public:
  const Ref<ui::Button>& GetButton() const { return button; }
  void SetInteractable(bool interactable);
  void OnClickButton() { button->image->sprite = onSprite; }

  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> button = scene.Neighbour();
  platform::SpritePtr onSprite = scene["onSprite"];
  platform::SpritePtr offSprite = scene["offSprite"];
  platform::SpritePtr disableSprite = scene["disableSprite"];
};

// Leads to another part of the game, with an animation for each of its looks.
class MoveButton : public Component,
                   public ui::PointerEnterHandler,
                   public ui::PointerExitHandler,
                   public ui::PointerDownHandler,
                   public ui::PointerUpHandler {
 public:
  Callback<void()> onClickEvent;

  void SetActive(bool active);
  void OnClick() { onClickEvent(); }

  void OnCreated() override;
  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override;
  void OnPointerDown(ui::PointerEvent&) override;
  void OnPointerUp(ui::PointerEvent&) override;

 private:
  Ref<ui::Button> subButton = scene.Neighbour();
  Ref<MenuAnimatorObject> animationObject = scene.Neighbour();
  bool isOverButton = false, isActive = true;
};

// Tells when the pointer comes and goes.
class MouseOverArea : public Component, public HoverHandler {
 public:
  Event<> m_eventOnPointEnter, m_eventOnPointExit;

  // In place of all there are.
  void SetOnPointEnterDelegate(Callback<void()> callback);
  void SetOnPointExitDelegate(Callback<void()> callback);

  void OnHover(bool isOver) override { isOver ? m_eventOnPointEnter() : m_eventOnPointExit(); }
};

// Everything on it fades while it is off.
// Waits for a layout that names it.
class FunctionalButton : public ui::Button {
 public:
  struct ChildSetting {
    platform::Color DisabledColor{1, 1, 1, 0.5f};
    float FadeDuration = 0;
  };
  ChildSetting childSetting{scene("childDisabledColor", ChildSetting().DisabledColor),
                            scene("childFadeDuration", ChildSetting().FadeDuration)};

  void OnShown() override { ShowState(State(), true); }

 protected:
  void ShowState(ui::WidgetState state, bool atOnce) override;
};

enum class ToggleButtonType : std::uint8_t { Button, Tab };

}  // namespace Korvath

template <>
inline constexpr auto platform::kWords<Korvath::ToggleButtonType> = std::to_array<std::string_view>({"button",
                                                                                                     "tab"});

namespace Korvath {

// A toggle that sounds and calls when it is turned on, and stays silent when it is turned off.
class ToggleButton : public Component {
 public:
  using ToggleType = ToggleButtonType;
  Callback<void()> onClickAction;

  const Ref<ui::Toggle>& Toggle() const { return toggle; }
  void OnValueChanged(bool on);

  void OnStarted() override;

 protected:
  Ref<ui::Toggle> toggle = scene.Neighbour();
  bool isOn = false;

 private:
  ToggleType toggleType = scene("toggleType", ToggleType::Button);
  Ref<Object> offGraphic = scene.Optional("offGraphic");
};

// Shows under the pointer what it would look like.
class ToggleButtonMouseOn : public ToggleButton,
                            public ui::PointerEnterHandler,
                            public ui::PointerExitHandler {
 public:
  void OnPointerEnter(ui::PointerEvent&) override { Preview(true); }
  void OnPointerExit(ui::PointerEvent&) override { Preview(false); }

 private:
  void Preview(bool shown);
};

// A tab of a row. Pressed, it stays chosen until its owner gives the place to another.
class TabButton : public Component, public HoverHandler {
 public:
  static constexpr std::string_view kSound = Sounds::kTab;
  Event<bool, int> onClickEvent;  // whether it was chosen before, and its number
  bool soundsLikeOk = false;      // or like a turned page

  void Setup(int type, bool chosen);
  void SetState(bool chosen);
  bool GetIsButton() const { return isButton; }
  void ChangeButton();
  void OnClick();

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  Ref<ui::Button> defaultButton = scene.Neighbour();
  platform::SpritePtr changeButtonSprite = scene["changeButtonSprite"];
  platform::SpritePtr defaultButtonSprite;
  int buttonType = -1;
  bool isOverButton = false, isButton = false;
};

// Tabs of which one is chosen.
class TabRow : public Component {
 public:
  Event<int> onChange;  // the player has chosen another; not for Choose

  void Choose(int tab);
  int Chosen() const { return chosen; }
  const std::vector<Ref<TabButton>>& Tabs() const { return tabs; }

  void OnCreated() override;

 private:
  std::vector<Ref<TabButton>> tabs = scene["tabs"];
  bool soundsLikeOk = scene["soundsLikeOk"];
  int chosen = 0;
};

// A box to tick, with its label.
class CheckBoxButton : public Component {
 public:
  Callback<void()> OnCheckChanged;

  bool Checked() const { return toggle->IsOn(); }
  void SetChecked(bool checked) { toggle->SetOn(checked); }
  const Ref<ui::Toggle>& Toggle() const { return toggle; }
  const Ref<ui::Text>& Text() const { return text; }
  void UpdateDisp();

  void OnCreated() override;

 private:
  Ref<ui::Toggle> toggle = scene.Neighbour();
  Ref<ui::Text> text = scene["label"];
  // The pressed picture of each is the resting look.
  ui::StatePictures defaultSpriteState = toggle->Pictures();
  ui::StatePictures checkSpriteState{scene["checkHighlighted"], scene["checkPressed"],
                                     scene["checkDisabled"]};
};

}  // namespace Korvath
