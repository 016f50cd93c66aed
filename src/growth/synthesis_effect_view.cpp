#include "assets/sounds.h"
#include "contexts/growth.h"
#include "growth/growth_effect.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "records/card_growth.h"
#include "services/sound_service.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

// One after another turns to light and streams over to the hero who grows.
class SynthesisEffectView : public GrowthEffect {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr float kBetween = 2 / 3.0f;          // seconds from one to the next
  static constexpr float kAside = -195, kHeight = 40;  // where the hero waits for the light

  Step Play() override;
  Step TurnToLight(Ref<UICharacter> giver);
  void GoOn() override;

  Ref<Object> salecharBase = scene["salecharBase"];
  Template<UICharacter> saleCharTemplate = scene["saleCharTemplate"];
  Template<Object> saleParticleTemplate = scene["saleParticleTemplate"];
  Ref<Object> saleParticleBase = scene["saleParticleBase"];
  Ref<Object> circleEffect = scene["circleEffect"];
  Ref<UICharacter> effectCharacter = scene["effectCharacter"];
  Ref<Object> particle1 = scene["particle1"];
  std::shared_ptr<SynthesisEffectViewContext> context;
  std::vector<Ref<UICharacter>> givers;
};

Step SynthesisEffectView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<SynthesisEffectViewContext>();
  if (!context->synthesizeInfo) co_return;
  const Models::Card& card = *context->synthesizeInfo->card;
  particle1->SetActive(false);
  circleEffect->SetActive(false);
  effectCharacter->ShowCharacter(card.cardId);
  effectCharacter->object.SetActive(false);
  for (const Shared<Models::Card>& giver : context->saleCardList) {
    const Ref<UICharacter> figure = saleCharTemplate.Create(salecharBase);
    figure->ShowCharacter(giver->cardId);
    co_await Until([&] { return figure->CheckLoad(); });
    figure->object.SetActive(false);
    givers.push_back(figure);
  }
  co_await Begin(card.cardId, card.cardName, card.synthesisMessage, 10180001);
}

Step SynthesisEffectView::Play() {
  co_await Seconds(0.5f);
  for (std::size_t at = 0; at < std::max<std::size_t>(givers.size(), 1); ++at) {
    saleParticleTemplate.Create(saleParticleBase.Get());
    if (at < givers.size()) StartStep(TurnToLight(givers[at]));
    if (at == 0) {
      platform::tween::LocalX(uiCharacter->object, kAside, 0.7f).Delay(0.1f).Ease(platform::ease::SineOut);
    }
    co_await Seconds(kBetween);
  }
  if (givers.size() < 2) co_await Seconds(0.1f);  // he is still on his way aside
  SoundService::Instance()->PlaySe(Sounds::kHeroesBecomeOne);
  circleEffect->SetActive(true);
  for (const Ref<Object>& light : {circleEffect, particle1}) light->SetLocalPosition({kAside, kHeight, 0});
  platform::tween::ScaleXY(*circleEffect, 1, 0.5f).From({0.2f, 0.2f}).Ease(platform::ease::SineOut);
  particle1->SetActive(true);
  co_await Seconds(0.6f);
  effectCharacter->object.SetActive(true);
  effectCharacter->object.SetLocalPosition(uiCharacter->object.LocalPosition());
  const platform::Vec3 scale = uiCharacter->object.Scale();
  platform::tween::ScaleXY(effectCharacter->object, scale.x * 1.26f, 0.6f)
      .From({scale.x * 0.97f, scale.x * 0.97f})
      .Ease(platform::ease::SineOut);
  platform::tween::Alpha(*effectCharacter->GetImage(), 0, 0.6f).From(0.49f).Ease(platform::ease::SineOut);
  co_await Seconds(10 * kFrame);
  platform::tween::LocalX(uiCharacter->object, 0, 1).Ease(platform::ease::SineInOut);
  platform::tween::Alpha(*effectWhite, 1, 0.3f);
  co_await Seconds(1);
  for (const Ref<Object>& light : {circleEffect, particle1}) light->SetLocalPosition({0, kHeight, 0});
  platform::tween::Alpha(*effectWhite, 0, 0.5f);
  co_await Seconds(25 * kFrame);
}

// White from the eleventh frame, then smaller and gone within a second.
Step SynthesisEffectView::TurnToLight(Ref<UICharacter> giver) {
  giver->object.SetActive(true);
  const platform::Vec3 scale = giver->object.Scale();
  platform::tween::Value(giver.Get(), 0, 1, 11 * kFrame, [giver](float white) {
    giver->SetAdditive({white, white, white, 0});
  });
  co_await Seconds(16 * kFrame);
  platform::tween::ScaleXY(giver->object, scale.x * 0.35f, 0.5f);
  platform::tween::LocalX(giver->object, kAside - giver->object.Parent()->LocalPosition().x, 0.5f);
  platform::tween::Alpha(*giver->GetImage(), 0, 0.5f);
}

void SynthesisEffectView::GoOn() {
  const auto result = std::make_shared<SynthesisResultViewContext>();
  result->synthesize = context->synthesizeInfo;
  result->baseCard = context->synthesizeInfo->card;
  result->cardType = context->cardType;
  ViewService::Instance()->ChangeView(result);
}

const platform::Screen<SynthesisEffectView> synthesisEffectView("SynthesisEffectView");

}  // namespace

}  // namespace Korvath
