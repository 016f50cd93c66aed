#include "platform/outside/publisher_sdk.h"

#include "platform/outside/mailbox.h"

namespace platform {

void PublisherSdkStandIn::GetAdvertisingId(const Addressee& answer) {
  Record("GetAdvertisingId");
  Mailbox::Send(answer.object, answer.operation, answers["GetAdvertisingId"]);
}

void PublisherSdkStandIn::WallConversion(const std::string& userId, const Addressee& answer) {
  Record("WallConversion", userId);
  Mailbox::Send(answer.object, answer.operation, answers["WallConversion"]);
}

void PublisherSdkStandIn::CheckOfferWall(const std::string& userId, const Addressee& answer) {
  Record("CheckOfferWall", userId);
  Mailbox::Send(answer.object, answer.operation, answers["CheckOfferWall"]);
}

void PublisherSdkStandIn::GetIncentive(const std::string& consumerKey, const std::string&,
                                       const std::string& userId, const Addressee&, const Addressee&,
                                       const Addressee& error) {
  Record("GetIncentive", consumerKey, userId);
  Mailbox::Send(error.object, error.operation, answers["GetIncentive"]);
}

void PublisherSdkStandIn::GetBannerInfo(const std::string& userId, const Addressee& answer) {
  Record("GetBannerInfo", userId);
  Mailbox::Send(answer.object, answer.operation, answers["GetBannerInfo"]);
}

std::unique_ptr<PublisherSdk> PublisherSdk::MakeUsual() {
  return std::make_unique<PublisherSdkStandIn>();
}

}  // namespace platform
