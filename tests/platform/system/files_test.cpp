#include "platform/system/files.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>
#include <filesystem>

#include "support/temporary_folder.h"

namespace platform {
namespace {

using std::filesystem::directory_iterator;
using std::filesystem::perms;

long Count(const std::string& folder) {
  return std::distance(directory_iterator(folder), directory_iterator());
}

TEST(FilesTest, WritesReadsAppendsAndDeletes) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "made/on/the/way.txt";
  EXPECT_EQ(files::Read(path), std::nullopt);
  EXPECT_FALSE(files::Exists(path));
  EXPECT_TRUE(files::Replace(path, "a longer first text"));
  EXPECT_TRUE(files::Replace(path, "one"));
  EXPECT_TRUE(files::Append(path, ", two"));
  EXPECT_EQ(files::Read(path), "one, two");
  EXPECT_EQ(std::filesystem::status(path).permissions(), perms::owner_read | perms::owner_write);
  EXPECT_TRUE(files::Delete(path));
  EXPECT_FALSE(files::Exists(path));
  EXPECT_TRUE(files::Delete(path));
}

TEST(FilesTest, AFullDiskLeavesTheOldContent) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "account";
  ASSERT_TRUE(files::Replace(path, "the old account"));

  const auto oldHandler = std::signal(SIGXFSZ, SIG_IGN);
  rlimit old;
  getrlimit(RLIMIT_FSIZE, &old);
  const rlimit small{1000, old.rlim_max};
  setrlimit(RLIMIT_FSIZE, &small);
  const bool replaced = files::Replace(path, std::string(5000, 'x'));
  setrlimit(RLIMIT_FSIZE, &old);
  std::signal(SIGXFSZ, oldHandler);

  EXPECT_FALSE(replaced);
  EXPECT_EQ(files::Read(path), "the old account");
  EXPECT_EQ(Count(folder.Path()), 1);
}

TEST(FilesTest, SaysWhenItCannotWriteOrRead) {
  const test::TemporaryFolder folder;
  ASSERT_TRUE(files::Replace(folder / "file", "x"));
  EXPECT_FALSE(files::Replace(folder / "file/below", "y"));
  EXPECT_FALSE(files::Append(folder / "file/below", "y"));
  EXPECT_EQ(files::Read(folder.Path()), std::nullopt);
  EXPECT_FALSE(files::Delete(folder.Path()));
  std::filesystem::create_symlink(folder / "lost", folder / "lost");
  EXPECT_FALSE(files::SetAside(folder / "lost/account"));
}

TEST(FilesTest, KeepsEveryDamagedFile) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "account";
  for (const char* content : {"first", "second"}) {
    ASSERT_TRUE(files::Replace(path, content));
    files::SetAside(path);
    EXPECT_FALSE(files::Exists(path));
  }
  EXPECT_EQ(files::Read(path + ".damaged"), "first");
  EXPECT_EQ(files::Read(path + ".damaged2"), "second");
}

TEST(FilesTest, WhatAKilledProgramWasWritingIsRemoved) {
  const test::TemporaryFolder folder;
  ASSERT_TRUE(files::Replace(folder / "town.json.before", "a copy"));
  ASSERT_TRUE(files::Append(folder / "town.json.unfinished-a1B2c3", "half a to"));
  ASSERT_TRUE(files::Claim(folder.Path()));
  EXPECT_FALSE(files::Exists(folder / "town.json.unfinished-a1B2c3"));
  EXPECT_TRUE(files::Exists(folder / "town.json.before"));
}

TEST(FilesTest, TheDataFolderFollowsTheDesktopUnlessChosen) {
  const test::TemporaryFolder folder;
  const char* old = std::getenv("XDG_DATA_HOME");
  const std::string kept = old ? old : "";
  setenv("XDG_DATA_HOME", folder.Path().c_str(), 1);
  files::SetDataFolder("");
  EXPECT_EQ(files::DataFolder(), folder / "korvath");
  EXPECT_EQ(std::filesystem::status(files::DataFolder()).permissions(), perms::owner_all);
  files::SetDataFolder(folder / "elsewhere");
  EXPECT_EQ(files::DataFolder(), folder / "elsewhere");
  EXPECT_TRUE(files::Exists(folder / "elsewhere"));
  files::SetDataFolder("");
  old ? setenv("XDG_DATA_HOME", kept.c_str(), 1) : unsetenv("XDG_DATA_HOME");
}

}  // namespace
}  // namespace platform
