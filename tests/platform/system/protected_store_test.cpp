/*
 * Keeps secrets in a folder in a form that only the same key and the same name can open. Protect
 * and Reveal work on texts, Set and Get on files in the folder, and both rely on the device.key
 * there. The tests change texts, keys and names and expect no secret rather than a wrong one.
 */
#include "platform/system/protected_store.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <random>

#include "platform/system/files.h"
#include "support/temporary_folder.h"

namespace platform {
namespace {

using std::filesystem::directory_iterator;
using std::filesystem::perms;

// Everything in the folder except the key.
std::vector<std::string> SecretFiles(const std::string& folder) {
  std::vector<std::string> paths;
  for (const auto& entry : directory_iterator(folder)) {
    // The prefix also leaves out the key's copy and a damaged key that was set aside.
    if (!entry.path().filename().string().starts_with("device.key")) paths.push_back(entry.path());
  }
  return paths;
}

TEST(ProtectedStoreTest, KeepsSecretsForTheirOwnerAlone) {
  const test::TemporaryFolder folder;
  ASSERT_TRUE(ProtectedStore(folder.Path()).Set("login", "token-123"));
  // As a path this name would lead out of the folder; it must neither do so nor collide with
  // "login". Its empty secret has to differ from having none. The separate store also has to use
  // the key that the first one made.
  ASSERT_TRUE(ProtectedStore(folder.Path()).Set("../login", ""));
  ProtectedStore store(folder.Path());
  EXPECT_EQ(store.Get("login"), "token-123");
  EXPECT_EQ(store.Get("../login"), "");
  EXPECT_EQ(store.Get("other"), std::nullopt);
  // This covers the key files too: nobody but the owner may read or write them, and the plain
  // secret appears in none.
  for (const auto& entry : directory_iterator(folder.Path())) {
    EXPECT_EQ(entry.status().permissions(), perms::owner_read | perms::owner_write);
    EXPECT_EQ(files::Read(entry.path()).value().find("token"), std::string::npos);
  }
  EXPECT_TRUE(store.Delete("login"));
  EXPECT_EQ(store.Get("login"), std::nullopt);
}

TEST(ProtectedStoreTest, RefusesWhatAnotherDeviceOrNameHolds) {
  const test::TemporaryFolder here, there;
  ProtectedStore mine(here.Path()), other(there.Path());
  const std::string text = mine.Protect("login", "token").value();
  EXPECT_TRUE(ProtectedStore::IsProtected(text));
  EXPECT_FALSE(ProtectedStore::IsProtected("token"));
  // One changed bit leaves the text recognizable as protected, so it is refused and not mistaken
  // for plain text.
  std::string flipped = text;
  flipped[3] ^= 1;
  EXPECT_TRUE(ProtectedStore::IsProtected(flipped));
  EXPECT_EQ(mine.Reveal("login", flipped), std::nullopt);
  EXPECT_EQ(mine.Reveal("login", text), "token");
  // The name is bound into the text: what was protected as "login" does not open as "passcode".
  EXPECT_EQ(mine.Reveal("passcode", text), std::nullopt);
  EXPECT_EQ(mine.Reveal("login", "token"), std::nullopt);
  EXPECT_EQ(other.Reveal("login", text), std::nullopt);
  // The refusal is checked again once the other store has written a secret of its own.
  ASSERT_TRUE(other.Set("login", "theirs"));
  EXPECT_EQ(other.Reveal("login", text), std::nullopt);
}

TEST(ProtectedStoreTest, ADamagedKeyHasACopyAndOnlyWithoutOneANewKeyIsMade) {
  const test::TemporaryFolder folder;
  ProtectedStore store(folder.Path());
  ASSERT_TRUE(store.Set("login", "old"));
  std::string flipped = files::Read(folder / "device.key").value();
  flipped[7] ^= 1;
  // One key has the wrong length; the other keeps its length and differs in one bit, which a check
  // of the size alone would miss.
  for (const std::string& damaged : {std::string("short"), flipped}) {
    ASSERT_TRUE(files::Replace(folder / "device.key", damaged));
    EXPECT_EQ(store.Get("login"), "old");
    ASSERT_TRUE(store.Set("login", "old"));
  }
  // With both the key and its copy damaged, the old secret is lost for good. The next Set makes a
  // new key and sets the damaged one aside.
  ASSERT_TRUE(files::Replace(folder / "device.key", "short"));
  ASSERT_TRUE(files::Replace(folder / "device.key.copy", "short"));
  EXPECT_EQ(store.Get("login"), std::nullopt);
  ASSERT_TRUE(store.Set("login", "new"));
  EXPECT_EQ(store.Get("login"), "new");
  EXPECT_TRUE(files::Exists(folder / "device.key.damaged"));
}

TEST(ProtectedStoreTest, NeverReturnsAlteredSecrets) {
  const test::TemporaryFolder folder;
  ProtectedStore store(folder.Path());
  ASSERT_TRUE(store.Set("login", "token-123"));
  const std::string path = SecretFiles(folder.Path()).at(0);
  const std::string whole = files::Read(path).value();
  // The fixed seed gives the same 500 rounds in every run.
  std::mt19937 random(7);
  for (int round = 0; round < 500; ++round) {
    std::string altered = whole;
    // Odd rounds shorten the text, possibly to nothing. Even rounds overwrite one to three bytes
    // at random places.
    if (round % 2) altered.resize(random() % whole.size());
    for (unsigned i = round % 2 ? 0 : 1 + random() % 3; i > 0 && !altered.empty(); --i) {
      altered[random() % altered.size()] = static_cast<char>(random());
    }
    const std::optional<std::string> secret = store.Reveal("login", altered);
    // A random byte can equal the one it replaces, so a text that came out unchanged is exempt.
    if (altered != whole) EXPECT_EQ(secret, std::nullopt) << altered;
  }
}

}  // namespace
}  // namespace platform
