/*
 * Arranges children in grids, rows and columns and fits an object to its content. The tests put
 * children under one holder, call ArrangeNow themselves and compare the places as a text of
 * rounded corners. Several arrangers can sit on the same holder, so one is switched off before the
 * next takes over.
 */
#include "platform/ui/arrange.h"

#include <gtest/gtest.h>

#include "platform/ui/text.h"

namespace {

using platform::Object;
using platform::TextAlign;
using platform::Vec2;

class ArrangeTest : public testing::Test {
 protected:
  // The fixture holds a mere reference, so the holder has to be destroyed by hand or it would
  // outlive the test.
  ~ArrangeTest() override {
    holder.Destroy();
    Object::FreeDestroyed();
  }
  Object& Child(Vec2 size) {
    Object& child = Object::Make("child", &holder);
    child.SetSize(size);
    return child;
  }
  // The upper left corners of the shown children, measured from the holder's.
  std::string Places() {
    std::string places;
    for (const Object* child : holder.ChildrenInPlace()) {
      if (!child->IsActive()) continue;
      // The position is that of the pivot; taking off the pivot's share of the size gives the
      // lower left corner. Heights count upwards, so with the holder's top at 100 a child 20 high
      // whose corner is at 80 lies 100 - 80 - 20 = 0 below the top.
      const Vec2 at = child->LocalPosition().Flat() - child->Pivot() * child->Size();
      const float x = at.x - holder.LocalRect().x, y = holder.LocalRect().Top() - at.y - child->Size().y;
      places += std::to_string(std::lround(x)) + "," + std::to_string(std::lround(y)) + " ";
    }
    return places;
  }
  Object& holder = Object::Make("holder");
};

TEST_F(ArrangeTest, Grid) {
  // The last field is the constraintCount expected afterwards. When the grid chooses the number of
  // columns itself, it stores it there; with rows fixed, the count is that of the rows.
  struct Case {
    const char* what;
    std::function<void(ui::Grid&)> change;
    const char* places;
    int columns;
  };
  using Constraint = ui::Grid::Constraint;
  // Two cells and a gap take 40 + 10 + 40 = 90 of the width of 100, so two columns fit, but one
  // only when 30 is padding. Three rows take 80, so the block starts at 10,120 when it is aligned
  // to the lower right.
  const Case cases[] = {
      {"as many as fit", [](ui::Grid&) {}, "0,0 50,0 0,30 50,30 0,60 ", 2},
      {"columns",
       [](ui::Grid& g) {
         g.constraint = Constraint::Columns;
         g.constraintCount = 3;
       },
       "0,0 50,0 100,0 0,30 50,30 ", 3},
      {"rows", [](ui::Grid& g) { g.constraint = Constraint::Rows; }, "0,0 50,0 100,0 150,0 200,0 ", 1},
      {"padding", [](ui::Grid& g) { g.padding.left = 30; }, "30,0 30,30 30,60 30,90 30,120 ", 1},
      {"from the lower right", [](ui::Grid& g) { g.startCorner = ui::Corner::LowerRight; },
       "50,60 0,60 50,30 0,30 50,0 ", 2},
      {"to the lower right", [](ui::Grid& g) { g.childAlignment = TextAlign::LowerRight; },
       "10,120 60,120 10,150 60,150 10,180 ", 2},
  };
  holder.SetSize({100, 200});
  // The pivots run from 0 to 2, even outside the child, to show that they do not affect the
  // places.
  for (int i = 0; i < 5; ++i) Child({10, 10}).SetPivot({i * 0.5f, 0});
  for (const Case& now : cases) {
    ui::Grid& grid = holder.Add<ui::Grid>();
    grid.cellSize = {40, 20};
    grid.spacing = {10, 10};
    now.change(grid);
    grid.ArrangeNow();
    EXPECT_EQ(Places(), now.places) << now.what;
    EXPECT_EQ(grid.constraintCount, now.columns) << now.what;
    // The grid stays on the holder, so it is disabled before the next case adds its own.
    grid.SetEnabled(false);
  }
  EXPECT_EQ(holder.ChildAt(0).Size(), Vec2(40, 20));
}

TEST_F(ArrangeTest, RowsAndColumnsPassOverWhatIsHiddenOrDestroyed) {
  holder.SetSize({200, 100});
  Child({20, 10});
  Object& hidden = Child({30, 30});
  Object& destroyed = Child({30, 30});
  Child({40, 20});
  hidden.SetActive(false);
  destroyed.Destroy();
  ui::Row& row = holder.Add<ui::Row>();
  row.spacing = 5;
  row.childAlignment = TextAlign::LowerCenter;
  row.ArrangeNow();
  // The two shown children and the gap take 20 + 5 + 40 = 65 of 200, so they start at 67.5 and
  // 92.5, rounded to 68 and 93. Standing on the lower edge, they begin at 90 and 80.
  EXPECT_EQ(Places(), "68,90 93,80 ");
  row.SetEnabled(false);

  ui::Column& column = holder.Add<ui::Column>();
  // In the order left, right, top, bottom. The width is 40 + 1 + 2 = 43 and the height 10 + 20 + 3
  // + 4 = 37.
  column.padding = {1, 2, 3, 4};
  ui::SizeFitter& fitter = holder.Add<ui::SizeFitter>();
  fitter.fitsWidth = fitter.fitsHeight = true;
  fitter.ArrangeNow();
  EXPECT_EQ(holder.Size(), Vec2(43, 37));
  EXPECT_EQ(Places(), "1,3 1,13 ");
}

TEST_F(ArrangeTest, ATextGetsTheHeightThatItsLinesNeed) {
  holder.SetSize({100, 0});
  ui::Text& text = holder.Add<ui::Text>();
  text.text = "一日一回、無料で召喚できます。";
  ui::SizeFitter& fitter = holder.Add<ui::SizeFitter>();
  fitter.fitsHeight = true;
  fitter.ArrangeNow();
  // The width stays because only the height is fitted. The holder had no height before, so the 72
  // comes from the wrapped lines alone.
  EXPECT_EQ(holder.Size(), Vec2(100, 72));
}

}  // namespace
