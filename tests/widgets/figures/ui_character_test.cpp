/*
 * Checks how a character's picture and face are loaded, swapped and decorated with effects. A
 * request leaves the image transparent until its pictures are there, and CheckLoad tells when
 * waiting is over, even if there is nothing to show. The fixture starts without bundles, so that
 * the ordinary requests have to wait and the synchronous one finds nothing until its bundle is
 * loaded.
 */
#include "widgets/figures/ui_character.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/system/worker.h"
#include "support/client.h"

namespace Korvath {
namespace {

constexpr i64 kSwordsman = 10125002, kArcher = 10424001, kUnknown = 10910909;

class UICharacterTest : public Client {
 protected:
  UICharacterTest() { LoadBundles({}); }
  ~UICharacterTest() override {
    root.Destroy();
    platform::Layouts::Forget();
  }
  // Call it right after a request: it also insists that loading is not finished yet, so it fails
  // for a picture that is there at once.
  void Await() {
    EXPECT_FALSE(character.CheckLoad());
    WaitUntil([&] { return character.CheckLoad(); });
  }
  // The body is the sprite's texture and the face a second texture in the material, so both are
  // compared with the pictures loaded from their paths.
  bool Shows(i64 cardId, FacePattern face) const {
    const auto path = [&](FacePattern pattern) { return ImageHelper::GetCharacterFullPath(cardId, pattern); };
    return character.GetImage()->sprite->Texture() ==
               AssetBundleService::LoadAsset<Picture>(path(FacePattern::Base)) &&
           Face() == AssetBundleService::LoadAsset<Picture>(path(face));
  }
  PicturePtr Face() const { return character.GetImage()->material->subTexture; }

  Object& root = Object::Make("root");
  UICharacter& character = root.Add<UICharacter>();
};

TEST_F(UICharacterTest, ShowsTheLastHeroAskedForWithAFace) {
  character.ShowCharacter(kSwordsman);
  // Asked for while the swordsman is still loading; only the archer may appear.
  character.ShowCharacterAsync(kArcher, "joy");
  EXPECT_EQ(character.GetImage()->color.a, 0);
  Await();
  EXPECT_TRUE(Shows(kArcher, FacePattern::Joy));
  EXPECT_EQ(character.GetImage()->color.a, 1);
  EXPECT_EQ(root.Size(), platform::Vec2(600, 900));

  character.ChangePattern("anger");
  EXPECT_TRUE(Shows(kArcher, FacePattern::Anger));
  character.ChangePatternAsync("close");
  Wait(0.1);
  EXPECT_TRUE(Shows(kArcher, FacePattern::Close));
  character.ChangePattern("Joy");  // no such name
  EXPECT_FALSE(Face());
}

TEST_F(UICharacterTest, KeepsItsFaceUntilTheNextCanBeDrawn) {
  character.ShowCharacter(kSwordsman);
  Await();
  // Raised for this one call. Without the flag, in the test above, a new face is there at once;
  // with it the old face stays until the new one is ready.
  platform::Worker::isWanted = true;
  character.ChangePattern("anger");
  platform::Worker::isWanted = false;
  EXPECT_TRUE(Shows(kSwordsman, FacePattern::Normal));
  WaitUntil([&] { return Shows(kSwordsman, FacePattern::Anger); });
}

TEST_F(UICharacterTest, AtOnceItShowsOnlyWhatIsLoaded) {
  character.ShowCharacterSync(kSwordsman, "normal");
  // Loading counts as done although nothing was found, so a caller that polls CheckLoad is not
  // held up.
  EXPECT_TRUE(character.CheckLoad());
  EXPECT_EQ(character.GetImage()->color.a, 0);
  LoadBundles({"CharactersFull/10125002"});
  character.ShowCharacterSync(kSwordsman, "normal");
  EXPECT_TRUE(Shows(kSwordsman, FacePattern::Normal));
}

TEST_F(UICharacterTest, AHeroWithoutAPictureIsNotWaitedForInVain) {
  character.ShowCharacter(kUnknown);
  // Not Await, which would demand that loading is still going on at first.
  WaitUntil([&] { return character.CheckLoad(); });
  EXPECT_EQ(character.GetImage()->color.a, 0);
}

TEST_F(UICharacterTest, EffectsGoByTheHerosRarity) {
  UICharacterUp& bust = Object::Make("bust", &root).Add<UICharacterUp>();
  // One digit for each child, in the order of the names: "110" means both hakketu effects are on
  // and rareEffect is off.
  const auto effects = [&] {
    std::string shown;
    for (const char* name : {"hakketuEffect1", "hakketuEffect2", "rareEffect"}) {
      shown += bust.object.Child(name)->IsActive() ? '1' : '0';
    }
    return shown;
  };
  bust.PlayEffect("rare");
  EXPECT_EQ(effects(), "110");
  bust.PlayEffect("normal");
  EXPECT_EQ(effects(), "001");
  // Keys are case-sensitive, and an unknown one leaves the running effect alone.
  bust.PlayEffect("Rare");
  EXPECT_EQ(effects(), "001");
  bust.StopEffect();
  EXPECT_EQ(effects(), "000");

  UICharacterFull& full = Object::Make("full", &root).Add<UICharacterFull>();
  full.PlayEffect("rare");
  full.PlayEffect("normal");
  // The second effect takes the place of the first instead of piling up beside it.
  EXPECT_EQ(full.object.Child("rareLwfObject")->ChildCount(), 1u);
}

}  // namespace
}  // namespace Korvath
