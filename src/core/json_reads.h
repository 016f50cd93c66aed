#pragma once
#include <string>
#include <unordered_set>
#include <vector>

#include "core/json.h"

namespace Korvath {

// For tests: notes every member that somebody asks a map for, as long as it lives.
class JsonReads {
 public:
  JsonReads();
  ~JsonReads();
  JsonReads(const JsonReads&) = delete;

  // The keys below the value that nobody has asked for, each with the way to it: "deck.cards[].rank". Every
  // way stands there once, and only where none of the maps of a list was asked for it.
  std::vector<std::string> Unread(const JsonObject& value) const;

 private:
  std::unordered_set<const JsonObject*> read_;
};

}  // namespace Korvath
