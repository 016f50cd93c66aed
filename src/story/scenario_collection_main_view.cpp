/*
 * Lists the prologue first and then an icon for each part found in the quests of the context. The
 * asset bundle is awaited before the icons are built. The prologue opens with its collection flag
 * set, while a part leads to its chapters and takes the whole of the quests along. From there each
 * deeper view looks up its own piece by id.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "menus/header.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "records/scenario_collection.h"
#include "services/sound_service.h"
#include "story/story_icon.h"

namespace Korvath {

// The parts of the main story, and the prologue before them.
class ScenarioCollectionMainView : public ViewBase {
 public:
  using Context = ScenarioCollectionMainViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override {
    // The icons load their sprites without waiting, so the wait for the bundle comes before them.
    co_await AssetBundleService::LoadAssetBundleAsync("QuestTitles");
    quests = event.GetContext<Context>()->quests;
    backButton->OnPress(this, [] { ChangeView<ScenarioCollectionViewContext>(); });
    // This icon is never initialized: it keeps the picture of the template and gets only a press
    // handler, through Button().
    AddIcon(scrollPager, partIconTemplate)->Button()->OnPress(this, [] {
      const auto prologue = std::make_shared<PrologueViewContext>();
      prologue->isDemoCollection = true;
      ViewService::Instance()->ChangeView(prologue);
    });
    // Without quests the prologue can still be chosen, but no parts follow it.
    if (!quests) co_return;
    for (const auto& [partId, part] : quests->parts)
      AddIcon(scrollPager, partIconTemplate)->Initialize(partId, quests);
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::MainTheme); }

 private:
  class PartIcon : public Component {
   public:
    const Ref<ui::Button>& Button() const { return button; }
    void Initialize(const std::string& partId, const Shared<Models::ScenarioCollectionMainQuests>& quests) {
      button->image->sprite = AssetBundleService::LoadAsset<Sprite>(
          ImageHelper::GetPartButtonIconPath(JsonObject(partId).As<std::int32_t>()));
      // The id is turned into a number only for the picture's path; the context keeps it as text,
      // since the chapter view uses it as the key into parts. The context is built once and shared
      // by every press of this icon.
      const auto next = std::make_shared<ScenarioCollectionSelectChapterViewContext>();
      next->partId = partId;
      next->quests = quests;
      button->OnPress(this, [next] { ViewService::Instance()->ChangeView(next); });
    }

   private:
    Ref<ui::Button> button = scene.Neighbour();
    Ref<MouseOnImageManager> hover = scene.Neighbour();
  };

  Ref<Header> header = scene["header"];
  Template<PartIcon> partIconTemplate = scene["partIconTemplate"];
  Ref<ScrollScenarioPager> scrollPager = scene["scrollPager"];
  Ref<ui::Button> backButton = scene["backButton"];
  Shared<Models::ScenarioCollectionMainQuests> quests;
};

namespace {

const platform::Screen<ScenarioCollectionMainView> screen("ScenarioCollectionMainView");

}  // namespace

}  // namespace Korvath
