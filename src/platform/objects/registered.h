#pragma once
#include <cstdio>
#include <cstdlib>
#include <map>
#include <source_location>
#include <string>

namespace platform {

struct ComponentClass;

namespace detail {

// Classes by a name that is given while the program starts. Of two with one name, one would silently run in
// the other's place.
class Registry {
 public:
  void Add(const std::string& name, const ComponentClass& type, std::source_location place) {
    const auto [entry, isNew] = types_.emplace(name, Entry{&type, place});
    if (isNew) return;
    const std::source_location before = entry->second.place;
    std::fprintf(stderr, "\"%s\" is registered twice:\n%s:%u\n%s:%u\n", name.c_str(), before.file_name(),
                 static_cast<unsigned>(before.line()), place.file_name(),
                 static_cast<unsigned>(place.line()));
    std::exit(1);
  }
  const ComponentClass* Find(std::string_view name) const {
    const auto found = types_.find(name);
    return found == types_.end() ? nullptr : found->second.type;
  }
  const ComponentClass* Replace(const std::string& name, const ComponentClass* type) {
    const ComponentClass* before = Find(name);
    types_.erase(name);
    if (type) types_.emplace(name, Entry{type, std::source_location()});
    return before;
  }

 private:
  struct Entry {
    const ComponentClass* type;
    std::source_location place;
  };
  std::map<std::string, Entry, std::less<>> types_;
};

}  // namespace detail

}  // namespace platform
