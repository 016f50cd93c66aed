/*
 * Draws frames into a surface in memory through SDL's software renderer and keeps the last one as
 * a picture. Begin hands out the painter at the renderer's size, End takes the picture, and
 * Capture and SavePng give it out afterwards. Poll returns the events that code has injected.
 */
#include "platform/window.h"

#include <SDL.h>

#include <utility>

#include "platform/log.h"
#include "platform/painter.h"

namespace platform {

struct Window::Inner {
  SDL_Window* window = nullptr;
  SDL_Surface* surface = nullptr;
  SDL_Renderer* renderer = nullptr;
  std::unique_ptr<Painter> painter;
  std::vector<InputEvent> injected;
  PicturePtr last;
  int frameRate = 0;
};

Window::Window(const Options& options) : inner_(std::make_unique<Inner>()) {
  Inner& in = *inner_;
  if (!options.display) SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  in.surface = SDL_CreateRGBSurfaceWithFormat(0, options.width, options.height, 32, SDL_PIXELFORMAT_ARGB8888);
  // On failure the renderer stays null: a warning is logged, the window lives on and its size
  // reads 0 by 0.
  in.renderer = in.surface ? SDL_CreateSoftwareRenderer(in.surface) : nullptr;
  if (!in.renderer) log::Warning("nothing can be drawn: " + std::string(SDL_GetError()));
  in.painter = std::make_unique<Painter>(in.renderer);
}

Window::~Window() {
  // The painter was made with the renderer, and the renderer draws into the surface, so they go in
  // this order. SDL_FreeSurface accepts null.
  inner_->painter.reset();
  if (inner_->renderer) SDL_DestroyRenderer(inner_->renderer);
  if (inner_->window) SDL_DestroyWindow(inner_->window);
  SDL_FreeSurface(inner_->surface);
}

bool Window::HasDisplay() const {
  return inner_->window != nullptr;
}

Vec2 Window::PixelSize() const {
  int width = 0, height = 0;
  if (inner_->renderer) SDL_GetRendererOutputSize(inner_->renderer, &width, &height);
  return {static_cast<float>(width), static_cast<float>(height)};
}

std::vector<InputEvent> Window::Poll() {
  // Leaves an empty list behind, so an event injected while these are handled waits for the next
  // Poll.
  return std::exchange(inner_->injected, {});
}
void Window::Inject(InputEvent event) {
  inner_->injected.push_back(std::move(event));
}

Painter& Window::Begin() {
  const Vec2 size = PixelSize();
  inner_->painter->Begin(static_cast<int>(size.x), static_cast<int>(size.y));
  return *inner_->painter;
}

void Window::End() {
  // Taken before presenting, since SDL does not promise what the back buffer holds afterwards.
  inner_->last = inner_->painter->Capture();
  if (inner_->renderer) SDL_RenderPresent(inner_->renderer);
}

void Window::SetFrameRate(int framesPerSecond) {
  inner_->frameRate = framesPerSecond;
}
int Window::FrameRate() const {
  return inner_->frameRate;
}
void Window::SetVerticalSync(int) {}

PicturePtr Window::Capture() {
  return inner_->last;
}
// False until the first End has left a picture.
bool Window::SavePng(const std::string& path) {
  return inner_->last && inner_->last->SavePng(path);
}

void Window::StartTextInput(const Rect&) {}
void Window::StopTextInput() {}
std::string Window::Clipboard() const {
  return {};
}
void Window::SetClipboard(const std::string&) {}
void Window::KeepAwake(bool) {}

}  // namespace platform
