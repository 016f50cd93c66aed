/*
 * Plays a movie and paints it through a visitor that turns its pictures, shapes and texts into
 * painter calls. MovieOnShow owns the movie: Load replaces it, Advance moves it on by the frame's
 * time, and Draw walks through it. Each visit sets its own transform and colour within a painter
 * scope, so nothing leaks into the next.
 */
#include "platform/ui/movie_player.h"

#include "platform/drawing/painter.h"
#include "platform/drawing/text_layout.h"
#include "platform/objects/frame.h"
#include "platform/system/clock.h"

namespace platform {
namespace {

// Turns y around: (3, 5) becomes (3, -5). Draw applies it to the whole movie, and pictures and
// texts apply it once more so that they stand upright.
constexpr Affine kFlip{1, 0, 0, -1, 0, 0};

class OntoPainter : public MovieVisitor {
 public:
  OntoPainter(Painter& painter, const Material* material, std::map<std::string, TextLayout>& texts)
      : painter_(painter), material_(material), texts_(texts) {}

  void DrawPicture(const PicturePtr& picture, Vec2 pivot, const MovieLook& look) override {
    const Painter::Scope scope(painter_);
    Enter(look, kFlip);
    const Vec2 size(picture->Width(), picture->Height());
    // The pivot's y counts from the top: with pivot (0.5, 0.25) a 100 by 40 picture begins at
    // (-50, -30) and reaches 10 above the pivot.
    painter_.Image(picture, {-pivot.x * size.x, (pivot.y - 1) * size.y, size.x, size.y}, {}, material_);
  }

  void DrawShape(std::span<const Vec2> corners, std::span<const Color> colors,
                 const MovieLook& look) override {
    const Painter::Scope scope(painter_);
    Enter(look, {});
    painter_.Polygon(corners, colors);
  }

  void DrawText(const std::string& text, float size, const MovieLook& look) override {
    const Painter::Scope scope(painter_);
    Enter(look, kFlip);
    // Layouts are kept by their text from one drawing to the next.
    TextLayout& layout = texts_[text];
    layout.Set(text, {.size = size, .align = TextAlign::MiddleCenter, .wrap = false}, {});
    layout.Draw(painter_, {}, {});
  }

 private:
  void Enter(const MovieLook& look, const Affine& inner) {
    painter_.Move(look.map * inner);
    painter_.Multiply(look.color);
    if (look.blend != Blend::Normal) painter_.SetBlend(look.blend);  // or what holds around it
  }

  Painter& painter_;
  const Material* material_;
  std::map<std::string, TextLayout>& texts_;
};

}  // namespace

MovieOnShow::MovieOnShow() {
  // Screens wait for the first drawing, also of what is hidden; what they hide then must not flash up.
  Frame::Layout().Add(this, [this] {
    if (movie_) movie_->RaiseRender();
  });
}

Movie& MovieOnShow::Load(const std::string& path, int standInFrames) {
  if (movie_) {
    movie_->Detach();
    replaced_.push_back(std::move(movie_));
  }
  movie_ = Movie::Load(path, standInFrames);
  return *movie_;
}

void MovieOnShow::Advance() {
  // A replaced movie lives until here, so a reference from an earlier Load ends with the first
  // Advance after the next Load.
  replaced_.clear();
  if (movie_) movie_->Advance(Clock::FrameTime());
}

void MovieOnShow::Draw(Painter& painter, Color color, const Material* material) {
  if (!movie_) return;
  OntoPainter visitor(painter, material, texts_);
  movie_->Visit(visitor, {kFlip, color});
}

}  // namespace platform
