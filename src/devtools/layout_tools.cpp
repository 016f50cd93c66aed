#include "devtools/tool_screen.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/renderer.h"
#include "platform/objects/object_builder.h"
#include "platform/ui/button.h"
#include "stage/view_base.h"
#include "stage/view_service.h"

// Parts that layout work puts into a scene.
namespace Korvath::Development {

namespace {

using platform::Vec2;
using platform::Vec3;

// A line through the world, from near to far.
class SpaceLine : public platform::Renderer {
 public:
  Vec3 from, to;
  float width = scene("lineWidth", 1.0f);

  void Draw(platform::Painter& painter) override {
    const platform::Camera* camera = Viewer();
    if (!camera) return;
    const float begin = camera->WorldToViewport(from).z, end = camera->WorldToViewport(to).z;
    if (begin < kNear && end < kNear) return;
    // Only what lies before the camera.
    const Vec3 cut = from + (to - from) * ((kNear - begin) / (end - begin));
    painter.Move(painter.Map().Inverse());
    painter.Line(OnPicture(*camera, begin < kNear ? cut : from), OnPicture(*camera, end < kNear ? cut : to),
                 width, color);
  }
  void OnCopied(const Component& other) override {
    Renderer::OnCopied(other);
    const SpaceLine& line = static_cast<const SpaceLine&>(other);
    from = line.from;
    to = line.to;
    width = line.width;
  }

 private:
  static constexpr float kNear = 0.05f;

  const platform::Camera* Viewer() const {
    for (const platform::Camera* camera : platform::Camera::Every()) {
      if (camera->Shows(object.layer) && camera->IsUpdated()) return camera;
    }
    return nullptr;
  }
  static Vec2 OnPicture(const platform::Camera& camera, Vec3 world) {
    const Vec3 screen = camera.WorldToScreen(world);
    return {screen.x - platform::kLayoutWidth / 2, screen.y - platform::kLayoutHeight / 2};
  }
};

// Shows the cells on which fighters stand.
class GridShower : public Component {
 public:
  void OnCreated() override {
    constexpr int kFirst = -40, kEnd = 40;
    for (int i = kFirst; i < kEnd; ++i) AddLine({At(i), 0, -1}, {At(i), 0, 3});
    for (int i = kFirst; i < kEnd; ++i) AddLine({-1, 0, At(i)}, {3, 0, At(i)});
  }

 private:
  static constexpr float size = 0.09784999f;
  static constexpr Vec3 offset{-0.281f, 0, -0.558f};

  static float At(int line) { return static_cast<float>(line) * size; }
  void AddLine(Vec3 from, Vec3 to) {
    const Ref<SpaceLine> line = linePrefab.Create(&object);
    line->object.layer = object.layer;
    line->from = offset + from;
    line->to = offset + to;
  }

  Template<SpaceLine> linePrefab = scene["linePrefab"];
};

// Moves what it stands on by a hundredth with each press.
class Mover : public Component {
 public:
  void OnStarted() override {
    constexpr float kStep = 0.01f;
    leftButton->OnPress(this, [this] { Move({-kStep, 0}); });
    rightButton->OnPress(this, [this] { Move({kStep, 0}); });
    upButton->OnPress(this, [this] { Move({0, kStep}); });
    downButton->OnPress(this, [this] { Move({0, -kStep}); });
  }

 private:
  void Move(Vec2 step) {
    const Vec3 now = object.LocalPosition();
    object.SetLocalPosition({now.x + step.x, now.y + step.y, 0});
  }

  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<ui::Button> upButton = scene["upButton"];
  Ref<ui::Button> downButton = scene["downButton"];
};

class Scaler : public Component {
 public:
  void OnStarted() override {
    minusButton->OnPress(this, [this] { Change([](float one) { return std::max(0.5f, one - 0.1f); }); });
    plusButton->OnPress(this, [this] { Change([](float one) { return std::min(3.0f, one + 0.1f); }); });
  }

 private:
  void Change(float (*next)(float)) {
    const Vec3 now = target->Scale();
    target->SetScale({next(now.x), next(now.y), next(now.z)});
  }

  Ref<Object> target = scene["target"];
  Ref<ui::Button> minusButton = scene["minusButton"];
  Ref<ui::Button> plusButton = scene["plusButton"];
};

const platform::Part<SpaceLine> line;
const platform::Part<GridShower> grid;
const platform::Part<Mover> mover;
const platform::Part<Scaler> scaler;

// All that these two show stands in their layouts.
class LayoutTestView : public ViewBase {};

class EffectTestView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    closeButton->OnPress(this, [this] { ViewService::Instance()->ChangeView(object.name); });
    co_return;
  }

 private:
  Ref<ui::Button> closeButton = scene["closeButton"];  // plays them all again
};

const ToolScreen<LayoutTestView> layoutTest("LayoutTestView");
const ToolScreen<EffectTestView> effectTest("EffectTestView");

}  // namespace

}  // namespace Korvath::Development
