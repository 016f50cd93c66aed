/*
 * Adapts the general battle screen to a tower floor. Once the base view has loaded, it fills in
 * the floor number and the special effect text, then sets up the battle situation. It also
 * supplies its own give-up question, and after the server has answered it chooses where the player
 * goes next.
 */
#include "battle/battle_view.h"
#include "contexts/tower.h"
#include "net/commands/battle_tower.h"
#include "platform/objects/scenes.h"
#include "platform/text.h"
#include "services/rpc_service.h"
#include "services/save_data_service.h"
#include "stage/view_service.h"

namespace Korvath::Battle {

namespace {

// Carries the same data as the general give-up context, under a screen name of its own.
struct BattleTowerBattleGiveupViewContext : Opens<"BattleTowerBattleGiveupView", BattleGiveupViewContext> {};

// A floor of the tower. It brings no chests, and a lost fight is simply over.
class BattleTowerBattleView : public BattleView {
 public:
  Step OnViewDidLoad(ViewLoadEvent event) override {
    co_await BattleView::OnViewDidLoad(event);
    // The label's own text is the pattern, and the result overwrites it, so this can be done only
    // once per loaded view.
    towerNumberText->text = platform::Format(towerNumberText->text, shared->TowerNumber);
    specialEffectText->text = shared->SpecialEffectDescription;
    engine->battleUI->SetupBattleSituation();
  }

 protected:
  std::shared_ptr<ViewContext> GetGiveupPopupContext(Callback<void()> onDecide,
                                                     Callback<void()> onCancel) override {
    const auto question = std::make_shared<BattleTowerBattleGiveupViewContext>();
    question->Shared = shared;
    question->OnDecide = std::move(onDecide);
    question->OnCancel = std::move(onCancel);
    return question;
  }
  Step CallGiveup() override {
    const JsonObject answer = co_await RpcService::Instance()->CallWait(Commands::BattleTower::GiveUp());
    const bool saysSo =
        !SaveDataService::Instance()->GetValue(SaveDataKeys::BattleTowerBattleFailedSkip).As<bool>();
    // The failure window needs both a dead crew and no saved wish to skip it; otherwise the tower
    // screen opens at once.
    if (answer["is_crew_dead"].As<bool>() && saysSo) {
      AddModalView<BattleTowerBattleFailedViewContext>();
    } else {
      ChangeView<BattleTowerViewContext>();
    }
  }

 private:
  Ref<ui::Text> towerNumberText = scene["towerNumberText"];
  Ref<ui::Text> specialEffectText = scene["specialEffectText"];
};

const platform::Screen<BattleTowerBattleView> battle("BattleTowerBattleView");

}  // namespace

}  // namespace Korvath::Battle
