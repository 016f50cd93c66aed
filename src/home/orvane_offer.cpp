/*
 * Opens the offer wall with the handler's guid when the banner is pressed, and logs the guid and
 * the callback.
 */
#include "home/orvane_offer.h"

#include "platform/log.h"
#include "services/orvane_handler.h"

namespace Korvath {

void OrvaneOffer::OnClickEventButton() {
  const std::string guid = KorvathOrvaneHandler::GetGuid();
  platform::log::Info("guid: " + guid);
  platform::OfferWall::Instance().Open(
      guid, {this, [](platform::OfferWall::Result) { platform::log::Info("OfferCallbackです"); }});
}

}  // namespace Korvath
