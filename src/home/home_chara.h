#pragma once
#include <array>

#include "platform/ui/button.h"
#include "widgets/figures/ui_character.h"

namespace Korvath {

// The main hero on the home screen, who blinks and can be tapped.
class HomeChara : public Component {
 public:
  struct Constants {
    static constexpr float ScaleMin = 0.98f, ScaleDef = 1, ScaleMax = 1.02f, ScaleNum = 0.02f;
    // Once, twice in a row, and twice with a pause.
    static constexpr int TypeBlink1 = 0, TypeBlink2 = 1, TypeBlink3 = 2, TypeBlinkMax = 3;
  };

  Event<> onClickEvent;

  void Setup(i64 cardId, i64 rarity, int colorType);
  bool HasCome() const { return uiCharacter->CheckLoad(); }
  void StartBlink(int eyeType);

  void OnCreated() override;
  void OnUpdate() override;

 private:
  enum class eAnimationType : int { Non, Animation1, Animation2, Animation3, Animation4 };
  using Ticks = std::array<int, Constants::TypeBlinkMax>;

  void Bounce();
  void Blink();

  Ref<ui::Button> charaButton = scene["charaButton"];
  Ref<UICharacterUp> uiCharacter = scene["uiCharacter"];
  eAnimationType animationType = eAnimationType::Non;
  bool isAnimation = false;

  int blinkType = 0;  // the phase, from 1; 0 between two blinks
  bool isBlink = false;
  int count = 0;
  static constexpr Ticks blinkCloseCount{8, 1, 1}, blinkHalfCount{2, 1, 1};
  float timerCount = 0;
  int blinkEyeType = Constants::TypeBlink1;
  int blinkCount = 0;
  i64 cardId = 0;
};

}  // namespace Korvath
