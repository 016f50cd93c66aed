#include "quest/quest_window.h"

#include "assets/asset_bundle_service.h"
#include "assets/image_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "services/save_data_service.h"
#include "services/tutorial_service.h"

namespace Korvath {

namespace {

const platform::Part<QuestWindow> window;

int ToNumber(const std::string& id) {
  return JsonObject(id).As<int>();
}

// Main stages are remembered by their place in the chapter, all others by their quest.
std::string IdOf(QuestRoad::Kind kind, const Models::QuestStage& stage) {
  return kind == QuestRoad::Main ? std::to_string(stage.stageId) : stage.questId;
}

}  // namespace

std::string GetKanjiNumber(int number) {
  constexpr auto& kNumerals = Models::QuestStage::Constants::KanjiNumber;
  std::string text;
  for (const auto& [unit, name] : {std::pair(100, "百"), std::pair(10, "十")}) {
    const int count = number / unit % 10;
    if (count > 1) text += kNumerals[count];
    if (count > 0) text += name;
  }
  return text.append(kNumerals[number % 10]);
}

// --- The quests.

Shared<Models::QuestPart> QuestRoad::Part(const std::string& part) const {
  return week ? week->getPart(part) : map ? map->getPart(part) : nullptr;
}

List<Models::QuestChapter> QuestRoad::Chapters(const std::string& part) const {
  return map ? map->getChapters(part) : nullptr;
}

List<Models::QuestStage> QuestRoad::Stages(const std::string& part, const std::string& chapter) const {
  return week ? week->getStages(part) : map ? map->getStages(part, chapter) : nullptr;
}

SpritePtr QuestRoad::PartPicture(const std::string& part) const {
  constexpr int kFirstOfFamily = 15, kLastOfFamily = 21;  // share one picture
  const int id = ToNumber(part);
  const auto load = [](const std::string& path) { return AssetBundleService::LoadAsset<Sprite>(path); };
  switch (kind) {
    case Main:
      return load(ImageHelper::GetPartButtonIconPath(id));
    case Week:
      return load(ImageHelper::GetWeekPartButtonIconPath(
          id >= kFirstOfFamily && id <= kLastOfFamily ? kFirstOfFamily : id));
    default: {
      const SpritePtr badged = load(ImageHelper::GetFestivalPartButtonBadgeIconPath(id));
      return badged ? badged : load(ImageHelper::GetFestivalPartButtonIconPath(id));
    }
  }
}

SpritePtr QuestRoad::ChapterPicture(const std::string& part, const std::string& chapter) const {
  const int id = ToNumber(part) * 1000 + ToNumber(chapter);
  constexpr int kMainPictures = 1'000'000, kFestivalPictures = 3'000'000;
  return AssetBundleService::LoadAsset<Sprite>(
      kind == Main ? ImageHelper::GetChapterButtonIconPath(kMainPictures + id)
                   : ImageHelper::GetEventChapterButtonIconPath(kFestivalPictures + id));
}

// --- What was chosen.

std::string QuestWindow::Key(const char* what) const {
  constexpr const char* kRoads[] = {"Quest", "Week", "Festival"};
  return platform::Format("SelectKey{0}{1}", kRoads[road.kind], what);
}

void QuestWindow::Remember() {
  SaveDataService& settings = *SaveDataService::Instance();
  settings.SetValue(Key("Window"), selected.selectIdType);
  settings.SetValue(Key("Part"), selected.partId);
  if (road.kind != QuestRoad::Week) settings.SetValue(Key("Chapter"), selected.chapterId);
  settings.SetValue(Key("Stage"), selected.stageId);
}

void QuestWindow::Setup(QuestRoad road, const std::optional<QuestSelectMemory>& memory, bool isTutorial) {
  this->road = std::move(road);
  this->isTutorial = isTutorial;
  selected = {};
  if (memory && !isTutorial) {
    selected = *memory;
    if (this->road.kind != QuestRoad::Main) selected.stageId = selected.questId;
    if (this->road.kind == QuestRoad::Festival && selected.chapterId.empty()) selected.chapterId = "0";
    if (selected.selectIdType < Stages) selected.stageId.clear();
    if (selected.selectIdType < Chapters) selected.chapterId.clear();
  } else if (!isTutorial) {
    const SaveDataService& settings = *SaveDataService::Instance();
    selected.selectIdType = settings.GetValue(Key("Window")).As<int>();
    selected.partId = settings.GetValue(Key("Part")).ToString();
    if (this->road.kind != QuestRoad::Week) selected.chapterId = settings.GetValue(Key("Chapter")).ToString();
    selected.stageId = settings.GetValue(Key("Stage")).ToString();
  }
  if (this->road.kind == QuestRoad::Week)
    selected.chapterId.clear();  // whoever sends the player here names one
  if (!IsThere()) selected = {};
  if (!isTutorial) Remember();
  CreateWindow();
}

// Quests come and go, and what was chosen may have gone with them.
bool QuestWindow::IsThere() const {
  const Shared<Models::QuestPart> part = road.Part(selected.partId);
  if (selected.selectIdType == Parts) return static_cast<bool>(part);
  if (!part || part->isDisable || (part->type == 1 && !part->isRestTime)) return false;
  if (selected.selectIdType == Chapters) return !road.Chapters(selected.partId).empty();
  const auto stages = road.Stages(selected.partId, selected.chapterId);
  return selected.selectIdType == Stages && std::ranges::any_of(stages, [&](const auto& stage) {
           return IdOf(road.kind, *stage) == selected.stageId;
         });
}

// --- The levels.

void QuestWindow::CreateWindow() {
  partWindow->object.SetActive(selected.selectIdType == Parts);
  chapterWindow->object.SetActive(selected.selectIdType == Chapters);
  stageWindow->object.SetActive(selected.selectIdType == Stages);
  switch (selected.selectIdType) {
    case Parts:
      ShowParts();
      break;
    case Chapters:
      ShowChapters();
      break;
    default:
      ShowStages();
      break;
  }
  onClickEvent();
}

void QuestWindow::ShowParts() {
  std::vector<QuestScrolls::Entry> entries;
  int at = 0;
  for (const auto& part : road.Parts()) {
    if (part->partId == selected.partId) at = static_cast<int>(entries.size());
    entries.push_back({road.PartPicture(part->partId), part->partName, part});
  }
  partWindow->onClickEvent.RemoveAll();
  partWindow->onClickEvent.Add(this, [this](int index) { OpenPart(road.Parts()[index]); });
  partWindow->Setup("", entries, at);
  for (std::size_t i = 0; i < entries.size(); ++i) {
    const Ref<QuestScroll>& scroll = partWindow->Scrolls()[i];
    scroll->ShowLimits(*road.Parts()[i]);
    if (road.kind == QuestRoad::Festival) scroll->ShowDeadLine(road.Parts()[i]->partId);
  }
  changeMapEvent(nullptr);
}

void QuestWindow::ShowChapters() {
  const List<Models::QuestChapter> chapters = road.Chapters(selected.partId);
  const Shared<Models::QuestPart> part = road.Part(selected.partId);
  std::vector<QuestScrolls::Entry> entries;
  int at = 0;
  for (const auto& chapter : chapters) {
    if (chapter->chapterId == selected.chapterId) at = static_cast<int>(entries.size());
    entries.push_back(
        {road.ChapterPicture(selected.partId, chapter->chapterId), chapter->chapterName, chapter});
  }
  chapterWindow->onClickEvent.RemoveAll();
  chapterWindow->onClickEvent.Add(this,
                                  [this, chapters](int index) { OpenChapter(chapters[index]->chapterId); });
  chapterWindow->Setup(
      road.kind == QuestRoad::Main
          ? platform::Format("第{0}部 {1}", GetKanjiNumber(ToNumber(part->partId)), part->partName)
          : part->partName,
      entries, at);
  changeMapEvent(nullptr);
}

std::string QuestWindow::StageTitle() const {
  const Shared<Models::QuestPart> part = road.Part(selected.partId);
  const Shared<Models::QuestChapter> chapter =
      road.map ? road.map->getChapter(selected.partId, selected.chapterId) : nullptr;
  if (!part) return "";
  if (!chapter) return part->partName;
  if (road.kind == QuestRoad::Festival) return part->partName + "　" + chapter->chapterName;
  return platform::Format("第{0}部 {1}章　{2}", GetKanjiNumber(ToNumber(selected.partId)),
                          GetKanjiNumber(ToNumber(selected.chapterId)), chapter->chapterName);
}

void QuestWindow::ShowStages() {
  const List<Models::QuestStage> stages = road.Stages(selected.partId, selected.chapterId);
  const int at = StageIndex(stages);
  stageWindow->onClickEvent.RemoveAll();
  stageWindow->onClickFormationSelectEvent.RemoveAll();
  stageWindow->onClickEvent.Add(this, [this](const Shared<Models::QuestStage>& stage) {
    selected.stageId = IdOf(road.kind, *stage);
    Remember();
    changeMapEvent(stage);
    TutorialService::Instance()->OnCheckPoint();
  });
  stageWindow->onClickFormationSelectEvent.Add(this, [this](const Shared<Models::QuestStage>& stage) {
    onClickFormationSelectEvent(stage);
    TutorialService::Instance()->OnCheckPoint();
  });
  stageWindow->Setup(StageTitle(), {stages.begin(), stages.end()}, at);
  if (stages.empty()) return changeMapEvent(nullptr);
  selected.stageId = IdOf(road.kind, *stages[at]);
  Remember();
  changeMapEvent(stages[at]);
}

// The one that was chosen before, else the furthest that is open; the first while the player learns.
int QuestWindow::StageIndex(const List<Models::QuestStage>& stages) const {
  int furthest = 0;
  for (int i = 0; i < static_cast<int>(stages.size()); ++i) {
    if (IdOf(road.kind, *stages[i]) == selected.stageId) return i;
    if (stages[i]->opened && !isTutorial) furthest = i;
  }
  return furthest;
}

// --- Forwards and back.

void QuestWindow::OpenPart(const Shared<Models::QuestPart>& part) {
  if (part->partId != selected.partId) selected = {.partId = part->partId};
  if (part->type == 1 && !part->isRestTime) {
    Remember();
    return openEvent(part);
  }
  const List<Models::QuestChapter> chapters = road.Chapters(part->partId);
  if (chapters.empty() || ToNumber(chapters[0]->chapterId) == 0) {
    selected.chapterId = "0";
    selected.selectIdType = Stages;
  } else {
    selected.selectIdType = Chapters;
  }
  Remember();
  CreateWindow();
  TutorialService::Instance()->OnCheckPoint();
}

void QuestWindow::OpenChapter(const std::string& chapterId) {
  if (selected.chapterId != chapterId) selected.stageId.clear();
  selected.chapterId = chapterId;
  selected.selectIdType = Stages;
  Remember();
  CreateWindow();
  TutorialService::Instance()->OnCheckPoint();
}

bool QuestWindow::OnClickReturnButton() {
  if (selected.selectIdType == Parts) return false;
  const bool hasChapters = ToNumber(selected.chapterId) > 0;
  selected.selectIdType = selected.selectIdType == Stages && hasChapters ? Chapters : Parts;
  Remember();
  CreateWindow();
  return true;
}

int QuestWindow::GetReturnClickCount() const {
  return selected.selectIdType == Stages && ToNumber(selected.chapterId) == 0 ? 1 : selected.selectIdType;
}

void QuestWindow::UpdateTimeCount() {
  if (selected.selectIdType != Parts) return;
  for (std::size_t i = 0; i < partWindow->Scrolls().size(); ++i) {
    partWindow->Scrolls()[i]->UpdateTime(road.Parts()[i]->questRestTimeView);
  }
}

}  // namespace Korvath
