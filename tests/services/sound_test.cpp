#include <gmock/gmock.h>

#include <cstring>

#include "core/config_service.h"
#include "platform/system/audio.h"
#include "platform/system/bundle.h"
#include "platform/system/files.h"
#include "platform/text.h"
#include "sandbox/local_transport.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using platform::audio::kRenderRate;
using testing::ElementsAre;
using testing::IsEmpty;

std::string MakeWav(int count, int (*sample)(int)) {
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
  return wav;
}

// Says which sample it is, so that what is heard tells where the music stands.
int Number(int sample) {
  return sample % 30000 + 1;
}
constexpr int kLoud = 16384;
std::string Tone(float seconds) {
  return MakeWav(static_cast<int>(seconds * kRenderRate), [](int) { return kLoud; });
}

class SoundTest : public Client {
 protected:
  SoundTest() {
    platform::audio::UseNoDevice();
    ConfigService::Instance().SetupUri("http://game", "http://game/bundle", "", "");
    for (const auto key : {SaveDataKeys::BgmVolume, SaveDataKeys::SeVolume, SaveDataKeys::VoiceVolume})
      Set(key, 1.0f);
  }

  void Set(std::string_view key, JsonObject value) {
    settings.SetValue(key, std::move(value));
    sound.UpdateSettings();
  }
  // Each asset lies in a bundle of its own.
  void Offer(const std::map<std::string, std::string>& assets) {
    AssetBundleManager::AssetIndex index;
    for (const auto& [path, content] : assets) {
      const std::string name = "bundle" + std::to_string(index.List.size());
      const std::string full = "Assets/Bundles/" + path;
      const auto kind = path.ends_with("json") ? platform::AssetKind::Text : platform::AssetKind::Sound;
      const std::string file = platform::BuildBundle({{full, {kind, content}}});
      const std::string version = platform::ToText(platform::HashOf(file));
      index.List.push_back({name, name, version, {full}, {}});
      ASSERT_TRUE(platform::files::Replace(bundles / (name + "_" + version), file));
    }
    const std::string file = AssetBundleManager::AssetIndex::ConvertToByte(index, true).value();
    ASSERT_TRUE(platform::files::Replace(bundles / "index", file));
    Await(AssetBundleService::GetIndex("index"));
  }
  void Load(const std::string& path) {
    Await(AssetBundleService::LoadAssetBundleAsync(AssetBundleService::GetAssetBundleName(path)));
  }
  void Await(Step step) {
    const StepHandle running = Start(std::move(step));
    WaitUntil([&] { return !running.IsRunning(); });
  }
  static std::string Track(int number) { return platform::Format("Bgm/bgm_{0:D3}/bgm_{0:D3}.wav", number); }
  std::string Playing() const {
    return music.IsPlaying() ? music.GetClip()->name.substr(std::strlen("Assets/Bundles/")) : "";
  }

  static std::vector<int> Hear(int count) {
    std::vector<int> heard;
    const std::vector<float> samples = platform::audio::Render(count);
    for (int i = 0; i < count; ++i) heard.push_back(static_cast<int>(std::lrint(samples[2 * i] * 32768)));
    return heard;
  }
  // How loud it is, in parts of a tone. A change is smoothed over some samples.
  static double Loudness() { return Hear(2000).back() / static_cast<double>(kLoud); }

  test::TemporaryFolder bundles;
  sandbox::GameServer& assetServer =
      platform::Transport::Use<sandbox::LocalTransport>(
          sandbox::GameServer::Folders{.answers = "", .bundles = bundles.Path()})
          .server;
  SaveDataService& settings = *SaveDataService::Instance();
  SoundService& sound = *SoundService::Instance();
  platform::AudioSource& music = *sound.Get<platform::AudioSource>();
};

TEST_F(SoundTest, MusicRepeatsBetweenItsLoopPointsToTheSample) {
  constexpr int kLength = 5'600'000;
  const std::string numbers = MakeWav(kLength, Number);
  Offer({{Track(1), numbers},
         {Track(100), numbers},
         {Track(200), numbers},
         {"Common/Etc/BgmSetting.json",
          R"({"setting":[{"name":"bgm_100","start":"7","goto":480,"turning":4800}]})"}});
  Load("Common/Etc/BgmSetting.json");
  struct Case {
    const char* name;
    int from, to;
  };
  for (const auto& [name, from, to] :
       {Case{"bgm_001", 100590, 5516777}, Case{"bgm_100", 441, 4410}, Case{"bgm_200", 0, kLength}}) {
    sound.Play(name);
    WaitUntil([&] { return music.IsPlaying(); });
    music.SetPosition(to - 3);
    EXPECT_THAT(Hear(6), ElementsAre(Number(to - 3), Number(to - 2), Number(to - 1), Number(from),
                                     Number(from + 1), Number(from + 2)))
        << name;
    sound.Stop();
  }
}

TEST_F(SoundTest, TheTrackAskedForLastPlays) {
  Offer({{Track(1), Tone(9)}, {Track(2), Tone(9)}, {Track(7), Tone(9)}});
  sound.Play(BgmKeys::MainTheme);
  sound.Play(BgmKeys::Map);
  Wait(0.3);
  EXPECT_EQ(Playing(), Track(7));
  EXPECT_FALSE(AssetBundleService::LoadAsset<platform::audio::Clip>(Track(1))) << "never wanted in the end";

  // At first another track plays, then the one that the player comes back to.
  for (const char* fault : {"a slow track came late", "the player was back before the other track came"}) {
    assetServer.delay = 1;
    sound.Play(BgmKeys::MainTheme);
    Wait(0.5);
    assetServer.delay = 0;
    sound.Play(BgmKeys::Gacha);
    Wait(1);
    EXPECT_EQ(Playing(), Track(2)) << fault;
  }

  sound.Play("bgm_that_is_missing");
  Wait(0.3);
  EXPECT_EQ(Playing(), Track(2));
  const int position = music.Position();
  sound.Play(BgmKeys::Gacha);
  Wait(0.3);
  EXPECT_GT(music.Position(), position) << "it plays already";

  sound.UnloadUnusedAll();
  EXPECT_FALSE(AssetBundleService::LoadAsset<platform::audio::Clip>(Track(7)));
  EXPECT_TRUE(AssetBundleService::LoadAsset<platform::audio::Clip>(Track(2)));
  sound.Stop();
  EXPECT_EQ(Playing(), "");
  sound.Play(BgmKeys::Gacha);
  Wait(0.3);
  EXPECT_EQ(Playing(), Track(2));
}

TEST_F(SoundTest, MusicFadesInAndOutByFrames) {
  Offer({{Track(1), MakeWav(1'000'001, [](int) { return kLoud; })}});
  Set(SaveDataKeys::BgmVolume, 0.5f);
  sound.Play(BgmKeys::MainTheme, 0.5f);
  WaitUntil([&] { return music.IsPlaying(); });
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
    Wait(0.3);
    EXPECT_NEAR(Loudness(), 0.5, 0.01);
    sound.Stop(pattern, seconds);
    EXPECT_FALSE(music.IsPlaying()) << pattern;
  }
}

TEST_F(SoundTest, SwitchAndVolumesAreHeard) {
  Offer({{Track(1), Tone(9)}, {"SystemSE/_10170001.wav", Tone(9)}, {"Voice/10015001/_3.ogg", Tone(9)}});
  sound.Play(BgmKeys::MainTheme);
  WaitUntil([&] { return music.IsPlaying(); });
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
  sound.PlaySystemSe_forCode(SystemSoundNames::SysSeNames::BUTTON_CANCEL);
  Wait(0.3);
  EXPECT_NEAR(Loudness(), 0.25, 0.001);
  sound.LoadAndPlay_Voice(10035001, 3);
  Wait(0.3);
  EXPECT_NEAR(Loudness(), 0.75, 0.001);
  sound.StopVoice(SoundService::VOICE_01);
  EXPECT_NEAR(Loudness(), 0.25, 0.001);

  Set(SaveDataKeys::VoiceVolume, 0);
  sound.LoadAndPlay_Voice(10035001, 3);
  EXPECT_TRUE(sound.IsFinishPlayingSoundEffect(SoundService::VOICE_01)) << "no need to load it";
}

TEST_F(SoundTest, AChannelPlaysOneSoundAndTellsWhenItHasEnded) {
  Offer({{"SystemSE/long.wav", Tone(2)}, {"Sound/short.wav", Tone(1)}});
  std::string ended;
  const auto say = [&](const char* what) {
    return Callback<void()>(&sound, [&ended, what] { ended += what; });
  };
  Load("SystemSE/long.wav");
  sound.PlaySe("long", 0, say("replaced "));
  EXPECT_EQ(Loudness(), 1);
  assetServer.delay = 0.5;
  sound.PlaySound("short", 0, say("short "));
  EXPECT_NEAR(Loudness(), 0, 0.001) << "it fades";
  EXPECT_FALSE(sound.IsFinishPlayingSoundEffect(0));
  Wait(1.4);
  EXPECT_EQ(ended, "");
  Wait(0.4);
  EXPECT_EQ(ended, "short ");
  EXPECT_TRUE(sound.IsFinishPlayingSoundEffect(0));

  // A completion may start the next sound on its own channel.
  sound.PlaySe("missing", 0, {&sound, [&] { sound.PlaySe("long", 0, say("next ")); }});
  Wait(0.2);
  EXPECT_EQ(Loudness(), 1);
  sound.StopSe(0);
  EXPECT_NEAR(Loudness(), 0, 0.001);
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
  Offer({{"ScenarioSE/wind.wav", Tone(20)}});
  Load("ScenarioSE/wind.wav");
  ASSERT_TRUE(AssetBundleService::LoadAsset<platform::audio::Clip>("ScenarioSE/wind.wav"));  // is decoded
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
  Offer({{"SystemSE/long.wav", Tone(9)}});
  Load("SystemSE/long.wav");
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
