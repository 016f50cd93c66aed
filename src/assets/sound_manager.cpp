/*
 * Keeps the registered music tracks by key and plays one of them on a single audio source,
 * repeating the part between its loop points. A track has to be registered before PlayBgm can find
 * it. One step handle serves both fades, so a new fade, a new track or a stop first ends the fade
 * that runs.
 */
#include "assets/sound_manager.h"

#include "core/json.h"
#include "platform/system/audio.h"
#include "platform/text.h"

namespace Korvath {

namespace {

// Loop points are written at one rate, tracks are played at another.
constexpr float DEFAULT_SAMPLE_RATE = 48000, SAMPLE_RATE = 44100;
constexpr const char* kLoopFile = "Common/Etc/BgmSetting.json";

// In single precision, as the points were measured.
int ToPlayedSample(int position) {
  // Position 48000 is one second in: 3900 is taken away, which leaves 44100.
  const float seconds = static_cast<float>(position) / DEFAULT_SAMPLE_RATE;
  return position - static_cast<int>(std::ceil(seconds * (DEFAULT_SAMPLE_RATE - SAMPLE_RATE)));
}

}  // namespace

std::optional<SoundManager::BGMSettings> SoundManager::FindLoop(const std::string& key) {
  static const std::map<std::string_view, BGMSettings> BGMSettingList = {
      {"bgm_001", {0, 109486, 6004656}},  {"bgm_002", {0, 1129873, 6409871}},
      {"bgm_003", {0, 548214, 6020214}},  {"bgm_004", {0, 417007, 6989314}},
      {"bgm_005", {0, 1690502, 7400114}}, {"bgm_006", {0, 68095, 5535033}},
      {"bgm_007", {0, 340228, 6640902}},  {"bgm_008", {0, 146176, 7264666}},
      {"bgm_009", {0, 83840, 6336472}},   {"bgm_010", {0, 507685, 6984549}},
      {"bgm_011", {0, 157473, 6939622}},  {"bgm_012", {0, 695837, 5767141}},
      {"bgm_013", {0, 595564, 6355564}},  {"bgm_014", {0, 2839, 6335015}},
      {"bgm_015", {0, 0, 5530067}},       {"bgm_016", {0, 0, 6144001}},
  };
  // The table goes before the file, so an entry in the file for one of these keys has no effect.
  // For other keys the first row with the name counts.
  if (const auto row = BGMSettingList.find(key); row != BGMSettingList.end()) return row->second;

  const AssetPtr<std::string> file = AssetBundleService::LoadAsset<std::string>(kLoopFile);
  if (!file) return std::nullopt;
  for (const JsonObject& row : Json::Deserialize(*file)["setting"].Collection()) {
    if (row["name"].ToString() != key) continue;
    return BGMSettings{row["start"].As<int>(), row["goto"].As<int>(), row["turning"].As<int>()};
  }
  return std::nullopt;
}

std::string SoundManager::GetBgmPath(std::string_view bgmName) {
  return platform::Format("Bgm/{0}/{0}.wav", bgmName);
}

void SoundManager::RegisterBgm(const std::string& key, ClipPtr clip) {
  tracks.try_emplace(key, std::move(clip));
}

bool SoundManager::PlayBgm(const std::string& key, float fadeinStartPoint) {
  const auto track = tracks.find(key);
  if (track == tracks.end()) return false;
  const ClipPtr& clip = track->second;
  const BGMSettings loop = FindLoop(key).value_or(BGMSettings{});  // without points the whole track repeats
  // At 0, at 1 and outside them there is no fade, and the track begins at its start point.
  const bool fades = fadeinStartPoint > 0 && fadeinStartPoint < 1;

  // Has to come first: a fade still running would go on changing the volume of the new track, or
  // stop it.
  fade.Stop();
  BgmSource->Stop();
  BgmSource->SetClip(clip);
  BgmSource->SetLooping(true);
  BgmSource->SetLoopRegion(ToPlayedSample(loop.GOTO), ToPlayedSample(loop.TURNING));
  BgmSource->SetPosition(
      fades ? static_cast<int>(std::ceil(fadeinStartPoint * static_cast<float>(clip->SampleCount())))
            : loop.START);
  BgmSource->SetVolume(fades ? 0 : BgmVolume());
  BgmSource->Play();
  if (fades) fade = StartStep(FadeIn());
  return true;
}

void SoundManager::StopBgm(std::string_view pattern, float seconds) {
  fade.Stop();
  if (pattern == "fade" && seconds >= 1) {
    fade = StartStep(FadeOut(seconds));
  } else {
    BgmSource->Stop();
  }
}

void SoundManager::UnloadUnusedAll() {
  std::erase_if(tracks, [this](const auto& track) {
    // The present track is the one whose clip the source holds, whether or not it can be heard.
    if (track.second == BgmSource->GetClip()) return false;
    AssetBundleService::UnloadAsset(AssetBundleService::GetAssetBundleName(GetBgmPath(track.first)));
    return true;
  });
}

void SoundManager::setSoundSwitch(bool on) {
  if (on == isOn) return;
  isOn = on;
  BgmSource->SetVolume(BgmVolume());
}

void SoundManager::setMasterVolumeBgm(float volume) {
  masterVolume_BGM = std::clamp(volume, 0.0f, 1.0f);
  if (isOn) BgmSource->SetVolume(masterVolume_BGM);
}

// Both fades count frames, not time.
Step SoundManager::FadeIn() {
  for (float volume = 0; volume < masterVolume_BGM;) {
    co_await NextFrame();
    // With a fixed step of 1/60 full volume takes 180 frames. The master volume is read anew each
    // frame, so changing it moves the goal.
    volume = std::min(volume + Clock::FixedStep() / 3, masterVolume_BGM);
    if (isOn) BgmSource->SetVolume(volume);
  }
}

Step SoundManager::FadeOut(float seconds) {
  for (float volume = BgmSource->Volume(); volume > 0;) {
    co_await NextFrame();
    // StopBgm lets only a second or more through, so this never divides by zero. The count goes on
    // while sound is off, and the track still stops at the end.
    volume -= Clock::FixedStep() / seconds;
    if (isOn) BgmSource->SetVolume(volume);
  }
  BgmSource->Stop();
}

}  // namespace Korvath
