/*
 * Lists the heroes who have stories and opens the stories of the one picked. LoreMenuWindow
 * fetches the heroes, keeps one card for each cardId and gives them to LoreCardListWindow, which
 * sorts, filters and pages them as LoreCard entries. A click travels from the card through the
 * list's event to the menu, which loads that hero's stages and swaps the list for the story
 * window.
 */
#include "quest/lore_window.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"

namespace Korvath {

namespace {

constexpr const char* kFailed = "データの取得に失敗しました";

const platform::Part<LoreCard> card;
const platform::Part<LoreCardListWindow> list;
const platform::Part<LoreStoryWindow> story;
const platform::Part<LoreMenuWindow> menu;

}  // namespace

// --- A hero.

void LoreCard::OnCreated() {
  selectMark->SetActive(false);
  cardButton->OnPress(this, [this] { onClickEvent(); });
}

void LoreCard::Setup(const Shared<Models::Card>& hero) {
  charaImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
      ImageHelper::GetCardIconLPath(hero->cardId, hero->rarity, hero->colorType));
  cardEffect->Setup(hero);
  badge->Show(i64{hero->questBadge});
  charaNameText->SetInputText(hero->cardName);
  lvText->text = std::to_string(hero->level);
  // The gauge counts from the start of the current level: with start 100, next 300 and exp 150 it
  // gets 50 of 200.
  trustGuage->SetTrustInfo(hero->trustLevel, hero->trustExp - hero->startTrustExp,
                           hero->nextTrustExp - hero->startTrustExp);
}

// --- Who tells.

void LoreCardListWindow::OnCreated() {
  sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortLoreCard,
                                {this, [this] { SetSortFilterCard(); }},
                                SortFilterView::CardShowConditionType::Lore);
}

void LoreCardListWindow::Setup(const List<Models::Card>& heroes, i64 totalCardCount) {
  cards = heroes;
  charaCountText->text = platform::Format("英傑 {0}/{1}", heroes.size(), totalCardCount);
  informationText->SetActive(heroes.empty());
  sortFilterButton->Button()->SetInteractable(!heroes.empty());
  sortFilterButton->OrderButton()->SetInteractable(!heroes.empty());
  SetSortFilterCard();
}

void LoreCardListWindow::SetSortFilterCard() {
  if (cards.empty()) return;
  scrollPager->AllChildDestroy();
  shown = sortFilterButton->Arrange(cards);
  for (const auto& hero : shown) {
    const Ref<LoreCard> entry = cardPrefab.Create();
    entry->Setup(hero);
    // hero is captured by value, so an entry reports its own card whatever happens to shown later.
    entry->onClickEvent.Add(this, [this, hero] { onClickCardEvent(hero); });
    scrollPager->SetChild(entry->object);
  }
  // Vacancies go in after the last hero. The pager then returns to page one, since a new filter
  // may leave fewer pages than before.
  scrollPager->FillPage(vacancyPrefab);
  scrollPager->SetForcePageOne();
}

void LoreCardListWindow::ChangeListPage(i64 cardId) {
  // The index is taken from shown, not cards, because the pager was filled in that order. A hero
  // the filter has hidden leaves the page as it is.
  const auto hero = std::ranges::find_if(shown, [&](const auto& each) { return each->cardId == cardId; });
  if (hero != shown.end()) scrollPager->SetIndex(static_cast<int>(hero - shown.begin()));
}

// --- The stories.

Step LoreMenuWindow::Setup(std::optional<QuestSelectMemory> memory) {
  listWindow->onClickCardEvent.Add(this, [this](const Shared<Models::Card>& hero) {
    if (!changing.IsRunning()) changing = StartStep(ChangeStory(hero));
  });
  co_await LoadCards();
  ShowList();
  if (!memory) co_return;
  const i64 cardId = JsonObject(memory->loreCardId).As<i64>();
  const auto hero = std::ranges::find_if(cards, [&](const auto& each) { return each->cardId == cardId; });
  if (hero == cards.end()) co_return;
  // The list is turned to this hero before the story replaces it, so going back lands on the right
  // page.
  listWindow->ChangeListPage(cardId);
  co_await ChangeStory(*hero);
}

Step LoreMenuWindow::LoadCards() {
  const JsonDictionary answer = co_await Ask(Commands::Quest::GetCardQuestNeedCardsAll(), kFailed);
  std::vector<Shared<Models::Card>> all;
  for (const JsonObject& hero : answer.GetObject("cards").Collection())
    all.push_back(New<Models::Card>(hero.Dictionary()));
  const auto isCloser = [](const Shared<Models::Card>& one, const Shared<Models::Card>& other) {
    // The minus signs put the highest trust first within a cardId: of two cards 7 with levels 2
    // and 5, the one with 5 leads.
    return std::tuple(one->cardId, -one->trustLevel, -one->trustExp) <
           std::tuple(other->cardId, -other->trustLevel, -other->trustExp);
  };
  std::ranges::stable_sort(all, isCloser);
  // unique drops only neighbours and keeps the first of them, so it relies on the sort above to
  // leave the most trusted card.
  const auto doubles =
      std::ranges::unique(all, {}, [](const Shared<Models::Card>& hero) { return hero->cardId; });
  all.erase(doubles.begin(), doubles.end());
  cards = List<Models::Card>::Of(std::move(all));
  listWindow->Setup(cards, answer.GetObject("total_card_count").As<i64>());
}

void LoreMenuWindow::ShowList() {
  // ChangeStory may have put a hero's picture here, so the common one is set again.
  charaImage->sprite = topCharaImage;
  listWindow->object.SetActive(true);
  storyWindow->object.SetActive(false);
}

Step LoreMenuWindow::ChangeStory(Shared<Models::Card> hero) {
  std::vector<Shared<Models::QuestStage>> stages;
  // Stages and picture are both fetched before the windows are swapped, so the list stays in view
  // while they load.
  for (const JsonObject& stage : co_await AskList(Commands::Quest::CardQuests(hero->cardId), kFailed))
    stages.push_back(New<Models::LoreStage>(stage.Dictionary()));
  const platform::SpritePtr picture = co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(
      ImageHelper::GetLoreCharactor(hero->cardId));
  if (picture) charaImage->sprite = picture;
  listWindow->object.SetActive(false);
  storyWindow->object.SetActive(true);
  storyWindow->Setup(hero->cardName, std::move(stages), 0);
}

bool LoreMenuWindow::OnClickBack() {
  // The press is swallowed while a clicked story loads; otherwise that story would still open
  // after the player had gone back.
  if (changing.IsRunning()) return true;
  if (!storyWindow->object.IsActive()) return false;
  ShowList();
  return true;
}

}  // namespace Korvath
