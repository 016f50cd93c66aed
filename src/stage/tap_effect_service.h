#pragma once
#include "core/singleton.h"
#include "platform/objects/animator.h"

namespace Korvath {

// Marks every tap.
class TapEffectService : public SingletonComponent<TapEffectService> {
 public:
  bool IsEnable = true;

  void OnUpdate() override;

 private:
  Template<platform::Animator> tapEffectPrefab = scene["tapEffectPrefab"];
  std::vector<Ref<platform::Animator>> tapEffects;  // the newest, the last, waits for the next tap
};

}  // namespace Korvath
