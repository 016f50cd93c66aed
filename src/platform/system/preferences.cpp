#include "platform/system/preferences.h"

#include "platform/log.h"
#include "platform/system/crypto.h"
#include "platform/system/files.h"

namespace platform {

namespace {

// One "key=value" a line between the first and the last, which has a digest of all before it: a file that was
// cut off or altered is noticed. Earlier versions wrote no digest.
constexpr std::string_view kFirstLine = "preferences 1\n";
constexpr std::string_view kPlainLastLine = "end\n";
constexpr const char* kCopy = ".copy";

std::string LastLine(std::string_view before) {
  return "end " + ToHex(Sha256(before)) + "\n";
}

std::string Escape(std::string_view text) {
  std::string escaped;
  for (const char c : text) {
    switch (c) {
      case '\\':
        escaped += "\\\\";
        break;
      case '\n':
        escaped += "\\n";
        break;
      case '=':
        escaped += "\\e";
        break;
      default:
        escaped += c;
    }
  }
  return escaped;
}

std::optional<std::string> Unescape(std::string_view escaped) {
  std::string text;
  for (std::size_t i = 0; i < escaped.size(); ++i) {
    if (escaped[i] != '\\') {
      text += escaped[i];
      continue;
    }
    switch (++i < escaped.size() ? escaped[i] : '\0') {
      case '\\':
        text += '\\';
        break;
      case 'n':
        text += '\n';
        break;
      case 'e':
        text += '=';
        break;
      default:
        return {};
    }
  }
  return text;
}

std::optional<std::map<std::string, std::string>> Parse(std::string_view text) {
  const std::size_t last = text.rfind("\nend") + 1;  // 0 where there is none
  const std::string_view ending = text.substr(last);
  text = text.substr(0, last);
  if (!text.starts_with(kFirstLine) || (ending != kPlainLastLine && ending != LastLine(text))) return {};
  text.remove_prefix(kFirstLine.size());
  std::map<std::string, std::string> values;
  while (!text.empty()) {
    const std::size_t end = text.find('\n');
    if (end == std::string_view::npos) return {};
    const std::string_view line = text.substr(0, end);
    const std::size_t sign = line.find('=');
    if (sign == std::string_view::npos) return {};
    std::optional<std::string> key = Unescape(line.substr(0, sign));
    std::optional<std::string> value = Unescape(line.substr(sign + 1));
    if (!key || !value) return {};
    values.insert_or_assign(std::move(*key), std::move(*value));
    text.remove_prefix(end + 1);
  }
  return values;
}

}  // namespace

Preferences::Preferences(std::string path) : path_(std::move(path)) {
  for (const std::string& file : {path_, path_ + kCopy}) {
    if (!files::Exists(file)) continue;
    const std::optional<std::string> content = files::Read(file);
    if (!content) {
      isUnreadable_ = true;
      continue;
    }
    if (auto values = Parse(*content)) {
      values_ = std::move(*values);
      isUnreadable_ = false;
      return;
    }
    files::SetAside(file);
  }
}

std::optional<std::string> Preferences::Get(const std::string& key) const {
  const auto found = values_.find(key);
  if (found == values_.end()) return {};
  return found->second;
}

bool Preferences::Set(const std::string& key, std::string value) {
  values_.insert_or_assign(key, std::move(value));
  return Save();
}

bool Preferences::Save() const {
  if (isUnreadable_) return false;
  std::string text(kFirstLine);
  for (const auto& [key, value] : values_) text += Escape(key) + "=" + Escape(value) + "\n";
  text += LastLine(text);
  if (!files::Replace(path_, text)) return false;
  if (!files::Replace(path_ + kCopy, text)) log::Warning(path_ + " has no copy");
  return true;
}

}  // namespace platform
