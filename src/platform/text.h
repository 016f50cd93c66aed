#pragma once
#include <array>
#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace platform {

// Characters. Text is UTF-8; a byte that belongs to no character counts as one U+FFFD.

// Takes the first character off the text, which must not be empty.
char32_t TakeCharacter(std::string_view& text);
void AppendCharacter(std::string& to, char32_t character);
std::size_t CountCharacters(std::string_view text);
// The characters one by one, as pieces of the given text.
std::vector<std::string_view> SplitCharacters(std::string_view text);
// The length as rules count it that stem from UTF-16: an emoji is two.
std::size_t CountUtf16(std::string_view text);
// The text itself when it is valid, else with U+FFFD in the place of every stray byte.
std::string ValidUtf8(std::string text);

std::string_view Trim(std::string_view text);
// What stands between the separators: always one piece more than there are of them.
std::vector<std::string_view> Split(std::string_view text, char separator);

// Numbers. The locale never plays a part.

std::string ToText(std::int64_t number);
// 15 significant digits, or 7, and an exponent such as "1E+20" or "1E-05" outside the plain range.
std::string ToText(double number);
std::string ToText(float number);

struct WholeNumber {
  bool negative;
  std::uint64_t magnitude;
};
std::optional<WholeNumber> ReadWholeNumber(std::string_view text);

// Blanks around it, a sign and digits; nothing when it is something else or does not fit.
template <std::integral T>
std::optional<T> ToInteger(std::string_view text) {
  const std::optional<WholeNumber> read = ReadWholeNumber(text);
  if (!read) return std::nullopt;
  const std::uint64_t highest = static_cast<std::uint64_t>(std::numeric_limits<T>::max());
  const std::uint64_t limit = !read->negative ? highest : std::is_signed_v<T> ? highest + 1 : 0;
  if (read->magnitude > limit) return std::nullopt;
  return static_cast<T>(read->negative ? 0 - read->magnitude : read->magnitude);
}
// As above with commas between the digits, a decimal point and an exponent.
std::optional<double> ToDecimal(std::string_view text);

// Patterns.

class FormatArgument {
 public:
  template <std::integral T>
  requires(!std::same_as<T, bool>) FormatArgument(T number) : value_(static_cast<std::int64_t>(number)) {}
  FormatArgument(double number) : value_(number) {}
  FormatArgument(float number) : value_(number) {}
  FormatArgument(std::string_view text) : value_(text) {}
  FormatArgument(const std::string& text) : value_(std::string_view(text)) {}
  FormatArgument(const char* text) : value_(std::string_view(text)) {}

  void AppendTo(std::string& to, std::string_view form) const;

 private:
  std::variant<std::int64_t, double, float, std::string_view> value_;
};

std::string FormatWith(std::string_view pattern, const FormatArgument* arguments, std::size_t count);

// Fills "{0}", "{1:00}" or "{1:D2}" (at least two digits), "{0:#,0}" (groups of three) and "{0:F1}" or
// "{0:0.0}" (one decimal). "{{" and "}}" are braces. What names no argument stays as it is.
template <class... Arguments>
std::string Format(std::string_view pattern, const Arguments&... arguments) {
  const std::array<FormatArgument, sizeof...(Arguments)> list{FormatArgument(arguments)...};
  return FormatWith(pattern, list.data(), list.size());
}

}  // namespace platform
