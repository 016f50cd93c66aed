#include "sandbox/prices.h"

namespace sandbox {

i64 SkipPrice(i64 rest) {
  constexpr i64 kSecondsForOne = 360;
  return (std::max<i64>(rest, 0) + kSecondsForOne - 1) / kSecondsForOne;
}

i64 SkipWait(Town& town, JsonDictionary record, bool isFree) {
  const i64 price = isFree ? 0 : SkipPrice(Town::Rest(record));
  town.Pay(JsonDictionary::Of({{"magic", price}}));
  Town::EndIn(record, 0);
  return price;
}

i64 PriceOfLacking(const Town& town, const JsonDictionary& needed) {
  constexpr i64 kForOne = 20;
  i64 lacking = 0;
  for (const auto& [key, amount] : needed) {
    if (key.starts_with("resource_"))
      lacking += std::max<i64>(0, amount.As<i64>() - Number(town.Resources(), key));
  }
  return (lacking + kForOne - 1) / kForOne;
}

void PayWithMagic(Town& town, const JsonDictionary& needed) {
  JsonDictionary price = JsonDictionary::Of({{"magic", PriceOfLacking(town, needed)}});
  for (const auto& [key, amount] : needed) {
    price.Set(key, key.starts_with("resource_") ? std::min(amount.As<i64>(), Number(town.Resources(), key))
                                                : amount.As<i64>());
  }
  town.Pay(price);
}

i64 PurchasePrice(i64 purchase) {
  constexpr i64 kPrices[] = {0, 100, 100, 100, 150, 300};
  return purchase > 0 && purchase < std::ssize(kPrices) ? kPrices[purchase] : 0;
}

}  // namespace sandbox
