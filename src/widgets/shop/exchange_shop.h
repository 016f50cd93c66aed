#pragma once
#include "contexts/shop.h"
#include "net/rpc_command.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/shop/item_card.h"

namespace Korvath {

// A shop that gives its goods for something that the player has earned: the castle's, and those of events. It
// has a shelf each for items, furniture and backgrounds.
class ExchangeShop : public ViewBase {
 protected:
  // `priceType`: of what is told at the top, how much the player has of it. `isSeen`: the shelf shown first
  // counts as looked at.
  Step OpenShop(i32 category, i32 priceType, bool isSeen = false);

  // --- where such shops differ
  virtual i64 GetResource(i32 priceType) const = 0;
  virtual std::string GetAssumedResourceString(const Models::Shop& shop) const = 0;
  virtual std::shared_ptr<ShopBuyItemCheckPopUpContext> MakeCheck() const = 0;
  virtual void OnBought(const JsonDictionary& answer) {}
  virtual void UpdateResource();
  virtual void OnClosing() = 0;
  // The server has answered with nothing of use.
  virtual Step Fail(i32 code, std::string message);
  virtual RpcCommand GetAllLineup() const = 0;
  virtual RpcCommand GetLineup(i32 category) const = 0;
  virtual RpcCommand Buy(i32 shopId, i32 count, const JsonDictionary& assumedResource) const = 0;
  virtual RpcCommand ResetNews(const JsonDictionary& categories) const = 0;

 private:
  using Good = ShopCard::Good;
  using Price = ShopCard::Price;
  static constexpr i32 kFirst = Models::Shop::Constants::TypeCategoryItem;
  static constexpr std::size_t kCategories = 3;

  void ChangeTab(i32 category);
  void ShowGoods();
  Ref<ShopItemCard> MakeCard();
  Step Exchange(Good shop, Price price, i32 count);
  Step Leave();
  static List<Models::Shop> Read(const JsonCollection& lines, i32 category);

  Ref<TabRow> tabRow = scene["tabRow"];
  std::array<Ref<Object>, kCategories> newMarks = scene["newMarks"];
  Ref<ui::Text> havingPointText = scene["havingPointText"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<ShopItemCard> itemPrefab = scene["itemPrefab"];
  Template<ShopItemCard> backgroundPrefab = scene["backgroundPrefab"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::array<List<Models::Shop>, kCategories> categories;
  std::array<bool, kCategories> tabSelectList{};  // the player has looked there
  std::vector<Ref<ShopItemCard>> cards;
  i32 selectCategory = kFirst, ownPriceType = 0;
  StepHandle buying, leaving;
};

// One that the server knows under these commands.
template <class Server>
class ExchangeShopOf : public ExchangeShop {
 protected:
  RpcCommand GetAllLineup() const override { return Server::GetAllLineup(); }
  RpcCommand GetLineup(i32 category) const override { return Server::GetLineup(category); }
  RpcCommand Buy(i32 shopId, i32 count, const JsonDictionary& assumedResource) const override {
    return Server::Buy(shopId, count, assumedResource);
  }
  RpcCommand ResetNews(const JsonDictionary& categories) const override {
    return Server::ResetNews(categories);
  }
};

}  // namespace Korvath
