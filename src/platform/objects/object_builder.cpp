#include "platform/objects/object_builder.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <span>
#include <stdexcept>
#include <unordered_set>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/objects/registered.h"

namespace platform {

namespace {

// Two classes that hold each other would go on for ever.
constexpr int kDeepest = 48;

int batchDepth = 0;
std::vector<Component*> created;

detail::Registry& PartTable() {
  static detail::Registry parts;
  return parts;
}

bool IsTrue(const LayoutNode* node) {
  return node && node->kind == LayoutNode::Kind::Truth && node->number != 0;
}

// Takes away what a style would bring.
bool IsNull(const LayoutNode* node) {
  return node && node->kind == LayoutNode::Kind::Null;
}

// What a plain addition to a layout is, judged by what it says.
const ComponentClass* PlainType(const LayoutView& layout) {
  // A style only says what it usually is: a field's own class may be another one.
  const LayoutNode* kind = layout.Find("kind");
  if (const LayoutNode* type = layout.Find("type")) kind = type;
  if (kind) {
    if (const ComponentClass* part = Parts::Find(kind->text)) return part;
    throw std::runtime_error("layout: there is no part \"" + kind->text + "\"");
  }
  if (layout.Find("text")) return Parts::Find("Text");
  if (layout.Find("picture") || layout.Find("color")) return Parts::Find("Image");
  return nullptr;
}

// What a layout says and nobody asks for while something is made from it for the first time stands in no
// class.
class Spelling {
 public:
  explicit Spelling(std::span<const LayoutNode* const> layers) {
    static std::unordered_set<const LayoutNode*> known;
    for (const LayoutNode* layer : layers) {
      // A style serves many, and each of them uses what it needs.
      const bool isStyle = std::string_view(layer->origin).find(',') != std::string_view::npos;
      if (!isStyle && known.insert(layer).second) news_.push_back(layer);
    }
    if (news_.empty()) return;
    reads_.emplace();
    for (const LayoutNode* layer : news_) {  // asked before anything is made
      layer->Find("absent");
      if (const LayoutNode* like = layer->Find("like")) Layouts::Style(*like);
    }
  }
  void Report(const std::string& prefix = "") const {
    for (const LayoutNode* layer : news_) {
      for (const std::string& name : reads_->Unread(*layer)) {
        log::Error("layout " + std::string(layer->origin) + ": \"" + prefix + name + "\" stands in no class");
      }
    }
  }

 private:
  std::vector<const LayoutNode*> news_;
  std::optional<LayoutReads> reads_;
};

}  // namespace

ObjectBuilder::Frame* ObjectBuilder::top_ = nullptr;

ObjectBuilder::Batch::Batch() : exceptions_(std::uncaught_exceptions()) {
  ++batchDepth;
}

ObjectBuilder::Batch::~Batch() noexcept(false) {
  if (--batchDepth > 0) return;
  std::vector<Component*> now = std::move(created);
  created.clear();
  if (std::uncaught_exceptions() > exceptions_) return;
  for (Component* component : now) platform::Frame::Join(*component, *component->type_);
  for (Component* component : now) {
    if (component->IsAlive())
      log::Guard(detail::ClassName(typeid(*component)) + ".OnCreated", [&] { component->OnCreated(); });
  }
}

void ObjectBuilder::Batch::Created(Component& component) {
  created.push_back(&component);
}

bool ObjectBuilder::Batch::IsOutermost() const {
  return batchDepth == 1;
}

ObjectBuilder::Frame& ObjectBuilder::Current() {
  if (!top_) throw std::logic_error("scene fields are read while a component is made, not later");
  return *top_;
}

Component* ObjectBuilder::Find(const Object& object, const ComponentClass& type) {
  for (Component* component : object.Components()) {
    if (type.is(*component)) return component;
  }
  return nullptr;
}

Component& ObjectBuilder::Build(Object& object, const ComponentClass& type, const LayoutView& own) {
  if (!type.make) throw std::logic_error(type.name + " cannot stand on an object by itself");
  int depth = 0;
  for (Frame* at = top_; at; at = at->outer) ++depth;
  if (depth > kDeepest) throw std::logic_error(type.name + " is nested in itself without end");

  Batch batch;
  const LayoutView file = Layouts::Of(type.name);
  const Spelling spelling({file.begin(), file.IsEmpty() ? 0u : 1u});  // without what it is like
  Frame frame{&object, own, nullptr, {}, {}};
  frame.layout.Add(object.layout_);
  LayoutView news = own;
  if (!std::exchange(object.furnished_, true)) news.Add(object.layout_);
  bool says = false;
  // A second component of one class, or a neighbour made meanwhile, has brought these layers already.
  for (const LayoutNode* layer : file) {
    if (std::find(object.layout_.begin(), object.layout_.end(), layer) == object.layout_.end()) {
      object.layout_.Add(layer);
      frame.layout.Add(layer);
      news.Add(layer);
      says = true;
    }
  }
  if (says) object.ReadPlacement();  // one that is added later leaves the object where it has gone

  const bool isFirst = object.components_.empty();
  Component* component = nullptr;
  {
    Scope scope(frame);
    component = type.make();
    component->type_ = &type;
    Finish(frame, file, news);
  }
  spelling.Report();
  batch.Created(*component);
  if (isFirst && batch.IsOutermost()) object.ArrangePlainly();
  return *component;
}

void ObjectBuilder::Finish(Frame& frame, const LayoutView& file, const LayoutView& news) {
  MakeAdditions(frame, news);
  AddFurtherComponents(frame);
  // A class without a file of its own may still be laid out by what stands around it.
  if (!file.IsEmpty()) {
    Arrange(frame, file);
  } else if (!frame.nested.empty()) {
    Arrange(frame, frame.layout);
  }
}

void ObjectBuilder::FinishPlain(Object& object, const LayoutView& layout) {
  Frame frame{&object, layout, nullptr, {}, {}};
  Scope scope(frame);
  Finish(frame, layout, std::exchange(object.furnished_, true) ? LayoutView() : layout);
}

LayoutView ObjectBuilder::FieldLayout(std::string_view name) {
  const LayoutView& layout = Current().layout;
  if (!name.ends_with(']')) return layout.Child(name);
  const std::size_t open = name.rfind('[');
  std::size_t index = 0;
  std::from_chars(name.data() + open + 1, name.data() + name.size() - 1, index);
  return layout.Child(name.substr(0, open)).Item(index);
}

Object& ObjectBuilder::MakeChild(Frame& frame, std::string_view name, const LayoutView& layout) {
  Object& child = Object::Make(std::string(name), frame.object, layout);
  PutInside(frame, child, layout);
  return child;
}

// "in" names what it stands in, and "inside" what all of a layout's parts stand in that don't say it.
void ObjectBuilder::PutInside(Frame& frame, Object& child, const LayoutView& layout) {
  const LayoutNode* target = layout.Find("in");
  if (!target) target = frame.layout.Find("inside");
  if (target && !target->text.empty() && target->text != child.name)
    frame.nested.emplace_back(&child, target->text);
}

Object* ObjectBuilder::FieldObject(std::string_view name) {
  Frame& frame = Current();
  LayoutView layout = FieldLayout(name);
  if (IsTrue(layout.Find("absent"))) return nullptr;
  std::string_view real = name;
  if (const LayoutNode* same = layout.Find("same")) {
    for (const LayoutNode* layer : layout) LayoutReads::Leave(*layer);  // for an object of its own
    real = same->text;
    layout = FieldLayout(real);
  }
  if (!frame.holder.empty()) {
    frame.object = &Object::Make(std::exchange(frame.holder, {}), frame.object, frame.layout);
    PutInside(*frame.outer, *frame.object, frame.layout);
  }
  for (const auto& [child, target] : frame.nested) {
    if (child->name == real) return child;
  }
  if (const Ref<Object> there = frame.object->Child(real)) return there.Get();
  return &MakeChild(frame, real, layout);
}

Object* ObjectBuilder::PlainFieldObject(std::string_view name) {
  Object* object = FieldObject(name);
  if (!object || !object->components_.empty() || !object->children_.empty()) return object;
  if (const ComponentClass* type = PlainType(object->layout_)) {
    Build(*object, *type, {});
  } else {
    FinishPlain(*object, object->layout_);
  }
  return object;
}

Component* ObjectBuilder::FieldComponent(std::string_view name, const ComponentClass& type) {
  Object* object = FieldObject(name);
  if (!object) return nullptr;
  if (Component* there = Find(*object, type)) return there;
  try {
    if (const LayoutNode* other = object->layout_.Find("type")) {
      const ComponentClass* special = Parts::Find(other->text);
      if (!special) throw std::runtime_error("layout: there is no part \"" + other->text + "\"");
      Component& made = Build(*object, *special, {});
      if (type.is(made)) return &made;
    }
    return &Build(*object, type, {});
  } catch (...) {
    object->Destroy();
    throw;
  }
}

void ObjectBuilder::MakeAdditions(Frame& frame, const LayoutView& news) {
  for (const LayoutNode* layer : news) {
    for (const auto& [key, member] : layer->members) {
      if (key.size() < 2 || key[0] != '+') continue;
      const std::string name = key.substr(1);
      if (frame.object->Child(name) || IsNull(frame.layout.Find(key))) continue;
      const LayoutView layout = frame.layout.Child(key);
      const ComponentClass* type = PlainType(layout);
      Object& child = MakeChild(frame, name, layout);
      if (type) {
        Build(child, *type, {});
      } else {
        FinishPlain(child, layout);
      }
    }
  }
}

void ObjectBuilder::AddFurtherComponents(Frame& frame) {
  const LayoutView with = frame.layout.Child("with");
  for (const LayoutNode* layer : with) {
    for (const auto& [name, settings] : layer->members) {
      const ComponentClass* type = Parts::Find(name);
      if (!type) throw std::runtime_error("layout: there is no part \"" + name + "\"");
      if (IsNull(with.Find(name))) continue;
      const LayoutView own = with.Child(name);
      if (!Find(*frame.object, *type)) Build(*frame.object, *type, own);
    }
  }
}

void ObjectBuilder::Arrange(Frame& frame, const LayoutView& file) {
  std::vector<Object*> touched{frame.object};
  for (const auto& [child, path] : frame.nested) {
    const Ref<Object> target = frame.object->Find(path);
    if (!target || target->IsBelow(*child)) {
      throw std::runtime_error("layout: \"" + child->name + "\" cannot stand in \"" + path + "\"");
    }
    child->SetParent(target.Get());
    touched.push_back(target.Get());
  }
  // The file's order is the drawing order. What only its style names lies below, and what nobody names above.
  constexpr int kLast = std::numeric_limits<int>::max(), kLayer = 10000, kInside = 100 * kLayer;
  const auto order = [&](const Object* object) {
    const std::string_view field =
        std::string_view(object->name).substr(0, object->name.find('['));  // of a list
    int first = 0;
    for (const LayoutNode* layer : file) {
      for (std::size_t i = 0; i < layer->members.size(); ++i) {
        const std::string& name = layer->members[i].name;
        if (name == field || (name[0] == '+' && std::string_view(name).substr(1) == field)) {
          return first + static_cast<int>(i);
        }
      }
      first -= kLayer;
    }
    return kLast;
  };
  for (Object* parent : touched) {
    // What is put into another part lies above what that holds itself.
    const int lowest = parent == frame.object ? 0 : kInside;
    for (Object* child : parent->children_) {
      if (child->order_ != kLast) continue;
      child->order_ = order(child);
      if (child->order_ != kLast) child->order_ += lowest;
    }
    std::stable_sort(parent->children_.begin(), parent->children_.end(),
                     [](const Object* a, const Object* b) { return a->order_ < b->order_; });
  }
}

TemplateBase ObjectBuilder::FieldTemplate(std::string_view name, const ComponentClass* type) {
  Frame& frame = Current();
  TemplateBase recipe;
  const LayoutView layout = FieldLayout(name);
  if (IsTrue(layout.Find("absent"))) return recipe;
  for (const LayoutNode* layer : layout) LayoutReads::Leave(*layer);  // until it is copied
  recipe.made_ = true;
  recipe.type_ = type;
  recipe.name_ = name;
  recipe.layout_ = layout;
  recipe.home_ = frame.object;
  return recipe;
}

Object* ObjectBuilder::CreateFromTemplate(const TemplateBase& recipe, Object* parent, Component** component) {
  if (!recipe.made_) return nullptr;
  if (!parent) parent = recipe.home_.Get();
  Object& object = Object::Make(recipe.name_, parent);
  Component* made = FillPlace(recipe, object);
  if (component) *component = made;
  return &object;
}

Component* ObjectBuilder::FillPlace(const TemplateBase& recipe, Object& object) {
  Batch batch;
  const Spelling spelling({recipe.layout_.begin(), recipe.layout_.end()});
  object.layout_ = recipe.layout_;
  Component* component = nullptr;
  try {
    object.ReadPlacement();
    const ComponentClass* type = recipe.type_;
    if (const LayoutNode* other = recipe.layout_.Find("type")) type = Parts::Find(other->text);
    if (!type && !recipe.type_) type = PlainType(recipe.layout_);
    if (type) {
      Component& made = Build(object, *type, {});
      component = recipe.type_ ? Find(object, *recipe.type_) : &made;
    } else {
      FinishPlain(object, recipe.layout_);
    }
  } catch (...) {
    object.Destroy();
    throw;
  }
  spelling.Report(recipe.name_ + ".");
  if (batch.IsOutermost()) object.ArrangePlainly();
  // Where nobody laid out the parent, copies must not lie on top of each other.
  if (object.parent_ && !object.placed_) object.parent_->ArrangeLater();
  return component;
}

void Parts::Add(const std::string& name, const ComponentClass& type, std::source_location place) {
  PartTable().Add(name, type, place);
}

const ComponentClass* Parts::Find(std::string_view name) {
  static const bool complete = (AddWidgets(), true);
  return complete ? PartTable().Find(name) : nullptr;
}

}  // namespace platform
