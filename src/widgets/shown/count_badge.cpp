/*
 * Switches a badge by its count, then fills its text if it has one; a hidden badge keeps its old
 * text.
 */
#include "widgets/shown/count_badge.h"

#include "platform/text.h"
#include "platform/ui/text.h"

namespace Korvath {

void ShowCount(const Ref<Object>& badge, std::int64_t count) {
  badge->SetActive(count > 0);
  if (const Ref<ui::Text> text = badge->GetBelow<ui::Text>(); text && count > 0) {
    text->text = count < 100 ? platform::ToText(count) : "99+";
  }
}

}  // namespace Korvath
