#pragma once
#include "account/guest_linkage_input_view.h"
#include "account/guest_linkage_issue_view.h"

namespace Korvath {

struct GuestLinkageViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestLinkageView"; }
};

// The menu of all that brings an account to another device. It hides while one of its screens is open.
class GuestLinkageView : public LinkageViewBase {
 public:
  using Context = GuestLinkageViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void OnLinkageInput(LinkageInputType type);
  void OnLinkageIssue(LinkageIssueType type);
  void OnPopupCloseIssueWithPass(LinkageIssueType type, const std::string& passCode);
  void OnRestoreConfirm();
  void Open(std::shared_ptr<ViewContext> context);
  Callback<void()> Reopening() {
    return {this, [this] { object.SetActive(true); }};
  }

  Ref<ui::Button> modelChangeInputButton = scene["modelChangeInputButton"];
  Ref<ui::Button> modelChangeIssueButton = scene["modelChangeIssueButton"];
  Ref<ui::Button> pcLinkageButton = scene["pcLinkageButton"];
  Ref<ui::Button> spLinkageButton = scene["spLinkageButton"];
  Ref<ui::Button> restoreConfirmButton = scene["restoreConfirmButton"];
};

struct LinkageDescriptionPopUpContext : ViewContext {
  std::string GetViewName() const override { return "LinkageDescriptionPopUp"; }
};

// Tells the player of the browser build about it.
class LinkageDescriptionPopUp : public ViewBase {
 public:
  using Context = LinkageDescriptionPopUpContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Button> confirmButton = scene["confirmButton"];
};

}  // namespace Korvath
