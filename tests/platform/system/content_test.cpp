#include "platform/system/content.h"

#include <gmock/gmock.h>

#include "platform/objects/layout.h"
#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

class ContentTest : public testing::Test {
 protected:
  void TearDown() override {
    Content::SetFolder(shipped);
    Layouts::SetSource(nullptr);
  }
  const std::string shipped = Content::Folder();
};

TEST_F(ContentTest, ReadsShippedFilesAndNothingElse) {
  EXPECT_EQ(shipped, SOURCE_DIR "/content");
  const test::TemporaryFolder folder;
  ASSERT_TRUE(files::Replace(folder / "secret", "x"));
  ASSERT_TRUE(files::Replace(folder / "content/layouts/HomeView.json", "{}"));
  Content::SetFolder(folder / "content");
  EXPECT_EQ(Content::Read("layouts/HomeView.json"), "{}");
  ASSERT_TRUE(files::Replace(folder / "build/made/pictures/made.png", "made while building"));
  EXPECT_EQ(Content::Read("pictures/made.png"), "made while building");
  for (const std::string& path :
       {std::string("none"), std::string("../secret"), std::string("layouts/../../secret"), folder / "secret",
        std::string("layouts")}) {
    EXPECT_EQ(Content::Read(path), std::nullopt) << path;
  }
}

TEST_F(ContentTest, LoadsAPictureOnce) {
  const test::TemporaryFolder folder;
  const PicturePtr picture = Picture::Make(2, 1, {255, 0, 0, 255, 0, 0, 255, 255});
  ASSERT_TRUE(files::Replace(folder / "pictures/two.png", picture->EncodePng()));
  Content::SetFolder(folder.Path());
  const SpritePtr sprite = Content::Sprite("two");
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->NativeSize(), Vec2(2, 1));
  EXPECT_EQ(Content::Sprite("two"), sprite);
  EXPECT_EQ(Content::Sprite("three"), nullptr);

  // It is decoded when its pixels are needed, and among what fills the memory then.
  EXPECT_EQ(sprite->Texture()->Bytes(), 0u);
  EXPECT_EQ(sprite->Texture()->At(1, 0), (Color{0, 0, 1, 1}));
  const std::vector<const Picture*> pictures = Picture::Every();
  ASSERT_THAT(pictures, testing::Contains(sprite->Texture().get()));
  EXPECT_EQ(sprite->Texture()->Name(), "two");
  EXPECT_EQ(sprite->Texture()->Bytes(), 8u);
}

}  // namespace
}  // namespace platform
