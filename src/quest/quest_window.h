#pragma once
#include "contexts/quest.h"
#include "quest/scroll_window.h"
#include "quest/stage_window.h"

namespace Korvath {

// One kind of quests: main, of weekdays, or of festivals.
struct QuestRoad {
  enum Kind : int { Main, Week, Festival };

  Kind kind = Main;
  Shared<Models::QuestMap> map;   // of the first and the last
  Shared<Models::WeekInfo> week;  // which have no chapters

  List<Models::QuestPart> Parts() const { return week ? week->parts : map ? map->parts : nullptr; }
  Shared<Models::QuestPart> Part(const std::string& part) const;
  List<Models::QuestChapter> Chapters(const std::string& part) const;
  List<Models::QuestStage> Stages(const std::string& part, const std::string& chapter) const;
  platform::SpritePtr PartPicture(const std::string& part) const;
  platform::SpritePtr ChapterPicture(const std::string& part, const std::string& chapter) const;
};

// Leads from parts over chapters to stages and back. What was chosen last is remembered, also by the server.
class QuestWindow : public Component {
 public:
  enum Level : int { Parts, Chapters, Stages };

  Event<Shared<Models::QuestStage>> onClickFormationSelectEvent;
  Event<Shared<Models::QuestStage>> changeMapEvent;  // nothing: no stage is chosen
  Event<> onClickEvent;                              // another level is shown
  Event<Shared<Models::QuestPart>> openEvent;        // a part has to be opened before it can be played

  void Setup(QuestRoad road, const std::optional<QuestSelectMemory>& memory, bool isTutorial);
  bool OnClickReturnButton();  // false where there is no way back
  int GetReturnClickCount() const;
  void UpdateTimeCount();

 private:
  std::string Key(const char* what) const;
  void Remember();
  bool IsThere() const;
  void CreateWindow();
  void ShowParts();
  void ShowChapters();
  void ShowStages();
  void OpenPart(const Shared<Models::QuestPart>& part);
  void OpenChapter(const std::string& chapterId);
  int StageIndex(const List<Models::QuestStage>& stages) const;
  std::string StageTitle() const;

  Ref<QuestPartScrolls> partWindow = scene["partWindow"];
  Ref<QuestChapterScrolls> chapterWindow = scene["chapterWindow"];
  Ref<StageWindow> stageWindow = scene["stageWindow"];

  QuestRoad road;
  QuestSelectMemory selected;
  bool isTutorial = false;
};

// 105 is "百五".
std::string GetKanjiNumber(int number);

}  // namespace Korvath
