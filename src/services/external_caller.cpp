/*
 * Listens for what the surrounding web page sends back and turns it into events, saved settings or
 * the kept scheme id. The listeners are opened when the component is initialised.
 */
#include "services/external_caller.h"

#include "platform/outside/mailbox.h"
#include "services/save_data_service.h"

namespace Korvath {

void ExternalCaller::OnInitialize() {
  const auto hear = [this](const char* operation, auto function) {
    platform::Mailbox::Open("ExternalCaller", operation, {this, function});
  };
  hear("LoginResult", [this](const std::string& json) { LoginEvent(Json::Deserialize(json)); });
  hear("PaymentResult", [this](const std::string& json) { PaymentEvent(Json::Deserialize(json)); });
  hear("OnPlayedOpeningMovie", [this](const std::string&) { EndMovieEvent(); });
  hear("OnGetVolume", OnGetVolume);
  hear("CallZuvi", [this](const std::string& id) { schemeId = id; });
}

void ExternalCaller::OnGetVolume(const std::string& json) {
  const JsonDictionary volumes = Json::Deserialize(json).Dictionary();
  for (const std::string_view key : {SaveDataKeys::EnableSound, SaveDataKeys::BgmVolume,
                                     SaveDataKeys::SeVolume, SaveDataKeys::VoiceVolume}) {
    // A key that the page leaves out keeps its saved value, so an answer with one volume changes
    // just that one.
    if (const JsonObject* volume = volumes.Find(key)) SaveDataService::Instance()->SetValue(key, *volume);
  }
}

}  // namespace Korvath
