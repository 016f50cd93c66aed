/*
 * Runs the packing program on a temporary folder and reads the result back through the index. Add
 * and AddMade lay out the source files, Pack runs the program, and the test then goes from an
 * asset's path to the bundle's name, its file and the packed bytes.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "assets/asset_indices.h"
#include "platform/system/bundle.h"
#include "platform/system/content.h"
#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace AssetBundleManager {
namespace {

class PackContentTest : public testing::Test {
 protected:
  // The file's own relative path serves as its content, so a later read shows which source was
  // packed.
  void Add(const std::string& file) {
    ASSERT_TRUE(platform::files::Replace(folder / ("content/bundles/" + file), file));
  }
  void AddMade(const std::string& file, const std::string& content) {
    ASSERT_TRUE(platform::files::Replace(folder / ("build/made/bundles/" + file), content));
  }
  bool Pack() const {
    const std::string shipped = platform::Content::Read("ConfigService.json").value();
    // EXPECT rather than ASSERT, because ASSERT cannot be used in a function that returns a value.
    EXPECT_TRUE(platform::files::Replace(folder / "content/ConfigService.json", shipped));
    const std::string command = PACK_CONTENT " " + folder / "content" + " " + folder / "out";
    return std::system(command.c_str()) == 0;
  }

  test::TemporaryFolder folder;
};

TEST_F(PackContentTest, PacksFoldersAsTheClientLooksForThem) {
  Add("Views-Title/TitleView.scene");
  Add("Icons/ItemImages/Raw/5.png");
  Add("Icons/ItemImages/Raw/.directory");
  AddMade("Icons/ItemImages/Raw/5.png", "only where nobody drew one by hand");
  AddMade("Icons/ItemImages/Raw/6.png", "six");
  ASSERT_TRUE(Pack());

  AssetIndices indices;
  const std::string index = platform::files::Read(folder / "out/index").value();
  indices.Add("index", AssetIndex::ConvertByEncryptByte(index, true).value());
  EXPECT_EQ(indices.GetBundleNameFromFileIndex("/TitleView.scene"), "views-title");
  const std::string path = "Assets/Bundles/Icons/ItemImages/Raw/5.png";
  const std::string name = indices.GetAssetBundleName(path);
  EXPECT_EQ(name, "icons");

  const SimpleManifest* manifest = indices.GetManifestFromIndex(name);
  ASSERT_TRUE(manifest);
  const std::string file =
      platform::files::Read(folder / ("out/" + name + "_" + manifest->HashString)).value();
  EXPECT_EQ(platform::HashOf(file), manifest->Hash());
  const auto bundle = platform::Bundle::Open(file);
  ASSERT_TRUE(bundle);
  // Two, since .directory is left out and the made 5.png gives way to the one in content.
  EXPECT_EQ(bundle->Assets().size(), 2u);
  EXPECT_EQ(bundle->Find(platform::AssetKind::Picture, path), "Icons/ItemImages/Raw/5.png");
  EXPECT_EQ(bundle->Find(platform::AssetKind::Picture, "Assets/Bundles/Icons/ItemImages/Raw/6.png"), "six");
}

TEST_F(PackContentTest, RefusesWhatTheClientCouldNotFind) {
  // Each case sets one bad file beside a good one: a file outside a bundle folder, a .doc file,
  // and a folder that differs from Icons just by case, so that both would become the bundle icons.
  for (const char* file : {"loose.png", "Icons/notes.doc", "ICONS/5.png"}) {
    std::filesystem::remove_all(folder / "content");
    Add("Icons/5.png");
    Add(file);
    EXPECT_FALSE(Pack()) << file;
  }
}

}  // namespace
}  // namespace AssetBundleManager
