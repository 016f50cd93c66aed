#pragma once
#include <source_location>
#include <string>
#include <vector>

#include "platform/objects/component.h"

namespace platform {

// Makes objects and components. While a component's constructor runs, its fields ask here for what the
// scene gives them; fields make further components, so this is a stack.
class ObjectBuilder {
 public:
  // One component being made, or one record of a list inside it.
  struct Frame {
    Object* object;
    LayoutView layout;
    Frame* outer;
    std::vector<std::pair<Object*, std::string>> nested;  // objects that the layout puts into another one
    // A record's objects stand in one of this name, which is made when the first of them is.
    std::string holder;
  };

  static Frame& Current();
  static bool IsBuilding() { return top_ != nullptr; }

  static Component& Build(Object& object, const ComponentClass& type, const LayoutView& own);
  // What the layout says of a field, or of an element of a list ("tabs[2]").
  static LayoutView FieldLayout(std::string_view name);
  static Object* FieldObject(std::string_view name);
  static Object* PlainFieldObject(std::string_view name);  // no component completes it
  static Component* FieldComponent(std::string_view name, const ComponentClass& type);
  static Component* Find(const Object& object, const ComponentClass& type);
  static TemplateBase FieldTemplate(std::string_view name, const ComponentClass* type);
  static Object* CreateFromTemplate(const TemplateBase& recipe, Object* parent, Component** component);
  static Component* FillPlace(const TemplateBase& recipe, Object& place);

  // While it lives, fields read from its frame.
  class Scope {
   public:
    explicit Scope(Frame& frame) {
      frame.outer = top_;
      top_ = &frame;
    }
    ~Scope() { top_ = top_->outer; }
    Scope(const Scope&) = delete;
  };
  // What is made between these two is told that it was created when the outermost ends.
  class Batch {
   public:
    Batch();
    ~Batch() noexcept(false);
    void Created(Component& component);
    bool IsOutermost() const;

   private:
    int exceptions_;
  };

 private:
  // Everything that a layout says beyond the fields: additions, further components, nesting and order.
  // `news` are the layers that no earlier component of the object has brought.
  static void Finish(Frame& frame, const LayoutView& file, const LayoutView& news);
  static void FinishPlain(Object& object, const LayoutView& layout);
  static void MakeAdditions(Frame& frame, const LayoutView& news);
  static void AddFurtherComponents(Frame& frame);
  static void Arrange(Frame& frame, const LayoutView& file);
  static void PutInside(Frame& frame, Object& child, const LayoutView& layout);
  static Object& MakeChild(Frame& frame, std::string_view name, const LayoutView& layout);

  static Frame* top_;
};

// The component classes that a layout file may name.
class Parts {
 public:
  static void Add(const std::string& name, const ComponentClass& type,
                  std::source_location place = std::source_location::current());
  static const ComponentClass* Find(std::string_view name);

 private:
  static void AddWidgets();  // ui/parts.cpp
  template <class... Widgets>
  static void Add() {
    (Add(ClassOf<Widgets>().name, ClassOf<Widgets>()), ...);
  }
};

// Lets layout files add a T, under its class name or another:  static const Part<Outline> part;
template <class T>
struct Part {
  Part(std::source_location place = std::source_location::current()) {
    Parts::Add(ClassOf<T>().name, ClassOf<T>(), place);
  }
  explicit Part(const char* name, std::source_location place = std::source_location::current()) {
    Parts::Add(name, ClassOf<T>(), place);
  }
};

}  // namespace platform
