#pragma once

namespace ui {

// The last press was lifted beside what it was on, or has become a drag of something else, and clicks
// nothing.
bool HasPressSlipped();

}  // namespace ui
