#pragma once
#include "platform/ui/button.h"
#include "platform/ui/text.h"
#include "records/quest_map.h"
#include "widgets/figures/keyed_lwf.h"
#include "widgets/lists/pager_variants.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// A hanging scroll that stands for a part of the quests, or a chapter.
class QuestScroll : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  // Without a picture it shows the name.
  void Setup(platform::SpritePtr picture, const std::string& name, const Models::QuestSection& section);
  void ShowLimits(const Models::QuestPart& part);  // chapters have none of their own
  void UpdateTime(i64 restTime);
  void ShowDeadLine(const std::string& partId);  // where the layout knows one for the part

  void OnCreated() override;
  void OnHover(bool isOver) override { selectObject->SetActive(isOver && button->IsInteractable()); }

 private:
  Ref<ui::Button> button = scene["button"];
  Ref<Object> selectObject = scene["selectObject"];
  Ref<Object> lockImage = scene["lockImage"];    // has to be opened first
  Ref<Object> endObject = scene["endObject"];    // closed today
  Ref<ui::Text> daysText = scene["daysText"];    // on which days it opens
  Ref<ui::Text> countText = scene["countText"];  // how often it can still be opened
  Ref<ui::Text> timeText = scene["timeText"];    // how long it stays open
  Ref<StatusBadge> status = scene["status"];     // new, or how well it went
  struct DeadLine : SceneRecord {
    std::string partId = scene["partId"];
    std::string text = scene["text"];
  };
  Ref<ui::Text> deadLineText = scene["deadLineText"];
  std::vector<DeadLine> deadLineData = scene["deadLineData"];
  platform::MaterialPtr grayScale = scene["grayScale"];
};

// The scrolls, the first on the right.
class QuestScrolls : public Component {
 public:
  struct Entry {
    platform::SpritePtr picture;
    std::string name;
    Shared<Models::QuestSection> section;
  };
  Event<int> onClickEvent;

  void Setup(const std::string& title, const std::vector<Entry>& entries, int selected);
  const std::vector<Ref<QuestScroll>>& Scrolls() const { return scrolls; }

 private:
  Ref<ui::Text> titleMainText = scene["titleMainText"];
  Ref<ScrollQuestPager> scrollPager = scene["scrollPager"];
  Template<QuestScroll> scroll = scene["scroll"];
  std::vector<Ref<QuestScroll>> scrolls;
};

struct QuestPartScrolls : QuestScrolls {};
struct QuestChapterScrolls : QuestScrolls {};  // which are wider

}  // namespace Korvath
