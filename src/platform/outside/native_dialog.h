#pragma once
#include <string>

#include "platform/objects/callback.h"
#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The device's own message window, for when no screen of the game can be shown.
class NativeDialog : public Replaceable<NativeDialog> {
 public:
  struct Labels {
    std::string decide = "OK";
    std::string cancel = "Cancel";
    std::string close = "Close";
  };
  Labels labels;

  // With the one button "close".
  virtual void ShowMessage(const std::string& message, Callback<void()> onClose) = 0;

  static std::unique_ptr<NativeDialog> MakeUsual();
};

// Presses the button by itself.
class NativeDialogStandIn : public NativeDialog, public StandIn {
 public:
  void ShowMessage(const std::string& message, Callback<void()> onClose) override;
};

// Waits for the player; nothing else runs meanwhile.
class DesktopDialog : public NativeDialog {
 public:
  void ShowMessage(const std::string& message, Callback<void()> onClose) override;
};

}  // namespace platform
