#pragma once
#include "platform/base.h"
#include "platform/objects/tween.h"
#include "platform/ui/arrange.h"
#include "platform/ui/scroll_rect.h"

namespace Korvath {

// A row of pages of one width, which always comes to rest on one of them.
class PagedScrollRect : public ui::ScrollRect {
 public:
  void OnCreated() override;

 protected:
  PagedScrollRect();
  float PageWidth() const { return grid->cellSize.x + grid->spacing.x; }
  int PageCount() const { return static_cast<int>(content->ChildCount()); }
  float ContentX() const { return content->Position().x; }
  void SetContentX(float x);
  template <class Function>
  void SlideTo(float x, Function then) {
    slide = Slide(x).Then(this, std::move(then));
  }

  Ref<ui::Grid> grid;
  platform::Tween slide;

 private:
  platform::Tween Slide(float x);
};

// Turns its pages, counted from 1, by a drag on phones, and by code. In a loop the pages go round, so that
// there is one on either side.
class ScrollRectFlicker : public PagedScrollRect {
 public:
  Callback<void()> onBeginDragCallback, onEndDragCallback;
  Callback<void()> afterMoveCallback;  // also when it has sprung back

  // Drags count that begin in the area, and end where they leave it.
  virtual void Init(const Object& flickArea, bool loop);
  int PageIndex() const { return pageIndex; }
  void ScrollContentForcibly(int page);

  // Where the content stands for a page; the first one is at 0.
  virtual float GetCurrentPos() const;
  virtual float GetPrevPos(int pages) const;
  virtual float GetNextPos(int pages) const;

  void OnBeginDrag(ui::PointerEvent& event) override;
  void OnDrag(ui::PointerEvent& event) override;
  void OnEndDrag(ui::PointerEvent& event) override;
  void OnScroll(ui::PointerEvent&) override {}

 protected:
  // False where there is no further page.
  bool GoForwards(int pages);
  bool GoBackwards(int pages);

 private:
  int Step(int page, int direction) const;
  void Go(float x, int pages);
  void Arrive(int pages);
  void SpringBack();
  bool IsInFlickArea(const ui::PointerEvent& event) const;

  Ref<const Object> flickArea;
  platform::Vec2 startPos;
  bool isInit = false, isLoop = false, isDrag = false, isContentMove = false;
  float fixedContentX = 0;  // in a loop the current page always stands here
  int pageMin = 1, pageMax = 0, center = 0, pageIndex = 1;
};

// Pages are numbered 0, −1, −2 … to the right. A drag goes to the nearest one, a tab to its own.
class PageScrollRect : public PagedScrollRect {
 public:
  void SetBeginDragCallback(Callback<void()> callback) { onBeginDragCallback = std::move(callback); }
  void SetEndDragCallback(Callback<void(int)> callback) { onEndDragCallback = std::move(callback); }
  void SetAfterMoveCallback(Callback<void(int)> callback) { afterMoveCallback = std::move(callback); }
  void OnClickTab(int page);
  int GetPageIndex() const { return pageIndex; }

  void OnBeginDrag(ui::PointerEvent& event) override;
  void OnEndDrag(ui::PointerEvent& event) override;
  void OnLateUpdate() override;

 private:
  void GoTo(int page);

  int pageIndex = 0, prevPageIndex = 0;
  bool isMove = false;
  Callback<void()> onBeginDragCallback;
  Callback<void(int)> onEndDragCallback, afterMoveCallback;
};

}  // namespace Korvath
