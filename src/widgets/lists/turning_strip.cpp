/*
 * Keeps a row of pictures turning in a ring. Three delayed steps wait, slide by one width and send
 * the old picture to the end, then start over; Move and OnUpdate do the chosen turns frame by
 * frame. `pictures` keeps its order for m_nowIndex, while the order of the children turns with the
 * strip.
 */
#include "widgets/lists/turning_strip.h"

#include "platform/objects/tween.h"

namespace Korvath {

void TurningStrip::Place(Object& picture, int position) const {
  picture.SetLocalPosition({Width() * static_cast<float>(position), 0, 0});
}

void TurningStrip::Begin() {
  selectButtonGrid->SetActive(Count() > 1);
  OnTurned();
  // A single picture gets neither timer nor flicks, though OnTurned has been told.
  if (Count() < 2) return;
  ChangeContent1();
  flick->SetLister({this, [this](FlickHandler::Param flick) { OnFlick(flick); }});
}

void TurningStrip::ChangeContent1() {
  Delay(this, pace.secondsOnShow, [this] { ChangeContent2(); });
}

void TurningStrip::ChangeContent2() {
  m_isAutoMove = true;
  for (const Ref<Object>& picture : pictures) {
    platform::tween::LocalX(*picture, picture->LocalPosition().x - Width(), pace.slideSeconds)
        .Ease(pace.slide);
  }
  Delay(this, pace.slideSeconds, [this] { ChangeContent3(); });
}

void TurningStrip::ChangeContent3() {
  Object& gone = *pictures[m_nowIndex];
  gone.MoveLast();
  Place(gone, Count() - 1);
  m_nowIndex = (m_nowIndex + 1) % Count();
  m_isAutoMove = false;
  OnTurned();
  ChangeContent1();
}

// It goes the way of the finger, past the ends too.
void TurningStrip::OnFlick(FlickHandler::Param flick) {
  if (FlickHandler::isLeft(flick, FlickHandler::GestureAngle)) {
    Move((m_nowIndex + 1) % Count(), 1);
  } else if (FlickHandler::isRight(flick, FlickHandler::GestureAngle)) {
    // Count() is added so that index 0 of 4 gives 3, not -1.
    Move((m_nowIndex + Count() - 1) % Count(), -1);
  }
}

void TurningStrip::Move(int index, int steps) {
  if (m_isButtonMove || m_isAutoMove || index == m_nowIndex) return;
  // Those that come in from the left wait there.
  for (int i = 1; i <= -steps; ++i) {
    // For two steps back, the last child goes to -1 and the next to -2.
    Object& last = scrollContent->ChildAt(scrollContent->ChildCount() - 1);
    Place(last, -i);
    last.MoveFirst();
  }
  m_buttonMoveCount = 0;
  m_buttonMoveDistance = static_cast<float>(steps) * Width();
  // The new index is told before the pictures have moved.
  m_nowIndex = index;
  OnTurned();
  m_isButtonMove = true;
  ChangeContent1();
}

void TurningStrip::OnUpdate() {
  if (!m_isButtonMove) return;
  for (const Ref<Object>& picture : pictures) {
    const float x = picture->LocalPosition().x - m_buttonMoveDistance / static_cast<float>(pace.moveFrames);
    picture->SetLocalPosition({x, 0, 0});
    // A picture within 1 of being fully out counts as gone, which allows for rounding.
    if (m_buttonMoveDistance < 0 || x - 1 > -Width()) continue;
    picture->MoveLast();
    Place(*picture, Count() - 1);
  }
  if (++m_buttonMoveCount < pace.moveFrames) return;
  // Exact places again, so rounding does not add up.
  for (int i = 0; i < Count(); ++i) Place(scrollContent->ChildAt(i), i);
  m_isButtonMove = false;
}

}  // namespace Korvath
