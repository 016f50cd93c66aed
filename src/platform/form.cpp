#include "platform/form.h"

#include <algorithm>

namespace platform {

namespace {

bool IsAlphanumeric(char c) {
  return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

std::string PercentEncode(std::string_view text, std::string_view kept) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string result;
  for (const char c : text) {
    if (IsAlphanumeric(c) || kept.find(c) != kept.npos) {
      result += c;
    } else {
      const auto byte = static_cast<unsigned char>(c);
      result += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
    }
  }
  return result;
}

std::string EncodeFormText(std::string_view text) {
  std::string result = PercentEncode(text, "*-._ ");
  std::replace(result.begin(), result.end(), ' ', '+');
  return result;
}

}  // namespace

std::string EncodeQueryValue(std::string_view text) {
  return PercentEncode(text, "-._~");
}

std::string EncodePathSegment(std::string_view text) {
  // These two would leave the folder.
  if (text == "." || text == "..") return PercentEncode(text, "");
  return PercentEncode(text, "-._~");
}

Form& Form::Add(std::string_view name, std::string_view text) {
  if (!encoded_.empty()) encoded_ += '&';
  encoded_ += EncodeFormText(name) + '=' + EncodeFormText(text);
  return *this;
}

}  // namespace platform
