#pragma once
#include "widgets/events/event_banner.h"

namespace Korvath {

// Leads to the offer wall.
class OrvaneOffer : public EventBanner {
 public:
  void OnClickEventButton() override;
};

}  // namespace Korvath
