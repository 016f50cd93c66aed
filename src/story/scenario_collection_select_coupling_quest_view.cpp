/*
 * Shows the two names of a pair and an icon for each of its stories. The back button and the icons
 * carry different contexts: the button uses the one that came in, while the icons get a copy with
 * the first group chosen. Everything comes from the context, so nothing is asked of the server.
 */
#include "menus/header.h"
#include "platform/objects/scenes.h"
#include "services/sound_service.h"
#include "story/story_icon.h"

namespace Korvath {

// The stories of one pair.
class ScenarioCollectionSelectCouplingQuestView : public ViewBase {
 public:
  using Context = ScenarioCollectionSelectCouplingQuestViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    backButton->OnPress(this, [context] {
      const auto pairs = std::make_shared<ScenarioCollectionSelectCouplingViewContext>();
      // Going straight back opens the group from which the pair was chosen.
      pairs->toggleIndex = context->toggleIndex;
      pairs->quests = context->quests;
      ViewService::Instance()->ChangeView(pairs);
    });
    // Both names are read from the first story of the pair, so the view that leads here must pass
    // at least one.
    const JsonObject first = JsonObject(context->coupling)[0];
    cardName1->text = first["card_name_1"].ToString();
    cardName2->text = first["card_name_2"].ToString();
    // Whoever has read one finds the pair again, and from there the first group.
    const auto next = std::make_shared<Context>(*context);
    // Set on the copy only; changing the shared context would also change where the back button
    // leads.
    next->toggleIndex = 0;
    for (const JsonObject& story : context->coupling) {
      AddIcon(scrollPager, couplingQuestIconTemplate)
          ->Initialize(story["quest_name"].ToString(), CollectionType::ScenarioCollectionCouplingQuest,
                       story["quest_id"].ToString(), next);
    }
    // Nothing here is awaited, so this co_return is what makes the function a coroutine that gives
    // back a Step.
    co_return;
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Ref<Header> header = scene["header"];
  Ref<ui::Text> cardName1 = scene["cardName1"];
  Ref<ui::Text> cardName2 = scene["cardName2"];
  Template<StoryIcon> couplingQuestIconTemplate = scene["couplingQuestIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<ScenarioCollectionSelectCouplingQuestView> screen(
    "ScenarioCollectionSelectCouplingQuestView");

}  // namespace

}  // namespace Korvath
