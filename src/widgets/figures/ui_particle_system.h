#pragma once
#include <vector>

#include "platform/base.h"
#include "platform/ui/graphic.h"

namespace Korvath {

// Small lights that rise around it, and fade. They fly as long as it is shown.
class UIParticleSystem : public ui::Graphic {
 public:
  UIParticleSystem();

  void OnUpdate() override;
  void Draw(platform::Painter& painter, const platform::Rect& rect) override;

 private:
  using Vec2 = platform::Vec2;
  using Color = platform::Color;

  struct UIParticle {
    Vec2 position, MoveVector;
    float angle, lifeTime, MaxLifetime, StartSize;
    Color StartColor;
    // What is seen is brought up to date less often.
    Vec2 shownPosition;
    float shownSize;
    Color shownColor;
  };

  void Spawn();
  void Show(UIParticle& particle) const;

  platform::SpritePtr particle = scene["particle"];
  Vec2 startLifetime = scene("startLifetime", Vec2{5, 5});
  Vec2 startSpeed = scene("startSpeed", Vec2{0, 1});  // a frame, upwards
  Vec2 startSize = scene("startSize", Vec2{1, 4});
  std::vector<Color> startColors = scene["startColors"];
  Color endColor = scene("endColor", Color{0, 0, 0, 0});
  float gravityModifier = scene("gravityModifier", -2.0f);
  int emissionRate = scene("emissionRate", 2);  // new ones each second
  Vec2 spawnRange = scene("spawnRange", Vec2{200, 200});
  Vec2 velocityOverLifetime = scene("velocityOverLifetime", Vec2{1.2f, 0});
  Color colorOverLifetime = scene("colorOverLifetime", Color{0, 0, 0, 0});  // added in the middle of a life
  Vec2 sizeOverLifetime = scene("sizeOverLifetime", Vec2{0, 1});

  std::vector<UIParticle> particles;
  float currentDuration = 0;
  float time = 0;
};

}  // namespace Korvath
