#pragma once
#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "platform/geometry.h"
#include "platform/objects/layout.h"
#include "platform/objects/living.h"

namespace platform {

class Component;
class Object;

// What the layer knows of a component's class without meeting the class itself.
struct ComponentTraits {
  Component* (*make)();    // nothing for a class that only others derive from
  bool (*is)(Component&);  // whether a component is one of these
  bool starts, updates, lateUpdates, fixedUpdates;
};
struct ComponentClass : ComponentTraits {
  std::string name;  // as its layout file and the layouts around it call it
};

template <class T>
const ComponentClass& ClassOf();

// Whether a re-parented object keeps its numbers, or its place on the screen.
enum class Keep : std::uint8_t { Local, World };

// A thing in the scene tree: a name, a place, children in drawing order, and components that do the work.
// The tree owns everything; all else holds a Ref.
class Object final : public Living {
 public:
  // Without a parent the object stands at the top of the tree.
  static Object& Make(std::string name, Object* parent = nullptr, const LayoutView& layout = {});

  std::string name;
  int layer = 0;

  // --- the tree
  static const std::vector<Object*>& Roots();  // what stands at its top
  Object* Parent() const { return parent_; }
  void SetParent(Object* parent, Keep keep = Keep::Local);
  std::size_t ChildCount() const { return children_.size(); }
  Object& ChildAt(std::size_t index) const;
  std::vector<Ref<Object>> Children() const;  // a copy, so that the loop may destroy them
  const std::vector<Object*>& ChildrenInPlace() const { return children_; }
  Ref<Object> Child(std::string_view name) const;
  // The first object of that name below this one, breadth first; "panel.button" goes down in steps, and
  // "row[2]" is the third copy of a template.
  Ref<Object> Find(std::string_view path) const;
  std::size_t SiblingIndex() const;
  void SetSiblingIndex(std::size_t index);
  void MoveFirst() { SetSiblingIndex(0); }
  void MoveLast() { SetSiblingIndex(std::numeric_limits<std::size_t>::max()); }
  bool IsBelow(const Object& above) const;  // an object is below itself

  // Gone at once from the tree, every look-up, input and drawing; the memory goes when the frame ends.
  void Destroy();
  void DestroyChildren();

  // --- shown or hidden
  bool IsActive() const { return active_; }  // its own flag
  bool IsShown() const { return shown_; }    // counting everything above it
  void SetActive(bool active);

  // --- components
  template <class T>
  T& Add() {
    return static_cast<T&>(AddComponent(ClassOf<T>(), {}));
  }
  Component& AddComponent(const ComponentClass& type, const LayoutView& layout);
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetOrAdd() {
    Ref<T> found = Get<T>();
    return found ? found : Ref<T>(&Add<T>());
  }
  // The first T on this object or below it, depth first; hidden ones count.
  template <class T>
  Ref<T> GetBelow(bool hiddenToo = true) const;
  template <class T>
  std::vector<Ref<T>> AllBelow(bool hiddenToo = true) const;
  // The nearest T on this object or above it.
  template <class T>
  Ref<T> GetAbove() const;
  const std::vector<Component*>& Components() const { return components_; }

  // --- place. Units are those of the layout; a position is the pivot's, measured from the anchor.
  Vec2 Position() const { return position_; }
  void SetPosition(Vec2 position);
  float Z() const { return z_; }
  void SetZ(float z) { z_ = z; }
  Vec2 AnchorMin() const { return anchorMin_; }
  Vec2 AnchorMax() const { return anchorMax_; }
  void SetAnchors(Vec2 min, Vec2 max);
  Vec2 Pivot() const { return pivot_; }
  void SetPivot(Vec2 pivot) { pivot_ = pivot; }
  // The size is what the anchors span plus this.
  Vec2 SizeDelta() const { return sizeDelta_; }
  void SetSizeDelta(Vec2 delta) { sizeDelta_ = delta; }
  Vec2 Size() const;
  void SetSize(Vec2 size);
  Vec3 Rotation() const { return rotation_; }  // degrees about x, y, z
  void SetRotation(Vec3 degrees) { rotation_ = degrees; }
  Vec3 Scale() const { return scale_; }
  void SetScale(Vec3 scale) { scale_ = scale; }

  // The position seen from the parent's pivot, whatever the anchors.
  Vec3 LocalPosition() const;
  void SetLocalPosition(Vec3 position);
  Vec3 WorldPosition() const;
  void SetWorldPosition(Vec3 position);
  Affine LocalMap() const;  // from this object's space to its parent's
  Affine WorldMap() const;
  // Its rectangle in its own space, whose origin is the pivot.
  Rect LocalRect() const;

  // Whether somebody said where it stands; the others stand in a simple flow.
  bool IsPlaced() const { return placed_; }
  bool IsSized() const { return sized_ || anchorMin_ != anchorMax_; }  // and how large it is
  void ArrangePlainly();
  // Something without a place has come or changed its size: arrange anew before the next drawing.
  void ArrangeLater();
  static void ArrangeWaiting();

  // Another object made the same way, looking as this one does now.
  Object& Copy(Object* parent);

  static void FreeDestroyed();
  static std::size_t Count();

 private:
  Ref<Object> FindCopy(std::string_view path) const;
  friend class Component;
  friend class ObjectBuilder;

  Object() = default;
  ~Object() override;

  std::vector<Object*>& Siblings() const;
  void LeaveSiblings();
  bool PlacesNewcomers() const;
  void ReadPlacement();
  Vec2 FlowChildren(bool measureOnly);
  Object& CopyStructure(Object* parent) const;
  void MatchChildren(Object& copy) const;
  void CopyLook(Object& copy) const;
  void UpdateShown();
  void TellShown(std::vector<const Living*>& hidden);
  void EndLives();
  void EndJoined();
  Vec2 AnchorPoint(Vec2 parentSize, Vec2 parentPivot) const;

  Object* parent_ = nullptr;
  std::vector<Object*> children_;
  std::vector<Component*> components_;
  LayoutView layout_;
  int order_ = std::numeric_limits<int>::max();  // where the layout file names it among its siblings

  Vec2 position_, sizeDelta_;
  Vec2 anchorMin_{0.5f, 0.5f}, anchorMax_{0.5f, 0.5f}, pivot_{0.5f, 0.5f};
  Vec3 rotation_, scale_{1, 1, 1};
  float z_ = 0;
  bool active_ = true, shown_ = true, dying_ = false;
  bool placed_ = false, sized_ = false, unarranged_ = false;
  bool furnished_ = false;  // it has what its layout adds
};

// The size of the picture, in layout units; what stands at the top of the tree is laid out in it.
inline constexpr Vec2 kPictureSize{1024, 576};

}  // namespace platform
