/*
 * Lets the player send two heroes to guard a building, and asks afterwards whether the same
 * keepers should go again. The window builds on HeroChoice: each change of places reaches OnShown,
 * which finds possible partners for a lone hero or asks the server for the love between two. Only
 * that answer enables the start button, and Start then sends the heroes, stores the new building
 * data in the context and closes the window. The pop-up reports its answer through isYes in its
 * own context. Both show love with the same heart.
 */
#include "facility/hero_choice.h"
#include "net/commands/facilities.h"
#include "net/commands/heroes.h"
#include "platform/drawing/look.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/facility.h"
#include "services/save_data_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

using Models::FacilityBuilding;

// How fond two are of each other. It beats from the half on.
class LoveHeart : public Component {
 public:
  void Show(i64 next) {  // less than 0: nobody knows
    love = next;
    loveText->text = love < 0 ? "-" : std::to_string(love);
    heart->color = love < 0 ? platform::look::kAsleepText : platform::Color();
  }
  void OnUpdate() override {
    constexpr i64 kHalf = 50;
    // The sine runs at 5 radians a second, a cycle of about 1.26 seconds, and its negative half is
    // cut to 0. From 50 on the heart swells to 1.1 and then rests as long as it swelled; at 49 it
    // stays at 1.
    const double beat = love >= kHalf ? 0.1 * std::max(0.0, std::sin(Clock::RealTime() * 5)) : 0;
    heart->object.SetScale({static_cast<float>(1 + beat), static_cast<float>(1 + beat), 1});
  }

 private:
  Ref<ui::Image> heart = scene["heart"];
  Ref<ui::Text> loveText = scene["loveText"];
  i64 love = -1;
};

// The two who keep a building for some hours, and how fond they are of each other.
class FacilityOniwabanWindow : public HeroChoice {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<FacilityOniwabanWindowContext>();
    SetUp(context->data->buildingId, context->data->current->abilityText2,
          SaveDataKeys::SelectFilterSortCardOniwaban, {oniwabanAreas.begin(), oniwabanAreas.end()},
          {removeButtons.begin(), removeButtons.end()});
    closeButton->OnPress(this, [this] {
      if (!acting.IsRunning()) RemoveSelf();
    });
    startButton->OnPress(this, [this] {
      if (!acting.IsRunning()) acting = StartStep(Start());
    });
    // Has to be filled before LoadHeroes, which shows the places and so makes OnShown look up
    // couplings.
    couplingCards.CreateCouplingCards(co_await AskList(Commands::CardBox::GetCouplingCardsList()));
    co_await LoadHeroes();
  }

 private:
  void Take(int place, const Shared<Models::Card>& hero) override { places[place]->Show(hero); }
  void Leave(int place) override { places[place]->Show(nullptr); }

  // One alone: hearts mark who could bond with them.
  void OnShown() override {
    const Shared<Models::Card>&one = places[0]->Hero(), &other = places[1]->Hero();
    // Null with two heroes and also with none, since other is then null itself. In both cases
    // partners ends up empty and no entry shows a heart.
    const Shared<Models::Card> alone = one && other ? nullptr : one ? one : other;
    partners = alone ? couplingCards.GetCouplingCardIds(alone->cardId) : std::vector<i64>();
    loveQuestText->SetActive(one && other && couplingCards.CheckCouplingCards(one->cardId, other->cardId));
    const std::pair<i64, i64> now = Models::CouplingCards::Pair(one, other);
    // Sorting the list also leads here, and the same pair must not be asked for again or lose its
    // start button. At first pair holds no value, so the first call always gets past this and sets
    // the empty state.
    if (pair == now) return;
    pair = now;
    love->Show(-1);
    startButton->SetInteractable(false);
    if (one && other) asking = StartStep(AskLove(now));
  }

  void ShowState(const Ref<Entry>& entry) override {
    HeroChoice::ShowState(entry);
    entry->ShowLove(std::ranges::find(partners, entry->Hero()->cardId) != partners.end());
  }

  Step AskLove(std::pair<i64, i64> asked) {
    const JsonDictionary answer = co_await Ask(Commands::CardLove::GetLove(asked.first, asked.second));
    // The places can change during the wait. If (3, 7) was asked for and the pair is now (3, 9),
    // the late answer would show the wrong love and enable the start too early.
    if (pair != asked) co_return;
    love->Show(answer.GetObject("card_love").As<i64>());
    startButton->SetInteractable(true);
  }

  Step Start() {
    std::vector<i64> ids;
    for (const Ref<HeroPlace>& place : places) {
      if (place->Hero()) ids.push_back(place->Hero()->cardSeqId);
    }
    const JsonDictionary answer =
        co_await Ask(Commands::Facility::StartGuard(context->data->buildingId, ids));
    // Replaced before the calls below, which work with the building as it is after the start.
    context->data = New<FacilityBuilding>(answer);
    AnnounceKeepers(*context->data);
    co_await TalkOfLove(answer, context->data->buildingId);
    RemoveSelf();
  }

  std::array<Ref<HeroPlace>, 2> oniwabanAreas = scene["oniwabanAreas"];
  // HeroChoice has a private member of the same name, a separate list that SetUp fills from this
  // one.
  std::array<Ref<ui::Button>, 2> removeButtons = scene["removeButtons"];
  Ref<LoveHeart> love = scene["love"];
  Ref<Object> loveQuestText = scene["loveQuestText"];
  Ref<ui::Button> startButton = scene["startButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  Models::CouplingCards couplingCards;
  std::vector<i64> partners;                // of the one who is alone
  std::optional<std::pair<i64, i64>> pair;  // whose love was asked for; zeros without two
  std::shared_ptr<FacilityOniwabanWindowContext> context;
  // Kept apart from acting, so the player can go on choosing while the love is being asked for.
  StepHandle asking;
};

// The keepers are back, and would go again.
class OniwabanRetryPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<OniwabanRetryPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    retryButton->OnPress(this, [this, context] {
      // Set before the pop-up goes, so the answer is already in the context when it closes. The
      // close button leaves isYes as it was.
      context->isYes = true;
      RemoveSelf();
    });
    for (std::size_t each = 0; each < characters.size(); ++each) {
      const bool isThere = each < context->keepers->size();
      characters[each]->object.SetActive(isThere);
      nameTexts[each]->object.SetActive(isThere);
      if (!isThere) continue;
      characters[each]->Show(context->keepers[each]);
      nameTexts[each]->text = context->keepers[each]->cardName;
    }
    // Without a known love the whole heart is hidden, so its dash is not seen here.
    love->object.SetActive(context->love >= 0);
    love->Show(context->love);
    co_return;
  }

 private:
  std::array<Ref<HeroPlace>, 2> characters = scene["characters"];
  std::array<Ref<ui::Text>, 2> nameTexts = scene["nameTexts"];
  Ref<LoveHeart> love = scene["love"];
  Ref<ui::Button> retryButton = scene["retryButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

const platform::Part<LoveHeart> heart;
const platform::Screen<FacilityOniwabanWindow> screen("FacilityOniwabanWindow");
const platform::Screen<OniwabanRetryPopUp> again("OniwabanRetryPopUp");

}  // namespace

}  // namespace Korvath
