#include "stage/popup_background.h"

#include "platform/objects/object_builder.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

const platform::Part<PopupBackground> part;

}  // namespace

void PopupBackground::OnPointerClick(ui::PointerEvent&) {
  OnClick();
  // One of these may have removed the screen already.
  if (CloseOnClick && IsAlive()) ViewService::Instance()->RemoveViewInParent(object);
}

}  // namespace Korvath
