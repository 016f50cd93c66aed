#pragma once
#include <array>

#include "contexts/expedition.h"
#include "core/time_helper.h"
#include "services/rpc_service.h"

namespace Korvath {

// What there will be of something, and how much of that is new.
std::string WithMore(i64 now, i64 more);

// Asks the server what something costs, and then the player, who has agreed when `isPaid` is set.
Step OfferForMagic(std::shared_ptr<PayMagicViewContext> offer, RpcCommand estimate);

// The four resources of the town: what the player holds, and how a command is told of amounts.
using Resources = std::array<i64, 4>;
Resources HeldResources();
JsonDictionary TellResources(const Resources& amounts, i64 money = -1);

// The same for what the player lacks of `needed`; `told` is what the command will be told.
Step OfferForLacking(std::shared_ptr<PayLackingViewContext> offer, Resources needed, JsonDictionary told);

// Takes an offer to hurry away, unanswered: its price is that of a time that is over. False where there is
// none.
bool WithdrawOffer();

// The price may have fallen between the question and the answer.
Step TellPriceChange(JsonDictionary answer);

// Something has come to its end, or the player has come back; the caller asks the server how things stand.
Step TellTimeIsUp(bool isBack = false);

}  // namespace Korvath
