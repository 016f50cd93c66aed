/*
 * Shows one festival's title and an icon for each of its stages. The festival is picked out of the
 * full list by its position, and the list stays in the context, so that going back can rebuild the
 * festival screen from it without asking the server again. Each icon also receives this context
 * along with its quest's name and id.
 */
#include "menus/header.h"
#include "platform/objects/scenes.h"
#include "services/sound_service.h"
#include "story/story_icon.h"

namespace Korvath {

// The stories of one festival.
class FestivalQuestSelectStoryView : public ViewBase {
 public:
  using Context = FestivalQuestSelectStoryViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    backButton->OnPress(this, [context] {
      const auto festivals = std::make_shared<FestivalQuestViewContext>();
      festivals->quests = context->quests;
      ViewService::Instance()->ChangeView(festivals);
    });
    // dispId is the index that FestivalQuestIcon counted in the same list, so the two must travel
    // together; with a reordered list another festival would open.
    const JsonObject festival = JsonObject(context->quests)[context->dispId];
    description->text = festival["part_name"].ToString();
    for (const auto& [key, story] : festival["stages"].Dictionary()) {
      AddIcon(scrollPager, festivalStoryIconTemplate)
          ->Initialize(story["quest_name"].ToString(), CollectionType::ScenarioCollectionFestival,
                       story["quest_id"].ToString(), context);
    }
    co_return;
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Ref<Header> header = scene["header"];
  Ref<ui::Text> description = scene["description"];
  Template<StoryIcon> festivalStoryIconTemplate = scene["festivalStoryIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<FestivalQuestSelectStoryView> screen("FestivalQuestSelectStoryView");

}  // namespace

}  // namespace Korvath
