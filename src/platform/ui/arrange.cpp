#include "platform/ui/arrange.h"

#include <algorithm>
#include <cmath>

#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/ui/graphic.h"

namespace ui {

using platform::Object;
using platform::Role;
using platform::TextAlign;
using platform::Vec2;

namespace {

std::vector<Arranger*> arrangers;

// 0, 0.5 or 1 of the free room, from the upper left.
Vec2 FreePart(TextAlign align) {
  const int place = static_cast<int>(align);
  return {place % 3 / 2.0f, place / 3 / 2.0f};
}

int Depth(const Object* object) {
  int depth = 0;
  for (; object->Parent(); object = object->Parent()) ++depth;
  return depth;
}

}  // namespace

void Read(const platform::LayoutNode& node, Padding& value) {
  if (node.kind == platform::LayoutNode::Kind::Number) {
    const float all = static_cast<float>(node.number);
    value = {all, all, all, all};
    return;
  }
  platform::Rect sides;
  platform::detail::Read(node, sides);
  value = {sides.x, sides.y, sides.width, sides.height};
}

Arranger::Arranger() : Component(Role::Arranger) {
  [[maybe_unused]] static const platform::Token token =
      platform::Frame::Layout().Add(platform::Callback<void()>::Outliving([] { ArrangeAll(); }));
  arrangers.push_back(this);
}

Arranger::~Arranger() {
  std::erase(arrangers, this);
}

void Arranger::ArrangeAll() {
  std::vector<Arranger*> now;
  for (Arranger* arranger : arrangers) {
    if (arranger->IsUpdated()) now.push_back(arranger);
  }
  ArrangeInTurn(now);
}

void Arranger::ArrangeNow() {
  std::vector<Arranger*> now;
  for (const platform::Ref<Arranger>& arranger : object.AllBelow<Arranger>()) {
    if (arranger->IsEnabled()) now.push_back(arranger.Get());
  }
  ArrangeInTurn(now);
}

// The inner ones first; and an object gets its size before its children are placed in it.
void Arranger::ArrangeInTurn(const std::vector<Arranger*>& now) {
  struct Turn {
    int depth;
    Arranger* arranger;
  };
  std::vector<Turn> turns;
  for (Arranger* arranger : now) turns.push_back({Depth(&arranger->object), arranger});
  std::stable_sort(turns.begin(), turns.end(), [](const Turn& a, const Turn& b) {
    if (a.depth != b.depth) return a.depth > b.depth;
    return !a.arranger->ArrangesChildren() && b.arranger->ArrangesChildren();
  });
  for (const Turn& turn : turns) {
    try {
      turn.arranger->ArrangeWithRoom();
    } catch (...) {
      // It would fail again in every frame.
      if (std::exchange(turn.arranger->hasFailed_, true)) continue;
      platform::log::CurrentException("layout", &typeid(*turn.arranger));
    }
  }
}

void Arranger::ArrangeWithRoom() {
  if (!object.IsSized() && ArrangesChildren()) {
    const Vec2 size = ContentSize();
    if (size != contentSize_) {
      contentSize_ = size;
      object.ArrangeLater();
    }
  }
  Arrange();
}

Vec2 Arranger::PlainSize() const {
  return {std::max(contentSize_.x, 160.0f), std::max(contentSize_.y, 48.0f)};
}

std::vector<Object*> Arranger::ShownChildren() const {
  std::vector<Object*> shown;
  for (Object* child : object.ChildrenInPlace()) {
    if (child->IsActive()) shown.push_back(child);
  }
  return shown;
}

void Arranger::Place(Object& child, Vec2 offset) {
  constexpr Vec2 kUpperLeft{0, 1};
  const Vec2 size = child.Size(), pivot = child.Pivot();
  const bool stretched = child.AnchorMin() != child.AnchorMax();
  child.SetAnchors(kUpperLeft, kUpperLeft);
  if (stretched) child.SetSize(size);
  child.SetPosition({offset.x + pivot.x * size.x, -offset.y - (1 - pivot.y) * size.y});
}

Grid::Grid() {
  if (platform::detail::FieldValue("columns")) constraint = Constraint::Columns;
  if (platform::detail::FieldValue("rows")) constraint = Constraint::Rows;
  constraintCount = std::max(1, constraint == Constraint::Rows ? scene("rows", 1) : scene("columns", 1));
}

Grid::Shape Grid::Measure(int count) {
  if (cellSize == Vec2{}) fitsCell_ = true;
  if (fitsCell_) {
    for (const Object* child : ShownChildren()) {
      const Vec2 size = child->Size();
      cellSize = {std::max(cellSize.x, size.x), std::max(cellSize.y, size.y)};
    }
  }
  const int given = std::max(1, constraintCount);
  if (constraint == Constraint::Rows) return {std::max(1, (count + given - 1) / given), given};
  int columns = given;
  if (constraint == Constraint::None) {
    const float width = object.IsSized() ? object.Size().x : platform::kPictureSize.x - 64;
    const float room = width - padding.left - padding.right + spacing.x;
    const float step = std::max(1.0f, cellSize.x + spacing.x);
    columns = constraintCount = std::max(1, static_cast<int>(std::floor(room / step + 0.001f)));
  }
  return {columns, std::max(1, (count + columns - 1) / columns)};
}

Vec2 Grid::ContentSize() {
  const int count = static_cast<int>(ShownChildren().size());
  const Shape shape = Measure(count);
  const Vec2 cells(std::min(shape.columns, std::max(1, count)), shape.rows);
  return Vec2{padding.left + padding.right, padding.top + padding.bottom} + cells * cellSize +
         (cells - Vec2{1, 1}) * spacing;
}

void Grid::Arrange() {
  const std::vector<Object*> children = ShownChildren();
  if (children.empty()) return;
  const Vec2 free = object.Size() - ContentSize();
  const Vec2 start = Vec2{padding.left, padding.top} + free * FreePart(childAlignment);
  const Shape shape = Measure(static_cast<int>(children.size()));
  const int columns = std::min(shape.columns, static_cast<int>(children.size()));
  const bool fromRight = startCorner == Corner::UpperRight || startCorner == Corner::LowerRight;
  const bool fromBelow = startCorner == Corner::LowerLeft || startCorner == Corner::LowerRight;
  for (int i = 0; i < static_cast<int>(children.size()); ++i) {
    int column = i % columns, row = i / columns;
    if (fromRight) column = columns - 1 - column;
    if (fromBelow) row = shape.rows - 1 - row;
    if (!fitsCell_) children[i]->SetSize(cellSize);
    Place(*children[i], start + Vec2(column, row) * (cellSize + spacing));
  }
}

Vec2 Line::ContentSize() {
  Vec2 size;
  bool first = true;
  for (const Object* child : ShownChildren()) {
    const Vec2 part = child->Size();
    const float gap = first ? 0 : spacing;
    first = false;
    size = isRow_ ? Vec2{size.x + gap + part.x, std::max(size.y, part.y)}
                  : Vec2{std::max(size.x, part.x), size.y + gap + part.y};
  }
  return size + Vec2{padding.left + padding.right, padding.top + padding.bottom};
}

void Line::Arrange() {
  const Vec2 part = FreePart(childAlignment);
  const Vec2 free = object.Size() - ContentSize();
  const Vec2 room = object.Size() - Vec2{padding.left + padding.right, padding.top + padding.bottom};
  Vec2 at = Vec2{padding.left, padding.top} + free * part * (isRow_ ? Vec2{1, 0} : Vec2{0, 1});
  for (Object* child : ShownChildren()) {
    const Vec2 size = child->Size();
    const Vec2 aside = (room - size) * part * (isRow_ ? Vec2{0, 1} : Vec2{1, 0});
    Place(*child, at + aside);
    at = at + (isRow_ ? Vec2{size.x + spacing, 0} : Vec2{0, size.y + spacing});
  }
}

void SizeFitter::Arrange() {
  if (!fitsWidth && !fitsHeight) return;
  const auto fit = [&](bool width) {
    Vec2 wanted;
    for (platform::Component* component : object.Components()) {
      if (!component->IsEnabled()) continue;
      Vec2 size;
      if (component->role == Role::Graphic) size = static_cast<Graphic*>(component)->PreferredSize();
      if (component->role == Role::Arranger) size = static_cast<Arranger*>(component)->ContentSize();
      wanted = {std::max(wanted.x, size.x), std::max(wanted.y, size.y)};
    }
    const Vec2 now = object.Size();
    object.SetSize(width ? Vec2{wanted.x, now.y} : Vec2{now.x, wanted.y});
  };
  if (fitsWidth) fit(true);
  if (fitsHeight) fit(false);  // lines break at the new width
}

}  // namespace ui
