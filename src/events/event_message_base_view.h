#pragma once
#include "records/event_prize.h"
#include "screens/view_base.h"

namespace Korvath {

// Each kind of message has a screen of its own, "EventMessage1View" and so on.
struct EventMessageBaseViewContext : ViewContext {
  std::string GetViewName() const override { return "EventMessageBaseView"; }
  void OnMissing() override { closeWindow(); }
  Callback<void()> closeWindow;
  Shared<Models::EventMessageInfo> messageInfo;
};

}  // namespace Korvath
