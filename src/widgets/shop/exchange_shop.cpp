#include "widgets/shop/exchange_shop.h"

#include "platform/text.h"
#include "services/error_service.h"
#include "services/rpc_service.h"
#include "stage/step_back.h"

namespace Korvath {

using Kinds = Models::Shop::Constants;

Step ExchangeShop::OpenShop(i32 category, i32 priceType, bool isSeen) {
  selectCategory = std::clamp<i32>(category, kFirst, kFirst + kCategories - 1);
  ownPriceType = priceType;
  tabRow->onChange.Add(this, [this](int tab) { ChangeTab(tab + kFirst); });
  closeButton->OnPress(this, [this] {
    if (!leaving.IsRunning() && !buying.IsRunning()) leaving = StartStep(Leave());
  });
  UpdateResource();
  const JsonObject answer = co_await RpcService::Instance()->CallWait(GetAllLineup());
  if (answer.IsPrimitive()) {
    StartStep(Fail(ErrorCode::Default, "一覧の取得に失敗しました"));
    co_return;
  }
  const JsonDictionary lineup = answer.Dictionary();
  for (std::size_t tab = 0; tab < kCategories; ++tab) {
    const i32 read = kFirst + static_cast<i32>(tab);
    categories[tab] = Read(lineup.GetObject(std::to_string(read)).Collection(), read);
    newMarks[tab]->SetActive(
        std::ranges::any_of(categories[tab], [](const Good& shop) { return shop->newFlg; }));
  }
  tabRow->Choose(selectCategory - kFirst);
  tabSelectList[selectCategory - kFirst] = isSeen;
  ShowGoods();
}

List<Models::Shop> ExchangeShop::Read(const JsonCollection& lines, i32 category) {
  const List<Models::Shop> goods = List<Models::Shop>::Of();
  for (const JsonObject& line : lines) {
    goods->push_back(New<Models::Shop>(line.Dictionary()));
    // A hero is sold on any shelf, and has words of its own.
    if (goods->back()->category != Kinds::TypeCategoryUnit) goods->back()->category = category;
  }
  return goods;
}

void ExchangeShop::UpdateResource() {
  havingPointText->text = std::to_string(GetResource(ownPriceType));
}

// --- The shelves.

void ExchangeShop::ChangeTab(i32 category) {
  selectCategory = category;
  tabSelectList[category - kFirst] = true;
  scrollPager->AllChildDestroy();
  cards.clear();
  ShowGoods();
  scrollPager->SetForcePageOne();
}

void ExchangeShop::ShowGoods() {
  const List<Models::Shop>& goods = categories[selectCategory - kFirst];
  for (std::size_t place = 0; place < goods.size(); ++place) {
    if (place == cards.size()) cards.push_back(MakeCard());
    cards[place]->Setup(goods[place]);
  }
  for (std::size_t place = 0; place < cards.size(); ++place)
    cards[place]->object.SetActive(place < goods.size());
}

Ref<ShopItemCard> ExchangeShop::MakeCard() {
  const bool isBackGround = selectCategory == Kinds::TypeCategoryBackGround;
  const Ref<ShopItemCard> card = (isBackGround ? backgroundPrefab : itemPrefab).Create();
  card->held = {this, [this](i32 priceType) { return GetResource(priceType); }};
  card->onClickChangeEvent = {this, [this](const Good& shop, const Price& price, i32 count) {
                                if (!buying.IsRunning() && !leaving.IsRunning())
                                  buying = StartStep(Exchange(shop, price, count));
                              }};
  scrollPager->SetChild(card->object);
  return card;
}

// --- Something is taken home.

Step ExchangeShop::Exchange(Good shop, Price price, i32 count) {
  const std::shared_ptr<ShopBuyItemCheckPopUpContext> check = MakeCheck();
  check->shop = shop;
  check->price = price;
  check->itemNum = count;
  co_await ShowUntilClosed(check);
  if (!check->isConfirmed) co_return;

  JsonDictionary assumed = JsonDictionary::Of({});
  assumed.Set(GetAssumedResourceString(*shop), i64{shop->priceValue} * count);
  const JsonObject answer = co_await RpcService::Instance()->CallWait(
      Buy(platform::ToInteger<i32>(shop->itemShopId).value_or(0), count, assumed));
  if (!answer.IsDictionary()) {
    constexpr i32 kFailed = 500;
    co_await Fail(kFailed, "アイテムの交換に失敗しました。");
    co_return;
  }
  OnBought(answer.Dictionary());

  const auto completion = std::make_shared<ShopBuyItemCompletionPopUpContext>();
  completion->shop = shop;
  completion->itemCount = count;
  co_await ShowUntilClosed(completion);
  UpdateResource();
  const JsonObject lineup = co_await RpcService::Instance()->CallWait(GetLineup(selectCategory));
  if (lineup.IsPrimitive()) {
    co_await Fail(ErrorCode::Default, "一覧の取得に失敗しました");
    co_return;
  }
  categories[selectCategory - kFirst] = Read(lineup.Collection(), selectCategory);
  tabSelectList[selectCategory - kFirst] = true;
  ShowGoods();
}

Step ExchangeShop::Fail(i32 code, std::string message) {
  ErrorService::ShowError(code, message);
  co_return;
}

Step ExchangeShop::Leave() {
  JsonCollection seen = JsonCollection::Of({});
  for (std::size_t tab = 0; tab < kCategories; ++tab) {
    if (tabSelectList[tab]) seen.AddObject(kFirst + static_cast<i32>(tab));
  }
  co_await RpcService::Instance()->CallWait(ResetNews(JsonDictionary::Of({{"categories", seen}})));
  OnClosing();
  for (const Ref<ViewBase>& view : ViewService::GetViews<ViewBase>()) view->OnUpdateByInventory();
  StepBack(*this);
}

}  // namespace Korvath
