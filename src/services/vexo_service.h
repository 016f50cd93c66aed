#pragma once
#include "core/model.h"
#include "core/singleton.h"
#include "platform/outside/publisher_sdk.h"

namespace Dravik::Games::Vexo {

// What the publisher's SDK answers. Members that are not there read as empty.
struct ResponseModel : Korvath::Model {
  using Model::Model;
  std::string result = in.Conv<std::string>("result");
  bool IsSuccess() const { return result == "ok" || result == "OK" || result == "Ok" || result == "oK"; }
};

struct GetIncentiveResponseModel : ResponseModel {
  struct IncentiveModel : Model {
    using Model::Model;
    std::string userId = in.Conv<std::string>("userId");
    std::string fromAppId = in.Conv<std::string>("fromAppId");
  };

  using ResponseModel::ResponseModel;
  Korvath::List<IncentiveModel> data = in.Recs<IncentiveModel>("data");
};

struct BannerInfoModel : ResponseModel {
  using ResponseModel::ResponseModel;
  std::string banner_url = in.Conv<std::string>("banner_url");
  std::string click_api_url = in.Conv<std::string>("click_api_url");
  std::string redirect_url = in.Conv<std::string>("redirect_url");
  int banner_show_time = in.Conv<int>("banner_show_time");  // seconds
};

// Speaks with the publisher's SDK and remembers for whom. Answers come as messages to the named object: to
// its operation "On" and the name of what was asked, if nothing else is said.
class VexoService : public Korvath::Singleton<VexoService> {
 public:
  void SetAppId(const std::string& appId) { Sdk().SetAppId(appId); }
  void SetConsumer(std::string key, std::string secret) {
    consumerKey = std::move(key);
    consumerSecret = std::move(secret);
  }
  void SetUserId(std::string id) { userId = std::move(id); }
  void SetIsSandbox(bool isSandbox) { Sdk().SetIsSandbox(isSandbox); }
  void SetIsAdult(bool isAdult) { Sdk().SetIsAdult(isAdult); }
  void SetEnvironment(const std::string& env) { Sdk().SetEnvironment(env); }

  void GetAdvertisingId(const std::string& object) { Sdk().GetAdvertisingId({object, "OnGetAdvertisingId"}); }
  void WallConversion(const std::string& object) {
    Sdk().WallConversion(userId, {object, "OnWallConversion"});
  }
  void CheckOfferWall(const std::string& object) {
    Sdk().CheckOfferWall(userId, {object, "OnCheckOfferWall"});
  }
  // Answers to "OnGetIncentiveSuccess", "OnGetIncentiveNoConversion" or "OnGetIncentiveError".
  void GetIncentive(const std::string& object) {
    Sdk().GetIncentive(consumerKey, consumerSecret, userId, {object, "OnGetIncentiveSuccess"},
                       {object, "OnGetIncentiveNoConversion"}, {object, "OnGetIncentiveError"});
  }
  void OpenOfferWallScreen() { Sdk().OpenOfferWallAsFullScreen(userId); }
  void OpenOfferWallDialog() { Sdk().OpenOfferWallAsDialog(userId); }
  void GetBannerInfo(const std::string& object, const std::string& operation) {
    Sdk().GetBannerInfo(userId, {object, operation});
  }
  void OnClickBanner(const BannerInfoModel& banner) {
    Sdk().OpenBanner(banner.click_api_url, banner.redirect_url);
  }

 private:
  static platform::PublisherSdk& Sdk() { return platform::PublisherSdk::Instance(); }

  std::string userId, consumerKey, consumerSecret;
};

}  // namespace Dravik::Games::Vexo
