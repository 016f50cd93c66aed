#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "platform/movie.h"
#include "platform/text_layout.h"
#include "platform/ui/graphic.h"

namespace ui {

// Shows a movie, whose origin lies at the object's pivot.
class MoviePlayer : public Graphic {
 public:
  // How long a missing movie plays; for screens that count on the length of theirs.
  int standInFrames = scene("standInFrames", 30);

  MoviePlayer();
  // Takes the place of what it showed before. `Movie::Load` says what a missing file gives.
  platform::Movie& Load(const std::string& path);
  platform::Ref<platform::Movie> Root() const { return movie_.get(); }

  void OnUpdate() override;
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;

 private:
  std::unique_ptr<platform::Movie> movie_;
  std::vector<std::unique_ptr<platform::Movie>> replaced_;  // a handler may still be at work on them
  std::map<std::string, platform::TextLayout> texts_;
};

}  // namespace ui
