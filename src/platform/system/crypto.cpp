#include "platform/system/crypto.h"

#include <libdeflate.h>
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <climits>

namespace platform {

namespace {

constexpr std::size_t kKeySize = 32;
constexpr std::size_t kBlockSize = 16;
constexpr std::size_t kNonceSize = 12;
constexpr std::size_t kTagSize = 16;

// The libraries count in int and want unsigned bytes.
bool Fits(std::size_t size) {
  return size <= INT_MAX - 2 * kBlockSize;
}
const std::uint8_t* Raw(std::string_view bytes) {
  return reinterpret_cast<const std::uint8_t*>(bytes.data());
}
std::uint8_t* Raw(std::string& bytes, std::size_t from = 0) {
  return reinterpret_cast<std::uint8_t*>(bytes.data()) + from;
}

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

Cipher NewCipher() {
  Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  if (!cipher) throw std::bad_alloc();
  return cipher;
}

std::optional<std::string> RunAes(std::string_view input, std::string_view key, std::string_view iv,
                                  bool encrypt) {
  if (key.size() != kKeySize || iv.size() != kBlockSize || !Fits(input.size())) return {};
  const Cipher cipher = NewCipher();
  std::string output(input.size() + kBlockSize, '\0');
  int written = 0, rest = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, Raw(key), Raw(iv), encrypt) ||
      !EVP_CipherUpdate(cipher.get(), Raw(output), &written, Raw(input), input.size()) ||
      !EVP_CipherFinal_ex(cipher.get(), Raw(output, written), &rest)) {
    return {};
  }
  output.resize(written + rest);
  return output;
}

std::string RunDigest(const EVP_MD* kind, std::string_view bytes) {
  std::string digest(EVP_MAX_MD_SIZE, '\0');
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), Raw(digest), &size, kind, nullptr)) {
    throw std::runtime_error("this kind of digest is not available");
  }
  digest.resize(size);
  return digest;
}

// 0 to 63 for a digit, kBlank for what is passed over, kNoDigit for all else.
constexpr std::uint8_t kBlank = 64, kNoDigit = 65;
constexpr std::string_view kDigits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr auto kDigitValues = [] {
  std::array<std::uint8_t, 256> values;
  values.fill(kNoDigit);
  for (const char blank : {' ', '\t', '\r', '\n'}) values[static_cast<std::uint8_t>(blank)] = kBlank;
  for (std::size_t i = 0; i < kDigits.size(); ++i) values[static_cast<std::uint8_t>(kDigits[i])] = i;
  return values;
}();

constexpr int kGzipFormat = 16;
constexpr std::size_t kBestPacking = 1032;  // of the format

struct PackStream : z_stream {
  explicit PackStream(std::string_view input) : z_stream{} {
    next_in = const_cast<std::uint8_t*>(Raw(input));
    avail_in = static_cast<uInt>(input.size());
  }
};

}  // namespace

std::optional<std::string> EncryptAes(std::string_view plain, std::string_view key, std::string_view iv) {
  return RunAes(plain, key, iv, true);
}

std::optional<std::string> DecryptAes(std::string_view enciphered, std::string_view key,
                                      std::string_view iv) {
  return RunAes(enciphered, key, iv, false);
}

// nonce, enciphered bytes, tag
std::optional<std::string> Seal(std::string_view plain, std::string_view key, std::string_view purpose) {
  if (key.size() != kKeySize || !Fits(plain.size()) || !Fits(purpose.size())) return {};
  const Cipher cipher = NewCipher();
  std::string sealed = RandomBytes(kNonceSize);
  sealed.resize(kNonceSize + plain.size() + kTagSize);
  std::uint8_t* body = Raw(sealed, kNonceSize);
  int size = 0;
  if (!EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Raw(key), Raw(sealed)) ||
      !EVP_EncryptUpdate(cipher.get(), nullptr, &size, Raw(purpose), purpose.size()) ||
      !EVP_EncryptUpdate(cipher.get(), body, &size, Raw(plain), plain.size()) ||
      !EVP_EncryptFinal_ex(cipher.get(), body + size, &size) ||
      !EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, body + plain.size())) {
    return {};
  }
  return sealed;
}

std::optional<std::string> Unseal(std::string_view sealed, std::string_view key, std::string_view purpose) {
  if (key.size() != kKeySize || sealed.size() < kNonceSize + kTagSize || !Fits(sealed.size()) ||
      !Fits(purpose.size())) {
    return {};
  }
  const std::string_view body = sealed.substr(kNonceSize, sealed.size() - kNonceSize - kTagSize);
  std::string tag(sealed.substr(sealed.size() - kTagSize));
  const Cipher cipher = NewCipher();
  std::string plain(body.size() + kBlockSize, '\0');
  int size = 0, rest = 0;
  if (!EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, Raw(key), Raw(sealed)) ||
      !EVP_DecryptUpdate(cipher.get(), nullptr, &size, Raw(purpose), purpose.size()) ||
      !EVP_DecryptUpdate(cipher.get(), Raw(plain), &size, Raw(body), body.size()) ||
      !EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag.data()) ||
      EVP_DecryptFinal_ex(cipher.get(), Raw(plain, size), &rest) != 1) {
    return {};
  }
  plain.resize(body.size());
  return plain;
}

std::string Sha256(std::string_view bytes) {
  return RunDigest(EVP_sha256(), bytes);
}
std::string Md5Hex(std::string_view bytes) {
  return ToHex(RunDigest(EVP_md5(), bytes));
}
std::string Sha512Hex(std::string_view bytes) {
  return ToHex(RunDigest(EVP_sha512(), bytes));
}

std::string ToHex(std::string_view bytes) {
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const std::uint8_t byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

Hash128 HashOf(std::string_view content) {
  Hash128 hash;
  std::copy_n(Sha256(content).begin(), hash.size(), hash.begin());
  return hash;
}

std::optional<Hash128> ParseHash(std::string_view text) {
  Hash128 hash;
  if (text.size() != hash.size() * 2) return {};
  for (std::size_t i = 0; i < hash.size(); ++i) {
    const char* digits = text.data() + i * 2;
    if (std::from_chars(digits, digits + 2, hash[i], 16).ptr != digits + 2) return {};
  }
  return hash;
}

std::string ToText(const Hash128& hash) {
  return ToHex({reinterpret_cast<const char*>(hash.data()), hash.size()});
}

std::string ToBase64(std::string_view bytes) {
  if (!Fits(bytes.size() / 3 * 4)) throw std::length_error("too long for Base64");
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(Raw(text), Raw(bytes), static_cast<int>(bytes.size()));
  return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
  std::string bytes(text.size() / 4 * 3 + 3, '\0');
  char* end = bytes.data();
  std::uint32_t group = 0;
  int digits = 0, padding = 0;
  // Whole groups at once, as long as nothing but digits comes.
  while (text.size() >= 4) {
    std::array<std::uint8_t, 4> values;
    for (int i = 0; i < 4; ++i) values[i] = kDigitValues[static_cast<std::uint8_t>(text[i])];
    if ((values[0] | values[1] | values[2] | values[3]) >= kBlank) break;
    group = values[0] << 18 | values[1] << 12 | values[2] << 6 | values[3];
    *end++ = static_cast<char>(group >> 16);
    *end++ = static_cast<char>(group >> 8);
    *end++ = static_cast<char>(group);
    text.remove_prefix(4);
  }
  for (const char c : text) {
    const std::uint8_t value = kDigitValues[static_cast<std::uint8_t>(c)];
    if (value == kBlank) continue;
    if (c == '=') {
      ++padding;
      continue;
    }
    if (value == kNoDigit || padding) return {};
    group = group << 6 | value;
    if (++digits < 4) continue;
    *end++ = static_cast<char>(group >> 16);
    *end++ = static_cast<char>(group >> 8);
    *end++ = static_cast<char>(group);
    digits = 0;
  }
  // The last group may hold two digits for one byte or three for two.
  if (digits == 1 || padding != (digits ? 4 - digits : 0)) return {};
  if (digits == 2) *end++ = static_cast<char>(group >> 4);
  if (digits == 3) {
    *end++ = static_cast<char>(group >> 10);
    *end++ = static_cast<char>(group >> 2);
  }
  bytes.resize(end - bytes.data());
  return bytes;
}

std::string Gzip(std::string_view plain) {
  if (plain.size() > UINT_MAX) throw std::length_error("too long to pack");
  PackStream stream(plain);
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + kGzipFormat, 8,
                   Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::bad_alloc();
  }
  std::string packed(deflateBound(&stream, plain.size()), '\0');
  stream.next_out = Raw(packed);
  stream.avail_out = packed.size();
  const int result = deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  if (result != Z_STREAM_END) throw std::runtime_error("packing did not end");
  return packed;
}

std::optional<std::string> Gunzip(std::string_view packed, std::size_t limit) {
  constexpr std::size_t kSmallestStream = 18;
  if (packed.size() < kSmallestStream) return {};
  static const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(
      libdeflate_alloc_decompressor(), &libdeflate_free_decompressor);
  if (!unpacker) throw std::bad_alloc();
  // The stream's last four bytes tell its unpacked size. A false one is noticed, and asks for no more room
  // than such a stream can fill.
  std::size_t told = 0, size = 0;
  for (int i = 1; i <= 4; ++i) told = told << 8 | static_cast<std::uint8_t>(packed[packed.size() - i]);
  if (told > limit || told / kBestPacking > packed.size()) return {};
  std::string plain(std::max<std::size_t>(told, 1), '\0');
  const libdeflate_result result = libdeflate_gzip_decompress(unpacker.get(), packed.data(), packed.size(),
                                                              plain.data(), plain.size(), &size);
  if (result != LIBDEFLATE_SUCCESS) return {};
  plain.resize(size);
  return plain;
}

std::string RandomBytes(std::size_t count) {
  std::string bytes(count, '\0');
  if (!Fits(count) || RAND_bytes(Raw(bytes), static_cast<int>(count)) != 1) {
    throw std::runtime_error("no random bytes");
  }
  return bytes;
}

bool EqualInConstantTime(std::string_view a, std::string_view b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace platform
