#pragma once
#include "records/event_prize.h"
#include "screens/view_base.h"

namespace Korvath {

struct EventMessagePrizeViewContext : ViewContext {
  std::string GetViewName() const override { return "EventMessagePrizeView"; }
  Shared<Models::EventPrize::Prize> prize;
};

}  // namespace Korvath
