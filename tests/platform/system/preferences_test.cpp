/*
 * Stores texts by key in a file and checks what survives when that file is damaged or cannot be
 * read. The tests write through one Preferences object and read through a new one on the same
 * path, so that the values come from disk. The store keeps a ".copy" beside the file and moves a
 * damaged file to ".damaged".
 */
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
  // Each pair could upset a format of key=value lines: backslashes and quotes, a space at the end
  // of a key, a line break, an equals sign in a key, and a key that reads like the closing line.
  const std::map<std::string, std::string> values = {
      {"SaveDataSp", R"({"BgmVolume":0.5,"path":"a\\b"})"},
      {"VoiceVolume ", "two\nlines"},
      {"a=b", ""},
      {"end", "設定=1"},
  };
  {
    Preferences preferences(path);
    EXPECT_EQ(preferences.Get("SaveDataSp"), std::nullopt);
    for (const auto& [key, value] : values) EXPECT_TRUE(preferences.Set(key, value));
  }
  const Preferences preferences(path);
  for (const auto& [key, value] : values) EXPECT_EQ(preferences.Get(key), value);
}

// A letter of the value would otherwise be another one.
std::string OneBitOff() {
  const test::TemporaryFolder folder;
  Preferences(folder / "preferences").Set("key", "value");
  std::string file = *files::Read(folder / "preferences");
  // Flipping the lowest bit turns "value" into "walue". The line stays well formed, so only the
  // digest can tell.
  file[file.find("value")] ^= 1;
  return file;
}

TEST(PreferencesTest, AFileWithoutADigestIsAsGood) {
  const test::TemporaryFolder folder;
  ASSERT_TRUE(files::Replace(folder / "preferences", "preferences 1\nkey=value\nend\n"));
  EXPECT_EQ(Preferences(folder / "preferences").Get("key"), "value");
}

TEST(PreferencesTest, ADamagedFileIsSetAsideAndItsCopyStandsIn) {
  // In turn: empty, cut inside a value, without the closing line, a line without an equals sign,
  // an unknown escape, bytes that are no text, and a single wrong bit.
  for (const std::string& damaged : std::initializer_list<std::string>{
           "", "preferences 1\nkey=val", "preferences 1\nkey=value\n", "preferences 1\nkey\nend\n",
           "preferences 1\nkey=\\x\nend\n", "\x01\x02", OneBitOff()}) {
    const test::TemporaryFolder folder;
    const std::string path = folder / "preferences";
    ASSERT_TRUE(Preferences(path).Set("key", "old"));
    // Only the file itself is damaged; the copy that Set left still holds "old".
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
    // Set reports that nothing was saved, yet the object goes on answering with the new value from
    // memory.
    EXPECT_FALSE(preferences.Set("key", "new"));
    EXPECT_EQ(preferences.Get("key"), "new") << "until the program ends";
  }
  // Now the copy can be read again while the file cannot. It still holds "old", so the refused
  // value did not reach it either.
  const test::Unreadable file(path);
  EXPECT_EQ(Preferences(path).Get("key"), "old");
}

}  // namespace
}  // namespace platform
