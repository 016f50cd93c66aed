/*
 * Shows one hero's motion with his equipment, in two rounds: first a still picture, then, where
 * motion is wanted, the moving sheets. Each round loads the sheets, sets up the animators and
 * plays them, in this order, because `SetUp` only takes what the sheet service already holds. The
 * body has `uvAnimator`; each layer of equipment has an animator that is made when first needed
 * and kept in `animators` for later heroes. A new `Play` stops the step before it, so two heroes
 * do not share the animators at once.
 */
#include "widgets/figures/uv_animation_tester.h"

#include "assets/motion_helper.h"
#include "assets/sprite_sheet_service.h"
#include "core/config_service.h"
#include "platform/text.h"
#include "records/card.h"
#include "records/card_helper.h"

namespace Korvath::Development {

namespace {

using Battle::MotionHelper;
using Animator = Korvath::UVAnimator;

constexpr const char* kStill = "pause";
constexpr const char* kStillFolder = "StillUnitImages/";
constexpr platform::Color kWhite, kWaiting{0.5f, 0.5f, 0.5f};

}  // namespace

void UVAnimationTester::Play(Shared<Models::Card> hero, bool looksLeft, std::string motionName,
                             int startFrame, int frames, bool debug) {
  playing.Stop();
  if (motionName.empty()) motionName = "idle";
  playing = StartStep(PlayInSteps(std::move(hero), looksLeft ? "left" : "right", std::move(motionName),
                                  startFrame, frames, debug));
}

void UVAnimationTester::Play(i64 cardId, i64 rarity, i64 jobRank, i64 jobType, i64 gender,
                             std::string weaponImageId, bool looksLeft, std::string motionName,
                             int startFrame, int frames, bool debug) {
  const auto hero = New<Models::Card>();
  hero->cardId = cardId;
  hero->rarity = rarity;
  hero->rarityUpped = rarity > 0;
  const std::string motionId = platform::ToText(CardHelper::ConvertGeneration1Image3dMotion(cardId));
  // The first three characters of the motion's id are the job: 101002 would give 101. Text that is
  // no number gives 0.
  hero->jobId = platform::ToInteger<i64>(motionId.substr(0, 3)).value_or(0);
  hero->jobRank = jobRank;
  hero->jobType = jobType;
  hero->gender = gender;
  hero->weaponImageId = std::move(weaponImageId);
  Play(hero, looksLeft, std::move(motionName), startFrame, frames, debug);
}

Step UVAnimationTester::PlayInSteps(Shared<Models::Card> hero, std::string side, std::string motionName,
                                    int startFrame, int frames, bool debug) {
  Reset();
  // An earlier motion may have left them mirrored, and the still picture is set up for the side
  // that was asked for.
  for (const Ref<Animator>& animator : All()) animator->isMirrored = false;
  co_await LoadSprites(hero, side, kStill, debug, kStillFolder);
  SetUp(*hero, side, kStill, startFrame, frames);
  // Without an effect for this rarity the body's material is left as it is.
  if (const platform::MaterialPtr shine = MotionHelper::GetRarityEffect(*hero)) uvAnimator->SetMat(shine);
  PlayAll(Animator::Once, 0);
  // On a phone the still picture is all there is, unless `movesAlways` is set.
  if (movesAlways || !IsPhone()) {
    // The still picture is darkened while the motion loads, and gets its full colour back at the
    // end.
    SetAnimatorsColor(kWaiting);
    co_await LoadSprites(hero, side, motionName, debug, {});
    // Some were drawn looking one way only.
    const bool isDrawn = SpriteSheetService::Instance()->GetSpriteSheet(MotionHelper::GetDir(*hero, side),
                                                                        motionName) != nullptr;
    // Asked for "left" where only "right" was drawn, the sheets of "right" are loaded and then
    // shown mirrored.
    if (!isDrawn) {
      side = side == "left" ? "right" : "left";
      co_await LoadSprites(hero, side, motionName, debug, {});
    }
    // Only now, after the loading, so that the still picture stays up until the motion can take
    // its place.
    Reset();
    SetUp(*hero, side, motionName, startFrame, frames);
    // Follows `SetUp`, which may have made animators for new layers; these have to be mirrored
    // along with the body.
    for (const Ref<Animator>& animator : All()) animator->isMirrored = !isDrawn;
    PlayAll(Animator::Again, startFrame);
  }
  SetAnimatorsColor(kWhite);
  bLoad = true;
}

Step UVAnimationTester::LoadSprites(Shared<Models::Card> hero, std::string side, std::string motionName,
                                    bool debug, std::string basePath) {
  // Capturing by reference holds here because the names are parameters of the step and live as
  // long as it does, across each wait.
  const auto load = [&](std::string dir, std::string suffix) {
    return debug ? SpriteSheetService::LoadSpriteSheetWWW(dir, motionName, suffix)
                 : SpriteSheetService::LoadSpriteSheet(dir, motionName, suffix, basePath);
  };
  co_await load(MotionHelper::GetDir(*hero, side), {});
  // The layer's name serves twice: it chooses the folder and is the suffix of the sheet. `SetUp`
  // has to ask for the sheets with the same names.
  for (const auto& row : MotionHelper::GetDefaultLayers(*hero, side)) {
    co_await load(MotionHelper::GetWeaponDir(*hero, side, row->layer), row->layer);
  }
}

void UVAnimationTester::SetUp(const Models::Card& hero, std::string_view side, std::string_view motionName,
                              int startFrame, int frames) {
  const Ref<SpriteSheetService> sheets = SpriteSheetService::Instance();
  // Body and equipment share this order, taken from the depth in the world, so that a hero is
  // sorted as a whole; the second number sorts the layers within him.
  const int baseOrder = MotionHelper::GetOrder(-object.WorldPosition().z);
  // A sheet that is not there is passed over here, and `PlayAll` leaves out animators that are not
  // valid.
  if (const auto sheet = sheets->GetSpriteSheet(MotionHelper::GetDir(hero, side), motionName)) {
    uvAnimator->SetSheet(sheet, frames);
  }
  uvAnimator->SetOrders(baseOrder, 0);

  // The default layers depend on the side, while these changes depend on the motion and can
  // reorder a layer while it plays.
  const MotionHelper::Layers changes = MotionHelper::GetLayers(hero, motionName);
  for (const auto& row : MotionHelper::GetDefaultLayers(hero, side)) {
    const Ref<Animator> animator = LayerAnimator(row->layer);
    const std::string dir = MotionHelper::GetWeaponDir(hero, side, row->layer);
    if (const auto effect = MotionHelper::GetWeaponEffect(hero.weaponImageId, row->layer))
      animator->SetMat(effect);
    if (const auto sheet = sheets->GetSpriteSheet(dir, motionName, row->layer))
      animator->SetSheet(sheet, frames);
    animator->SetOrders(baseOrder, MotionHelper::GetOrder(*row, side),
                        MotionHelper::GetLayerOrders(changes, row->layer, side, startFrame));
  }
}

void UVAnimationTester::PlayAll(int loop, int offsetFrame) {
  if (!uvAnimator->Valid()) return;  // equipment is not seen without a body
  for (const Ref<Animator>& animator : All()) {
    if (!animator->Valid()) continue;
    animator->Play(loop, 0, offsetFrame, false);
    // Layer animators are made with an alpha of 0 and become visible here, once they have
    // something to play.
    animator->SetAlpha(1);
  }
}

void UVAnimationTester::Reset() {
  for (const Ref<Animator>& animator : All()) animator->Reset();
}

std::vector<Ref<Animator>> UVAnimationTester::All() const {
  std::vector<Ref<Animator>> all = animators;
  // The body goes in front of a copy, so `animators` itself holds nothing but equipment.
  all.insert(all.begin(), uvAnimator);
  return all;
}

// They stand beside the body, so that its frames do not move and stretch them.
Ref<Animator> UVAnimationTester::LayerAnimator(const std::string& layer) {
  const auto found =
      std::ranges::find(animators, layer, [](const auto& animator) { return animator->object.name; });
  // The object's name is the layer's, which is how a later call finds the animator again and does
  // not make a second one.
  if (found != animators.end()) return *found;
  Object& made = Object::Make(layer, object.Parent());
  made.SetSiblingIndex(object.SiblingIndex() + 1);
  made.SetZ(object.Z());
  animators.push_back(&made.Add<Animator>());
  // Unseen until `PlayAll`, since its sheet may be missing.
  animators.back()->SetAlpha(0);
  return animators.back();
}

void UVAnimationTester::SetAnimatorsColor(platform::Color color) {
  for (const Ref<Animator>& animator : All()) animator->SetColor(color);
}

void UVAnimationTester::SetAnimatorsTint(platform::Color color) {
  for (const Ref<Animator>& animator : All()) animator->SetTint(color);
}

}  // namespace Korvath::Development
