#pragma once
#include "battle/command.h"

namespace Korvath::Battle {

// Makes commands from the server's script of a round, and has everything loaded that they will show. Throws
// for a script that lacks what it must have.
class CommandBuilder {
 public:
  // With all that stands below it. What nobody knows is waited for.
  static CommandPtr Build(const JsonDictionary& node);

 private:
  static CommandPtr BuildTurn(const JsonDictionary& node);
  static CommandPtr BuildTurns(const JsonDictionary& node);
};

// The commands that show something themselves; nothing for an unknown type.
CommandPtr MakePresentation(std::string type, const JsonDictionary& node);

// A blow, with everything that it brings about, and a healing.
CommandPtr BuildDamage(const JsonDictionary& node);
CommandPtr BuildRecovery(const JsonDictionary& node);
// One of the player's heroes has fallen, and all see it.
CommandPtr MakeDeathCutin(std::int64_t cardId);

}  // namespace Korvath::Battle
