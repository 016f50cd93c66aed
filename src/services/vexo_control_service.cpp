/*
 * Leads the SDK through a chain of questions: advertising id, wall conversion, offer wall. Each
 * question waits for a free connection, and its answer comes back as text to a mailbox under this
 * object's name, where the handler logs it and asks the next one. The last answer sets the flag
 * for offers; answers about incentives are only logged.
 */
#include "services/vexo_control_service.h"

#include "net/connection_service.h"
#include "platform/log.h"
#include "platform/outside/mailbox.h"
#include "platform/text.h"
#include "services/vexo_service.h"

namespace Korvath {

namespace {

using Dravik::Games::Vexo::VexoService;
using platform::log::Info;

constexpr const char* kAppId = "go_sunderwick";

// What the SDK asks of its servers waits for a free connection.
void Ask(const VexoControlService* service, void (VexoService::*question)(const std::string&)) {
  // The object's name goes along as the return address; it has to be the one under which
  // OnInitialize opened the mailboxes.
  ConnectionService::Instance()->SafeConnection(
      {service, [=] { (VexoService::Instance().*question)(service->object.name); }});
}

}  // namespace

void VexoControlService::OnInitialize() {
  const auto hear = [this](const char* operation, void (VexoControlService::*answer)(const std::string&)) {
    // The inner function copies the handler's pointer, because hear is long gone when a message
    // arrives.
    platform::Mailbox::Open(object.name, operation,
                            {this, [=, this](const std::string& text) { (this->*answer)(text); }});
  };
  hear("OnGetAdvertisingId", &VexoControlService::OnGetAdvertisingId);
  hear("OnWallConversion", &VexoControlService::OnWallConversion);
  hear("OnCheckOfferWall", &VexoControlService::OnCheckOfferWall);
  hear("OnGetIncentiveSuccess", &VexoControlService::OnGetIncentiveSuccess);
  for (const char* refusal : {"OnGetIncentiveNoConversion", "OnGetIncentiveError"}) {
    // The pointer is to a string literal, so it stays valid for as long as the mailbox is open.
    platform::Mailbox::Open(object.name, refusal, {this, [refusal](const std::string& message) {
                                                     Info(refusal + (":" + message));
                                                   }});
  }
}

void VexoControlService::GetAdvertisingId() {
  Ask(this, &VexoService::GetAdvertisingId);
}

void VexoControlService::OnGetAdvertisingId(const std::string& advertisingId) {
  Info("OnGetAdvertisingId:" + advertisingId);
  VexoService& sdk = VexoService::Instance();
  // App, user and mode are set before the next question goes out. The advertising id doubles as
  // the SDK's user id.
  sdk.SetAppId(kAppId);
  sdk.SetUserId(advertisingId);
  sdk.SetIsSandbox(true);
  Ask(this, &VexoService::WallConversion);
}

void VexoControlService::OnWallConversion(const std::string& message) {
  Info("OnWallConversion:" + message);
  // Asked whatever the message says; its content does not decide anything here.
  Ask(this, &VexoService::CheckOfferWall);
}

void VexoControlService::OnCheckOfferWall(const std::string& message) {
  Info("OnCheckOfferWall:" + message);
  // Each answer overwrites the flag, so a later one without success takes the offers away again.
  isEnableOfferWall = Dravik::Games::Vexo::ResponseModel(Json::Deserialize(message).Dictionary()).IsSuccess();
}

void VexoControlService::OnGetIncentiveSuccess(const std::string& message) {
  const Dravik::Games::Vexo::GetIncentiveResponseModel answer(Json::Deserialize(message).Dictionary());
  if (answer.data.empty()) Info("OnGetIncentiveSuccess: incentive does not exist");
  for (const auto& incentive : answer.data) {
    Info(platform::Format("OnGetIncentiveSuccess userId:{0} fromAppId:{1}", incentive->userId,
                          incentive->fromAppId));
  }
}

}  // namespace Korvath
