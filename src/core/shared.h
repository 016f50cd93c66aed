#pragma once
#include <algorithm>
#include <iterator>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "platform/objects/living.h"

namespace Korvath {

// A record that several holders share, or nothing. Using nothing throws.
template <class T>
class Shared {
 public:
  Shared() = default;
  Shared(std::nullptr_t) {}
  explicit Shared(std::shared_ptr<T> target) : target_(std::move(target)) {}
  template <class U>
  Shared(const Shared<U>& other) : target_(other.Pointer()) {}

  explicit operator bool() const { return target_ != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!target_) throw platform::MissingReference(typeid(T));
    return *target_;
  }
  const std::shared_ptr<T>& Pointer() const { return target_; }

  // The same record, not an equal one.
  friend bool operator==(const Shared&, const Shared&) = default;

 private:
  std::shared_ptr<T> target_;
};

// Never inlined: the constructors of records are long, and some make records of their own kind.
template <class T, class... Arguments>
[[gnu::noinline]] Shared<T> New(Arguments&&... arguments) {
  return Shared<T>(std::make_shared<T>(std::forward<Arguments>(arguments)...));
}

// A list that several holders share, or nothing; records in it are shared themselves. Nothing differs from an
// empty list, though both are walked zero times. What a vector can do, `list->` does, and throws on nothing.
template <class T>
class List {
 public:
  using Item = std::conditional_t<std::is_class_v<T> && !std::is_same_v<T, std::string>, Shared<T>, T>;

  List() = default;
  List(std::nullptr_t) {}
  static List Of(std::vector<Item> items = {}) {
    List list;
    list.items_ = std::make_shared<std::vector<Item>>(std::move(items));
    return list;
  }

  explicit operator bool() const { return items_ != nullptr; }
  std::vector<Item>* operator->() const { return &**this; }
  std::vector<Item>& operator*() const {
    if (!items_) throw platform::MissingReference(typeid(List));
    return *items_;
  }
  Item* begin() const { return items_ ? items_->data() : nullptr; }
  Item* end() const { return items_ ? items_->data() + items_->size() : nullptr; }
  std::size_t size() const { return items_ ? items_->size() : 0; }
  bool empty() const { return size() == 0; }
  Item& operator[](std::size_t position) const { return (**this).at(position); }
  // A new list of the items that match, empty if this one is nothing.
  template <class Matches>
  List Where(Matches matches) const {
    const List found = Of();
    std::copy_if(begin(), end(), std::back_inserter(*found), matches);
    return found;
  }

  // The same list, not an equal one.
  friend bool operator==(const List&, const List&) = default;

 private:
  std::shared_ptr<std::vector<Item>> items_;
};

}  // namespace Korvath
