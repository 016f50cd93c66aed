#include "home/home_chara.h"

#include <cmath>

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kTick = 0.03f;          // seconds
constexpr i64 kNeverBlinks = 10134001;  // this hero's eyes are covered
constexpr int kPhases = 4;
constexpr std::array kFaces{FacePattern::Half, FacePattern::Close, FacePattern::Half, FacePattern::Normal};
constexpr std::array kPauses{-1, 0, 7};  // ticks before the eyes close a second time

const platform::Part<HomeChara> part;

}  // namespace

void HomeChara::OnCreated() {
  charaButton->OnPress(this, [this] {
    if (!isAnimation) {
      isAnimation = true;
      animationType = eAnimationType::Animation1;
    }
    onClickEvent();
  });
}

void HomeChara::Setup(i64 cardId, i64 rarity, int) {
  this->cardId = cardId;
  uiCharacter->ShowCard(cardId, rarity);
}

void HomeChara::StartBlink(int eyeType) {
  if (isBlink || cardId == kNeverBlinks || eyeType < 0 || eyeType >= Constants::TypeBlinkMax) return;
  blinkEyeType = eyeType;
  isBlink = true;
  count = blinkCount = 0;
  blinkType = 1;
}

void HomeChara::OnUpdate() {
  timerCount += Clock::FrameTime();
  if (timerCount <= kTick) return;
  timerCount = std::fmod(timerCount, kTick);
  if (isAnimation) Bounce();
  if (isBlink) Blink();
}

void HomeChara::Bounce() {
  const platform::Vec3 scale = uiCharacter->object.Scale();
  const auto grow = [&](float by) { uiCharacter->object.SetScale({scale.x + by, scale.y + by, scale.z}); };
  switch (animationType) {
    case eAnimationType::Animation1:
      if (scale.x > Constants::ScaleMin) return grow(-Constants::ScaleNum);
      animationType = eAnimationType::Animation2;
      return;
    case eAnimationType::Animation2:
      if (scale.x < Constants::ScaleMax) return grow(Constants::ScaleNum);
      animationType = eAnimationType::Animation3;
      return;
    default:
      if (scale.x > Constants::ScaleDef) return grow(-Constants::ScaleNum);
      animationType = eAnimationType::Non;
      isAnimation = false;
  }
}

void HomeChara::Blink() {
  const bool isClosed = blinkType == 3;
  if (count < (isClosed ? blinkCloseCount : blinkHalfCount)[blinkEyeType]) {
    ++count;
    return;
  }
  uiCharacter->ChangePattern(kFaces[blinkType - 1]);
  if (blinkType < kPhases) {
    ++blinkType;
    count = 0;
    return;
  }
  const int pause = kPauses[blinkEyeType];
  if (blinkCount < pause) {
    ++blinkCount;
  } else if (blinkCount == pause) {
    ++blinkCount;
    count = 0;
    blinkType = 1;
  } else {
    isBlink = false;
    count = blinkCount = blinkType = 0;
  }
}

}  // namespace Korvath
