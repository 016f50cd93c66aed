#pragma once
#include "platform/ui/arrange.h"
#include "platform/ui/button.h"
#include "platform/ui/scroll_rect.h"
#include "platform/ui/text.h"
#include "widgets/lists/flick_handler.h"

namespace Korvath {

// A grid of which one page is seen at a time. Buttons and flicks turn the pages, round and round.
class GridPager : public Component {
 public:
  bool FlickEnable = scene("flickEnable", true);
  Event<> onFlick;  // after every flick, wherever it went

  const Ref<ui::ScrollRect>& ScrollRect() const { return scrollRect; }
  const Ref<ui::Grid>& Content() const { return content; }
  const Ref<ui::Button>& LeftButton() const { return leftButton; }
  const Ref<ui::Button>& RightButton() const { return rightButton; }
  const Ref<ui::Text>& PageNumText() const { return pageNumText; }
  const Ref<ui::Text>& MaxPageNumText() const { return maxPageNumText; }
  int OnePageShowNum() const { return m_onePageShowNum; }
  int GetPageNum() const { return m_pageNum; }
  int GetMaxPageNum() const { return m_maxPageNum; }

  void Add(Object& item);                         // into the grid, without counting it
  void SetFlickEvent(Callback<void()> callback);  // in place of all there are

  void OnCreated() override;

 protected:
  virtual void OnScroll();  // shows the current page
  virtual void OnClickLeftButton();
  virtual void OnClickRightButton();
  void TurnForwards();
  void TurnBackwards();

  void UpdatePageCount(std::size_t items);
  void ShowButtons(bool shown);
  // Where no layout says how large they are, the first item does, and no other is cut off.
  void FitCells(const Object& item);
  // Holds what stands on no page, neither seen nor touched.
  static Ref<Object> WaitingItems(Object& screen);

  Ref<ui::ScrollRect> scrollRect = scene["scrollRect"];
  Ref<ui::Grid> content = scrollRect->content->GetOrAdd<ui::Grid>();
  int m_pageNum = 1;

 private:
  void MeasurePage();
  void HearFlick(const FlickHandler::Param& flick);

  Ref<ui::Button> leftButton = scene["leftButton"];
  Ref<ui::Button> rightButton = scene["rightButton"];
  Ref<ui::Text> pageNumText = scene["pageNumText"];
  Ref<ui::Text> maxPageNumText = scene["maxPageNumText"];
  int m_onePageShowNum = 1, m_maxPageNum = 1;
};

// Holds what a screen has made, in its order, and moves the grid from page to page.
class ScrollPager : public GridPager {
 public:
  virtual void SetPage(int page);  // it must be there
  virtual void SetForcePageOne();
  virtual void SetIndex(int index);  // the page of an item, counted from 0
  void CheckOverPage();              // back to the last page when the list has become shorter

  virtual void SetChild(Object& item);
  // In place of all there are. Each is made when it comes near the window, and `show` hears of it once, with
  // its index; until then its place is empty.
  template <class T, class Show>
  void SetChildren(const platform::Living* owner, const Template<T>& item, std::size_t count, Show show) {
    SetPlaces(item, count, {owner, [item, show = std::move(show)](Object& place, int index) {
                              show(item.Fill(place), index);
                            }});
  }
  void MakeChild(int index);                         // now, wherever it stands
  void FillPage(const Template<Object>& emptyCell);  // the last page, and the first where there is nothing
  void ActiveChild(Object& item);
  // Takes an item out; it lives on under `parking`, or unseen in its screen.
  virtual void RemoveChild(Object& item, const Ref<Object>& parking = nullptr);
  virtual void RemoveChildAll(const Ref<Object>& parking = nullptr);
  virtual void AllChildDestroy();
  virtual void DeactiveChild(Object& item);  // hidden and not counted, but still on the list
  virtual void DeactiveAllChild();
  const std::vector<Ref<Object>>& GetChildrenObject() const { return childrenObject; }

  void SetButtonFallNoShow() { ShowButtons(m_childCount > OnePageShowNum()); }
  float GetHeight() const { return content->object.Position().y; }
  void SetHeight(float height);

  void OnCreated() override;

 protected:
  void OnScroll() override;
  std::vector<Ref<Object>> childrenObject;

 private:
  using Fill = Callback<void(Object&, int)>;

  void SetPlaces(const platform::TemplateBase& item, std::size_t count, Fill fill);
  void MakeNear();
  void Count(int items);
  void Park(Object& item, const Ref<Object>& parking);

  std::vector<Ref<Object>> places;  // that are still empty; nothing where an item has been made
  Fill fillPlace;
  int m_childCount = 0;
};

}  // namespace Korvath
