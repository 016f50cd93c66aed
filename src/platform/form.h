#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace platform {

// For one value in a query, and for one segment of a path: whatever it holds, it stays one.
std::string EncodeQueryValue(std::string_view text);
std::string EncodePathSegment(std::string_view text);

// The fields of a form, sent in the order in which they were added.
class Form {
 public:
  Form& Add(std::string name, std::string text);
  Form& AddBytes(std::string name, std::string bytes);

  // As a query or a body: URL-encoded, or in several parts once there is a field of bytes.
  std::string Encode() const;
  std::string ContentType() const;

 private:
  struct Field {
    std::string name;
    std::string value;
    bool isBytes;
  };
  bool HasBytes() const;
  std::string Boundary() const;

  std::vector<Field> fields_;
};

}  // namespace platform
