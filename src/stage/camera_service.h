#pragma once
#include "core/singleton.h"
#include "platform/drawing/camera.h"

namespace Korvath {

// The camera through which the screens are seen: pointers become places in the world here.
class CameraService : public SingletonComponent<CameraService> {
 public:
  Ref<platform::Camera> UiCamera() const { return uiCamera; }

 private:
  Ref<platform::Camera> uiCamera = scene["uiCamera"];
};

}  // namespace Korvath
