#include "menus/shop_resource_model.h"

#include "platform/text.h"

namespace Korvath {

void ShopResourceModel::Setup(i64 max, i64 now) {
  isOverButton = false;
  nowResource = now;
  maxResource = max;
  nowResourceText->text = platform::ToText(now);
  const float free = max <= 0 ? 0 : now == 0 ? 1 : 1 - static_cast<float>(now) / static_cast<float>(max);
  gageImage->sprite = free < 0 ? limitSprite : normalSprite;
  const platform::Vec3 scale = barObject->Scale();
  barObject->SetScale({std::max(0.0f, free), scale.y, scale.z});
}

void ShopResourceModel::OnPointerEnter(ui::PointerEvent&) {
  if (std::exchange(isOverButton, true)) return;
  tooltip->Setup(nowResource, maxResource);
}

}  // namespace Korvath
