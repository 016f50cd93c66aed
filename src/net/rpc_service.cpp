/*
 * Sends commands to the game server and hands the answers on. Call binds a command to the player
 * of the moment and starts Run, which sends it, parses the reply and leaves the verdict to OnDone.
 * CallWait turns the callback into something to wait for, and Ask and AskList add a check of the
 * answer's shape. SetupUri has to come before the first call.
 */
#include "net/rpc_service.h"

#include "assets/path_helper.h"
#include "core/config_service.h"
#include "net/error_service.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/text.h"
#include "records/user_service.h"
#include "stage/modal_service.h"

namespace Korvath {

void RpcService::SetupUri() {
  const Configs::General& general = ConfigService::Instance().General;
  m_caller = RpcCaller(PathHelper::Combine(general.AppUri, general.OSPlatformPath(), general.ApiPath()),
                       general.Version());
}

void RpcService::Call(RpcCommand command, OnRpcResultDelegate onSucceed) {
  if (!m_caller) throw std::logic_error(command.command + " is called before SetupUri");
  if (onSucceed) command.onSucceed.push_back(std::move(onSucceed));
  const Ref<UserService> user = UserService::Instance();
  // The context is built here and not inside Run, so its exception for a missing login reaches
  // whoever called.
  StartStep(Run(RpcCaller::CallContext(user->userId, user->sessionId, std::move(command))));
}

StepOf<JsonObject> RpcService::CallWait(RpcCommand command) {
  // Until the one who waits goes on: nothing can be tapped between the answer and what it changes.
  const LoadingCover cover;
  // Shared with the callback, which may still hold it when this step is gone.
  const auto result = std::make_shared<std::optional<JsonObject>>();
  Call(std::move(command), {this, [result](JsonObject body) { *result = std::move(body); }});
  // A failure never fills the result, so the caller does not go on; the error popup has taken over
  // by then.
  co_await Until([&] { return result->has_value(); });
  co_return std::move(**result);
}

Step RpcService::Run(RpcCaller::CallContext call) {
  const std::string& command = call.command.command;
  JsonObject answer;
  {
    // The inner block ends the cover before OnDone runs the callbacks.
    const LoadingCover cover;
    const std::shared_ptr<HttpRequest> request = m_caller->CallRequest(call);
    const HttpResponse response = co_await HttpRequester::Send(request);
    // Other failures of the transfer leave the text empty, and CallResponse throws for that, so
    // they are shown as ERROR.
    if (request->isTimeout) {
      ErrorService::ShowError(ErrorCode::TimeOut, "connection time out. command: " + command);
      co_return;
    }
    try {
      answer = RpcCaller::CallResponse(call, response.text);
    } catch (const std::exception& failure) {
      ErrorService::ShowError(RpcStatusCode::ERROR, std::string(failure.what()) + ". command: " + command);
      co_return;
    }
  }
  // Another player may have logged in meanwhile.
  const bool isOfThisPlayer = call.sessionId == UserService::Instance()->sessionId;
  // An answer to an earlier session still reaches its callbacks, but its user data is not applied.
  OnDone(call.command, answer, isOfThisPlayer);
}

void RpcService::OnDone(const RpcCommand& command, const JsonObject& answer, bool isOfThisPlayer) {
  const JsonObject status = answer["status_code"];
  // An answer without a status counts as ERROR, so it can't pass for a success.
  const std::int32_t code = status.IsNothing() ? RpcStatusCode::ERROR : status.As<std::int32_t>();
  if (code == RpcStatusCode::SESSION_TIMEOUT) return ErrorService::ShowError(code);
  if (code != RpcStatusCode::OK) {
    const std::string detail = platform::Format("Error: command={0}, code={1}, error={2}", command.command,
                                                code, answer["body"]["error"].ToString());
    return ErrorService::ShowError(code, detail);
  }
  // The user is updated before the callbacks, which may therefore read the new state.
  if (isOfThisPlayer && !answer["user"].IsNothing())
    UserService::Instance()->UpdateUser(answer["user"].Dictionary());
  for (const OnRpcResultDelegate& onSucceed : command.onSucceed) {
    platform::log::Guard("the answer to " + command.command, [&] { onSucceed(answer["body"]); });
  }
}

namespace {

// The popup stops everything there is; one that shows already leaves this one waiting for its end.
Step EndIn(std::string message) {
  ErrorService::ShowError(ErrorCode::Default, message);
  co_await Until([] { return false; });
}

// The server writes an empty map as an empty list.
bool IsEmptyList(const JsonObject& answer) {
  return answer.IsCollection() && answer.Collection().Count() == 0;
}

}  // namespace

StepOf<JsonDictionary> Ask(RpcCommand command, std::string message) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (IsEmptyList(answer)) co_return JsonDictionary::Of({});
  // EndIn does not come back, so what follows deals with a dictionary only.
  if (!answer.IsDictionary()) co_await EndIn(std::move(message));
  co_return answer.Dictionary();
}

StepOf<JsonCollection> AskList(RpcCommand command, std::string message) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (!answer.IsCollection()) co_await EndIn(std::move(message));
  co_return answer.Collection();
}

}  // namespace Korvath
