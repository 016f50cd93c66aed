#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "facility/garden.h"
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "platform/scenes.h"
#include "platform/ui/button.h"
#include "records/user_service.h"
#include "services/tutorial_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/facility/waiting.h"
#include "widgets/scroll_pager.h"

namespace Korvath {

namespace {

using Seed = Models::FacilityGarden::Seed;

class GardenSeedButton : public Component {
 public:
  Event<> onClickSeedEvent;

  void Show(const Shared<Seed>& seed) {
    seedCounText->text = std::to_string(seed->quantity);
    seedImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetItemIconPath(JsonObject(seed->iconId).As<i64>()));
  }
  void SetSelected(bool selected) { selectImage->SetActive(selected); }
  void OnCreated() override {
    seedButton->OnPress(this, [this] { onClickSeedEvent(); });
    selectImage->SetActive(false);
  }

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
  static constexpr i64 kLeast = 50, kMost = 300, kStep = 50;

  void Set(i64 count) {
    useResourceCount = std::clamp(count, kLeast, kMost);
    Show();
  }
  void Show() {
    constexpr platform::Color kShort{1, 0.42f, 0.36f, 1};
    useResourceCountText->text = isSelect ? std::to_string(useResourceCount) : "-";
    useResourceCountText->color = isSelect && !IsEnough() ? kShort : platform::Color();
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
      if (!acting.IsRunning()) acting = StartStep(Plant());
    });
    const Models::UserResource& own = *UserService::Instance()->resource;
    const i64 held[] = {own.resource1, own.resource2, own.resource3, own.resource4};
    for (std::size_t each = 0; each < resourceFields.size(); ++each)
      resourceFields[each]->SetHeld(held[each]);
    const JsonCollection answer =
        co_await AskList(isTutorial ? Commands::Tutorial::GetSeeds() : Commands::Facility::GetSeeds());
    for (const auto& seed : ModelHelper::GetList<Seed>(answer)) {
      const Ref<GardenSeedButton>& button = buttons.emplace_back(buttonPrefab.Create());
      scrollPager->SetChild(button->object);
      button->Show(seed);
      button->onClickSeedEvent.Add(
          this, [this, seed, button] { Select(seed == selected ? nullptr : seed, button); });
    }
    scrollPager->SetForcePageOne();
    noneText->SetActive(buttons.empty());
    Select(nullptr, nullptr);
  }

 private:
  void Select(const Shared<Seed>& seed, const Ref<GardenSeedButton>& button) {
    selected = seed;
    for (const Ref<GardenSeedButton>& each : buttons) each->SetSelected(seed && each == button);
    for (const Ref<GardenResourceField>& field : resourceFields) field->SetSelectSeed(seed != nullptr);
    seedNameText->text = seed ? seed->itemName : "";
    seedDescriptionText->text = seed ? seed->description : "植える種を選んでください。";
    restTimeText->text = TimeText(seed ? seed->needTime : 0);
    startButton->SetInteractable(seed != nullptr);
    if (seed) TutorialService::Instance()->OnCheckPoint();
  }

  Step Plant() {
    const Shared<Seed> seed = selected;
    JsonDictionary resources = JsonDictionary::Of({});
    bool isEnough = true;
    for (std::size_t each = 0; each < resourceFields.size() && !isTutorial; ++each) {
      resources.Set("resource_" + std::to_string(each + 1), resourceFields[each]->Count());
      isEnough &= resourceFields[each]->IsEnough();
    }
    const i32 bed = context->seedbedNumber;
    if (isEnough) {
      const auto question = std::make_shared<QuestionViewContext>(
          platform::Format("「{0}」を植えますか？", seed->itemName), "植える", "やめる");
      co_await ShowUntilClosed(question);
      if (!question->isYes) co_return;
      context->planted = New<Seedbed>(
          co_await Ask(isTutorial ? Commands::Tutorial::StartPlant(bed, seed->itemId, resources)
                                  : Commands::Facility::StartPlant(bed, seed->itemId, resources)));
    } else {
      const auto offer = std::make_shared<PayMagicViewContext>();
      offer->title = "足りない資源を補う";
      offer->message =
          platform::Format("足りない資源を御統珠で補い、\n「{0}」を植えますか？", seed->itemName);
      offer->yes = "植える";
      co_await OfferForMagic(offer, Commands::Facility::EstimateMagic(resources));
      if (!offer->isPaid) co_return;
      context->planted = New<Seedbed>(co_await Ask(
          Commands::Facility::StartPlantMagic(bed, seed->itemId, resources, static_cast<i32>(offer->price))));
    }
    RemoveSelf();
  }

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<GardenSeedButton> buttonPrefab = scene["buttonPrefab"];
  Ref<Object> noneText = scene["noneText"];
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

const platform::Screen<GardenSelectSeedPopUp> screen("GardenSelectSeedPopUp");

}  // namespace

}  // namespace Korvath
