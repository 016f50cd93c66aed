#pragma once
#include "platform/ui/button.h"
#include "stage/view_base.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// The screens that bring an account to another device all have a way to its help page.
class LinkageViewBase : public ViewBase {
 public:
  void OnCreated() override;

 protected:
  Ref<ui::Button> notesButton = scene["notesButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

 private:
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
};

}  // namespace Korvath
