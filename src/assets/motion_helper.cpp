/*
 * Turns a card, a side and a motion's name into what a figure is drawn with: the row of its
 * motion, the rows and orders of its layers, the names of its sheets and its shining materials.
 * Choices go from the special to the general: rows of the card itself win over those of its job
 * and gender, and rows for one side win over those for both. The layer names found by
 * GetDefaultLayers go into GetWeaponDir and GetMotionImageName, which together name a sheet. No
 * state is kept between calls.
 */
#include "assets/motion_helper.h"

#include <cmath>

#include "assets/asset_bundle_service.h"
#include "platform/text.h"
#include "records/card.h"
#include "records/card_helper.h"
#include "records/master_service.h"

namespace Korvath::Battle {

namespace {

using platform::MaterialPtr;

constexpr int kBothSides = 0, kRight = 1, kLeft = 2;
// None of these is the end of another, so at most one can match a name and their order does not
// matter.
constexpr std::array<std::string_view, 4> kPartsOfMotions = {"_in", "_out", "_loop", "_action"};
constexpr const char* kIdle = "idle";
constexpr i64 kMale = 1;
// The index is the digit at position 5 of a weapon's image id. The size is also the limit in
// GetWeaponEffect, so digits beyond the last colour give no effect.
constexpr std::array<platform::Color, 8> kWeaponColors = {{{1, 1, 1},
                                                           {0.75f, 0, 0.05f},
                                                           {0.13f, 0.28f, 0.88f},
                                                           {0.28f, 0.6f, 0.09f},
                                                           {0.5f, 0.4f, 0.12f},
                                                           {0.7f, 0.26f, 0},
                                                           {0.4f, 0.42f, 0.44f},
                                                           {0.55f, 0.08f, 0.6f}}};

// Every word but "right" counts as left.
int SideCode(std::string_view side) {
  return side == "right" ? kRight : kLeft;
}

// The word for the side in folder names; every word but "left" gives "ally".
std::string_view SideWord(std::string_view side) {
  return side == "left" ? "enemy" : "ally";
}

template <class Test>
MotionHelper::Layers Choose(const MotionHelper::Layers& rows, Test test) {
  // A new list that shares its rows with the old one: adding to it leaves the master table as it
  // was, but changing a row would not.
  MotionHelper::Layers chosen = MotionHelper::Layers::Of();
  for (const auto& row : rows) {
    if (test(*row)) chosen->push_back(row);
  }
  return chosen;
}

MotionHelper::Layers RowsOf(std::string_view motionName, i64 jobRank) {
  return Choose(MasterService::Instance()->Get<Queries::JobEquipmentLayers>().rows,
                [&](const auto& row) { return row.animationName == motionName && row.jobRank == jobRank; });
}

// Its own ones, or else those of its job.
MotionHelper::Layers RowsFor(const Models::Card& card, const MotionHelper::Layers& rows) {
  const i64 motionId = CardHelper::ConvertGeneration1Image3dMotion(card.cardId);
  const MotionHelper::Layers own = Choose(rows, [&](const auto& row) { return row.cardId == motionId; });
  // One row of its own is enough to shut out all rows of the job; the two kinds are never mixed.
  if (!own.empty()) return own;
  return Choose(rows, [&](const auto& row) { return row.jobId == card.jobId && row.gender == card.gender; });
}

// Makes a new material on each call, so its colour and decay can differ from figure to figure.
MaterialPtr NewEffect(std::string_view texture, float decay, platform::Color color) {
  const auto effect = std::make_shared<platform::Material>(platform::Material::Look::Figure);
  effect->subTexture = AssetBundleService::LoadAsset<Picture>(texture);
  effect->subColor = color;
  effect->decay = decay;
  return effect;
}

}  // namespace

Shared<Models::JobAnimation> MotionHelper::GetMotionData(const Models::Card& card,
                                                         std::string_view motionName) {
  const auto& rows = MasterService::Instance()->Get<Queries::JobAnimations>().rows;
  const i64 motionId = CardHelper::ConvertGeneration1Image3dMotion(card.cardId);
  const auto find = [&](auto test) -> Shared<Models::JobAnimation> {
    for (const auto& row : rows) {
      if (row->animationName == motionName && test(*row)) return row;
    }
    return nullptr;
  };
  const auto isOfJob = [&](const auto& row) { return row.jobId == card.jobId && row.gender == card.gender; };

  // Four tries, each wider than the last: the card at its rank, its job and gender at its rank,
  // the same at any rank, and last the rows with job 0 and gender 0. Within a try the first row of
  // the table wins.
  Shared<Models::JobAnimation> found =
      find([&](const auto& row) { return row.cardId == motionId && row.jobRank == card.jobRank; });
  if (!found) found = find([&](const auto& row) { return isOfJob(row) && row.jobRank == card.jobRank; });
  if (!found) found = find(isOfJob);
  if (!found) found = find([](const auto& row) { return row.jobId == 0 && row.gender == 0; });
  return found;
}

// They are drawn for each weapon; bare hands have none.
MotionHelper::Layers MotionHelper::GetDefaultLayers(const Models::Card& card, std::string_view side) {
  if (card.weaponImageId.empty()) return Layers::Of();
  const Layers own = RowsFor(card, RowsOf(kIdle, card.jobRank));
  // The rows for this side go in first, so that the loop below can tell which layers still need a
  // row for both sides.
  Layers layers = Choose(own, [&](const auto& row) { return row.side == SideCode(side); });
  for (const auto& row : own) {
    if (row->side != kBothSides || row->layer.empty()) continue;
    const bool isThere =
        std::ranges::any_of(layers, [&](const auto& other) { return other->layer == row->layer; });
    // Rows added here count in the next check too, so of two rows for both sides with the same
    // layer only the first is taken.
    if (!isThere) layers->push_back(row);
  }
  return layers;
}

// Rows of all sides come back here; GetLayerOrders picks those that fit. The list is empty when
// neither the card nor its job has rows for the motion at this rank.
MotionHelper::Layers MotionHelper::GetLayers(const Models::Card& card, std::string_view motionName) {
  return RowsFor(card, RowsOf(motionName, card.jobRank));
}

std::map<int, int> MotionHelper::GetLayerOrders(const Layers& layers, std::string_view layer,
                                                std::string_view side, int offsetFrame) {
  std::map<int, int> orders;
  for (const auto& row : layers) {
    if (row->layer != layer) continue;
    const int frame = row->frame + offsetFrame;
    if (row->side == SideCode(side)) {
      // Assigning replaces what a row for both sides has put here, while emplace below never
      // replaces anything. So the row for this side wins whichever comes first in the table.
      orders[frame] = row->order;
    } else if (row->side == kBothSides) {
      orders.emplace(frame, GetOrder(*row, side));
    }
  }
  return orders;
}

// What lies in front on one side lies behind on the other.
int MotionHelper::GetOrder(const Models::JobEquipmentLayer& layer, std::string_view side) {
  // An order of 5 in a row for both sides becomes -5 on the left. A row made for one side already
  // holds the order for that side and is taken as it is.
  return layer.side == kBothSides && SideCode(side) == kLeft ? -layer.order : layer.order;
}

int MotionHelper::GetOrder(float depth) {
  // Depths are cut into thousandths, ten orders apart: 0.0125 gives 12 and then 120. Floor goes
  // down below zero too, so -0.0125 gives -13 and then -130.
  return static_cast<int>(std::floor(depth * 1000)) * 10;
}

std::string MotionHelper::GetDir(const Models::Card& card, std::string_view side) {
  const i64 id = CardHelper::ConvertGeneration1Image3d(card.cardId);
  if (CardHelper::IsUnique(id)) return platform::Format("{0}/{1}", id, SideWord(side));
  // At rank 1 all job types share the folder ending in 1; from then on the type picks it.
  return platform::Format("{0}_{1}/{2}", id, card.jobRank == 1 ? 1 : card.jobType, SideWord(side));
}

std::string MotionHelper::GetWeaponDir(const Models::Card& card, std::string_view side,
                                       std::string_view layer) {
  const i64 motionId = CardHelper::ConvertGeneration1Image3dMotion(card.cardId);
  // Only the idle rows decide whether the card has weapon sheets of its own, whatever motion is to
  // be drawn.
  const bool hasOwn = std::ranges::any_of(RowsOf(kIdle, card.jobRank),
                                          [&](const auto& row) { return row->cardId == motionId; });
  // Without its own rows the last four digits are cleared, so that cards which differ only there
  // share a folder: 12345678 becomes 12340000.
  const i64 id = hasOwn ? card.cardId : card.cardId / 10000 * 10000;
  return platform::Format("{0}_{1}{2}_{3}_{4}/{5}", CardHelper::ConvertGeneration1Image3dImage(id),
                          card.jobRank, card.jobType, card.gender == kMale ? "m" : "f",
                          GetValidWeaponImageId(card.weaponImageId, layer), SideWord(side));
}

std::string MotionHelper::GetValidWeaponImageId(std::string weaponImageId, std::string_view layer) {
  // Only layers that start with "weapon" keep the last character of the id, and not even those for
  // ids starting with "w104". With "w20305" the layer "weapon" keeps the id, while "shield" gets
  // "w20301". An empty id stays empty, as it has no last character to replace.
  const bool hasVariants = layer.starts_with("weapon") && !weaponImageId.starts_with("w104");
  if (!hasVariants && !weaponImageId.empty()) weaponImageId.back() = '1';
  return weaponImageId;
}

std::string MotionHelper::GetMotionImageName(std::string_view dir, std::string_view motionName,
                                             std::string_view suffix) {
  const auto part =
      std::ranges::find_if(kPartsOfMotions, [&](auto end) { return motionName.ends_with(end); });
  // "jump_in" and "jump_out" both become "jump", so one loaded sheet is found by either name. Only
  // one ending is taken off.
  if (part != kPartsOfMotions.end()) motionName.remove_suffix(part->size());
  return platform::Format(suffix.empty() ? "{0}/{1}" : "{0}/{1}_{2}", dir, motionName, suffix);
}

MaterialPtr MotionHelper::GetRarityEffect(const Models::Card& card) {
  // Rarities 3 and 4 share one texture, and 5 and above have the other.
  if (!card.rarityUpped || card.rarity <= 2) return nullptr;
  return NewEffect(
      card.rarity > 4 ? "Common/Images/rarity_effect_5.jpg" : "Common/Images/rarity_effect_3.jpg", 1, {});
}

MaterialPtr MotionHelper::GetWeaponEffect(std::string_view weaponImageId, std::string_view layer) {
  const auto digit = [&](std::size_t at) {
    // A position past the end, or a character that is no digit, counts as 0. That gives no effect
    // for the rank, and the first colour for the colour.
    const char c = at < weaponImageId.size() ? weaponImageId[at] : '0';
    return c >= '0' && c <= '9' ? static_cast<std::size_t>(c - '0') : 0;
  };
  const std::size_t rank = digit(3), color = digit(5);
  // Positions count from 0: "w20413" has rank 4 and colour 3, the fourth in the table. Ranks up to
  // 3 do not shine.
  if (rank <= 3 || layer.find("weapon") == layer.npos || color >= kWeaponColors.size()) return nullptr;
  return NewEffect("Common/Images/weapon_effect.jpg", 0, kWeaponColors[color]);
}

}  // namespace Korvath::Battle
