/*
 * Checks the camera's conversions between world, screen and viewport with numbers that can be
 * reckoned by hand, first flat and then with perspective.
 */
#include "platform/drawing/camera.h"

#include <gtest/gtest.h>

namespace platform {
namespace {

class CameraTest : public testing::Test {
 protected:
  // The object is not owned by the fixture, so it is given back after each test.
  ~CameraTest() override {
    object.Destroy();
    Object::FreeDestroyed();
  }
  static void ExpectNear(Vec3 a, Vec3 b) {
    EXPECT_NEAR(a.x, b.x, 0.01f);
    EXPECT_NEAR(a.y, b.y, 0.01f);
    EXPECT_NEAR(a.z, b.z, 0.01f);
  }
  Object& object = Object::Make("camera");
  Camera& camera = object.Add<Camera>();
};

TEST_F(CameraTest, SeesLayoutUnitsUnlessItIsToldOtherwise) {
  ExpectNear(camera.ScreenToWorld({0, 0, 0}), {-512, -288, 0});
  // The origin is the middle of 1024 by 576: 36 + 512 = 548 and -27 + 288 = 261.
  ExpectNear(camera.WorldToScreen({36, -27, 0}), {548, 261, 0});
  ExpectNear(camera.WorldToViewport({512, 0, 0}), {1, 0.5f, 0});
  camera.viewport = {0.5f, 0, 0.5f, 0.5f};
  camera.orthographicSize = 10;
  // The camera now fills the lower right quarter and sees 10 units up from its middle, so this
  // point is the middle of that quarter's upper edge.
  ExpectNear(camera.WorldToScreen({0, 10, 0}), {768, 288, 0});
}

TEST_F(CameraTest, LooksIntoTheDepthFromWhereItStands) {
  camera.fieldOfView = 90;
  object.SetPosition({1, 2});
  object.SetZ(-10);
  // At 90 degrees half the height equals the distance. At distance 10 the view reaches from -8 to
  // 12, and at 20 the same point lies halfway between middle and top.
  ExpectNear(camera.WorldToViewport({1, 12, 0}), {0.5f, 1, 10});
  ExpectNear(camera.WorldToViewport({1, 12, 10}), {0.5f, 0.75f, 20});

  Affine map{1, 0, 0, 1, 1, 12};
  ASSERT_TRUE(camera.Place(map, 10));
  EXPECT_NEAR(map.a, 14.4f, 0.01f);  // 288 units of the layout for 20 of the world
  // The point is 10 above the camera, and 10 * 14.4 = 144.
  EXPECT_NEAR(map.ty, 144, 0.01f);
  EXPECT_FALSE(camera.Place(map, -11));  // behind it

  object.SetRotation({20, 90, 30});
  const Vec3 world{5, 3, 4};
  ExpectNear(camera.ScreenToWorld(camera.WorldToScreen(world)), world);
  object.SetRotation({0, 90, 0});
  ExpectNear(camera.Forward(), {1, 0, 0});
}

}  // namespace
}  // namespace platform
