#pragma once
#include "account/linkage_view_base.h"
#include "platform/ui/text.h"
#include "platform/ui/text_input.h"

namespace Korvath {

enum class LinkageIssueType : std::int32_t { ModelChange, SpLink };

struct GuestLinkageIssueViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestLinkageIssueView"; }
  Callback<void()> OnClose;
  LinkageIssueType IssueType = LinkageIssueType::ModelChange;
  std::string PassCode;  // only for the screen that shows one
};

// Asks for a linkage code and shows it, to be entered on another device.
class GuestLinkageIssueView : public LinkageViewBase {
 public:
  using Context = GuestLinkageIssueViewContext;
  using IssueType = LinkageIssueType;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override { StartStep(Issue()); }

 protected:
  Ref<ui::Text> passText;

 private:
  Step Issue();

  Ref<ui::Text> codeText = scene["codeText"];
  Ref<ui::Text> limitText = scene["limitText"];  // its own text says where the date goes

  std::shared_ptr<Context> context;
};

struct GuestLinkageIssueWithPassViewContext : GuestLinkageIssueViewContext {
  std::string GetViewName() const override { return "GuestLinkageIssueWithPassView"; }
};

class GuestLinkageIssueWithPassView : public GuestLinkageIssueView {
 public:
  using Context = GuestLinkageIssueWithPassViewContext;

  GuestLinkageIssueWithPassView() { passText = scene["passText"]; }
};

struct GuestLinkageInputPassViewContext : ViewContext {
  std::string GetViewName() const override { return "GuestLinkageInputPassView"; }
  Callback<void(LinkageIssueType, const std::string& passCode)> OnClose;  // empty when there is none
  LinkageIssueType IssueType = LinkageIssueType::ModelChange;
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

}  // namespace Korvath
