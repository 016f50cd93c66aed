#include "core/title_view.h"

#include "account/orvane_handler.h"
#include "assets/sound_service.h"
#include "core/cache_confirmation_popup.h"
#include "core/config_service.h"
#include "core/engine.h"
#include "platform/scenes.h"
#include "platform/text.h"
#include "platform/tween.h"
#include "screens/view_service.h"

namespace Korvath {

namespace {

constexpr float FlashFrameRate = 30;  // the opening is timed in the frames of its movies
constexpr float Frames(int count) {
  return static_cast<float>(count) / FlashFrameRate;
}
constexpr int kStartVoice = 10020001;

const platform::Screen<TitleView> screen("TitleView");

}  // namespace

Step TitleView::OnViewDidLoad(ViewLoadEvent event) {
  for (const Ref<UILWFPlayer>& player : {backAnimation, centerAnimation, frontAnimation, petalAnimation}) {
    player->Load();
  }
  whiteImage->color.a = 0;
  startGroup->alpha = 0;
  startGroup->blocksTouches = false;
  dataLinkButton->object.SetActive(false);
  cacheClearButton->object.SetActive(false);
  versionText->text = platform::Format(versionText->text, ConfigService::Instance().General.Version());
  progressText->text = "";
  co_return;
}

void TitleView::OnViewDidAdd(ViewLoadEvent event) {
  SoundService::Instance()->Play(BgmKeys::Title);
  if (ConfigService::Instance().General.IsSP()) KorvathOrvaneHandler::Instance()->DelayConnectionAndCommit();
}

Step TitleView::PlayOpening() {
  co_await Seconds(Frames(43));

  platform::tween::Alpha(*blackImage, 0, Frames(5));
  platform::tween::Alpha(*whiteImage, 1, Frames(5));
  co_await Seconds(Frames(5));

  platform::tween::Alpha(*whiteImage, 0, Frames(26));
  co_await Seconds(Frames(34));

  platform::tween::Alpha(startButton->object, 1, Frames(9));
  co_await Seconds(Frames(9));

  startGroup->blocksTouches = true;
  startButton->OnPress(this, [this] { OnStartPressed(); });
  cacheClearButton->object.SetActive(true);
  cacheClearButton->OnPress(this, [this] { OnCacheClearPressed(); });
  if (!ConfigService::Instance().General.IsSP()) co_return;
  dataLinkButton->object.SetActive(true);
  dataLinkButton->OnPress(this, [] { ViewService::Instance()->AddModalView("GuestLinkageView"); });
}

void TitleView::OnStartPressed() {
  startButton->SetInteractable(false);
  if (AssetBundleService::Instance()->IsLoadVoice) {
    SoundService::Instance()->LoadAndPlay_Voice(cardId, kStartVoice);
  }
  Engine::Instance()->StartGame({this, [this] { startButton->SetInteractable(true); }});
}

void TitleView::OnCacheClearPressed() {
  const auto context = std::make_shared<CacheConfirmationPopupContext>();
  context->OnCloseEvent = {this, [this] {
                             RemoveSelf();
                             Engine::Restart(true);
                           }};
  ViewService::Instance()->AddModalView(context);
}

}  // namespace Korvath
