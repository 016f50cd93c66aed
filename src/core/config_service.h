#pragma once
#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "core/json.h"

namespace Korvath::Types {

enum class ServicePlatform : int { DRAVIK = 0, APPSTORE = 1, GOOGLEPLAY = 2 };

}  // namespace Korvath::Types

namespace Korvath::Configs {

// One server that the development tools offer.
struct UriSet {
  std::string Name;
  std::string LoginUri;
  bool IsDevelopment = false;
  bool IsDebugLogin = false;
};

// Where the servers are, which client this is, and what it may do. One line declares a setting and reads it
// from the shipped file.
class General {
 public:
  explicit General(const JsonDictionary& asset) : in(asset) {}

  static constexpr std::int64_t kIPhone = 8, kAndroid = 11, kBrowser = 17;

 private:
  JsonDictionary in;  // stands first: the lines below read from it
  std::string Text(std::string_view key, std::string_view otherwise = {}) const;
  bool Flag(std::string_view key, bool otherwise = false) const;
  std::int64_t Number(std::string_view key, std::int64_t otherwise) const;
  std::vector<UriSet> Servers() const;

 public:
  std::string InitializeUri = Text("InitializeUri");
  std::string LoginUri = Text("LoginUri");
  // The version check fills these four.
  std::string AppUri = Text("AppUri");
  std::string AssetUri = Text("AssetUri");
  std::string ImgUri = Text("ImgUri");
  std::string TemporaryUri = Text("TemporaryUri");
  std::vector<UriSet> UriSets = Servers();

  std::string ClientVersion = Text("ClientVersion");
  std::string IOSClientVersion = Text("IOSClientVersion", "1.0.9");
  std::string IOSClientVersionCode = Text("IOSClientVersionCode");
  std::string AndroidClientVersion = Text("AndroidClientVersion", "1.1.14");
  std::string AndroidClientVersionCode = Text("AndroidClientVersionCode");
  std::string ENVIROMENT_KEY = Text("ENVIROMENT_KEY");

  bool IsDevelopment = Flag("IsDevelopment");
  bool IsDebugLogin = Flag("IsDebugLogin");
  bool LayoutTest = Flag("LayoutTest");
  bool OUTPUT_NETWORK_RESPONSE = Flag("OUTPUT_NETWORK_RESPONSE");
  bool NoEncryptionNetworkResponse = Flag("NoEncryptionNetworkResponse");
  bool GuestEnable = Flag("GuestEnable");

  std::string GooglePlayReviewUrl = Text("GooglePlayReviewUrl");
  std::string AppStoreReviewUrl = Text("AppStoreReviewUrl");
  std::string ContactUrl = Text("ContactUrl");  // of support; the restore code follows it
  std::string GiftSiteUrl = Text("GiftSiteUrl");
  std::string ZuviUrl = Text("ZuviUrl");
  std::string LineUrl = Text("LineUrl");
  std::string TwitterUrl = Text("TwitterUrl");

  // Secrets, never shown and never logged: 32 and 16 characters.
  std::string ENCRYPT_KEY = Text("ENCRYPT_KEY");
  std::string ENCRYPT_IV = Text("ENCRYPT_IV");
  // Those that the asset server's index files are written with.
  std::string AssetIndexKey = Text("AssetIndexKey");
  std::string AssetIndexIv = Text("AssetIndexIv");
  // What the attribution service calls the events of KPIService, in their order.
  std::array<std::string, 4> KpiEventTokens = {
      Text("KpiTestToken", "q3vxmd"), Text("KpiPayMonayToken", "h7tzpa"),
      Text("KpiBuySuccessToken", "w2cnle"), Text("KpiBuyInvalidToken", "y8bkfo")};
  // This client at the offer wall.
  std::string OrvaneConsumerKey = Text("OrvaneConsumerKey");
  std::string OrvaneSecretKey = Text("OrvaneSecretKey");
  std::string OrvaneActionId = Text("OrvaneActionId");
  std::string DEBUG_LOGIN_PATH = Text("DEBUG_LOGIN_PATH", "/login/debug_login/");

  // Which build this is. A desktop runs as the Android one; tests switch it.
  std::int64_t OSPlatform = Number("OSPlatform", kAndroid);

  std::string Version() const;
  std::string VersionCode() const;
  std::string OSPlatformPath() const;  // of server addresses; empty in the browser build
  std::string ApiPath() const { return "/raw"; }
  Types::ServicePlatform SERVICE_PLATFORM() const { return Types::ServicePlatform::DRAVIK; }
  bool IsSP() const { return OSPlatform == kIPhone || OSPlatform == kAndroid; }
  bool IsAndroid() const { return true; }
  bool IsIOS() const { return false; }
  std::string AppReviewUrl() const;
};

}  // namespace Korvath::Configs

namespace Korvath {

// The shipped configuration, read once per process. What a run fills in stays in its copy.
class ConfigService {
 public:
  static ConfigService& Instance();

  Configs::General General;
  std::string GeneralName = "General";  // names the file of the guest's credentials

  // Empty texts change nothing; then an address that is still empty is the application's.
  void SetupUri(const std::string& appUri, const std::string& assetUri, const std::string& imgUri,
                const std::string& temporaryUri);

  // Reads a configuration in place of the shipped one: for tests, and for tools that switch servers.
  static void Load(const JsonDictionary& asset);

 private:
  explicit ConfigService(const JsonDictionary& asset) : General(asset) {}
  static std::unique_ptr<ConfigService> instance;
};

// The smartphone build, which differs from the browser build all over the game.
inline bool IsPhone() {
  return ConfigService::Instance().General.IsSP();
}

}  // namespace Korvath
