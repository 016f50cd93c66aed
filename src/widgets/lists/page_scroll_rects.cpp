#include "widgets/lists/page_scroll_rects.h"

#include "core/config_service.h"
#include "platform/objects/object_builder.h"

namespace Korvath {

namespace {

constexpr float kSlideSeconds = 0.1f;
constexpr float kShortestTurn = 50;  // a drag that turns the page
constexpr float kFlick = 5;          // the last movement of one that turns it though it was short

constexpr platform::Property<Object, float> kPlaceX{[](const Object& object) { return object.Position().x; },
                                                    [](Object& object, float x) {
                                                      object.SetPosition({x, object.Position().y});
                                                    }};

const platform::Part<ScrollRectFlicker> scrollRectFlicker;
const platform::Part<PageScrollRect> pageScrollRect;

}  // namespace

PagedScrollRect::PagedScrollRect() {
  vertical = scene("vertical", false);
  if (!content) return;
  grid = content->GetOrAdd<ui::Grid>();
  if (grid->constraint == ui::Grid::Constraint::None) grid->constraint = ui::Grid::Constraint::Rows;
  const Ref<ui::SizeFitter> fitter = content->GetOrAdd<ui::SizeFitter>();
  fitter->fitsWidth = fitter->fitsHeight = true;
}

void PagedScrollRect::OnCreated() {
  if (grid->cellSize == platform::Vec2{}) grid->cellSize = object.Size();
  ui::ScrollRect::OnCreated();
}

void PagedScrollRect::SetContentX(float x) {
  kPlaceX.set(*content, x);
}

platform::Tween PagedScrollRect::Slide(float x) {
  return platform::tween::To(*content, kPlaceX, x, kSlideSeconds);
}

void ScrollRectFlicker::Init(const Object& flickArea, bool loop) {
  this->flickArea = &flickArea;
  isLoop = loop;
  pageMax = PageCount();
  center = (pageMax + 1) / 2;
  if (isLoop) {
    fixedContentX = PageWidth() * (1 - center);
    for (int i = 1; i < center; ++i) content->ChildAt(pageMax - 1).MoveFirst();
    SetContentX(fixedContentX);
  }
  isInit = true;
}

float ScrollRectFlicker::GetCurrentPos() const {
  return isLoop ? fixedContentX : std::max(PageWidth() * (1 - pageIndex), -content->Size().x);
}

float ScrollRectFlicker::GetPrevPos(int pages) const {
  return std::min(0.0f, GetCurrentPos() + pages * PageWidth());
}

float ScrollRectFlicker::GetNextPos(int pages) const {
  return std::max(GetCurrentPos() - pages * PageWidth(), -content->Size().x);
}

int ScrollRectFlicker::Step(int page, int direction) const {
  page += direction;
  if (page > pageMax) return isLoop ? pageMin : pageMax;
  if (page < pageMin) return isLoop ? pageMax : pageMin;
  return page;
}

bool ScrollRectFlicker::GoForwards(int pages) {
  if (!isLoop && pageIndex >= pageMax) return false;
  Go(GetNextPos(pages), pages);
  return true;
}

bool ScrollRectFlicker::GoBackwards(int pages) {
  if (!isLoop && pageIndex <= pageMin) return false;
  Go(GetPrevPos(pages), -pages);
  return true;
}

void ScrollRectFlicker::Go(float x, int pages) {
  if (!IsPhone()) {
    SetContentX(x);
    Arrive(pages);
    return;
  }
  isContentMove = true;
  SlideTo(x, [this, pages] { Arrive(pages); });
}

void ScrollRectFlicker::Arrive(int pages) {
  isContentMove = false;
  for (int i = 0; i < std::abs(pages); ++i) {
    pageIndex = Step(pageIndex, pages > 0 ? 1 : -1);
    if (!isLoop) continue;
    pages > 0 ? content->ChildAt(0).MoveLast() : content->ChildAt(PageCount() - 1).MoveFirst();
    SetContentX(fixedContentX);
  }
  afterMoveCallback();
}

void ScrollRectFlicker::SpringBack() {
  isContentMove = true;
  SlideTo(GetCurrentPos(), [this] { Arrive(0); });
}

void ScrollRectFlicker::ScrollContentForcibly(int page) {
  if (isContentMove || pageMax < pageMin) return;
  const int target = std::clamp(page, pageMin, pageMax);
  if (target == pageIndex) return;
  onBeginDragCallback();
  if (!isLoop) {
    target < pageIndex ? GoBackwards(pageIndex - target) : GoForwards(target - pageIndex);
    return;
  }
  for (int pages = 1, at = pageIndex; pages < center; ++pages) {
    at = Step(at, -1);
    if (at == target) {
      GoBackwards(pages);
      return;
    }
  }
  for (int pages = 1, at = pageIndex; pages <= center; ++pages) {
    at = Step(at, 1);
    if (at == target) {
      GoForwards(pages);
      return;
    }
  }
}

bool ScrollRectFlicker::IsInFlickArea(const ui::PointerEvent& event) const {
  return flickArea && flickArea->LocalRect().Contains(flickArea->WorldMap().Inverse().Apply(event.World()));
}

void ScrollRectFlicker::OnBeginDrag(ui::PointerEvent& event) {
  if (!IsPhone()) {
    horizontal = vertical = false;
    return;
  }
  if (!isInit || isDrag || !IsInFlickArea(event)) return;
  if (isContentMove) slide.Skip();
  startPos = event.World();
  isDrag = true;
  ui::ScrollRect::OnBeginDrag(event);
  onBeginDragCallback();
}

void ScrollRectFlicker::OnDrag(ui::PointerEvent& event) {
  if (!isDrag) return;
  ui::ScrollRect::OnDrag(event);
  if (IsInFlickArea(event)) return;
  OnEndDrag(event);
  event.dragging = false;
}

void ScrollRectFlicker::OnEndDrag(ui::PointerEvent& event) {
  if (!isDrag) return;
  ui::ScrollRect::OnEndDrag(event);
  StopMovement();
  isDrag = false;
  onEndDragCallback();
  const platform::Vec2 way = startPos - event.World();
  const bool turns = way.Length() >= kShortestTurn && std::abs(way.x) > std::abs(way.y) && horizontal;
  if (!turns || !(way.x > 0 ? GoForwards(1) : GoBackwards(1))) SpringBack();
}

void PageScrollRect::OnBeginDrag(ui::PointerEvent& event) {
  slide.Skip();
  isMove = true;
  onBeginDragCallback();
  ui::ScrollRect::OnBeginDrag(event);
}

void PageScrollRect::OnEndDrag(ui::PointerEvent& event) {
  ui::ScrollRect::OnEndDrag(event);
  StopMovement();
  int page = PageWidth() > 0 ? static_cast<int>(std::nearbyint(ContentX() / PageWidth())) : 0;
  if (page == prevPageIndex && std::abs(event.delta.x) >= kFlick) page += event.delta.x > 0 ? 1 : -1;
  pageIndex = page = std::clamp(page, 1 - std::max(1, PageCount()), 0);
  onEndDragCallback(page);
  GoTo(page);
}

void PageScrollRect::OnClickTab(int page) {
  if (page != prevPageIndex) onEndDragCallback(page);
  GoTo(page);
}

void PageScrollRect::GoTo(int page) {
  isMove = true;
  const bool turns = page != prevPageIndex;
  pageIndex = prevPageIndex = page;
  SlideTo(page * PageWidth(), [this, page, turns] {
    isMove = false;
    if (turns) afterMoveCallback(page);
  });
}

void PageScrollRect::OnLateUpdate() {
  ui::ScrollRect::OnLateUpdate();
  if (!isMove) SetContentX(pageIndex * PageWidth());
}

}  // namespace Korvath
