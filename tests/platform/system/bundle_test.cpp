#include "platform/system/bundle.h"

#include <gmock/gmock.h>

#include <random>

#include "platform/system/crypto.h"

namespace platform {
namespace {

constexpr std::size_t kDigestSize = 32;

std::string Sample() {
  return BuildBundle({
      {"Assets/Bundles/Icons/Raw/5.png", {AssetKind::Picture, "picture"}},
      {"Assets/Bundles/Icons/Raw/10.png", {AssetKind::Picture, "ten"}},
      {"Assets/Bundles/Icons/list.csv", {AssetKind::Text, "a,b\n"}},
      {"Assets/Bundles/Icons/空.bytes", {AssetKind::Text, ""}},
  });
}

TEST(BundleTest, FindsAssetsByExactPathAndKind) {
  const std::shared_ptr<const Bundle> bundle = Bundle::Open(Sample());
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Assets().size(), 4u);
  EXPECT_EQ(bundle->Find(AssetKind::Picture, "Assets/Bundles/Icons/Raw/5.png"), "picture");
  EXPECT_EQ(bundle->Find(AssetKind::Text, "Assets/Bundles/Icons/list.csv"), "a,b\n");
  EXPECT_EQ(bundle->Find(AssetKind::Text, "Assets/Bundles/Icons/空.bytes"), "");
  EXPECT_FALSE(bundle->Find(AssetKind::Sound, "Assets/Bundles/Icons/Raw/5.png"));
  EXPECT_FALSE(bundle->Find(AssetKind::Picture, "Assets/Bundles/icons/raw/5.png"));
  EXPECT_FALSE(bundle->Find(AssetKind::Picture, "Icons/Raw/5.png"));
  EXPECT_TRUE(Bundle::Open(BuildBundle({})));
}

TEST(BundleTest, RefusesWhatIsCutOffOrAltered) {
  const std::string whole = Sample();
  for (std::size_t i = 0; i < whole.size(); ++i) {
    EXPECT_FALSE(Bundle::Open(whole.substr(0, i)));
    std::string altered = whole;
    altered[i] ^= 0x10;
    EXPECT_FALSE(Bundle::Open(std::move(altered)));
  }
  EXPECT_FALSE(Bundle::Open("<html>Please log in to the hotel network</html>"));
}

// Signed anew, so that the reader itself meets the damage. The sanitizers watch what it touches.
TEST(BundleTest, ReadsNothingOutsideTheFileWhateverItSays) {
  const std::string sample = Sample(), whole = sample.substr(0, sample.size() - kDigestSize);
  std::mt19937 random(20);
  int opened = 0;
  for (int round = 0; round < 20000; ++round) {
    std::string altered = whole;
    if (random() % 4 == 0) altered.resize(1 + random() % whole.size());
    for (unsigned i = 1 + random() % 4; i > 0; --i) {
      const char extremes[] = {0, 1, 0x7f, '\xff', static_cast<char>(random())};
      altered[random() % altered.size()] = extremes[random() % 5];
    }
    const std::shared_ptr<const Bundle> bundle = Bundle::Open(altered + Sha256(altered));
    if (!bundle) continue;
    ++opened;
    for (const Bundle::Asset& asset : bundle->Assets()) {
      ASSERT_EQ(bundle->Find(asset.kind, std::string(asset.path)), std::string(asset.content));
    }
  }
  EXPECT_GT(opened, 100);
}

}  // namespace
}  // namespace platform
