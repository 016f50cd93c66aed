#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "platform/drawing/picture.h"
#include "platform/geometry.h"

namespace platform {

class Painter;

enum class Key : std::uint8_t {
  None,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  PageUp,
  PageDown,
  Backspace,
  Delete,
  Enter,
  Escape,
  Tab,
  Space,
  SelectAll,
  Copy,
  Cut,
  Paste,  // with Ctrl or Cmd held
};

struct InputEvent {
  enum class Kind : std::uint8_t {
    PointerDown,
    PointerMove,
    PointerUp,
    Wheel,
    KeyDown,
    KeyUp,
    Text,         // typed or finished by the input method
    Composition,  // what the input method is still composing; empty when it ends
    Resize,
    Pause,
    Resume,
    Quit,
  };
  Kind kind;
  int pointer = 0;  // 0 is the mouse or the first finger, further fingers count up
  bool touch = false;
  Vec2 position;  // layout units from the lower left corner of the picture
  Vec2 wheel;     // notches; away from the user is positive
  Key key = Key::None;
  bool shift = false;
  std::string text;
  int cursor = 0;  // in a composition, characters from its start
};

// The picture on the screen, or in memory where there is no display. Never throws: without a renderer the
// program runs on and draws nothing.
class Window {
 public:
  // A message of the system's own, on the screen and on the terminal; for when the game itself cannot start.
  static void Tell(const std::string& title, const std::string& message);

  struct Options {
    std::string title;
    int width = 1024, height = 576;
    bool display = true;      // false: never open one
    bool fitsScreen = false;  // the window's size follows the screen's
  };
  explicit Window(const Options& options);
  ~Window();
  Window(const Window&) = delete;
  Window& operator=(const Window&) = delete;

  // Whether the session has a screen at all; HasDisplay: whether this window is on one.
  static bool DisplayExists();
  bool HasDisplay() const;
  bool IsMinimized() const;  // nobody sees what is drawn

  // All events since the last call. Injected ones come first and take the same road.
  std::vector<InputEvent> Poll();
  void Inject(InputEvent event);

  Painter& Begin();  // clears the picture
  void End();        // shows it and rests
  void Rest();       // until the next frame's time

  // 0: as fast as vertical sync lets it.
  void SetFrameRate(int framesPerSecond);
  int FrameRate() const;
  // Every n-th refresh of the screen, 0 for none.
  void SetVerticalSync(int refreshes);

  // The last picture without its letterbox.
  PicturePtr Capture();
  bool SavePng(const std::string& path);

  // While a text field is edited; `field` says where, in layout units from the lower left corner.
  void StartTextInput(const Rect& field);
  void StopTextInput();
  std::string Clipboard() const;
  void SetClipboard(const std::string& text);
  void KeepAwake(bool on);

 private:
  struct Inner;
  std::unique_ptr<Inner> inner_;
};

}  // namespace platform
