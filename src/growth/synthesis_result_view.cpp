#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/growth.h"
#include "growth/growth_effect.h"
#include "growth/growth_parts.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// What a synthesis has brought: levels, then better skills, then new ones, then lapis lazuli.
class SynthesisResultView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr float kLap = 0.34f, kMoment = 2;

  Step Present();
  // How far the hero has come on its level; where there is no next one, all the way.
  static float Progress(const Models::Card& hero) {
    const i64 span = hero.nextExp - hero.startExp;
    return span <= 0 ? 1 : static_cast<float>(hero.exp - hero.startExp) / static_cast<float>(span);
  }
  Step FillGauge(i64 levels, float start, float end);
  Step Shout(Ref<Object> sign);
  void Close();

  Ref<UICharacter> uiCharacter = scene["uiCharacter"];
  Ref<Object> particleChar = scene["particleChar"];
  Ref<Object> levelUpSign = scene["levelUpSign"];
  Ref<Object> levelUpSkillSign = scene["levelUpSkillSign"];
  Ref<Object> releaseSkillSign = scene["releaseSkillSign"];
  Ref<GrownHeroPanel> panel = scene["panel"];
  Ref<ui::Text> expText = scene["expText"];
  Ref<ui::Slider> expGauge = scene["expGauge"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<SynthesisResultViewContext> context;
  StepHandle presenting;
};

Step SynthesisResultView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<SynthesisResultViewContext>();
  if (!context->synthesize) co_return;
  const Models::Synthesize& grown = *context->synthesize;
  const Models::Card& card = *grown.card;
  closeButton->OnPress(this, [this] { Close(); });
  for (const Ref<Object>& part : {levelUpSign, levelUpSkillSign, releaseSkillSign, particleChar})
    part->SetActive(false);
  uiCharacter->ShowCharacter(card.cardId);
  panel->Setup(card, grown.diff, grown.diff ? grown.diff->level : 0);
  panel->Skills()->Setup(SkillPages::InheritedLast(card.skillList));
  expText->text = platform::Format("{0}/{1}", card.exp, card.nextExp);
  presenting = StartStep(Present());
}

Step SynthesisResultView::Present() {
  const Models::Synthesize& grown = *context->synthesize;
  const Models::Card& card = *grown.card;
  const i64 levels = grown.diff ? grown.diff->level : 0;
  const List<Models::Skill> gains = grown.diff ? grown.diff->skillList : List<Models::Skill>();
  const auto risen = panel->Skills()->Risen(gains), released = panel->Skills()->Released(gains);
  const StepHandle filling =
      StartStep(FillGauge(levels, context->baseCard ? Progress(*context->baseCard) : 0, Progress(card)));
  if (levels > 0) {
    co_await Seconds(kLap);
    co_await Shout(levelUpSign);
  }
  if (!risen.empty()) {
    for (const auto& bar : risen) bar->SetPlayAnime(true);
    co_await Shout(levelUpSkillSign);
    for (const auto& bar : risen) bar->SetPlayAnime(false);
  }
  if (!released.empty()) {
    SoundService::Instance()->LoadAndPlay_Voice(card.cardId, 10180002);
    uiCharacter->ChangePattern(FacePattern::Joy);
    particleChar->SetActive(true);
    for (const auto& bar : released) bar->SetPlayAnime(true);
    co_await Shout(releaseSkillSign);
  }
  if (!grown.lapisLazuli) co_return;
  if (levels <= 0 && risen.empty() && released.empty()) co_await Seconds(kMoment);
  const auto gain = std::make_shared<LapisLazuliGetViewContext>();
  gain->lapisLazuliInfo = grown.lapisLazuli;
  ViewService::Instance()->AddModalView(gain);
}

// To the end for each level, then from the beginning to where the hero stands now.
Step SynthesisResultView::FillGauge(i64 levels, float start, float end) {
  const i64 last = std::max<i64>(levels, 1);
  for (i64 lap = 0; lap <= last; ++lap) {
    const float from = lap == 0 ? start : 0, to = lap < levels ? 1 : end;
    const Ref<ui::Slider> gauge = expGauge;
    gauge->SetValue(from);
    if (to <= from) continue;
    platform::tween::Value(gauge.Get(), from, to, kLap, [gauge](float value) { gauge->SetValue(value); });
    co_await Seconds(kLap);
  }
}

Step SynthesisResultView::Shout(Ref<Object> sign) {
  Appear(*sign);
  co_await Seconds(kMoment);
  sign->SetActive(false);
}

void SynthesisResultView::Close() {
  presenting.Stop();
  const auto again = std::make_shared<SynthesisViewContext>();
  again->cardInfo = context->synthesize->card;
  again->cardType = context->cardType;
  ViewService::Instance()->ChangeView(again);
}

class LapisLazuliGetView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  Ref<ui::Image> iconImage = scene["iconImage"];
  Ref<ui::Text> getQuantity = scene["getQuantity"];
  Ref<ui::Text> nowQuantity = scene["nowQuantity"];
  Ref<ui::Text> addQuantity = scene["addQuantity"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<LapisLazuliGetViewContext> context;
};

Step LapisLazuliGetView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<LapisLazuliGetViewContext>();
  closeButton->OnPress(this, [this] {
    context->closeClick();
    RemoveSelf();
  });
  if (!context->lapisLazuliInfo) co_return;
  const Models::LapisLazuli& gain = *context->lapisLazuliInfo;
  getQuantity->text = platform::Format("×{0}", gain.addQuantity);
  getQuantity->color = gain.color == Models::Card::LapisLazuli::ColorTypeYellow
                           ? Models::Card::LapisLazuli::GetColorCode(gain.color)
                           : platform::Color{1, 1, 1, 1};
  if (const auto icon =
          AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(gain.iconId)))
    iconImage->sprite = icon;
  nowQuantity->text = std::to_string(gain.nowQuantity);
  addQuantity->text = platform::Format("(+{0})", gain.addQuantity);
}

const platform::Screen<SynthesisResultView> synthesisResultView("SynthesisResultView");
const platform::Screen<LapisLazuliGetView> lapisLazuliGetView("LapisLazuliGetView");

}  // namespace

}  // namespace Korvath
