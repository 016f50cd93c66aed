#pragma once
#include "battle/effects.h"
#include "platform/ui/image.h"

namespace Korvath::Battle {

// What is shown over the whole field: how a battle begins and ends, its rounds, the names of skills, those
// who fall. Movies are drawn from the upper left corner of the screen.
class UIEffectSpawner : public SingletonComponent<UIEffectSpawner> {
 public:
  Ref<ScreenEffect> SpawnEffect(const std::string& path, const std::string& linkageName,
                                std::string_view blendMode = "normal", Object* parent = nullptr);

  void SpawnBattleStartEffect();
  void SpawnBattleRoundEffect(int round) { StartStep(InnerSpawnBattleRoundEffect(round)); }
  Ref<ScreenEffect> SpawnWinEffect();  // the field stays blurred behind it
  void SpawnLoseEffect();
  void SpawnActiveSkillNameEffect(i64 skillId, bool isLeft);
  Step SpawnSpecialSkillEffect(i64 cardId, i64 skillId);
  void SpawnKOEffect(i64 cardId, Callback<void()> callback) {
    StartStep(InnerSpawnKOEffect(cardId, std::move(callback)));
  }

 private:
  struct Mark;
  Step InnerSpawnBattleRoundEffect(int round);
  Step InnerSpawnKOEffect(i64 cardId, Callback<void()> callback);
  Ref<ui::Image> GetBackground();
  Ref<ui::Image> GetForeground();
  static Ref<ui::Image> GetImage(const Ref<ui::Image>& parent, const std::string& path);
  static Step SpawnScaleImage(Ref<ui::Image> parent, platform::Vec2 position, std::string path);

  Template<ScreenEffect> effectPrefab = scene["effectPrefab"];
  Template<ui::Image> veil = scene["veil"];
  Template<ui::Image> koMask = scene["koMask"];
};

}  // namespace Korvath::Battle
