#include "platform/base.h"
#include "platform/objects/object_builder.h"
#include "platform/ui/graphic.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

namespace {

// On a touch area, where nothing can be seen: what the mouse points at through it gets brighter.
class LightsUp : public Component, public HoverHandler {
 public:
  void OnHover(bool isOver) override {
    constexpr float kLit = 1.2f, kSeconds = 0.1f;
    const platform::Color tint = isOver ? platform::Color{kLit, kLit, kLit, 1} : platform::Color();
    for (const std::string& each : what) {
      const Ref<Object> lit = object.Parent()->Find(each);
      for (const Ref<ui::Graphic>& graphic : lit->AllBelow<ui::Graphic>()) graphic->CrossFade(tint, kSeconds);
    }
  }

 private:
  std::vector<std::string> what = scene["what"];  // beside the area, or in what stands there
};

const platform::Part<LightsUp> part;

}  // namespace

}  // namespace Korvath
