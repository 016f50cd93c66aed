/*
 * Gives views an empty loading step and removal through ViewService.
 */
#include "screens/view_base.h"

#include "screens/view_service.h"

namespace Korvath {

Step ViewBase::OnViewDidLoad(ViewLoadEvent) {
  return {};
}

void ViewBase::RemoveSelf() {
  ViewService::Instance()->RemoveView(this);
}

}  // namespace Korvath
