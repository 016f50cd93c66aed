/*
 * Sets a growth scene to its starting state, waits for the hero's pictures, then lets the derived
 * view play its presentation before the words, the button and the voice come.
 */
#include "growth/growth_effect.h"

#include "platform/objects/tween.h"
#include "services/sound_service.h"

namespace Korvath {

Step GrowthEffect::Begin(i64 cardId, std::string name, std::string words, i64 voice) {
  talkFrame->SetActive(false);
  nextButton->object.SetActive(false);
  nextButton->OnPress(this, [this] { GoOn(); });
  effectWhite->color = effectWhite->color.WithAlpha(0);
  nameText->text = std::move(name);
  talkText->text = std::move(words);
  uiCharacter->ShowCharacter(cardId);
  co_await Until([this] { return uiCharacter->CheckLoad(); });
  StartStep(PlayAndSpeak(cardId, voice));
}

Step GrowthEffect::PlayAndSpeak(i64 cardId, i64 voice) {
  co_await Play();
  uiCharacter->ChangePattern(FacePattern::Joy);
  talkFrame->SetActive(true);
  nextButton->object.SetActive(true);
  if (voice != 0) SoundService::Instance()->LoadAndPlay_Voice(cardId, voice);
}

// With the default of 1.7 the part shrinks to its full size within 0.4 seconds.
void Appear(Object& part, float from) {
  part.SetActive(true);
  platform::tween::ScaleXY(part, 1, 0.4f).From({from, from}).Ease(platform::ease::CubicOut);
}

}  // namespace Korvath
