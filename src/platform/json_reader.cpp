#include "platform/json_reader.h"

#include <simdjson.h>

#include "platform/text.h"

namespace platform::detail {

// Its own document types keep neither the text of a number nor repeated keys, so only its first stage is
// used.
struct JsonTokens::Found {
  std::unique_ptr<simdjson::internal::dom_parser_implementation> parser;
};

JsonTokens::JsonTokens(std::string_view from) : text(from), found_(new Found) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  if (text.empty()) return;
  const simdjson::implementation* const library = simdjson::get_active_implementation();
  if (library->create_dom_parser_implementation(text.size(), 1, found_->parser)) return;
  const auto find = [&] {
    return found_->parser->stage1(reinterpret_cast<const std::uint8_t*>(text.data()), text.size(),
                                  simdjson::stage1_mode::regular);
  };
  auto error = find();
  if (error == simdjson::UTF8_ERROR) {
    mended_ = ValidUtf8(std::string(text));
    text = mended_;
    found_->parser.reset();
    if (library->create_dom_parser_implementation(text.size(), 1, found_->parser)) return;
    error = find();
  }
  if (error) return;
  begin = found_->parser->structural_indexes.get();
  end = begin + found_->parser->n_structural_indexes;
}
JsonTokens::~JsonTokens() = default;

static bool IsDigit(char c) {
  return c >= '0' && c <= '9';
}

bool IsJsonNumber(std::string_view text) {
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

bool UnescapeJson(std::string_view raw, std::string& to) {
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

}  // namespace platform::detail
