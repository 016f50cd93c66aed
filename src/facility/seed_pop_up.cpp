/*
 * Lets the player pick a seed for a garden bed, set how much of four resources goes with it, and
 * plant it. Loading fills the resource fields from what is held and makes a button for each seed;
 * a click goes to Select, which changes the choice, the marks, the fields and the start button
 * together. Plant then asks for a plain yes, or offers to pay for what is lacking, and leaves the
 * new bed in the context before the pop-up closes. The tutorial has its own commands and skips the
 * check for lacking resources.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/shop.h"
#include "facility/garden.h"
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "platform/drawing/look.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/facility/waiting.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

namespace {

using Seed = Models::FacilityGarden::Seed;

// The iconId goes through JsonObject to become the number that the path helper takes.
platform::SpritePtr IconOf(const Seed& seed) {
  return AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetItemIconPath(JsonObject(seed.iconId).As<i64>()));
}

class GardenSeedButton : public Component, public HoverHandler {
 public:
  // It carries no seed: the pop-up's handler captures the seed that it made the button for.
  Event<> onClickSeedEvent;
  Event<bool> onPointEvent;  // the pointer comes, or goes

  void Show(const Shared<Seed>& seed) {
    seedCounText->text = std::to_string(seed->quantity);
    seedImage->sprite = IconOf(*seed);
  }
  void SetSelected(bool selected) { selectImage->SetActive(selected); }
  void OnCreated() override {
    seedButton->OnPress(this, [this] { onClickSeedEvent(); });
    selectImage->SetActive(false);
  }
  void OnHover(bool isOver) override { onPointEvent(isOver); }

 private:
  Ref<ui::Button> seedButton = scene["seedButton"];
  Ref<ui::Image> seedImage = scene["seedImage"];
  Ref<ui::Text> seedCounText = scene["seedCounText"];
  Ref<Object> selectImage = scene["selectImage"];
};

// How much of a resource goes into the earth.
class GardenResourceField : public Component {
 public:
  i64 Count() const { return useResourceCount; }
  // Holding exactly the amount is enough: 150 held covers 150.
  bool IsEnough() const { return held >= useResourceCount; }
  void SetHeld(i64 amount) {
    held = amount;
    Show();
  }
  void SetSelectSeed(bool selected) {
    isSelect = selected;
    Show();
  }

  void OnCreated() override {
    downButton->OnPress(this, [this] { Set(useResourceCount - kStep); });
    upButton->OnPress(this, [this] { Set(useResourceCount + kStep); });
    initButton->OnPress(this, [this] { Set(kLeast); });
    limitButton->OnPress(this, [this] { Set(kMost); });
    Show();
  }

 private:
  // The amount moves in steps of 50 between 50 and 300, so a planted seed gets at least 50 of each
  // resource.
  static constexpr i64 kLeast = 50, kMost = 300, kStep = 50;

  void Set(i64 count) {
    // The buttons may ask for a step too far, and the clamp brings it back: up from 300 asks for
    // 350 and stays at 300.
    useResourceCount = std::clamp(count, kLeast, kMost);
    Show();
  }
  void Show() {
    // Without a seed the field shows a dash but keeps its number, which comes back with the next
    // seed.
    useResourceCountText->text = isSelect ? std::to_string(useResourceCount) : "-";
    // The number isn't capped by what is held. With 120 held and 150 set it turns to the alarm
    // colour, and Plant takes the way of paying for the rest.
    useResourceCountText->color = isSelect && !IsEnough() ? platform::look::kAlarm : platform::Color();
    for (const auto& button : {downButton, initButton})
      button->SetInteractable(isSelect && useResourceCount > kLeast);
    for (const auto& button : {upButton, limitButton})
      button->SetInteractable(isSelect && useResourceCount < kMost);
  }

  Ref<ui::Button> initButton = scene["initButton"];
  Ref<ui::Button> downButton = scene["downButton"];
  Ref<ui::Text> useResourceCountText = scene["useResourceCountText"];
  Ref<ui::Button> upButton = scene["upButton"];
  Ref<ui::Button> limitButton = scene["limitButton"];
  i64 useResourceCount = kLeast, held = 0;
  bool isSelect = false;
};

// Which seed goes into a bed, and what it is given.
class GardenSelectSeedPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<GardenSelectSeedPopUpContext>();
    isTutorial = TutorialService::Instance()->already();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    startButton->OnPress(this, [this] {
      // A press does nothing while Plant still runs, which includes the wait for its dialogs, so
      // one choice can't be sent twice.
      if (!acting.IsRunning()) acting = StartStep(Plant());
    });
    // Amounts and fields are paired by index, so the fields in the scene must stand in the order
    // of Resources.
    const Resources held = HeldResources();
    for (std::size_t each = 0; each < resourceFields.size(); ++each)
      resourceFields[each]->SetHeld(held[each]);
    const JsonCollection answer =
        co_await AskList(isTutorial ? Commands::Tutorial::GetSeeds() : Commands::Facility::GetSeeds());
    for (const auto& seed : ModelHelper::GetList<Seed>(answer)) {
      const Ref<GardenSeedButton>& button = buttons.emplace_back(buttonPrefab.Create());
      scrollPager->SetChild(button->object);
      button->Show(seed);
      // The handler keeps its own seed and button. A click on the chosen seed passes null and so
      // takes the choice back.
      button->onClickSeedEvent.Add(this, [this, seed, button] {
        Select(seed == selected ? nullptr : seed, button);
        TutorialService::Instance()->OnCheckPoint();
      });
      // When the pointer leaves, the text falls back to the seed that is chosen at that moment, or
      // to the prompt if there is none.
      button->onPointEvent.Add(this, [this, seed](bool isOver) { Explain(isOver ? seed : selected); });
    }
    // The empty icons only pad a list that has seeds; with none, noneText is shown instead.
    if (!buttons.empty()) scrollPager->FillPage(emptyIconPrefab);
    scrollPager->SetForcePageOne();
    noneText->SetActive(buttons.empty());
    // Starts with nothing chosen: dashes in the fields, the prompt in the description and the
    // start button off.
    Select(nullptr, nullptr);
  }

 private:
  void Select(const Shared<Seed>& seed, const Ref<GardenSeedButton>& button) {
    selected = seed;
    // The test for a seed comes first because taking back a choice still passes the clicked
    // button, which must lose its mark too.
    for (const Ref<GardenSeedButton>& each : buttons) each->SetSelected(seed && each == button);
    for (const Ref<GardenResourceField>& field : resourceFields) field->SetSelectSeed(seed != nullptr);
    Explain(seed);
    restTimeText->text = TimeText(seed ? seed->needTime : 0);
    startButton->SetInteractable(seed != nullptr);
  }

  // The seed that the pointer is on, else the chosen one.
  void Explain(const Shared<Seed>& seed) {
    seedTooltipImage->object.SetActive(seed != nullptr);
    if (seed) seedTooltipImage->sprite = IconOf(*seed);
    seedNameText->text = seed ? seed->itemName : "";
    seedCountText->text = seed ? platform::Format("所持 {0}", seed->quantity) : "";
    seedDescriptionText->text = seed ? seed->description : "植える種を選んでください。";
  }

  Step Plant() {
    // The seed, the bed and the amounts are taken before the first wait, so the question, the
    // offer and the command all speak of the same planting.
    const Shared<Seed> seed = selected;
    const i32 bed = context->seedbedNumber;
    Resources given{};
    for (std::size_t each = 0; each < given.size(); ++each) given[each] = resourceFields[each]->Count();
    // The tutorial goes this way whatever is held; otherwise one lacking resource out of the four
    // leads to the offer below.
    if (isTutorial ||
        std::ranges::all_of(resourceFields, [](const auto& field) { return field->IsEnough(); })) {
      const auto question = std::make_shared<GardenStartConfirmationPopUpContext>();
      question->seed = seed;
      if (!isTutorial) question->resourceList = given;
      TutorialService::Instance()->OnCheckPoint();
      co_await ShowUntilClosed(question);
      // A no ends only this step: the pop-up stays open with the seed and the amounts as they
      // were.
      if (!question->isYes) co_return;
      context->planted = New<Seedbed>(
          co_await Ask(isTutorial ? Commands::Tutorial::StartPlant(bed, seed->itemId, JsonDictionary::Of({}))
                                  : Commands::Facility::StartPlant(bed, seed->itemId, TellResources(given))));
    } else {
      const auto offer = std::make_shared<PayLackingViewContext>();
      offer->title = "足りない資源を補う";
      offer->message =
          platform::Format("足りない資源を御統珠で補い、\n「{0}」を植えますか？", seed->itemName);
      offer->yes = "植える";
      // The price is read from the offer after it has closed, and goes along with the command.
      co_await OfferForLacking(offer, given, TellResources(given));
      if (!offer->isPaid) co_return;
      context->planted = New<Seedbed>(co_await Ask(Commands::Facility::StartPlantMagic(
          bed, seed->itemId, TellResources(given), static_cast<i32>(offer->price))));
    }
    // Reached only once the reply has been put in planted, so whoever opened the pop-up can read
    // it there after it closes.
    RemoveSelf();
  }

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<GardenSeedButton> buttonPrefab = scene["buttonPrefab"];
  Template<Object> emptyIconPrefab = scene["emptyIconPrefab"];
  Ref<Object> noneText = scene["noneText"];
  Ref<ui::Image> seedTooltipImage = scene["seedTooltipImage"];
  Ref<ui::Text> seedCountText = scene["seedCountText"];
  Ref<ui::Text> seedNameText = scene["seedNameText"];
  Ref<ui::Text> seedDescriptionText = scene["seedDescriptionText"];
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  std::array<Ref<GardenResourceField>, 4> resourceFields = scene["resourceFields"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<GardenSelectSeedPopUpContext> context;
  std::vector<Ref<GardenSeedButton>> buttons;
  Shared<Seed> selected;
  bool isTutorial = false;
  StepHandle acting;
};

// Asks for a yes before planting. The answer travels back in the shared context: isYes is set
// before RemoveSelf, because Plant reads it as soon as the pop-up is closed, and cancelling leaves
// it alone.
class GardenStartConfirmationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GardenStartConfirmationPopUpContext>();
    seedImage->sprite = IconOf(*context->seed);
    messageText->text = platform::Format("「{0}」を植えますか？", context->seed->itemName);
    for (std::size_t each = 0; each < needResourceTexts.size(); ++each)
      needResourceTexts[each]->text = std::to_string(context->resourceList[each]);
    okButton->OnPress(this, [this, context] {
      context->isYes = true;
      RemoveSelf();
    });
    cancelButton->OnPress(this, [this] { RemoveSelf(); });
    // This doesn't close the question, which still waits for its answer under the new view.
    buyButton->OnPress(this, [] { AddModalView<MagicViewContext>(); });
    co_return;
  }

 private:
  Ref<ui::Image> seedImage = scene["seedImage"];
  Ref<ui::Text> messageText = scene["messageText"];
  std::array<Ref<ui::Text>, 4> needResourceTexts = scene["needResourceTexts"];
  Ref<ui::Button> okButton = scene["okButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Ref<ui::Button> buyButton = scene["buyButton"];
};

const platform::Screen<GardenSelectSeedPopUp> screen("GardenSelectSeedPopUp");
const platform::Screen<GardenStartConfirmationPopUp> confirmation("GardenStartConfirmationPopUp");

}  // namespace

}  // namespace Korvath
