/*
 * Runs the exchange shop in which amulets are the currency. The context carries the amulet count
 * through the whole visit: it is read for what the player can spend, overwritten from the answer
 * to a purchase, and handed to the opener's close callback at the end.
 */
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/scenes.h"
#include "widgets/shop/exchange_shop.h"

namespace Korvath {

namespace {

constexpr i32 kAmulets = 1;  // as a type of price

// Gives its goods for the castle's amulets.
class BattleTowerShopView : public ExchangeShopOf<Commands::BattleTower> {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    // Must be set before OpenShop, since GetResource and OnClosing read the count through it.
    context = event.GetContext<BattleTowerShopViewContext>();
    return OpenShop(context->tabType, kAmulets);
  }

 private:
  i64 GetResource(i32) const override { return context->amuletsCount; }
  std::string GetAssumedResourceString(const Models::Shop& shop) const override {
    return shop.priceType == kAmulets ? "amulets" : "";
  }
  std::shared_ptr<ShopBuyItemCheckPopUpContext> MakeCheck() const override {
    return std::make_shared<BattleTowerShopBuyItemCheckPopUpContext>();
  }
  void OnBought(const JsonDictionary& answer) override {
    context->amuletsCount = answer.GetObject("amulets_count").As<i64>();
  }
  void OnClosing() override { context->OnCloseEvent(context->amuletsCount); }

  std::shared_ptr<BattleTowerShopViewContext> context;
};

const platform::Screen<BattleTowerShopView> screen("BattleTowerShopView");

}  // namespace

}  // namespace Korvath
