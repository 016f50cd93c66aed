/*
 * Works out where pieces of furniture lie on the slanted floor and how they look there.
 * WorshipCell turns points into cells, and WorshipFootprint gives the cells a piece covers and
 * tells which of two is behind. A WorshipFigurine keeps its standing record in figurine; Lift
 * clones it into selectFigurine, moving and turning change the clone, and then SettingFigurine
 * adopts it or ResetSelectFigurine drops it.
 */
#include "worship/figurine.h"

#include <cmath>

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"

namespace Korvath {

using Kinds = Models::Figurine::Constants;

// --- Cells.

WorshipCell WorshipCell::At(platform::Vec2 world) {
  constexpr double kStartPositionX = 38, kStartPositionY = 207;  // the floor's corner at the back
  // 72 and 38 are the width and height of one cell, twice the steps in Place. The point (74, 169)
  // gives across 0.5 and down 1, so the cell (1, 0). A point right on a border belongs to the cell
  // with the lower number.
  const double across = (world.x - kStartPositionX) / 72, down = (kStartPositionY - world.y) / 38;
  return {static_cast<int>(std::ceil(across + down)) - 1, static_cast<int>(std::ceil(down - across)) - 1};
}

WorshipCell WorshipCell::Clamped() const {
  return {std::clamp(x, 0, MathWidthCount - 1), std::clamp(y, 0, MathHeightCount - 1)};
}

WorshipFootprint::WorshipFootprint(const Models::Figurine& figurine) : front{figurine.gridX, figurine.gridY} {
  // The record's cell is the front corner, and a turned piece swaps width and depth. With the
  // front at (5, 5), width 3 and depth 2 reach back to (3, 4), turned to (4, 3). Sizes below 1
  // count as 1.
  const bool isTurned = figurine.reversed == Kinds::TypeReversedMirror;
  const int wide = isTurned ? figurine.gridDepth : figurine.gridWidth;
  const int deep = isTurned ? figurine.gridWidth : figurine.gridDepth;
  back = {front.x - std::max(wide, 1) + 1, front.y - std::max(deep, 1) + 1};
}

// Of two that stand side by side neither hides the other.
bool WorshipFootprint::IsBehind(const WorshipFootprint& other) const {
  // Being lower in x or y is not enough if the other is lower in the other direction: of cells (2,
  // 9) and (4, 3) neither is behind.
  const bool isBehind = front.x < other.back.x || front.y < other.back.y;
  return isBehind && !(other.front.x < back.x || other.front.y < back.y);
}

// --- Pieces.

void WorshipFigurine::SetupFigurine(Shared<Models::Figurine> record) {
  figurine = record;
  const i64 icon = JsonObject(figurine->iconId).As<i64>();
  image->sprite = AssetBundleService::LoadAsset<Sprite>(ImageHelper::GetFurniturePath(icon));
  image->SetNativeSize();
  // The picture hangs a little below the front cell, and its middle stands over the middle of all cells.
  const platform::Vec2 size = image->object.Size();
  const auto shift = static_cast<float>(18 * (figurine->gridDepth - figurine->gridWidth));
  image->object.SetPivot(image->sprite ? platform::Vec2{0.5f - shift / size.x, 22 / size.y}
                                       : platform::Vec2{0.5f, 0});
  SetMirror(figurine->reversed == Kinds::TypeReversedMirror);
  SetPosition();
  if (figurine->animationFlg == 1) StartStep(LoadAnimation());
}

Step WorshipFigurine::LoadAnimation() {
  const i64 icon = JsonObject(figurine->iconId).As<i64>();
  const auto moving = co_await AssetBundleService::LoadAssetAsync<Template<Object>>(
      ImageHelper::GetFurnitureAnimetionPath(icon));
  if (moving) animetion = moving->Create(&image->object);
  // The piece may have been selected during the wait, so the state is looked at again here.
  ShowAnimation();
}

// A highlighted piece shows its still picture.
void WorshipFigurine::ShowAnimation() {
  const bool isMoving = animetion && state == State::Normal;
  if (animetion) animetion->SetActive(isMoving);
  // The still picture is made transparent, not switched off, because the animation hangs below its
  // object.
  image->color = {1, 1, 1, isMoving ? 0.0f : 1.0f};
}

void WorshipFigurine::SetState(State newState) {
  // Indexed by State: grey for Select, green for CanSet, red for NoCanSet.
  constexpr platform::Color kAdded[] = {
      {}, {0.353f, 0.353f, 0.353f, 1}, {0, 0.4f, 0.067f, 1}, {0.671f, 0, 0, 1}};
  state = newState;
  image->material = nullptr;
  if (state != State::Normal) {
    image->material = std::make_shared<platform::Material>();
    image->material->additive = kAdded[static_cast<int>(state)];
  }
  ShowAnimation();
}

float WorshipFigurine::Blink() {
  // The opacity falls from 1 to 0.65 at half a second and rises again; 0.25 gives 0.825. It
  // depends on the clock alone, so whatever blinks does so in step.
  const double part = std::fmod(Clock::UnscaledTime(), 1.0);
  return 1 - 0.7f * static_cast<float>(std::min(part, 1 - part));
}

void WorshipFigurine::OnUpdate() {
  if (state != State::Normal) image->color.a = Blink();
}

void WorshipFigurine::Lift() {
  // figurine itself stays untouched, so that the move can be taken back.
  selectFigurine = figurine->Clone();
  MoveSelectFigurine({figurine->gridX, figurine->gridY});
}

void WorshipFigurine::MoveSelectFigurine(WorshipCell cell) {
  constexpr float kSelectUpY = 30;
  selectFigurine->gridX = cell.x;
  selectFigurine->gridY = cell.y;
  object.SetPosition(cell.Place() + platform::Vec2{0, kSelectUpY});
}

void WorshipFigurine::ChangeRotation() {
  const bool isMirrored = selectFigurine->reversed == Kinds::TypeReversedNormal;
  selectFigurine->reversed = isMirrored ? Kinds::TypeReversedMirror : Kinds::TypeReversedNormal;
  SetMirror(isMirrored);
}

void WorshipFigurine::SettingFigurine() {
  figurine = std::exchange(selectFigurine, nullptr);
  SetPosition();
}

void WorshipFigurine::ResetSelectFigurine() {
  selectFigurine = nullptr;
  SetMirror(figurine->reversed == Kinds::TypeReversedMirror);
  SetPosition();
}

void WorshipFigurine::SetPutFuniture(const Ref<WorshipFigurine>& put) {
  const Models::Figurine &base = *figurine, &top = *put->figurine;
  const auto lean = [](const Models::Figurine& piece) {
    // Turning swaps width and depth, which only changes the sign.
    const int wider = piece.gridWidth - piece.gridDepth;
    return piece.reversed == Kinds::TypeReversedMirror ? -wider : wider;
  };
  putFurniture = put;
  put->support = this;
  put->object.SetParent(&object);
  // The place is relative to the piece below, now the parent. On a base of 2 by 2 with heightPixel
  // 40, a top of 1 by 1 gets (0, 78); on a base of 1 by 1 it would stand exactly heightPixel
  // above.
  put->object.SetPosition(platform::Vec2(
      18 * (lean(top) - lean(base)),
      19 * (base.gridWidth + base.gridDepth) + base.heightPixel + 9 * (top.gridWidth - top.gridDepth) - 38));
}

void WorshipFigurine::RemoveOnPutFuniture() {
  // Both links are cleared together, as SetPutFuniture sets them together. The parent object stays
  // the same until the piece is settled elsewhere.
  if (support) support->putFurniture = nullptr;
  support = nullptr;
}

}  // namespace Korvath
