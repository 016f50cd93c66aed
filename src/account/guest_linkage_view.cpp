/*
 * Opens the input and issue screens and hides itself behind them. On a phone the variants with a
 * pass code are used, and issuing then takes two screens: one to choose the pass code, one to show
 * the result. Open hides the menu, so each context passed to it needs an OnClose that leads back
 * to SetActive(true), or the menu would stay hidden. The file also holds a small popup that only
 * closes itself.
 */
#include "account/linkage_view_base.h"
#include "contexts/account.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "stage/view_service.h"

namespace Korvath {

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
  // The counterpart of Open: the callback makes the hidden menu visible again. The menu is only
  // inactive meanwhile, not removed, so its handlers remain.
  Callback<void()> Reopening() {
    return {this, [this] { object.SetActive(true); }};
  }

  Ref<ui::Button> modelChangeInputButton = scene["modelChangeInputButton"];
  Ref<ui::Button> modelChangeIssueButton = scene["modelChangeIssueButton"];
  Ref<ui::Button> pcLinkageButton = scene["pcLinkageButton"];
  Ref<ui::Button> spLinkageButton = scene["spLinkageButton"];
  Ref<ui::Button> restoreConfirmButton = scene["restoreConfirmButton"];
};

// Tells the player of the browser build about it.
class LinkageDescriptionPopUp : public ViewBase {
 public:
  using Context = LinkageDescriptionPopUpContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Button> confirmButton = scene["confirmButton"];
};

namespace {

// Each name must match the one its context returns from GetViewName.
const platform::Screen<GuestLinkageView> screen("GuestLinkageView");
const platform::Screen<LinkageDescriptionPopUp> descriptionScreen("LinkageDescriptionPopUp");

}  // namespace

Step GuestLinkageView::OnViewDidLoad(ViewLoadEvent) {
  using Input = LinkageInputType;
  using Issue = LinkageIssueType;
  modelChangeInputButton->OnPress(this, [this] { OnLinkageInput(Input::ModelChange); });
  modelChangeIssueButton->OnPress(this, [this] { OnLinkageIssue(Issue::ModelChange); });
  pcLinkageButton->OnPress(this, [this] { OnLinkageInput(Input::PcLink); });
  spLinkageButton->OnPress(this, [this] { OnLinkageIssue(Issue::SpLink); });
  restoreConfirmButton->OnPress(this, [this] { OnRestoreConfirm(); });
  // Hidden only when the guest service is enabled and has no guest. The test of Enabled comes
  // first, so Instance is not called when the service is off.
  restoreConfirmButton->object.SetActive(!GuestService::Enabled() || GuestService::Instance()->Exists());
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

// Does not set OnClose itself; the caller must do that before the context is handed over.
void GuestLinkageView::Open(std::shared_ptr<ViewContext> context) {
  ViewService::Instance()->AddModalView(std::move(context));
  object.SetActive(false);
}

void GuestLinkageView::OnLinkageInput(LinkageInputType type) {
  // Both branches become a pointer to the plain context, which has all the fields set below. The
  // virtual GetViewName still selects the screen with a pass code.
  const auto context = IsPhone() ? std::make_shared<GuestLinkageInputWithPassViewContext>()
                                 : std::make_shared<GuestLinkageInputViewContext>();
  context->OnClose = Reopening();
  context->InputType = type;
  Open(context);
}

void GuestLinkageView::OnLinkageIssue(LinkageIssueType type) {
  // Without a pass code there is nothing to choose, so the issue screen opens at once.
  if (!IsPhone()) {
    const auto context = std::make_shared<GuestLinkageIssueViewContext>();
    context->OnClose = Reopening();
    context->IssueType = type;
    return Open(context);
  }
  const auto context = std::make_shared<GuestLinkageInputPassViewContext>();
  // Not Reopening, because closing the pass code screen may lead on to the issue screen instead of
  // back to the menu.
  context->OnClose = {this, [this](LinkageIssueType type, const std::string& passCode) {
                        OnPopupCloseIssueWithPass(type, passCode);
                      }};
  context->IssueType = type;
  Open(context);
}

// Second half of issuing on a phone. An empty pass code means the player closed the screen, so the
// menu returns. Otherwise the menu stays hidden, and the issue screen brings it back when closed.
void GuestLinkageView::OnPopupCloseIssueWithPass(LinkageIssueType type, const std::string& passCode) {
  if (passCode.empty()) return object.SetActive(true);
  const auto context = std::make_shared<GuestLinkageIssueWithPassViewContext>();
  context->OnClose = Reopening();
  context->IssueType = type;
  context->PassCode = passCode;
  Open(context);
}

// Bypasses Open, so the menu stays visible underneath and the context needs no callback to bring
// it back.
void GuestLinkageView::OnRestoreConfirm() {
  const auto context = std::make_shared<GuestRestoreConfirmViewContext>();
  context->RestoreCode = GuestService::Instance()->RestoreCode();
  ViewService::Instance()->AddModalView(context);
}

Step LinkageDescriptionPopUp::OnViewDidLoad(ViewLoadEvent) {
  confirmButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

}  // namespace Korvath
