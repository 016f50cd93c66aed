#include "account/guest_linkage_issue_view.h"

#include "account/guest_service.h"
#include "account/refused_entry.h"
#include "net/error_service.h"
#include "platform/scenes.h"
#include "platform/text.h"

namespace Korvath {

namespace {

constexpr std::size_t kShortestPassCode = 8;
constexpr const char* kPassCodeRule = "英数字8〜12文字で入力してください";

const platform::Screen<GuestLinkageIssueView> screen("GuestLinkageIssueView");
const platform::Screen<GuestLinkageIssueWithPassView> withPassScreen("GuestLinkageIssueWithPassView");
const platform::Screen<GuestLinkageInputPassView> inputPassScreen("GuestLinkageInputPassView");

}  // namespace

Step GuestLinkageIssueView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  limitText->object.SetActive(false);
  closeButton->OnPress(this, [this] {
    context->OnClose();
    RemoveSelf();
  });
  return {};
}

Step GuestLinkageIssueView::Issue() {
  const LoadingCover cover;
  GuestService& service = *GuestService::Instance();
  const std::optional<GuestService::ResponseIssue> issued =
      co_await (passText ? service.IssueWithPass(context->PassCode) : service.Issue());
  if (!issued) {
    ErrorService::ShowError(ErrorCode::Default);
    co_return;
  }
  codeText->text = issued->LinkageCode;
  if (passText) passText->text = issued->PassCode;
  limitText->text = platform::Format(limitText->text, issued->ExpireAt);
  limitText->object.SetActive(true);
}

Step GuestLinkageInputPassView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  ErrorLinkage(false);
  confirmButton->SetInteractable(false);
  codeField->OnChange(this, [this](const std::string& text) {
    confirmButton->SetInteractable(!text.empty());
    TintEntry(codeField, false);
  });
  confirmButton->OnPress(this, [this] { OnConfirm(); });
  closeButton->OnPress(this, [this] { Close(""); });
  return {};
}

void GuestLinkageInputPassView::OnConfirm() {
  const std::string passCode = codeField->Text();
  const bool tooShort = platform::CountUtf16(passCode) < kShortestPassCode;
  ErrorLinkage(tooShort);
  if (!tooShort) Close(passCode);
}

void GuestLinkageInputPassView::Close(const std::string& passCode) {
  context->OnClose(context->IssueType, passCode);
  RemoveSelf();
}

void GuestLinkageInputPassView::ErrorLinkage(bool visible) {
  errorMessage->text = kPassCodeRule;
  errorMessage->object.SetActive(visible);
  TintEntry(codeField, visible);
}

}  // namespace Korvath
