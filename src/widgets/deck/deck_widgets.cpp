/*
 * Shows the player's decks as tabs, as figures on the field and as cards, and tells whether a deck
 * may go out. DeckTabs, DeckFigures and DeckCard are each filled by a Setup and report presses or
 * the pointer to their owner through events, DeckTabs by index and DeckFigures by the hero's slot;
 * they do not call one another. What ties them to the functions further down is the hero's
 * location, read against one set of ranges. WhatKeepsDeck looks at the deck and IsBoxFull at the
 * player's boxes, so neither answer covers the other.
 */
#include "widgets/deck/deck_widgets.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/deck.h"
#include "contexts/home.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "records/deck.h"
#include "services/user_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// DeckTabs::kMost has to stay a multiple of this, since Turn divides in whole numbers: ten tabs
// would still give 10 / 3 = 3 pages and the tenth could not be reached by turning.
constexpr int kOnAPage = 3;
// Each name is the lowest location of its range, which ends one before the next name: 2 and 3 are
// a facility, 4 and 5 a keeper's post, 6 is resting, 7 is away. DeckCard takes the whole span from
// 2 to 7 as busy.
constexpr i64 kAtAFacility = 2, kKeeper = 4, kResting = 6, kAway = 7;

// In the methods below, tabs, area and figures mean the members of those names and card the
// parameter, not these constants.
const platform::Part<DeckTabs> tabs;
const platform::Part<FigureArea> area;
const platform::Part<DeckFigures> figures;
const platform::Part<DeckCard> card;

bool IsAnybodyAt(const Models::Deck& deck, i64 from, i64 to) {
  return std::ranges::any_of(
      deck.cards, [=](const auto& hero) { return hero->location >= from && hero->location <= to; });
}

// Effects of one kind count as one. Those for the battle are told last.
List<Models::QuestStage::SpecialEffect> Merged(const List<Models::QuestStage::SpecialEffect>& effects) {
  // Rates are in thousandths and 1000 changes nothing, so only what goes beyond it is added: 1200
  // and 1500 make 1200 + 500 = 1700, shown as 1.7 times.
  constexpr int kNoChange = 1000, kFirstForBattle = Models::Card::SpecialEffect::EffectTypeCure;
  const auto merged = List<Models::QuestStage::SpecialEffect>::Of();
  for (const auto& effect : effects) {
    const auto same = std::ranges::find_if(
        merged, [&](const auto& other) { return other->EffectType == effect->EffectType; });
    if (same == merged.end()) {
      // The sums go into a copy. Without it the stage's own effects would grow with every card
      // that is set up.
      merged->push_back(effect->Clone());
    } else if (effect->EffectValue < 1) {
      (*same)->EffectRate += effect->EffectRate - kNoChange;
    } else {
      (*same)->EffectValue += effect->EffectValue;
    }
  }
  // Kinds below the first for battle share the key 0, and the stable sort leaves them in the order
  // in which they first came.
  std::ranges::stable_sort(*merged, {}, [](const auto& effect) {
    return effect->EffectType < kFirstForBattle ? 0 : effect->EffectType;
  });
  return merged;
}

}  // namespace

// --- Tabs.

void DeckTabs::OnCreated() {
  for (int index = 0; index < kMost; ++index) {
    tabs[index]->GetButton()->OnPress(this, [this, index] {
      // The tab is marked before the listeners hear of it, so one that answers with Setup and
      // another deck has the last word.
      Select(index);
      onClickEvent(index);
    });
  }
  deckPagerLeft->OnPress(this, [this] { Turn(-1); });
  deckPagerRight->OnPress(this, [this] { Turn(1); });
}

void DeckTabs::Setup(const List<Models::Deck>& decks, int selected) {
  constexpr auto& kNumerals = Models::QuestStage::Constants::KanjiNumber;
  const int count = static_cast<int>(decks.size());
  for (int index = 0; index < kMost; ++index) {
    const bool isThere = index < count;
    const Ref<ui::Button>& tab = tabs[index]->GetButton();
    tab->text = isThere ? platform::Format("第{0}部隊", kNumerals[index + 1]) : "";
    tab->sign = !isThere ? lockSign : IsAnybodyAt(*decks[index], kAway, kAway) ? expeditionSign : nullptr;
    tab->SetInteractable(isThere);
    if (isThere) continue;
    tabs[index]->Sleep("戦術所で部隊枠を増やすと使えます");
    tabs[index]->over = object.Parent();  // whatever lies below the tabs
  }
  // Marks the tab without onClickEvent: filling the tabs is not a press.
  Select(selected);
  // Pages count downwards from 0 and the division cuts towards zero: deck 7 gives -7 / 3 = -2, the
  // third page.
  deckScrollRect->OnClickTab(-selected / kOnAPage);
}

void DeckTabs::Select(int index) {
  for (int tab = 0; tab < kMost; ++tab) tabs[tab]->GetButton()->isChosen = tab == index;
}

// Round and round.
void DeckTabs::Turn(int pages) {
  constexpr int kPages = kMost / kOnAPage;
  // Taking away a page index that counts downwards adds the pages already turned: from -2, one
  // more gives (1 + 2 + 3) % 3 = 0, the first page. Adding kPages keeps the remainder from going
  // negative: back from 0 gives (-1 - 0 + 3) % 3 = 2, the last.
  deckScrollRect->OnClickTab(-((pages - deckScrollRect->GetPageIndex() + kPages) % kPages));
}

// --- Figures.

void DeckFigures::Setup(const Shared<Models::Deck>& deck, bool isFront) {
  constexpr i64 kBehind = 3;
  const i64 last = std::ssize(places) - 1;
  // The map lets go of the figures before their objects are destroyed, and no slot of the former
  // deck can be found afterwards.
  figures.clear();
  container->DestroyChildren();
  container->MoveLast();
  for (const Ref<Object>& leader : leaders) {
    // The marks are not rebuilt with the figures, so the former leader's has to be put out here.
    leader->SetActive(false);
    leader->MoveLast();
  }
  // The old deck is gone by now, so no deck means an empty field.
  if (!deck) return;
  // Those behind come first.
  for (const bool isBehind : {true, false}) {
    for (const auto& hero : deck->cards) {
      // From behind the slots are mirrored: slot 1 stands at place 5 - 1 = 4. A slot outside 0 to
      // 5 is passed over, which keeps the index into places and leaders in range. Places 3 to 5
      // are filled in the first round, 0 to 2 in the second.
      const i64 place = isFront ? hero->slot : last - hero->slot;
      if (place < 0 || place > last || (place >= kBehind) != isBehind) continue;
      const Ref<Development::HeroFigure> added = figure.Create(container);
      added->object.SetLocalPosition(places[place]->LocalPosition());
      // Multiplies the template's own scale, and only the x of the place counts, for all axes
      // alike.
      added->object.SetScale(added->object.Scale() * places[place]->Scale().x);
      added->player->Play(hero, isFront, "idle", 0, 30);
      leaders[place]->SetActive(hero->leader);
      const Ref<FigureArea> whole = area.Create(container);
      whole->object.SetLocalPosition(places[place]->LocalPosition());
      whole->eventClick.Add(this, [this, slot = hero->slot] { eventClick(slot); });
      whole->eventMouseOver.Add(this, [this, hero](bool isOver) { eventMouseOver(isOver ? hero : nullptr); });
      // Kept by slot although the mark above goes by place, so SetTint and SetInteractable work
      // the same from either side.
      figures[hero->slot] = {added, whole};
    }
  }
}

void DeckFigures::SetTint(i64 slot, platform::Color color) {
  const auto found = figures.find(slot);
  if (found != figures.end()) found->second.hero->player->SetAnimatorsTint(color);
}

void DeckFigures::SetInteractable(i64 slot, bool isOpen) {
  const auto found = figures.find(slot);
  if (found != figures.end()) found->second.area->SetInteractable(isOpen);
}

// --- Heroes.

void DeckCard::Setup(const Shared<Models::Card>& card,
                     const List<Models::QuestStage::SpecialEffect>& effects) {
  const Models::Card& hero = *card;
  const bool isBusy = hero.location >= kAtAFacility && hero.location <= kAway;
  const bool isTired = hero.soul <= 0;
  cardEffect->Setup(card);
  charaImage->sprite = AssetBundleService::LoadAsset<Sprite>(
      ImageHelper::GetCardIconLPath(hero.cardId, hero.rarity, hero.colorType));
  charaNameText->SetInputText(hero.cardName);
  slotIcon->ChangeTexture(hero.slot);
  jobIcon->Show(hero);
  raceIcon->ChangeTexture(std::to_string(hero.tribe));
  generationIcon->object.SetActive(hero.generation > 1);
  generationIcon->ChangeTexture(hero.generation);
  leaderImage->object.SetActive(hero.leader);
  provisionalIcon->SetActive(hero.provisional);
  cardStateIcon->object.SetActive(isBusy || isTired);
  // Having no soul left outranks the location: a tired hero gets 9 wherever he is.
  cardStateIcon->ChangeTexture(isTired ? 9 : hero.location);
  // Counted from the start of the level: with 150 in all, a start of 100 and the next level at
  // 300, the bar shows 50 of 200.
  expGuage->SetExpInfo(hero.exp - hero.startExp, hero.nextExp - hero.startExp);
  lvText->text = std::to_string(hero.level);
  soulText->text = platform::Format("{0}/{1}", hero.soul, hero.maxSoul);
  ExperienceText->text = std::to_string(hero.exp);
  // Nothing turns the colours back, which is one reason why a card is set up only once; the other
  // is the endless ShowEffects started below.
  if (isBusy || isTired) SetGray();

  constexpr std::string_view kNames[] = {"獲得灰魂", "獲得蝶差金", "追憶の魂", "味方への回復",
                                         "敵へのダメージ"};
  // One colour for each kind, the 4 with a sprite and then the 5 with a name. A new sprite or name
  // needs its colour here too, or kColors[at] below reads past the end.
  constexpr platform::Color kWhite,
      kColors[] = {{1, 0.976f, 0.286f, 1}, {1, 0.624f, 0.31f, 1}, kWhite, kWhite, kWhite, kWhite, kWhite,
                   {0.267f, 0.886f, 1, 1}, {1, 0.286f, 0.286f, 1}};
  std::vector<EffectSign> signs;
  for (const auto& effect : Merged(effects)) {
    // A value below 1 means that the rate counts: 1500 becomes 1.5 times, while a value of 20 is
    // told as an increase of 20.
    const std::string value =
        effect->EffectValue < 1 ? JsonObject(static_cast<double>(effect->EffectRate) / 1000).ToString() + "倍"
                                : platform::Format("{0}増量", effect->EffectValue);
    // Kinds start at 1. Kind 2 gives at = 1 and named = -3, so the second sprite; kind 8 gives at
    // = 7 and named = 3, so the fourth name. Any other kind shows its bare value in white.
    const i64 at = effect->EffectType - 1, named = at - std::ssize(effectSprites);
    const bool hasSprite = at >= 0 && named < 0, hasName = named >= 0 && named < std::ssize(kNames);
    signs.push_back({hasName ? std::string(kNames[named]) + "\n" + value : value,
                     hasSprite ? effectSprites[at] : nullptr, hasSprite || hasName ? kColors[at] : kWhite});
  }
  effectFrame->SetActive(!signs.empty());
  effectText->object.SetActive(!signs.empty());
  effectImage->object.SetActive(!signs.empty());
  if (!signs.empty()) StartStep(ShowEffects(std::move(signs)));
}

// All but where the hero is busy.
void DeckCard::SetGray() {
  constexpr platform::Color kGray{0.5f, 0.5f, 0.5f, 1};
  // Images turn grey by material, the name and the job by their own switch, plain texts by colour.
  // cardStateIcon is left out, so the reason stays in colour.
  const auto material = platform::Material::Named("grey");
  for (const Ref<ui::Image>& image :
       {charaImage, slotIcon->Image(), raceIcon->Image(), generationIcon->Image(), leaderImage})
    image->material = material;
  for (const Ref<ui::Image>& image : expGuage->object.AllBelow<ui::Image>()) image->material = material;
  jobIcon->SetGrayScale(true);
  charaNameText->SetGrayScale(true);
  for (const Ref<ui::Text>& text : {lvLabel, lvText, soulLabel, soulText, ExperienceText})
    text->color = kGray;
}

// One after the other, for as long as the hero is shown.
Step DeckCard::ShowEffects(std::vector<EffectSign> effects) {
  constexpr float kFade = 0.2f, kEach = 1.7f;
  for (std::size_t at = 0;; at = (at + 1) % effects.size()) {
    const EffectSign& effect = effects[at];
    effectText->text = effect.text;
    effectText->color = effect.color;
    effectText->style.align =
        effect.sprite ? platform::TextAlign::MiddleRight : platform::TextAlign::MiddleCenter;
    effectImage->sprite = effect.sprite;
    // Fades in for 0.2 and stays until 1.5 have passed, then fades out for 0.2, which makes 1.7
    // for each sign. A single sign keeps coming back.
    for (const float alpha : {1.0f, 0.0f}) {
      platform::tween::Alpha(*effectText, alpha, kFade).From(1 - alpha);
      platform::tween::Alpha(*effectImage, alpha, kFade).From(1 - alpha);
      co_await Seconds(alpha > 0 ? kEach - kFade : kFade);
    }
  }
}

// --- Whether a deck can go.

int AverageLevel(const Shared<Models::Deck>& deck) {
  // Also keeps the division below from dividing by zero. The average is cut, not rounded: 100
  // levels among 3 heroes give 33.
  if (!deck || deck->cards.empty()) return 0;
  return static_cast<int>(deck->GetLevelSum() / static_cast<i64>(deck->cards.size()));
}

namespace {

bool MeetsConditions(const Models::Deck& deck, const Models::QuestStage::ChallengeConditions& conditions) {
  // The lists of tribes, ranks and jobs forbid, while cardIds asks for at least one of its heroes,
  // not for all of them. An empty list sets no condition in either case.
  const auto has = [](const List<i32>& list, i64 value) { return std::ranges::count(list, value) > 0; };
  const auto isForbidden = [&](const auto& hero) {
    return has(conditions.tribeIds, hero->tribe) || has(conditions.jobRanks, hero->jobRank) ||
           has(conditions.jobIds, hero->jobId);
  };
  const bool isRequiredThere =
      conditions.cardIds.empty() || std::ranges::any_of(deck.cards, [&](const auto& hero) {
        return has(conditions.cardIds, hero->cardId);
      });
  // The most heroes allowed; 0 or less means no limit.
  const bool isSmallEnough =
      conditions.troopsPersons <= 0 || static_cast<int>(deck.cards.size()) <= conditions.troopsPersons;
  return isRequiredThere && isSmallEnough && std::ranges::none_of(deck.cards, isForbidden);
}

}  // namespace

bool IsOnExpedition(const Shared<Models::Deck>& deck) {
  return deck && IsAnybodyAt(*deck, kAway, kAway);
}

int DeckAtHome(const List<Models::Deck>& decks, int wanted) {
  const int count = std::min<int>(std::ssize(*decks), DeckTabs::kMost);
  const auto isThere = [&](int index) {
    return index >= 0 && index < count && !decks[index]->cards.empty() && !IsOnExpedition(decks[index]);
  };
  // Round -1 tries the wanted deck, the others go from the first on: if 2 is wanted but away and 0
  // is empty, deck 1 is taken when its heroes are at home.
  for (int index = -1; index < count; ++index) {
    if (const int deck = index < 0 ? wanted : index; isThere(deck)) return deck;
  }
  // With no deck at home the wanted one is kept if it exists. Otherwise 0 comes back, even when
  // there are no decks, so the caller cannot take it as a valid index.
  return wanted >= 0 && wanted < count ? wanted : 0;
}

void OpenFormation(int deckIndex, Callback<void(List<Models::Deck>)> onClose) {
  const auto formation = std::make_shared<FormationViewContext>();
  formation->deckIndex = deckIndex;
  formation->closeWindow = std::move(onClose);
  ViewService::Instance()->AddModalView(formation);
}

StepOf<bool> IsBoxFull() {
  const Models::UserStatus& user = *UserService::Instance()->status;
  const bool isItem =
      user.isOverMaterialBox || user.isOverSupplyBox || user.isOverFurnitureBox || user.isOverBoosterBox;
  const bool isEquipment = user.isOverArmorBox || user.isOverWeaponBox || user.isOverAccessoryBox;
  if (!isItem && !isEquipment) co_return false;
  // When both sorts are full only the items are told.
  const auto question = std::make_shared<QuestionViewContext>(
      isItem ? "道具の所持数がいっぱいなので出撃できません。\n道具を整理してから出なおしてください！"
             : "装備品の所持数がいっぱいなので出撃できません。\n装備品を整理してから出なおしてください！",
      "本殿へ", "閉じる");
  co_await ShowUntilClosed(question);
  // The answer is true whether or not the player goes home, so the caller has to stop in both
  // cases.
  if (question->isYes) ChangeView<HomeViewContext>();
  co_return true;
}

std::string WhatKeepsDeck(const Shared<Models::Deck>& deck, const Models::QuestStage& stage) {
  const bool isStory = stage.questType == static_cast<int>(Models::QuestStage::QuestType::Card);
  // Comes before the check for no deck because IsOnExpedition answers false for one; from the next
  // line on the deck can be used freely.
  if (IsOnExpedition(deck)) return "遠征中の部隊です！";
  if (!deck || deck->cards.empty()) return "部隊に誰も編成されていません！";
  if (isStory) {
    // The cast holds only for stages of this quest type, so it has to stay behind isStory.
    const i64 needed = JsonObject(static_cast<const Models::LoreStage&>(stage).loreCardId).As<i64>();
    if (std::ranges::none_of(deck->cards, [=](const auto& hero) { return hero->cardId == needed; }))
      return "英傑伝承に必要な英傑が編成されていません！";
  }
  if (std::ranges::any_of(deck->cards, [](const auto& hero) { return hero->soul <= 0; }))
    return "魂が残っていない英傑が含まれています！";
  if (IsAnybodyAt(*deck, kResting, kResting)) return "廟室に入っている英傑が含まれています！";
  if (IsAnybodyAt(*deck, kAtAFacility, kKeeper - 1)) return "施設配属中の英傑が含まれています！";
  if (stage.challengeConditions && !MeetsConditions(*deck, *stage.challengeConditions))
    return "出撃条件を満たしていません！";
  // Tested after the stage's conditions, so a deck that fails both is told of the conditions.
  if (IsAnybodyAt(*deck, kKeeper, kResting - 1)) return "お庭番配属中の英傑が含まれています！";
  return "";
}

}  // namespace Korvath
