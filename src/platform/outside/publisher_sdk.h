#pragma once
#include <map>
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The publisher's advertising and offers. Its answers arrive as messages with a text: the advertising id as
// it is, all others as JSON. A device without the SDK says so to every question.
class PublisherSdk : public Replaceable<PublisherSdk>, public StandIn {
 public:
  struct Addressee {
    std::string object, operation;
  };

  static constexpr const char* kNotSupported =
      R"({"result":"NG","error":{"error_code":"999999","error_message":"This runtime is not supported"}})";

  // What it answers from now on, by the name of the call.
  std::map<std::string, std::string> answers = {{"GetAdvertisingId", ""},
                                                {"WallConversion", kNotSupported},
                                                {"CheckOfferWall", kNotSupported},
                                                {"GetIncentive", kNotSupported},
                                                {"GetBannerInfo", kNotSupported}};

  void SetAppId(const std::string& appId) { Record("SetAppId", appId); }
  void SetIsSandbox(bool isSandbox) { Record("SetIsSandbox", isSandbox); }
  void SetIsAdult(bool isAdult) { Record("SetIsAdult", isAdult); }
  void SetEnvironment(const std::string& environment) { Record("SetEnvironment", environment); }
  void GetAdvertisingId(const Addressee& answer);
  void WallConversion(const std::string& userId, const Addressee& answer);
  void CheckOfferWall(const std::string& userId, const Addressee& answer);
  void GetIncentive(const std::string& consumerKey, const std::string& consumerSecret,
                    const std::string& userId, const Addressee& success, const Addressee& noConversion,
                    const Addressee& error);
  void OpenOfferWallAsFullScreen(const std::string& userId) { Record("OpenOfferWallAsFullScreen", userId); }
  void OpenOfferWallAsDialog(const std::string& userId) { Record("OpenOfferWallAsDialog", userId); }
  void GetBannerInfo(const std::string& userId, const Addressee& answer);
  void OpenBanner(const std::string& clickUrl, const std::string& redirectUrl) {
    Record("OpenBanner", clickUrl, redirectUrl);
  }
};

}  // namespace platform
