/*
 * Shows the pavilion's rooms with their beds and rest countdowns, and a small popup with the love
 * gained. The view fetches the building once, then Load fetches the rooms and hands each to its
 * display. A display counts down by itself and raises an event at zero, upon which the view tells
 * the player and loads again. Room clicks, finished countdowns and returns from pause share one
 * step handle, so that none starts while another is still running.
 */
#include "contexts/facility.h"
#include "contexts/home.h"
#include "contexts/pavilion.h"
#include "net/commands/facilities.h"
#include "pavilion/bed.h"
#include "platform/objects/scenes.h"
#include "records/love.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"
#include "widgets/facility/waiting.h"

namespace Korvath {

namespace {

using Models::FacilityPavilion;
using Constants = Models::FacilityBuilding::Constants;

// A room with its two beds. Its light tells what goes on in it.
class PavilionMainRoom : public Component {
 public:
  Event<> onClickRoomEvent, compCountEvent;

  void Show(const FacilityPavilion::Room& room);
  bool IsCounting() const { return isCounting; }

  void OnCreated() override {
    roomButton->OnPress(this, [this] { onClickRoomEvent(); });
  }
  void OnUpdate() override;

 private:
  Ref<Object> night = scene["night"];
  Ref<Object> light = scene["light"];
  Ref<PavilionBed> bed1 = scene["bed1"];
  Ref<PavilionBed> bed2 = scene["bed2"];
  Ref<ui::Text> restTimeText = scene["restTimeText"];
  Ref<Object> information = scene["information"];
  Ref<ui::Button> roomButton = scene["roomButton"];
  // Set for a room in whatever state, but read only while isCounting holds.
  Countdown end;
  bool isCounting = false;
};

void PavilionMainRoom::Show(const FacilityPavilion::Room& room) {
  // With any other number of beds, both keep what they showed before.
  if (room.beds->size() == 2) {
    bed1->Show(*room.beds[0]);
    bed2->Show(*room.beds[1]);
  }
  end = Countdown(room.restTime);
  isCounting = room.roomStatus == Constants::RoomStatusRecovery;
  const bool isRested = room.roomStatus == Constants::RoomStatusCompletion;
  night->SetActive(isCounting);
  light->SetActive(isRested);
  information->SetActive(isRested);
  restTimeText->text = isCounting ? TimeText(end.Rest())
                       : isRested ? "<color=#FFDD82>00:00:00</color>"
                                  : "-- : -- : --";
}

void PavilionMainRoom::OnUpdate() {
  if (!isCounting) return;
  // Turning false here makes the next update return early, so the event fires once per countdown.
  // Night and light stay as they are until the next Show.
  isCounting = end.Rest() > 0;
  restTimeText->text = isCounting ? TimeText(end.Rest()) : "<color=#FFDD82>00:00:00</color>";
  if (!isCounting) compCountEvent();
}

// The four rooms side by side.
class PavilionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    closeButton->OnPress(this, [] { ChangeView<FacilityViewContext>(); });
    homeButton->onClickEvent.Add(this, [] {
      ChangeView<HomeViewContext>();
      TutorialService::Instance()->OnCheckPoint();
    });
    homeButton->Setup();
    managementButton->OnPress(this, [this] {
      Manage(0);
      TutorialService::Instance()->OnCheckPoint();
    });
    for (int room = 0; room < std::ssize(rooms); ++room) {
      rooms[room]->onClickRoomEvent.Add(this, [this, room] { Manage(room); });
      // When two rooms end together, the second finds the step of the first running and starts
      // none; one Load redraws both.
      rooms[room]->compCountEvent.Add(this, [this] {
        if (!acting.IsRunning()) acting = StartStep(Refresh());
      });
    }
    // Has to come before Load, which writes the rooms into this object.
    pavilionData = New<FacilityPavilion>(co_await Ask(Commands::Facility::GetBuilding("pavilion")));
    co_await Load();
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }
  void OnPaused(bool paused) override {
    // Countdowns may be out of date after a pause, so the rooms are fetched again, but only if one
    // is still counting.
    const bool isCounting = std::ranges::any_of(rooms, [](const auto& room) { return room->IsCounting(); });
    if (!paused && isCounting && !acting.IsRunning()) acting = StartStep(Load());
  }

 private:
  Step Load() {
    pavilionData->setRooms(co_await Ask(Commands::Facility::GetAllPavilionRooms()));
    // The shorter list sets the limit: with three rooms in the data, the fourth display is left
    // untouched.
    for (std::size_t room = 0; room < std::min(rooms.size(), pavilionData->rooms->size()); ++room)
      rooms[room]->Show(*pavilionData->rooms[room]);
  }
  Step Refresh() {
    co_await TellTimeIsUp();
    co_await Load();
  }

  void Manage(int room) {
    if (!acting.IsRunning()) acting = StartStep(OpenRoom(room));
  }
  Step OpenRoom(int room) {
    const auto management = std::make_shared<PavilionManagementPopUpContext>();
    // The popup works on the view's own object, not a copy, and the Load after closing refills
    // that same object.
    management->data = pavilionData;
    management->openRoom = room;
    co_await ShowUntilClosed(management);
    co_await Load();  // time has gone on meanwhile
  }

  std::array<Ref<PavilionMainRoom>, 4> rooms = scene["rooms"];
  Ref<ui::Button> managementButton = scene["managementButton"];
  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  Shared<FacilityPavilion> pavilionData;
  // Holds the one step in progress; a click on a room is dropped, not queued, while it runs.
  StepHandle acting;
};

// After the talk of two who have grown fonder of each other.
class PavilionLoveUpPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<PavilionLoveUpPopUpContext>();
    // Without a love record the text reads "+0"; an addValue of 5 gives "+5".
    loveUpText->text = platform::Format("+{0}", context->love ? context->love->addValue : 0);
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      TutorialService::Instance()->OnCheckPoint();
    });
    co_return;
  }

 private:
  Ref<ui::Text> loveUpText = scene["loveUpText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Screen<PavilionView> view("PavilionView");
const platform::Screen<PavilionLoveUpPopUp> loveUp("PavilionLoveUpPopUp");

}  // namespace

}  // namespace Korvath
