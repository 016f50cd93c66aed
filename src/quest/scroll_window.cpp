#include "quest/scroll_window.h"

#include "core/time_helper.h"
#include "platform/objects/object_builder.h"
#include "platform/text.h"

namespace Korvath {

namespace {

constexpr int kHasToBeOpened = 1;

const platform::Part<QuestScroll> scroll;
const platform::Part<QuestPartScrolls> parts;
const platform::Part<QuestChapterScrolls> chapters;

}  // namespace

void QuestScroll::OnCreated() {
  selectObject->SetActive(false);
  ui::StateColors colors = button->Colors();
  colors.disabled = colors.normal;  // grey is enough
  button->SetColors(colors);
  button->OnPress(this, [this] { onClickEvent(); });
}

void QuestScroll::Setup(platform::SpritePtr picture, const std::string& name,
                        const Models::QuestSection& section) {
  button->text = picture ? "" : name;
  button->image->sprite = std::move(picture);
  status->Show(section.isNew ? "new" : section.rank == 2 ? "great" : section.rank > 0 ? "success" : "");
}

void QuestScroll::ShowLimits(const Models::QuestPart& part) {
  const bool isLocked = part.type == kHasToBeOpened && !part.isRestTime;
  const bool isClosed = part.isDisable || (isLocked && part.openLimitCount < 1);
  button->image->material = isClosed ? grayScale : nullptr;
  button->SetInteractable(!isClosed);
  endObject->SetActive(part.isDisable);
  lockImage->SetActive(isLocked);
  countText->object.SetActive(isLocked);
  countText->text = platform::Format("あと {0} 回", part.openLimitCount);
  daysText->object.SetActive(part.isDisable && !part.openDays.empty());
  daysText->text = platform::Format("{0}に開く", part.openDays);
  timeText->object.SetActive(part.isRestTime);
  UpdateTime(part.questRestTimeView);
}

void QuestScroll::UpdateTime(i64 restTime) {
  timeText->text = TimeText(std::max<i64>(restTime, 0));
}

void QuestScroll::ShowDeadLine(const std::string& partId) {
  const auto found = std::ranges::find(deadLineData, partId, &DeadLine::partId);
  if (found == deadLineData.end()) return;
  deadLineText->object.SetActive(true);
  deadLineText->text = found->text;
}

void QuestScrolls::Setup(const std::string& title, const std::vector<Entry>& entries, int selected) {
  titleMainText->text = title;
  titleMainText->object.SetActive(!title.empty());
  scrollPager->AllChildDestroy();
  scrolls.clear();
  for (const Entry& entry : entries) {
    const int index = static_cast<int>(scrolls.size());
    const Ref<QuestScroll>& added = scrolls.emplace_back(scroll.Create());
    scrollPager->SetChild(added->object);
    added->Setup(entry.picture, entry.name, *entry.section);
    added->onClickEvent.Add(this, [this, index] { onClickEvent(index); });
  }
  scrollPager->SetIndex(selected);
  scrollPager->SetButtonFallNoShow();
}

}  // namespace Korvath
