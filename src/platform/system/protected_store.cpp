#include "platform/system/protected_store.h"

#include "platform/log.h"
#include "platform/system/crypto.h"
#include "platform/system/files.h"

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
  if (text.size() < kMark.size()) return false;
  std::size_t same = 0;
  for (std::size_t i = 0; i < kMark.size(); ++i) same += text[i] == kMark[i];
  return same > kMark.size() / 2;
}

std::optional<std::string> ProtectedStore::Protect(std::string_view name, std::string_view secret) {
  const std::optional<std::string> key = KeyOrNew();
  const std::optional<std::string> sealed = key ? Seal(secret, *key, name) : std::nullopt;
  if (!sealed) return {};
  return std::string(kMark) + ToBase64(*sealed);
}

std::optional<std::string> ProtectedStore::Reveal(std::string_view name, std::string_view text) const {
  if (!text.starts_with(kMark)) return {};
  if (const std::optional<std::string> sealed = FromBase64(text.substr(kMark.size()))) {
    for (const std::string& key : Keys()) {
      if (std::optional<std::string> secret = Unseal(*sealed, key, name)) return secret;
    }
  }
  log::Warning("refused a protected text that this device did not write: " + std::string(name));
  return {};
}

// A name may hold anything; its digest is a safe file name.
std::string ProtectedStore::FileOf(std::string_view name) const {
  return folder_ + "/" + ToHex(Sha256(name));
}

// Read each time, so that two programs that start together end up with the same key. The copy ends with a
// digest of the key; the key itself cannot tell whether it is whole.
std::vector<std::string> ProtectedStore::Keys() const {
  std::vector<std::string> keys;
  const std::string copy = files::Read(CopyOfKey()).value_or("");
  if (copy.size() > kKeySize && copy.substr(kKeySize) == Sha256(copy.substr(0, kKeySize))) {
    keys.push_back(copy.substr(0, kKeySize));
  }
  const std::optional<std::string> key = files::Read(folder_ + "/device.key");
  if (key && key->size() == kKeySize && (keys.empty() || keys[0] != *key)) keys.push_back(*key);
  return keys;
}

std::optional<std::string> ProtectedStore::KeyOrNew() {
  const std::string path = folder_ + "/device.key";
  std::vector<std::string> keys = Keys();
  if (keys.empty()) {
    for (const std::string& file : {path, CopyOfKey()}) {
      if (!files::Exists(file)) continue;
      // One that cannot be read just now may be whole, and every secret hangs on it.
      if (!files::Read(file)) return {};
      files::SetAside(file);
    }
    if (!files::Replace(path, RandomBytes(kKeySize))) return {};
    keys = Keys();
    if (keys.empty()) return {};
  }
  const std::string whole = keys[0] + Sha256(keys[0]);
  const std::optional<std::string> copy = files::Read(CopyOfKey());
  const bool isCopied = copy ? *copy == whole : files::Exists(CopyOfKey());
  if (!isCopied && !files::Replace(CopyOfKey(), whole)) log::Warning("the device's key has no copy");
  return keys[0];
}

}  // namespace platform
