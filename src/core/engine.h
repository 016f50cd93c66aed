#pragma once
#include "core/singleton.h"
#include "platform/log.h"

namespace Korvath {

// Brings the client up, and takes it down again.
class Engine : public SingletonComponent<Engine> {
 public:
  static constexpr int TargetFrameRateForTransfer = 5;

  // True until the player has tapped an error away.
  inline static bool IsFirst = true;

  // When this frame ends everything goes, and the main scene starts anew.
  static void Restart(bool cleanCache);

  // Few frames are drawn while bundles arrive. Each push needs its pop.
  void PushCountTransferFPS();
  void PopCountTransferFPS();

  // Stops listening to the log.
  void Reset() { platform::log::Written().Remove(logHook); }

 protected:
  void OnInitialize() override;

 private:
  // Whatever goes wrong unexpectedly ends like every other failure.
  static void OnError(const platform::log::Entry& entry);

  Token logHook;
  int transferCount = 0;
  int keepFPS = 30;
};

}  // namespace Korvath
