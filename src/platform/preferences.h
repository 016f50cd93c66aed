#pragma once
#include <map>
#include <optional>
#include <string>

namespace platform {

// Texts by key that stay on the device. Each change is on the disk when the call returns.
class Preferences {
 public:
  // Reads the file; a damaged one counts as empty and is kept beside it.
  explicit Preferences(std::string path);

  bool Has(const std::string& key) const { return values_.contains(key); }
  std::optional<std::string> Get(const std::string& key) const;
  // False when the disk refused it; the value then lasts until the program ends.
  bool Set(const std::string& key, std::string value);
  bool Delete(const std::string& key);

 private:
  bool Save() const;

  std::string path_;
  std::map<std::string, std::string> values_;
};

}  // namespace platform
