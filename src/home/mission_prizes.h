#pragma once
#include "records/mission.h"
#include "widgets/items/item_icons.h"

namespace Korvath {

// Everything that a mission gives, an icon for each.
void ShowPrizes(const Models::Mission& mission, const Template<ItemIconCommon>& prefab,
                const Ref<Object>& grid);

int CountPrizes(const Models::Mission& mission);

// The same in words: "白餅 ×100、界貨 ×5000".
std::string PrizeWords(const Models::Mission& mission);

// What the icons show: "白餅、界貨".
std::string PrizeNames(const Models::Mission& mission);

// "受け取り期限:04/02(月)05:00"; nothing for a text that is no date.
std::string DeadlineWords(std::string_view expireDate);

}  // namespace Korvath
