#pragma once
#include "account/web_view_window.h"
#include "platform/ui/button.h"
#include "platform/ui/text_input.h"
#include "screens/view_base.h"

namespace Korvath {

// The screens that bring an account to another device all have a way to its help page.
class LinkageViewBase : public ViewBase {
 public:
  void OnCreated() override;

 protected:
  // Reddish while what stands there has been refused.
  static void TintEntry(const Ref<ui::TextInput>& field, bool isRefused);

  Ref<ui::Button> notesButton = scene["notesButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

 private:
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];
};

}  // namespace Korvath
