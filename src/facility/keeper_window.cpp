#include "core/save_data_service.h"
#include "facility/hero_choice.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "platform/scenes.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;

// The two who keep a building for some hours, and how fond they are of each other.
class FacilityOniwabanWindow : public HeroChoice {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<FacilityOniwabanWindowContext>();
    SetUp(SaveDataKeys::SelectFilterSortCardOniwaban, {oniwabanAreas.begin(), oniwabanAreas.end()},
          {removeButtons.begin(), removeButtons.end()});
    closeButton->OnPress(this, [this] {
      if (!acting.IsRunning()) RemoveSelf();
    });
    startButton->OnPress(this, [this] {
      if (!acting.IsRunning()) acting = StartStep(Start());
    });
    abilityText->text = context->data->current->abilityText2;
    couplingCards.CreateCouplingCards(co_await AskList(Commands::CardBox::GetCouplingCardsList()));
    co_await LoadHeroes();
  }

 private:
  void Take(int place, const Shared<Models::Card>& hero) override {
    places[place]->Show(hero);
    ShowHeroes();
  }
  void Leave(int place) override {
    places[place]->Show(nullptr);
    ShowHeroes();
  }

  // One alone: hearts mark who could bond with them.
  void OnShown() override {
    const Shared<Models::Card>&one = places[0]->Hero(), &other = places[1]->Hero();
    const Shared<Models::Card> alone = one && other ? nullptr : one ? one : other;
    const std::vector<i64> partners =
        alone ? couplingCards.GetCouplingCardIds(alone->cardId) : std::vector<i64>();
    for (const Ref<Entry>& entry : entries)
      entry->ShowLove(std::ranges::find(partners, entry->Hero()->cardId) != partners.end());
    loveQuestText->SetActive(one && other && couplingCards.CheckCouplingCards(one->cardId, other->cardId));
    loveText->text = "-";
    startButton->SetInteractable(false);
    if (one && other) asking = StartStep(AskLove(one->cardId, other->cardId));
  }

  Step AskLove(i64 one, i64 other) {
    const JsonDictionary love = co_await Ask(Commands::CardLove::GetLove(one, other));
    const bool isStill = places[0]->Hero() && places[1]->Hero() && places[0]->Hero()->cardId == one &&
                         places[1]->Hero()->cardId == other;
    if (!isStill) co_return;
    loveText->text = std::to_string(love.GetObject("card_love").As<i64>());
    startButton->SetInteractable(true);
  }

  Step Start() {
    std::vector<i64> ids;
    for (const Ref<HeroPlace>& place : places) {
      if (place->Hero()) ids.push_back(place->Hero()->cardSeqId);
    }
    const JsonDictionary answer =
        co_await Ask(Commands::Facility::StartGuard(context->data->buildingId, ids));
    context->data = New<FacilityBuilding>(answer);
    AnnounceKeepers(*context->data);
    co_await TalkOfLove(answer, context->data->buildingId);
    RemoveSelf();
  }

  std::array<Ref<HeroPlace>, 2> oniwabanAreas = scene["oniwabanAreas"];
  std::array<Ref<ui::Button>, 2> removeButtons = scene["removeButtons"];
  Ref<ui::Text> abilityText = scene["abilityText"];
  Ref<ui::Text> loveText = scene["loveText"];
  Ref<Object> loveQuestText = scene["loveQuestText"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  Models::CouplingCards couplingCards;
  std::shared_ptr<FacilityOniwabanWindowContext> context;
  StepHandle asking;
};

const platform::Screen<FacilityOniwabanWindow> screen("FacilityOniwabanWindow");

}  // namespace

}  // namespace Korvath
