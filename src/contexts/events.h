#pragma once
#include "contexts/shop.h"
#include "records/event_prize.h"

namespace Korvath {

// Each kind of message has a screen of its own, "EventMessage1View" and so on.
struct EventMessageBaseViewContext : Opens<"EventMessageBaseView"> {
  void OnMissing() override { closeWindow(); }
  Callback<void()> closeWindow;
  Shared<Models::EventMessageInfo> messageInfo;
};

struct EventMessagePrizeViewContext : Opens<"EventMessagePrizeView"> {
  Shared<Models::EventPrize::Prize> prize;
};

struct EventComonShopViewContext : Opens<"EventComonShopView"> {
  void OnMissing() override { OnCloseEvent(); }
  Callback<void()> OnCloseEvent;
  i32 TabType = Models::Shop::Constants::TypeCategoryItem;
};
struct EventCommonShopBuyItemCheckPopUpContext
    : Opens<"EventCommonShopBuyItemCheckPopUp", ShopBuyItemCheckPopUpContext> {};

}  // namespace Korvath
