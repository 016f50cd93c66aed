#pragma once
#include "widgets/lists/scroll_pager.h"

namespace Korvath {

// A pager for lists of hundreds. It tells the screen which items are near enough to be seen, so that only
// these keep their pictures.
class ScrollPagerLimitMemory : public ScrollPager {
 public:
  using MaskAtomDelegate = Callback<void(int)>;
  using UnMaskAtomDelegate = Callback<void(int)>;
  MaskAtomDelegate _MaskAtomFunc;      // an item is far away
  UnMaskAtomDelegate _UnMaskAtomFunc;  // an item is near

  // The size of the window in items, the height of a row, and how many items there are.
  void InitializeGridXY(int GX, int GY, int AX, int AY, int Num);
  void OnValueChange();

  void SetPage(int page) override;
  void SetIndex(int index) override;
  void SetForcePageOne() override;

  void OnCreated() override;

 private:
  int gridX = 0, gridY = 0, atomY = 0, atomNum = 0;
  int keepUnMaskNo = -1;  // the first row of the window; none yet
};

// Only the animations of the page that is seen are drawn.
// Waits for a layout that names it.
class ScrollPagerLwf : public ScrollPagerLimitMemory {
 protected:
  void OnScroll() override;
};

// Pages run from right to left.
class ScrollQuestPager : public ScrollPagerLwf {
 protected:
  void OnClickLeftButton() override { TurnForwards(); }
  void OnClickRightButton() override { TurnBackwards(); }
};

// Holds the items of its page alone; the others wait unseen beside the screen.
// Waits for a layout that names it.
class ScrollPagerLimit : public GridPager {
 public:
  void SetChild(Object& item);
  void SetChildAll(Object& item);  // it also goes with AllChildDestroy
  void SetPage(int page);
  void SetForcePageOne();
  void RemoveChildAll();
  void AllChildDestroy();
  void CheckParent();

  void OnCreated() override;

 protected:
  void OnScroll() override;

 private:
  void Place(Object& item);
  void Park(const Ref<Object>& item);
  void Empty();

  Ref<Object> rootObject;  // in it the others wait
  std::vector<Ref<Object>> allChildrenObject, childrenObject;
};

// Rows one below the other, each of them a page. They run from right to left.
class ScrollScenarioPager : public Component {
 public:
  void SetChild(Object& entry);
  void Reset();
  void Turn(int pages);
  int PageMax() const { return pageMax; }
  Ref<ui::Column> Content() const { return verticalContent; }

  void OnCreated() override;

 private:
  void AddRow();
  void ShowPage();

  Ref<ui::Column> verticalContent = scene["verticalContent"];
  float verticalContentHeight =
      scene("verticalContentHeight", 0.0f);  // of a row; as high as what it is seen through
  Template<ui::Row> horizontalContentPrefab = scene["horizontalContentPrefab"];
  int horizontalContentSize = scene("horizontalContentSize", 4);
  Ref<ui::Button> leftPager = scene["leftPager"];
  Ref<ui::Button> rightPager = scene["rightPager"];
  Ref<ui::Text> pageNumText = scene["pageNumText"];
  Ref<ui::Text> maxPageNumText = scene["maxPageNumText"];
  Ref<ui::Row> currentHorizontalContent;
  int pageNum = 1, pageMax = 0;
};

}  // namespace Korvath
