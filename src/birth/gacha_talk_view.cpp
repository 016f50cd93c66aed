/*
 * Plays the scene between a draw and its result, as one sequence in Play. OnViewDidLoad hides the
 * effects and waits for the three figures, and OnViewDidAdd starts the sequence. The parents
 * speak, are drawn together into white light, and the newborn appears out of it and speaks; the
 * result view follows. Spoken lines wait for a tap through isTalking, which Say sets and the next
 * button clears, while the other steps are timed.
 */
#include "assets/sounds.h"
#include "birth/newborn.h"
#include "contexts/birth.h"
#include "platform/objects/scenes.h"
#include "platform/objects/tween.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/gacha.h"
#include "services/sound_service.h"
#include "services/tutorial_service.h"
#include "stage/view_service.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

namespace tween = platform::tween;
namespace ease = platform::ease;

// Both parents speak, turn to light, and a new hero comes out of it.
class GachaTalkView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent) override { StartStep(Play()); }

 private:
  using Line = Shared<Models::GachaDraw::Messages::MessageInfo>;
  // Times are counted in frames of a thirtieth of a second: 29 frames are about 0.97 seconds.
  static constexpr float kFrame = 1 / 30.0f;

  Step Play();
  Step Say(Line line);
  Step ParentsTurnToLight();
  Step Omen();
  void ShowRarity();
  Step Appear();
  void GoToResult();
  static void Sound(std::string_view name, int channel = SoundService::COMMON) {
    SoundService::Instance()->PlaySe(name, channel);
  }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  platform::SpritePtr gacha1BackSprite = scene["gacha1BackSprite"];
  platform::SpritePtr gacha2BackSprite = scene["gacha2BackSprite"];
  Ref<Object> altar = scene["altar"];
  std::array<Ref<Object>, 4> backEffects = scene["backEffects"];  // the rarer the hero, the later in the row
  std::array<Ref<Object>, 2> particleSakura = scene["particleSakura"];
  // Before and behind the usual ones: of both generations, for each of the first two effects.
  std::array<Ref<Object>, 4> effectParticles = scene["effectParticles"];
  Ref<UICharacter> character1 = scene["character1"];
  Ref<UICharacter> character2 = scene["character2"];
  Ref<UICharacter> character3 = scene["character3"];
  Ref<Object> leifCanvas = scene["leifCanvas"];                 // foretells someone special
  Ref<ui::Image> gachaEffectPanel = scene["gachaEffectPanel"];  // the light that covers all
  Ref<ui::Button> nextButton = scene["nextButton"];
  Ref<Object> messageFrame = scene["messageFrame"];
  Ref<ui::Text> nameText = scene["nameText"];
  Ref<ui::Text> messageText = scene["messageText"];

  std::shared_ptr<GachaTalkViewContext> context;
  // The card id of the first drawn hero, from which the light and the manner of appearing are
  // derived.
  i64 newborn = 0;
  bool isTalking = false;
};

Step GachaTalkView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<GachaTalkViewContext>();
  // Taken unchecked, so the draw must hold at least one card; the messages below have to be
  // complete too.
  newborn = context->gachaDraw->cards[0]->cardId;
  backGroundImage->sprite = context->generation == 1 ? gacha1BackSprite : gacha2BackSprite;
  messageFrame->SetActive(false);
  leifCanvas->SetActive(false);
  for (const auto& effect : backEffects) effect->SetActive(false);
  for (const auto& petals : particleSakura) petals->SetActive(false);
  for (const auto& sparks : effectParticles) sparks->SetActive(false);
  gachaEffectPanel->color = {1, 1, 1, 0};
  nextButton->OnPress(this, [this] {
    // Taps count only while a line waits, so they cannot skip an animation or reach the tutorial
    // twice for one line.
    if (!isTalking) return;
    isTalking = false;
    TutorialService::Instance()->OnCheckPoint();
  });

  const Models::GachaDraw::Messages& lines = *context->gachaDraw->messages;
  character1->ShowCharacter(lines.message1->cardId);
  character2->ShowCharacter(lines.message2->cardId);
  character3->ShowCharacter(lines.bornMessage->cardId);
  co_await platform::Until(
      [this] { return character1->CheckLoad() && character2->CheckLoad() && character3->CheckLoad(); });
  // Hidden once loaded; Appear brings it back when the light has done its work.
  character3->object.SetActive(false);
}

Step GachaTalkView::Play() {
  const auto lines = context->gachaDraw->messages;
  Sound(Sounds::kParentStepsUp);
  tween::LocalX(character1->object, -271, 29 * kFrame).Ease(ease::CubicOut);
  tween::LocalX(character2->object, 320, 29 * kFrame).Ease(ease::CubicOut);
  // The tweens run by themselves, so this waits exactly as long as they take before the first
  // line.
  co_await platform::Seconds(29 * kFrame);
  co_await Say(lines->message1);
  co_await Say(lines->message2);
  messageFrame->SetActive(false);

  co_await ParentsTurnToLight();
  if (context->gachaDraw->specialEffectFlg == 1) co_await Omen();
  // The white panel is still opaque from ParentsTurnToLight, so the background effect is switched
  // on beneath it and revealed by the fade.
  ShowRarity();
  co_await platform::Seconds(3 * kFrame);
  // The plainest births, with light 0, get no petals.
  if (LightOf(newborn) > 0) particleSakura[context->generation == 1 ? 0 : 1]->SetActive(true);
  tween::Alpha(*gachaEffectPanel, 0, 0.5f);
  // 33 frames are 1.1 seconds, longer than the fade of 0.5, so the newborn appears after the panel
  // has cleared.
  co_await platform::Seconds(33 * kFrame);
  co_await Appear();
  co_await Say(lines->bornMessage);
  GoToResult();
}

// Until the player taps.
Step GachaTalkView::Say(Line line) {
  SoundService::Instance()->LoadAndPlay_Voice(line->cardId, line->openVoiceName);
  nameText->text = line->cardName;
  messageText->text = line->message;
  messageFrame->SetActive(true);
  isTalking = true;
  co_await platform::Until([this] { return !isTalking; });
}

Step GachaTalkView::ParentsTurnToLight() {
  constexpr int kSteps = 3;
  const std::array parents{character1, character2};
  for (const Ref<UICharacter>& parent : parents) {
    const float width = parent->object.Scale().x, height = parent->object.Scale().y;
    tween::LocalX(parent->object, 0, 11 * kFrame).Ease(ease::SineOut);
    // Each parent narrows to 71 percent of its width at full height while both move to the middle.
    tween::ScaleXY(parent->object, {0.71f * width, height}, 11 * kFrame);
  }
  tween::Alpha(*gachaEffectPanel, 1, 11 * kFrame);
  co_await platform::Seconds(8 * kFrame);
  // The light rises by thirds, one frame each. With the 8 frames waited before, that makes 11, so
  // the figures are fully white just as the panel turns opaque.
  for (int step = 1; step <= kSteps; ++step) {
    const float light = static_cast<float>(step) / kSteps;
    for (const Ref<UICharacter>& parent : parents)
      parent->SetAdditive({light, light, light, parent->Additive().a});
    co_await platform::Seconds(kFrame);
  }
  // The panel covers everything by now, so the parents and the altar vanish unseen.
  for (const Ref<UICharacter>& parent : parents) parent->object.SetActive(false);
  altar->SetActive(false);
  co_await platform::Seconds(15 * kFrame);
}

// Six heartbeats.
Step GachaTalkView::Omen() {
  constexpr int kBeats = 6;
  leifCanvas->SetActive(true);
  for (int beat = 0; beat < kBeats; ++beat) {
    // Each beat plays on its own channel, counted up from EFFECT_01, so a beat does not have to
    // share one with the beat before.
    Sound(Sounds::kParentStepsUp, SoundService::EFFECT_01 + beat);
    // The size grows from 0.5 to 1.75 in steps of 0.25. Each beat swells from 60 percent of its
    // size, the first from 0.3 to 0.5, and ends half a frame before the next begins.
    const float size = 0.5f + 0.25f * static_cast<float>(beat);
    tween::ScaleXY(*leifCanvas, size, 6 * kFrame).From({size * 0.6f, size * 0.6f}).Ease(ease::CubicOut);
    co_await platform::Seconds(6.5f * kFrame);
  }
  co_await platform::Seconds(1);
  Sound(Sounds::kMistOpens);
  Sound(Sounds::kLightComesDown);
  tween::ScaleXY(*leifCanvas, 5, 70 * kFrame).Ease(ease::CubicIn);
  co_await platform::Seconds(70 * kFrame);
  leifCanvas->SetActive(false);
}

void GachaTalkView::ShowRarity() {
  const bool isOther = platform::Random::Range(0, 2) == 1;
  // Used as an index into the four backEffects, so it must lie between 0 and 3.
  const int effect = LightOf(newborn);
  backEffects[effect]->SetActive(true);
  // Pairs by effect, then generation: effect 0 uses entries 0 and 1, effect 1 uses 2 and 3. Effect
  // 1 in generation 2 gives 2 * 1 + 2 - 1 = 3. Higher effects have no entry here.
  if (effect < 2) effectParticles[2 * effect + context->generation - 1]->SetActive(true);
  // The two lower effects have two sounds each, picked by isOther; from effect 2 on there is one.
  Sound(effect >= 2   ? Sounds::kBirthSplendid
        : effect == 1 ? (isOther ? Sounds::kBirthFineOther : Sounds::kBirthFine)
                      : (isOther ? Sounds::kBirthPlainOther : Sounds::kBirthPlain));
}

// A white figure that gains its colours; those from the dark rise out of black.
Step GachaTalkView::Appear() {
  constexpr int kClear = 8, kWhite = 13, kBlack = 12;
  character3->object.SetActive(true);
  if (RarityOf(newborn) == kFromTheDark) {
    // Colour and opacity rise together from 0 to 1 in 13 steps of two frames, so the figure comes
    // from transparent black.
    for (int step = 0; step <= kBlack; ++step) {
      const float part = static_cast<float>(step) / kBlack;
      character3->SetTint({part, part, part, part});
      co_await platform::Seconds(2 * kFrame);
    }
  } else {
    // Full additive light keeps the figure white while its opacity rises; only when it is solid is
    // the light withdrawn to show the colours.
    character3->SetAdditive({1, 1, 1, 1});
    for (int step = 0; step <= kClear; ++step) {
      character3->SetTint({1, 1, 1, static_cast<float>(step) / kClear});
      co_await platform::Seconds(2 * kFrame);
    }
    co_await platform::Seconds(7 * kFrame);
    // Starts at 1 because the figure is already at full light: the first step gives 12/13, the
    // last 0.
    for (int step = 1; step <= kWhite; ++step) {
      const float light = 1 - static_cast<float>(step) / kWhite;
      character3->SetAdditive({light, light, light, 1});
      co_await platform::Seconds(2 * kFrame);
    }
  }
  co_await platform::Seconds(2 * kFrame);
}

void GachaTalkView::GoToResult() {
  std::shared_ptr<GachaResultContext> result = std::make_shared<GachaResultGeneration1ViewContext>();
  // The parents and the hero are passed on in the same shape as when the talk is left out, so the
  // result view need not know which way was taken.
  if (context->generation == 2) result = std::make_shared<GachaResultGeneration2ViewContext>();
  result->drawCard = context->gachaDraw->cards[0];
  result->selectCard1 = context->selectCard1;
  result->selectCard2 = context->selectCard2;
  ViewService::Instance()->ChangeView(result);
}

namespace {

const platform::Screen<GachaTalkView> screen("GachaTalkView");

}  // namespace

}  // namespace Korvath
