#pragma once
#include "core/model.h"
#include "core/singleton.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath::Battle {

// Plays one clip of a movie once, and tells when that is over.
class BattleEffect : public LWFPlayerBase {
 public:
  Event<> OnCompleteEvent;  // of the present clip; forgotten with it

  // False when the movie has no such clip.
  bool Attach(const std::string& linkageName, std::string_view blendMode);
  void Detach();
  bool IsFinished() const { return isFinished; }
  bool IsFree() const { return !CurrentMovie; }

 protected:
  Movie& Show(const std::string& path) final;
  virtual Movie& ShowIn(const std::string& path) = 0;

 private:
  void OnEnterFrame(Movie& movie);

  Ref<Movie> root;
  bool isFinished = true;
};

// In the field. There are as many of a movie as play at once.
class WorldEffect : public BattleEffect {
 public:
  Ref<platform::MovieRenderer> player = scene.Neighbour();

 protected:
  Movie& ShowIn(const std::string& path) override { return player->Load(path); }
};

// Over it.
class ScreenEffect : public BattleEffect {
 public:
  Ref<ui::MoviePlayer> player = scene.Neighbour();

 protected:
  Movie& ShowIn(const std::string& path) override { return player->Load(path); }
};

// What flashes among the fighters. All places are those of the field.
class EffectSpawner : public SingletonComponent<EffectSpawner> {
 public:
  static constexpr const char* BaseDir = "BattleImages/Effects";

  // Nothing when nothing is to be seen.
  Ref<WorldEffect> SpawnEffect(platform::Vec3 position, const std::string& path,
                               const std::string& linkageName, std::string_view effectType,
                               std::string_view blendMode);
  // Loads a movie that will be needed.
  void GetEffect(const std::string& path) { FreeEffect(path); }
  void PreLoad(const std::string& battlePath);

  void SpawnHitEffect(platform::Vec3 position, std::string_view attribute, int bonus);
  void SpawnSoulEffect(platform::Vec3 position);
  void SpawnEnterEffect(platform::Vec3 position);
  void SpawnDeadEffect(platform::Vec3 position);
  void SpawnDropEffect(platform::Vec3 position, i64 rarity);

  void OnUpdate() override;

 private:
  Ref<WorldEffect> FreeEffect(const std::string& path);
  Ref<WorldEffect> SpawnBattleEffect(platform::Vec3 position, const std::string& path,
                                     const std::string& linkageName, std::string_view blendMode, int order);

  Template<WorldEffect> effectPrefab = scene["effectPrefab"];
  std::vector<Ref<WorldEffect>> list;
};

}  // namespace Korvath::Battle
