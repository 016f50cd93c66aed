/*
 * Draws sprites and textured squares around the origin of their object, and carries their settings
 * over when a component is copied, the shared ones first.
 */
#include "platform/drawing/renderer.h"

namespace platform {

// `from` must be of the same class, as the casts are unchecked. The material is copied through
// Copy.
void Renderer::OnCopied(const Component& from) {
  const Renderer& other = static_cast<const Renderer&>(from);
  sortingOrder = other.sortingOrder;
  color = other.color;
  material = other.material ? other.material->Copy() : nullptr;
}

// A native size of 200 by 100 becomes 2 by 1 units; with the pivot at (0.5, 0.5) the corner lies
// at (-1, -0.5).
void SpriteRenderer::Draw(Painter& painter) {
  if (!sprite) return;
  const Vec2 size = sprite->NativeSize() * 0.01f;
  const Vec2 corner = sprite->Pivot() * size * -1;
  painter.Image(sprite, {corner.x, corner.y, size.x, size.y}, color, material.get(), true);
}

void SpriteRenderer::OnCopied(const Component& from) {
  Renderer::OnCopied(from);
  sprite = static_cast<const SpriteRenderer&>(from).sprite;
}

void Quad::Draw(Painter& painter) {
  painter.Quad(texture, CornersOf({-0.5f, -0.5f, 1, 1}), textureCorners, color, material.get());
}

void Quad::OnCopied(const Component& from) {
  Renderer::OnCopied(from);
  texture = static_cast<const Quad&>(from).texture;
  textureCorners = static_cast<const Quad&>(from).textureCorners;
}

}  // namespace platform
