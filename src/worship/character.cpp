/*
 * Walks figures from cell to cell and lets the player pick them up. WorshipCharacter does the
 * walking: with no step begun it chooses a free neighbouring cell, then slides there and starts
 * over. The walking furniture and the mascot both steer it from outside: they stop it while it is
 * selected or held, give it a cell, and call Go to set it walking again.
 */
#include "worship/character.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "worship/grid.h"

namespace Korvath {

namespace {

constexpr int kFrameCount = 60;                  // of one step
constexpr int kCourceLabel[] = {2, 1, 3, 4, 1};  // the pose of each direction
// Indexed by Cource. CourceNone has no entry, so Next must be given one of the four real
// directions.
constexpr WorshipCell kSteps[] = {{1, 0}, {0, 1}, {-1, 0}, {0, -1}};
constexpr int kFrontLeftPick1 = 5, kFrontLeftPick2 = 6, kFrontRightPick1 = 7, kFrontRightPick2 = 8;

WorshipCell Next(WorshipCell cell, int course) {
  return {cell.x + kSteps[course].x, cell.y + kSteps[course].y};
}

platform::Vec2 PointerInWorld() {
  return ui::Pointer::Position() - platform::kPictureSize * 0.5f;
}

}  // namespace

// --- Walking.

void WorshipCharacter::Setup(WorshipGrid& room, i64 animation, WorshipCell start) {
  grid = &room;
  cell = start.Clamped();
  StartStep(SetAnimation(animation));
  Go();
}

// Walking does not wait for this. Until the animation is there, or if it cannot be loaded, image
// and animater stay empty; SetPose keeps the pose meanwhile, and it is applied at the end here.
Step WorshipCharacter::SetAnimation(i64 id) {
  const auto walker = co_await AssetBundleService::LoadAssetAsync<Template<Object>>(
      ImageHelper::GetFurnitureAnimetionPath(id));
  if (!walker) co_return;
  const Ref<Object> shown = walker->Create(&object);
  shown->SetPosition({});
  shown->MoveFirst();
  image = shown->Get<ui::Image>();
  animater = shown->Get<platform::Animator>();
  SetPose(pose);
}

void WorshipCharacter::SetPose(int move) {
  pose = move;
  if (animater) animater->SetInteger("Move", move);
}

void WorshipCharacter::Go() {
  isWalking = true;
  // A step half done is dropped: the figure stands on the middle of its cell, and the next update
  // chooses a direction.
  count = -1;
  SetPosition();
}

void WorshipCharacter::ChangeCource() {
  std::vector<Cource> ways;
  for (const Cource way : {CourceLeft, CourceRight, CourceUp, CourceDown}) {
    const WorshipCell next = Next(cell, way);
    if (next.IsInside() && !grid->HasFurniture(next)) ways.push_back(way);
  }
  // Shut in on four sides, it keeps count below 0 and tries again at the next update.
  if (ways.empty()) return;
  // saveCourse is a wish for one step: it is taken if that way is free, otherwise chance decides,
  // and it is forgotten in both cases.
  const bool isWanted = std::ranges::find(ways, saveCourse) != ways.end();
  course = isWanted ? saveCourse : Random::OneOf(ways);
  saveCourse = CourceNone;
  SetPose(kCourceLabel[course]);
  count = 0;
}

void WorshipCharacter::OnUpdate() {
  if (!isWalking || !grid) return;
  if (count < 0) return ChangeCource();
  // Count runs from 1 to 60 on the way: 30 is half way, 60 the middle of the next cell. The update
  // after that makes the next cell the current one.
  if (++count <= kFrameCount) {
    const platform::Vec2 from = cell.Place(), to = Next(cell, course).Place();
    object.SetPosition(from + (to - from) * (static_cast<float>(count) / kFrameCount));
    return;
  }
  cell = Next(cell, course);
  count = -1;
  SetPosition();
  grid->SetSort();
}

// --- Furniture.

void WorshipCharacterFuniture::Begin(WorshipGrid& room) {
  legs->Setup(room, JsonObject(figurine->iconId).As<i64>(), {figurine->gridX, figurine->gridY});
}

void WorshipCharacterFuniture::SetState(State newState) {
  WorshipFigurine::SetState(newState);
  if (state == State::Normal) return;
  legs->Stop();
  // A lifted piece keeps the place its finger gave it; one that is merely selected goes back to
  // the middle of its cell.
  if (!selectFigurine) legs->SetPosition();
}

void WorshipCharacterFuniture::Lift() {
  // The base class clones figurine, so the walker's present cell must be in it first.
  figurine->gridX = legs->cell.x;
  figurine->gridY = legs->cell.y;
  WorshipFigurine::Lift();
  legs->buttonObj->object.SetActive(false);
}

void WorshipCharacterFuniture::SetMirror(bool mirrored) {
  isReversed = mirrored;
  object.SetRotation({0, mirrored ? 180.0f : 0.0f, 0});
}

// It walks on in the direction in which it looks now.
void WorshipCharacterFuniture::SettingFigurine() {
  using Way = WorshipCharacter;
  constexpr Way::Cource kMirrored[] = {Way::CourceDown, Way::CourceRight, Way::CourceUp, Way::CourceLeft,
                                       Way::CourceNone};
  figurine = std::exchange(selectFigurine, nullptr);
  legs->cell = {figurine->gridX, figurine->gridY};
  // Worked out before ResetSelectFigurine, which clears isReversed. Mirrored, a walker heading
  // CourceRight looks to the lower left, so it goes on with CourceDown.
  legs->saveCourse = isReversed ? kMirrored[legs->course] : legs->course;
  ResetSelectFigurine();
}

void WorshipCharacterFuniture::ResetSelectFigurine() {
  selectFigurine = nullptr;
  SetMirror(false);
  legs->buttonObj->object.SetActive(true);
  legs->Go();
}

void WorshipCharacterFuniture::OnUpdate() {
  WorshipFigurine::OnUpdate();
  if (legs->image) {
    legs->image->material = image->material;
    legs->image->color.a = state == State::Normal ? 1 : image->color.a;
  }
  // While it is lifted, figurine keeps the old cell; otherwise the record follows the walker.
  if (selectFigurine) return;
  figurine->gridX = legs->cell.x;
  figurine->gridY = legs->cell.y;
}

// --- The mascot.

bool WorshipCharacterMain::LooksRight() const {
  return legs->course == WorshipCharacter::CourceRight || legs->course == WorshipCharacter::CourceUp;
}

void WorshipCharacterMain::StartPinch() {
  legs->Stop();
  legs->SetPose(LooksRight() ? kFrontRightPick1 : kFrontLeftPick1);
  isPinched = true;
  isSuffer = false;
  pinchTimeLeft = 0;
}

// It does not like to be held for long.
void WorshipCharacterMain::OnUpdate() {
  constexpr float kPatience = 2.5f;
  // Outside the room the mascot neither follows the finger nor loses patience.
  if (!isPinched || !WorshipCell::At(PointerInWorld()).IsInside()) return;
  pinchTimeLeft += Clock::FrameTime();
  if (pinchTimeLeft >= kPatience && !isSuffer) {
    isSuffer = true;
    legs->SetPose(LooksRight() ? kFrontRightPick2 : kFrontLeftPick2);
  }
  const platform::Vec2 finger = PointerInWorld();
  object.SetWorldPosition({finger.x, finger.y, object.WorldPosition().z});
}

void WorshipCharacterMain::EndPinch() {
  isPinched = false;
  // Let go outside the room, it lands on the nearest cell at the edge. The cell must be set before
  // Go, which places the mascot there.
  legs->cell = WorshipCell::At(PointerInWorld()).Clamped();
  legs->SetPose(kCourceLabel[legs->course]);
  legs->Go();
}

}  // namespace Korvath
