#include "assets/asset_bundle_service.h"
#include "assets/sound_service.h"
#include "contexts/birth.h"
#include "contexts/home.h"
#include "net/commands/home.h"
#include "net/rpc_service.h"
#include "platform/scenes.h"
#include "records/poster.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/home_button_sub.h"
#include "widgets/web_view_window.h"

namespace Korvath {

// Two gates: to heroes born of the first ones, and to those born of one's own.
class GachaView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { SoundService::Instance()->Play(BgmKeys::Gacha); }

 private:
  static constexpr int kMostPosters = 6;

  struct Gate : SceneRecord {
    Ref<ui::Button> button = scene["button"];
    Ref<ui::Button> listButton = scene["listButton"];
    Ref<Object> badgeUp = scene["badgeUp"];
    Ref<Object> badgeNew = scene["badgeNew"];
  };

  Step LoadPosters(List<Models::Poster> posters);
  void ShowPoster(int index);
  Step TurnPosters();
  static void OpenList(bool isGeneration2);

  Ref<HomeButtonSub> homeButton = scene["homeButton"];
  Ref<ui::Button> returnButton = scene["returnButton"];
  std::vector<Gate> gates = scene.List<Gate>("gates", 2);
  Ref<Object> posterPanel = scene["posterPanel"];
  Ref<ui::Image> posterImage = scene["posterImage"];
  std::array<Ref<ui::Button>, kMostPosters> selectButtons = scene["selectButtons"];
  Ref<ui::Button> infoButton = scene["infoButton"];
  Template<WebViewWindow> webViewWindowPrefab = scene["webViewWindowPrefab"];

  struct Shown {
    Shared<Models::Poster> poster;
    SpritePtr picture;
  };
  std::vector<Shown> shown;
  int nowIndex = 0;
  double turnAt = 0;
};

Step GachaView::OnViewDidLoad(ViewLoadEvent) {
  const JsonDictionary answer = co_await Ask(Commands::Gacha::GetSelectData(), "一覧の取得に失敗しました");
  for (const Gate& gate : gates) {
    gate.badgeUp->SetActive(false);
    gate.badgeNew->SetActive(false);
  }
  for (const JsonObject& image : answer.GetObject("button_images").Collection()) {
    constexpr i64 kUp = 1, kNew = 2;
    const i64 gate = image["set_id"].As<i64>(), badge = image["badge_type"].As<i64>();
    if (gate != 1 && gate != 2) continue;
    gates[gate - 1].badgeUp->SetActive(badge == kUp);
    gates[gate - 1].badgeNew->SetActive(badge == kNew);
  }
  posterPanel->SetActive(false);
  StartStep(LoadPosters(Reader(answer).Recs<Models::Poster>("posters")));

  const auto goHome = [] { ChangeView<HomeViewContext>(); };
  homeButton->Setup();
  homeButton->onClickEvent.Add(this, goHome);
  returnButton->OnPress(this, goHome);
  gates[0].button->OnPress(this, [] {
    ChangeView<GachaSelectGeneration1ViewContext>();
    TutorialService::Instance()->OnCheckPoint();
  });
  gates[1].button->OnPress(this, [] { ChangeView<GachaSelectGeneration2ViewContext>(); });
  gates[0].listButton->OnPress(this, [] { OpenList(true); });
  gates[1].listButton->OnPress(this, [] { OpenList(false); });
}

void GachaView::OpenList(bool isGeneration2) {
  const auto list = std::make_shared<GachaGenerationListViewContext>();
  list->isGeneration2 = isGeneration2;
  ViewService::Instance()->AddView(list);
  TutorialService::Instance()->OnCheckPoint();
}

// --- Posters. The gates do not wait for them.

Step GachaView::LoadPosters(List<Models::Poster> posters) {
  if (!posters) co_return;
  for (const auto& poster : posters) {
    if (poster->imageUrl.empty() || std::ssize(shown) == kMostPosters) continue;
    const PicturePtr picture = co_await AssetBundleService::LoadExternalAsync(poster->imageUrl);
    if (picture) shown.push_back({poster, Sprite::Whole(picture)});
  }
  if (shown.empty()) co_return;
  posterPanel->SetActive(true);
  for (int index = 0; index < kMostPosters; ++index) {
    selectButtons[index]->object.SetActive(std::ssize(shown) > 1 && index < std::ssize(shown));
    selectButtons[index]->OnPress(this, [this, index] { ShowPoster(index); });
  }
  infoButton->OnPress(
      this, [this] { webViewWindowPrefab.Create(&object)->SetupWebView(shown[nowIndex].poster->GetUrl()); });
  ShowPoster(0);
  co_await TurnPosters();
}

void GachaView::ShowPoster(int index) {
  constexpr double kPause = 4;
  nowIndex = index;
  posterImage->sprite = shown[index].picture;
  for (int other = 0; other < kMostPosters; ++other) selectButtons[other]->SetInteractable(other != index);
  turnAt = platform::Clock::RealTime() + kPause;
}

Step GachaView::TurnPosters() {
  while (shown.size() > 1) {
    co_await platform::Until([this] { return platform::Clock::RealTime() >= turnAt; });
    ShowPoster((nowIndex + 1) % static_cast<int>(std::ssize(shown)));
  }
}

namespace {

const platform::Screen<GachaView> screen("GachaView");

}  // namespace

}  // namespace Korvath
