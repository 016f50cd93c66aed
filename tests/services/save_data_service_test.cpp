#include "services/save_data_service.h"

#include <gmock/gmock.h>

#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/system/audio.h"
#include "platform/system/files.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

namespace Keys = SaveDataKeys;

class SaveDataServiceTest : public Client {
 protected:
  static SaveDataService& Store() { return *SaveDataService::Instance(); }
  // What arrived at the server last.
  JsonDictionary Sent() {
    const std::string& call = server.calls.back();
    return Json::Deserialize(Json::Deserialize(call.substr(call.find('[')))[std::size_t{0}].ToString())
        .Dictionary();
  }
};

TEST_F(SaveDataServiceTest, BeginsWithWhatANewPlayerHas) {
  EXPECT_EQ(Store().GetValue(Keys::BgmVolume).As<float>(), 0.5f);
  EXPECT_EQ(Store().GetValue(Keys::EnableSound).As<int>(), 1);
  EXPECT_EQ(Store().GetValue(Keys::SelectKeyQuestPart).ToString(), "");
  EXPECT_EQ(Store().GetValue(Keys::SelectFilterSortCardSale).As<int>(), 300);
  EXPECT_FALSE(Store().GetValue(Keys::BattleTowerBattleFailedSkip).As<bool>());
  EXPECT_EQ(Store().GetValue("VoiceVolume").As<float>(), 0) << "the real name ends in a blank";
}

TEST_F(SaveDataServiceTest, TheServerKeepsChoicesAndTheDeviceTheSound) {
  LogIn();
  Store().Load(Json::Deserialize(R"({"QuestFailedPopupSkip":"True","SelectKeyQuestPart":"12","Later":"7",
                                    "BgmVolume":"0.5"})"));
  EXPECT_TRUE(Store().GetValue(Keys::QuestFailedPopupSkip).As<bool>());
  Store().SetValue(Keys::SelectKeyQuestPart, nullptr);
  Store().SetValue(Keys::BgmVolume, 0.25f);
  const StepHandle save = Store().Save();
  WaitUntil([&] { return !save.IsRunning(); });
  EXPECT_EQ(server.calls.back().substr(0, 22), "User.set_user_settings");
  EXPECT_EQ(Sent().At("Later").ToString(), "7") << "a setting of a later version is kept";
  EXPECT_TRUE(Sent().At(Keys::SelectKeyQuestPart).IsNothing());
  EXPECT_EQ(Sent().At(Keys::BgmVolume).ToString(), "0.5");

  platform::Scenes::Restart("Game");
  EXPECT_EQ(Store().GetValue(Keys::BgmVolume).As<float>(), 0.5f);
  Store().Load();
  EXPECT_EQ(Store().GetValue(Keys::BgmVolume).As<float>(), 0.25f);
  EXPECT_EQ(SoundService::Instance()->Get<platform::AudioSource>()->Volume(), 0.25f);
}

TEST_F(SaveDataServiceTest, TheNextAccountInheritsNoChoices) {
  LogIn();
  Store().SetValue(Keys::SelectKeyQuestPart, "12");
  Store().SetValue(Keys::BgmVolume, 0.25f);
  Store().SaveSp();
  UserService::Instance()->Logout();
  EXPECT_EQ(Store().GetValue(Keys::SelectKeyQuestPart).ToString(), "");
  EXPECT_EQ(Store().GetValue(Keys::BgmVolume).As<float>(), 0.25f);
}

TEST_F(SaveDataServiceTest, InABrowserTheServerKeepsEverything) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  LogIn();
  Store().Reset();
  Store().SetValue(Keys::BgmVolume, 0.25f);
  const StepHandle save = Store().Save();
  WaitUntil([&] { return !save.IsRunning(); });
  EXPECT_EQ(Sent().At(Keys::BgmVolume).ToString(), "0.25");
  EXPECT_FALSE(platform::files::Exists(data / "preferences"));
}

}  // namespace
}  // namespace Korvath
