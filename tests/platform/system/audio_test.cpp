#include "platform/system/audio.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <numeric>
#include <thread>

#include "platform/objects/frame.h"
#include "platform/system/clock.h"
#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace platform::audio {
namespace {

void Put(std::string& to, std::uint32_t value, int bytes) {
  for (int i = 0; i < bytes; ++i) to += static_cast<char>(value >> (8 * i));
}

// Every sample says which one it is, so that what is heard tells where the source stands.
std::string Wav(int count, int channels = 2, int rate = kRenderRate) {
  std::string data;
  for (int i = 0; i < count * channels; ++i) Put(data, i / channels + 1, 2);
  std::string wav = "RIFF";
  Put(wav, 36 + data.size(), 4);
  wav += "WAVEfmt ";
  Put(wav, 16, 4);
  Put(wav, 1, 2);
  Put(wav, channels, 2);
  Put(wav, rate, 4);
  Put(wav, rate * channels * 2, 4);
  Put(wav, channels * 2, 2);
  Put(wav, 16, 2);
  wav += "data";
  Put(wav, data.size(), 4);
  return wav + data;
}

std::vector<int> Hear(int count) {
  std::vector<int> heard;
  const std::vector<float> samples = Render(count);
  for (int i = 0; i < count; ++i) heard.push_back(std::lrint(samples[2 * i] * 32768));
  return heard;
}

// What the source would say at `from`, and so on.
std::vector<int> Count(int from, int count) {
  std::vector<int> expected(count);
  std::iota(expected.begin(), expected.end(), from + 1);
  return expected;
}

class Audio : public testing::Test {
 protected:
  Audio() { UseNoDevice(); }
  void SetUp() override { source.SetClip(Clip::Decode("count", Wav(3000))); }
  Source source;
};

TEST_F(Audio, LoopsItsRegionWithoutAGap) {
  source.SetLooping(true);
  source.SetLoopRegion(500, 1500);
  source.Play();
  EXPECT_EQ(Hear(1500), Count(0, 1500));
  EXPECT_EQ(Hear(1000), Count(500, 1000));
  EXPECT_EQ(Hear(400), Count(500, 400));
  source.SetPosition(2000);  // behind the region
  EXPECT_EQ(source.Position(), 500);
  EXPECT_EQ(Hear(400), Count(500, 400));
  source.SetLooping(false);
  EXPECT_EQ(Hear(2100), Count(900, 2100));
  Render(1);
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Audio, PositionCountsSamplesOfTheClipAndActsAtOnce) {
  source.SetPosition(700);
  source.Play();
  EXPECT_EQ(source.Position(), 700);
  Render(200);  // what begins in the middle is faded in
  EXPECT_EQ(Hear(100), Count(900, 100));
  source.SetPosition(2000);
  EXPECT_EQ(Hear(100), Count(2000, 100));
  source.Pause();
  Render(200);  // and faded out
  EXPECT_EQ(Hear(100), std::vector<int>(100));
  EXPECT_EQ(source.Position(), 2100);
  source.Play();
  Render(200);
  EXPECT_EQ(Hear(100), Count(2300, 100));
  source.Stop();
  EXPECT_EQ(source.Position(), 0);

  source.SetClip(Clip::Decode("slow", Wav(3000, 1, kRenderRate / 2)));
  source.Play();
  Render(1000);
  EXPECT_EQ(source.Position(), 500);
}

TEST_F(Audio, EndsWithTheFramesWhereThereIsNoDevice) {
  VirtualTime time;
  Clock::Use(&time);
  Clock::SetTimeScale(4);
  source.SetClip(Clip::Decode("second", Wav(kRenderRate)));
  source.SetLooping(true);
  source.PlayOnce();
  int frames = 0;
  for (; source.IsPlaying() && frames < 100; ++frames) {
    time.Advance(1.0 / 60);
    Frame::Run();
  }
  EXPECT_NEAR(frames, 61, 1);
  Clock::Use(nullptr);
}

TEST_F(Audio, FallsSilentWithItsObject) {
  Object& object = Object::Make("speaker");
  AudioSource& speaker = object.Add<AudioSource>();
  speaker.SetClip(source.GetClip());
  speaker.Play();
  EXPECT_EQ(Hear(10), Count(0, 10));
  object.Destroy();
  EXPECT_NE(Hear(1), Count(11, 1)) << "it fades";
  Render(200);
  EXPECT_EQ(Hear(10), std::vector<int>(10));
  Frame::Run();
}

TEST_F(Audio, AnotherClipEndsTheOldOneAndTheSameGoesOn) {
  source.Play();
  source.SetClip(source.GetClip());
  EXPECT_TRUE(source.IsPlaying());
  source.SetClip(Clip::Decode("other", Wav(10)));
  EXPECT_FALSE(source.IsPlaying());
  source.SetClip(nullptr);
  source.Play();
  EXPECT_FALSE(source.IsPlaying());
}

TEST_F(Audio, VolumeStaysBetweenSilentAndFull) {
  const std::pair<float, float> cases[] = {{1.7f, 1}, {-1, 0}, {NAN, 0}, {0.5f, 0.5f}};
  source.Play();
  for (const auto& [given, kept] : cases) {
    source.SetVolume(given);
    EXPECT_EQ(source.Volume(), kept);
    Render(200);  // a change is smoothed over some samples
    EXPECT_NEAR(Render(1)[0] * 32768, source.Position() * kept, 1) << given;
  }
}

// The library's device that writes into a file is lost when the disk is full.
TEST(AudioDevice, MusicGoesOnWhereItWasLostAndFoundAgain) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // only a fresh process opens a device
  const test::TemporaryFolder folder;
  const std::string device = folder / "device";
  std::filesystem::create_symlink("/dev/full", device);
  std::ofstream(folder / "settings") << "drivers=wave\n[wave]\nfile=" << device << "\n";
  setenv("ALSOFT_CONF", (folder / "settings").c_str(), 1);
  const auto play = [&] {
    VirtualTime time;
    Clock::Use(&time);
    const auto pass = [&](double seconds) {
      time.Advance(seconds);
      Frame::Run();
      std::this_thread::sleep_for(std::chrono::milliseconds(10));  // the device has a thread of its own
    };
    Source music, knock;
    for (Source* source : {&music, &knock}) source->SetClip(Clip::Decode("second", Wav(kRenderRate)));
    music.SetLooping(true);
    music.Play();
    knock.Play();
    while (music.IsPlaying()) pass(0);
    std::filesystem::remove(device);
    pass(3);
    const auto isWritten = [&] { return files::Read(device).value_or("").size() > 0; };
    for (int frames = 0; frames < 500 && !isWritten(); ++frames) pass(0);
    const bool isHeard = isWritten() && music.IsPlaying() && !knock.IsPlaying();
    std::filesystem::remove_all(folder.Path());
    std::_Exit(isHeard ? 0 : 1);
  };
  EXPECT_EXIT(play(), testing::ExitedWithCode(0), "");
  unsetenv("ALSOFT_CONF");
}

TEST(AudioClip, ReadsWavAndOggAndNothingElse) {
  const auto wav = Clip::Decode("bgm_001", Wav(441, 1, 22050));
  ASSERT_TRUE(wav);
  EXPECT_EQ(wav->name, "bgm_001");
  EXPECT_EQ(wav->SampleCount(), 441);
  EXPECT_EQ(wav->Rate(), 22050);
  EXPECT_DOUBLE_EQ(wav->Seconds(), 0.02);

  std::ifstream file(SOURCE_DIR "/tests/platform/data/tone.ogg", std::ios::binary);
  const std::string data(std::istreambuf_iterator<char>(file), {});
  const auto ogg = Clip::Decode("tone", data);
  ASSERT_TRUE(ogg);
  EXPECT_EQ(ogg->SampleCount(), 4410);
  EXPECT_NEAR(*std::max_element(ogg->Samples().begin(), ogg->Samples().end()), 16384, 600);

  const std::string damaged[] = {
      "", "no sound", Wav(0), Wav(10, 3), Wav(100).substr(0, 30), data.substr(0, 20)};
  for (const std::string& bytes : damaged) EXPECT_FALSE(Clip::Decode("damaged", bytes)) << bytes.size();
}

}  // namespace
}  // namespace platform::audio
