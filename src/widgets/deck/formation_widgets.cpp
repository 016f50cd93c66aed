/*
 * Draws the editor in which a deck is put together: the heroes to pick from, the places of the
 * deck and the values to compare. FormationCard decides from a hero's location, soul and kind
 * whether he can be picked, and passes him on when the pointer is over him. FormationDeckCard
 * pulses while the picked hero's job suits its place; ShowJobTint sets that state and OnUpdate
 * animates it.
 */
#include "widgets/deck/formation_widgets.h"

#include <cmath>
#include <numbers>

#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

constexpr i64 kFree = 0, kInADeck = 1, kResting = 6, kTower = 8;

const platform::Part<FormationCard> card;
const platform::Part<FormationDeckCard> place;
const platform::Part<FormationCharInfoPopup> info;

}  // namespace

void FormationCard::SetButtonAvailablity(i32 shownDeck, bool leavesNoLeader) {
  // Indexed by location, with 9 added for heroes without soul; 0 and 8 have no text because those
  // heroes are free.
  constexpr std::string_view kReasons[] = {"",       "編成中", "配属中", "配属中", "お庭番",
                                           "お庭番", "廟室",   "遠征中", "",       "戦闘不能"};
  constexpr i64 kTired = 9;
  const Models::Card& hero = *cardInfo;
  // A resting hero keeps his own reason even without soul. Elsewhere the 9 replaces the location,
  // so a tired hero can neither be placed nor moved from another deck.
  const i64 place = hero.soul <= 0 && hero.location != kResting ? kTired : hero.location;
  const bool isFree = place == kFree || place == kTower;
  const bool canBeMoved = place == kInADeck && hero.deckIndex != shownDeck;
  const bool isCrow = hero.cardType == Models::Card::Constants::CardTypeSynthesis;
  button->SetInteractable((isFree || canBeMoved) && !isCrow && !leavesNoLeader);
  cannotSelectFilter->SetActive(!button->IsInteractable());
  // The text does not depend on the button: a hero of deck 2 can be picked while deck 0 is shown,
  // and is still marked as being in a deck.
  cannotSelectReason->text = place >= 0 && place < std::ssize(kReasons) ? kReasons[place] : "";
  cannotSelectReason->object.SetActive(!cannotSelectReason->text.empty());
}

void FormationCard::OnHover(bool isOver) {
  CardIconBase::OnHover(isOver);
  eventMouseOver(isOver ? cardInfo : nullptr);
}

void FormationDeckCard::OnCreated() {
  tintFrame->color.a = 0;
  button->OnPress(this, [this] { eventClick(); });
}

void FormationDeckCard::SetSelected(bool isSelected) {
  button->image->sprite = isSelected ? selectedFrame : normalFrame;
}

void FormationDeckCard::SetFull(bool isFull) {
  button->SetInteractable(!isFull);
}

void FormationDeckCard::ShowJobTint(const Shared<Models::Card>& hero, i64 slot) {
  constexpr i64 kAnywhere = 104, kAnywhereToo = 108, kFrontPlaces = 3;  // the jobs before 104 fight in front
  // Job 101 fits slots 0 to 2 and job 106 slots 3 to 5, as both sides of the comparison must
  // agree. No hero means no tint.
  isTint = hero && (hero->jobId == kAnywhere || hero->jobId == kAnywhereToo ||
                    (hero->jobId < kAnywhere) == (slot < kFrontPlaces));
  // Starting again from 0 keeps places that are set together in step. The alpha is cleared here
  // because OnUpdate leaves it alone once isTint is false.
  delta = 0;
  tintFrame->color.a = 0;
}

void FormationDeckCard::OnUpdate() {
  if (!isTint) return;
  // Runs from 0 to 1 and over again, 1 / 0.8 = 1.25 for a whole pulse. The cosine makes that 1 at
  // the start, 0 half way and 1 again.
  delta = std::fmod(delta + platform::Clock::FrameTime() * 0.8f, 1.0f);
  tintFrame->color.a = std::cos(2 * std::numbers::pi_v<float> * delta) * 0.5f + 0.5f;
}

void FormationCharInfoPopup::Setup(const Shared<Models::Card>& hero) {
  object.SetActive(true);
  tribeIcon->object.SetActive(static_cast<bool>(hero));
  jobIcon->object.SetActive(static_cast<bool>(hero));
  if (!hero) {
    charNameText->text = "--";
    for (const Ref<ui::Text>& value : values) value->text = "--";
    return;
  }
  tribeIcon->ChangeTexture(hero->tribe);
  jobIcon->Show(*hero);
  charNameText->text = hero->cardName;
  // In the order of the values in the scene, and as many: the loop below counts by values, not by
  // texts.
  const std::string texts[] = {std::to_string(hero->level),
                               platform::Format("{0}/{1}", hero->soul, hero->maxSoul),
                               std::to_string(hero->maxHp),
                               std::to_string(hero->attack),
                               std::to_string(hero->mattack),
                               platform::Format("{0}%", hero->critical),
                               std::to_string(hero->defense),
                               std::to_string(hero->mdefense),
                               platform::Format("{0}%", hero->evasion)};
  for (std::size_t i = 0; i < values.size(); ++i) values[i]->text = texts[i];
}

}  // namespace Korvath
