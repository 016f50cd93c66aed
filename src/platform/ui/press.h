#pragma once

namespace ui {

// The last press has become a drag of something else than what it was on, and clicks nothing.
bool HasPressSlipped();

}  // namespace ui
