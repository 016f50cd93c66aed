#include "widgets/items/item_icons.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr i64 kMostShown = 999999;
constexpr platform::Color kAsleep{167 / 255.0f, 167 / 255.0f, 167 / 255.0f, 1};

constexpr std::pair<std::string_view, std::string_view> kSubCategories[] = {
    {"1001", "素材：売却素材"},
    {"1101", "素材：錬金素材"},
    {"1201", "素材：精錬素材"},
    {"1301", "素材：刻印"},
    {"1401", "素材：施設素材"},
    {"1501", "素材：生成素材"},
    {"1601", "素材：贈物"},
    {"1701", "素材：陰陽転身素材"},
    {"1711", "素材：覚醒素材"},
    {"1801", "素材：その他"},
    {"3001", "備品：印粉"},
    {"3101", "備品：炭"},
    {"3201", "備品：本殿背景絵巻"},
    {"3202", "備品：社背景絵巻"},
    {"3203", "備品：拝殿背景絵巻"},
    {"3301", "備品：指揮指南書"},
    {"3402", "備品：獲得経験値上昇"},
    {"3403", "備品：獲得界貨上昇"},
    {"3404", "備品：獲得想珠上昇"},
    {"3405", "備品：獲得食材上昇"},
    {"3409", "備品：獲得投票券上昇"},
    {"3410", "備品：獲得種上昇"},
    {"3501", "備品：カァくん衣装"},
    {"3601", "備品：通行手形"},
    {"3701", "備品：瑠璃石"},
    {"3802", "備品：その他"},
    {"4001", "置物：設置型"},
    {"4002", "置物：床型"},
    {"4003", "置物：設置型（上置き）"},
    {"4004", "置物：移動型"},
    {"5001", "産魂：灯明"},
    {"5002", "産魂：その他"},
    {"5003", "産魂：鶺鴒ノ火種"}};

const platform::Part<ItemIcon> itemIcon;
const platform::Part<ItemIconSmall> itemIconSmall;
const platform::Part<ItemIconCommon> itemIconCommon;
const platform::Part<ItemSaleIcon> itemSaleIcon;
const platform::Part<ItemSubCategory> itemSubCategory;

i64 Number(const JsonDictionary& record, std::string_view key) {
  const JsonObject* member = record.Find(key);
  return member ? member->As<i64>() : 0;
}

}  // namespace

// --- The inventory's icon.

void ItemIcon::Initialize(const JsonObject& record) {
  Item = record;
  IsSelected = false;
  const JsonDictionary item = record.Dictionary();
  const bool isEquipment = item.ContainsKey("equipment_id");
  const i64 iconId = Number(item, "icon_id");
  image->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      isEquipment ? ImageHelper::GetEquipmentIconPath(iconId) : ImageHelper::GetItemIconPath(iconId));
  attributeIcon->object.SetActive(isEquipment && Number(item, "part_type") == 0);
  levelIcon->object.SetActive(isEquipment && Number(item, "equipment_level") > 0);
  if (isEquipment) {
    SetAttribute(item);
    SetLevel(item);
  }
  IsCanSale = !item.ContainsKey("can_sale_flg") || Number(item, "can_sale_flg") != 0;
}

void ItemIcon::SetAttribute(const JsonDictionary& record) {
  std::string_view attribute = "dark";
  for (const std::string_view element : {"holy", "earth", "thunder", "wind", "water", "fire"}) {
    if (Number(record, "attack_" + std::string(element)) > 0) attribute = element;
  }
  attributeIcon->ChangeTexture(attribute);
}

void ItemIcon::SetLevel(const JsonDictionary& record) {
  levelIcon->ChangeTexture(Number(record, "equipment_level"));
}

// --- In a grid.

void ItemIconSmall::OnCreated() {
  button->OnPress(this, [this] {
    ShowHover(false);
    onPointerClick(Item, this);
  });
}

void ItemIconSmall::Initialize(const JsonObject& record, Callback<void(JsonObject)> onEnter,
                               Callback<void()> onExit,
                               Callback<void(JsonObject, Ref<ItemIconSmall>)> onClick) {
  ItemIcon::Initialize(record);
  mouseOnImage->SetActive(false);
  selectedImage->SetActive(false);
  onPointerEnter = std::move(onEnter);
  onPointerExit = std::move(onExit);
  onPointerClick = std::move(onClick);
  const JsonDictionary item = record.Dictionary();
  const bool isEquipment = item.ContainsKey("equipment_id");
  EquipNow = isEquipment && Number(item, "card_seq_id") != 0;
  const i64 held = Number(item, "quantity");
  quantity->object.SetActive(!isEquipment);
  quantity->text = held > kMostShown ? "999999+" : std::to_string(held);
  newIcon->SetActive(item.GetObject("new").As<bool>());
  equipmentNowText->SetActive(EquipNow);
  button->SetInteractable(!EquipNow);
}

void ItemIconSmall::ShowHover(bool shown) {
  if (!IsSelected && !EquipNow) mouseOnImage->SetActive(shown);
}

void ItemIconSmall::OnPointerEnter(ui::PointerEvent&) {
  if (!onPointerEnter) return;
  ShowHover(true);
  onPointerEnter(Item);
}

void ItemIconSmall::OnPointerExit(ui::PointerEvent&) {
  if (!onPointerExit) return;
  ShowHover(false);
  onPointerExit();
}

void ItemIconSmall::SetSelectedState(bool forcibly) {
  if (EquipNow) return;
  IsSelected = forcibly || !IsSelected;
  mouseOnImage->SetActive(!IsSelected);
  selectedImage->SetActive(IsSelected);
  newIcon->SetActive(false);
}

void ItemIconSmall::ReleaseSelectedState() {
  if (EquipNow) return;
  IsSelected = false;
  mouseOnImage->SetActive(false);
  selectedImage->SetActive(false);
}

// --- Everywhere else.

void ItemIconCommon::Setup(const ItemIconCommonData& data) {
  SetIconSprite(data.iconImage);
  quantity->object.SetActive(data.quantity.has_value());
  if (data.quantity) quantity->text = *data.quantity == "0" ? "" : *data.quantity;
  jobIcon->object.SetActive(data.jobIconImage != nullptr);
  if (data.jobIconImage) jobIcon->Image()->sprite = data.jobIconImage;
  prizeTitle->object.SetActive(data.showPrizeTitle);
}

void ItemIconCommon::Reset() {
  quantity->text.clear();
  SetIconSprite(nullptr);
  jobIcon->Image()->sprite = nullptr;
  jobIcon->object.SetActive(false);
}

void ItemIconCommon::SetIconSprite(const platform::SpritePtr& sprite) {
  iconImage->sprite = sprite;
  iconImage->object.SetActive(sprite != nullptr);
}

void ItemIconCommon::ChangeTexture(std::string_view key) {
  icon->ChangeTexture(key);
  iconImage->object.SetActive(iconImage->sprite != nullptr);
}

void ItemIconCommon::ChangeJobIconTexture(std::string_view key) {
  jobIcon->ChangeTexture(key);
  jobIcon->object.SetActive(jobIcon->Image()->sprite != nullptr);
}

void ItemIconCommon::ChangeGrayMode(bool isGray) {
  const platform::MaterialPtr material = isGray ? platform::Material::Named("grey") : nullptr;
  iconImage->material = material;
  prizeTitle->material = material;
  quantity->color = isGray ? kAsleep : platform::Color{1, 1, 1, 1};
}

void ItemIconCommon::SetParentSize() {
  const platform::Rect holder = object.Parent()->LocalRect(), own = object.LocalRect();
  if (own.width > 0 && own.height > 0)
    object.SetScale({holder.width / own.width, holder.height / own.height});
}

void ItemCount::SetInfomation(const std::string& categoryName, i32 held, i32 most) {
  category->text = categoryName;
  count->text = std::to_string(held);
  maxCount->text = std::to_string(most);
}

void ItemSaleIcon::ChangeTexture(std::string_view key) {
  object.SetActive(GetTexture(key) != nullptr);
  SwitchableImage::ChangeTexture(key);
}

void ItemSubCategory::ChangeSubCategoryText(std::string_view code) {
  const auto* label =
      std::ranges::find(kSubCategories, code, &std::pair<std::string_view, std::string_view>::first);
  text->text = label == std::end(kSubCategories) ? "" : "「" + std::string(label->second) + "」";
}

}  // namespace Korvath
