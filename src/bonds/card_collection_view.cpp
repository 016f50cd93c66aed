/*
 * Shows the book of cards in four tabs: the founders on fixed buttons, the other three as pages of
 * portraits. The answer for each tab is kept once it has been fetched, and so is the page on which
 * the tab was left. Opening a list tab or changing the job builds the portraits anew from the kept
 * answer. Pressing one hands the sorted list and the place in it to the detail screen, which
 * reports back through resetNewIconAction so that the portrait loses its new mark.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/bonds.h"
#include "net/commands/heroes.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/card_helper.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/figures/keyed_lwf.h"
#include "widgets/heroes/marks.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/pointer/hover.h"
#include "widgets/shown/vertical_text.h"

namespace Korvath {

namespace {

// A portrait in the book. Who has not been met yet has left an empty place.
class CollectionCard : public Component, public HoverHandler {
 public:
  // The record stays with the portrait: OnHover asks it whether there is anybody to point at, and
  // ResetNewIcon finds the portrait by its card_id.
  JsonObject Card;

  void Initialize(const JsonObject& card) {
    Card = card;
    const bool isDisp = card["is_disp"].As<bool>();
    button->object.SetActive(isDisp);
    cardName->object.SetActive(isDisp);
    newIcon->Show(isDisp && card["new"].As<bool>() ? "new" : "");
    tribeIcon->object.SetActive(isDisp && card["card_type"].As<i64>() == 1);
    generationIcon->object.SetActive(false);
    // An empty place ends here with its parts already hidden; the rest needs the data of a known
    // card.
    if (!isDisp) return;
    const i64 id = card["card_id"].As<i64>();
    tribeIcon->ChangeTexture(card["tribe"].ToString());
    cardName->SetInputText(card["card_name"].ToString());
    cardImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetCardIconMPath(id, card["rarity"].As<i64>(), card["color_type"].As<i32>()));
    const char generation = CardHelper::CardIdInfo(id).Generation();
    constexpr i64 kSpirit = 2;  // whose numbers mean something else
    if (card["card_type"].As<i64>() == kSpirit || (generation != '2' && generation != '3')) return;
    // A single char has no closing zero, so its length is given along with it.
    generationIcon->ChangeTexture(std::string_view(&generation, 1));
    generationIcon->object.SetActive(true);
  }
  const Ref<ui::Button>& Button() const { return button; }
  void ResetNewicon() { newIcon->Show(""); }

  void OnCreated() override { mouseOnFrame->SetActive(false); }
  void OnHover(bool isOver) override { mouseOnFrame->SetActive(isOver && Card["is_disp"].As<bool>()); }

 private:
  Ref<Object> mouseOnFrame = scene["mouseOnFrame"];
  Ref<ui::Button> button = scene["button"];
  Ref<ui::Image> cardImage = scene["cardImage"];
  Ref<VerticalText> cardName = scene["cardName"];
  Ref<TribeIcon> tribeIcon = scene["tribeIcon"];
  Ref<GenerationIcon> generationIcon = scene["generationIcon"];
  Ref<StatusBadge> newIcon = scene["newIcon"];
};
const platform::Part<CollectionCard> collectionCard;

// Everybody whom the player has met.
class CardCollectionView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  static constexpr int kFirstJob = 101, kJobs = 8;
  // The values serve as indices into kClasses, answers and pages, so all of them must keep this
  // order. Villains is 2, for example, and asks the server for class 0.
  enum Tab { Founders, Later, Villains, Others };
  // As the server numbers them.
  static constexpr std::array<i32, 4> kClasses = {1, 5, 0, 4};

  Step ShowTab(int tab);
  void ShowPages();
  void OpenPage(const std::vector<JsonObject>& cards, std::size_t at);
  void ResetNewIcon(i64 cardId);

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<TabRow> tabs = scene["tabs"];
  Ref<ui::Text> noticeText = scene["noticeText"];
  Ref<Object> foundersBody = scene["foundersBody"];
  std::array<Ref<ui::Button>, kJobs> founders = scene["founders"];
  Ref<Object> listBody = scene["listBody"];
  Ref<TabRow> jobFilter = scene["jobFilter"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<CollectionCard> cardTemplate = scene["cardTemplate"];
  std::array<JsonDictionary, 4> answers;  // as far as their tabs have been opened
  std::vector<Ref<CollectionCard>> cardIcons;
  std::array<int, 4> pages{1, 1, 1, 1};  // where each tab was left
  int shownTab = Founders;
};

Step CardCollectionView::OnViewDidLoad(ViewLoadEvent) {
  const JsonDictionary book =
      co_await Ask(Commands::CardBook::GetCards(kClasses[Founders]), "英傑情報の取得に失敗しました。");
  std::vector<JsonObject> first;
  // The answer is keyed by job, "101" to "108", and the first card of each is taken. A job without
  // one still gets its empty place, so that the index of a button is also the index in the list.
  for (int job = 0; job < kJobs; ++job)
    first.push_back(book.GetObject(std::to_string(kFirstJob + job))[std::size_t{0}]);
  for (std::size_t at = 0; at < founders.size(); ++at) {
    founders[at]->SetInteractable(!first[at].IsNothing());
    founders[at]->OnPress(this, [first, at] {
      const auto detail = std::make_shared<CardCollectionDetailViewContext>();
      detail->isGeneration1 = true;
      detail->cards = first;
      detail->index = static_cast<int>(at);
      ViewService::Instance()->AddView(detail);
    });
  }
  answers[Founders] = book;
  // With one of the portraits come all of them.
  const JsonObject known = first.front();
  // The portraits are later loaded without waiting, by LoadAsset, so what they need has to be here
  // before the first list is built.
  co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(ImageHelper::GetCardIconMPath(
      known["card_id"].As<i64>(), known["rarity"].As<i64>(), known["color_type"].As<i32>()));
  listBody->SetActive(false);
  tabs->onChange.Add(this, [this](int tab) { StartStep(ShowTab(tab)); });
  jobFilter->onChange.Add(this, [this](int) { ShowPages(); });
  closeButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
  SoundService::Instance()->PlaySe(Sounds::kTab);
  TutorialService::Instance()->StartIfDue({Tutorial::IdTutorialCatalog});
}

Step CardCollectionView::ShowTab(int tab) {
  const auto at = static_cast<std::size_t>(tab);
  noticeText->text = tab == Others     ? ""
                     : tab == Villains ? "情報を確認したい悪霊を選択してください"
                                       : "情報を確認したい英傑を選択してください";
  // Asked once for each tab; coming back to it uses the kept answer.
  if (answers[at].IsNothing())
    answers[at] = co_await Ask(Commands::CardBook::GetCards(kClasses[at]), "一覧の取得に失敗しました");
  SoundService::Instance()->PlaySe(Sounds::kTab);
  foundersBody->SetActive(tab == Founders);
  listBody->SetActive(tab != Founders);
  jobFilter->object.SetActive(tab == Later);
  // exchange gives the tab being left and notes the new one. Leaving Later at page 3 for Villains
  // stores 3 in pages[1] and sets shownTab to 2. The page must be read before ShowPages, which
  // starts the pager again at one.
  pages[static_cast<std::size_t>(std::exchange(shownTab, tab))] = scrollPager->GetPageNum();
  if (tab == Founders) co_return;
  ShowPages();
  // Only now, because ShowPages has just gone back to the first page.
  scrollPager->SetPage(pages[at]);
}

void CardCollectionView::ShowPages() {
  const auto tab = static_cast<std::size_t>(tabs->Chosen());
  std::vector<JsonObject> cards;
  // The third choice of the filter, 2, wants the key "103". The other list tabs ignore the filter
  // and take in each job.
  const std::string wanted = std::to_string(kFirstJob + jobFilter->Chosen());
  for (const auto& [job, list] : answers[tab]) {
    if (tab == Later && job != wanted) continue;
    for (const JsonObject& card : list.Collection()) cards.push_back(card);
  }
  // The lists of the jobs were joined one after another; this brings them into a single order.
  // Cards with the same display_order keep the sequence in which they were joined.
  std::ranges::stable_sort(cards, {}, [](const JsonObject& card) { return card["display_order"].As<i64>(); });
  scrollPager->AllChildDestroy();
  // Cleared along with the portraits just destroyed, so that ResetNewIcon does not reach for one
  // that is gone.
  cardIcons.clear();
  for (std::size_t at = 0; at < cards.size(); ++at) {
    const Ref<CollectionCard> icon = cardTemplate.Create();
    icon->Initialize(cards[at]);
    // Each button holds its own copy of the sorted list, so that at still points to the same card
    // when it is pressed.
    icon->Button()->OnPress(this, [this, cards, at] { OpenPage(cards, at); });
    cardIcons.push_back(icon);
    scrollPager->SetChild(icon->object);
  }
  scrollPager->SetForcePageOne();
}

void CardCollectionView::OpenPage(const std::vector<JsonObject>& cards, std::size_t at) {
  const auto detail = std::make_shared<CardCollectionDetailViewContext>();
  detail->cards = cards;
  detail->index = static_cast<int>(at);
  detail->resetNewIconAction = {this, [this](i64 cardId) { ResetNewIcon(cardId); }};
  ViewService::Instance()->AddView(detail);
}

// If the card has no portrait among those now built, nothing happens.
void CardCollectionView::ResetNewIcon(i64 cardId) {
  for (const Ref<CollectionCard>& icon : cardIcons) {
    if (icon->Card["card_id"].As<i64>() != cardId) continue;
    icon->Card.Replace("new", false);  // for the next time that it is shown
    icon->ResetNewicon();
  }
}

const platform::Screen<CardCollectionView> cardCollectionView("CardCollectionView");

}  // namespace

}  // namespace Korvath
