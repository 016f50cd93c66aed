#pragma once
#include <bit>
#include <memory>

#include "core/model.h"
#include "platform/text.h"

namespace Korvath {

enum class FieldKind { I64, I32, Text, Truth, Record, List };

// One field of a record, the key it is read from, and what it holds without that key.
struct FieldRow {
  FieldKind kind;
  const char* key;
  const char* text = "";
  i64 number = 0;
  Missing missing = Missing::Nothing;
  std::ptrdiff_t place = 0;
  // What the field holds: "record" for one, the length of a list, else "nothing".
  std::string (*show)(const void* field) = nullptr;
};

template <class T>
std::string ShowField(const void* field) {
  const T& value = *static_cast<const T*>(field);
  if constexpr (std::is_arithmetic_v<T>) {
    return platform::ToText(i64{value});
  } else if constexpr (std::is_same_v<T, std::string>) {
    return value;
  } else if constexpr (requires { value.size(); }) {
    return value ? platform::ToText(i64(value.size())) : "nothing";
  } else {
    return value ? "record" : "nothing";
  }
}

class FieldRows {
 public:
  using Make = std::shared_ptr<void> (*)(const JsonDictionary& from);
  explicit FieldRows(Make make) : make_(make) {}
  void Add(const FieldRow& row);
  // Tries every row with its own key alone, and then the record with every key holding the wrong kind.
  void Check() const;

 private:
  std::string Read(const FieldRow& row, const JsonDictionary& from) const;
  Make make_;
  std::vector<FieldRow> rows_;
};

// The fields of a record in one table:
//
//   Fields<Mail>()(&Mail::mailId, "mail_id")(&Mail::opened, "opened", true).Check();
//
// Such tables are long. They compile quickly as long as little here depends on the record.
template <class R>
class Fields : public FieldRows {
 public:
  Fields()
      : FieldRows(
            [](const JsonDictionary& from) { return std::shared_ptr<void>(std::make_shared<R>(from)); }) {}

  [[gnu::noinline]] Fields& operator()(i64 R::*field, const char* key, i64 otherwise = 0) {
    return Add(field, {.kind = FieldKind::I64, .key = key, .number = otherwise});
  }
  [[gnu::noinline]] Fields& operator()(i32 R::*field, const char* key, i32 otherwise = 0) {
    return Add(field, {.kind = FieldKind::I32, .key = key, .number = otherwise});
  }
  [[gnu::noinline]] Fields& operator()(bool R::*field, const char* key, bool otherwise = false) {
    return Add(field, {.kind = FieldKind::Truth, .key = key, .number = otherwise});
  }
  [[gnu::noinline]] Fields& operator()(std::string R::*field, const char* key, const char* otherwise = "") {
    return Add(field, {.kind = FieldKind::Text, .key = key, .text = otherwise});
  }
  template <class T, class C>
  [[gnu::noinline]] Fields& operator()(Shared<T> C::*field, const char* key) {
    return Add<Shared<T>>(field, {.kind = FieldKind::Record, .key = key});
  }
  template <class T, class C>
  [[gnu::noinline]] Fields& operator()(List<T> C::*field, const char* key,
                                       Missing otherwise = Missing::Nothing) {
    return Add<List<T>>(field, {.kind = FieldKind::List, .key = key, .missing = otherwise});
  }

 private:
  template <class T>
  Fields& Add(T R::*field, FieldRow row) {
    row.place = std::bit_cast<std::ptrdiff_t>(field);
    row.show = &ShowField<T>;
    FieldRows::Add(row);
    return *this;
  }
};

}  // namespace Korvath
