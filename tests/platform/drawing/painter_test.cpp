/*
 * Draws into a window that is not displayed, captures the result and compares single pixels with
 * colours worked out by hand. The fixture gives each test a new window and painter, and turns
 * places in layout units, with the origin in the middle and y upwards, into pixels. What a test
 * sets on the painter stays set until the surrounding scope ends, so the blend cases open a scope
 * in each round. The last test draws nothing and only asks for the sprites of the look.
 */
#include "platform/drawing/painter.h"

#include <gtest/gtest.h>

#include "platform/drawing/look.h"
#include "platform/system/window.h"

namespace platform {
namespace {

constexpr Rect kAll{-kLayoutWidth / 2, -kLayoutHeight / 2, kLayoutWidth, kLayoutHeight};

PicturePtr Plain(Color color, int size = 4) {
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < size * size; ++i) {
    for (float part : {color.r, color.g, color.b, color.a}) {
      pixels.push_back(static_cast<std::uint8_t>(std::lround(part * 255)));
    }
  }
  return Picture::Make(size, size, pixels);
}

class PainterTest : public testing::Test {
 protected:
  // At a place in layout units, after everything drawn so far.
  Color Seen(Vec2 place) {
    // Rows count downwards while y counts upwards: (0, 30) reads column 512 and row 258, which
    // covers y from 29 to 30.
    return painter.Capture()->At(static_cast<int>(place.x + 512), static_cast<int>(288 - place.y));
  }
  void ExpectSeen(Color wanted, Vec2 place = {}, const char* what = "") {
    const Color seen = Seen(place);
    EXPECT_NEAR(seen.r, wanted.r, 0.012) << what;
    EXPECT_NEAR(seen.g, wanted.g, 0.012) << what;
    EXPECT_NEAR(seen.b, wanted.b, 0.012) << what;
  }

  Window window{{.display = false}};
  Painter& painter = window.Begin();
};

TEST_F(PainterTest, BlendsWithWhatLiesBelow) {
  const Color below{0.2f, 0.4f, 0.8f, 1}, above{0.5f, 0.25f, 0.5f, 1};
  // The red parts as examples, 0.2 below and 0.5 above: Multiply at half strength goes half the
  // way from 0.2 to 0.1, which is 0.15; Screen gives 1 - 0.8 * 0.5 = 0.6; Subtract leaves 0.2 * (1
  // - 0.5) = 0.1. Add stops at 1. Erase keeps 1 - alpha of the ground and Mask keeps alpha, so at
  // 0.5 both leave half.
  const struct {
    Blend blend;
    float alpha;
    Color wanted;
  } cases[] = {
      {Blend::Normal, 1, above},
      {Blend::Normal, 0.5f, {0.35f, 0.325f, 0.65f}},
      {Blend::Layer, 1, above},
      {Blend::Add, 1, {0.7f, 0.65f, 1}},
      {Blend::Add, 0.5f, {0.45f, 0.525f, 1}},
      {Blend::Multiply, 1, {0.1f, 0.1f, 0.4f}},
      {Blend::Multiply, 0.5f, {0.15f, 0.25f, 0.6f}},
      {Blend::Screen, 1, {0.6f, 0.55f, 0.9f}},
      {Blend::Subtract, 1, {0.1f, 0.3f, 0.4f}},
      {Blend::Erase, 0.5f, {0.1f, 0.2f, 0.4f}},
      {Blend::Mask, 0.5f, {0.1f, 0.2f, 0.4f}},
  };
  for (const auto& c : cases) {
    // Puts the blend mode back after each case; otherwise the next fill of the ground would itself
    // be blended.
    const Painter::Scope scope(painter);
    painter.Fill(kAll, below);
    painter.SetBlend(c.blend);
    painter.Image(Plain(above), {-10, -10, 20, 20}, Color().WithAlpha(c.alpha));
    ExpectSeen(c.wanted, {}, ("blend " + std::to_string(static_cast<int>(c.blend))).c_str());
    ExpectSeen(below, {11, 0});
  }
}

// Runs of opaque and of empty pixels take a shorter way.
TEST_F(PainterTest, EveryPixelOfALongRowCounts) {
  constexpr int kWide = 61;
  // Repeats every 23 pixels: 11 opaque, 9 empty, 3 at a fifth. The row of 61 ends in the middle of
  // an empty run.
  const auto alphaAt = [](int x) { return x % 23 < 11 ? 255 : x % 23 < 20 ? 0 : 51; };
  std::vector<std::uint8_t> pixels;
  for (int x = 0; x < kWide; ++x) {
    for (const int part : {255, 0, 0, alphaAt(x)}) pixels.push_back(static_cast<std::uint8_t>(part));
  }
  for (const float shown : {1.0f, 0.5f}) {
    painter.Fill(kAll, {0, 0, 1, 1});
    painter.Image(Picture::Make(kWide, 1, pixels), {0, 0, kWide, 1}, Color().WithAlpha(shown));
    const PicturePtr seen = painter.Capture();
    for (int x = 0; x < kWide; ++x) {
      const float part = static_cast<float>(alphaAt(x)) / 255 * shown;
      EXPECT_NEAR(seen->At(512 + x, 287).r, part, 0.012) << x;
      EXPECT_NEAR(seen->At(512 + x, 287).b, 1 - part, 0.012) << x;
    }
  }
}

TEST_F(PainterTest, MaterialsColourAPicture) {
  const PicturePtr picture = Plain({0.2f, 0.4f, 0.6f, 1}), white = Plain({}), clear = Plain({1, 1, 1, 0});
  const auto make = [](Material::Look look, auto change) {
    Material material(look);
    change(material);
    return material;
  };
  using Look = Material::Look;
  // The ground is black, so alpha simply scales the result: the first tint leaves 0.4 * 0.5 * 0.5
  // = 0.1 of green. Grey weighs the parts, 0.299 * 0.2 + 0.587 * 0.4 + 0.114 * 0.6 = 0.363. With
  // the figure look the tint is added, not multiplied: 0.2 + 0.5 = 0.7 red.
  const struct {
    const char* what;
    Material material;
    Color wanted;
  } cases[] = {
      {"nothing set", make(Look::Picture, [](Material&) {}), {0.2f, 0.4f, 0.6f}},
      {"tint",
       make(Look::Picture,
            [](Material& m) {
              m.tint = {1, 0.5f, 0, 0.5f};
            }),
       {0.1f, 0.1f, 0}},
      {"tint beyond white",
       make(Look::Picture, [](Material& m) { m.tint.a = 13 / 12.0f; }),
       {0.2f, 0.4f, 0.6f}},
      {"additive",
       make(Look::Picture,
            [](Material& m) {
              m.additive = {0.3f, 0, 0.9f, 1};
            }),
       {0.5f, 0.4f, 1}},
      {"invisible silhouette",
       make(Look::Picture,
            [](Material& m) {
              m.additive = {};
              m.tint.a = 0;
            }),
       {0, 0, 0}},
      {"cover", make(Look::Picture, [&](Material& m) { m.subTexture = white; }), {1, 1, 1}},
      {"clear cover", make(Look::Picture, [&](Material& m) { m.subTexture = clear; }), {0.2f, 0.4f, 0.6f}},
      {"grey", make(Look::Grey, [](Material&) {}), {0.363f, 0.363f, 0.363f}},
      {"figure in black", make(Look::Figure, [](Material&) {}), {0.2f, 0.4f, 0.6f}},
      {"figure in red",
       make(Look::Figure,
            [](Material& m) {
              m.tint = {0.5f, 0, 0, 1};
            }),
       {0.7f, 0.4f, 0.6f}},
      {"glow",
       make(Look::Figure,
            [&](Material& m) {
              m.subTexture = white;
              m.subColor = {0, 0.4f, 0, 1};
            }),
       {0.2f, 0.8f, 0.6f}},
  };
  for (const auto& c : cases) {
    painter.Fill(kAll, {0, 0, 0, 1});
    painter.Image(picture, {-10, -10, 20, 20}, {}, &c.material);
    ExpectSeen(c.wanted, {}, c.what);
  }
}

TEST_F(PainterTest, ScopesKeepMapColourAndClipEvenWhenDrawingThrows) {
  try {
    const Painter::Scope scope(painter);
    painter.Move({0, 1, -1, 0, 100, 0});  // a quarter turn around (100, 0)
    // Clip and fill are given in turned units, where (x, y) lands on (100 - y, x). The clip
    // becomes x 50 to 150, y 0 to 20, and the fill x 90 to 100, y -50 to 50, so of the three
    // places below only (95, 10) shows.
    painter.Clip({0, -50, 20, 100});
    painter.Multiply({1, 1, 1, 0.5f});
    painter.Fill({-50, 0, 100, 10}, {});
    throw std::runtime_error("a widget failed");
  } catch (const std::runtime_error&) {
  }
  ExpectSeen({0.5f, 0.5f, 0.5f}, {95, 10});
  ExpectSeen({0, 0, 0}, {95, -10}, "clipped");
  ExpectSeen({0, 0, 0}, {95, 30}, "clipped");
  painter.Fill({0, -100, 10, 10}, {1, 0, 0, 1});
  ExpectSeen({1, 0, 0}, {5, -95});
}

TEST_F(PainterTest, FadesBelowZeroStayInvisible) {
  painter.Multiply({1, 1, 1, -1});
  EXPECT_TRUE(painter.IsHidden());
  // Two factors of -1 would multiply to 1 and show everything again, so the first has to count as
  // zero.
  painter.Multiply({1, 1, 1, -1});
  painter.Fill(kAll, {1, 1, 1, 1});
  ExpectSeen({0, 0, 0});
}

TEST_F(PainterTest, NineSlicesKeepTheirEdges) {
  // A red frame of one pixel around green.
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < 16; ++i) {
    const bool edge = i % 4 == 0 || i % 4 == 3 || i / 4 == 0 || i / 4 == 3;
    for (int part : {edge ? 255 : 0, edge ? 0 : 255, 0, 255})
      pixels.push_back(static_cast<std::uint8_t>(part));
  }
  const PicturePtr picture = Picture::Make(4, 4, pixels);
  // Smooth filtering would mix red and green near the border, and the samples half a unit from it
  // would match neither.
  picture->filter = Filter::Point;
  const SpritePtr sprite = Sprite::Make(picture, {0, 0, 4, 4}, {0.5f, 0.5f}, {1, 1, 1, 1});
  painter.Image(sprite, {0, 0, 100, 60});
  ExpectSeen({1, 0, 0}, {0.5f, 30});
  ExpectSeen({0, 1, 0}, {1.5f, 30});
  ExpectSeen({0, 1, 0}, {98.5f, 58.5f});
  ExpectSeen({1, 0, 0}, {99.5f, 59.5f});
  // Half of 100 gives a gauge from 200 to 250. The frame is drawn at the shortened end, so 249.5
  // is red; cutting the full picture off at 250 would show green there.
  painter.Filled(sprite, {200, 0, 100, 100}, FillFrom::Left, 0.5f);
  ExpectSeen({0, 1, 0}, {245, 50});
  ExpectSeen({1, 0, 0}, {249.5f, 50}, "a gauge keeps its end");
  ExpectSeen({0, 0, 0}, {251, 50});
}

TEST_F(PainterTest, NeighboursNeitherOverlapNorLeaveGaps) {
  const Affine turned{0.8f, 0.6f, -0.6f, 0.8f, 3.3f, 1.7f};
  const Painter::Scope scope(painter);
  painter.Move(turned);
  for (int x = -5; x < 5; ++x) {
    for (int y = -5; y < 5; ++y) {
      // Half alpha gives away errors at the shared edges: a pixel drawn twice would be 0.75, one
      // left out 0. The tiles reach 36.5 units from their centre, so the square tested below lies
      // inside them even when turned and shifted.
      painter.Image(Plain({}), {x * 7.3f, y * 7.3f, 7.3f, 7.3f}, {1, 1, 1, 0.5f});
    }
  }
  const PicturePtr seen = painter.Capture();
  for (int x = -20; x < 20; ++x) {
    for (int y = -20; y < 20; ++y) EXPECT_NEAR(seen->At(512 + x, 288 + y).r, 0.5f, 0.01f);
  }
}

TEST_F(PainterTest, RecordsOnATransparentGround) {
  const PicturePtr recorded = painter.Record({100, 50}, [](Painter& inner) {
    inner.Fill({0, 0, 50, 25}, {1, 0, 0, 0.5f});
  });
  EXPECT_EQ(recorded->Width(), 100);
  EXPECT_EQ(recorded->At(10, 40).a, 0);
  // The origin is the middle of the 100 x 50 picture, so the fill covers columns 50 to 99 and rows
  // 0 to 24. Red stays 1 at alpha 0.5, since colours are not multiplied by alpha.
  EXPECT_NEAR(recorded->At(60, 10).r, 1, 0.01);
  EXPECT_NEAR(recorded->At(60, 10).a, 0.5, 0.01);
}

TEST_F(PainterTest, FiltersChangeWhatWasDrawnBefore) {
  painter.Fill(kAll, {0, 1, 0, 1});
  painter.Apply(ScreenFilter::Grey);
  ExpectSeen({0.586f, 0.586f, 0.586f});
  painter.Apply(ScreenFilter::Sepia);
  const Color sepia = Seen({});
  EXPECT_GT(sepia.r, sepia.g);
  EXPECT_GT(sepia.g, sepia.b);
  painter.Fill({-512, -288, 512, 576}, {0, 0, 0, 1});
  painter.Fill({0, -288, 512, 576}, {1, 1, 1, 1});
  painter.Apply(ScreenFilter::Blur);
  EXPECT_NEAR(Seen({}).r, 0.5, 0.15);
  ExpectSeen({1, 1, 1}, {100, 0});
}

TEST_F(PainterTest, StrangeNumbersDrawNothing) {
  const PicturePtr picture = Plain({});
  for (float odd : {NAN, INFINITY, -INFINITY, 1e30f}) {
    painter.Image(picture, {odd, 0, 10, 10});
    painter.Image(picture, {-5, -5, 10, 10}, {}, nullptr, {odd, 0, 1, 1});
    painter.Line({0, 0}, {odd, 0}, 2, {});
    painter.Clip({0, 0, odd, odd});
  }
  painter.Image(PicturePtr(), kAll);
  painter.Image(SpritePtr(), kAll);
  ExpectSeen({0, 0, 0});
}

TEST(Look, HasASpriteForEveryPart) {
  for (int i = 0; i <= static_cast<int>(look::Part::Missing); ++i) {
    EXPECT_TRUE(look::Get(static_cast<look::Part>(i))) << i;
  }
}

}  // namespace
}  // namespace platform
