#pragma once
#include <variant>

#include "core/singleton.h"
#include "net/rpc_caller.h"

namespace Korvath {

// The one road to the game server. Whatever is not a success ends in the error popup, and nobody who waits
// hears of it.
//
//   const JsonObject body = co_await RpcService::Instance()->CallWait(Commands::Quest::MainQuests());
class RpcService : public SingletonComponent<RpcService> {
 public:
  // Takes over the addresses that the version check found. Answers that are still on their way arrive.
  void SetupUri();

  // The player's state is brought up to date before anybody hears of the answer.
  void Call(RpcCommand command, OnRpcResultDelegate onSucceed = {});
  // Gives the body of the answer. The command goes its way even when nobody waits for it any more.
  StepOf<JsonObject> CallWait(RpcCommand command);
  // The same beside whatever the player does: nothing is covered, and a failure gives nothing and is only
  // noted.
  StepOf<std::optional<JsonObject>> CallQuietly(RpcCommand command);

 private:
  struct Failure {
    std::int32_t code;
    std::string detail;
  };

  RpcCaller::CallContext Address(RpcCommand command) const;
  Step Run(RpcCaller::CallContext call);
  // The body of the answer, once the player's state is up to date.
  StepOf<std::variant<JsonObject, Failure>> Fetch(RpcCaller::CallContext call);

  std::optional<RpcCaller> m_caller;
};

// Asks the server for what every screen needs: a map, or a list. Another kind of answer ends in the error
// popup with this message, and whoever waits hears no more of it.
//
//   const JsonDictionary home = co_await Ask(Commands::Home::Get(true), "本殿情報の取得に失敗しました");
StepOf<JsonDictionary> Ask(RpcCommand command, std::string message = "データの取得に失敗しました");
StepOf<JsonCollection> AskList(RpcCommand command, std::string message = "一覧の取得に失敗しました");

}  // namespace Korvath
