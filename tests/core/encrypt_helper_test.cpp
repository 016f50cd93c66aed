/*
 * Checks the helpers that encrypt, compress and sign what goes to the server: a round trip for
 * text and for bytes, nullopt for input that cannot be used, the key of a call, and the nonce.
 */
#include "core/encrypt_helper.h"

#include <gmock/gmock.h>

#include <set>

#include "platform/system/clock.h"

namespace AssetBundleManager {
namespace {

const std::string kKey = "0123456789abcdef0123456789abcdef";
const std::string kIv = "fedcba9876543210";

TEST(EncryptHelperTest, TextBecomesBase64AndBytesStayBytes) {
  const std::string call = R"({"method":"Quest.main_enter"})";
  const std::optional<std::string> text = EncryptHelper::Encrypt(call, kKey, kIv);
  const std::optional<std::string> bytes = EncryptHelper::Encrypt(Bytes{call}, kKey, kIv);
  ASSERT_TRUE(text && bytes);
  // The call has 29 bytes and is padded to the next multiple of 16, which is 32. As Base64, 32
  // bytes become 11 groups of 4 characters, hence 44.
  EXPECT_EQ(bytes->size(), 32u);
  EXPECT_EQ(text->size(), 44u);
  EXPECT_EQ(EncryptHelper::Decrypt(*text, kKey, kIv), call);
  EXPECT_EQ(EncryptHelper::Decrypt(Bytes{*bytes}, kKey, kIv), call);
  // 16 bytes fill a block exactly, and the padding still adds a whole one.
  EXPECT_EQ(EncryptHelper::Encrypt(Bytes{kIv}, kKey, kIv)->size(), 32u);
}

TEST(EncryptHelperTest, GivesNothingForEmptyOrDamagedInput) {
  EXPECT_EQ(EncryptHelper::Encrypt("", kKey, kIv), std::nullopt);
  EXPECT_EQ(EncryptHelper::Encrypt(Bytes{}, kKey, kIv), std::nullopt);
  EXPECT_EQ(EncryptHelper::Decrypt("", kKey, kIv), std::nullopt);
  EXPECT_EQ(EncryptHelper::Decrypt("no Base64!", kKey, kIv), std::nullopt);
  // Proper Base64, but only 3 bytes, which is no whole block.
  EXPECT_EQ(EncryptHelper::Decrypt("Zm9v", kKey, kIv), std::nullopt);
  EXPECT_EQ(GzipHelper::Compress(""), std::nullopt);
  EXPECT_EQ(GzipHelper::Decompress(""), std::nullopt);
  EXPECT_EQ(GzipHelper::Decompress("<html>Service Unavailable</html>"), std::nullopt);
  EXPECT_EQ(GzipHelper::Decompress(*GzipHelper::Compress("answer")), "answer");
}

TEST(EncryptHelperTest, DerivesTheKeyOfACall) {
  EXPECT_EQ(EncryptHelper::GenerateKey("a", "b", "c"), EncryptHelper::Md5hex("abc"));
  EXPECT_EQ(EncryptHelper::Md5hex("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(EncryptHelperTest, ANonceIsTheTimeWithItsFraction) {
  platform::VirtualTime time(platform::DateTime(2017, 7, 14, 2, 40));
  platform::Clock::Use(&time);
  EXPECT_EQ(EncryptHelper::GetNonce(), "1500000000");
  time.Advance(0.123456789);
  // Fifteen digits in all: ten for the seconds leave five for the fraction, so .123456789 is
  // rounded to .12346.
  EXPECT_EQ(EncryptHelper::GetNonce(), "1500000000.12346");
  time.Advance(0.5 - 0.123456789);
  EXPECT_EQ(EncryptHelper::GetNonce(), "1500000000.5");
  // The clock must let go of time before it goes out of scope.
  platform::Clock::Use(nullptr);
}

TEST(EncryptHelperTest, NoTwoCallsHaveTheSameNonce) {
  std::set<std::string> nonces;
  // Calls this close together can fall within the same last digit of the time, and still have to
  // differ.
  for (int call = 0; call < 1000; ++call) nonces.insert(EncryptHelper::GetNonce());
  EXPECT_EQ(nonces.size(), 1000u);
}

}  // namespace
}  // namespace AssetBundleManager
