#pragma once
#include "menus/super_menu.h"
#include "platform/objects/tween.h"

namespace Korvath {

class SideMenu;

// The tab at the menu's edge: a tap or a drag opens and closes it.
class SideMenuButton : public ui::Selectable, public ui::DragHandler {
 public:
  void Init(SideMenu& menu) { sideMenu = &menu; }

  void OnPointerClick(ui::PointerEvent& event) override;
  void OnBeginDrag(ui::PointerEvent& event) override;
  void OnDrag(ui::PointerEvent& event) override;
  void OnEndDrag(ui::PointerEvent& event) override;

 private:
  void Toggle(bool open);

  Ref<SideMenu> sideMenu;
  bool isMove = false;
};

// The global menu, which slides in from the left over the screen that it belongs to.
class SideMenu : public Component {
 public:
  // The menu's local x.
  struct Constants {
    static constexpr float ClosePositionX = -448, OpenPositionX = 512;
  };

  Ref<SuperMenu> superMenu = scene["superMenu"];
  bool isOpen = false;  // changes when a slide has ended
  Event<> onCloseEvent;
  Event<JsonObject> onUseItemClose;

  void OpenSuperMenu();
  void CloseSuperMenu();
  void StopSlide() { slide.Kill(); }

  void OnStarted() override;
  void OnUpdate() override;

 private:
  void Slide(float x, bool open);

  Ref<ui::Image> background = scene["background"];
  Ref<SideMenuButton> sideMenuButton = scene["sideMenuButton"];
  std::array<platform::SpritePtr, 2> sideMenuButtonSprites = scene["sideMenuButtonSprites"];  // closed, open
  platform::Tween slide;
};

}  // namespace Korvath
