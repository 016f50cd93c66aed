/*
 * Holds the player's settings in two maps: saveData, which is sent to the server, and saveDataSp,
 * which a phone keeps in its own preferences. Whether a key is present in saveDataSp decides which
 * map it is read from and written to. Reset fills in the defaults, Load lays stored values over
 * them, and Save writes both maps out.
 */
#include "services/save_data_service.h"

#include "core/config_service.h"
#include "net/commands/account.h"
#include "platform/system/files.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"

namespace Korvath {

namespace SaveDataKeys {
namespace {

// On a phone these live in saveDataSp, so each device has its own sound settings.
constexpr Key spLocalKeys[] = {BgmVolume, SeVolume, VoiceVolume, EnableSound};

// Each value is followed by the keys that start with it.
const std::pair<JsonObject, std::vector<Key>> kDefaults[] = {
    {0.5f, {BgmVolume, SeVolume, VoiceVolume}},
    {1, {EnableHomeVoice, EnableSound, EnableSpecialSkillEffect, EnableDeadEffect, EnableNavigation}},
    {0,
     {SelectKeyQuestTab, SelectKeyQuestWindow, SelectKeyWeekWindow, SelectKeyFestivalWindow,
      SelectKeyDeckSelectTab, SelectKeyDeckSelectSkip, SpAppReview, SelectFilterSortStrategy}},
    {nullptr,
     {SelectKeyQuestPart, SelectKeyQuestChapter, SelectKeyQuestStage, SelectKeyWeekPart, SelectKeyWeekStage,
      SelectKeyFestivalPart, SelectKeyFestivalChapter, SelectKeyFestivalStage}},
    {false, {QuestFailedPopupSkip, BattleFastforward}},
    {30,
     {SelectFilterSortInventoryBooster, SelectFilterSortInventoryMaterial, SelectFilterSortInventorySupply,
      SelectFilterSortInventoryFurniture, SelectFilterSortWorshipFurniture}},
    {220, {SelectFilterSortInventoryEquipment, SelectFilterSortCardAllUnitEquipment}},
    {300,
     {SelectFilterSortLoreCard, SelectFilterSortCardSale, SelectFilterSortCardGift, SelectFilterSortCardLove,
      SelectFilterSortCardAssign, SelectFilterSortCardOniwaban, SelectFilterSortCardPavilion,
      SelectFilterSortCardFormation, SelectFilterSortCardGacha, SelectFilterSortCardSynthesis,
      SelectFilterSortCardAllUnit, SelectFilterSortVoteCard, SelectFilterSortBattleTowerSelectCard,
      SelectFilterSortBattleTowerFormationCard, SelectFilterSortLoreCollection}},
    {1,
     {SpNotificationAll, SpNotificationRuby, SpNotificationExpedition, SpNotificationOniwaban,
      SpNotificationPavilion, SpNotificationGarden, SpNotificationStorage}},
};

}  // namespace
}  // namespace SaveDataKeys

namespace {

constexpr const char* kDeviceCopy = "SaveDataSp";
// Keys that values lacks keep what they had, so a setting the server does not send stays at its
// default after Reset.
void Merge(JsonDictionary& into, const JsonObject& values) {
  for (const auto& [key, value] : values.Dictionary()) into.Set(key, value);
}

}  // namespace

SaveDataService::SaveDataService() : preferences(platform::files::DataFolder() + "/preferences") {}

JsonObject SaveDataService::GetValue(std::string_view key) const {
  return (saveDataSp.ContainsKey(key) ? saveDataSp : saveData).GetObject(key);
}

void SaveDataService::SetValue(std::string_view key, JsonObject value) {
  (saveDataSp.ContainsKey(key) ? saveDataSp : saveData).Set(key, std::move(value));
}

void SaveDataService::Reset() {
  // Both maps are emptied, so nothing of earlier settings stays behind.
  saveData = JsonDictionary::Of({});
  saveDataSp = JsonDictionary::Of({});
  for (const auto& [value, keys] : SaveDataKeys::kDefaults) {
    for (const std::string_view key : keys) saveData.Set(key, value);
  }
  if (!IsPhone()) return;
  // Comes after the defaults, because it copies them from saveData. It also puts the keys into
  // saveDataSp; without that, GetValue and SetValue would use saveData for them.
  for (const std::string_view key : SaveDataKeys::spLocalKeys) saveDataSp.Set(key, saveData.GetObject(key));
}

void SaveDataService::Load(const JsonObject& userSettings) {
  Merge(saveData, userSettings);
  // The server's values for the sound keys land in saveData but are hidden by those in saveDataSp.
  if (IsPhone()) Merge(saveDataSp, Json::Deserialize(preferences.Get(kDeviceCopy).value_or("")));
  // Last, so that the sound service sees the merged values.
  SoundService::Instance()->UpdateSettings();
}

StepHandle SaveDataService::Save() {
  // The device copy is written first and does not depend on the server's answer.
  SaveSp();
  // Only saveData is sent, so sound changes made on a phone stay on it.
  return Start(RpcService::Instance()->CallWait(Commands::User::SetUserSettings(Json::Serialize(saveData))));
}

void SaveDataService::SaveSp() {
  if (IsPhone()) preferences.Set(kDeviceCopy, Json::Serialize(saveDataSp));
}

}  // namespace Korvath
