/*
 * Pagers that limit what a long list draws or holds. Two of them follow ScrollPager: one turns the
 * scroll height into a window of rows and reports items in and out of it, the other lets
 * animations show by page number. ScrollPagerLimit moves objects between the grid and a hidden
 * holder at each turn, so CheckParent has to find that holder before an item is parked.
 * ScrollScenarioPager makes a row per page and shifts the column by whole rows.
 */
#include "widgets/lists/pager_variants.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "widgets/figures/lwf_player.h"

namespace Korvath {

namespace {

const platform::Part<ScrollPagerLimitMemory> scrollPagerLimitMemory;
const platform::Part<ScrollPagerLwf> scrollPagerLwf;
const platform::Part<ScrollQuestPager> scrollQuestPager;
const platform::Part<ScrollPagerLimit> scrollPagerLimit;
const platform::Part<ScrollScenarioPager> scrollScenarioPager;

}  // namespace

void ScrollPagerLimitMemory::OnCreated() {
  ScrollPager::OnCreated();
  scrollRect->OnChange(this, [this](platform::Vec2) { OnValueChange(); });
}

// Only stores the numbers. The masks follow at the next OnValueChange that finds another row, or
// at once through SetForcePageOne.
void ScrollPagerLimitMemory::InitializeGridXY(int GX, int GY, int, int AY, int Num) {
  gridX = GX;
  gridY = GY;
  atomY = AY;
  atomNum = Num;
}

// With rows of 100 and a height of 350 the row is 250 / 100 = 2, one above the topmost in view. A
// window of 5 by 6 then unmasks items 10 to 39.
void ScrollPagerLimitMemory::OnValueChange() {
  const float y = GetHeight();
  const bool isFirst = keepUnMaskNo == -1;
  if (atomY < 1 || (y < 0 && !isFirst)) return;
  // One row more than can be seen.
  const int row = isFirst ? 0 : std::max(0, static_cast<int>(y - atomY) / atomY);
  if (row == keepUnMaskNo) return;
  keepUnMaskNo = row;
  const int first = std::min(row * gridX, atomNum), last = std::min(first + gridX * gridY, atomNum);
  // Also those that stay near: after a sort another hero stands there.
  for (int i = 0; i < atomNum; ++i) _MaskAtomFunc(i);
  for (int i = first; i < last; ++i) _UnMaskAtomFunc(i);
}

void ScrollPagerLimitMemory::SetPage(int page) {
  ScrollPager::SetPage(page);
  OnValueChange();
}

void ScrollPagerLimitMemory::SetIndex(int index) {
  ScrollPager::SetIndex(index);
  OnValueChange();
}

void ScrollPagerLimitMemory::SetForcePageOne() {
  ScrollPager::SetForcePageOne();
  // Forgets the window, so that all items are told again even if row 0 was already the current
  // one.
  keepUnMaskNo = -1;
  OnValueChange();
}

void ScrollPagerLwf::OnScroll() {
  ScrollPager::OnScroll();
  for (int i = 0; i < static_cast<int>(childrenObject.size()); ++i) {
    if (!childrenObject[i]) continue;
    // With 6 items a page, page 2 covers indexes 6 to 11.
    const bool isSeen = i / OnePageShowNum() == GetPageNum() - 1;
    for (const Ref<UILWFPlayer>& player : childrenObject[i]->AllBelow<UILWFPlayer>()) {
      player->OnSetVisible(isSeen);
    }
  }
}

void ScrollPagerLimit::OnCreated() {
  GridPager::OnCreated();
  CheckParent();
}

void ScrollPagerLimit::CheckParent() {
  Object* top = &object;
  while (top->Parent()) top = top->Parent();
  rootObject = WaitingItems(*top);
}

void ScrollPagerLimit::Park(const Ref<Object>& item) {
  if (item) item->SetParent(rootObject.Get(), platform::Keep::World);
}

void ScrollPagerLimit::SetChild(Object& item) {
  childrenObject.push_back(&item);
  Place(item);
}

void ScrollPagerLimit::SetChildAll(Object& item) {
  allChildrenObject.push_back(&item);
  // The shown list becomes the full one again, which drops items that came through SetChild alone.
  childrenObject = allChildrenObject;
  Place(item);
}

void ScrollPagerLimit::Place(Object& item) {
  // Goes first, as the first item may set the cell size and with it OnePageShowNum.
  FitCells(item);
  if (content->object.ChildCount() < static_cast<std::size_t>(OnePageShowNum())) {
    Add(item);
  } else {
    Park(&item);
  }
  UpdatePageCount(childrenObject.size());
  ShowButtons(GetMaxPageNum() > 1);
}

void ScrollPagerLimit::SetPage(int page) {
  if (page < 1 || childrenObject.empty()) return;
  m_pageNum = std::min(page, GetMaxPageNum());
  OnScroll();
}

void ScrollPagerLimit::SetForcePageOne() {
  m_pageNum = 1;
  if (!childrenObject.empty()) OnScroll();
}

void ScrollPagerLimit::OnScroll() {
  // All are parked before the page is filled, so no item of the page before stays in the grid.
  for (const Ref<Object>& item : childrenObject) Park(item);
  const std::size_t size = OnePageShowNum(), first = size * (m_pageNum - 1);
  for (std::size_t i = first; i < std::min(first + size, childrenObject.size()); ++i) {
    if (childrenObject[i]) Add(*childrenObject[i]);
  }
  GridPager::OnScroll();
}

void ScrollPagerLimit::Empty() {
  childrenObject.clear();
  UpdatePageCount(0);
  ShowButtons(false);
}

void ScrollPagerLimit::RemoveChildAll() {
  // allChildrenObject is left alone, so AllChildDestroy still reaches the items in it.
  for (const Ref<Object>& item : childrenObject) Park(item);
  Empty();
}

void ScrollPagerLimit::AllChildDestroy() {
  for (const Ref<Object>& item : std::exchange(allChildrenObject, {})) {
    if (item) item->Destroy();
  }
  Empty();
}

void ScrollScenarioPager::OnCreated() {
  // AddRow and ShowPage both use this height, so it is settled first.
  if (verticalContentHeight <= 0) verticalContentHeight = verticalContent->object.Parent()->Size().y;
  AddRow();
  leftPager->OnPress(this, [this] { Turn(1); });
  rightPager->OnPress(this, [this] { Turn(-1); });
  ShowPage();
  if (const Ref<FlickHandler> flicks = Get<FlickHandler>()) {
    flicks->SetTurn({this, [this](int pages) { Turn(-pages); }});
  }
}

void ScrollScenarioPager::SetChild(Object& entry) {
  const auto fullRow = static_cast<std::size_t>(std::max(1, horizontalContentSize));
  if (currentHorizontalContent->object.ChildCount() >= fullRow) AddRow();
  entry.SetParent(&currentHorizontalContent->object);
  entry.SetLocalPosition({});
  entry.SetScale({1, 1, 1});
}

void ScrollScenarioPager::Reset() {
  verticalContent->object.DestroyChildren();
  pageNum = 1;
  // AddRow counts the new row, so one empty page remains after a reset.
  pageMax = 0;
  AddRow();
  ShowPage();
}

void ScrollScenarioPager::AddRow() {
  currentHorizontalContent = horizontalContentPrefab.Create(&verticalContent->object);
  Object& row = currentHorizontalContent->object;
  if (!row.IsSized()) row.SetSize({verticalContent->object.Parent()->Size().x, verticalContentHeight});
  ++pageMax;
  leftPager->object.SetActive(pageMax > 1);
  rightPager->object.SetActive(pageMax > 1);
  if (maxPageNumText) maxPageNumText->text = platform::ToText(std::int64_t{pageMax});
}

void ScrollScenarioPager::Turn(int pages) {
  pageNum += pages;
  // Surplus pages are not carried over: from page 4 of 5, three forwards give 7 and land on 1.
  if (pageNum > pageMax) pageNum = 1;
  if (pageNum < 1) pageNum = pageMax;
  ShowPage();
}

void ScrollScenarioPager::ShowPage() {
  Object& rows = verticalContent->object;
  rows.SetLocalPosition({rows.LocalPosition().x, verticalContentHeight * (pageNum - 1)});
  if (pageNumText) pageNumText->text = platform::ToText(std::int64_t{pageNum});
}

}  // namespace Korvath
