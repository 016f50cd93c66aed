#include "assets/sounds.h"
#include "facility/hero_choice.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "records/facility.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;

// Who works in a building. Every change goes to the server at once, but for the order of the places.
class FacilityAssignWindow : public HeroChoice {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<FacilityAssignWindowContext>();
    SetUp(context->data->buildingId, context->data->current->abilityText,
          SaveDataKeys::SelectFilterSortCardAssign, {assignAreas.begin(), assignAreas.end()},
          {removeButtons.begin(), removeButtons.end()});
    closeButton->OnPress(this, [this] {
      if (!acting.IsRunning()) RemoveSelf();
    });
    ShowWorkers();
    co_await LoadHeroes();
  }

 private:
  void Take(int place, const Shared<Models::Card>& hero) override {
    const Shared<Models::Card> before = places[place]->Hero();
    places[place]->Show(hero);
    acting = StartStep(Change(Commands::Facility::Assign(context->data->buildingId, hero->cardSeqId,
                                                         before ? before->cardSeqId : -1)));
  }
  void Leave(int place) override {
    const i64 leaving = places[place]->Hero()->cardSeqId;
    places[place]->Show(nullptr);
    acting = StartStep(Change(Commands::Facility::Unassign(context->data->buildingId, leaving)));
  }
  void OnLocked() override { acting = StartStep(BuyPlace()); }

  void ShowWorkers() {
    const FacilityBuilding& building = *context->data;
    const List<Models::Card> workers =
        building.assign ? building.assign->assignCards : List<Models::Card>::Of();
    for (std::size_t each = 0; each < places.size(); ++each) {
      if (each < workers->size()) {
        places[each]->Show(workers[each]);
      } else if (static_cast<i32>(each) < building.current->assignCapacity) {
        places[each]->Show(nullptr);
      } else {
        places[each]->Lock();
      }
    }
    ShowPlaces();
  }

  Step Change(RpcCommand command) {
    context->data = New<FacilityBuilding>(co_await Ask(std::move(command)));
    co_await LoadHeroes();
  }

  Step BuyPlace() {
    const std::string id = context->data->buildingId;
    const i32 now = context->data->current->assignCapacity;
    const auto offer = std::make_shared<PayMagicViewContext>();
    offer->title = "配属枠を増やす";
    offer->message = "英傑配属枠";
    offer->before = std::to_string(now);
    offer->after = WithMore(now, 1);
    offer->yes = "増やす";
    co_await OfferForMagic(
        offer, Commands::Facility::GetMagicPrice(id, FacilityBuilding::Constants::PurchaseTypeAssignExpand));
    if (!offer->isPaid) co_return;
    context->data = New<FacilityBuilding>(co_await Ask(Commands::Facility::ExpandAssign(id, now + 1)));
    ShowWorkers();
    SoundService::Instance()->PlaySe(Sounds::kSuccess);
  }

  std::array<Ref<HeroPlace>, 4> assignAreas = scene["assignAreas"];
  std::array<Ref<ui::Button>, 4> removeButtons = scene["removeButtons"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<FacilityAssignWindowContext> context;
};

const platform::Screen<FacilityAssignWindow> screen("FacilityAssignWindow");

}  // namespace

}  // namespace Korvath
