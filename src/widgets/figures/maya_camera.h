#pragma once
#include "platform/base.h"
#include "platform/drawing/camera.h"

namespace Korvath {

// Takes a camera's lens over from a modelling program, which writes it into the scale of an object.
// Waits for a layout that names it.
class MayaCamera : public Component {
 public:
  void OnStarted() override;

 private:
  Ref<Object> m_mayaCamera = scene["m_mayaCamera"];
  Ref<platform::Camera> m_targetCamera = scene["m_targetCamera"];
};

}  // namespace Korvath
