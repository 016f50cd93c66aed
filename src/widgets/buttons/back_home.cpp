/*
 * On start, sets up the neighbouring button and hangs a one-time listener on it that opens
 * HomeView.
 */
#include "widgets/buttons/back_home.h"

#include "platform/objects/object_builder.h"
#include "stage/view_service.h"

namespace Korvath {

namespace {

const platform::Part<BackHome> part;

}  // namespace

void BackHome::OnStarted() {
  button->Setup();
  button->onClickEvent.Once(this, [] { ViewService::Instance()->ChangeView("HomeView"); });
}

}  // namespace Korvath
