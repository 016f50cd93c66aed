#include "account/setting_slider.h"
#include "account/switching_buttons.h"
#include "contexts/account.h"
#include "core/config_service.h"
#include "platform/objects/scenes.h"
#include "platform/outside/notifications.h"
#include "platform/ui/button.h"
#include "platform/ui/canvas.h"
#include "platform/ui/scroll_rect.h"
#include "services/local_notification_service.h"
#include "services/sound_service.h"
#include "stage/view_base.h"

namespace Korvath {

// The player's settings. Every change counts at once; closing sends them to the server.
class OptionView : public ViewBase {
 public:
  using Context = OptionViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  using Switch = SwitchingSwapOnOffButton;

  void OnClickSetButton(int state, int type);
  void OnClickNotificationSetButton(int state, int type);
  void ShowNotifications(bool on);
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
  // On smartphones only, where somebody shows notifications.
  Ref<Object> notices = scene["notices"];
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

namespace {

constexpr float kDefaultPosition = 0.5f;
constexpr int kDefaultButtonState = 1;
constexpr float kOffAlpha = 0.4f;

// The settings behind the switches, in the order of the list.
constexpr SaveDataKeys::Key kKeys[] = {
    SaveDataKeys::EnableHomeVoice,  SaveDataKeys::EnableSound,      SaveDataKeys::EnableSpecialSkillEffect,
    SaveDataKeys::EnableDeadEffect, SaveDataKeys::EnableNavigation, SaveDataKeys::SpNotificationAll};
constexpr std::size_t kSound = 1, kNotification = 5;

const platform::Screen<OptionView> screen("OptionView");

using Notify = LocalNotificationService;

JsonObject Setting(SaveDataKeys::Key key) {
  return SaveDataService::Instance()->GetValue(key);
}

void Set(SaveDataKeys::Key key, JsonObject value) {
  SaveDataService::Instance()->SetValue(key, std::move(value));
}

}  // namespace

Step OptionView::OnViewDidLoad(ViewLoadEvent event) {
  const auto context = event.GetContext<Context>();
  const bool isSP = IsPhone();
  const bool notifies = isSP && platform::Notifications::Instance().AreShown();
  notices->SetActive(notifies);
  scrollRect->vertical = notifies;
  scrollRect->SetNormalizedPosition({0, 1});

  for (const Ref<SettingSlider>& slider : sliderList) {
    const SaveDataKeys::Key key = SettingSlider::GetSaveDataKeyByType(slider->sliderType);
    slider->SetValue(Setting(key).As<float>());
    slider->onChangeEvent.Add(this, [key](float value, SettingSlider::SliderType) {
      Set(key, value);
      SoundService::Instance()->UpdateSettings();
    });
  }
  MuteSliders(!Setting(SaveDataKeys::EnableSound).As<bool>());
  ShowNotifications(Setting(SaveDataKeys::SpNotificationAll).As<bool>());

  for (std::size_t type = 0; type < ButtonList.size(); ++type) {
    if (type == kNotification && !isSP) continue;
    ButtonList[type]->Setup(type, Setting(kKeys[type]).As<int>());
    ButtonList[type]->onClickEvent.Add(this, [this](int state, int type) { OnClickSetButton(state, type); });
  }
  for (const auto& [type, button] : notificationButtonList) {
    if (!isSP) break;
    button->Setup(type, Notify::GetOption(type).As<int>());
    button->onClickEvent.Add(this,
                             [this](int state, int type) { OnClickNotificationSetButton(state, type); });
  }

  initButton->OnPress(this, [this] { OnClickInitButton(); });
  endButton->OnPress(this, [this, context] {
    SaveDataService::Instance()->Save();
    SaveLocalNotification();
    context->onClickClose();
    RemoveSelf();
  });
  return {};
}

void OptionView::OnClickSetButton(int state, int type) {
  Set(kKeys[type], state);
  if (type == kNotification) ShowNotifications(state != 0);
  if (type != kSound) return;
  MuteSliders(state == 0);
  SoundService::Instance()->UpdateSettings();
}

void OptionView::OnClickNotificationSetButton(int state, int type) {
  Notify::SetOption(type, state);
  // One of them alone would stay silent.
  if (state != 0 && !Setting(SaveDataKeys::SpNotificationAll).As<bool>()) notificationSetButton->SetButton(1);
}

// While all are off they look so. They still can be switched: one of them turns all on again.
void OptionView::ShowNotifications(bool on) {
  for (const auto& [type, button] : notificationButtonList) {
    button->object.GetOrAdd<ui::CanvasGroup>()->alpha = on ? 1 : kOffAlpha;
  }
}

void OptionView::MuteSliders(bool mute) {
  for (const Ref<SettingSlider>& slider : sliderList) slider->SetMute(mute);
}

void OptionView::OnClickInitButton() {
  for (const Ref<SettingSlider>& slider : sliderList) slider->SetValue(kDefaultPosition);
  for (const Ref<Switch>& button : ButtonList) button->SetButton(kDefaultButtonState);
  for (const auto& [type, button] : notificationButtonList) button->SetButton(kDefaultButtonState);
}

// What was switched off while it waited does not come any more.
void OptionView::SaveLocalNotification() {
  for (const std::int64_t type : {Notify::Ruby, Notify::ExpecitionAll, Notify::OniwabanAll, Notify::Gacha,
                                  Notify::PavilionAll, Notify::GardenAll, Notify::Storage}) {
    if (!Notify::CheckOption(type)) Notify::ClearLocalNotification(type);
  }
}

}  // namespace Korvath
