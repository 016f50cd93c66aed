/*
 * Gives a test a logged-in player whose requests look synchronous. Call waits for each answer, and
 * Enter and Win use it to play a stage by commands alone. Enter also fills shared, which
 * OpenBattle hands to the battle view, so Enter has to come first.
 */
#pragma once
#include "battle/battle_view.h"
#include "net/commands/quests.h"
#include "records/master_service.h"
#include "services/rpc_service.h"
#include "support/client.h"

namespace Korvath {

// A player who can ask the server for anything, and send a deck to a stage.
class PlayerClient : public Client {
 protected:
  PlayerClient() {
    LogIn();
    LoadBundles({"Common", "Icons", "BattleImages", "Characters/chara_r_s", "Characters/chara_r_l"});
    MasterService::Instance()->SetAppInit(Call({"General.app_init", JsonCollection::Of({})}).Dictionary());
  }

  // The body of the answer.
  JsonObject Call(RpcCommand command) {
    // Stays empty until the callback fills it. The callback holds a reference to this local, so
    // the function waits here until the answer has come.
    std::optional<JsonObject> answer;
    RpcService::Instance()->Call(std::move(command),
                                 {&listener, [&](const JsonObject& body) { answer = body; }});
    WaitUntil([&] { return answer.has_value(); });
    return *answer;
  }

  void Enter(i64 questId, int deck = 0) {
    const JsonObject quest = Call(Commands::Quest::MainEnter(questId, deck, false, 0, 0, 0, false));
    shared = New<Models::QuestShared>(quest.Dictionary(), false, deck);
    shared->QuestTitle = quest["quest_name"].ToString();
    shared->BackgroundName = "bg_shrine";
    shared->BgmName = "bgm_003";
  }
  // All battles of the stage.
  void Win() {
    JsonObject end;
    // The inner loop plays rounds until one is won. Its last answer stays in end, and has_next
    // from it decides whether another battle follows.
    do {
      Call(Commands::Quest::Battle());
      do {
        Call(Commands::Quest::StartRound());
        end = Call(Commands::Quest::EndRound());
      } while (!end["win"].As<bool>());
      Call(Commands::Quest::Next());
    } while (end["has_next"].As<bool>());
  }
  void OpenBattle() { Open(std::make_shared<BattleViewContext>(shared)); }
  Battle::BattleEngine& Engine() const { return *Battle::BattleEngine::Instance(); }

  Shared<Models::QuestShared> shared;
  platform::Living listener;
};

}  // namespace Korvath
