#include "account/setting_slider.h"

#include "platform/ui/canvas.h"

namespace Korvath {

namespace {

constexpr float kOffAlpha = 0.4f;

}  // namespace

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
  slider->object.GetOrAdd<ui::CanvasGroup>()->alpha = mute ? kOffAlpha : 1;
  CheckImage();
}

void SettingSlider::CheckImage() {
  soundImage->sprite = isMute || slider->Value() == 0 ? changeSprite : defaultSprite;
}

}  // namespace Korvath
