/*
 * Checks an entered code with the server and, if it is accepted, hands the code and the owner's
 * nickname to the confirm screen. One class serves both variants: passField is null unless the
 * derived constructor binds it, and each step tests it to choose the call, the message and the
 * next context. Errors from this check and from the confirm screen both end in ErrorLinkage, which
 * sets the text, its visibility and the tint together.
 */
#include "account/linkage_view_base.h"
#include "account/refused_entry.h"
#include "contexts/account.h"
#include "platform/objects/scenes.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "services/guest_service.h"
#include "stage/view_service.h"

namespace Korvath {

// Takes a linkage code from another device, and asks the server whose it is.
class GuestLinkageInputView : public LinkageViewBase {
 public:
  using Context = GuestLinkageInputViewContext;
  using InputType = LinkageInputType;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 protected:
  // Null in the plain variant; test it before use.
  Ref<ui::TextInput> passField;

 private:
  Step Confirm();
  void ErrorLinkage(bool visible, GuestService::LinkageError code = {});
  void TintEntries(bool areRefused);

  Ref<ui::TextInput> codeField = scene["codeField"];
  Ref<ui::Text> errorMessage = scene["errorMessage"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
};

class GuestLinkageInputWithPassView : public GuestLinkageInputView {
 public:
  using Context = GuestLinkageInputWithPassViewContext;

  // Runs after the base fields are bound, and before OnViewDidLoad reads passField.
  GuestLinkageInputWithPassView() { passField = scene["passField"]; }
};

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
// Does not say which of the two entries was wrong.
constexpr const char* kWrongCodeOrPass = "連動コードかパスワードが間違っています";

// The code is an index into kMessages: without a pass code, 3 gives 使用済みの連動コードです. The table has
// seven entries, so 7 or more gives an empty text instead of reading past the end. With a pass
// code, the codes up to Invalid share kWrongCodeOrPass.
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
  // Shared by both fields. The button depends on the linkage code alone, and any edit takes the
  // tint away, while a shown message stays until the next answer.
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
  // Copied before the wait, so that the confirm screen gets exactly what the server checked, even
  // if the fields change meanwhile.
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
  // Both branches become a pointer to the base context, but the object keeps its own type, so the
  // virtual GetViewName still names the right screen.
  const auto confirm = passField ? std::make_shared<GuestLinkageConfirmWithPassViewContext>()
                                 : std::make_shared<GuestLinkageConfirmViewContext>();
  confirm->Nickname = answer->Nickname;
  confirm->LinkageCode = code;
  // Left unset in the plain variant, which makes the confirm screen use the call without a pass
  // code.
  if (passField) confirm->PassCode = passCode;
  // The linkage itself can still be refused after this check, and that error is shown here.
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
