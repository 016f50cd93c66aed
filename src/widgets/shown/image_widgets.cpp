/*
 * Swaps sprites supplied by the layout, on a container's direct children or on a single button.
 */
#include "widgets/shown/image_widgets.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<MouseOnImageManager> mouseOnImageManager;
const platform::Part<Generation1MouseOn> generation1MouseOn;

}  // namespace

void PanelIconManager::SetPanel(bool warning) {
  for (const Ref<Object>& panel : panelContainer->Children()) {
    if (const Ref<ui::Image> image = panel->Get<ui::Image>()) {
      image->sprite = warning ? unusablePanel : usablepanel;
    }
  }
}

void SpHomeButton::SetSprite(SpriteType type) {
  const auto index = static_cast<std::size_t>(type);
  // The list comes from the layout and may be shorter than the enum; the button then keeps its
  // picture.
  if (index < Sprites.size()) image->sprite = Sprites[index];
}

}  // namespace Korvath
