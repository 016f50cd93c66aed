#pragma once
#include "platform/base.h"
#include "platform/ui/button.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// Three ways to explain an element while the pointer is over it. The explanation is hidden until then.

// Shows a tooltip above something, or below it where there is no room, wholly on the screen.
void ShowTooltipOver(Object& tooltip, const Object& element);

// Makes its own tooltip, which goes along with the pointer.
// Waits for a layout that names it.
class TooltipShower : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  platform::Event<> m_eventOnPointEnter;

  void SetUpWindow(const Ref<Object>& window) { SetUpWindow(&object, window); }
  void SetUpWindow(const Ref<Object>& parent, const Ref<Object>& window);
  void SetUpPosition(float x, float y) { m_viewPosition = {x, y}; }
  void SetPointDelegate(Callback<void()> onPointEnter);

  void OnCreated() override;
  void OnUpdate() override;
  void OnPointerEnter(ui::PointerEvent& event) override;
  void OnPointerExit(ui::PointerEvent& event) override { Show(false); }

 private:
  void Show(bool show);

  Template<Object> m_tooltipWindow = scene["m_tooltipWindow"];
  platform::Vec2 m_viewPosition = scene["m_viewPosition"];  // of the tooltip, from the element
  Ref<Object> tooptipObject;
  bool m_bOnMouse = false;
  // The element as it was when the pointer came.
  platform::Vec2 m_windowSize, m_defaultPosition;
};

// Has a tooltip in its layout, which stands beside the pointer. It can be switched off.
class TooltipShowerExist : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void SetViewPosition(float x, float y);
  platform::Vec2 GetViewPosition() const { return m_viewPosition; }
  void SetViewTutorial(bool on);
  void SetTooltipObject(const Ref<Object>& tooltip);

  void OnCreated() override { SetTooltipObject(tooptipObject); }
  void OnUpdate() override;
  void OnPointerEnter(ui::PointerEvent& event) override { Show(true); }
  void OnPointerExit(ui::PointerEvent& event) override { Show(false); }

 private:
  void Show(bool show);

  Ref<Object> tooptipObject = scene["tooptipObject"];
  platform::Vec2 m_viewPosition = scene["m_viewPosition"];
  bool isOnTooltip = true, m_bOnMouse = false;
};

// Has a tooltip that keeps its place. Where fingers touch, a tap on the button shows it for a while.
class TooltipShowerStill : public Component, public HoverHandler {
 public:
  struct Constants {
    static constexpr float TweeenTime = 3;
  };

  void SetTooltipActive(bool active);

  void OnCreated() override;
  void OnHover(bool isOver) override;

 private:
  void OnTap();

  Ref<Object> tooltipObject = scene["tooltipObject"];
  Ref<ui::Button> button = scene["button"];
  bool isTooltipActive = false;
  Timer hiding;
};

}  // namespace Korvath
