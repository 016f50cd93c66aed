/*
 * Turns the wait for the next birth into two rings of 24 beads around a button, and lets flashes
 * run over the lit ones. StartLoad brings the movie and FindClips collects its parts; nothing is
 * animated before that. The caller then uses Reset and SetTime in this order, and OnUpdate counts
 * the rest down, with ShowBalls lighting beads and UpdateFlash timing the flashes. The number of
 * lit beads only grows between two resets.
 */
#include "birth/gacha_button.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr int kRing = 24, kBalls = 2 * kRing;

const platform::Part<GachaButton> part;

}  // namespace

void GachaButton::OnCreated() {
  button->OnPress(this, [this] {
    // The flag is asked again at the press, beside the button's own interactable state.
    if (isButtonActive) onClickEvent();
  });
  button->SetInteractable(isButtonActive);
}

void GachaButton::StartLoad() {
  buttonLwf->LoadOverButton({this, [this] { FindClips(); }});
}

void GachaButton::FindClips() {
  constexpr float kSecondRow = 500;  // the movie keeps the outer ring out of sight
  Movie& root = *buttonLwf->CurrentMovie;
  mainButton = root.Find("button_anime");
  for (int number = 1; number <= kBalls; ++number) {
    const Ref<Movie> ball = root.Find("ball" + std::to_string(number));
    if (!ball) continue;
    if (number > kRing) ball->SetPosition(ball->Position() - platform::Vec2{0, kSecondRow});
    ballMovieList.push_back(ball);
    // Pushed even when it is null, so that one index fits both lists; users of this list therefore
    // check each entry.
    ballFlashAnimeList.push_back(ball->Find("max_anime"));
    if (const Ref<Movie>& flash = ballFlashAnimeList.back()) flash->visible = false;
  }
  isLoad = true;
  // A state that was set before the movie came could not be shown then, so it is applied again
  // now.
  SetButtonActive(isButtonActive);
}

void GachaButton::Reset() {
  oneBallMaxTime = 0;
  maxBallCount = 0;
  remnantTime = 0;
  waitFlashCount = flashBallCount = 0;
  flashScene = FlashScene::Before;
  // Stops the countdown in OnUpdate until SetTime brings new numbers.
  hasTime = false;
  for (const Ref<Movie>& ball : ballMovieList) ball->GotoAndStop("nothing");
  for (const Ref<Movie>& flash : ballFlashAnimeList) {
    if (flash) flash->visible = false;
  }
}

void GachaButton::SetTime(const Models::GachaGetNeedMagic& price) {
  needTime = static_cast<double>(price.needTime);
  restTime = static_cast<double>(price.restTime + price.overTime);
  // The limit comes as a positive length and is kept negative, as restTime goes on below 0 once
  // the wait is over.
  overLimtTime = -static_cast<double>(price.overLimtTime);
  oneBallMaxTime = needTime / kRing;
  // A wait of 2400 gives 100 for each bead, so a limit of 1200 beyond it allows 12 beads of the
  // outer ring. With no wait there is nothing to divide by, and the outer ring stays dark.
  excessBallNum =
      oneBallMaxTime > 0
          ? static_cast<int>(std::clamp(-overLimtTime / oneBallMaxTime, 0.0, static_cast<double>(kRing)))
          : 0;
  // The first update must count only from here, not from an earlier countdown.
  before = Clock::RealTime();
  hasTime = true;
}

void GachaButton::SetButtonActive(bool active) {
  isButtonActive = active;
  button->SetInteractable(active);
  if (!isLoad || !mainButton) return;
  if (!active) return mainButton->GotoAndStop("inactive");
  mainButton->GotoAndPlay("normal");
  for (const Ref<Movie>& flash : ballFlashAnimeList) {
    if (const Ref<Movie> anime = flash ? flash->Find("start_anime") : nullptr) anime->Stop();
  }
  flashScene = FlashScene::Before;
}

void GachaButton::OnHover(bool isOver) {
  // Being told the same state twice must not start the animation anew.
  if (!isLoad || !mainButton || !isButtonActive || isOverButton == isOver) return;
  isOverButton = isOver;
  mainButton->GotoAndPlay(isOver ? "on" : "normal");
}

// By the real clock: a device that has slept must not lag behind the notification.
void GachaButton::OnUpdate() {
  if (!isLoad || !hasTime) return;
  const double now = Clock::RealTime(), seconds = now - std::exchange(before, now);
  if (maxBallCount > 0) UpdateFlash(seconds);
  constexpr double kPast = 1 / 30.0;  // so that the last bead lights
  // Going slightly past the limit keeps rounding from leaving the quotient in ShowBalls just under
  // a whole number, which floor would turn into one bead less.
  if (restTime > overLimtTime) restTime = std::max(restTime - seconds, overLimtTime - kPast);
  ShowBalls();
}

void GachaButton::ShowBalls() {
  const double elapsed = needTime - restTime;
  // Where there is no wait, it is over.
  const double full = oneBallMaxTime > 0 ? std::floor(elapsed / oneBallMaxTime) : kRing;
  // With 100 for each bead, 2400 to wait and 300 left, 2100 have passed and 21 beads are lit. The
  // clamp also covers a rest greater than the whole wait.
  const int lit = static_cast<int>(std::clamp(full, 0.0, static_cast<double>(kRing + excessBallNum)));
  const int known = static_cast<int>(std::ssize(ballMovieList));
  if (lit > maxBallCount) {
    maxBallCount = lit;
    for (int ball = 0; ball < std::min(lit, known); ++ball) {
      ballMovieList[ball]->GotoAndStop("max");
      if (ball >= kRing) Flash(ball);
    }
  }
  // Without a wait, or before its start, no bead is partly filled, and fmod would have no useful
  // divisor.
  if (oneBallMaxTime <= 0 || elapsed < 0) return;
  const i64 spent = static_cast<i64>(std::fmod(elapsed, oneBallMaxTime));
  if (spent <= remnantTime) return;
  remnantTime = spent;
  if (static_cast<double>(spent) >= oneBallMaxTime / 2 && maxBallCount < known)
    ballMovieList[maxBallCount]->GotoAndStop("half");
}

void GachaButton::Flash(int ball) {
  const Ref<Movie>& flash = ballFlashAnimeList[ball];
  if (!flash) return;
  flash->visible = true;
  if (const Ref<Movie> anime = flash->Find("start_anime")) anime->GotoAndPlay(1);
}

void GachaButton::UpdateFlash(double seconds) {
  constexpr int kTicks = 30, kBefore = 14, kAfter = 18;  // a second; of each pause
  // Ticks come 30 a second whatever the frame rate: at 60 frames each adds 0.5, so every second
  // frame does a step.
  flashUpdeCount += kTicks * seconds;
  if (flashUpdeCount < 1) return;
  flashUpdeCount = std::min(flashUpdeCount - 1, 1.0);  // what a sleeping device has missed is over
  if (flashScene == FlashScene::Sweep) {
    // The sweep takes 24 ticks however few beads are lit; the dark ones just pass without a flash,
    // which keeps the rhythm even.
    if (flashBallCount < std::min<int>(maxBallCount, static_cast<int>(std::ssize(ballMovieList))))
      Flash(flashBallCount);
    if (++flashBallCount < kRing) return;
    flashBallCount = 0;
    flashScene = FlashScene::After;
    return;
  }
  const bool isBefore = flashScene == FlashScene::Before;
  if (++waitFlashCount < (isBefore ? kBefore : kAfter)) return;
  waitFlashCount = 0;
  flashScene = isBefore ? FlashScene::Sweep : FlashScene::Before;
}

}  // namespace Korvath
