#pragma once
#include <concepts>
#include <cstdint>
#include <type_traits>

#include "platform/objects/object.h"
#include "platform/objects/scene_fields.h"
#include "platform/objects/step.h"

namespace platform {

// What a component is to those that draw and arrange; asking this is cheaper than asking for its class.
enum class Role : std::uint8_t { Other, Graphic, Renderer, Canvas, CanvasGroup, Mask, TextEffect, Arranger };

// Does one thing for the object it stands on. Its fields make their objects while it is made:
//   Ref<ui::Text> nameText = scene["nameText"];
class Component : public Living {
 public:
  Object& object;
  const Role role;

  // In this order. Never call a virtual operation from a constructor: that is what OnCreated is for.
  virtual void OnCreated() {}  // inside the call that made the object, when its whole tree is there
  virtual void OnStarted() {}  // before its first frame
  virtual void OnFixedUpdate() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnDestroyed() {}
  // The object appeared or disappeared, itself or with what it stands in.
  virtual void OnShown() {}
  virtual void OnHidden() {}
  // The program went to the background, or came back.
  virtual void OnPaused(bool paused) {}
  // This one was made as a copy of a living object: take over what that one shows.
  virtual void OnCopied(const Component& from) {}

  // The room it wants where no layout gives it any.
  virtual Vec2 PlainSize() const { return {}; }
  // True for those that place their object's children themselves.
  virtual bool ArrangesChildren() const { return false; }

  // A switched-off component gets no updates.
  bool IsEnabled() const { return enabled_; }
  void SetEnabled(bool enabled) { enabled_ = enabled; }
  bool IsUpdated() const { return enabled_ && IsAlive() && object.IsShown(); }

  template <class T>
  Ref<T> Get() const {
    return object.Get<T>();
  }

  // Runs the step at once up to its first wait. It ends when this is destroyed or hidden.
  StepHandle StartStep(Step step) { return Start(this, std::move(step)); }
  void StopSteps() { Steps::StopAll(this); }

 protected:
  explicit Component(Role role = Role::Other);
  ~Component() override;

  // What the scene gives to the fields; good only while the component is made.
  static constexpr SceneFields scene{};

 private:
  friend class Object;
  friend class ObjectBuilder;
  const ComponentClass* type_ = nullptr;
  bool enabled_ = true;
};

// Everything alive, in the order of its making; hidden ones too.
const std::vector<Component*>& AllComponents();

template <class T>
std::vector<Ref<T>> All() {
  std::vector<Ref<T>> found;
  for (Component* component : AllComponents()) {
    if (!component->IsAlive()) continue;
    if (T* match = dynamic_cast<T*>(component)) found.emplace_back(match, component->Life());
  }
  return found;
}

template <class T>
Ref<T> FindAnywhere() {
  for (Component* component : AllComponents()) {
    if (!component->IsAlive()) continue;
    if (T* match = dynamic_cast<T*>(component)) return Ref<T>(match, component->Life());
  }
  return nullptr;
}

namespace detail {

std::string ClassName(const std::type_info& type);
const ComponentClass& Describe(const std::type_info& type, const ComponentTraits& traits);  // for good

// A hook that a class hides from us is one that it has.
#define PLATFORM_HAS_OWN(hook)                                              \
  [] {                                                                      \
    if constexpr (requires { &T::hook; }) {                                 \
      return !std::same_as<decltype(&T::hook), decltype(&Component::hook)>; \
    } else {                                                                \
      return true;                                                          \
    }                                                                       \
  }()

template <class T>
constexpr ComponentTraits TraitsOf() {
  Component* (*make)() = nullptr;
  if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
    make = []() -> Component* { return new T; };
  }
  return {make,
          [](Component& component) { return dynamic_cast<T*>(&component) != nullptr; },
          PLATFORM_HAS_OWN(OnStarted),
          PLATFORM_HAS_OWN(OnUpdate),
          PLATFORM_HAS_OWN(OnLateUpdate),
          PLATFORM_HAS_OWN(OnFixedUpdate)};
}

#undef PLATFORM_HAS_OWN

}  // namespace detail

template <class T>
const ComponentClass& ClassOf() {
  static_assert(std::is_base_of_v<Component, T>, "only components stand on objects");
  static constexpr ComponentTraits traits = detail::TraitsOf<T>();
  static const ComponentClass& type = detail::Describe(typeid(T), traits);
  return type;
}

template <class T>
Ref<T> Object::Get() const {
  for (Component* component : components_) {
    if (T* match = dynamic_cast<T*>(component)) return Ref<T>(match, component->Life());
  }
  return nullptr;
}

template <class T>
Ref<T> Object::GetBelow(bool hiddenToo) const {
  if (!hiddenToo && !shown_) return nullptr;
  if (Ref<T> here = Get<T>()) return here;
  for (const Object* child : children_) {
    if (Ref<T> found = child->GetBelow<T>(hiddenToo)) return found;
  }
  return nullptr;
}

template <class T>
std::vector<Ref<T>> Object::AllBelow(bool hiddenToo) const {
  std::vector<Ref<T>> found;
  if (!hiddenToo && !shown_) return found;
  for (Component* component : components_) {
    if (T* match = dynamic_cast<T*>(component)) found.emplace_back(match, component->Life());
  }
  for (const Object* child : children_) {
    for (Ref<T>& inner : child->AllBelow<T>(hiddenToo)) found.push_back(std::move(inner));
  }
  return found;
}

template <class T>
Ref<T> Object::GetAbove() const {
  for (const Object* at = this; at; at = at->parent_) {
    if (Ref<T> found = at->Get<T>()) return found;
  }
  return nullptr;
}

}  // namespace platform
