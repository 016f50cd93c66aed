#pragma once
#include "core/model.h"

// The stories that the player has seen and can read again: parts, their chapters, and the stages of those.
namespace Korvath::Models {

// Records under their ids, in the order of the answer.
template <class T>
struct ById {
  std::vector<std::pair<std::string, Shared<T>>> entries;

  auto begin() const { return entries.begin(); }
  auto end() const { return entries.end(); }
  std::size_t size() const { return entries.size(); }
  // Nothing when there is none.
  Shared<T> Find(std::string_view id) const {
    for (const auto& [key, record] : entries) {
      if (key == id) return record;
    }
    return nullptr;
  }
  // Members that are no maps are left out.
  static ById Of(const JsonDictionary& from) {
    ById records;
    for (const auto& [key, value] : from) {
      if (value.IsDictionary()) records.entries.emplace_back(key, New<T>(value.Dictionary()));
    }
    return records;
  }
};

struct ScenarioCollectionMainQuestStage : Model {
  using Model::Model;
  std::string questId = in.Str("quest_id");
  std::string partId = in.Str("part_id");
  std::string chapterId = in.Str("chapter_id");
  std::string stageId = in.Str("stage_id");
  std::string cardId = in.Str("card_id");
  std::string questName = in.Str("quest_name");
  std::string questType = in.Str("quest_type");
  std::string partName = in.Str("part_name");
  std::string chapterName = in.Str("chapter_name");
};

struct ScenarioCollectionMainQuestChapter : Model {
  using Model::Model;
  std::string chapterName = in.Str("chapter_name");
  ById<ScenarioCollectionMainQuestStage> stages =
      ById<ScenarioCollectionMainQuestStage>::Of(in.Object("stages").Dictionary());
};

struct ScenarioCollectionMainQuestPart : Model {
  using Model::Model;
  std::string partName = in.Str("part_name");
  ById<ScenarioCollectionMainQuestChapter> chapters =
      ById<ScenarioCollectionMainQuestChapter>::Of(in.Object("chapters").Dictionary());
};

struct ScenarioCollectionMainQuests {
  explicit ScenarioCollectionMainQuests(const JsonDictionary& from = {});
  ById<ScenarioCollectionMainQuestPart> parts;
};

// What one line of a talk script says after its command. The first of it may be a hero.
struct ScenarioCommand {
  explicit ScenarioCommand(const JsonObject& arguments = {});
  std::string arg1;
  std::string arg2;
  std::string arg3;
  std::string arg4;
  std::string arg5;
  std::string cardId;
  std::string cardName;
};

}  // namespace Korvath::Models
