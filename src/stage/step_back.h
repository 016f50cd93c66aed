#pragma once
#include "stage/view_service.h"

namespace Korvath {

// Some screens lie over another or have taken its place, as the server likes: the one before is seen again.
inline void StepBack(ViewBase& view) {
  if (ViewService::GetViews<ViewBase>().size() > 1) {
    ViewService::Instance()->RemoveView(&view);
  } else {
    ViewService::Instance()->BackView();
  }
}

}  // namespace Korvath
