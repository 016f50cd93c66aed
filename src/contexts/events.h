#pragma once
#include "records/event_prize.h"
#include "stage/view_base.h"

namespace Korvath {

// Each kind of message has a screen of its own, "EventMessage1View" and so on.
struct EventMessageBaseViewContext : Opens<"EventMessageBaseView"> {
  Callback<void()> closeWindow;
  Shared<Models::EventMessageInfo> messageInfo;
};

struct EventMessagePrizeViewContext : Opens<"EventMessagePrizeView"> {
  Shared<Models::EventPrize::Prize> prize;
};

struct Event17051102DescriptionViewContext : Opens<"Event17051102DescriptionView"> {
  bool isBefore = false;  // the event has not begun yet
};

// The town's opening: how it is played, what a mission has brought, and what the last one brings.
struct WelcomeDescriptionViewContext : Opens<"WelcomeDescriptionView"> {};

struct WelcomePrizeReceivingViewContext : Opens<"WelcomePrizeReceivingView"> {
  JsonObject prize;
};

struct WelcomeAllCompleteViewContext : Opens<"WelcomeAllCompleteView"> {
  std::string prizeTitle, prizeDescription;
  i64 iconId = 0;
};

}  // namespace Korvath
