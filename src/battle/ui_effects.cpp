/*
 * Plays the full-screen effects of a battle by layering movies and still images over the field and
 * timing them with tweens and waits. Most sequences build on one or two veils: pieces are hung
 * below a veil, and destroying it at the end clears them together. Start, lose and round effects
 * blur the camera and clear the blur themselves, while the win effect leaves that to its caller.
 * The sequences written as steps suspend between stages, so they take their strings and callbacks
 * by value.
 */
#include "battle/ui_effects.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "battle/engine.h"
#include "battle/stage.h"
#include "battle/voices.h"
#include "core/path_helper.h"
#include "platform/objects/easing.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "records/card_helper.h"
#include "services/save_data_service.h"
#include "services/sound_service.h"

namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
using platform::Vec2;

// The length of one movie frame in seconds; tweens that must keep pace with a movie are written as
// frame counts times this.
constexpr float kFrame = 1 / Command::kFramesPerSecond;
constexpr float kSpecialSkillTime = 2.5f, kKOTime = 94 * kFrame;
constexpr Vec2 kUpperLeftCorner{-512, 288};
constexpr float kOutside = -1064, kMiddle = 251.9f;  // where portraits come from, and where they slow down

const platform::Part<UIEffectSpawner> spawner;

}  // namespace

Ref<ScreenEffect> UIEffectSpawner::SpawnEffect(const std::string& path, const std::string& linkageName,
                                               std::string_view blendMode, Object* parent) {
  // Without a parent the effect hangs directly below the spawner, and whoever asked for it must
  // destroy it.
  const Ref<ScreenEffect> effect = effectPrefab.Create(parent ? parent : &object);
  effect->Load(PathHelper::Combine(EffectSpawner::BaseDir, path));
  effect->Attach(linkageName, blendMode);
  // This is only the default corner; callers that need another place move the effect after it is
  // returned.
  effect->object.SetPosition(kUpperLeftCorner);
  return effect;
}

// A dark veil behind what is shown, and a clear one that holds what lies above it.
Ref<ui::Image> UIEffectSpawner::GetBackground() {
  // Starts as the same clear veil and darkens to 0.6 within a tenth of a second.
  const Ref<ui::Image> background = GetForeground();
  tween::Alpha(*background, 0.6f, 0.1f);
  return background;
}

Ref<ui::Image> UIEffectSpawner::GetForeground() {
  const Ref<ui::Image> foreground = veil.Create(&object);
  foreground->color = {0, 0, 0, 0};
  return foreground;
}

Ref<ui::Image> UIEffectSpawner::GetImage(const Ref<ui::Image>& parent, const std::string& path) {
  const Ref<ui::Image> image = &Object::Make("image", &parent->object).Add<ui::Image>();
  image->sprite = AssetBundleService::LoadAsset<Sprite>(path);
  // An image without a sprite is switched off, but it is still returned, so callers can position
  // and animate it without a test.
  image->object.SetActive(static_cast<bool>(image->sprite));
  if (image->sprite) image->SetNativeSize();
  image->object.SetPosition({});
  return image;
}

Step UIEffectSpawner::SpawnScaleImage(Ref<ui::Image> parent, Vec2 position, std::string path) {
  constexpr float kSeconds = 0.08f;
  const Ref<ui::Image> image = GetImage(parent, path);
  image->object.SetPosition(position);
  image->object.MoveFirst();
  // The image shrinks from double size to its own. The wait below lasts just as long, so a caller
  // that awaits this step shows its images one after another.
  tween::ScaleXY(image->object, 1, kSeconds).From({2, 2});
  co_await Seconds(kSeconds);
}

// --- Begin and end.

void UIEffectSpawner::SpawnBattleStartEffect() {
  SoundService::Instance()->PlaySe(BattleRules::SeStartBattle);
  BattleCamera::Instance()->EnableBlur();
  const Ref<ScreenEffect> effect = SpawnEffect("battle_start/battle_start", "start");
  platform::After(effect.Get(), 2, [effect] {
    BattleCamera::Instance()->DisableBlur();
    effect->object.Destroy();
  });
}

Ref<ScreenEffect> UIEffectSpawner::SpawnWinEffect() {
  SoundService::Instance()->PlaySe(BattleRules::SeWin);
  BattleCamera::Instance()->EnableBlur();
  return SpawnEffect("win/win", "_mcmain_win_anime");
}

void UIEffectSpawner::SpawnLoseEffect() {
  SoundService::Instance()->PlaySe(BattleRules::SeLose);
  BattleCamera::Instance()->EnableBlur();
  const Ref<ScreenEffect> effect = SpawnEffect("lose/lose", "win_anime");
  platform::After(effect.Get(), 2, [effect] {
    BattleCamera::Instance()->DisableBlur();
    effect->object.Destroy();
  });
}

// --- A round, in the old way of writing numbers.

struct UIEffectSpawner::Mark {
  std::string path;
  Vec2 position;
};

Step UIEffectSpawner::InnerSpawnBattleRoundEffect(int round) {
  const auto number = [](int value, Vec2 position) {
    return Mark{ImageHelper::GetRoundNumberImage(value), position};
  };
  const auto word = [](int value, Vec2 position) {
    return Mark{ImageHelper::GetRoundTextImage(value), position};
  };
  constexpr int kTen = 11;  // the sign between tens and ones
  std::vector<Mark> marks;
  // The text movie moves to the right as the number gets wider: -512 for one mark, -462 for two,
  // -382 for three.
  float textX = -512;
  // Round 7 shows image 7, and round 10 shows image 0, which thus stands for ten. Round 14 shows 0
  // and 4, round 30 shows 3 and 0, and round 47 shows 4, the sign 11 and 7. From 100 on, four
  // fixed words replace the number.
  if (round > 99) {
    marks = {word(1, {-159, 10}), word(2, {-45, 24}), word(3, {70, 4}), word(4, {204, 10})};
  } else if (round <= 10) {
    marks = {number(round % 10, {-117, 19})};
  } else if (round < 20 || round % 10 == 0) {
    marks = {number(round < 20 ? 0 : round / 10, {-182, 19}), number(round % 10, {-67, 19})};
    textX = -462;
  } else {
    marks = {number(round / 10, {-187, 19}), number(kTen, {-81, 15}), number(round % 10, {12, 19})};
    textX = -382;
  }

  SoundService::Instance()->PlaySe(BattleRules::SeStartRound);
  BattleCamera::Instance()->EnableBlur();
  const Ref<ScreenEffect> base = SpawnEffect("round_start/round_start", "round_start_mc");
  const Ref<ui::Image> foreground = GetForeground();
  // Each mark waits for the one before, so three marks take 0.24 seconds.
  for (const Mark& mark : marks) co_await SpawnScaleImage(foreground, mark.position, mark.path);
  // The four words already fill the line, so the text movie is left out above 99.
  if (round <= 99) {
    const Ref<ScreenEffect> text =
        SpawnEffect("round_start/round_start", "round_start_text_mc", "normal", &foreground->object);
    text->object.SetPosition({textX, kUpperLeftCorner.y});
    text->object.MoveFirst();
  }
  co_await Seconds(1);
  tween::Alpha(foreground->object, 0, 0.2f);
  // The fade has to finish before the veil is destroyed, or it would be cut off.
  co_await Seconds(0.2f);
  BattleCamera::Instance()->DisableBlur();
  base->object.Destroy();
  foreground->object.Destroy();
}

// --- Skills.

void UIEffectSpawner::SpawnActiveSkillNameEffect(i64 skillId, bool isLeft) {
  // One sign mirrors the whole movement: the name starts at y 538 for the left side and at -538
  // for the right.
  const float side = isLeft ? 1 : -1;
  const Ref<ScreenEffect> band = SpawnEffect("skill_obi/skill_obi", isLeft ? "enemy_skill" : "player_skill");
  band->object.SetPosition(Vec2{512, 288} * side);
  const Ref<ui::Image> name =
      GetImage(GetForeground(), ImageHelper::GetActiveSkillNameImage(skillId, isLeft));
  // This is the clear veil made for the name. It must be destroyed along with the band, since
  // nothing else keeps hold of it.
  Object& holder = *name->object.Parent();
  name->object.SetPosition({492 * side, 538 * side});
  // Three tweens run in a chain: a quick slide in for 7 frames, a slow drift for 28, and a slide
  // out for 5. Only the last one cleans up, after 40 frames in all.
  tween::LocalY(name->object, 127 * side, 7 * kFrame).Then(this, [=, &holder] {
    tween::LocalY(name->object, 120 * side, 28 * kFrame).Then(name.Get(), [=, &holder] {
      tween::Alpha(*name, 0, kFrame);
      tween::LocalY(name->object, 70 * side, 5 * kFrame).Then(name.Get(), [=, &holder] {
        band->object.Destroy();
        holder.Destroy();
      });
    });
  });
}

Step UIEffectSpawner::SpawnSpecialSkillEffect(i64 cardId, i64 skillId) {
  // Both the voice and the portrait below are looked up by the converted id.
  cardId = CardHelper::ConvertGeneration1(cardId);
  BattleEngine::Instance()->resources->LoadAndPlayVoice(cardId, BattleRules::GetSpecialSkillVoice(skillId));
  SoundService::Instance()->PlaySe(BattleRules::SeUseSpecialSkill);
  // The voice and the sound play even when the player has switched the effect off; only the
  // pictures and the wait are skipped.
  if (!SaveDataService::Instance()->GetValue(SaveDataKeys::EnableSpecialSkillEffect).As<bool>()) co_return;
  const Ref<ui::Image> background = GetBackground(), foreground = GetForeground();
  // The second digit of the skill id picks the movie set: an id of 42 would give
  // "special_skill2/special_skill2".
  const std::string kind = std::to_string(skillId).substr(1, 1),
                    own = platform::Format("special_skill{0}/special_skill{0}", kind),
                    main = "special_skill_main/special_skill_main";
  SpawnEffect(own, "speciall_skill_fude", "add", &background->object);
  // The timer is tied to the background veil, on which both late movies are hung.
  platform::After(background.Get(), 0.6f, [=, this] {
    SpawnEffect(own, "speciall_skill_effect_spark_anime", "add", &background->object);
    SpawnEffect(main, "speciall_skill_effect_thunder_white", "add", &background->object);
  });
  SpawnEffect(main, "speciall_skill_effect_fude_anime", "normal", &foreground->object);

  const Ref<ui::Image> portrait = GetImage(foreground, ImageHelper::GetCharacterSpecial(cardId));
  portrait->object.SetPosition({kOutside, 0});
  // After 4 frames of delay the portrait rushes in for 10, then creeps from 251.9 to 272 over 45
  // more, so it never quite stands still in that time.
  tween::LocalX(portrait->object, kMiddle, 10 * kFrame).Delay(4 * kFrame).Then(portrait.Get(), [portrait] {
    tween::LocalX(portrait->object, 272, 45 * kFrame);
  });
  tween::ScaleXY(portrait->object, 1.08f, kSpecialSkillTime);  // nearer all the time
  const Ref<ui::Image> name = GetImage(foreground, ImageHelper::GetSpecialSkillNameLPath(skillId));
  name->object.SetPosition({-179, 30});
  tween::ScaleXY(name->object, 1, 6 * kFrame).From({4.44f, 4.44f});
  co_await Seconds(kSpecialSkillTime);
  // The movies, the portrait and the name hang below these two veils and go with them.
  background->object.Destroy();
  foreground->object.Destroy();
}

// --- Who falls.

Step UIEffectSpawner::InnerSpawnKOEffect(i64 cardId, Callback<void()> callback) {
  constexpr float kSlide = 16 * kFrame;
  const Ref<ui::Image> background = GetBackground();
  const Ref<ui::Image> mask = koMask.Create(&object);
  const Ref<ui::Image> foreground = GetForeground();
  // The portrait hangs below the mask, while the movies are split between the dark veil and the
  // clear one.
  const Ref<ui::Image> portrait = GetImage(mask, ImageHelper::GetCharacterKoPath(cardId));
  portrait->object.SetPosition({kOutside, 0});
  portrait->color.a = 0;
  // Slide and fade share the same delay and length, so the portrait becomes opaque just as it
  // arrives.
  tween::LocalX(portrait->object, kMiddle, kSlide).Delay(0.5f).Ease(platform::ease::CircularOut);
  tween::Alpha(*portrait, 1, kSlide).Delay(0.5f);
  SpawnEffect("kockout/kockout", "knockedout_bg_mc", "normal", &background->object);
  for (const char* clip :
       {"knockedout_blur1_mc", "knockedout_blur2_mc", "knockedout_line1_mc", "knockedout_line2_mc",
        "knockedout_effect1_mc", "knockedout_effect2_mc", "knockedout_text_mc"}) {
    SpawnEffect("kockout/kockout", clip, "normal", &foreground->object);
  }
  co_await Seconds(kKOTime);
  for (const Ref<ui::Image>& part : {background, mask, foreground}) part->object.Destroy();
  // Called only after the wait and the cleanup, so whatever follows does not start underneath this
  // effect.
  callback();
}

}  // namespace Korvath::Battle
