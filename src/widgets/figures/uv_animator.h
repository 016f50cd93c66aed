#pragma once
#include <map>
#include <memory>

#include "assets/sprite_sheet.h"
#include "platform/base.h"
#include "platform/drawing/renderer.h"

namespace Korvath {

// Plays a sprite sheet at 30 frames a second. Several of them make a figure: its body, and a layer for each
// thing it wears, which passes before and behind the body as it moves. On a screen the figure stands in
// something that is enlarged a thousandfold.
class UVAnimator : public Component {
 public:
  enum Loop : int { Once = 0, Again = 1, ToTheEndThenAgain = 2 };

  platform::Vec2 basePosition = scene("basePosition", platform::Vec2{0, 0.067f});
  bool isMirrored = false;  // the sheet looks the other way

  // Shows this many frames of the sheet from where `Play` says; nothing is seen before that.
  void SetSheet(std::shared_ptr<const SpriteSheet> sheet, int limitFrame);
  // `frameOrders` goes by the number of the frame in the sheet, counted from 1.
  void SetOrders(int baseOrder, int defaultOrder, std::map<int, int> frameOrders = {});
  // Nearer or further away, all else as it is.
  void SetBaseOrder(int order);
  void SetMat(const platform::MaterialPtr& material);
  void Play(int loop, int startFrame, int offsetFrame, bool stop);
  void Finish() { isPlay = false; }
  void Reset();

  // Whether it has a sheet.
  bool Valid() const { return sheet != nullptr; }
  const std::shared_ptr<const SpriteSheet>& Sheet() const { return sheet; }
  bool IsPlay() const { return isPlay; }
  float CurrentFrame() const { return currentFrame; }
  int Order() const { return quad->sortingOrder; }

  platform::Color Color() const { return quad->color; }
  void SetColor(platform::Color color) { quad->color = color.WithAlpha(Alpha()); }
  float Alpha() const { return quad->color.a; }
  void SetAlpha(float alpha) { quad->color.a = alpha; }
  // Is added to every pixel.
  platform::Color Tint() const { return quad->material->tint; }
  void SetTint(platform::Color tint) { quad->material->tint = tint.WithAlpha(Tint().a); }

  void OnCreated() override;
  void OnLateUpdate() override;

 private:
  void SetOrder(int order) { quad->sortingOrder = baseOrder + order; }
  void Show();

  Ref<platform::Quad> quad = scene.Neighbour();
  std::shared_ptr<const SpriteSheet> sheet;
  int limitFrame = 0;
  int baseOrder = 0, defaultOrder = 0;
  std::map<int, int> frameOrders;

  bool isPlay = false;
  bool stop = false;  // holds the frame
  int loop = Once;
  int offsetFrame = 0;
  float currentFrame = 0;
};

}  // namespace Korvath
