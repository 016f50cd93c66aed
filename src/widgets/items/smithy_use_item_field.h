#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "platform/ui/pointer.h"
#include "platform/ui/text.h"
#include "records/item_box.h"

namespace Korvath {

// Explains an active item.
class UseItemIndicator : public Component {
 public:
  void SetItem(Shared<Models::ItemBox> item);

 private:
  Ref<Object> baseRect = scene["baseRect"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> detailText = scene["detailText"];
  Ref<ui::Text> limitText = scene["limitText"];
  Shared<Models::ItemBox> item;
};

// One item whose effect lasts.
class SmithyUseItemButton : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void Setup(Shared<Models::ItemBox> item, int index);
  void SetTooltip(const Ref<UseItemIndicator>& tooltip);
  void UpdateEquipmentData(Shared<Models::ItemBox> item);
  const Shared<Models::ItemBox>& GetItemData() const { return item; }

  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override;

 private:
  Step LoadIcon();

  Ref<ui::Image> iconButton = scene["iconButton"];
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Image> stateImage = scene["stateImage"];  // while the pointer is there
  platform::SpritePtr onSprite = scene["onSprite"];
  Ref<UseItemIndicator> tooltip;
  Shared<Models::ItemBox> item;
  int index = 0;
  float defaultX = 0;  // of the tooltip
  bool isOverButton = false;
};

// The items that are at work for the player now, side by side.
class SmithyUseItemField : public Component {
 public:
  void Setup() { SetField(); }

  void OnCreated() override { tooltipPlace = useTooltip->object.Position(); }

 private:
  void SetField();

  Template<SmithyUseItemButton> useItemPrefab = scene["useItemPrefab"];
  Ref<Object> useItemContent = scene["useItemContent"];
  Ref<UseItemIndicator> useTooltip = scene["useTooltip"];
  platform::Vec2 tooltipPlace;
};

}  // namespace Korvath
