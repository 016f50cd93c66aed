#pragma once
#include <string>
#include <vector>

#include "core/json.h"
#include "platform/base.h"

namespace Korvath {

// Hears the body of the answer.
using OnRpcResultDelegate = Callback<void(JsonObject)>;

// One command for the game server. Only success calls back: every failure ends in the error popup.
struct RpcCommand {
  std::string command;  // the name that the server knows
  JsonCollection args;
  bool retryable = false;  // whether it may be sent again after a time-out
  std::vector<OnRpcResultDelegate> onSucceed = {};
};

}  // namespace Korvath
