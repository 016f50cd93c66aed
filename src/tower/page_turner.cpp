/*
 * Turns pages one at a time: a press locks out further presses, the pager scrolls, and its
 * callback unlocks them and decides which buttons show.
 */
#include "tower/page_turner.h"

#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

const platform::Part<PageTurner> part;

}  // namespace

void PageTurner::OnCreated() {
  pagerLeft->OnPress(this, [this] { Turn(-1); });
  pagerRight->OnPress(this, [this] { Turn(1); });
  scrollPager->afterMoveCallback = {this, [this] { MoveEnd(); }};
}

void PageTurner::Begin() {
  scrollPager->Init(scrollPager->object, false);
  MoveEnd();
}

void PageTurner::Turn(int pages) {
  if (std::exchange(isMove, true)) return;
  scrollPager->ScrollContentForcibly(scrollPager->PageIndex() + pages);
}

void PageTurner::MoveEnd() {
  isMove = false;
  // Pages count from 1: of three, page 1 hides the left button, page 3 the right.
  pagerLeft->object.SetActive(scrollPager->PageIndex() > 1);
  pagerRight->object.SetActive(scrollPager->PageIndex() < static_cast<int>(Content().ChildCount()));
}

}  // namespace Korvath
