#include "services/purchase_service.h"

#include "platform/outside/store.h"

namespace Korvath {

void PurchaseService::Begin(const List<Models::Magic>& magics,
                            const List<Models::Event17010101List::Lineup>& bags) {
  if (std::exchange(initializedFlag, true)) return;
  std::vector<std::string> products;
  for (const auto& magic : magics) products.push_back(magic->product_id);
  for (const auto& bag : bags) products.push_back(bag->product_id);
  platform::Store::Instance().Initialize(
      products, {.onInitialized = {this, [this] { productInitializedFlag = true; }},
                 .onInitializeFailed = {this, [this] { receiveInitFailedFlag = true; }}});
}

}  // namespace Korvath
