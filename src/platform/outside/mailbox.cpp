#include "platform/outside/mailbox.h"

#include <map>

#include "platform/log.h"

namespace platform {

namespace {

std::map<std::pair<std::string, std::string>, Callback<void(const std::string&)>> operations;
std::vector<std::function<void()>> letters;

}  // namespace

void Mailbox::Open(std::string object, std::string operation, Callback<void(const std::string&)> callback) {
  operations[{std::move(object), std::move(operation)}] = std::move(callback);
}

void Mailbox::Send(std::string object, std::string operation, std::string text) {
  Put([object = std::move(object), operation = std::move(operation), text = std::move(text)] {
    const auto found = operations.find({object, operation});
    if (found == operations.end() || !found->second) {
      log::Warning("ignored a message to " + object + "." + operation);
      return;
    }
    const auto callback = found->second;
    callback(text);
  });
}

void Mailbox::Put(std::function<void()> letter) {
  letters.push_back(std::move(letter));
}

void Mailbox::Deliver() {
  for (const auto& letter : std::exchange(letters, {})) log::Guard("a message from outside", letter);
}

}  // namespace platform
