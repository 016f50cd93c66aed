#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace Korvath {

// Plain comma-separated lines: a cell holds neither a comma nor a line break.
struct CSVHelper {
  using Table = std::vector<std::vector<std::string>>;

  static Table Parse(std::string_view text);
  static Table Load(const std::string& path);                // empty when there is no such file
  static Table LoadFromEmbed(std::string_view contentPath);  // from what is shipped with the program
  static void Save(const Table& table, const std::string& path);
};

}  // namespace Korvath
