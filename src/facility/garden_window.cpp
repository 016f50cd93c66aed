#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "facility/garden.h"
#include "facility/lively_place.h"
#include "net/commands/application.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "platform/ui/button.h"
#include "services/local_notification_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/facility/season.h"
#include "widgets/facility/waiting.h"

namespace Korvath {

namespace {

enum State { Locked = -1, EmptyBed, Growing, Grown };

// One bed, as far as its plants have come.
class GardenArea : public LivelyPlace {
  using Constants = Models::FacilityBuilding::Constants;

 public:
  Event<> onClickEvent, endTimeCountEvent;

  void Show(const Shared<Seedbed>& next) {
    const bool isFirst = !info;
    const int before = state;
    info = next;
    state = info->seedbedState;
    end = Countdown(info->restTime);
    if (state == Growing && info->restTime <= 0) state = Grown;
    ShowBed();
    if (isFirst || state == before) return;
    Cheer();
    if (state == Grown) SoundService::Instance()->PlaySe(Sounds::kRipe);
  }
  const Shared<Seedbed>& Info() const { return info; }
  int GetState() const { return state; }
  i64 Rest() const { return state == Growing ? end.Rest() : 0; }

  void OnCreated() override {
    mainButton->OnPress(this, [this] { onClickEvent(); });
  }
  void OnUpdate() override {
    if (state != Growing) return;
    if (end.Rest() > 0 || TutorialService::Instance()->already()) return ShowBed();
    state = Grown;
    ShowBed();
    Cheer();
    SoundService::Instance()->PlaySe(Sounds::kRipe);
    endTimeCountEvent();
  }

 private:
  platform::SpritePtr Picture() const {
    if (state == Locked) return platform::Content::Sprite("garden/bed_locked");
    if (state == EmptyBed) return platform::Content::Sprite("garden/bed");
    return PlantPicture(*info, state == Grown ? 3 : end.Rest() * 2 > info->needTime ? 1 : 2);
  }
  void ShowBed() {
    ShowScenery(Picture());
    shine->SetActive(info->emissionFlg && state != Locked);
    ripe->SetActive(state == Grown);
    hearts->SetActive(info->animationStatus == Constants::StatusGardenAnimationValentine &&
                      (state == Growing || state == Grown));
    restText->object.SetActive(state != EmptyBed);
    restText->text = state == Growing
                         ? (TutorialService::Instance()->already() ? "02:00:00" : TimeText(end.Rest()))
                     : state == Grown ? "<color=#FFDD82>00:00:00</color>"
                                      : "苗床を増やす";
  }

  Ref<Object> shine = scene["shine"];  // it will bear something rare
  Ref<Object> ripe = scene["ripe"];
  Ref<Object> hearts = scene["hearts"];  // it grows for the festival of presents
  Ref<ui::Button> mainButton = scene["mainButton"];
  Ref<ui::Text> restText = scene["restText"];
  Shared<Seedbed> info;
  int state = Locked;
  Countdown end;
};

class GardenWindow : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    backGroundImage->sprite = platform::Content::Sprite("garden/" + Season());
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      TutorialService::Instance()->OnCheckPoint();
    });
    homeButton->onClickEvent.Add(this, [] { ChangeView<HomeViewContext>(); });
    homeButton->Setup();
    for (const Ref<GardenArea>& area : gardenAreas) {
      area->object.SetActive(false);
      area->onClickEvent.Add(this, [this, area] {
        if (!acting.IsRunning()) acting = StartStep(OnAreaClick(area));
      });
      area->endTimeCountEvent.Add(this, [this] {
        // Not while a seed is being chosen.
        if (!ViewService::GetView<ViewBase>("GardenSelectSeedPopUp")) AskAnew(false);
      });
    }
    co_await Load();
  }

  void OnPaused(bool paused) override {
    const bool isGrowing =
        std::ranges::any_of(gardenAreas, [](const auto& area) { return area->Rest() > 0; });
    if (paused || !isGrowing || refreshing.IsRunning() || TutorialService::Instance()->already()) return;
    for (const char* popup : {"GardenStartConfirmationPopUp", "PayLackingView", "GardenSelectSeedPopUp",
                              "GardenHarvestCompletionPopUp", "PayMagicView"}) {
      ViewService::Instance()->RemoveView(ViewService::GetView<ViewBase>(popup));
    }
    AskAnew(true);
  }

 private:
  Step Load() {
    const JsonCollection beds = co_await AskList(Commands::Facility::GetSeedbeds());
    const List<Seedbed> seedbeds = ModelHelper::GetList<Seedbed>(beds);
    for (std::size_t each = 0; each < std::min(gardenAreas.size(), seedbeds->size()); ++each) {
      gardenAreas[each]->object.SetActive(true);
      gardenAreas[each]->Show(seedbeds[each]);
    }
  }

  void AskAnew(bool isBack) {
    if (refreshing.IsRunning()) return;
    WithdrawOffer();
    refreshing = StartStep(Refresh(isBack));
  }
  Step Refresh(bool isBack) {
    co_await TellTimeIsUp(isBack);
    co_await Load();
  }

  Step OnAreaClick(Ref<GardenArea> area) {
    TutorialService::Instance()->OnCheckPoint();
    switch (area->GetState()) {
      case EmptyBed:
        co_await Plant(area);
        break;
      case Growing:
        co_await FinishAtOnce(area);
        break;
      case Grown:
        co_await Harvest(area);
        break;
      case Locked:
        co_await Buy(area);
        break;
      default:
        break;
    }
  }

  Step Plant(Ref<GardenArea> area) {
    const auto choice = std::make_shared<GardenSelectSeedPopUpContext>();
    choice->seedbedNumber = area->Info()->seedbedNumber;
    co_await ShowUntilClosed(choice);
    if (!choice->planted) co_return;
    area->Show(choice->planted);
    SoundService::Instance()->PlaySe(Sounds::kRipe);
    Announce();
    TutorialService::Instance()->OnCheckPoint();
  }

  Step FinishAtOnce(Ref<GardenArea> area) {
    const i32 number = area->Info()->seedbedNumber;
    const bool isFree = TutorialService::Instance()->already();
    const auto offer = std::make_shared<PayHurryViewContext>();
    offer->title = "すぐに育てる";
    offer->message = platform::Format("「{0}」を、いま実らせますか？", area->Info()->itemName);
    offer->yes = "すぐに育てる";
    if (isFree) {
      co_await ShowUntilClosed(offer);
    } else {
      co_await OfferForMagic(
          offer, Commands::Facility::EstimateSkipMagic(Models::FacilityBuilding::Constants::SkipTypeGarden,
                                                       static_cast<i32>(area->Rest())));
    }
    if (!offer->isPaid || area->GetState() != Growing) co_return;
    const i32 price = static_cast<i32>(offer->price);
    const JsonDictionary answer = co_await Ask(isFree ? Commands::Tutorial::SkipWaitPlant(number, price)
                                                      : Commands::Facility::SkipWaitPlant(number, price));
    area->Show(New<Seedbed>(answer));
    Announce();
    TutorialService::Instance()->OnCheckPoint();
    co_await TellPriceChange(answer);
  }

  Step Harvest(Ref<GardenArea> area) {
    const Shared<Seedbed> grown = area->Info();
    const JsonDictionary answer = co_await Ask(TutorialService::Instance()->already()
                                                   ? Commands::Tutorial::Harvest(grown->seedbedNumber)
                                                   : Commands::Facility::Harvest(grown->seedbedNumber));
    const auto result = std::make_shared<GardenHarvestCompletionPopUpContext>();
    const Shared<Seedbed> next = New<Seedbed>(answer);
    result->itemData = next->finishItem;
    result->getItemCount = grown->quantity;
    result->isRare = grown->emissionFlg;
    co_await ShowUntilClosed(result);
    area->Show(next);
    Announce();
    TutorialService::Instance()->OnCheckPoint();
  }

  Step Buy(Ref<GardenArea> area) {
    const auto owned = std::ranges::count_if(
        gardenAreas, [](const Ref<GardenArea>& each) { return each->GetState() != Locked; });
    const auto offer = std::make_shared<PayMagicViewContext>();
    offer->title = "苗床を増やす";
    offer->message = "苗床";
    offer->before = std::to_string(owned);
    offer->after = WithMore(owned, 1);
    offer->yes = "増やす";
    co_await OfferForMagic(offer, Commands::Facility::GetMagicPrice(
                                      "garden", Models::FacilityBuilding::Constants::PurchaseTypeAddNursery));
    if (!offer->isPaid) co_return;
    area->Show(New<Seedbed>(co_await Ask(
        Commands::Facility::AddSeedbed(area->Info()->seedbedNumber, static_cast<i32>(offer->price)))));
    SoundService::Instance()->PlaySe(Sounds::kSuccess);
    const auto news = std::make_shared<FacilityExpandCompletionPopUpContext>();
    news->title = "苗床が増えました";
    news->before = owned;
    co_await ShowUntilClosed(news);
  }

  // The player hears of each bed that is still growing.
  void Announce() {
    LocalNotificationService::ClearLocalNotification(LocalNotificationService::GardenAll);
    for (const Ref<GardenArea>& area : gardenAreas) {
      if (area->Rest() > 0) {
        LocalNotificationService::SetLocalNotification(
            LocalNotificationService::GardenAll + area->Info()->seedbedNumber,
            LocalNotificationService::GARDEN_TITLE, area->Rest());
      }
    }
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  std::array<Ref<GardenArea>, 4> gardenAreas = scene["gardenAreas"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  StepHandle acting, refreshing;
};

// The harvest of a bed.
class GardenHarvestCompletionPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    constexpr i64 kGood = 10140001, kRare = 10140002;
    const auto context = event.GetContext<GardenHarvestCompletionPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    if (!context->itemData) co_return;
    itemNameText->text = platform::Format("{0}×{1}", context->itemData->itemName, context->getItemCount);
    itemDetailText->text = context->itemData->description;
    itemImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetItemIconPath(JsonObject(context->itemData->iconId).As<i64>()));
    SoundService::Instance()->PlaySe(context->isRare ? Sounds::kRareFind : Sounds::kFind);
    SoundService::Instance()->LoadAndPlay_Voice(UserService::Instance()->status->mainCardId,
                                                context->isRare ? kRare : kGood);
  }

 private:
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDetailText = scene["itemDetailText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<GardenWindow> window("GardenWindow");
const platform::Screen<GardenHarvestCompletionPopUp> harvest("GardenHarvestCompletionPopUp");

}  // namespace

// Not every plant has a picture of its own.
platform::SpritePtr PlantPicture(const Seedbed& bed, int stage) {
  const platform::SpritePtr own = platform::Content::Sprite(
      platform::Format("garden/bed_{0}_{1}", JsonObject(bed.seedItemId).As<i64>(), stage));
  return own ? own : platform::Content::Sprite(platform::Format("garden/bed_{0}", stage));
}

}  // namespace Korvath
