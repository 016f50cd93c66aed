/*
 * Lets the player choose two parents among their own cards of generation 2, building on a shared
 * selection base. Loading fetches the cards, then the card books of both generations, restores the
 * sort filter and hands over to Initialized. The filtered order kept in sortFilterCards feeds both
 * the frame list and the book pages. A mailbox update fetches the cards again but keeps the books.
 */
#include "birth/gacha_select_base_view.h"
#include "net/commands/birth.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "records/card_helper.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "services/tutorial_service.h"
#include "widgets/sort/sort_filter_button.h"

namespace Korvath {

namespace {

// Of two whom the player has, and who were born here themselves.
class GachaSelectGeneration2View : public GachaSelectBaseView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GachaSelectGeneration2ViewContext>();
    co_await LoadCards();
    // FindPage searches the books in this order, so a page of generation 2 wins over one of
    // generation 1.
    for (const i32 generation : {2, 1}) {
      books.push_back(co_await Ask(Commands::CardBook::GetCards(generation), "一覧の取得に失敗しました"));
    }
    sortFilterButton->RestoreCard(SaveDataKeys::SelectFilterSortCardGacha, {this, [this] { ShowHeroes(); }});
    co_await Initialized(context);
  }
  void OnUpdateByMailBox(const std::vector<std::string>&) override { StartStep(Reload()); }

 private:
  i32 Generation() const override { return 2; }
  const char* GenerationName() const override { return "桜代"; }
  i32 TutorialId() const override { return Tutorial::IdTutorialGacha; }

  Step LoadCards() {
    const JsonCollection answer = co_await AskList(Commands::CardBox::GetCardsAll());
    cardList = List<Models::Card>::Of();
    // The answer holds cards of other generations too; they are dropped here, so the number shown
    // counts just those that can be chosen, before any filter.
    for (const JsonObject& record : answer) {
      const auto hero = New<Models::Card>(record.Dictionary());
      if (hero->generation == Generation()) cardList->push_back(hero);
    }
    cardNumText->text = std::to_string(std::ssize(*cardList));
  }

  Step Reload() {
    // The new list must be in place before the frames are rebuilt from it.
    co_await LoadCards();
    EmptyAll();
    ShowHeroes();
  }

  void ShowHeroes() override {
    // Kept as a member because FindPages walks the heroes in the order shown.
    sortFilterCards = sortFilterButton->Arrange(cardList);
    CreateFrameList(sortFilterCards);
  }

  // Both parents are dereferenced, so the pair must be complete before this is called.
  RpcCommand DrawCommand(const Parents& parents, i64 effectType, i64 magic) const override {
    return Commands::Gacha::DrawGeneration_2(parents[0]->cardSeqId, parents[1]->cardSeqId, effectType, magic);
  }

  // A book is keyed by job id, and each group lists pages whose card_id is compared as text with
  // the converted id. A job absent from one book moves the search to the next; no match gives an
  // empty object.
  JsonObject FindPage(const Models::Card& hero) const {
    const std::string id = std::to_string(CardHelper::ConvertGeneration1New(hero.cardId));
    for (const JsonDictionary& book : books) {
      const JsonObject group = book.GetObject(std::to_string(hero.jobId));
      if (!group.IsCollection()) continue;
      for (const JsonObject& page : group.Collection()) {
        if (page["card_id"].ToString() == id) return page;
      }
    }
    return {};
  }

  // In the order of the list, each once. The parent's own comes first where the filter hides him.
  Pages FindPages(const Models::Card& parent) const override {
    Pages pages;
    const auto find = [&](const JsonObject& page) {
      return std::ranges::find_if(pages.cards, [&](const JsonObject& known) {
        return known["card_id"].ToString() == page["card_id"].ToString();
      });
    };
    // Heroes without a page are skipped, and heroes sharing a page add it once: pages A, B, A
    // become A, B. For parent B the index is 1; a hidden parent C gives C, A, B and index 0.
    for (const auto& hero : sortFilterCards) {
      const JsonObject page = FindPage(*hero);
      if (!page.IsNothing() && find(page) == pages.cards.end()) pages.cards.push_back(page);
    }
    const JsonObject own = FindPage(parent);
    if (own.IsNothing()) return {};
    if (find(own) == pages.cards.end()) pages.cards.insert(pages.cards.begin(), own);
    // Searched again because the insertion above shifts the positions.
    pages.index = static_cast<int>(find(own) - pages.cards.begin());
    return pages;
  }

  Ref<ui::Text> cardNumText = scene["cardNumText"];
  Ref<SortFilterButton> sortFilterButton = scene["sortFilterButton"];
  List<Models::Card> sortFilterCards;
  std::vector<JsonDictionary> books;  // of both generations
};

const platform::Screen<GachaSelectGeneration2View> screen("GachaSelectGeneration2View");

}  // namespace

}  // namespace Korvath
