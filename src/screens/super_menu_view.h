#pragma once
#include "screens/menu_entries.h"

namespace Korvath {

struct SuperMenuViewContext : ViewContext {
  std::string GetViewName() const override { return "SuperMenuView"; }
  Callback<void()> onCloseEvent;  // by its button
};

// The global menu as a screen of its own. It asks the server what is open and what is new.
class SuperMenuView : public ViewBase {
 public:
  using Context = SuperMenuViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void UpdateNotification() { StartStep(RequestNotification()); }

 private:
  Step RequestNotification();

  Ref<MenuEntries> entries = scene.Neighbour();
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
