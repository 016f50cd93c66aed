#include "battle/engine.h"
#include "contexts/battle.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/user_service.h"
#include "widgets/buttons/wake_later.h"
#include "widgets/figures/lwf_player.h"

// The questions of a battle.
namespace Korvath::Battle {

namespace {

// What it costs, what is left then, and the way to the shop.
template <class Offer>
class BattleOfferView : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto offer = event.GetContext<Offer>();
    const i64 has = UserService::Instance()->resource->magic, next = has - offer->Need;
    needValueText->text = std::to_string(offer->Need);
    hasValueText->text = std::to_string(has);
    useValueText->text = platform::Format("({0})", -offer->Need);
    nextValueText->text = next < 0 ? platform::Format("不足 {0}", -next) : std::to_string(next);
    decideButton->SetInteractable(next >= 0);
    arrowLwf->Load();
    WakeLater(decideButton);
    Answer(decideButton, offer->OnDecide);
    Answer(cancelButton, offer->OnCancel);
    Answer(buyButton, offer->OnBuy);
    co_return;
  }

 private:
  // The callback may open the same question again.
  void Answer(const Ref<ui::Button>& button, const Callback<void()>& callback) {
    button->OnPress(this, [this, callback] {
      RemoveSelf();
      callback();
    });
  }

  Ref<ui::Button> decideButton = scene["decideButton"];
  Ref<ui::Button> buyButton = scene["buyButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
  Ref<ui::Text> needValueText = scene["needValueText"];
  Ref<ui::Text> hasValueText = scene["hasValueText"];
  Ref<ui::Text> useValueText = scene["useValueText"];
  Ref<ui::Text> nextValueText = scene["nextValueText"];
  Ref<UILWFPlayer> arrowLwf = scene["arrowLwf"];
};

struct BattleContinueView : BattleOfferView<BattleContinueViewContext> {};
class BattleRecoveryVitalView : public BattleOfferView<BattleRecoveryVitalViewContext> {
 public:
  void OnCreated() override {
    constexpr int kFull = 100;
    nowGauge->SetVitality(BattleEngine::Valid() ? BattleEngine::Instance()->Vitality() : 0);
    fullGauge->SetVitality(kFull);
  }

 private:
  Ref<PowerGauge> nowGauge = scene["nowGauge"];
  Ref<PowerGauge> fullGauge = scene["fullGauge"];
};

const platform::Screen<BattleContinueView> continueView("BattleContinueView");
const platform::Screen<BattleRecoveryVitalView> recoveryView("BattleRecoveryVitalView");

class GiveupQuestion : public ViewBase {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    const auto context = event.GetContext<BattleGiveupViewContext>();
    decideButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->OnDecide();
    });
    cancelButton->OnPress(this, [this, context] {
      RemoveSelf();
      context->OnCancel();
    });
    co_return;
  }

 private:
  Ref<ui::Button> decideButton = scene["decideButton"];
  Ref<ui::Button> cancelButton = scene["cancelButton"];
};

// A floor of the tower brings no chests.
struct BattleTowerBattleGiveupView : GiveupQuestion {};
class BattleGiveupView : public GiveupQuestion {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    co_await GiveupQuestion::OnViewDidLoad(event);
    const auto context = event.GetContext<BattleGiveupViewContext>();
    for (int rarity = 1; rarity <= static_cast<int>(boxIcons.size()); ++rarity) {
      const auto boxes = context->Shared->Boxes.find(rarity);
      const int count = boxes == context->Shared->Boxes.end() ? 0 : boxes->second;
      boxIcons[rarity - 1]->Initialize(count);
      if (count == 0) boxIcons[rarity - 1]->Dim();
    }
  }

 private:
  std::array<Ref<BoxIcon>, 4> boxIcons = scene["boxIcons"];
};

const platform::Screen<BattleGiveupView> giveupView("BattleGiveupView");
const platform::Screen<BattleTowerBattleGiveupView> towerGiveupView("BattleTowerBattleGiveupView");

}  // namespace

}  // namespace Korvath::Battle
