#include "contexts/home.h"
#include "contexts/shop.h"
#include "net/commands/events.h"
#include "platform/objects/scenes.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/shop/exchange_shop.h"

namespace Korvath {

namespace {

using Kinds = Models::Shop::Constants;

// The stall of an event. What the event is paid with, it takes first, but money as well.
class EventComonShopView : public ExchangeShopOf<Commands::Event16122801> {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<EventComonShopViewContext>();
    return OpenShop(context->TabType, Kinds::TypePriceEventItem1, true);
  }

 private:
  i64 GetResource(i32 priceType) const override { return Goods::Held(priceType); }
  void UpdateResource() override {
    ExchangeShop::UpdateResource();
    moneyText->text = std::to_string(GetResource(Kinds::TypePriceMoney));
    battleCoinText->text = std::to_string(GetResource(Kinds::TypePriceBattleCoin));
  }
  std::string GetAssumedResourceString(const Models::Shop& shop) const override {
    constexpr const char* kKeys[] = {"",         "magic",    "money",    "battle_coin",
                                     "11050004", "11050005", "11050006", "11050003"};
    return shop.priceType > 0 && shop.priceType < std::ssize(kKeys) ? kKeys[shop.priceType] : "";
  }
  std::shared_ptr<ShopBuyItemCheckPopUpContext> MakeCheck() const override {
    return std::make_shared<EventCommonShopBuyItemCheckPopUpContext>();
  }
  void OnClosing() override { context->OnCloseEvent(); }
  // The stall has closed, perhaps while the player was looking at it.
  Step Fail(i32, std::string) override {
    const auto message = std::make_shared<MessageBoxViewContext>();
    message->message = "交換の受付は終了しました。";
    co_await ShowUntilClosed(message);
    ChangeView<HomeViewContext>();
  }

  std::shared_ptr<EventComonShopViewContext> context;
  Ref<ui::Text> moneyText = scene["moneyText"], battleCoinText = scene["battleCoinText"];
};

const platform::Screen<EventComonShopView> screen("EventComonShopView");

}  // namespace

}  // namespace Korvath
