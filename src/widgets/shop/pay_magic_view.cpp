/*
 * Asks the player to agree to a price in magic and reports the answer through isPaid in the shared
 * context. Nothing is deducted here; the views only compare the price with the balance in
 * UserService. OnViewDidLoad fills in the texts, wires the buttons and calls Show, which runs
 * again through the callback given to BuyMagic. The lacking variant fills four more texts and then
 * follows the same path, while the warning pop-up only shows two values and closes.
 */
#include "contexts/expedition.h"
#include "contexts/shop.h"
#include "platform/objects/scenes.h"
#include "platform/system/content.h"
#include "platform/text.h"
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "services/user_service.h"
#include "widgets/buttons/wake_later.h"

namespace Korvath {

namespace {

class PayMagicView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<PayMagicViewContext>();
    titleText->text = context->title;
    areaText->text = context->message;
    beforeCapacityText->text = context->before;
    afterCapacityText->text = context->after;
    remarkText->text = context->remark;
    // An empty picture or button text in the context leaves what the layout has.
    if (!context->picture.empty()) signImage->sprite = platform::Content::Sprite(context->picture);
    if (!context->yes.empty()) decisionButton->text = context->yes;
    if (context->price > 0) WakeLater(decisionButton);
    decisionButton->OnPress(this, [this] {
      // Set before the view is removed, so that whoever waits for its end finds the answer.
      // Closing leaves isPaid untouched.
      context->isPaid = true;
      RemoveSelf();
    });
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    // Show is passed on so that the amounts and the decision button can follow a changed balance.
    buyButton->OnPress(this, [this] { BuyMagic(this, [this] { Show(); }); });
    Show();
    co_return;
  }

 private:
  void Show() {
    // Read anew on each call, since the balance may have changed while the view was open. Holding
    // 500 at a price of 500 leaves 0 and enables the button; holding 300 shows the shortage text
    // and disables it.
    const std::int64_t held = UserService::Instance()->resource->magic, price = context->price;
    needText->text = std::to_string(price);
    beforeText->text = platform::Format("{0}(<color=red>-{1}</color>)", held, price);
    afterText->text = held < price ? "<color=red>不足しています</color>" : std::to_string(held - price);
    decisionButton->SetInteractable(held >= price);
  }

  Ref<ui::Text> titleText = scene["titleText"];
  Ref<ui::Image> signImage = scene["signImage"];
  Ref<ui::Text> areaText = scene["areaText"];
  Ref<ui::Text> beforeCapacityText = scene["beforeCapacityText"];
  Ref<ui::Text> afterCapacityText = scene["afterCapacityText"];
  Ref<ui::Text> remarkText = scene["remarkText"];
  Ref<ui::Text> needText = scene["needText"];
  Ref<ui::Text> beforeText = scene["beforeText"];
  Ref<ui::Text> afterText = scene["afterText"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> decisionButton = scene["decisionButton"];
  Ref<ui::Button> closeButton = scene["closeButton"];
  // Kept as a member because the decision button's handler uses it after OnViewDidLoad has
  // finished.
  std::shared_ptr<PayMagicViewContext> context;
};

class PayLackingView : public PayMagicView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<PayLackingViewContext>();
    // The number of texts sets the bound, so the context must supply at least four lacking values.
    for (std::size_t each = 0; each < lackingTexts.size(); ++each)
      lackingTexts[each]->text = std::to_string(context->lacking[each]);
    // The base reads the same event again as a PayMagicViewContext, so the context passed in has
    // to serve as both types.
    co_await PayMagicView::OnViewDidLoad(event);
  }

 private:
  std::array<Ref<ui::Text>, 4> lackingTexts = scene["lackingTexts"];
};

// Behaves exactly like PayMagicView; a type of its own lets it be tied to a separate screen name
// below.
class PayHurryView : public PayMagicView {};

class ChangeNeedMagicWarningPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<ChangeNeedMagicWarningPopUpContext>();
    if (!context->message.empty()) messageText->text = context->message;
    beforeText->text = std::to_string(context->beforeText);
    afterText->text = std::to_string(context->afterText);
    confirmButton->OnPress(this, [this] { RemoveSelf(); });
    co_return;
  }

 private:
  Ref<ui::Text> messageText = scene["messageText"];
  Ref<ui::Text> beforeText = scene["beforeText"];
  Ref<ui::Text> afterText = scene["afterText"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
};

const platform::Screen<PayMagicView> screen("PayMagicView");
const platform::Screen<PayHurryView> hurry("PayHurryView");
const platform::Screen<PayLackingView> lacking("PayLackingView");
const platform::Screen<ChangeNeedMagicWarningPopUp> warning("ChangeNeedMagicWarningPopUp");

}  // namespace

}  // namespace Korvath
