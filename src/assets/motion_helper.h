#pragma once
#include <map>
#include <string>
#include <string_view>

#include "platform/drawing/picture.h"
#include "records/master_rows.h"

namespace Korvath::Models {
struct Card;
}  // namespace Korvath::Models

namespace Korvath::Battle {

// How a hero is drawn as a moving figure: which sprite sheets it is made of, and in which order they lie on
// each other. Every hero has a body, and a layer for each thing it wears. It stands on the "left" or on the
// "right" side.
class MotionHelper {
 public:
  using Layers = List<Models::JobEquipmentLayer>;

  // Nothing for an unknown motion.
  static Shared<Models::JobAnimation> GetMotionData(const Models::Card& card, std::string_view motionName);

  // One row for each layer that the hero has.
  static Layers GetDefaultLayers(const Models::Card& card, std::string_view side);
  // When its layers change places in a motion.
  static Layers GetLayers(const Models::Card& card, std::string_view motionName);
  // By the number of the frame in the sheet, counted from 1.
  static std::map<int, int> GetLayerOrders(const Layers& layers, std::string_view layer,
                                           std::string_view side, int offsetFrame);
  static int GetOrder(const Models::JobEquipmentLayer& layer, std::string_view side);
  static int GetOrder(float depth);

  // The folders of the body's sheets and of a layer's.
  static std::string GetDir(const Models::Card& card, std::string_view side);
  static std::string GetWeaponDir(const Models::Card& card, std::string_view side, std::string_view layer);
  static std::string GetValidWeaponImageId(std::string weaponImageId, std::string_view layer);
  // A sheet's name. The parts of a motion ("jump_in", "jump_out") lie in one sheet.
  static std::string GetMotionImageName(std::string_view dir, std::string_view motionName,
                                        std::string_view suffix = {});

  // How a hero shines whose rarity was raised, and a weapon of high rank; nothing for the others.
  static platform::MaterialPtr GetRarityEffect(const Models::Card& card);
  static platform::MaterialPtr GetWeaponEffect(std::string_view weaponImageId, std::string_view layer);
};

}  // namespace Korvath::Battle
