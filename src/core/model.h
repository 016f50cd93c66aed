#pragma once
#include "core/json.h"
#include "core/shared.h"
#include "platform/system/date_time.h"

namespace Korvath {

using i32 = std::int32_t;
using i64 = std::int64_t;

// When a member becomes a nested record. What is let through and is no map gives a record of zeros.
enum class When { NotNull, Present, Object };
// What a list member that is missing or no list becomes; `Empty` is nothing in a record made from nothing.
enum class Missing { Nothing, Empty, AlwaysEmpty };

// Reads the members of one map into the fields of a record. Reading from nothing gives zero, never a default.
class Reader {
 public:
  explicit Reader(const JsonDictionary& from) : from_(from.IsNothing() ? nullptr : &from) {}
  // It ends with the making of a record: a copy has nothing to read.
  Reader(const Reader&) : from_(nullptr) {}
  Reader& operator=(const Reader&) { return *this; }

  bool IsNothing() const { return !from_; }

  // Missing and null give the default, with a warning.
  i64 I64(std::string_view key, i64 otherwise = 0) const;
  i32 I32(std::string_view key, i32 otherwise = 0) const;  // the low half of a number that is too large
  std::string Str(std::string_view key, std::string_view otherwise = {}) const;
  bool Flag(std::string_view key, bool otherwise = false) const;
  bool IsOneInt(std::string_view key, i64 otherwise = 0) const { return I64(key, otherwise) == 1; }
  bool NotZero(std::string_view key, i64 otherwise = 0) const { return I64(key, otherwise) != 0; }
  template <class E>
  E Enum(std::string_view key, E otherwise = E()) const {
    return static_cast<E>(I32(key, static_cast<i32>(otherwise)));
  }
  // The time of binding stands for a missing date and for one that is none.
  platform::DateTime Time(std::string_view key) const;

  // Null gives zero, and so does a number that does not fit; only a missing key gives the default.
  template <class T>
  T Conv(std::string_view key, T otherwise = T()) const {
    const JsonObject* member = Find(key);
    return member ? Convert<T>(*member) : from_ ? otherwise : T();
  }
  // True for 1 and "1" alone: the text of the truth value is "True".
  bool IsOneText(std::string_view key) const { return Conv<std::string>(key) == "1"; }
  // Throws when the key is missing.
  template <class T>
  T Req(std::string_view key) const {
    return from_ ? Convert<T>(from_->At(key)) : T();
  }
  JsonObject Object(std::string_view key) const;

  template <class T>
  Shared<T> Rec(std::string_view key, When gate = When::NotNull) const {
    return IsOpen(key, gate) ? New<T>(Object(key).Dictionary()) : nullptr;
  }
  // A nested record that reads the same map.
  template <class T>
  Shared<T> Self(bool wanted) const {
    return wanted && from_ ? New<T>(*from_) : nullptr;
  }
  template <class T>
  List<T> Recs(std::string_view key, Missing missing = Missing::Nothing) const {
    return Fill<T>(key, missing, &Make<T>);
  }
  // The same without the elements that are no maps.
  template <class T>
  List<T> RecsOfMaps(std::string_view key, Missing missing = Missing::Nothing) const {
    return Fill<T>(key, missing, &Make<T>, true);
  }
  // Numbers or texts.
  template <class T>
  List<T> Items(std::string_view key, Missing missing = Missing::Nothing) const {
    return Fill<T>(key, missing, &Convert<T>);
  }

 private:
  template <class T>
  static T Convert(const JsonObject& value) {
    if constexpr (std::is_same_v<T, std::string>) {
      return value.ToString();
    } else {
      return value.As<T>();
    }
  }
  template <class T>
  static Shared<T> Make(const JsonObject& value) {
    return New<T>(value.Dictionary());
  }
  template <class T>
  List<T> Fill(std::string_view key, Missing missing, typename List<T>::Item (*make)(const JsonObject&),
               bool mapsOnly = false) const {
    const JsonObject member = Object(key);
    const JsonCollection elements = member.Collection();
    if (elements.IsNothing()) {
      if (!member.IsNothing()) WarnOfKind(key);
      const bool empty = missing == Missing::AlwaysEmpty || (missing == Missing::Empty && from_);
      return empty ? List<T>::Of() : nullptr;
    }
    List<T> list = List<T>::Of();
    list->reserve(elements.Count());
    for (const JsonObject& element : elements) {
      if (mapsOnly && !element.IsDictionary()) {
        WarnOfKind(key);
      } else {
        list->push_back(make(element));
      }
    }
    return list;
  }
  const JsonObject* Find(std::string_view key) const { return from_ ? from_->Find(key) : nullptr; }
  bool IsOpen(std::string_view key, When gate) const;
  static void WarnOfKind(std::string_view key);

  const JsonDictionary* from_;
};

// Base of the records that answers become. A field reads its member where it is declared:
//
//   struct Mail : Model {
//     struct Sender : Model {
//       using Model::Model;
//       std::string name = in.Str("name");
//     };
//
//     explicit Mail(const JsonDictionary& from = {});
//     i64 mailId = in.I64("mail_id");
//     Shared<Sender> sender = in.Rec<Sender>("sender");
//   };
//
// The constructor stands in the .cpp, so that all this reading is compiled once, and has what steps follow
// it. `in` reads only while the record is made; a later update makes a Reader of its own.
class Model {
 public:
  explicit Model(const JsonDictionary& from = {}) : in(from) {}

 protected:
  Reader in;
};

// For updates: a part that the new answer leaves out stays.
template <class T>
void KeepMissing(T& now, const T& before) {
  if (!now) now = before;
}

struct ModelHelper {
  // The records of an answer that is a list. Nothing gives an empty one.
  template <class T>
  static List<T> GetList(const JsonCollection& elements) {
    const auto list = List<T>::Of();
    list->reserve(elements.Count());
    for (const JsonObject& element : elements) list->push_back(New<T>(element.Dictionary()));
    return list;
  }
};

}  // namespace Korvath
