#include <gmock/gmock.h>

#include "assets/sound_service.h"
#include "core/save_data_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using platform::audio::kRenderRate;
using testing::ElementsAre;
using testing::IsEmpty;

ClipPtr MakeClip(int count, int (*sample)(int)) {
  std::string wav;
  const auto put = [&wav](std::uint32_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) wav += static_cast<char>(value >> (8 * i));
  };
  wav = "RIFF";
  put(36 + count * 2, 4);
  wav += "WAVEfmt ";
  for (const std::uint32_t value : {16, 0x10001, kRenderRate, kRenderRate * 2, 0x100002}) put(value, 4);
  wav += "data";
  put(count * 2, 4);
  for (int i = 0; i < count; ++i) put(sample(i), 2);
  return platform::audio::Clip::Decode("clip", wav);
}

// Says which sample it is, so that what is heard tells where the music stands.
int Number(int sample) {
  return sample % 30000 + 1;
}
constexpr int kLoud = 16384;
ClipPtr Tone(float seconds) {
  return MakeClip(static_cast<int>(seconds * kRenderRate), [](int) { return kLoud; });
}

StepOf<ClipPtr> Later(float seconds, ClipPtr clip) {
  if (seconds > 0) co_await Seconds(seconds);
  co_return clip;
}

struct FakeLoader : SoundLoader {
  std::map<std::string, ClipPtr> sounds;
  std::map<std::string, float> delays;
  JsonObject loops;
  std::vector<std::string> asked, released;

  StepOf<ClipPtr> Load(std::string path) override {
    asked.push_back(path);
    return Later(delays[path], sounds[path]);
  }
  JsonObject ReadText(const std::string&) override { return loops; }
  void Release(const std::string& path) override { released.push_back(path); }
};

class SoundTest : public Client {
 protected:
  SoundTest() {
    platform::audio::UseNoDevice();
    for (const auto key : {SaveDataKeys::BgmVolume, SaveDataKeys::SeVolume, SaveDataKeys::VoiceVolume})
      Set(key, 1.0f);
  }
  ~SoundTest() override { SoundLoader::UseUsual(); }

  void Set(std::string_view key, JsonObject value) {
    settings.SetValue(key, std::move(value));
    sound.UpdateSettings();
  }
  void AddTrack(const std::string& name, ClipPtr clip) {
    loader.sounds[SoundManager::GetBgmPath(name)] = std::move(clip);
  }
  std::string Playing() const {
    const ClipPtr clip = music.IsPlaying() ? music.GetClip() : nullptr;
    for (const auto& [path, sound] : loader.sounds) {
      if (clip && sound == clip) return path;
    }
    return "";
  }
  static std::vector<int> Hear(int count) {
    std::vector<int> heard;
    const std::vector<float> samples = platform::audio::Render(count);
    for (int i = 0; i < count; ++i) heard.push_back(static_cast<int>(std::lrint(samples[2 * i] * 32768)));
    return heard;
  }
  // How loud it is, in parts of a tone. A change is smoothed over some samples.
  static double Loudness() { return Hear(2000).back() / static_cast<double>(kLoud); }

  FakeLoader& loader = SoundLoader::Use<FakeLoader>();
  SaveDataService& settings = *SaveDataService::Instance();
  SoundService& sound = *SoundService::Instance();
  platform::AudioSource& music = *sound.Get<platform::AudioSource>();
};

TEST_F(SoundTest, MusicRepeatsBetweenItsLoopPointsToTheSample) {
  loader.loops =
      Json::Deserialize(R"({"setting":[{"name":"bgm_100","start":"7","goto":480,"turning":4800}]})");
  constexpr int kLength = 5'600'000;
  const ClipPtr clip = MakeClip(kLength, Number);
  struct Case {
    const char* name;
    int from, to;
  };
  for (const auto& [name, from, to] : {Case{"bgm_001", 100590, 5516777}, Case{"bgm_100", 441, 4410},
                                       Case{"bgm_without_points", 0, kLength}}) {
    AddTrack(name, clip);
    sound.Play(name);
    Wait(0.1);
    EXPECT_TRUE(music.IsPlaying());
    music.SetPosition(to - 3);
    EXPECT_THAT(Hear(6), ElementsAre(Number(to - 3), Number(to - 2), Number(to - 1), Number(from),
                                     Number(from + 1), Number(from + 2)))
        << name;
    sound.Stop();
  }
}

TEST_F(SoundTest, TheTrackAskedForLastPlays) {
  AddTrack("bgm_001", Tone(9));
  AddTrack("bgm_002", Tone(9));
  AddTrack("bgm_007", Tone(9));
  sound.Play(BgmKeys::MainTheme);
  sound.Play(BgmKeys::Map);
  Wait(0.1);
  EXPECT_EQ(Playing(), "Bgm/bgm_007/bgm_007.wav");
  EXPECT_THAT(loader.asked, ElementsAre("Bgm/bgm_007/bgm_007.wav"));

  loader.delays["Bgm/bgm_001/bgm_001.wav"] = 1;
  sound.Play(BgmKeys::MainTheme);
  Wait(0.5);
  sound.Play(BgmKeys::Gacha);
  Wait(1);
  EXPECT_EQ(Playing(), "Bgm/bgm_002/bgm_002.wav") << "a slow track came late";

  sound.Play("bgm_that_is_missing");
  Wait(0.1);
  EXPECT_EQ(Playing(), "Bgm/bgm_002/bgm_002.wav");
  loader.asked.clear();
  sound.Play(BgmKeys::Gacha);
  Wait(0.1);
  EXPECT_THAT(loader.asked, IsEmpty()) << "plays already";
  sound.UnloadUnusedAll();
  EXPECT_THAT(loader.released, ElementsAre("Bgm/bgm_007/bgm_007.wav"));
  sound.Stop();
  EXPECT_EQ(Playing(), "");
  sound.Play(BgmKeys::Gacha);
  Wait(0.1);
  EXPECT_EQ(Playing(), "Bgm/bgm_002/bgm_002.wav");
}

TEST_F(SoundTest, MusicFadesInAndOutByFrames) {
  AddTrack("bgm_001", MakeClip(1'000'001, [](int) { return kLoud; }));
  Set(SaveDataKeys::BgmVolume, 0.5f);
  sound.Play(BgmKeys::MainTheme, 0.5f);
  while (!music.IsPlaying()) NextFrame();
  EXPECT_NEAR(music.Position(), 500'001, kRenderRate / 15);
  EXPECT_LT(Loudness(), 0.02);
  Wait(74.0 / 30);
  EXPECT_NEAR(Loudness(), 0.5, 0.01);

  sound.Stop("fade", 3);
  Wait(1);
  EXPECT_NEAR(Loudness(), 0.3, 0.01);
  Wait(2);
  EXPECT_FALSE(music.IsPlaying());

  for (const auto& [pattern, seconds] : {std::pair{"fade", 0.5f}, {"Fade", 3.0f}, {"", 1.0f}}) {
    sound.Play(BgmKeys::MainTheme);
    Wait(0.1);
    EXPECT_NEAR(Loudness(), 0.5, 0.01);
    sound.Stop(pattern, seconds);
    EXPECT_FALSE(music.IsPlaying()) << pattern;
  }
}

TEST_F(SoundTest, SwitchAndVolumesAreHeard) {
  AddTrack("bgm_001", Tone(9));
  sound.Play(BgmKeys::MainTheme);
  Wait(0.1);
  struct Case {
    std::string_view key;
    JsonObject value;
    double loudness;
  };
  const Case cases[] = {
      {SaveDataKeys::BgmVolume, 0.25f, 0.25}, {SaveDataKeys::BgmVolume, 1.7f, 1},
      {SaveDataKeys::BgmVolume, -1, 0},       {SaveDataKeys::BgmVolume, "0.5", 0.5},
      {SaveDataKeys::EnableSound, 2, 0},      {SaveDataKeys::EnableSound, 1, 0.5},
  };
  for (const Case& one : cases) {
    Set(one.key, one.value);
    EXPECT_NEAR(Loudness(), one.loudness, 0.001) << one.key << one.value.ToString();
  }
  sound.Stop();

  // An effect and a voice have volumes of their own, and sound together.
  Set(SaveDataKeys::SeVolume, 0.25f);
  Set(SaveDataKeys::VoiceVolume, 0.5f);
  loader.sounds["SystemSE/_10170001.wav"] = loader.sounds["Voice/10015001/_3.ogg"] = Tone(9);
  sound.PlaySystemSe_forCode(SystemSoundNames::SysSeNames::BUTTON_CANCEL);
  EXPECT_NEAR(Loudness(), 0.25, 0.001);
  sound.LoadAndPlay_Voice(10035001, 3);
  EXPECT_NEAR(Loudness(), 0.75, 0.001);
  sound.StopVoice(SoundService::VOICE_01);
  EXPECT_NEAR(Loudness(), 0.25, 0.001);

  loader.asked.clear();
  Set(SaveDataKeys::VoiceVolume, 0);
  sound.LoadAndPlay_Voice(10035001, 3);
  sound.LoadAndPlay_Voice(0, 3);
  EXPECT_THAT(loader.asked, IsEmpty());
}

TEST_F(SoundTest, AChannelPlaysOneSoundAndTellsWhenItHasEnded) {
  loader.sounds["SystemSE/long.wav"] = Tone(2);
  loader.sounds["Sound/short.wav"] = Tone(1);
  loader.delays["Sound/short.wav"] = 0.5;
  std::string ended;
  const auto say = [&](const char* what) {
    return Callback<void()>(&sound, [&ended, what] { ended += what; });
  };
  sound.PlaySe("long", 0, say("replaced "));
  Wait(0.1);
  sound.PlaySound("short", 0, say("short "));
  EXPECT_EQ(Loudness(), 0);
  EXPECT_FALSE(sound.IsFinishPlayingSoundEffect(0));
  Wait(1.4);
  EXPECT_EQ(ended, "");
  Wait(0.2);
  EXPECT_EQ(ended, "short ");
  EXPECT_TRUE(sound.IsFinishPlayingSoundEffect(0));

  // A completion may start the next sound on its own channel.
  sound.PlaySe("missing", 0, {&sound, [&] { sound.PlaySe("long", 0, say("next ")); }});
  Wait(0.2);
  EXPECT_EQ(Loudness(), 1);
  sound.StopSe(0);
  EXPECT_EQ(Loudness(), 0);
  sound.PlaySound("short", 0, say("stopped "));
  sound.StopSe(0);
  Wait(3);
  EXPECT_EQ(Loudness(), 0);
  EXPECT_EQ(ended, "short ");

  for (const int channel : {-1, 19, 1000}) {
    sound.PlaySe("long", channel);
    sound.StopSoundWhileFading(channel, 1);
    EXPECT_TRUE(sound.IsFinishPlayingSoundEffect(channel));
  }
}

TEST_F(SoundTest, AFadingChannelDiesAwayUnlessANewSoundBegins) {
  loader.sounds["ScenarioSE/wind.wav"] = Tone(20);
  sound.LoadAndPlay_ScenarioSE("wind");
  sound.StopSoundWhileFading(SoundService::VOICE_02, 2);
  Wait(2);
  EXPECT_NEAR(Loudness(), std::exp(-1), 0.01);
  Wait(7);
  EXPECT_FALSE(sound.IsFinishPlayingSoundEffect(SoundService::VOICE_02));
  Wait(0.3);
  EXPECT_TRUE(sound.IsFinishPlayingSoundEffect(SoundService::VOICE_02));

  sound.LoadAndPlay_ScenarioSE("wind");
  sound.StopSoundWhileFading(SoundService::VOICE_02, 2);
  Wait(1);
  sound.LoadAndPlay_ScenarioSE("wind");
  Wait(12);
  EXPECT_EQ(Loudness(), 1);
}

TEST_F(SoundTest, ATouchEndsTheWaitForASoundNotTheSound) {
  loader.sounds["SystemSE/long.wav"] = Tone(9);
  sound.PlaySe("long");
  const StepHandle wait = Start(sound.WaitFinishPlayingSoundEffect(SoundService::COMMON));
  Wait(1);
  EXPECT_TRUE(wait.IsRunning());
  TapAt({100, 100});
  EXPECT_FALSE(wait.IsRunning());
  EXPECT_EQ(Loudness(), 1);
  sound.StopSe(SoundService::COMMON);
  EXPECT_FALSE(Start(sound.WaitFinishPlayingSoundEffect(SoundService::COMMON)).IsRunning());
}

}  // namespace
}  // namespace Korvath
