#pragma once
#include <string>
#include <string_view>

namespace platform {

// For one value in a query, and for one segment of a path: whatever it holds, it stays one.
std::string EncodeQueryValue(std::string_view text);
std::string EncodePathSegment(std::string_view text);

// The fields of a form, sent in the order in which they were added.
class Form {
 public:
  Form& Add(std::string_view name, std::string_view text);

  // As a query or a body.
  const std::string& Encode() const { return encoded_; }
  static constexpr const char* kContentType = "application/x-www-form-urlencoded";

 private:
  std::string encoded_;
};

}  // namespace platform
