/*
 * Plays one music track and, beside it, effects and voices on numbered channels. A music request
 * is only noted in reserved; the next fixed update turns it into a loading step, so of several
 * requests for other tracks in between just the latest is loaded. The name becomes current once
 * the manager has begun the track, and that name decides whether a later request is new. Effects
 * and voices skip this and hand a path straight to their channel's player.
 */
#include "services/sound_service.h"

#include "assets/sounds.h"
#include "platform/system/audio.h"
#include "platform/text.h"
#include "platform/ui/pointer.h"
#include "records/card_helper.h"
#include "services/save_data_service.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace {

using platform::Format;

// In the order of the codes.
constexpr std::string_view kButtonSounds[] = {Sounds::kDecide, Sounds::kCancel, Sounds::kChooseForBirth,
                                              Sounds::kBeginBirth};

}  // namespace

void SoundService::Play(BgmKeys key, float fadeStart) {
  Play(Format("bgm_{0:D3}", static_cast<int>(key)), fadeStart);
}

void SoundService::Play(std::string bgmName, float fadeStart) {
  if (bgmName != currentBgmName) {
    reserved = {std::move(bgmName), fadeStart};
  } else {
    loading.Stop();  // who is back already does not want the music of where he was
  }
}

void SoundService::OnFixedUpdate() {
  if (!reserved) return;
  loading.Stop();  // a slow track must not take the place of a later one
  loading = StartStep(InnerPlay(std::move(*reserved)));
  // Moving the track out does not empty the optional; without this the next update would start it
  // again with whatever name is left.
  reserved.reset();
}

Step SoundService::InnerPlay(Reservation track) {
  const ClipPtr clip = co_await AssetBundleService::LoadAssetAsync<platform::audio::Clip>(
      SoundManager::GetBgmPath(track.bgmName), BundleCacheLevel::MAX);
  // A track that cannot be loaded leaves the music and its name as they were, so it can be asked
  // for again.
  if (!clip) co_return;
  soundManager->RegisterBgm(track.bgmName, clip);
  if (soundManager->PlayBgm(track.bgmName, track.fadeStart)) currentBgmName = track.bgmName;
}

void SoundService::Stop(std::string_view pattern, float seconds) {
  soundManager->StopBgm(pattern, seconds);
  // With the name kept, the stopped track would still count as playing, and a new request for it
  // would start nothing.
  currentBgmName.clear();
}

Ref<SoundEffect> SoundService::GetAudioPlayer(int channel) const {
  // Channels run from 0 to 18; -1 or 19, which is EndOfChannels, gets no player instead of reading
  // outside the array.
  return channel >= COMMON && channel < EndOfChannels ? AudioPlayers[channel] : nullptr;
}

void SoundService::PlayEffect(std::string path, int channel, Callback<void()> onComplete) const {
  if (const Ref<SoundEffect> player = GetAudioPlayer(channel))
    player->PlayAsync(std::move(path), soundManager->getSeVolume(), std::move(onComplete));
}

void SoundService::PlaySe(std::string_view key, int channel, Callback<void()> onComplete) {
  PlayEffect(Format("SystemSE/{0}.wav", key), channel, std::move(onComplete));
}

void SoundService::PlaySound(std::string_view key, int channel, Callback<void()> onComplete) {
  PlayEffect(Format("Sound/{0}.wav", key), channel, std::move(onComplete));
}

void SoundService::PlaySystemSe_forCode(SystemSoundNames::SysSeNames code, int channel) {
  // A negative code turns into a huge index here, so one comparison turns away both ends: 3 is the
  // last that sounds, 4 and -1 play nothing.
  const auto index = static_cast<std::size_t>(code);
  if (index < std::size(kButtonSounds)) PlaySe(kButtonSounds[index], channel);
}

void SoundService::LoadAndPlay_ScenarioSE(std::string_view key) {
  PlayEffect(Format("ScenarioSE/{0}.wav", key), VOICE_02);
}

void SoundService::LoadAndPlay_Voice(std::int64_t cardId, std::string_view key) {
  if (cardId <= 0 || key.empty()) return;
  // A player without voices need not load them.
  if (SaveDataService::Instance()->GetValue(SaveDataKeys::VoiceVolume).As<float>() == 0) return;
  AudioPlayers[VOICE_01]->PlayAsync(Format("Voice/{0}/{1}.ogg", CardHelper::ConvertGeneration1(cardId), key),
                                    soundManager->getVoiceVolume());
}

void SoundService::LoadAndPlay_Voice(std::int64_t cardId, std::int64_t key) {
  LoadAndPlay_Voice(cardId, Format("_{0}", key));
}

void SoundService::LoadAndPlay_Voice(std::int64_t cardId, const std::vector<std::int64_t>& keys) {
  if (!keys.empty()) LoadAndPlay_Voice(cardId, Random::OneOf(keys));
}

bool SoundService::IsFinishPlayingSoundEffect(int channel) const {
  const Ref<SoundEffect> player = GetAudioPlayer(channel);
  // No player counts as finished: a wait on a wrong channel ends at once, and the two stop methods
  // below do not index the array with it.
  return !player || !player->IsPlaying();
}

Step SoundService::WaitFinishPlayingSoundEffect(int channel) {
  const LoadingLightCover cover;
  co_await Until([=, this] { return IsFinishPlayingSoundEffect(channel) || ui::Pointer::WentDown(); });
}

void SoundService::StopSound(int channel) {
  if (!IsFinishPlayingSoundEffect(channel)) AudioPlayers[channel]->Stop();
}

void SoundService::StopSoundWhileFading(int channel, float requiredSeconds) {
  if (!IsFinishPlayingSoundEffect(channel)) AudioPlayers[channel]->FadeOut(requiredSeconds);
}

void SoundService::UpdateSettings() {
  const SaveDataService& settings = *SaveDataService::Instance();
  // Exactly 1 switches the sound on; any other value switches it off.
  soundManager->setSoundSwitch(settings.GetValue(SaveDataKeys::EnableSound).As<int>() == 1);
  soundManager->setMasterVolumeBgm(settings.GetValue(SaveDataKeys::BgmVolume).As<float>());
  soundManager->setMasterVolumeSe(settings.GetValue(SaveDataKeys::SeVolume).As<float>());
  soundManager->setMasterVolumeVoice(settings.GetValue(SaveDataKeys::VoiceVolume).As<float>());
}

}  // namespace Korvath
