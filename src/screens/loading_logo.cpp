#include "screens/loading_logo.h"

#include "platform/object_builder.h"

namespace Korvath {

namespace {

// One for each frame while the game loads at its lowest frame rate.
constexpr float kStepsPerSecond = 5;

const platform::Part<LoadingLogo> part;

}  // namespace

void LoadingLogo::OnUpdate() {
  loadingText->text = (*currentPattern)[static_cast<std::size_t>(DotCount)];
  DotCount = std::fmod(DotCount + kStepsPerSecond * Clock::UnscaledFrameTime(), 4.0f);
}

}  // namespace Korvath
