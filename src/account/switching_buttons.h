#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"

namespace Korvath {

// Goes on and off with each press, and changes its picture.
// Waits for a layout that names it.
class SwitchingColorButton : public Component {
 public:
  Event<bool> onClickEvent;

  void OnClick();
  void ChangeButton();
  void ChangeClickButton();  // on, and nobody hears of it
  bool GetIsButton() const { return isButton; }

  void OnCreated() override;

 private:
  Ref<ui::Button> defaultButton = scene.Neighbour();
  platform::SpritePtr changeButtonSprite = scene["changeButtonSprite"];
  platform::SpritePtr defaultButtonSprite;
  bool isButton = false;
};

// Says by its pictures and by one character whether it is on. Listeners hear the state and the number that
// its owner gave it, also when code sets the state.
// Waits for a layout that names it.
class SwitchingSwapButton : public Component {
 public:
  Event<int, int> onClickEvent;

  void Setup(int type, int state);
  void SetButton(int state);
  void OnClick();
  void ChangeButton();
  int GetIsButton() const { return buttonState; }

  void OnCreated() override;

 private:
  Ref<ui::Button> defaultButton = scene.Neighbour();
  platform::SpritePtr changeButtonOffSprite = scene["changeButtonOffSprite"];
  platform::SpritePtr changeButtonOnSprite = scene["changeButtonOnSprite"];
  platform::SpritePtr defaultButtonOffSprite, defaultButtonOnSprite;
  Ref<ui::Text> buttonText = scene["buttonText"];
  int buttonType = -1, buttonState = 1;
};

// Two buttons side by side: the one that would change something can be pressed.
class SwitchingSwapOnOffButton : public Component {
 public:
  Event<int, int> onClickEvent;

  void Setup(int type, int state);
  void SetButton(int state);
  void OnClick(int state) { SetButton(state); }
  void ChangeButton();
  int GetIsButton() const { return buttonState; }

  void OnCreated() override;

 private:
  Ref<ui::Button> defaultOffButton = scene["defaultOffButton"];
  Ref<ui::Button> defaultOnButton = scene["defaultOnButton"];
  int buttonType = -1, buttonState = 1;
};

}  // namespace Korvath
