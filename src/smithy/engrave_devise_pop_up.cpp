#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "smithy/smithy_fields.h"
#include "stage/view_service.h"
#include "widgets/items/smithy_use_item_field.h"

namespace Korvath {

namespace {

SmithyListField::Entry EntryOf(const Models::Equipments& piece) {
  return {piece.iconId, piece.job_id, piece.equipmentLevel, std::ssize(piece.runeList) >= piece.slotCount};
}

// --- A rune is engraved into a piece that nobody wears.

class SmithyEngraveDevisePopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    runeSelectButton->OnPress(this, [this] {
      Act(ChooseRune());
      TutorialService::Instance()->OnCheckPoint();
    });
    confirmButton->OnPress(this, [this] { Act(Engrave()); });
    runeField->onClickEvent.Add(this, [this](int slot) { ChooseSlot(slot); });
    listField->onChangePart.Add(this, [this](int) {
      loading.Stop();
      loading = StartStep(ShowPart());
    });
    listField->onSelect.Add(this, [this](int chosen) {
      place = chosen;
      ShowPiece();
    });
    useItemField->Setup();
    co_await ShowPart();
  }

 private:
  // One thing after the other: nothing is paid twice.
  void Act(Step step) {
    if (!acting.IsRunning()) acting = StartStep(std::move(step));
  }

  // Each part is asked for once.
  Step ShowPart() {
    const int part = listField->Part();
    List<Models::Equipments>& pieces = equipmentDataList.at(part);
    if (!pieces) {
      const JsonCollection rows = co_await AskList(
          Commands::EquipmentBox::GetEquipmentsAtPart(part, true, false), "データの取得に失敗しました");
      pieces = List<Models::Equipments>::Of();
      for (const JsonObject& row : rows) pieces->push_back(New<Models::Equipments>(row.Dictionary()));
    }
    std::vector<SmithyListField::Entry> entries;
    for (const auto& piece : pieces) entries.push_back(EntryOf(*piece));
    listField->Show(std::move(entries));
  }

  Shared<Models::Equipments>& Piece() { return equipmentDataList.at(listField->Part())->at(place); }

  void ShowPiece() {
    rune = nullptr;
    selected = -1;
    parameterObj->SetActive(place >= 0);
    ShowCost();
    if (place < 0) return;
    const Models::Equipments& piece = *Piece();
    equipmentImage->sprite = EquipmentSprite(piece.iconId);
    equipmentNameText->text = piece.equipmentName;
    equipmentDescriptionText->text = piece.description;
    equipmentLevelIcon->Setup(Piece());
    runeField->Show(piece);
    const bool hasRoom = NextSlot() < piece.slotCount;
    runeSelectButton->SetInteractable(hasRoom);
    hintText->text =
        hasRoom ? "刻印を選ぶと、必要なものがここに出ます。" : "この装備には、もう刻む場所がありません。";
  }

  // Runes stand one behind the other.
  int NextSlot() { return static_cast<int>(std::ssize(Piece()->runeList)); }

  // The same place once more: none.
  void ChooseSlot(int pressed) {
    selected = pressed == selected ? -1 : pressed;
    runeField->Select(selected);
    runeSelectButton->SetInteractable(selected >= NextSlot());
  }

  Step ChooseRune() {
    const auto choice = std::make_shared<SmithyRuneSelectPopUpContext>();
    co_await ShowUntilClosed(choice);
    if (!choice->rune) co_return;
    const JsonCollection prices = co_await AskList(
        Commands::Facility::GetRunesResource(Piece()->equipmentSeqId), "データの取得に失敗しました");
    rune = choice->rune;
    selected = NextSlot();
    runeField->SetRune(selected, rune->iconId);
    runeField->Select(selected);
    const JsonObject price = prices.Count() > 0 ? prices.At(0) : JsonObject();
    cost = {{price["need_resource_1"].As<i32>(), price["need_resource_2"].As<i32>(),
             price["need_resource_3"].As<i32>(), price["need_resource_4"].As<i32>()},
            price["need_money"].As<i32>()};
    ShowCost();
  }

  // Missing resources can be made up for; missing money cannot.
  void ShowCost() {
    resourceField->object.SetActive(static_cast<bool>(rune));
    hintText->object.SetActive(!rune && place >= 0);
    confirmButton->SetInteractable(rune && SmithyResourceField::HasMoney(cost));
    if (rune) resourceField->Show(cost);
  }

  Step Engrave() {
    const bool isShort = !SmithyResourceField::HasResources(cost);
    std::shared_ptr<SmithyConfirmationPopUpContext> question =
        std::make_shared<SmithyEngraveConfirmationPopUpContext>();
    if (isShort) question = std::make_shared<SmithyEngraveMagicConfirmationPopUpContext>();
    question->cost = cost;
    co_await ShowUntilClosed(question);
    if (!question->isConfirmed) co_return;

    JsonDictionary assumed = SmithyResourceField::Assumed(cost);
    assumed.Set("money", cost.money);
    const std::string piece = std::to_string(Piece()->equipmentSeqId), mark = std::to_string(rune->itemId);
    const auto done = std::make_shared<SmithyEngraveCompletionPopUpContext>();
    done->equipment = New<Models::Equipments>(
        co_await Ask(isShort ? Commands::Facility::SetRuneMagic(piece, mark, assumed, question->needMagic)
                             : Commands::Facility::SetRune(piece, mark, assumed)));
    Piece() = done->equipment;
    listField->Update(place, EntryOf(*done->equipment));
    ShowPiece();
    useItemField->Setup();
    co_await ShowUntilClosed(done);
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<SmithyListField> listField = scene["listField"];
  Ref<SmithyUseItemField> useItemField = scene["useItemField"];
  Ref<Object> parameterObj = scene["parameterObj"];
  Ref<ui::Image> equipmentImage = scene["equipmentImage"];
  Ref<ui::Text> equipmentNameText = scene["equipmentNameText"];
  Ref<ui::Text> equipmentDescriptionText = scene["equipmentDescriptionText"];
  Ref<EquipmentIcon> equipmentLevelIcon = scene["equipmentLevelIcon"];
  Ref<SmithyRuneField> runeField = scene["runeField"];
  Ref<ui::Button> runeSelectButton = scene["runeSelectButton"];
  Ref<SmithyResourceField> resourceField = scene["resourceField"];
  Ref<ui::Text> hintText = scene["hintText"];  // in its place, while there is no price
  Ref<ui::Button> confirmButton = scene["confirmButton"];

  std::array<List<Models::Equipments>, 3> equipmentDataList;  // part by part
  int place = -1;                                             // of the chosen piece
  Shared<Models::ItemBox> rune;                               // chosen, and not engraved yet
  int selected = -1;                                          // the pressed slot
  SmithyCost cost;
  StepHandle loading, acting;
};

const platform::Screen<SmithyEngraveDevisePopUp> screen("SmithyEngraveDevisePopUp");

// --- Which rune?

class SmithyRuneSelectPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SmithyRuneSelectPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    confirmButton->OnPress(this, [this] {
      context->rune = selectRune;
      RemoveSelf();
      TutorialService::Instance()->OnCheckPoint();
    });
    const JsonDictionary answer = co_await Ask(Commands::Facility::GetRunes());
    for (const auto& rune : Reader(answer).Recs<Models::ItemBox>("runes", Missing::AlwaysEmpty)) {
      const Ref<SelectRuneButton> button = buttonPrefab.Create();
      button->Setup(*rune);
      button->onClickEvent.Add(this, [this, button, rune] { Select(button, rune); });
      scrollPager->SetChild(button->object);
      if (!selectRune) Select(button, rune);
    }
    scrollPager->FillPage(emptyRunePrefab);
    scrollPager->SetForcePageOne();
    operationField->SetActive(static_cast<bool>(selectRune));
    emptyText->SetActive(!selectRune);
    confirmButton->SetInteractable(static_cast<bool>(selectRune));
  }

 private:
  class SelectRuneButton : public Component {
   public:
    Event<> onClickEvent;

    void Setup(const Models::ItemBox& rune) {
      runeImage->sprite = RuneSprite(rune.iconId);
      countText->text = std::to_string(rune.quantity);
      runeButton->OnPress(this, [this] { onClickEvent(); });
      SetSelected(false);
    }
    void SetSelected(bool selected) { stateImage->SetActive(selected); }

   private:
    Ref<ui::Button> runeButton = scene["runeButton"];
    Ref<ui::Image> runeImage = scene["runeImage"];
    Ref<ui::Text> countText = scene["countText"];
    Ref<Object> stateImage = scene["stateImage"];
  };

  void Select(const Ref<SelectRuneButton>& button, const Shared<Models::ItemBox>& rune) {
    if (selectButton) selectButton->SetSelected(false);
    selectButton = button;
    selectRune = rune;
    button->SetSelected(true);
    runeNameText->text = rune->itemName;
    runeDescriptionText->text = rune->description;
    runeImage->sprite = RuneSprite(rune->iconId);
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<SelectRuneButton> buttonPrefab = scene["buttonPrefab"];
  Template<Object> emptyRunePrefab = scene["emptyRunePrefab"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<Object> operationField = scene["operationField"];
  Ref<ui::Image> runeImage = scene["runeImage"];
  Ref<ui::Text> runeNameText = scene["runeNameText"];
  Ref<ui::Text> runeDescriptionText = scene["runeDescriptionText"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];

  std::shared_ptr<SmithyRuneSelectPopUpContext> context;
  Ref<SelectRuneButton> selectButton;
  Shared<Models::ItemBox> selectRune;
};

const platform::Screen<SmithyRuneSelectPopUp> runes("SmithyRuneSelectPopUp");

}  // namespace

}  // namespace Korvath
