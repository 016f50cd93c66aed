/*
 * Shows the stories of the hero in the context, one icon for each entry stored under that hero's
 * cardId. Opening the view also sends a ResetNew call for the hero, and the list does not wait for
 * it. The way back builds a new context for the list of heroes and returns the same quests to it,
 * because that view gets them from its context.
 */
#include "menus/header.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/card.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "story/story_icon.h"

namespace Korvath {

// The stories of one hero.
class ScenarioCollectionSelectCardQuestView : public ViewBase {
 public:
  using Context = ScenarioCollectionSelectCardQuestViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    backButton->OnPress(this, [context] {
      const auto heroes = std::make_shared<ScenarioCollectionCardQuestViewContext>();
      heroes->quests = context->quests;
      ViewService::Instance()->ChangeView(heroes);
    });
    // Without a hero there is nothing to look up; the back button is already set by then and still
    // works.
    if (!context->card) co_return;
    const std::int64_t cardId = context->card->cardId;
    // Started on its own and not awaited, so the icons appear without waiting for the server. The
    // answer is not used.
    StartStep(ResetNew(static_cast<std::int32_t>(cardId)));
    description->text = platform::Format("{0}の物語", context->card->cardName);
    // The stories are keyed by the cardId as text, so hero 1203 is found under "1203".
    const JsonDictionary stories = context->quests.GetObject(std::to_string(cardId)).Dictionary();
    none->object.SetActive(stories.Count() == 0);
    for (const auto& [key, story] : stories) {
      AddIcon(scrollPager, cardQuestIconTemplate)
          ->Initialize(story["quest_name"].ToString(), CollectionType::ScenarioCollectionCardQuest,
                       story["quest_id"].ToString(), context);
    }
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Step ResetNew(std::int32_t cardId) {
    co_await RpcService::Instance()->CallWait(Commands::CardBook::ResetNew(cardId));
  }

  Ref<Header> header = scene["header"];
  Ref<ui::Text> description = scene["description"];
  Ref<ui::Text> none = scene["none"];
  Template<StoryIcon> cardQuestIconTemplate = scene["cardQuestIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<ScenarioCollectionSelectCardQuestView> screen("ScenarioCollectionSelectCardQuestView");

}  // namespace

}  // namespace Korvath
