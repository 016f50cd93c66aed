#pragma once
#include "records/home_report.h"
#include "screens/view_base.h"

namespace Korvath {

struct HomeInformationPopUpContext : ViewContext {
  std::string GetViewName() const override { return "HomeInformationPopUp"; }
  void OnMissing() override { onCloseEvent(homeReport); }
  Event<Shared<Models::HomeReport>> onCloseEvent;  // with the reports as they are then
  Shared<Models::HomeReport> homeReport;
};

}  // namespace Korvath
