#pragma once
#include "platform/ui/button.h"
#include "records/gacha.h"
#include "widgets/figures/lwf_player.h"
#include "widgets/pointer/hover.h"

namespace Korvath {

// Lets a hero be born. The beads around it tell how much of the wait is over; who waits on beyond its end
// lights those of the outer ring. They only show the server's numbers.
class GachaButton : public Component, public HoverHandler {
 public:
  Event<> onClickEvent;

  void StartLoad();
  void Reset();
  void SetTime(const Models::GachaGetNeedMagic& price);  // after a reset
  void SetButtonActive(bool active);
  int GetMaxBallCount() const { return maxBallCount; }

  void OnCreated() override;
  void OnUpdate() override;
  void OnHover(bool isOver) override;

 private:
  // The flashes wait, run over the lit beads of the first ring, and wait again.
  enum class FlashScene { Before, Sweep, After };

  void FindClips();
  void ShowBalls();
  void Flash(int ball);
  void UpdateFlash(double seconds);

  Ref<UILWFPlayer> buttonLwf = scene["buttonLwf"];
  Ref<ui::Button> button = scene["button"];

  bool isLoad = false, isOverButton = false, isButtonActive = false;
  Ref<Movie> mainButton;
  std::vector<Ref<Movie>> ballMovieList, ballFlashAnimeList;

  double needTime = 0, restTime = 0, overLimtTime = 0;  // restTime goes on below 0, down to overLimtTime
  double oneBallMaxTime = 0;
  double before = 0;  // when the rest was last counted down
  bool hasTime = false;
  int excessBallNum = 0, maxBallCount = 0;
  i64 remnantTime = 0;  // the most seconds that were spent in one bead since the reset

  FlashScene flashScene = FlashScene::Before;
  int waitFlashCount = 0, flashBallCount = 0;
  double flashUpdeCount = 0;
};

}  // namespace Korvath
