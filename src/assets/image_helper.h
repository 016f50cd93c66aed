/*
 * Turns ids and names into the paths under which assets are listed in the bundle indices. The
 * results are meant for AssetBundleService, which looks up the bundle by the path and then takes
 * the asset from it. That lookup compares whole texts, so folder names, letter case and zero
 * padding have to match the published files exactly. Nothing here checks that a picture exists; a
 * wrong id shows up when the path is loaded. Methods that convert a hero's id or depend on the
 * device are defined outside the class body.
 */
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "assets/face_pattern.h"
#include "platform/text.h"

namespace Korvath {

// Where each picture lies inside the bundles.
class ImageHelper {
 public:
  // Ids go in without padding: 42 gives Icons/ItemImages/Raw/42.png.
  static std::string GetItemIconPath(std::int64_t iconId) {
    return platform::Format("Icons/ItemImages/Raw/{0}.png", iconId);
  }
  static std::string GetBackGroundIconPath(std::int64_t iconId) {
    return platform::Format("Icons/ItemLargeImages/Raw/{0}.png", iconId);
  }
  static std::string GetEquipmentIconPath(std::int64_t iconId) {
    return platform::Format("Icons/EquipmentImages/Raw/{0}.png", iconId);
  }
  static std::string GetActiveSkillIconPath(std::int32_t iconId) {
    return platform::Format("Icons/SkillImages/Raw/{0}.png", iconId);
  }
  // Shares its folder with the active skills, so an icon id names the same picture through either
  // method.
  static std::string GetPassiveSkillIconPath(std::int32_t iconId) {
    return platform::Format("Icons/SkillImages/Raw/{0}.png", iconId);
  }
  static std::string GetRuneIconPath(std::int64_t iconId) {
    return platform::Format("Icons/RuneImages/Raw/{0}.png", iconId);
  }
  // Type comes before state, and swapping them names another file: "a" and "b" give icon_a_b.png.
  static std::string GetBattleSituationStateIcon(std::string_view type, std::string_view state) {
    return platform::Format("Icons/StatusImages/Raw/icon_{0}_{1}.png", type, state);
  }

  // The id is both the folder and the file name: 12 gives Backgrounds/12/12.png.
  static std::string GetBackGroundPath(std::int64_t id) {
    return platform::Format("Backgrounds/{0}/{0}.png", id);
  }
  static std::string GetBackground(std::string_view name) {
    return platform::Format("AnimateBG/{0}/{0}.png", name);
  }
  static std::string GetForeground(std::string_view name) {
    return platform::Format("Foreground/{0}/{0}.png", name);
  }
  // Tips are padded to two digits, so 3 gives tips_03.png; a longer number such as 100 is not cut.
  static std::string GetLoadingTips(std::int64_t tip) {
    return platform::Format("LoadingTips/Images/Raw/tips_{0:00}.png", tip);
  }

  static std::string GetQuestMapPath(std::string_view name) {
    return platform::Format("QuestMaps/{0}/{0}.png", name);
  }
  static std::string GetChapterButtonIconPath(std::int64_t id) {
    return platform::Format("QuestTitles/ChapterImages/Raw/{0}.png", id);
  }
  static std::string GetEventChapterButtonIconPath(std::int32_t id) {
    return platform::Format("QuestTitles/EventChapterImages/Raw/{0}.png", id);
  }
  // The leading 1 is literal text in front of a number padded to three digits: part 7 gives
  // 1007.png. The week and festival parts below use 2 and 3 in the same way.
  static std::string GetPartButtonIconPath(std::int32_t partId) {
    return platform::Format("QuestTitles/PartImages/Raw/1{0:000}.png", partId);
  }
  // Part 7 gives 2007.png here, so the same part id never names the file of an ordinary part.
  static std::string GetWeekPartButtonIconPath(std::int32_t partId) {
    return platform::Format("QuestTitles/WeekPartImages/Raw/2{0:000}.png", partId);
  }
  static std::string GetFestivalPartButtonIconPath(std::int32_t partId) {
    return platform::Format("QuestTitles/EventPartImages/Raw/3{0:000}.png", partId);
  }
  // Numbered like the festival button, so one part id finds both pictures: part 7 is 3007.png in
  // either folder.
  static std::string GetFestivalPartButtonBadgeIconPath(std::int32_t partId) {
    return platform::Format("QuestTitles/EventPartBadgeImages/Raw/3{0:000}.png", partId);
  }
  static std::string GetStageTitleIconPath(std::int64_t id) {
    return platform::Format("QuestTitles/StageTitleImages/Raw/{0}.png", id);
  }
  // Lies below QuestTitles, unlike the title in the next method, which has a top folder of its
  // own. The two ids are not interchangeable as paths.
  static std::string GetExpeditionDeckSelectTitleIconPath(std::int32_t id) {
    return platform::Format("QuestTitles/Images/Raw/stage_titles/{0}.png", id);
  }
  static std::string GetExpeditionTitleIconPath(std::int64_t id) {
    return platform::Format("ExpeditionTitles/StageTitleImages/Raw/{0}.png", id);
  }

  static std::string GetChapterTitleIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/chapter_titles/{0}.png", id);
  }
  static std::string GetPartTitleIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/part_titles/{0}.png", id);
  }
  static std::string GetShopBackGroundIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/shop_background/{0}.png", id);
  }
  static std::string GetShopBackGroundItemIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/shop_background_item/{0}.png", id);
  }
  static std::string GetShopBackGroundViewIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/shop_background_view/{0}.png", id);
  }
  static std::string GetStrategyIconPath(std::int32_t id) {
    return platform::Format("Common/Images/icon/strategy/{0}.png", id);
  }
  // Padded to two digits: attribute 2 gives icon_attribute02.png.
  static std::string GetAttributeIconPath(std::int32_t attribute) {
    return platform::Format("Common/Images/icon/Raw/attribute/icon_attribute{0:00}.png", attribute);
  }
  static std::string GetSpecialSkillNameSPath(std::int64_t skillId) {
    return platform::Format("Common/Images/Raw/common/font/special_skill_s/{0}.png", skillId);
  }

  // Takes the same skill id as GetSpecialSkillNameSPath but looks in another top folder, so both
  // pictures have to be published for a skill that uses both.
  static std::string GetSpecialSkillNameLPath(std::int64_t skillId) {
    return platform::Format("SkillNames/Special/Raw/{0}.png", skillId);
  }
  // The file name is built as in GetBattleSituationStateIcon, but the folder differs; a state
  // shown in both places needs a file in each.
  static std::string GetStateIcon(std::string_view type, std::string_view state) {
    return platform::Format("BattleImages/Images/Raw/status/icon_{0}_{1}.png", type, state);
  }
  // D2 pads to at least two digits, as 00 does in other patterns: round 3 gives
  // sortie_number03.png.
  static std::string GetRoundNumberImage(std::int32_t round) {
    return platform::Format("BattleImages/Images/Raw/font/sortie_number{0:D2}.png", round);
  }
  static std::string GetRoundTextImage(std::int32_t number) {
    return platform::Format("BattleImages/Images/Raw/font/sortie_text{0:D2}.png", number);
  }
  // The suffix stands before the number although it is passed after it: 7 with "a" gives
  // hit_text_a07.png. An empty suffix gives hit_text_07.png.
  static std::string GetDamageNumber(std::int32_t number, std::string_view suffix) {
    return platform::Format("BattleImages/Images/Raw/font/hit_text_{1}{0:00}.png", number, suffix);
  }
  static std::string GetCriticalLabelPath(std::string_view id) {
    return platform::Format("BattleImages/Images/Raw/font/font_attack_{0}.png", id);
  }
  static std::string GetSpecialLabelPath(std::string_view id) {
    return platform::Format("BattleImages/Images/Raw/font/font_special_{0}.png", id);
  }

  static std::string GetFurniturePath(std::int64_t id) {
    return platform::Format("Furniture/Images/Raw/{0}.png", id);
  }
  // The one path in this class that ends in .prefab and not in .png, so it must not be requested
  // as a picture.
  static std::string GetFurnitureAnimetionPath(std::int64_t id) {
    return platform::Format("Furniture/Animations/{0}/{0}.prefab", id);
  }

  // The event is the folder, and view and set make the file name: view 2 with set 5 gives 2_5.png.
  static std::string GetEventBadgPath(std::string_view eventId, std::int64_t viewId, std::int64_t setId) {
    return platform::Format("EventBadge/{0}/Raw/{1}_{2}.png", eventId, viewId, setId);
  }
  static std::string GetEventBadgBnnerPath(std::string_view eventId) {
    return platform::Format("EventBadge/{0}/Raw/addBadge.png", eventId);
  }
  // Like the badge path with one more part at the end: view 2, set 5 and change "on" give
  // 2_5_on.png.
  static std::string GetEventButtonPath(std::string_view eventId, std::int64_t viewId, std::int64_t setId,
                                        std::string_view change) {
    return platform::Format("EventButton/{0}/Raw/{1}_{2}_{3}.png", eventId, viewId, setId, change);
  }

  // Heroes. Most pictures of a hero lie under the id of its first generation.
  static std::string GetCardIconSPath(std::int64_t cardId, std::int64_t rarity, std::int32_t colorType) {
    // The first argument is the folder below Characters. The three sizes differ in nothing else,
    // so the conversion of the id and the choice of frame stay in one place.
    return GetCardIconPath("chara_r_s", cardId, rarity, colorType);
  }
  static std::string GetCardIconMPath(std::int64_t cardId, std::int64_t rarity, std::int32_t colorType) {
    return GetCardIconPath("chara_r_m", cardId, rarity, colorType);
  }
  static std::string GetCardIconLPath(std::int64_t cardId, std::int64_t rarity, std::int32_t colorType) {
    return GetCardIconPath("chara_r_l", cardId, rarity, colorType);
  }
  // A villain without a rarity shows the one in its id.
  static std::string GetCardIconPath(std::string_view size, std::int64_t cardId, std::int64_t rarity,
                                     std::int32_t colorType);
  // Which frame a portrait has: 0 to 4.
  static int GetRarityCode(std::int64_t rarity, std::int32_t colorType);
  // The id is used as it is, without the conversion the portraits go through, so a later
  // generation's id leads to a path of its own.
  static std::string GetGachaCharGeneration1(std::int32_t id) {
    return platform::Format("Characters/{0}/{0}.png", id);
  }
  static std::string GetCharacterFullPath(std::int64_t cardId, FacePattern face);
  static std::string GetCollectionCardImage(std::int64_t cardId, FacePattern face);
  static std::string GetCollectionCardName(std::int64_t cardId);
  static std::string GetCharacterUpPath(std::int64_t cardId);
  static std::string GetCharacterKoPath(std::int64_t cardId);
  static std::string GetLoreCharactor(std::int64_t cardId);
  // Under the id as it is.
  static std::string GetCharacterSpecial(std::int64_t cardId) {
    return platform::Format("CharactersSpecial/{0}/Raw/chara_special.png", cardId);
  }

  // The left side reads from the Enemy folder: skill 12 gives SkillNames/Enemy/Raw/12.png when
  // isLeft is set and SkillNames/Ally/Raw/12.png otherwise.
  static std::string GetActiveSkillNameImage(std::int64_t skillId, bool isLeft) {
    return platform::Format("SkillNames/{0}/Raw/{1}.png", isLeft ? "Enemy" : "Ally", skillId);
  }
  static std::string GetTutorialImagePath(std::int32_t tutorialId, std::string_view imageName);
};

}  // namespace Korvath
