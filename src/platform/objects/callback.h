#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <typeinfo>
#include <utility>
#include <vector>

#include "platform/objects/living.h"

namespace platform {

template <class Signature>
class Callback;

// A function with an owner: once the owner is gone, calling it does nothing. That is what makes `[this]`
// safe. It cannot be made from a bare lambda.
template <class Result, class... Args>
class Callback<Result(Args...)> {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class Function>
  Callback(const Living* owner, Function function)
      : call_(std::make_shared<Call>(Call{owner->Life(), owner, std::move(function)})) {}

  template <class Function>
  requires std::is_invocable_v<Function, Args...> Callback(Function) {
    static_assert(!std::is_invocable_v<Function, Args...>,
                  "A callback needs an owner, with which it ends: write {this, [this] { … }}.");
  }

  // For the rare one that must run after its screen is gone. It captures values only.
  template <class Function>
  static Callback Outliving(Function function) {
    Callback callback;
    callback.call_ = std::make_shared<Call>(Call{{}, nullptr, std::move(function)});
    return callback;
  }

  // Whether calling it would run anything.
  explicit operator bool() const { return call_ && (!call_->owner || call_->life.IsAlive()); }
  // For whoever reports what it throws; nothing for one without an owner that lives.
  const std::type_info* OwnerClass() const {
    return call_ && call_->owner && call_->life.IsAlive() ? &typeid(*call_->owner) : nullptr;
  }

  Result operator()(Args... args) const {
    if (!*this) return Result();
    const std::shared_ptr<Call> keep = call_;  // the function may replace this callback
    return keep->function(std::forward<Args>(args)...);
  }

 private:
  struct Call {
    LifeTag life;
    const Living* owner;  // none: it outlives everybody
    std::function<Result(Args...)> function;
  };
  std::shared_ptr<Call> call_;
};

// Names one subscription, for its removal.
class Token {
 public:
  Token() = default;
  explicit Token(std::uint64_t id) : id_(id) {}
  std::uint64_t Id() const { return id_; }
  explicit operator bool() const { return id_ != 0; }
  friend bool operator==(Token, Token) = default;

 private:
  std::uint64_t id_ = 0;
};

namespace detail {
std::uint64_t NextToken();
void ReportListenerException(const std::type_info* owner);
}  // namespace detail

// A list of callbacks, called in the order of subscription. It may change, or be destroyed, while it runs:
// a call walks the list as it was, and skips what has been removed since.
template <class... Args>
class Event {
 public:
  // For what is called in every frame: a listener that goes on failing is reported the first time only.
  bool reportsOnce = false;

  Event() : entries_(std::make_shared<Entries>()) {}
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;
  ~Event() { RemoveAll(); }

  template <class Function>
  Token Add(const Living* owner, Function function) {
    return Add(Callback<void(Args...)>(owner, std::move(function)));
  }
  Token Add(Callback<void(Args...)> callback) { return Insert(std::move(callback), false); }
  // Hears the next call only.
  template <class Function>
  Token Once(const Living* owner, Function function) {
    return Insert(Callback<void(Args...)>(owner, std::move(function)), true);
  }
  void Remove(Token token) {
    std::erase_if(*entries_, [&](const EntryPtr& entry) {
      if (entry->token != token) return false;
      entry->removed = true;
      return true;
    });
  }
  void RemoveAll() {
    for (const EntryPtr& entry : *entries_) entry->removed = true;
    entries_->clear();
  }
  std::size_t Count() const {
    return std::count_if(entries_->begin(), entries_->end(),
                         [](const EntryPtr& entry) { return static_cast<bool>(entry->callback); });
  }

  // What a listener throws ends that listener's turn alone.
  void operator()(Args... args) const {
    if (entries_->empty()) return;
    std::erase_if(*entries_, [](const EntryPtr& entry) { return !entry->callback; });
    const Entries now = *entries_;
    const std::shared_ptr<Entries> keep = entries_;
    for (const EntryPtr& entry : now) {
      if (entry->removed) continue;
      if (entry->once) {
        entry->removed = true;
        std::erase(*keep, entry);
      }
      const std::type_info* owner = entry->callback.OwnerClass();
      try {
        entry->callback(args...);
      } catch (...) {
        if (reportsOnce && std::exchange(entry->hasFailed, true)) continue;
        detail::ReportListenerException(owner);
      }
    }
  }

 private:
  struct Entry {
    Token token;
    Callback<void(Args...)> callback;
    bool once;
    bool removed = false;
    bool hasFailed = false;
  };
  using EntryPtr = std::shared_ptr<Entry>;
  using Entries = std::vector<EntryPtr>;

  Token Insert(Callback<void(Args...)> callback, bool once) {
    const Token token(detail::NextToken());
    entries_->push_back(std::make_shared<Entry>(Entry{token, std::move(callback), once}));
    return token;
  }

  std::shared_ptr<Entries> entries_;
};

extern template class Event<>;  // nearly every file has some

}  // namespace platform
