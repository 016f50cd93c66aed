/*
 * Checks that the made bundles hold pictures, animations and sounds fit for the game. Each test
 * first loads the index through an empty LoadBundles call; Load then finds a bundle by a path
 * inside it and brings it in, after which the asset can be read synchronously. Pictures are judged
 * by size and mean colour, sounds by length.
 */
#include <gtest/gtest.h>

#include "assets/image_helper.h"
#include "platform/drawing/movie_file.h"
#include "platform/objects/animator.h"
#include "platform/system/audio.h"
#include "platform/system/content.h"
#include "services/sound_service.h"
#include "support/client.h"
#include "widgets/facility/season.h"

namespace Korvath {
namespace {

class MadeContentTest : public Client {
 protected:
  MadeContentTest() { LogIn(); }

  // The bundle's name is looked up in the index, so LoadBundles must have run once before this is
  // called.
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
    // A picture with 200 pixels per unit has a unit of 2 and must be 2048 wide to count as 1024,
    // so finer drawings pass as well.
    const float unit = picture->pixelsPerUnit / 100;
    EXPECT_EQ(picture->Width() / unit, 1024) << path;
    EXPECT_EQ(picture->Height() / unit, 576) << path;
  }
  const auto movie = platform::MovieFile::Load("AnimateBG/bg_town/bg_town");
  ASSERT_TRUE(movie);
  EXPECT_TRUE(movie->Find("bg_town_over"));
}

// Summer is the greenest, then spring and winter; autumn is red. So is the garden under each town's scroll.
TEST_F(MadeContentTest, PlacesHaveTheirSeasonAndHour) {
  constexpr i64 kSummer = 32020000, kSpring = 32020001, kWinter = 32020003, kAutumn = 32020002;
  LoadBundles({});
  UserService::Instance()->status = New<Models::UserStatus>(JsonDictionary());
  // Samples every 16th pixel in both directions. The alpha field serves as the counter of samples,
  // not as opacity: a picture of 1024 by 576 gives 64 * 36 = 2304.
  const auto mean = [](const Picture& picture) {
    constexpr int kStep = 16;
    platform::Color sum{0, 0, 0, 0};
    for (int y = 0; y < picture.Height(); y += kStep) {
      for (int x = 0; x < picture.Width(); x += kStep) {
        const platform::Color color = picture.At(x, y);
        sum = {sum.r + color.r, sum.g + color.g, sum.b + color.b, sum.a + 1};
      }
    }
    return platform::Color{sum.r / sum.a, sum.g / sum.a, sum.b / sum.a};
  };
  const auto load = [&](const std::string& path) {
    Load(path);
    return mean(*AssetBundleService::LoadAsset<Picture>(path));
  };
  float town = -1, garden = -1;  // how much redder than green
  // Each place must be redder than the one before it, so the order of this list is part of the
  // check and cannot be changed freely.
  for (const i64 scroll : {kSummer, kSpring, kWinter, kAutumn}) {
    const platform::Color outside = load(ImageHelper::GetBackGroundPath(scroll));
    // Set before Season() is called, because the garden's name follows the scroll chosen here.
    UserService::Instance()->status->background2 = scroll;
    const platform::Color inside = mean(*platform::Content::Sprite("garden/" + Season())->Texture());
    EXPECT_GT(outside.r - outside.g, town) << scroll;
    EXPECT_GT(inside.r - inside.g, garden) << scroll;
    town = outside.r - outside.g;
    garden = inside.r - inside.g;
  }
  EXPECT_LT(load(ImageHelper::GetBackground("bg_night")).g,
            load(ImageHelper::GetBackground("bg_town")).g / 2);
  constexpr i64 kNight = 32010001;
  EXPECT_LT(load(ImageHelper::GetBackGroundPath(kNight)).g,
            load(ImageHelper::GetBackGroundPath(kSpring)).g / 2);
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
  // The new state is not expected at once but within some frames, hence the wait; Move at 1 leads
  // to Left.
  WaitUntil([&] { return legs->State() == "Base Layer.Left"; });
  mascot->Destroy();
}

TEST_F(MadeContentTest, MusicAndVoicesCanBeHeard) {
  // Comes before the first Play, so that the test needs no sound hardware.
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
