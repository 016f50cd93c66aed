/*
 * Shows the stories of one chapter as icons, after finding the part by partId and the chapter by
 * chapterId in the quests of the context. Each icon receives the stage's name and quest id
 * together with this view's context. The back button returns to the chapters of the same part, for
 * which it hands over partId and the quests.
 */
#include "menus/header.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/scenario_collection.h"
#include "services/sound_service.h"
#include "story/story_icon.h"

namespace Korvath {

// The stories of one chapter.
class ScenarioCollectionSelectStoryView : public ViewBase {
 public:
  using Context = ScenarioCollectionSelectStoryViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<Context>();
    backButton->OnPress(this, [context] {
      const auto chapters = std::make_shared<ScenarioCollectionSelectChapterViewContext>();
      chapters->partId = context->partId;
      chapters->quests = context->quests;
      ViewService::Instance()->ChangeView(chapters);
    });
    const auto part = context->quests ? context->quests->parts.Find(context->partId) : nullptr;
    // Each lookup runs only if the one before it found something, so missing quests, an unknown
    // part and an unknown chapter all leave chapter null.
    const auto chapter = part ? part->chapters.Find(context->chapterId) : nullptr;
    if (!chapter) co_return;
    // An id without a numeral leaves the heading as the scene has it; the stories are listed all
    // the same.
    if (const std::string numeral = GetStoryNumeral(context->chapterId); !numeral.empty()) {
      description->text = platform::Format("{0}章 「{1}」\nもう一度見たい本編の話を選択してください", numeral,
                                           chapter->chapterName);
    }
    for (const auto& [key, stage] : chapter->stages) {
      AddIcon(scrollPager, storyIconTemplate)
          ->Initialize(stage->questName, CollectionType::ScenarioCollectionMain, stage->questId, context);
    }
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  Ref<Header> header = scene["header"];
  Ref<ui::Text> description = scene["description"];
  Template<StoryIcon> storyIconTemplate = scene["storyIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<ScenarioCollectionSelectStoryView> screen("ScenarioCollectionSelectStoryView");

}  // namespace

}  // namespace Korvath
