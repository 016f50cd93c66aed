/*
 * Builds small bundles in memory and opens them again, whole, cut off and altered. Opening is
 * guarded twice: a digest at the end refuses chance damage, and the reader behind it has to bear
 * any content that carries a right digest. Sign exists to get past the first guard and try the
 * second.
 */
#include "platform/bundle.h"

#include <gmock/gmock.h>

#include <random>

#include "platform/crypto.h"

namespace platform {
namespace {

Bytes Copy(std::string_view text) {
  return {AsBytes(text).begin(), AsBytes(text).end()};
}

// Holds the awkward cases on purpose: 5.png stands before 10.png, which is not the order of their
// bytes, one name is not ASCII, and one asset is empty.
Bytes Sample() {
  return BuildBundle({
      {"Assets/Bundles/Icons/Raw/5.png", {AssetKind::Picture, Copy("picture")}},
      {"Assets/Bundles/Icons/Raw/10.png", {AssetKind::Picture, Copy("ten")}},
      {"Assets/Bundles/Icons/list.csv", {AssetKind::Text, Copy("a,b\n")}},
      {"Assets/Bundles/Icons/空.bytes", {AssetKind::Text, {}}},
  });
}

// The last bytes of a file are the SHA-256 of all before them. The file must be at least as long
// as a digest, or the subtraction would wrap around.
void Sign(Bytes& file) {
  const Digest digest = Sha256(ByteView(file).first(file.size() - sizeof(Digest)));
  std::ranges::copy(digest, file.end() - digest.size());
}

TEST(BundleTest, FindsAssetsByExactPathAndKind) {
  const std::shared_ptr<const Bundle> bundle = Bundle::Open(Sample());
  ASSERT_TRUE(bundle);
  EXPECT_EQ(bundle->Assets().size(), 4u);
  EXPECT_EQ(AsText(bundle->Find(AssetKind::Picture, "Assets/Bundles/Icons/Raw/5.png").value()), "picture");
  EXPECT_EQ(AsText(bundle->Find(AssetKind::Text, "Assets/Bundles/Icons/list.csv").value()), "a,b\n");
  // An empty asset is found and has no bytes, which differs from one that is missing.
  EXPECT_TRUE(bundle->Find(AssetKind::Text, "Assets/Bundles/Icons/空.bytes"));
  EXPECT_FALSE(bundle->Find(AssetKind::Sound, "Assets/Bundles/Icons/Raw/5.png"));
  EXPECT_FALSE(bundle->Find(AssetKind::Picture, "Assets/Bundles/icons/raw/5.png"));
  EXPECT_FALSE(bundle->Find(AssetKind::Picture, "Icons/Raw/5.png"));
  EXPECT_TRUE(Bundle::Open(BuildBundle({})));
}

TEST(BundleTest, RefusesWhatIsCutOffOrAltered) {
  const Bytes whole = Sample();
  // Tries each shorter length, from the empty file on, and one flipped bit in each byte, those of
  // the digest included.
  for (std::size_t i = 0; i < whole.size(); ++i) {
    EXPECT_FALSE(Bundle::Open(Bytes(whole.begin(), whole.begin() + i)));
    Bytes altered = whole;
    altered[i] ^= 0x10;
    EXPECT_FALSE(Bundle::Open(std::move(altered)));
  }
  EXPECT_FALSE(Bundle::Open(Copy("<html>Please log in to the hotel network</html>")));
}

// Signed anew, so that the reader itself meets the damage. The sanitizers watch what it touches.
TEST(BundleTest, ReadsNothingOutsideTheFileWhateverItSays) {
  const Bytes whole = Sample();
  // A fixed seed gives the same damage in each run, so a failure can be repeated.
  std::mt19937 random(20);
  int opened = 0;
  for (int round = 0; round < 20000; ++round) {
    Bytes altered = whole;
    // One file in four is also cut, though not below the length of a digest, which Sign needs.
    if (random() % 4 == 0) altered.resize(sizeof(Digest) + random() % (whole.size() - sizeof(Digest)));
    for (unsigned i = 1 + random() % 4; i > 0; --i) {
      const std::uint8_t extremes[] = {0, 1, 0x7f, 0xff, static_cast<std::uint8_t>(random())};
      altered[random() % std::min<std::size_t>(altered.size(), 200)] = extremes[random() % 5];
    }
    Sign(altered);
    const std::shared_ptr<const Bundle> bundle = Bundle::Open(std::move(altered));
    if (!bundle) continue;
    ++opened;
    for (const Bundle::Asset& asset : bundle->Assets()) {
      const std::optional<ByteView> content = bundle->Find(asset.kind, asset.path);
      ASSERT_TRUE(content);
      // The copy touches each byte of the content, so a view that reaches beyond the file is
      // noticed here.
      ASSERT_EQ(Bytes(content->begin(), content->end()).size(), asset.content.size());
    }
  }
  // If nearly all were refused, the loop above would have tried hardly anything.
  EXPECT_GT(opened, 100);
}

}  // namespace
}  // namespace platform
