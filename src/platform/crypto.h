#pragma once
#include <array>
#include <cstddef>
#include <optional>
#include <string>

#include "platform/bytes.h"

namespace platform {

// AES-256 in CBC mode with PKCS#7 padding. The key has 32 bytes, the initialisation vector 16; with any other
// length, and for bytes that do not decipher, the answer is nothing.
std::optional<Bytes> EncryptAes(ByteView plain, ByteView key, ByteView iv);
std::optional<Bytes> DecryptAes(ByteView enciphered, ByteView key, ByteView iv);

// AES-256-GCM under a fresh nonce, for what this device keeps: altered bytes, another key or another purpose
// open to nothing.
std::optional<Bytes> Seal(ByteView plain, ByteView key, std::string_view purpose);
std::optional<Bytes> Unseal(ByteView sealed, ByteView key, std::string_view purpose);

using Digest = std::array<std::uint8_t, 32>;
Digest Sha256(ByteView bytes);

// Tells one version of a file from another.
using Hash128 = std::array<std::uint8_t, 16>;
Hash128 HashOf(ByteView content);
// From 32 hexadecimal digits.
std::optional<Hash128> ParseHash(std::string_view text);

// Lower-case hexadecimal.
std::string ToHex(ByteView bytes);
std::string Md5Hex(ByteView bytes);
std::string Sha512Hex(ByteView bytes);

std::string ToBase64(ByteView bytes);
// Line breaks and blanks between the digits are passed over.
std::optional<Bytes> FromBase64(std::string_view text);

Bytes Gzip(ByteView plain);
// Nothing for a damaged stream, and for one that unpacks to more than `limit` bytes.
inline constexpr std::size_t kUnpackLimit = std::size_t{256} << 20;
std::optional<Bytes> Gunzip(ByteView packed, std::size_t limit = kUnpackLimit);

Bytes RandomBytes(std::size_t count);

// Takes as long for a wrong first byte as for a wrong last one.
bool EqualInConstantTime(ByteView a, ByteView b);

}  // namespace platform
