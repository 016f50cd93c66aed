/*
 * Lists the festivals as icons, or shows a notice when there are none. The whole quest list comes
 * in through the context, and a press passes it on together with the festival's position, from
 * which the next screen finds its stories.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "menus/header.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "story/story_icon.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// The festivals whose stories have been seen.
class FestivalQuestView : public ViewBase {
 public:
  using Context = FestivalQuestViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    // Must be finished before the icons are made: ShowPart() fetches its sprites on the spot,
    // without a wait of its own.
    co_await AssetBundleService::LoadAssetBundleAsync("QuestTitles");
    const JsonCollection quests = event.GetContext<Context>()->quests;
    backButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    for (std::size_t at = 0; at < quests.Count(); ++at)
      AddIcon(scrollPager, festivalPartIconTemplate)->Initialize(at, quests);
    none->object.SetActive(quests.Count() == 0);
  }

 private:
  class FestivalQuestIcon : public Component {
   public:
    void Initialize(std::size_t dispId, const JsonCollection& quests) {
      // The part id is read from the first stage. A festival without stages keeps the template's
      // picture, and its button still leads on.
      if (const JsonDictionary stages = quests.At(dispId)["stages"].Dictionary(); stages.Count() > 0)
        ShowPart((*stages.begin()).value["part_id"]);
      const auto next = std::make_shared<FestivalQuestSelectStoryViewContext>();
      next->dispId = dispId;
      next->quests = quests;
      button->OnPress(this, [next] { ViewService::Instance()->ChangeView(next); });
    }

   private:
    void ShowPart(const JsonObject& partId) {
      // Part 21 or 999 switches the picture by its key; another one, say 5, has its number turned
      // into a sprite path for the button's image.
      if (const std::string key = partId.ToString(); key == "21" || key == "999") {
        picture->ChangeTexture(key);
      } else {
        button->image->sprite = AssetBundleService::LoadAsset<Sprite>(
            ImageHelper::GetFestivalPartButtonIconPath(partId.As<std::int32_t>()));
      }
    }

    Ref<ui::Button> button = scene.Neighbour();
    Ref<SwitchableImage> picture = scene.Neighbour();  // has some festivals' own
  };

  Ref<Header> header = scene["header"];
  Template<FestivalQuestIcon> festivalPartIconTemplate = scene["festivalPartIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Text> none = scene["none"];
  Ref<ui::Button> backButton = scene["backButton"];
};

namespace {

const platform::Screen<FestivalQuestView> screen("FestivalQuestView");

}  // namespace

}  // namespace Korvath
