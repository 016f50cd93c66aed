/*
 * Opens the story collection with four buttons that start out grey and locked. One request to the
 * server then brings the stories of all four kinds, and Initialize unlocks a button through Lead
 * for each kind that the answer holds. The data travels on in the context of the next view, so the
 * main story, pair and festival contexts are filled here from this single answer. Each press also
 * reports a checkpoint to the tutorial.
 */
#include "contexts/bonds.h"
#include "contexts/story.h"
#include "menus/header.h"
#include "net/commands/quests.h"
#include "platform/objects/scenes.h"
#include "platform/ui/button.h"
#include "records/scenario_collection.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/tooltip_button.h"

namespace Korvath {

// The four kinds of stories that can be read again.
class ScenarioCollectionView : public ViewBase {
 public:
  using Context = ScenarioCollectionViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    backButton->OnPress(this, [] { ChangeView<CollectionViewContext>(); });
    TutorialService::Instance()->StartIfDue({Tutorial::IdTutorialRecollection});
    for (const Ref<ui::Button>& button :
         {mainQuestButton, cardQuestButton, festivalQuestButton, couplingQuestButton}) {
      // Locked before the request goes out, so nothing can be opened while the answer is on its
      // way; a kind missing from the answer simply stays locked.
      Enable(button, false);
      button->object.GetOrAdd<TooltipButton>()->Sleep("読んだ物語が、ここに並びます");
    }
    Initialize(
        co_await Ask(Commands::ScenarioCollection::GetScenarioCollections(), "一覧の取得に失敗しました"));
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  void Initialize(const JsonDictionary& stories) {
    const JsonObject main = stories.GetObject("main_quests"), heroes = stories.GetObject("card_quests"),
                     festivals = stories.GetObject("event_quests"),
                     pairs = stories.GetObject("coupling_quests");
    // For the main story and the heroes a dictionary is enough, even an empty one. The main view
    // then still offers the prologue.
    if (main.IsDictionary()) {
      const auto next = std::make_shared<ScenarioCollectionMainViewContext>();
      next->quests = New<Models::ScenarioCollectionMainQuests>(main.Dictionary());
      Lead(mainQuestButton, next);
    }
    if (heroes.IsDictionary()) {
      const auto next = std::make_shared<ScenarioCollectionCardQuestViewContext>();
      next->quests = heroes.Dictionary();
      Lead(cardQuestButton, next);
    }
    // Festivals and pairs need at least one entry, otherwise their buttons stay grey.
    if (festivals.Collection().Count() > 0) {
      const auto next = std::make_shared<FestivalQuestViewContext>();
      next->quests = festivals.Collection();
      Lead(festivalQuestButton, next);
    }
    if (pairs.Dictionary().Count() > 0) {
      const auto next = std::make_shared<ScenarioCollectionSelectCouplingViewContext>();
      next->quests = pairs.Dictionary();
      Lead(couplingQuestButton, next);
    }
  }

  void Lead(const Ref<ui::Button>& button, std::shared_ptr<ViewContext> next) {
    Enable(button, true);
    // The context is held by the handler and used again for every press, so it must be filled
    // completely before Lead is called. The view change comes first and the checkpoint after it.
    button->OnPress(this, [next] {
      ViewService::Instance()->ChangeView(next);
      TutorialService::Instance()->OnCheckPoint();
    });
  }

  static void Enable(const Ref<ui::Button>& button, bool enabled) {
    constexpr platform::Color kGrey{0.5f, 0.5f, 0.5f, 1};
    button->SetInteractable(enabled);
    // The colour is set both ways, so that unlocking a button also takes away the grey.
    button->image->color = enabled ? platform::Color() : kGrey;
  }

  Ref<Header> header = scene["header"];
  Ref<ui::Button> mainQuestButton = scene["mainQuestButton"];
  Ref<ui::Button> festivalQuestButton = scene["festivalQuestButton"];
  Ref<ui::Button> cardQuestButton = scene["cardQuestButton"];
  Ref<ui::Button> couplingQuestButton = scene["couplingQuestButton"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<ScenarioCollectionView> screen("ScenarioCollectionView");

}  // namespace

}  // namespace Korvath
