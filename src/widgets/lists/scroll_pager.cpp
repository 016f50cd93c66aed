/*
 * Turns a grid in a scroll rect into numbered pages. GridPager measures how many cells fit, counts
 * pages and turns button presses and flicks into a new m_pageNum; the virtual OnScroll then shows
 * that page. ScrollPager does so by moving the grid, and fills empty places as they come near the
 * window, whether the move came from a page turn or from dragging. The page size has to be known
 * before items are counted, so cells are fitted first wherever an item is added.
 */
#include "widgets/lists/scroll_pager.h"

#include "platform/objects/object_builder.h"
#include "platform/text.h"
#include "platform/ui/canvas.h"
#include "stage/view_base.h"

namespace Korvath {

using platform::Vec2;

namespace {

const platform::Part<ScrollPager> part;

void Write(const Ref<ui::Text>& text, int number) {
  if (text) text->text = platform::ToText(std::int64_t{number});
}

// Neither seen nor touched, though it stays where it is.
void SetVisible(const Ref<ui::Button>& button, bool visible) {
  if (!button) return;
  for (const Ref<ui::Graphic>& graphic : button->object.AllBelow<ui::Graphic>()) graphic->SetEnabled(visible);
}

// A half goes to the even neighbour.
int CellsIn(float room, float cell) {
  // 2.5 cells make 2 and 3.5 make 4; a room too small for half a cell still counts as 1.
  return std::max(1, static_cast<int>(std::nearbyint(room / cell)));
}

// No row of the page is cut off, and nothing of the next one shows.
void ShowWholeRows(Object& view, const ui::Grid& grid, int rows) {
  const float between = grid.spacing.y;
  const float least = grid.padding.top + static_cast<float>(rows) * (grid.cellSize.y + between) - between;
  const Vec2 size = view.Size();
  // With 3 rows of 100 and gaps of 10, the height is held between 320 and 330. The gap must not be
  // negative, or the bounds would cross.
  const float height = std::clamp(size.y, least, least + between);
  view.SetSize({size.x, height});
  // Makes up for the changed height so that the top edge stays: from 350 to 330 with the pivot in
  // the middle, the view moves by 10.
  view.SetPosition(view.Position() + Vec2{0, (1 - view.Pivot().y) * (size.y - height)});
}

}  // namespace

void GridPager::OnCreated() {
  // The lambdas call the virtual handlers, so a pager that swaps its directions needs no wiring of
  // its own.
  if (leftButton) leftButton->OnPress(this, [this] { OnClickLeftButton(); });
  if (rightButton) rightButton->OnPress(this, [this] { OnClickRightButton(); });
  MeasurePage();
  ShowButtons(false);
  Write(pageNumText, 1);
  Write(maxPageNumText, 1);
  Ref<FlickHandler> flicks = Get<FlickHandler>();
  if (!flicks) flicks = scrollRect->Get<FlickHandler>();
  if (flicks) flicks->SetLister({this, [this](const FlickHandler::Param& flick) { HearFlick(flick); }});
}

void GridPager::MeasurePage() {
  // A view of 620 by 350 with cells of 210 by 110, gaps included, gives 3 columns and 3 rows, so 9
  // items a page.
  const Vec2 cell = content->cellSize + content->spacing, view = scrollRect->object.Size();
  if (content->cellSize == Vec2{} || cell.x <= 0 || cell.y <= 0) return;  // the first item will tell
  const int columns = CellsIn(view.x, cell.x), rows = CellsIn(view.y, cell.y);
  m_onePageShowNum = columns * rows;
  ShowWholeRows(scrollRect->object, *content, rows);
  if (content->constraint != ui::Grid::Constraint::None) return;
  content->constraint = ui::Grid::Constraint::Columns;
  content->constraintCount = columns;
}

void GridPager::FitCells(const Object& item) {
  if (content->cellSize != Vec2{}) return;
  content->cellSize = item.Size();
  // The last cell has no gap after it, so one gap is added to the room. For items 200 wide with
  // gaps of 10, a view of 450 holds 460 / 210, so 2 columns, and shrinks to 410.
  const Vec2 cell = content->cellSize + content->spacing, room = scrollRect->object.Size() + content->spacing;
  const Vec2 cells{std::max(1.0f, std::floor(room.x / cell.x)), std::max(1.0f, std::floor(room.y / cell.y))};
  scrollRect->object.SetSize(cells * cell - content->spacing);
  MeasurePage();
}

Ref<Object> GridPager::WaitingItems(Object& screen) {
  constexpr const char* kName = "waitingItems";
  // Found by name, so the pagers of one screen share a single holder.
  if (const Ref<Object> there = screen.Child(kName)) return there;
  Object& made = Object::Make(kName, &screen);
  made.SetPosition({});
  // What waits may still be loading its pictures, so it is not switched off.
  ui::CanvasGroup& group = made.Add<ui::CanvasGroup>();
  group.alpha = 0;
  group.interactable = group.blocksTouches = false;
  return &made;
}

void GridPager::Add(Object& item) {
  FitCells(item);
  item.SetParent(&content->object);
  item.SetLocalPosition({});
  item.SetScale({1, 1, 1});
}

void GridPager::UpdatePageCount(std::size_t items) {
  const int count = static_cast<int>(items);
  // Rounds up: 13 items at 6 a page make 18 / 6 = 3 pages. An empty list still has one page.
  m_maxPageNum = std::max(1, (count + m_onePageShowNum - 1) / m_onePageShowNum);
  Write(maxPageNumText, m_maxPageNum);
}

void GridPager::ShowButtons(bool shown) {
  SetVisible(leftButton, shown);
  SetVisible(rightButton, shown);
}

void GridPager::OnScroll() {
  Write(pageNumText, m_pageNum);
}

void GridPager::TurnForwards() {
  // The comparison also catches a page number left beyond the end by a list that has shrunk.
  m_pageNum = m_pageNum >= m_maxPageNum ? 1 : m_pageNum + 1;
  OnScroll();
}

void GridPager::TurnBackwards() {
  m_pageNum = m_pageNum <= 1 ? m_maxPageNum : m_pageNum - 1;
  OnScroll();
}

void GridPager::OnClickLeftButton() {
  TurnBackwards();
}

void GridPager::OnClickRightButton() {
  TurnForwards();
}

void GridPager::SetFlickEvent(Callback<void()> callback) {
  onFlick.RemoveAll();
  onFlick.Add(std::move(callback));
}

void GridPager::HearFlick(const FlickHandler::Param& flick) {
  if (!FlickEnable) return;
  // A flick to the left acts as the right button, through the same virtual handler. onFlick comes
  // last, so its listeners find the page already turned.
  if (FlickHandler::isLeft(flick, FlickHandler::GestureAngle)) OnClickRightButton();
  if (FlickHandler::isRight(flick, FlickHandler::GestureAngle)) OnClickLeftButton();
  onFlick();
}

void ScrollPager::OnCreated() {
  GridPager::OnCreated();
  scrollRect->OnChange(this, [this](Vec2) { MakeNear(); });
}

void ScrollPager::SetPlaces(const platform::TemplateBase& item, std::size_t count, Fill fill) {
  // Clears the old places and the count first; without a template or with a count of 0 the list
  // stays empty.
  AllChildDestroy();
  if (!item || count == 0) return;
  fillPlace = std::move(fill);
  for (std::size_t index = 0; index < count; ++index) {
    Object& place = item.CreatePlace(content->object);
    childrenObject.push_back(&place);
    places.push_back(&place);
    if (index > 0) continue;
    MakeChild(0);  // it says how large they are
    FitCells(place);
  }
  Count(static_cast<int>(count));
  MakeNear();
}

void ScrollPager::MakeChild(int index) {
  if (index < 0 || index >= std::ssize(places)) return;
  // The place is taken off the list before it is filled, so a second call for the same index does
  // nothing, even from within fillPlace.
  const Ref<Object> place = std::exchange(places[index], nullptr);
  if (!place) return;
  fillPlace(*place, index);
  if (place) place->SetScale({1, 1, 1});
}

// One row more on either side than can be seen.
void ScrollPager::MakeNear() {
  // With rows of 110, a height of 250, a view of 330 and 3 columns, rows 2 to 5 are in view and
  // indexes 3 to 20 are made. MakeChild ignores indexes past the end.
  const float row = content->cellSize.y + content->spacing.y;
  if (places.empty() || row <= 0) return;
  const int columns = std::max(1, content->constraintCount);
  const auto rowAt = [&](float y) { return static_cast<int>(std::floor(y / row)); };
  const int first = std::max(0, rowAt(GetHeight()) - 1) * columns;
  const int last = (rowAt(GetHeight() + scrollRect->object.Size().y) + 2) * columns;
  for (int index = first; index < last; ++index) MakeChild(index);
}

void ScrollPager::OnScroll() {
  const float row = content->cellSize.y + content->spacing.y;
  // With 9 items a page in 3 columns and rows of 110, a page is 330 high, so page 3 starts at 660.
  SetHeight(OnePageShowNum() * row / std::max(1, content->constraintCount) * (m_pageNum - 1));
  GridPager::OnScroll();
}

void ScrollPager::SetHeight(float height) {
  content->object.SetPosition({content->object.Position().x, height});
  MakeNear();
}

void ScrollPager::SetPage(int page) {
  m_pageNum = page;
  OnScroll();
}

void ScrollPager::SetForcePageOne() {
  m_pageNum = 1;
  OnScroll();
}

void ScrollPager::SetIndex(int index) {
  // At 6 items a page, index 13 gives 13 / 6 + 1, page 3.
  m_pageNum = index / OnePageShowNum() + 1;
  OnScroll();
}

void ScrollPager::CheckOverPage() {
  if (m_pageNum <= GetMaxPageNum()) return;
  m_pageNum = GetMaxPageNum();
  OnScroll();
}

void ScrollPager::Count(int items) {
  // This count can differ from the size of childrenObject, as DeactiveChild lowers it and leaves
  // the item listed.
  m_childCount = std::max(0, items);
  UpdatePageCount(m_childCount);
  SetButtonFallNoShow();
}

void ScrollPager::SetChild(Object& item) {
  // Add may fit the cells and so change the page size, which Count divides by.
  Add(item);
  childrenObject.push_back(&item);
  Count(m_childCount + 1);
}

// Empty cells count as items: with 4 items at 6 a page, two are added, and an empty list gets a
// full page.
void ScrollPager::FillPage(const Template<Object>& emptyCell) {
  while (m_childCount == 0 || m_childCount % OnePageShowNum() != 0) SetChild(*emptyCell.Create());
}

void ScrollPager::ActiveChild(Object& item) {
  SetChild(item);
  item.SetActive(true);
  item.MoveLast();
}

void ScrollPager::Park(Object& item, const Ref<Object>& parking) {
  const Ref<ViewBase> view = object.GetAbove<ViewBase>();
  // A given parking wins; otherwise the items wait in the view above, and with no view they are
  // left without a parent.
  const Ref<Object> home = parking || !view ? parking : WaitingItems(view->object);
  item.SetParent(home.Get(), platform::Keep::World);
}

void ScrollPager::RemoveChild(Object& item, const Ref<Object>& parking) {
  if (!item.Parent()) return;
  // The number of entries erased is what the count loses, so an unlisted item does not lower it.
  const std::size_t listed = std::erase(childrenObject, Ref<Object>(&item));
  Park(item, parking);
  Count(m_childCount - static_cast<int>(listed));
}

void ScrollPager::RemoveChildAll(const Ref<Object>& parking) {
  for (const Ref<Object>& item : std::exchange(childrenObject, {})) {
    if (item) Park(*item, parking);
  }
  Count(0);
}

void ScrollPager::AllChildDestroy() {
  // Goes before the destroying, so that no place is left for MakeNear to fill.
  places.clear();
  const std::vector<Ref<Object>> items = std::exchange(childrenObject, {});
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    if (*item) (*item)->Destroy();
  }
  Count(0);
}

void ScrollPager::DeactiveChild(Object& item) {
  item.SetActive(false);
  Count(m_childCount - 1);
}

void ScrollPager::DeactiveAllChild() {
  // Unlike DeactiveChild, this also empties the list.
  for (const Ref<Object>& item : std::exchange(childrenObject, {})) {
    if (item) item->SetActive(false);
  }
  Count(0);
}

}  // namespace Korvath
