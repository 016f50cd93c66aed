#include "assets/sounds.h"
#include "contexts/shop.h"
#include "net/commands/heroes.h"
#include "net/commands/inventory.h"
#include "platform/objects/object_builder.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "services/rpc_service.h"
#include "services/sound_service.h"
#include "stage/popups.h"
#include "stage/view_service.h"
#include "widgets/items/item_icons.h"
#include "widgets/pointer/long_pointer_down.h"

namespace Korvath {

namespace {

i32 IdOf(const JsonDictionary& item) {
  return item.GetObject("item_id").As<i32>();
}

// The server tells what it did: who got it cannot be seen from here.
Step UseUp(JsonDictionary item, i32 count) {
  const JsonObject answer =
      co_await RpcService::Instance()->CallWait(Commands::ItemBox::Use(IdOf(item), count));
  const auto told = std::make_shared<MessageBoxViewContext>();
  told->message = answer["message"].ToString();
  if (!told->message.empty()) ViewService::Instance()->AddModalView(told);
}

// From one to as many as there are.
class CountChoice : public Component {
 public:
  Callback<void()> onChange;
  bool sounds = false;  // at every step

  void Setup(i32 most) {
    iMaxCount = most;
    Set(1);
  }
  i32 Count() const { return iCount; }

  void OnCreated() override {
    countMinButton->OnPress(this, [this] { Set(1); });
    countMaxButton->OnPress(this, [this] { Set(iMaxCount); });
    countMinus->OnLongPointerDownAsObservable().Add(this, [this] { Turn(-1); });
    countPlus->OnLongPointerDownAsObservable().Add(this, [this] { Turn(1); });
  }

 private:
  void Turn(i32 by) {
    if (iCount + by < 1 || iCount + by > iMaxCount) return;
    if (sounds) SoundService::Instance()->PlaySe(Sounds::kCount);
    Set(iCount + by);
  }
  void Set(i32 number) {
    iCount = std::max(1, std::min(number, iMaxCount));
    count->text = std::to_string(iCount);
    countMinButton->SetInteractable(iCount > 1);
    countMinusButton->SetInteractable(iCount > 1);
    countPlusButton->SetInteractable(iCount < iMaxCount);
    countMaxButton->SetInteractable(iCount < iMaxCount);
    onChange();
  }

  Ref<ui::Text> count = scene["count"];
  Ref<ui::Button> countMinButton = scene["countMinButton"];
  Ref<ui::Button> countMinusButton = scene["countMinusButton"];
  Ref<ui::Button> countPlusButton = scene["countPlusButton"];
  Ref<ui::Button> countMaxButton = scene["countMaxButton"];
  Ref<ObservableLongPointerDownTrigger> countMinus =
      countMinusButton->object.GetOrAdd<ObservableLongPointerDownTrigger>();
  Ref<ObservableLongPointerDownTrigger> countPlus =
      countPlusButton->object.GetOrAdd<ObservableLongPointerDownTrigger>();
  i32 iCount = 1, iMaxCount = 1;
};

// --- Using.

// A supply, a booster or a background; the kinds differ in their words.
class UseItemView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<UseSupplyViewContext>();
    const JsonDictionary& item = context->item;
    itemImage->Initialize(item);
    itemName->text = item.GetObject("item_name").ToString();
    description->text = item.GetObject("description").ToString();
    constexpr i64 kKept = 2;
    const std::string view = context->GetViewName();
    const bool isSupply = view == "UseSupplyView";
    titleText->text = isSupply ? "備品の使用" : view == "UseBoosterView" ? "産魂の使用" : "背景絵巻の使用";
    warningText->object.SetActive(isSupply && item.GetObject("usable_type").As<i64>() != kKept);
    useButton->OnPress(this, [this] {
      if (!sending.IsRunning()) sending = StartStep(Use());
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Step Use() {
    co_await UseUp(context->item, 1);
    context->isUsed = true;
    RemoveSelf();
  }

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ItemIcon> itemImage = scene["itemImage"];
  Ref<ui::Text> itemName = scene["itemName"];
  Ref<ui::Text> description = scene["description"];
  Ref<ui::Text> warningText = scene["warningText"];
  Ref<ui::Button> useButton = scene["useButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<UseSupplyViewContext> context;
  StepHandle sending;
};

class UseSuppliesView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<UseSupplyViewContext>();
    const JsonDictionary& item = context->item;
    itemImage->Initialize(item);
    itemName->text = item.GetObject("item_name").ToString();
    description->text = item.GetObject("description").ToString();
    choice->Setup(item.GetObject("quantity").As<i32>());
    useButton->OnPress(this, [this] {
      if (!sending.IsRunning()) sending = StartStep(Use());
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Step Use() {
    const auto question = std::make_shared<UseSuppliesConfirmViewContext>();
    question->quantity = choice->Count();
    co_await ShowUntilClosed(question);
    if (!question->isConfirmed) co_return;
    co_await UseUp(context->item, question->quantity);
    context->isUsed = true;
    RemoveSelf();
  }

  Ref<ItemIcon> itemImage = scene["itemImage"];
  Ref<ui::Text> itemName = scene["itemName"];
  Ref<ui::Text> description = scene["description"];
  Ref<CountChoice> choice = scene["choice"];
  Ref<ui::Button> useButton = scene["useButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<UseSupplyViewContext> context;
  StepHandle sending;
};

class UseSuppliesConfirmView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<UseSuppliesConfirmViewContext>();
    count->text = platform::Format("個数　{0}", context->quantity);
    useButton->OnPress(this, [this, context] {
      context->isConfirmed = true;
      RemoveSelf();
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> count = scene["count"];
  Ref<ui::Button> useButton = scene["useButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
};

// --- Selling.

class SaleMaterialsView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SaleMaterialsViewContext>();
    const JsonDictionary& item = context->item;
    for (const Ref<SwitchableImage>& coin : {coinIcon1, coinIcon2})
      coin->ChangeTexture(item.GetObject("price_type").ToString());
    price->text = item.GetObject("price").ToString();
    choice->sounds = true;
    choice->onChange = {this, [this] {
                          const i64 one = context->item.GetObject("price").As<i64>();
                          priceSum->text = std::to_string(one * choice->Count());
                        }};
    choice->Setup(item.GetObject("quantity").As<i32>());
    saleButton->OnPress(this, [this] {
      if (!sending.IsRunning()) sending = StartStep(Sell());
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Step Sell() {
    co_await RpcService::Instance()->CallWait(
        Commands::ItemBox::Sale(std::vector<i32>{IdOf(context->item)}, choice->Count()));
    SoundService::Instance()->PlaySe(Sounds::kSale);
    context->isSold = true;
    RemoveSelf();
  }

  Ref<ui::Text> price = scene["price"];
  Ref<ui::Text> priceSum = scene["priceSum"];
  Ref<SwitchableImage> coinIcon1 = scene["coinIcon1"];
  Ref<SwitchableImage> coinIcon2 = scene["coinIcon2"];
  Ref<CountChoice> choice = scene["choice"];
  Ref<ui::Button> saleButton = scene["saleButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<SaleMaterialsViewContext> context;
  StepHandle sending;
};

// The only one there is: nothing to choose.
class SaleMaterialView : public SaleMaterialsView {};

class SaleEquipmentsView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SaleEquipmentsViewContext>();
    i64 sum = 0;
    for (const JsonDictionary& piece : context->equipments) sum += piece.GetObject("price").As<i64>();
    price->text = std::to_string(sum);
    count->text = std::to_string(context->equipments.size());
    saleButton->OnPress(this, [this] {
      if (!sending.IsRunning()) sending = StartStep(Sell());
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Step Sell() {
    std::vector<i32> ids;
    for (const JsonDictionary& piece : context->equipments)
      ids.push_back(piece.GetObject("equipment_seq_id").As<i32>());
    co_await RpcService::Instance()->CallWait(Commands::EquipmentBox::Sale(ids));
    SoundService::Instance()->PlaySe(Sounds::kSale);
    context->isSold = true;
    RemoveSelf();
  }

  Ref<ui::Text> price = scene["price"];
  Ref<ui::Text> count = scene["count"];
  Ref<ui::Button> saleButton = scene["saleButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  std::shared_ptr<SaleEquipmentsViewContext> context;
  StepHandle sending;
};

const platform::Part<CountChoice> countChoice;
const platform::Screen<UseItemView> supply("UseSupplyView");
const platform::Screen<UseItemView> booster("UseBoosterView");
const platform::Screen<UseItemView> background("UseBackgroundSupplyView");
const platform::Screen<UseSuppliesView> supplies("UseSuppliesView");
const platform::Screen<UseSuppliesConfirmView> confirm("UseSuppliesConfirmView");
const platform::Screen<SaleMaterialView> one("SaleMaterialView");
const platform::Screen<SaleMaterialsView> several("SaleMaterialsView");
const platform::Screen<SaleEquipmentsView> equipments("SaleEquipmentsView");

}  // namespace

}  // namespace Korvath
