#pragma once
#include "core/json.h"
#include "core/singleton.h"
#include "platform/system/preferences.h"

namespace Korvath {

// The names under which settings are stored.
namespace SaveDataKeys {

using Key = std::string_view;

// Sound. On smartphones these four stay on the device.
inline constexpr Key BgmVolume = "BgmVolume";
inline constexpr Key SeVolume = "SeVolume";
inline constexpr Key VoiceVolume = "VoiceVolume ";  // the blank belongs to it
inline constexpr Key EnableSound = "EnableSound";

// Options: 1 is on.
inline constexpr Key EnableHomeVoice = "EnableHomeVoice";
inline constexpr Key EnableSpecialSkillEffect = "EnableSpecialSkillEffect";
inline constexpr Key EnableDeadEffect = "EnableDeadEffect";
inline constexpr Key EnableNavigation = "EnableNavigation";

// What was chosen last on the way to a quest.
inline constexpr Key SelectKeyQuestTab = "SelectKeyQuestTab";
inline constexpr Key SelectKeyQuestPart = "SelectKeyQuestPart";
inline constexpr Key SelectKeyQuestChapter = "SelectKeyQuestChapter";
inline constexpr Key SelectKeyQuestStage = "SelectKeyQuestStage";
inline constexpr Key SelectKeyQuestWindow = "SelectKeyQuestWindow";
inline constexpr Key SelectKeyWeekPart = "SelectKeyWeekPart";
inline constexpr Key SelectKeyWeekStage = "SelectKeyWeekStage";
inline constexpr Key SelectKeyWeekWindow = "SelectKeyWeekWindow";
inline constexpr Key SelectKeyFestivalPart = "SelectKeyFestivalPart";
inline constexpr Key SelectKeyFestivalChapter = "SelectKeyFestivalChapter";
inline constexpr Key SelectKeyFestivalStage = "SelectKeyFestivalStage";
inline constexpr Key SelectKeyFestivalWindow = "SelectKeyFestivalWindow";
inline constexpr Key SelectKeyDeckSelectTab = "SelectKeyDeckSelectTab";
inline constexpr Key SelectKeyDeckSelectSkip = "SelectKeyDeckSelectSkip";

inline constexpr Key QuestFailedPopupSkip = "QuestFailedPopupSkip";
inline constexpr Key BattleTowerBattleFailedSkip = "BattleTowerBattleFailedSkip";
inline constexpr Key BattleFastforward = "BattleFastforward";

// How each list is sorted and filtered: order + 10 * condition + 1000 * filter.
inline constexpr Key SelectFilterSortInventoryEquipment = "SelectFilterSortInventoryEquipment";
inline constexpr Key SelectFilterSortInventoryBooster = "SelectFilterSortInventoryBooster";
inline constexpr Key SelectFilterSortInventoryMaterial = "SelectFilterSortInventoryMaterial";
inline constexpr Key SelectFilterSortInventorySupply = "SelectFilterSortInventorySupply";
inline constexpr Key SelectFilterSortInventoryFurniture = "SelectFilterSortInventoryFurniture";
inline constexpr Key SelectFilterSortWorshipFurniture = "SelectFilterSortWorshipFurniture";
inline constexpr Key SelectFilterSortLoreCard = "SelectFilterSortLoreCard";
inline constexpr Key SelectFilterSortCardSale = "SelectFilterSortCardSale";
inline constexpr Key SelectFilterSortCardGift = "SelectFilterSortCardGift";
inline constexpr Key SelectFilterSortCardLove = "SelectFilterSortCardLove";
inline constexpr Key SelectFilterSortCardAssign = "SelectFilterSortCardAssign";
inline constexpr Key SelectFilterSortCardOniwaban = "SelectFilterSortCardOniwaban";
inline constexpr Key SelectFilterSortCardPavilion = "SelectFilterSortCardPavilion";
inline constexpr Key SelectFilterSortStrategy = "SelectFilterSortStrategy";
inline constexpr Key SelectFilterSortCardFormation = "SelectFilterSortCardFormation";
inline constexpr Key SelectFilterSortCardGacha = "SelectFilterSortCardGacha";
inline constexpr Key SelectFilterSortCardSynthesis = "SelectFilterSortCardSynthesis";
inline constexpr Key SelectFilterSortCardAllUnit = "SelectFilterSortCardAllUnit";
inline constexpr Key SelectFilterSortCardAllUnitEquipment = "SelectFilterSortCardAllUnitEquipment";
inline constexpr Key SelectFilterSortVoteCard = "SelectFilterSortVoteCard";
inline constexpr Key SelectFilterSortBattleTowerSelectCard = "SelectFilterSortBattleTowerSelectCard";
inline constexpr Key SelectFilterSortBattleTowerFormationCard = "SelectFilterSortBattleTowerFormationCard";
inline constexpr Key SelectFilterSortLoreCollection = "SelectFilterSortLoreCollection";

// Whether the player was asked for a review, in all and on each occasion.
inline constexpr Key SpAppReview = "SpAppReview";
inline constexpr Key SpAppReviewGetCard = "SpAppReviewGetCard";
inline constexpr Key SpAppReviewQuestClear = "SpAppReviewQuestClear";
inline constexpr Key SpAppReviewCardQuestClear = "SpAppReviewCardQuestClear";
inline constexpr Key SpAppReviewCardLove = "SpAppReviewCardLove";

// Local notifications: 1 is on.
inline constexpr Key SpNotificationAll = "SpNotificationAll";
inline constexpr Key SpNotificationRuby = "SpNotificationRuby";
inline constexpr Key SpNotificationExpedition = "SpNotificationExpedition";
inline constexpr Key SpNotificationOniwaban = "SpNotificationOniwaban";
inline constexpr Key SpNotificationPavilion = "SpNotificationPavilion";
inline constexpr Key SpNotificationGarden = "SpNotificationGarden";
inline constexpr Key SpNotificationStorage = "SpNotificationStorage";

}  // namespace SaveDataKeys

// The player's settings and remembered choices. The game server keeps them, except the sound's, which each
// smartphone has for itself.
class SaveDataService : public SingletonComponent<SaveDataService> {
 public:
  SaveDataService();

  // Reads as 0, false or an empty text until somebody sets it.
  JsonObject GetValue(std::string_view key) const;
  // Stays in memory until the next save.
  void SetValue(std::string_view key, JsonObject value);

  // Everything as it is for a new player.
  void Reset();
  // Takes over what the server has kept, or nothing, then what the device has kept.
  void Load(const JsonObject& userSettings = {});
  // Sends and stores all of it; can be waited for.
  StepHandle Save();
  void SaveSp();  // what the device keeps

 protected:
  void OnInitialize() override { Reset(); }

 private:
  platform::Preferences preferences;
  JsonDictionary saveData, saveDataSp;
};

}  // namespace Korvath
