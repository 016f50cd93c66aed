#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/toggle.h"
#include "screens/view_base.h"

namespace Korvath {

struct GuestRestoreViewContext : ViewContext {
  enum Buttons : std::int32_t { None = 0, Start = 1, Close = 2, All = (1 << 28) - 1 };

  std::string GetViewName() const override { return "GuestRestoreView"; }
  std::string Nickname;
  std::string RestoreCode;
  std::int32_t ButtonType = All;  // those that are there, as a sum
  Callback<void()> OnCancel;
  Callback<void()> OnComplete;
};

// Shows the code by which support finds the account. The player notes it down before the game goes on.
class GuestRestoreView : public ViewBase {
 public:
  using Context = GuestRestoreViewContext;
  using ButtonType = Context::Buttons;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> nicknameText = scene["nicknameText"];
  Ref<ui::Text> restoreCodeText = scene["restoreCodeText"];
  Ref<ui::Toggle> agreeToggle = scene["agreeToggle"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

struct GuestRestoreConfirmViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestRestoreConfirmView"; }
  std::string RestoreCode;
  Callback<void()> OnCancel;
};

// Shows it again later.
class GuestRestoreConfirmView : public ViewBase {
 public:
  using Context = GuestRestoreConfirmViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Text> restoreCodeText = scene["restoreCodeText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

}  // namespace Korvath
