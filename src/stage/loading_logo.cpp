#include "stage/loading_logo.h"

#include "platform/objects/object_builder.h"
#include "platform/objects/tween.h"
#include "platform/ui/canvas.h"
#include "platform/ui/movie_player.h"

namespace Korvath {

namespace {

// One for each frame while the game loads at its lowest frame rate.
constexpr float kStepsPerSecond = 5;

const platform::Part<LoadingLogo> part;

}  // namespace

void LoadingLogo::OnCreated() {
  loadingText->text = (*currentPattern)[0];
  if (mascot) StartStep(ShowMascot());
  if (delay <= 0) return;
  object.GetOrAdd<ui::CanvasGroup>()->alpha = 0;
  platform::tween::Alpha(object, 1, 0.3f).Delay(delay);
}

// Most waits end before it is seen.
Step LoadingLogo::ShowMascot() {
  co_await Seconds(delay);
  platform::Movie& movie = mascot->Load("Lwf/guide/guide");
  if (movie.IsStandIn()) co_return;
  movie.Attach("guide");
  mark->SetActive(false);
}

void LoadingLogo::OnUpdate() {
  loadingText->text = (*currentPattern)[static_cast<std::size_t>(DotCount)];
  DotCount = std::fmod(DotCount + kStepsPerSecond * Clock::UnscaledFrameTime(), 4.0f);
}

}  // namespace Korvath
