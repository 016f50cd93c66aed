/*
 * Builds the quest result records and turns color names into colors.
 */
#include "records/quest_finish.h"

namespace Korvath::Models {

DropCard::DropCard(const JsonDictionary& from) : Model(from) {}
QuestFinish::QuestFinish(const JsonDictionary& from) : Model(from) {}

platform::Color QuestFinish::ColorOf(std::string_view name) {
  if (name == "yellow") return {1, 235 / 255.f, 4 / 255.f, 1};
  if (name == "red") return {1, 0, 0, 1};
  // Any other name, an empty one included, gives white.
  return {1, 1, 1, 1};
}

}  // namespace Korvath::Models
