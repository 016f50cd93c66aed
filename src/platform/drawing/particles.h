#pragma once
#include <vector>

#include "platform/drawing/renderer.h"

namespace platform {

// From and to; each particle draws one of what lies between.
using Between = Vec2;

// All lengths are in the units of the object that the particles fly around.
struct ParticleSettings : SceneRecord {
  SpritePtr sprite = scene("picture", SpritePtr{});  // a soft dot where there is none
  float rate = scene("rate", 10.0f);                 // new ones each second while it plays
  int burst = scene("burst", 0);                     // and so many at once when it starts
  float duration = scene("duration", 0.0f);          // seconds; 0 plays until it is stopped
  bool playsWhenShown = scene("playsWhenShown", true);
  int most = scene("most", 500);

  Between lifetime = scene("lifetime", Between{1, 2});      // seconds
  Vec2 area = scene("area", Vec2{});                        // where they appear, around the object
  Between speed = scene("speed", Between{20, 60});          // units a second …
  Between direction = scene("direction", Between{0, 360});  // … in degrees, from the right against the clock
  Vec2 gravity = scene("gravity", Vec2{});                  // units a second, each second
  Between turn = scene("turn", Between{});                  // degrees a second
  Between startSize = scene("startSize", Between{8, 16});
  float endSize = scene("endSize", 0.0f);                 // times the first size
  std::vector<Color> startColors = scene["startColors"];  // one of them each
  Color endColor = scene("endColor", Color{1, 1, 1, 0});  // times the first colour
};

// Many small pictures that fly, turn, fade and go.
class Particles : public Renderer, public ParticleSettings {
 public:
  void Play();
  // No new ones; those that fly end by themselves.
  void Stop() { playing_ = false; }
  void Emit(int count);
  void Clear() { flying_.clear(); }
  bool IsPlaying() const { return playing_; }
  std::size_t Count() const { return flying_.size(); }

  void OnCreated() override;
  void OnShown() override;
  void OnUpdate() override;
  void Draw(Painter& painter) override;
  void OnCopied(const Component& from) override;

  static SpritePtr SoftDot();

 private:
  struct Particle {
    Vec2 place, speed;
    float angle, turn, size, age, lifetime;
    Color color;
  };
  std::vector<Particle> flying_;
  bool playing_ = false;
  float played_ = 0, due_ = 0;
};

}  // namespace platform
