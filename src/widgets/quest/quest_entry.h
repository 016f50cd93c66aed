#pragma once
#include "core/model.h"
#include "net/commands/command.h"
#include "platform/objects/step.h"

namespace Korvath {

namespace Models {
struct QuestStage;
}  // namespace Models

// Sends a deck to a stage, and goes where that leads: into its story, or straight to the result. A server
// that refuses it says why, and the player chooses anew.
Step EnterQuest(RpcCommand command, Shared<Models::QuestStage> stage, bool skipsStory, int deckIndex,
                Callback<void()> onAccepted = {});

}  // namespace Korvath
