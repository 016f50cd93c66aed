#pragma once
#include <chrono>
#include <optional>
#include <string>

#include "platform/objects/callback.h"
#include "platform/system/clock.h"
#include "platform/system/window.h"

namespace platform {

// The running program: a window, what is shown in it and what is touched there, frame by frame. Without a
// display everything goes on in memory. There is one at a time.
class App : public Living {
 public:
  using Options = Window::Options;
  explicit App(const Options& options);
  ~App() override;
  static App* Instance();  // nothing where nobody shows anything

  // Frame after frame until somebody quits.
  void Run();
  void RunFrame();
  // For a program that plays by itself: time runs as fast as the frames can be computed, and only pictures
  // that are asked for are drawn. While the network is waited for, it runs as it does for everybody.
  void Hurry();
  void Quit() { quit_ = true; }
  bool IsQuitting() const { return quit_; }

  // What was drawn last; nothing when there is nobody to draw it.
  static PicturePtr Capture();
  bool SavePicture(const std::string& path);

  // These do nothing where nothing is shown.
  static void KeepAwake(bool on);
  static void SetVerticalSync(int refreshes);  // shows every n-th refresh of the screen

  platform::Window& Window() { return window_; }

 private:
  void Draw();
  void DrawIfHurried();
  void PassTime();

  class Window window_;
  bool quit_ = false;
  std::optional<VirtualTime> hurried_;
  std::chrono::steady_clock::time_point lastFrame_;
  double lastPicture_ = -1;  // the first frame is always drawn
};

}  // namespace platform
