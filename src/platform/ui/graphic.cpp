#include "platform/ui/graphic.h"

namespace ui {

void Graphic::OnCopied(const Component& from) {
  const Graphic& other = static_cast<const Graphic&>(from);
  color = other.color;
  takesTouches = other.takesTouches;
  material = other.material ? other.material->Copy() : nullptr;
}

}  // namespace ui
