#pragma once
#include <string>

#include "platform/objects/component.h"
#include "platform/system/window.h"

namespace ui {

// Hears the keyboard while it has the focus.
class KeyHandler {
 public:
  virtual void OnKey(platform::Key key, bool shift) {}
  virtual void OnText(const std::string& text) {}
  // What the input method is still composing, empty when it ends. The cursor counts characters.
  virtual void OnComposition(const std::string& text, int cursor) {}
  virtual void OnFocus(bool focused) {}
  // A press elsewhere takes the focus away.
  virtual bool KeepsFocus(const platform::Object& pressed) const { return false; }

 protected:
  ~KeyHandler() = default;
};

// All that is touched and typed, in the order in which it happened.
class Input {
 public:
  // What is heard before a frame's input takes effect in that frame; `later` counts frames after it.
  static void Hear(platform::InputEvent event, int later = 0);
  // As if nobody had touched anything yet, for tests that begin anew. No handler hears of it.
  static void Forget();

  // Who hears the keyboard; nothing for nobody. The window opens the input method beside `field`.
  static void SetFocus(const platform::Ref<KeyHandler>& handler, const platform::Rect& field = {});
  static platform::Ref<KeyHandler> Focus();

  // Without a window there is still a clipboard.
  static std::string Clipboard();
  static void SetClipboard(const std::string& text);
};

}  // namespace ui
