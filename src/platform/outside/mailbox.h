#pragma once
#include <functional>
#include <string>
#include <type_traits>

#include "platform/objects/callback.h"

namespace platform {

// Where everything arrives that the world outside has to say: in the next frame, never inside the call that
// asked for it.
class Mailbox {
 public:
  // Lets the outside call one operation of one object, by these names and with one text. What nobody has
  // opened is ignored.
  static void Open(std::string object, std::string operation, Callback<void(const std::string&)> callback);
  static void Send(std::string object, std::string operation, std::string text = {});

  // The answer to a call that brought its own callback.
  template <class... Args>
  static void Post(Callback<void(Args...)> callback, std::type_identity_t<std::decay_t<Args>>... args) {
    Put([callback = std::move(callback), ... args = std::move(args)] { callback(args...); });
  }

  // Called by the frame loop.
  static void Deliver();

 private:
  static void Put(std::function<void()> letter);
};

}  // namespace platform
