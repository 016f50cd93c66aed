#pragma once
#include "core/singleton.h"

namespace Korvath {

// Registers the game with the publisher's SDK at the start, and learns whether there are offers. Each answer
// leads to the next question; nobody waits for them.
class VexoControlService : public SingletonComponent<VexoControlService> {
 public:
  void GetAdvertisingId();  // begins
  bool IsEnableOfferWall() const { return isEnableOfferWall; }

 protected:
  void OnInitialize() override;

 private:
  void OnGetAdvertisingId(const std::string& advertisingId);
  void OnWallConversion(const std::string& message);
  void OnCheckOfferWall(const std::string& message);
  void OnGetIncentiveSuccess(const std::string& message);

  bool isEnableOfferWall = false;
};

}  // namespace Korvath
