#pragma once
#include "platform/base.h"
#include "platform/ui/image.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// Stars that fly apart once, and fade.
class Sparks : public ui::Graphic {
 public:
  Sparks() { takesTouches = false; }
  void Burst();
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;

 private:
  platform::SpritePtr star = scene["star"];
  double began = -60;
};

// A house or a bed: it rises to the pointer, and shows when something has come to its end there.
class LivelyPlace : public Component, public HoverHandler {
 public:
  void OnHover(bool isOver) override;

 protected:
  void Cheer();   // it leaps up in a burst of stars
  void Rattle();  // the last blows of the hammer
  void ShowScenery(const platform::SpritePtr& picture);
  Ref<ui::Image> scenery = scene["scenery"];

 private:
  void Settle(float seconds);
  Step ChangeScenery(platform::SpritePtr picture);

  Ref<Sparks> sparks = scene["sparks"];
  platform::SpritePtr wanted;
  bool isOver = false;
};

}  // namespace Korvath
