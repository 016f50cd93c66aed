/*
 * Declares the screen for entering a linkage code, with and without a pass code, and the contexts
 * that open it. The derived context changes only the view name, and the derived view only binds
 * passField, so the behaviour stays in the base class.
 */
#pragma once
#include "account/guest_service.h"
#include "account/linkage_view_base.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"

namespace Korvath {

enum class LinkageInputType : std::int32_t { ModelChange, PcLink };

struct GuestLinkageInputViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestLinkageInputView"; }
  // Called when the player closes the screen, not after a successful check. The menu uses it to
  // show itself again.
  Callback<void()> OnClose;
  LinkageInputType InputType = LinkageInputType::ModelChange;
};

// Takes a linkage code from another device, and asks the server whose it is.
class GuestLinkageInputView : public LinkageViewBase {
 public:
  using Context = GuestLinkageInputViewContext;
  using InputType = LinkageInputType;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 protected:
  // Stays null unless the derived constructor sets it.
  Ref<ui::TextInput> passField;

 private:
  Step Confirm();
  // The code matters only while the message is visible, hence the default.
  void ErrorLinkage(bool visible, GuestService::LinkageError code = {});
  void TintEntries(bool areRefused);

  Ref<ui::TextInput> codeField = scene["codeField"];
  Ref<ui::Text> errorMessage = scene["errorMessage"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
};

struct GuestLinkageInputWithPassViewContext : GuestLinkageInputViewContext {
  std::string GetViewName() const override { return "GuestLinkageInputWithPassView"; }
};

class GuestLinkageInputWithPassView : public GuestLinkageInputView {
 public:
  using Context = GuestLinkageInputWithPassViewContext;

  GuestLinkageInputWithPassView() { passField = scene["passField"]; }
};

}  // namespace Korvath
