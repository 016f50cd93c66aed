/*
 * Shows the entrance to the gacha as two gates, each with a banner, badges, a button for its
 * generation and one for its list. On loading it asks the server for the select data, hands the
 * posters to the poster manager, dresses the gates from the button images, and connects the
 * buttons last. After that a press either changes the whole view or lays a list view on top.
 */
#include "assets/asset_bundle_service.h"
#include "birth/gacha_poster_manager.h"
#include "contexts/birth.h"
#include "contexts/home.h"
#include "net/commands/birth.h"
#include "platform/objects/scenes.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/home_button_sub.h"

namespace Korvath {

namespace {

// Two gates: to heroes born of the first ones, and to those born of one's own.
class GachaView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    const JsonDictionary answer = co_await Ask(Commands::Gacha::GetSelectData(), "一覧の取得に失敗しました");
    co_await posterManager->Setup(Reader(answer).Recs<Models::Poster>("posters"));
    for (const JsonObject& image : answer.GetObject("button_images").Collection()) {
      // set_id counts from 1 and gates from 0, so set 2 dresses gates[1]. Other numbers are passed
      // over, which keeps the index within the two gates.
      const i64 gate = image["set_id"].As<i64>();
      if (gate == 1 || gate == 2) co_await Dress(gates[gate - 1], image);
    }
    Listen();
  }
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::Gacha); }

 private:
  struct Gate : SceneRecord {
    Ref<ui::Button> generationButton = scene["generationButton"];
    Ref<ui::Image> banner = scene["banner"];
    Ref<ui::Button> listButton = scene["listButton"];
    Ref<Object> badgeUp = scene["badgeUp"];
    Ref<Object> badgeNew = scene["badgeNew"];
  };

  // Both arguments are taken by value, so the step holds its own copies while it waits for the
  // picture.
  static Step Dress(Gate gate, JsonObject image) {
    constexpr i64 kUp = 1, kNew = 2;
    // Type 1 shows badgeUp, type 2 shows badgeNew, and any other value hides both.
    gate.badgeUp->SetActive(image["badge_type"].As<i64>() == kUp);
    gate.badgeNew->SetActive(image["badge_type"].As<i64>() == kNew);
    const std::string path = image["img_path"].ToString();
    // The badges are set by now; without a path, or without a picture below, the banner stays as
    // it was.
    if (path.empty()) co_return;
    const PicturePtr picture = co_await AssetBundleService::LoadExternalAsync(path);
    if (picture) gate.banner->sprite = Sprite::Whole(picture);
  }

  void Listen() {
    const auto goHome = [] { ChangeView<HomeViewContext>(); };
    homeButton->Setup();
    homeButton->onClickEvent.Add(this, goHome);
    returnButton->OnPress(this, goHome);
    gates[0].generationButton->OnPress(this, [] {
      ChangeView<GachaSelectGeneration1ViewContext>();
      TutorialService::Instance()->OnCheckPoint();
    });
    gates[1].generationButton->OnPress(this, [] { ChangeView<GachaSelectGeneration2ViewContext>(); });
    gates[0].listButton->OnPress(this, [] { OpenList(true); });
    gates[1].listButton->OnPress(this, [] { OpenList(false); });
  }

  static void OpenList(bool isGeneration2) {
    const auto list = std::make_shared<GachaGenerationListViewContext>();
    list->isGeneration2 = isGeneration2;
    ViewService::Instance()->AddView(list);
    TutorialService::Instance()->OnCheckPoint();
  }

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> returnButton = scene["returnButton"];
  // Dress and Listen reach in by 0 and 1, so the scene has to supply both gates.
  std::vector<Gate> gates = scene.List<Gate>("gates", 2);
  Ref<GachaPosterManager> posterManager = scene["posterManager"];
};

const platform::Screen<GachaView> screen("GachaView");

}  // namespace

}  // namespace Korvath
