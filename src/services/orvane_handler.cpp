/*
 * Connects to the offer wall with the configured keys and, once that succeeds, tells it the
 * player's id. A connection made through the delayed path also asks for a commit, and a successful
 * commit is posted to the game server. Coming back from a pause connects again without asking for
 * one.
 */
#include "services/orvane_handler.h"

#include "core/config_service.h"
#include "core/path_helper.h"
#include "net/http_requester.h"
#include "platform/log.h"
#include "services/guest_service.h"
#include "services/user_service.h"

namespace Korvath {

using platform::OfferWall;
using platform::log::Info;

std::string KorvathOrvaneHandler::GetGuid() {
  // The guest id goes first; the platform id only stands in while there is none.
  const std::string& guest = GuestService::Instance()->GuestId();
  return guest.empty() ? UserService::Instance()->platformId() : guest;
}

void KorvathOrvaneHandler::DelayConnectionAndCommit() {
  StartStep(ConnectLater());
}

Step KorvathOrvaneHandler::ConnectLater() {
  Info("コネクトします！！");
  OfferWall::Instance().Suspend();
  co_await Seconds(0.5f);
  OfferWall::Instance().Resume();
  Connect({this, [this](OfferWall::Result result) { CommitCallback(result); }});
}

void KorvathOrvaneHandler::Connect(OfferWall::Answer onCommit) {
  const Configs::General& general = ConfigService::Instance().General;
  OfferWall::Instance().Connect({general.OrvaneConsumerKey, general.OrvaneSecretKey, general.OrvaneActionId},
                                {this, [this](OfferWall::Result result) { ConnectCallback(result); }},
                                std::move(onCommit));
}

void KorvathOrvaneHandler::OnPaused(bool paused) {
  if (!IsPhone()) return;
  if (paused) {
    OfferWall::Instance().CloseBanner();
    OfferWall::Instance().Suspend();
  } else {
    // Resumed before connecting, the same order that ConnectLater keeps.
    OfferWall::Instance().Resume();
    Connect();
  }
}

void KorvathOrvaneHandler::ConnectCallback(OfferWall::Result result) {
  Info("コネクトしました！！");
  // A result that tests false leaves isConnected as it was and starts no retry.
  if (!result) return;
  isConnected = result == OfferWall::kSuccess;
  if (isConnected) {
    Info("connect success!");
    OfferWall::Instance().SetPlayerId(GetGuid(), {});
  } else {
    Info("connect failed!");
    // The count is compared before it is raised: 0, 1 and 2 allow a retry, the fourth failure does
    // not. Success does not set it back, and failures after a pause count too.
    if (orvaneRetryCount++ < kMostRetries) DelayConnectionAndCommit();
  }
}

void KorvathOrvaneHandler::CommitCallback(OfferWall::Result result) {
  Info("コミットしました！！");
  if (result == OfferWall::kSuccess) StartStep(SendCommitLog());
}

Step KorvathOrvaneHandler::SendCommitLog() {
  const Configs::General& general = ConfigService::Instance().General;
  const platform::Form form =
      platform::Form().Add("guest_id", GetGuid()).Add("login_token", GuestService::Instance()->LoginToken());
  co_await HttpRequester::Send(
      HttpRequest::Post(PathHelper::Combine(general.AppUri, general.OSPlatformPath(), "orvane"), form));
}

}  // namespace Korvath
