#include <gmock/gmock.h>

#include "contexts/account.h"
#include "core/config_service.h"
#include "platform/outside/notifications.h"
#include "platform/system/content.h"
#include "platform/ui/slider.h"
#include "services/save_data_service.h"
#include "support/client.h"

namespace Korvath {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class OptionTest : public Client {
 protected:
  OptionTest() { LogIn(); }
  ~OptionTest() override { platform::Notifications::UseUsual(); }

  void OpenOptions() { Add(std::make_shared<OptionViewContext>()); }
  void Switch(const std::string& button, bool on) {
    Tap(button + (on ? ".defaultOnButton" : ".defaultOffButton"));
  }
  void ScrollDown() {
    hand.Drag({512, 200}, {512, 500}, 10);
    Wait(2);
  }
  template <class T = int>
  static T Setting(SaveDataKeys::Key key) {
    return SaveDataService::Instance()->GetValue(key).As<T>();
  }
  bool IsMuted(int slider) const {
    return Get<ui::Image>("sliderList[" + std::to_string(slider) + "].soundImage")->sprite ==
           platform::Content::Sprite("speaker_off");
  }

  platform::Notifications& device = platform::Notifications::Use<platform::Notifications>();
};

TEST_F(OptionTest, EveryChangeCountsAtOnceAndClosingSendsThemAll) {
  SaveDataService::Instance()->SetValue(SaveDataKeys::SeVolume, 0.25f);
  OpenOptions();
  TakePicture("options");
  EXPECT_EQ(Get<ui::Slider>("sliderList[1].slider")->Value(), 0.25f);

  const Ref<Object> bgm = Find("sliderList[0].slider");
  hand.Drag(ui::Hand::MiddleOf(*bgm), ui::Hand::MiddleOf(*bgm) - platform::Vec2{300, 0});
  Wait(1);
  EXPECT_EQ(Setting<float>(SaveDataKeys::BgmVolume), 0);
  EXPECT_TRUE(IsMuted(0));
  EXPECT_FALSE(IsMuted(1));
  Switch("allStopSetButton", false);
  EXPECT_TRUE(IsMuted(1));
  EXPECT_EQ(Setting(SaveDataKeys::EnableSound), 0);
  Switch("allStopSetButton", true);
  EXPECT_TRUE(IsMuted(0));
  EXPECT_FALSE(IsMuted(1));
  Switch("helpSetButton", false);
  EXPECT_THAT(server.calls, ElementsAre());
  TakePicture("options_changed");

  Tap("endButton");
  Wait(1);
  EXPECT_EQ(Top(), "");
  EXPECT_THAT(server.calls, ElementsAre(HasSubstr(R"(\"EnableNavigation\":\"0\")")));
}

TEST_F(OptionTest, WhatIsSwitchedOffIsNotAnnouncedAnyMore) {
  OpenOptions();
  ScrollDown();
  TakePicture("options_notifications");
  Switch("expecitionSetButton", false);
  Tap("endButton");
  Wait(1);
  EXPECT_THAT(device.calls, ElementsAre("Cancel(11)", "Cancel(12)", "Cancel(13)", "Cancel(14)"));

  OpenOptions();
  ScrollDown();
  Switch("notificationSetButton", false);
  EXPECT_EQ(Setting(SaveDataKeys::SpNotificationGarden), 1) << "the others stay as they are";
  Switch("expecitionSetButton", true);
  EXPECT_EQ(Setting(SaveDataKeys::SpNotificationAll), 1);
  Switch("notificationSetButton", false);
  device.calls.clear();
  Tap("endButton");
  Wait(1);
  EXPECT_EQ(device.calls.size(), 17u);

  OpenOptions();
  Tap("initButton");
  for (const SaveDataKeys::Key key : {SaveDataKeys::SpNotificationAll, SaveDataKeys::EnableNavigation}) {
    EXPECT_EQ(Setting(key), 1) << key;
  }
  EXPECT_EQ(Setting<float>(SaveDataKeys::VoiceVolume), 0.5f);
}

TEST_F(OptionTest, TheBrowserBuildKnowsNoNotifications) {
  ConfigService::Instance().General.OSPlatform = Configs::General::kBrowser;
  LogIn();
  SaveDataService::Instance()->SetValue(SaveDataKeys::SpNotificationAll, 0);
  OpenOptions();
  TakePicture("options_browser");
  Switch("leaveSetButton", false);
  EXPECT_EQ(Setting(SaveDataKeys::EnableHomeVoice), 0);
  Tap("initButton");
  EXPECT_EQ(Setting(SaveDataKeys::EnableHomeVoice), 1);
  Tap("endButton");
  Wait(1);
  EXPECT_EQ(Setting(SaveDataKeys::SpNotificationAll), 0);
  EXPECT_THAT(device.calls, ElementsAre());
}

}  // namespace
}  // namespace Korvath
