#pragma once
#include <string_view>

namespace platform {

// Hears a JSON text piece by piece. Numbers arrive as they are written, since callers differ in what they
// make of "1.0", "1e3" or twenty digits.
class JsonEvents {
 public:
  virtual ~JsonEvents() = default;
  virtual void Null() = 0;
  virtual void Truth(bool value) = 0;
  virtual void Number(std::string_view text) = 0;
  virtual void String(std::string_view text) = 0;  // valid during the call only
  virtual void BeginObject() = 0;
  virtual void Key(std::string_view name) = 0;
  virtual void EndObject() = 0;
  virtual void BeginList() = 0;
  virtual void EndList() = 0;
};

// Reads one whole JSON text. False when it is not one, or nests deeper than a reader's stack may grow;
// the events heard until then mean nothing.
bool ReadJson(std::string_view text, JsonEvents& events);

}  // namespace platform
