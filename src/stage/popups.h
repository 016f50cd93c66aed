#pragma once
#include "stage/view_base.h"

namespace Korvath {

struct ErrorPopupViewContext : Opens<"ErrorPopupView"> {
  explicit ErrorPopupViewContext(std::string message = {}) : message(std::move(message)) {}
  std::string message;
};

struct MessageBoxViewContext : Opens<"MessageBoxView"> {
  std::string message;
  Callback<void()> callback;
};

// Asks for a yes.
struct QuestionViewContext : Opens<"QuestionView"> {
  explicit QuestionViewContext(std::string message = {}, std::string yes = {}, std::string no = {})
      : message(std::move(message)), yes(std::move(yes)), no(std::move(no)) {}
  std::string message, yes, no;  // without words of its own a button keeps はい or いいえ
  bool isYes = false;            // the answer
};

// One whose yes loses something.
struct LossQuestionViewContext : Opens<"LossQuestionView", QuestionViewContext> {
  using Opens::Opens;
};

struct RequestErrorPopUpContext : Opens<"RequestErrorPopUp"> {
  std::string errorMessage;
  Callback<void()> onCloseEvent;
  Callback<void()> onConfirmEvent;
};

}  // namespace Korvath
