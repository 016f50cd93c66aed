#pragma once
#include <algorithm>
#include <array>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <memory>
#include <string>
#include <string_view>

namespace platform {

// Hears a JSON text piece by piece. A `final` class hears fastest: nothing is called by way of a table then.
class JsonEvents {
 public:
  virtual ~JsonEvents() = default;
  virtual void Null() = 0;
  virtual void Truth(bool value) = 0;
  virtual void Whole(std::int64_t number) = 0;  // up to eight digits and nothing else, as nearly all are
  // All others as they are written, since callers differ in what they make of "1.0", "1e3" or twenty digits.
  virtual void Number(std::string_view text) = 0;
  virtual void String(std::string_view text) = 0;  // valid during the call only
  virtual void BeginObject() = 0;
  virtual void Key(std::string_view name) = 0;
  // Whether the key that is expected now begins here, quote at its end included. If so, `Key` is not called.
  // `kKeyGlance` bytes can be read.
  static constexpr std::size_t kKeyGlance = 32;
  virtual bool IsExpectedKey(const char* here) { return false; }
  virtual void EndObject() = 0;
  virtual void BeginList() = 0;
  virtual void EndList() = 0;
};

namespace detail {

// Where the tokens of a text begin: brackets, commas, colons, texts, and all else between them.
class JsonTokens {
 public:
  explicit JsonTokens(std::string_view text);
  ~JsonTokens();
  JsonTokens(const JsonTokens&) = delete;

  std::string_view text;  // with replacements for what is no UTF-8
  const std::uint32_t* begin = nullptr;
  const std::uint32_t* end = nullptr;

 private:
  struct Found;
  std::unique_ptr<Found> found_;
  std::string mended_;
};

bool IsJsonNumber(std::string_view text);
// Resolves the escapes of a text without its quotes. Half a surrogate pair becomes the replacement
// character: a name that was cut inside an emoji must not cost the whole answer.
bool UnescapeJson(std::string_view raw, std::string& to);

template <class Events>
class JsonWalk {
 public:
  JsonWalk(const JsonTokens& tokens, Events& events)
      : text_(tokens.text), next_(tokens.begin), end_(tokens.end), events_(events) {}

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
      if (object && !(Peek() == '"' && Key() && Take(':'))) return false;
      if (!Value()) return false;
    }
    return next_ == end_;
  }

 private:
  // Documents are freed and walked recursively by others; no real text nests deeper than a dozen levels.
  static constexpr std::size_t kMaxDepth = 256;

  char Peek() const { return next_ < end_ ? text_[*next_] : '\0'; }
  bool Take(char expected) { return Peek() == expected && ++next_; }

  // The next token without the blanks behind it.
  std::string_view TakeToken() {
    const std::size_t start = *next_++;
    std::size_t end = next_ < end_ ? *next_ : text_.size();
    while (text_[end - 1] <= ' ' && (text_[end - 1] == ' ' || text_[end - 1] == '\n' ||
                                     text_[end - 1] == '\r' || text_[end - 1] == '\t'))
      --end;
    return {text_.data() + start, end - start};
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

  bool Key() {
    const std::size_t start = *next_ + 1;
    if (start + JsonEvents::kKeyGlance <= text_.size() && events_.IsExpectedKey(text_.data() + start)) {
      ++next_;
      return true;
    }
    return Text([&](std::string_view name) { events_.Key(name); });
  }

  template <class Hear>
  bool Text(Hear hear) {
    const std::string_view token = TakeToken();
    if (token.size() < 2 || token.back() != '"') return false;
    const std::string_view inner(token.data() + 1, token.size() - 2);
    const std::size_t start = inner.data() - text_.data();
    if (escape_ < start) escape_ = std::min(text_.find('\\', start), text_.size());
    if (escape_ >= start + inner.size()) {
      hear(inner);
      return true;
    }
    if (!UnescapeJson(inner, unescaped_)) return false;
    hear(unescaped_);
    return true;
  }

  bool Word(std::string_view word) { return TakeToken() == word; }

  bool Number() {
    const std::string_view token = TakeToken();
    if (const std::int64_t whole = ShortWhole(token); whole >= 0) {
      events_.Whole(whole);
      return true;
    }
    if (!IsJsonNumber(token)) return false;
    events_.Number(token);
    return true;
  }

  // Up to eight digits at once, without a branch for each: an answer holds a hundred thousand short numbers.
  // -1 for anything else.
  std::int64_t ShortWhole(std::string_view token) const {
    if (token.size() > 8 || token.data() + 8 > text_.data() + text_.size()) return -1;
    if (token[0] == '0') return token.size() == 1 ? 0 : -1;
    std::uint64_t digits;
    std::memcpy(&digits, token.data(), 8);
    const std::size_t unused = (8 - token.size()) * 8;
    digits = (digits ^ 0x3030303030303030) << unused;  // the last digit in the highest byte
    if (((digits + 0x7676767676767676) | digits) & 0x8080808080808080) return -1;
    digits = digits * 10 + (digits >> 8);
    return (((digits & 0x000000FF000000FF) * 0x000F424000000064) +
            ((digits >> 16 & 0x000000FF000000FF) * 0x0000271000000001)) >>
           32;
  }

  bool Value() {
    switch (Peek()) {
      case '{':
        return Open(true);
      case '[':
        return Open(false);
      case '"':
        return Text([&](std::string_view text) { events_.String(text); });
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
        return Number();
    }
  }

  const std::string_view text_;
  const std::uint32_t* next_;
  const std::uint32_t* const end_;
  Events& events_;
  std::size_t escape_ = 0;  // the first backslash from here on, once it was looked for
  std::size_t depth_ = 0;
  bool first_ = false;  // nothing read yet in the innermost object or list
  std::array<bool, kMaxDepth> objects_{};
  std::string unescaped_;
};

}  // namespace detail

// Reads one whole JSON text. False when it is not one, or nests deeper than a reader's stack may grow;
// the events heard until then mean nothing.
template <std::derived_from<JsonEvents> Events>
bool ReadJson(std::string_view text, Events& events) {
  const detail::JsonTokens tokens(text);
  return tokens.begin != tokens.end && detail::JsonWalk<Events>(tokens, events).Run();
}

}  // namespace platform
