#include "platform/objects/scene_fields.h"

#include <map>

#include "platform/drawing/look.h"
#include "platform/drawing/text_layout.h"
#include "platform/log.h"
#include "platform/objects/object_builder.h"
#include "platform/system/content.h"

namespace platform {

Component* TemplateBase::CreateComponent(Object* parent) const {
  Component* component = nullptr;
  ObjectBuilder::CreateFromTemplate(*this, parent, &component);
  return component;
}

Object& TemplateBase::CreatePlace(Object& parent) const {
  return Object::Make(name_, &parent);
}

Component* TemplateBase::FillComponent(Object& place) const {
  return ObjectBuilder::FillPlace(*this, place);
}

Ref<Object> Template<Object>::Create(Object* parent) const {
  return ObjectBuilder::CreateFromTemplate(*this, parent, nullptr);
}

Template<Object> Template<Object>::Read(std::string name, std::string_view layout) {
  // Objects keep pointing into their layout, so it stays.
  static std::map<std::string, LayoutNode, std::less<>> layouts;
  auto known = layouts.find(layout);
  if (known == layouts.end()) {
    known = layouts.emplace(layout, LayoutNode()).first;
    if (!ParseLayout(layout, known->second)) log::Warning("template " + name + ": no JSON");
  }
  Template result;
  result.made_ = known->second.kind == LayoutNode::Kind::Object;
  result.name_ = std::move(name);
  result.layout_.Add(&known->second);
  return result;
}

}  // namespace platform

namespace platform::detail {

Object* FieldObject(std::string_view name) {
  return ObjectBuilder::PlainFieldObject(name);
}
Component* FieldComponent(std::string_view name, const ComponentClass& type) {
  return ObjectBuilder::FieldComponent(name, type);
}

Component* NeighbourComponent(const ComponentClass& type) {
  ObjectBuilder::Frame& frame = ObjectBuilder::Current();
  if (Component* there = ObjectBuilder::Find(*frame.object, type)) return there;
  return &ObjectBuilder::Build(*frame.object, type, {});
}

Component* AboveComponent(const ComponentClass& type) {
  for (const Object* at = ObjectBuilder::Current().object; at; at = at->Parent()) {
    if (Component* found = ObjectBuilder::Find(*at, type)) return found;
  }
  return nullptr;
}

TemplateBase FieldTemplate(std::string_view name, const ComponentClass* type) {
  return ObjectBuilder::FieldTemplate(name, type);
}

std::size_t FieldCount(std::string_view name, std::size_t otherwise) {
  return ObjectBuilder::FieldLayout(name).Count(otherwise);
}

std::string ElementName(std::string_view list, std::size_t index) {
  return std::string(list) + "[" + std::to_string(index) + "]";
}

struct RecordScope::State {
  ObjectBuilder::Frame frame;
  ObjectBuilder::Scope scope{frame};
};

RecordScope::RecordScope(std::string_view list, std::size_t index) {
  const std::string name = ElementName(list, index);
  const LayoutView layout = ObjectBuilder::FieldLayout(name);
  state_.reset(new State{{ObjectBuilder::Current().object, layout, nullptr, {}, name}});
}

RecordScope::~RecordScope() {
  ObjectBuilder::Frame& outer = *state_->frame.outer;
  std::move(state_->frame.nested.begin(), state_->frame.nested.end(), std::back_inserter(outer.nested));
}

const LayoutNode* FieldValue(std::string_view name) {
  // An element of a list is what stands there; a member is asked for by name, which the strongest layer wins.
  const LayoutNode* node = nullptr;
  if (name.ends_with(']')) {
    const LayoutView layout = ObjectBuilder::FieldLayout(name);
    if (!layout.IsEmpty()) node = *layout.begin();
  } else {
    node = ObjectBuilder::Current().layout.Find(name);
  }
  return node && node->kind != LayoutNode::Kind::Null ? node : nullptr;
}

void RefuseValue(std::string_view name, const std::runtime_error& error) {
  std::string path(name);
  const LayoutNode* node = FieldValue(name);
  const std::string origin = node && *node->origin ? " (" + std::string(node->origin) + ")" : "";
  for (const Object* at = ObjectBuilder::Current().object; at; at = at->Parent())
    path = at->name + "." + path;
  throw std::runtime_error(path + ": " + error.what() + origin);
}

namespace {

constexpr std::string_view kLook = "look/";  // its pictures know their edges

[[noreturn]] void Refuse(const char* wanted) {
  throw std::runtime_error(std::string("expected ") + wanted);
}

template <std::size_t N>
std::array<float, N> Numbers(const LayoutNode& node, const char* wanted) {
  std::array<float, N> numbers{};
  if (node.kind != LayoutNode::Kind::List || node.items.size() > N) Refuse(wanted);
  for (std::size_t i = 0; i < node.items.size(); ++i) {
    if (node.items[i].kind != LayoutNode::Kind::Number) Refuse(wanted);
    numbers[i] = static_cast<float>(node.items[i].number);
  }
  return numbers;
}

}  // namespace

void Read(const LayoutNode& node, std::string& value) {
  if (node.kind != LayoutNode::Kind::Text) Refuse("a text");
  value = node.text;
}

void Read(const LayoutNode& node, bool& value) {
  if (node.kind != LayoutNode::Kind::Truth) Refuse("true or false");
  value = node.number != 0;
}

void Read(const LayoutNode& node, double& value) {
  if (node.kind != LayoutNode::Kind::Number) Refuse("a number");
  value = node.number;
}

void Read(const LayoutNode& node, Vec2& value) {
  const auto numbers = Numbers<2>(node, "two numbers");
  value = {numbers[0], numbers[1]};
}

void Read(const LayoutNode& node, Vec3& value) {
  const auto numbers = Numbers<3>(node, "three numbers");
  value = {numbers[0], numbers[1], numbers[2]};
}

void Read(const LayoutNode& node, Rect& value) {
  const auto numbers = Numbers<4>(node, "four numbers");
  value = {numbers[0], numbers[1], numbers[2], numbers[3]};
}

void Read(const LayoutNode& node, Color& value) {
  std::optional<Color> color = look::NamedColor(node.text);
  if (!color) color = ParseColor(node.text);
  if (!color) Refuse("a color");
  value = *color;
}

void Read(const LayoutNode& node, SpritePtr& value) {
  if (node.kind != LayoutNode::Kind::Text) Refuse("the name of a picture");
  value =
      node.text.starts_with(kLook) ? look::Named(node.text.substr(kLook.size())) : Content::Sprite(node.text);
  if (!value) value = look::Get(look::Part::Missing);
}

void Read(const LayoutNode& node, PicturePtr& value) {
  SpritePtr sprite;
  Read(node, sprite);
  value = sprite->Texture();
}

void Read(const LayoutNode& node, MaterialPtr& value) {
  value = Material::Named(node.text);
  if (!value) Refuse("a material");
}

std::size_t ReadWord(const LayoutNode& node, std::span<const std::string_view> words) {
  const auto found = std::find(words.begin(), words.end(), node.text);
  if (node.kind == LayoutNode::Kind::Text && found != words.end()) return found - words.begin();
  std::string all;
  for (std::string_view word : words) (all += all.empty() ? "" : ", ") += word;
  throw std::runtime_error("\"" + node.text + "\" is none of " + all);
}

bool IsLaidOut() {
  return !ObjectBuilder::Current().layout.IsEmpty();
}

}  // namespace platform::detail
