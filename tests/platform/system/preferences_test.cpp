#include "platform/system/preferences.h"

#include <gmock/gmock.h>

#include "platform/system/files.h"
#include "support/temporary_folder.h"
#include "support/unreadable.h"

namespace platform {
namespace {

TEST(PreferencesTest, KeepsTextsByKey) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "preferences";
  const std::map<std::string, std::string> values = {
      {"SaveDataSp", R"({"BgmVolume":0.5,"path":"a\\b"})"},
      {"VoiceVolume ", "two\nlines"},
      {"a=b", ""},
      {"end", "設定=1"},
  };
  {
    Preferences preferences(path);
    EXPECT_FALSE(preferences.Has("SaveDataSp"));
    EXPECT_EQ(preferences.Get("SaveDataSp"), std::nullopt);
    for (const auto& [key, value] : values) EXPECT_TRUE(preferences.Set(key, value));
    EXPECT_TRUE(preferences.Set("old", "1"));
    EXPECT_TRUE(preferences.Delete("old"));
  }
  const Preferences preferences(path);
  EXPECT_FALSE(preferences.Has("old"));
  for (const auto& [key, value] : values) EXPECT_EQ(preferences.Get(key), value);
}

TEST(PreferencesTest, ADamagedFileIsSetAsideAndItsCopyStandsIn) {
  for (const std::string damaged :
       {"", "preferences 1\nkey=val", "preferences 1\nkey=value\n", "preferences 1\nkey\nend\n",
        "preferences 1\nkey=\\x\nend\n", "\x01\x02"}) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "preferences";
    ASSERT_TRUE(Preferences(path).Set("key", "old"));
    ASSERT_TRUE(files::Replace(path, damaged));
    Preferences preferences(path);
    EXPECT_EQ(preferences.Get("key"), "old");
    EXPECT_TRUE(preferences.Set("key", "new"));
    EXPECT_EQ(Preferences(path).Get("key"), "new");
    EXPECT_EQ(files::Read(path + ".damaged"), damaged);
  }
}

TEST(PreferencesTest, WhatCannotBeReadJustNowIsLeftAlone) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "preferences";
  ASSERT_TRUE(Preferences(path).Set("key", "old"));
  {
    const test::Unreadable file(path), copy(path + ".copy");
    Preferences preferences(path);
    EXPECT_TRUE(preferences.IsUnreadable());
    EXPECT_FALSE(preferences.Set("key", "new"));
    EXPECT_EQ(preferences.Get("key"), "new") << "until the program ends";
  }
  const test::Unreadable file(path);
  EXPECT_EQ(Preferences(path).Get("key"), "old");
}

}  // namespace
}  // namespace platform
