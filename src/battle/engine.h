#pragma once
#include "battle/battle_tutorial.h"
#include "battle/command_manager.h"
#include "battle/hud.h"
#include "battle/resources.h"
#include "battle/stage.h"
#include "battle/unit.h"
#include "core/singleton.h"
#include "net/rpc_caller.h"

namespace Korvath::Battle {

// Asks the server for one round after the other, shows each, and tells when the battle is over. It decides
// nothing itself.
class BattleEngine : public SingletonComponent<BattleEngine> {
 public:
  // The server's last answer; nothing in the staged battles of the prologue and the tutorial.
  Event<JsonObject> FinishEvent;

  void Initialize(Shared<Models::QuestShared> shared);
  void Play();  // the first round
  // A round that the caller has got himself.
  Step PlayByScript(JsonDictionary round);
  void InvokeSpecialSkill(i64 slot);
  void Retry();  // the player has paid to go on
  bool IsTutorial() const { return tutorialCount > 0; }
  void OnCheckPoint() { tutorial->OnCheckPoint(); }  // the player has used what the tutorial points at

  int Vitality() const { return vitality; }  // for special skills, up to 100
  void SetVitality(int value);
  void AddBox(int rarity);
  RpcCommand CommandBattle() const;

  const Ref<Object> world = scene["world"];  // where the figures stand
  const Ref<BattleBackground> background = scene["background"];
  const Ref<BattleOverlay> overlay = scene["overlay"];
  const Ref<BattleResourceLoader> resources = scene["resources"];
  const Ref<BattleUI> battleUI = scene["battleUI"];
  const Ref<BattleTutorial> tutorial = scene["tutorial"];
  UnitManager unitManager;
  CommandManager commandManager;
  Shared<Models::QuestShared> shared;

  bool isPlay = false;              // from the first round on
  bool isSpecialSkillUsed = false;  // in this round

  void OnUpdate() override;

 private:
  RpcCommand CommandStartRound() const;
  RpcCommand CommandEndRound() const;
  void StartRound();
  Step InnerStartRound();
  Step SetUpBattleScene(JsonDictionary round);
  Step ShowBeginning();
  Step EnterEnemies();
  Step InnerEndRound();
  Step InnerInvokeSpecialSkill(i64 slot);
  Step InnerRetry();

  // The prologue's battle ends as its story wants it.
  Step DemoFinish();
  Step DemoDestroyUnits();

  // The first battle waits while it is explained.
  Step TutorialStartRound();
  void OnEndTutorial();
  void TutorialFinish();
  Step TutorialInvokeSpecialSkill();

  int vitality = 0;
  int tutorialCount = 0;  // the round, and the scene that explains it; 0 in all other battles
  bool isLoading = false;
};

}  // namespace Korvath::Battle
