#include "platform/system/window.h"

#include <SDL.h>
#include <SDL_opengl.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <utility>

#include "platform/drawing/painter.h"
#include "platform/drawing/text_layout.h"
#include "platform/log.h"

namespace platform {

namespace {

constexpr float kShareOfScreen = 0.8f;
constexpr int kLargestByProcessor = 1920;  // pixels across: with more of them a frame takes too long

Key KeyOf(const SDL_Keysym& key) {
  if (key.mod & (KMOD_CTRL | KMOD_GUI)) {
    switch (key.sym) {
      case SDLK_a:
        return Key::SelectAll;
      case SDLK_c:
        return Key::Copy;
      case SDLK_x:
        return Key::Cut;
      case SDLK_v:
        return Key::Paste;
      default:
        break;
    }
  }
  switch (key.sym) {
    case SDLK_LEFT:
      return Key::Left;
    case SDLK_RIGHT:
      return Key::Right;
    case SDLK_UP:
      return Key::Up;
    case SDLK_DOWN:
      return Key::Down;
    case SDLK_HOME:
      return Key::Home;
    case SDLK_END:
      return Key::End;
    case SDLK_PAGEUP:
      return Key::PageUp;
    case SDLK_PAGEDOWN:
      return Key::PageDown;
    case SDLK_BACKSPACE:
      return Key::Backspace;
    case SDLK_DELETE:
      return Key::Delete;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
      return Key::Enter;
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return Key::Escape;
    case SDLK_TAB:
      return Key::Tab;
    case SDLK_SPACE:
      return Key::Space;
    default:
      return Key::None;
  }
}

}  // namespace

struct Window::Inner {
  SDL_Window* window = nullptr;
  SDL_Renderer* renderer = nullptr;
  std::unique_ptr<Painter> painter;
  std::vector<InputEvent> injected;
  std::vector<SDL_FingerID> fingers;  // the place of a finger is its pointer number; 0: free
  int width, height;                  // without a display
  std::string clipboard;
  bool paused = false;
  int frameRate = 0, refreshes = 1;
  Uint64 nextFrame = 0;

  // SDL knows only every refresh or none, so a longer interval becomes a frame rate.
  int LimitedRate() const {
    // Nothing waits for the screen while there is nothing to show.
    if (SDL_GetWindowFlags(window) & SDL_WINDOW_MINIMIZED) return 10;
    SDL_DisplayMode mode;
    if (refreshes < 2 || SDL_GetWindowDisplayMode(window, &mode) != 0) return frameRate;
    const int rate = (mode.refresh_rate > 0 ? mode.refresh_rate : 60) / refreshes;
    return frameRate > 0 ? std::min(frameRate, rate) : rate;
  }

  SDL_Point Pixels() const {
    SDL_Point size{width, height};
    if (window) SDL_GetWindowSizeInPixels(window, &size.x, &size.y);
    return {std::max(size.x, 1), std::max(size.y, 1)};
  }

  // Where the picture lies in the window, in pixels.
  SDL_Rect Picture() const {
    const SDL_Point all = Pixels();
    const float scale = std::min(all.x / kLayoutWidth, all.y / kLayoutHeight);
    const int wide = std::max(static_cast<int>(std::lround(kLayoutWidth * scale)), 1);
    const int high = std::max(static_cast<int>(std::lround(kLayoutHeight * scale)), 1);
    return {(all.x - wide) / 2, (all.y - high) / 2, wide, high};
  }

  // From parts of the window, 0 to 1 from its upper left corner.
  Vec2 ToLayout(float x, float y) const {
    const SDL_Point all = Pixels();
    const SDL_Rect picture = Picture();
    return {(x * all.x - picture.x) * kLayoutWidth / picture.w,
            kLayoutHeight - (y * all.y - picture.y) * kLayoutHeight / picture.h};
  }

  Vec2 MouseToLayout(int x, int y) const {
    int wide = 1, high = 1;
    SDL_GetWindowSize(window, &wide, &high);
    return ToLayout((x + 0.5f) / std::max(wide, 1), (y + 0.5f) / std::max(high, 1));
  }

  int PointerOf(SDL_FingerID finger, bool begins, bool ends) {
    auto place = std::find(fingers.begin(), fingers.end(), finger + 1);
    if (place == fingers.end() && begins) {
      place = std::find(fingers.begin(), fingers.end(), 0);
      if (place == fingers.end()) place = fingers.insert(place, 0);
      *place = finger + 1;
    }
    if (place == fingers.end()) return -1;
    const int pointer = static_cast<int>(place - fingers.begin());
    if (ends) *place = 0;
    return pointer;
  }

  void Translate(const SDL_Event& event, std::vector<InputEvent>& events);
};

void Window::Inner::Translate(const SDL_Event& event, std::vector<InputEvent>& events) {
  using Kind = InputEvent::Kind;
  InputEvent out{};
  switch (event.type) {
    case SDL_QUIT:
      out.kind = Kind::Quit;
      break;
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) return;
      out.kind = event.type == SDL_MOUSEBUTTONDOWN ? Kind::PointerDown : Kind::PointerUp;
      out.position = MouseToLayout(event.button.x, event.button.y);
      // A drag that leaves the window must still find its end.
      SDL_CaptureMouse(event.type == SDL_MOUSEBUTTONDOWN ? SDL_TRUE : SDL_FALSE);
      break;
    case SDL_MOUSEMOTION:
      if (event.motion.which == SDL_TOUCH_MOUSEID) return;
      out.kind = Kind::PointerMove;
      out.position = MouseToLayout(event.motion.x, event.motion.y);
      break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      out.kind = event.type == SDL_FINGERDOWN ? Kind::PointerDown
                 : event.type == SDL_FINGERUP ? Kind::PointerUp
                                              : Kind::PointerMove;
      out.pointer =
          PointerOf(event.tfinger.fingerId, event.type == SDL_FINGERDOWN, event.type == SDL_FINGERUP);
      if (out.pointer < 0) return;
      out.touch = true;
      out.position = ToLayout(event.tfinger.x, event.tfinger.y);
      break;
    case SDL_MOUSEWHEEL: {
      out.kind = Kind::Wheel;
      out.wheel = {event.wheel.preciseX, event.wheel.preciseY};
      if (event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED) out.wheel = out.wheel * -1;
      int x = 0, y = 0;
      SDL_GetMouseState(&x, &y);
      out.position = MouseToLayout(x, y);
      break;
    }
    case SDL_KEYDOWN:
    case SDL_KEYUP:
      out.kind = event.type == SDL_KEYDOWN ? Kind::KeyDown : Kind::KeyUp;
      out.key = KeyOf(event.key.keysym);
      out.shift = event.key.keysym.mod & KMOD_SHIFT;
      if (out.key == Key::None) return;
      break;
    case SDL_TEXTINPUT:
      out.kind = Kind::Text;
      out.text = event.text.text;
      break;
    case SDL_TEXTEDITING:
      out.kind = Kind::Composition;
      out.text = event.edit.text;
      out.cursor = event.edit.start;
      break;
    case SDL_TEXTEDITING_EXT:
      out.kind = Kind::Composition;
      out.text = event.editExt.text ? event.editExt.text : "";
      out.cursor = event.editExt.start;
      SDL_free(event.editExt.text);
      break;
    case SDL_WINDOWEVENT:
      switch (event.window.event) {
        case SDL_WINDOWEVENT_SIZE_CHANGED:
          out.kind = Kind::Resize;
          break;
        case SDL_WINDOWEVENT_MINIMIZED:
          if (std::exchange(paused, true)) return;
          out.kind = Kind::Pause;
          break;
        case SDL_WINDOWEVENT_MAXIMIZED:
        case SDL_WINDOWEVENT_RESTORED:
          if (!std::exchange(paused, false)) return;
          out.kind = Kind::Resume;
          break;
        default:
          return;
      }
      break;
    case SDL_RENDER_TARGETS_RESET:
    case SDL_RENDER_DEVICE_RESET:
      painter->ForgetTextures();
      return;
    default:
      return;
  }
  events.push_back(std::move(out));
}

bool Window::DisplayExists() {
#if defined(__linux__)
  for (const char* name : {"DISPLAY", "WAYLAND_DISPLAY"}) {
    const char* value = std::getenv(name);
    if (value && *value) return true;
  }
  return false;
#else
  return true;
#endif
}

namespace {

// Where the session's screen cannot be reached, the library draws for nobody.
bool IsSeen() {
  const char* driver = SDL_GetCurrentVideoDriver();
  const char* chosen = SDL_getenv("SDL_VIDEODRIVER");
  const std::string_view name = driver ? driver : "";
  return (name != "offscreen" && name != "dummy") || (chosen && name == chosen);
}

// Where no graphics chip draws OpenGL, the processor does, and needs twice as long for it as our own drawing.
bool IsDrawnByProcessor(SDL_Renderer* renderer) {
  SDL_RendererInfo info;
  if (!renderer || SDL_GetRendererInfo(renderer, &info) != 0) return false;
  if (!std::string_view(info.name).starts_with("opengl")) return false;
  using GetString = const GLubyte*(APIENTRY*)(GLenum);
  const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
  const auto* told = getString ? reinterpret_cast<const char*>(getString(GL_RENDERER)) : nullptr;
  std::string name = told ? told : "";
  std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return std::ranges::any_of(
      std::initializer_list<const char*>{"llvmpipe", "softpipe", "software rasterizer"},
      [&](const char* known) { return name.find(known) != name.npos; });
}

// As large as there is room for, in the picture's own proportions.
void FitScreen(int& width, int& height) {
  SDL_Rect room;
  if (SDL_GetDisplayUsableBounds(0, &room) != 0) return;
  const float scale = kShareOfScreen * std::min(room.w / kLayoutWidth, room.h / kLayoutHeight);
  width = static_cast<int>(kLayoutWidth * scale);
  height = static_cast<int>(kLayoutHeight * scale);
}

// Only once it is drawn on, anybody knows what draws.
void FitProcessor(SDL_Window* window, SDL_Renderer* renderer, int& width, int& height) {
  SDL_RendererInfo info;
  if (SDL_GetRendererInfo(renderer, &info) != 0 || !(info.flags & SDL_RENDERER_SOFTWARE)) return;
  if (width <= kLargestByProcessor) return;
  height = height * kLargestByProcessor / width;
  width = kLargestByProcessor;
  SDL_SetWindowSize(window, width, height);
  SDL_SetWindowPosition(window, SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED);
}

}  // namespace

Window::Window(const Options& options) : inner_(std::make_unique<Inner>()) {
  Inner& in = *inner_;
  in.width = std::max(options.width, 1);
  in.height = std::max(options.height, 1);
  if (options.display && DisplayExists()) {
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && IsSeen()) {
      if (options.fitsScreen) FitScreen(in.width, in.height);
      in.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                   in.width, in.height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    }
    if (in.window) {
      in.renderer = SDL_CreateRenderer(in.window, -1, SDL_RENDERER_PRESENTVSYNC);
      if (IsDrawnByProcessor(in.renderer)) {
        SDL_DestroyRenderer(in.renderer);
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
        in.renderer = SDL_CreateRenderer(in.window, -1, SDL_RENDERER_SOFTWARE | SDL_RENDERER_PRESENTVSYNC);
      }
      if (!in.renderer) in.renderer = SDL_CreateRenderer(in.window, -1, 0);
      if (options.fitsScreen && in.renderer) FitProcessor(in.window, in.renderer, in.width, in.height);
      SDL_StopTextInput();
    }
    if (!in.renderer) {
      log::Warning("no window can be opened: " + std::string(SDL_GetError()));
      if (in.window) SDL_DestroyWindow(std::exchange(in.window, nullptr));
    }
  }
  in.painter = std::make_unique<Painter>(in.renderer);
}

Window::~Window() {
  inner_->painter.reset();
  if (inner_->renderer) SDL_DestroyRenderer(inner_->renderer);
  if (inner_->window) SDL_DestroyWindow(inner_->window);
}

void Window::Tell(const std::string& title, const std::string& message) {
  std::fprintf(stderr, "%s: %s\n", title.c_str(), message.c_str());
  if (!DisplayExists() || SDL_ShowSimpleMessageBox(0, title.c_str(), message.c_str(), nullptr) == 0) return;
  // Not every desktop has what that takes.
  constexpr Vec2 kRoom{kLayoutWidth - 96, kLayoutHeight - 96};
  TextLayout text;
  text.Set(message, {.size = 32, .align = TextAlign::MiddleCenter, .markup = false}, kRoom);
  Window window({.title = title, .width = 768, .height = 432});
  const auto isAnswer = [](const InputEvent& event) {
    using Kind = InputEvent::Kind;
    return event.kind == Kind::PointerDown || event.kind == Kind::KeyDown || event.kind == Kind::Quit;
  };
  while (window.HasDisplay() && std::ranges::none_of(window.Poll(), isAnswer)) {
    text.Draw(window.Begin(), kRoom * -0.5f, Color());
    window.End();
  }
}

bool Window::HasDisplay() const {
  return inner_->window != nullptr;
}

bool Window::IsMinimized() const {
  return inner_->window && (SDL_GetWindowFlags(inner_->window) & SDL_WINDOW_MINIMIZED);
}

std::vector<InputEvent> Window::Poll() {
  std::vector<InputEvent> events = std::exchange(inner_->injected, {});
  SDL_Event event;
  while (inner_->window && SDL_PollEvent(&event)) inner_->Translate(event, events);
  return events;
}

void Window::Inject(InputEvent event) {
  inner_->injected.push_back(std::move(event));
}

Painter& Window::Begin() {
  const SDL_Rect picture = inner_->Picture();
  inner_->painter->Begin(picture.w, picture.h);
  return *inner_->painter;
}

void Window::End() {
  Inner& in = *inner_;
  const SDL_Rect picture = in.Picture();
  in.painter->Show(picture.x, picture.y);
  Rest();
}

void Window::Rest() {
  Inner& in = *inner_;
  const int rate = in.window ? in.LimitedRate() : 0;
  if (rate <= 0) return;
  const Uint64 now = SDL_GetPerformanceCounter(), second = SDL_GetPerformanceFrequency();
  // A late frame is not made up for by hurrying.
  in.nextFrame = std::max(in.nextFrame + second / rate, now);
  if (in.nextFrame > now) SDL_Delay(static_cast<Uint32>((in.nextFrame - now) * 1000 / second));
}

void Window::SetFrameRate(int framesPerSecond) {
  inner_->frameRate = std::max(framesPerSecond, 0);
}
int Window::FrameRate() const {
  return inner_->frameRate;
}

void Window::SetVerticalSync(int refreshes) {
  inner_->refreshes = std::max(refreshes, 0);
  if (inner_->renderer) SDL_RenderSetVSync(inner_->renderer, refreshes > 0);
}

PicturePtr Window::Capture() {
  return inner_->painter->Capture();
}

bool Window::SavePng(const std::string& path) {
  const PicturePtr picture = Capture();
  if (picture && picture->SavePng(path)) return true;
  log::Warning("no picture was written to " + path);
  return false;
}

void Window::StartTextInput(const Rect& field) {
  if (!inner_->window) return;
  int wide = 1, high = 1;
  SDL_GetWindowSize(inner_->window, &wide, &high);
  const SDL_Point all = inner_->Pixels();
  const SDL_Rect picture = inner_->Picture();
  const float unit = picture.w / kLayoutWidth, pointX = static_cast<float>(wide) / all.x,
              pointY = static_cast<float>(high) / all.y;
  const SDL_Rect place{static_cast<int>((picture.x + field.x * unit) * pointX),
                       static_cast<int>((picture.y + (kLayoutHeight - field.Top()) * unit) * pointY),
                       static_cast<int>(field.width * unit * pointX),
                       static_cast<int>(field.height * unit * pointY)};
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

void Window::StopTextInput() {
  if (inner_->window) SDL_StopTextInput();
}

std::string Window::Clipboard() const {
  if (!inner_->window) return inner_->clipboard;
  char* text = SDL_GetClipboardText();
  std::string result = text ? text : "";
  SDL_free(text);
  return result;
}

void Window::SetClipboard(const std::string& text) {
  inner_->clipboard = text;
  if (inner_->window) SDL_SetClipboardText(text.c_str());
}

void Window::KeepAwake(bool on) {
  if (inner_->window) on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

}  // namespace platform
