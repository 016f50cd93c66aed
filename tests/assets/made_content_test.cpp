#include <gtest/gtest.h>

#include "assets/image_helper.h"
#include "platform/drawing/movie_file.h"
#include "platform/objects/animator.h"
#include "platform/system/audio.h"
#include "services/sound_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

class MadeContentTest : public Client {
 protected:
  MadeContentTest() { LogIn(); }

  void Load(const std::string& path) { LoadBundles({AssetBundleService::GetAssetBundleName(path)}); }
};

// What the scripts in tools/ make has the names, sizes and formats that the game counts on.
TEST_F(MadeContentTest, PicturesOfPlacesFillTheScreen) {
  LoadBundles({});  // the index
  for (const std::string& path :
       {ImageHelper::GetBackground("bg_town"), ImageHelper::GetQuestMapPath("bg_japan"),
        ImageHelper::GetBackGroundPath(32010001)}) {
    Load(path);
    const PicturePtr picture = AssetBundleService::LoadAsset<Picture>(path);
    ASSERT_TRUE(picture) << path;
    const float unit = picture->pixelsPerUnit / 100;
    EXPECT_EQ(picture->Width() / unit, 1024) << path;
    EXPECT_EQ(picture->Height() / unit, 576) << path;
  }
  const auto movie = platform::MovieFile::Load("AnimateBG/bg_town/bg_town");
  ASSERT_TRUE(movie);
  EXPECT_TRUE(movie->Find("bg_town_over"));
}

TEST_F(MadeContentTest, TheMascotWalks) {
  LoadBundles({});
  const std::string path = ImageHelper::GetFurnitureAnimetionPath(1);
  Load(path);
  const auto walker = AssetBundleService::LoadAsset<Template<Object>>(path);
  ASSERT_TRUE(walker);
  const Ref<Object> mascot = walker->Create();
  const Ref<platform::Animator> legs = mascot->Get<platform::Animator>();
  ASSERT_TRUE(legs);
  legs->SetInteger("Move", 1);
  WaitUntil([&] { return legs->State() == "Base Layer.Left"; });
  mascot->Destroy();
}

TEST_F(MadeContentTest, MusicAndVoicesCanBeHeard) {
  platform::audio::UseNoDevice();
  LoadBundles({});
  SoundService& sound = *SoundService::Instance();
  const platform::AudioSource& music = *sound.Get<platform::AudioSource>();
  sound.Play(BgmKeys::Map);
  WaitUntil([&] { return music.IsPlaying(); });
  EXPECT_GT(music.GetClip()->Seconds(), 30);

  const std::string voice = "Voice/10115001/_10020001.ogg";
  Load(voice);
  const auto clip = AssetBundleService::LoadAsset<platform::audio::Clip>(voice);
  ASSERT_TRUE(clip);
  EXPECT_GT(clip->Seconds(), 0.2);
}

}  // namespace
}  // namespace Korvath
