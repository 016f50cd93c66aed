/*
 * Keeps the signed-in player's ids and records, and lets observers listen for changes. Login
 * stores the ids, UpdateUser turns a user dictionary into records and then calls
 * OnGlobalUserUpdated, and Logout clears the ids, the status and the resources. An observer holds
 * one listener at a time, through its token.
 */
#include "records/user_service.h"

#include "core/config_service.h"
#include "core/save_data_service.h"

namespace Korvath {

namespace {

// What comes as no object changes nothing.
template <class T>
void Take(Shared<T>& record, const JsonObject& block) {
  if (!block.IsDictionary()) return;
  // An existing record is updated in place, so whoever shares it sees the new values. After Logout
  // there is none, and a new one is made.
  if (record) {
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
  StopSteps();
  Login({}, {});
  status = nullptr;
  resource = nullptr;
  // The next account must not inherit this one's choices.
  SaveDataService::Instance()->Reset();
  SaveDataService::Instance()->Load();
}

std::string UserService::platformId() const {
  return ConfigService::Instance().General.IsDebugLogin ? debugDravikPlatformId : std::string();
}

void UserService::UpdateUser(const JsonDictionary& user) {
  Take(status, user.At("status"));
  Take(resource, user.At("resources"));
  const JsonDictionary services = user.At("external_service_status").Dictionary();
  // Unlike the two records above, this one is built anew each time, so without its block the flag
  // falls back to its default.
  externalServiceStatus = New<Models::ExternalServiceStatus>(services);
  OnGlobalUserUpdated();
}

void UserServiceObserver::SetListener(UserService::OnUpdateUserDelegate listener) {
  RemoveListener();
  onUpdateUserDelegate = UserService::Instance()->onUpdateUserDelegate.Add(std::move(listener));
}

void UserServiceObserver::RemoveListener() {
  // The service may already be gone when an observer lets go, so it is asked for only while it is
  // valid.
  if (UserService::Valid()) UserService::Instance()->onUpdateUserDelegate.Remove(onUpdateUserDelegate);
  onUpdateUserDelegate = Token();
}

}  // namespace Korvath
