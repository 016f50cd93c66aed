/*
 * Plays short movie clips on the battlefield and reuses the objects that carry them. EffectSpawner
 * finds a free WorldEffect for a movie's path, or makes one, and Attach starts a clip in it. The
 * enterFrame handler notices the last frame, hides the clip and tells the listeners; the spawner's
 * next update then detaches it, which makes the object free again.
 */
#include "battle/effects.h"

#include "battle/engine.h"
#include "battle/voices.h"
#include "core/path_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/sound_service.h"

namespace Korvath::Battle {

namespace {

using platform::Vec3;

constexpr float kUnitsPerPixel = 0.001f;
constexpr int kFieldLayer = 8, kUnitLayer = 11;
constexpr int kBelowFigures = -1'000'000;  // what lies on the ground
constexpr const char* kAppearSound = "_31510001";

const platform::Part<WorldEffect> worldEffect;
const platform::Part<ScreenEffect> screenEffect;
const platform::Part<EffectSpawner> spawner;

}  // namespace

Movie& BattleEffect::Show(const std::string& path) {
  root = &ShowIn(path);
  return *root;
}

bool BattleEffect::Attach(const std::string& linkageName, std::string_view blendMode) {
  const Ref<Movie> clip = root ? root->Attach(linkageName) : nullptr;
  // A missing clip changes nothing: an effect that was free stays free and can be handed out
  // again.
  if (!clip) return false;
  this->linkageName = linkageName;
  CurrentMovie = clip;
  isFinished = false;
  if (blendMode != "normal") OnSetBlendMode(blendMode);
  clip->AddHandler("enterFrame", this, [this](Movie& movie) { OnEnterFrame(movie); });
  return true;
}

void BattleEffect::OnEnterFrame(Movie& movie) {
  if (isFinished || !CurrentMovie || movie.CurrentFrame() < CurrentMovie->TotalFrames()) return;
  // Set first, so that the listeners are told once and find IsFinished already true. The hidden
  // clip stays attached until Detach is called.
  isFinished = true;
  CurrentMovie->Stop();
  CurrentMovie->visible = false;
  OnCompleteEvent();
}

void BattleEffect::Detach() {
  // Listeners belong to one showing; left in place, they would be called for the next clip as
  // well.
  OnCompleteEvent.RemoveAll();
  if (CurrentMovie) CurrentMovie->Detach();
  CurrentMovie = nullptr;
  isFinished = true;
}

// --- Among the fighters.

void EffectSpawner::OnUpdate() {
  for (const Ref<WorldEffect>& effect : list) {
    // A finished clip is taken away here and not within its own frame handler. Effects without a
    // clip count as finished too, hence the second test.
    if (effect->IsFinished() && !effect->IsFree()) effect->Detach();
  }
}

Ref<WorldEffect> EffectSpawner::FreeEffect(const std::string& path) {
  // The pool grows with what plays at once: three hits together need three effects of one movie,
  // and a later hit takes one of them again. The path must match exactly, and what is returned
  // still counts as free until Attach succeeds.
  const auto free = std::ranges::find_if(
      list, [&](const Ref<WorldEffect>& effect) { return effect->IsFree() && effect->path == path; });
  if (free != list.end()) return *free;
  const Ref<WorldEffect> effect = effectPrefab.Create(&object);
  effect->Load(path);
  effect->object.SetScale({kUnitsPerPixel, kUnitsPerPixel, 1});
  list.push_back(effect);
  return effect;
}

void EffectSpawner::PreLoad(const std::string& battlePath) {
  FreeEffect(PathHelper::Combine(BaseDir, battlePath));
}

Ref<WorldEffect> EffectSpawner::SpawnEffect(Vec3 position, const std::string& path,
                                            const std::string& linkageName, std::string_view effectType,
                                            std::string_view blendMode) {
  const Ref<WorldEffect> effect = FreeEffect(path);
  const bool isOnGround = effectType == "field";
  effect->object.SetLocalPosition(position);
  effect->object.layer = isOnGround ? kFieldLayer : kUnitLayer;
  effect->player->sortingOrder = isOnGround ? kBelowFigures : 1;
  return effect->Attach(linkageName, blendMode) ? effect : nullptr;
}

Ref<WorldEffect> EffectSpawner::SpawnBattleEffect(Vec3 position, const std::string& path,
                                                  const std::string& linkageName, std::string_view blendMode,
                                                  int order) {
  const Ref<WorldEffect> effect =
      SpawnEffect(position, PathHelper::Combine(BaseDir, path), linkageName, "unit", blendMode);
  if (effect) effect->player->sortingOrder = order;
  return effect;
}

void EffectSpawner::SpawnHitEffect(Vec3 position, std::string_view attribute, int bonus) {
  const bool isDark = attribute == "thunder" || attribute == "dark";
  // An attribute "fire" with bonus 1 gives "attribute_fire_small"; from bonus 2 on it is
  // "attribute_fire_middle".
  SpawnBattleEffect(position, "attribute_effect/attribute_effect",
                    platform::Format("attribute_{0}_{1}", attribute, bonus < 2 ? "small" : "middle"),
                    isDark ? "normal" : "add", 2);
}

void EffectSpawner::SpawnSoulEffect(Vec3 position) {
  SoundService::Instance()->PlaySe(BattleRules::SeSoulDamage);
  const Ref<WorldEffect> effect =
      SpawnBattleEffect(position, "soul_descend/soul_descend", "soul_effect", "add", 3);
  if (!effect) return;
  // The clip is held for half a second while the sound starts at once. Since it is attached, the
  // pool does not give the effect away in the meantime.
  effect->Stop();
  platform::Delay(effect.Get(), 0.5f, [effect] { effect->Play(); });
}

void EffectSpawner::SpawnEnterEffect(Vec3 position) {
  BattleEngine::Instance()->resources->LoadAndPlaySound(kAppearSound);
  SpawnBattleEffect(position, "enemy_enter/enemy_enter", "enemy_enter_MC", "normal", 0);
}

void EffectSpawner::SpawnDeadEffect(Vec3 position) {
  BattleEngine::Instance()->resources->LoadAndPlaySound(kAppearSound);
  SpawnBattleEffect(position, "enemy_down/enemy_down", "enemy_down_MC", "normal", 0);
}

void EffectSpawner::SpawnDropEffect(Vec3 position, i64 rarity) {
  constexpr std::array kBoxes = {"box_anime_bronze", "box_anime_silver", "box_anime_gold", "box_anime_black"};
  SoundService::Instance()->PlaySe(rarity < 4 ? BattleRules::SeDropBox : BattleRules::SeDropBoxRare);
  // Rarities 1 to 4 pick the boxes from bronze to black; others, such as 0 or 5, get the sound but
  // no box.
  if (rarity < 1 || rarity > static_cast<i64>(kBoxes.size())) return;
  SpawnBattleEffect(position + Vec3{0, 0.04f, 0}, "item_box/item_box", kBoxes[rarity - 1], "normal", 1);
}

}  // namespace Korvath::Battle
