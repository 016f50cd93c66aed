#pragma once
#include "platform/ui/selectable.h"

namespace ui {

// Without a picture it shows its text, or its name where nothing stands on it.
class Button : public Selectable {
 public:
  std::string text = scene("text", "");
  bool isChosen = scene("chosen", false);                           // the one of several that counts now
  platform::SpritePtr sign = scene("sign", platform::SpritePtr{});  // before the words, or alone
  platform::Event<> pressed;

  Button();

  // Listeners run in the order in which they came; `pressed` removes them.
  template <class Function>
  platform::Token OnPress(const platform::Living* owner, Function function) {
    return pressed.Add(owner, std::move(function));
  }
  platform::Token OnPress(platform::Callback<void()> callback) { return pressed.Add(std::move(callback)); }

  void OnPointerClick(PointerEvent& event) override;
  platform::Vec2 PlainSize() const override;
  void OnCopied(const Component& from) override;

 protected:
  void DrawFace(platform::Painter& painter, const platform::Rect& rect, bool isPlain) override;
  bool IsTheChosenOne() const override { return isChosen; }

 private:
  float DrawSign(platform::Painter& painter, const platform::Rect& inside, const std::string& words) const;

  bool bold_ = scene("bold", true);
  float signSize_ = scene("signSize", 20.0f);
  platform::TextAlign align_ = scene("align", platform::TextAlign::MiddleCenter);
};

}  // namespace ui
