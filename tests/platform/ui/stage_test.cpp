/*
 * Draws a tree of coloured boxes into a window that is not displayed and asks two things about a
 * point: which colour is seen there, and which objects a touch would hit. Seen draws a whole frame
 * and reads one pixel, whereas Hit asks the stage without drawing and lists names from the top
 * down. Every test starts with a red box and a green one over its left half. The answers are kept
 * apart because a box can be hit without being seen, or seen without being hit.
 */
#include <gtest/gtest.h>

#include "platform/drawing/camera.h"
#include "platform/drawing/painter.h"
#include "platform/drawing/renderer.h"
#include "platform/log.h"
#include "platform/objects/frame.h"
#include "platform/system/window.h"
#include "platform/ui/arrange.h"
#include "platform/ui/canvas.h"
#include "platform/ui/image.h"

namespace {

using platform::Color;
using platform::Object;
using platform::Rect;
using platform::Ref;
using platform::Vec2;

constexpr Color kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1};
// The first point lies in both boxes, the second in the red one alone, since the green box ends at
// x 50.
constexpr Vec2 kLeft{25, 50}, kRight{75, 50};

class StageTest : public testing::Test {
 protected:
  // The tree is held by plain references, which own nothing, so it has to be destroyed here and
  // freed while the window member still exists.
  ~StageTest() override {
    root.Destroy();
    Object::FreeDestroyed();
  }
  // The place is given by its lower left corner and counted from the middle of the parent, because
  // the box is positioned by its centre.
  Object& Box(Object& parent, const char* name, Rect place, Color color) {
    Object& object = Object::Make(name, &parent);
    ui::Image& image = object.Add<ui::Image>();
    image.color = color;
    image.takesTouches = true;
    object.SetSize({place.width, place.height});
    object.SetPosition(place.Center());
    return object;
  }
  // The colour in the drawn picture at a point of the UI's world; `-` where only the ground is seen.
  std::string Seen(Vec2 point) {
    ui::Stage::Draw(window.Begin());
    window.End();
    // The picture has y pointing down and the UI has it pointing up, both about the middle: (25,
    // 50) is read at pixel (537, 238).
    const Color c = window.Capture()->At(static_cast<int>(512 + point.x), static_cast<int>(288 - point.y));
    if (c.r > 0.6f && c.g < 0.4f) return "red";
    if (c.g > 0.6f && c.r < 0.4f) return "green";
    if (c.b > 0.6f && c.r < 0.4f) return "blue";
    return "-";
  }
  std::string Hit(Vec2 point) {
    std::string names;
    for (const Ref<Object>& object : ui::Stage::At(point)) names += object->name + " ";
    return names;
  }

  // The order of these members matters: the boxes are made by initialisers that need the root, and
  // the front box is made last so that it lies over the back one.
  platform::Window window{{.title = "test", .display = false}};
  Object& root = Object::Make("root");
  Object& back = Box(root, "back", {0, 0, 100, 100}, kRed);
  Object& front = Box(root, "front", {0, 0, 50, 100}, kGreen);
};

TEST_F(StageTest, CanvasesComeFirstThenTheTree) {
  EXPECT_EQ(Seen(kLeft), "green");
  EXPECT_EQ(Hit(kLeft), "front back ");
  EXPECT_EQ(Hit(kRight), "back ");

  // A canvas with a higher order lifts its whole object over a sibling that comes later in the
  // tree, for drawing and for touches alike.
  back.Add<ui::Canvas>().sortOrder = 1;
  EXPECT_EQ(Seen(kLeft), "red");
  EXPECT_EQ(Hit(kLeft), "back front ");

  // One without an order of its own stays with the canvas around it.
  Box(back, "inner", {-50, -50, 100, 100}, kBlue).Add<ui::Canvas>();
  EXPECT_EQ(Seen(kLeft), "blue");
  EXPECT_EQ(Hit(kLeft), "inner back front ");
}

TEST_F(StageTest, ShowsAndHitsOnlyWhatIsThere) {
  struct Case {
    const char* what;
    std::function<void(Object&)> change;
    const char* seen;
    const char* hit;
  };
  // Transparency hides a box but leaves it touchable; switching touches off does the reverse. A
  // scale of zero in depth changes nothing, while zero width removes the box from both answers,
  // and one turned to show its back still counts in both.
  const Case cases[] = {
      {"hidden", [](Object& o) { o.SetActive(false); }, "red", "back "},
      {"switched off", [](Object& o) { o.Get<ui::Image>()->SetEnabled(false); }, "red", "back "},
      {"canvas switched off", [](Object& o) { o.Add<ui::Canvas>().SetEnabled(false); }, "red", "back "},
      {"transparent", [](Object& o) { o.Get<ui::Image>()->color.a = 0; }, "red", "front back "},
      {"faded holder", [](Object& o) { o.Add<ui::CanvasGroup>().alpha = -1; }, "red", "front back "},
      {"lets touches through", [](Object& o) { o.Get<ui::Image>()->takesTouches = false; }, "green", "back "},
      {"group lets them through", [](Object& o) { o.Add<ui::CanvasGroup>().blocksTouches = false; }, "green",
       "back "},
      {"no depth",
       [](Object& o) {
         o.SetScale({1, 1, 0});
       },
       "green", "front back "},
      {"no width",
       [](Object& o) {
         o.SetScale({0, 1, 1});
       },
       "red", "back "},
      {"mirrored",
       [](Object& o) {
         o.SetRotation({0, 180, 0});
       },
       "green", "front back "},
      {"destroyed", [](Object& o) { o.Destroy(); }, "red", "back "},
  };
  for (const Case& now : cases) {
    // Each case gets a new box, as the changes are not undone. It bears the name of the fixture's
    // box, which is hidden so that it cannot answer in its place.
    Object& box = Box(root, "front", {0, 0, 50, 100}, kGreen);
    front.SetActive(false);
    now.change(box);
    EXPECT_EQ(Seen(kLeft), now.seen) << now.what;
    EXPECT_EQ(Hit(kLeft), now.hit) << now.what;
    box.Destroy();
  }
}

TEST_F(StageTest, AMaskCutsPictureAndTouches) {
  front.Add<ui::Mask>();
  // Centred on the front box, it would reach from x -75 to 125 and so cover both points; the mask
  // cuts it off at 50.
  Box(front, "inner", {-100, -100, 200, 200}, kBlue);
  EXPECT_EQ(Seen(kLeft), "blue");
  EXPECT_EQ(Seen(kRight), "red");
  EXPECT_EQ(Hit(kLeft), "inner front back ");
  EXPECT_EQ(Hit(kRight), "back ");
}

struct Counted : ui::Graphic {
  int drawn = 0;
  void Draw(platform::Painter&, const Rect&) override { ++drawn; }
};

// Lists of a thousand heroes are drawn in every frame.
TEST_F(StageTest, OnlyWhatIsNearAListsWindowCosts) {
  front.Add<ui::Mask>();
  // The list covers x 0 to 500 of the world and the masked window 0 to 50, so the window shows one
  // of the ten parts at a time.
  Object& list = Box(front, "list", {-25, -50, 500, 100}, kGreen);
  list.Add<ui::Row>();
  std::vector<Counted*> parts;
  for (int i = 0; i < 10; ++i) {
    parts.push_back(&Object::Make("part", &list).Add<Counted>());
    parts.back()->object.SetSize({50, 100});
    parts.back()->takesTouches = true;
  }
  // The second part begins at x 50, outside the window, but this child reaches from 30 to 80.
  // Skipping the part must not skip a child that sticks out into view, here at x 45.
  Box(parts[1]->object, "overhang", {-45, -50, 50, 100}, kBlue);
  // The row places its parts during a frame; until then they have not been moved side by side.
  platform::Frame::Run();
  EXPECT_EQ(Seen(kLeft + Vec2{20, 0}), "blue");
  EXPECT_EQ(Hit(kLeft + Vec2{20, 0}), "overhang part list front back ");
  EXPECT_EQ(parts[0]->drawn, 1);
  EXPECT_EQ(parts[9]->drawn, 0);
  // 450 units to the left bring the last part, from 450 to 500, into the window. The first one's
  // count stays at 1 because it is now outside.
  list.SetPosition({list.Position().x - 450, 0});
  Seen(kLeft);
  EXPECT_EQ(parts[0]->drawn, 1);
  EXPECT_EQ(parts[9]->drawn, 1);
}

struct StageTestCatcher : platform::Component {
  Ref<ui::Image> catcher = scene["catcher"];
};

TEST_F(StageTest, AnImageThatNobodyPaintsCanCatchTouches) {
  // The layout has to be known before the component that reads it is added. It gives neither
  // colour nor picture, so the image is hit without being seen until a colour is set.
  platform::Layouts::Set("StageTestCatcher",
                         R"({"catcher": {"at": [50, 50], "size": [100, 100], "touch": true}})");
  Object& holder = Object::Make("holder", &root);
  Ref<ui::Image> image = holder.Add<StageTestCatcher>().catcher;
  EXPECT_EQ(Seen(kLeft), "green");
  EXPECT_EQ(Hit(kLeft), "catcher front back ");
  image->color = kBlue;
  EXPECT_EQ(Seen(kLeft), "blue");
}

TEST_F(StageTest, WhatFailsToDrawIsReportedAndTheRestIsDrawn) {
  struct Broken : ui::Graphic {
    void Draw(platform::Painter& painter, const Rect&) override {
      // It leaves the painter with a matrix that flattens everything and then throws. The
      // painter's state must be restored all the same, or the boxes after it would vanish.
      painter.Move({0, 0, 0, 0, 0, 0});
      throw std::runtime_error("no ink");
    }
  };
  struct Destroyer : ui::Graphic {
    // Destroys a sibling in the middle of drawing. That one would come next and cover the point in
    // blue, so seeing green shows it was skipped.
    void Draw(platform::Painter&, const Rect&) override { object.Parent()->Child("last")->Destroy(); }
  };
  std::vector<std::string> logged;
  platform::Living listener;
  platform::log::Written().Add(&listener,
                               [&](const platform::log::Entry& entry) { logged.push_back(entry.text); });
  back.Add<Broken>();
  front.Add<Destroyer>();
  Box(root, "last", {0, 0, 50, 100}, kBlue);
  EXPECT_EQ(Seen(kLeft), "green");
  Seen(kLeft);
  const auto tells = [](const std::string& text) { return text.find("no ink") != text.npos; };
  EXPECT_EQ(std::ranges::count_if(logged, tells), 1) << "once, not in every frame";
}

platform::SpritePtr Dot(Color color) {
  const auto part = [](float value) { return static_cast<std::uint8_t>(value * 255); };
  return platform::Sprite::Whole(
      platform::Picture::Make(1, 1, {part(color.r), part(color.g), part(color.b), 255}));
}

TEST_F(StageTest, ThingsOfTheWorldAreSortedAmongCanvasesOrInsideOne) {
  const auto thing = [&](Object& parent, int order, Color color) {
    Object& object = Object::Make("thing", &parent);
    object.SetPosition(kLeft);
    // The sprite is a single pixel, and the scale makes it large enough to cover the point.
    object.SetScale({2000, 2000, 1});
    platform::SpriteRenderer& renderer = object.Add<platform::SpriteRenderer>();
    renderer.sprite = Dot(color);
    renderer.sortingOrder = order;
  };
  front.SetActive(false);
  // Boxes without a canvas stand between the two orders used here: -1 goes beneath them and 5
  // above.
  thing(root, -1, kBlue);
  EXPECT_EQ(Seen(kLeft), "red");
  thing(root, 5, kGreen);
  EXPECT_EQ(Seen(kLeft), "green");

  Object& screen = Object::Make("screen", &root);
  screen.Add<ui::Canvas>().sortOrder = 10;
  thing(screen, 2, kRed);
  // Inside a canvas the orders compare only with each other: 2 stays above 1 though it was made
  // first, and both lie above the thing of order 5 outside, because the canvas has order 10.
  thing(screen, 1, kBlue);
  EXPECT_EQ(Seen(kLeft), "red");
  // A box that comes later in the same canvas covers the figures before it, whatever their orders
  // are.
  Box(screen, "over the figure", {0, 0, 50, 100}, kGreen);
  EXPECT_EQ(Seen(kLeft), "green");
}

TEST_F(StageTest, ALayerIsSeenByItsCameraAlone) {
  front.layer = 8;
  platform::Camera& camera = Object::Make("camera", &root).Add<platform::Camera>();
  EXPECT_EQ(Seen(kLeft), "green");
  camera.Show(8);
  // Moving the camera 50 to the left shifts what it shows 50 to the right, so the green box now
  // covers 50 to 100. The red box is on another layer and stays, and touches follow the shifted
  // picture.
  camera.object.SetPosition({-50, 0});
  EXPECT_EQ(Seen(kLeft), "red");
  EXPECT_EQ(Seen(kRight), "green");
  EXPECT_EQ(Hit(kRight), "front back ");
  // The viewport is the left half of the picture, and the point lies to the right of the middle.
  camera.viewport = {0, 0, 0.5f, 1};
  EXPECT_EQ(Seen(kRight), "red");
  camera.object.SetActive(false);
  EXPECT_EQ(Hit(kRight), "back ");
}

TEST_F(StageTest, FiltersCountUpAndDown) {
  platform::Camera& camera = root.Add<platform::Camera>();
  camera.AddFilter(platform::ScreenFilter::Grey);
  camera.AddFilter(platform::ScreenFilter::Grey);
  // Grey has equal parts of red, green and blue, which passes none of the colour tests in Seen.
  EXPECT_EQ(Seen(kLeft), "-");
  camera.RemoveFilter(platform::ScreenFilter::Grey);
  EXPECT_EQ(Seen(kLeft), "-");
  camera.RemoveFilter(platform::ScreenFilter::Grey);
  // One removal more than there were additions; it must leave the picture unfiltered.
  camera.RemoveFilter(platform::ScreenFilter::Grey);
  EXPECT_EQ(Seen(kLeft), "green");
}

}  // namespace
