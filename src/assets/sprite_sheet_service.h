#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "assets/sprite_sheet.h"
#include "core/model.h"
#include "core/singleton.h"

namespace Korvath {

namespace Models {
struct Card;
struct Unit;
}  // namespace Models

// The sprite sheets of the heroes and enemies that are about to be shown. Each goes by its motion image name
// (see MotionHelper).
class SpriteSheetService : public SingletonComponent<SpriteSheetService> {
 public:
  using SheetPtr = std::shared_ptr<const SpriteSheet>;

  // Development tools try out sheets that are in no bundle yet.
  bool isChecker = false;
  // Takes over the address of those when that is known.
  static void SetupUri();

  // --- What the next LoadWait brings.
  void AddLoadable(const std::string& name);
  // Body and equipment.
  void AddLoadable(const Models::Card& card, std::string_view side, std::string_view motionName);
  void AddLoadable(const Models::Unit& unit, std::string_view motionName);
  // Without a motion, what a unit shows before it does anything.
  void AddLoadableUnitAssets(const Models::Card& card, std::string_view side, i64 nowLife,
                             std::string_view motionName);
  void AddLoadableAllUnitAssets(const JsonDictionary& round, std::string_view motionName);
  void AddLoadableAllUnitAssets(const List<Models::Unit>& units, std::string_view motionName);
  bool IsLoaded(const std::string& name) const;  // or will be, by then
  Step LoadWait();

  // One sheet at once. Where there is none, nothing is reported and none will be found.
  static Step LoadSpriteSheet(std::string dir, std::string motionName, std::string suffix = {},
                              std::string basePath = {});
  static Step LoadSpriteSheetWWW(std::string dir, std::string motionName, std::string suffix = {});
  SheetPtr GetSpriteSheet(std::string_view dir, std::string_view motionName,
                          std::string_view suffix = {}) const;

  void Unload();
  void UnloadWithBundle();

 private:
  Step Load(std::string name, std::string basePath);
  Step Download(std::string name);
  void Add(const std::string& name, platform::PicturePtr texture, std::string_view atlas,
           std::string bundlePath);

  std::vector<std::string> loadableList;
  std::map<std::string, SheetPtr> spriteSheets;
};

}  // namespace Korvath
