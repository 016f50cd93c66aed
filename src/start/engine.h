#pragma once
#include <memory>

#include "core/json.h"
#include "core/singleton.h"
#include "platform/log.h"

namespace Korvath {

struct ViewContext;

// Brings the client up, leads the player into the game, and takes everything down again.
class Engine : public SingletonComponent<Engine> {
 public:
  static constexpr int TargetFrameRateForSP = 30;
  static constexpr int TargetFrameRateForWebGL = 45;
  static constexpr int TargetFrameRateForTransfer = 5;

  // True until the player has tapped an error away.
  inline static bool IsFirst = true;

  // When this frame ends everything goes, and the main scene starts anew.
  static void Restart(bool cleanCache);

  // From the version check to the first screen.
  Step InnerBootstrap();
  // Whether this client may play. Where it may not, a screen has said so already.
  static StepOf<bool> GetVersion();
  // The lists of all bundles.
  static Step GetIndices();
  // The notice of a maintenance, or false; nothing when there is no usable answer.
  static StepOf<JsonObject> GetMaintenance();

  // Logs in where nobody is, and goes on to the next screen. The title hands over how to make its start
  // button work again; without a title behind it, whatever ends this early leads there.
  void StartGame(Callback<void()> reactivateStartButton = {});
  // What a session begins with: the tables and the player's settings.
  static Step AppInit();

  // Few frames are drawn while bundles arrive. Each push needs its pop.
  void PushCountTransferFPS();
  void PopCountTransferFPS();

  // Stops listening to the log.
  void Reset() { platform::log::Written().Remove(logHook); }

  void OnStarted() override;

 protected:
  void OnInitialize() override;

 private:
  Step Begin();
  static Step GetIndex();
  static Step CheckMaintenance();

  Step Login();
  Step LoginAtHostPage();
  Step ShowNextView();
  static std::shared_ptr<ViewContext> GetNextContext();

  // Whatever goes wrong unexpectedly ends like every other failure.
  static void OnError(const platform::log::Entry& entry);

  bool startsByItself = scene("startsByItself", true);
  Template<Object> developmentService =
      scene["developmentService"];  // decides how a development build starts
  Token logHook;
  Callback<void()> startGameButtonReactivateAction;
  int transferCount = 0;
  int keepFPS = TargetFrameRateForSP;
};

}  // namespace Korvath
