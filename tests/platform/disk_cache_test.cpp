/*
 * Stores contents in a temporary folder and reads them back, often through a second cache on the
 * same folder, which knows just what the first left on disk. The tests cover the key of address
 * and version, the order in which contents give way to a cap, and files changed behind the cache's
 * back.
 */
#include "platform/disk_cache.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "platform/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

constexpr Hash128 kOne = {1}, kTwo = {2};

// Keeps a missing entry apart from one that was stored empty.
std::string Text(std::optional<Bytes> content) {
  return content ? std::string(AsText(*content)) : "(none)";
}

TEST(DiskCacheTest, KeepsDownloadsByAddressAndVersion) {
  const test::TemporaryFolder folder;
  {
    DiskCache cache(folder / "cache");
    EXPECT_TRUE(cache.IsReady());
    cache.Store("https://assets/icons", kOne, AsBytes("old"));
    cache.Store("https://assets/icons", kTwo, AsBytes("new"));
    cache.Store("https://assets/icons", kTwo, AsBytes("newer"));
    // Dots and slashes in an address are part of the key and do not lead out of the folder.
    cache.Store("https://assets/../../x", kOne, {});
  }
  DiskCache cache(folder / "cache");
  EXPECT_EQ(Text(cache.Read("https://assets/icons", kOne)), "old");
  EXPECT_EQ(Text(cache.Read("https://assets/icons", kTwo)), "newer");
  EXPECT_EQ(Text(cache.Read("https://assets/../../x", kOne)), "");
  EXPECT_EQ(Text(cache.Read("https://assets/other", kOne)), "(none)");
  cache.Drop("https://assets/icons", kOne);
  EXPECT_EQ(Text(cache.Read("https://assets/icons", kOne)), "(none)");
  cache.Clear();
  EXPECT_EQ(cache.Size(), 0u);
  EXPECT_TRUE(std::filesystem::is_empty(folder / "cache"));
}

TEST(DiskCacheTest, DropsTheLeastRecentlyUsed) {
  const test::TemporaryFolder folder;
  const Bytes content(1000);
  {
    DiskCache cache(folder.Path());
    for (const char* address : {"a", "b", "c"}) cache.Store(address, kOne, content);
    // Reading counts as use: the order from the oldest is now b, c, a. Three contents of 1000 fit
    // into 3500 and four do not, so storing d costs b.
    EXPECT_TRUE(cache.Read("a", kOne));
    cache.SetCap(3500);
    cache.Store("d", kOne, content);
    EXPECT_FALSE(cache.Read("b", kOne));
    EXPECT_TRUE(cache.Read("a", kOne));
    // What cannot fit is not kept, and nothing else is dropped to make room for it.
    cache.Store("too large", kOne, Bytes(3500));
    EXPECT_FALSE(cache.Read("too large", kOne));
    EXPECT_TRUE(cache.Read("c", kOne));
  }
  // The order outlives the program.
  DiskCache cache(folder.Path());
  // The reads above left the order d, a, c, and 1500 has room for one, so c stays.
  cache.SetCap(1500);
  EXPECT_TRUE(cache.Read("c", kOne));
  EXPECT_FALSE(cache.Read("a", kOne));
}

TEST(DiskCacheTest, NeverHandsOutDamagedFiles) {
  // The plus turns each lambda into a plain function pointer, which gives the list a single type.
  for (const auto damage : {+[](Bytes& file) { file[2] ^= 1; }, +[](Bytes& file) { file.pop_back(); },
                            +[](Bytes& file) { file.resize(5); }, +[](Bytes& file) { file.clear(); }}) {
    const test::TemporaryFolder folder;
    DiskCache cache(folder.Path());
    cache.Store("a", kOne, AsBytes("content"));
    // One content makes one file, so the first entry of the folder is the right one.
    const std::string path = std::filesystem::directory_iterator(folder.Path())->path();
    Bytes file = files::Read(path).value();
    damage(file);
    ASSERT_TRUE(files::Replace(path, file));
    EXPECT_FALSE(cache.Read("a", kOne));
    // The damaged file is removed at the read, and its key can be used again at once.
    EXPECT_FALSE(files::Exists(path));
    cache.Store("a", kOne, AsBytes("again"));
    EXPECT_EQ(Text(cache.Read("a", kOne)), "again");
  }
}

}  // namespace
}  // namespace platform
