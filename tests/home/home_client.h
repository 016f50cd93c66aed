#pragma once
#include "contexts/home.h"
#include "platform/system/files.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "services/app_review_service.h"
#include "start/engine.h"
#include "support/client.h"

namespace Korvath {

// A player on the way home, with everything loaded that the loading screen loads.
class HomeClient : public Client {
 protected:
  HomeClient() {
    AppReviewService::Instance().Achivement(AppReviewType::GetCard);  // another test may have left it to do
    LogIn();
    LoadBundles({"Lwf", "CharactersFull/10125002"});
    const StepHandle init = Start(Engine::AppInit());
    WaitUntil([&] { return !init.IsRunning(); });
  }

  void GoHome() {
    Open(std::make_shared<HomeViewContext>());
    Wait(1);  // for the menu to come in
  }

  // The sample answer with other members in its body, or in the player's status.
  void Answer(const std::string& command, const char* body) {
    server.SetAnswer(command, JsonDictionary::Of({{"body", Json::Deserialize(body)}}));
  }
  void SetStatus(const char* members) {
    for (const auto& [name, value] : Json::Deserialize(members).Dictionary()) {
      user["status"].Dictionary().Set(name, value);
    }
    server.SetAnswer("user", user);
  }

  // How often a command has been sent, and with what the last time.
  int Calls(std::string_view command) const {
    return static_cast<int>(std::ranges::count_if(
        server.calls, [&](const std::string& call) { return call.starts_with(command); }));
  }
  bool IsReady(std::string_view button) const { return Get<ui::Button>(button)->Reacts(); }

  const JsonObject user = Json::Deserialize(*platform::files::Read(SANDBOX_ANSWERS "/user.json"));
};

}  // namespace Korvath
