#pragma once
#include <cstdint>
#include <stdexcept>
#include <string>
#include <typeinfo>
#include <utility>

namespace platform {

// Thrown when a reference to something that is gone, or never was, is used.
class MissingReference : public std::runtime_error {
 public:
  explicit MissingReference(const std::type_info& type);
};

// Remembers whether a thing still lives, for as long as anybody asks.
class LifeTag {
 public:
  LifeTag() = default;
  LifeTag(const LifeTag& other) : node_(other.node_) {
    if (node_) ++node_->uses;
  }
  LifeTag(LifeTag&& other) noexcept : node_(std::exchange(other.node_, nullptr)) {}
  LifeTag& operator=(LifeTag other) noexcept {
    std::swap(node_, other.node_);
    return *this;
  }
  ~LifeTag() {
    if (node_ && --node_->uses == 0) delete node_;
  }
  static LifeTag Begin() {
    LifeTag tag;
    tag.node_ = new Node;
    return tag;
  }
  bool IsAlive() const { return node_ && node_->alive; }
  // Destroyed things keep their memory until the frame ends.
  bool IsThere() const { return node_ && node_->there; }
  void End() {
    if (!node_ || !node_->alive) return;
    node_->alive = false;
    ++deaths_;
  }
  void Vanish() {
    End();
    if (node_) node_->there = false;
  }
  // Rises with every life that ends, so that whoever works for many owners looks after them only then.
  static std::uint64_t Deaths() { return deaths_; }

 private:
  struct Node {
    std::uint32_t uses = 1;
    bool alive = true;
    bool there = true;
  };
  inline static std::uint64_t deaths_ = 0;
  Node* node_ = nullptr;
};

// Base of everything that can own a callback, a step or a tween: objects, components, services.
class Living {
 public:
  Living() : life_(LifeTag::Begin()) {}
  Living(const Living&) = delete;
  Living& operator=(const Living&) = delete;
  virtual ~Living() { life_.Vanish(); }

  bool IsAlive() const { return life_.IsAlive(); }
  const LifeTag& Life() const { return life_; }

 protected:
  // From here on every Ref to this reads as nothing, though the memory may stay until the frame ends.
  void EndLife() { life_.End(); }

 private:
  LifeTag life_;
};

// Points at a living thing and reads as nothing once that is destroyed. Using nothing throws; but what was
// destroyed in this frame can still be used, so that a handler that removed its own screen can finish.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target_(target) {
    if (target) life_ = target->Life();
  }
  // For interfaces, which are no Living themselves.
  Ref(T* target, const LifeTag& life) : target_(target), life_(life) {}
  template <class U>
  requires(!std::is_same_v<U, T> && std::is_convertible_v<U*, T*>) Ref(const Ref<U>& other)
      : target_(other.Get()), life_(other.Life()) {}

  T* Get() const { return life_.IsAlive() ? target_ : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (target_ && life_.IsThere()) return *target_;
    throw MissingReference(typeid(T));
  }
  template <class U>
  Ref<U> As() const {
    U* target = dynamic_cast<U*>(Get());
    return target ? Ref<U>(target, life_) : Ref<U>();
  }
  const LifeTag& Life() const { return life_; }

  // Two that read as nothing are equal.
  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, std::nullptr_t) { return a.Get() == nullptr; }

 private:
  T* target_ = nullptr;
  LifeTag life_;
};

}  // namespace platform
