#pragma once
#include "core/singleton.h"
#include "records/user_resource.h"
#include "records/user_status.h"

namespace Korvath {

// Who is logged in, and the player's state as the last answer left it.
class UserService : public SingletonComponent<UserService> {
 public:
  using OnUpdateUserDelegate = Callback<void()>;

  void Login(std::string user, std::string session);
  void Logout();  // the settings go with the player
  bool isLoggedin() const { return !userId.empty() && !sessionId.empty(); }

  // Logs in under a name alone, where the server allows it. Whoever waits for it goes on when that succeeds.
  StepHandle DebugLogin(std::string dravikPlatformId);
  std::string platformId() const;  // of the development login alone
  i32 loginStatusCode = 0;         // how it ended

  // Takes over the "user" block of an answer, and then tells the listeners.
  void UpdateUser(const JsonDictionary& user);
  void OnGlobalUserUpdated() { onUpdateUserDelegate(); }

  // What the player wants to hear in a place, by its "disp_id", or else what is usual there.
  std::string MusicIn(i32 place, std::string usual) const;

  std::string userId;
  std::string sessionId;
  // Nothing before the first answer, from then on the same records until the logout.
  Shared<Models::UserStatus> status;
  Shared<Models::UserResource> resource;
  Shared<Models::ExternalServiceStatus> externalServiceStatus;  // a new one with each answer
  Event<> onUpdateUserDelegate;

 private:
  Step RequestDebugLogin();

  std::string debugDravikPlatformId;
};

// Listens to the service on behalf of the part of a screen that it stands on.
class UserServiceObserver : public Component {
 public:
  void SetListener(UserService::OnUpdateUserDelegate listener);
  void RemoveListener();
  void OnDestroyed() override { RemoveListener(); }

 private:
  Token onUpdateUserDelegate;
};

}  // namespace Korvath
