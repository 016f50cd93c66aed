/*
 * Builds a screen from the names its components ask for, fills it with long texts and forty more
 * rows, and checks that each graphic but the ground lies within the picture and covers no other.
 * The frames matter: twenty arrange the rows, then a name is changed, and twenty more must take
 * that in before Places measures the result.
 */
#include <gtest/gtest.h>

#include "platform/objects/frame.h"
#include "platform/objects/scenes.h"
#include "platform/system/app.h"
#include "platform/ui/arrange.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"

namespace {

using platform::Object;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

struct PlainRow : platform::Component {
  Ref<ui::Image> icon = scene["icon"];
  Ref<ui::Text> nameText = scene["nameText"];
};

struct PlainView : platform::Component {
  Ref<ui::Text> titleText = scene["titleText"];
  std::vector<Ref<PlainRow>> tabs = scene.List<Ref<PlainRow>>("tabs", 4);
  Ref<ui::Grid> content = scene["content"];
  platform::Template<PlainRow> rowPrefab = scene["rowPrefab"];
  Ref<ui::Text> descriptionText = scene["descriptionText"];
};

const platform::Screen<PlainView> view("PlainLookTest");

std::vector<Rect> Places(const Object& screen) {
  std::vector<Rect> places;
  for (const auto& graphic : screen.AllBelow<ui::Graphic>(false)) {
    if (&graphic->object == &screen) continue;  // the ground
    const platform::Affine map = graphic->object.WorldMap();
    const Rect rect = graphic->object.LocalRect();
    // Two opposite corners describe the rectangle as long as nothing is turned. A mirrored graphic
    // would come out with a negative width or height and fail the size check.
    const Vec2 low = map.Apply({rect.x, rect.y}), high = map.Apply({rect.Right(), rect.Top()});
    places.push_back({low.x, low.y, high.x - low.x, high.y - low.y});
  }
  return places;
}

// Whatever a screen holds, and whenever it comes: all of it can be read.
TEST(PlainLook, AScreenWithoutALayoutFitsThePictureAndNothingOverlaps) {
  const Ref<Object> screen = platform::Scenes::Load("PlainLookTest");
  const Ref<PlainView> plain = screen->Get<PlainView>();
  plain->titleText->text = "出撃するデッキを選んでください";
  plain->descriptionText->text =
      "一日一回、無料で召喚できます。報酬は受信箱に届きます。長い文章は折り返されます。";
  platform::App app({.display = false});
  for (int i = 0; i < 40; ++i) plain->rowPrefab.Create(&plain->content->object);
  for (int frame = 0; frame < 20; ++frame) app.RunFrame();
  plain->content->object.ChildAt(3).Get<PlainRow>()->nameText->text = "桜の戦士たちと月の姫君";
  for (int frame = 0; frame < 20; ++frame) app.RunFrame();

  const std::vector<Rect> places = Places(*screen);
  // Two texts, and an icon and a name for each of 44 rows: the four tabs and the forty made from
  // the template.
  ASSERT_EQ(places.size(), 2u + 2 * 44);
  for (std::size_t i = 0; i < places.size(); ++i) {
    const Rect& a = places[i];
    // The origin is the middle of a picture of 1024 by 576.
    EXPECT_TRUE(a.width > 0 && a.height > 0 && a.x >= -512 && a.Right() <= 512 && a.y >= -288 &&
                a.Top() <= 288)
        << a.x << " " << a.y << " " << a.width << " " << a.height;
    for (std::size_t j = 0; j < i; ++j) {
      const Rect& b = places[j];
      // Neighbours may touch: if b ends at 100, a may start at 99.95, since only more than 0.1
      // counts as an overlap.
      EXPECT_FALSE(a.x < b.Right() - 0.1f && b.x < a.Right() - 0.1f && a.y < b.Top() - 0.1f &&
                   b.y < a.Top() - 0.1f)
          << i << " lies on " << j;
    }
  }
  platform::Scenes::Unload(screen);
  platform::Frame::Run();
}

}  // namespace
