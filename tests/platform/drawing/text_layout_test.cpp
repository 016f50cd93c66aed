#include "platform/drawing/text_layout.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

#include "platform/drawing/painter.h"
#include "platform/system/window.h"

namespace platform {
namespace {

TEST(ParseColor, KnowsWebColoursAndNames) {
  EXPECT_EQ(ParseColor("#ff0000"), (Color{1, 0, 0, 1}));
  EXPECT_EQ(ParseColor("#00FF0000"), (Color{0, 1, 0, 0}));
  EXPECT_EQ(ParseColor("red"), (Color{1, 0, 0, 1}));
  for (const char* wrong : {"", "#", "#ff00", "#ff000g", "#-f0000", "#ff0000ff0", "reddish"}) {
    EXPECT_FALSE(ParseColor(wrong)) << wrong;
  }
}

int Lines(std::string_view text, float width, TextStyle style = {}) {
  TextLayout layout;
  layout.Set(text, style, {width, 1000});
  return layout.LineCount();
}

TEST(TextLayout, BreaksLinesAsJapaneseDoes) {
  // Every letter is 20 units wide.
  EXPECT_EQ(Lines("あいうえおか", 60), 2);
  EXPECT_EQ(Lines("あいうえおか", 59), 3);
  EXPECT_EQ(Lines("あい\nう", 100), 2);
  EXPECT_EQ(Lines("あいうえおか", 60, {.wrap = false}), 1);
  EXPECT_EQ(Lines("あいう", 0), 1) << "a box that has no size yet";

  TextLayout layout;
  const auto startOfSecondLine = [&](std::string_view text, float width = 60,
                                     TextStyle style = {.phrases = false}) {
    // Uses the shared layout, so the line count can be asked for afterwards. The second line lies
    // between 976 and 952 in a box 1000 high, and y = 970 falls inside it.
    layout.Set(text, style, {width, 1000});
    return layout.PositionAt({0, 1000 - 30}) / 3;  // three bytes a letter
  };
  EXPECT_EQ(startOfSecondLine("あいうえ"), 3u);
  EXPECT_EQ(startOfSecondLine("あいう。え"), 2u) << "no line begins with a closing mark";
  EXPECT_EQ(startOfSecondLine("あい「うえ"), 2u) << "no line ends with an opening mark";

  // A line of 240 holds 12 letters. In the first text that would break after the twelfth; the
  // break goes back to 10, in front of a new phrase.
  for (const auto& [text, start] : {std::pair{"二枚重ねて食べるのが通である。", 10u},
                                    {"遠征に部隊を送り出しませんか？", 6u},
                                    {"町をお守りする大きな灯籠です。", 10u}}) {
    EXPECT_EQ(startOfSecondLine(text, 240, {}), start) << text << ": a line ends with its phrase";
    EXPECT_EQ(layout.LineCount(), 2) << text;
  }

  constexpr std::string_view kSplit = "月と花と星、きらきらひかるほし、花と鳥と風";
  // 21 letters fill two lines of 12 only if words may be split. A box of 60 has no room for a
  // third line of 24, so a word is split; the next box has room.
  layout.Set(kSplit, {}, {240, 60});
  EXPECT_EQ(layout.LineCount(), 2);
  layout.Set(kSplit, {}, {240, 1000});
  EXPECT_EQ(layout.LineCount(), 3) << "a line that is free keeps a word whole";
}

TEST(TextLayout, KeepsWordsWholeWhereItCan) {
  const float word = PreferredWidth("wonder", {});
  EXPECT_EQ(Lines("wonder wonder", word * 1.5f), 2);
  EXPECT_EQ(Lines("wonder", word * 0.6f), 2);
}

TEST(TextLayout, MarkupChangesLookAndTakesNoRoom) {
  const TextStyle plain{.markup = false}, marked;
  const float width = PreferredWidth("あいう", plain);
  EXPECT_EQ(PreferredWidth("あ<color=red>い</color><b>う</b>", marked), width);
  EXPECT_EQ(PreferredWidth("<size=40>あ</size>い", marked), width);
  EXPECT_GT(PreferredWidth("あ<color=red>いう", plain), width);
  for (const char* unknown :
       {"<x>", "</b>", "<color=nocolour>", "<size=0>", "<size=x>", "a < b", "<", "<b"}) {
    EXPECT_EQ(PreferredWidth(unknown, marked), PreferredWidth(unknown, plain)) << unknown;
  }
}

TEST(TextLayout, JoinersAndSelectorsTakeNoRoom) {
  EXPECT_EQ(PreferredWidth("葛\U000E0100城\u200D\uFE0F", {}), PreferredWidth("葛城", {}));
}

TEST(TextLayout, BestFitShrinksOnlyWhatIsTooLarge) {
  TextLayout layout;
  const TextStyle style{.size = 30, .wrap = false, .bestFit = true, .minSize = 10};
  layout.Set("あいう", style, {100, 50});
  EXPECT_EQ(layout.FontSize(), 30);
  layout.Set("あいうえお", style, {100, 50});
  EXPECT_EQ(layout.FontSize(), 20);
  // 15 letters would need a size below 7 to fit into 100, so the smallest size allowed holds and
  // the text runs over.
  layout.Set("あいうえおあいうえおあいうえお", style, {100, 50});
  EXPECT_EQ(layout.FontSize(), 10);
}

TEST(TextLayout, LeavesOutLinesThatMustNotOverflow) {
  TextLayout layout;
  layout.Set("あ\nい\nう", {.overflow = false}, {100, 50});
  EXPECT_EQ(layout.LineCount(), 2);
  EXPECT_EQ(PreferredHeight("あ\nい\nう", {}, 100), 72);
  // The spacing stretches the steps between lines, not the last line: 2 * 48 + 24 = 120.
  EXPECT_EQ(PreferredHeight("あ\nい\nう", {.lineSpacing = 2}, 100), 120);
}

TEST(TextLayout, FindsTheCaretAndTheLetterUnderAFinger) {
  TextLayout layout;
  layout.Set("あい\nう", {.align = TextAlign::UpperRight, .markup = false}, {100, 100});
  // Two letters take 40, so the upper line starts at 100 - 40 = 60, and the lower one, with a
  // single letter, at 80. A touch goes to the nearer side of a letter: 65 lies in the first half
  // of 60 to 80 and gives 0, 75 gives 3.
  EXPECT_EQ(layout.Caret(0).x, 60);
  EXPECT_EQ(layout.Caret(3).x, 80);
  EXPECT_EQ(layout.Caret(6).x, 100) << "before the line break";
  EXPECT_EQ(layout.Caret(7).x, 80);
  EXPECT_EQ(layout.Caret(10), (Rect{100, 52, 0, 24}));
  EXPECT_EQ(layout.PositionAt({65, 90}), 0u);
  EXPECT_EQ(layout.PositionAt({75, 90}), 3u);
  EXPECT_EQ(layout.PositionAt({99, 90}), 6u);
  EXPECT_EQ(layout.PositionAt({99, 0}), 10u);
  layout.Set("", {.align = TextAlign::MiddleCenter}, {100, 100});
  EXPECT_EQ(layout.Caret(0), (Rect{50, 38, 0, 24}));
}

struct Ink {
  // Starts inside out, so the first match sets all four sides; with no match, right stays less
  // than left.
  int left = 1024, right = -1, top = 576, bottom = -1;
};

Ink FindInk(const Picture& picture, Color color) {
  Ink ink;
  for (int y = 0; y < picture.Height(); ++y) {
    for (int x = 0; x < picture.Width(); ++x) {
      const Color seen = picture.At(x, y);
      if (std::abs(seen.r - color.r) + std::abs(seen.g - color.g) + std::abs(seen.b - color.b) > 0.2f)
        continue;
      ink = {std::min(ink.left, x), std::max(ink.right, x), std::min(ink.top, y), std::max(ink.bottom, y)};
    }
  }
  return ink;
}

TEST(TextLayout, EffectsWorkOnTheResultOfTheOnesBefore) {
  Window window({.display = false});
  Painter& painter = window.Begin();
  TextLayout layout;
  layout.Set("■", {.size = 40}, {40, 48});
  const TextEffect effects[] = {{TextEffect::Kind::Outline8, {1, 0, 0, 1}, {2, 2}},
                                {TextEffect::Kind::Shadow, {0, 0, 1, 1}, {5, -5}}};
  layout.Draw(painter, {0, 0}, {1, 1, 1, 1}, effects);
  const PicturePtr picture = painter.Capture();
  const Ink letter = FindInk(*picture, {1, 1, 1, 1}), outline = FindInk(*picture, {1, 0, 0, 1}),
            shadow = FindInk(*picture, {0, 0, 1, 1});
  EXPECT_GT(letter.right - letter.left, 20);
  EXPECT_EQ(outline.left, letter.left - 2);
  EXPECT_EQ(outline.bottom, letter.bottom + 2);
  // The shadow is cast by letter and outline together. Cast by the letter alone, it would end only
  // 3 beyond the outline, since the outline adds 2.
  EXPECT_EQ(shadow.right, outline.right + 5);
  EXPECT_EQ(shadow.bottom, outline.bottom + 5);
}

// A program of its own, since fonts are looked for once.
TEST(TextLayoutDeathTest, WithoutAFontLettersBecomeBoxes) {
  // Runs the statement in a newly started process, where no earlier test has looked for fonts, so
  // the variable set below takes effect.
  testing::FLAGS_gtest_death_test_style = "threadsafe";
  const auto draw = [] {
    const std::string file = testing::TempDir() + "no_fonts.conf";
    std::ofstream(file) << "<fontconfig></fontconfig>";
    setenv("FONTCONFIG_FILE", file.c_str(), 1);
    Window window({.display = false});
    Painter& painter = window.Begin();
    TextLayout layout;
    layout.Set("あいう abc", {}, {200, 24});
    layout.Draw(painter, {0, 0}, {1, 1, 1, 1});
    const Ink ink = FindInk(*painter.Capture(), {1, 1, 1, 1});
    // The exit code carries the result out of the other process: 0 needs both visible ink and a
    // width above 60.
    std::exit(ink.right > ink.left && layout.Size().x > 60 ? 0 : 1);
  };
  EXPECT_EXIT(draw(), testing::ExitedWithCode(0), "no font can be used");
}

}  // namespace
}  // namespace platform
