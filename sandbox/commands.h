#pragma once
#include "core/json.h"

namespace sandbox {

// Changes what depends on the arguments or on the player: in the answer, which is the file's until then, and
// in what is kept of the player.
void FinishAnswer(const std::string& command, const Korvath::JsonCollection& args,
                  Korvath::JsonDictionary player, const Korvath::JsonObject& answer);

}  // namespace sandbox
