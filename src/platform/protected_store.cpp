/*
 * Keeps secrets as sealed files in one folder, one file for each name. Setting seals the text with
 * the device's key and the name, marks it and replaces the file; getting goes the same way back
 * and gives nothing when a step fails. The key lies in the same folder and is made when something
 * is first protected.
 */
#include "platform/protected_store.h"

#include "platform/crypto.h"
#include "platform/files.h"
#include "platform/log.h"

namespace platform {

namespace {

constexpr std::size_t kKeySize = 32;
constexpr std::string_view kMark = "protected:1:";

}  // namespace

ProtectedStore::ProtectedStore(std::string folder) : folder_(std::move(folder)) {}
ProtectedStore::ProtectedStore() : ProtectedStore(files::DataFolder() + "/protected") {}

std::optional<std::string> ProtectedStore::Get(std::string_view name) const {
  const std::optional<std::string> content = files::Read(FileOf(name));
  return content ? Reveal(name, *content) : std::nullopt;
}

bool ProtectedStore::Set(std::string_view name, std::string_view secret) {
  const std::optional<std::string> text = Protect(name, secret);
  return text && files::Replace(FileOf(name), *text);
}

bool ProtectedStore::Delete(std::string_view name) {
  return files::Delete(FileOf(name));
}

bool ProtectedStore::IsProtected(std::string_view text) {
  return text.starts_with(kMark);
}

std::optional<std::string> ProtectedStore::Protect(std::string_view name, std::string_view secret) {
  const std::optional<std::string> key = KeyOrNew();
  const std::optional<std::string> sealed = key ? Seal(secret, *key, name) : std::nullopt;
  if (!sealed) return {};
  return std::string(kMark) + ToBase64(*sealed);
}

std::optional<std::string> ProtectedStore::Reveal(std::string_view name, std::string_view text) const {
  // Text without the mark is turned down before the key is read, and without a warning.
  if (!IsProtected(text)) return {};
  const std::optional<std::string> key = Key();
  const std::optional<std::string> sealed = FromBase64(text.substr(kMark.size()));
  // A missing key, broken Base64 and a failed unsealing all end in the warning below. The name
  // must be the one used for sealing.
  const std::optional<std::string> secret = key && sealed ? Unseal(*sealed, *key, name) : std::nullopt;
  if (!secret) {
    log::Warning("refused a protected text that this device did not write: " + std::string(name));
    return {};
  }
  return secret;
}

// A name may hold anything; its digest is a safe file name.
std::string ProtectedStore::FileOf(std::string_view name) const {
  return folder_ + "/" + ToHex(Sha256(name));
}

// Read each time, so that two programs that start together end up with the same key.
std::optional<std::string> ProtectedStore::Key() const {
  std::optional<std::string> key = files::Read(folder_ + "/device.key");
  // A key of another length, say 31 bytes, counts as none.
  if (key && key->size() != kKeySize) return {};
  return key;
}

std::optional<std::string> ProtectedStore::KeyOrNew() {
  if (std::optional<std::string> key = Key()) return key;
  const std::string path = folder_ + "/device.key";
  if (files::Exists(path)) {
    // One that cannot be read just now may be whole, and every secret hangs on it.
    if (!files::Read(path)) return {};
    // The file can be read but holds no usable key, so it is moved away before a new one takes its
    // path.
    files::SetAside(path);
  }
  // The key is read back instead of returned directly, so that a program that replaced the file in
  // the meantime has its key used here too.
  return files::Replace(path, RandomBytes(kKeySize)) ? Key() : std::nullopt;
}

}  // namespace platform
