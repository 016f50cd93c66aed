#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/drawing/movie.h"
#include "platform/drawing/renderer.h"
#include "platform/drawing/text_layout.h"
#include "platform/ui/graphic.h"

namespace platform {

// Holds the movie that something shows.
class MovieOnShow : public Living {
 public:
  MovieOnShow();
  // Takes the place of what it showed before. `Movie::Load` says what a missing file gives.
  Movie& Load(const std::string& path, int standInFrames);
  Ref<Movie> Root() const { return movie_.get(); }

  void Advance();
  void Draw(Painter& painter, Color color, const Material* material);

 private:
  std::unique_ptr<Movie> movie_;
  std::vector<std::unique_ptr<Movie>> replaced_;  // a handler may still be at work on them
  std::map<std::string, TextLayout> texts_;
};

// Shows a movie in the world.
class MovieRenderer : public Renderer {
 public:
  int standInFrames = scene("standInFrames", 30);

  Movie& Load(const std::string& path) { return movie_.Load(path, standInFrames); }
  Ref<Movie> Root() const { return movie_.Root(); }

  void OnUpdate() override { movie_.Advance(); }
  void Draw(Painter& painter) override { movie_.Draw(painter, color, material.get()); }

 private:
  MovieOnShow movie_;
};

}  // namespace platform

namespace ui {

// Shows a movie, whose origin lies at the object's pivot.
class MoviePlayer : public Graphic {
 public:
  // How long a missing movie plays; for screens that count on the length of theirs.
  int standInFrames = scene("standInFrames", 30);

  platform::Movie& Load(const std::string& path) { return movie_.Load(path, standInFrames); }
  platform::Ref<platform::Movie> Root() const { return movie_.Root(); }

  void OnUpdate() override { movie_.Advance(); }
  void Draw(platform::Painter& painter, const platform::Rect&) override {
    movie_.Draw(painter, color, material.get());
  }

 private:
  platform::MovieOnShow movie_;
};

}  // namespace ui
