#pragma once
#include "services/app_review_service.h"
#include "services/guest_service.h"
#include "services/local_notification_service.h"
#include "stage/view_base.h"

namespace Korvath {

struct AgeCheckViewContext : Opens<"AgeCheckView"> {
  Callback<void(int ageType)> onCloseWindow;
};

struct GuestLinkageConfirmViewContext : Opens<"GuestLinkageConfirmView"> {
  std::string Nickname;
  std::string LinkageCode;
  std::optional<std::string> PassCode;  // only for a code that has one
  Callback<void()> OnCancel;
  Callback<void(GuestService::LinkageError)> OnError;
};

struct GuestLinkageConfirmWithPassViewContext
    : Opens<"GuestLinkageConfirmWithPassView", GuestLinkageConfirmViewContext> {};

enum class LinkageInputType : std::int32_t { ModelChange, PcLink };

struct GuestLinkageInputViewContext : Opens<"GuestLinkageInputView"> {
  Callback<void()> OnClose;
  LinkageInputType InputType = LinkageInputType::ModelChange;
};

struct GuestLinkageInputWithPassViewContext
    : Opens<"GuestLinkageInputWithPassView", GuestLinkageInputViewContext> {};

enum class LinkageIssueType : std::int32_t { ModelChange, SpLink };

struct GuestLinkageIssueViewContext : Opens<"GuestLinkageIssueView"> {
  Callback<void()> OnClose;
  LinkageIssueType IssueType = LinkageIssueType::ModelChange;
  std::string PassCode;  // only for the screen that shows one
};

struct GuestLinkageIssueWithPassViewContext
    : Opens<"GuestLinkageIssueWithPassView", GuestLinkageIssueViewContext> {};

struct GuestLinkageInputPassViewContext : Opens<"GuestLinkageInputPassView"> {
  Callback<void(LinkageIssueType, const std::string& passCode)> OnClose;  // empty when there is none
  LinkageIssueType IssueType = LinkageIssueType::ModelChange;
};

struct GuestLinkageViewContext : Opens<"GuestLinkageView"> {};

struct LinkageDescriptionPopUpContext : Opens<"LinkageDescriptionPopUp"> {};

struct GuestNameViewContext : Opens<"GuestNameView"> {
  Callback<void()> OnCancel;
  Callback<void()> OnComplete;
};

struct GuestRestoreViewContext : Opens<"GuestRestoreView"> {
  enum Buttons : std::int32_t { None = 0, Start = 1, Close = 2, All = (1 << 28) - 1 };

  std::string Nickname;
  std::string RestoreCode;
  std::int32_t ButtonType = All;  // those that are there, as a sum
  bool IsLinked = false;          // the account has just come from another device
  Callback<void()> OnCancel;
  Callback<void()> OnComplete;
};

struct GuestRestoreConfirmViewContext : Opens<"GuestRestoreConfirmView"> {
  std::string RestoreCode;
  Callback<void()> OnCancel;
};

struct OptionViewContext : Opens<"OptionView"> {
  Callback<void()> onClickClose;
};

}  // namespace Korvath
