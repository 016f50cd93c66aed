/*
 * Checks rules of the source tree by reading its text line by line, without compiling it.
 * ForEachLine hands each line of the headers and sources below src/ to a test, which matches it
 * with a pattern and gathers offenders in a string. Comparing that string with the empty one makes
 * a failure list them all at once. The patterns rely on how the code is laid out, such as an
 * opening brace on the same line as the class name.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <set>

// The folders of src/ stand on floors, and an include only ever looks down.
namespace {

namespace fs = std::filesystem;

const fs::path kSource = fs::path(SOURCE_DIR) / "src";
constexpr int kFeature = 9;

// A folder that is not in the table counts as a feature, on floor 9: above contexts, widgets and
// menus, below devtools and main. A new folder of another kind must be entered here.
int FloorOf(const std::string& folder) {
  static const std::map<std::string, int> floors = {
      {"platform", 1}, {"core", 2},     {"records", 3}, {"net", 4},   {"assets", 5},    {"stage", 6},
      {"services", 6}, {"contexts", 7}, {"widgets", 8}, {"menus", 8}, {"devtools", 10}, {"main", 11}};
  const auto floor = floors.find(folder);
  return floor == floors.end() ? kFeature : floor->second;
}

template <class Visit>
void ForEachLine(Visit visit) {
  for (const auto& entry : fs::recursive_directory_iterator(kSource)) {
    // Relative to src/, so that the first part of the path is the folder. For a file directly in
    // src/ it is the file's own name, which FloorOf puts on floor 9.
    const fs::path file = entry.path().lexically_relative(kSource);
    if (file.extension() != ".h" && file.extension() != ".cpp") continue;
    std::ifstream stream(entry.path());
    for (std::string line; std::getline(stream, line);) visit(file, line);
  }
}

TEST(House, IncludesLookDown) {
  const std::regex include("#include \"([a-z_]+)/.*");
  std::string wrong;
  ForEachLine([&](const fs::path& file, const std::string& line) {
    std::smatch match;
    if (!std::regex_match(line, match, include)) return;
    const std::string from = file.begin()->string(), to = match[1];
    // Folders on one floor may include each other, except features: services may use stage (6 and
    // 6), but one feature may not use another (9 and 9). Widgets may not use a feature either, as
    // 9 is not below 8.
    const bool looksDown = from == to || FloorOf(to) < FloorOf(from) ||
                           (FloorOf(to) == FloorOf(from) && FloorOf(to) != kFeature);
    if (!looksDown) wrong += file.string() + ": " + line + "\n";
  });
  EXPECT_EQ(wrong, "");
}

// The tools would be open to everybody.
TEST(House, ToolsAreThereInDevelopmentBuildsOnly) {
  std::string wrong;
  ForEachLine([&](const fs::path& file, const std::string& line) {
    const bool isTool = *file.begin() == "devtools" && file.filename() != "tool_screen.h";
    if (isTool && line.find("platform::Screen<") != line.npos) wrong += file.string() + ": " + line + "\n";
  });
  EXPECT_EQ(wrong, "");
}

// Two classes of one name in two files would silently run each other's code.
TEST(House, NoClassHasItsNameTwice) {
  // Must match the whole line from its start, so indented classes and forward declarations are
  // left out.
  const std::regex definition("(?:class|struct) (\\w+)(?: final)?(?: :.*|) \\{.*");
  std::map<std::string, std::set<std::string>> places;
  std::map<std::string, std::string> spaces;  // by file: the namespaces around the line
  constexpr std::string_view kFilesOwn = "(unnamed) ";
  ForEachLine([&](const fs::path& file, const std::string& line) {
    std::string& space = spaces[file.string()];
    if (line == "namespace {") {
      space += kFilesOwn;
    } else if (line.starts_with("namespace ")) {
      // Takes the name with the space before the brace, so each entry ends in one space, as
      // kFilesOwn does. The removal below counts on that.
      space += line.substr(10, line.find('{') - 10);
    } else if (line.starts_with("}  // namespace")) {
      // Drops the last entry by looking for the space before its closing one: "Korvath (unnamed) "
      // becomes "Korvath ". With a single entry rfind finds nothing, npos + 1 is 0, and the string
      // becomes empty.
      space = space.substr(0, space.rfind(' ', space.size() - 2) + 1);
    }
    std::smatch match;
    if (!std::regex_match(line, match, definition)) return;
    // Classes in an unnamed namespace belong to their file alone and may share a name. The set
    // keeps a file once, however often the name occurs in it.
    if (space.find(kFilesOwn) == space.npos) places[space + match[1].str()].insert(file.string());
  });
  std::string twice;
  for (const auto& [name, files] : places) {
    if (files.size() < 2) continue;
    twice += name + ":";
    for (const std::string& file : files) twice += " " + file;
    twice += "\n";
  }
  EXPECT_EQ(twice, "");
}

// An array would make its records before anybody says whose parts they are; a vector makes them one by one.
TEST(House, RecordsOfALayoutStandInVectors) {
  const std::regex record("\\s*struct (\\w+) : (?:platform::)?SceneRecord \\{.*"),
      array(".*std::array<(?:\\w+::)*(\\w+), \\w+> \\w+ = scene.*");
  std::set<std::string> records;
  // A pass of its own, because an array may stand in a file that is visited before the one
  // defining its record.
  ForEachLine([&](const fs::path&, const std::string& line) {
    if (std::smatch match; std::regex_match(line, match, record)) records.insert(match[1]);
  });
  // Without this, a pattern that no longer fits the code would find no records, and the test would
  // pass without checking anything.
  EXPECT_FALSE(records.empty());
  std::string wrong;
  ForEachLine([&](const fs::path& file, const std::string& line) {
    std::smatch match;
    if (std::regex_match(line, match, array) && records.contains(match[1])) {
      wrong += file.string() + ": " + line + "\n";
    }
  });
  EXPECT_EQ(wrong, "");
}

}  // namespace
