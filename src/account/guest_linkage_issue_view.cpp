/*
 * Gets a linkage code from the server and shows it, and also holds the screen where a pass code is
 * chosen first. That screen only checks the length and returns the pass code through OnClose; the
 * request is made later by the issue screen. OnViewDidLoad must run before Issue, which reads the
 * stored context. passText is null in the plain variant and decides which call is made.
 */
#include "account/linkage_view_base.h"
#include "account/refused_entry.h"
#include "contexts/account.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"
#include "services/error_service.h"
#include "services/guest_service.h"

namespace Korvath {

// Asks for a linkage code and shows it, to be entered on another device.
class GuestLinkageIssueView : public LinkageViewBase {
 public:
  using Context = GuestLinkageIssueViewContext;
  using IssueType = LinkageIssueType;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  // The request starts once the view is added, not while it loads.
  void OnViewDidAdd(ViewLoadEvent event) override { StartStep(Issue()); }

 protected:
  // Null unless the derived constructor binds it; Issue takes that as the sign for a pass code.
  Ref<ui::Text> passText;

 private:
  Step Issue();

  Ref<ui::Text> noteText = scene["noteText"];  // its own text says where the name of the device goes
  Ref<ui::Text> codeText = scene["codeText"];
  Ref<ui::Text> limitText = scene["limitText"];  // its own text says where the date goes

  std::shared_ptr<Context> context;
};

class GuestLinkageIssueWithPassView : public GuestLinkageIssueView {
 public:
  using Context = GuestLinkageIssueWithPassViewContext;

  GuestLinkageIssueWithPassView() { passText = scene["passText"]; }
};

// Where the player chooses the pass code that will protect the linkage code.
class GuestLinkageInputPassView : public LinkageViewBase {
 public:
  using Context = GuestLinkageInputPassViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void OnConfirm();
  void Close(const std::string& passCode);
  void ErrorLinkage(bool visible);

  Ref<ui::TextInput> codeField = scene["codeField"];
  Ref<ui::Text> errorMessage = scene["errorMessage"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];

  std::shared_ptr<Context> context;
};

namespace {

// Compared with a count of UTF-16 units: 7 are refused, 8 are accepted.
constexpr std::size_t kShortestPassCode = 8;
constexpr const char* kPassCodeRule = "英数字8〜12文字で入力してください";

const platform::Screen<GuestLinkageIssueView> screen("GuestLinkageIssueView");
const platform::Screen<GuestLinkageIssueWithPassView> withPassScreen("GuestLinkageIssueWithPassView");
const platform::Screen<GuestLinkageInputPassView> inputPassScreen("GuestLinkageInputPassView");

}  // namespace

Step GuestLinkageIssueView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  // The label's own text is the template, and the result overwrites it, so this can be done only
  // once for each view.
  noteText->text =
      platform::Format(noteText->text, context->IssueType == IssueType::SpLink ? "PC版" : "新しい端末");
  // Until Issue fills in the date, the label would show its raw template.
  limitText->object.SetActive(false);
  closeButton->OnPress(this, [this] {
    context->OnClose();
    RemoveSelf();
  });
  return {};
}

Step GuestLinkageIssueView::Issue() {
  // Covers the whole step, the error included, as nothing else is opened from here.
  const LoadingCover cover;
  GuestService& service = *GuestService::Instance();
  const std::optional<GuestService::ResponseIssue> issued =
      co_await (passText ? service.IssueWithPass(context->PassCode) : service.Issue());
  // The screen stays open without a code, the limit stays hidden, and the player leaves by the
  // close button.
  if (!issued) {
    ErrorService::ShowError(ErrorCode::Default);
    co_return;
  }
  codeText->text = issued->LinkageCode;
  // Shows the pass code from the answer, not the one in the context.
  if (passText) passText->text = issued->PassCode;
  limitText->text = platform::Format(limitText->text, issued->ExpireAt);
  limitText->object.SetActive(true);
}

Step GuestLinkageInputPassView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  ErrorLinkage(false);
  confirmButton->SetInteractable(false);
  // An edit removes the tint; the rule stays visible until the next press of the confirm button.
  codeField->OnChange(this, [this](const std::string& text) {
    confirmButton->SetInteractable(!text.empty());
    TintEntry(codeField, false);
  });
  confirmButton->OnPress(this, [this] { OnConfirm(); });
  // An empty pass code tells the caller that the player gave up. OnConfirm can never send one,
  // since it refuses anything shorter than 8.
  closeButton->OnPress(this, [this] { Close(""); });
  return {};
}

void GuestLinkageInputPassView::OnConfirm() {
  const std::string passCode = codeField->Text();
  const bool tooShort = platform::CountUtf16(passCode) < kShortestPassCode;
  // Called in both cases, so that a rule shown by an earlier try disappears when the length is
  // right.
  ErrorLinkage(tooShort);
  if (!tooShort) Close(passCode);
}

void GuestLinkageInputPassView::Close(const std::string& passCode) {
  // Hands the issue type back with the pass code, so the caller need not remember it. The caller
  // may open its next screen here, before this view is removed.
  context->OnClose(context->IssueType, passCode);
  RemoveSelf();
}

void GuestLinkageInputPassView::ErrorLinkage(bool visible) {
  errorMessage->text = kPassCodeRule;
  errorMessage->object.SetActive(visible);
  TintEntry(codeField, visible);
}

}  // namespace Korvath
