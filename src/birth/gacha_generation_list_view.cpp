/*
 * Lists the heroes that can be born at one of two platforms, chosen by a flag in the view's
 * context. OnViewDidLoad writes the texts, waits for the list from the server, keeps the heroes of
 * the fitting generation, sorts them and makes a row for each. A row fills in its texts and icons
 * at once, while its portrait follows when it is loaded. The back button and the pager's right
 * button also report to the tutorial.
 */
#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/birth.h"
#include "net/commands/application.h"
#include "net/commands/birth.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/tutorial_service.h"
#include "widgets/heroes/marks.h"
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// Who may be born at a platform.
class GachaGenerationListView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  class Row : public Component {
   public:
    void Setup(const JsonDictionary& hero);

   private:
    Step LoadPicture(std::string path);

    std::vector<platform::SpritePtr> backgroundSprites = scene["backgroundSprites"];
    Ref<ui::Image> backgroundImage = scene["backgroundImage"];
    Ref<ui::Image> charaIcon = scene["charaIcon"];
    Ref<ui::Text> nameText = scene["nameText"];
    Ref<JobBasisIcon> jobIcon = scene["jobIcon"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
    Ref<Object> riseIcon = scene["riseIcon"];
  };

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> explainText = scene["explainText"];
  Ref<ScrollPager> generationList = scene["generationList"];
  Template<Row> generationListNamePrefab = scene["generationListNamePrefab"];
  Ref<ui::Button> backButton = scene["backButton"];
};

Step GachaGenerationListView::OnViewDidLoad(ViewLoadEvent event) {
  const bool isGeneration2 = event.GetContext<GachaGenerationListViewContext>()->isGeneration2;
  // The platform's name and that of the generation born there go together: with the flag set,
  // generation 2 is kept below, otherwise generation 3.
  const char *platform = isGeneration2 ? "神代" : "桜代", *born = isGeneration2 ? "桜代" : "双代";
  titleText->text = platform::Format("{0}鶺鴒台の英傑", platform);
  explainText->text = platform::Format("「{0}の鶺鴒台」から生まれる{1}英傑一覧となります。", platform, born);
  // Set up before the wait for the server, so the view can be left while the list is still on its
  // way.
  backButton->OnPress(this, [this] {
    RemoveSelf();
    TutorialService::Instance()->OnCheckPoint();
  });

  std::vector<JsonDictionary> heroes;
  // The tutorial has a list command of its own, but its answer is filtered and shown in the same
  // way.
  for (const JsonObject& hero :
       co_await AskList(TutorialService::Instance()->already() ? Commands::Tutorial::GetDischargeList()
                                                               : Commands::Gacha::GetDischargeList())) {
    if (hero["generation"].As<i64>() == (isGeneration2 ? 2 : 3)) heroes.push_back(hero.Dictionary());
  }
  // The card numbers are compared as text, so 100 would come before 20; only numbers of equal
  // length sort by value. Equal ones keep the server's order.
  std::ranges::stable_sort(heroes, {},
                           [](const JsonDictionary& hero) { return hero.GetObject("card_id").ToString(); });
  for (const JsonDictionary& hero : heroes) {
    const Ref<Row> row = generationListNamePrefab.Create();
    row->Setup(hero);
    generationList->SetChild(row->object);
  }
  generationList->SetForcePageOne();
  generationList->RightButton()->OnPress(this, [] { TutorialService::Instance()->OnCheckPoint(); });
}

void GachaGenerationListView::Row::Setup(const JsonDictionary& hero) {
  const i64 rarity = hero.GetObject("rarity").As<i64>();
  const i32 colorType = hero.GetObject("color_type").As<i32>();
  // Rarity below 3 takes sprite 0, and 3 or 4 takes sprite 1. From 5 on the colour decides: type 1
  // gives sprite 3, any other sprite 2. The scene must supply all four, since at() throws beyond
  // the end.
  backgroundImage->sprite = backgroundSprites.at(rarity < 3 ? 0 : rarity < 5 ? 1 : colorType == 1 ? 3 : 2);
  nameText->text = hero.GetObject("card_name").ToString();
  jobIcon->ChangeTexture(hero.GetObject("job_id").ToString());
  raceIcon->ChangeTexture(hero.GetObject("tribe").ToString());
  riseIcon->SetActive(hero.GetObject("pickup").As<i64>() == 1);
  // Started without being awaited, so the rows appear without waiting for one picture after
  // another.
  StartStep(
      LoadPicture(ImageHelper::GetCardIconSPath(hero.GetObject("card_id").As<i64>(), rarity, colorType)));
}

// The path is taken by value because the coroutine still needs it after Setup has returned and its
// temporary is gone.
Step GachaGenerationListView::Row::LoadPicture(std::string path) {
  charaIcon->sprite = co_await AssetBundleService::LoadAssetAsync<Sprite>(path);
}

namespace {

const platform::Screen<GachaGenerationListView> screen("GachaGenerationListView");

}  // namespace

}  // namespace Korvath
