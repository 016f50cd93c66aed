#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/shop.h"
#include "menus/sub_resource.h"
#include "net/commands/shop.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/random.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/view_service.h"
#include "widgets/buttons/buttons.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/shop/item_card.h"

namespace Korvath {

namespace {

using Kinds = Models::Shop::Constants;
using Good = Shared<Models::Shop>;
using Price = Shared<Models::Shop::Price>;

constexpr platform::Color kWhite;

class ShopSubResourcePlatform : public SubResourcePlatform {
 public:
  void UpdateResource() override {
    SubResourcePlatform::UpdateResource();
    if (userResource) lapisLazuliText->text = std::to_string(userResource->lapisLazuli);
  }

 private:
  Ref<ui::Text> lapisLazuliText = scene["lapisLazuliText"];
};

const platform::Part<ShopSubResourcePlatform> subResourcePart;

}  // namespace

// Goods for what the player has: resources, items, furniture and backgrounds.
class ShopView : public ViewBase {
 public:
  using Context = ShopViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  static constexpr int kCategories = Kinds::TypeCategoryMax - 1;

  using Card = ShopCard;
  class ResourceCard;
  class BackgroundCard;

  void SetUpTabs(const JsonDictionary& lineup);
  void Greet() const;
  void ChangeTab(int tab);
  void ShowGoods();
  Ref<Card> MakeCard();
  void ShowBackground(const Good& shop);
  Step LoadBackground(Good shop);

  Step Buy(Good shop, Price price, i32 count);
  Step UpdateWindow();
  Step Leave();

  static List<Models::Shop> Read(const JsonObject& entries, int category);
  bool Is(int category) const { return selectCategory == category; }

  Ref<ui::Image> backGroundImage = scene["backGroundImage"];
  std::vector<platform::SpritePtr> backGrounds = scene["backGrounds"];
  Ref<TabRow> tabRow = scene["tabRow"];
  std::array<Ref<Object>, kCategories> newMarks = scene["newMarks"];
  std::array<Ref<Object>, kCategories> badges = scene["badges"];
  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<ResourceCard> resourcePrefab = scene["resourcePrefab"];
  Template<ShopItemCard> itemPrefab = scene["itemPrefab"];
  Ref<Object> backgroundWindow = scene["backgroundWindow"];
  Ref<ScrollPager> backgroundPager = scene["backgroundPager"];
  Template<BackgroundCard> backgroundPrefab = scene["backgroundPrefab"];
  Template<Object> emptyPrefab = scene["emptyPrefab"];
  Ref<Object> operationField = scene["operationField"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> itemDescriptionText = scene["itemDescriptionText"];
  Ref<ui::Text> needCoinText = scene["needCoinText"];
  Ref<ui::Button> changeButton = scene["changeButton"];
  Ref<Object> comingSoon = scene["comingSoon"];
  Ref<ShopSubResourcePlatform> subResource = scene["subResource"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
  std::array<List<Models::Shop>, kCategories + 1> categorys;
  std::array<bool, kCategories + 1> seen{};
  std::vector<Ref<Card>> cards;
  int selectCategory = Kinds::TypeCategoryResource;
  Good selectBackground;
  StepHandle buying, leaving;
};

// --- The goods.

// A good that is sold in three amounts.
class ShopView::ResourceCard : public Card {
 public:
  void Setup(const Good& shop) override {
    this->shop = shop;
    itemNameText->text = shop->name;
    const bool isForAll = std::ranges::all_of(
        shop->prices, [&](const Price& price) { return price->description == shop->description; });
    if (isForAll) wordsText->text = shop->description;
    itemImage->sprite = Goods::GetItemImageSprite(*shop);
    for (std::size_t line = 0; line < patterns.size(); ++line) {
      const Pattern& pattern = patterns[line];
      const bool isThere = line < shop->prices.size();
      pattern.changeButton->object.SetActive(isThere);
      if (!isThere) continue;
      const Models::Shop::Price& price = *shop->prices[line];
      const bool isEnough = Goods::Held(Kinds::TypePriceMagic) >= price.priceValue;
      pattern.resourceCountText->text = platform::Format("{0}個", price.quantity);
      pattern.needMagicText->text = std::to_string(price.priceValue);
      pattern.needMagicText->color = isEnough ? kWhite : platform::look::kAlarm;
      pattern.changeButton->SetInteractable(isEnough);
    }
  }

  void OnCreated() override {
    for (std::size_t line = 0; line < patterns.size(); ++line) {
      patterns[line].changeButton->OnPress(this,
                                           [this, line] { onClickChangeEvent(shop, shop->prices[line], 1); });
    }
  }

 private:
  struct Pattern : platform::SceneRecord {
    Ref<ui::Button> changeButton = scene["changeButton"];
    Ref<ui::Text> resourceCountText = scene["resourceCountText"];
    Ref<ui::Text> needMagicText = scene["needMagicText"];
  };

  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> itemNameText = scene["itemNameText"];
  Ref<ui::Text> wordsText = scene["wordsText"];
  std::vector<Pattern> patterns = scene["patterns"];
  Good shop;
};

class ShopView::BackgroundCard : public Card {
 public:
  void Setup(const Good& shop) override {
    this->shop = shop;
    itemImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
        ImageHelper::GetBackGroundIconPath(platform::ToInteger<i64>(shop->iconId).value_or(0)));
    newMark->SetActive(shop->newFlg);
    soldOutObject->SetActive(shop->soldOutFlg);
    ChangeSelect(false);
  }
  void ChangeSelect(bool selected) { selectedImage->SetActive(selected); }
  const Good& Shop() const { return shop; }

  void OnCreated() override {
    itemButton->OnPress(this, [this] { onClickChangeEvent(shop, nullptr, 1); });
  }

 private:
  Ref<ui::Button> itemButton = scene["itemButton"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<Object> selectedImage = scene["selectedImage"];
  Ref<Object> newMark = scene["newMark"];
  Ref<Object> soldOutObject = scene["soldOutObject"];
  Good shop;
};

// --- The shop opens.

Step ShopView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  selectCategory = std::clamp<int>(context->tabType, 1, kCategories);
  tabRow->onChange.Add(this, [this](int tab) { ChangeTab(tab + 1); });
  subResource->onBuyMagicEvent.Add(this, [this] {
    if (!Is(Kinds::TypeCategoryBackGround)) ShowGoods();  // those cost no beads
  });
  closeButton->OnPress(this, [this] {
    if (!leaving.IsRunning() && !buying.IsRunning()) leaving = StartStep(Leave());
  });
  changeButton->OnPress(this, [this] {
    if (selectBackground && !buying.IsRunning())
      buying = StartStep(Buy(selectBackground, selectBackground->prices[0], 1));
  });
  const JsonDictionary lineup = co_await Ask(Commands::ItemShop::GetAllLineup(), "商店の取得に失敗しました");
  for (int category = 1; category <= kCategories; ++category)
    categorys[category] = Read(lineup.GetObject(std::to_string(category)), category);
  SetUpTabs(lineup);
  tabRow->Choose(selectCategory - 1);
  ChangeTab(selectCategory);
  Greet();
}

// Those of the first shelf come in threes: one good in three amounts.
List<Models::Shop> ShopView::Read(const JsonObject& entries, int category) {
  constexpr int kAmounts = 3;
  const List<Models::Shop> goods = List<Models::Shop>::Of();
  int place = 0;
  for (const JsonObject& entry : entries.Collection()) {
    if (category == Kinds::TypeCategoryResource && place++ % kAmounts != 0) {
      goods->back()->AddType(entry.Dictionary());
    } else {
      goods->push_back(New<Models::Shop>(entry.Dictionary()));
    }
  }
  return goods;
}

void ShopView::SetUpTabs(const JsonDictionary& lineup) {
  for (int category = 1; category <= kCategories; ++category) {
    const bool isNew =
        std::ranges::any_of(categorys[category], [](const Good& shop) { return shop->newFlg; });
    bool hasBadge = false;
    for (const JsonObject& badge : lineup.GetObject("item_shop_badges").Collection())
      hasBadge = hasBadge || badge.As<i32>() == category;
    newMarks[category - 1]->SetActive(isNew);
    badges[category - 1]->SetActive(hasBadge && !isNew);
  }
}

void ShopView::Greet() const {
  constexpr i64 kRare = 10240002, kUsual = 10240001;
  SoundService::Instance()->LoadAndPlay_Voice(UserService::Instance()->status->mainCardId,
                                              platform::Random::Range(1, 10) < 3 ? kRare : kUsual);
}

// --- The shelves.

void ShopView::ChangeTab(int category) {
  selectCategory = category;
  seen[category] = true;
  if (category <= std::ssize(backGrounds)) backGroundImage->sprite = backGrounds[category - 1];
  scrollPager->AllChildDestroy();
  backgroundPager->AllChildDestroy();
  cards.clear();
  ShowGoods();
  if (Is(Kinds::TypeCategoryBackGround)) {  // frames without a picture complete the page
    constexpr int kFewest = 8, kColumns = 4;
    const int count = static_cast<int>(cards.size());
    const int places = std::max(kFewest, (count + kColumns - 1) / kColumns * kColumns);
    for (int place = count; place < places; ++place) backgroundPager->SetChild(*emptyPrefab.Create());
  }
  (Is(Kinds::TypeCategoryBackGround) ? backgroundPager : scrollPager)->SetForcePageOne();
}

// Anew with what the player holds now.
void ShopView::ShowGoods() {
  const List<Models::Shop>& goods = categorys[selectCategory];
  const bool areBackgrounds = Is(Kinds::TypeCategoryBackGround);
  comingSoon->SetActive(goods.empty());
  scrollPager->object.SetActive(!areBackgrounds && !goods.empty());
  backgroundWindow->SetActive(areBackgrounds && !goods.empty());
  const Ref<ScrollPager>& pager = areBackgrounds ? backgroundPager : scrollPager;
  for (std::size_t place = 0; place < goods.size(); ++place) {
    if (place == cards.size()) {
      cards.push_back(MakeCard());
      pager->SetChild(cards.back()->object);
    }
    cards[place]->Setup(goods[place]);
  }
  for (std::size_t place = 0; place < cards.size(); ++place)
    cards[place]->object.SetActive(place < goods.size());
  if (areBackgrounds) ShowBackground(nullptr);
}

Ref<ShopView::Card> ShopView::MakeCard() {
  Ref<Card> card;
  if (Is(Kinds::TypeCategoryResource)) {
    card = resourcePrefab.Create();
  } else if (Is(Kinds::TypeCategoryBackGround)) {
    card = backgroundPrefab.Create();
    card->onClickChangeEvent = {this, [this](const Good& shop, const Price&, i32) {
                                  ShowBackground(shop == selectBackground ? nullptr : shop);
                                }};
    return card;
  } else {
    card = itemPrefab.Create();
  }
  card->onClickChangeEvent = {this, [this](const Good& shop, const Price& price, i32 count) {
                                if (!buying.IsRunning()) buying = StartStep(Buy(shop, price, count));
                              }};
  return card;
}

void ShopView::ShowBackground(const Good& shop) {
  selectBackground = shop;
  operationField->SetActive(static_cast<bool>(shop));
  for (const Ref<Card>& card : cards) {
    if (const Ref<BackgroundCard> background = card->object.Get<BackgroundCard>())
      background->ChangeSelect(shop && background->Shop() == shop);
  }
  if (!shop) return;
  const bool isEnough = Goods::Held(Kinds::TypePriceBattleCoin) >= shop->priceValue;
  itemNameText->text = shop->name;
  itemDescriptionText->text = shop->description;
  needCoinText->text = std::to_string(shop->priceValue);
  needCoinText->color = isEnough || shop->soldOutFlg ? kWhite : platform::look::kAlarm;
  changeButton->SetInteractable(isEnough && !shop->soldOutFlg);
  StartStep(LoadBackground(shop));
}

// The player may have chosen another one meanwhile.
Step ShopView::LoadBackground(Good shop) {
  itemImage->object.SetActive(false);
  const i64 id = platform::ToInteger<i64>(shop->iconId).value_or(0);
  const platform::SpritePtr picture =
      co_await AssetBundleService::LoadAssetAsync<platform::Sprite>(ImageHelper::GetBackGroundPath(id));
  if (shop != selectBackground || !picture) co_return;
  itemImage->sprite = picture;
  itemImage->object.SetActive(true);
}

// --- Something is bought.

Step ShopView::Buy(Good shop, Price price, i32 count) {
  const auto check = std::make_shared<ShopBuyItemCheckPopUpContext>();
  check->shop = shop;
  check->price = price;
  check->itemNum = Is(Kinds::TypeCategoryResource) ? -1 : count;
  co_await ShowUntilClosed(check);
  if (!check->isConfirmed) co_return;

  std::string_view currency = "money";
  if (Is(Kinds::TypeCategoryResource) || shop->priceType == Kinds::TypePriceMagic) {
    currency = "magic";
  } else if (Is(Kinds::TypeCategoryBackGround) || shop->priceType == Kinds::TypePriceBattleCoin) {
    currency = "battle_coin";
  } else if (shop->priceType == Kinds::TypePriceLapisLazuli) {
    currency = "37010001";
  }
  JsonDictionary assumed = JsonDictionary::Of({});
  assumed.Set(currency, i64{price->priceValue} * count);
  co_await RpcService::Instance()->CallWait(
      Commands::ItemShop::Buy(platform::ToInteger<i32>(price->itemShopId).value_or(0), count, assumed));

  const auto completion = std::make_shared<ShopBuyItemCompletionPopUpContext>();
  completion->shop = shop;
  completion->itemCount = Is(Kinds::TypeCategoryResource) ? price->quantity : count;
  co_await ShowUntilClosed(completion);
  co_await UpdateWindow();
}

Step ShopView::UpdateWindow() {
  if (!Is(Kinds::TypeCategoryResource)) {
    categorys[selectCategory] =
        Read(co_await AskList(Commands::ItemShop::GetLineup(selectCategory)), selectCategory);
  }
  ShowGoods();
}

Step ShopView::Leave() {
  JsonCollection categories = JsonCollection::Of({});
  for (int category = 1; category <= kCategories; ++category) {
    if (seen[category]) categories.AddObject(category);
  }
  co_await RpcService::Instance()->CallWait(
      Commands::ItemShop::ResetNews(JsonDictionary::Of({{"categories", categories}})));
  const std::shared_ptr<Context> closed = context;
  RemoveSelf();
  closed->onCloseEvent();
}

namespace {

const platform::Screen<ShopView> screen("ShopView");

}  // namespace

}  // namespace Korvath
