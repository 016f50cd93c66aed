#pragma once
#include "account/local_notification_service.h"
#include "account/setting_slider.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_rect.h"
#include "screens/view_base.h"
#include "screens/widgets/switching_buttons.h"

namespace Korvath {

struct OptionViewContext : ViewContext {
  std::string GetViewName() const override { return "OptionView"; }
  Callback<void()> onClickClose;
};

// The player's settings. Every change counts at once; closing sends them to the server.
class OptionView : public ViewBase {
 public:
  using Context = OptionViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  using Switch = SwitchingSwapOnOffButton;

  void OnClickSetButton(int state, int type);
  void OnClickNotificationSetButton(int state, int type);
  void MuteSliders(bool mute);
  void OnClickInitButton();
  void SaveLocalNotification();

  Ref<ui::ScrollRect> scrollRect = scene["scrollRect"];
  std::vector<Ref<SettingSlider>> sliderList = scene.List<Ref<SettingSlider>>("sliderList", 3);
  Ref<Switch> leaveSetButton = scene["leaveSetButton"];
  Ref<Switch> allStopSetButton = scene["allStopSetButton"];
  Ref<Switch> abilityEffectSetButton = scene["abilityEffectSetButton"];
  Ref<Switch> deathEffectSetButton = scene["deathEffectSetButton"];
  Ref<Switch> helpSetButton = scene["helpSetButton"];
  // On smartphones only.
  Ref<Switch> notificationSetButton = scene["notificationSetButton"];
  Ref<Switch> rubySetButton = scene["rubySetButton"];
  Ref<Switch> expecitionSetButton = scene["expecitionSetButton"];
  Ref<Switch> oniwabanButton = scene["oniwabanButton"];
  Ref<Switch> pavilionSetButton = scene["pavilionSetButton"];
  Ref<Switch> gardenSetButton = scene["gardenSetButton"];
  Ref<Switch> storageSetButton = scene["storageSetButton"];
  Ref<ui::Button> initButton = scene["initButton"];
  Ref<ui::Button> endButton = scene["endButton"];

  // A switch reports its place in this list as its type.
  std::array<Ref<Switch>, 6> ButtonList{leaveSetButton,       allStopSetButton, abilityEffectSetButton,
                                        deathEffectSetButton, helpSetButton,    notificationSetButton};
  // These report the notification.
  std::map<std::int64_t, Ref<Switch>> notificationButtonList{
      {LocalNotificationService::Ruby, rubySetButton},
      {LocalNotificationService::ExpecitionAll, expecitionSetButton},
      {LocalNotificationService::OniwabanAll, oniwabanButton},
      {LocalNotificationService::PavilionAll, pavilionSetButton},
      {LocalNotificationService::GardenAll, gardenSetButton},
      {LocalNotificationService::Storage, storageSetButton}};
};

}  // namespace Korvath
