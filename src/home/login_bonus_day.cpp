/*
 * Turns the record of one day into a LoginReward and draws it on a LoginBonusIcon. RewardOf picks
 * a single gift, and LoginReward words it as text or puts it on an ItemIconCommon.
 * LoginBonusIcon::Setup resets the stamp and both marks, so it has to come before PlayStamp,
 * MarkNext or ShowAsNext.
 */
#include "home/login_bonus_day.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<LoginBonusIcon> icon;

}  // namespace

LoginReward RewardOf(const Models::LoginBonus::Gain& day, const Shared<Models::ItemBox>& item, i64 quantity) {
  const auto load = [](const std::string& path) {
    return AssetBundleService::LoadAsset<platform::Sprite>(path);
  };
  const auto number = [](const std::string& id) { return JsonObject(id).As<i64>(); };
  // The first match wins: a day with 100 money and an item gives the money and leaves out the
  // item. A currency has a key instead of a picture, and the key views a literal, so it outlives
  // every copy of the reward.
  if (day.money != 0) return {"界貨", day.money, "money"};
  if (day.magic != 0) return {"御統珠", day.magic, "magic"};
  if (day.battleCoin != 0) return {"戦貨", day.battleCoin, "battle_coin"};
  if (day.recipe)
    return {day.recipe->equipmentName, 0, "",
            load(ImageHelper::GetEquipmentIconPath(number(day.recipe->iconId)))};
  if (item) return {item->itemName, quantity, "", load(ImageHelper::GetItemIconPath(number(item->iconId)))};
  if (day.card)
    return {day.card->cardName, 0, "",
            load(ImageHelper::GetCardIconSPath(day.card->cardId, day.card->rarity, day.card->colorType))};
  return {};
}

std::string LoginReward::Words(std::string_view times) const {
  // An amount of 1 gives the bare name and 3 gives the name with "×3". ShowIn differs: it prints a
  // 1 and leaves out only 0.
  return amount < 2 ? name : platform::Format("{0}{1}{2}", name, times, amount);
}

void LoginReward::ShowIn(ItemIconCommon& icon, std::string_view times) const {
  ItemIconCommon::ItemIconCommonData data{.iconImage = picture, .quantity = ""};
  if (amount != 0) data.quantity = platform::Format("{0}{1}", times, amount);
  icon.Setup(data);
  // A currency comes without a picture, so its texture is set by key after Setup.
  if (!key.empty()) icon.ChangeTexture(key);
}

void LoginBonusIcon::Setup(const LoginReward& reward, i64 state, std::string_view times) {
  reward.ShowIn(*icon, times);
  // A day in state Today starts unstamped, so that PlayStamp can add the stamp in view of the
  // player.
  stamp->SetActive(state == Received);
  next->SetActive(false);
  if (nextDay) nextDay->SetActive(false);
}

void LoginBonusIcon::MarkNext() {
  if (nextDay) nextDay->SetActive(true);
}

void LoginBonusIcon::MakeLow() {
  constexpr float kSmaller = 0.75f;
  icon->object.SetScale({kSmaller, kSmaller, 1});
  stamp->SetScale({kSmaller, kSmaller, 1});
}

void LoginBonusIcon::ShowNumber(i64 indexNo) {
  // Not every icon has a day text in its scene, and a number below 1 leaves the text as it is.
  if (day && indexNo > 0) day->text = platform::Format("{0}日目", indexNo);
}

}  // namespace Korvath
