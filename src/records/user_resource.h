#pragma once
#include "core/model.h"

namespace Korvath::Models {

// What the player holds, and how much of it fits.
struct UserResource : Model {
  explicit UserResource(const JsonDictionary& from = {});
  void Update(const JsonDictionary& from) { *this = UserResource(from); }

  i32 magic = in.I32("magic");  // beads
  i64 money = in.I64("money");
  i64 resource1 = in.I64("resource_1");
  i64 resource2 = in.I64("resource_2");
  i64 resource3 = in.I64("resource_3");
  i64 resource4 = in.I64("resource_4");
  i64 battleCoin = in.I64("battle_coin");
  i64 maxResource1 = in.I64("max_resource_1");
  i64 maxResource2 = in.I64("max_resource_2");
  i64 maxResource3 = in.I64("max_resource_3");
  i64 maxResource4 = in.I64("max_resource_4");
  i64 maxBattleCoin = in.I64("max_battle_coin");
  i64 maxMoney = in.I64("max_money");
  i64 free = in.I64("free");  // of the beads: received
  i64 pay = in.I64("pay");    // and bought
  i64 lapisLazuli = in.I64("lapis_lazuli");
};

struct ExternalServiceStatus : Model {
  explicit ExternalServiceStatus(const JsonDictionary& from = {});
  bool isOrvaneActive = in.Flag("orvane_pass");  // the offer wall may be offered
};

}  // namespace Korvath::Models
