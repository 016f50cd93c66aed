#include "platform/json_reader.h"

#include <simdjson.h>

#include "platform/text.h"

namespace platform {
namespace {

// Documents are freed and walked recursively by others; no real text nests deeper than a dozen levels.
constexpr std::size_t kMaxDepth = 256;

bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

bool IsNumber(std::string_view text) {
  std::size_t at = 0;
  const auto digits = [&] {
    const std::size_t start = at;
    while (at < text.size() && IsDigit(text[at])) ++at;
    return at > start;
  };
  if (at < text.size() && text[at] == '-') ++at;
  if (at < text.size() && text[at] == '0') {
    ++at;
  } else if (!digits()) {
    return false;
  }
  if (at < text.size() && text[at] == '.') {
    ++at;
    if (!digits()) return false;
  }
  if (at < text.size() && (text[at] == 'e' || text[at] == 'E')) {
    ++at;
    if (at < text.size() && (text[at] == '+' || text[at] == '-')) ++at;
    if (!digits()) return false;
  }
  return at == text.size();
}

// Resolves the escapes of a text without its quotes. Half a surrogate pair becomes the replacement
// character: a name that was cut inside an emoji must not cost the whole answer.
bool Unescape(std::string_view raw, std::string& to) {
  const auto unit = [&](std::size_t at, char32_t& value) {
    if (at + 6 > raw.size() || raw[at] != '\\' || raw[at + 1] != 'u') return false;
    const char* const end = raw.data() + at + 6;
    std::uint16_t parsed = 0;
    if (std::from_chars(end - 4, end, parsed, 16).ptr != end) return false;
    value = parsed;
    return true;
  };
  to.clear();
  for (std::size_t at = 0; at < raw.size();) {
    const std::size_t plain = std::min(raw.find('\\', at), raw.size());
    to += raw.substr(at, plain - at);
    at = plain;
    if (at == raw.size()) break;
    if (at + 1 == raw.size()) return false;
    const char kind = raw[at + 1];
    if (kind == 'u') {
      char32_t c = 0, low = 0;
      if (!unit(at, c)) return false;
      at += 6;
      if (c >= 0xD800 && c < 0xDC00 && unit(at, low) && low >= 0xDC00 && low < 0xE000) {
        c = 0x10000 + ((c - 0xD800) << 10) + (low - 0xDC00);
        at += 6;
      } else if (c >= 0xD800 && c < 0xE000) {
        c = 0xFFFD;
      }
      AppendCharacter(to, c);
      continue;
    }
    constexpr std::string_view kinds = "\"\\/bfnrt", values = "\"\\/\b\f\n\r\t";
    const std::size_t which = kinds.find(kind);
    if (which == kinds.npos) return false;
    to += values[which];
    at += 2;
  }
  return true;
}

// Walks the tokens that simdjson finds. Its own document types keep neither the text of a number nor
// repeated keys, so only its first stage is used.
class Walk {
 public:
  Walk(std::string_view text, const simdjson::internal::dom_parser_implementation& tokens, JsonEvents& events)
      : text_(text),
        next_(tokens.structural_indexes.get()),
        end_(next_ + tokens.n_structural_indexes),
        events_(events) {}

  bool Run() {
    if (!Value()) return false;
    while (depth_ > 0) {
      const bool object = objects_[depth_ - 1];
      if (Peek() == (object ? '}' : ']')) {
        ++next_;
        Close();
        continue;
      }
      if (!first_ && !Take(',')) return false;
      first_ = false;
      if (object && !(Peek() == '"' && Text(&JsonEvents::Key) && Take(':'))) return false;
      if (!Value()) return false;
    }
    return next_ == end_;
  }

 private:
  // The first character of the next token; brackets, commas and colons are tokens of their own.
  char Peek() const { return next_ < end_ ? text_[*next_] : '\0'; }
  bool Take(char expected) { return Peek() == expected && ++next_; }

  // The next token without the blanks behind it.
  std::string_view TakeToken() {
    const std::size_t start = *next_++;
    std::size_t end = next_ < end_ ? *next_ : text_.size();
    while (text_[end - 1] == ' ' || text_[end - 1] == '\n' || text_[end - 1] == '\r' ||
           text_[end - 1] == '\t')
      --end;
    return text_.substr(start, end - start);
  }

  bool Open(bool object) {
    if (depth_ == kMaxDepth) return false;
    ++next_;
    objects_[depth_++] = object;
    first_ = true;
    if (object) {
      events_.BeginObject();
    } else {
      events_.BeginList();
    }
    return true;
  }

  void Close() {
    first_ = false;
    if (objects_[--depth_]) {
      events_.EndObject();
    } else {
      events_.EndList();
    }
  }

  bool Text(void (JsonEvents::*hear)(std::string_view)) {
    const std::string_view token = TakeToken();
    if (token.size() < 2 || token.back() != '"') return false;
    const std::string_view inner = token.substr(1, token.size() - 2);
    const std::size_t start = inner.data() - text_.data();
    if (escape_ < start) escape_ = std::min(text_.find('\\', start), text_.size());
    if (escape_ >= start + inner.size()) {
      (events_.*hear)(inner);
      return true;
    }
    if (!Unescape(inner, unescaped_)) return false;
    (events_.*hear)(unescaped_);
    return true;
  }

  bool Word(std::string_view word) { return TakeToken() == word; }

  bool Value() {
    switch (Peek()) {
      case '{':
        return Open(true);
      case '[':
        return Open(false);
      case '"':
        return Text(&JsonEvents::String);
      case 't':
        events_.Truth(true);
        return Word("true");
      case 'f':
        events_.Truth(false);
        return Word("false");
      case 'n':
        events_.Null();
        return Word("null");
      case '\0':
        return false;
      default:
        const std::string_view token = TakeToken();
        if (!IsNumber(token)) return false;
        events_.Number(token);
        return true;
    }
  }

  const std::string_view text_;
  const std::uint32_t* next_;
  const std::uint32_t* const end_;
  JsonEvents& events_;
  std::size_t escape_ = 0;  // the first backslash from here on, once it was looked for
  std::size_t depth_ = 0;
  bool first_ = false;  // nothing read yet in the innermost object or list
  std::array<bool, kMaxDepth> objects_{};
  std::string unescaped_;
};

}  // namespace

bool ReadJson(std::string_view text, JsonEvents& events) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  if (text.empty()) return false;
  std::unique_ptr<simdjson::internal::dom_parser_implementation> tokens;
  if (simdjson::get_active_implementation()->create_dom_parser_implementation(text.size(), 1, tokens)) {
    return false;
  }
  const auto error = tokens->stage1(reinterpret_cast<const std::uint8_t*>(text.data()), text.size(),
                                    simdjson::stage1_mode::regular);
  if (error == simdjson::UTF8_ERROR) return ReadJson(ValidUtf8(std::string(text)), events);
  return !error && Walk(text, *tokens, events).Run();
}

}  // namespace platform
