#include "sandbox/feature.h"

#include "platform/system/files.h"

namespace sandbox {

namespace {

std::map<std::string, Answerer, std::less<>>& All() {
  static std::map<std::string, Answerer, std::less<>> commands;
  return commands;
}

}  // namespace

std::vector<i64> Call::Ints(std::size_t at) const {
  std::vector<i64> numbers;
  for (const JsonObject& number : Arg(at).Collection()) numbers.push_back(number.As<i64>());
  return numbers;
}

JsonObject Call::Written(std::string_view name) const {
  const auto text = platform::files::Read(answers + "/" + std::string(name) + ".json");
  return town.Dated(Json::Deserialize(text.value_or(""))["body"]);
}

Commands::Commands(std::initializer_list<std::pair<const char*, Answerer>> commands) {
  for (const auto& [name, answer] : commands) {
    if (!All().emplace(name, answer).second) throw std::logic_error(std::string(name) + " is answered twice");
  }
}

Answerer Commands::Find(std::string_view command) {
  const auto found = All().find(command);
  return found == All().end() ? nullptr : found->second;
}

std::vector<std::string> Commands::Names() {
  std::vector<std::string> names;
  for (const auto& [name, answer] : All()) names.push_back(name);
  return names;
}

}  // namespace sandbox
