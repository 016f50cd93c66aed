/*
 * Plays the timed opening of the title and then makes its buttons work. OnViewDidLoad puts
 * everything into its hidden state, and PlayOpening reveals it step by step and attaches the press
 * handlers only at the end. The start button hands over to Engine::StartGame together with a
 * callback that undoes the button's waiting state. The cache button opens a confirmation, whose
 * closing event restarts the client.
 */
#include "contexts/start.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/text.h"
#include "services/orvane_handler.h"
#include "services/sound_service.h"
#include "stage/view_base.h"
#include "stage/view_service.h"
#include "start/engine.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath {

// Where the game begins: a short opening, and then its buttons.
class TitleView : public ViewBase {
 public:
  using Context = TitleViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnStarted() override { StartStep(PlayOpening()); }

 private:
  Step PlayOpening();
  void OnStartPressed();
  void OnCacheClearPressed();

  Ref<UILWFPlayer> backAnimation = scene["backAnimation"];
  Ref<UILWFPlayer> centerAnimation = scene["centerAnimation"];
  Ref<UILWFPlayer> frontAnimation = scene["frontAnimation"];
  Ref<UILWFPlayer> petalAnimation = scene["petalAnimation"];
  Ref<ui::Button> startButton = scene["startButton"];
  // Initialised from startButton, which therefore has to be declared above it.
  Ref<ui::CanvasGroup> startGroup = startButton->object.GetOrAdd<ui::CanvasGroup>();  // it fades in
  Ref<ui::Button> dataLinkButton = scene["dataLinkButton"];
  Ref<ui::Button> cacheClearButton = scene["cacheClearButton"];
  Ref<ui::Text> versionText = scene["versionText"];
  Ref<ui::Text> progressText = scene["progressText"];
  Ref<ui::Image> blackImage = scene["blackImage"];
  Ref<ui::Image> whiteImage = scene["whiteImage"];
  std::int64_t cardId = scene["cardId"];  // the hero who speaks at the start
};

namespace {

constexpr float FlashFrameRate = 30;  // the opening is timed in the frames of its movies
// Turns a count of frames into seconds: 43 frames at 30 a second are about 1.43.
constexpr float Frames(int count) {
  return static_cast<float>(count) / FlashFrameRate;
}
constexpr int kStartVoice = 10020001;
constexpr std::string_view kStarting = "物語の扉を開いています…";

const platform::Screen<TitleView> screen("TitleView");

}  // namespace

Step TitleView::OnViewDidLoad(ViewLoadEvent event) {
  for (const Ref<UILWFPlayer>& player : {backAnimation, centerAnimation, frontAnimation, petalAnimation}) {
    player->Load();
  }
  whiteImage->color.a = 0;
  startGroup->alpha = 0;
  // Being transparent does not keep a button from taking touches, so these are blocked separately
  // until the opening is over.
  startGroup->blocksTouches = false;
  dataLinkButton->object.SetActive(false);
  cacheClearButton->object.SetActive(false);
  // The text in the scene is the format into which the version goes.
  versionText->text = platform::Format(versionText->text, ConfigService::Instance().General.Version());
  progressText->text = "";
  co_return;
}

void TitleView::OnViewDidAdd(ViewLoadEvent event) {
  SoundService::Instance()->Play(BgmKeys::Title);
  if (IsPhone()) KorvathOrvaneHandler::Instance()->DelayConnectionAndCommit();
}

// The waits add up to 43 + 5 + 34 + 9 = 91 frames, so the buttons work after about three seconds.
// The fades run beside this coroutine, and only the waits hold it back.
Step TitleView::PlayOpening() {
  co_await Seconds(Frames(43));

  platform::tween::Alpha(*blackImage, 0, Frames(5));
  platform::tween::Alpha(*whiteImage, 1, Frames(5));
  co_await Seconds(Frames(5));

  platform::tween::Alpha(*whiteImage, 0, Frames(26));
  // Longer than the fade of 26 frames started above, which leaves 8 frames of clear view before
  // the start button appears.
  co_await Seconds(Frames(34));

  // Seen late on its way, so that nobody presses it before it can be pressed.
  platform::tween::Alpha(startButton->object, 1, Frames(9)).Ease(platform::ease::CubicIn);
  co_await Seconds(Frames(9));

  startGroup->blocksTouches = true;
  startButton->OnPress(this, [this] { OnStartPressed(); });
  cacheClearButton->object.SetActive(true);
  cacheClearButton->OnPress(this, [this] { OnCacheClearPressed(); });
  // Linking an account is offered on phones only; elsewhere its button stays hidden as
  // OnViewDidLoad left it.
  if (!IsPhone()) co_return;
  dataLinkButton->object.SetActive(true);
  dataLinkButton->OnPress(this, [] { ViewService::Instance()->AddModalView("GuestLinkageView"); });
}

void TitleView::OnStartPressed() {
  // Locked before StartGame is called, so that a second press cannot start the game twice. The
  // callback below unlocks it and clears the progress text.
  startButton->SetInteractable(false);
  progressText->text = kStarting;
  if (AssetBundleService::Instance()->IsLoadVoice) {
    SoundService::Instance()->LoadAndPlay_Voice(cardId, kStartVoice);
  }
  Engine::Instance()->StartGame({this, [this] {
                                   startButton->SetInteractable(true);
                                   progressText->text = "";
                                 }});
}

void TitleView::OnCacheClearPressed() {
  const auto context = std::make_shared<CacheConfirmationPopupContext>();
  // The press itself restarts nothing; that waits for the closing event. The handler is set before
  // the popup gets the context, so that it is in place whenever the popup closes.
  context->OnCloseEvent = {this, [this] {
                             RemoveSelf();
                             Engine::Restart(true);
                           }};
  ViewService::Instance()->AddModalView(context);
}

}  // namespace Korvath
