#pragma once
#include "platform/drawing/picture.h"
#include "platform/objects/component.h"

namespace platform {
class Painter;
}

namespace ui {

// Everything that is drawn inside a canvas.
class Graphic : public platform::Component {
 public:
  platform::Color color;
  // Left open, it catches touches for a control on its own object, or for one above that has no picture of
  // its own. Covers say it: true.
  std::optional<bool> takesTouches;
  bool TakesTouches() const;
  platform::MaterialPtr material = scene("material", platform::MaterialPtr{});  // nothing for the plain look

  // `rect` is the object's rectangle in its own space, into which the painter has been moved. Called in
  // every frame in which the object is shown, also where nothing of it can be seen; but not while a list is
  // scrolled far away from it.
  virtual void Draw(platform::Painter& painter, const platform::Rect& rect) = 0;
  // What it would need to be seen whole.
  virtual platform::Vec2 PreferredSize() const { return {}; }
  void OnCopied(const Component& from) override;

  // Colours all that it draws, beside its own colour: so widgets show their state. It fades in real time.
  void CrossFade(platform::Color tint, float seconds);
  platform::Color Tint() const;

 protected:
  explicit Graphic(platform::Color standard = {});

 private:
  platform::Color tintBefore_, tint_;
  double fadeStart_ = 0;
  float fadeSeconds_ = 0;
};

}  // namespace ui
