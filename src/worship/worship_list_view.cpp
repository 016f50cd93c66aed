/*
 * Lets the player pick one piece of furniture for the room. Loading fetches the pieces, restores
 * the sort and filter settings and builds the icons. Pressing an icon moves the selection, which
 * decides the frames, the information panel and whether the set button can be pressed. The context
 * works both ways: it brings the occupied cells of the room, which are only read here, and takes
 * the chosen piece back when the set button is pressed.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/worship.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/user_service.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

using Kinds = Models::Ornament::Constants;

// Furniture that the player has left, for the room.
class WorshipListView : public ViewBase {
 public:
  using Context = WorshipListViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<Context>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    setButton->OnPress(this, [this] {
      // The choice leaves the view only here; the close button drops it.
      context->selected = selected;
      RemoveSelf();
    });
    const JsonCollection answer = co_await AskList(Commands::Palace::GetObjects(true));
    ornamentList = ModelHelper::GetList<Models::Ornament>(answer);
    const Models::UserStatus& status = *UserService::Instance()->status;
    itemNumText->text = platform::Format("{0}/{1}", status.furnitureCount, status.maxFurnitureCount);
    // Must come before SetSort, which arranges the list by the restored settings. The callback
    // rebuilds the icons when the settings change later.
    sortFilterButton->RestoreItem(
        SaveDataKeys::SelectFilterSortWorshipFurniture, {this, [this] { SetSort(); }},
        SortFilterView::ItemShowConditionType::NotPrice, SortFilterView::ItemShowFilterType::Ornament);
    SetSort();
    // Starts with nothing selected, which locks the set button and shows the hint. It needs the
    // loaded list, because the hint has its own wording when there is no furniture.
    OnClickIcon(nullptr);
  }

 private:
  class WorshipListItem : public Component, public ui::PointerEnterHandler, public ui::PointerExitHandler {
   public:
    Event<> eventClick, onMouseEvent, offMouseEvent;
    Shared<Models::Ornament> ornament;

    void SetInfo(Shared<Models::Ornament> info) {
      ornament = info;
      itemImage->sprite = AssetBundleService::LoadAsset<Sprite>(
          ImageHelper::GetItemIconPath(JsonObject(info->iconId).As<i64>()));
      quentityText->text = std::to_string(info->quantity);
      newIcon->SetActive(info->newFlg);
    }
    void SetSelectFrame(bool isSelected) { selectedImage->SetActive(isSelected); }

    void OnCreated() override {
      SetSelectFrame(false);
      mouseOverImage->SetActive(false);
      button->OnPress(this, [this] { eventClick(); });
    }
    void OnPointerEnter(ui::PointerEvent&) override {
      mouseOverImage->SetActive(true);
      onMouseEvent();
    }
    void OnPointerExit(ui::PointerEvent&) override {
      mouseOverImage->SetActive(false);
      offMouseEvent();
    }

   private:
    Ref<ui::Button> button = scene.Neighbour();
    Ref<ui::Image> itemImage = scene["itemImage"];
    Ref<Object> mouseOverImage = scene["mouseOverImage"];
    Ref<Object> selectedImage = scene["selectedImage"];
    Ref<ui::Text> quentityText = scene["quentityText"];
    Ref<Object> newIcon = scene["newIcon"];
  };

  void SetSort() {
    scrollPager->AllChildDestroy();
    // Emptied together with the pager, or OnClickIcon would go on to set frames on destroyed
    // icons.
    icons.clear();
    for (const auto& ornament : sortFilterButton->Arrange(ornamentList)) {
      const Ref<WorshipListItem> icon = itemTemplate.Create();
      icon->SetInfo(ornament);
      // The selection outlives a new sorting: it is compared by record, so the same piece gets its
      // frame back on its new icon.
      icon->SetSelectFrame(ornament == selected);
      // A second press on the selected piece clears the selection. The comparison is made at the
      // time of the press, against whatever is selected then.
      icon->eventClick.Add(this,
                           [this, ornament] { OnClickIcon(ornament == selected ? nullptr : ornament); });
      icon->onMouseEvent.Add(this, [this, ornament] { SetInfoPanel(ornament); });
      // Hovering only previews a piece. On leaving, the panel returns to the selected one, or to
      // the hint if there is none.
      icon->offMouseEvent.Add(this, [this] { SetInfoPanel(selected); });
      scrollPager->SetChild(icon->object);
      icons.push_back(icon);
    }
    scrollPager->FillPage(vacancyTemplate);
    scrollPager->SetForcePageOne();
  }

  // Null means no selection. All changes of the selection go through here, so that frames, panel,
  // set button and tooltip stay in step.
  void OnClickIcon(const Shared<Models::Ornament>& ornament) {
    selected = ornament;
    for (const Ref<WorshipListItem>& icon : icons)
      icon->SetSelectFrame(selected && icon->ornament == selected);
    SetInfoPanel(selected);
    const bool isRefused = selected && selected->setImpossibleFlg == 1;
    // The order matters: CheckCanSet dereferences selected, and a refused piece needs no search of
    // the floor.
    const bool canSet = selected && !isRefused && CheckCanSet();
    setButton->SetInteractable(canSet);
    // The reason appears only for a selected piece that cannot be placed. The text below is also
    // set in the other cases, but stays hidden.
    tooltip->object.SetActive(selected && !canSet);
    tooltip->text = isRefused ? "蓄音機は1個以上設置できません" : "設置出来る場所がありません";
  }

  void SetInfoPanel(const Shared<Models::Ornament>& info) {
    constexpr float kLargest = 200;
    infoFrame->SetActive(static_cast<bool>(info));
    hint->object.SetActive(!info);
    // The hint keeps the scene's own text unless the player has no furniture at all.
    if (ornamentList->empty()) hint->text = "置ける家具がありません。\n商店や交換所で、手に入ります。";
    if (!info) return;
    itemImage->sprite = AssetBundleService::LoadAsset<Sprite>(
        ImageHelper::GetFurniturePath(JsonObject(info->iconId).As<i64>()));
    // The size has to be read after this call, since it is the new sprite's own size that decides
    // the scale.
    itemImage->SetNativeSize();
    const platform::Vec2 size = itemImage->object.Size();
    const bool isLarge = size.x > kLargest || size.y > kLargest;
    // Carpets are halved whatever their size. Other pieces shrink to two thirds if either side is
    // over 200: 300 by 150 is shown as 200 by 100, while 200 by 200 stays as it is.
    const float scale = info->objectType == Kinds::ObjectTypeCarpet ? 0.5f : isLarge ? 2 / 3.0f : 1;
    itemImage->object.SetScale({scale, scale, 1});
    nameText->text = info->itemName;
    infoText->text = info->description;
    detailText->text = std::to_string(info->quantity);
  }

  // Whether there is a free place for it, turned or not.
  bool CheckCanSet() const {
    // A cell keeps its layers as bits, so a carpet is stopped only by another carpet and furniture
    // only by furniture.
    const int layer =
        selected->objectType == Kinds::ObjectTypeCarpet ? Context::TypeCarpet : Context::TypeFurniture;
    const int width = selected->gridWidth, depth = selected->gridDepth;
    const auto fits = [&](int x, int y, int wide, int deep) {
      // Checked before any cell is read, which keeps the loops inside the grid. On a floor 10
      // cells wide, a piece 3 wide can start at x 7 at the latest.
      if (x + wide > std::ssize(context->grids) || y + deep > std::ssize(context->grids[0])) return false;
      for (int i = 0; i < wide; ++i) {
        for (int k = 0; k < deep; ++k) {
          if (context->grids[x + i][y + k] & layer) return false;
        }
      }
      return true;
    };
    for (int x = 0; x < std::ssize(context->grids); ++x) {
      for (int y = 0; y < std::ssize(context->grids[0]); ++y) {
        // Both ways round are tried at each cell, and the first fit ends the search. A piece 2
        // wide and 1 deep is thus accepted for a gap 1 wide and 2 deep.
        if (fits(x, y, width, depth) || fits(x, y, depth, width)) return true;
      }
    }
    return false;
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Text> itemNumText = scene["itemNumText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<WorshipListItem> itemTemplate = scene["itemTemplate"];
  Template<Object> vacancyTemplate = scene["vacancyTemplate"];
  Ref<ui::Text> hint = scene["hint"];
  Ref<Object> infoFrame = scene["infoFrame"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> infoText = scene["infoText"];
  Ref<ui::Text> detailText = scene["detailText"];
  Ref<ui::Button> setButton = scene["setButton"];
  Ref<ui::Text> tooltip = scene["tooltip"];

  std::shared_ptr<Context> context;
  List<Models::Ornament> ornamentList;
  // The icons now in the pager, in the same order; pieces that Arrange leaves out have none.
  std::vector<Ref<WorshipListItem>> icons;
  Shared<Models::Ornament> selected;
};

const platform::Screen<WorshipListView> screen("WorshipListView");

}  // namespace

}  // namespace Korvath
