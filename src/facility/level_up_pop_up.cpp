/*
 * Shows what the next level of a building costs and starts the upgrade. Show compares the needs
 * with what the player holds and keeps two results apart: missing money or items block the confirm
 * button, while missing resources only set hasResources to false. Start reads that flag to choose
 * between the plain upgrade and an offer to pay for the gap with beads. After a successful request
 * the context carries the new building data and isStarted, and the pop-up closes.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/facility.h"
#include "net/commands/facilities.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/facility.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/facility/season.h"
#include "widgets/facility/waiting.h"
#include "widgets/hung_scroll.h"

namespace Korvath {

namespace {

// What the next level of a building costs. Resources that are short can be made up for with beads.
class FacilityBuildingLvUpPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<FacilityBuildingLvUpPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    confirmButton->OnPress(this, [this] {
      if (!acting.IsRunning()) acting = StartStep(Start());
    });
    Show();
    co_return;
  }

 private:
  const Models::FacilityBuilding::Next& Next() const { return *context->data->next; }
  Resources Needed() const {
    return {Next().needResource1, Next().needResource2, Next().needResource3, Next().needResource4};
  }
  // Having exactly the needed amount is enough. The text gets only the need; what is held shows in
  // the colour and in the result.
  static bool ShowNeed(const Ref<ui::Text>& text, i64 held, i64 needed) {
    text->text = std::to_string(needed);
    text->color = held < needed ? platform::look::kAlarm : platform::Color();
    return held >= needed;
  }

  void Show() {
    const auto& building = *context->data;
    // Next() dereferences the next level without a check, so nothing below may run without one.
    // The disabled button keeps Start from reaching it too.
    if (!building.next || !building.current) return confirmButton->SetInteractable(false);
    // Not awaited, so the costs appear without waiting for the background.
    StartStep(land->Hang(UserService::Instance()->status->background2));
    houseImage->sprite = HousePicture(building.buildingId, "work");
    closed->SetActive(building.buildingId != "storage");  // it has no rooms to enter
    titleText->text = platform::Format("{0}を改装する", building.current->name);
    levelText->text = platform::Format("Lv {0} → {1}", building.current->level, Next().level);
    abilityText->text = Next().ability;
    needTimeText->text = TimeText(JsonObject(Next().needTime).As<i64>());
    hasResources = true;
    const Resources held = HeldResources();
    // &= always evaluates its right side, so all texts are filled even after one resource has
    // turned out short. A && in its place would stop at the first.
    for (std::size_t each = 0; each < needResourceTexts.size(); ++each)
      hasResources &= ShowNeed(needResourceTexts[each], held[each], Needed()[each]);
    // Beads make up for resources only, so money and the item decide canStart and the four
    // resources stay out of it.
    bool canStart = ShowNeed(needMoneyText, UserService::Instance()->resource->money, Next().needMoney);
    const bool needsItem = JsonObject(Next().needMaterialId).As<i64>() > 0;
    needItem->SetActive(needsItem);
    if (needsItem) {
      constexpr i32 kMost = 10000;
      canStart &= ShowNeed(needItemCountText, Next().materialOwned, Next().materialQuantity);
      // Adds to the need that ShowNeed has just written, so it must follow that call. Needing 3
      // and owning 5 gives "3/5"; owning 12000 gives "3/9999+", and 9999 is still shown exactly.
      needItemCountText->text +=
          "/" + (Next().materialOwned >= kMost ? "9999+" : std::to_string(Next().materialOwned));
      itemNameText->text = Next().needMaterialName;
      itemImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
          ImageHelper::GetItemIconPath(JsonObject(Next().materialIconId).As<i64>()));
    }
    // The most specific warning wins. Holding 2 of 3 items names the item and where it is found,
    // if that is known; otherwise any lack of money or item gives the general text. The hint about
    // beads appears only when nothing but resources is short.
    const bool isItemShort = needsItem && Next().materialOwned < Next().materialQuantity;
    warningText->text = isItemShort && !Next().materialFound.empty()
                            ? platform::Format("足りないものがあります（{0}：{1}）", Next().needMaterialName,
                                               Next().materialFound)
                        : !canStart    ? "足りないものがあります"
                        : hasResources ? ""
                                       : "足りない資源は御統珠で補えます";
    confirmButton->SetInteractable(canStart);
  }

  Step Start() {
    // Refers into context->data, which both branches replace, so it must not be read after the
    // assignment.
    const Models::FacilityBuilding& building = *context->data;
    if (hasResources) {
      context->data = New<Models::FacilityBuilding>(
          co_await Ask(Commands::Facility::UpgradeBuilding(building.buildingId, Next().level)));
    } else {
      const JsonDictionary resources = TellResources(Needed(), Next().needMoney);
      const auto offer = std::make_shared<PayLackingViewContext>();
      offer->title = "足りない資源を補う";
      offer->message = "足りない資源を御統珠で補い、改装をはじめますか？";
      offer->yes = "改装する";
      co_await OfferForLacking(offer, Needed(), resources);
      // Without payment the pop-up stays open and isStarted is untouched. The step ends here, so
      // the confirm button can be used again.
      if (!offer->isPaid) co_return;
      context->data = New<Models::FacilityBuilding>(co_await Ask(Commands::Facility::UpgradeBuildingMagic(
          building.buildingId, Next().level, resources, static_cast<i32>(offer->price))));
    }
    context->isStarted = true;
    RemoveSelf();
  }

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<HungScroll> land = scene["land"];
  Ref<ui::Image> houseImage = scene["houseImage"];
  Ref<Object> closed = scene["closed"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> abilityText = scene["abilityText"];
  std::array<Ref<ui::Text>, 4> needResourceTexts = scene["needResourceTexts"];
  Ref<ui::Text> needMoneyText = scene["needMoneyText"];
  Ref<ui::Text> needTimeText = scene["needTimeText"];
  Ref<Object> needItem = scene["needItem"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> needItemCountText = scene["needItemCountText"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<FacilityBuildingLvUpPopUpContext> context;
  // Set by Show when the pop-up opens and read by Start; the resources are not counted again in
  // between.
  bool hasResources = true;
  StepHandle acting;
};

const platform::Screen<FacilityBuildingLvUpPopUp> screen("FacilityBuildingLvUpPopUp");

}  // namespace

}  // namespace Korvath
