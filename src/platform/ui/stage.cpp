#include <algorithm>

#include "platform/log.h"
#include "platform/look.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"
#include "platform/ui/graphic.h"

namespace ui {

namespace {

using platform::Affine;
using platform::Component;
using platform::Object;
using platform::Rect;
using platform::Role;
using platform::Vec2;

constexpr Rect kPicture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2, platform::kLayoutWidth,
                        platform::kLayoutHeight};

// What holds for an object and all that stands below it.
struct Surroundings {
  Affine map;
  Rect clip = kPicture;
  float alpha = 1;
  int order = 0;
  bool touchable = true;
};

struct Item {
  Graphic* graphic;
  Surroundings at;
};

Rect Bounds(const Affine& map, const Rect& rect) {
  Vec2 low = map.Apply({rect.x, rect.y}), high = low;
  for (Vec2 corner : {Vec2{rect.x, rect.Top()}, Vec2{rect.Right(), rect.Top()}, Vec2{rect.Right(), rect.y}}) {
    const Vec2 place = map.Apply(corner);
    low = {std::min(low.x, place.x), std::min(low.y, place.y)};
    high = {std::max(high.x, place.x), std::max(high.y, place.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x),
          std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

void Collect(const Object& object, Surroundings at, std::vector<Item>& items) {
  if (!object.IsActive()) return;
  at.map = at.map * object.LocalMap();
  bool masks = false;
  for (Component* component : object.Components()) {
    if (component->role == Role::Other) continue;
    if (!component->IsEnabled()) {
      if (component->role == Role::Canvas) return;
      continue;
    }
    switch (component->role) {
      case Role::Canvas:
        if (const int order = static_cast<Canvas*>(component)->sortOrder) at.order = order;
        break;
      case Role::CanvasGroup: {
        const CanvasGroup& group = *static_cast<CanvasGroup*>(component);
        at.alpha *= std::clamp(group.alpha, 0.0f, 1.0f);
        at.touchable = at.touchable && group.blocksTouches;
        break;
      }
      case Role::Mask:
        masks = true;
        break;
      default:
        break;
    }
  }
  for (Component* component : object.Components()) {
    if (component->role == Role::Graphic && component->IsEnabled()) {
      items.push_back({static_cast<Graphic*>(component), at});
    }
  }
  if (masks) at.clip = Common(at.clip, Bounds(at.map, object.LocalRect()));
  for (const Object* child : object.ChildrenInPlace()) Collect(*child, at, items);
}

// Everything that is shown, in the order of drawing.
std::vector<Item> Collect() {
  static std::size_t usual = 0;
  std::vector<Item> items;
  items.reserve(usual);
  for (const Object* root : Object::Roots()) Collect(*root, {}, items);
  usual = items.size() + items.size() / 4;
  std::stable_sort(items.begin(), items.end(),
                   [](const Item& a, const Item& b) { return a.at.order < b.at.order; });
  return items;
}

bool Hits(const Item& item, Vec2 point) {
  return item.graphic->takesTouches && item.at.touchable && item.at.clip.Contains(point) &&
         item.at.map.Determinant() != 0 &&
         item.graphic->object.LocalRect().Contains(item.at.map.Inverse().Apply(point));
}

}  // namespace

void Stage::Draw(platform::Painter& painter) {
  painter.Fill(kPicture, platform::look::kGround);
  for (const Item& item : Collect()) {
    Graphic& graphic = *item.graphic;
    if (!graphic.IsUpdated()) continue;  // something drawn before it took it away
    const platform::Painter::Scope scope(painter);
    if (item.at.clip != kPicture) painter.Clip(item.at.clip);
    painter.Move(item.at.map);
    painter.Multiply({1, 1, 1, item.at.alpha});
    try {
      graphic.Draw(painter, graphic.object.LocalRect());
    } catch (...) {
      platform::log::CurrentException("drawing " + graphic.object.name);
    }
  }
}

std::vector<platform::Ref<Object>> Stage::At(Vec2 point) {
  std::vector<platform::Ref<Object>> found;
  const std::vector<Item> items = Collect();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    Object& object = item->graphic->object;
    if (Hits(*item, point) && (found.empty() || found.back().Get() != &object)) found.emplace_back(&object);
  }
  return found;
}

}  // namespace ui
