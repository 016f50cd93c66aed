/*
 * Shows the player's equipment of one part as a grid of icons, tells about single pieces and sells
 * the chosen ones. Load fetches the records, SetSortFilter turns them into the sorted list and
 * drops the choice, and the pager asks ShowPiece for the icons. Pieces are marked through Press
 * alone, which keeps their flags and the list of chosen indexes in step. ShowChosen has to follow,
 * to bring the buttons and the details up to date.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/shop.h"
#include "core/config_service.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/items/item_icons.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

// --- The inventory's page for equipment.

class InventoryEquipment : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const InventoryTabType part = event.GetContext<InventoryEquipmentContext>()->part;
    // A context that names no single part keeps the one looked at last.
    if (part < InventoryTabType::Equipment) selectedPart = static_cast<int>(part);
    partTabs->Choose(selectedPart);
    // Listens only after the opening tab is set, so that Choose cannot start a load through this
    // listener beside the one below.
    partTabs->onChange.Add(this, [this](int tab) {
      selectedPart = tab;
      // A load begun by an earlier tab is stopped first, so that its late answer does not fill the
      // page of the new part.
      loading.Stop();
      loading = StartStep(Load());
    });
    // Has to come before Load, which ends in SetSortFilter and there asks this button for the
    // arrangement.
    sortFilterButton->RestoreEquipment(SaveDataKeys::SelectFilterSortInventoryEquipment,
                                       {this, [this] { SetSortFilter(); }});
    selectAllButton->OnPress(this, [this] { SelectAll(); });
    saleButton->OnPress(this, [this] {
      // A further press does nothing while a sale is still under way.
      if (!selling.IsRunning()) selling = StartStep(Sell());
    });
    co_await Load();
  }

 private:
  Step Load();
  void SetSortFilter();
  void ShowPiece(const Ref<ItemIconSmall>& icon, int index);
  void Press(int index);
  void SelectAll();
  void ShowChosen();
  void SetItemInfo(const JsonDictionary& record);
  Step Sell();

  // It outlives the page: the player finds the part that was looked at last.
  static inline int selectedPart = 0;

  Ref<TabRow> partTabs = scene["partTabs"];
  Ref<ItemCount> categoryInfoField = scene["categoryInfoField"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<ItemIconSmall> iconTemplate = scene["iconTemplate"];
  Template<Object> emptyIconTemplate = scene["emptyIconTemplate"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Button> selectAllButton = scene["selectAllButton"];
  Ref<ui::Button> saleButton = scene["saleButton"];

  Ref<Object> iconInfoField = scene["iconInfoField"];
  Ref<ItemIcon> itemIconLarge = scene["itemIconLarge"];
  Ref<JobIcon> heisyuIcon = scene["heisyuIcon"];
  Ref<ui::Text> itemName = scene["itemName"];
  std::array<Ref<ui::Text>, 7> abilityTexts = scene["abilityTexts"];
  Ref<AttributeIcon> attackAttributeImage = scene["attackAttributeImage"];
  Ref<ui::Text> attackAttribute = scene["attackAttribute"];
  std::array<Ref<ui::Text>, 7> defenceTexts = scene["defenceTexts"];
  std::array<Ref<Object>, 3> runeBases = scene["runeBases"];
  std::array<Ref<ui::Image>, 3> runeImages = scene["runeImages"];
  Ref<ui::Text> description = scene["description"];
  Ref<ui::Text> price = scene["price"];

  // The server's answer as it came, kept so that a new sorting or filter needs no request.
  JsonCollection items = JsonCollection::Of({});
  // A piece is known by its index in the sorted list, both to the chosen list and to the callbacks
  // of its icon. Whoever reorders that list has to clear the choice and set the pager's children
  // anew, as SetSortFilter does.
  struct Piece {
    JsonDictionary record;
    bool isWorn, isChosen = false;
    Ref<ItemIconSmall> icon = nullptr;  // nothing while it is far away
  };
  std::vector<Piece> sorted;
  std::vector<int> chosen;  // of these, in the order of the player's choice
  StepHandle loading, selling;
};

Step InventoryEquipment::Load() {
  // Copied because the player may change the tab during the wait. The name and the limit below
  // have to fit the part that was asked for.
  const int part = selectedPart;
  items =
      co_await AskList(Commands::EquipmentBox::GetEquipmentsAtPart(part, true, true), "所持装備取得エラー");
  const Models::UserStatus& status = *UserService::Instance()->status;
  constexpr const char* kNames[] = {"武器", "防具", "装飾"};
  const i32 most[] = {status.maxWeaponCount, status.maxArmorCount, status.maxAccessoryCount};
  categoryInfoField->SetInfomation(kNames[part], static_cast<i32>(items.Count()), most[part]);
  SetSortFilter();
}

void InventoryEquipment::SetSortFilter() {
  // Arrange works on models, while icons and the sale need the raw records, so the sequence id
  // leads back from one to the other. An id that is not in the map would make at() throw.
  std::map<i64, JsonDictionary> records;
  const List<Models::Equipments> pieces = List<Models::Equipments>::Of();
  for (const JsonObject& item : items) {
    pieces->push_back(New<Models::Equipments>(item.Dictionary()));
    records.emplace(pieces->back()->equipmentSeqId, item.Dictionary());
  }
  // The chosen indexes mean nothing in a new order, so the choice goes with the old list.
  sorted.clear();
  chosen.clear();
  for (const auto& piece : sortFilterButton->Arrange(pieces)) {
    const JsonDictionary& record = records.at(piece->equipmentSeqId);
    // A piece that has a card's id is worn by that card.
    sorted.push_back({record, record.GetObject("card_seq_id").As<i64>() != 0});
  }
  scrollPager->SetChildren(this, iconTemplate, sorted.size(),
                           [this](const Ref<ItemIconSmall>& icon, int index) { ShowPiece(icon, index); });
  emptyText->SetActive(sorted.empty());
  scrollPager->FillPage(emptyIconTemplate);
  scrollPager->SetForcePageOne();
  ShowChosen();
}

void InventoryEquipment::ShowPiece(const Ref<ItemIconSmall>& icon, int index) {
  Piece& piece = sorted[index];
  piece.icon = icon;
  // The first callback tells of the piece, the second goes back to what is chosen, the third
  // presses it. The index is captured and stays right until the list is built anew.
  icon->Initialize(
      piece.record, {this, [this](const JsonObject& record) { SetItemInfo(record.Dictionary()); }},
      {this, [this] { ShowChosen(); }}, {this, [this, index](const JsonObject&, const Ref<ItemIconSmall>&) {
                                           Press(index);
                                           ShowChosen();
                                         }});
  // The icon has just been initialized for this piece, so an earlier choice has to be marked on it
  // again.
  if (piece.isChosen) icon->SetSelectedState(true);
}

// --- What is chosen.

void InventoryEquipment::Press(int index) {
  Piece& piece = sorted[index];
  // Worn pieces cannot be chosen, which also keeps them out of the sale.
  if (piece.isWorn) return;
  piece.isChosen = !piece.isChosen;
  if (piece.icon) piece.icon->SetSelectedState(false);
  if (piece.isChosen) {
    chosen.push_back(index);
  } else {
    // Searches from the back, and base() points one past the find: with 4, 7, 9 chosen and 7
    // pressed, base() is at 9 and one less is 7. The search cannot fail, as a chosen piece has its
    // index in the list.
    chosen.erase(std::find(chosen.rbegin(), chosen.rend(), index).base() - 1);
  }
}

// All of the page, or of the whole list on a phone; none when they are chosen already.
void InventoryEquipment::SelectAll() {
  int first = 0, end = static_cast<int>(sorted.size());
  if (!IsPhone()) {
    const int cells = scrollPager->OnePageShowNum();
    // Pages count from 1: with 50 pieces and 20 cells, page 3 covers 40 up to 50. The limits
    // matter on the last page, whose remaining cells hold no piece.
    first = std::min(end, (scrollPager->GetPageNum() - 1) * cells);
    end = std::min(end, first + cells);
  }
  // Worn pieces count as chosen here. Otherwise a range with one of them could not be cleared,
  // since Press refuses it.
  const bool areChosen = std::all_of(sorted.begin() + first, sorted.begin() + end,
                                     [](const Piece& piece) { return piece.isChosen || piece.isWorn; });
  // The last one first, where it is found at once.
  for (int each = first; each < end; ++each) {
    // When clearing a range of 20 up to 40, the first index is 39 and the last is 20. Only pieces
    // still in the state to be changed are pressed, so a partly chosen range is filled up and not
    // reversed.
    const int index = areChosen ? end - 1 - (each - first) : each;
    if (sorted[index].isChosen == areChosen) Press(index);
  }
  ShowChosen();
}

// Without the pointer on a piece, the one that was chosen last is told of.
void InventoryEquipment::ShowChosen() {
  selectAllButton->text = platform::Format("まとめて選択    {0}/{1}", chosen.size(), sorted.size());
  saleButton->SetInteractable(!chosen.empty());
  iconInfoField->SetActive(!chosen.empty());
  // The back of the list is the latest choice; taking that one back brings up the one chosen
  // before it.
  if (!chosen.empty()) SetItemInfo(sorted[chosen.back()].record);
}

void InventoryEquipment::SetItemInfo(const JsonDictionary& record) {
  const Models::Equipments piece(record);
  const auto write = [](const Ref<ui::Text>& text, i64 value, const char* unit = "") {
    // Zero and negative values appear as "--", without their unit.
    text->text = value > 0 ? std::to_string(value) + unit : "--";
  };
  iconInfoField->SetActive(true);
  itemIconLarge->Initialize(record);
  itemName->text = piece.equipmentName;
  description->text = piece.description;
  price->text = std::to_string(piece.price);
  heisyuIcon->object.SetActive(piece.partType != Models::Equipments::Constants::PartTypeAccessory);
  heisyuIcon->ChangeTexture(piece.job_id);

  // The order has to match the text fields of the scene. The first five are plain numbers; evasion
  // and critical, at 5 and 6, get a percent sign, so 3 becomes "3%".
  const i64 abilities[] = {piece.hp,       piece.attack,  piece.defense, piece.mattack,
                           piece.mdefense, piece.evasion, piece.critical};
  for (std::size_t at = 0; at < abilityTexts.size(); ++at)
    write(abilityTexts[at], abilities[at], at < 5 ? "" : "%");

  // Names, attacks and defences share one order of elements, so a single index serves them
  // together.
  constexpr std::string_view kElements[] = {"fire", "water", "wind", "thunder", "earth", "holy", "dark"};
  const i64 attacks[] = {piece.attackFire,  piece.attackWater, piece.attackWind, piece.attackThunder,
                         piece.attackEarth, piece.attackHoly,  piece.attackDark};
  const i64 defences[] = {piece.defenseFire,  piece.defenseWater, piece.defenseWind, piece.defenseThunder,
                          piece.defenseEarth, piece.defenseHoly,  piece.defenseDark};
  // Only the first positive attack in this order is told: with water 5 and dark 9 it is water 5.
  // With none, the index falls back to 0, which gives the fire icon beside "--".
  const i64* attack = std::ranges::find_if(attacks, [](i64 value) { return value > 0; });
  const std::size_t element = attack == std::end(attacks) ? 0 : attack - attacks;
  attackAttributeImage->ChangeTexture(kElements[element]);
  write(attackAttribute, attacks[element]);
  for (std::size_t at = 0; at < defenceTexts.size(); ++at) write(defenceTexts[at], defences[at]);

  for (std::size_t slot = 0; slot < runeBases.size(); ++slot) {
    const bool hasRune = slot < piece.runeList.size();
    // The base shows that a slot exists, the image that a rune sits in it. With two slots and one
    // rune, two bases and one image appear.
    runeBases[slot]->SetActive(static_cast<i32>(slot) < piece.slotCount);
    runeImages[slot]->object.SetActive(hasRune);
    if (!hasRune) continue;
    // The icon id comes as text; one that is no number counts as 0.
    const i64 rune = platform::ToInteger<i64>(piece.runeList[slot]->iconId).value_or(0);
    runeImages[slot]->sprite =
        AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetRuneIconPath(rune));
  }
}

Step InventoryEquipment::Sell() {
  // The pieces go to the sale in the order of the grid, not in the order they were chosen.
  const auto sale = std::make_shared<SaleEquipmentsViewContext>();
  for (const Piece& piece : sorted) {
    if (piece.isChosen) sale->equipments.push_back(piece.record);
  }
  co_await ShowUntilClosed(sale);
  // When nothing was sold, the list and the choice stay as they are. After a sale the page is
  // loaded again before the open views are told that the inventory changed.
  if (!sale->isSold) co_return;
  co_await Load();
  for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) view->OnUpdateByInventory();
}

const platform::Screen<InventoryEquipment> screen("InventoryEquipment");

}  // namespace

}  // namespace Korvath
