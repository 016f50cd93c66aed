#include "records/quest_map.h"

#include "platform/text.h"

namespace Korvath::Models {

namespace {

constexpr i32 kBestRank = 2;

// Nothing for a row that names none.
std::optional<i64> Id(const JsonObject& row, std::string_view key, std::string_view otherwise = {}) {
  const JsonObject id = row[key];
  return platform::ToInteger<i64>(id.IsNothing() ? otherwise : id.ToString());
}

// Sums up the stages of a part or a chapter.
class Tally {
 public:
  void Add(const QuestStage& stage, bool opened) {
    isNew = stage.isNew;  // the last one decides
    isOpen = isOpen && opened;
    isDisable = isDisable || stage.isDisable;
    if (stage.isNew) {
      rank = 0;
    } else if (stage.rank == kBestRank) {
      if (rank < 0) rank = kBestRank;
    } else if (rank != 0) {
      rank = 1;
    }
  }
  void GiveTo(QuestSection& section) const {
    section.isNew = isNew;
    section.isOpen = isOpen;
    section.rank = rank == kBestRank && !isOpen ? 1 : rank;
  }
  bool isDisable = false;

 private:
  bool isNew = false;
  bool isOpen = true;
  i32 rank = -1;
};

template <class Map>
auto Find(const Map& map, const std::string& key) {
  const auto found = map.find(key);
  return found == map.end() ? typename Map::mapped_type() : found->second;
}

Shared<QuestPart> FindPart(const List<QuestPart>& parts, std::string_view partId) {
  for (const Shared<QuestPart>& part : parts) {
    if (part->partId == partId) return part;
  }
  return nullptr;
}

Shared<QuestStage> NewStage(const JsonObject& row, const QuestPart& part) {
  const auto stage = New<QuestStage>(row.Dictionary());
  stage->isRestTime = part.isRestTime;
  stage->DeriveRank();
  return stage;
}

}  // namespace

QuestPart::QuestPart(const JsonDictionary& from) : QuestSection(from) {
  isRestTime = questRestTime > 0;
}

bool QuestPart::UpdateTime(i64 restTime) {
  if (questRestTimeView <= 0) return false;
  questRestTimeView = questRestTime - restTime;
  return questRestTimeView <= 0;
}

i64 QuestPart::ResetTime() {
  return questRestTime = questRestTimeView;
}

QuestChapter::QuestChapter(const JsonDictionary& from) : QuestSection(from) {}

Shared<QuestPart> QuestMap::getPart(std::string_view partId) const {
  return FindPart(parts, partId);
}

List<QuestChapter> QuestMap::getChapters(const std::string& partId) const {
  return Find(chapters, partId);
}

Shared<QuestChapter> QuestMap::getChapter(const std::string& partId, std::string_view chapterId) const {
  for (const Shared<QuestChapter>& chapter : getChapters(partId)) {
    if (chapter->chapterId == chapterId) return chapter;
  }
  return nullptr;
}

List<QuestStage> QuestMap::getStages(const std::string& partId, const std::string& chapterId) const {
  return Find(Find(stages, partId), chapterId);
}

// Rows come part by part and chapter by chapter. One that returns to an earlier part or chapter is dropped.
void QuestMap::Build(const JsonCollection& rows, std::string_view otherwiseChapter) {
  parts = List<QuestPart>::Of();
  chapters.clear();
  stages.clear();
  std::optional<i64> lastPart, lastChapter;
  Shared<QuestPart> part;
  Shared<QuestChapter> chapter;
  for (const JsonObject& row : rows) {
    const auto partId = Id(row, "part_id"), chapterId = Id(row, "chapter_id", otherwiseChapter);
    if (!partId || !chapterId) continue;
    if (partId != lastPart) {
      lastPart = partId;
      lastChapter.reset();
      part = getPart(row["part_id"].ToString());
      if (part) continue;
      part = New<QuestPart>(row.Dictionary());
      parts->push_back(part);
      chapters[part->partId] = List<QuestChapter>::Of();
    }
    auto& stagesOfPart = stages[part->partId];
    if (chapterId != lastChapter) {
      lastChapter = chapterId;
      const std::string name =
          row["chapter_id"].IsNothing() ? std::string(otherwiseChapter) : row["chapter_id"].ToString();
      chapter = getChapter(part->partId, name);
      if (chapter) continue;
      chapter = New<QuestChapter>(row.Dictionary());
      chapter->chapterId = name;
      chapter->isRestTime = part->isRestTime;
      chapters[part->partId]->push_back(chapter);
      stagesOfPart[name] = List<QuestStage>::Of();
    }
    stagesOfPart[chapter->chapterId]->push_back(NewStage(row, *part));
  }
  SumUp();
}

void QuestMap::SumUp() const {
  for (const Shared<QuestPart>& part : parts) {
    Tally whole;
    for (const Shared<QuestChapter>& chapter : getChapters(part->partId)) {
      Tally tally;
      for (const Shared<QuestStage>& stage : getStages(part->partId, chapter->chapterId)) {
        tally.Add(*stage, stage->chapterOpened);
        whole.Add(*stage, stage->partOpened && stage->chapterOpened);
      }
      tally.GiveTo(*chapter);
    }
    whole.GiveTo(*part);
  }
}

void QuestInfo::SetQuestData(const JsonCollection& rows) {
  if (!rows.IsNothing()) Build(rows, {});
}

void FestivalInfo::SetFestivalData(const JsonCollection& rows) {
  if (rows.IsNothing()) return;
  Build(rows, "0");
  for (const Shared<QuestPart>& part : parts) restCount = std::max(restCount, part->questRestTime);
}

bool FestivalInfo::UpdateTime(i64 restTime) {
  bool over = false;
  for (const Shared<QuestPart>& part : parts) over |= part->UpdateTime(restTime);
  return over;
}

void FestivalInfo::ResetTime() {
  restCount = 0;
  for (const Shared<QuestPart>& part : parts) restCount = std::max(restCount, part->ResetTime());
}

Shared<QuestPart> FestivalInfo::UpdateLockData(const std::string& partId, const JsonDictionary& raw) {
  const Shared<QuestPart> part = getPart(partId);
  if (raw.IsNothing() || !part) return nullptr;
  const Reader in(raw);
  part->questRestTime = part->questRestTimeView = in.I64("quest_rest_time");
  part->isRestTime = part->questRestTime > 0;
  part->openLimitCount = in.I32("open_limit_count", 1);
  const auto copyTo = [&](auto& item) {
    item.isRestTime = part->isRestTime;
    item.openLimitCount = part->openLimitCount;
  };
  for (const Shared<QuestChapter>& chapter : getChapters(partId)) {
    copyTo(*chapter);
    for (const Shared<QuestStage>& stage : getStages(partId, chapter->chapterId)) copyTo(*stage);
  }
  return part;
}

void WeekInfo::SetWeekData(const JsonCollection& rows) {
  if (rows.IsNothing()) return;
  parts = List<QuestPart>::Of();
  stages.clear();
  std::optional<i64> lastPart;
  Shared<QuestPart> part;
  for (const JsonObject& row : rows) {
    const auto partId = Id(row, "part_id");
    if (!partId) continue;
    if (partId != lastPart) {
      lastPart = partId;
      part = getPart(row["part_id"].ToString());
      if (part) continue;
      part = New<QuestPart>(row.Dictionary());
      parts->push_back(part);
      stages[part->partId] = List<QuestStage>::Of();
    }
    stages[part->partId]->push_back(NewStage(row, *part));
  }
  isBadge = true;
  for (const Shared<QuestPart>& whole : parts) {
    Tally tally;
    for (const Shared<QuestStage>& stage : getStages(whole->partId)) {
      tally.Add(*stage, stage->partOpened && stage->chapterOpened);
    }
    tally.GiveTo(*whole);
    whole->isDisable = tally.isDisable;
    isBadge = isBadge && !whole->isDisable;
  }
}

Shared<QuestPart> WeekInfo::getPart(std::string_view partId) const {
  return FindPart(parts, partId);
}

List<QuestStage> WeekInfo::getStages(const std::string& partId) const {
  return Find(stages, partId);
}

}  // namespace Korvath::Models
