#include "platform/outside/host_page.h"

#include "platform/outside/mailbox.h"
#include "platform/system/crypto.h"
#include "platform/system/device.h"

namespace platform {

namespace {

std::string Join(const std::vector<HostPage::Value>& values) {
  std::string text;
  for (const HostPage::Value& value : values) {
    if (!text.empty()) text += ", ";
    if (const auto* number = std::get_if<std::int64_t>(&value)) {
      text += std::to_string(*number);
    } else if (const auto* word = std::get_if<std::string>(&value)) {
      text += *word;
    } else {
      text += "[" + Join(std::get<std::vector<HostPage::Value>>(value)) + "]";
    }
  }
  return text;
}

}  // namespace

void HostPage::Call(const std::string& function, const std::vector<Value>& arguments) {
  Record(function, Join(arguments));
  const auto answer = answers.find(function);
  if (answer == answers.end()) return;
  std::string text = answer->second.text;
  if (const std::size_t number = text.find(kNumber); number != std::string::npos && !arguments.empty()) {
    constexpr std::size_t kBytes = 8;
    text.replace(number, kNumber.size(), Join({arguments.front()}) + "-" + ToHex(RandomBytes(kBytes)));
  }
  Mailbox::Send(object, answer->second.operation, text);
}

void HostPage::OpenWindow(const std::string& address) {
  Record("OpenWindow", address);
  device::OpenAddress(address);
}

}  // namespace platform
