#include <algorithm>
#include <array>
#include <ctime>
#include <optional>

#include "platform/drawing/camera.h"
#include "platform/drawing/look.h"
#include "platform/drawing/overlay.h"
#include "platform/drawing/painter.h"
#include "platform/drawing/picture_store.h"
#include "platform/drawing/renderer.h"
#include "platform/log.h"
#include "platform/system/clock.h"
#include "platform/system/worker.h"
#include "platform/ui/canvas.h"
#include "platform/ui/drawn.h"
#include "platform/ui/graphic.h"
#include "platform/ui/rehearsal.h"

namespace ui {

namespace {

using platform::Affine;
using platform::Camera;
using platform::Component;
using platform::Object;
using platform::Painter;
using platform::Rect;
using platform::Renderer;
using platform::Role;
using platform::Vec2;

constexpr Rect kPicture{-platform::kLayoutWidth / 2, -platform::kLayoutHeight / 2, platform::kLayoutWidth,
                        platform::kLayoutHeight};

// What holds for an object and all that stands below it.
struct Surroundings {
  Affine map;
  float z = 0;
  Rect clip = kPicture;  // in the picture
  float alpha = 1;
  int order = 0;
  bool inCanvas = false;
  bool touchable = true;
};

using Item = Drawn;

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

// The cameras that show the layers in this frame.
class Views {
 public:
  Views() {
    for (const Camera* camera : Camera::Every()) {
      if (!camera->IsAlive()) continue;
      for (int layer = 0; layer < kLayers; ++layer) {
        if (!camera->Shows(layer)) continue;
        named_[layer] = true;
        if (!cameras_[layer] && camera->IsUpdated()) cameras_[layer] = camera;
      }
    }
  }
  const Camera* Of(const Object& object) const { return HasLayer(object) ? cameras_[object.layer] : nullptr; }
  // From the world into the picture; false when nobody sees it there.
  bool Place(const Object& object, Affine& map, float z) const {
    if (!HasLayer(object) || !named_[object.layer]) return true;
    const Camera* camera = cameras_[object.layer];
    return camera && camera->Place(map, z);
  }

 private:
  static constexpr int kLayers = 32;
  static bool HasLayer(const Object& object) { return object.layer >= 0 && object.layer < kLayers; }

  std::array<const Camera*, kLayers> cameras_{};
  std::array<bool, kLayers> named_{};
};

// False when the object hides all that it holds.
bool Enter(const Object& object, Surroundings& at) {
  at.map = at.map * object.LocalMap();
  at.z += object.Z();
  for (Component* component : object.Components()) {
    if (component->role == Role::Canvas) {
      if (!component->IsEnabled()) return false;
      at.inCanvas = true;
      if (const int order = static_cast<Canvas*>(component)->sortOrder) at.order = order;
    } else if (component->role == Role::CanvasGroup && component->IsEnabled()) {
      const CanvasGroup& group = *static_cast<CanvasGroup*>(component);
      at.alpha *= std::clamp(group.alpha, 0.0f, 1.0f);
      at.touchable = at.touchable && group.blocksTouches;
    }
  }
  return true;
}

// Whether a list has been scrolled so far that not even what stands over the edges of this part is seen.
bool IsScrolledAway(const Object& part, const Surroundings& list, const Views& views) {
  Affine map = list.map * part.LocalMap();
  if (!views.Place(part, map, list.z + part.Z())) return false;
  const Rect rect = part.LocalRect();
  const Rect seen = Common(
      list.clip, Bounds(map, {rect.x - rect.width, rect.y - rect.height, rect.width * 3, rect.height * 3}));
  return seen.width <= 0 || seen.height <= 0;
}

void Collect(const Object& object, Surroundings at, const Views& views, std::vector<Item>& items) {
  if (!object.IsActive() || !Enter(object, at)) return;
  bool masks = false, isList = false;
  for (Component* component : object.Components()) {
    if (!component->IsEnabled()) continue;
    if (component->role == Role::Mask) masks = true;
    if (component->role == Role::Arranger) isList = isList || component->ArrangesChildren();
    if (component->role != Role::Graphic && component->role != Role::Renderer) continue;
    Affine map = at.map;
    if (!views.Place(object, map, at.z)) continue;
    const Camera* camera = views.Of(object);
    int order = at.order;
    if (component->role == Role::Renderer && !at.inCanvas) {
      order = static_cast<Renderer*>(component)->sortingOrder;
    }
    items.push_back({component, map, camera ? Common(at.clip, camera->Frame()) : at.clip, at.alpha, order,
                     at.touchable, camera});
  }
  if (masks) {
    Affine map = at.map;
    if (views.Place(object, map, at.z)) at.clip = Common(at.clip, Bounds(map, object.LocalRect()));
  }
  isList = isList && at.clip != kPicture;
  for (const Object* child : object.ChildrenInPlace()) {
    if (!isList || !IsScrolledAway(*child, at, views)) Collect(*child, at, views, items);
  }
}

// Parts of a figure follow each other in the tree, and are drawn in their own order.
void SortRenderers(std::vector<Item>& items) {
  const auto isRenderer = [](const Item& item) { return item.component->role == Role::Renderer; };
  for (auto first = items.begin(); first != items.end();) {
    first = std::find_if(first, items.end(), isRenderer);
    const auto last = std::find_if(first, items.end(), [&](const Item& item) {
      return !isRenderer(item) || item.order != first->order;
    });
    std::stable_sort(first, last, [](const Item& a, const Item& b) {
      return static_cast<Renderer*>(a.component)->sortingOrder <
             static_cast<Renderer*>(b.component)->sortingOrder;
    });
    first = last;
  }
}

// Everything that is shown, in the order of drawing.
std::vector<Item> Collect() {
  static std::size_t usual = 0;
  std::vector<Item> items;
  items.reserve(usual);
  const Views views;
  for (const Object* root : Object::Roots()) Collect(*root, {}, views, items);
  usual = items.size() + items.size() / 4;
  std::stable_sort(items.begin(), items.end(),
                   [](const Item& a, const Item& b) { return a.order < b.order; });
  SortRenderers(items);
  return items;
}

void Draw(const Item& item, Painter& painter) {
  const Painter::Scope scope(painter);
  if (item.clip != kPicture) painter.Clip(item.clip);
  painter.Move(item.map);
  painter.Multiply({1, 1, 1, item.alpha});
  try {
    if (item.component->role == Role::Renderer) {
      static_cast<Renderer*>(item.component)->Draw(painter);
    } else {
      Graphic& graphic = *static_cast<Graphic*>(item.component);
      const platform::Color tint = graphic.Tint();
      painter.Multiply(tint);
      graphic.Draw(painter, graphic.object.LocalRect());
      if (tint.r <= 1) return;
      // Brighter than it is: its own light once more.
      const float more = tint.r - 1;
      painter.SetBlend(platform::Blend::Add);
      painter.Multiply({more, more, more, 1});
      graphic.Draw(painter, graphic.object.LocalRect());
    }
  } catch (...) {
    // One that goes on failing in every frame is reported once.
    static std::vector<platform::Ref<Component>> failing;
    std::erase(failing, nullptr);
    const platform::Ref<Component> component = item.component;
    if (std::ranges::find(failing, component) != failing.end()) return;
    failing.push_back(component);
    platform::log::CurrentException("drawing " + item.component->object.name);
  }
}

struct Filtering {
  std::size_t after;  // so many items have been drawn
  platform::ScreenFilter filter;
};

// A camera's part of the picture is complete after the last of its items.
std::vector<Filtering> Filters(const std::vector<Item>& items) {
  std::vector<Filtering> filters;
  for (const Camera* camera : Camera::Every()) {
    if (camera->Filters().empty() || !camera->IsUpdated()) continue;
    const auto last = std::find_if(items.rbegin(), items.rend(), [&](const Item& item) {
      return !camera->layers || item.camera == camera;
    });
    for (const platform::ScreenFilter filter : camera->Filters()) {
      filters.push_back({static_cast<std::size_t>(items.rend() - last), filter});
    }
  }
  return filters;
}

constexpr double kRehearsing = 0.012, kLongestRehearsal = 1;  // seconds of each frame, and in all

struct Rehearsed {
  platform::Ref<Object> object;
  double drawn = 0;      // when a frame was, last
  std::size_t done = 0;  // items
  bool isReady = false;
};
std::vector<std::weak_ptr<Rehearsed>> rehearsed;

// What this thread has done: on a busy machine a screen would never be ready.
double WorkedTime() {
  std::timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

void RehearseSome(Painter& painter) {
  const double end = WorkedTime() + kRehearsing;
  const platform::Rehearsal rehearsal;
  for (const std::weak_ptr<Rehearsed>& waiting : rehearsed) {
    const std::shared_ptr<Rehearsed> next = waiting.lock();
    if (!next || !next->object) continue;
    next->drawn = platform::Clock::UnscaledTime();
    std::vector<Item> items;
    Collect(*next->object, {}, Views(), items);
    // Pictures that are still being decoded are drawn again; meanwhile others begin.
    std::optional<std::size_t> gap;
    for (std::size_t i = next->done; i < items.size() && WorkedTime() < end; ++i) {
      platform::Rehearsal::hasGaps = false;
      items[i].alpha = 1;  // it may fade in
      if (items[i].component->IsUpdated()) ui::Draw(items[i], painter);
      if (platform::Rehearsal::hasGaps && !gap) gap = i;
      next->done = gap.value_or(i + 1);
    }
    if (next->done < items.size()) return;
    next->isReady = true;
  }
}

}  // namespace

bool Drawn::Catches(Vec2 point) const {
  return component->role == Role::Graphic && touchable && clip.Contains(point) && map.Determinant() != 0 &&
         component->object.LocalRect().Contains(map.Inverse().Apply(point)) &&
         static_cast<Graphic*>(component)->TakesTouches();
}

std::vector<Drawn> EverythingDrawn() {
  return Collect();
}

void Stage::Draw(Painter& painter) {
  painter.Fill(kPicture, platform::look::kGround);
  const std::vector<Item> items = Collect();
  const std::vector<Filtering> filters = Filters(items);
  for (std::size_t drawn = 0; drawn <= items.size(); ++drawn) {
    // Something drawn before it may have taken it away.
    if (drawn > 0 && items[drawn - 1].component->IsUpdated()) ui::Draw(items[drawn - 1], painter);
    for (const Filtering& next : filters) {
      if (next.after == drawn) painter.Apply(next.filter);
    }
  }
  platform::Overlay::Draw(painter);
  std::erase_if(rehearsed, [](const auto& other) { return other.expired(); });
  if (!rehearsed.empty()) RehearseSome(painter);
}

platform::Step Rehearse(platform::Ref<Object> object) {
  if (!platform::Worker::isWanted) co_return;
  constexpr double kMinimized = 0.2;  // seconds without a picture
  const double begun = platform::Clock::UnscaledTime();
  const auto own = std::make_shared<Rehearsed>(Rehearsed{std::move(object), begun});
  rehearsed.push_back(own);
  const auto goesOn = [&] {
    const double now = platform::Clock::UnscaledTime();
    return own->object && !own->isReady && now < own->drawn + kMinimized && now < begun + kLongestRehearsal;
  };
  while (goesOn()) co_await platform::NextFrame();
}

std::vector<platform::Ref<Object>> Stage::At(Vec2 point) {
  std::vector<platform::Ref<Object>> found;
  const std::vector<Item> items = Collect();
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    Object& object = item->component->object;
    if (item->Catches(point) && (found.empty() || found.back().Get() != &object)) found.emplace_back(&object);
  }
  return found;
}

}  // namespace ui
