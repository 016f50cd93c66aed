#include "facility/hero_choice.h"

#include "net/commands/heroes.h"
#include "records/user_service.h"

namespace Korvath {

namespace {

// At home, awake, and a hero.
bool CanWork(const Models::Card& hero) {
  constexpr i32 kSpirit = 8;
  const bool isAway = hero.location >= Models::Card::Constants::LocationTypeFormation &&
                      hero.location <= Models::Card::Constants::LocationTypeExpedition;
  return !isAway && hero.cardType != kSpirit && !hero.provisional && hero.soul > 0;
}

}  // namespace

void HeroChoiceEntry::OnCreated() {
  card->SetEventClick({this, [this](Ref<CardIconBase>) { onClickEvent(); }});
  heart->SetActive(false);
}

void HeroChoiceEntry::Show(const Shared<Models::Card>& next, bool isTaken) {
  hero = next;
  card->SetupCard(hero);
  card->Setup(hero);
  card->SetLockDisable();
  card->SetSelectFrameActive(false);
  card->SetGrayOut(isTaken || !CanWork(*hero));
}

void HeroChoice::SetUp(std::string_view sortKey, std::vector<Ref<HeroPlace>> slots,
                       std::vector<Ref<ui::Button>> removes) {
  places = std::move(slots);
  removeButtons = std::move(removes);
  for (int place = 0; place < std::ssize(places); ++place) {
    places[place]->onClickEvent.Add(this, [this, place] { OnClickPlace(place); });
    removeButtons[place]->OnPress(this, [this, place] {
      if (acting.IsRunning() || !places[place]->Hero()) return;
      Mark(-1);
      Leave(place);
      ShowRemoves();
    });
  }
  sortFilterButton->RestoreCard(sortKey, {this, [this] { ShowHeroes(); }});
}

Step HeroChoice::LoadHeroes() {
  const JsonCollection answer = co_await AskList(Commands::CardBox::GetCardsAll());
  heroes = ModelHelper::GetList<Models::Card>(answer);
  cardNumText->text =
      platform::Format("英傑数 {0}/{1}", heroes->size(), UserService::Instance()->status->maxCardCount);
  ShowHeroes();
}

void HeroChoice::ShowHeroes() {
  Select(nullptr);
  scrollPager->AllChildDestroy();
  entries.clear();
  for (const auto& hero : sortFilterButton->Arrange(heroes)) {
    const bool isTaken = std::ranges::any_of(places, [&](const Ref<HeroPlace>& place) {
      return place->Hero() && place->Hero()->cardSeqId == hero->cardSeqId;
    });
    const Ref<Entry>& entry = entries.emplace_back(cardPrefab.Create());
    scrollPager->SetChild(entry->object);
    entry->Show(hero, isTaken);
    entry->onClickEvent.Add(this, [this, hero] { OnClickHero(hero); });
  }
  scrollPager->SetForcePageOne();
  ShowRemoves();
  OnShown();
}

void HeroChoice::ShowRemoves() {
  for (std::size_t place = 0; place < places.size(); ++place)
    removeButtons[place]->SetInteractable(places[place]->Hero() != nullptr);
}

void HeroChoice::Select(const Shared<Models::Card>& hero) {
  selected = hero;
  for (const Ref<Entry>& entry : entries) entry->SetSelected(hero && entry->Hero() == hero);
}

void HeroChoice::Mark(int place) {
  marked = place;
  for (int each = 0; each < std::ssize(places); ++each) places[each]->SetSelected(each == place);
}

void HeroChoice::Fill(int place, const Shared<Models::Card>& hero) {
  Select(nullptr);
  Mark(-1);
  Take(place, hero);
  ShowRemoves();
}

void HeroChoice::OnClickHero(const Shared<Models::Card>& hero) {
  if (acting.IsRunning()) return;
  if (selected == hero) return Select(nullptr);
  if (marked >= 0) return Fill(marked, hero);
  const auto free =
      std::ranges::find(places, HeroPlace::Empty, [](const auto& each) { return each->GetState(); });
  if (free != places.end()) return Fill(static_cast<int>(free - places.begin()), hero);
  Select(hero);
}

void HeroChoice::OnClickPlace(int place) {
  if (acting.IsRunning()) return;
  if (places[place]->GetState() == HeroPlace::Locked) return OnLocked();
  if (selected) return Fill(place, selected);
  if (places[place]->GetState() == HeroPlace::Taken) Mark(marked == place ? -1 : place);
}

}  // namespace Korvath
