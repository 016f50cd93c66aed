#include "stage/modal_black.h"

#include "core/config_service.h"
#include "platform/app.h"
#include "platform/object_builder.h"

namespace Korvath {

namespace {

constexpr platform::Color kShade{0, 0, 0, 200 / 255.0f};

const platform::Part<ModalBlack> part;

}  // namespace

Step ModalBlack::Mask() {
  if (ConfigService::Instance().General.IsSP()) {
    imageUI->color = kShade;
    imageUI->material = nullptr;
    co_return;
  }
  const platform::Color color = imageUI->color;
  imageUI->color = color.WithAlpha(0);
  co_await FrameEnd();
  imageUI->sprite = platform::Sprite::Whole(platform::App::Capture());
  imageUI->color = color;
}

}  // namespace Korvath
