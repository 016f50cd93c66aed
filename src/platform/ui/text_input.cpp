#include "platform/ui/text_input.h"

#include <cmath>

#include "platform/system/clock.h"
#include "platform/text.h"

namespace ui {

namespace look = platform::look;
using platform::Key;
using platform::Rect;
using platform::Vec2;

namespace {

constexpr Vec2 kPlainSize{260, 44};
constexpr float kMargin = 12;
constexpr platform::Color kSelection{0.478f, 0.769f, 0.918f, 0.6f};
constexpr std::string_view kDot = "•";

bool IsDigit(char letter) {
  return letter >= '0' && letter <= '9';
}
bool IsLetter(char letter) {
  return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
}

Rect Inside(const Rect& rect) {
  return {rect.x + kMargin, rect.y, std::max(0.0f, rect.width - 2 * kMargin), rect.height};
}

}  // namespace

TextInput::TextInput() : textColor(scene("textColor", look::kFieldText)) {}

void TextInput::SetText(std::string text) {
  if (text == text_) return;
  caret_ = anchor_ = text.size();
  composition_.clear();
  Change(std::move(text));
}

void TextInput::Change(std::string text) {
  if (text == text_) return;
  text_ = std::move(text);
  const std::string now = text_;  // a listener may write another
  changed(now);
}

void TextInput::BeginEdit() {
  if (!Reacts()) return;
  const platform::Affine map = object.WorldMap();
  const Rect rect = object.LocalRect();
  const Vec2 low = map.Apply({rect.x, rect.y}) + platform::kPictureSize * 0.5f,
             high = map.Apply({rect.Right(), rect.Top()}) + platform::kPictureSize * 0.5f;
  Input::SetFocus({this, Life()}, {low.x, low.y, high.x - low.x, high.y - low.y});
}

void TextInput::EndEdit() {
  if (edited_) Input::SetFocus(nullptr);
}

void TextInput::OnFocus(bool focused) {
  edited_ = focused;
  // What is still being composed stands in the field already: the player means it.
  if (const std::string composed = std::exchange(composition_, {}); !focused && !composed.empty())
    Insert(composed);
  if (focused) {
    before_ = text_;
    caret_ = anchor_ = text_.size();
  } else {
    scrolled_ = 0;
    const std::string now = text_;
    ended(now);
  }
}

void TextInput::OnHidden() {
  Selectable::OnHidden();
  EndEdit();
}

void TextInput::OnPointerClick(PointerEvent& event) {
  if (!Reacts()) return;
  if (!edited_) BeginEdit();
  const Rect inside = Inside(object.LocalRect());
  Lay(inside);
  const Vec2 at = object.WorldMap().Inverse().Apply(event.World());
  const std::size_t shown = layout_.PositionAt({at.x - inside.x + scrolled_, at.y - inside.y});
  std::size_t place = 0;
  while (place < text_.size() && ShownPlace(place) < shown) place = After(place);
  MoveCaret(place, false);
}

std::size_t TextInput::Before(std::size_t place) const {
  if (place == 0) return 0;
  do --place;
  while (place > 0 && (text_[place] & 0xC0) == 0x80);
  return place;
}

std::size_t TextInput::After(std::size_t place) const {
  if (place >= text_.size()) return text_.size();
  do ++place;
  while (place < text_.size() && (text_[place] & 0xC0) == 0x80);
  return place;
}

void TextInput::MoveCaret(std::size_t to, bool selecting) {
  caret_ = std::min(to, text_.size());
  if (!selecting) anchor_ = caret_;
}

std::string TextInput::Selected() const {
  const auto [from, to] = std::minmax(caret_, anchor_);
  return text_.substr(from, to - from);
}

void TextInput::CopySelection() {
  if (typing != Typing::Password && caret_ != anchor_) Input::SetClipboard(Selected());
}

bool TextInput::Allows(std::string_view character) const {
  const char letter = character.front();
  if (static_cast<unsigned char>(letter) < 0x20) return false;
  switch (typing) {
    case Typing::Digits:
      return IsDigit(letter);
    case Typing::LettersAndDigits:
      return IsDigit(letter) || IsLetter(letter);
    default:
      return true;
  }
}

// In the place of what is selected, as much as is allowed.
void TextInput::Insert(const std::string& text) {
  const auto [from, to] = std::minmax(caret_, anchor_);
  std::string whole = text_;
  whole.erase(from, to - from);
  std::size_t count = platform::CountCharacters(whole), place = from;
  const std::string valid = platform::ValidUtf8(text);
  for (const std::string_view character : platform::SplitCharacters(valid)) {
    if (characterLimit > 0 && count >= static_cast<std::size_t>(characterLimit)) break;
    if (!Allows(character)) continue;
    whole.insert(place, character);
    place += character.size();
    ++count;
  }
  caret_ = anchor_ = place;
  Change(std::move(whole));
}

void TextInput::OnText(const std::string& text) {
  composition_.clear();
  Insert(text);
}

void TextInput::OnComposition(const std::string& text, int cursor) {
  const bool isNew = text != composition_;
  composition_ = text;
  compositionCaret_ = 0;
  for (const std::string_view character : platform::SplitCharacters(composition_)) {
    if (cursor-- <= 0) break;
    compositionCaret_ += character.size();
  }
  if (!isNew) return;
  std::string now = text_;
  changed(now.insert(caret_, composition_));
}

void TextInput::OnKey(Key key, bool shift) {
  if (!composition_.empty()) return;  // the input method's
  const bool selects = caret_ != anchor_;
  switch (key) {
    case Key::Left:
      return MoveCaret(selects && !shift ? std::min(caret_, anchor_) : Before(caret_), shift);
    case Key::Right:
      return MoveCaret(selects && !shift ? std::max(caret_, anchor_) : After(caret_), shift);
    case Key::Home:
    case Key::Up:
      return MoveCaret(0, shift);
    case Key::End:
    case Key::Down:
      return MoveCaret(text_.size(), shift);
    case Key::Backspace:
      if (!selects) anchor_ = Before(caret_);
      return Insert("");
    case Key::Delete:
      if (!selects) anchor_ = After(caret_);
      return Insert("");
    case Key::SelectAll:
      anchor_ = 0;
      return MoveCaret(text_.size(), true);
    case Key::Copy:
      return CopySelection();
    case Key::Cut:
      CopySelection();
      if (typing != Typing::Password) Insert("");
      return;
    case Key::Paste:
      return Insert(Input::Clipboard());
    case Key::Enter: {
      const std::string now = text_;
      submitted(now);
      return EndEdit();
    }
    case Key::Escape:
      SetText(before_);
      return EndEdit();
    case Key::Tab:
      return EndEdit();
    default:
      return;
  }
}

std::string TextInput::Shown() const {
  std::string shown = text_;
  if (typing == Typing::Password) {
    shown.clear();
    for (std::size_t i = platform::CountCharacters(text_); i > 0; --i) shown += kDot;
  }
  return shown.insert(typing == Typing::Password ? ShownPlace(caret_) : caret_, composition_);
}

std::size_t TextInput::ShownPlace(std::size_t place) const {
  const std::size_t shown =
      typing == Typing::Password
          ? platform::CountCharacters(std::string_view(text_).substr(0, place)) * kDot.size()
          : place;
  return place > caret_ ? shown + composition_.size() : shown;
}

void TextInput::Lay(const Rect& inside) {
  const platform::TextStyle style{
      .size = look::kTextSize, .align = platform::TextAlign::MiddleLeft, .markup = false, .wrap = false};
  layout_.Set(Shown(), style, {inside.width, inside.height});
}

Vec2 TextInput::PlainSize() const {
  return IsPlain() ? kPlainSize : Vec2{};
}

void TextInput::OnCopied(const Component& from) {
  const TextInput& other = static_cast<const TextInput&>(from);
  Selectable::OnCopied(from);
  hint = other.hint;
  typing = other.typing;
  characterLimit = other.characterLimit;
  textColor = other.textColor;
  text_ = other.text_;
}

void TextInput::DrawFace(platform::Painter& painter, const Rect& rect, bool isPlain) {
  if (isPlain) {
    const platform::Color color{1, 1, 1, State() == WidgetState::Disabled ? 0.5f : 1.0f};
    DrawPart(painter, edited_ ? look::Part::InputFieldFocused : look::Part::InputField, rect, color);
    // Paper can't get any lighter: its golden edge shows faintly.
    if (!edited_ && State() == WidgetState::Highlighted)
      DrawPart(painter, look::Part::InputFieldFocused, rect, {1, 1, 1, 0.5f});
  }
  const Rect inside = Inside(rect);
  if (text_.empty() && composition_.empty()) {
    DrawWords(painter, inside, hint.empty() && isPlain ? object.name : hint, look::kFieldHint,
              platform::TextAlign::MiddleLeft);
    if (!edited_) return;
  }
  Lay(inside);
  const float caret = layout_.Caret(ShownPlace(caret_) + (composition_.empty() ? 0 : compositionCaret_)).x;
  if (edited_) scrolled_ = std::clamp(scrolled_, std::max(0.0f, caret + 2 - inside.width), caret);
  painter.Clip({inside.x - 2, inside.y, inside.width + 4, inside.height});
  const auto mark = [&](float from, float to, float height, platform::Color color) {
    const Rect line = layout_.Caret(0);
    painter.Fill(
        {inside.x + from - scrolled_, inside.y + line.y, to - from, height > 0 ? height : line.height},
        color);
  };
  if (edited_ && caret_ != anchor_ && composition_.empty()) {
    const auto [from, to] = std::minmax(caret_, anchor_);
    mark(layout_.Caret(ShownPlace(from)).x, layout_.Caret(ShownPlace(to)).x, 0, kSelection);
  }
  layout_.Draw(painter, {inside.x - scrolled_, inside.y}, textColor);
  if (!composition_.empty()) {
    const std::size_t start = ShownPlace(caret_);
    mark(layout_.Caret(start).x, layout_.Caret(start + composition_.size()).x, 2, textColor);
  }
  if (edited_ && std::fmod(platform::Clock::UnscaledTime(), 1.0) < 0.6) mark(caret, caret + 2, 0, textColor);
}

}  // namespace ui
