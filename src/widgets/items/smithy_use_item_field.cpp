#include "widgets/items/smithy_use_item_field.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "core/config_service.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/user_service.h"

namespace Korvath {

namespace {

constexpr float kStep = 41;  // from one icon to the next
constexpr float kHeight = 73, kHeightWithLimit = 95;

const platform::Part<SmithyUseItemField> part;

}  // namespace

void UseItemIndicator::SetItem(Shared<Models::ItemBox> item) {
  this->item = std::move(item);
  nameText->text = this->item->itemName;
  detailText->text = this->item->description;
  const bool isLimited = this->item->stackCount < 1;
  limitText->object.SetActive(isLimited);
  if (isLimited) limitText->text = this->item->expireDate;
  baseRect->SetSize({baseRect->Size().x, isLimited ? kHeightWithLimit : kHeight});
}

void SmithyUseItemButton::Setup(Shared<Models::ItemBox> item, int index) {
  this->index = index;
  stateImage->object.SetActive(false);
  UpdateEquipmentData(std::move(item));
}

void SmithyUseItemButton::UpdateEquipmentData(Shared<Models::ItemBox> item) {
  this->item = std::move(item);
  StartStep(LoadIcon());
}

Step SmithyUseItemButton::LoadIcon() {
  const i64 icon = platform::ToInteger<i64>(item->iconId).value_or(0);
  iconImage->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(ImageHelper::GetItemIconPath(icon));
}

void SmithyUseItemButton::SetTooltip(const Ref<UseItemIndicator>& tooltip) {
  this->tooltip = tooltip;
  defaultX = tooltip->object.LocalPosition().x;
}

void SmithyUseItemButton::OnPointerEnter(ui::PointerEvent&) {
  if (std::exchange(isOverButton, true)) return;
  stateImage->sprite = onSprite;
  stateImage->object.SetActive(true);
  if (!tooltip) return;
  Object& window = tooltip->object;
  const float start = IsPhone() ? defaultX : 0;
  window.SetActive(true);
  window.SetLocalPosition({start + kStep * static_cast<float>(index), window.LocalPosition().y});
  tooltip->SetItem(item);
}

void SmithyUseItemButton::OnPointerExit(ui::PointerEvent&) {
  if (!std::exchange(isOverButton, false)) return;
  stateImage->object.SetActive(false);
  if (tooltip) tooltip->object.SetActive(false);
}

void SmithyUseItemField::SetField() {
  useItemContent->DestroyChildren();
  useTooltip->object.SetActive(false);
  useTooltip->object.SetPosition(tooltipPlace);  // it stands where the last icon called it
  const Shared<Models::UserStatus>& status = UserService::Instance()->status;
  if (!status) return;
  int index = 0;
  for (const JsonObject& effect : status->effects) {
    const Ref<SmithyUseItemButton> icon = useItemPrefab.Create(useItemContent);
    icon->Setup(New<Models::ItemBox>(effect.Dictionary()), index++);
    icon->SetTooltip(useTooltip);
  }
}

}  // namespace Korvath
