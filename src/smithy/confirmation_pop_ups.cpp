#include "contexts/shop.h"
#include "net/commands/facilities.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/user_service.h"
#include "smithy/smithy_fields.h"
#include "widgets/buttons/wake_later.h"
#include "widgets/items/smithy_use_item_field.h"

namespace Korvath {

namespace {

// --- The price, once more.

class SmithyConfirmationPopUp : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    context = event.GetContext<SmithyConfirmationPopUpContext>();
    closeButton->OnPress(this, [this] { RemoveSelf(); });
    confirmButton->OnPress(this, [this] {
      context->isConfirmed = true;
      RemoveSelf();
    });
    buyButton->OnPress(this, [this] { BuyMagic(this, [this] { Show(); }); });
    Show();
    co_return;
  }

 protected:
  virtual void Show() {
    useItemField->Setup();
    resourceField->Show(context->cost);
  }

  Ref<ui::Button> closeButton = scene["closeButton"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> confirmButton = scene["confirmButton"];
  Ref<SmithyUseItemField> useItemField = scene["useItemField"];
  Ref<SmithyResourceField> resourceField = scene["resourceField"];
  std::shared_ptr<SmithyConfirmationPopUpContext> context;
};

// --- What is missing, and its price in beads.

class SmithyMagicConfirmationPopUp : public SmithyConfirmationPopUp {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto question = event.GetContext<SmithyConfirmationPopUpContext>();
    const JsonDictionary estimate =
        co_await Ask(Commands::Facility::EstimateMagic(SmithyResourceField::Assumed(question->cost)));
    question->needMagic = estimate.GetObject("need_magic").As<i32>();
    WakeLater(confirmButton);
    co_await SmithyConfirmationPopUp::OnViewDidLoad(event);
  }

 private:
  void Show() override {
    constexpr platform::Color kRed{1, 0, 0, 1}, kYellow{1, 235 / 255.0f, 4 / 255.0f, 1};
    const Models::UserResource& own = *UserService::Instance()->resource;
    const i64 held[] = {own.resource1, own.resource2, own.resource3, own.resource4};
    const i64 magic = own.magic, price = context->needMagic;
    useItemField->Setup();
    for (std::size_t at = 0; at < shortageTexts.size(); ++at)
      shortageTexts[at]->text = std::to_string(std::max<i64>(0, context->cost.resources[at] - held[at]));
    needMagicText->text = std::to_string(price);
    beforeMagicText->text = platform::Format("{0}(<color=red>-{1}</color>)", magic, price);
    afterMagicText->text = magic < price ? "不足しています" : std::to_string(magic - price);
    afterMagicText->color = magic < price ? kRed : kYellow;
    confirmButton->SetInteractable(magic >= price);
  }

  std::array<Ref<ui::Text>, 4> shortageTexts = scene["shortageTexts"];
  Ref<ui::Text> needMagicText = scene["needMagicText"];
  Ref<ui::Text> beforeMagicText = scene["beforeMagicText"];
  Ref<ui::Text> afterMagicText = scene["afterMagicText"];
};

// The same words for engraving stand in their layouts.
class SmithyEngraveConfirmationPopUp : public SmithyConfirmationPopUp {};
class SmithyEngraveMagicConfirmationPopUp : public SmithyMagicConfirmationPopUp {};

const platform::Screen<SmithyConfirmationPopUp> produce("SmithyConfirmationPopUp");
const platform::Screen<SmithyMagicConfirmationPopUp> produceMagic("SmithyMagicConfirmationPopUp");
const platform::Screen<SmithyEngraveConfirmationPopUp> engrave("SmithyEngraveConfirmationPopUp");
const platform::Screen<SmithyEngraveMagicConfirmationPopUp> engraveMagic(
    "SmithyEngraveMagicConfirmationPopUp");

}  // namespace

}  // namespace Korvath
