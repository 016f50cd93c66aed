#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "assets/sounds.h"
#include "contexts/account.h"
#include "contexts/home.h"
#include "contexts/shop.h"
#include "core/config_service.h"
#include "core/time_helper.h"
#include "net/commands/account.h"
#include "net/commands/shop.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/system/date_time.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "services/error_service.h"
#include "services/external_caller.h"
#include "services/purchase_service.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "services/user_service.h"
#include "stage/modal_service.h"
#include "stage/view_service.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

namespace {

using Magic = Shared<Models::Magic>;

constexpr int kFirst = 1, kTimeSale = 2;       // why beads are cheaper
constexpr i32 kAgeUnknown = 0, kAgeBelow = 1;  // of the player, as far as paying goes

// In a browser the page around the game takes the money; elsewhere the device's store.
bool HasStore() {
  return IsPhone();
}

i32 Quantity(const Models::Magic& magic) {
  return magic.bargain ? magic.newQuantity : magic.quantity;
}

// --- What opens over the shop.

class MagicCompPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    magicCountText->text = platform::Format("<color=#D22FFA>{0}個</color> 購入しました",
                                            event.GetContext<MagicCompPopUpContext>()->quantity);
    compButton->OnPress(this, [this] { RemoveSelf(); });
    SoundService::Instance()->PlaySe(Sounds::kPurchase);
    co_return;
  }

 private:
  Ref<ui::Text> magicCountText = scene["magicCountText"];
  Ref<ui::Button> compButton = scene["compButton"];
};

// The device's store does not answer.
class MagicCompPopUpIPA : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    compButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Button> compButton = scene["compButton"];
};

class ConsentCheckView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    yesButton->OnPress(this, [this, context = event.GetContext<ConsentCheckViewContext>()] {
      context->isGiven = true;
      RemoveSelf();
    });
    noButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Button> yesButton = scene["yesButton"];
  Ref<ui::Button> noButton = scene["noButton"];
};

class MagicDetailPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    const Models::UserResource& own = *UserService::Instance()->resource;
    titlePayMagicCountText->text = platform::Format("{0}個", own.pay);
    titlefreeMagicCountText->text = platform::Format("{0}個", own.free);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> titlePayMagicCountText = scene["titlePayMagicCountText"];
  Ref<ui::Text> titlefreeMagicCountText = scene["titlefreeMagicCountText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// What a purchase of this week brings besides.
class MagicBuyPrivilegePopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    const auto context = event.GetContext<MagicBuyPrivilegePopUpContext>();
    const Shared<Models::MagicWeekPrize>& week = context->magicWeekPrize;
    const bool isEmpty = !week || week->prizes.empty();
    emptyObject->SetActive(isEmpty);
    noteText->object.SetActive(!isEmpty);
    noteText->text = context->areReceived ? "御統珠といっしょに、次の品が届きました。"
                                          : "今週はじめての購入で、次の品が届きます。";
    if (isEmpty) co_return;
    for (const auto& prize : week->prizes) fieldTemplate.Create(parentObject)->Setup(*prize);
  }

 private:
  class PrizeRow : public Component {
   public:
    void Setup(const Models::MagicWeekPrize::Prize& prize) {
      const bool isHero = prize.cardId != 0;
      std::string name = isHero ? prize.cardName : prize.itemName;
      const std::size_t bracket = std::min(name.find("("), name.find("（"));
      if (bracket != std::string::npos && bracket > 0) name.insert(bracket, "\n");
      itemImage->sprite = AssetBundleService::LoadAsset<platform::Sprite>(
          isHero ? ImageHelper::GetCardIconSPath(prize.cardId, 0, 0)
                 : ImageHelper::GetItemIconPath(prize.itemIconId));
      nameText->text = name;
      numText->text = platform::Format("×{0}", prize.quantity);
    }

   private:
    Ref<ui::Image> itemImage = scene["itemImage"];
    Ref<ui::Text> nameText = scene["nameText"];
    Ref<ui::Text> numText = scene["numText"];
  };

  Ref<ui::Text> noteText = scene["noteText"];
  Ref<Object> emptyObject = scene["emptyObject"];
  Template<PrizeRow> fieldTemplate = scene["fieldTemplate"];
  Ref<Object> parentObject = scene["parentObject"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// What the law wants to be said about paying.
class MagicLawView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent) override {
    const bool isSettlement = object.name == MagicSettlementLawViewContext().GetViewName();
    titleText->text = isSettlement ? "資金決済法に基づく表示" : "特定商取引法に基づく表示";
    settlementText->object.SetActive(isSettlement);
    transactionText->object.SetActive(!isSettlement);
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Text> settlementText = scene["settlementText"];
  Ref<ui::Text> transactionText = scene["transactionText"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// --- Beads for money.

class MagicView : public ViewBase {
 public:
  using Context = MagicViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;

 private:
  class BuyItem;

  Step TellOfTheStore();
  Step UpdateMagicList();
  void SetMagics();
  void SetMessage();
  void StartCount(i64 rest);
  Step CountDown(Countdown end);
  void ShowRest(i64 rest);

  StepOf<bool> MayPay();
  Step CallPayment(Magic magic);
  StepOf<bool> PayThePage(Magic magic);
  Step OnPaymentOk(i32 quantity);
  Step ShowPrizes();
  void Close();

  Ref<Object> magicObject = scene["magicObject"];
  Template<BuyItem> magicTemplate = scene["magicTemplate"];
  Ref<Object> emptyText = scene["emptyText"];
  Ref<UILWFPlayer> kaakunLwf = scene["kaakunLwf"];
  Ref<ui::Text> kaakunText = scene["kaakunText"];
  Ref<ui::Text> informationText = scene["informationText"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<Object> remainField = scene["remainField"];
  Ref<ui::Text> dayCountText = scene["dayCountText"];
  Ref<Object> hourObject = scene["hourObject"];
  std::array<Ref<ui::Text>, 6> digits = scene["digits"];  // of hours, minutes and seconds
  Ref<ui::Button> prizeButton = scene["prizeButton"];
  Ref<ui::Button> detailButton = scene["detailButton"];
  Ref<ui::Button> kessaiButton = scene["kessaiButton"];
  Ref<ui::Button> torihikiButton = scene["torihikiButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];

  std::shared_ptr<Context> context;
  List<Models::Magic> magics;
  Shared<Models::MagicWeekPrize> magicPrize;  // as the player last saw them
  i64 nextRemainTime = 0;
  i32 ageType = kAgeUnknown;
  std::optional<JsonObject> payment;  // what the page has said of it
  StepHandle counting, paying;
};

class MagicView::BuyItem : public Component {
 public:
  Callback<void(const Magic&)> onClickChangeEvent;

  void Setup(const Magic& magic) {
    this->magic = magic;
    const bool isFirst = magic->iconType == kFirst;
    firstBack->SetActive(magic->bargain && isFirst);
    timeSaleBack->SetActive(magic->bargain && magic->iconType == kTimeSale);
    defaultText->text = platform::Format("御統珠{0}個", magic->quantity);
    defaultText->object.SetActive(!magic->bargain);
    saleTitle->SetActive(magic->bargain);
    beforeText->text = platform::Format("{0}個", magic->quantity);
    constexpr float kDigit = 9, kUnit = 16;
    lineTransform->SetSize({static_cast<float>(std::to_string(magic->quantity).size()) * kDigit + kUnit,
                            lineTransform->Size().y});
    nowText->text = platform::Format("{0}個", magic->newQuantity);
    changeButton->text = platform::Format(HasStore() ? "¥{0}" : "{0}ポイント", magic->price);
    const i64 sale = platform::ToInteger<i64>(magic->saleType).value_or(0);
    saleIcon->object.SetActive(sale > 0 && saleIcon->GetTexture(magic->saleType));
    saleIcon->ChangeTexture(sale);
    StartStep(LoadPicture());
  }

  void OnCreated() override {
    changeButton->OnPress(this, [this] { onClickChangeEvent(magic); });
  }

 private:
  // Nobody waits for it; what does not come is not shown.
  Step LoadPicture() {
    itemImage->object.SetActive(false);
    const platform::PicturePtr picture = co_await AssetBundleService::LoadExternalAsync(magic->gameImageUrl);
    if (!picture) co_return;
    itemImage->sprite = platform::Sprite::Whole(picture);
    itemImage->object.SetActive(true);
  }

  Ref<Object> firstBack = scene["firstBack"];
  Ref<Object> timeSaleBack = scene["timeSaleBack"];
  Ref<ui::Image> itemImage = scene["itemImage"];
  Ref<ui::Text> defaultText = scene["defaultText"];
  Ref<Object> saleTitle = scene["saleTitle"];
  Ref<ui::Text> beforeText = scene["beforeText"];
  Ref<Object> lineTransform = scene["lineTransform"];
  Ref<ui::Text> nowText = scene["nowText"];
  Ref<SwitchableImage> saleIcon = scene["saleIcon"];
  Ref<ui::Button> changeButton = scene["changeButton"];
  Magic magic;
};

Step MagicView::OnViewDidLoad(ViewLoadEvent event) {
  context = event.GetContext<Context>();
  closeButton->OnPress(this, [this] {
    if (!paying.IsRunning()) Close();
  });
  detailButton->OnPress(this, [] { AddModalView<MagicDetailPopUpContext>(); });
  kessaiButton->OnPress(this, [] { AddModalView<MagicSettlementLawViewContext>(); });
  torihikiButton->OnPress(this, [] { AddModalView<MagicTransactionLawViewContext>(); });
  prizeButton->OnPress(this, [this] { StartStep(ShowPrizes()); });
  kaakunLwf->Load("Lwf/home/home", "navigator");
  warningText->object.SetActive(ConfigService::Instance().General.OSPlatform != Configs::General::kIPhone);
  const Ref<PurchaseService> store = PurchaseService::Instance();
  store->onLateGrant.Add(this, [this](const std::string& productId) {
    for (const Magic& magic : magics) {
      if (magic->product_id == productId) StartStep(OnPaymentOk(Quantity(*magic)));
    }
  });
  if (HasStore()) co_await store->WaitForStore();
  co_await UpdateMagicList();
  if (HasStore() && store->IsInitializeFailed()) StartStep(TellOfTheStore());
}

// It may have come to itself meanwhile.
Step MagicView::TellOfTheStore() {
  co_await ShowUntilClosed(std::make_shared<MagicCompPopUpIPAContext>());
  co_await UpdateMagicList();
}

Step MagicView::UpdateMagicList() {
  const JsonDictionary shop = co_await Ask(PurchaseService::ListMagics());
  ageType = shop.GetObject("age_type").As<i32>();
  magics = Reader(shop).Recs<Models::Magic>("lineup", Missing::AlwaysEmpty);
  informationText->text = shop.GetObject("message").ToString();
  nextRemainTime = std::max<i64>(0, shop.GetObject("buy_next_prize_rest_time").As<i64>());
  StartCount(Models::MagicWeekPrize(shop).buyPrizeRestTime);
  SetMessage();
  SetMagics();
}

void MagicView::SetMagics() {
  magicObject->DestroyChildren();
  bool isEmpty = true;
  for (const Magic& magic : magics) {
    const bool isSold = !HasStore() || PurchaseService::Instance()->IsAvailableProduct(magic->product_id);
    if (magic->available != 1 || !isSold) continue;
    const Ref<BuyItem> item = magicTemplate.Create(magicObject);
    item->Setup(magic);
    item->onClickChangeEvent = {this, [this](const Magic& wanted) {
                                  if (!paying.IsRunning()) paying = StartStep(CallPayment(wanted));
                                }};
    isEmpty = false;
  }
  emptyText->SetActive(isEmpty);
}

void MagicView::SetMessage() {
  const Shared<Models::UserStatus::MagicCampaignStatus> campaign =
      UserService::Instance()->status->magicCampaignStatus;
  kaakunText->text =
      "御統珠は <color=yellow>Varnite購入</color> や\nあらゆる <color=yellow>時間短縮</color> "
      "に使用できます。";
  if (!campaign) return;
  kaakunText->text = platform::Format(
      "{0}〜{1}メンテナンスまでの\n御統珠購入キャンペーンの対象御統珠は\n<color=yellow>累計：{2}個</"
      "color>となります。",
      campaign->startDate.Format("M/d"), campaign->endDate.Format("M/d"), campaign->quantity);
}

// --- The prizes of the week.

void MagicView::StartCount(i64 rest) {
  counting.Stop();
  remainField->SetActive(rest >= 0);
  if (rest >= 0) counting = StartStep(CountDown(Countdown(rest)));
}

// Whatever the device's clock says meanwhile.
Step MagicView::CountDown(Countdown end) {
  while (true) {
    const i64 rest = end.Rest();
    ShowRest(rest);
    co_await platform::RealSeconds(end.UntilNext());
    if (rest == 0) end = Countdown(nextRemainTime);
  }
}

void MagicView::ShowRest(i64 rest) {
  constexpr i64 kDay = 86400;
  const bool areDays = rest > kDay;
  dayCountText->object.SetActive(areDays);
  hourObject->SetActive(!areDays);
  dayCountText->text = platform::Format("{0}日", (rest + kDay - 1) / kDay);
  const i64 parts[] = {rest / 3600, rest / 60 % 60, rest % 60};
  for (std::size_t digit = 0; digit < digits.size(); ++digit) {
    const i64 part = parts[digit / 2];
    digits[digit]->text = std::to_string(digit % 2 == 0 ? part / 10 : part % 10);
  }
}

Step MagicView::ShowPrizes() {
  magicPrize = New<Models::MagicWeekPrize>(co_await Ask(Commands::MagicShop::GetWeekPrizes()));
  StartCount(magicPrize->buyPrizeRestTime);
  const auto prizes = std::make_shared<MagicBuyPrivilegePopUpContext>();
  prizes->magicWeekPrize = magicPrize;
  co_await ShowUntilClosed(prizes);
}

// --- Something is bought.

// The age is asked once, the consent every time.
StepOf<bool> MagicView::MayPay() {
  if (ageType == kAgeUnknown) {
    const auto question = std::make_shared<AgeCheckViewContext>();
    question->onCloseWindow = {this, [this](int answer) { ageType = answer; }};
    co_await ShowUntilClosed(question);
    co_await RpcService::Instance()->CallWait(Commands::Age::Set(ageType));
  }
  if (!HasStore() || ageType != kAgeBelow) co_return true;
  const auto consent = std::make_shared<ConsentCheckViewContext>();
  co_await ShowUntilClosed(consent);
  co_return consent->isGiven;
}

Step MagicView::CallPayment(Magic magic) {
  if (!co_await MayPay()) co_return;
  bool isGranted = false;
  {
    const LoadingCover cover;
    if (HasStore()) {
      // The store's receipt says nothing of them.
      magicPrize = New<Models::MagicWeekPrize>(
          (co_await RpcService::Instance()->CallWait(Commands::MagicShop::GetWeekPrizes())).Dictionary());
      isGranted = co_await PurchaseService::Instance()->Purchase(magic->product_id);
    } else {
      isGranted = co_await PayThePage(magic);
    }
  }
  if (isGranted) co_await OnPaymentOk(Quantity(*magic));
}

StepOf<bool> MagicView::PayThePage(Magic magic) {
  const Ref<ExternalCaller> page = ExternalCaller::Instance();
  payment.reset();
  page->PaymentEvent.Once(this, [this](const JsonObject& answer) { payment = answer; });
  page->CallPayment(*magic);
  co_await platform::Until([this] { return payment.has_value(); });
  const std::string status = (*payment)["status"].ToString(), id = (*payment)["payment_id"].ToString();
  if (status == "ok") {
    const JsonObject prizes = co_await RpcService::Instance()->CallWait(Commands::MagicShop::Finish(id));
    magicPrize = New<Models::MagicWeekPrize>(prizes.Dictionary());
    co_return true;
  }
  if (status == "cancel") {
    co_await RpcService::Instance()->CallWait(Commands::MagicShop::Cancel(id));
  } else {
    ErrorService::ShowError(RpcStatusCode::PAYMENT_ERROR);
  }
  co_return false;
}

Step MagicView::OnPaymentOk(i32 quantity) {
  const auto completion = std::make_shared<MagicCompPopUpContext>();
  completion->quantity = quantity;
  co_await ShowUntilClosed(completion);
  co_await UpdateMagicList();
  // They come once a week.
  const Shared<Models::MagicWeekPrize> received = std::exchange(magicPrize, nullptr);
  if (!received || received->prizes.empty()) co_return;
  const auto prizes = std::make_shared<MagicBuyPrivilegePopUpContext>();
  prizes->magicWeekPrize = received;
  prizes->areReceived = true;
  co_await ShowUntilClosed(prizes);
}

void MagicView::Close() {
  const std::shared_ptr<Context> closed = context;
  RemoveSelf();
  if (const Ref<HomeViewBase> home = ViewService::GetView<HomeViewBase>()) home->OnMagicCloseClick();
  closed->onCloseEvent();
}

const platform::Screen<MagicView> magicView("MagicView");
const platform::Screen<MagicCompPopUp> completion("MagicCompPopUp");
const platform::Screen<MagicCompPopUpIPA> noStore("MagicCompPopUpIPA");
const platform::Screen<ConsentCheckView> consent("ConsentCheckView");
const platform::Screen<MagicDetailPopUp> detail("MagicDetailPopUp");
const platform::Screen<MagicBuyPrivilegePopUp> prizes("MagicBuyPrivilegePopUp");
const platform::Screen<MagicLawView> settlement("MagicSettlementLawView");
const platform::Screen<MagicLawView> transaction("MagicTransactionLawView");

}  // namespace

}  // namespace Korvath
