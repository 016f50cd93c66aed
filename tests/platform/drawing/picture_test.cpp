/*
 * Takes small pictures through encoding, decoding, pasting and cutting, and checks that unreadable
 * or oversized files give null instead of a picture. Decoding can happen at once or be put off to
 * later frames; the time allowed for that is a shared setting, which the test concerned puts back.
 * Sprites and materials are checked for the values they derive or copy.
 */
#include "platform/drawing/picture.h"

#include <gtest/gtest.h>

#include <fstream>
#include <limits>

#include "platform/drawing/picture_pixels.h"
#include "platform/drawing/picture_store.h"
#include "platform/log.h"
#include "platform/objects/frame.h"

namespace platform {
namespace {

const std::vector<std::uint8_t> kTwoByTwo{255, 0, 0,   255, 0, 255, 0, 255,  //
                                          0,   0, 255, 128, 9, 9,   9, 0};

TEST(Picture, SurvivesBecomingAPng) {
  const PicturePtr picture = Picture::Make(2, 2, kTwoByTwo);
  const PicturePtr again = Picture::Decode(picture->EncodePng());
  ASSERT_TRUE(again);
  EXPECT_EQ(again->Width(), 2);
  EXPECT_EQ(again->Pixels(), picture->Pixels());
  EXPECT_EQ(again->At(1, 0), (Color{0, 1, 0, 1}));
  EXPECT_NEAR(again->At(0, 1).b, 1, 0.01);
  EXPECT_EQ(again->At(1, 1).a, 0);
}

TEST(Picture, IsShownHalfAsLargeWhenItSaysSo) {
  // A PNG starts with 8 bytes of signature and a head chunk of 25, so position 33 below is where
  // the second chunk begins. The inserted text contains zero bytes, so its length of 21 has to be
  // given.
  std::string file = Picture::Make(2, 2, kTwoByTwo)->EncodePng();
  EXPECT_EQ(Sprite::Whole(Picture::Decode(file))->NativeSize(), (Vec2{2, 2}));
  // 144 dots an inch, between the head and the pixels.
  file.insert(33, std::string("\0\0\0\x09pHYs\0\0\x16\x25\0\0\x16\x25\1\x49\x52\x24\xF0", 21));
  EXPECT_EQ(Sprite::Whole(Picture::Decode(file))->NativeSize(), (Vec2{1, 1}));
}

TEST(Picture, IsNothingWhenItCannotBeRead) {
  const std::string whole = Picture::Make(2, 2, kTwoByTwo)->EncodePng();
  EXPECT_FALSE(Picture::Decode(""));
  EXPECT_FALSE(Picture::Decode("not a picture"));
  EXPECT_FALSE(Picture::Decode(whole.substr(0, 30)));
  std::string endless = whole;
  // This is the highest of the four length bytes, so the flipped bit adds 16,777,216 to the size.
  endless[33] ^= 1;  // the size of its second part: it ends behind the file
  EXPECT_FALSE(Picture::Decode(endless));
  EXPECT_FALSE(Picture::Make(2, 3, kTwoByTwo));
  // -2 * -2 is 4 pixels, which matches the 16 bytes given, so comparing the sizes alone would not
  // refuse it.
  EXPECT_FALSE(Picture::Make(-2, -2, kTwoByTwo));
  EXPECT_FALSE(Sprite::Whole(nullptr));
}

// A file of a few bytes could ask for gigabytes.
TEST(Picture, IsNothingWhenItIsTooLarge) {
  const std::vector<std::uint8_t> pixels(4097 * 4);
  const std::string wide = Picture::Make(4097, 1, pixels)->EncodePng();
  const std::string high = Picture::Make(1, 4097, pixels)->EncodePng();
  // Of the other kinds the heads are enough: 5000 x 5000.
  const std::string jpeg("\xff\xd8\xff\xc0\0\x11\x08\x13\x88\x13\x88\x03\x01\x22\0\x02\x11\x01\x03", 19);
  const std::string webP("RIFF\x1a\0\0\0WEBPVP8X\x0a\0\0\0\0\0\0\0\x87\x13\0\x87\x13\0", 30);
  for (const std::string& file : {wide, high, jpeg, webP}) {
    std::string heard;
    Living listener;
    log::Written().Add(&listener, [&](const log::Entry& entry) { heard += entry.text; });
    EXPECT_FALSE(Picture::Decode(file, "banner"));
    EXPECT_FALSE(PictureStore::DecodeLater(file, "banner"));
    EXPECT_NE(heard.find("too large"), heard.npos);
  }
}

TEST(Picture, WhereTimeIsShortOneIsDecodedAFrame) {
  const std::string file = Picture::Make(1, 1, {255, 0, 0, 255})->EncodePng();
  const PicturePtr first = PictureStore::DecodeLater(file), second = PictureStore::DecodeLater(file);
  // With no time to spend, a frame still decodes one picture, in the order they were asked for, so
  // a waiting picture always gets its turn. Asking whether the second is ready does not decode it.
  PicturePixels::SetDecodingTime(0);
  Frame::Run();
  EXPECT_TRUE(PictureStore::IsReady(*first));
  EXPECT_FALSE(PictureStore::IsReady(*second));
  EXPECT_TRUE(PictureStore::IsReady(*first));
  Frame::Run();
  EXPECT_TRUE(PictureStore::IsReady(*second));
  PicturePixels::SetDecodingTime(std::numeric_limits<double>::infinity());
  EXPECT_EQ(second->At(0, 0), (Color{1, 0, 0, 1}));

  std::string damaged = file;
  // Damages the compressed pixels and leaves the head intact: the picture is still handed out, but
  // turns out transparent once it is decoded.
  damaged[damaged.find("IDAT") + 5] ^= 0x55;
  EXPECT_EQ(PictureStore::DecodeLater(damaged)->At(0, 0).a, 0);
}

TEST(Picture, PastesOnlyWhatLiesInside) {
  const PicturePtr picture = Picture::Make(2, 2, kTwoByTwo);
  const std::vector<std::uint8_t> white(16, 255);
  // Covers columns 1 and 2 and rows -1 and 0, so only the pixel (1, 0) lies inside.
  picture->Paste(1, -1, 2, 2, white.data());
  EXPECT_EQ(picture->At(1, 0), Color());
  EXPECT_EQ(picture->At(0, 0), (Color{1, 0, 0, 1}));
  EXPECT_EQ(picture->At(1, 1).a, 0);
}

TEST(Sprite, KeepsItsCutInsideThePicture) {
  const PicturePtr picture = Picture::Make(2, 2, kTwoByTwo);
  // The cut of 5 x 5 shrinks to the one pixel left at (1, 1). At 50 pixels for 100 units it is 2
  // units large. Cuts count rows from the top and texture coordinates from the bottom, so the
  // lower row starts at 0.
  const SpritePtr sprite = Sprite::Make(picture, {1, 1, 5, 5}, {0, 1}, {}, 50);
  EXPECT_EQ(sprite->Pixels(), (Cut{1, 1, 1, 1}));
  EXPECT_EQ(sprite->NativeSize(), (Vec2{2, 2}));
  EXPECT_EQ(sprite->TextureRect(), (Rect{0.5f, 0, 0.5f, 0.5f}));
}

TEST(Material, CopiesDoNotShareTheirValues) {
  const MaterialPtr shared = Material::Named("picture");
  ASSERT_TRUE(shared);
  const MaterialPtr own = shared->Copy();
  own->additive = {0.1f, 0.1f, 0.1f, 1};
  EXPECT_EQ(shared->additive, (Color{0, 0, 0, 0}));
  EXPECT_FALSE(Material::Named("velvet"));
}

}  // namespace
}  // namespace platform
