/*
 * Breaks text with optional markup into lines, places them in a box and draws them.
 * TextLayout::Set does the work: it reads the letters, breaks lines greedily, searches for the
 * best size if asked, moves breaks to the ends of phrases, cuts what does not fit and places the
 * rest. Drawing, caret and hit tests only read that stored result, so Set has to come before them.
 * Lines refer to letters by index, which means that both must be replaced together. Heights grow
 * upwards, from the lower edge of the box.
 */
#include "platform/drawing/text_layout.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "platform/drawing/font.h"
#include "platform/drawing/painter.h"
#include "platform/text.h"

namespace platform {

namespace {

// One line of size 1. The middle of a Japanese letter lies in the middle of its line.
constexpr float kAscent = 0.98f, kDescent = 0.22f, kLineHeight = kAscent + kDescent;

// Closing marks, small kana and sound marks in full and half width: MayBreakBetween allows no
// break before them, nor after the opening marks of the second set.
constexpr std::u32string_view kNeverFirst =
    U"、。，．・：；？！‥…）〕］｝〉》」』】’”ーぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ々ゝゞヽヾ"
    U"､｡･｣ｰﾞﾟ,.:;?!)]}%％°";
constexpr std::u32string_view kNeverLast = U"（〔［｛〈《「『【‘“｢([{¥￥$＄#";

struct NamedColor {
  std::string_view name;
  std::uint32_t rgb;
};
// Names are compared exactly as written, so “Red” is not found.
constexpr NamedColor kNamedColors[] = {
    {"aqua", 0x00ffff},    {"black", 0x000000},    {"blue", 0x0000ff},      {"brown", 0xa52a2a},
    {"cyan", 0x00ffff},    {"darkblue", 0x0000a0}, {"fuchsia", 0xff00ff},   {"green", 0x008000},
    {"grey", 0x808080},    {"gray", 0x808080},     {"lightblue", 0xadd8e6}, {"lime", 0x00ff00},
    {"magenta", 0xff00ff}, {"maroon", 0x800000},   {"navy", 0x000080},      {"olive", 0x808000},
    {"orange", 0xffa500},  {"purple", 0x800080},   {"red", 0xff0000},       {"silver", 0xc0c0c0},
    {"teal", 0x008080},    {"white", 0xffffff},    {"yellow", 0xffff00},
};

// A line end is a letter too, with no advance. `x` counts from the start of the letter's line and
// is set whenever lines are broken.
struct Letter {
  char32_t code;
  std::size_t position;  // in the text without markup
  Font* font;
  float size;
  std::optional<Color> color;
  float x = 0, advance = 0;
};

// `width` leaves out spaces at the end. `baseline` and `left` stay 0 until TextLayout::Set places
// the line in its box.
struct Line {
  std::size_t first, last;  // letters, `last` excluded
  float width, height, baseline = 0, left = 0;
};

// `now` is the style of the next letter. Each open tag remembers the style before it, so closing
// restores that instead of undoing a single change.
struct Markup {
  struct Style {
    bool bold, italic;
    float size;
    std::optional<Color> color;
  };
  struct Open {
    std::string name;
    Style before;
  };
  Style now;
  std::vector<Open> open;

  // Takes a known tag off the text.
  bool Read(std::string_view& text) {
    const std::size_t end = text.starts_with('<') ? text.find('>') : std::string_view::npos;
    // An unknown tag leaves the text untouched, and its “<” is then read as an ordinary letter.
    if (end == std::string_view::npos || !Apply(text.substr(1, end - 1))) return false;
    text.remove_prefix(end + 1);
    return true;
  }

  bool Apply(std::string_view tag) {
    if (tag.starts_with('/')) {
      // The latest open tag of that name is closed, together with all that were opened after it.
      // In <b><i></b></i> the </b> ends both, and </i> finds nothing to close and appears as text.
      const auto opened =
          std::find_if(open.rbegin(), open.rend(), [&](const Open& o) { return o.name == tag.substr(1); });
      if (opened == open.rend()) return false;
      now = opened->before;
      open.erase(opened.base() - 1, open.end());
      return true;
    }
    const std::size_t equals = tag.find('=');
    const std::string_view name = tag.substr(0, equals);
    std::string_view value = equals == std::string_view::npos ? std::string_view() : tag.substr(equals + 1);
    if (value.size() >= 2 && value.front() == '"' && value.back() == '"')
      value = value.substr(1, value.size() - 2);
    Style next = now;
    if (name == "b" && value.empty()) {
      next.bold = true;
    } else if (name == "i" && value.empty()) {
      next.italic = true;
    } else if (name == "size") {
      int size = 0;
      const auto [rest, error] = std::from_chars(value.data(), value.data() + value.size(), size);
      // The whole value has to be a number from 1 to 500; “12px” or “50%” make the tag unknown.
      if (error != std::errc() || rest != value.data() + value.size() || size <= 0 || size > 500)
        return false;
      next.size = static_cast<float>(size);
    } else if (name == "color") {
      next.color = ParseColor(value);
      if (!next.color) return false;
    } else {
      return false;
    }
    open.push_back({std::string(name), now});
    now = next;
    return true;
  }
};

// Joiners and variation selectors only say how their neighbours look.
bool IsUnseen(char32_t code) {
  return (code >= 0x200B && code <= 0x200F) || code == 0x2060 || code == 0xFEFF ||
         (code >= 0xFE00 && code <= 0xFE0F) || (code >= 0xE0100 && code <= 0xE01EF);
}

// Letters keep their font and size from the moment they are read, so another base size needs a new
// call. A tag changes the face only for what follows it.
std::vector<Letter> ReadLetters(std::string_view text, const TextStyle& style, float size) {
  std::vector<Letter> letters;
  letters.reserve(text.size() / 2 + 1);
  Markup markup{{style.bold, style.italic, size, {}}, {}};
  Font* face = &Font::Get(style.font, style.bold, style.italic);
  std::size_t position = 0;
  while (!text.empty()) {
    if (style.markup && markup.Read(text)) {
      face = &Font::Get(style.font, markup.now.bold, markup.now.italic);
      continue;
    }
    const std::size_t before = text.size();
    const char32_t code = TakeCharacter(text);
    if (code != '\r' && !IsUnseen(code)) {
      // Control characters stay with the current face; For chooses the font for everything else.
      Font* font = code < ' ' ? face : &face->For(code);
      // The font gives advances for size 1. A tab is as wide as a space.
      const float advance = code == '\n' ? 0 : font->Advance(code == '\t' ? ' ' : code) * markup.now.size;
      letters.push_back({code, position, font, markup.now.size, markup.now.color, 0, advance});
    }
    // Counts bytes, including those of characters that were dropped, while tags add nothing. Caret
    // and PositionAt depend on this count.
    position += before - text.size();
  }
  return letters;
}

bool IsIn(std::u32string_view set, char32_t letter) {
  return set.find(letter) != std::u32string_view::npos;
}

// Latin words stay whole; everything else may part anywhere but before closing and after opening marks.
bool MayBreakBetween(char32_t before, char32_t after) {
  // The order matters. A space stays on the line before it, where it adds no width; after a space
  // or hyphen a break is allowed even before a closing mark. “日” and “a” may part, “a” and “b” may
  // not.
  if (after == ' ') return false;
  if (before == ' ' || before == '-') return true;
  if (IsIn(kNeverFirst, after) || IsIn(kNeverLast, before)) return false;
  const auto isWord = [](char32_t c) { return c < 0x2e80 && c != 0x3000; };
  return !isWord(before) || !isWord(after);
}

// `splitWord` tells that a line had no permitted break and was cut between two letters anyway. Set
// takes this as a sign that the size does not fit.
struct Broken {
  std::vector<Line> lines;
  bool splitWord = false;
  Vec2 size;
};

// Fills each line as far as it goes and steps back to the last permitted break. A width of 0 or
// less breaks only at line ends. There is always at least one line, and a text that ends in a line
// end has an empty one after it.
Broken BreakLines(std::vector<Letter>& letters, const TextStyle& style, float size, float width) {
  Broken result;
  const auto add = [&](std::size_t first, std::size_t last) {
    // An empty line is as high as the base size; otherwise the largest letter decides.
    float height = size, x = 0, seen = 0;
    for (std::size_t i = first; i < last; ++i) {
      if (i == first) height = 0;
      letters[i].x = x;
      x += letters[i].advance;
      if (letters[i].code != ' ' && letters[i].code != '\n') seen = x;
      height = std::max(height, letters[i].size);
    }
    result.lines.push_back({first, last, seen, height * kLineHeight});
    result.size.x = std::max(result.size.x, seen);
  };
  std::size_t first = 0, breakAt = 0;
  float x = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    if (letters[i].code == '\n') {
      add(first, i + 1);
      first = breakAt = i + 1;
      x = 0;
      continue;
    }
    if (i > first && MayBreakBetween(letters[i - 1].code, letters[i].code)) breakAt = i;
    x += letters[i].advance;
    // Spaces may hang over the edge, and the first letter of a line stays even if it is too wide,
    // so each line moves forward. The 0.01 absorbs rounding.
    if (width <= 0 || x <= width + 0.01f || i == first || letters[i].code == ' ') continue;
    if (breakAt <= first) {
      breakAt = i;
      result.splitWord = true;
    }
    add(first, breakAt);
    // The letters since the break move to the new line and are measured again. For “ab cd” with
    // letters 1 wide and a width of 4, “d” reaches 5: the line ends after the space, and x
    // restarts at 2 for “cd”.
    first = breakAt;
    x = 0;
    for (std::size_t k = first; k <= i; ++k) x += letters[k].advance;
  }
  add(first, letters.size());
  for (std::size_t i = 0; i < result.lines.size(); ++i) {
    const bool last = i + 1 == result.lines.size();
    // Spacing applies between lines only: two lines of height 12 with a spacing of 1.5 take 18 +
    // 12 = 30.
    result.size.y += result.lines[i].height * (last ? 1 : style.lineSpacing);
  }
  return result;
}

enum class Script : std::uint8_t { Hiragana, Katakana, Kanji, Latin, Mark };

Script ScriptOf(char32_t code) {
  if (code >= 0x3041 && code <= 0x309F) return Script::Hiragana;
  if ((code >= 0x30A1 && code <= 0x30FF) || (code >= 0xFF66 && code <= 0xFF9F)) return Script::Katakana;
  // 々 lies outside the range and is named by itself. What none of the tests takes, such as 。 or a
  // space, counts as a mark.
  if ((code >= 0x3400 && code <= 0x9FFF) || code == U'々') return Script::Kanji;
  const bool isWide = code >= 0xFF10 && code <= 0xFF5A;
  return isWide || (code < 0x2E80 && code > ' ') ? Script::Latin : Script::Mark;
}

// How much a line that begins with letter `i` disturbs the reader: phrases begin after marks, and where
// hiragana, which end most phrases, turn into anything else.
float Disturbance(const std::vector<Letter>& letters, std::size_t i) {
  // Needs a letter before `i`. The first rule that applies decides: 私は|学校 costs 0.2, as a particle
  // ends before kanji, while 学|校 and 食|べる cost 1.2. The scale matters, because AtPhrases adds the
  // result to the squared share of empty space.
  constexpr std::u32string_view kEnds = U"。！？!?…", kPauses = U"、，」』）)・",
                                kParticles = U"はがをにでともへの",
                                kInflections = U"いうくすつぬむるたてなだ";
  const char32_t before = letters[i - 1].code, after = letters[i].code;
  if (IsIn(kEnds, before)) return 0;
  if (IsIn(kPauses, before) || before <= ' ' || before == 0x3000) return 0.03f;
  if (IsIn(kNeverLast, after)) return 0.15f;
  const auto isPolite = [&](std::size_t at) {  // お and ご belong to the word after them
    return (letters[at].code == U'お' || letters[at].code == U'ご') && at + 1 < letters.size() &&
           ScriptOf(letters[at + 1].code) == Script::Kanji;
  };
  if (isPolite(i - 1)) return 1;
  const Script from = ScriptOf(before), to = ScriptOf(after);
  // を ends a phrase even when more hiragana follow.
  if (from == Script::Hiragana && (to != Script::Hiragana || isPolite(i) || before == U'を')) {
    return IsIn(kParticles, before) ? 0.2f : IsIn(kInflections, before) ? 0.3f : 0.7f;
  }
  if (from == Script::Hiragana) return IsIn(kParticles, before) ? 0.5f : 0.9f;
  return from != to && to != Script::Hiragana && from != Script::Latin ? 0.5f : 1.2f;
}

// The lines of one paragraph, broken where its phrases end. None stays behind with a letter or two. One more
// line than before, if `mayGrow`, is better than a word in two.
std::vector<Line> AtPhrases(const std::vector<Letter>& letters, std::vector<Line> lines, float width,
                            bool isCentred, bool mayGrow) {
  // The search tries every stretch that fits for each number of lines, so long paragraphs keep
  // their greedy lines.
  constexpr std::size_t kLongest = 400;
  constexpr float kOneMoreLine = 0.45f;
  const std::size_t first = lines.front().first, count = lines.back().last - first;
  if (lines.size() < 2 || count > kLongest) return lines;
  struct Way {
    float cost = 1e9f, last = 1e9f;  // with more lines to come, and as the last one
    std::size_t from = 0, lastFrom = 0;
  };
  // Row `most` is filled even if the additional line is not used in the end.
  const std::size_t most = lines.size() + (mayGrow ? 1 : 0);
  // ways[line][i]: the best of those that have set the letters before `i` in so many lines.
  std::vector<std::vector<Way>> ways(most + 1, std::vector<Way>(count + 1));
  ways[0][0].cost = 0;
  for (std::size_t line = 1; line <= most; ++line) {
    for (std::size_t from = 0; from < count; ++from) {
      const float before = ways[line - 1][from].cost;
      if (before >= 1e9f) continue;
      float x = 0;
      for (std::size_t to = from + 1; to <= count; ++to) {
        const Letter& letter = letters[first + to - 1];
        x += letter.advance;
        // The same limit as in BreakLines, with spaces allowed to hang over.
        if (x > width + 0.01f && letter.code != ' ') break;
        const float free = std::max(0.f, 1 - x / width);
        Way& way = ways[line][to];
        if (to == count) {
          // The last line may be short at no cost unless the text is centred, but below a quarter
          // of the width it is punished: nine tenths empty adds (0.9 - 0.75) · 4 = 0.6.
          const float cost = before + (isCentred ? free * free : 0) + std::max(0.f, free - 0.75f) * 4;
          if (cost < way.last) way.last = cost, way.lastFrom = from;
        } else if (MayBreakBetween(letter.code, letters[first + to].code)) {
          // A line four fifths full that ends in a particle costs 0.2 + 0.2² = 0.24, far less than
          // a full line that cuts a word at 1.2.
          const float cost = before + Disturbance(letters, first + to) + free * free;
          if (cost < way.cost) way.cost = cost, way.from = from;
        }
      }
    }
  }
  if (mayGrow && ways[most][count].last + kOneMoreLine < ways[lines.size()][count].last) {
    // The copy supplies the height; its range is overwritten below.
    lines.push_back(lines.back());
  }
  // No permitted breaks lead to the end in this many lines, so the greedy ones stay.
  if (ways[lines.size()][count].last >= 1e9f) return lines;
  // Follows the best way back from the end. Only the last line ends at `count`, and it has its own
  // predecessor in `lastFrom`.
  std::size_t to = count;
  for (std::size_t line = lines.size(); line > 0; --line) {
    const std::size_t from = to == count ? ways[line][to].lastFrom : ways[line][to].from;
    lines[line - 1].first = first + from;
    lines[line - 1].last = first + to;
    to = from;
  }
  return lines;
}

// Expects a positive box width, by which AtPhrases divides, and letters of one size, since line
// heights are taken over from the greedy lines.
void BreakAtPhrases(std::vector<Letter>& letters, Broken& broken, const TextStyle& style, Vec2 box) {
  const bool isCentred = static_cast<int>(style.align) % 3 == 1;
  std::vector<Line> lines;
  broken.size.x = 0;
  for (std::size_t begin = 0; begin < broken.lines.size();) {
    std::size_t end = begin;
    while (end + 1 < broken.lines.size() && letters[broken.lines[end].last - 1].code != '\n') ++end;
    const std::vector<Line> paragraph(broken.lines.begin() + begin, broken.lines.begin() + end + 1);
    // A paragraph may grow by a line only if the box still has the height. The growth is added to
    // the total at once, so the next paragraph sees what is left.
    const float more = paragraph.back().height * style.lineSpacing;
    const std::vector<Line> set =
        AtPhrases(letters, paragraph, box.x, isCentred, broken.size.y + more <= box.y + 0.01f);
    if (set.size() > paragraph.size()) broken.size.y += more;
    lines.insert(lines.end(), set.begin(), set.end());
    begin = end + 1;
  }
  broken.lines = std::move(lines);
  // Letters have changed lines, so their places and the widths are computed anew.
  for (Line& line : broken.lines) {
    float x = 0;
    line.width = 0;
    for (std::size_t i = line.first; i < line.last; ++i) {
      letters[i].x = x;
      x += letters[i].advance;
      if (letters[i].code != ' ' && letters[i].code != '\n') line.width = x;
    }
    broken.size.x = std::max(broken.size.x, line.width);
  }
}

// Where the copies of all effects lie, from the lowest up, each in one colour.
struct Layer {
  int copies;
  const TextEffect* effect;
};

// Each effect repeats everything before it, the letters and all earlier copies: a shadow after a
// four-cornered outline has 5 copies. The layers are reversed at the end because the last effect
// lies lowest.
std::vector<Layer> LayersOf(std::span<const TextEffect> effects, float scale) {
  std::vector<Layer> layers;
  std::vector<Vec2> all{{0, 0}};
  for (const TextEffect& effect : effects) {
    const Vec2 d = effect.distance * scale;
    std::vector<Vec2> moves{d};
    if (effect.kind != TextEffect::Kind::Shadow) moves = {d, {d.x, -d.y}, {-d.x, d.y}, {-d.x, -d.y}};
    if (effect.kind == TextEffect::Kind::Outline8) {
      moves.insert(moves.end(), {{d.x, 0}, {-d.x, 0}, {0, d.y}, {0, -d.y}});
    }
    std::vector<Vec2> copies;
    for (Vec2 move : moves) {
      for (Vec2 before : all) {
        // Quarters of a pixel cannot be told apart.
        const Vec2 sum{std::round((before.x + move.x) * 4) / 4, std::round((before.y + move.y) * 4) / 4};
        if (std::find(copies.begin(), copies.end(), sum) == copies.end()) copies.push_back(sum);
      }
    }
    all.insert(all.end(), copies.begin(), copies.end());
    layers.push_back({Font::CopiesAt(copies), &effect});
  }
  std::reverse(layers.begin(), layers.end());
  return layers;
}

}  // namespace

// “#ff8000” becomes 0xff8000ff and so gets full alpha; with eight digits the last two are the
// alpha. Other lengths, stray characters and unknown names give nothing.
std::optional<Color> ParseColor(std::string_view text) {
  if (text.starts_with('#')) {
    std::uint32_t value = 0;
    const std::string_view digits = text.substr(1);
    const auto [rest, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    if (error != std::errc() || rest != digits.data() + digits.size()) return {};
    if (digits.size() == 6) value = value << 8 | 0xff;
    if (digits.size() != 6 && digits.size() != 8) return {};
    const auto part = [&](int shift) { return static_cast<float>(value >> shift & 0xff) / 255; };
    return Color{part(24), part(16), part(8), part(0)};
  }
  for (const NamedColor& named : kNamedColors) {
    if (named.name != text) continue;
    const auto part = [&](int shift) { return static_cast<float>(named.rgb >> shift & 0xff) / 255; };
    return Color{part(16), part(8), part(0), 1};
  }
  return {};
}

// `text`, `style` and `box` are the input for which the rest was computed. `set` tells a first
// call with empty input from one that changes nothing.
struct TextLayout::Inner {
  bool set = false;
  std::string text;
  TextStyle style;
  Vec2 box, size;
  float fontSize = 0;
  std::vector<Letter> letters;
  std::vector<Line> lines;
};

TextLayout::TextLayout() : inner_(std::make_unique<Inner>()) {}
TextLayout::~TextLayout() = default;
TextLayout::TextLayout(TextLayout&&) noexcept = default;
TextLayout& TextLayout::operator=(TextLayout&&) noexcept = default;

void TextLayout::Set(std::string_view text, const TextStyle& style, Vec2 box) {
  Inner& in = *inner_;
  // Equal input keeps the finished layout, which makes repeated calls cheap.
  if (in.set && in.text == text && in.style == style && in.box == box) return;
  in.set = true;
  in.text = text;
  in.style = style;
  in.box = box;

  Broken broken;
  const float width = style.wrap ? box.x : 0;
  // Overwrites letters and lines at each try, so the last call is the one that counts. A size fits
  // if height and width stay within the box and no word was cut.
  const auto layOut = [&](float size) {
    in.fontSize = size;
    in.letters = ReadLetters(text, style, size);
    broken = BreakLines(in.letters, style, size, width);
    return broken.size.y <= box.y && broken.size.x <= box.x && !broken.splitWord;
  };
  if (style.bestFit) {
    const float largest = style.maxSize > 0 ? style.maxSize : style.size;
    int low = std::max(1, static_cast<int>(style.minSize)), high = std::max(low, static_cast<int>(largest));
    // Bisection for the largest whole size that fits, taking for granted that smaller sizes fit if
    // larger ones do. From 10 to 20 it tries 15 first. Rounding up matters: with 14 and 15 left, a
    // middle of 14 that fits would never end.
    while (low < high) {
      const int middle = (low + high + 1) / 2;
      if (layOut(static_cast<float>(middle))) {
        low = middle;
      } else {
        high = middle - 1;
      }
    }
    // The last try may have been another size, so the chosen one is laid out again. If none fits,
    // this is the smallest.
    layOut(static_cast<float>(low));
  } else {
    layOut(style.size);
  }
  // The alignments are numbered row by row: columns 0 to 2 from left to right, rows 0 to 2 from
  // top to bottom.
  const int column = static_cast<int>(style.align) % 3, row = static_cast<int>(style.align) / 3;
  const bool isOneSize =
      std::ranges::all_of(in.letters, [&](const Letter& letter) { return letter.size == in.fontSize; });
  if (style.phrases && width > 0 && broken.lines.size() > 1 && !broken.splitWord && isOneSize) {
    BreakAtPhrases(in.letters, broken, style, box);
  }
  in.lines = std::move(broken.lines);
  in.size = broken.size;
  if (!style.overflow) {
    float height = 0;
    std::size_t fit = 0;
    // Counts whole lines from the top; spacing matters only once another line follows.
    for (; fit < in.lines.size() && height + in.lines[fit].height <= box.y + 0.01f; ++fit) {
      height += in.lines[fit].height * style.lineSpacing;
    }
    // A box too low for a single line still shows one.
    fit = std::max<std::size_t>(fit, 1);
    if (fit < in.lines.size()) {
      // Letters of the dropped lines remain stored, but no line refers to them, so they are not
      // drawn.
      in.lines.resize(fit);
      in.size.y = 0;
      for (std::size_t i = 0; i < fit; ++i) {
        in.size.y += in.lines[i].height * (i + 1 == fit ? 1 : style.lineSpacing);
      }
    }
  }

  // In a box 100 high, text of height 40 in the middle row starts at 100 - 60 / 2 = 70. A first
  // line of height 12 then has its baseline 9.8 lower, at 60.2.
  float top = box.y - (box.y - in.size.y) * static_cast<float>(row) / 2;
  for (Line& line : in.lines) {
    line.left = (box.x - line.width) * static_cast<float>(column) / 2;
    line.baseline = top - line.height * (kAscent / kLineHeight);
    top -= line.height * style.lineSpacing;
  }
}

void TextLayout::Draw(Painter& painter, Vec2 lowerLeft, Color color,
                      std::span<const TextEffect> effects) const {
  const Inner& in = *inner_;
  if (in.letters.empty() || painter.IsHidden()) return;
  const float scale = painter.PixelScale();
  if (!(scale > 0)) return;

  // Goes through the whole text for one layer, so that no letter's shadow covers the letter beside
  // it.
  const auto drawAll = [&](int copies, const TextEffect* effect) {
    for (const Line& line : in.lines) {
      for (std::size_t i = line.first; i < line.last; ++i) {
        const Letter& letter = in.letters[i];
        if (letter.code <= ' ' || letter.code == 0x3000) continue;
        // A colour from markup keeps its own alpha but fades with the text: 0.5 in text at 0.5
        // gives 0.25.
        Color own = letter.color ? letter.color->WithAlpha(letter.color->a * color.a) : color;
        if (effect) own = effect->color.WithAlpha(effect->color.a * (effect->useTextAlpha ? own.a : 1));
        if (own.a <= 0) continue;
        const Vec2 pen = lowerLeft + Vec2{line.left + letter.x, line.baseline};
        // Without a font, an empty frame marks the place of each letter.
        if (letter.font->IsMissing()) {
          const float size = letter.size;
          painter.Frame({pen.x + size * 0.05f, pen.y, letter.advance - size * 0.1f, size * 0.75f}, size / 16,
                        own);
          continue;
        }
        // Glyphs are made for their size on the screen, up to 300 pixels. Size 200 at scale 2
        // would need 400, so the glyph of 300 is stretched by `unit`, 200 / 300.
        const int pixels = std::min(static_cast<int>(std::lround(letter.size * scale)), 300);
        if (pixels < 2) continue;  // a dot at most
        const Glyph& glyph = letter.font->Draw(letter.code, pixels, copies);
        if (!glyph.picture) continue;
        const float unit = letter.size / static_cast<float>(pixels);
        const Vec2 place = painter.Snap(pen);
        painter.Image(glyph.picture,
                      {place.x + glyph.place.x * unit, place.y + glyph.place.y * unit,
                       glyph.place.width * unit, glyph.place.height * unit},
                      own, nullptr, glyph.texture);
      }
    }
  };
  // Effects come first, from the lowest layer up, and the letters themselves last.
  for (const Layer& layer : LayersOf(effects, scale)) drawAll(layer.copies, layer.effect);
  drawAll(0, nullptr);
}

Vec2 TextLayout::Size() const {
  return inner_->size;
}
float TextLayout::FontSize() const {
  return inner_->fontSize;
}
int TextLayout::LineCount() const {
  return static_cast<int>(inner_->lines.size());
}

// An upright line without width, before the first letter at or after `position`. A position inside
// a dropped character therefore moves on to the next letter, and one past the end goes behind the
// last letter.
Rect TextLayout::Caret(std::size_t position) const {
  const Inner& in = *inner_;
  if (in.lines.empty()) return {};
  const auto at = [&](const Line& line, float x) {
    return Rect{line.left + x, line.baseline - line.height * (kDescent / kLineHeight), 0, line.height};
  };
  for (const Line& line : in.lines) {
    for (std::size_t i = line.first; i < line.last; ++i) {
      if (in.letters[i].position >= position) return at(line, in.letters[i].x);
    }
  }
  const Line& last = in.lines.back();
  // After a final line end the last line is empty and has no letter to measure from.
  if (last.first == last.last) return at(last, 0);
  return at(last, in.letters[last.last - 1].x + in.letters[last.last - 1].advance);
}

std::size_t TextLayout::PositionAt(Vec2 place) const {
  const Inner& in = *inner_;
  for (const Line& line : in.lines) {
    const bool isLast = &line == &in.lines.back();
    // Lines run downwards, so the first whose lower edge is not above the place is taken. A place
    // above the text belongs to the first line, one below it to the last.
    if (place.y < line.baseline - line.height * (kDescent / kLineHeight) && !isLast) continue;
    for (std::size_t i = line.first; i < line.last; ++i) {
      const Letter& letter = in.letters[i];
      // The halves of a letter decide: with its left edge at 10 and an advance of 8, a place at 13
      // is before it and one at 15 goes to the next.
      if (letter.code == '\n' || place.x < line.left + letter.x + letter.advance / 2) return letter.position;
    }
    // Behind a wrapped line the answer is before its last letter, because the position after it
    // already belongs to the next line.
    if (!isLast) return in.letters[line.last - 1].position;
  }
  return in.text.size();
}

// A width of 0 turns wrapping off, so only line ends in the text part it. Both measures use
// style.size and ignore bestFit.
float PreferredWidth(std::string_view text, const TextStyle& style) {
  std::vector<Letter> letters = ReadLetters(text, style, style.size);
  return BreakLines(letters, style, style.size, 0).size.x;
}

// Measures the greedy lines, without the breaks at phrases that Set may choose.
float PreferredHeight(std::string_view text, const TextStyle& style, float width) {
  std::vector<Letter> letters = ReadLetters(text, style, style.size);
  return BreakLines(letters, style, style.size, style.wrap ? width : 0).size.y;
}

}  // namespace platform
