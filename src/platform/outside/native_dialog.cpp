#include "platform/outside/native_dialog.h"

#include <SDL.h>

#include "platform/log.h"
#include "platform/outside/mailbox.h"
#include "platform/system/device.h"

namespace platform {

void NativeDialogStandIn::ShowMessage(const std::string& message, Callback<void()> onClose) {
  Record("ShowMessage", message, labels.close);
  Mailbox::Post(onClose);
}

void DesktopDialog::ShowMessage(const std::string& message, Callback<void()> onClose) {
  Mailbox::Post(Callback<void()>::Outliving([message, onClose, label = labels.close] {
    const SDL_MessageBoxButtonData button{
        SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT | SDL_MESSAGEBOX_BUTTON_ESCAPEKEY_DEFAULT, 0, label.c_str()};
    const SDL_MessageBoxData box{
        SDL_MESSAGEBOX_INFORMATION, nullptr, device::kProductName, message.c_str(), 1, &button, nullptr};
    int pressed = 0;
    if (SDL_ShowMessageBox(&box, &pressed) != 0) log::Warning("could not show the message: " + message);
    onClose();
  }));
}

std::unique_ptr<NativeDialog> NativeDialog::MakeUsual() {
  return std::make_unique<NativeDialogStandIn>();
}

}  // namespace platform
