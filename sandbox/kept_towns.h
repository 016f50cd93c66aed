#pragma once
#include <map>
#include <string>

#include "sandbox/town.h"

namespace sandbox {

// The files in which players and their towns outlast the server.
class KeptTowns {
 public:
  explicit KeptTowns(const std::string& folder) : folder_(folder) {}  // follows it when it changes
  KeptTowns(const KeptTowns&) = delete;

  JsonCollection Players() const;  // also whom their list has lost, but not their towns
  bool Has(const std::string& userId) const;
  JsonDictionary StateOf(const std::string& userId) const;  // nothing for who has no town yet
  void Write(const JsonCollection& players, std::map<std::string, Town>& towns);

 private:
  std::string TownFile(const std::string& userId) const;
  void KeepFile(const std::string& file, std::string text);

  const std::string& folder_;                // without one they are forgotten
  std::map<std::string, std::string> kept_;  // by file: what stands in it
};

// What a town from earlier tables lacks today.
void BringUpToDate(Town& town);

}  // namespace sandbox
