#include "widgets/quest/target_rows.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

const platform::Part<TargetModel> target;
const platform::Part<AchievementModel> achievement;

std::int64_t ToNumber(const std::string& id) {
  return JsonObject(id).As<std::int64_t>();
}

}  // namespace

bool TargetModel::setup(const Shared<Models::QuestStage::Target>& target) {
  if (!target) return false;
  const bool isReached = ToNumber(target->targetClear) != TYPE_NO_CLEAR;
  m_text->text = target->targetDescription;
  m_goAchievement->SetActive(isReached);
  return isReached;
}

void TargetModel::WhiteningText() {
  constexpr std::string_view kBegin = "<color=\"", kEnd = "</color>";
  std::string& text = m_text->text;
  const std::size_t begin = text.find(kBegin), end = text.rfind(kEnd);
  const std::size_t inside = text.find("\">", begin);
  if (begin == text.npos || end == text.npos || inside == text.npos || inside + 2 > end) return;
  text.erase(end, kEnd.size());
  text.erase(begin, inside + 2 - begin);
}

void AchievementModel::setup(const Shared<Models::QuestStage::RankPrize>& prize, bool reached) {
  if (!prize) return;
  const auto load = [](const std::string& path) { return AssetBundleService::LoadAsset<Sprite>(path); };
  constexpr int kNone = -1;
  switch (prize->prizeType) {
    case 0:
      Show(moneySprite, prize->money, "界貨");
      break;
    case 1:
      Show(battleCoinSprite, prize->battleCoin, "戦貨");
      break;
    case 2:
      Show(magicSprite, prize->magic, "御統珠");
      break;
    case 3:
      Show(load(ImageHelper::GetItemIconPath(ToNumber(prize->iconId))), prize->quantity, prize->itemName);
      break;
    case 4:
      Show(load(ImageHelper::GetEquipmentIconPath(ToNumber(prize->iconId))), prize->quantity,
           prize->itemName);
      break;
    case 5:
      Show(load(ImageHelper::GetCardIconSPath(ToNumber(prize->cardId), prize->rarity, prize->colorType)),
           kNone, prize->cardName);
      break;
    case 6:
      Show(load(ImageHelper::GetEquipmentIconPath(ToNumber(prize->recipeId))), kNone, prize->recipeName);
      break;
    default:
      break;
  }
  m_goAchievement->SetActive(reached);
}

void AchievementModel::Show(platform::SpritePtr picture, std::int64_t quantity, std::string name) {
  itemImage->object.SetActive(true);
  itemImage->sprite = std::move(picture);
  m_itemNumText->object.SetActive(quantity >= 0);
  m_itemNumText->text = "×" + std::to_string(quantity);
  nameText->text = std::move(name);
}

}  // namespace Korvath
