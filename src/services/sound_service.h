#pragma once
#include "assets/sound_effect.h"
#include "assets/sound_manager.h"
#include "core/singleton.h"

namespace Korvath {

// Track N is named "bgm_" and N in three digits.
enum class BgmKeys : int {
  MainTheme = 1,
  Gacha = 2,
  Battle = 3,
  BossBattle = 4,
  SpecialBattle = 5,
  Story = 6,
  Map = 7,
  ScenarioPlain = 8,
  ScenarioDungeon = 9,
  ScenarioSerious = 10,
  ScenarioHeartwarming = 11,
  ScenarioTower = 12,
  QuestResult = 13,
  Title = 14,
  AutumnPage = 15,
  AutumnBattle = 16,
};

struct SystemSoundNames {
  enum class SysSeNames : int { BUTTON_OK = 0, BUTTON_CANCEL, BUTTON_GACHA_SELECT, BUTTON_GACHA_OK };
};

// All that is heard: one track of music, and effects and voices on channels of their own.
class SoundService : public SingletonComponent<SoundService> {
 public:
  // clang-format off
  enum AudioSourceChannel : int {
    COMMON,
    VOICE_01, VOICE_02, VOICE_03, VOICE_04, VOICE_05, VOICE_06,
    VOICE_07, VOICE_08, VOICE_09, VOICE_10, VOICE_11, VOICE_12,
    EFFECT_01, EFFECT_02, EFFECT_03, EFFECT_04, EFFECT_05, EFFECT_06,
    EndOfChannels,
  };
  // clang-format on

  // The track starts when it is loaded, and the one before plays until then. With a fade it begins that far
  // in, from 0 to 1. What plays already goes on.
  void Play(BgmKeys key, float fadeStart = 0);
  void Play(std::string bgmName, float fadeStart = 0);
  // "fade" over at least a second fades out; everything else stops at once.
  void Stop(std::string_view pattern = {}, float seconds = 0);
  // At every change of screens.
  void UnloadUnusedAll() { soundManager->UnloadUnusedAll(); }

  // A system effect, and one of a screen. The completion runs when it has ended by itself.
  void PlaySe(std::string_view key, int channel = COMMON, Callback<void()> onComplete = {});
  void PlaySound(std::string_view key, int channel = COMMON, Callback<void()> onComplete = {});
  void PlaySystemSe_forCode(SystemSoundNames::SysSeNames code, int channel = COMMON);
  // A story's effect; all of them share VOICE_02.
  void LoadAndPlay_ScenarioSE(std::string_view key);
  // A hero speaks, on VOICE_01; of several lines one by chance.
  void LoadAndPlay_Voice(std::int64_t cardId, std::string_view key);
  void LoadAndPlay_Voice(std::int64_t cardId, std::int64_t key);
  void LoadAndPlay_Voice(std::int64_t cardId, const std::vector<std::int64_t>& keys);

  bool IsFinishPlayingSoundEffect(int channel) const;
  // Under the light cover; a touch ends the wait, not the sound.
  Step WaitFinishPlayingSoundEffect(int channel);
  void StopSe(int channel) { StopSound(channel); }
  void StopVoice(int channel) { StopSound(channel); }
  void StopSound(int channel);
  void StopSoundWhileFading(int channel, float requiredSeconds);

  // Takes over the player's switch and volumes.
  void UpdateSettings();

  void OnStarted() override { UpdateSettings(); }
  void OnFixedUpdate() override;

 private:
  struct Reservation {
    std::string bgmName;
    float fadeStart;
  };

  Step InnerPlay(Reservation track);
  Ref<SoundEffect> GetAudioPlayer(int channel) const;
  void PlayEffect(std::string path, int channel, Callback<void()> onComplete = {}) const;

  Ref<SoundManager> soundManager = scene.Neighbour();
  std::array<Ref<SoundEffect>, EndOfChannels> AudioPlayers = scene["AudioPlayers"];
  std::string currentBgmName;
  std::optional<Reservation> reserved;
  StepHandle loading;
};

}  // namespace Korvath
