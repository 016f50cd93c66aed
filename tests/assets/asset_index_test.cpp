/*
 * Checks the bundle index: writing and reading its file, looking things up across several indexes,
 * and turning folder paths into bundle names. Sample makes a small index, File turns it into
 * bytes, and most cases alter one of the two before reading it back. A flag at reading decides
 * whether asset paths are kept, which changes both what can be found and what is refused.
 */
#include "assets/asset_index.h"

#include <gmock/gmock.h>

#include <random>

#include "assets/asset_bundle_helper.h"
#include "assets/asset_indices.h"

namespace AssetBundleManager {
namespace {

const std::string kHash = "00112233445566778899aabbccddeeff";

AssetIndex Sample() {
  AssetIndex index;
  index.List = {
      {"icons", "icons", kHash, {"Assets/Bundles/Icons/Raw/5.png", "Assets/Bundles/Icons/Raw/6.png"}, {}},
      {"views-title",
       "views-title",
       "ff" + kHash.substr(2),
       {"Assets/Bundles/Views/Title/TitleView.scene"},
       {"icons"}},
  };
  return index;
}

// value() throws when no bytes were made, so a failed write cannot pass for a file that the reader
// refused.
std::string File(const AssetIndex& index, bool encrypt = true) {
  return AssetIndex::ConvertToByte(index, encrypt).value();
}

TEST(AssetIndexTest, ReadsPublishedAndPlainFiles) {
  for (const bool encrypt : {true, false}) {
    const std::string file = File(Sample(), encrypt);
    // The type's name can be found in a plain file and not in an encrypted one. The reader below
    // takes both without being told which it gets.
    EXPECT_EQ(file.find("AssetBundleManager.AssetIndex") == std::string::npos, encrypt);
    const std::optional<SimpleAssetIndex> index = AssetIndex::ConvertByEncryptByte(file, true);
    ASSERT_TRUE(index);
    EXPECT_EQ(index->Index.size(), 2u);
    EXPECT_EQ(index->Index.find("icons")->second.HashString, kHash);
    EXPECT_EQ(platform::ToText(index->Index.find("icons")->second.Hash()), kHash);
    EXPECT_EQ(index->FileIndex.size(), 3u);
    EXPECT_TRUE(AssetIndex::ConvertByEncryptByte(file, false)->FileIndex.empty());
  }
  EXPECT_TRUE(AssetIndex::ConvertByEncryptByte(File({}), true));
}

TEST(AssetIndexTest, RefusesAFileThatNamesAThingTwice) {
  AssetIndex twoPaths = Sample();
  twoPaths.List[1].AssetPaths = {"Assets/Bundles/Icons/Raw/5.png"};
  // The doubled path matters just when paths are read, so the same file passes with false. A
  // doubled bundle name is refused even then.
  EXPECT_FALSE(AssetIndex::ConvertByEncryptByte(File(twoPaths), true));
  EXPECT_TRUE(AssetIndex::ConvertByEncryptByte(File(twoPaths), false));
  AssetIndex twoBundles = Sample();
  twoBundles.List[1].Name = "icons";
  EXPECT_FALSE(AssetIndex::ConvertByEncryptByte(File(twoBundles), false));
}

TEST(AssetIndexTest, RefusesEverythingElse) {
  std::string other = File(Sample(), false);
  // Asset becomes Esset at the same length, so the rest of the file stays well formed and the type
  // name alone is wrong.
  other.replace(other.find("AssetIndex"), 5, "Esset");
  for (const std::string& file :
       {std::string(), std::string("<html>404</html>"), other, File(Sample()).substr(16)}) {
    EXPECT_FALSE(AssetIndex::ConvertByEncryptByte(file, true));
  }
}

TEST(AssetIndexTest, SurvivesWhateverIsDownloaded) {
  const std::string plain = File(Sample(), false);
  std::mt19937 random(3);
  int read = 0;
  for (int round = 0; round < 10000; ++round) {
    std::string altered = plain;
    // One round in eight cuts the file to a length from 0 to size - 1. The loop below skips an
    // empty file, because a remainder by zero is undefined.
    if (round % 8 == 0) altered.resize(random() % altered.size());
    for (unsigned i = 1 + random() % 3; i > 0 && !altered.empty(); --i) {
      altered[random() % altered.size()] = static_cast<char>(random() % 2 ? random() % 24 : random());
    }
    if (AssetIndex::ConvertByEncryptByte(altered, true)) ++read;
  }
  // Guards the test itself: if hardly any altered file could be read, the alterations would not
  // get far into the reader.
  EXPECT_GT(read, 100);
}

TEST(AssetIndicesTest, TheFirstIndexDecides) {
  AssetIndex later = Sample();
  later.List[0].HashString = std::string(32, '0');
  later.List[0].AssetPaths = {"Assets/Bundles/Icons/Raw/7.png"};
  later.List[1] = {
      "home", "", "", {"Assets/Bundles/A/SubHomeView.scene", "Assets/Bundles/Z/HomeView.scene"}, {}};
  later.List.push_back({"home2", "", "", {"Assets/Bundles/B/HomeView.scene"}, {}});

  AssetIndices indices;
  EXPECT_FALSE(indices.Valid());
  // Read without paths, so this index knows bundles and their hashes but finds none by path. It is
  // added first and therefore supplies the hash of icons.
  indices.Add("early", AssetIndex::ConvertByEncryptByte(File(Sample()), false).value());
  for (int time = 0; time < 2; ++time)
    indices.Add("later", AssetIndex::ConvertByEncryptByte(File(later), true).value());
  EXPECT_EQ(indices.Count(), 2u) << "what is loaded again takes its own place";
  EXPECT_TRUE(indices.Valid());

  EXPECT_EQ(indices.GetManifestFromIndex("icons")->HashString, kHash);
  EXPECT_EQ(indices.GetManifestFromIndex("other"), nullptr);
  EXPECT_TRUE(indices.ContainsKey("home"));
  EXPECT_FALSE(indices.ContainsKey("Home"));

  EXPECT_EQ(indices.GetAssetBundleName("Assets/Bundles/Icons/Raw/7.png"), "icons");
  EXPECT_EQ(indices.GetAssetBundleName("Assets/Bundles/Icons/Raw/5.png"), "");  // read without paths
  // Both home and home2 have a HomeView.scene. The answer is home although folder B sorts before
  // Z, so the order of paths does not decide.
  EXPECT_EQ(indices.GetBundleNameFromFileIndex("/HomeView.scene"), "home");
  EXPECT_EQ(indices.GetBundleNameFromFileIndex("/TitleView.scene"), "");
}

TEST(AssetBundleHelperTest, NamesBundles) {
  // Names are lower-cased, lose the base folder and get dashes for separators, two yen signs
  // giving one dash; underscores stay.
  for (const auto& [path, name] : std::map<std::string, std::string>{
           {"Views/Title", "views-title"},
           {"views-title", "views-title"},
           {"Assets/Bundles/Views/Title", "views-title"},
           {"Assets\\Bundles\\Views\\Title", "views-title"},
           {"Views¥¥Title", "views-title"},
           {"Characters/chara_r_s", "characters-chara_r_s"},
       }) {
    EXPECT_EQ(AssetBundleHelper::PathToAssetBundleName(path), name) << path;
  }
  EXPECT_EQ(AssetBundleHelper::PathToAssetBundleName("Icons", "Sp"), "sp/icons");
  EXPECT_EQ(AssetBundleHelper::PathToAssetBundleName("Icons", "sp/"), "sp/icons");
  EXPECT_EQ(AssetBundleHelper::PathToAssetBundleName("Icons", "", true),
            AssetBundleHelper::ComputeHash("Icons"));
  EXPECT_EQ(AssetBundleHelper::ComplementBasePath("Icons/a.png"), "Assets/Bundles/Icons/a.png");
  // A path with a leading slash is not completed, and the base folder is cut off just at the very
  // start.
  EXPECT_EQ(AssetBundleHelper::ComplementBasePath("/Icons/a.png"), "/Icons/a.png");
  EXPECT_EQ(AssetBundleHelper::RemoveBasePath("Assets/Bundles/Icons"), "Icons");
  EXPECT_EQ(AssetBundleHelper::RemoveBasePath("x/Assets/Bundles/Icons"), "x/Assets/Bundles/Icons");
}

}  // namespace
}  // namespace AssetBundleManager
