#include "account/guest_linkage_view.h"

#include "account/guest_restore_view.h"
#include "core/config_service.h"
#include "platform/scenes.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

const platform::Screen<GuestLinkageView> screen("GuestLinkageView");
const platform::Screen<LinkageDescriptionPopUp> descriptionScreen("LinkageDescriptionPopUp");

bool IsSP() {
  return ConfigService::Instance().General.IsSP();
}

}  // namespace

Step GuestLinkageView::OnViewDidLoad(ViewLoadEvent) {
  using Input = LinkageInputType;
  using Issue = LinkageIssueType;
  modelChangeInputButton->OnPress(this, [this] { OnLinkageInput(Input::ModelChange); });
  modelChangeIssueButton->OnPress(this, [this] { OnLinkageIssue(Issue::ModelChange); });
  pcLinkageButton->OnPress(this, [this] { OnLinkageInput(Input::PcLink); });
  spLinkageButton->OnPress(this, [this] { OnLinkageIssue(Issue::SpLink); });
  restoreConfirmButton->OnPress(this, [this] { OnRestoreConfirm(); });
  restoreConfirmButton->object.SetActive(!GuestService::Enabled() || GuestService::Instance()->Exists());
  closeButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

void GuestLinkageView::Open(std::shared_ptr<ViewContext> context) {
  ViewService::Instance()->AddModalView(std::move(context));
  object.SetActive(false);
}

void GuestLinkageView::OnLinkageInput(LinkageInputType type) {
  const auto context = IsSP() ? std::make_shared<GuestLinkageInputWithPassView::Context>()
                              : std::make_shared<GuestLinkageInputView::Context>();
  context->OnClose = Reopening();
  context->InputType = type;
  Open(context);
}

void GuestLinkageView::OnLinkageIssue(LinkageIssueType type) {
  if (!IsSP()) {
    const auto context = std::make_shared<GuestLinkageIssueView::Context>();
    context->OnClose = Reopening();
    context->IssueType = type;
    return Open(context);
  }
  const auto context = std::make_shared<GuestLinkageInputPassView::Context>();
  context->OnClose = {this, [this](LinkageIssueType type, const std::string& passCode) {
                        OnPopupCloseIssueWithPass(type, passCode);
                      }};
  context->IssueType = type;
  Open(context);
}

void GuestLinkageView::OnPopupCloseIssueWithPass(LinkageIssueType type, const std::string& passCode) {
  if (passCode.empty()) return object.SetActive(true);
  const auto context = std::make_shared<GuestLinkageIssueWithPassView::Context>();
  context->OnClose = Reopening();
  context->IssueType = type;
  context->PassCode = passCode;
  Open(context);
}

void GuestLinkageView::OnRestoreConfirm() {
  const auto context = std::make_shared<GuestRestoreConfirmView::Context>();
  context->RestoreCode = GuestService::Instance()->RestoreCode();
  ViewService::Instance()->AddModalView(context);
}

Step LinkageDescriptionPopUp::OnViewDidLoad(ViewLoadEvent) {
  confirmButton->OnPress(this, [this] { RemoveSelf(); });
  return {};
}

}  // namespace Korvath
