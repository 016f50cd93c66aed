/*
 * Builds the tree of seen stories from its outermost map, and splits the arguments of a script
 * line into fields.
 */
#include "records/scenario_collection.h"

namespace Korvath::Models {

ScenarioCollectionMainQuests::ScenarioCollectionMainQuests(const JsonDictionary& from)
    : parts(ById<ScenarioCollectionMainQuestPart>::Of(from)) {}

// A map as the first argument is a hero: its id and name are taken and arg1 stays empty, instead
// of holding the map as text.
ScenarioCommand::ScenarioCommand(const JsonObject& arguments)
    : arg1(arguments[0].IsDictionary() ? std::string() : arguments[0].ToString()),
      arg2(arguments[1].ToString()),
      arg3(arguments[2].ToString()),
      arg4(arguments[3].ToString()),
      arg5(arguments[4].ToString()),
      cardId(arguments[0]["card_id"].ToString()),
      cardName(arguments[0]["card_name"].ToString()) {}

}  // namespace Korvath::Models
