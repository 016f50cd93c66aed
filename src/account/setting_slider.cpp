#include "account/setting_slider.h"

namespace Korvath {

SaveDataKeys::Key SettingSlider::GetSaveDataKeyByType(SliderType type) {
  switch (type) {
    case SliderType::BGM:
      return SaveDataKeys::BgmVolume;
    case SliderType::SE:
      return SaveDataKeys::SeVolume;
    case SliderType::VOICE:
      return SaveDataKeys::VoiceVolume;
    default:
      return {};
  }
}

void SettingSlider::OnCreated() {
  slider->OnChange(this, [this](float value) {
    CheckImage();
    onChangeEvent(value, sliderType);
  });
}

void SettingSlider::SetValue(float value) {
  slider->SetValue(value);
  CheckImage();
}

void SettingSlider::SetMute(bool mute) {
  isMute = mute;
  CheckImage();
}

void SettingSlider::CheckImage() {
  soundImage->sprite = isMute || slider->Value() == 0 ? changeSprite : defaultSprite;
}

}  // namespace Korvath
