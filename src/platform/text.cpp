/*
 * Steps through UTF-8 text, turns numbers into text and back, and fills patterns with arguments.
 * Counting and splitting move along a text with TakeCharacter, which leans on Decode and always
 * moves ahead by at least one byte. FormatWith cuts a placeholder into index, width and form, lets
 * AppendTo write the argument and then pads it; numbers with a form pass through ReadForm and
 * Shape, fractional ones through Fixed as well. No state is kept between calls, and the views
 * handed out point into the caller's text.
 */
#include "platform/text.h"

namespace platform {
namespace {

constexpr char32_t kReplacement = 0xFFFD;

bool IsBlank(char c) {
  return c == ' ' || (c >= '\t' && c <= '\r');
}
bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

// Length and value of the character that a text begins with; length 0 when it begins with none.
std::pair<std::size_t, char32_t> Decode(std::string_view text) {
  const auto byte = [&](std::size_t at) { return static_cast<unsigned char>(text[at]); };
  const unsigned char first = byte(0);
  if (first < 0x80) return {1, first};
  const std::size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
  // 0x80 to 0xBF only continue a character, 0xC0 and 0xC1 could only begin overlong forms, and
  // above 0xF4 lies nothing up to U+10FFFF.
  if (first < 0xC2 || first > 0xF4 || text.size() < length) return {0, 0};
  // The mask keeps the lead byte's own bits: 0x1F, 0x0F or 0x07 for lengths 2, 3 and 4.
  char32_t value = first & (0x7F >> length);
  for (std::size_t i = 1; i < length; ++i) {
    if ((byte(i) & 0xC0) != 0x80) return {0, 0};
    value = value << 6 | (byte(i) & 0x3F);
  }
  // A value that fits a shorter form is refused, so each character has one spelling: E0 80 80
  // would decode to 0, below 0x800.
  const bool tooShort = value < (length == 4 ? 0x10000u : length == 3 ? 0x800u : 0x80u);
  const bool surrogate = value >= 0xD800 && value < 0xE000;
  if (tooShort || surrogate || value > 0x10FFFF) return {0, 0};
  return {length, value};
}

template <class T>
std::string Digits(T number, int significant) {
  // Covers negative zero too, which to_chars would write as "-0".
  if (number == 0) return "0";
  std::array<char, 40> buffer;
  const auto end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), number,
                                 std::chars_format::general, significant)
                       .ptr;
  std::replace(buffer.data(), end, 'e', 'E');
  return {buffer.data(), end};
}

// At least so many digits before the point, exactly so many behind it.
struct NumberForm {
  std::size_t whole = 1;
  int decimals = 0;
  bool grouped = false;
};

NumberForm ReadForm(std::string_view form) {
  NumberForm result;
  if (form.front() == 'D' || form.front() == 'F') {
    // A missing count, or one above 255, falls back to the default: "F" gives two decimals, "D"
    // one digit.
    const int digits = ToInteger<std::uint8_t>(form.substr(1)).value_or(form.front() == 'F' ? 2 : 1);
    if (form.front() == 'F') {
      result.decimals = digits;
    } else {
      result.whole = digits;
    }
    return result;
  }
  // Only zeros and a comma before the point count, and "#" is passed over: "#,0" means one whole
  // digit, grouped.
  const std::size_t point = std::min(form.find('.'), form.size());
  const std::string_view whole = form.substr(0, point), rest = form.substr(point);
  result.whole = std::count(whole.begin(), whole.end(), '0');
  result.decimals = static_cast<int>(std::count(rest.begin(), rest.end(), '0'));
  result.grouped = whole.find(',') != whole.npos;
  return result;
}

std::string Shape(std::string digits, const NumberForm& form) {
  const bool negative = digits.front() == '-';
  if (negative) digits.erase(0, 1);
  std::size_t whole = std::min(digits.find('.'), digits.size());
  if (whole < form.whole) {
    digits.insert(0, form.whole - whole, '0');
    whole = form.whole;
  }
  if (form.grouped) {
    // From the right, so that positions still to come stay valid: 1234567 becomes 1234,567 and
    // then 1,234,567.
    for (std::size_t at = whole; at > 3; at -= 3) digits.insert(at - 3, 1, ',');
  }
  // The sign comes back only if a digit other than zero is left: -0.04 with one decimal reads
  // "0.0".
  if (negative && digits.find_first_not_of("0,.") != digits.npos) digits.insert(0, 1, '-');
  return digits;
}

std::string Fixed(double number, int decimals) {
  const double scale = std::pow(10.0, decimals);
  // Rounded here because to_chars sends exact ties to the even digit: 0.125 with two decimals
  // becomes 0.13, not 0.12.
  const double rounded = std::round(number * scale) / scale;  // halves go away from zero
  std::string digits(600, '\0');
  // Scaling a huge number can overflow to infinity; then the number itself is written, unrounded.
  const auto [end, error] =
      std::to_chars(digits.data(), digits.data() + digits.size(), std::isfinite(rounded) ? rounded : number,
                    std::chars_format::fixed, decimals);
  digits.resize(end - digits.data());
  return digits;
}

}  // namespace

char32_t TakeCharacter(std::string_view& text) {
  const auto [length, value] = Decode(text);
  // A stray byte has length 0 but is still taken, or the loops built on this would never end.
  text.remove_prefix(std::max<std::size_t>(length, 1));
  return length ? value : kReplacement;
}

void AppendCharacter(std::string& to, char32_t c) {
  const auto rest = [&](int shift) { to += static_cast<char>(0x80 | (c >> shift & 0x3F)); };
  if (c < 0x80) {
    to += static_cast<char>(c);
  } else if (c < 0x800) {
    to += static_cast<char>(0xC0 | c >> 6);
    rest(0);
  } else if (c < 0x10000) {
    // U+20AC becomes E2 82 AC: the top four bits here, then six bits in each of the two that
    // follow.
    to += static_cast<char>(0xE0 | c >> 12);
    rest(6);
    rest(0);
  } else {
    to += static_cast<char>(0xF0 | c >> 18);
    rest(12);
    rest(6);
    rest(0);
  }
}

std::size_t CountCharacters(std::string_view text) {
  std::size_t count = 0;
  for (; !text.empty(); ++count) TakeCharacter(text);
  return count;
}

std::vector<std::string_view> SplitCharacters(std::string_view text) {
  std::vector<std::string_view> characters;
  while (!text.empty()) {
    const std::string_view before = text;
    TakeCharacter(text);
    // A stray byte stays as it is in its piece, not as U+FFFD, so the pieces joined give the text
    // again.
    characters.push_back(before.substr(0, before.size() - text.size()));
  }
  return characters;
}

std::size_t CountUtf16(std::string_view text) {
  std::size_t count = 0;
  while (!text.empty()) count += TakeCharacter(text) >= 0x10000 ? 2 : 1;
  return count;
}

std::string ValidUtf8(std::string text) {
  std::string_view rest = text;
  while (!rest.empty() && Decode(rest).first) rest.remove_prefix(Decode(rest).first);
  if (rest.empty()) return text;
  // Everything before the first stray byte is copied whole; only the remainder is rebuilt
  // character by character.
  std::string valid = text.substr(0, text.size() - rest.size());
  while (!rest.empty()) AppendCharacter(valid, TakeCharacter(rest));
  return valid;
}

std::vector<std::string_view> Split(std::string_view text, char separator) {
  std::vector<std::string_view> pieces;
  for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + 1)) {
    pieces.push_back(text.substr(0, end));
  }
  // What follows the last separator, even if empty: "a,,b," gives "a", "", "b" and "".
  pieces.push_back(text);
  return pieces;
}

std::string_view Trim(std::string_view text) {
  while (!text.empty() && IsBlank(text.front())) text.remove_prefix(1);
  while (!text.empty() && IsBlank(text.back())) text.remove_suffix(1);
  return text;
}

std::string ToText(std::int64_t number) {
  // Just enough for the longest case, the lowest 64-bit number: a sign and 19 digits.
  std::array<char, 20> buffer;
  return {buffer.data(), std::to_chars(buffer.data(), buffer.data() + buffer.size(), number).ptr};
}
std::string ToText(double number) {
  return Digits(number, 15);
}
std::string ToText(float number) {
  return Digits(number, 7);
}

std::optional<WholeNumber> ReadWholeNumber(std::string_view text) {
  text = Trim(text);
  // Sign and magnitude stay apart so that one reader serves both the full unsigned range and the
  // lowest signed number; ToInteger checks the limits.
  WholeNumber number{text.starts_with('-'), 0};
  if (number.negative || text.starts_with('+')) text.remove_prefix(1);
  const char* const end = text.data() + text.size();
  const auto [stop, error] = std::from_chars(text.data(), end, number.magnitude);
  // Reading must reach the end, so "12x" is refused, as is "+-1": from_chars takes no sign for an
  // unsigned number.
  if (error != std::errc() || stop != end) return std::nullopt;
  return number;
}

std::optional<double> ToDecimal(std::string_view text) {
  text = Trim(text);
  // More than a point or digits at the start would let "inf" and "+-1" in.
  const std::size_t start = text.starts_with('-') || text.starts_with('+') ? 1 : 0;
  if (start == text.size() || !(IsDigit(text[start]) || text[start] == '.')) return std::nullopt;
  // from_chars accepts a minus but no plus.
  if (text.front() == '+') text.remove_prefix(1);
  std::string plain(text);
  const auto wholePart = plain.begin() + std::min(plain.find_first_of(".eE"), plain.size());
  // Commas go only before the point or exponent: "1,234.5" reads as 1234.5, while "1.2,3" keeps
  // its comma and fails below.
  plain.erase(std::remove(plain.begin(), wholePart, ','), wholePart);
  double number = 0;
  const char* const end = plain.data() + plain.size();
  const auto [stop, error] = std::from_chars(plain.data(), end, number);
  if (error != std::errc() || stop != end) return std::nullopt;
  return number;
}

void FormatArgument::AppendTo(std::string& to, std::string_view form) const {
  if (const auto* text = std::get_if<std::string_view>(&value_)) {
    to += *text;
    return;
  }
  if (form.empty()) {
    std::visit(
        [&](auto value) {
          // visit compiles this for every alternative, and ToText has no overload for text.
          if constexpr (!std::is_same_v<decltype(value), std::string_view>) to += ToText(value);
        },
        value_);
    return;
  }
  const NumberForm shape = ReadForm(form);
  if (const auto* whole = std::get_if<std::int64_t>(&value_)) {
    std::string digits = ToText(*whole);
    // Whole numbers never pass through double, which would lose digits beyond 2^53; the decimals
    // are plain zeros, so 5 with "F2" gives "5.00".
    if (shape.decimals > 0) digits.append(".").append(shape.decimals, '0');
    to += Shape(std::move(digits), shape);
    return;
  }
  const double number =
      std::holds_alternative<float>(value_) ? std::get<float>(value_) : std::get<double>(value_);
  to += Shape(Fixed(number, shape.decimals), shape);
}

// Below 0 the text stands on the left.
constexpr int kWidest = 1000;

std::string FormatWith(std::string_view pattern, const FormatArgument* arguments, std::size_t count) {
  std::string result;
  while (!pattern.empty()) {
    const std::size_t plain = std::min(pattern.find_first_of("{}"), pattern.size());
    result += pattern.substr(0, plain);
    pattern.remove_prefix(plain);
    if (pattern.empty()) break;
    if (pattern.starts_with("{{") || pattern.starts_with("}}")) {
      result += pattern.front();
      pattern.remove_prefix(2);
      continue;
    }
    const std::size_t end = pattern.front() == '{' ? pattern.find('}') : pattern.npos;
    if (end != pattern.npos) {
      const std::string_view inner = pattern.substr(1, end - 1);
      const std::size_t colon = std::min(inner.find(':'), inner.size());
      // The comma is sought only before the colon, since a form such as "#,0" has commas of its
      // own.
      const std::size_t comma = std::min(inner.find(','), colon);
      const auto which = ToInteger<std::size_t>(inner.substr(0, comma));
      std::string_view wide = comma < colon ? inner.substr(comma + 1, colon - comma - 1) : "0";
      while (wide.starts_with(' ')) wide.remove_prefix(1);
      const auto width = ToInteger<int>(wide);
      if (which && *which < count && width && std::abs(*width) <= kWidest) {
        std::string filled;
        // Without a colon the form comes out empty, and AppendTo writes the number plainly.
        arguments[*which].AppendTo(filled, inner.substr(std::min(colon + 1, inner.size())));
        const std::size_t length = CountCharacters(filled), wanted = std::abs(*width);
        // Width counts characters, not bytes, and never cuts: "ab" gets three blanks in front for
        // width 5, behind for -5, and none for 1.
        const std::string blanks(wanted > length ? wanted - length : 0, ' ');
        result += *width < 0 ? filled + blanks : blanks + filled;
        pattern.remove_prefix(end + 1);
        continue;
      }
    }
    // Only the brace is copied and the scan goes on right behind it, so in "{x {0}" the inner
    // placeholder is still filled.
    result += pattern.front();
    pattern.remove_prefix(1);
  }
  return result;
}

}  // namespace platform
