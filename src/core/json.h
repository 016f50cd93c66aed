#pragma once
#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace Korvath {

class JsonDictionary;
class JsonCollection;

namespace detail {

// What values share. Counted without locks: one thread reads and writes all JSON.
struct JsonShared {
  std::uint32_t uses = 0;
  JsonShared() = default;
  JsonShared(const JsonShared&) {}  // nobody uses the copy yet
  JsonShared& operator=(const JsonShared&) = delete;
  virtual ~JsonShared() = default;
};

template <class T>
class JsonRef {
 public:
  JsonRef() = default;
  explicit JsonRef(T* target) : target_(target) { Keep(); }
  JsonRef(const JsonRef& other) : target_(other.target_) { Keep(); }
  JsonRef(JsonRef&& other) noexcept : target_(std::exchange(other.target_, nullptr)) {}
  JsonRef& operator=(JsonRef other) noexcept {
    std::swap(target_, other.target_);
    return *this;
  }
  ~JsonRef() {
    if (target_ && --target_->uses == 0) delete target_;
  }
  T* Get() const { return target_; }
  T* operator->() const { return target_; }
  explicit operator bool() const { return target_ != nullptr; }

 private:
  void Keep() {
    if (target_) ++target_->uses;
  }
  T* target_ = nullptr;
};

struct JsonNode;
class JsonBuilder;

}  // namespace detail

enum class JsonKind : std::uint8_t { Nothing, Truth, Integer, Single, Double, Text, Dictionary, Collection };

// The language counts truth values among the integers; here they are apart.
template <class T>
concept JsonInteger = std::integral<T> && !std::same_as<T, bool>;

// One JSON value of any kind, or nothing. Maps and lists are shared: every holder sees a change. All reading
// is forgiving: a wrong kind, key or position gives nothing, zero, false or the empty text.
class JsonObject {
 public:
  JsonObject() = default;
  JsonObject(std::nullptr_t) {}
  template <std::same_as<bool> Truth>
  JsonObject(Truth value) : kind_(JsonKind::Truth), value_{.integer = value} {}
  template <JsonInteger Integer>
  JsonObject(Integer value) : kind_(JsonKind::Integer), value_{.integer = static_cast<std::int64_t>(value)} {}
  JsonObject(float value) : kind_(JsonKind::Single), value_{.decimal = value} {}
  JsonObject(double value) : kind_(JsonKind::Double), value_{.decimal = value} {}
  JsonObject(std::string_view text);
  JsonObject(const std::string& text) : JsonObject(std::string_view(text)) {}
  JsonObject(const char* text) : JsonObject(std::string_view(text)) {}

  JsonKind Kind() const { return kind_; }
  bool IsNothing() const { return kind_ == JsonKind::Nothing; }
  bool IsDictionary() const { return kind_ == JsonKind::Dictionary; }
  bool IsCollection() const { return kind_ == JsonKind::Collection; }
  bool IsPrimitive() const { return !IsDictionary() && !IsCollection(); }

  JsonDictionary Dictionary() const;
  JsonCollection Collection() const;
  JsonObject operator[](std::string_view key) const;
  JsonObject operator[](std::size_t position) const;
  // These change a member that is there and never add one.
  void Replace(std::string_view key, JsonObject value);
  void Replace(std::size_t position, JsonObject value);

  // Numbers and truth values as the game writes them ("0.5", "True"); a map or list as its JSON text.
  std::string ToString() const;
  // Every number is read by way of its text, so "12" and 12 are alike and 2.5 is no integer. What is no
  // such number, or does not fit, gives 0.
  template <class T>
  T As() const;

 private:
  friend class JsonDictionary;
  friend class JsonCollection;
  friend class Json;
  friend class detail::JsonBuilder;

  JsonObject(JsonKind kind, detail::JsonRef<detail::JsonShared> shared)
      : kind_(kind), shared_(std::move(shared)) {}
  detail::JsonNode* Node(JsonKind kind) const;
  void Write(std::string& to, bool membersAsTexts) const;

  JsonKind kind_ = JsonKind::Nothing;
  std::uint32_t length_ = 0;
  union {
    std::int64_t integer = 0;
    double decimal;
    const char* text;
  } value_;
  detail::JsonRef<detail::JsonShared> shared_;
};

// A map from text to values, in the order in which its members were added. Asking nothing is like asking an
// empty one, but the two differ: a record made from nothing has no defaults.
class JsonDictionary {
 public:
  struct Member {
    std::string_view key;
    JsonObject value;
  };
  class Iterator {
   public:
    Iterator(const detail::JsonNode* node, std::size_t at) : node_(node), at_(at) {}
    Member operator*() const;
    Iterator& operator++() {
      ++at_;
      return *this;
    }
    friend bool operator==(const Iterator&, const Iterator&) = default;

   private:
    const detail::JsonNode* node_;
    std::size_t at_;
  };

  JsonDictionary() = default;
  JsonDictionary(std::nullptr_t) {}
  static JsonDictionary Of(std::initializer_list<std::pair<std::string_view, JsonObject>> members);
  operator JsonObject() const;

  bool IsNothing() const { return !shared_; }
  std::size_t Count() const;
  bool ContainsKey(std::string_view key) const { return Find(key) != nullptr; }
  // The member itself, null when there is none; valid until the dictionary changes.
  const JsonObject* Find(std::string_view key) const;
  // For keys that must be there: throws when one is not.
  JsonObject At(std::string_view key) const;
  JsonObject GetObject(std::string_view key) const;
  // The default for a missing or null member, with a warning.
  template <std::same_as<bool> Truth>
  bool GetValue(std::string_view key, Truth defaultValue) const {
    const JsonObject* member = FindValid(key);
    return member ? member->As<bool>() : defaultValue;
  }
  template <JsonInteger Integer>
  std::int64_t GetValue(std::string_view key, Integer defaultValue) const {
    const JsonObject* member = FindValid(key);
    return member ? member->As<std::int64_t>() : defaultValue;
  }
  std::string GetValue(std::string_view key, std::string_view defaultValue) const {
    const JsonObject* member = FindValid(key);
    return member ? member->ToString() : std::string(defaultValue);
  }
  // Null when the key is missing or its value is null; that is worth a warning.
  const JsonObject* FindValid(std::string_view key) const;

  // Keeps the first value of a key and warns about a second one.
  void AddObject(std::string_view key, JsonObject value);
  void Set(std::string_view key, JsonObject value);

  Iterator begin() const { return {Node(), 0}; }
  Iterator end() const { return {Node(), Count()}; }

 private:
  friend class JsonObject;
  explicit JsonDictionary(detail::JsonRef<detail::JsonShared> shared) : shared_(std::move(shared)) {}
  detail::JsonNode* Node() const;
  detail::JsonRef<detail::JsonShared> shared_;
};

// A list of values. Nothing and an empty list differ here too.
class JsonCollection {
 public:
  JsonCollection() = default;
  JsonCollection(std::nullptr_t) {}
  static JsonCollection Of(std::vector<JsonObject> elements);
  operator JsonObject() const;

  bool IsNothing() const { return !shared_; }
  std::size_t Count() const { return end() - begin(); }
  JsonObject At(std::size_t position) const;  // throws outside the list
  void AddObject(JsonObject value);

  const JsonObject* begin() const;
  const JsonObject* end() const;

 private:
  friend class JsonObject;
  explicit JsonCollection(detail::JsonRef<detail::JsonShared> shared) : shared_(std::move(shared)) {}
  detail::JsonNode* Node() const;
  detail::JsonRef<detail::JsonShared> shared_;
};

class Json {
 public:
  // Nothing for what is no JSON text, and for the text "null".
  static JsonObject Deserialize(std::string_view text);
  static std::string Serialize(const JsonObject& value);
  // These two write every member as a text, whatever it holds: stored settings are read back that way.
  static std::string Serialize(const JsonDictionary& dictionary);
  static std::string Serialize(const JsonCollection& collection);
};

}  // namespace Korvath
