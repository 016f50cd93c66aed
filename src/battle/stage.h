#pragma once
#include "core/model.h"
#include "core/singleton.h"
#include "platform/drawing/camera.h"
#include "platform/drawing/renderer.h"
#include "platform/ui/image.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath::Battle {

// The field is a grid. Both sides stand in two rows of three, the player's nearer to the camera.
struct BattleLayouter {
  static constexpr float GridSize = 0.09784999f;
  static constexpr float BaseSlotEnemy = 10, BaseSlotAlly = 4;
  static constexpr float BaseBossSlotEnemy = 10, BaseBossSlotAlly = 2.5f;

  static platform::Vec3 SlotToGrid(std::string_view side, i64 slot, float baseSlotEnemy = BaseSlotEnemy,
                                   float baseSlotAlly = BaseSlotAlly);
  static platform::Vec3 BossSlotToGrid(std::string_view side, i64 slot) {
    return SlotToGrid(side, slot, BaseBossSlotEnemy, BaseBossSlotAlly);
  }
  static platform::Vec3 GridToPosition(platform::Vec3 grid) { return grid * GridSize; }
};

// Looks at the field. It shakes as a whole; the camera on it goes nearer and further.
class BattleCamera : public SingletonComponent<BattleCamera> {
 public:
  void Reset();
  void Shake(platform::Vec3 amount, float seconds);
  void Zoom(float zoom);  // 1 is home, less is further away

  float DepthOf(platform::Vec3 position) const { return targetCamera->WorldToViewport(position).z; }
  // Where something in the field lies on the screens above it.
  platform::Vec3 GetUIPosition(platform::Vec3 position) const;

  void EnableBlur();
  void DisableBlur();

 protected:
  void OnInitialize() override { defaultPosition = object.LocalPosition(); }

 private:
  Ref<platform::Camera> targetCamera = scene["targetCamera"];
  platform::Vec3 defaultPosition;
  bool isBlurred = false;
};

// What lies behind the fighters, and what drifts before them.
class BattleBackground : public Component {
 public:
  void SetImage(const std::string& backgroundName);
  platform::Color Color() const { return color; }
  void SetColor(platform::Color color);

 private:
  Ref<platform::SpriteRenderer> image = scene["image"];
  Ref<LWFPlayer> background = scene["background"];
  Ref<LWFPlayer> foreground = scene["foreground"];
  platform::Color color;
};

// Covers the field in black or white. Each fade goes on from where the last one was.
class BattleOverlay : public Component {
 public:
  void FadeTo(float alpha, float seconds, platform::Color color);
  void FadeIn(float seconds = 0.1f, platform::Color color = {0, 0, 0, 1}) { FadeTo(1, seconds, color); }
  void FadeOut(float seconds = 0.1f, platform::Color color = {0, 0, 0, 1}) { FadeTo(0, seconds, color); }

 private:
  Ref<ui::Image> image = scene.Neighbour();
};

}  // namespace Korvath::Battle
