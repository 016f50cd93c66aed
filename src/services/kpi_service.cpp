/*
 * Passes events and purchases to the attribution service, which the constructor enables before
 * anything is sent.
 */
#include "services/kpi_service.h"

#include "core/config_service.h"
#include "platform/outside/attribution.h"

namespace Korvath {

namespace {

using platform::Attribution;

const std::string& TokenOf(KPIService::EventId id) {
  // The enum's number is the position in the configured tokens: PayMonay takes entry 1. Reordering
  // either one would send the wrong token.
  return ConfigService::Instance().General.KpiEventTokens.at(static_cast<std::size_t>(id));
}

}  // namespace

KPIService::KPIService() {
  Attribution::Instance().Enable();
}

void KPIService::SendEvent(EventId id) {
  Attribution::Instance().Track(TokenOf(id));
}

void KPIService::PayMoney(const platform::Store::Product& product) {
  Attribution::Instance().TrackRevenue(TokenOf(EventId::PayMonay), product.localizedPrice,
                                       product.isoCurrencyCode);
}

}  // namespace Korvath
