#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "screens/view_base.h"

namespace Korvath {

struct GuestNameViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestNameView"; }
  Callback<void()> OnCancel;
  Callback<void()> OnComplete;
};

// Asks a new player for a name. The server says whether it may be used.
class GuestNameView : public ViewBase {
 public:
  using Context = GuestNameViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Check();
  Step Submit();
  void ErrorMessage(std::int64_t resultCode);
  void Leave(Callback<void()> action);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> submitButton = scene["submitButton"];
  Ref<ui::TextInput> codeField = scene["codeField"];
  Ref<ui::Text> errorMessage = scene["errorMessage"];
  std::shared_ptr<Context> context;
};

}  // namespace Korvath
