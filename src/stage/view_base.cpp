/*
 * Gives screens an empty load step and removal through ViewService.
 */
#include "stage/view_base.h"

#include "stage/view_service.h"

namespace Korvath {

Step ViewBase::OnViewDidLoad(ViewLoadEvent) {
  return {};
}

void ViewBase::RemoveSelf() {
  ViewService::Instance()->RemoveView(this);
}

}  // namespace Korvath
