/*
 * Holds the ids of the session and the player's records, and tells listeners when an answer has
 * changed them. Login only sets the two ids; the records come with UpdateUser, which merges each
 * answer into what is there. The development login asks the server for the ids and ends in Login
 * or, if refused, in Logout, which clears ids, status, resource and settings together.
 */
#include "services/user_service.h"

#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "net/rpc_caller.h"
#include "platform/log.h"
#include "platform/text.h"
#include "services/error_service.h"
#include "services/save_data_service.h"
#include "stage/modal_service.h"

namespace Korvath {

namespace {

// What comes as no object changes nothing.
template <class T>
void Take(Shared<T>& record, const JsonObject& block) {
  if (!block.IsDictionary()) return;
  if (record) {
    // Updated in place, so whoever shares the record sees the new values; a new one is made only
    // when there is none, as after a logout.
    record->Update(block.Dictionary());
  } else {
    record = New<T>(block.Dictionary());
  }
}

}  // namespace

void UserService::Login(std::string user, std::string session) {
  userId = std::move(user);
  sessionId = std::move(session);
}

void UserService::Logout() {
  // Comes first, so that a login still under way cannot write its ids back after they are cleared.
  StopSteps();
  Login({}, {});
  status = nullptr;
  resource = nullptr;
  // The next account must not inherit this one's choices.
  SaveDataService::Instance()->Reset();
  // Has to follow the reset, which would otherwise wipe what the device has kept.
  SaveDataService::Instance()->Load();
}

StepHandle UserService::DebugLogin(std::string dravikPlatformId) {
  if (dravikPlatformId.empty()) throw std::invalid_argument("the development login needs a platform id");
  debugDravikPlatformId = std::move(dravikPlatformId);
  return StartStep(RequestDebugLogin());
}

Step UserService::RequestDebugLogin() {
  const LoadingCover cover;
  const Configs::General& general = ConfigService::Instance().General;
  // Encoded so that a slash or a question mark in the id cannot change the path.
  const std::string path = general.DEBUG_LOGIN_PATH + platform::EncodePathSegment(debugDravikPlatformId);
  const HttpResponse response =
      co_await HttpRequester::Send(HttpRequest::Get(PathHelper::Combine(general.AppUri, path)));
  // Set before the answer is looked at: a failed request, or an answer without a status code, then
  // counts as an error.
  loginStatusCode = RpcStatusCode::ERROR;
  if (!response.success) {
    ErrorService::ShowError(ErrorCode::FailedLogin, response.error);
    Logout();
    co_return;
  }
  const JsonObject answer = Json::Deserialize(response.text);
  if (answer.IsNothing()) throw std::runtime_error("the development login was answered with no JSON");
  if (!answer["status_code"].IsNothing()) loginStatusCode = answer["status_code"].As<i32>();
  platform::log::Info(platform::Format("development login: {0}", loginStatusCode));
  if (loginStatusCode == RpcStatusCode::OK) {
    const JsonDictionary ids = answer.Dictionary();
    Login(ids.At("user_id").ToString(), ids.At("session_id").ToString());
  } else {
    Logout();
  }
}

std::string UserService::platformId() const {
  return ConfigService::Instance().General.IsDebugLogin ? debugDravikPlatformId : std::string();
}

void UserService::UpdateUser(const JsonDictionary& user) {
  Take(status, user.At("status"));
  Take(resource, user.At("resources"));
  const JsonDictionary services = user.At("external_service_status").Dictionary();
  externalServiceStatus = New<Models::ExternalServiceStatus>(services);
  // Last, so that listeners find all three records from the same answer.
  OnGlobalUserUpdated();
}

std::string UserService::MusicIn(i32 place, std::string usual) const {
  if (!status) return usual;
  const auto& players = status->bgmPlayerStatusList;
  const auto own = std::ranges::find_if(players, [&](const auto& player) { return player->dispId == place; });
  return own == players.end() ? usual : (*own)->bgmFileName;
}

void UserServiceObserver::SetListener(UserService::OnUpdateUserDelegate listener) {
  // The old listener goes first; once its token is overwritten it could no longer be removed.
  RemoveListener();
  onUpdateUserDelegate = UserService::Instance()->onUpdateUserDelegate.Add(std::move(listener));
}

void UserServiceObserver::RemoveListener() {
  // When the game closes, the service may be gone before its observers.
  if (UserService::Valid()) UserService::Instance()->onUpdateUserDelegate.Remove(onUpdateUserDelegate);
  onUpdateUserDelegate = Token();
}

}  // namespace Korvath
