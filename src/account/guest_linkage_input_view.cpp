#include "account/guest_linkage_input_view.h"

#include "account/guest_linkage_confirm_view.h"
#include "account/refused_entry.h"
#include "platform/scenes.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

using LinkageError = GuestService::LinkageError;

const platform::Screen<GuestLinkageInputView> screen("GuestLinkageInputView");
const platform::Screen<GuestLinkageInputWithPassView> withPassScreen("GuestLinkageInputWithPassView");

// By the server's codes.
constexpr const char* kMessages[] = {
    "連動コードが間違っています",
    "連動コードが間違っています",
    "連動コードの有効期限が切れています",
    "使用済みの連動コードです",
    "5回連続で間違った連動コードが入力されました\n時間をあけてから再入力をお試し下さい",
    "この端末は既に連動済みのため、\nこれ以上の連動はできません",
    "システムエラーが発生しました",
};
constexpr const char* kWrongCodeOrPass = "連動コードかパスワードが間違っています";

const char* MessageFor(LinkageError code, bool withPass) {
  const std::size_t number = static_cast<std::size_t>(code);
  if (number >= std::size(kMessages)) return "";
  return withPass && code <= LinkageError::Invalid ? kWrongCodeOrPass : kMessages[number];
}

}  // namespace

Step GuestLinkageInputView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  ErrorLinkage(false);
  confirmButton->SetInteractable(false);
  const auto onValueChanged = [this](const std::string&) {
    confirmButton->SetInteractable(!codeField->Text().empty());
    TintEntries(false);
  };
  codeField->OnChange(this, onValueChanged);
  if (passField) passField->OnChange(this, onValueChanged);
  confirmButton->OnPress(this, [this] { StartStep(Confirm()); });
  closeButton->OnPress(this, [this, context] {
    context->OnClose();
    RemoveSelf();
  });
  return {};
}

Step GuestLinkageInputView::Confirm() {
  const std::string code = codeField->Text(), passCode = passField ? passField->Text() : "";
  std::optional<GuestService::ResponseConfirm> answer;
  {
    const LoadingCover cover;
    GuestService& service = *GuestService::Instance();
    answer = co_await (passField ? service.ConfirmWithPass(code, passCode) : service.Confirm(code));
  }
  if (!answer || !answer->Success) {
    ErrorLinkage(true, answer ? answer->ErrorCode : LinkageError::Exception);
    co_return;
  }
  ErrorLinkage(false);
  const auto confirm = passField ? std::make_shared<GuestLinkageConfirmWithPassView::Context>()
                                 : std::make_shared<GuestLinkageConfirmView::Context>();
  confirm->Nickname = answer->Nickname;
  confirm->LinkageCode = code;
  if (passField) confirm->PassCode = passCode;
  confirm->OnError = {this, [this](LinkageError error) { ErrorLinkage(true, error); }};
  ViewService::Instance()->AddModalView(confirm);
}

void GuestLinkageInputView::ErrorLinkage(bool visible, LinkageError code) {
  errorMessage->text = MessageFor(code, static_cast<bool>(passField));
  errorMessage->object.SetActive(visible);
  TintEntries(visible);
}

void GuestLinkageInputView::TintEntries(bool areRefused) {
  TintEntry(codeField, areRefused);
  if (passField) TintEntry(passField, areRefused);
}

}  // namespace Korvath
