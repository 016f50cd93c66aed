/*
 * Puts one fighter's figure on the battlefield and plays its motions, as a body with a picture
 * layer for each piece of equipment, a shadow and, where there is one, a second body. PlayMotion
 * finds a motion's sheet and the stretch of it to show, starts the main animator, then has
 * PlayLayers start the equipment animators with the same frames, place, alpha and colour, so that
 * all stay in step. Move and ResetPosition set the place, and each late update turns that place
 * into a drawing order. Initialize must come before ResetPosition, which goes back to what it
 * stored.
 */
#include "battle/unit_board.h"

#include "assets/asset_bundle_service.h"
#include "assets/motion_helper.h"
#include "assets/sprite_sheet_service.h"
#include "battle/stage.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"

namespace Korvath::Battle {

namespace {

namespace tween = platform::tween;
using platform::Vec2;
using platform::Vec3;

constexpr float kGround = 0.067f;  // where a figure's feet are drawn
constexpr Vec2 kGiantPlace{-0.236f, 0.245f};
constexpr i64 kGiantJobs[] = {209, 502};

const platform::Part<BattleBossSubBoard> subBoardPart;
const platform::Part<BattleUnitShadow> shadowPart;
const platform::Part<BattleUnitBoard> boardPart;

// A motion without data counts as 0 frames, so the sums in PlayMotion need no check of their own.
int FramesOf(const Models::Unit& unit, const std::string& motionName) {
  const auto motion = MotionHelper::GetMotionData(unit, motionName);
  return motion ? motion->frames : 0;
}

}  // namespace

// --- Beside the figure.

void BattleBossSubBoard::OnStarted() {
  quad->texture =
      AssetBundleService::LoadAsset<Picture>("ExcludeUnitImages/29000002/enemy_sub/idle_enemy_00.png");
}

void BattleBossSubBoard::OnUpdate() {
  // The count wraps at 2 because the sine below, fed with count times pi, has then made one whole
  // wave. A frame of 1/60 adds 0.5, so the lift runs 0, 0.001, 0, -0.001 and starts again.
  count = std::fmod(count + Clock::FrameTime() * 30, 2.0f);
  const float lift = std::sin(count * std::numbers::pi_v<float>) * 0.001f;
  object.SetLocalPosition(basePosition + Vec3{0, lift, 0});
}

void BattleUnitShadow::SetAlpha(float alpha) {
  quad->color.a = alpha;
}

void BattleUnitShadow::OnLateUpdate() {
  const Vec3 place = object.WorldPosition();
  // Only the height is overwritten, after the figure has moved, so the shadow follows it sideways
  // and in depth.
  object.SetWorldPosition({place.x, kGround, place.z});
}

// --- Where it stands.

void BattleUnitBoard::Initialize(const Models::Unit& unit, Vec3 position) {
  defaultGridPosition = position;
  Move(unit, position);
  // Read back after Move, so it already holds the unit's centre, and ResetPosition can do without
  // the unit.
  defaultPosition = object.LocalPosition();
}

void BattleUnitBoard::Move(const Models::Unit& unit, Vec3 position) {
  gridPosition = position;
  const Vec3 place = BattleLayouter::GridToPosition(position) + Vec3{0, height, 0};
  const Vec2 center = unit.center();
  // The centre is taken away so that the middle of the picture, not its origin, lands on the grid
  // place.
  object.SetLocalPosition(offset + place - Vec3{center.x, center.y, 0});
}

void BattleUnitBoard::ResetPosition() {
  height = 0;
  gridPosition = defaultGridPosition;
  object.SetLocalPosition(offset + defaultPosition);
}

// The nearer ones are drawn over those behind them, also while they run.
int BattleUnitBoard::BaseOrder() const {
  // The height is left out of the depth, or a jumping figure would change its place among the
  // others.
  const Vec3 place = object.LocalPosition();
  return MotionHelper::GetOrder(-BattleCamera::Instance()->DepthOf({place.x, 0, place.z}));
}

void BattleUnitBoard::OnLateUpdate() {
  const int order = BaseOrder();
  for (const Ref<UVAnimator>& animator : Animators()) animator->SetBaseOrder(order);
  if (subBoard) subBoard->SetBaseOrder(order);
}

// --- What it does.

// A stretch of a sheet.
struct BattleUnitBoard::Part {
  std::string motionName;
  int frames = 0;  // of the motion
  int offset = 0;  // where it begins in the sheet
  int loop = 0;
};

// The names ending in _in, _loop and _out, and idle with idle_action, are treated as consecutive
// stretches: the offset of one is the sum of the frames before it. With 10 frames of _in and 20 of
// _loop, _loop begins at 10 and _out at 30.
void BattleUnitBoard::PlayMotion(const Models::Unit& unit, std::string motionName, int startFrame,
                                 bool stop) {
  if (motionName == "leave") return;
  const bool isIdleAction = motionName == "idle_action";
  // Set before the lookups, so it names the wanted motion even when there is no data or picture
  // for it. An idle_action is recorded as plain idle.
  currentMotion = isIdleAction ? "idle" : motionName;
  const auto motion = MotionHelper::GetMotionData(unit, motionName);
  if (!motion) return;
  const auto sheet =
      SpriteSheetService::Instance()->GetSpriteSheet(MotionHelper::GetDir(unit, unit.side), motionName);
  if (!sheet) {  // unseen until there is a picture again
    // When pictures are missing twice in a row, Alpha() is already 0, so the value kept the first
    // time wins. It is stored after SetAlpha(0), because SetAlpha clears it.
    const float before = alphaBefore.value_or(Alpha());
    SetAlpha(0);
    alphaBefore = before;
    return;
  }
  // A SetAlpha from elsewhere in the meantime has emptied alphaBefore, and then that newer alpha
  // stands.
  if (alphaBefore) SetAlpha(*alphaBefore);

  Part part{motionName, motion->frames, 0, isIdleAction ? UVAnimator::ToTheEndThenAgain : motion->loop};
  if (isIdleAction) {
    part.offset = FramesOf(unit, "idle");
  } else if (motionName.ends_with("_loop")) {
    part.offset = FramesOf(unit, motionName.substr(0, motionName.size() - 5) + "_in");
  } else if (motionName.ends_with("_out")) {
    const std::string name = motionName.substr(0, motionName.size() - 4);
    part.offset = FramesOf(unit, name + "_in") + FramesOf(unit, name + "_loop");
  }

  if (const platform::MaterialPtr shine = MotionHelper::GetRarityEffect(unit)) mainAnimator->SetMat(shine);
  mainAnimator->SetSheet(sheet, part.frames);
  mainAnimator->SetOrders(BaseOrder(), 0);
  mainAnimator->Play(part.loop, startFrame, part.offset, stop);
  // This has to precede PlayLayers, which copies the main animator's basePosition to the layers.
  if (std::ranges::find(kGiantJobs, unit.jobId) != std::end(kGiantJobs))
    mainAnimator->basePosition = kGiantPlace;
  if (subBoard) subBoard->basePosition = {kGiantPlace.x, kGiantPlace.y, 0};
  PlayLayers(unit, part, startFrame, stop);
}

void BattleUnitBoard::PlayLayers(const Models::Unit& unit, const Part& part, int startFrame, bool stop) {
  const MotionHelper::Layers changes = MotionHelper::GetLayers(unit, part.motionName);
  for (const Shared<Models::JobEquipmentLayer>& layer : MotionHelper::GetDefaultLayers(unit, unit.side)) {
    // A layer with no picture for this motion is left out, and the others still play.
    const Ref<UVAnimator> animator = ValidAnimator(unit, part, layer->layer);
    if (!animator) continue;
    animator->basePosition = mainAnimator->basePosition;
    animator->SetOrders(BaseOrder(), MotionHelper::GetOrder(*layer, unit.side),
                        MotionHelper::GetLayerOrders(changes, layer->layer, unit.side, part.offset));
    // SetAlpha and SetColor reach only the animators that exist when they are called, so one made
    // just now has to take both from the body.
    animator->SetAlpha(Alpha());
    animator->SetColor(mainAnimator->Color());
    animator->Play(part.loop, startFrame, part.offset, stop);
  }
}

Ref<UVAnimator> BattleUnitBoard::ValidAnimator(const Models::Unit& unit, const Part& part,
                                               const std::string& layer) {
  const auto sheet = SpriteSheetService::Instance()->GetSpriteSheet(
      MotionHelper::GetWeaponDir(unit, unit.side, layer), part.motionName, layer);
  if (!sheet || !sheet->texture) return nullptr;
  // One animator is kept for each layer name and used again by later motions. The entry is made
  // only once a sheet with a texture is found.
  Ref<UVAnimator>& animator = animators[layer];
  if (!animator) animator = animatorPrefab.Create(&object);
  if (const platform::MaterialPtr shine = MotionHelper::GetWeaponEffect(unit.weaponImageId, layer)) {
    animator->SetMat(shine);
  }
  animator->SetSheet(sheet, part.frames);
  return animator;
}

// --- What it looks like.

std::vector<Ref<UVAnimator>> BattleUnitBoard::Animators() const {
  std::vector<Ref<UVAnimator>> all = {mainAnimator};
  for (const auto& [layer, animator] : animators) {
    if (animator) all.push_back(animator);
  }
  return all;
}

void BattleUnitBoard::SetAlpha(float alpha) {
  // Whoever sets an alpha overrules the one that waits for the next picture.
  alphaBefore.reset();
  shadow->SetAlpha(alpha);
  for (const Ref<UVAnimator>& animator : Animators()) animator->SetAlpha(alpha);
}

void BattleUnitBoard::SetColor(platform::Color color) {
  for (const Ref<UVAnimator>& animator : Animators()) animator->SetColor(color);
}

void BattleUnitBoard::ChangeColor(std::string_view name) {
  constexpr float kHalf = 0.5f;
  static const std::map<std::string_view, platform::Color> colors = {{"red", {1, kHalf, kHalf, 1}},
                                                                     {"green", {kHalf, 1, kHalf, 1}},
                                                                     {"blue", {kHalf, kHalf, 1, 1}},
                                                                     {"black", {kHalf, kHalf, kHalf, 1}}};
  // Red, for example, keeps its own channel at 1 and halves green and blue; an unlisted name gives
  // a default-made colour.
  const auto found = colors.find(name);
  SetColor(found == colors.end() ? platform::Color() : found->second);
}

// Out of the dark, or into it.
void BattleUnitBoard::Fade(float from, float to) {
  // Colour and alpha run together, so a fade out ends black as well as transparent. SetAlpha also
  // takes the shadow along, which SetColor does not touch.
  tween::Value(this, from, to, 0.5f, [this](float value) {
    SetAlpha(value);
    SetColor({value, value, value, value});
  });
}

void BattleUnitBoard::Shake(float seconds, Callback<void()> onComplete) {
  // The shake moves the figure sideways and in depth but not up or down, and the callback is
  // handed on to run after it.
  tween::Shake(object, {0.01f, 0, 0.01f}, seconds).Then(std::move(onComplete));
}

}  // namespace Korvath::Battle
