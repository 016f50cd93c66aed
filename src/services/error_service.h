#pragma once
#include <source_location>

#include "core/singleton.h"

namespace Korvath {

// The client's own codes; the game server's statuses stand beside them.
namespace ErrorCode {
inline constexpr std::int32_t Warning = 0, Default = -1, FailedVersion = -1001, FailedLoadAssetBundle = -1002,
                              FailedLogin = -1003, TimeOut = -1004;
}

// Where every failure ends that nobody could handle: it is reported, everything stops, and a popup leads back
// to the start.
class ErrorService : public SingletonComponent<ErrorService> {
 public:
  static std::string GetErrorMessage(std::int32_t code);

  // The player reads the fixed message of the code; in a development build the detail.
  static void ShowError(std::int32_t code, const std::string& detail);
  static void ShowError(std::int32_t code, std::source_location site = std::source_location::current());
  // From the first error to the restart. Later ones are only reported.
  static bool IsShowingError() { return isShowingError; }

  // Says nothing to the player. The same text twice in a row is one report.
  static void SendReport(std::int32_t code, const std::string& report);
  static void SendReport(std::int32_t code) { SendReport(code, GetErrorMessage(code)); }
  static const std::string& LastReport() { return prevReport; }  // empty without one
  // Uploads what earlier failures have left on the device.
  static void SendLogReport(const std::string& guestId, const std::string& loginToken);

 protected:
  void OnInitialize() override { isShowingError = false; }

 private:
  static void Show(std::int32_t code, const std::string& message, const std::string& report);

  inline static bool isShowingError = false;
  inline static std::string prevReport;
};

}  // namespace Korvath
