#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/shop.h"
#include "menus/resource_counters.h"
#include "net/commands/inventory.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "records/item_box.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/items/item_icons.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

using Conditions = SortFilterView::ItemShowConditionType;
using Filters = SortFilterView::ItemShowFilterType;

enum Tab : int { Equipment, Material, Supply, Furniture, Booster };

struct Page {
  std::string_view name, error, saveKey;
  Conditions conditions;
  Filters filters;
  i32 Models::UserStatus::*most;
  std::string_view action;  // what is done with an item
};

const Page& PageOf(Tab tab) {
  using Status = Models::UserStatus;
  static const Page pages[] = {
      {},
      {"素材", "素材取得エラー", SaveDataKeys::SelectFilterSortInventoryMaterial, Conditions::All,
       Filters::Material, &Status::maxMaterialCount, "売却する"},
      {"備品", "備品取得エラー", SaveDataKeys::SelectFilterSortInventorySupply, Conditions::NotPrice,
       Filters::Supply, &Status::maxSupplyCount, "使用する"},
      {"置物", "置物取得エラー", SaveDataKeys::SelectFilterSortInventoryFurniture, Conditions::NotPrice,
       Filters::Ornament, &Status::maxFurnitureCount, ""},
      {"産魂", "産魂取得エラー", SaveDataKeys::SelectFilterSortInventoryBooster, Conditions::NotPrice,
       Filters::Booster, &Status::maxBoosterCount, "使用する"}};
  return pages[tab];
}

bool IsBackground(const JsonDictionary& item) {
  const i64 kind = item.GetObject("sub_category").As<i64>();
  return kind >= 3200 && kind < 3300;
}

// --- Everything that the player keeps, kind by kind.

class InventoryView : public ViewBase {
 public:
  using Context = InventoryViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  void OpenTab(InventoryTabType type);
  void ShowEquipment(InventoryTabType part);
  Step Load(Tab tab);
  Step Load(Tab tab, std::string error);
  RpcCommand Command(Tab tab) const;
  void SetSortFilter();
  void ShowMoney();

  void Press(const JsonObject& item, const Ref<ItemIconSmall>& icon);
  void SetItemInfo(const JsonDictionary& item);
  void HideItemInfoField();
  Step SetBackground(JsonDictionary item);
  void ShowAction();
  bool MayAct() const;

  Step Act();
  Step Sell(JsonDictionary item);
  Step Use(JsonDictionary item);
  void Close();

  bool IsPicking() const { return context->boosterType != 0; }

  Ref<TabRow> tabRow = scene["tabRow"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> money = scene["money"];
  Ref<ui::Text> battleCoin = scene["battleCoin"];
  Ref<UserServiceObserver> observer = scene.Neighbour();
  Ref<Object> equipmentPage = scene["equipmentPage"];

  Ref<Object> itemPage = scene["itemPage"];
  Ref<ItemCount> categoryInfoField = scene["categoryInfoField"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<ItemIconSmall> iconTemplate = scene["iconTemplate"];
  Template<Object> emptyIconTemplate = scene["emptyIconTemplate"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<Object> emptyText = scene["emptyText"];

  Ref<Object> iconInfoField = scene["iconInfoField"];
  Ref<ItemIcon> itemIconLarge = scene["itemIconLarge"];
  Ref<ui::Text> itemName = scene["itemName"];
  Ref<ItemSubCategory> subCategoryName = scene["subCategoryName"];
  Ref<ui::Text> quantity = scene["quantity"];
  Ref<Object> quantityContainer = scene["quantityContainer"];
  Ref<Object> supplyInfo = scene["supplyInfo"];
  Ref<ui::Text> description = scene["description"];
  Ref<Object> backgroundSupplyInfo = scene["backgroundSupplyInfo"];
  Ref<ui::Text> bgDescription = scene["bgDescription"];
  Ref<ui::Text> notice = scene["notice"];
  Ref<Object> warning = scene["warning"];  // it will be lost
  Ref<ui::Image> backgroundSupplyImage = scene["backgroundSupplyImage"];
  Ref<Object> priceInfo = scene["priceInfo"];
  Ref<SwitchableImage> coinIcon = scene["coinIcon"];
  Ref<ui::Text> price = scene["price"];
  Ref<ui::Text> priceIfAllSaled = scene["priceIfAllSaled"];
  Ref<ui::Button> actionButton = scene["actionButton"];

  std::shared_ptr<Context> context;
  Tab selectedTab = Material;
  JsonCollection items;
  std::vector<Ref<ItemIconSmall>> icons;
  JsonDictionary selected, shown;  // the chosen item; the one that is told of
  StepHandle acting, loading;
};

Step InventoryView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  closeButton->OnPress(this, [this] { Close(); });
  actionButton->OnPress(this, [this] {
    if (!acting.IsRunning() && !selected.IsNothing()) acting = StartStep(Act());
  });
  tabRow->onChange.Add(this, [this](int tab) {
    OpenTab(static_cast<InventoryTabType>(static_cast<int>(InventoryTabType::Equipment) + tab));
  });
  observer->SetListener({this, [this] { ShowMoney(); }});
  ShowMoney();
  HideItemInfoField();
  for (const Tab tab : {Equipment, Material, Supply, Furniture}) {
    tabRow->Tabs()[tab]->object.SetActive(!IsPicking());
  }
  const InventoryTabType first = IsPicking() ? InventoryTabType::Booster : context->tab;
  tabRow->Choose(std::max(0, static_cast<int>(first) - static_cast<int>(InventoryTabType::Equipment)));
  SoundService::Instance()->PlaySe(Sounds::kTab);  // the page is turned to
  OpenTab(first);
  if (loading.IsRunning()) co_await loading;
}

void InventoryView::ShowMoney() {
  const Models::UserResource& own = *UserService::Instance()->resource;
  money->text = ResourcesIndicator::GetResourceText(own.money);
  battleCoin->text = ResourcesIndicator::GetResourceText(own.battleCoin);
}

// --- Its pages.

void InventoryView::OpenTab(InventoryTabType type) {
  selectedTab =
      static_cast<Tab>(std::max(0, static_cast<int>(type) - static_cast<int>(InventoryTabType::Equipment)));
  itemPage->SetActive(selectedTab != Equipment);
  equipmentPage->SetActive(selectedTab == Equipment);
  if (const Ref<ViewBase> open = ViewService::GetView<ViewBase>(InventoryEquipmentContext().GetViewName()))
    ViewService::Instance()->RemoveView(open);
  selected = shown = {};
  HideItemInfoField();
  loading.Stop();
  if (selectedTab == Equipment) return ShowEquipment(type);
  const Page& page = PageOf(selectedTab);
  items = JsonCollection::Of({});
  sortFilterButton->RestoreItem(page.saveKey, {this, [this] { SetSortFilter(); }}, page.conditions,
                                page.filters);
  loading = StartStep(Load(selectedTab));
}

void InventoryView::ShowEquipment(InventoryTabType part) {
  const auto equipment = std::make_shared<InventoryEquipmentContext>();
  equipment->part = part;
  ViewService::Instance()->AddView(equipment, equipmentPage);
}

RpcCommand InventoryView::Command(Tab tab) const {
  using Box = Commands::ItemBox;
  switch (tab) {
    case Supply:
      return Box::GetSupplyItemsAll(true);
    case Furniture:
      return Box::GetFurnitureItemsAll(true);
    case Booster:
      if (context->boosterType == 1) return Box::GetGachaGeneration_1ItemsAll(true);
      return IsPicking() ? Box::GetGachaGeneration_2ItemsAll(true) : Box::GetBoosterItemsAll(true);
    default:
      return Box::GetMaterialItemsAll(true);
  }
}

Step InventoryView::Load(Tab tab) {
  return Load(tab, std::string(PageOf(tab).error));
}

Step InventoryView::Load(Tab tab, std::string error) {
  const Page& page = PageOf(tab);
  items = co_await AskList(Command(tab), error);
  categoryInfoField->SetInfomation(std::string(page.name), static_cast<i32>(items.Count()),
                                   (*UserService::Instance()->status).*page.most);
  // What was chosen may be used up.
  const i64 id = selected.IsNothing() ? 0 : selected.GetObject("item_id").As<i64>();
  selected = {};
  for (const JsonObject& item : items) {
    if (id != 0 && item["item_id"].As<i64>() == id) selected = item.Dictionary();
  }
  SetSortFilter();
  HideItemInfoField();
  for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) view->OnUpdateByInventory();
}

// The drawers of a page are always all there.
void InventoryView::SetSortFilter() {
  List<Models::ItemBox> boxes = List<Models::ItemBox>::Of();
  for (const JsonObject& item : items) boxes->push_back(New<Models::ItemBox>(item.Dictionary()));
  boxes = sortFilterButton->Arrange(boxes);
  scrollPager->AllChildDestroy();
  icons.clear();
  for (const Shared<Models::ItemBox>& box : boxes) {
    const auto item = std::ranges::find_if(
        items, [&](const JsonObject& record) { return record["item_id"].As<i64>() == box->itemId; });
    const Ref<ItemIconSmall> icon = iconTemplate.Create();
    icon->Initialize(*item, {this, [this](const JsonObject& record) { SetItemInfo(record.Dictionary()); }},
                     {this, [this] { HideItemInfoField(); }},
                     {this, [this](const JsonObject& record, const Ref<ItemIconSmall>& pressed) {
                        Press(record, pressed);
                      }});
    if (!selected.IsNothing() && selected.GetObject("item_id").As<i64>() == box->itemId)
      icon->SetSelectedState(true);
    scrollPager->SetChild(icon->object);
    icons.push_back(icon);
  }
  scrollPager->FillPage(emptyIconTemplate);
  scrollPager->SetForcePageOne();
  emptyText->SetActive(icons.empty());
}

// --- The chosen item.

void InventoryView::Press(const JsonObject& item, const Ref<ItemIconSmall>& icon) {
  const bool isChosen = icon->IsSelected;
  for (const Ref<ItemIconSmall>& other : icons) other->ReleaseSelectedState();
  selected = {};
  if (!isChosen) {
    icon->SetSelectedState(true);
    selected = item.Dictionary();
  }
  HideItemInfoField();
}

// Without the pointer on another one, the chosen item is told of.
void InventoryView::HideItemInfoField() {
  if (!selected.IsNothing()) return SetItemInfo(selected);
  shown = {};
  iconInfoField->SetActive(false);
  ShowAction();
}

void InventoryView::SetItemInfo(const JsonDictionary& item) {
  constexpr std::string_view kCostume = "3501";
  shown = item;
  const i64 held = item.GetObject("quantity").As<i64>(), one = item.GetObject("price").As<i64>();
  const std::string kind = item.GetObject("sub_category").ToString();
  const bool isBackground = IsBackground(item), isSold = selectedTab == Material;
  iconInfoField->SetActive(true);
  itemIconLarge->Initialize(item);
  itemName->text = item.GetObject("item_name").ToString();
  subCategoryName->ChangeSubCategoryText(kind);
  description->text = bgDescription->text = item.GetObject("description").ToString();
  supplyInfo->SetActive(!isBackground);
  backgroundSupplyInfo->SetActive(isBackground);
  quantity->text = std::to_string(held);
  quantityContainer->SetActive(!isBackground);
  priceInfo->SetActive(isSold);
  const bool canSale = itemIconLarge->IsCanSale;
  price->text = canSale ? std::to_string(one) : "売却不可";
  priceIfAllSaled->text = canSale ? std::to_string(one * held) : "売却不可";
  coinIcon->ChangeTexture(item.GetObject("price_type").ToString());
  const bool isKept = isBackground || kind == kCostume;
  notice->object.SetActive(selectedTab == Supply && isKept);
  notice->text = isBackground ? "背景絵巻は使用しても失われません" : "八咫烏衣装は使用しても失われません";
  warning->SetActive(selectedTab == Supply && !isKept);
  backgroundSupplyImage->object.SetActive(false);
  if (isBackground) StartStep(SetBackground(item));
  ShowAction();
}

Step InventoryView::SetBackground(JsonDictionary item) {
  const i64 id = item.GetObject("item_id").As<i64>();
  const platform::SpritePtr picture =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(ImageHelper::GetBackGroundPath(id));
  if (!picture || shown.IsNothing() || shown.GetObject("item_id").As<i64>() != id) co_return;
  backgroundSupplyImage->sprite = picture;
  backgroundSupplyImage->object.SetActive(true);
}

void InventoryView::ShowAction() {
  const std::string_view action = PageOf(selectedTab).action;
  actionButton->object.SetActive(!action.empty());
  actionButton->text = action;
  actionButton->SetInteractable(MayAct());
}

// A material can be sold unless it says otherwise.
bool InventoryView::MayAct() const {
  if (selected.IsNothing()) return false;
  if (selectedTab != Material) return selected.GetObject("can_use").As<i64>() == 1;
  const JsonObject* isSold = selected.Find("can_sale_flg");
  return !isSold || isSold->As<i64>() != 0;
}

// --- It is sold or used.

Step InventoryView::Act() {
  const JsonDictionary item = selected;
  if (selectedTab == Material) {
    co_await Sell(item);
  } else {
    co_await Use(item);
  }
}

Step InventoryView::Sell(JsonDictionary item) {
  const bool isLast = item.GetObject("quantity").As<i64>() == 1;
  const std::shared_ptr<SaleMaterialsViewContext> sale =
      isLast ? std::make_shared<SaleMaterialViewContext>() : std::make_shared<SaleMaterialsViewContext>();
  sale->item = item;
  co_await ShowUntilClosed(sale);
  if (sale->isSold) co_await Load(Material);
}

Step InventoryView::Use(JsonDictionary item) {
  constexpr i64 kForBirth = 3;
  const Tab tab = selectedTab;
  const bool isPicked = IsPicking() && item.GetObject("usable_type").As<i64>() == kForBirth;
  if (!isPicked) {
    std::shared_ptr<UseSupplyViewContext> use = std::make_shared<UseSupplyViewContext>();
    if (tab == Booster) {
      use = std::make_shared<UseBoosterViewContext>();
    } else if (IsBackground(item)) {
      use = std::make_shared<UseBackgroundSupplyViewContext>();
    } else if (item.GetObject("multiple_use").As<i64>() != 0) {
      use = std::make_shared<UseSuppliesViewContext>();
    }
    use->item = item;
    co_await ShowUntilClosed(use);
    if (!use->isUsed || IsBackground(item)) co_return;  // a background is not used up
    co_await Load(tab, !IsPicking()                ? std::string(PageOf(tab).error)
                       : context->boosterType == 1 ? "神代鶺鴒台用のアイテム取得エラー"
                                                   : "桜代鶺鴒台用のアイテム取得エラー");
    // Heroes that are shown below may have got it. A light is for none of them, and parents stay chosen.
    if (tab == Supply) {
      for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) view->OnUpdateByMailBox({"card"});
    }
  }
  const std::shared_ptr<Context> opener = context;
  if (IsPicking()) RemoveSelf();
  opener->closeWindow(item);
}

void InventoryView::Close() {
  const std::shared_ptr<Context> closed = context;
  RemoveSelf();
  closed->returnWindow();
}

const platform::Screen<InventoryView> screen("InventoryView");

}  // namespace

}  // namespace Korvath
