/*
 * Turns flat lists of stage rows into parts, chapters and stages, and keeps the countdowns of the
 * parts. Build groups the rows with one Run for parts and one for chapters, then SumUp derives the
 * state of each section from its stages through Tally. Quests and festivals share this path;
 * WeekInfo has no chapters and does the same with parts alone. Sections are shared pointers, so
 * later updates show wherever they are held.
 */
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
  // The rank starts at -1 for no stages. A new stage makes it 0 for good; otherwise it is 2 while
  // all stages have the best rank and 1 once one has not. Ranks 2, 2 give 2, and 2, 1 or 1, 2 give
  // 1.
  void Add(const QuestStage& stage, bool opened) {
    isNew_ = stage.isNew;  // the last one decides
    isOpen_ = isOpen_ && opened;
    isDisable = isDisable || stage.isDisable;
    if (stage.isNew) {
      rank_ = 0;
    } else if (stage.rank == kBestRank) {
      if (rank_ < 0) rank_ = kBestRank;
    } else if (rank_ != 0) {
      rank_ = 1;
    }
  }
  void GiveTo(QuestSection& section) const {
    section.isNew = isNew_;
    section.isOpen = isOpen_;
    // The best rank needs an open section: a closed one with rank 2 is given 1.
    section.rank = rank_ == kBestRank && !isOpen_ ? 1 : rank_;
  }
  // GiveTo does not pass this on; WeekInfo copies it by hand.
  bool isDisable = false;

 private:
  bool isNew_ = false;
  bool isOpen_ = true;
  i32 rank_ = -1;
};

// Returns a copy, and an empty value for an unknown key, without adding that key as operator[]
// would. The copy also lets getStages nest two calls without referring to a temporary.
template <class Map>
auto Find(const Map& map, const std::string& key) {
  const auto found = map.find(key);
  return found == map.end() ? typename Map::mapped_type() : found->second;
}

// A list is nothing until something is put into it.
template <class T>
const List<T>& Begin(List<T>& list) {
  if (!list) list = List<T>::Of();
  return list;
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
  // Has to happen before the stage is tallied, since Tally reads `rank`.
  stage->DeriveRank();
  return stage;
}

// Rows come part by part and chapter by chapter. Those that return to an earlier one are dropped.
template <class Section>
class Run {
 public:
  // The section of a row; nothing when it is dropped. `begin` gives nothing for a section that has been.
  template <class Begin>
  Shared<Section> At(i64 id, Begin begin) {
    // A dropped section is remembered as null, so the rows after it with the same id are dropped
    // too. For ids 1, 1, 2, 1 `begin` runs three times, and the last time finds part 1 already
    // there.
    if (id != last_) section_ = begin();
    last_ = id;
    return section_;
  }

 private:
  std::optional<i64> last_;
  Shared<Section> section_;
};

Shared<QuestPart> BeginPart(const List<QuestPart>& parts, const JsonObject& row) {
  if (FindPart(parts, row["part_id"].ToString())) return nullptr;
  parts->push_back(New<QuestPart>(row.Dictionary()));
  return parts->back();
}

}  // namespace

QuestPart::QuestPart(const JsonDictionary& from) : QuestSection(from) {
  isRestTime = questRestTime > 0;
}

// `restTime` is the whole time passed since the last reset, not a step, as it is taken from
// questRestTime. True comes only from the call that reaches zero: from 100, 40 leaves 60 and gives
// false, 100 leaves 0 and gives true, and later calls give false.
bool QuestPart::UpdateTime(i64 restTime) {
  if (questRestTimeView <= 0) return false;
  questRestTimeView = questRestTime - restTime;
  return questRestTimeView <= 0;
}

i64 QuestPart::ResetTime() {
  // What is left becomes the new start, so the time passed to UpdateTime must count from zero
  // again. After 40 of 100, both are 60.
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

void QuestMap::Build(const JsonCollection& rows, std::string_view otherwiseChapter) {
  parts = List<QuestPart>::Of();
  chapters.clear();
  stages.clear();
  Run<QuestPart> partRun;
  Run<QuestChapter> chapterRun;
  for (const JsonObject& row : rows) {
    const auto partId = Id(row, "part_id"), chapterId = Id(row, "chapter_id", otherwiseChapter);
    if (!partId || !chapterId) continue;
    const Shared<QuestPart> part = partRun.At(*partId, [&] {
      // Chapter ids may repeat in another part. Without this, chapter 1 of part 2 right after
      // chapter 1 of part 1 would pass for the same chapter and never be begun.
      chapterRun = {};
      return BeginPart(parts, row);
    });
    if (!part) continue;
    const Shared<QuestChapter> chapter = chapterRun.At(*chapterId, [&]() -> Shared<QuestChapter> {
      const JsonObject told = row["chapter_id"];
      const std::string name = told.IsNothing() ? std::string(otherwiseChapter) : told.ToString();
      if (getChapter(part->partId, name)) return nullptr;
      const auto begun = New<QuestChapter>(row.Dictionary());
      // The name is set by hand, because a row without a chapter takes the fallback, and both
      // lookups go by this text.
      begun->chapterId = name;
      begun->isRestTime = part->isRestTime;
      Begin(chapters[part->partId])->push_back(begun);
      return begun;
    });
    if (chapter) Begin(stages[part->partId][chapter->chapterId])->push_back(NewStage(row, *part));
  }
  // Only now are all stages in place for the sums.
  SumUp();
}

void QuestMap::SumUp() const {
  for (const Shared<QuestPart>& part : parts) {
    Tally whole;
    for (const Shared<QuestChapter>& chapter : getChapters(part->partId)) {
      Tally tally;
      for (const Shared<QuestStage>& stage : getStages(part->partId, chapter->chapterId)) {
        tally.Add(*stage, stage->chapterOpened);
        // A part asks more than a chapter: a stage with an open chapter but a closed part leaves
        // the chapter open and closes the part.
        whole.Add(*stage, stage->partOpened && stage->chapterOpened);
      }
      tally.GiveTo(*chapter);
    }
    whole.GiveTo(*part);
  }
}

void QuestInfo::SetQuestData(const JsonCollection& rows) {
  // Without rows the earlier map stays.
  if (!rows.IsNothing()) Build(rows, {});
}

void FestivalInfo::SetFestivalData(const JsonCollection& rows) {
  if (rows.IsNothing()) return;
  // Rows that name no chapter are gathered in chapter "0" of their part.
  Build(rows, "0");
  for (const Shared<QuestPart>& part : parts) restCount = std::max(restCount, part->questRestTime);
}

bool FestivalInfo::UpdateTime(i64 restTime) {
  bool over = false;
  // |= and not ||, so that the remaining parts are still updated after one has run out.
  for (const Shared<QuestPart>& part : parts) over |= part->UpdateTime(restTime);
  return over;
}

void FestivalInfo::ResetTime() {
  // Starts from zero, since the longest time left may have become shorter.
  restCount = 0;
  for (const Shared<QuestPart>& part : parts) restCount = std::max(restCount, part->ResetTime());
}

Shared<QuestPart> FestivalInfo::UpdateLockData(const std::string& partId, const JsonDictionary& raw) {
  const Shared<QuestPart> part = getPart(partId);
  if (raw.IsNothing() || !part) return nullptr;
  const Reader in(raw);
  // Start and view are set together, so the countdown begins afresh.
  part->questRestTime = part->questRestTimeView = in.I64("quest_rest_time");
  part->isRestTime = part->questRestTime > 0;
  part->openLimitCount = in.I32("open_limit_count", 1);
  const auto copyTo = [&](auto& item) {
    item.isRestTime = part->isRestTime;
    item.openLimitCount = part->openLimitCount;
  };
  // Chapters and stages hold copies of these values, which would otherwise stay as they were when
  // the map was built.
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
  Run<QuestPart> run;
  for (const JsonObject& row : rows) {
    const auto partId = Id(row, "part_id");
    if (!partId) continue;
    const Shared<QuestPart> part = run.At(*partId, [&] { return BeginPart(parts, row); });
    if (part) Begin(stages[part->partId])->push_back(NewStage(row, *part));
  }
  // One disabled stage disables its part, and one disabled part takes the badge away. With no
  // parts it stays true.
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
