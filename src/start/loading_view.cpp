/*
 * Shows the progress of the shared loading while a hero speaks, and then opens the next screen.
 * OnViewDidLoad chooses the speaker, OnViewDidAdd starts Load, and Load ends in the virtual
 * ChangeView. LoadingFirstView reuses Load as it is and replaces only the preparation and the
 * destination.
 */
#include "contexts/start.h"
#include "contexts/story.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/pointer.h"
#include "platform/ui/slider.h"
#include "platform/ui/text.h"
#include "services/asset_bundle_load_helper.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_base.h"
#include "stage/view_service.h"
#include "start/loading_back_ground.h"

namespace Korvath {

// Between the login and the home screen: a hero speaks while everything that all screens share is loaded.
class LoadingView : public ViewBase {
 public:
  using Context = LoadingViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override { StartStep(Load()); }

 protected:
  virtual void ChangeView();  // to what follows

 private:
  Step Load();
  void OnProgressLoad(float progress);

  Ref<LoadBackGround> backGround = scene["backGround"];
  Ref<ui::Slider> sliderBase = scene["sliderBase"];
  Ref<ui::Text> parsendText = scene["parsendText"];
  std::int32_t cardId = scene["cardId"];  // whose voice is heard
  AssetBundleLoadHelper loadHelper;
};

// The loading screen of a player in the midst of the first tutorial, which goes on where it was left.
class LoadingFirstView : public LoadingView {
 public:
  using Context = LoadingFirstViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 protected:
  void ChangeView() override;

 private:
  std::int64_t tutorialStage = 0;
};

namespace {

constexpr const char* kBackGround = "pickup_1";
constexpr int kLoadingVoice = 10010001;

const platform::Screen<LoadingView> screen("LoadingView");
const platform::Screen<LoadingFirstView> firstScreen("LoadingFirstView");

}  // namespace

Step LoadingView::OnViewDidLoad(ViewLoadEvent event) {
  OnProgressLoad(0);
  const std::vector<std::int32_t> heroes = backGround->ChangeBackGround(kBackGround);
  // An empty list keeps the speaker set in the scene, as there is nobody to draw from. An unknown
  // key is a different case: it gives a list with 0 in it, and cardId becomes 0.
  if (!heroes.empty()) cardId = Random::OneOf(heroes);
  co_return;
}

Step LoadingView::Load() {
  const Ref<SoundService> sounds = SoundService::Instance();
  if (AssetBundleService::Instance()->IsLoadVoice) sounds->LoadAndPlay_Voice(cardId, kLoadingVoice);
  // Added before the wait begins, so that progress reported early reaches the bar too.
  loadHelper.ProgressLoadEvent.Add(this, [this](float progress) { OnProgressLoad(progress); });
  co_await loadHelper.LoadWait();
  OnProgressLoad(1);
  co_await Seconds(1);
  // The full bar has stood for a second by now. From here on a press cuts the voice short; without
  // one, the hero may finish.
  co_await Until(
      [&] { return sounds->IsFinishPlayingSoundEffect(SoundService::VOICE_01) || ui::Pointer::WentDown(); });
  sounds->StopSound(SoundService::VOICE_01);
  ChangeView();
}

void LoadingView::OnProgressLoad(float progress) {
  sliderBase->SetValue(progress);
  // The cast drops the fraction: 0.456 shows 45%, and 100% appears only when progress reaches 1.
  parsendText->text = platform::Format("{0}%", static_cast<int>(progress * 100));
}

void LoadingView::ChangeView() {
  ViewService::Instance()->ChangeView("HomeView");
}

// The base version is not called, so the picture and cardId stay as the scene sets them.
Step LoadingFirstView::OnViewDidLoad(ViewLoadEvent event) {
  tutorialStage = event.GetContext<Context>()->tutorialStage;
  co_return;
}

void LoadingFirstView::ChangeView() {
  const Ref<ViewService> views = ViewService::Instance();
  // Stages 2 to 5 go on at the home screen and 6 goes to the first birth. Anything else, such as
  // 0, 1 or 7, starts with the prologue.
  if (tutorialStage >= 2 && tutorialStage <= 5) {
    views->ChangeView("HomeView");
  } else if (tutorialStage == 6) {
    TutorialService::Instance()->OpenFirstBirth();
  } else {
    // The qualifier is needed because the member ChangeView hides the function template of the
    // same name.
    Korvath::ChangeView<PrologueViewContext>();
  }
}

}  // namespace Korvath
