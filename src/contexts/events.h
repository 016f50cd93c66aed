#pragma once
#include "records/event_prize.h"
#include "stage/view_base.h"

namespace Korvath {

// Each kind of message has a screen of its own, "EventMessage1View" and so on.
struct EventMessageBaseViewContext : Opens<"EventMessageBaseView"> {
  void OnMissing() override { closeWindow(); }
  Callback<void()> closeWindow;
  Shared<Models::EventMessageInfo> messageInfo;
};

struct EventMessagePrizeViewContext : Opens<"EventMessagePrizeView"> {
  Shared<Models::EventPrize::Prize> prize;
};

}  // namespace Korvath
