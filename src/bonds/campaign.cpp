/*
 * Fills the festival's trust gauge, and opens a hero's letter and waits until its screen is
 * closed.
 */
#include "bonds/campaign.h"

#include "contexts/events.h"
#include "records/card.h"
#include "stage/view_service.h"

namespace Korvath {

void CardGiftValentineTrustGuage::SetTrustInfo(const Models::Card& hero) {
  // An endEventTrustExp of 0 hides the gauge; its values are set all the same.
  object.SetActive(hero.endEventTrustExp != 0);
  TrustGuage::SetTrustInfo(hero.eventTrustLevel, hero.eventTrustExp, hero.endEventTrustExp);
}

Step ShowEventMessage(Shared<Models::EventMessageInfo> message) {
  constexpr std::array<const char*, 4> kScreens = {"EventMessage1View", "EventMessage2View",
                                                   "EventMessage3View", "EventMessage4View"};
  // animationStatus counts from 1, so 3 opens kScreens[2]. This check keeps the index within the
  // four names.
  if (!message || message->animationStatus < 1 || message->animationStatus > std::ssize(kScreens)) co_return;
  const auto context = std::make_shared<EventMessageBaseViewContext>();
  context->messageInfo = message;
  ViewService::Instance()->AddView(kScreens[static_cast<std::size_t>(message->animationStatus) - 1], context);
  co_await Until([context] { return !ViewService::Instance()->IsOpen(*context); });
}

}  // namespace Korvath
