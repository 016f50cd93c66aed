/*
 * Reads settings from a JSON dictionary, with a fallback for an absent key, and keeps one
 * configuration for the process. Instance() loads the shipped file at first use, while Load()
 * creates that object or refills it. SetupUri() changes the addresses in memory, so a later Load()
 * drops them.
 */
#include "core/config_service.h"

#include "platform/log.h"
#include "platform/system/content.h"

namespace Korvath {

namespace Configs {

// The fallback stands in for an absent key alone. A key that is present with null gives an empty
// text, not the fallback.
std::string General::Text(std::string_view key, std::string_view otherwise) const {
  const JsonObject* setting = in.Find(key);
  return setting ? setting->ToString() : std::string(otherwise);
}

bool General::Flag(std::string_view key, bool otherwise) const {
  const JsonObject* setting = in.Find(key);
  return setting ? setting->As<bool>() : otherwise;
}

std::int64_t General::Number(std::string_view key, std::int64_t otherwise) const {
  const JsonObject* setting = in.Find(key);
  return setting ? setting->As<std::int64_t>() : otherwise;
}

std::vector<UriSet> General::Servers() const {
  std::vector<UriSet> servers;
  // Without a list under this key the collection is empty, and so is the result.
  for (const JsonObject& server : in.GetObject("UriSets").Collection()) {
    servers.push_back({server["Name"].ToString(), server["LoginUri"].ToString(),
                       server["IsDevelopment"].As<bool>(), server["IsDebugLogin"].As<bool>()});
  }
  return servers;
}

std::string General::Version() const {
  return OSPlatform == kIPhone    ? IOSClientVersion
         : OSPlatform == kAndroid ? AndroidClientVersion
                                  : ClientVersion;
}

std::string General::VersionCode() const {
  return OSPlatform == kIPhone    ? IOSClientVersionCode
         : OSPlatform == kAndroid ? AndroidClientVersionCode
                                  : "";
}

std::string General::OSPlatformPath() const {
  return OSPlatform == kIPhone ? "iphone" : OSPlatform == kAndroid ? "android" : "";
}

std::string General::AppReviewUrl() const {
  return OSPlatform == kIPhone ? AppStoreReviewUrl : OSPlatform == kAndroid ? GooglePlayReviewUrl : "";
}

}  // namespace Configs

std::unique_ptr<ConfigService> ConfigService::instance;

ConfigService& ConfigService::Instance() {
  if (!instance) {
    const std::optional<std::string> shipped = platform::Content::Read("ConfigService.json");
    if (!shipped) platform::log::Warning("there is no ConfigService.json; everything has its default");
    // Whatever does not parse to a map becomes an empty dictionary here, so a broken file also
    // leaves the defaults.
    Load(Json::Deserialize(shipped.value_or("")).Dictionary());
  }
  return *instance;
}

void ConfigService::Load(const JsonDictionary& asset) {
  if (instance) {
    instance->General = Configs::General(asset);  // callers may hold the service
  } else {
    instance.reset(new ConfigService(asset));
  }
  const Configs::General& general = instance->General;
  // The lengths matter where responses are encrypted. A mismatch is logged, and the configuration
  // stays loaded.
  if (!general.NoEncryptionNetworkResponse &&
      (general.ENCRYPT_KEY.size() != 32 || general.ENCRYPT_IV.size() != 16)) {
    platform::log::Error("ConfigService.json: ENCRYPT_KEY needs 32 characters and ENCRYPT_IV 16");
  }
}

void ConfigService::SetupUri(const std::string& appUri, const std::string& assetUri,
                             const std::string& imgUri, const std::string& temporaryUri) {
  if (!appUri.empty()) General.AppUri = appUri;
  if (!assetUri.empty()) General.AssetUri = assetUri;
  if (!imgUri.empty()) General.ImgUri = imgUri;
  if (!temporaryUri.empty()) General.TemporaryUri = temporaryUri;
  // Runs after the assignments, so that a new AppUri fills the gaps. With AppUri "A" and ImgUri
  // empty, ImgUri becomes "A"; an address that was set earlier stays.
  for (std::string* uri : {&General.AssetUri, &General.ImgUri, &General.TemporaryUri}) {
    if (uri->empty()) *uri = General.AppUri;
  }
}

}  // namespace Korvath
