#pragma once
#include <map>
#include <string>

#include "platform/outside/stand_in.h"
#include "platform/replaceable.h"

namespace platform {

// The publisher's advertising and offers. Its answers arrive as messages with a text: the advertising id as
// it is, all others as JSON.
class PublisherSdk : public Replaceable<PublisherSdk> {
 public:
  struct Addressee {
    std::string object, operation;
  };

  virtual void SetAppId(const std::string& appId) = 0;
  virtual void SetIsSandbox(bool isSandbox) = 0;
  virtual void SetIsAdult(bool isAdult) = 0;
  virtual void SetEnvironment(const std::string& environment) = 0;
  virtual void GetAdvertisingId(const Addressee& answer) = 0;
  virtual void WallConversion(const std::string& userId, const Addressee& answer) = 0;
  virtual void CheckOfferWall(const std::string& userId, const Addressee& answer) = 0;
  virtual void GetIncentive(const std::string& consumerKey, const std::string& consumerSecret,
                            const std::string& userId, const Addressee& success,
                            const Addressee& noConversion, const Addressee& error) = 0;
  virtual void OpenOfferWallAsFullScreen(const std::string& userId) = 0;
  virtual void OpenOfferWallAsDialog(const std::string& userId) = 0;
  virtual void GetBannerInfo(const std::string& userId, const Addressee& answer) = 0;
  virtual void OpenBanner(const std::string& clickUrl, const std::string& redirectUrl) = 0;

  static std::unique_ptr<PublisherSdk> MakeUsual();
};

// A device without the SDK says so to every question.
class PublisherSdkStandIn : public PublisherSdk, public StandIn {
 public:
  static constexpr const char* kNotSupported =
      R"({"result":"NG","error":{"error_code":"999999","error_message":"This runtime is not supported"}})";

  // What it answers from now on, by the name of the call.
  std::map<std::string, std::string> answers = {{"GetAdvertisingId", ""},
                                                {"WallConversion", kNotSupported},
                                                {"CheckOfferWall", kNotSupported},
                                                {"GetIncentive", kNotSupported},
                                                {"GetBannerInfo", kNotSupported}};

  void SetAppId(const std::string& appId) override { Record("SetAppId", appId); }
  void SetIsSandbox(bool isSandbox) override { Record("SetIsSandbox", isSandbox); }
  void SetIsAdult(bool isAdult) override { Record("SetIsAdult", isAdult); }
  void SetEnvironment(const std::string& environment) override { Record("SetEnvironment", environment); }
  void GetAdvertisingId(const Addressee& answer) override;
  void WallConversion(const std::string& userId, const Addressee& answer) override;
  void CheckOfferWall(const std::string& userId, const Addressee& answer) override;
  void GetIncentive(const std::string& consumerKey, const std::string& consumerSecret,
                    const std::string& userId, const Addressee& success, const Addressee& noConversion,
                    const Addressee& error) override;
  void OpenOfferWallAsFullScreen(const std::string& userId) override {
    Record("OpenOfferWallAsFullScreen", userId);
  }
  void OpenOfferWallAsDialog(const std::string& userId) override { Record("OpenOfferWallAsDialog", userId); }
  void GetBannerInfo(const std::string& userId, const Addressee& answer) override;
  void OpenBanner(const std::string& clickUrl, const std::string& redirectUrl) override {
    Record("OpenBanner", clickUrl, redirectUrl);
  }
};

}  // namespace platform
