#pragma once
#include <array>
#include <cmath>
#include <cstdint>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "platform/objects/object.h"

namespace platform {

class Sprite;
class Picture;
class Material;
enum class FillFrom : std::uint8_t;
enum class ScreenFilter : std::uint8_t;
enum class TextAlign : std::uint8_t;

// Something that is copied as often as needed; reads as nothing when the layout leaves it out.
class TemplateBase {
 public:
  TemplateBase() = default;
  explicit operator bool() const { return made_; }
  // For long lists: where a copy will stand. Nothing is on it until `Fill`.
  Object& CreatePlace(Object& parent) const;

 protected:
  friend class ObjectBuilder;
  // Nothing when there is nothing to copy. Without a parent the copy stands in the template's owner.
  Component* CreateComponent(Object* parent) const;
  Component* FillComponent(Object& place) const;

  bool made_ = false;
  const ComponentClass* type_ = nullptr;
  std::string name_;
  LayoutView layout_;
  Ref<Object> home_;
};

template <class T>
class Template : public TemplateBase {
 public:
  Ref<T> Create(Object* parent = nullptr) const { return static_cast<T*>(CreateComponent(parent)); }
  Ref<T> Create(const Ref<Object>& parent) const { return Create(parent.Get()); }
  Ref<T> Fill(Object& place) const { return static_cast<T*>(FillComponent(place)); }
};

// A template of objects that need no component of their own.
template <>
class Template<Object> : public TemplateBase {
 public:
  // From a layout that stands in no file of this program.
  static Template Read(std::string name, std::string_view layout);
  Ref<Object> Create(Object* parent = nullptr) const;
};

// A small record in a layout's list: a key with its picture, a toggle with its tab. Its fields read as a
// component's do.
struct SceneRecord;

// An enumeration that layouts write as a word has its words here, in its own order.
template <class T>
inline constexpr std::array<std::string_view, 0> kWords{};
template <>
inline constexpr auto kWords<TextAlign> =
    std::to_array<std::string_view>({"upperLeft", "upperCenter", "upperRight", "middleLeft", "middleCenter",
                                     "middleRight", "lowerLeft", "lowerCenter", "lowerRight"});
template <>
inline constexpr auto kWords<FillFrom> = std::to_array<std::string_view>({"left", "right", "bottom", "top"});
template <>
inline constexpr auto kWords<ScreenFilter> = std::to_array<std::string_view>({"sepia", "grey", "blur"});

namespace detail {

// The reading itself, free of templates. All throw when no component is being made.
Object* FieldObject(std::string_view name);
Component* FieldComponent(std::string_view name, const ComponentClass& type);
Component* NeighbourComponent(const ComponentClass& type);
Component* AboveComponent(const ComponentClass& type);
TemplateBase FieldTemplate(std::string_view name, const ComponentClass* type);
std::size_t FieldCount(std::string_view name, std::size_t otherwise);
// The name of one element of a list.
std::string ElementName(std::string_view list, std::size_t index);
// Makes the fields of a record read from the list's element.
class RecordScope {
 public:
  RecordScope(std::string_view list, std::size_t index);
  ~RecordScope();
  RecordScope(const RecordScope&) = delete;

 private:
  struct State;
  std::unique_ptr<State> state_;
};

const LayoutNode* FieldValue(std::string_view name);
// Says in whose layout the wrong value stands.
[[noreturn]] void RefuseValue(std::string_view name, const std::runtime_error& error);
void Read(const LayoutNode& node, std::string& value);
void Read(const LayoutNode& node, bool& value);
void Read(const LayoutNode& node, double& value);
void Read(const LayoutNode& node, Vec2& value);
void Read(const LayoutNode& node, Vec3& value);
void Read(const LayoutNode& node, Rect& value);
void Read(const LayoutNode& node, Color& value);
void Read(const LayoutNode& node, std::shared_ptr<const Sprite>& value);
void Read(const LayoutNode& node, std::shared_ptr<Picture>& value);
void Read(const LayoutNode& node, std::shared_ptr<Material>& value);
// The place of a layout's word among those that are allowed.
std::size_t ReadWord(const LayoutNode& node, std::span<const std::string_view> words);
// Whether the layout says anything at all of the object whose component is being made.
bool IsLaidOut();
template <class Number>
requires((std::is_arithmetic_v<Number> && !std::is_same_v<Number, bool>) ||
         std::is_enum_v<Number>) void Read(const LayoutNode& node, Number& value) {
  if constexpr (std::size(kWords<Number>) > 0) {
    value = static_cast<Number>(ReadWord(node, kWords<Number>));
  } else {
    double number = 0;
    Read(node, number);
    if (!std::is_floating_point_v<Number> && !(std::abs(number) < 9e18))
      throw std::runtime_error("expected a smaller number");
    value = static_cast<Number>(
        static_cast<std::conditional_t<std::is_floating_point_v<Number>, double, std::int64_t>>(number));
  }
}

// For hand-written files that are no layouts. False when the member is not there.
template <class T>
bool Take(const LayoutNode& node, std::string_view name, T& value) {
  const LayoutNode& member = node[name];
  if (member.kind == LayoutNode::Kind::Null) return false;
  Read(member, value);
  return true;
}

template <class T>
struct FieldReader {
  static T Get(std::string_view name, T otherwise = {}) {
    // An object belongs to a field of that name in a neighbour of this component.
    if (const LayoutNode* node = FieldValue(name); node && node->kind != LayoutNode::Kind::Object) {
      try {
        Read(*node, otherwise);
      } catch (const std::runtime_error& error) {
        RefuseValue(name, error);
      }
    }
    return otherwise;
  }
  static T Element(std::string_view list, std::size_t index) {
    if constexpr (std::is_base_of_v<SceneRecord, T>) {
      RecordScope scope(list, index);
      return T();
    } else {
      return Get(ElementName(list, index));
    }
  }
};
template <class T>
struct FieldReader<Ref<T>> {
  static Ref<T> Get(std::string_view name) { return static_cast<T*>(FieldComponent(name, ClassOf<T>())); }
  static Ref<T> Element(std::string_view list, std::size_t index) { return Get(ElementName(list, index)); }
};
template <>
struct FieldReader<Ref<Object>> {
  static Ref<Object> Get(std::string_view name) { return FieldObject(name); }
  static Ref<Object> Element(std::string_view list, std::size_t index) {
    return Get(ElementName(list, index));
  }
};
template <class T>
struct FieldReader<Template<T>> {
  static Template<T> Get(std::string_view name) {
    Template<T> result;
    const ComponentClass* type = nullptr;
    if constexpr (!std::is_same_v<T, Object>) type = &ClassOf<T>();
    static_cast<TemplateBase&>(result) = FieldTemplate(name, type);
    return result;
  }
  static Template<T> Element(std::string_view list, std::size_t index) {
    return Get(ElementName(list, index));
  }
};
template <class T>
struct FieldReader<std::vector<T>> {
  static std::vector<T> Get(std::string_view name, std::size_t count = 0) {
    std::vector<T> list;
    count = FieldCount(name, count);
    for (std::size_t i = 0; i < count; ++i) list.push_back(FieldReader<T>::Element(name, i));
    return list;
  }
};
template <class T, std::size_t N>
struct FieldReader<std::array<T, N>> {
  static std::array<T, N> Get(std::string_view name) {
    if constexpr (std::is_base_of_v<SceneRecord, T>) {
      // Made where they stand: one made before its place is known would make objects that belong to nobody.
      return [&]<std::size_t... at>(std::index_sequence<at...>) {
        return std::array<T, N>{FieldReader<T>::Element(name, at)...};
      }
      (std::make_index_sequence<N>());
    } else {
      std::array<T, N> list;
      for (std::size_t i = 0; i < N; ++i) list[i] = FieldReader<T>::Element(name, i);
      return list;
    }
  }
};

}  // namespace detail

// One name in the scene. It becomes what the field is: a reference makes its object, a template remembers
// how, a plain value is read from the layout.
class SceneField {
 public:
  explicit SceneField(std::string_view name, bool optional = false) : name_(name), optional_(optional) {}
  template <class T>
  operator T() const {
    if (optional_ && !detail::FieldValue(name_)) return T();
    return detail::FieldReader<T>::Get(name_);
  }

 private:
  std::string_view name_;
  bool optional_;
};

// A component on the same object, made when it is not there yet.
class SceneNeighbour {
 public:
  template <class T>
  operator Ref<T>() const {
    return static_cast<T*>(detail::NeighbourComponent(ClassOf<T>()));
  }
};

// The nearest one that this is nested in; nothing when there is none.
class SceneAbove {
 public:
  template <class T>
  operator Ref<T>() const {
    return static_cast<T*>(detail::AboveComponent(ClassOf<T>()));
  }
};

class SceneFields {
 public:
  SceneField operator[](std::string_view name) const { return SceneField(name); }
  // A plain value with a default of its own.
  template <class T>
  T operator()(std::string_view name, T otherwise) const {
    return detail::FieldReader<T>::Get(name, std::move(otherwise));
  }
  std::string operator()(std::string_view name, const char* otherwise) const {
    return detail::FieldReader<std::string>::Get(name, otherwise);
  }
  // A list that has this many elements where no layout says otherwise.
  template <class T>
  std::vector<T> List(std::string_view name, std::size_t count) const {
    return detail::FieldReader<std::vector<T>>::Get(name, count);
  }
  // Nothing where no layout speaks of it.
  SceneField Optional(std::string_view name) const { return SceneField(name, true); }
  SceneNeighbour Neighbour() const { return {}; }
  SceneAbove Above() const { return {}; }
};

struct SceneRecord {
 protected:
  static constexpr SceneFields scene{};
};

}  // namespace platform
