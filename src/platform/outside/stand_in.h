#pragma once
#include <charconv>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/objects/living.h"

namespace platform {

// Notes down what was asked of it, as "Cancel(11)".
class StandIn : public Living {
 public:
  std::vector<std::string> calls;

 protected:
  template <class... Args>
  void Record(std::string_view operation, const Args&... args) {
    std::string call = std::string(operation) + "(";
    std::string_view separator;
    ((call += separator, call += Written(args), separator = ", "), ...);
    calls.push_back(call + ")");
  }

 private:
  template <class T>
  static std::string Written(const T& value) {
    if constexpr (std::is_same_v<T, bool>) {
      return value ? "true" : "false";
    } else if constexpr (std::is_arithmetic_v<T>) {
      char text[32];
      return {text, std::to_chars(text, text + sizeof text, value).ptr};
    } else {
      return std::string(value);
    }
  }
};

}  // namespace platform
