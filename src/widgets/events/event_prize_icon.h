#pragma once
#include "records/event_point_prize.h"
#include "widgets/shown/keyed_icons.h"

namespace Korvath {

// Shows what the prize is; hides the icon for a quest.
void SetIconSprite(const Models::EventPointPrize& prize, const Ref<SwitchableImage>& icon);

}  // namespace Korvath
