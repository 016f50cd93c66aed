/*
 * Turns comma-separated text into rows of cells and back, without any quoting. Both loaders hand
 * their text to Parse(), and what cannot be read gives an empty table.
 */
#include "core/csv_helper.h"

#include "platform/system/content.h"
#include "platform/system/files.h"
#include "platform/text.h"

namespace Korvath {

CSVHelper::Table CSVHelper::Parse(std::string_view text) {
  Table rows;
  while (!text.empty()) {
    const std::size_t end = std::min(text.find_first_of("\r\n"), text.size());
    const std::vector<std::string_view> cells = platform::Split(text.substr(0, end), ',');
    rows.emplace_back(cells.begin(), cells.end());
    // A carriage return with a line feed is one break: in "a\r\nb" the end is 1, three characters
    // go and "b" remains. A blank line still makes a row.
    const bool isPair = text.substr(end, 2) == "\r\n";
    text.remove_prefix(std::min(end + (isPair ? 2 : 1), text.size()));
  }
  return rows;
}

CSVHelper::Table CSVHelper::Load(const std::string& path) {
  return Parse(platform::files::Read(path).value_or(""));
}

CSVHelper::Table CSVHelper::LoadFromEmbed(std::string_view contentPath) {
  return Parse(platform::Content::Read(contentPath).value_or(""));
}

void CSVHelper::Save(const Table& table, const std::string& path) {
  std::string text;
  for (const std::vector<std::string>& row : table) {
    for (std::size_t i = 0; i < row.size(); ++i) (text += i ? "," : "") += row[i];
    text += '\n';
  }
  if (!platform::files::Replace(path, text)) throw std::runtime_error("cannot write " + path);
}

}  // namespace Korvath
