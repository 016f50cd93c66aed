#pragma once
#include "platform/drawing/painter.h"
#include "platform/drawing/picture.h"
#include "platform/objects/component.h"

namespace platform {

// Something flat that stands in the world instead of being laid out. Outside of canvases it is drawn among
// them by its order. Inside one it keeps its place in the tree, and only those that follow each other there
// are sorted: a figure stays on its screen, and its parts in their order.
class Renderer : public Component {
 public:
  int sortingOrder = scene("sortingOrder", 0);
  Color color = scene("color", Color{});
  MaterialPtr material = scene("material", MaterialPtr{});

  // The painter has been moved to the object.
  virtual void Draw(Painter& painter) = 0;
  void OnCopied(const Component& from) override;

 protected:
  Renderer() : Component(Role::Renderer) {}
};

// A sprite by its pivot; `PixelsPerUnit` of it make one unit.
class SpriteRenderer : public Renderer {
 public:
  SpritePtr sprite = scene("picture", SpritePtr{});

  void Draw(Painter& painter) override;
  void OnCopied(const Component& from) override;
};

// A square of one unit around the object, with any four points of a texture on its corners.
class Quad : public Renderer {
 public:
  PicturePtr texture = scene("picture", PicturePtr{});
  Corners textureCorners = CornersOf({0, 0, 1, 1});

  void Draw(Painter& painter) override;
  void OnCopied(const Component& from) override;
};

}  // namespace platform
