#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"

namespace Korvath::Tutorial {

// Keeps all touches from the screen below, but for those in one opening. Its numbers are layout units from
// the upper left corner, except for the mark's, which count from the lower left.
class Rayguard : public Component {
 public:
  Event<> onClickEvent;

  void SetThroughAreaFilter(float x, float y, float width, float height);
  void UnsetThroughArea();  // closes it, and hides the mark
  const platform::Rect& ThroughArea() const { return opening; }

  void SetFocusActive(bool active);                               // darkens what is guarded
  void SetButtonInteractable(bool active) { isButton = active; }  // whether a press on the guard is heard
  bool GetButtonInteractable() const { return isButton; }
  void SetButtonActive(bool active);  // off: everything can be touched

  // A golden frame around what is meant, which is lit. It cannot be touched before the opening lies there.
  void SetViewArea(float x, float y, float xScale, float yScale);
  // Closes it around what it was drawn around: this control, or all that the opening shows.
  void FitViewArea(const Ref<ui::Selectable>& control);
  void SetAreaDelete();

  void OnClickButton() { onClickEvent(); }
  void OnCreated() override;

 private:
  void Light();
  platform::Rect Marked() const;
  bool CloseAround(platform::Vec2 middle, platform::Vec2 size);

  Ref<ui::Button> left = scene["left"], right = scene["right"], top = scene["top"], bottom = scene["bottom"];
  Ref<ui::Button> pane = scene["pane"];  // clear, over what is only shown
  const std::array<Ref<ui::Button>, 5> buttons{left, right, top, bottom, pane};
  Ref<Object> areaImage = scene.Optional("areaImage");
  platform::Rect opening;
  bool isButton = true, isButtonActive = true;
};

}  // namespace Korvath::Tutorial
