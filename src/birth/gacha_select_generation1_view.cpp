/*
 * Offers the first heroes as parents. Loading numbers them into cardList, fetches the book, and
 * then hands over to Initialized of the base class, which shows the frames and answers the
 * buttons. The overrides give the base what differs here, above all the draw command and the
 * book's pages.
 */
#include "birth/gacha_select_base_view.h"
#include "net/commands/application.h"
#include "net/commands/birth.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"

namespace Korvath {

namespace {

// Of two out of the book of the first heroes, who belong to nobody.
class GachaSelectGeneration1View : public GachaSelectBaseView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<GachaSelectGeneration1ViewContext>();
    tutorialRetryGuard->SetActive(context->isTutorialRetry);
    for (Object* way : {&backButton->object, &homeButton->object}) way->SetActive(!context->isTutorialRetry);
    for (const JsonObject& record : co_await AskList(Commands::Gacha::GetGeneration_1())) {
      const auto hero = New<Models::Card>(record.Dictionary());
      // Read before the push, so the first gets 0 and the next 1. Parents returning from a result
      // are found by this number, which holds only while the server keeps the list's order.
      hero->cardSeqId = std::ssize(*cardList);  // they are told apart by their place in the list
      cardList->push_back(hero);
    }
    cardBooks = co_await Ask(Commands::CardBook::GetCards(Generation()), "一覧の取得に失敗しました");
    co_await Initialized(context);
  }

 private:
  i32 Generation() const override { return 1; }
  const char* GenerationName() const override { return "神代"; }
  i32 TutorialId() const override { return Tutorial::IdTutorialInit; }
  void ShowHeroes() override { CreateFrameList(cardList); }

  RpcCommand DrawCommand(const Parents& parents, i64 effectType, i64 magic) const override {
    const i64 left = parents[0]->cardId, right = parents[1]->cardId;
    if (!isTutorial) return Commands::Gacha::DrawGeneration_1(left, right, effectType, magic);
    // Stage 1 has its own command, and any other stage takes the second; neither is sent an effect
    // or a price.
    if (StageOf(Tutorial::IdTutorialInit) == 1) return Commands::Tutorial::DrawTutorial_1(left, right);
    return Commands::Tutorial::DrawTutorial_2(left, right);
  }

  // The first of each job.
  Pages FindPages(const Models::Card& parent) const override {
    constexpr int kFirstJob = 101, kLastJob = 108;
    Pages pages;
    for (int job = kFirstJob; job <= kLastJob; ++job) {
      const JsonObject group = cardBooks.GetObject(std::to_string(job));
      if (!group.IsCollection() || group.Collection().Count() == 0) continue;
      // The index counts the pages gathered so far, not the jobs: with 102 empty, a parent of job
      // 103 gets 1, not 2. Without a match it stays 0.
      if (std::to_string(parent.cardId).starts_with(std::to_string(job)))
        pages.index = static_cast<int>(std::ssize(pages.cards));
      pages.cards.push_back(group.Collection().At(0));
    }
    return pages;
  }

  Ref<Object> tutorialRetryGuard = scene["tutorialRetryGuard"];  // there is no way but forward
  JsonDictionary cardBooks;
};

const platform::Screen<GachaSelectGeneration1View> screen("GachaSelectGeneration1View");

}  // namespace

}  // namespace Korvath
