#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

// Bytes travel in std::string here, as everywhere below the game.
namespace platform {

// AES-256 in CBC mode with PKCS#7 padding. The key has 32 bytes, the initialisation vector 16; with any other
// length, and for bytes that do not decipher, the answer is nothing.
std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view iv);
std::optional<std::string> DecryptAes(std::string_view enciphered, std::string_view key, std::string_view iv);

// AES-256-GCM under a fresh nonce, for what this device keeps: altered bytes, another key or another purpose
// open to nothing.
std::optional<std::string> Seal(std::string_view plain, std::string_view key, std::string_view purpose);
std::optional<std::string> Unseal(std::string_view sealed, std::string_view key, std::string_view purpose);

std::string Sha256(std::string_view bytes);  // the 32 bytes themselves

// Lower-case hexadecimal.
std::string ToHex(std::string_view bytes);
std::string Md5Hex(std::string_view bytes);
std::string Sha512Hex(std::string_view bytes);

// Tells one version of a file from another.
using Hash128 = std::array<std::uint8_t, 16>;
Hash128 HashOf(std::string_view content);
// From and to 32 hexadecimal digits.
std::optional<Hash128> ParseHash(std::string_view text);
std::string ToText(const Hash128& hash);

std::string ToBase64(std::string_view bytes);
// Line breaks and blanks between the digits are passed over.
std::optional<std::string> FromBase64(std::string_view text);

std::string Gzip(std::string_view plain);
// Nothing for a damaged stream, and for one that unpacks to more than `limit` bytes.
inline constexpr std::size_t kUnpackLimit = std::size_t{256} << 20;
std::optional<std::string> Gunzip(std::string_view packed, std::size_t limit = kUnpackLimit);

std::string RandomBytes(std::size_t count);

// Takes as long for a wrong first byte as for a wrong last one.
bool EqualInConstantTime(std::string_view a, std::string_view b);

}  // namespace platform
