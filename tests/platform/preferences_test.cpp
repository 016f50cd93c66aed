/*
 * Checks that preferences survive in their file and that an unreadable file is set aside. Each
 * test works in a temporary folder and opens the same path again to see what was really stored.
 */
#include "platform/preferences.h"

#include <gmock/gmock.h>

#include "platform/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

TEST(PreferencesTest, KeepsTextsByKey) {
  const test::TemporaryFolder folder;
  const std::string path = folder / "preferences";
  // The keys and values contain what the format itself uses: equals signs, line breaks,
  // backslashes, a trailing space and an empty value.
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

TEST(PreferencesTest, SetsADamagedFileAsideAndStartsEmpty) {
  // In turn: empty, cut off, without its end line, a line without an equals sign, an unknown
  // escape, and foreign bytes.
  for (const std::string damaged :
       {"", "preferences 1\nkey=val", "preferences 1\nkey=value\n", "preferences 1\nkey\nend\n",
        "preferences 1\nkey=\\x\nend\n", "\x01\x02"}) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "preferences";
    ASSERT_TRUE(files::Replace(path, damaged));
    Preferences preferences(path);
    EXPECT_FALSE(preferences.Has("key"));
    EXPECT_TRUE(preferences.Set("key", "new"));
    // The first object is still open here, so Set must have written the file at once.
    EXPECT_EQ(Preferences(path).Get("key"), "new");
    EXPECT_EQ(files::Read(path + ".damaged"), damaged);
  }
}

}  // namespace
}  // namespace platform
