#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "widgets/equipment/equipment_icons.h"
#include "widgets/heroes/marks.h"

namespace Korvath {

// One item or piece of equipment, as the inventory's answers describe it.
class ItemIcon : public Component {
 public:
  void Initialize(const JsonObject& record);

  JsonObject Item;
  bool IsSelected = false;
  bool IsCanSale = true;

 private:
  void SetAttribute(const JsonDictionary& record);
  void SetLevel(const JsonDictionary& record);

  Ref<ui::Image> image = scene["image"];
  Ref<AttributeIcon> attributeIcon = scene["attributeIcon"];
  Ref<EquipmentLevelIcon> levelIcon = scene["levelIcon"];
};

// An item in a grid, where it is pointed at, chosen and counted.
class ItemIconSmall : public ItemIcon, public ui::PointerEnterHandler, public ui::PointerExitHandler {
 public:
  void Initialize(const JsonObject& record, Callback<void(JsonObject)> onEnter, Callback<void()> onExit,
                  Callback<void(JsonObject, Ref<ItemIconSmall>)> onClick);
  void SetSelectedState(bool forcibly);
  void ReleaseSelectedState();
  const Ref<ui::Button>& Button() const { return button; }

  bool EquipNow = false;  // a hero wears it

  void OnCreated() override;
  void OnPointerEnter(ui::PointerEvent&) override;
  void OnPointerExit(ui::PointerEvent&) override;

 private:
  void ShowHover(bool shown);

  Ref<ui::Button> button = scene.Neighbour();
  Ref<Object> mouseOnImage = scene["mouseOnImage"];
  Ref<Object> selectedImage = scene["selectedImage"];
  Ref<ui::Text> quantity = scene["quantity"];
  Ref<Object> newIcon = scene["newIcon"];
  Ref<Object> equipmentNowText = scene["equipmentNowText"];
  Callback<void(JsonObject)> onPointerEnter;
  Callback<void()> onPointerExit;
  Callback<void(JsonObject, Ref<ItemIconSmall>)> onPointerClick;
};

// An item or a prize wherever else one is shown.
class ItemIconCommon : public Component {
 public:
  struct ItemIconCommonData {
    platform::SpritePtr iconImage, jobIconImage;
    std::optional<std::string> quantity;  // none hides it
    bool showPrizeTitle = false;
  };

  void Setup(const ItemIconCommonData& data);
  void Reset();
  void ChangeTexture(std::string_view key);  // a currency or a resource
  void SetIconSprite(const platform::SpritePtr& sprite);
  void ChangeJobIconActive(bool active) { jobIcon->object.SetActive(active); }
  void ChangeJobIconTexture(std::string_view key);
  void ChangeGrayMode(bool isGray);
  void SetParentSize();  // fills its holder
  const Ref<SwitchableImage>& Icon() const { return icon; }

 private:
  Ref<SwitchableImage> icon = scene["icon"];
  Ref<ui::Image> iconImage = icon->Image();  // one picture, whichever way it is chosen
  Ref<ui::Text> quantity = scene["quantity"];
  Ref<JobIcon> jobIcon = scene["jobIcon"];
  Ref<ui::Image> prizeTitle = scene["prizeTitle"];
};

class ItemCount : public Component {
 public:
  void SetInfomation(const std::string& categoryName, i32 held, i32 most);

 private:
  Ref<ui::Text> category = scene["category"];
  Ref<ui::Text> count = scene["count"];
  Ref<ui::Text> maxCount = scene["maxCount"];
};

// Why an offer is special.
// Waits for a layout that names it.
struct ItemSaleIcon : SwitchableImage {
  void ChangeTexture(std::string_view key);  // none for an unknown key
};

class ItemSubCategory : public Component {
 public:
  void ChangeSubCategoryText(std::string_view code);

 private:
  Ref<ui::Text> text = scene.Neighbour();
};

}  // namespace Korvath
