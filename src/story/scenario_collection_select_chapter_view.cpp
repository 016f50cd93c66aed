/*
 * Shows the chapters of the part named by partId, each with a picture whose number is worked out
 * from part and chapter. It takes the quests from its context and passes them on in both
 * directions: back to the parts, and with partId and chapterId to the stories of a chapter. When
 * the quests or the part cannot be found, only the back button is set up.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "menus/header.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "records/scenario_collection.h"
#include "story/story_icon.h"

namespace Korvath {

// The chapters of one part.
class ScenarioCollectionSelectChapterView : public ViewBase {
 public:
  using Context = ScenarioCollectionSelectChapterViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    co_await AssetBundleService::LoadAssetBundleAsync("QuestTitles");
    const auto context = event.GetContext<Context>();
    backButton->OnPress(this, [quests = context->quests] {
      const auto parts = std::make_shared<ScenarioCollectionMainViewContext>();
      parts->quests = quests;
      ViewService::Instance()->ChangeView(parts);
    });
    // Missing quests and an unknown partId both end up as a null part, so one check below covers
    // the two cases.
    const auto part = context->quests ? context->quests->parts.Find(context->partId) : nullptr;
    if (!part) co_return;
    // The heading is set only when the id yields a numeral; otherwise the text stays as it was in
    // the scene.
    if (const std::string numeral = GetStoryNumeral(context->partId); !numeral.empty()) {
      description->text = platform::Format("第{0}部 「{1}」\nもう一度見たい本編の章を選択してください",
                                           numeral, part->partName);
    }
    for (const auto& [chapterId, chapter] : part->chapters)
      AddIcon(scrollPager, chapterIconTemplate)->Initialize(*context, chapterId);
  }

 private:
  class ChapterIcon : public Component {
   public:
    void Initialize(const Context& from, const std::string& chapterId) {
      // Part and chapter are packed into one picture number: part 2, chapter 13 gives 1000000 + 2
      // * 1000 + 13 = 1002013. Chapter numbers have to stay below 1000, or they would run into
      // those of the next part.
      constexpr std::int64_t kMainPictures = 1'000'000;
      const auto number = [](const std::string& id) { return JsonObject(id).As<std::int64_t>(); };
      button->image->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetChapterButtonIconPath(
          kMainPictures + number(from.partId) * 1000 + number(chapterId)));
      const auto next = std::make_shared<ScenarioCollectionSelectStoryViewContext>();
      next->partId = from.partId;
      next->chapterId = chapterId;
      next->quests = from.quests;
      button->OnPress(this, [next] { ViewService::Instance()->ChangeView(next); });
    }

   private:
    Ref<ui::Button> button = scene.Neighbour();
    Ref<MouseOnImageManager> hover = scene.Neighbour();
  };

  Ref<Header> header = scene["header"];
  Ref<ui::Text> description = scene["description"];
  Template<ChapterIcon> chapterIconTemplate = scene["chapterIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<ScenarioCollectionSelectChapterView> screen("ScenarioCollectionSelectChapterView");

}  // namespace

}  // namespace Korvath
