/*
 * Turns the script of a round into a tree of commands by calling Build recursively on each node.
 * Containers build their children first-hand, and types not handled here go to MakePresentation,
 * with CommandUnknown as the last resort. BuildTurns also inserts extra turns for fallen heroes,
 * relying on flags kept on the battle units, so building a script changes state outside the tree.
 */
#include "battle/command_builder.h"

#include "battle/command_manager.h"
#include "battle/engine.h"

namespace Korvath::Battle {

namespace {

// A list must be there, even an empty one.
JsonCollection Children(const JsonDictionary& node) {
  const JsonCollection children = node.At("children").Collection();
  if (children.IsNothing()) throw std::runtime_error("a battle command without the list of its parts");
  return children;
}

template <class Container>
CommandPtr BuildAll(const JsonDictionary& node, const JsonCollection& children) {
  const auto container = std::make_shared<Container>(node);
  for (const JsonObject& child : children) container->Entry(CommandBuilder::Build(child.Dictionary()));
  return container;
}

// Waits for its frames, whatever the script says: a command that is newer than this client ends as well.
class CommandUnknown : public Command {
 public:
  explicit CommandUnknown(const JsonDictionary& node) : Command(node) {
    breakType = BreakType::Manual;
    // Without a positive duration it counts as triggered and finished from the start, so nothing
    // waits for it.
    if (frameMax <= 0) EndBeforeItBegins();
  }
};

}  // namespace

CommandPtr CommandBuilder::Build(const JsonDictionary& node) {
  const std::string type = node.At("command_type").ToString();
  if (type == "turns") return BuildTurns(node);
  if (type == "turn") return BuildTurn(node);
  if (type == "commands") return BuildAll<CommandSet>(node, Children(node));
  if (type == "chain") return BuildAll<CommandChain>(node, node.GetObject("children").Collection());
  if (type == "damage") return BuildDamage(node);
  if (type == "recovery") return BuildRecovery(node);
  const CommandPtr shown = MakePresentation(type, node);
  return shown ? shown : std::make_shared<CommandUnknown>(node);
}

CommandPtr CommandBuilder::BuildTurn(const JsonDictionary& node) {
  const auto turn = std::make_shared<CommandTurn>(node);
  for (const char* part : {"before_command", "command"}) {
    const JsonObject command = node.GetObject(part);
    if (!command.IsNothing()) turn->Entry(Build(command.Dictionary()));
  }
  const JsonObject after = node.GetObject("after_command");
  // Kept in a queue of its own, which the turn opens only when everything before it has finished.
  if (!after.IsNothing()) turn->EntryAfterCommand(Build(after.Dictionary()));
  return turn;
}

CommandPtr CommandBuilder::BuildTurns(const JsonDictionary& node) {
  const auto turns = std::make_shared<CommandTurns>(node);
  const UnitManager& units = BattleEngine::Instance()->unitManager;
  for (const JsonObject& child : Children(node)) {
    const auto turn = std::dynamic_pointer_cast<CommandTurn>(Build(child.Dictionary()));
    if (!turn) throw std::runtime_error("a round's script has something else among its turns");
    turns->Entry(turn);
    // Who falls in it is mourned before the next one.
    for (const Ref<BattleUnit>& unit : units.GetAll("right")) {
      // The second flag stays on the unit, so a hero gets one cut-in however many later turns are
      // built.
      if (!unit->playDeathAnimation || unit->playedDeathAnimation) continue;
      unit->playedDeathAnimation = true;
      // The cut-in reuses the fallen turn's index, so the reported turn does not change. It names
      // no targets, so it waits for none and shows no skill name.
      const auto cutin = std::make_shared<CommandTurn>(
          JsonDictionary::Of({{"chara", units.GetIndex(*unit)}, {"index", turn->index}}));
      // Both are marked because CommandTurns may trigger while only marked turns are left waiting.
      cutin->isDeathAnimation = turn->isDeathAnimation = true;
      cutin->Entry(MakeDeathCutin(unit->model->cardId));
      turns->Entry(cutin);
    }
  }
  return turns;
}

}  // namespace Korvath::Battle
