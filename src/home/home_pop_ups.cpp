#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "contexts/home.h"
#include "contexts/roster.h"
#include "contexts/shop.h"
#include "core/config_service.h"
#include "net/commands/events.h"
#include "net/commands/heroes.h"
#include "platform/objects/scenes.h"
#include "platform/outside/community.h"
#include "records/card_helper.h"
#include "records/love.h"
#include "records/poster.h"
#include "services/rpc_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/heroes/marks.h"
#include "widgets/lists/flick_handler.h"
#include "widgets/lists/scroll_pager.h"
#include "widgets/outside.h"

namespace Korvath {

// The heroes of an event.
class HomeEventPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<HomeEventPopUpContext>();
    titleText->text = context->title;
    for (const auto& hero : context->cardsList) {
      const Ref<EventCard> card = cardPrefab.Create(grid);
      card->icon->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
          ImageHelper::GetCardIconMPath(hero->cardId, hero->rarity, hero->colorType));
      card->nameText->text = hero->cardName;
      card->raceIcon->ChangeTexture(platform::ToText(hero->tribe));
    }
    closeButton->OnPress(this, [this] {
      RpcService::Instance()->Call(Commands::Event::ConfirmPopup(), {this, [this](const JsonObject&) {
                                                                       RemoveSelf();
                                                                       context->onCloseEvent();
                                                                     }});
    });
    co_return;
  }

 private:
  struct EventCard : Component {
    Ref<ui::Image> icon = scene["icon"];
    Ref<ui::Text> nameText = scene["nameText"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
  };

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<Object> grid = scene["grid"];
  Template<EventCard> cardPrefab = scene["cardPrefab"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<HomeEventPopUpContext> context;
};

// What fond pairs have for the player.
class HomeConfirmationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<HomeConfirmationPopUpContext>();
    for (const Shared<Models::LoveBonus>& bonus : context->loveBonus) {
      const Ref<HomeLoveItemFrame> frame = framePrefab.Create();
      scrollPager->SetChild(frame->object);
      frame->itemImage->sprite =
          AssetBundleService::LoadAsset<platform::Sprite>(ImageHelper::GetItemIconPath(bonus->iconId));
      frame->charas[0]->Setup(bonus->charaData1);
      frame->charas[1]->Setup(bonus->charaData2);
    }
    closeButton->OnPress(this, [this] {
      if (!receiving.IsRunning()) receiving = StartStep(Receive());
    });
    co_return;
  }

 private:
  struct HomeLoveItemFrameChara : Component {
    void Setup(const Models::LoveBonus::CharaData& hero) {
      charaImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
          ImageHelper::GetCardIconSPath(hero.cardId, hero.rarity, hero.colorType));
      charaNameText->text = hero.cardName;
      jobIcon->ChangeTexture(i64{hero.jobId});
      raceIcon->ChangeTexture(platform::ToText(i64{hero.tribe}));
      const char rarity = CardHelper::CardIdInfo(hero.cardId).Rarity();
      frameImage->sprite = frames[rarity >= '5' ? 2 : rarity >= '3' ? 1 : 0];
    }

    Ref<ui::Image> frameImage = scene["frameImage"];
    std::array<platform::SpritePtr, 3> frames = scene["frames"];  // for low, middle and high rarity
    Ref<ui::Image> charaImage = scene["charaImage"];
    Ref<ui::Text> charaNameText = scene["charaNameText"];
    Ref<JobIcon> jobIcon = scene["jobIcon"];
    Ref<RaceIcon> raceIcon = scene["raceIcon"];
  };
  struct HomeLoveItemFrame : Component {
    std::array<Ref<HomeLoveItemFrameChara>, 2> charas = scene["charas"];
    Ref<ui::Image> itemImage = scene["itemImage"];
  };

  // The server keeps them until one try succeeds.
  Step Receive() {
    const JsonObject body = co_await RpcService::Instance()->CallWait(Commands::CardLove::ReceiveLoveBonus());
    if (body.IsNothing() || body.As<bool>()) {
      Close();
      co_return;
    }
    const auto error = std::make_shared<RequestErrorPopUpContext>();
    error->errorMessage =
        "<size=22>"
        "通信エラーが発生しました。\nご迷惑をおかけして申し訳ありませんが\nしばらくお待ち頂いてから、\n"
        "通信環境の良い状態で、再度お試し下さい。</size>\n\n\n"
        "<color=yellow>※「後にする」を選んだ場合、\n"
        "本殿に遷移した際に再び報酬の受け取りの通信が発生します。</color>";
    error->onConfirmEvent = {this, [this] { receiving = StartStep(Receive()); }};
    error->onCloseEvent = {this, [this] { Close(); }};
    ViewService::Instance()->AddModalView(error);
  }
  void Close() {
    RemoveSelf();
    context->OnCloseEvent();
  }

  Ref<ScrollPager> scrollPager = scene["scrollPager"];
  Template<HomeLoveItemFrame> framePrefab = scene["framePrefab"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<HomeConfirmationPopUpContext> context;
  StepHandle receiving;
};

// Large notices, one after another.
class HomePosterView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<HomePosterViewContext>();
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      context->onCloseEvent();
    });
    leftButton->OnPress(this, [this] { Show(page - 1); });
    rightButton->OnPress(this, [this] { Show(page + 1); });
    flickHandler->SetTurn({this, [this](int pages) { Show(page + pages); }});
    for (const Shared<Models::Poster>& poster : context->posterList) {
      posters.push_back(posterPrefab.Create(scrollContent));
      co_await ShowOutsidePicture(posters.back(), poster->imageUrl);
    }
    Show(1);
  }

 private:
  void Show(int shown) {
    const int last = static_cast<int>(std::ssize(posters));
    page = std::clamp(shown, 1, std::max(1, last));
    for (int at = 0; at < last; ++at) posters[at]->object.SetActive(at + 1 == page);
    pageText->text = platform::Format("{0}/{1}頁", page, last);
    leftButton->object.SetActive(page > 1);
    rightButton->object.SetActive(page < last);
  }

  Ref<FlickHandler> flickHandler = scene["flickHandler"];
  Ref<Object> scrollContent = scene["scrollContent"];
  Template<ui::Image> posterPrefab = scene["posterPrefab"];
  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Text> pageText = scene["pageText"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<HomePosterViewContext> context;
  std::vector<Ref<ui::Image>> posters;
  int page = 1;
};

// Places outside the game.
class HomeLinkPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<HomeLinkPopUpContext>();
    const auto& general = ConfigService::Instance().General;
    const std::string addresses[] = {general.GiftSiteUrl, general.ZuviUrl, general.TwitterUrl,
                                     general.LineUrl};
    for (int link = 0; link < std::ssize(links); ++link) {
      links[link]->OnPress(this, [link, address = addresses[link], isPhone = general.IsSP()] {
        if (link == kCommunity && isPhone) return platform::Community::Instance().Open(address);
        OpenOutside(address);
      });
    }
    closeButton->OnPress(this, [this] {
      RemoveSelf();
      context->OnCloseEvent();
    });
    StartStep(ShowBanners());
    co_return;
  }

 private:
  static constexpr int kCommunity = 1;

  Step ShowBanners() {
    constexpr std::string_view kBanners[] = {"gift_5d2c71e0", "zuvi_3e90a9e8", "twitter_b7d03569",
                                             "line_01b3635f"};
    for (int link = 0; link < std::ssize(links); ++link) {
      const bool hasCome = co_await ShowOutsidePicture(
          links[link]->image, platform::Format("banner/game/{0}.jpg", kBanners[link]));
      if (hasCome) links[link]->text = "";
    }
  }

  std::array<Ref<ui::Button>, 4> links = scene["links"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<HomeLinkPopUpContext> context;
};

// The page of an event that leads to heroes and to the shop. The server opens it by its name.
class InsigniaMainPageView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    charButton->OnPress(this, [] { ChangeView<AllUnitViewContext>(); });
    shopButton->OnPress(this, [] {
      const auto shop = std::make_shared<ShopViewContext>();
      shop->tabType = 2;  // items
      ViewService::Instance()->AddModalView(shop);
    });
    closeButton->OnPress(this, [] { ChangeView<HomeViewContext>(); });
    co_return;
  }

 private:
  Ref<ui::Button> charButton = scene["charButton"];
  Ref<ui::Button> shopButton = scene["shopButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

namespace {

const platform::Screen<InsigniaMainPageView> insignia("InsigniaMainPageView");
const platform::Screen<HomeEventPopUp> events("HomeEventPopUp");
const platform::Screen<HomeConfirmationPopUp> love("HomeConfirmationPopUp");
const platform::Screen<HomePosterView> posters("HomePosterView");
const platform::Screen<HomeLinkPopUp> links("HomeLinkPopUp");

}  // namespace

}  // namespace Korvath
