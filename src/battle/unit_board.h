#pragma once
#include "platform/drawing/particles.h"
#include "records/battle_unit.h"
#include "widgets/figures/uv_animator.h"

namespace Korvath::Battle {

// The second body of one boss, which quivers behind the first.
class BattleBossSubBoard : public Component {
 public:
  platform::Vec3 basePosition;
  void SetBaseOrder(int order) { quad->sortingOrder = order - 2; }

  void OnStarted() override;
  void OnUpdate() override;

 private:
  Ref<platform::Quad> quad = scene.Neighbour();
  float count = 0;
};

// Stays on the ground while its figure jumps.
class BattleUnitShadow : public Component {
 public:
  void SetAlpha(float alpha);
  void OnLateUpdate() override;

 private:
  Ref<platform::Quad> quad = scene["quad"];
};

// The figure of one fighter: a body, and a layer for each thing that it wears.
class BattleUnitBoard : public Component {
 public:
  platform::Vec3 offset;  // of every place where it is put
  float height = 0;       // above the ground
  std::string currentMotion = "idle";
  platform::Vec3 defaultGridPosition, defaultPosition;  // where it belongs
  platform::Vec3 gridPosition;                          // where it was put last
  Ref<BattleBossSubBoard> subBoard;

  void Initialize(const Models::Unit& unit, platform::Vec3 position);
  void PlayMotion(const Models::Unit& unit, std::string motionName, int startFrame, bool stop);
  void Move(const Models::Unit& unit, platform::Vec3 position);
  void ResetPosition();

  float Alpha() const { return mainAnimator->Alpha(); }
  void SetAlpha(float alpha);
  void SetColor(platform::Color color);
  void ChangeColor(std::string_view name);
  void FadeIn() { Fade(0, 1); }
  void FadeOut() { Fade(1, 0); }
  void Shake(float seconds, Callback<void()> onComplete);
  void Emit() { particle->Play(); }

  void OnLateUpdate() override;

 private:
  struct Part;
  void PlayLayers(const Models::Unit& unit, const Part& part, int startFrame, bool stop);
  Ref<UVAnimator> ValidAnimator(const Models::Unit& unit, const Part& part, const std::string& layer);
  std::vector<Ref<UVAnimator>> Animators() const;
  void Fade(float from, float to);
  int BaseOrder() const;

  Ref<BattleUnitShadow> shadow = scene["shadow"];
  Ref<UVAnimator> mainAnimator = scene["mainAnimator"];
  Template<UVAnimator> animatorPrefab = scene["animatorPrefab"];
  Ref<platform::Particles> particle = scene["particle"];
  std::map<std::string, Ref<UVAnimator>> animators;  // by layer
  std::optional<float> alphaBefore;                  // while there is no picture for what it does
};

}  // namespace Korvath::Battle
