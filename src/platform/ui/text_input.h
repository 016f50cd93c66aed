#pragma once
#include "platform/ui/input.h"
#include "platform/ui/selectable.h"

namespace ui {

// What may be typed into a field.
enum class Typing : std::uint8_t { Anything, Digits, LettersAndDigits, Password };

}  // namespace ui

template <>
inline constexpr auto platform::kWords<ui::Typing> =
    std::to_array<std::string_view>({"anything", "digits", "lettersAndDigits", "password"});

namespace ui {

// One line that the player writes. A tap begins the editing; Enter, Escape and a press elsewhere end it. Its
// image is the background.
class TextInput : public Selectable, public KeyHandler {
 public:
  std::string hint = scene("hint", "");  // while it is empty
  Typing typing = scene("typing", Typing::Anything);
  int characterLimit = scene("characterLimit", 0);  // 0: none
  platform::Color textColor;

  platform::Event<const std::string&> changed;
  platform::Event<const std::string&> ended;
  platform::Event<const std::string&> submitted;  // by Enter, just before the end

  TextInput();

  const std::string& Text() const { return text_; }
  // By code anything can be written; it is heard like what the player writes.
  void SetText(std::string text);

  // Hears real changes, by the player and by code, and what is still being composed.
  template <class Function>
  platform::Token OnChange(const platform::Living* owner, Function function) {
    return changed.Add(owner, std::move(function));
  }
  template <class Function>
  platform::Token OnEndEdit(const platform::Living* owner, Function function) {
    return ended.Add(owner, std::move(function));
  }
  template <class Function>
  platform::Token OnSubmit(const platform::Living* owner, Function function) {
    return submitted.Add(owner, std::move(function));
  }

  void BeginEdit();
  void EndEdit();
  bool IsEdited() const { return edited_; }

  void OnPointerClick(PointerEvent& event) override;
  void OnKey(platform::Key key, bool shift) override;
  void OnText(const std::string& text) override;
  void OnComposition(const std::string& text, int cursor) override;
  void OnFocus(bool focused) override;
  bool KeepsFocus(const platform::Object& pressed) const override { return pressed.IsBelow(object); }
  void OnHidden() override;
  void OnDestroyed() override { EndEdit(); }
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 protected:
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;

 private:
  bool Allows(std::string_view character) const;
  void Insert(const std::string& text);
  void Change(std::string text);
  void MoveCaret(std::size_t to, bool selecting);
  void CopySelection();
  std::string Selected() const;
  // Places of characters count bytes, in the text and in what is shown of it.
  std::size_t Before(std::size_t place) const;
  std::size_t After(std::size_t place) const;
  std::string Shown() const;
  std::size_t ShownPlace(std::size_t place) const;
  void Lay(const platform::Rect& rect);

  std::string text_ = scene("text", "");
  bool edited_ = false;
  std::size_t caret_ = 0, anchor_ = 0;  // what lies between them is selected
  std::string composition_, before_;
  std::size_t compositionCaret_ = 0;
  float scrolled_ = 0;
  platform::TextLayout layout_;
};

}  // namespace ui
