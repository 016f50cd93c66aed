#pragma once
#include <map>
#include <optional>
#include <string>

namespace platform {

// Texts by key that stay on the device. Each change is on the disk when the call returns, and a copy of it
// lies beside the file.
class Preferences {
 public:
  // A damaged file is kept under another name, and its copy stands in for it.
  explicit Preferences(std::string path);

  // Neither the file nor its copy could be read. Both may be whole, so nothing is written over them.
  bool IsUnreadable() const { return isUnreadable_; }
  std::optional<std::string> Get(const std::string& key) const;
  // False when the disk refused it; the value then lasts until the program ends.
  bool Set(const std::string& key, std::string value);

 private:
  bool Save() const;

  std::string path_;
  bool isUnreadable_ = false;
  std::map<std::string, std::string> values_;
};

}  // namespace platform
