/*
 * Asks the server for the player's heroes, keeps one record for each cardId and shows them a page
 * at a time in a fixed set of slots. A change of sorting or filter goes through SetSortFilter,
 * which rebuilds filteredCards from allCards and returns to page 1, while the pagers and flicks go
 * through Turn. Both end in UpdateCards, which fills the slots anew. A press on a filled slot
 * opens that hero's stories and hands on the quests that came with the context.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "menus/header.h"
#include "net/commands/quests.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "story/story_icon.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

// The heroes whose stories can be read again: every kind of hero that the player has, once.
class ScenarioCollectionCardQuestView : public ViewBase {
 public:
  using Context = ScenarioCollectionCardQuestViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    // The slots are reused for page after page, so the quests are given to them once here and only
    // the hero changes in Initialize.
    for (const Ref<ScenarioCollectionCard>& slot : cards) slot->quests = context->quests;
    pagerLeft->OnPress(this, [this] { Turn(-1); });
    pagerRight->OnPress(this, [this] { Turn(1); });
    backButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    flickHandler->SetTurn({this, [this](int pages) { Turn(pages); }});
    const JsonDictionary answer =
        co_await Ask(Commands::ScenarioCollection::GetCardQuests(), "英傑情報の取得に失敗しました。");
    // allCards has to be in place before SetSortFilter runs, since that arranges it and counts it.
    allCards = Deduplicate(Reader(answer).Recs<Models::Card>("cards"));
    sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortLoreCollection,
                                  {this, [this] { SetSortFilter(); }},
                                  SortFilterView::CardShowConditionType::LoreCollection);
    SetSortFilter();
  }

 private:
  class ScenarioCollectionCard : public Component {
   public:
    JsonDictionary quests;

    void Initialize(const Shared<Models::Card>& hero) {
      card = hero;
      portrait->sprite = AssetBundleService::LoadAsset<Sprite>(
          ImageHelper::GetCardIconMPath(hero->cardId, hero->rarity, hero->colorType));
      std::string name = hero->cardName;  // title and name side by side
      std::ranges::replace(name, ' ', '\n');
      cardName->SetInputText(name);
      tribeIcon->ChangeTexture(std::to_string(hero->tribe));
      // The mark appears for generations 2 and 3 only; a slot that showed such a hero before has
      // to be switched off again for others.
      generationIcon->object.SetActive(hero->generation == 2 || hero->generation == 3);
      generationIcon->ChangeTexture(hero->generation);
    }
    void OnCreated() override {
      button->OnPress(this, [this] {
        // A slot that Initialize has not filled yet has no hero to open, so the press does
        // nothing.
        if (!card) return;
        const auto next = std::make_shared<ScenarioCollectionSelectCardQuestViewContext>();
        next->card = card;
        next->quests = quests;
        ViewService::Instance()->ChangeView(next);
      });
    }

   private:
    Ref<ui::Button> button = scene["button"];
    Ref<ui::Image> portrait = scene["portrait"];
    Ref<MouseOnImageManager> hover = scene.Neighbour();
    Ref<VerticalText> cardName = scene["cardName"];
    Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
    Ref<GenerationIcon> generationIcon = scene["generationIcon"];
    Shared<Models::Card> card;
  };

  // Of several the one that trusts the player most, and of equal ones the last.
  static List<Models::Card> Deduplicate(const List<Models::Card>& heroes) {
    // Works on a copy sorted by cardId, which brings the records of one hero next to each other,
    // so that comparing with the last kept one is enough. The sort is stable, so equal records
    // stay in the order they came in.
    std::vector<Shared<Models::Card>> sorted(heroes.begin(), heroes.end());
    std::ranges::stable_sort(sorted, {}, [](const auto& hero) { return hero->cardId; });
    std::vector<Shared<Models::Card>> kept;
    // Pairs compare by level first and by experience only on a tie: (4, 0) beats (3, 90), and (4,
    // 10) beats (4, 0).
    const auto trust = [](const auto& hero) { return std::pair(hero->trustLevel, hero->trustExp); };
    for (const Shared<Models::Card>& hero : sorted) {
      if (kept.empty() || kept.back()->cardId != hero->cardId) {
        kept.push_back(hero);
      } else if (trust(hero) >= trust(kept.back())) {
        kept.back() = hero;
      }
    }
    return List<Models::Card>::Of(std::move(kept));
  }

  void SetSortFilter() {
    filteredCards = sortFilterButton->Arrange(allCards);
    const int capacity = static_cast<int>(cards.size());
    pageIndex = 1;
    // Rounds up, so 25 heroes in 10 slots give (25 + 9) / 10 = 3 pages. With no heroes it stays at
    // 1, because Turn divides by pageMax.
    pageMax = std::max(1, (static_cast<int>(filteredCards.size()) + capacity - 1) / capacity);
    pagerLeft->object.SetActive(pageMax != 1);
    pagerRight->object.SetActive(pageMax != 1);
    cardQuantity->text = platform::Format("英傑数 {0}/{1}", filteredCards.size(), allCards.size());
    UpdateCards();
  }

  void UpdateCards() {
    for (std::size_t slot = 0; slot < cards.size(); ++slot) {
      // With 10 slots, page 3 starts at index 20. Slots past the end of the list are hidden and
      // not initialized.
      const std::size_t at = (pageIndex - 1) * cards.size() + slot;
      cards[slot]->object.SetActive(at < filteredCards.size());
      if (at < filteredCards.size()) cards[slot]->Initialize(filteredCards[at]);
    }
    page->text = platform::Format("{0}/{1}頁", pageIndex, pageMax);
  }

  void Turn(int pages) {
    // Counts from zero inside and wraps at both ends. Of 4 pages, one back from page 1 is (0 - 1 +
    // 4) % 4 + 1 = 4, and one on from page 4 is (3 + 1 + 4) % 4 + 1 = 1. Adding pageMax keeps the
    // sum from going negative for a step back of one page.
    pageIndex = (pageIndex - 1 + pages + pageMax) % pageMax + 1;
    UpdateCards();
  }

  Ref<Header> header = scene["header"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  Ref<ui::Text> cardQuantity = scene["cardQuantity"];
  Ref<ui::Text> page = scene["page"];
  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  std::vector<Ref<ScenarioCollectionCard>> cards = scene["cards"];  // one page
  Ref<ui::Button> pagerLeft = scene["pagerLeft"];
  Ref<ui::Button> pagerRight = scene["pagerRight"];
  Ref<ui::Button> backButton = scene["backButton"];
  List<Models::Card> allCards, filteredCards;
  int pageIndex = 1, pageMax = 1;
};

namespace {

const platform::Screen<ScenarioCollectionCardQuestView> screen("ScenarioCollectionCardQuestView");

}  // namespace

}  // namespace Korvath
