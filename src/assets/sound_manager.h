#pragma once
#include <map>

#include "assets/sound_effect.h"

namespace Korvath {

// Plays the music, and knows how loud each kind of sound is. A track's beginning plays once; the part between
// its two loop points repeats without a gap.
class SoundManager : public Component {
 public:
  // A track that is registered already keeps its clip.
  void RegisterBgm(const std::string& key, ClipPtr clip);
  // Takes the place of the track before. With a fade the track begins that far in, from 0 to 1, and grows
  // loud. False when it is not registered.
  bool PlayBgm(const std::string& key, float fadeinStartPoint = 0);
  // "fade" over at least a second fades out; everything else stops at once.
  void StopBgm(std::string_view pattern, float seconds);
  // Forgets every track but the present one.
  void UnloadUnusedAll();
  static std::string GetBgmPath(std::string_view bgmName);

  // Music changes at once, other kinds with their next sound.
  void setSoundSwitch(bool on);
  void setMasterVolumeBgm(float volume);
  void setMasterVolumeSe(float volume) { masterVolume_SE = std::clamp(volume, 0.0f, 1.0f); }
  void setMasterVolumeVoice(float volume) { masterVolume_VOICE = std::clamp(volume, 0.0f, 1.0f); }
  float getSeVolume() const { return isOn ? masterVolume_SE : 0; }
  float getVoiceVolume() const { return isOn ? masterVolume_VOICE : 0; }

 private:
  struct BGMSettings {
    int START, GOTO, TURNING;
  };
  static std::optional<BGMSettings> FindLoop(const std::string& key);

  float BgmVolume() const { return isOn ? masterVolume_BGM : 0; }
  Step FadeIn();
  Step FadeOut(float seconds);

  Ref<platform::AudioSource> BgmSource = scene.Neighbour();
  std::map<std::string, ClipPtr> tracks;
  StepHandle fade;
  float masterVolume_BGM = 1, masterVolume_SE = 1, masterVolume_VOICE = 1;
  bool isOn = true;
};

}  // namespace Korvath
