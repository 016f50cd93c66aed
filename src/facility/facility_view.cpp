#include "assets/sounds.h"
#include "contexts/equipment.h"
#include "contexts/facility.h"
#include "contexts/home.h"
#include "contexts/pavilion.h"
#include "contexts/worship.h"
#include "facility/lively_place.h"
#include "menus/header.h"
#include "menus/side_menu.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "records/facility.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/facility/season.h"
#include "widgets/facility/waiting.h"
#include "widgets/hung_scroll.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;

enum State { Idle, LevelUp, Keepers };

// A building with its sign, and what goes on in it.
class BuildingHouseButton : public LivelyPlace {
 public:
  Event<> onClickEvent, onCountEndEvent;

  void Show(const Shared<FacilityBuilding>& building);
  const Shared<FacilityBuilding>& Building() const { return buildingData; }
  int State() const { return state; }
  i64 Rest() const { return end.Rest(); }
  bool IsCounting() const { return isCounting; }
  void ShowHouse();

  void OnCreated() override {
    buildingButton->OnPress(this, [this] { onClickEvent(); });
    restTimeText->object.SetActive(false);
    information->object.SetActive(false);
  }
  void OnUpdate() override;

 private:
  void ShowTime();

  Ref<ui::Button> buildingButton = scene["buildingButton"];
  Ref<ui::Text> levelText = scene["levelText"];
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<ui::Image> information = scene["information"];  // something waits there
  std::string buildingName = scene["buildingName"];
  bool showsLevel = scene("showsLevel", false);

  Shared<FacilityBuilding> buildingData;
  int state = Idle;
  Countdown end;
  bool isCounting = false;
};

// The town: seven buildings that show what goes on in them.
class FacilityView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override;
  void OnPaused(bool paused) override;

 private:
  using House = BuildingHouseButton;

  std::array<Ref<House>, 7> Houses() const {
    return {historyButton,  worshipButton, pavilionButton, gardenButton,
            strategyButton, smithyButton,  storageButton};
  }
  Step Load();
  void OnClick(const Ref<House>& house);
  void Enter(const std::string& id);
  Step CompleteUpgrade(Ref<House> house);
  Step FinishAtOnce(Ref<House> house);
  Step Renovate(Ref<House> house);
  void AskAnew(bool isBack);
  Step Refresh(bool isBack);
  void ToggleHelp();

  Ref<HungScroll> backGroundImage = scene["backGroundImage"];
  Ref<House> historyButton = scene["historyButton"];
  Ref<House> worshipButton = scene["worshipButton"];
  Ref<House> pavilionButton = scene["pavilionButton"];
  Ref<House> gardenButton = scene["gardenButton"];
  Ref<House> strategyButton = scene["strategyButton"];
  Ref<House> smithyButton = scene["smithyButton"];
  Ref<House> storageButton = scene["storageButton"];
  Ref<Object> helpImage = scene["helpImage"];
  std::array<Ref<Object>, 6> tips = scene["tips"];
  Ref<ui::Button> helpImageButton = scene["helpImageButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> headerCloseButton = scene["headerCloseButton"];
  Ref<ui::Button> helpButton = scene["helpButton"];
  Ref<Header> header = scene["header"];
  Ref<SideMenu> sidemenu = scene["sidemenu"];

  std::shared_ptr<FacilityViewContext> context;
  StepHandle acting, refreshing;
};

// --- One building.

void BuildingHouseButton::Show(const Shared<FacilityBuilding>& building) {
  object.SetActive(static_cast<bool>(building));
  if (!building) return;
  buildingData = building;
  const bool wasBuilding = state == LevelUp, wasCounting = isCounting;
  const auto& current = building->current;
  state = current ? JsonObject(current->state).As<int>() : Idle;
  end = Countdown(current ? JsonObject(current->restTime).As<i64>() : 0);
  isCounting = state != Idle && end.Rest() > 0;
  levelText->text = buildingName;
  // While a level is being built the server tells the one that comes.
  if (current && showsLevel) {
    levelText->text += platform::Format(" <color=#B4BBDD><size=15>Lv</size></color> {0}",
                                        current->level - (state == LevelUp ? 1 : 0));
  }
  ShowHouse();
  ShowTime();
  if (wasBuilding && wasCounting && !isCounting) Rattle();
  if (wasBuilding && state == Idle) Cheer();
}

void BuildingHouseButton::ShowHouse() {
  const auto& current = buildingData->current;
  const bool isBuilding = state == LevelUp && isCounting;
  const int grade = current ? std::clamp((current->level - 1) * 3 / std::max(1, current->maxLevel), 0, 2) : 2;
  ShowScenery(HousePicture(buildingData->buildingId, isBuilding ? "work" : std::to_string(grade + 1)));
}

void BuildingHouseButton::ShowTime() {
  const bool isDone = state != Idle && !isCounting;
  const auto& pavilion = buildingData->pavilionData;
  information->object.SetActive(isDone || (pavilion && pavilion->roomCompleted));
  restTimeText->object.SetActive(state != Idle);
  restTimeText->text = isCounting         ? TimeText(end.Rest())
                       : state == LevelUp ? "<color=#FFDD82>改装完了!</color>"
                                          : "<color=#FFDD82>任務完了!</color>";
}

void BuildingHouseButton::OnUpdate() {
  if (!isCounting) return;
  isCounting = end.Rest() > 0;
  ShowTime();
  if (isCounting) return;
  ShowHouse();
  if (state == LevelUp) Rattle();
  onCountEndEvent();
}

// --- The town.

Step FacilityView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<FacilityViewContext>();
  for (const Ref<House>& house : Houses()) {
    house->onClickEvent.Add(this, [this, house] { OnClick(house); });
    house->onCountEndEvent.Add(this, [this] { AskAnew(false); });
  }
  const auto goHome = [] { ChangeView<HomeViewContext>(); };
  homeButton->onClickEvent.Add(this, goHome);
  homeButton->Setup();
  headerCloseButton->OnPress(this, goHome);
  // Another scroll may have been hung up there, with another season.
  header->closeWindowEvent.Add(this, [this] {
    StartStep(backGroundImage->Hang(UserService::Instance()->status->background2));
    for (const Ref<House>& house : Houses()) {
      if (house->Building()) house->ShowHouse();
    }
  });
  helpButton->OnPress(this, [this] { ToggleHelp(); });
  helpImageButton->OnPress(this, [this] { ToggleHelp(); });
  helpImage->SetActive(false);
  co_await Load();
  co_await backGroundImage->Hang(UserService::Instance()->status->background2);
}

void FacilityView::OnViewDidAdd(ViewLoadEvent) {
  constexpr i32 kTown = 6;
  SoundService::Instance()->Play(BgmKeys::MainTheme);
  if (context->moveView == "history") Enter(context->moveView);
  if (TutorialService::Instance()->already()) return;
  for (const auto& tutorial : UserService::Instance()->status->tutorialIds) {
    if (tutorial->tutorialId == kTown) return TutorialService::Instance()->TutorialStart(kTown);
  }
}

Step FacilityView::Load() {
  const Models::FacilityInfo town(co_await Ask(Commands::Facility::GetAllBuildings()));
  historyButton->Show(town.history);
  worshipButton->Show(town.worship);
  pavilionButton->Show(town.pavilion);
  gardenButton->Show(town.garden);
  strategyButton->Show(town.strategy);
  smithyButton->Show(town.smithy);
  storageButton->Show(town.storage);
}

void FacilityView::OnClick(const Ref<House>& house) {
  if (acting.IsRunning()) return;
  if (house == storageButton && house->State() == Idle && house->Building()->next) {
    acting = StartStep(Renovate(house));  // it has no rooms to enter
  } else if (house->State() != LevelUp) {
    Enter(house->Building()->buildingId);
    TutorialService::Instance()->OnCheckPoint();
  } else {
    acting = StartStep(house->IsCounting() ? FinishAtOnce(house) : CompleteUpgrade(house));
  }
}

void FacilityView::Enter(const std::string& id) {
  if (id == "garden") ChangeView<GardenViewContext>();
  if (id == "strategy") ChangeView<StrategyViewContext>();
  if (id == "smithy") ChangeView<SmithyViewContext>();
  if (id == "worship") ChangeView<WorshipViewContext>();
  if (id == "pavilion") ChangeView<PavilionViewContext>();
  if (id == "history") ViewService::Instance()->AddView(std::make_shared<HistoryViewContext>());
}

Step FacilityView::Renovate(Ref<House> house) {
  const auto question = std::make_shared<FacilityBuildingLvUpPopUpContext>();
  question->data = house->Building();
  co_await ShowUntilClosed(question);
  if (question->isStarted) house->Show(question->data);
}

Step FacilityView::CompleteUpgrade(Ref<House> house) {
  house->Show(New<FacilityBuilding>(
      co_await Ask(Commands::Facility::CompleteUpgrade(house->Building()->buildingId))));
  SoundService::Instance()->PlaySe(Sounds::kSuccess);
}

Step FacilityView::FinishAtOnce(Ref<House> house) {
  const auto offer = std::make_shared<PayHurryViewContext>();
  offer->title = "改装をすぐに終える";
  offer->message = platform::Format("{0}の改装を、いま終えますか？", house->Building()->current->name);
  offer->yes = "すぐに終える";
  co_await OfferForMagic(offer,
                         Commands::Facility::EstimateSkipMagic(FacilityBuilding::Constants::SkipTypeLvUp,
                                                               static_cast<i32>(house->Rest())));
  if (!offer->isPaid || !house->IsCounting()) co_return;
  const JsonDictionary answer = co_await Ask(
      Commands::Facility::SkipWait(house->Building()->buildingId, static_cast<i32>(offer->price)));
  house->Show(New<FacilityBuilding>(answer));
  co_await TellPriceChange(answer);
}

void FacilityView::AskAnew(bool isBack) {
  if (refreshing.IsRunning()) return;
  WithdrawOffer();
  refreshing = StartStep(Refresh(isBack));
}

Step FacilityView::Refresh(bool isBack) {
  co_await TellTimeIsUp(isBack);
  co_await Load();
}

void FacilityView::OnPaused(bool) {
  for (const Ref<House>& house : {gardenButton, strategyButton, smithyButton}) {
    if (house->IsCounting()) return AskAnew(true);
  }
}

void FacilityView::ToggleHelp() {
  const Ref<House> houses[] = {historyButton, worshipButton,  pavilionButton,
                               gardenButton,  strategyButton, smithyButton};
  for (std::size_t each = 0; each < tips.size(); ++each)
    tips[each]->SetActive(houses[each]->object.IsActive());
  helpImage->SetActive(!helpImage->IsActive());
  helpImage->MoveLast();  // the side menu lies there by itself
}

const platform::Screen<FacilityView> screen("FacilityView");

}  // namespace

}  // namespace Korvath
