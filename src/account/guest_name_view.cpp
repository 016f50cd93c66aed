/*
 * Takes a new player's name through two requests with a screen between them. Check asks whether
 * the name is available and, on result 0, opens the restore screen with the name and the restore
 * code. Completing that screen starts Submit, which sets the name. Submit leaves through
 * OnComplete or OnCancel, depending on the result, while a refused Check keeps the view open with
 * a message.
 */
#include "account/refused_entry.h"
#include "contexts/account.h"
#include "net/commands/account.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "services/guest_service.h"
#include "services/rpc_service.h"
#include "stage/view_base.h"
#include "stage/view_service.h"

namespace Korvath {

// Asks a new player for a name. The server says whether it may be used.
class GuestNameView : public ViewBase {
 public:
  using Context = GuestNameViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { codeField->BeginEdit(); }  // there is nothing else to do here

 private:
  Step Check();
  Step Submit();
  void ErrorMessage(std::int64_t resultCode);
  void Leave(Callback<void()> action);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> submitButton = scene["submitButton"];
  Ref<ui::TextInput> codeField = scene["codeField"];
  Ref<ui::Text> errorMessage = scene["errorMessage"];
  // Set on load; the close button and Submit take their callbacks from it later.
  std::shared_ptr<Context> context;
};

namespace {

// By the server's result code; 0 is a success.
constexpr const char* errorMessages[] = {"", "使用できない文字が含まれています",
                                         "入力可能文字数を超えています"};

const platform::Screen<GuestNameView> screen("GuestNameView");

}  // namespace

Step GuestNameView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  closeButton->OnPress(this, [this] { Leave(context->OnCancel); });
  submitButton->OnPress(this, [this] { StartStep(Check()); });
  // The field starts without a change event, so the button is switched off by hand until a name is
  // typed.
  submitButton->SetInteractable(false);
  errorMessage->object.SetActive(false);
  codeField->OnChange(this, [this](const std::string& name) {
    submitButton->SetInteractable(!name.empty());
    TintEntry(codeField, false);
  });
  // Submitting from the field bypasses the button, so the empty name has to be refused here again.
  codeField->OnSubmit(this, [this](const std::string& name) {
    if (!name.empty()) StartStep(Check());
  });
  co_return;
}

Step GuestNameView::Check() {
  // One copy serves both the request and the restore screen, so the screen shows the name that was
  // checked, whatever happens to the field during the wait.
  const std::string name = codeField->Text();
  const JsonObject body =
      co_await RpcService::Instance()->CallWait(Commands::User::CheckAvailableNickname(name));
  const auto result = body["result_code"].As<std::int64_t>();
  // Called for 0 as well, which hides the message and the tint of an earlier refusal.
  ErrorMessage(result);
  if (result != 0) co_return;
  const auto restore = std::make_shared<GuestRestoreViewContext>();
  restore->Nickname = name;
  restore->RestoreCode = GuestService::Instance()->RestoreCode();
  // The name is not set on the server until the restore screen reports that it is complete.
  restore->OnComplete = {this, [this] { StartStep(Submit()); }};
  ViewService::Instance()->AddModalView(restore);
}

Step GuestNameView::Submit() {
  // Reads the field again, as the name in Check is local to that step.
  const JsonObject body =
      co_await RpcService::Instance()->CallWait(Commands::User::SetGuestName(codeField->Text()));
  // Any result but 0 counts as a cancel for the caller, and the view closes in both cases.
  Leave(body["result_code"].As<std::int64_t>() == 0 ? context->OnComplete : context->OnCancel);
}

void GuestNameView::ErrorMessage(std::int64_t resultCode) {
  const bool isRefused = resultCode != 0;
  errorMessage->object.SetActive(isRefused);
  TintEntry(codeField, isRefused);
  // Code 1 gives 使用できない文字が含まれています and code 2 the text about the length. The bounds keep negative
  // and larger codes from reading outside the table, and std::ssize is signed, so the comparison
  // with a signed code is sound.
  if (resultCode > 0 && resultCode < std::ssize(errorMessages))
    errorMessage->text = errorMessages[resultCode];
}

// Takes the callback by value, so it runs from its own copy, and only then removes the view.
void GuestNameView::Leave(Callback<void()> action) {
  action();
  RemoveSelf();
}

}  // namespace Korvath
