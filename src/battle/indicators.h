#pragma once
#include "core/singleton.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "records/card.h"

namespace Korvath::Battle {

// The numbers and words that rise over the fighters.
class DamageSpawner : public SingletonComponent<DamageSpawner> {
 public:
  void SpawnDamage(platform::Vec3 position, int value, bool critical, bool special,
                   std::string_view attribute) const;
  void SpawnSoulDamage(platform::Vec3 position, int value) const;
  void SpawnRecovery(platform::Vec3 position, int value, bool special) const;
  void SpawnAvoid(platform::Vec3 position) const;

 private:
  Ref<Object> Place(platform::Vec3 position, float above) const;
  static std::vector<Ref<ui::Image>> Write(const Ref<Object>& holder, int value,
                                           const std::function<platform::SpritePtr(char)>& digit);
  void SpawnLabel(platform::Vec3 position, float above, const std::string& path) const;

  Template<ui::Image> image = scene["image"];
  Template<ui::Text> soulText = scene["soulText"];
  Template<ui::Image> avoid = scene["avoid"];
  std::vector<platform::SpritePtr> recoveryDigits = scene["recoveryDigits"];
};

// What a fighter suffers from and profits by, as a row of small pictures.
class StatesIndicator : public Component {
 public:
  void ResetStates(const List<std::string>& buffs, const List<std::string>& debuffs,
                   const List<std::string>& badStates);
  void SetStates(const List<std::string>& buffs, const List<std::string>& debuffs,
                 const List<std::string>& badStates);

  std::vector<Ref<ui::Image>> icons;

 private:
  void SetState(std::string_view type, const List<std::string>& states);

  Template<ui::Image> iconPrefab = scene["iconPrefab"];
};

}  // namespace Korvath::Battle
