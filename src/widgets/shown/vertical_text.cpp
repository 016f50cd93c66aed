/*
 * Lays a string out vertically by making one text object per character. SetInputText removes the
 * old objects, splits the input and walks through it with a column and a row counter, while
 * MakeCharacter applies font, colours and effects. The table of kinds then turns or shifts
 * brackets, dashes, punctuation and small kana. m_textList ties the methods together: recolouring
 * and removal reach only the characters recorded there.
 */
#include "widgets/shown/vertical_text.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "widgets/shown/text_widgets.h"

namespace Korvath {

namespace {

using platform::Vec2;

constexpr platform::Color kGray{0.5f, 0.5f, 0.5f, 1}, kWhite{1, 1, 1, 1};

const platform::Part<VerticalText> part;

// How characters stand that are made for lines: turned a quarter, or moved to the upper right. The first that
// holds a character decides.
struct Kind {
  std::string_view characters;
  bool isTurned;
  Vec2 (*offset)(int fontSize);
};
// Where an offset divides the size, it does so in whole numbers: at size 21, "、" moves 10 right
// and 10 up, and a small kana moves 2 right.
constexpr Kind kKinds[] = {
    {"「」『』[]()（）{}【】", true, [](int) { return Vec2{}; }},
    {"ー〜～＝…", true, [](int) { return Vec2{}; }},
    {"-~=", true,
     [](int size) {
       return Vec2{size * 0.125f, 0};
     }},
    {"、。", false, [](int size) { return Vec2(size / 2, size / 2); }},
    {",.", false, [](int size) { return Vec2(size / 4, size / 2); }},
    {"ぁぃぅぇぉっゃゅょゎァィゥェォヵㇰヶㇱㇲッㇳㇴㇵㇶㇷㇷ゚ㇸㇹㇺャュョㇻㇼㇽㇾㇿヮ", false,
     [](int size) { return Vec2(size / 8, 0); }},
};

}  // namespace

void VerticalText::SetInputText(const std::string& input) {
  DestroyTextObject();
  std::vector<std::string_view> characters = platform::SplitCharacters(input);
  // Reversed input and the flipped y below cancel out: "AB" puts B at height 0 and A above it, so
  // the column still reads downwards.
  if (isDownArrange) std::reverse(characters.begin(), characters.end());

  int column = 0, row = 0;
  for (std::size_t i = 0; i < characters.size(); ++i) {
    // A line break makes no object but still uses up an index, so the numbers in the object names
    // can have gaps.
    if (characters[i] == "\n") {
      ++column;
      row = 0;
      continue;
    }
    Object& character = MakeCharacter(i, characters[i]).object;
    // At size 20 with intervals 1 and 0, the third character of the second column stands at (-20,
    // -40). The horizontal interval multiplies the font size; the vertical one is added to it.
    Vec2 place(-column * nIntervalHorizontal * nFontSize, -row * (nFontSize + nIntervalVertical));
    // Flipped before the kind's offset is added, so punctuation moves to the upper right in both
    // arrangements.
    if (isDownArrange) place.y = -place.y;
    for (const Kind& kind : kKinds) {
      if (kind.characters.find(characters[i]) == kind.characters.npos) continue;
      place = place + kind.offset(nFontSize);
      if (kind.isTurned) character.SetRotation({0, 0, -90});
      break;
    }
    character.SetLocalPosition({place, 1});
    ++row;
  }
}

ui::Text& VerticalText::MakeCharacter(std::size_t index, std::string_view character) {
  Object& made = Object::Make("verticalChar" + std::to_string(index), &object);
  made.SetSize(Vec2(nFontSize, nFontSize));
  ui::Text& text = made.Add<ui::Text>();
  text.text = character;
  text.color = colorFont;
  text.takesTouches = false;
  // Markup is off, so a "<" in the input is shown as a character.
  text.style = {.font = textFont,
                .size = static_cast<float>(nFontSize),
                .align = platform::TextAlign::MiddleCenter,
                .bold = true,
                .markup = false,
                .wrap = false};
  // The configured outline takes precedence; the double one is added only without it. A shadow can
  // join either.
  if (bUseOutline) {
    auto& outline = made.Add<ui::Outline>();
    outline.color = colorOutline;
    outline.distance = outlineDistance;
  } else if (isAddOutLineScript) {
    made.Add<AddOutLine>().Init();
  }
  if (bUseShadow) {
    auto& shadow = made.Add<ui::Shadow>();
    shadow.color = colorShadow;
    shadow.distance = shadowDistance;
  }
  m_textList.emplace_back(&text);
  return text;
}

void VerticalText::SetGrayScale(bool gray) {
  for (const Ref<ui::Text>& text : m_textList) text->color = gray ? kGray : kWhite;
}

void VerticalText::DestroyTextObject() {
  // The list is emptied before the objects are destroyed, so it keeps no references to them.
  for (const Ref<ui::Text>& text : std::exchange(m_textList, {})) text->object.Destroy();
}

}  // namespace Korvath
