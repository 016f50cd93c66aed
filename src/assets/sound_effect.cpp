/*
 * Plays one clip at a time on the neighbouring audio source, either given directly or loaded
 * first. Both ways stop what was there, then run PlayToEnd as a step held in "playing", which is
 * what IsPlaying looks at.
 */
#include "assets/sound_effect.h"

#include "platform/system/audio.h"

namespace Korvath {

void SoundEffect::PlayAsync(std::string path, float volume, Callback<void()> onComplete) {
  Stop();
  playing = StartStep(LoadAndPlay(std::move(path), volume, std::move(onComplete)));
}

void SoundEffect::Play(ClipPtr clip, float volume, Callback<void()> onComplete) {
  Stop();
  playing = StartStep(PlayToEnd(std::move(clip), volume, std::move(onComplete)));
}

void SoundEffect::Stop() {
  playing.Stop();
  fading.Stop();
  source->SetClip(nullptr);
}

void SoundEffect::FadeOut(float seconds) {
  if (!IsPlaying()) return;
  fading.Stop();
  fading = StartStep(Fade(seconds));
}

Step SoundEffect::LoadAndPlay(std::string path, float volume, Callback<void()> onComplete) {
  ClipPtr clip = co_await AssetBundleService::LoadAssetAsync<platform::audio::Clip>(std::move(path));
  co_await PlayToEnd(std::move(clip), volume, std::move(onComplete));
}

Step SoundEffect::PlayToEnd(ClipPtr clip, float volume, Callback<void()> onComplete) {
  float length = 0;
  if (clip) {
    source->SetClip(clip);
    source->SetVolume(volume);
    source->PlayOnce();
    length = static_cast<float>(clip->Seconds());
  }
  // Without a clip the length is 0, and the completion still runs. At time scale 2 a clip of 3
  // seconds waits for 6.
  co_await Seconds(length * Clock::TimeScale());  // sounds keep real time
  playing = {};                                   // the completion may start the next sound here
  onComplete();
}

Step SoundEffect::Fade(float seconds) {
  do {
    co_await NextFrame();
    // With frames of 0.02 and "seconds" at 1, each frame keeps 98 percent, so full volume needs
    // about 228 frames to end.
    source->SetVolume(source->Volume() * (1 - Clock::FrameTime() / seconds));
  } while (source->Volume() > 0.01f);
  Stop();
}

}  // namespace Korvath
