/*
 * Packs the user id that UserService holds at the moment of the call.
 */
#include "net/commands/home.h"

#include "services/user_service.h"

namespace Korvath::Commands {

RpcCommand Gacha::GetDischargeList() {
  return {"Gacha.get_discharge_list", JsonCollection::Of({UserService::Instance()->userId}), true};
}

}  // namespace Korvath::Commands
