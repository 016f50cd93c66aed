/*
 * Sends commands to the game server and turns the answers into a body or a failure. Each call goes
 * through Fetch, which checks the answer and updates the player before handing the body on. Call
 * and CallWait go through Run, which covers the screen and shows errors; CallQuietly skips both
 * and gives nothing on failure. SetupUri must come before the first command. Ask and AskList add a
 * check on the kind of body.
 */
#include "services/rpc_service.h"

#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"

namespace Korvath {

void RpcService::SetupUri() {
  const Configs::General& general = ConfigService::Instance().General;
  // Calls on their way are not disturbed: Fetch uses m_caller only before it waits, and reads the
  // answer with a static function.
  m_caller = RpcCaller(PathHelper::Combine(general.AppUri, general.OSPlatformPath(), general.ApiPath()),
                       general.Version());
}

RpcCaller::CallContext RpcService::Address(RpcCommand command) const {
  if (!m_caller) throw std::logic_error(command.command + " is called before SetupUri");
  const Ref<UserService> user = UserService::Instance();
  // The session is noted at the time of the call, so that Fetch can tell later whether the player
  // has changed.
  return {user->userId, user->sessionId, std::move(command)};
}

void RpcService::Call(RpcCommand command, OnRpcResultDelegate onSucceed) {
  // Added at the end, so the command's own callbacks run before the caller's.
  if (onSucceed) command.onSucceed.push_back(std::move(onSucceed));
  StartStep(Run(Address(std::move(command))));
}

StepOf<JsonObject> RpcService::CallWait(RpcCommand command) {
  // Until the one who waits goes on: nothing can be tapped between the answer and what it changes.
  const LoadingCover cover;
  // Shared with the callback, which may run after the waiting step is gone and must still have
  // somewhere to write.
  const auto result = std::make_shared<std::optional<JsonObject>>();
  Call(std::move(command), {this, [result](JsonObject body) { *result = std::move(body); }});
  // After a failure Run calls no callback, so this wait does not end.
  co_await Until([&] { return result->has_value(); });
  co_return std::move(**result);
}

StepOf<std::optional<JsonObject>> RpcService::CallQuietly(RpcCommand command) {
  // Copied now, because the command is moved away in the next step.
  const std::string name = command.command;
  const auto result = co_await Fetch(Address(std::move(command)));
  if (const JsonObject* body = std::get_if<JsonObject>(&result)) co_return *body;
  platform::log::Warning(name + " has failed: " + std::get<Failure>(result).detail);
  co_return std::nullopt;
}

Step RpcService::Run(RpcCaller::CallContext call) {
  // Declared outside the block so that it outlives the cover, which is gone before a popup or
  // callback runs.
  std::variant<JsonObject, Failure> result;
  {
    const LoadingCover cover;
    result = co_await Fetch(call);
  }
  if (const Failure* failure = std::get_if<Failure>(&result)) {
    // Only an expired session comes without detail; the popup then gets the code alone.
    if (failure->detail.empty()) {
      ErrorService::ShowError(failure->code);
    } else {
      ErrorService::ShowError(failure->code, failure->detail);
    }
    co_return;
  }
  for (const OnRpcResultDelegate& onSucceed : call.command.onSucceed) {
    platform::log::Guard("the answer to " + call.command.command,
                         [&] { onSucceed(std::get<JsonObject>(result)); });
  }
}

StepOf<std::variant<JsonObject, RpcService::Failure>> RpcService::Fetch(RpcCaller::CallContext call) {
  const std::string& command = call.command.command;
  const std::shared_ptr<HttpRequest> request = m_caller->CallRequest(call);
  const HttpResponse response = co_await HttpRequester::Send(request);
  if (request->isTimeout) co_return Failure{ErrorCode::TimeOut, "connection time out. command: " + command};
  JsonObject answer;
  try {
    // Tried even when the request was not a success, since its text may still hold a proper
    // answer. The transport error is added only if reading fails.
    answer = RpcCaller::CallResponse(call, response.text);
  } catch (const std::exception& failure) {
    std::string detail = std::string(failure.what()) + ". command: " + command;
    if (!response.success) detail += platform::Format(" ({0}, status {1})", response.error, response.status);
    co_return Failure{RpcStatusCode::ERROR, std::move(detail)};
  }
  const JsonObject status = answer["status_code"];
  // An answer without a status code counts as an error, not as a success.
  const std::int32_t code = status.IsNothing() ? RpcStatusCode::ERROR : status.As<std::int32_t>();
  if (code == RpcStatusCode::SESSION_TIMEOUT) co_return Failure{code, ""};
  if (code != RpcStatusCode::OK) {
    co_return Failure{code, platform::Format("Error: command={0}, code={1}, error={2}", command, code,
                                             answer["body"]["error"].ToString())};
  }
  // Another player may have logged in meanwhile.
  const Ref<UserService> user = UserService::Instance();
  if (call.sessionId == user->sessionId && !answer["user"].IsNothing())
    user->UpdateUser(answer["user"].Dictionary());
  co_return answer["body"];
}

namespace {

// The popup stops everything there is; one that shows already leaves this one waiting for its end.
Step EndIn(std::string message) {
  ErrorService::ShowError(ErrorCode::Default, message);
  // Never true, so whoever awaits this step gets no further and does not touch a body of the wrong
  // kind.
  co_await Until([] { return false; });
}

// The server writes an empty map as an empty list.
bool IsEmptyList(const JsonObject& answer) {
  return answer.IsCollection() && answer.Collection().Count() == 0;
}

}  // namespace

StepOf<JsonDictionary> Ask(RpcCommand command, std::string message) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  // Tested before the dictionary check, which [] would fail: a map without entries must not end in
  // the error popup.
  if (IsEmptyList(answer)) co_return JsonDictionary::Of({});
  if (!answer.IsDictionary()) co_await EndIn(std::move(message));
  co_return answer.Dictionary();
}

StepOf<JsonCollection> AskList(RpcCommand command, std::string message) {
  const JsonObject answer = co_await RpcService::Instance()->CallWait(std::move(command));
  if (!answer.IsCollection()) co_await EndIn(std::move(message));
  co_return answer.Collection();
}

}  // namespace Korvath
