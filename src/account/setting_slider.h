#pragma once
#include "platform/ui/slider.h"
#include "services/save_data_service.h"

namespace Korvath {

// One volume. Its loudspeaker shows when nothing can be heard.
class SettingSlider : public Component {
 public:
  enum class SliderType : std::int32_t { BGM, SE, VOICE };
  static SaveDataKeys::Key GetSaveDataKeyByType(SliderType type);

  SliderType sliderType = scene("sliderType", SliderType::BGM);
  Event<float, SliderType> onChangeEvent;  // by the player and by code

  float GetValue() const { return slider->Value(); }
  void SetValue(float value);
  void SetMute(bool mute);

  void OnCreated() override;

 private:
  void CheckImage();

  Ref<ui::Slider> slider = scene["slider"];
  Ref<ui::Image> soundImage = scene["soundImage"];
  platform::SpritePtr changeSprite = scene["changeSprite"];  // of silence
  platform::SpritePtr defaultSprite = soundImage->sprite;
  bool isMute = false;  // all sound is off, whatever the value
};

}  // namespace Korvath
