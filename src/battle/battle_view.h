#pragma once
#include "battle/engine.h"
#include "contexts/battle.h"

namespace Korvath::Battle {

// One battle of a sortie, and where the way leads from there: to the next one, back into the story, or home
// beaten.
class BattleView : public ViewBase {
 public:
  using Context = BattleViewContext;

  Step OnViewDidLoad(ViewLoadEvent event) override;
  void OnViewDidAdd(ViewLoadEvent event) override;
  void OnViewDidChange() override;
  void OnViewWillRemove() override;

 protected:
  // The tower asks and gives up in its own way.
  virtual std::shared_ptr<ViewContext> GetGiveupPopupContext(Callback<void()> onDecide,
                                                             Callback<void()> onCancel);
  virtual Step CallGiveup();

  Ref<BattleEngine> engine = scene["engine"];
  Shared<Models::QuestShared> shared;

 private:
  Step LoadUnits();
  Step Win(bool hasNext);
  Step Lose();
  void OnFinish(const JsonObject& result);
  void LeaveAfterDefeat();
  bool IsAnybodyLeft() const;

  void OpenSpecialSkillView();
  void OpenContinueView();
  void OpenGiveupView();
  Step Giveup(bool showEffect);

  bool isSkillAwaited = false;
};

}  // namespace Korvath::Battle
