#include "growth/growth_effect.h"

#include "platform/objects/tween.h"
#include "services/sound_service.h"

namespace Korvath {

Step GrowthEffect::Begin(i64 cardId, std::string name, std::string words, i64 voice) {
  hero = cardId;
  this->voice = voice;
  talkFrame->SetActive(false);
  effectWhite->color = effectWhite->color.WithAlpha(0);
  nameText->text = std::move(name);
  talkText->text = std::move(words);
  uiCharacter->ShowCharacter(cardId);
  co_await Until([this] { return uiCharacter->CheckLoad(); });
  nextButton->OnPress(this, [this] {
    if (!isSpeaking) return Speak();
    if (!isLeaving) GoOn();
    isLeaving = true;
  });
  playing = StartStep(PlayAndSpeak());
}

Step GrowthEffect::PlayAndSpeak() {
  co_await Seconds(0.5f);
  co_await Play();
  Speak();
}

void GrowthEffect::Speak() {
  if (isSpeaking) return;
  isSpeaking = true;
  playing.Stop();
  platform::tween::Alpha(*effectWhite, 0, 0.3f);
  ShowEnd();
  uiCharacter->ChangePattern(FacePattern::Joy);
  talkFrame->SetActive(true);
  if (voice != 0) SoundService::Instance()->LoadAndPlay_Voice(hero, voice);
}

Step GrowthEffect::Flash() {
  platform::tween::Alpha(*effectWhite, 1, 0.3f);
  co_await Seconds(1);
  platform::tween::Alpha(*effectWhite, 0, 0.5f);
}

void Appear(Object& part, float from) {
  part.SetActive(true);
  platform::tween::ScaleXY(part, 1, 0.4f).From({from, from}).Ease(platform::ease::CubicOut);
}

}  // namespace Korvath
