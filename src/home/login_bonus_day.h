#pragma once
#include "records/login_bonus.h"
#include "widgets/items/item_icons.h"

namespace Korvath {

// What one day gives: the first of all that it could.
struct LoginReward {
  std::string name;
  i64 amount = 0;
  std::string_view key;  // of a currency
  platform::SpritePtr picture;

  std::string Words(std::string_view times = "×") const;  // the amount from 2 on
  void ShowIn(ItemIconCommon& icon, std::string_view times = "×") const;
};

LoginReward RewardOf(const Models::LoginBonus::Gain& day, const Shared<Models::ItemBox>& item, i64 quantity);
template <class Day>
LoginReward RewardOf(const Day& day) {
  if constexpr (requires { day.quantity1; }) {
    return RewardOf(day, day.quantity1 != 0 ? day.item1 : nullptr, day.quantity1);
  } else {
    return RewardOf(day, day.quantity != 0 ? day.item : nullptr, day.quantity);
  }
}

// A day of a campaign, stamped once it has come.
class LoginBonusIcon : public Component {
 public:
  enum State : i64 { ToCome, Today, Received };

  void Setup(const LoginReward& reward, i64 state, std::string_view times = "×");
  void ShowNumber(i64 indexNo);
  void MarkNext();  // before it lights up
  void PlayStamp() { stamp->SetActive(true); }
  void ShowAsNext() { next->SetActive(true); }
  void MakeLow();  // for a row of less height

 private:
  Ref<Object> next = scene["next"];
  Ref<ItemIconCommon> icon = scene["icon"];
  Ref<Object> stamp = scene["stamp"];
  // Of a campaign that counts its days.
  Ref<ui::Text> day = scene.Optional("day");
  Ref<Object> nextDay = scene.Optional("nextDay");
};

// The last of the days that came with this visit; the first where there is none.
template <class Days>
int TodayOf(const Days& days, int most) {
  int today = 0;
  for (int at = 0; at < std::min<int>(most, std::ssize(days)); ++at) {
    if (days[at]->state == LoginBonusIcon::Today) today = at;
  }
  return today;
}

}  // namespace Korvath
