/*
 * Parses JSON into reference-counted trees, gives access to them and writes them back. During a
 * parse, the platform reader feeds a JsonBuilder, which stacks finished values and folds a closed
 * map or list into one node. JsonObject, JsonDictionary and JsonCollection are handles to such
 * nodes, so a change made through one shows in the others that share the node. A failed lookup
 * mostly gives an empty value or a null pointer, while At() throws.
 */
#include "core/json.h"

#include <array>
#include <bit>
#include <charconv>
#include <cstring>
#include <deque>
#include <map>
#include <unordered_set>

#include "core/json_reads.h"
#include "platform/json_reader.h"
#include "platform/log.h"
#include "platform/text.h"

namespace Korvath {
namespace detail {

// The first and last eight bytes of a text, in two words; shorter ones in one. Keys are compared and looked
// up a hundred thousand times in a large answer, where calling the library costs more than the work.
struct Ends {
  // The pieces may overlap, so that no byte is missed: five characters are read as bytes 0 to 3
  // and 1 to 4, and two as bytes 0, 1 and 1. The length is not part of the result: "a" and "aa"
  // give the same words, so a comparison must check the sizes as well.
  explicit Ends(std::string_view text) {
    const char* const start = text.data();
    const std::size_t size = text.size();
    if (size >= 8) {
      first = Load<std::uint64_t>(start);
      last = Load<std::uint64_t>(start + size - 8);
    } else if (size >= 4) {
      first = Load<std::uint32_t>(start);
      last = Load<std::uint32_t>(start + size - 4);
    } else if (size > 0) {
      first = static_cast<unsigned char>(start[0]) << 16 | static_cast<unsigned char>(start[size / 2]) << 8 |
              static_cast<unsigned char>(start[size - 1]);
    }
  }
  friend bool operator==(const Ends&, const Ends&) = default;

  std::uint64_t first = 0, last = 0;

 private:
  template <class T>
  static T Load(const char* from) {
    T word;
    std::memcpy(&word, from, sizeof(T));
    return word;
  }
};

static bool Same(std::string_view a, std::string_view b) {
  if (a.size() != b.size() || Ends(a) != Ends(b)) return false;
  // Up to 16 characters the two words have covered everything. Of 20 characters, the four from
  // position 8 are still to be compared.
  return a.size() <= 16 || std::memcmp(a.data() + 8, b.data() + 8, a.size() - 16) == 0;
}

// The keys of a map. An answer names the same few sets of keys thousands of times, so its maps share them.
struct JsonNames : JsonShared {
  static constexpr std::size_t kNone = -1;

  // Tries the name that followed the last one before it hashes. Once "id" and then "name" have
  // been asked for, the next "name" after "id" costs a single comparison. The empty check must
  // come first, because without names after_ has no entry to read.
  std::size_t Find(std::string_view name) const {
    if (slots_.empty()) return kNone;
    const std::uint32_t likely = after_[asked_];
    if (Same(list_[likely], name)) return asked_ = likely;
    const std::size_t found = LookUp(name);
    // The inner assignment runs first and still uses the old asked_, so the found name is noted as
    // its follower before asked_ moves on.
    if (found != kNone) asked_ = after_[asked_] = static_cast<std::uint32_t>(found);
    return found;
  }
  // Walks from the hashed slot to the next ones until it meets the name or an empty slot. Add()
  // keeps at least half of the slots empty, which is what ends the search for an unknown name. The
  // table must not be empty here; Find() sees to that.
  std::size_t LookUp(std::string_view name) const {
    for (std::size_t at = Hash(name);; ++at) {
      const std::uint32_t slot = slots_[at & (slots_.size() - 1)];
      if (slot == 0) return kNone;
      if (Same(list_[slot - 1], name)) return slot - 1;
    }
  }
  // The place of the name, old or new.
  std::size_t Add(std::string_view name) {
    if (const std::size_t old = Find(name); old != kNone) return old;
    list_.emplace_back(name);
    after_.push_back(0);
    // The size stays a power of two, as the masks in LookUp() and Place() require. The first name
    // makes 8 slots, and the fifth makes 16, because 10 is more than 8. Growing moves the slots,
    // so every name is placed again.
    if (list_.size() * 2 > slots_.size()) {
      slots_.assign(std::max<std::size_t>(8, slots_.size() * 2), 0);
      for (std::size_t i = 0; i < list_.size(); ++i) Place(i);
    } else {
      Place(list_.size() - 1);
    }
    return list_.size() - 1;
  }
  std::size_t Count() const { return list_.size(); }
  std::string_view operator[](std::size_t at) const { return list_[at]; }

 private:
  static std::size_t Hash(std::string_view name) {
    const Ends ends(name);
    const std::uint64_t mixed = (ends.first * 0x9E3779B97F4A7C15 ^ ends.last) * 0xD6E8FEB86659FD93;
    // Low bits of a product depend on low bits of its factors alone, so the better mixed upper
    // half is used. Long names that differ only in the middle get the same hash if their lengths
    // match, and Same() tells them apart.
    return (mixed >> 32) + name.size();
  }
  void Place(std::size_t which) {
    std::size_t at = Hash(list_[which]);
    while (slots_[at & (slots_.size() - 1)] != 0) ++at;
    slots_[at & (slots_.size() - 1)] = static_cast<std::uint32_t>(which + 1);
  }

  std::vector<std::string> list_;
  std::vector<std::uint32_t> slots_;  // open addressing; a place plus one, or 0
  // Records ask for the same keys in the same order every time: what was asked last, and what came after
  // each.
  mutable std::uint32_t asked_ = 0;
  mutable std::vector<std::uint32_t> after_;
};

// Only while a test looks on.
static std::unordered_set<const JsonObject*>* readMembers = nullptr;

// A map or a list; a list has no names.
struct JsonNode : JsonShared {
  JsonRef<JsonNames> names;
  std::vector<JsonObject> values;

  // A name and its value have the same position in names and values, and every change must keep
  // that so. A list has no names, so this must not be called on one.
  const JsonObject* Find(std::string_view key) const {
    const std::size_t at = names->Find(key);
    if (at == JsonNames::kNone) return nullptr;
    if (readMembers) readMembers->insert(&values[at]);
    return &values[at];
  }
  JsonObject* Find(std::string_view key) { return const_cast<JsonObject*>(std::as_const(*this).Find(key)); }
  void Add(std::string_view key, JsonObject value) {
    // Maps of one parse can share their names. Without a copy of its own, a map that gets a new
    // key would give that key to the others, which have no value for it.
    if (names->uses > 1) names = JsonRef<JsonNames>(new JsonNames(*names.Get()));
    names->Add(key);
    // The key must be new: for an old one the names would not grow, and the two lists would no
    // longer match. Growth may also move the values, which ends the use of pointers from Find().
    values.push_back(std::move(value));
  }
};

// Texts of one document lie together in blocks: a value that is kept holds on to its block alone.
struct TextBlock : JsonShared {
  explicit TextBlock(std::size_t size) { text.reserve(size); }
  bool HasRoom(std::size_t size) const { return text.capacity() - text.size() >= size; }
  // The returned pointer stays good because the text stays within its reserve. Callers must make
  // sure of the room beforehand.
  const char* Add(std::string_view more) {
    text += more;
    return text.data() + text.size() - more.size();
  }
  std::string text;  // never grows beyond what it reserved
};

// Works as a stack machine: simple values are pushed, and the end of a map or list replaces its
// members by one value. After a successful read the document is the first entry.
class JsonBuilder final : public platform::JsonEvents {
 public:
  JsonObject Result() { return std::move(values_.front()); }

  void Null() override { values_.emplace_back(); }
  void Truth(bool value) override { values_.emplace_back(value); }
  void Whole(std::int64_t number) override { values_.emplace_back(number); }
  void Number(std::string_view text) override {
    std::int64_t number = 0;
    const char* const end = text.data() + text.size();
    const auto [stop, error] = std::from_chars(text.data(), end, number);
    // The whole text was a number of digits, but it may exceed 64 bits, which gives 0. "12" ends
    // here as 12, "1.5" stops at the point and is read as a decimal, and "1e5", which has no
    // point, becomes 0.
    if (stop == end) {
      values_.emplace_back(error == std::errc() ? number : 0);
    } else if (text.find('.') != text.npos) {
      values_.emplace_back(platform::ToDecimal(text).value_or(0));
    } else {
      values_.emplace_back(0);
    }
  }
  void String(std::string_view text) override {
    // A text that does not fit starts a new block, and one above the usual block size gets a block
    // of its own length. Earlier blocks live on through the values that refer to them.
    if (!block_ || !block_->HasRoom(text.size())) {
      block_ = JsonRef<TextBlock>(new TextBlock(std::max(text.size(), kBlockSize)));
    }
    values_.push_back(MakeText(text, block_));
  }
  void BeginObject() override { open_.push_back({values_.size(), &start_}); }
  void Key(std::string_view name) override { open_.back().keys = Follow(*open_.back().keys, name); }
  // A quick way past Key(): if the usual next key stands in the source, the path moves on here, so
  // Key() must not be called for it again. It reads kKeyGlance bytes however short the key is, so
  // that many must be readable.
  bool IsExpectedKey(const char* here) override {
    Keys* const usual = open_.back().keys->usual;
    if (!usual || !usual->IsAt(here)) return false;
    open_.back().keys = usual;
    return true;
  }
  void EndObject() override {
    Keys& keys = *open_.back().keys;
    if (!keys.names) Finish(keys);
    // Close() removes the open entry, but keys refers to the path itself, which stays until the
    // builder goes.
    JsonNode* const node = Close();
    node->names = keys.names;
    if (!keys.places.empty()) {
      // Here a key was repeated. For a=1, b=2, a=3 the places are 0, 1, 0, so 3 overwrites 1 and
      // the map shrinks to two members: the last value wins at the first position. A place is
      // never beyond its index, so no value is overwritten before it has moved.
      for (std::size_t i = 0; i < keys.places.size(); ++i) {
        if (keys.places[i] != i) node->values[keys.places[i]] = std::move(node->values[i]);
      }
      node->values.resize(keys.names->Count());
    }
    values_.push_back(JsonObject(JsonKind::Dictionary, JsonRef<JsonShared>(node)));
  }
  void BeginList() override { open_.push_back({values_.size(), nullptr}); }
  void EndList() override {
    values_.push_back(JsonObject(JsonKind::Collection, JsonRef<JsonShared>(Close())));
  }

  // The block must have room for the text. The value keeps a reference to the block, because it
  // holds a bare pointer into it.
  static JsonObject MakeText(std::string_view text, const JsonRef<TextBlock>& block) {
    JsonObject value(JsonKind::Text, JsonRef<JsonShared>(block.Get()));
    value.length_ = static_cast<std::uint32_t>(text.size());
    value.value_.text = block->Add(text);
    return value;
  }

 private:
  static constexpr std::size_t kBlockSize = 16 * 1024;

  // The keys read so far in a map, as a path of keys: maps that name the same keys walk the same path.
  struct Keys {
    Keys() = default;
    Keys(std::string_view name, Keys* before) : last(name), before(before) {
      // The name and its closing quote must fit, hence the strict limit. A backslash is written
      // differently in the source, so such a name cannot be compared byte by byte and keeps an
      // empty mask.
      if (name.size() >= kKeyGlance || name.find('\\') != name.npos) return;
      std::array<char, kKeyGlance> letters{}, mask{};
      name.copy(letters.data(), name.size());
      // With the quote included, the key "id" does not match the beginning of "idle".
      letters[name.size()] = '"';
      std::fill_n(mask.begin(), name.size() + 1, '\xFF');
      letters_ = std::bit_cast<Words>(letters);
      mask_ = std::bit_cast<Words>(mask);
    }
    // Compares the whole key and its quote at one stroke.
    bool IsAt(const char* here) const {
      Words there;
      std::memcpy(&there, here, sizeof there);
      // An empty mask would hide every difference and match anything, so it counts as different
      // from the start.
      std::uint64_t different = mask_[0] == 0;
      for (std::size_t i = 0; i < there.size(); ++i) different |= (there[i] ^ letters_[i]) & mask_[i];
      return different == 0;
    }

    using Words = std::array<std::uint64_t, kKeyGlance / 8>;
    Words letters_{}, mask_{};  // none for a key that is long or written with escapes
    Keys* usual = nullptr;      // what followed first
    std::string last;
    Keys* before = nullptr;
    std::map<std::string, Keys*, std::less<>> others;
    JsonRef<JsonNames> names;         // made when a map ends here
    std::vector<std::size_t> places;  // where each value goes, when a key is repeated
  };
  struct Open {
    std::size_t first;
    Keys* keys;
  };

  // The first key that followed becomes the usual one, and later ones go to others. After a map
  // with a and b, a map with a and c hangs c beside b under the same a.
  Keys* Follow(Keys& keys, std::string_view name) {
    if (keys.usual && Same(keys.usual->last, name)) return keys.usual;
    if (const auto found = keys.others.find(name); found != keys.others.end()) return found->second;
    // A deque does not move its elements when it grows at the end, so the pointers between keys
    // stay good.
    Keys* const next = &all_.emplace_back(name, &keys);
    if (keys.usual) {
      keys.others.emplace(name, next);
    } else {
      keys.usual = next;
    }
    return next;
  }

  // Runs once for a path on which a map ends; later maps with the same keys in the same order take
  // the names made here. The path is walked from its end, so it is reversed before the names are
  // added.
  static void Finish(Keys& keys) {
    std::vector<const std::string*> path;
    for (const Keys* each = &keys; each->before; each = each->before) path.push_back(&each->last);
    keys.names = JsonRef<JsonNames>(new JsonNames);
    std::vector<std::size_t> places;
    for (auto name = path.rbegin(); name != path.rend(); ++name) places.push_back(keys.names->Add(**name));
    // Fewer names than keys means that some were repeated. Otherwise places stays empty, and
    // EndObject() leaves the values where they are.
    if (keys.names->Count() < places.size()) keys.places = std::move(places);
  }

  // Moves everything pushed since the opening into a new node. Inner maps and lists have been
  // folded by then, so one member is one entry. The caller must put the node into a reference.
  JsonNode* Close() {
    const auto first = values_.begin() + open_.back().first;
    auto* const node = new JsonNode;
    node->values.assign(std::move_iterator(first), std::move_iterator(values_.end()));
    values_.erase(first, values_.end());
    open_.pop_back();
    return node;
  }

  std::vector<JsonObject> values_;
  std::vector<Open> open_;
  std::deque<Keys> all_;
  Keys start_;
  JsonRef<TextBlock> block_;
};

}  // namespace detail

using detail::JsonNode;
using detail::JsonRef;

namespace {

// Even an empty map gets a names object, because a lookup in a node uses it without a check.
JsonRef<detail::JsonShared> NewDictionary() {
  auto* const node = new JsonNode;
  node->names = JsonRef<detail::JsonNames>(new detail::JsonNames);
  return JsonRef<detail::JsonShared>(node);
}

// Writes pure ASCII. The two tables match by position: the character at one place in the first is
// written as a backslash and the letter at that place in the second.
void AppendQuoted(std::string& to, std::string_view text) {
  constexpr std::string_view escaped = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
  const auto unit = [&](char32_t value) {
    constexpr std::string_view digits = "0123456789abcdef";
    to += "\\u";
    for (int shift = 12; shift >= 0; shift -= 4) to += digits[value >> shift & 0xF];
  };
  to += '"';
  while (!text.empty()) {
    const char32_t c = platform::TakeCharacter(text);
    // The range check comes before the cast, since a larger character cut down to one byte could
    // look like a quote.
    const std::size_t which = c < 0x80 ? escaped.find(static_cast<char>(c)) : escaped.npos;
    if (which != escaped.npos) {
      to += '\\';
      to += letters[which];
    } else if (c >= 32 && c <= 126) {
      to += static_cast<char>(c);
    } else if (c < 0x10000) {
      unit(c);
    } else {
      // Beyond 16 bits a surrogate pair is needed. For 0x1F600 the rest is 0xF600: its upper part
      // 0x3D gives d83d and its lower ten bits 0x200 give de00.
      unit(0xD800 + ((c - 0x10000) >> 10));
      unit(0xDC00 + ((c - 0x10000) & 0x3FF));
    }
  }
  to += '"';
}

// As the game writes it, or with two more digits where that would not read back to the same number.
template <class T>
std::string RoundTrip(T number) {
  std::string text = platform::ToText(number);
  if (const auto back = platform::ToDecimal(text); back && static_cast<T>(*back) == number) return text;
  std::array<char, 40> buffer;
  // Nine significant digits tell any two floats apart, and seventeen any two doubles.
  const int digits = std::is_same_v<T, float> ? 9 : 17;
  const auto end =
      std::to_chars(buffer.begin(), buffer.end(), number, std::chars_format::general, digits).ptr;
  std::replace(buffer.begin(), end, 'e', 'E');
  return {buffer.begin(), end};
}

}  // namespace

JsonObject::JsonObject(std::string_view text) {
  const JsonRef<detail::TextBlock> own(new detail::TextBlock(text.size()));
  *this = detail::JsonBuilder::MakeText(text, own);
}

// The kind decides what shared_ points to, a node or a block of text, so it must be checked before
// the cast.
JsonNode* JsonObject::Node(JsonKind kind) const {
  return kind_ == kind ? static_cast<JsonNode*>(shared_.Get()) : nullptr;
}

// The result refers to the same node and is no copy. Any other kind gives an empty dictionary.
JsonDictionary JsonObject::Dictionary() const {
  return IsDictionary() ? JsonDictionary(shared_) : JsonDictionary();
}
JsonCollection JsonObject::Collection() const {
  return IsCollection() ? JsonCollection(shared_) : JsonCollection();
}

// A missing key or a value of another kind gives an empty value, so a chain such as v["a"]["b"]
// needs no checks in between.
JsonObject JsonObject::operator[](std::string_view key) const {
  return Dictionary().GetObject(key);
}
JsonObject JsonObject::operator[](std::size_t position) const {
  const JsonCollection list = Collection();
  return position < list.Count() ? list.begin()[position] : JsonObject();
}

// Changes a member that exists and adds none; an absent key or another kind leaves all as it was.
void JsonObject::Replace(std::string_view key, JsonObject value) {
  JsonNode* const node = Node(JsonKind::Dictionary);
  if (JsonObject* member = node ? node->Find(key) : nullptr) *member = std::move(value);
}
void JsonObject::Replace(std::size_t position, JsonObject value) {
  JsonNode* const node = Node(JsonKind::Collection);
  if (node && position < node->values.size()) node->values[position] = std::move(value);
}

// The plain form, which differs from JSON: null is an empty text, truth values start with a
// capital, and texts have no quotes. Maps and lists come out as JSON.
std::string JsonObject::ToString() const {
  switch (kind_) {
    case JsonKind::Nothing:
      return {};
    case JsonKind::Truth:
      return value_.integer ? "True" : "False";
    case JsonKind::Integer:
      return platform::ToText(value_.integer);
    case JsonKind::Single:
      return platform::ToText(static_cast<float>(value_.decimal));
    case JsonKind::Double:
      return platform::ToText(value_.decimal);
    case JsonKind::Text:
      return {value_.text, length_};
    case JsonKind::Dictionary:
    case JsonKind::Collection:
      return Json::Serialize(*this);
  }
  return {};
}

// Converts between the simple kinds and gives the zero of the type for null, a map or a list.
template <class T>
T JsonObject::As() const {
  if (kind_ == JsonKind::Nothing || !IsPrimitive()) return T();
  if constexpr (std::is_same_v<T, bool>) {
    if (kind_ == JsonKind::Truth) return value_.integer;
    if (kind_ == JsonKind::Text) {
      const std::string_view text = platform::Trim({value_.text, length_});
      const auto is = [&](std::string_view word) {
        return std::equal(text.begin(), text.end(), word.begin(), word.end(),
                          [](char a, char b) { return (a >= 'A' && a <= 'Z' ? a + 32 : a) == b; });
      };
      // The word counts in any case of its letters. Other texts go on to the number test, where
      // "2" is true and "0" is false.
      if (is("true")) return true;
    }
    return As<std::int32_t>() != 0;
  } else if constexpr (std::is_integral_v<T>) {
    // A number that does not fit gives 0 and is not cut down: 300 as an 8-bit integer is 0, not
    // 44.
    if (kind_ == JsonKind::Integer)
      return std::in_range<T>(value_.integer) ? static_cast<T>(value_.integer) : 0;
    if (kind_ == JsonKind::Text) return platform::ToInteger<T>({value_.text, length_}).value_or(0);
    return platform::ToInteger<T>(ToString()).value_or(0);
  } else {
    const double number = platform::ToDecimal(ToString()).value_or(0);
    // The limit is tested before the cast, so 1e39 as a float becomes 0.
    return std::abs(number) <= std::numeric_limits<T>::max() ? static_cast<T>(number) : 0;
  }
}

// The template's body stands in this source, so a type used elsewhere needs its line here to link.
template bool JsonObject::As() const;
template std::int8_t JsonObject::As() const;
template std::int16_t JsonObject::As() const;
template std::int32_t JsonObject::As() const;
template std::int64_t JsonObject::As() const;
template std::uint8_t JsonObject::As() const;
template std::uint16_t JsonObject::As() const;
template std::uint32_t JsonObject::As() const;
template std::uint64_t JsonObject::As() const;
template float JsonObject::As() const;
template double JsonObject::As() const;

// The flag reaches one level down: with it, a map of a=1 and b=[2] is written as
// {"a":"1","b":"[2]"}, where the inner list is a text that holds JSON. Null stays null either way.
void JsonObject::Write(std::string& to, bool membersAsTexts) const {
  const auto write = [&](const JsonObject& member) {
    if (membersAsTexts && !member.IsNothing()) {
      AppendQuoted(to, member.ToString());
    } else {
      member.Write(to, false);
    }
  };
  // Empty before the first member; each exchange then leaves a comma for the next.
  std::string_view comma;
  switch (kind_) {
    case JsonKind::Nothing:
      to += "null";
      break;
    case JsonKind::Truth:
      to += value_.integer ? "true" : "false";
      break;
    case JsonKind::Integer:
      to += platform::ToText(value_.integer);
      break;
    case JsonKind::Single:
      to += RoundTrip(static_cast<float>(value_.decimal));
      break;
    case JsonKind::Double:
      to += RoundTrip(value_.decimal);
      break;
    case JsonKind::Text:
      AppendQuoted(to, {value_.text, length_});
      break;
    case JsonKind::Dictionary:
      to += '{';
      for (const auto& [key, member] : Dictionary()) {
        to += std::exchange(comma, ",");
        AppendQuoted(to, key);
        to += ':';
        write(member);
      }
      to += '}';
      break;
    case JsonKind::Collection:
      to += '[';
      for (const JsonObject& element : Collection()) {
        to += std::exchange(comma, ",");
        write(element);
      }
      to += ']';
      break;
  }
}

// Does not check for a missing node, so callers test shared_ or create the node first.
JsonNode* JsonDictionary::Node() const {
  return static_cast<JsonNode*>(shared_.Get());
}
JsonNode* JsonCollection::Node() const {
  return static_cast<JsonNode*>(shared_.Get());
}

// Of a key given twice the first value stays, since AddObject() refuses the second.
JsonDictionary JsonDictionary::Of(std::initializer_list<std::pair<std::string_view, JsonObject>> members) {
  JsonDictionary dictionary(NewDictionary());
  for (const auto& [key, value] : members) dictionary.AddObject(key, value);
  return dictionary;
}

// A dictionary that never got a node turns into null, whereas Of() with no members makes a real
// empty map.
JsonDictionary::operator JsonObject() const {
  return shared_ ? JsonObject(JsonKind::Dictionary, shared_) : JsonObject();
}

std::size_t JsonDictionary::Count() const {
  return shared_ ? Node()->values.size() : 0;
}

const JsonObject* JsonDictionary::Find(std::string_view key) const {
  return shared_ ? std::as_const(*Node()).Find(key) : nullptr;
}

// Treats a member that is null like a missing one, which Find() does not.
const JsonObject* JsonDictionary::FindValid(std::string_view key) const {
  const JsonObject* member = Find(key);
  if (member && !member->IsNothing()) return member;
  platform::log::Warning([&] { return platform::Format("'{0}' is not valid key.", key); });
  return nullptr;
}

JsonObject JsonDictionary::At(std::string_view key) const {
  if (const JsonObject* member = Find(key)) return *member;
  throw std::out_of_range("no member '" + std::string(key) + "'");
}

JsonObject JsonDictionary::GetObject(std::string_view key) const {
  const JsonObject* member = Find(key);
  return member ? *member : JsonObject();
}

// Keeps the old value when the key exists; Set() is the one that overwrites. The node is made with
// the first member.
void JsonDictionary::AddObject(std::string_view key, JsonObject value) {
  if (ContainsKey(key)) {
    platform::log::Warning(
        [&] { return platform::Format("add same key to dictionary. '{0}' is exists.", key); });
    return;
  }
  if (!shared_) shared_ = NewDictionary();
  Node()->Add(key, std::move(value));
}

void JsonDictionary::Set(std::string_view key, JsonObject value) {
  if (JsonObject* member = shared_ ? Node()->Find(key) : nullptr) {
    *member = std::move(value);
  } else {
    AddObject(key, std::move(value));
  }
}

JsonDictionary::Member JsonDictionary::Iterator::operator*() const {
  return {(*node_->names.Get())[at_], node_->values[at_]};
}

JsonCollection JsonCollection::Of(std::vector<JsonObject> elements) {
  JsonCollection collection{JsonRef<detail::JsonShared>(new JsonNode)};
  collection.Node()->values = std::move(elements);
  return collection;
}

JsonCollection::operator JsonObject() const {
  return shared_ ? JsonObject(JsonKind::Collection, shared_) : JsonObject();
}

JsonObject JsonCollection::At(std::size_t position) const {
  if (position >= Count()) throw std::out_of_range("no element " + std::to_string(position));
  return begin()[position];
}

void JsonCollection::AddObject(JsonObject value) {
  if (!shared_) shared_ = JsonRef<detail::JsonShared>(new JsonNode);
  Node()->values.push_back(std::move(value));
}

// The pointers hold until the list grows, as its elements may then move.
const JsonObject* JsonCollection::begin() const {
  return shared_ ? Node()->values.data() : nullptr;
}
const JsonObject* JsonCollection::end() const {
  return shared_ ? begin() + Node()->values.size() : nullptr;
}

// A failed read drops what was built so far and gives an empty value, which looks the same as a
// document that is just null.
JsonObject Json::Deserialize(std::string_view text) {
  detail::JsonBuilder builder;
  return platform::ReadJson(text, builder) ? builder.Result() : JsonObject();
}

// Numbers and truth values keep their JSON form here. The overloads for dictionaries and
// collections write members as texts instead, so the static type of the argument changes the
// output: a=1 gives {"a":1} here and {"a":"1"} there.
std::string Json::Serialize(const JsonObject& value) {
  std::string text;
  value.Write(text, false);
  return text;
}
std::string Json::Serialize(const JsonDictionary& dictionary) {
  std::string text;
  JsonObject(dictionary).Write(text, true);
  return text;
}
std::string Json::Serialize(const JsonCollection& collection) {
  std::string text;
  JsonObject(collection).Write(text, true);
  return text;
}

// Directs the noting of all lookups into this object's set. The destructor switches noting off
// altogether, so just one such object may live at a time.
JsonReads::JsonReads() {
  detail::readMembers = &read_;
}
JsonReads::~JsonReads() {
  detail::readMembers = nullptr;
}

// Compares the addresses of members with those noted, so nothing may have been added to the tree
// since it was read.
std::vector<std::string> JsonReads::Unread(const JsonObject& value) const {
  // Noting pauses during the walk, because the lookups below would otherwise mark every member as
  // read.
  const auto noting = std::exchange(detail::readMembers, nullptr);
  std::map<std::string, bool> ways;
  const auto walk = [&](const auto& self, const JsonObject& at, const std::string& way) -> void {
    for (const JsonObject& element : at.Collection()) self(self, element, way + "[]");
    const JsonDictionary members = at.Dictionary();
    for (const auto& [key, member] : members) {
      const std::string here = (way.empty() ? "" : way + ".") + std::string(key);
      const bool isRead = read_.contains(members.Find(key));
      // Elements of a list share one way, such as "items[].id", and a read in one of them counts
      // for all.
      ways[here] = ways[here] || isRead;
      // An unread member is not entered, so a whole unread map is reported as one entry.
      if (isRead) self(self, member, here);
    }
  };
  walk(walk, value, "");
  detail::readMembers = noting;
  std::vector<std::string> unread;
  for (const auto& [way, isRead] : ways) {
    if (!isRead) unread.push_back(way);
  }
  return unread;
}

}  // namespace Korvath
