#pragma once
#include "assets/asset_bundle_service.h"

namespace platform {
class AudioSource;
}

namespace Korvath {

using ClipPtr = AssetPtr<platform::audio::Clip>;

// One channel for short sounds. It plays one at a time: a new one takes the place of the old one, whose
// completion then never runs.
class SoundEffect : public Component {
 public:
  void PlayAsync(std::string path, float volume, Callback<void()> onComplete = {});
  void Play(ClipPtr clip, float volume, Callback<void()> onComplete = {});
  void Stop();
  // Takes the same part of the volume away each second, and stops when next to nothing is left.
  void FadeOut(float seconds);

  // From the request on, until the sound has ended.
  bool IsPlaying() const { return playing.IsRunning(); }

 private:
  Step LoadAndPlay(std::string path, float volume, Callback<void()> onComplete);
  Step PlayToEnd(ClipPtr clip, float volume, Callback<void()> onComplete);
  Step Fade(float seconds);

  Ref<platform::AudioSource> source = scene.Neighbour();
  StepHandle playing, fading;
};

}  // namespace Korvath
