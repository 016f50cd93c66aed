/*
 * Encodes text for URLs and collects named fields into the body of an HTTP request. Fields keep
 * the order in which they were added, and a single bytes field switches the whole form from URL
 * encoding to multipart. `Encode` and `ContentType` each work out format and boundary from the
 * fields, so both must be called on the same fields to agree.
 */
#include "platform/form.h"

#include <algorithm>

namespace platform {

namespace {

bool IsAlphanumeric(char c) {
  return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
}

// Works on bytes, so a letter of several UTF-8 bytes becomes several escapes: é turns into %C3%A9.
std::string PercentEncode(std::string_view text, std::string_view kept) {
  constexpr char kDigits[] = "0123456789ABCDEF";
  std::string result;
  for (const char c : text) {
    if (IsAlphanumeric(c) || kept.find(c) != kept.npos) {
      result += c;
    } else {
      // A plain char may be negative, and the shift would then give an index outside the digits.
      const auto byte = static_cast<unsigned char>(c);
      result += {'%', kDigits[byte >> 4], kDigits[byte & 15]};
    }
  }
  return result;
}

std::string EncodeFormText(std::string_view text) {
  std::string result = PercentEncode(text, "*-._ ");
  // A real plus has already become %2B, so only spaces turn into plus signs: "a +b" gives
  // "a+%2Bb".
  std::replace(result.begin(), result.end(), ' ', '+');
  return result;
}

// A name may hold neither the quote that ends it nor a new line.
std::string QuoteName(std::string_view name) {
  std::string result = "\"";
  for (const char c : name) {
    if (c == '"' || c == '\r' || c == '\n') {
      result += PercentEncode({&c, 1}, "");
    } else {
      result += c;
    }
  }
  return result + '"';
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

Form& Form::Add(std::string name, std::string text) {
  fields_.push_back({std::move(name), std::move(text), false});
  return *this;
}

Form& Form::AddBytes(std::string name, std::string bytes) {
  fields_.push_back({std::move(name), std::move(bytes), true});
  return *this;
}

bool Form::HasBytes() const {
  return std::any_of(fields_.begin(), fields_.end(), [](const Field& field) { return field.isBytes; });
}

// The same for the same fields, so that a repeated request is equal to the byte.
std::string Form::Boundary() const {
  // Ends because finite values can contain only finitely many of these numbered strings.
  for (int number = 0;; ++number) {
    std::string boundary = "form-boundary-" + std::to_string(number);
    if (std::none_of(fields_.begin(), fields_.end(),
                     [&](const Field& field) { return field.value.find(boundary) != std::string::npos; })) {
      return boundary;
    }
  }
}

std::string Form::Encode() const {
  std::string result;
  if (!HasBytes()) {
    for (const Field& field : fields_) {
      // Each field adds at least '=', so the result is empty only before the first one.
      if (!result.empty()) result += '&';
      result += EncodeFormText(field.name) + '=' + EncodeFormText(field.value);
    }
    return result;
  }
  const std::string boundary = Boundary();
  for (const Field& field : fields_) {
    const std::string name = QuoteName(field.name);
    result += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + name;
    result += field.isBytes ? "; filename=" + name + "\r\nContent-Type: application/octet-stream"
                            : "\r\nContent-Type: text/plain; charset=utf-8";
    // The value goes in unescaped, which is why the boundary must not occur in it. The line break
    // after it belongs to the next boundary, not to the value.
    result += "\r\n\r\n" + field.value + "\r\n";
  }
  return result + "--" + boundary + "--\r\n";
}

std::string Form::ContentType() const {
  return HasBytes() ? "multipart/form-data; boundary=" + Boundary() : "application/x-www-form-urlencoded";
}

}  // namespace platform
