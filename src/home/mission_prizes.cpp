/*
 * Lays the reward fields of a mission out as one table of rows, which the icons, the count and
 * both texts walk, so that their prizes come in the same order. The table also holds rows that
 * give nothing, and each function filters them for itself. A row with a key gets its picture by
 * that key, a row without one by a sprite path.
 */
#include "home/mission_prizes.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/system/date_time.h"

namespace Korvath {

namespace {

struct Prize {
  std::string_view key;  // of a currency or a resource; the others have a picture of their own
  std::string name;
  i64 amount;
  std::string picture;
};

// Built anew at each call. Picture paths are made even for item slots that give nothing, so test
// the amount before loading a picture.
std::vector<Prize> Prizes(const Models::Mission& mission) {
  return {
      {"resource_1", "白餅", mission.resource1},
      {"resource_2", "融酒", mission.resource2},
      {"resource_3", "天青石", mission.resource3},
      {"resource_4", "犬張子", mission.resource4},
      {"money", "界貨", mission.money},
      {"magic", "御統珠", mission.magic},
      {"battle_coin", "戦貨", mission.battleCoin},
      {"", mission.itemName1, mission.itemQuantity1, ImageHelper::GetItemIconPath(mission.itemIconId1)},
      {"", mission.itemName2, mission.itemQuantity2, ImageHelper::GetItemIconPath(mission.itemIconId2)},
      {"", mission.cardName, mission.cardQuantity,
       ImageHelper::GetCardIconSPath(mission.cardId, mission.rarity, mission.colorType)},
  };
}

}  // namespace

void ShowPrizes(const Models::Mission& mission, const Template<ItemIconCommon>& prefab,
                const Ref<Object>& grid) {
  for (const Prize& prize : Prizes(mission)) {
    if (prize.amount <= 0) continue;
    const Ref<ItemIconCommon> icon = prefab.Create(grid);
    ItemIconCommon::ItemIconCommonData data{.quantity = platform::ToText(prize.amount)};
    // A keyed prize goes through Setup without an image and gets its texture by key afterwards.
    if (prize.key.empty()) data.iconImage = AssetBundleService::LoadAsset<platform::Sprite>(prize.picture);
    icon->Setup(data);
    if (!prize.key.empty()) icon->ChangeTexture(prize.key);
  }
}

int CountPrizes(const Models::Mission& mission) {
  return static_cast<int>(
      std::ranges::count_if(Prizes(mission), [](const Prize& prize) { return prize.amount > 0; }));
}

std::string PrizeWords(const Models::Mission& mission) {
  std::string words;
  for (const Prize& prize : Prizes(mission)) {
    if (prize.amount == 0) continue;
    // Words still empty mean that this is the first prize told, so skipped rows leave no stray
    // separator.
    words += platform::Format("{0}{1} ×{2}", words.empty() ? "" : "、", prize.name, prize.amount);
  }
  return words;
}

std::string PrizeNames(const Models::Mission& mission) {
  std::string names;
  for (const Prize& prize : Prizes(mission))
    if (prize.amount > 0) names += (names.empty() ? "" : "、") + prize.name;
  return names;
}

// The weekday is an index into the table, which starts at Sunday: a Monday has to come as 1.
std::string DeadlineWords(std::string_view expireDate) {
  constexpr std::string_view kDays[] = {"日", "月", "火", "水", "木", "金", "土"};
  const auto date = platform::DateTime::Read(expireDate);
  if (!date) return {};
  return platform::Format("受け取り期限:{0}({1}){2}", date->Format("MM/dd"), kDays[date->Weekday()],
                          date->Format("HH:mm"));
}

}  // namespace Korvath
