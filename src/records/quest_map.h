#pragma once
#include <map>

#include "records/quest_stage.h"

namespace Korvath::Models {

// What parts and chapters of the quest map have in common.
struct QuestSection : Model {
  using Model::Model;

  // How the player fared with the stages. Known once the whole map is.
  bool isNew = false;
  bool isOpen = false;
  i32 rank = 0;
  bool isDisable = false;

  bool isRestTime = false;  // open for a time only
  i32 type = in.I32("open_type");
  i32 openLimitCount = in.I32("open_limit_count");
};

struct QuestPart : QuestSection {
  explicit QuestPart(const JsonDictionary& from = {});
  // Shows the rest time after so many seconds. True when it has just run out.
  bool UpdateTime(i64 restTime);
  // Counts on from the time shown, and gives it.
  i64 ResetTime();

  std::string partId = in.Str("part_id");
  std::string partName = in.Str("part_name");
  i64 questRestTime = in.I64("quest_rest_time");
  i64 questRestTimeView = questRestTime;
  i32 questType = in.I32("quest_type");
  std::string openDays = in.Str("open_days");  // of the week, for a place that rests on others
};

struct QuestChapter : QuestSection {
  explicit QuestChapter(const JsonDictionary& from = {});
  std::string chapterId = in.Str("chapter_id");
  std::string partId = in.Str("part_id");
  std::string chapterName = in.Str("chapter_name");
};

// The names of ranks that the quest windows compare with.
struct QuestRanks {
  static constexpr i32 typeRankUme = 0, typeRankTake = 1, typeRankMatu = 2;
  static constexpr i32 typeRankNon = 0, typeRankClear = 1, typeRankGreatClear = 2;
};

// Parts, their chapters, and the stages of those, made from the flat list of stages that an answer holds.
// Whatever is asked for and not there is nothing.
class QuestMap {
 public:
  Shared<QuestPart> getPart(std::string_view partId) const;
  List<QuestChapter> getChapters(const std::string& partId) const;
  Shared<QuestChapter> getChapter(const std::string& partId, std::string_view chapterId) const;
  List<QuestStage> getStages(const std::string& partId, const std::string& chapterId) const;

  List<QuestPart> parts;
  std::map<std::string, List<QuestChapter>> chapters;                     // by part
  std::map<std::string, std::map<std::string, List<QuestStage>>> stages;  // by part and chapter

 protected:
  // Stages without a chapter go to the one given, if any.
  void Build(const JsonCollection& rows, std::string_view otherwiseChapter);

 private:
  void SumUp() const;
};

struct QuestInfo : QuestMap {
  struct Constants : QuestRanks {
    static constexpr i32 typeLoreRankNon = 0, typeLoreRankNew = 1, typeLoreRankClear = 2,
                         typeLoreRankGreatClear = 3;
  };
  void SetQuestData(const JsonCollection& rows);
};

// The quests of events, some of which are open for a time only.
struct FestivalInfo : QuestMap {
  using Constants = QuestRanks;
  void SetFestivalData(const JsonCollection& rows);
  // Shows all rest times after so many seconds. True when one has just run out.
  bool UpdateTime(i64 restTime);
  void ResetTime();
  // Takes over how long a part is open that the player has just opened, and gives the part.
  Shared<QuestPart> UpdateLockData(const std::string& partId, const JsonDictionary& raw);

  i64 restCount = 0;  // the longest rest time
};

// The quests of weekdays: parts and stages alone.
struct WeekInfo {
  using Constants = QuestRanks;
  void SetWeekData(const JsonCollection& rows);
  Shared<QuestPart> getPart(std::string_view partId) const;
  List<QuestStage> getStages(const std::string& partId) const;

  List<QuestPart> parts;
  std::map<std::string, List<QuestStage>> stages;  // by part
  bool isBadge = false;                            // no part is closed
};

}  // namespace Korvath::Models
