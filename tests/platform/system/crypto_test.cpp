#include "platform/system/crypto.h"

#include <gmock/gmock.h>

namespace platform {
namespace {

const std::string kKey = "0123456789abcdef0123456789abcdef";
const std::string kIv = "fedcba9876543210";

std::string Repeated(std::string_view text, int times) {
  std::string all;
  for (int i = 0; i < times; ++i) all += text;
  return all;
}

TEST(CryptoTest, AesAgreesWithThePublishedVector) {
  const std::string key =
      "\x60\x3d\xeb\x10\x15\xca\x71\xbe\x2b\x73\xae\xf0\x85\x7d\x77\x81"
      "\x1f\x35\x2c\x07\x3b\x61\x08\xd7\x2d\x98\x10\xa3\x09\x14\xdf\xf4";
  const std::string iv = {0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15};
  const std::string plain = "\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a";
  const std::optional<std::string> enciphered = EncryptAes(plain, key, iv);
  ASSERT_TRUE(enciphered);
  EXPECT_EQ(enciphered->size(), 32u);  // a full block of padding follows
  EXPECT_EQ(ToHex(*enciphered).substr(0, 32), "f58c4c04d6e5f1ba779eabfb5f7bfbd6");
  EXPECT_EQ(ToHex(DecryptAes(*enciphered, key, iv).value()), ToHex(plain));
}

TEST(CryptoTest, AesGivesNothingForWhatItCannotDecipher) {
  const std::string enciphered = EncryptAes("a call to the server", kKey, kIv).value();
  EXPECT_EQ(DecryptAes(enciphered, kKey, kIv).value(), "a call to the server");
  EXPECT_EQ(DecryptAes(std::string_view(enciphered).substr(1), kKey, kIv), std::nullopt);
  EXPECT_EQ(DecryptAes({}, kKey, kIv), std::nullopt);
  EXPECT_EQ(DecryptAes(enciphered, kKey.substr(1), kIv), std::nullopt);
  EXPECT_EQ(EncryptAes(enciphered, kKey, "short"), std::nullopt);
}

TEST(CryptoTest, SealedBytesOpenOnlyWhole) {
  const std::string sealed = Seal("token", kKey, "login").value();
  EXPECT_EQ(Unseal(sealed, kKey, "login").value(), "token");
  EXPECT_NE(Seal("token", kKey, "login"), sealed);
  EXPECT_EQ(Unseal(Seal({}, kKey, "").value(), kKey, ""), "");

  EXPECT_EQ(Unseal(sealed, kKey, "other"), std::nullopt);
  EXPECT_EQ(Unseal(sealed, Repeated("f", 32), "login"), std::nullopt);
  for (std::size_t i = 0; i < sealed.size(); ++i) {
    EXPECT_EQ(Unseal(sealed.substr(0, i), kKey, "login"), std::nullopt);
    std::string altered = sealed;
    altered[i] ^= 1;
    EXPECT_EQ(Unseal(altered, kKey, "login"), std::nullopt);
  }
}

TEST(CryptoTest, DigestsAreLowerCaseHexadecimal) {
  EXPECT_EQ(Md5Hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
  EXPECT_EQ(Md5Hex({}), "d41d8cd98f00b204e9800998ecf8427e");
  EXPECT_EQ(Sha512Hex("abc"),
            "ddaf35a193617abacc417349ae20413112e6fa4e89a97ea20a9eeee64b55d39a"
            "2192992a274fc1a836ba3c23a3feebbd454d4423643ce80e2a9ac94fa54ca49f");
  EXPECT_EQ(ToHex(Sha256("abc")), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

TEST(CryptoTest, Base64ReadsWhatItWrites) {
  for (const auto& [plain, text] : std::map<std::string, std::string>{
           {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xfb\xff\xbf", "+/+/"}}) {
    EXPECT_EQ(ToBase64(plain), text);
    EXPECT_EQ(FromBase64(text).value(), plain);
  }
  EXPECT_EQ(FromBase64("Zm9v\r\nZg= =\n").value(), "foof");
  for (const char* text : {"Z", "Zg", "Zg=", "Zg===", "Zm9v=", "Zg==Zg==", "Zm9-", "Zm9v\x80"}) {
    EXPECT_EQ(FromBase64(text), std::nullopt) << text;
  }
}

TEST(CryptoTest, GzipUnpacksToWhatWasPackedAndNoFurther) {
  const std::string answer = Repeated("{\"card_id\":10110001},", 100000);
  for (const std::string& plain : {std::string(), std::string("x"), answer}) {
    const std::string packed = Gzip(plain);
    EXPECT_EQ(Gunzip(packed, plain.size() + 1).value(), plain);
  }
  const std::string packed = Gzip(answer);
  EXPECT_TRUE(Gunzip(packed, answer.size()));
  EXPECT_EQ(Gunzip(packed, answer.size() - 1), std::nullopt);
  EXPECT_EQ(Gunzip(packed.substr(0, packed.size() - 1)), std::nullopt);
  EXPECT_EQ(Gunzip("this is no packed stream at all"), std::nullopt);
  std::string altered = packed;
  altered[altered.size() - 6] ^= 1;  // the check sum
  EXPECT_EQ(Gunzip(altered), std::nullopt);
}

TEST(CryptoTest, ComparesAndDrawsBytes) {
  EXPECT_TRUE(EqualInConstantTime("same", "same"));
  EXPECT_FALSE(EqualInConstantTime("same", "sane"));
  EXPECT_FALSE(EqualInConstantTime("same", "sam"));
  EXPECT_EQ(RandomBytes(32).size(), 32u);
  EXPECT_NE(RandomBytes(32), RandomBytes(32));
}

}  // namespace
}  // namespace platform
