#include <gtest/gtest.h>

#include "platform/log.h"
#include "platform/object_builder.h"
#include "platform/painter.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"
#include "platform/ui/text.h"
#include "platform/window.h"

namespace {

using platform::Color;
using platform::Object;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};

class StageTest : public testing::Test {
 protected:
  ~StageTest() override {
    root.Destroy();
    Object::FreeDestroyed();
  }
  Object& Box(Object& parent, const char* name, Rect place, Color color) {
    Object& object = Object::Make(name, &parent);
    object.Add<ui::Image>().color = color;
    object.SetSize({place.width, place.height});
    object.SetPosition(place.Center());
    return object;
  }
  // The colour in the drawn picture at a point of the UI's world.
  Color Seen(Vec2 point) {
    ui::Stage::Draw(window.Begin());
    window.End();
    const Color color =
        window.Capture()->At(static_cast<int>(512 + point.x), static_cast<int>(288 - point.y));
    return {std::round(color.r), std::round(color.g), std::round(color.b), 1};
  }
  std::string Hit(Vec2 point) {
    std::string names;
    for (const Ref<Object>& object : ui::Stage::At(point)) names += object->name + " ";
    return names;
  }

  platform::Window window{{.title = "test", .display = false}};
  Object& root = Object::Make("root");
};

TEST_F(StageTest, DrawsAndHitsByCanvasThenTree) {
  Object& back = Box(root, "back", {0, 0, 100, 100}, kRed);
  Box(root, "front", {0, 0, 50, 100}, kGreen);
  EXPECT_EQ(Seen({25, 50}), kGreen);
  EXPECT_EQ(Hit({25, 50}), "front back ");
  EXPECT_EQ(Hit({75, 50}), "back ");
  back.Add<ui::Canvas>().sortOrder = 1;
  EXPECT_EQ(Seen({25, 50}), kRed);
  EXPECT_EQ(Hit({25, 50}), "back front ");
}

}  // namespace
