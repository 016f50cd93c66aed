#include "platform/outside/publisher_sdk.h"

#include "platform/outside/mailbox.h"

namespace platform {

void PublisherSdk::GetAdvertisingId(const Addressee& answer) {
  Record("GetAdvertisingId");
  Mailbox::Send(answer.object, answer.operation, answers["GetAdvertisingId"]);
}

void PublisherSdk::WallConversion(const std::string& userId, const Addressee& answer) {
  Record("WallConversion", userId);
  Mailbox::Send(answer.object, answer.operation, answers["WallConversion"]);
}

void PublisherSdk::CheckOfferWall(const std::string& userId, const Addressee& answer) {
  Record("CheckOfferWall", userId);
  Mailbox::Send(answer.object, answer.operation, answers["CheckOfferWall"]);
}

void PublisherSdk::GetIncentive(const std::string& consumerKey, const std::string&, const std::string& userId,
                                const Addressee&, const Addressee&, const Addressee& error) {
  Record("GetIncentive", consumerKey, userId);
  Mailbox::Send(error.object, error.operation, answers["GetIncentive"]);
}

void PublisherSdk::GetBannerInfo(const std::string& userId, const Addressee& answer) {
  Record("GetBannerInfo", userId);
  Mailbox::Send(answer.object, answer.operation, answers["GetBannerInfo"]);
}

}  // namespace platform
