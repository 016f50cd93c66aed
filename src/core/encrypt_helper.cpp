/*
 * Wraps the platform's AES, MD5, Base64 and gzip calls in static helpers. The text variants put a
 * Base64 step around the byte variants, and a failure in either step comes back as an empty
 * optional. GetNonce() is the one helper that keeps state between calls.
 */
#include "core/encrypt_helper.h"

#include "platform/system/clock.h"
#include "platform/system/crypto.h"

namespace AssetBundleManager {

std::optional<std::string> EncryptHelper::Encrypt(Bytes plain, std::string_view key, std::string_view iv) {
  if (plain.content.empty()) return {};
  return platform::EncryptAes(plain.content, key, iv);
}

std::optional<std::string> EncryptHelper::Encrypt(std::string_view text, std::string_view key,
                                                  std::string_view iv) {
  const std::optional<std::string> enciphered = Encrypt(Bytes{text}, key, iv);
  if (!enciphered) return {};
  return platform::ToBase64(*enciphered);
}

std::optional<std::string> EncryptHelper::Decrypt(Bytes enciphered, std::string_view key,
                                                  std::string_view iv) {
  if (enciphered.content.empty()) return {};
  return platform::DecryptAes(enciphered.content, key, iv);
}

std::optional<std::string> EncryptHelper::Decrypt(std::string_view base64, std::string_view key,
                                                  std::string_view iv) {
  const std::optional<std::string> enciphered = platform::FromBase64(base64);
  return enciphered ? Decrypt(Bytes{*enciphered}, key, iv) : std::nullopt;
}

std::string EncryptHelper::Md5hex(std::string_view content) {
  return platform::Md5Hex(content);
}

std::string EncryptHelper::GetNonce() {
  constexpr int kDigits = 15;
  constexpr double kStep = 2e-5;  // is seen in the last digit
  static double last = 0;
  const double now = platform::Clock::UnixTime();
  // With last at 100, a clock of 100.00001 is too close, so 100.00002 is used. A clock of 105 is
  // taken as it is, and so is 98, since it lies more than a second back.
  const bool isSameMoment = now < last + kStep && now > last - 1;  // else the clock was set back
  last = isSameMoment ? last + kStep : now;
  std::array<char, 32> text;
  const auto end =
      std::to_chars(text.data(), text.data() + text.size(), last, std::chars_format::general, kDigits);
  return {text.data(), end.ptr};
}

std::string EncryptHelper::GenerateKey(std::string_view privateKey, std::string_view publicKey,
                                       std::string_view nonce) {
  // The parts are joined without a separator, and their order decides the hash.
  return Md5hex(std::string(privateKey).append(publicKey).append(nonce));
}

std::optional<std::string> GzipHelper::Compress(std::string_view content) {
  if (content.empty()) return {};
  return platform::Gzip(content);
}

std::optional<std::string> GzipHelper::Decompress(std::string_view packed, std::size_t limit) {
  return platform::Gunzip(packed, limit);
}

}  // namespace AssetBundleManager
