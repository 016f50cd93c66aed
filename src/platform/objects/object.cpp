#include "platform/objects/object.h"

#include <charconv>
#include <cmath>
#include <numbers>

#include "platform/log.h"
#include "platform/objects/component.h"
#include "platform/objects/frame.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/step.h"

namespace platform {

namespace {

std::vector<Component*> components;
std::vector<Object*> destroyed;
std::vector<Object*> roots;
std::vector<Ref<Object>> unarranged;
std::size_t count = 0;

float Radians(float degrees) {
  return degrees * std::numbers::pi_v<float> / 180;
}

// The anchors that have a name, as x and y of the lower left and the upper right one.
struct NamedAnchor {
  std::string_view name;
  Rect anchors;
};
constexpr NamedAnchor kAnchors[] = {
    {"center", {0.5f, 0.5f, 0.5f, 0.5f}}, {"left", {0, 0.5f, 0, 0.5f}},
    {"right", {1, 0.5f, 1, 0.5f}},        {"top", {0.5f, 1, 0.5f, 1}},
    {"bottom", {0.5f, 0, 0.5f, 0}},       {"topLeft", {0, 1, 0, 1}},
    {"topRight", {1, 1, 1, 1}},           {"bottomLeft", {0, 0, 0, 0}},
    {"bottomRight", {1, 0, 1, 0}},        {"stretch", {0, 0, 1, 1}},
    {"stretchTop", {0, 1, 1, 1}},         {"stretchBottom", {0, 0, 1, 0}},
    {"stretchLeft", {0, 0, 0, 1}},        {"stretchRight", {1, 0, 1, 1}},
};

Rect ReadAnchors(const LayoutNode& node) {
  if (node.kind == LayoutNode::Kind::Text) {
    for (const NamedAnchor& known : kAnchors) {
      if (known.name == node.text) return known.anchors;
    }
    throw std::runtime_error("layout: there is no anchor \"" + node.text + "\"");
  }
  Rect anchors;
  detail::Read(node, anchors);
  return anchors;
}

}  // namespace

const std::vector<Component*>& AllComponents() {
  return components;
}

Component::Component(Role role) : object(*ObjectBuilder::Current().object), role(role) {
  object.components_.push_back(this);
  components.push_back(this);
}

Component::~Component() {
  std::erase(object.components_, this);
  if (IsAlive()) std::erase(components, this);  // a constructor that threw
}

namespace detail {

std::string ClassName(const std::type_info& type) {
  std::string name = log::TypeName(type);
  for (const std::string_view space : {"Korvath::", "Battle::", "Talk::", "Tutorial::", "Development::",
                                       "platform::", "ui::", "(anonymous namespace)::"}) {
    for (std::size_t at; (at = name.find(space)) != std::string::npos;) name.erase(at, space.size());
  }
  for (std::size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

const ComponentClass& Describe(const std::type_info& type, const ComponentTraits& traits) {
  return *new ComponentClass{traits, ClassName(type)};
}

}  // namespace detail

Object& Object::Make(std::string name, Object* parent, const LayoutView& layout) {
  Object* object = new Object;
  ++count;
  object->name = std::move(name);
  object->layout_ = layout;
  object->parent_ = parent;
  if (parent) {
    parent->children_.push_back(object);
    object->shown_ = parent->shown_;
    object->layer = parent->layer;
    object->placed_ = parent->PlacesNewcomers();
  } else {
    roots.push_back(object);
  }
  object->ReadPlacement();
  return *object;
}

Object::~Object() {
  --count;
  for (Component* component : std::vector<Component*>(components_)) delete component;
  for (Object* child : children_) delete child;
}

const std::vector<Object*>& Object::Roots() {
  return roots;
}

std::vector<Object*>& Object::Siblings() const {
  return parent_ ? parent_->children_ : roots;
}

std::size_t Object::Count() {
  return count;
}

Object& Object::ChildAt(std::size_t index) const {
  return *children_.at(index);
}

std::vector<Ref<Object>> Object::Children() const {
  return {children_.begin(), children_.end()};
}

Ref<Object> Object::Child(std::string_view wanted) const {
  for (Object* child : children_) {
    if (child->name == wanted) return child;
  }
  return nullptr;
}

Ref<Object> Object::Find(std::string_view path) const {
  const std::size_t dot = path.find('.');
  if (dot != std::string_view::npos) {
    const Ref<Object> first = Find(path.substr(0, dot));
    return first ? first->Find(path.substr(dot + 1)) : first;
  }
  std::vector<const Object*> level{this};
  while (!level.empty()) {
    std::vector<const Object*> next;
    for (const Object* object : level) {
      if (const Ref<Object> child = object->Child(path)) return child;
      next.insert(next.end(), object->children_.begin(), object->children_.end());
    }
    level = std::move(next);
  }
  return FindCopy(path);
}

// Copies of a template share its name: "row[2]" is the third of them.
Ref<Object> Object::FindCopy(std::string_view path) const {
  const std::size_t open = path.find('[');
  if (open == path.npos) return nullptr;
  std::size_t index = 0;
  std::from_chars(path.data() + open + 1, path.data() + path.size(), index);
  const Ref<Object> first = Find(path.substr(0, open));
  if (!first || !first->parent_) return nullptr;
  for (Object* sibling : first->parent_->children_) {
    if (sibling->name == first->name && index-- == 0) return sibling;
  }
  return nullptr;
}

bool Object::IsBelow(const Object& above) const {
  for (const Object* at = this; at; at = at->parent_) {
    if (at == &above) return true;
  }
  return false;
}

void Object::SetParent(Object* parent, Keep keep) {
  if (parent == parent_ || dying_) return;
  if (parent && parent->IsBelow(*this)) throw std::logic_error(name + " cannot stand in itself");
  const Vec3 position = WorldPosition();
  const Affine before = WorldMap();
  LeaveSiblings();
  parent_ = parent;
  Siblings().push_back(this);
  if (keep == Keep::World) {
    const Affine within = (parent_ ? parent_->WorldMap().Inverse() : Affine{}) * before;
    const float sign = within.Determinant() < 0 ? -1.0f : 1.0f;
    scale_ = {sign * std::hypot(within.a, within.b), std::hypot(within.c, within.d), scale_.z};
    rotation_ = {0, 0, std::atan2(sign * within.b, sign * within.a) * 180 / std::numbers::pi_v<float>};
    SetWorldPosition(position);
  }
  placed_ = placed_ || !parent_ || parent_->PlacesNewcomers();
  if (!placed_) parent_->ArrangeLater();
  UpdateShown();
}

// Long lists are taken down from their end.
void Object::LeaveSiblings() {
  std::vector<Object*>& siblings = Siblings();
  const auto place = std::find(siblings.rbegin(), siblings.rend(), this);
  if (place != siblings.rend()) siblings.erase(place.base() - 1);
}

std::size_t Object::SiblingIndex() const {
  const std::vector<Object*>& siblings = Siblings();
  return std::find(siblings.begin(), siblings.end(), this) - siblings.begin();
}

void Object::SetSiblingIndex(std::size_t index) {
  std::vector<Object*>& siblings = Siblings();
  std::erase(siblings, this);
  siblings.insert(siblings.begin() + std::min(index, siblings.size()), this);
}

void Object::Destroy() {
  if (dying_) return;
  LeaveSiblings();
  destroyed.push_back(this);
  EndLives();
}

void Object::EndLives() {
  dying_ = true;
  for (std::size_t i = 0; i < components_.size(); ++i) {
    Component* component = components_[i];
    log::Guard(detail::ClassName(typeid(*component)) + ".OnDestroyed", [&] { component->OnDestroyed(); });
  }
  for (std::size_t i = 0; i < children_.size(); ++i) {
    if (!children_[i]->dying_) children_[i]->EndLives();
  }
  for (Component* component : components_) component->EndLife();
  EndLife();
}

void Object::DestroyChildren() {
  for (const Ref<Object>& child : Children()) {
    if (child) child->Destroy();
  }
}

// What has joined a destroyed object since goes with it.
void Object::EndJoined() {
  for (std::size_t i = 0; i < components_.size(); ++i) {
    Component* component = components_[i];
    if (!component->IsAlive()) continue;
    log::Guard("OnDestroyed", [&] { component->OnDestroyed(); });
    component->EndLife();
  }
  for (std::size_t i = 0; i < children_.size(); ++i) {
    children_[i]->dying_ ? children_[i]->EndJoined() : children_[i]->EndLives();
  }
}

void Object::FreeDestroyed() {
  if (destroyed.empty()) return;
  for (std::size_t i = 0; i < destroyed.size(); ++i) destroyed[i]->EndJoined();
  Steps::EndOrphans();
  Frame::ForgetTheDead();
  std::erase_if(components, [](const Component* component) { return !component->IsAlive(); });
  // A destructor may destroy further objects: they go with the next frame.
  const std::vector<Object*> now = std::move(destroyed);
  destroyed.clear();
  for (Object* object : now) delete object;
}

void Object::SetActive(bool active) {
  if (active_ == active) return;
  active_ = active;
  if (active && !placed_ && parent_) parent_->ArrangeLater();
  UpdateShown();
}

void Object::UpdateShown() {
  std::vector<const Living*> hidden;
  TellShown(hidden);
  // What runs on a hidden object ends for good.
  if (!hidden.empty()) Steps::StopAll(hidden);
}

void Object::TellShown(std::vector<const Living*>& hidden) {
  const bool shown = active_ && (!parent_ || parent_->shown_);
  if (shown == shown_) return;
  shown_ = shown;
  for (std::size_t i = 0; i < components_.size(); ++i) {
    Component* component = components_[i];
    if (!shown) hidden.push_back(component);
    log::Guard("OnShown", [&] { shown ? component->OnShown() : component->OnHidden(); });
    if (shown_ != shown) return;  // it changed its mind, and has told everybody
  }
  for (std::size_t i = 0; i < children_.size() && shown_ == shown; ++i) children_[i]->TellShown(hidden);
}

Component& Object::AddComponent(const ComponentClass& type, const LayoutView& layout) {
  return ObjectBuilder::Build(*this, type, layout);
}

void Object::SetPosition(Vec2 position) {
  position_ = position;
  placed_ = true;
}

void Object::SetAnchors(Vec2 min, Vec2 max) {
  anchorMin_ = min;
  anchorMax_ = max;
}

Vec2 Object::Size() const {
  if (anchorMin_ == anchorMax_) return sizeDelta_;
  return (anchorMax_ - anchorMin_) * (parent_ ? parent_->Size() : kPictureSize) + sizeDelta_;
}

void Object::SetSize(Vec2 size) {
  sizeDelta_ = size - (Size() - sizeDelta_);
  sized_ = true;
}

Vec2 Object::AnchorPoint(Vec2 parentSize, Vec2 parentPivot) const {
  const Vec2 anchor = anchorMin_ + (anchorMax_ - anchorMin_) * pivot_;
  return (anchor - parentPivot) * parentSize;
}

Vec3 Object::LocalPosition() const {
  const Vec2 anchor =
      parent_ ? AnchorPoint(parent_->Size(), parent_->pivot_) : AnchorPoint(kPictureSize, {0.5f, 0.5f});
  return {anchor + position_, z_};
}

void Object::SetLocalPosition(Vec3 position) {
  const Vec2 anchor = LocalPosition().Flat() - position_;
  SetPosition(position.Flat() - anchor);
  z_ = position.z;
}

Affine Object::LocalMap() const {
  const Vec3 position = LocalPosition();
  if (rotation_ == Vec3{}) return {scale_.x, 0, 0, scale_.y, position.x, position.y};
  const float cz = std::cos(Radians(rotation_.z)), sz = std::sin(Radians(rotation_.z));
  const float cx = std::cos(Radians(rotation_.x)), sx = std::sin(Radians(rotation_.x));
  const float cy = std::cos(Radians(rotation_.y)), sy = std::sin(Radians(rotation_.y));
  // Turned about z, then x, then y, and seen from the front: a half turn about y is a mirror.
  return {scale_.x * (cy * cz + sy * sx * sz),
          scale_.x * cx * sz,
          scale_.y * (sy * sx * cz - cy * sz),
          scale_.y * cx * cz,
          position.x,
          position.y};
}

Affine Object::WorldMap() const {
  return parent_ ? parent_->WorldMap() * LocalMap() : LocalMap();
}

Vec3 Object::WorldPosition() const {
  const Vec3 local = LocalPosition();
  if (!parent_) return local;
  return {parent_->WorldMap().Apply(local.Flat()), parent_->WorldPosition().z + local.z};
}

void Object::SetWorldPosition(Vec3 position) {
  if (!parent_) return SetLocalPosition(position);
  SetLocalPosition(
      {parent_->WorldMap().Inverse().Apply(position.Flat()), position.z - parent_->WorldPosition().z});
}

Rect Object::LocalRect() const {
  const Vec2 size = Size();
  return {-pivot_.x * size.x, -pivot_.y * size.y, size.x, size.y};
}

void Object::ReadPlacement() {
  if (layout_.IsEmpty()) return;
  LayoutView place = layout_;
  // A field may be called so, too.
  if (const LayoutNode* node = layout_.Find("box"); node && node->kind == LayoutNode::Kind::List) {
    Rect box;
    detail::Read(*node, box);
    anchorMin_ = anchorMax_ = {0, 1};
    pivot_ = {0.5f, 0.5f};
    position_ = {box.x + box.width / 2, -box.y - box.height / 2};
    sizeDelta_ = {box.width, box.height};
    placed_ = sized_ = true;
    place = layout_.Above(node);
  }
  const auto said = [&](std::string_view name) {
    layout_.Find(name);  // a weaker word is no mistake
    return place.Find(name);
  };
  if (const LayoutNode* node = said("anchor")) {
    const Rect anchors = ReadAnchors(*node);
    anchorMin_ = {anchors.x, anchors.y};
    anchorMax_ = {anchors.width, anchors.height};
    placed_ = true;
  }
  if (const LayoutNode* node = said("pivot")) detail::Read(*node, pivot_);
  if (const LayoutNode* node = said("size")) {
    detail::Read(*node, sizeDelta_);
    sized_ = true;
  }
  if (const LayoutNode* node = said("at")) {
    detail::Read(*node, position_);
    placed_ = true;
  }
  if (const LayoutNode* node = layout_.Find("z")) detail::Read(*node, z_);
  if (const LayoutNode* node = layout_.Find("layer")) detail::Read(*node, layer);
  if (const LayoutNode* node = layout_.Find("rotation")) {
    if (node->kind == LayoutNode::Kind::Number) {
      rotation_.z = static_cast<float>(node->number);
    } else {
      detail::Read(*node, rotation_);
    }
  }
  if (const LayoutNode* node = layout_.Find("scale")) {
    if (node->kind == LayoutNode::Kind::Number) {
      scale_ = Vec3{1, 1, 1} * static_cast<float>(node->number);
    } else {
      Vec2 scale;
      detail::Read(*node, scale);
      scale_ = {scale, 1};
    }
  }
  if (const LayoutNode* node = layout_.Find("hidden")) {
    bool hidden = false;
    detail::Read(*node, hidden);
    active_ = !hidden;
    shown_ = active_ && (!parent_ || parent_->shown_);
  }
}

// Where there is a layout, what comes later stands where it says itself, or in the middle.
bool Object::PlacesNewcomers() const {
  return !layout_.IsEmpty() && !ObjectBuilder::IsBuilding();
}

void Object::ArrangeLater() {
  Object* settled = this;
  while (settled->parent_ && !settled->sized_) settled = settled->parent_;
  if (std::exchange(settled->unarranged_, true)) return;
  unarranged.emplace_back(settled);
}

void Object::ArrangeWaiting() {
  if (unarranged.empty()) return;
  for (const Ref<Object>& object : std::exchange(unarranged, {})) {
    if (!object) continue;
    object->unarranged_ = false;
    object->ArrangePlainly();
  }
}

void Object::ArrangePlainly() {
  for (Object* child : children_) child->ArrangePlainly();
  Vec2 wanted;
  bool arranged = false;
  for (const Component* component : components_) {
    const Vec2 size = component->PlainSize();
    wanted = {std::max(wanted.x, size.x), std::max(wanted.y, size.y)};
    arranged = arranged || component->ArrangesChildren();
  }
  if (!IsSized()) {
    const Vec2 content = arranged ? Vec2{} : FlowChildren(true);
    sizeDelta_ = {std::max(wanted.x, content.x), std::max(wanted.y, content.y)};
  }
  if (!arranged) FlowChildren(false);
}

// Rows from the upper left, each as high as its highest. Gives the room they take.
Vec2 Object::FlowChildren(bool measureOnly) {
  constexpr float kGap = 8;
  const float width = sized_ ? Size().x : kPictureSize.x - 2 * kGap;
  Vec2 at{kGap, kGap}, used;
  float rowHeight = 0;
  for (Object* child : children_) {
    if (child->placed_ || !child->active_) continue;
    const Vec2 size = child->Size();
    if (size.x <= 0 || size.y <= 0) continue;
    if (at.x > kGap && at.x + size.x > width) {
      at = {kGap, at.y + rowHeight + kGap};
      rowHeight = 0;
    }
    if (!measureOnly) {
      const Rect room = LocalRect();
      const Vec2 corner{room.x + at.x, room.Top() - at.y - size.y};
      child->position_ = corner + child->pivot_ * size - child->AnchorPoint(Size(), pivot_);
    }
    at.x += size.x + kGap;
    rowHeight = std::max(rowHeight, size.y);
    used = {std::max(used.x, at.x), at.y + rowHeight + kGap};
  }
  return used;
}

Object& Object::Copy(Object* parent) {
  Object* copy = nullptr;
  {
    ObjectBuilder::Batch batch;
    copy = &CopyStructure(parent);
  }
  CopyLook(*copy);
  return *copy;
}

Object& Object::CopyStructure(Object* parent) const {
  Object& copy = Make(name, parent, layout_);
  for (const Component* component : components_) {
    if (!ObjectBuilder::Find(copy, *component->type_)) ObjectBuilder::Build(copy, *component->type_, {});
  }
  MatchChildren(copy);
  return copy;
}

// What has come or gone below the original since it was made comes and goes below the copy too.
void Object::MatchChildren(Object& copy) const {
  std::vector<Object*> left = copy.children_;
  std::vector<Object*> ordered;
  for (const Object* child : children_) {
    const auto same = std::find_if(left.begin(), left.end(),
                                   [&](const Object* other) { return other->name == child->name; });
    if (same == left.end()) {
      ordered.push_back(&child->CopyStructure(&copy));
    } else {
      child->MatchChildren(**same);
      ordered.push_back(*same);
      left.erase(same);
    }
  }
  for (Object* extra : left) extra->Destroy();
  copy.children_ = ordered;
}

void Object::CopyLook(Object& copy) const {
  copy.layer = layer;
  copy.position_ = position_;
  copy.sizeDelta_ = sizeDelta_;
  copy.anchorMin_ = anchorMin_;
  copy.anchorMax_ = anchorMax_;
  copy.pivot_ = pivot_;
  copy.rotation_ = rotation_;
  copy.scale_ = scale_;
  copy.z_ = z_;
  copy.placed_ = placed_;
  copy.sized_ = sized_;
  for (const Component* component : components_) {
    if (Component* twin = ObjectBuilder::Find(copy, *component->type_)) {
      twin->enabled_ = component->enabled_;
      twin->OnCopied(*component);
    }
  }
  for (std::size_t i = 0; i < std::min(children_.size(), copy.children_.size()); ++i) {
    children_[i]->CopyLook(*copy.children_[i]);
  }
  copy.SetActive(active_);
}

}  // namespace platform
