#include "platform/system/disk_cache.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

constexpr Hash128 kOne = {1}, kTwo = {2};

TEST(DiskCacheTest, KeepsDownloadsByNameAndVersion) {
  const test::TemporaryFolder folder;
  {
    DiskCache cache(folder / "cache");
    EXPECT_TRUE(cache.IsReady());
    cache.Store("https://assets/icons", kOne, "old");
    cache.Store("https://assets/icons", kTwo, "new");
    cache.Store("https://assets/icons", kTwo, "newer");
    cache.Store("https://assets/../../x", kOne, "");
  }
  DiskCache cache(folder / "cache");
  EXPECT_EQ(cache.Read("https://assets/icons", kOne), "old");
  EXPECT_EQ(cache.Read("https://assets/icons", kTwo), "newer");
  EXPECT_EQ(cache.Read("https://assets/../../x", kOne), "");
  EXPECT_EQ(cache.Read("https://assets/other", kOne), std::nullopt);
  cache.Drop("https://assets/icons", kOne);
  EXPECT_EQ(cache.Read("https://assets/icons", kOne), std::nullopt);
  cache.Clear();
  EXPECT_EQ(cache.Size(), 0u);
  EXPECT_TRUE(std::filesystem::is_empty(folder / "cache"));
}

TEST(DiskCacheTest, DropsTheLeastRecentlyUsed) {
  const test::TemporaryFolder folder;
  const std::string content(1000, 'x');
  {
    DiskCache cache(folder.Path());
    for (const char* address : {"a", "b", "c"}) cache.Store(address, kOne, content);
    EXPECT_TRUE(cache.Read("a", kOne));
    cache.SetCap(3500);
    cache.Store("d", kOne, content);
    EXPECT_FALSE(cache.Read("b", kOne));
    EXPECT_TRUE(cache.Read("a", kOne));
    cache.Store("too large", kOne, std::string(3500, 'x'));
    EXPECT_FALSE(cache.Read("too large", kOne));
    EXPECT_TRUE(cache.Read("c", kOne));
  }
  // The order outlives the program.
  DiskCache cache(folder.Path());
  cache.SetCap(1500);
  EXPECT_TRUE(cache.Read("c", kOne));
  EXPECT_FALSE(cache.Read("a", kOne));
}

TEST(DiskCacheTest, LeavesTheLastOfTheDiskToThePlayer) {
  const test::TemporaryFolder folder;
  DiskCache cache(folder.Path());
  const std::uint64_t usual = std::exchange(DiskCache::leavesFree, std::filesystem::space("/").capacity * 2);
  cache.Store("a", kOne, "content");
  EXPECT_FALSE(cache.Read("a", kOne));
  DiskCache::leavesFree = usual;
  cache.Store("a", kOne, "content");
  EXPECT_TRUE(cache.Read("a", kOne));
}

TEST(DiskCacheTest, NeverHandsOutDamagedFiles) {
  for (const auto damage :
       {+[](std::string& file) { file[2] ^= 1; }, +[](std::string& file) { file.pop_back(); },
        +[](std::string& file) { file.resize(5); }, +[](std::string& file) { file.clear(); }}) {
    const test::TemporaryFolder folder;
    DiskCache cache(folder.Path());
    cache.Store("a", kOne, "content");
    const std::string path = std::filesystem::directory_iterator(folder.Path())->path();
    std::string file = files::Read(path).value();
    damage(file);
    ASSERT_TRUE(files::Replace(path, file));
    EXPECT_FALSE(cache.Read("a", kOne));
    EXPECT_FALSE(files::Exists(path));
    cache.Store("a", kOne, "again");
    EXPECT_EQ(cache.Read("a", kOne), "again");
  }
}

}  // namespace
}  // namespace platform
