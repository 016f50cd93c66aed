/*
 * Copies a lens once, at the start: x is the near plane, y the far plane, z the field of view.
 */
#include "widgets/figures/maya_camera.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<MayaCamera> part;

}  // namespace

void MayaCamera::OnStarted() {
  const platform::Vec3 lens = m_mayaCamera->Scale();
  m_targetCamera->nearPlane = lens.x;
  m_targetCamera->farPlane = lens.y;
  m_targetCamera->fieldOfView = lens.z;
}

}  // namespace Korvath
