/*
 * Loads ConfigService from made-up settings and checks what General makes of them: the values that
 * depend on the platform, and the addresses that SetupUri fills in. Load comes first in each test,
 * as the instance is shared and would otherwise hold the settings of the test before.
 */
#include "core/config_service.h"

#include <gtest/gtest.h>

namespace Korvath {
namespace {

TEST(ConfigService, SettingsDecideWhichBuildThisIs) {
  struct Case {
    int platform;
    bool isSP;
    const char *version, *path, *review;
  };
  // "1.0.9" is in none of the settings below, so on platform 8 the version does not come from
  // them. Platform 11 takes AndroidClientVersion and platform 17 takes ClientVersion.
  for (const Case& build : {Case{8, true, "1.0.9", "iphone", "store"},
                            Case{11, true, "2.0", "android", "play"}, Case{17, false, "web", "", ""}}) {
    ConfigService::Load(JsonDictionary::Of({{"OSPlatform", build.platform},
                                            {"ClientVersion", "web"},
                                            {"AndroidClientVersion", "2.0"},
                                            {"AppStoreReviewUrl", "store"},
                                            {"GooglePlayReviewUrl", "play"},
                                            {"NoEncryptionNetworkResponse", true}}));
    const Configs::General& general = ConfigService::Instance().General;
    EXPECT_EQ(general.IsSP(), build.isSP);
    EXPECT_EQ(general.Version(), build.version);
    EXPECT_EQ(general.OSPlatformPath(), build.path);
    EXPECT_EQ(general.AppReviewUrl(), build.review);
  }
}

TEST(ConfigService, AddressesThatAreStillEmptyFollowTheApplications) {
  ConfigService::Load(JsonDictionary::Of({{"ImgUri", "http://img"}, {"NoEncryptionNetworkResponse", true}}));
  ConfigService& service = ConfigService::Instance();
  service.SetupUri("http://app", "", "", "http://temporary");
  EXPECT_EQ(service.General.AssetUri, "http://app");
  // Was loaded with a value, so the address of the application does not replace it.
  EXPECT_EQ(service.General.ImgUri, "http://img");
  EXPECT_EQ(service.General.TemporaryUri, "http://temporary");
  // Empty arguments leave the addresses that are already set as they are.
  service.SetupUri("", "", "", "");
  EXPECT_EQ(service.General.AppUri, "http://app");
}

}  // namespace
}  // namespace Korvath
