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

struct RequestErrorPopUpContext : Opens<"RequestErrorPopUp"> {
  std::string errorMessage;
  Callback<void()> onCloseEvent;
  Callback<void()> onConfirmEvent;
};

}  // namespace Korvath
