#include "platform/crypto.h"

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

using Cipher = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

Cipher NewCipher() {
  Cipher cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  if (!cipher) throw std::bad_alloc();
  return cipher;
}

// The library counts in int.
bool Fits(std::size_t size) {
  return size <= INT_MAX - 2 * kBlockSize;
}

std::optional<Bytes> RunAes(ByteView input, ByteView key, ByteView iv, bool encrypt) {
  if (key.size() != kKeySize || iv.size() != kBlockSize || !Fits(input.size())) return {};
  const Cipher cipher = NewCipher();
  Bytes output(input.size() + kBlockSize);
  int written = 0, rest = 0;
  if (!EVP_CipherInit_ex(cipher.get(), EVP_aes_256_cbc(), nullptr, key.data(), iv.data(), encrypt) ||
      !EVP_CipherUpdate(cipher.get(), output.data(), &written, input.data(),
                        static_cast<int>(input.size())) ||
      !EVP_CipherFinal_ex(cipher.get(), output.data() + written, &rest)) {
    return {};
  }
  output.resize(written + rest);
  return output;
}

std::string DigestHex(const EVP_MD* kind, ByteView bytes) {
  std::array<std::uint8_t, EVP_MAX_MD_SIZE> digest;
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), &size, kind, nullptr)) {
    throw std::runtime_error("this kind of digest is not available");
  }
  return ToHex({digest.data(), size});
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

struct Packer : z_stream {
  Packer() : z_stream{} {}
  Packer(const Packer&) = delete;
  void Take(ByteView input) {
    next_in = const_cast<std::uint8_t*>(input.data());
    avail_in = static_cast<uInt>(input.size());
  }
};

}  // namespace

std::optional<Bytes> EncryptAes(ByteView plain, ByteView key, ByteView iv) {
  return RunAes(plain, key, iv, true);
}

std::optional<Bytes> DecryptAes(ByteView enciphered, ByteView key, ByteView iv) {
  return RunAes(enciphered, key, iv, false);
}

// nonce, enciphered bytes, tag
std::optional<Bytes> Seal(ByteView plain, ByteView key, std::string_view purpose) {
  if (key.size() != kKeySize || !Fits(plain.size()) || !Fits(purpose.size())) return {};
  const Cipher cipher = NewCipher();
  Bytes sealed = RandomBytes(kNonceSize);
  sealed.resize(kNonceSize + plain.size() + kTagSize);
  std::uint8_t* body = sealed.data() + kNonceSize;
  int size = 0;
  if (!EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), sealed.data()) ||
      !EVP_EncryptUpdate(cipher.get(), nullptr, &size, AsBytes(purpose).data(), purpose.size()) ||
      !EVP_EncryptUpdate(cipher.get(), body, &size, plain.data(), plain.size()) ||
      !EVP_EncryptFinal_ex(cipher.get(), body + size, &size) ||
      !EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, body + plain.size())) {
    return {};
  }
  return sealed;
}

std::optional<Bytes> Unseal(ByteView sealed, ByteView key, std::string_view purpose) {
  if (key.size() != kKeySize || sealed.size() < kNonceSize + kTagSize || !Fits(sealed.size()) ||
      !Fits(purpose.size())) {
    return {};
  }
  const ByteView body = sealed.subspan(kNonceSize, sealed.size() - kNonceSize - kTagSize);
  const ByteView tag = sealed.last(kTagSize);
  const Cipher cipher = NewCipher();
  Bytes plain(body.size() + kBlockSize);
  int size = 0, rest = 0;
  if (!EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), sealed.data()) ||
      !EVP_DecryptUpdate(cipher.get(), nullptr, &size, AsBytes(purpose).data(), purpose.size()) ||
      !EVP_DecryptUpdate(cipher.get(), plain.data(), &size, body.data(), body.size()) ||
      !EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagSize,
                           const_cast<std::uint8_t*>(tag.data())) ||
      EVP_DecryptFinal_ex(cipher.get(), plain.data() + size, &rest) != 1) {
    return {};
  }
  plain.resize(body.size());
  return plain;
}

Digest Sha256(ByteView bytes) {
  Digest digest;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_sha256(), nullptr)) {
    throw std::runtime_error("this kind of digest is not available");
  }
  return digest;
}

Hash128 HashOf(ByteView content) {
  const Digest digest = Sha256(content);
  Hash128 hash;
  std::copy_n(digest.begin(), hash.size(), hash.begin());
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

std::string ToHex(ByteView bytes) {
  std::string text;
  text.reserve(bytes.size() * 2);
  for (const std::uint8_t byte : bytes) {
    text += "0123456789abcdef"[byte >> 4];
    text += "0123456789abcdef"[byte & 15];
  }
  return text;
}

std::string Md5Hex(ByteView bytes) {
  return DigestHex(EVP_md5(), bytes);
}
std::string Sha512Hex(ByteView bytes) {
  return DigestHex(EVP_sha512(), bytes);
}

std::string ToBase64(ByteView bytes) {
  if (!Fits(bytes.size() / 3 * 4)) throw std::length_error("too long for Base64");
  std::string text((bytes.size() + 2) / 3 * 4, '\0');
  EVP_EncodeBlock(reinterpret_cast<std::uint8_t*>(text.data()), bytes.data(), static_cast<int>(bytes.size()));
  return text;
}

std::optional<Bytes> FromBase64(std::string_view text) {
  Bytes bytes(text.size() / 4 * 3 + 3);
  std::uint8_t* end = bytes.data();
  std::uint32_t group = 0;
  int digits = 0, padding = 0;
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
    *end++ = group >> 16;
    *end++ = group >> 8;
    *end++ = group;
    digits = 0;
  }
  // The last group may hold two digits for one byte or three for two.
  if (digits == 1 || padding != (digits ? 4 - digits : 0)) return {};
  if (digits == 2) *end++ = group >> 4;
  if (digits == 3) {
    *end++ = group >> 10;
    *end++ = group >> 2;
  }
  bytes.resize(end - bytes.data());
  return bytes;
}

Bytes Gzip(ByteView plain) {
  constexpr int kGzipFormat = 16;
  if (plain.size() > UINT_MAX) throw std::length_error("too long to pack");
  Packer stream;
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + kGzipFormat, 8,
                   Z_DEFAULT_STRATEGY) != Z_OK) {
    throw std::bad_alloc();
  }
  stream.Take(plain);
  Bytes packed(deflateBound(&stream, plain.size()));
  stream.next_out = packed.data();
  stream.avail_out = packed.size();
  const int result = deflate(&stream, Z_FINISH);
  packed.resize(stream.total_out);
  deflateEnd(&stream);
  if (result != Z_STREAM_END) throw std::runtime_error("packing did not end");
  return packed;
}

std::optional<Bytes> Gunzip(ByteView packed, std::size_t limit) {
  constexpr int kGzipFormat = 16;
  constexpr std::size_t kSmallestStream = 18;
  if (packed.size() < kSmallestStream || packed.size() > UINT_MAX) return {};
  Packer stream;
  if (inflateInit2(&stream, MAX_WBITS + kGzipFormat) != Z_OK) throw std::bad_alloc();
  const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, inflateEnd);
  stream.Take(packed);

  // The stream's last four bytes tell its unpacked size; a false one only costs a second allocation.
  const ByteView tail = packed.last(4);
  const std::size_t told = tail[0] | tail[1] << 8 | tail[2] << 16 | std::size_t{tail[3]} << 24;
  Bytes plain(std::max<std::size_t>(1, std::min({told, limit, packed.size() * 16})));
  while (true) {
    const std::size_t done = stream.total_out;
    stream.next_out = plain.data() + done;
    stream.avail_out = static_cast<uInt>(std::min<std::size_t>(plain.size() - done, UINT_MAX));
    const int result = inflate(&stream, Z_NO_FLUSH);
    if (result == Z_STREAM_END) break;
    if (result != Z_OK && result != Z_BUF_ERROR) return {};
    if (stream.total_out < plain.size()) {
      if (stream.avail_in == 0) return {};
      continue;
    }
    if (plain.size() >= limit) return {};
    plain.resize(std::min(limit, plain.size() * 2 + 4096));
  }
  plain.resize(stream.total_out);
  return plain;
}

Bytes RandomBytes(std::size_t count) {
  Bytes bytes(count);
  if (!Fits(count) || RAND_bytes(bytes.data(), static_cast<int>(count)) != 1) {
    throw std::runtime_error("no random bytes");
  }
  return bytes;
}

bool EqualInConstantTime(ByteView a, ByteView b) {
  return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}  // namespace platform
