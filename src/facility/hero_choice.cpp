/*
 * Lets the player put heroes from a sortable, paged list into the places of a building. SetUp
 * wires the places and buttons and must run before LoadHeroes, which fetches the heroes and fills
 * the list. A tap ends in Fill, Exchange or Leave, and ShowPlaces then brings buttons and tiles
 * into line with the places. Two states steer the taps: selected, a hero waiting for a place, and
 * marked, a place waiting for a hero; they are never both set. While acting runs, taps on heroes,
 * places and remove buttons are ignored.
 */
#include "facility/hero_choice.h"

#include "net/commands/heroes.h"
#include "platform/system/content.h"
#include "records/card.h"
#include "services/user_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/facility/season.h"

namespace Korvath {

namespace {

// At home, and a hero.
bool IsThere(const Models::Card& hero) {
  const bool isAway = hero.location >= Models::Card::Constants::LocationTypeFormation &&
                      hero.location <= Models::Card::Constants::LocationTypeExpedition;
  return !isAway && hero.cardType != Models::Card::Constants::CardTypeSynthesis && !hero.provisional;
}

// A hero at home without soul is told apart from one who is away: Show gives only the former the
// kWithoutSoul state, but SetTaken greys out both.
bool CanCome(const Models::Card& hero) {
  return IsThere(hero) && hero.soul > 0;
}

}  // namespace

void HeroChoiceEntry::OnCreated() {
  card->SetEventClick({this, [this](Ref<CardIconBase>) { onClickEvent(); }});
  ShowLove(false);
}

void HeroChoiceEntry::Show(const Shared<Models::Card>& next) {
  hero = next;
  card->SetupCard(hero);
  card->Setup(hero);
  card->SetSelectFrameActive(false);
  if (IsThere(*hero) && hero->soul <= 0) card->ShowState(CardIcon1::kWithoutSoul);
}

void HeroChoiceEntry::SetTaken(bool isTaken) {
  card->SetGrayOut(isTaken || !CanCome(*hero));
}

void HeroChoice::SetUp(const std::string& buildingId, const std::string& abilityWords,
                       std::string_view sortKey, std::vector<Ref<HeroPlace>> slots,
                       std::vector<Ref<ui::Button>> removes) {
  // Kept because LoadHeroes may replace the text with a hint and must be able to put it back.
  ability = abilityWords;
  abilityText->text = ability;
  const bool isGarden = buildingId == "garden";
  backgroundImage->sprite = platform::Content::Sprite(isGarden ? "garden/" + Season() : "halls/smithy");
  flowers->SetActive(isGarden);
  cardDetailWindow->Setup(nullptr);
  places = std::move(slots);
  removeButtons = std::move(removes);
  // One index reads both lists, so removes needs at least as many entries as slots. The handlers
  // keep the index, not the hero, and act on whoever stands there when tapped.
  for (int place = 0; place < std::ssize(places); ++place) {
    places[place]->onClickEvent.Add(this, [this, place] { OnClickPlace(place); });
    ExplainUnderPointer(places[place]->Card(), true);
    removeButtons[place]->OnPress(this, [this, place] {
      if (acting.IsRunning() || !places[place]->Hero()) return;
      Mark(-1);
      Leave(place);
      ShowPlaces();
    });
  }
  sortFilterButton->RestoreCard(sortKey, {this, [this] { ShowHeroes(1); }});
}

Step HeroChoice::LoadHeroes() {
  const JsonCollection answer = co_await AskList(Commands::CardBox::GetNeedCardsAll());
  heroes = ModelHelper::GetList<Models::Card>(answer);
  cardNumText->text =
      platform::Format("英傑数 {0}/{1}", heroes->size(), UserService::Instance()->status->maxCardCount);
  // A new player's heroes are all in the squad.
  const bool isHopeless =
      std::ranges::none_of(heroes, [](const auto& hero) { return CanCome(*hero); }) &&
      std::ranges::none_of(places, [](const Ref<HeroPlace>& place) { return place->Hero() != nullptr; });
  abilityText->text = isHopeless ? "部隊編成で外した英傑を選べます。" : ability;
  // Selection is compared by pointer, so a hero from the old list must not stay selected beside
  // the new one.
  selected = nullptr;
  ShowHeroes(scrollPager->GetPageNum());
}

void HeroChoice::ShowHeroes(int page) {
  cardDetailWindow->Setup(nullptr);
  const List<Models::Card> shown = sortFilterButton->Arrange(heroes);
  // Sized before the pager gets its callback, which writes by index. An entry not made yet stays
  // null, so loops over entries have to check.
  entries.assign(shown.size(), nullptr);
  scrollPager->SetChildren(this, cardPrefab, shown.size(), [this, shown](const Ref<Entry>& entry, int index) {
    const Shared<Models::Card>& hero = shown[index];
    entries[index] = entry;
    entry->Show(hero);
    entry->onClickEvent.Add(this, [this, hero] { OnClickHero(hero); });
    ExplainUnderPointer(entry->Card(), false);
    ShowState(entry);
  });
  scrollPager->FillPage(emptyCardIconPrefab);
  scrollPager->SetPage(page);
  scrollPager->CheckOverPage();
  ShowPlaces();
}

void HeroChoice::ShowPlaces() {
  for (std::size_t place = 0; place < places.size(); ++place)
    removeButtons[place]->object.SetActive(places[place]->Hero() != nullptr);
  // Must come before the loop: an override may work out here what its ShowState reads, as
  // FacilityOniwabanWindow does with its partners.
  OnShown();
  for (const Ref<Entry>& entry : entries) {
    if (entry) ShowState(entry);
  }
}

void HeroChoice::ShowState(const Ref<Entry>& entry) {
  // Compares cardSeqId and not the pointer, so a placed hero is still found when the list holds
  // another object for them.
  entry->SetTaken(std::ranges::any_of(places, [&](const Ref<HeroPlace>& place) {
    return place->Hero() && place->Hero()->cardSeqId == entry->Hero()->cardSeqId;
  }));
  entry->SetSelected(selected && entry->Hero() == selected);
}

void HeroChoice::ExplainUnderPointer(const Ref<CardIcon1>& card, bool isBelow) {
  const Ref<MouseOverArea> area = card->Button()->object.GetOrAdd<MouseOverArea>();
  area->SetOnPointEnterDelegate(
      {this, [this, card, isBelow] { Explain(card->GetCardInfo(), *card->object.Parent(), isBelow); }});
  area->SetOnPointExitDelegate({this, [this] { cardDetailWindow->Setup(nullptr); }});
}

// The values of a hero, beside his tile.
void HeroChoice::Explain(const Shared<Models::Card>& hero, const Object& tile, bool isBelow) {
  constexpr float kGap = 4;
  cardDetailWindow->Setup(hero);
  if (!hero) return;
  const platform::Vec2 size = tile.Size();
  const platform::Vec3 middle = tile.WorldPosition();
  // For a tile 100 wide and 120 high, the point lies 50 left and 64 down from the middle if below,
  // otherwise 54 right and 60 up.
  cardDetailWindow->PutAt(isBelow ? middle + platform::Vec3{-size.x / 2, -size.y / 2 - kGap}
                                  : middle + platform::Vec3{size.x / 2 + kGap, size.y / 2});
}

void HeroChoice::Select(const Shared<Models::Card>& hero) {
  selected = hero;
  for (const Ref<Entry>& entry : entries) {
    if (entry) entry->SetSelected(hero && entry->Hero() == hero);
  }
}

void HeroChoice::Mark(int place) {
  marked = place;
  for (int each = 0; each < std::ssize(places); ++each) places[each]->SetSelected(each == place);
}

void HeroChoice::Fill(int place, Shared<Models::Card> hero) {
  // hero is taken by value because OnClickPlace passes selected itself, which this line empties
  // before Take needs the hero.
  Select(nullptr);
  Mark(-1);
  Take(place, hero);
  ShowPlaces();
}

// Nobody else needs to know: only the order here changes.
void HeroChoice::Exchange(int place, int other) {
  // Copies, because the first Show already replaces the hero that the second one needs.
  const Shared<Models::Card> one = places[place]->Hero(), two = places[other]->Hero();
  places[place]->Show(two);
  places[other]->Show(one);
  Mark(-1);
  ShowPlaces();
}

void HeroChoice::OnClickHero(const Shared<Models::Card>& hero) {
  if (acting.IsRunning()) return;
  cardDetailWindow->Setup(nullptr);  // a finger never leaves
  if (selected == hero) return Select(nullptr);
  if (marked >= 0) return Fill(marked, hero);
  // Only Empty counts as free, so a locked place is passed over. With the states Taken, Empty,
  // Fill gets place 1.
  const auto free =
      std::ranges::find(places, HeroPlace::Empty, [](const auto& each) { return each->GetState(); });
  if (free != places.end()) return Fill(static_cast<int>(free - places.begin()), hero);
  Select(hero);
}

void HeroChoice::OnClickPlace(int place) {
  if (acting.IsRunning()) return;
  cardDetailWindow->Setup(nullptr);
  if (places[place]->GetState() == HeroPlace::Locked) return OnLocked();
  if (selected) return Fill(place, selected);
  if (places[place]->GetState() != HeroPlace::Taken) return;
  // With place 0 marked, a tap on 0 clears the mark and a tap on 1 goes on to Exchange(1, 0). With
  // nothing marked, the tapped place becomes marked.
  if (marked < 0 || marked == place) return Mark(marked == place ? -1 : place);
  Exchange(place, marked);
}

}  // namespace Korvath
