#pragma once
#include "account/guest_service.h"
#include "account/linkage_view_base.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"

namespace Korvath {

struct GuestLinkageConfirmViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestLinkageConfirmView"; }
  std::string Nickname;
  std::string LinkageCode;
  std::optional<std::string> PassCode;  // only for a code that has one
  Callback<void()> OnCancel;
  Callback<void(GuestService::LinkageError)> OnError;
};

// Shows whose account it is. Once the player agrees, it takes the place of the one on this device.
class GuestLinkageConfirmView : public LinkageViewBase {
 public:
  using Context = GuestLinkageConfirmViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Step Linkage();
  void OnError(GuestService::LinkageError code);
  void OnComplete();

  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Toggle> agreeToggle = scene["agreeToggle"];
  Ref<ui::Button> startButton = scene["startButton"];

  std::shared_ptr<Context> context;
};

struct GuestLinkageConfirmWithPassViewContext : GuestLinkageConfirmViewContext {
  std::string GetViewName() const override { return "GuestLinkageConfirmWithPassView"; }
};

class GuestLinkageConfirmWithPassView : public GuestLinkageConfirmView {
 public:
  using Context = GuestLinkageConfirmWithPassViewContext;
};

}  // namespace Korvath
