#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The web page around the game, in a browser. It answers with messages, whose text is JSON.
class HostPage : public Replaceable<HostPage>, public StandIn {
 public:
  struct Value : std::variant<std::int64_t, std::string, std::vector<Value>> {
    using variant::variant;
  };

  struct Answer {
    std::string operation, text;
  };
  std::string object = "ExternalCaller";  // the one it speaks to
  // Stands in an answer for a new number, which begins with the call's first argument.
  static constexpr std::string_view kNumber = "$number";
  // What it answers from now on, by the function called.
  std::map<std::string, Answer> answers = {
      {"login", {"LoginResult", R"({"user_id":"1","session_id":"1"})"}},
      {"startPayment", {"PaymentResult", R"({"status":"ok","payment_id":"$number"})"}},
      {"playOpeningMovie", {"OnPlayedOpeningMovie", ""}},
      {"getVolume", {"OnGetVolume", "{}"}},  // every volume stays as it is
  };

  void Call(const std::string& function, const std::vector<Value>& arguments = {});
  // A new window of the browser; http and https only.
  void OpenWindow(const std::string& address);
};

}  // namespace platform
