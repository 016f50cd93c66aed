#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "platform/system/crypto.h"

namespace AssetBundleManager {

// Says that a string is bytes and no text: text is enciphered to Base64, bytes to bytes.
struct Bytes {
  std::string_view content;
};

// AES-256 in CBC mode. Key and initialisation vector are used character by character: 32 and 16 of them.
// The answer is nothing for empty input and for what cannot be deciphered.
class EncryptHelper {
 public:
  static std::optional<std::string> Encrypt(Bytes plain, std::string_view key, std::string_view iv);
  static std::optional<std::string> Encrypt(std::string_view text, std::string_view key, std::string_view iv);
  static std::optional<std::string> Decrypt(Bytes enciphered, std::string_view key, std::string_view iv);
  static std::optional<std::string> Decrypt(std::string_view base64, std::string_view key,
                                            std::string_view iv);

  static std::string Md5hex(std::string_view content);

  // The present moment, different for every call to the server.
  static std::string GetNonce();
  static std::string GenerateKey(std::string_view privateKey, std::string_view publicKey,
                                 std::string_view nonce);
};

class GzipHelper {
 public:
  // Nothing for empty input, and for what is no whole gzip stream.
  static std::optional<std::string> Compress(std::string_view content);
  static std::optional<std::string> Decompress(std::string_view packed,
                                               std::size_t limit = platform::kUnpackLimit);
};

}  // namespace AssetBundleManager
